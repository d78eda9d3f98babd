#include "ui/widgets/NamedText.h"

#include "data/GlobalNamingText.h"
#include "engine/ui/LayoutType.h"

static const Registered<NamedText> registered;

void NamedText::OnCreated() { Get<Text>()->SetText(GlobalNamingText::InUse()->Read(Tag)); }
