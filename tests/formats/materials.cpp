#include <gmock/gmock.h>

#include "base/Log.h"
#include "formats/kru/BitmapNode.h"
#include "formats/kru/GradientNode.h"
#include "formats/kru/MaskBlendNode.h"
#include "formats/kru/MaterialBlock.h"
#include "formats/kru/NumberText.h"
#include "tests/formats/KruFile.h"

using namespace Tovani::Kru;
using testing::ElementsAre;

namespace {

const KruFile::Write Nothing = [](BinaryWriter&) {};

std::shared_ptr<MaterialBlock> MaterialOf(const KruFile::Write& parts) {
  const Kru kru = KruFile().Version(2).Add(TYPE_MATERIAL, 1, [&](BinaryWriter& out) {
    parts(out.WriteString("Skin").Write<Color>({.1f, .2f, .3f, .4f}).Write<Color>({}).Write<Color>({}).Write<float>(7));
  }).Hierarchy({1, 0}).Parse();
  return *kru.matBlockMap.Find(1);
}

KruFile::Write ParameterBlock(Parameters parameters) {
  return [=](BinaryWriter& out) {
    WriteSubBlock(out, SUBTYPE_PARAMETER_BLOCK, [&](BinaryWriter& payload) { WriteParameters(payload, parameters); });
  };
}

constexpr std::uint8_t On = 1, Off = 0;

void Node(BinaryWriter& out, BlendNodeType type, int id, const KruFile::Write& more = Nothing) {
  WriteSubBlock(out, std::uint16_t(type), [&](BinaryWriter& payload) {
    more(payload.WriteString("n" + std::to_string(id)).Write<std::uint8_t>(9).Write<std::uint8_t>(100).Write<std::uint8_t>(2));
  }, std::uint16_t(id));
}

// Three generic nodes and a tree of them, given as node numbers and child counts.
KruFile::Write Tree(std::vector<std::uint16_t> records, int nodes = 3) {
  return [=](BinaryWriter& out) {
    WriteSubBlock(out, SUBTYPE_MATERIAL_NODE_LIST, [&](BinaryWriter& list) {
      list.Write<std::uint8_t>(3);
      for (int id = 0; id < nodes; ++id) Node(list, BlendNodeType::generic, id);
    });
    WriteSubBlock(out, SUBTYPE_MATERIAL_SHADER_LIST, [&](BinaryWriter& list) {
      WriteSubBlock(list.Write<std::uint8_t>(0).Write<std::uint8_t>(1), SUBTYPE_MATERIAL_SHADER,
                    [&](BinaryWriter& shader) { WriteArray(shader.WriteString("shader"), records); });
    });
  };
}

// One node as it is read from a file.
std::shared_ptr<BlendNode> NodeOf(BlendNodeType type, const KruFile::Write& more) {
  return MaterialOf([&](BinaryWriter& out) {
    WriteSubBlock(out, SUBTYPE_MATERIAL_NODE_LIST, [&](BinaryWriter& list) { Node(list.Write<std::uint8_t>(1), type, 0, more); });
    WriteSubBlock(out, SUBTYPE_MATERIAL_SHADER_LIST, [&](BinaryWriter& list) {
      WriteSubBlock(list.Write<std::uint16_t>(0x0100), SUBTYPE_MATERIAL_SHADER,
                    [](BinaryWriter& shader) { shader.WriteString("").Write<std::uint32_t>(0); });
    });
  })->blendTrees.at(0);
}

template <class Kind>
std::shared_ptr<Kind> New(const char* name) { return std::make_shared<Kind>(name); }

}  // namespace

