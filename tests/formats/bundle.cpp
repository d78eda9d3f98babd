#include <gmock/gmock.h>

#include "formats/imaging/TextureDecoder.h"
#include "formats/ozu/AssetXMLParser.h"
#include "formats/ozu/OzuBundle.h"
#include "tests/formats/SamplePackage.h"

using namespace Tovani::Ozu;
using testing::ElementsAre;
using testing::SizeIs;

namespace {

// A package of files with these names and contents.
Bytes Packed(const std::vector<std::pair<std::string, std::string>>& files) {
  const TemporaryFolder folder;
  std::vector<FileToPack> packed;
  for (std::size_t i = 0; i < files.size(); ++i) {
    const auto file = folder / std::to_string(i);
    WriteWholeFile(file, files[i].second);
    packed.push_back({file, files[i].first});
  }
  WriteZip(folder / "package", packed);
  const auto package = ReadWholeFile(folder / "package").value();
  return {package.begin(), package.end()};
}

std::string TextOf(const Bytes& bytes) { return {bytes.begin(), bytes.end()}; }

// Reads a package, and notes the ids that the callback hears.
struct Reading {
  OzuBundle bundle{"3DPackages/a\\b.ozu"};
  std::vector<std::string> failures;

  explicit Reading(Bytes package) {
    MemoryStream stream(std::move(package));
    bundle.Preload(stream, [this](const std::string& id) { failures.push_back(id); });
  }
};

}  // namespace

TEST(Package, ComesBackAsItWasWritten) {
  const Reading reading(sample::Package());
  const OzuBundle& bundle = reading.bundle;
  EXPECT_THAT(reading.failures, SizeIs(0));
  EXPECT_EQ(bundle.AssetId, "3DPackages:a:b.ozu");
  ASSERT_THAT(bundle.KruLoaders, SizeIs(2));
  EXPECT_TRUE(bundle.HasAnimations());

  const auto& shape = *bundle.KruLoaders[0];
  EXPECT_EQ(shape.Filename, "sleeve.kru");
  Tovani::Kru::MeshBlock sleeve;
  sample::MakeSleeve(sleeve, 4);
  const auto& mesh = *shape.meshBlockMap.begin()->second;
  EXPECT_EQ(mesh.vertexArray, sleeve.vertexArray);
  EXPECT_EQ(mesh.normalArray, sleeve.normalArray);
  EXPECT_EQ(mesh.uvArray, sleeve.uvArray);
  EXPECT_EQ(mesh.tris, sleeve.tris);
  EXPECT_EQ(mesh.boneWeightArray, sleeve.boneWeightArray);
  const auto& skin = *shape.skinbindBlockMap.begin()->second;
  EXPECT_THAT(skin.boneNames, ElementsAre("Bip01 L UpperArm", "Bip01 L Forearm"));
  EXPECT_EQ(skin.bonePoses[1].Point({0, 4, 0}), Vec3());

  const auto& cloth = *shape.matBlockMap.begin()->second;
  EXPECT_EQ(cloth.blendTrees.at(0)->GetFullTreeTagName(), "[diffuse [Cloth_Bitmap:linen][Cloth_Color ]]");
  EXPECT_EQ(cloth.blendTrees[0]->GetChild(1)->GetColorAsString("color1"), "1,0.5,0.5,1");
  EXPECT_EQ(cloth.textureParams.at(0).uvScale, (Vec2{2, 2}));
  EXPECT_EQ(bundle.KruLoaders[1]->AnimBlock->Tracks.Find("Bip01 L Forearm")->Find("rq_z")->Keys.size(), 3u);

  EXPECT_EQ((*bundle.DecompressedTextures->Find("LINEN"))->Width, 16);
  EXPECT_TRUE(bundle.DecompressedTextures->Contains("label"));
  EXPECT_EQ(bundle.AssetDefinition->ParentNode, "Bip01 L UpperArm");
  EXPECT_EQ(bundle.MaterialCustomizer->AssetId, bundle.AssetId);
  EXPECT_THAT(bundle.MaterialCustomizer->Items(), SizeIs(2));
}

