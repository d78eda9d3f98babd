#include "data/sqlite/SQLiteConnection.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/ui/Template.h"
#include "support/stage/ColorSwap_edits.h"
#include "support/stage/SimpleTestSuite.h"
#include "tests/ui/RunningGame.h"

namespace {

// Its slots are five greys.
std::shared_ptr<Texture> Greys() {
  Picture picture(5, 1);
  for (int x = 0; x < 5; ++x) std::fill_n(picture.At(x, 0), 3, std::uint8_t(50 * (x + 1))), picture.At(x, 0)[3] = 255;
  return Texture::Of(picture);
}

}  // namespace

class Stage : public RunningGame {};

TEST_F(Stage, ColoursOfAClothAreExchanged) {
  auto& cloth = engine.Scene().AddChild("cloth").Add<MeshRenderer>();
  cloth.SharedMaterials = {std::make_shared<Material>(Shader::Find("Diffuse"))};
  cloth.SharedMaterials[0]->SetTexture("_MainTex", Greys());
  Object& panel = Templates::Find("ColorSwap_edits")->CopyTo(engine.Scene());
  auto& colors = *panel.Get<ColorSwap_edits>();
  colors.Edit(cloth);
  engine.Step(0);

  const auto shown = [&] { return std::get<PlacedTexture>(*cloth.Overrides.Find("_MainTex")).texture->ToPicture(); };
  EXPECT_EQ(shown().pixels, Greys()->ToPicture().pixels) << "nothing has been changed yet";
  const auto says = [&](std::string_view words) {
    const auto texts = panel.GetAllInChildren<Text>(false);
    return std::ranges::any_of(texts, [&](const auto& text) { return text->Value.ends_with(words); });
  };
  engine.Input().KeyDown(Key('5'));
  engine.Step(0);
  EXPECT_TRUE(says("Current Color : 5") && says("EXTRA METAL:0") && !says("EXTRA GLOSS:0"));
  panel.GetAllInChildren<Slider>(false).at(0)->SetValue(0.5f);
  EXPECT_TRUE(says("RED:128"));
  const Picture changed = shown();
  EXPECT_EQ(int(changed.At(4, 0)[0]), 128);
  EXPECT_EQ(int(changed.At(4, 0)[1]), 250);
  EXPECT_EQ(int(changed.At(3, 0)[0]), 200);
  panel.Destroy();
  EXPECT_FALSE(cloth.Overrides.Find("_MainTex"));
}

TEST(Databases, TellWhatTheyHold) {
  SQLite::SQLiteConnection connection(":memory:");
  connection.Execute("create table \"half \"\"price\"\"\" (id, name)");
  connection.Execute("insert into \"half \"\"price\"\"\" values (7, null)");
  connection.Execute("create table later (id)");
  std::string log;
  const LogHook hook([&](LogType, std::string_view text) { log.append(text).append("\n"); });
  SimpleTestSuite::ReadDatabase(connection);
  EXPECT_EQ(log, "Table: half \"price\"\n  Row 0: id=7, name=<null>\nTable: later\n  (no rows)\n");
}
