#include "engine/ui/Widgets.h"

#include "engine/ui/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/ContentSizeFitter.h"
#include "engine/ui/DragArea.h"
#include "engine/ui/GridLayoutGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LayoutType.h"
#include "engine/ui/LinearLayoutGroup.h"
#include "engine/ui/Mask.h"
#include "engine/ui/PackedGridLayoutGroup.h"
#include "engine/ui/ParticleAttractor.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/SafeArea.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/ToggleGroup.h"
#include "engine/ui/TransitionEffect.h"
#include "engine/ui/UiParticles.h"
#include "engine/ui/VideoPlayer.h"
#include "engine/ui/lists/DiscreteScrollbar.h"
#include "engine/ui/lists/LoopListView.h"

namespace {

template <class... Types>
struct RegisteredTypes : Registered<Types>... {};

}  // namespace

void RegisterWidgets() {
  static const RegisteredTypes<Animator, Button, Canvas, CanvasGroup, ContentSizeFitter, DiscreteScrollbar, DragArea,
                               GridLayoutGroup, HorizontalLayoutGroup, Image, InputField, LayoutElement, LoopListView, Mask,
                               PackedGridLayoutGroup, ParticleAttractor, ProgressBar, RawImage, SafeArea, ScrollView, Slider,
                               Text, Toggle, ToggleGroup, TransitionEffect, UiParticles, VerticalLayoutGroup, VideoPlayer>
      registered;
}
