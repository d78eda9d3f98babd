#include <gmock/gmock.h>

#include "base/Log.h"
#include "formats/kru/FileNameExtensionMethods.h"
#include "formats/kru/HierarchyBlock.h"
#include "formats/kru/MeshBlock.h"
#include "formats/kru/MorphChannelBlock.h"
#include "formats/kru/PlacedBlock.h"
#include "formats/kru/SkinBindingBlock.h"
#include "tests/formats/KruFile.h"

using namespace Tovani::Kru;
using testing::ElementsAre;

namespace {

const KruFile::Write Nothing = [](BinaryWriter&) {};
const KruFile::Write Named = [](BinaryWriter& out) { out.WriteString("name"); };
const KruFile::Write SixteenBytes = [](BinaryWriter& out) { out.WriteBytes(Bytes(16)); };

template <class T>
void Array(BinaryWriter& out, DataSubType type, std::vector<T> values) {
  WriteSubBlock(out, type, [&](BinaryWriter& payload) { WriteArray(payload, values); });
}

// A triangle in the xy plane, and what else a test puts into its mesh.
KruFile::Write Triangle(KruFile::Write more = Nothing) {
  return [=](BinaryWriter& out) {
    out.WriteString("triangle");
    Array<Vec3>(out, SUBTYPE_VERTEX_ARRAY, {{0, 0}, {1, 0}, {0, 1}});
    Array<Vec3>(out, SUBTYPE_NORMAL_ARRAY, {{0, 0, 1}, {0, 0, 1}, {0, 0, 1}});
    WriteSubBlock(out, SUBTYPE_INFLUENCE_MAP, [](BinaryWriter& payload) { payload.WriteBytes(Bytes(24)); });
    Array<Vec2>(out, SUBTYPE_UV_ARRAY, {{0, 0}, {1, 0}, {0, 1}});
    Array<std::uint16_t>(out, SUBTYPE_FACE_INDICES, {0, 1, 2});
    more(out);
  };
}

KruFile::Write BoundTo(std::uint16_t skin, KruFile::Write more = Nothing) {
  return Triangle([=](BinaryWriter& out) {
    Array<std::uint16_t>(out, SUBTYPE_BIND_REFERENCE, {skin});
    more(out);
  });
}

KruFile::Write Skin(int version, Placement place, Placement bone = {}) {
  return [=](BinaryWriter& out) {
    WriteTransform(out.WriteString("skin"), version, place);
    WriteTransform(out.Write<std::uint16_t>(1).WriteString("Bip01"), version, bone);
  };
}

const KruFile::Write Place = [](BinaryWriter& out) { WriteTransform(out.WriteString("place"), 2, {}); };

std::string FailureOf(const KruFile& file) {
  try {
    file.Parse();
  } catch (const std::exception& error) {
    return error.what();
  }
  return "none";
}

}  // namespace

TEST(AssetNames, TexturesLoseTheirExtensions) {
  using namespace FileNameExtensionMethods;
  const std::pair<const char*, const char*> names[] = {
      {"Hair.etc1.PVR", "Hair"}, {"skin.png", "skin"}, {"skin.etc2", "skin"}, {"x.ETC1", "x"}, {"skin.tga", "skin.tga"},
      {"photo.jpeg", "photo.jpeg"}, {"Textures/Skin.PNG", "Textures/Skin"}, {"a.b/skin", "a.b/skin"}, {"skin.", "skin."}, {"", ""}};
  for (const auto& [file, texture] : names) EXPECT_EQ(GetPathWithoutImageExtension(file), texture);
  EXPECT_TRUE(HasDefinitionFileExtension("HEAD.FOP"));
  EXPECT_FALSE(HasDefinitionFileExtension("head.xml"));
  EXPECT_TRUE(HasMaterialDefinitionFileExtension("skin.mtl"));
  EXPECT_FALSE(HasImageExtension("skin.etc2"));
}

