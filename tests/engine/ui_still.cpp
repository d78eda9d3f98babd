#include <cstdlib>
#include <new>

#include "engine/data/Texture.h"
#include "engine/graphics/RenderTarget.h"
#include "engine/graphics/ScreenPicture.h"
#include "engine/ui/ContentSizeFitter.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LinearLayoutGroup.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "engine/ui/UiParticles.h"
#include "tests/engine/ui_fixture.h"

namespace {

thread_local int allocations = 0;

}  // namespace

#ifdef __SANITIZE_ADDRESS__
// The sanitizer has operators of its own, and tells of each call. Not every compiler brings its header.
using Memory = const volatile void*;
extern "C" int __sanitizer_install_malloc_and_free_hooks(void (*made)(Memory, std::size_t), void (*freed)(Memory));
static const int isCounting = __sanitizer_install_malloc_and_free_hooks([](Memory, std::size_t) { ++allocations; }, [](Memory) {});
#else
void* operator new(std::size_t size) {
  ++allocations;
  if (void* memory = std::malloc(size ? size : 1)) return memory;
  throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }
#endif

namespace {

// A column of cards, each with a caption that says how wide its row is.
class StillScreen : public UiTest {
 protected:
  StillScreen() {
    column.Add<VerticalLayoutGroup>().Spacing = 4;
    column.Add<ContentSizeFitter>().VerticalFit = FitMode::PreferredSize;
  }
  Object& AddCard() {
    Object& card = column.AddChild("card");
    card.Add<Image>().Box = BoxStyle();
    card.Add<HorizontalLayoutGroup>().Spacing = 8;
    for (int i = 0; i < 4; ++i) {
      Text& text = card.AddChild("text").Add<Text>();
      text.SetStyle("strong");
      text.SetText("120 coins");
    }
    return card;
  }
  // Every rectangle of the column, as it stands.
  std::vector<Rect> Places() const {
    std::vector<Rect> places;
    for (const auto& rect : column.GetAllInChildren<RectTransform>()) places.push_back(rect->WorldRect());
    return places;
  }

