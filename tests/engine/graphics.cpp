#include <gmock/gmock.h>

#include "engine/data/SpriteAtlas.h"
#include "engine/files/Content.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Triangles.h"
#include "engine/ui/Theme.h"

namespace {

constexpr Color Red{1, 0, 0, 1}, Blue{0, 0, 1, 1}, White{1, 1, 1, 1};

// Draws on a white canvas of 100 by 100 with one pixel for each unit.
class Drawing : public testing::Test {
 protected:
  Painter painter;

  Color At(int x, int y) {
    if (picture_.pixels.empty()) picture_ = Render(painter, 100, 100, {100, 100}, White);
    const std::uint8_t* p = picture_.At(x, y);
    return {float(p[0]) / 255, float(p[1]) / 255, float(p[2]) / 255, float(p[3]) / 255};
  }

 private:
  Picture picture_;
};

MATCHER_P(Looks, color, "") {
  const auto near = [](float a, float b) { return std::abs(a - b) < 0.02f; };
  return near(arg.r, color.r) && near(arg.g, color.g) && near(arg.b, color.b) && near(arg.a, color.a);
}

std::shared_ptr<Texture> TwoByTwo() {  // red and blue below, white and clear above
  Picture picture(2, 2);
  picture.pixels = {255, 0, 0, 255, 0, 0, 255, 255, 255, 255, 255, 255, 0, 0, 0, 0};
  auto texture = Texture::Of(picture);
  texture->Filter = TextureFilter::Point;
  return texture;
}

TEST_F(Drawing, BoxesAreSharpAndHaveTheirShape) {
  painter.DrawBox({10, 10, 80, 40}, {.paint = Red, .corners = {0, 20, 0, 0}, .outline = {Blue, 4}});
  EXPECT_THAT(At(50, 30), Looks(Red));
  EXPECT_THAT(At(50, 11), Looks(Blue));
  EXPECT_THAT(At(50, 9), Looks(White));
  EXPECT_THAT(At(10, 49), Looks(Blue)) << "a square corner";
  EXPECT_THAT(At(89, 49), Looks(White)) << "a round corner";
}

TEST_F(Drawing, ShadowsLieOnlyOutside) {
  painter.DrawBox({30, 30, 40, 40}, {.paint = Color{1, 1, 1, 0}, .shadow = {{0, 0, 0, 1}, {0, -10}, 10}});
  EXPECT_THAT(At(50, 50), Looks(White));
  EXPECT_LT(At(50, 25).r, 0.4f);
  EXPECT_GT(At(50, 75).r, 0.9f);
}

TEST_F(Drawing, GradientsAndPartialFillsFollowTheirDirection) {
  painter.DrawBox({0, 50, 100, 50}, {.paint = {Red, Blue, 90}});
  painter.DrawBox({0, 0, 50, 50}, {.paint = Red, .fill = {Fill::Way::Linear, 0.5f, Side::Right}});
  painter.DrawBox({50, 0, 50, 50}, {.paint = Red, .fill = {Fill::Way::Radial, 0.75f, Side::Top, true}});
  EXPECT_GT(At(5, 75).r, 0.9f);
  EXPECT_GT(At(95, 75).b, 0.9f);
  EXPECT_THAT(At(12, 25), Looks(White));
  EXPECT_THAT(At(37, 25), Looks(Red));
  EXPECT_THAT(At(85, 35), Looks(Red)) << "the first quarter after the top";
  EXPECT_THAT(At(65, 35), Looks(White)) << "the last quarter";
}

TEST_F(Drawing, PlacementOpacityAndClipsNest) {
  {
    const auto moved = painter.Placed(Affine::Move({50, 50}));
    const auto window = painter.Clipped({-20, -20, 40, 40}, 20);
    const auto turned = painter.Placed(Affine::Turn(45));
    const auto faded = painter.Faded(0.5f);
    painter.DrawBox({-50, -50, 100, 50}, {.paint = Red});
  }
  painter.DrawBox({0, 90, 10, 10}, {.paint = Red});
  EXPECT_THAT(At(58, 42), Looks(Color{1, 0.5f, 0.5f, 1}));
  EXPECT_THAT(At(42, 58), Looks(White)) << "the turned box ends at its own edge";
  EXPECT_THAT(At(68, 32), Looks(White)) << "the window's round corner";
  EXPECT_THAT(At(5, 95), Looks(Red)) << "what was set ends with its scope";
}

TEST_F(Drawing, WhatFollowsAPictureOutOfSightIsStillThere) {
  {
    const auto window = painter.Clipped({0, 0, 50, 50});
    painter.DrawTexture({60, 60, 20, 20}, TwoByTwo());
  }
  painter.DrawBox({0, 0, 50, 50}, {.paint = Red});
  EXPECT_THAT(At(25, 25), Looks(Red));
}

TEST_F(Drawing, PicturesKeepTheirPlaceTintAndClearParts) {
  const auto texture = TwoByTwo();
  painter.DrawTexture({0, 0, 50, 50}, texture);
  painter.DrawTexture({50, 0, 50, 50}, texture, {.grey = 1}, {0, 0, 0.5f, 0.5f});
  painter.DrawTexture({0, 50, 50, 50}, texture, {.tint = Red}, {0, 0.5f, 0.5f, 0.5f});
  EXPECT_THAT(At(12, 12), Looks(Red));
  EXPECT_THAT(At(37, 12), Looks(Blue));
  EXPECT_THAT(At(37, 37), Looks(White));
  EXPECT_THAT(At(75, 25), Looks(Color{0.3f, 0.3f, 0.3f, 1}));
  EXPECT_THAT(At(25, 75), Looks(Red));
}

TEST_F(Drawing, StretchedSpritesKeepTheirBorders) {
  Picture picture(30, 30);
  for (int y = 0; y < 30; ++y)
    for (int x = 0; x < 30; ++x) {
      const bool isBorder = x < 10 || x >= 20 || y < 10 || y >= 20;
      picture.At(x, y)[isBorder ? 0 : 2] = picture.At(x, y)[3] = 255;
    }
  const auto sprite = Sprite::Of(Texture::Of(picture));
  sprite->Border = {10, 10, 10, 10};
  painter.DrawSprite({0, 0, 100, 100}, *sprite);
  EXPECT_THAT(At(5, 50), Looks(Red));
  EXPECT_THAT(At(15, 50), Looks(Blue));
  EXPECT_THAT(At(85, 85), Looks(Blue));
}

TEST_F(Drawing, TexturesAreDrawnAsTheyAreNow) {
  const auto texture = Texture::Of(Picture(1, 1));
  const auto draw = [&] {
    painter.Clear();
    painter.DrawTexture({0, 0, 100, 100}, texture);
    return Render(painter, 1, 1, {100, 100}, White).pixels;
  };
  EXPECT_EQ(draw(), (Bytes{255, 255, 255, 255}));
  Picture red(1, 1);
  red.pixels = {255, 0, 0, 255};
  texture->SetPicture(red);
  EXPECT_EQ(draw(), (Bytes{255, 0, 0, 255}));
  texture->Destroy();
  EXPECT_EQ(draw(), (Bytes{255, 255, 255, 255}));
}

TEST_F(Drawing, CompressedTexturesMixAsOthersDo) {
  const auto texture = Texture::Create(4, 4, TextureFormat::ETC2_RGBA8);
  ASSERT_TRUE(texture->LoadRaw(Bytes{0x80, 0, 0, 0, 0, 0, 0, 0, 0x88, 0, 0, 0, 0, 0, 0, 0}));  // one block: a half-clear dark red
  painter.DrawTexture({0, 0, 100, 100}, texture);
  EXPECT_THAT(At(50, 50), Looks(Color{0.77f, 0.5f, 0.5f, 1}));
}

TEST_F(Drawing, LettersStandWhereTheLayoutPutsThem) {
  const TextStyle style{.font = Theme::Instance().Font("bold"), .size = 80, .align = TextAlign::Center};
  painter.DrawText({0, 0}, TextLayout::Of("I", style, {100, 100}), Red);
  EXPECT_THAT(At(50, 50), Looks(Red));
  EXPECT_THAT(At(30, 50), Looks(White));
  EXPECT_THAT(At(50, 85), Looks(White));
}

TEST(Triangles, AScreenFullOfWidgetsTakesOneCall) {
  const auto atlas = SpriteAtlas::Load(ContentFile("icons/main.json"));
  const Theme& theme = Theme::Instance();
  const auto text = TextLayout::Of("12,480", theme.Label("amount").text, {200, 60});
  Painter painter;
  for (int i = 0; i < 500; ++i) {
    painter.DrawBox({0, 0, 300, 100}, theme.Box("card"));
    painter.DrawSprite({0, 0, 60, 60}, *atlas->GetSprite("coins"));
    painter.DrawText({80, 0}, text, theme.Color("ink"));
  }
  GlyphAtlas letters;
  Triangles triangles(letters, false);
  triangles.Clear(1);
  for (const DrawCommand& command : painter.Commands()) triangles.Add(command, painter.Clips());
  EXPECT_EQ(triangles.Batches().size(), 1u);
  EXPECT_FALSE(triangles.IsFull());
}

TEST(SpriteAtlas, HandsOutSpritesOfTheirOwn) {
  const auto atlas = SpriteAtlas::Load(ContentFile("icons/main.json"));
  for (const char* name : {"btn_cross", "coins", "coins_detail", "gems_detail", "tickets", "lock_white", "account_icons_log_out"})
    EXPECT_TRUE(atlas->GetSprite(name)) << name;
  EXPECT_FALSE(atlas->GetSprite("no such sprite"));
  atlas->GetSprite("coins")->Texture.reset();
  EXPECT_TRUE(atlas->GetSprite("coins")->Texture);
}

TEST(Theme, ReadsStylesAndNamesWhatIsMissing) {
  const Theme& theme = Theme::Instance();
  EXPECT_EQ(theme.Box("primary").paint, Paint(theme.Color("rose")));
  EXPECT_EQ(theme.Button("chosen chip").label.color, theme.Color("white"));
  EXPECT_EQ(theme.Fonts("chinese").Title->Name(), "title");
  EXPECT_THROW(theme.Color("rosé"), std::runtime_error);
  EXPECT_THROW(Theme(R"({"boxes": {"card": {"color": "nowhere"}}})"), std::runtime_error);
}

}  // namespace