TEST(Mesh, IsReadWithItsTangents) {
  const auto more = [](BinaryWriter& out) {
    Array<Vec2>(out, SUBTYPE_UV_ARRAY, {{.5f, .5f}});
    Array<Vec2>(out, SUBTYPE_UV_ARRAY, {{.9f, .9f}});
    WriteSubBlock(out, 77, SixteenBytes);
    Array<std::uint16_t>(out, SUBTYPE_BIND_REFERENCE, {NoBlockId});
  };
  const Kru kru =
      KruFile().Version(2).Add(TYPE_MESH, 4, Triangle(more)).Add(TYPE_VISUAL_OBJECT, 5, Place).Hierarchy({5, 1, 4, 0}).Parse();
  const MeshBlock& mesh = **kru.meshBlockMap.Find(4);
  EXPECT_EQ(mesh.m_resourceName, "triangle");
  EXPECT_EQ(mesh.m_version, 2);
  EXPECT_THAT(mesh.tris, ElementsAre(0, 1, 2));
  EXPECT_EQ(mesh.uvArray.size(), 3u);
  EXPECT_THAT(mesh.uv2Array, ElementsAre(Vec2{.5f, .5f})) << "the third set is passed over";
  EXPECT_THAT(mesh.tangentArray, testing::Each(Vec4{1, 0, 0, 1}));
  EXPECT_EQ(kru.rootHierarchy->rootNode->children[0]->resID, 4);
}

TEST(Mesh, KeepsTheFourStrongestBonesOfAVertex) {
  const auto weights = [](BinaryWriter& out) {
    WriteSubBlock(out, SUBTYPE_VERTEX_WEIGHT_ARRAY, [](BinaryWriter& payload) {
      const auto vertex = [&](int index, std::vector<float> strengths) {
        payload.Write<std::uint16_t>(std::uint16_t(index)).Write<std::uint8_t>(std::uint8_t(strengths.size()));
        for (std::size_t bone = 0; bone < strengths.size(); ++bone)
          payload.Write<std::uint16_t>(std::uint16_t(bone)).Write<float>(strengths[bone]);
      };
      payload.Write<std::uint16_t>(4);
      vertex(2, {.4f, .1f, .3f, .05f, .1f, .05f});
      vertex(0, {.5f, .2f});
      vertex(1, {});
      vertex(3, {0, 0, 0, 0, 0});
    });
  };
  const Kru kru = KruFile().Add(TYPE_MESH, 4, Triangle(weights)).Hierarchy({4, 0}).Parse();
  const auto& vertices = (*kru.meshBlockMap.Find(4))->boneWeightArray;
  EXPECT_EQ(vertices[2].bones[0], 0);
  EXPECT_EQ(vertices[2].bones[1], 2);
  const auto near = [](float value) { return testing::FloatNear(value, 1e-6f); };
  EXPECT_THAT(vertices[2].weights, ElementsAre(near(.4f / .9f), near(.3f / .9f), near(.1f / .9f), near(.1f / .9f)));
  EXPECT_EQ(vertices[0], (BoneWeight{{0, 1}, {.5f, .2f}}));
  EXPECT_EQ(vertices[1], BoneWeight());
  EXPECT_THAT(vertices[3].weights, testing::Each(0.f)) << "nothing to share out";
}

TEST(Mesh, ATriangleWithoutRoomInTheTextureHasNoSay) {
  const std::vector<Vec3> vertices{{0, 0}, {1, 0}, {0, 1}}, normals(3, {0, 0, 1});
  const auto tangents = MeshBlock::CalculateMeshTangents(vertices, {0, 1, 2, 0, 1, 1}, normals, {{0, 0}, {0, 1}, {1, 0}});
  EXPECT_THAT(tangents, testing::Each(Vec4{0, 1, 0, -1}));
}

