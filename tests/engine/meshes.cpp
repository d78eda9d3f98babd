#include <gtest/gtest.h>

#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/SkinnedMeshRenderer.h"
#include "engine/loop/Engine.h"

namespace {

std::shared_ptr<Mesh> Stick() {  // from (0, 0) to (1, 0), each end on a bone of its own
  auto stick = std::make_shared<Mesh>();
  stick->SetVertices({{0, 0}, {1, 0}});
  stick->SetBoneWeights({{{0}, {1}}, {{1}, {1}}});
  stick->SetBindPoses({Matrix4(), Matrix4::Of({-1, 0}, {}, {1, 1, 1})});
  stick->RecalculateBounds();
  return stick;
}

TEST(MeshRenderers, FollowTheBonesOfAnotherObject) {
  Engine engine;
  Object& skeleton = engine.Scene().AddChild("skeleton");
  Object &shoulder = skeleton.AddChild("shoulder"), &hand = shoulder.AddChild("hand");
  hand.SetLocalPosition({1, 0});
  auto& sleeve = engine.Scene().AddChild("sleeve").Add<SkinnedMeshRenderer>();
  sleeve.Owner().SetLocalPosition({0, 5});
  sleeve.SharedMesh = Stick();
  sleeve.Bones = {&shoulder, &hand};

  hand.SetLocalPosition({1, 3});
  EXPECT_EQ(sleeve.ShownMesh()->Vertices()[1], Vec3(1, -2)) << "in its own object's space";
  EXPECT_EQ(sleeve.Bounds().high, Vec3(1, 3)) << "in the world";
  hand.Destroy();
  EXPECT_EQ(sleeve.ShownMesh()->Vertices()[1], Vec3(1, 0)) << "at rest";
  sleeve.SharedMesh->Destroy();
  EXPECT_EQ(sleeve.ShownMesh(), nullptr);
}

TEST(MeshRenderers, ChangeTheirOwnMaterialOnly) {
  Engine engine;
  const auto silk = std::make_shared<Material>(Shader::Find("Diffuse"));
  Object& dress = engine.Scene().AddChild("dress");
  dress.Add<MeshRenderer>().SharedMaterials = {silk};
  Object& other = dress.CopyTo(engine.Scene());

  const auto own = dress.Get<MeshRenderer>()->OwnMaterial();
  own->SetColor("_Color", {1, 0, 0, 1});
  EXPECT_EQ(dress.Get<MeshRenderer>()->OwnMaterial(), own);
  EXPECT_EQ(other.Get<MeshRenderer>()->SharedMaterials.front(), silk);
  EXPECT_EQ(silk->GetColor("_Color"), Color());
}

}  // namespace