TEST(Material, KnowsItsTexturesInTheirOrder) {
  const auto material = MaterialOf([](BinaryWriter& out) {
    WriteSubBlock(out, SUBTYPE_TEXTURE_LIST, [](BinaryWriter& list) {
      list.Write<std::uint8_t>(2).Write<std::uint8_t>(100).WriteString("hole.etc2.pvr").Write<std::uint8_t>(1).WriteString("skin.png");
    });
    WriteSubBlock(out, SUBTYPE_MATERIAL_BLENDRECT, [](BinaryWriter& rect) { rect.Write<Color>({}); });
    WriteSubBlock(out, SUBTYPE_TEXTURE_PARAMS, [](BinaryWriter& list) {
      list.Write<std::uint8_t>(3);
      const Parameters grown{{"uTiling", 2.f}, {"uOffset", .1f}, {"vTiling", 0.f}, {"vOffset", .2f}, {"filterType", On}};
      ParameterBlock(grown)(list.Write<std::uint8_t>(1));
      ParameterBlock({{"vTile", Off}, {"filterType", std::uint8_t(2)}, {"vMirror", On}})(list.Write<std::uint8_t>(7));
      ParameterBlock({{"uTile", On}, {"vTile", Off}})(list.Write<std::uint8_t>(100));
    });
  });
  EXPECT_EQ(material->ambient, (Color{.1f, .2f, .3f, .4f}));
  EXPECT_EQ(material->shininess, 7);
  EXPECT_EQ(material->textureFileNames.begin()->second, "hole");
  EXPECT_EQ(*material->textureFileNames.Find(1), "skin");
  const auto& parameters = material->textureParams;
  ASSERT_EQ(parameters.size(), 3u);
  EXPECT_FLOAT_EQ(parameters[0].uvOffset.x, .35f);
  EXPECT_FLOAT_EQ(parameters[0].uvOffset.y, .2f) << "without tiling the offset is the stored one";
  EXPECT_EQ(parameters[0].filterMode, TextureFilter::Trilinear);
  EXPECT_EQ(parameters[1].texName, "unknown_slot_7");
  EXPECT_EQ(parameters[1].filterMode, TextureFilter::Point);
  EXPECT_EQ(parameters[1].ToUVTransform(), (UVTransform{{1, 1}, {}, false, false, false, true}));
  EXPECT_EQ(parameters[2].texName, "diffuse_opacity");
  EXPECT_EQ(parameters[2].wrapMode, TextureWrap::Repeat);
}

TEST(Material, GlowsByColourOrByPercentage) {
  const std::vector<float> green{0, 1, 0}, two{1, 1};
  const std::uint8_t half = 50;
  const struct {
    Parameters parameters;
    bool glows;
    Color color;
  } cases[] = {
      {{{"selfIlluminationColorOn", On}, {"selfIlluminationColor", green}, {"selfIllumination_pct", half}}, true, {0, 1, 0, 0}},
      {{{"selfIllumination_pct", half}}, true, {.5f, .5f, .5f, 0}},
      {{{"selfIlluminationColor", green}, {"selfIllumination_pct", Off}}, false, {0, 0, 0, 0}},
      {{{"selfIlluminationColor", two}}, false, {0, 0, 0, 0}},
  };
  for (const auto& [parameters, glows, color] : cases) {
    const auto material = MaterialOf(ParameterBlock(parameters));
    EXPECT_EQ(material->isSelfIllumin, glows);
    EXPECT_EQ(material->selfIlluminColor, color);
  }
}

TEST(Material, BuildsItsTreeFromAList) {
  const auto root = MaterialOf(Tree({0, 1, 1, 1, 2, 0}))->blendTrees.at(0);
  EXPECT_EQ(root->GetFullTreeTagName(), "[n0 [n1 [n2 ]]]");
  EXPECT_EQ(root->GetChild(0)->MaterialName(), "Skin");
  EXPECT_EQ(root->Opacity(), 100);
  EXPECT_EQ(root->BlendOperation(), BlendOperation::screen);

  const auto withoutNodes = MaterialOf([](BinaryWriter& out) {
    WriteSubBlock(out, SUBTYPE_MATERIAL_SHADER_LIST, [](BinaryWriter& list) { list.Write<std::uint32_t>(0); });
    ParameterBlock({{"isTwoSided", On}})(out);
  });
  EXPECT_TRUE(withoutNodes->blendTrees.empty());
  EXPECT_TRUE(withoutNodes->isTwoSided);
}

TEST(Material, PassesOverUnknownParametersWithOneWarning) {
  int warnings = 0;
  const LogHook hook([&](LogType type, std::string_view) { warnings += type == LogType::Warning; });
  const auto material = MaterialOf([](BinaryWriter& out) {
    WriteSubBlock(out, SUBTYPE_PARAMETER_BLOCK, [](BinaryWriter& list) {
      list.WriteString("a").Write<std::uint8_t>(TYPE_VECTOR4).WriteString("b").Write<std::uint8_t>(TYPE_VECTOR3);
      WriteParameters(list, {{"isTwoSided", On}});
    });
  });
  EXPECT_TRUE(material->isTwoSided);
  EXPECT_EQ(warnings, 1);
}

TEST(Material, RefusesWhatIsWrong) {
  const auto sameSlotTwice = [](BinaryWriter& out) {
    WriteSubBlock(out, SUBTYPE_TEXTURE_LIST, [](BinaryWriter& list) {
      list.Write<std::uint8_t>(2).Write<std::uint8_t>(1).WriteString("a").Write<std::uint8_t>(1).WriteString("b");
    });
  };
  const std::pair<const char*, KruFile::Write> materials[] = {
      {"a node below itself", Tree({0, 1, 1, 1, 0, 0})},
      {"a node as its own child", Tree({0, 1, 0, 0})},
      {"a node outside the list", Tree({0, 1, 3, 0})},
      {"a place of the list that was left empty", Tree({0, 1, 2, 0}, 2)},
      {"an empty place as the root", Tree({2, 0}, 2)},
      {"a slot twice", sameSlotTwice},
      {"a number for a flag", ParameterBlock({{"isTwoSided", 1.f}})},
      {"no kind of node", [](BinaryWriter& out) {
         WriteSubBlock(out, SUBTYPE_MATERIAL_NODE_LIST,
                       [](BinaryWriter& list) { Node(list.Write<std::uint8_t>(1), BlendNodeType(6), 0); });
       }},
  };
  for (const auto& [what, parts] : materials) EXPECT_THROW(MaterialOf(parts), KruLoaderException) << what;
}