TEST(Skin, TurnsTheOtherWayInTheFirstVersion) {
  const Placement turned{{1, 2, 3}, {0, 0, 0.7071068f, 0.7071068f}, {2, 2, 2}};
  for (const int version : {1, 2}) {
    const Kru kru = KruFile().Version(version).Add(TYPE_SKIN_BINDING, 3, Skin(version, turned, turned)).Hierarchy({3, 0}).Parse();
    const SkinBindingBlock& skin = **kru.skinbindBlockMap.Find(3);
    const float scale = version == 1 ? 1 : 2, side = version == 1 ? -1 : 1;
    EXPECT_THAT(skin.boneNames, ElementsAre("Bip01"));
    EXPECT_NEAR(skin.bonePoses[0].Direction({1, 0}).y, side * scale, 1e-5f);
    EXPECT_NEAR(skin.skinIniMatrix.Point({1, 0}).y, 2 - scale, 1e-5f);
    EXPECT_EQ(skin.skinIniScale, Vec3(scale, scale, scale));
  }
}

TEST(Skin, MovesAMeshOnceHoweverManyObjectsShowIt) {
  const auto weights = [](BinaryWriter& out) {
    WriteSubBlock(out, SUBTYPE_VERTEX_WEIGHT_ARRAY, [](BinaryWriter& payload) {
      payload.Write<std::uint16_t>(1).Write<std::uint16_t>(0).Write<std::uint8_t>(2);
      payload.Write<std::uint16_t>(0).Write<float>(.5f).Write<std::uint16_t>(9).Write<float>(.5f);
    });
  };
  const Placement moved{{10, 0}, {0, 0, 0.7071068f, 0.7071068f}};
  const Kru kru = KruFile().Version(2).Add(TYPE_SKIN_BINDING, 3, Skin(2, moved)).Add(TYPE_MESH, 4, BoundTo(3, weights))
                      .Add(TYPE_VISUAL_OBJECT, 5, Place).Add(TYPE_VISUAL_OBJECT, 6, Place).Add(TYPE_TRANSFORM_OBJECT, 7, Place)
                      .Hierarchy({7, 2, 5, 1, 4, 0, 6, 1, 4, 0}).Parse();
  const MeshBlock& mesh = **kru.meshBlockMap.Find(4);
  EXPECT_EQ(mesh.vertexArray[0], Vec3(10, 0));
  EXPECT_NEAR(mesh.vertexArray[1].y, -1, 1e-5f);
  EXPECT_NEAR(mesh.normalArray[0].z, 1, 1e-5f);
  EXPECT_NEAR(mesh.tangentArray[0].y, -1, 1e-5f) << "the texture turns with it";
  EXPECT_EQ(mesh.boneWeightArray[0], (BoneWeight{{0, 0}, {.5f, 0}})) << "a bone that the skin lacks";
  EXPECT_EQ(kru.rootHierarchy->resourceNodeMap.at(4)->parents.size(), 2u);
}

TEST(Skin, MovesAMeshOnlyOnceThoughItsFileIsWrittenAgain) {
  Kru kru;
  kru.CreateVersionBlock("kru_2");
  const auto skin = kru.CreateSkinBindingBlock("skin");
  skin->SetSkinIni({{1, 0, 0}, {}, {1, 1, 1}});
  const auto mesh = kru.CreateMeshBlock("mesh");
  mesh->vertexArray = mesh->normalArray = {{0, 1, 0}, {0, 0, 0}, {1, 0, 0}};
  mesh->uvArray = {{0, 0}, {0, 1}, {1, 0}};
  mesh->tris = {0, 1, 2};
  mesh->skinBindID = skin->m_blockID;
  mesh->boneWeightArray.resize(3);
  const auto dress = kru.CreateVisualObject("dress");
  dress->ChildResources = {mesh};
  kru.CreateHierarchyBlock(*dress);
  for (int round = 0; round < 3; ++round) {
    kru = KruFile().Raw([&](BinaryWriter& out) { kru.CreateKRU(out); }).Parse();
    EXPECT_EQ((*kru.meshBlockMap.begin()).second->vertexArray[0], Vec3(1, 1, 0)) << round;
  }
}

