#include "avatar/import/AssetMaker.h"

#include "avatar/components/MaterialComponent.h"
#include "avatar/components/MorphComponent.h"
#include "avatar/components/SkinBindComponent.h"
#include "avatar/import/MaterialMaker.h"
#include "avatar/import/TwistBones.h"
#include "base/Format.h"
#include "base/Log.h"
#include "base/Parse.h"
#include "engine/loop/Engine.h"
#include "formats/kru/HierarchyBlock.h"
#include "formats/kru/Kru.h"
#include "formats/kru/MaterialBlock.h"
#include "formats/kru/MeshBlock.h"
#include "formats/kru/MorphChannelBlock.h"
#include "formats/kru/PlacedBlock.h"
#include "formats/kru/SkinBindingBlock.h"

namespace Tovani::Ozu {

AssetMaker::AssetMaker(const OzuBundle& bundle, const Kru::Kru& kru, const ImportOptions& options)
    : bundle_(bundle), kru_(kru), options_(options) {
  if (kru.rootHierarchy) left_.push_back(kru.rootHierarchy->rootNode);
  else LogWarning("No root hierarchy");
}

bool AssetMaker::Step() {
  if (left_.empty()) return false;
  const Node& node = *left_.back();
  left_.pop_back();
  if (visited_.insert(&node).second) Place(node);  // some stand below several parents
  if (left_.empty() && root_ && !options_.LegacyAnimation) MoveTwistBones();
  return !left_.empty();
}

void AssetMaker::Place(const Node& node) {
  const auto* found = kru_.blockMap.Find(node.resID);
  const auto* block = found ? found->get() : nullptr;
  const auto* place = dynamic_cast<const Kru::Placement*>(block);  // bones and what can be seen have one
  Object* object = place ? ObjectFor(node, block->m_resourceName) : nullptr;
  if (!object) return LogWarning(Format("Cannot find game object: {0}:::{1}", block ? block->m_resourceName : "", node.resID));
  object->SetLocalPosition(place->Pos);
  object->SetLocalRotation(place->Rot);
  object->SetLocalScale(place->Scale);
  if (block->m_blockType() == Kru::TYPE_VISUAL_OBJECT) {
    root_->VisualObjects.push_back(object);
    return MakeVisualObject(*object, node);
  }
  if (!root_->Bones.Contains(block->m_resourceName)) root_->Bones.Add(block->m_resourceName, object);
  left_.insert(left_.end(), node.children.begin(), node.children.end());
}

namespace {

constexpr int MostLevels = 256;  // who walks the scene calls himself for each of them
constexpr std::size_t MostParts = 5'000, MostVertices = 1'000'000;  // a small file can show one mesh in thousands of places

int LevelOf(const Object& object) { return object.Parent() ? LevelOf(*object.Parent()) + 1 : 1; }

}  // namespace

// None when it would lie too deep, or somebody has destroyed the asset between two steps.
Object* AssetMaker::ObjectFor(const Node& node, const std::string& name) {
  const auto parent = std::ranges::find_if(node.parents, [&](const Node* one) { return bool(objects_[one]); });
  if (!node.parents.empty() && (parent == node.parents.end() || LevelOf(*objects_[*parent]) == MostLevels)) return nullptr;
  Object& object = node.parents.empty() ? MakeRoot(name) : objects_[*parent]->AddChild(name);
  objects_[&node] = &object;
  if (node.parents.size() > 1) {
    object.SetActive(false);
    LogWarning(Format("Too many parents: {0} -> {1}", name, ParentsOf(node)));
  }
  return &object;
}

std::string AssetMaker::ParentsOf(const Node& node) const {
  std::string names;
  for (const Node* parent : node.parents)
    if (const auto made = objects_.find(parent); made != objects_.end() && made->second)
      names += (names.empty() ? "" : ",") + made->second->Name();
  return names;
}

Object& AssetMaker::MakeRoot(const std::string& name) {
  Object& object = Engine::Instance().Scene().AddChild(Format("{0}:{1}:::{2}", bundle_.AssetId, kru_.Filename, name));
  object.SetActive(false);
  root_ = &object.Add<OzuRootComponent>();
  root_->AddSkinBindBoneSource(root_);
  root_->TextureMipLevel = options_.TextureMipLevel;
  root_->MinTextureRes = options_.MinTextureRes;
  return object;
}

void AssetMaker::MoveTwistBones() {
  for (const auto& [twist, limb] : twistBones) {
    const auto *bone = root_->Bones.Find(std::string(twist)), *parent = root_->Bones.Find(std::string(limb));
    if (bone && parent) (*bone)->SetParent(parent->Get());
  }
}

// What can be seen

void AssetMaker::MakeVisualObject(Object& object, const Node& node) {
  std::vector<std::shared_ptr<Kru::BlockResource>> parts;
  for (const Node* child : node.children)
    if (const auto* block = kru_.blockMap.Find(child->resID)) parts.push_back(*block);
  const auto isMesh = [](const auto& block) { return block->m_blockType() == Kru::TYPE_MESH; };
  if (const auto mesh = std::ranges::find_if(parts, isMesh); mesh != parts.end()) std::rotate(parts.begin(), mesh, mesh + 1);

  std::shared_ptr<Kru::MeshBlock> mesh;
  for (const auto& part : parts) {
    if (++partCount_ > MostParts) return;
    if (isMesh(part)) {
      mesh = std::static_pointer_cast<Kru::MeshBlock>(part);
      if (!options_.IgnoreMesh) AddMesh(object, mesh);
    } else if (const auto* channel = dynamic_cast<const Kru::MorphChannelBlock*>(part.get())) {
      if (mesh && !options_.IgnoreMesh && !options_.IgnoreMorph) AddMorphChannel(object, mesh, *channel);
    } else if (const auto* material = dynamic_cast<const Kru::MaterialBlock*>(part.get())) {
      Safely("a material of " + bundle_.AssetId, [&] { AddMaterial(object, *material); });
    }
  }
}

void AssetMaker::AddMesh(Object& object, const std::shared_ptr<Kru::MeshBlock>& block) {
  if ((vertexCount_ += block->vertexArray.size()) > MostVertices) return;
  auto mesh = std::make_shared<Mesh>();
  mesh->Name = block->m_resourceName;
  mesh->SetVertices(block->vertexArray);
  mesh->SetNormals(block->normalArray);
  mesh->SetUvs(0, block->uvArray);
  mesh->SetUvs(1, block->uv2Array);
  mesh->SetTriangles(block->tris);
  mesh->SetMerging(block->merging);
  mesh->SetTrimmings(block->trimmings);
  mesh->RecalculateBounds();
  mesh->SetTangents(block->tangentArray);
  const auto* skin = block->skinBindID == Kru::NoBlockId ? nullptr : kru_.skinbindBlockMap.Find(block->skinBindID);
  if (!skin) {
    object.Add<MeshFilter>().SharedMesh = mesh;
    object.Add<MeshRenderer>();
    return;
  }
  mesh->SetBoneWeights(block->boneWeightArray);
  mesh->SetBindPoses((*skin)->bonePoses);
  object.Add<SkinnedMeshRenderer>().SharedMesh = mesh;
  auto& binding = object.Add<SkinBindComponent>();
  binding.boneNames = (*skin)->boneNames;
  binding.bonePoses = (*skin)->bonePoses;
  binding.ResetSkinBind();
}

void AssetMaker::AddMorphChannel(Object& object, const std::shared_ptr<Kru::MeshBlock>& mesh, const Kru::MorphChannelBlock& block) {
  auto& morph = object.GetOrAdd<MorphComponent>();
  if (!morph.BaseVertices) {
    morph.Renderer = object.Get<SurfaceRenderer>();
    morph.BaseVertices = SharedVertices(mesh, &mesh->vertexArray);
  }
  auto channel = std::make_shared<MorphChannel>();
  channel->Name = block.channelName;
  channel->TargetPercentages = block.targetPercentageArray;
  for (const auto& target : block.targetArray) channel->Targets.push_back({target});
  morph.AddMorphChannel(channel);
  if (!root_->MorphChannelParameters.Contains(channel->Name)) root_->MorphChannelParameters.Add(channel->Name, channel->ParameterValue);
}

// "skirt_layer_12" lies in layer 12, "top_layer5" in 5.
namespace {

std::optional<int> LayerOf(std::string name) {
  std::ranges::transform(name, name.begin(), names::ToLower);
  const std::size_t spaced = name.find("_layer_"), any = name.find("_layer");
  if (any == std::string::npos) return std::nullopt;
  return ParseInt(name.substr(spaced == std::string::npos ? any + 6 : spaced + 7)).value_or(0);
}

}  // namespace

void AssetMaker::AddMaterial(Object& object, const Kru::MaterialBlock& block) {
  const auto isSame = [&](const auto& known) { return names::EqualIgnoringCase(known->Name, block.m_resourceName); };
  auto& materials = root_->Materials;
  auto known = std::ranges::find_if(materials, isSame);
  if (known == materials.end())
    known = materials.insert(known, MakeMaterial(*root_, block, options_.IgnoreTexture ? nullptr : bundle_.DecompressedTextures.get(),
                                                 options_.ReplacementShaders));
  const auto material = *known;

  auto& component = object.Add<MaterialComponent>();
  component.OzuMaterialType = GetMaterialType(block.m_resourceName);
  component.MaterialName = material->Name;
  component.OzuComponent = root_;
  component.Material = material;
  component.MaterialBaseColor = material->GetColor("_Color");
  component.MaterialBaseTexture = material->GetTexture("_MainTex");
  if (const auto layer = LayerOf(material->Name)) component.RenderQueue = material->RenderQueue = *layer;
  if (const auto renderer = object.Get<SurfaceRenderer>()) renderer->SharedMaterials = {material};
}

}  // namespace Tovani::Ozu
