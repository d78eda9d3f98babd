#include <SDL_events.h>

#include "engine/input/Clipboard.h"
#include "engine/input/SdlInput.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/DragArea.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Mask.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Screen.h"
#include "tests/engine/ui_fixture.h"

namespace {

class PointerTest : public UiTest {
 protected:
  Button& MakeButton(std::string name, Rect place, Object* parent = nullptr) {
    Button& button = MakeBox(name, place, parent).Owner().Add<Button>();
    button.Clicked.Connect(&button, [this, name] { clicks += name + " "; });
    return button;
  }
  bool Tap(const Component& widget) {  // long after the one before
    engine.Step(1);
    return ::Tap(widget);
  }
  std::string clicks;
};

}  // namespace

TEST_F(PointerTest, TheTopmostGraphicCatchesATapAndItsNearestHandlerHearsIt) {
  Button& below = MakeButton("below", {0, 0, 200, 100});
  EXPECT_TRUE(Tap(below));
  Image& lid = MakeBox("lid", {50, 0, 100, 100});
  lid.Color.a = 0.001f;
  EXPECT_FALSE(Tap(below));
  lid.RaycastTarget = false;
  EXPECT_TRUE(Tap(below));
  MakeBox("icon", {90, 40, 20, 20}, &below.Owner());  // lies on the button and passes the tap up to it
  EXPECT_TRUE(Tap(below));
  EXPECT_EQ(clicks, "below below below ");
}

TEST_F(PointerTest, GroupsThatBlockButDontReactSwallowTaps) {
  Button& below = MakeButton("below", {0, 0, 200, 100});
  Object& panel = MakeBox("panel", {0, 0, 300, 300}).Owner();
  Button& inside = MakeButton("inside", {0, 0, 200, 100}, &panel);
  CanvasGroup& group = panel.Add<CanvasGroup>();
  group.Interactable = false;
  Tap(inside);
  EXPECT_EQ(clicks, "");
  CanvasGroup& exception = inside.Owner().Add<CanvasGroup>();
  exception.IgnoreParentGroups = true;
  Tap(inside);
  EXPECT_EQ(clicks, "inside ");
  exception.SetEnabled(false);
  group.BlocksPointer = false;
  EXPECT_TRUE(Tap(below));
  EXPECT_EQ(clicks, "inside below ");
}

TEST_F(PointerTest, CanvasesLieAboveEachOtherByTheirOrder) {
  Button& a = MakeButton("a", {0, 0, 100, 100});
  Object& front = engine.Scene().AddChild("front").Add<Canvas>().Owner();
  Button& b = MakeButton("b", {0, 0, 100, 100}, &front);
  Tap(a);
  canvas.Get<Canvas>()->SortingOrder = 1;
  Tap(a);
  front.Get<Canvas>()->SortingOrder = 2;
  front.Get<Canvas>()->SetEnabled(false);  // neither drawn nor touched, yet active
  Tap(b);
  EXPECT_EQ(clicks, "b a a ");

  Button& lifted = MakeButton("lifted", {0, 0, 100, 100});
  lifted.Owner().MoveToFirst();
  Canvas& own = lifted.Owner().Add<Canvas>();
  Tap(lifted);
  own.OverrideSorting = true;
  own.SortingOrder = 2;
  Tap(lifted);
  EXPECT_EQ(clicks, "b a a a lifted ");
}

TEST_F(PointerTest, MasksHideFromFingersToo) {
  Mask& window = Make<Mask>("window", {0, 0, 100, 100});
  Button& half = MakeButton("half", {60, 0, 100, 100}, &window.Owner());
  Tap(half);
  TapAt({80, 50});
  EXPECT_EQ(clicks, "half ");
}

TEST_F(PointerTest, AClickMayDestroyItsOwnScreen) {
  Button& button = MakeButton("close", {0, 0, 100, 100});
  button.Clicked.Connect(&button, [&] { canvas.Destroy(); });
  button.Clicked.Connect(&button, [&] { clicks += "never"; });
  Tap(button);
  engine.Step(0.1f);
  EXPECT_EQ(clicks, "close ");
}

