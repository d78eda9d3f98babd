#pragma once
#include <unordered_map>
#include <unordered_set>

#include "avatar/import/OzuAssetImporter.h"

namespace Tovani::Kru {
struct HierarchyNode;
class MaterialBlock;
class MeshBlock;
class MorphChannelBlock;
class VisualObjectBlock;
struct Placement;
}

namespace Tovani::Ozu {

// Makes one tree of scene objects after the hierarchy of a file, object by object.
class AssetMaker {
 public:
  AssetMaker(const OzuBundle& bundle, const Kru::Kru& kru, const ImportOptions& options);

  bool Step();  // makes the next object; false when there is none left
  const Ref<OzuRootComponent>& Root() const { return root_; }

 private:
  using Node = Kru::HierarchyNode;

  void Place(const Node& node);
  Object* ObjectFor(const Node& node, const std::string& name);
  std::string ParentsOf(const Node& node) const;
  Object& MakeRoot(const std::string& name);
  void MakeVisualObject(Object& object, const Node& node);
  void AddMesh(Object& object, const std::shared_ptr<Kru::MeshBlock>& block);
  void AddMorphChannel(Object& object, const std::shared_ptr<Kru::MeshBlock>& mesh, const Kru::MorphChannelBlock& block);
  void AddMaterial(Object& object, const Kru::MaterialBlock& block);
  void MoveTwistBones();

  const OzuBundle& bundle_;
  const Kru::Kru& kru_;
  const ImportOptions& options_;
  Ref<OzuRootComponent> root_;
  std::vector<const Node*> left_;
  std::unordered_set<const Node*> visited_;
  std::unordered_map<const Node*, Ref<Object>> objects_;
  std::size_t partCount_ = 0, vertexCount_ = 0;
};

}  // namespace Tovani::Ozu
