#include "wardrobe/packages/ShapeFile.h"

#include "base/Format.h"
#include "base/Require.h"
#include "base/io/MemoryStream.h"
#include "formats/kru/HierarchyBlock.h"
#include "formats/kru/MaterialBlock.h"
#include "formats/kru/MeshBlock.h"
#include "formats/kru/MorphChannelBlock.h"
#include "formats/kru/MorphChannelReferenceBlock.h"
#include "formats/kru/PlacedBlock.h"
#include "formats/kru/SkinBindingBlock.h"
#include "formats/kru/VersionBlock.h"
#include "wardrobe/packages/Space.h"

using namespace Tovani;

namespace {

// Rounded values pack to half the size.
float Rounded(float value, float steps) { return std::round(value * steps) / steps; }
Vec3 Rounded(Vec3 v, float steps) { return {Rounded(v.x, steps), Rounded(v.y, steps), Rounded(v.z, steps)}; }

BoneWeight Rounded(BoneWeight weight) {  // the sum stays 1
  float rest = 1;
  for (float& share : weight.weights) rest -= share = Rounded(share, 64);
  *std::ranges::max_element(weight.weights) += rest;
  for (std::size_t i = 0; i < 4; ++i)
    if (weight.weights[i] <= 0) weight.bones[i] = 0;
  return weight;
}

void Fill(Kru::MeshBlock& mesh, const Model& model, const ShapeFile::Part& part) {
  Require(model.corners.size() < 65536, "a part has fewer corners than two bytes can count");
  for (const Corner& corner : model.corners) {
    mesh.vertexArray.push_back(Rounded(part.parent ? corner.position : InGame(corner.position), 16384));
    mesh.normalArray.push_back(Rounded(part.parent ? corner.normal : InGameDirection(corner.normal), 64));
    mesh.uvArray.push_back({Rounded(corner.uv.x, part.fineness), Rounded(corner.uv.y, part.fineness)});
    const int number = corner.isStarched ? -1 - corner.near : corner.near;
    mesh.uv2Array.push_back({float(number) + Rounded(.9f * std::clamp(corner.hidden, 0.f, 1.f), 512), Rounded(corner.sheen, 512)});
  }
  for (const auto& [a, b, c] : model.triangles) mesh.tris.insert(mesh.tris.end(), {a, c, b});
}

std::vector<Vec3> InGame(const std::vector<Vec3>& places) {
  std::vector<Vec3> result;
  for (const Vec3 place : places) result.push_back(Rounded(::InGame(place), 16384));
  return result;
}

}  // namespace

ShapeFile::ShapeFile(const Rig& rig) : rig_(rig) {
  file_.CreateVersionBlock("kru_2");
  root_ = file_.CreateTransformResource("RootTransform");
}

ShapeFile::Node ShapeFile::AddBone(std::string name, Node parent, const Kru::Placement& place) {
  Node bone = file_.CreateTransformResource(std::move(name));
  static_cast<Kru::Placement&>(*bone) = place;
  (parent ? parent : root_)->ChildResources.push_back(bone);
  return bone;
}

std::shared_ptr<Kru::SkinBindingBlock> ShapeFile::Bind(const Model& model, std::vector<BoneWeight>& weights) {
  const auto binding = file_.CreateSkinBindingBlock("skin");
  static const int head = BoneNumber("Bip01 Head");
  std::vector<int> numbers(rig_.Bones().size(), -1);
  for (const Corner& corner : model.corners) {
    BoneWeight& weight = weights.emplace_back(Rounded(corner.bones));
    for (std::size_t i = 0; i < 4; ++i) {
      if (weight.weights[i] <= 0) continue;
      const int bone = corner.bones.bones[i];
      int& number = numbers[std::size_t(bone)];
      if (number < 0) {
        const float small = bone == head || bone >= Rig::BodyCount ? HeadScale : 1;
        const auto& [name, parent, place] = rig_.Bones()[std::size_t(bone)];
        number = int(binding->boneNames.size());
        binding->AddBone(name, {-::InGame(place) / small, {}, Vec3(1, 1, 1) / small});
      }
      weight.bones[i] = number;
    }
  }
  Require(binding->boneNames.size() <= 128, "a part hangs on no more than 128 bones");
  return binding;
}

void ShapeFile::Add(const Part& part, const Model& model) {
  const auto object = file_.CreateVisualObject(part.name);
  std::vector<BoneWeight> weights;
  const auto binding = part.parent ? nullptr : Bind(model, weights);
  const auto mesh = file_.CreateMeshBlock(part.name);
  Fill(*mesh, model, part);
  if (binding) mesh->skinBindID = binding->m_blockID, mesh->boneWeightArray = std::move(weights);
  const auto material = file_.CreateMaterialBlock(part.material);
  material->diffuse = material->ambient = {1, 1, 1, 1};
  material->textureFileNames = {{1, part.picture}};
  object->ChildResources = {mesh, material};
  if (!part.channels.empty()) AddChannels(*object, part, mesh->vertexArray);
  (part.parent ? part.parent : root_)->ChildResources.push_back(object);
}

// They share the part as it is, which would be a third of the file.
void ShapeFile::AddChannels(Kru::VisualObjectBlock& object, const Part& part, const std::vector<Vec3>& rest) {
  const auto store = [&](std::string name, std::vector<Vec3> places) {
    const auto target = file_.CreateMorphChannelReferenceBlock(name);
    *target->vertexArray = std::move(places);
    object.ChildResources.push_back(target);
    return name;
  };
  const std::string shared = store(part.name, rest);
  for (const auto& [name, least, most] : part.channels) {
    const auto channel = file_.CreateMorphChannelBlock(name);
    channel->channelName = name;
    channel->AddTargetReference(0, store(Format("{0} {1} 0", part.name, name), InGame(least)));
    channel->AddTargetReference(50, shared);
    channel->AddTargetReference(100, store(Format("{0} {1} 100", part.name, name), InGame(most)));
    object.ChildResources.push_back(channel);
  }
}

Bytes ShapeFile::Data() {
  file_.CreateHierarchyBlock(*root_);
  MemoryStream stream;
  BinaryWriter writer(stream);
  file_.CreateKRU(writer);
  return stream.Take();
}
