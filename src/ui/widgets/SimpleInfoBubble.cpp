#include "ui/widgets/SimpleInfoBubble.h"

#include "engine/scene/Object.h"
#include "engine/ui/LayoutType.h"
#include "ui/Sample.h"

static const Registered<SimpleInfoBubble> registered;
static const Sample<SimpleInfoBubble> sample([](auto& bubble) { bubble.Setup("Play more levels to unlock this reward", 1); });

void SimpleInfoBubble::Setup(std::string info, int arrowOrigin) {
  infoText->SetText(std::move(info));
  arrows.at(std::size_t(arrowOrigin))->SetActive(true);
}

void SimpleInfoBubble::DestroySelf() { Owner().Destroy(); }