  Object& column = canvas.AddChild("column");
};

TEST_F(StillScreen, WithFiveHundredWidgetsAllocatesNothing) {
  for (int i = 0; i < 100; ++i) AddCard();
  for (int i = 0; i < 4; ++i) engine.Step(0.016f);
  const int before = allocations;
  engine.Step(0.016f);
  EXPECT_EQ(allocations, before);
}

// Whatever changed, and however: what the next frames make of it is what a whole new layout would.
TEST_F(StillScreen, IsLaidOutAgainAfterAnyChange) {
  Object &first = AddCard(), &second = AddCard();
  const auto text = first.Child(0).Get<Text>();
  const std::pair<const char*, std::function<void()>> changes[] = {
      {"a text", [&] { text->Value = "No coins at all"; }},
      {"a text's size", [&] { text->Style.size = 80; }},
      {"a group's setting", [&] { first.Get<HorizontalLayoutGroup>()->Spacing = 50; }},
      {"a padding", [&] { second.Get<HorizontalLayoutGroup>()->Padding.w = 30; }},
      {"a widget that asks for room", [&] { second.Child(1).Add<LayoutElement>().MinHeight = 900; }},
      {"and for more", [&] { second.Child(1).Get<LayoutElement>()->MinHeight = 950; }},
      {"a hidden widget", [&] { second.Child(0).SetActive(false); }},
      {"the order", [&] { second.MoveToFirst(); }},
      {"a widget from elsewhere", [&] { first.Child(3).SetParent(&second); }},
      {"the width from above", [&] { column.UiRect().SizeDelta.x = 700; }},
      {"a destroyed widget", [&] { first.Child(0).Destroy(); }},
      {"a rule for the whole column", [&] { canvas.Add<VerticalLayoutGroup>().ExpandWidth = true; }},
  };
  engine.Step(0.016f);
  for (const auto& [what, change] : changes) {
    const auto before = Places();
    change();
    for (int i = 0; i < 3; ++i) engine.Step(0.016f);
    const auto after = Places();
    EXPECT_NE(after, before) << what;
    canvas.GetInChildren<LayoutController>()->RebuildNow();
    EXPECT_EQ(Places(), after) << what;
  }
}

// Something else may set a size in each frame.
TEST_F(StillScreen, IsLaidOutAgainAfterTheSameChange) {
  AddCard();
  for (int i = 0; i < 3; ++i) engine.Step(0.016f);
  const auto before = Places();
  for (int i = 0; i < 3; ++i) {
    column.UiRect().SizeDelta.y = 5;
    engine.Step(0.016f);
    EXPECT_EQ(Places(), before) << i;
  }
}

TEST_F(StillScreen, IsDrawnAgainOnlyWhenItLooksDifferent) {
  Image& box = MakeBox("box", {0, 0, 100, 100});
  RawImage& film = Make<RawImage>("film", {0, 0, 100, 100});
  film.Texture = Texture::Of(Picture(2, 2));
  ScreenPicture picture;
  Viewport view{0, 0, 540, 1170};
  const auto drawnFrames = [&] {
    int drawn = 0;
    for (int i = 0; i < 5; ++i) {
      engine.Step(0.016f);
      drawn += picture.TakeDown(engine.Ui(), view);
    }
    return drawn;
  };
  EXPECT_GT(drawnFrames(), 0);
  EXPECT_EQ(drawnFrames(), 0);
  const std::pair<const char*, std::function<void()>> changes[] = {
      {"a colour", [&] { box.Color.a = 0.5f; }},
      {"a place", [&] { box.Rect().AnchoredPosition.x += 1; }},
      {"the pixels of a texture", [&] { film.Texture->SetPicture(Picture(2, 2)); }},
      {"the window's size", [&] { view.width = 500; }},
      {"a window that was covered", [&] { picture.Lose(); }},
  };
  for (const auto& [what, change] : changes) {
    change();
    EXPECT_GT(drawnFrames(), 0) << what;
    EXPECT_EQ(drawnFrames(), 0) << what;
  }
  Tween::Run(&box, 1, [&](float part) { box.Color.r = part; });
  EXPECT_EQ(drawnFrames(), 5);
}

// Whatever changes: what is drawn over the old picture gives the same as a whole new one.
TEST_F(StillScreen, ShowsTheWholePictureWhenOnlyAPartIsDrawn) {
  Image &box = MakeBox("box", {300, 900, 200, 200}), &card = MakeBox("card", {100, 100, 600, 600});
  card.Box->shadow = {{0, 0, 0, .5f}, {0, -20}, 40};
  Text& text = Make<Text>("text", {150, 400, 500, 100}, &card.Owner());
  text.SetStyle("title");
  text.SetText("Atelier");
  const Viewport view{0, 0, 270, 585};
  const auto shown = [&](ScreenPicture& picture, const RenderTarget& target, bool isKept) {
    while (picture.TakeDown(engine.Ui(), view)) picture.Draw(Renderer::Current(), isKept);
    return target.Read().pixels;
  };
  Renderer::Current();
  ScreenPicture partly;
  const RenderTarget kept(view.width, view.height);
  const std::function<void()> changes[] = {
      [] {},
      [&] { box.Color.g = 0; },
      [&] { box.Rect().AnchoredPosition.x += 333; },
      [&] { text.SetText("A longer word"); },
      [&] { card.Owner().SetLocalScale({.7f, .7f, 1}); },
      [&] { card.Box->shadow.color.a = 0; },
      [&] { MakeBox("new", {500, 1500, 100, 100}); },
      [&] { card.Owner().SetActive(false); },
  };
  for (const auto& change : changes) {
    change();
    engine.Step(0.016f);
    const auto part = shown(partly, kept, true);
    ScreenPicture whole;
    const RenderTarget fresh(view.width, view.height);
    EXPECT_EQ(part, shown(whole, fresh, false)) << &change - changes;
  }
}

}  // namespace