TEST_F(PointerTest, ADoubleTapDoesNothingInWhatComesUpUnderTheFinger) {
  Button& shop = MakeButton("shop", {0, 0, 300, 100});
  Button& close = MakeButton("close", {100, 0, 100, 100});
  Button& other = MakeButton("other", {300, 0, 100, 100});
  close.Clicked.Connect(&close, [&] { close.Owner().SetActive(false); });
  const auto closeAndWait = [&](float seconds) {
    close.Owner().SetActive(true);
    Tap(close);
    engine.Step(seconds);
    return std::exchange(clicks, {});
  };
  closeAndWait(0.1f);
  ::Tap(shop), ::Tap(shop);
  EXPECT_EQ(clicks, "") << "They were meant for what has closed.";
  ::Tap(other), ::Tap(other);
  EXPECT_EQ(clicks, "other other ");
  closeAndWait(0.4f);
  ::Tap(shop), ::Tap(shop);
  EXPECT_EQ(clicks, "shop shop ");
}

TEST_F(PointerTest, ADragGoesToTheListWhoseAxisFits) {
  ScrollView& outer = Make<ScrollView>("outer", {0, 0, 1000, 1000});
  outer.Furnish();
  outer.Content->SizeDelta.y = 3000;
  ScrollView& inner = Make<ScrollView>("inner", {0, 0, 1000, 600}, &outer.Content->Owner());
  inner.Vertical = false;
  inner.Horizontal = true;
  inner.Furnish();
  inner.Content->SizeDelta.x = 3000;
  inner.Owner().UiRect().AnchorMin = inner.Owner().UiRect().AnchorMax = {0, 1};
  inner.Owner().UiRect().AnchoredPosition = {0, -800};
  Button& button = MakeButton("button", {0, 0, 500, 600}, &inner.Content->Owner());

  Drag(button, {0, 120});
  EXPECT_NEAR(outer.Offset().y, 120, 0.01);
  EXPECT_EQ(inner.Offset().x, 0);
  Drag(button, {-70, 10});
  EXPECT_NEAR(inner.Offset().x, 70, 0.01);
  EXPECT_NEAR(outer.Offset().y, 120, 0.01);
  EXPECT_EQ(clicks, "");

  outer.Velocity = {0, 2000};
  ::Tap(button);
  EXPECT_EQ(clicks, "") << "Nobody aims at what runs past.";
  EXPECT_EQ(outer.Velocity, Vec2());
  Drag(button, {-12, 9}, 9);
  EXPECT_EQ(clicks, "button ") << "A hand trembles.";
}

TEST_F(PointerTest, ADragAreaHearsEveryMovementInScreenPixels) {
  Screen::SetSize({540, 1170});
  engine.Step(0.1f);
  DragArea& area = Make<DragArea>("area", {0, 0, 1080, 2340});
  Vec2 moved;
  std::string heard;
  area.Pressed.Connect(&area, [&] { heard += "down "; });
  area.Dragged.Connect(&area, [&](Vec2 by) { moved += by; });
  area.Released.Connect(&area, [&] { heard += "up "; });
  Drag(area, {100, -60});
  Screen::SetSize(Screen::Reference);
  EXPECT_EQ(heard, "down up ");
  EXPECT_NEAR((moved - Vec2{100, -60}).Length(), 0, 0.001);
}

TEST_F(PointerTest, AWindowCountsFromItsUpperLeftCorner) {
  MakeButton("corner", {0, 2240, 100, 100});
  SDL_Event event{};
  for (Uint32 type : {SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP}) {
    event.type = type;
    event.button.button = SDL_BUTTON_LEFT;
    event.button.x = event.button.y = 10;
    FeedEvent(event, {540, 1170}, engine.Input());
  }
  EXPECT_EQ(clicks, "corner ");
}

TEST_F(PointerTest, CopiedWordsArePastedIntoTheFieldThatIsWrittenIn) {
  InputField& name = MakeBox("name", {0, 0, 300, 80}).Owner().Add<InputField>();
  Clipboard::SetText("Zoé 春\n");
  SDL_Event paste{};
  paste.type = SDL_KEYDOWN;
  paste.key.keysym.sym = SDLK_v;
  paste.key.keysym.mod = KMOD_LCTRL;
  FeedEvent(paste, {540, 1170}, engine.Input());
  EXPECT_EQ(name.Value(), "");
  name.Focus();
  engine.Input().Type("I am ");
  FeedEvent(paste, {540, 1170}, engine.Input());
  EXPECT_EQ(name.Value(), "I am Zoé 春");
}