TEST(Skin, IsTheLatestOneInTheFirstVersion) {
  const auto file = [](int version) {
    return KruFile().Version(version).Add(TYPE_SKIN_BINDING, 3, Skin(version, {})).Add(TYPE_MESH, 4, Triangle())
        .Add(TYPE_MESH, 5, BoundTo(NoBlockId)).Hierarchy({4, 0}).Parse();
  };
  const Kru first = file(1), second = file(2);
  for (const int mesh : {4, 5}) {
    EXPECT_EQ((*first.meshBlockMap.Find(mesh))->skinBindID, 3);
    EXPECT_EQ((*second.meshBlockMap.Find(mesh))->skinBindID, NoBlockId);
  }
}

namespace {

KruFile::Write Channel(int announced, KruFile::Write targets) {
  return [=](BinaryWriter& out) {
    targets(out.WriteString("block").WriteString("nose").Write<std::uint8_t>(std::uint8_t(announced)));
  };
}
void Target(BinaryWriter& out, std::vector<Vec3> vertices) {
  WriteSubBlock(out, SUBTYPE_MORPH_TARGET, [&](BinaryWriter& payload) { WriteCountedArray(payload.Write<float>(100), vertices); });
}
void TargetReference(BinaryWriter& out, const char* name) {
  WriteSubBlock(out, SUBTYPE_MORPH_TARGET_REFERENCE, [&](BinaryWriter& payload) { payload.Write<float>(50).WriteString(name); });
}

}  // namespace

TEST(MorphChannels, MoveWithTheirMeshAndShareTargets) {
  const auto own = Channel(1, [](BinaryWriter& out) { Target(out, {{1, 1}, {1, 1}, {1, 1}}); });
  const auto shared = Channel(2, [](BinaryWriter& out) {
    TargetReference(out, "wide");
    WriteSubBlock(out, 77, SixteenBytes);
    TargetReference(out, "unknown");
  });
  const auto wide = [](BinaryWriter& out) { WriteCountedArray<Vec3>(out.WriteString("wide"), {{2, 2}}); };
  std::vector<std::string> errors;
  const LogHook hook([&](LogType type, std::string_view text) { if (type == LogType::Error) errors.emplace_back(text); });
  const Kru kru = KruFile().Version(2).Add(TYPE_SKIN_BINDING, 3, Skin(2, {{10, 0}})).Add(TYPE_MESH, 4, BoundTo(3))
                      .Add(TYPE_MORPH_CHANNEL, 5, own).Add(TYPE_MORPH_CHANNEL_REFERENCE, 6, wide).Add(TYPE_MORPH_CHANNEL, 7, shared)
                      .Add(TYPE_VISUAL_OBJECT, 8, Place).Hierarchy({8, 4, 4, 0, 5, 0, 6, 0, 7, 0}).Parse();
  const auto channel = [&](int id) { return std::dynamic_pointer_cast<MorphChannelBlock>(*kru.blockMap.Find(id)); };
  EXPECT_EQ(channel(5)->targetArray[0]->at(0), Vec3(11, 1));
  EXPECT_TRUE(channel(5)->Fits(3));
  EXPECT_FALSE(channel(5)->Fits(4));
  EXPECT_THAT(*channel(7)->targetArray[0], ElementsAre(Vec3(12, 2)));
  EXPECT_THAT(channel(7)->targetPercentageArray, ElementsAre(50, 50));
  EXPECT_EQ(channel(7)->targetArray[1], nullptr);
  EXPECT_FALSE(channel(7)->Fits(1));
  EXPECT_THAT(errors, ElementsAre("nose cannot find morph reference unknown"));
}

