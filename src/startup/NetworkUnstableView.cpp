#include "startup/NetworkUnstableView.h"

#include "engine/ui/LayoutType.h"

static const Registered<NetworkUnstableView> registered;
