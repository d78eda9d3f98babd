#include "ui/widgets/NamedText.h"

#include "data/GlobalNamingText.h"
#include "engine/ui/LayoutType.h"

static const Registered<NamedText> registered;

void NamedText::OnCreated() {
  const auto text = Get<Text>();
  text->SetText(GlobalNamingText::InUse()->Read(Tag, text->Value.empty() ? Tag : text->Value));
}
