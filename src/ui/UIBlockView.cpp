#include "ui/UIBlockView.h"

#include "engine/ui/LayoutType.h"

static const Registered<UIBlockView> registered;
