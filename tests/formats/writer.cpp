#include <gmock/gmock.h>

#include "formats/kru/AnimationBlock.h"
#include "formats/kru/BlendNode.h"
#include "formats/kru/HierarchyBlock.h"
#include "formats/kru/MaterialBlock.h"
#include "formats/kru/MeshBlock.h"
#include "formats/kru/MorphChannelBlock.h"
#include "formats/kru/MorphChannelReferenceBlock.h"
#include "formats/kru/PlacedBlock.h"
#include "formats/kru/SkinBindingBlock.h"
#include "formats/kru/VersionBlock.h"
#include "tests/formats/KruFile.h"
#include "tests/formats/SamplePackage.h"

using namespace Tovani::Kru;
using testing::ElementsAre;

namespace {

Kru ReadBack(Kru& kru) {
  return KruFile().Raw([&](BinaryWriter& out) { kru.CreateKRU(out); }).Parse();
}

std::string WithChildren(const HierarchyNode& node) {
  std::string text = ToText(node.resID);
  for (const HierarchyNode* child : node.children) text += "(" + WithChildren(*child) + ")";
  return text;
}

}  // namespace

TEST(Writer, AHierarchyComesBackWithWhatItHolds) {
  Kru kru;
  kru.CreateVersionBlock("kru_2");
  const auto root = kru.CreateTransformResource("root"), arm = kru.CreateTransformResource("arm");
  const auto leg = kru.CreateTransformResource("leg");
  const auto shared = kru.CreateVisualObject("ring");
  const Placement place{{1, 2, 3}, {0, 1, 0, 0}, {4, 5, 6}};
  static_cast<Placement&>(*arm) = place;
  root->ChildResources = {arm, leg};
  arm->ChildResources = leg->ChildResources = {shared, shared};
  kru.CreateHierarchyBlock(*root);

  const Kru back = ReadBack(kru);
  EXPECT_EQ(WithChildren(*back.rootHierarchy->rootNode), "1(2(4)(4))(3(4)(4))");
  EXPECT_EQ(back.rootHierarchy->m_resourceName, "HIER_");
  EXPECT_EQ(static_cast<const Placement&>(**back.toBlockMap.Find(2)), place);
  EXPECT_EQ((*back.voBlockMap.Find(4))->m_resourceName, "ring");
  EXPECT_EQ(back.nextBlockID, 6);
}

TEST(Writer, RefusesAPlaceBelowItself) {
  Kru kru;
  const auto root = kru.CreateTransformResource("root"), arm = kru.CreateTransformResource("arm");
  root->ChildResources = {arm};
  arm->ChildResources = {root};
  EXPECT_THROW(kru.CreateHierarchyBlock(*root), std::runtime_error);
  arm->ChildResources.clear();
}

TEST(Writer, WritesTheTracksThatItIsToldTo) {
  const Curve curve{{{0, 1}, {1, 2}}};
  Kru kru;
  kru.CreateAnimationBlock("walk")->CreateTracks(
      {{"Hip", {{"pos_x", curve}, {"pos_y", curve}, {"pos_z", curve}, {"scale_x", curve}, {"scale_y", curve}, {"scale_z", curve}}},
       {"Knee", {{"pos_x", curve}, {"pos_y", curve}}}},
      AnimationBlock::TRACK_P | AnimationBlock::TRACK_R);
  Kru read = ReadBack(kru);
  EXPECT_EQ(read.version, 2);
  const auto back = ReadBack(read).AnimBlock;
  ASSERT_EQ(back->Tracks.Size(), 1u) << "a track needs all curves of its kind";
  const auto& curves = *back->Tracks.Find("Hip");
  EXPECT_EQ(curves.Size(), 3u);
  EXPECT_EQ(curves.Find("pos_z")->Keys, curve.Keys);
}

TEST(Writer, EveryBlockReadsWhatItWrites) {
  Kru kru;
  const auto mesh = kru.CreateMeshBlock("mesh");
  mesh->vertexArray = mesh->normalArray = {{0, 0, 1}, {1, 0}, {0, 1}};
  mesh->uvArray = mesh->uv2Array = {{0, 0}, {1, 0}, {0, 1}};
  mesh->tris = {0, 1, 2};
  mesh->skinBindID = 7;
  mesh->boneWeightArray = {{{1, 2}, {.25f, .75f}}};
  const auto skin = kru.CreateSkinBindingBlock("skin");
  skin->SetSkinIni({{1, 2, 3}, {0, 1, 0, 0}, {1, 1, 2}});
  skin->AddBone("Bip01", {{3, 2, 1}, {1, 0, 0, 0}, {2, 2, 2}});
  const auto channel = kru.CreateMorphChannelBlock("channel");
  channel->channelName = "nose";
  channel->AddTarget(50, std::make_shared<std::vector<Vec3>>(mesh->vertexArray));
  channel->AddTargetReference(100, "wide");
  *kru.CreateMorphChannelReferenceBlock("wide")->vertexArray = mesh->vertexArray;
  const auto cloth = kru.CreateMaterialBlock("cloth");
  sample::MakeCloth(*cloth);
  EXPECT_TRUE(cloth->blendTrees[0]->GetChild(0)->DoTest());
  kru.CreateVersionBlock("kru_2");
  for (const auto& [id, block] : kru.blockMap) {
    block->m_version = 2;
    EXPECT_TRUE(block->DoTest()) << block->TypeName();
  }
}

// Layers take many times the memory that they take in a file.
TEST(Writer, NobodyReadsMoreLayersThanAnyGarmentNeeds) {
  const auto garment = [](int materials) {
    Kru kru;
    kru.CreateVersionBlock("kru_2");
    for (int i = 0; i < materials; ++i) {
      const auto root = BlendNode::CreateBlendNode(BlendNodeType::generic, "skin");
      for (int layer = 1; layer < 250; ++layer) root->AddChild(BlendNode::CreateBlendNode(BlendNodeType::generic, "layer"));
      kru.CreateMaterialBlock("cloth")->blendTrees = {root};
    }
    kru.CreateHierarchyBlock(*kru.CreateTransformResource("root"));
    return ReadBack(kru);
  };
  EXPECT_EQ(garment(Kru::MostBlendNodes / 250).matBlockMap.Size(), std::size_t(Kru::MostBlendNodes / 250));
  EXPECT_THROW(garment(Kru::MostBlendNodes / 250 + 1), KruLoaderException);
}