TEST(BlendNodes, AreReadByTheirKind) {
  const auto bitmap = std::dynamic_pointer_cast<BitmapNode>(NodeOf(BlendNodeType::bitmap, [](BinaryWriter& out) {
    out.WriteString("Hair.etc1.PVR").Write<std::uint8_t>(0).Write<std::uint8_t>(1).Write<std::uint8_t>(2);
    ParameterBlock({{"uTiling", 2.f}, {"vMirror", On}, {"other", 1.f}})(out);
  }));
  EXPECT_EQ(bitmap->FileName(), "Hair");
  EXPECT_EQ(bitmap->AlphaOutMode(), AlphaOutMode::ImageRGBAvg);
  EXPECT_EQ(bitmap->RgbOutMode(), RgbOutMode::AlphaSrc);
  EXPECT_EQ(bitmap->AlphaSourceMode(), AlphaSourceMode::One);
  EXPECT_EQ(bitmap->UVTransform(), (UVTransform{{2, 1}, {}, false, false, false, true}));

  const auto gradient = std::dynamic_pointer_cast<GradientNode>(NodeOf(BlendNodeType::gradient, [](BinaryWriter& out) {
    out.Write<Vec3>({1, 0, 0}).Write<Vec3>({0, 1, 0}).Write<Vec3>({0, 0, 1}).Write<float>(.5f).Write<std::uint8_t>(1);
  }));
  EXPECT_EQ(gradient->Color2(), (Color{0, 1, 0, 1}));
  EXPECT_FALSE(gradient->IsLinear());
  EXPECT_TRUE(gradient->UVTransform().IsIdentity());

  const auto mask = std::dynamic_pointer_cast<MaskBlendNode>(NodeOf(BlendNodeType::mask_blend, [](BinaryWriter& out) {
    WriteSubBlock(out.Write<std::uint8_t>(3), SUBTYPE_FACE_INDICES, Nothing);
  }));
  EXPECT_TRUE(mask->InvertMask());
  EXPECT_THROW(NodeOf(BlendNodeType::mask, ParameterBlock({{"uTile", 1.f}})), KruLoaderException);
}

TEST(BlendNodes, MoveWithinAndBetweenTrees) {
  const auto root = New<GenericBlendNode>("root"), other = New<GenericBlendNode>("other");
  const auto a = New<MaskNode>("a"), b = New<MaskNode>("b"), c = New<MaskNode>("c");
  root->AddChild(a);
  root->AddChild(b);
  other->AddChild(c);
  EXPECT_FALSE(other->InsertChildAt(a, *b)) << "b is no child of it";
  EXPECT_EQ(a->Parent(), root.get());
  EXPECT_TRUE(root->InsertChildAfter(c, *a));
  EXPECT_TRUE(root->InsertChildAt(b, *a));
  EXPECT_EQ(root->GetFullTreeTagName(), "[root [b ][a ][c ]]");
  EXPECT_EQ(other->ChildCount(), 0);
  EXPECT_THROW(c->AddChild(root), std::invalid_argument);

  root->SetCanceled(false);
  EXPECT_FALSE(c->Canceled()) << "a tree has one flag";
  c->SetOpacity(3);
  EXPECT_TRUE(root->Canceled());
  EXPECT_TRUE(root->RemoveChild(*a));
  EXPECT_FALSE(root->RemoveChild(*a));
  EXPECT_EQ(a->Parent(), nullptr);
}