TEST(Package, KeepsWhatCameBeforeADamagedFile) {
  const std::string shape = TextOf(sample::Shape(1));
  Reading reading(Packed({{"1.kru", shape}, {"upper.KRU", "?"}, {"readme", "?"}, {"2.kru", "damaged"}, {"3.kru", shape}}));
  EXPECT_THAT(reading.bundle.KruLoaders, SizeIs(1));
  EXPECT_THAT(reading.failures, ElementsAre("3DPackages:a:b.ozu"));
  EXPECT_TRUE(reading.bundle.Loaded);
  MemoryStream better(sample::Package());
  reading.bundle.Preload(better);
  EXPECT_THAT(reading.bundle.KruLoaders, SizeIs(1)) << "a package is read once";
  Bytes half = sample::Package();
  half.resize(half.size() / 2);
  for (const Bytes& damaged : {Bytes(), Bytes(100), half}) EXPECT_TRUE(Reading(damaged).bundle.IsDamaged) << damaged.size();
}

TEST(Package, TheFirstTextureOfANameAndTheLastDefinitionCount) {
  const std::string png = TextOf(EncodePng(Picture(4, 4))), pvr = TextOf(Tovani::Imaging::WritePvr(Picture(8, 8)));
  const Reading reading(Packed({{"Textures/Skin.pvr", pvr}, {"textures/skin.etc1.png", png}, {"hair.etc2", "?"},
                                {"a.fop", "<a layer='1'/>"}, {"b.cos", "<a layer='2'/>"}}));
  EXPECT_THAT(reading.failures, SizeIs(0));
  EXPECT_EQ(reading.bundle.DecompressedTextures->Size(), 1u);
  EXPECT_EQ((*reading.bundle.DecompressedTextures->Find("textures/skin"))->Width, 8);
  EXPECT_EQ(reading.bundle.AssetDefinition->Layer, "2");
}

TEST(Package, AFileOfAnotherSizeThanClaimedIsDamaged) {
  Bytes package = Packed({{"a.fop", "<a layer='1'/>"}, {"b.fop", "<b/>"}});
  const auto claim = [&](std::uint8_t size) {  // in the archive's directory, which ends the file
    const std::string_view text(reinterpret_cast<const char*>(package.data()), package.size());
    package[text.rfind("PK\x01\x02") + 24] = size;
  };
  for (const int size : {3, 5}) {
    claim(std::uint8_t(size));
    const Reading reading(package);
    EXPECT_THAT(reading.failures, SizeIs(1)) << size;
    EXPECT_EQ(reading.bundle.AssetDefinition->Layer, "1") << "the definition before it still counts";
  }
  claim(4);
  EXPECT_THAT(Reading(package).failures, SizeIs(0));
}

TEST(Package, UnpacksOnlySoMuch) {
  const std::string large = "\x89PNG\r\n\x1A\n" + std::string(33 << 20, ' ');
  const Reading reading(Packed({{"a.fop", "<a layer='1'/>"}, {"b.png", large}, {"c.png", large}, {"d.fop", "<a layer='2'/>"}}));
  EXPECT_THAT(reading.failures, SizeIs(1));
  EXPECT_EQ(reading.bundle.AssetDefinition->Layer, "1");
  EXPECT_EQ(reading.bundle.DecompressedTextures->Size(), 1u);
}

TEST(Package, IsReadInPartWhereThatIsWanted) {
  const std::string png = TextOf(EncodePng(Picture(4, 4)));
  const Bytes package = Packed({{"a.png", png}, {"b.png", png}, {"MOVE.KRU", TextOf(sample::Movement())},
                                {"a.fop", "<a smoothTangents='1'/>"}});
  const auto read = [&](OzuBundle& bundle) {
    MemoryStream stream(package);
    bundle.ParseDataInPlaceFileStream(stream);
  };
  OzuBundle movement("a.ozu"), texture("b.ozu");
  read(movement);
  EXPECT_TRUE(movement.DecompressedTextures->IsEmpty());
  ASSERT_THAT(movement.KruLoaders, SizeIs(1));
  EXPECT_NE(movement.KruLoaders[0]->AnimBlock->Tracks.Find("Bip01 L Forearm")->Find("rq_z")->Keys[0].outTangent, 0) << "smoothed";
  texture.CanLoadKrus = false;
  texture.DefaultTextures = texture.NeedTextureData = true;
  texture.TextureDecompressionFilterList = {"B"};
  read(texture);
  EXPECT_THAT(texture.KruLoaders, SizeIs(0));
  EXPECT_THAT(texture.TextureDatas, ElementsAre(testing::Pair("b.png", SizeIs(png.size()))));
}
