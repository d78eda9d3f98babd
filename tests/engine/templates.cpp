/*
 * Checks how a layout written as JSON becomes a tree of widgets. Templates asks a source for the
 * text by name, Find builds a pattern from it, Faults lists what was wrong with it, and CopyTo
 * puts a working copy into the scene. The source is shared by the whole program, so a test sets
 * its own and TearDown takes it away. The two components at the top stand for a screen and a part
 * of it.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/loop/Engine.h"
#include "engine/ui/Button.h"
#include "engine/ui/Event.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutType.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Template.h"
#include "engine/ui/Text.h"

namespace {

struct Star : Component {
  Ref<Image> Shine;
  LayoutEvent OnFull;
  struct Fields : FieldList<&Star::Shine, &Star::OnFull> {};
};

struct ScoreView : Component {
  Ref<::Text> Title;
  Ref<Button> CloseBtn;
  Ref<Star> First;
  Ref<RectTransform> Panel;
  std::vector<Ref<Object>> Lights;
  int Steps = 1;
  int heard = 0;
  void CheckCallback(int star) { heard += star; }
  // Names what a layout may set or link. heard is left out, as only the callback changes it.
  struct Fields : FieldList<&ScoreView::Title, &ScoreView::CloseBtn, &ScoreView::First, &ScoreView::Panel,
                            &ScoreView::Lights, &ScoreView::Steps> {};
  // Lets a layout name the method in a text such as "CheckCallback(2)".
  struct Methods : MethodList<&ScoreView::CheckCallback> {};
};

// Nothing reads these two constants. They are here for what their construction does at program
// start.
const Registered<Star> star;
const Registered<ScoreView> scoreView;

}  // namespace

class TemplatesTest : public testing::Test {
 protected:
  void Give(std::string layout) {
    // The text is copied into the source, which is asked after Give has returned. An empty answer
    // means that there is no layout of that name.
    Templates::SetSource([layout](std::string_view name) { return name == "ScoreView" ? layout : ""; });
  }
  void TearDown() override { Templates::SetSource(nullptr); }

  Engine engine;
};

TEST_F(TemplatesTest, FieldsBecomeWidgetsAndTheLayoutPlacesThem) {
  Give(R"json({ "anchor": "stretch", "Steps": 4, "Lights": ["Left", "Right"], "children": [
    { "name": "Left" }, { "name": "Right" },
    { "name": "Panel", "anchor": "bottom", "at": [0, 40], "size": [900, 600], "Image": { "Style": "card" }, "children": [
      { "name": "Title", "anchor": "stretchTop", "margins": [20, -120, 20, 10],
        "Text": { "Value": "Hello", "Style": "title", "Color": "rose" } },
      { "name": "First", "Star": { "OnFull": "CheckCallback(2)" } },
      { "name": "CloseBtn", "Button": { "Caption": "Collect" }, "children": [ { "name": "Label", "at": [0, 7] } ] } ] } ] })json");
  const Object* pattern = Templates::Find("ScoreView");
  ASSERT_TRUE(pattern);
  EXPECT_EQ(Templates::Faults("ScoreView"), std::vector<std::string>());

  ScoreView& view = *pattern->CopyTo(engine.Scene()).Get<ScoreView>();
  EXPECT_EQ(view.Title->Value, "Hello");
  EXPECT_EQ(view.Title->Owner().Parent()->Name(), "Panel");
  // The margins run left, bottom, right, top, the vertical ones measured from the panel's top: 900
  // - 20 - 20 = 860 wide, and from -120 up to -10 makes 110 high.
  EXPECT_EQ(view.Title->Owner().UiRect().Size(), (Vec2{860, 110}));
  EXPECT_EQ(view.CloseBtn->Label->Value, "Collect");
  // The layout's Label child is the button's own label, moved by 7, and not a second object beside
  // it.
  EXPECT_EQ(view.CloseBtn->Label->Owner().UiRect().AnchoredPosition, (Vec2{0, 7}));
  EXPECT_EQ(view.Panel->Owner().Get<Image>()->Box->corners.topLeft, 40);
  EXPECT_EQ(view.Steps, 4);
  ASSERT_EQ(view.Lights.size(), 2u);
  EXPECT_EQ(view.Lights[1]->Name(), "Right");
  view.First->OnFull.Invoke();
  // The event sits on the star, but its method is found on the ScoreView above, and the 2 comes
  // from the layout's text.
  EXPECT_EQ(view.heard, 2);
}

TEST_F(TemplatesTest, AFrameGivesWhatScreensShare) {
  Templates::SetSource([](std::string_view name) -> std::string {
    // The screen writes just "card"; the folder is put before it when the source is asked.
    if (name == "frames/card")
      return R"({ "Steps": 2, "children": [ { "name": "Card", "size": ["side panel", 90], "Image": {} }, { "name": "Foot" } ] })";
    if (name != "ScoreView") return "";
    return R"({ "frame": "card", "children": [
      { "name": "Card", "at": [0, 7], "children": [ { "name": "Title" } ] }, { "name": "Foot" }, { "name": "Foot" } ] })";
  });
  const Object& view = *Templates::Find("ScoreView");
  EXPECT_EQ(Templates::Faults("ScoreView"), std::vector<std::string>());
  const Object& card = *view.FindChild("Card");
  // The size comes from the frame, where "side panel" is a named length of 500, and the place on
  // the next line from the screen. Both describe one Card.
  EXPECT_EQ(card.FindUiRect()->SizeDelta, Vec2(500, 90));
  EXPECT_EQ(card.FindUiRect()->AnchoredPosition, Vec2(0, 7));
  EXPECT_TRUE(card.Get<Image>());
  EXPECT_TRUE(card.FindChild("Title"));
  EXPECT_EQ(view.Get<ScoreView>()->Steps, 2);
  // The frame's Foot is matched by the first of the screen's two, and the second becomes an object
  // of its own. Matching both would give 1, matching none 3.
  EXPECT_EQ(std::ranges::count(view.Children(), "Foot", [](const auto& child) { return child->Name(); }), 2);
}

TEST_F(TemplatesTest, EveryMistakeInALayoutIsNamed) {
  Give(R"json({ "Stepps": 4, "Steps": "many", "children": [
    { "name": "Title", "Text": { "Valu": "x", "Style": "no such style" }, "Txt": {} },
    { "name": "Panel", "anchor": "middle" }, { "name": "First", "Star": { "OnFull": "Nowhere" } } ] })json");
  const auto faults = Templates::Faults("ScoreView");
  // One fault each for Stepps, Steps, Valu, the style, Txt, the anchor and OnFull: a mistake
  // doesn't stop the reading of what follows.
  EXPECT_EQ(faults.size(), 7u);
  std::string all;
  for (const auto& fault : faults) all += fault + "\n";
  for (const char* part : {"no field Stepps", "ScoreView.Steps: it can't be", "Text.Valu: there is no such", "no such style",
                           "no component Txt", "no anchor middle", "Star.OnFull: it can't be"})
    EXPECT_NE(all.find(part), std::string::npos) << part << " in\n" << all;
}

TEST_F(TemplatesTest, ALayoutCannotHoldItself) {
  Templates::SetSource([](std::string_view name) {
    // Makes a ring: ScoreView holds Star, and Star holds ScoreView.
    const std::string other = name == "ScoreView" ? "Star" : "ScoreView";
    return R"({ "children": [ { "template": ")" + other + R"(" } ] })";
  });
  EXPECT_TRUE(Templates::Find("ScoreView"));
  // ScoreView is asked for first, so it is still unfinished when Star wants it, and counts as
  // missing there. The fault is noted under Star, and ScoreView itself is still built.
  EXPECT_EQ(Templates::Faults("Star"), std::vector<std::string>{"Star, Star: there is no template ScoreView"});
}

TEST_F(TemplatesTest, WithoutALayoutTheWidgetsStandInAColumn) {
  Object& screen = Templates::Find("ScoreView")->CopyTo(engine.Scene());
  screen.UiRect().SizeDelta = {1080, 2340};
  engine.Step(0);
  engine.Step(0);
  // World y grows upwards, so the greater one stands higher: the column follows the order of the
  // field list.
  EXPECT_GT(screen.FindChild("Title")->UiRect().WorldRect().y, screen.FindChild("CloseBtn")->UiRect().WorldRect().y);
  EXPECT_EQ(Templates::Find("NoSuchView"), nullptr);
}