TEST(BlendNodes, AreFoundByKindNameAndPath) {
  const auto root = New<GenericBlendNode>("diffuse"), group = New<GenericBlendNode>("group");
  const auto deep = New<BitmapNode>("layer"), last = New<BitmapNode>("layer");
  root->AddChild(group);
  group->AddChild(deep);
  root->AddChild(last);
  EXPECT_EQ(root->FindNodeByFirstMatchType(BlendNodeType::bitmap), deep.get());
  EXPECT_THAT(root->FindAllMatchedNodesByType(BlendNodeType::bitmap), ElementsAre(deep.get(), last.get()));
  EXPECT_EQ(root->FindNode("LAYER"), deep.get());
  EXPECT_EQ(root->FindNode("layer", 1), last.get());
  EXPECT_EQ(root->FindNodeByFullPath("Diffuse.Layer"), last.get());
  EXPECT_EQ(root->FindNodeByFirstMatch("diffuse.layer"), deep.get()) << "a path can leave out levels";
  EXPECT_THAT(root->FindAllMatchedNodes("layer"), ElementsAre(deep.get(), last.get()));
  EXPECT_EQ(root->FindNodeByFirstMatch("diffuse.other"), nullptr);

  EXPECT_TRUE(root->SetInt("diffuse.group.layer", "opacity", 300));
  EXPECT_EQ(deep->Opacity(), 255);
  EXPECT_FALSE(root->SetInt("diffuse.nothing", "opacity", 3));
  EXPECT_FALSE(root->SetTexture("x", nullptr)) << "only bitmaps have one";
  EXPECT_TRUE(root->SetTexture("diffuse.layer", "x", nullptr));
  EXPECT_EQ(last->FileName(), "x");
}

TEST(BlendNodes, ACopyHasItsOwnChildrenAndValues) {
  const auto root = New<GenericBlendNode>("root");
  const auto layer = New<BitmapNode>("layer");
  root->AddChild(layer);
  layer->SetFloat("anything", 5);
  root->SetMaterialName("Skin");
  const auto copy = root->Clone();
  layer->SetFloat("anything", 6);
  EXPECT_EQ(copy->GetChild(0)->GetFloatAsString("anything"), "5");
  EXPECT_EQ(copy->GetChild(0)->Parent(), copy.get());
  EXPECT_EQ(copy->MaterialName(), "");
  EXPECT_NE(copy->SharedCancelState(), root->SharedCancelState());
}

TEST(BlendNodes, HaveAlphaByTheNameOfTheirRoot) {
  const auto root = New<GenericBlendNode>("diffuse");
  root->AddChild(New<MaskNode>("mask"));
  EXPECT_FALSE(root->HasAlpha());
  root->AddChild(New<BitmapNode>("skin"));
  EXPECT_TRUE(root->GetChild(1)->HasAlpha());
  EXPECT_FALSE(root->CanProcess()) << "the bitmap has no pixels";
  root->GetChild(1)->SetEnabled(false);
  EXPECT_TRUE(root->CanProcess());
  EXPECT_TRUE(New<GenericBlendNode>("diffuse_opacity")->HasAlpha());
}

TEST(BlendNodes, WriteTheirValuesAsTexts) {
  const std::pair<float, const char*> numbers[] = {
      {100.1f, "100.1"}, {0.123456789f, "0.1234568"}, {-2.f, "-2"}, {1e-9f, "0"}, {1e10f, "10000000000"}};
  for (const auto& [value, text] : numbers) EXPECT_EQ(FloatToString(value), text);
  GradientNode node("g");
  node.SetColor("color", {1, .5f, 0, 1});
  EXPECT_EQ(node.GetColorAsString("color3"), "1,0.5,0,1");
  EXPECT_EQ(node.GetColorAsString("none"), "1,1,1,1");
  EXPECT_EQ(node.GetVector3AsString("uvScale"), "1,1,0");
  EXPECT_EQ(node.GetIntAsString("opacity") + node.GetBoolAsString("enabled") + node.GetString("x"), "255True");
}

TEST(BitmapNodes, ClipToWholePixels) {
  BitmapNode node("layer");
  node.SetClipRectangle({.5f, .5f, 1, 1});
  node.SetOutputSize(5, 7);
  EXPECT_EQ(node.ClipX(), 2);
  EXPECT_EQ(node.ClipY(), 4);
  node.UpdateOutputSize();
  EXPECT_EQ(node.OutputPixelCount(), 0);
}

TEST(BitmapNodes, ResizeUntilTheirTreeIsChanged) {
  BitmapNode node("layer");
  const std::vector<Color> source{{0, 0, 0, 1}, {1, 0, 0, 1}, {0, 1, 0, 1}, {1, 1, 0, 1}};
  std::vector<Color> result;
  node.Resize(source, 2, 2, 4, 4, true, result);
  EXPECT_TRUE(result.empty()) << "a new node has just been changed";
  node.SetCanceled(false);
  node.Resize(source, 2, 2, 4, 4, true, result);
  ASSERT_EQ(result.size(), 16u);
  EXPECT_EQ(result[0], source[0]);
  EXPECT_EQ(result[1], (Color{.5f, 0, 0, 1}));
  EXPECT_EQ(result[15], source[3]);
  node.Resize(source, 2, 2, 3, 1, false, result);
  EXPECT_THAT(result, ElementsAre(source[0], source[0], source[1]));
}
