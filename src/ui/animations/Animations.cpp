#include "engine/ui/LayoutType.h"
#include "ui/animations/AnchorPointsAnimations.h"
#include "ui/animations/AnimationProfile.h"
#include "ui/animations/CopyTransformAnimation.h"
#include "ui/animations/StepAnimations.h"
#include "ui/animations/TransformAnimation.h"
#include "ui/animations/WidgetAnimations.h"

// All of them, for the layouts.
template <class... Types>
struct RegisteredAnimations : Registered<Types>... {};

static const RegisteredAnimations<AnchorPointsAnimations, AnchorPositionAnimation, AnimationProfile, CallbackAnimation,
                                  CanvasFadeAnimation, CopyTransformAnimation, CopyTransformControlledAnimation, ImageColorAnimation,
                                  PositionAnimation, RawImageRectAnimation, RotationAnimation, ScaleAnimation, SetActiveAnimation,
                                  TransformAnimation, TransformAnimationGroup, TriggerAnimation>
    registered;
