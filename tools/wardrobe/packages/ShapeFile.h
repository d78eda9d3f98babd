#pragma once
#include "formats/kru/Kru.h"
#include "formats/kru/StoredValues.h"
#include "wardrobe/packages/Model.h"
#include "wardrobe/packages/Rig.h"

// The file of a package that holds its shape: bones, where it has some, and the parts that can be seen.
class ShapeFile {
 public:
  explicit ShapeFile(const Rig& rig);

  using Node = std::shared_ptr<Tovani::Kru::TransformObjectBlock>;
  Node AddBone(std::string name, Node parent, const Tovani::Kru::Placement& place);  // none as parent: below the root

  struct Part {
    std::string name, material, picture;
    float fineness = 512;    // steps that one repeat of the picture is stored in
    Node parent = nullptr;   // rigid: places are the parent's own. Otherwise the rig's bones carry it
    struct Channel {         // another shape of its corners, at 0 and at 100; 50 is the part itself
      std::string name;
      std::vector<Vec3> least, most;
    };
    std::vector<Channel> channels = {};
  };
  void Add(const Part& part, const Model& model);

  Bytes Data();

 private:
  void AddChannels(Tovani::Kru::VisualObjectBlock& object, const Part& part, const std::vector<Vec3>& rest);
  std::shared_ptr<Tovani::Kru::SkinBindingBlock> Bind(const Model& model, std::vector<BoneWeight>& weights);

  const Rig& rig_;
  Tovani::Kru::Kru file_;
  Node root_;
};
