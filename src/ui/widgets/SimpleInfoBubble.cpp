#include "ui/widgets/SimpleInfoBubble.h"

#include "engine/scene/Object.h"
#include "engine/ui/LayoutType.h"

static const Registered<SimpleInfoBubble> registered;

void SimpleInfoBubble::Setup(std::string info, int arrowOrigin) {
  infoText->SetText(std::move(info));
  arrows.at(std::size_t(arrowOrigin))->SetActive(true);
}

void SimpleInfoBubble::DestroySelf() { Owner().Destroy(); }