TEST(MorphChannels, WithMissingTargetsFitNoMesh) {
  const auto oneTarget = [](BinaryWriter& out) { Target(out, {{1, 1}}); };
  const Kru kru = KruFile().Add(TYPE_MORPH_CHANNEL, 5, Channel(200, oneTarget)).Hierarchy({5, 0}).Parse();
  auto& channel = dynamic_cast<MorphChannelBlock&>(**kru.blockMap.Find(5));
  EXPECT_FALSE(channel.Fits(1));
  EXPECT_EQ(channel.targetArray.size(), 2u) << "what a file announces takes no memory";
  EXPECT_TRUE(channel.DoTest()) << "they are missing in a copy of the file too";
}

TEST(Kru, SaysWhatIsWrongWithAFile) {
  const auto triangle = [](std::vector<std::uint16_t> faces) {
    return Triangle([=](BinaryWriter& out) { Array<std::uint16_t>(out, SUBTYPE_FACE_INDICES, faces); });
  };
  const auto strayWeight = Triangle([](BinaryWriter& out) { Array<std::uint16_t>(out, SUBTYPE_VERTEX_WEIGHT_ARRAY, {1, 1, 0}); });
  const auto twoTargets = [](BinaryWriter& out) { Target(out, {}), Target(out, {}); };
  const auto mixedTargets = [](BinaryWriter& out) { Target(out, {}), TargetReference(out, "wide"); };
  const auto hugeArray = [](BinaryWriter& out) { out.WriteString("").Write<BlockHeader>({0, SUBTYPE_VERTEX_ARRAY, 0xFFFFFFF0}); };
  const auto hugeText = [](BinaryWriter& out) { out.WriteBytes(Bytes{0xFF, 0xFF, 0xFF, 0xFF, 0x07}); };
  const std::string missing = MissingTopLevelBlockException().what(), notEnough = NotEnoughDataException().what();
  const std::string damaged = "Deserialize error";

  const struct {
    const char* what;
    std::function<void(KruFile&)> fill;
    std::string message;
  } files[] = {
      {"empty", [](KruFile&) {}, missing},
      {"only a mesh and a few bytes", [&](KruFile& f) {
         f.Add(TYPE_MESH, 1, Triangle()).Raw([](auto& out) { out.WriteBytes(Bytes(5)); });
       }, missing},
      {"cut off", [](KruFile& f) { f.Raw([](auto& out) { out.template Write<BlockHeader>({1, TYPE_MESH, 1}); }); }, notEnough},
      {"a block of nothing", [](KruFile& f) { f.Add(TYPE_ACTOR_SKELETON, 1, Nothing); },
       "Stream not proceed curPos=8 <= startPos=8, block resource was NullBlock"},
      {"an id twice", [](KruFile& f) { f.Add(77, 5, Named).Add(78, 5, Named); }, "blockId=5"},
      {"a missing block", [](KruFile& f) { f.Hierarchy({12, 0}); }, "Cannot find resource 12"},
      {"a missing skin", [](KruFile& f) {
         f.Version(2).Add(TYPE_MESH, 4, BoundTo(7)).Add(TYPE_VISUAL_OBJECT, 5, Place).Hierarchy({5, 1, 4, 0});
       }, "mesh 4 cannot find skin bind resource 7"},
      {"no vertices", [](KruFile& f) { f.Add(TYPE_MESH, 1, Named); }, damaged},
      {"a vertex too many", [&](KruFile& f) { f.Add(TYPE_MESH, 1, triangle({0, 1, 3})); }, damaged},
      {"half a triangle", [&](KruFile& f) { f.Add(TYPE_MESH, 1, triangle({0, 1})); }, damaged},
      {"a weight for no vertex", [&](KruFile& f) { f.Add(TYPE_MESH, 1, strayWeight); }, damaged},
      {"a target too many", [&](KruFile& f) { f.Add(TYPE_MORPH_CHANNEL, 1, Channel(1, twoTargets)); }, damaged},
      {"own and shared targets", [&](KruFile& f) {
         f.Version(2).Add(TYPE_MORPH_CHANNEL, 1, Channel(2, mixedTargets)).Add(TYPE_VISUAL_OBJECT, 5, Place).Hierarchy({5, 1, 1, 0});
       }, "a morph channel mixes its own targets with shared ones"},
      {"an array longer than the file", [&](KruFile& f) { f.Add(TYPE_MESH, 1, hugeArray); }, notEnough},
      {"a text longer than the file", [&](KruFile& f) { f.Add(TYPE_MESH, 1, hugeText); }, damaged},
      {"a place below itself", [](KruFile& f) { f.Hierarchy({1, 1, 2, 1, 3, 1, 2, 0}); }, damaged},
      {"a root below itself", [](KruFile& f) { f.Hierarchy({1, 1, 1, 0}); }, damaged},
  };
  for (const auto& file : files) {
    KruFile made;
    file.fill(made);
    EXPECT_EQ(FailureOf(made), file.message) << file.what;
  }
}

