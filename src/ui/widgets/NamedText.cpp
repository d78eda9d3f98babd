#include "ui/widgets/NamedText.h"

#include "data/LocalizationService.h"
#include "engine/ui/LayoutType.h"
#include "shell/ServiceManager.h"

static const Registered<NamedText> registered;

void NamedText::OnCreated() {
  const auto texts = ServiceManager::Instance().LocalizationService.Get();
  Get<Text>()->SetText(texts ? texts->GetGlobalNamingByTag(Tag) : Tag);
}
