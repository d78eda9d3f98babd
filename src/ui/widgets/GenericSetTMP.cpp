#include "ui/widgets/GenericSetTMP.h"

#include <algorithm>

#include "engine/scene/Object.h"
#include "engine/ui/LayoutType.h"

static const Registered<GenericSetTMP> registered;

void GenericSetTMP::SetText(std::span<const std::string> args) {
  for (std::size_t i = 0; i < std::min(texts.size(), args.size()); ++i) texts[i]->SetText(args[i]);
}

RectTransform& GenericSetTMP::rectTransform() const { return Owner().UiRect(); }
