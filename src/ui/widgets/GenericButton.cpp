#include "ui/widgets/GenericButton.h"

#include "engine/ui/Button.h"
#include "engine/ui/LayoutType.h"

static const Registered<GenericButtonWithImageTexts> withImages;
static const Registered<GenericButtonWithRawImageTexts> withRawImages;