TEST(Kru, TellsTheCauseOfADamagedBlock) {
  try {
    KruFile().Add(TYPE_MESH, 1, Named).Parse();
    FAIL();
  } catch (const KruLoaderException& error) {
    EXPECT_EQ(FullText(error), "a mesh has no vertices or no triangles; Deserialize error");
  }
}

TEST(Kru, IsAsStrictAsItIsTold) {
  KruFile unknown, unknownPart, junk, twice, loose;
  unknown.Version(2).Add(77, 1, Named).Add(TYPE_TRANSFORM_OBJECT, 2, Place).Hierarchy({2, 0});
  unknownPart.Add(TYPE_MORPH_CHANNEL, 1, Channel(0, [](BinaryWriter& out) { WriteSubBlock(out, 99, Named, 3); })).Hierarchy({1, 0});
  junk.Version(2).Add(TYPE_TRANSFORM_OBJECT, 2, Place).Hierarchy({2, 0}).Raw([](BinaryWriter& out) { out.WriteBytes(Bytes(10)); });
  twice.Add(77, 1, Named).Add(78, 1, Named).Hierarchy({1, 0});
  loose.Hierarchy({5, 0});
  const struct {
    bool& setting;
    const KruFile& file;
    std::string on, off;
  } cases[] = {
      {Kru::SkipUnknownBlockType, unknown, "none", "blockId=1, blockType=77"},
      {Kru::SkipUnknownBlockType, unknownPart, "none", "blockId=1, blockType=9, subBlockId=3, subBlockType=99"},
      {Kru::SkipJunkArea, junk, "none", JunkAreaException().what()},
      {Kru::SkipDuplicateBlock, twice, "none", "blockId=1"},
      {Kru::SkipCheckLinkReference, loose, "none", "Cannot find resource 5"},
      {Kru::SkipCheckTopLevelBlock, KruFile(), "none", MissingTopLevelBlockException().what()},
  };
  for (const auto& [setting, file, on, off] : cases) {
    EXPECT_EQ(FailureOf(file), setting ? on : off);
    const Switched switched(setting);
    EXPECT_EQ(FailureOf(file), setting ? on : off);
  }
}

TEST(Kru, WalksAHierarchyOfAnyDepth) {
  std::vector<std::uint16_t> chain;
  for (int id = 0; id < 60000; ++id) chain.insert(chain.end(), {std::uint16_t(id), std::uint16_t(id < 59999)});
  const Switched loose(Kru::SkipCheckLinkReference);
  EXPECT_EQ(KruFile().Hierarchy(chain).Parse().rootHierarchy->resourceNodeMap.size(), 60000u);
}

TEST(Kru, TheVersionStandsBehindTheFirstUnderscore) {
  for (const auto& [name, version] : {std::pair{"kru_2", 2}, {"3", 3}, {"kru_x", 1}, {"kru__2", 1}, {"_ 4 ", 4}}) {
    KruFile file;
    file.Add(TYPE_VER, NoBlockId, [&](BinaryWriter& out) { out.WriteString(name); }).Add(77, 1, Named).Hierarchy({1, 0});
    EXPECT_EQ(file.Parse().version, version) << name;
  }
}
