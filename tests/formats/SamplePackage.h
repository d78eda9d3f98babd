#pragma once
#include <numbers>

#include "base/io/MemoryStream.h"
#include "base/io/WholeFile.h"
#include "base/io/ZipWriter.h"
#include "engine/data/Picture.h"
#include "formats/imaging/PvrWriter.h"
#include "formats/kru/AnimationBlock.h"
#include "formats/kru/BitmapNode.h"
#include "formats/kru/GradientNode.h"
#include "formats/kru/HierarchyBlock.h"
#include "formats/kru/Kru.h"
#include "formats/kru/MaterialBlock.h"
#include "formats/kru/MeshBlock.h"
#include "formats/kru/MorphChannelBlock.h"
#include "formats/kru/PlacedBlock.h"
#include "formats/kru/SkinBindingBlock.h"
#include "tests/TemporaryFolder.h"

// A small asset with everything that one can have: a sleeve on two bones that can be made wider, with a layered material, a
// movement, textures and a definition file. Its detail is the number of rings that the sleeve is made of.
namespace sample {

using namespace Tovani::Kru;

constexpr int Sides = 16;

inline void MakeSleeve(MeshBlock& mesh, int detail) {
  for (int ring = 0; ring <= detail; ++ring)
    for (int side = 0; side <= Sides; ++side) {
      const float along = float(ring) / float(detail), around = float(side) / Sides;
      const float angle = around * 2 * std::numbers::pi_v<float>;
      const Vec3 normal{std::cos(angle), 0, std::sin(angle)};
      mesh.vertexArray.push_back(normal + Vec3(0, along * 4));
      mesh.normalArray.push_back(normal);
      mesh.uvArray.push_back({around, along});
      mesh.boneWeightArray.push_back({{0, 1}, {1 - along, along}});
    }
  for (int ring = 0; ring < detail; ++ring)
    for (int side = 0; side < Sides; ++side) {
      const int low = ring * (Sides + 1) + side, high = low + Sides + 1;
      mesh.tris.insert(mesh.tris.end(), {low, high, low + 1, low + 1, high, high + 1});
    }
}

inline Vertices Wider(const MeshBlock& mesh, float by) {
  auto vertices = std::make_shared<std::vector<Vec3>>(mesh.vertexArray);
  for (std::size_t i = 0; i < vertices->size(); ++i) (*vertices)[i] += mesh.normalArray[i] * by;
  return vertices;
}

inline void MakeCloth(MaterialBlock& material) {
  material.diffuse = {0.9f, 0.8f, 0.7f, 1};
  material.textureFileNames = {{std::uint8_t(TextureSlot::Diffuse), "linen"}};
  TextureParameter& linen = material.textureParams.emplace_back();
  linen.texSlot = TextureSlot::Diffuse;
  linen.SetParameters({{"uTiling", 2.f}, {"vTiling", 2.f}});
  const auto layers = BlendNode::CreateBlendNode(BlendNodeType::generic, "diffuse");
  const auto cloth = std::make_shared<BitmapNode>("Cloth_Bitmap");
  cloth->SetFileName("linen");
  const auto shade = std::make_shared<GradientNode>("Cloth_Color");
  shade->SetBlendOperation(BlendOperation::multiply);
  shade->SetOpacity(128);
  shade->SetColor1({1, 0.5f, 0.5f, 1});
  layers->AddChild(cloth);
  layers->AddChild(shade);
  material.blendTrees = {layers};
}

inline Bytes Written(Kru& kru) {
  MemoryStream stream;
  BinaryWriter writer(stream);
  kru.CreateKRU(writer);
  return stream.Take();
}

inline Bytes Shape(int detail = 4) {
  Kru kru;
  kru.CreateVersionBlock("kru_2");
  const auto root = kru.CreateTransformResource("Sleeve"), shoulder = kru.CreateTransformResource("Bip01 L UpperArm");
  const auto elbow = kru.CreateTransformResource("Bip01 L Forearm");
  elbow->Pos = {0, 4, 0};
  const auto skin = kru.CreateSkinBindingBlock("skin");
  skin->AddBone(shoulder->m_resourceName, {});
  skin->AddBone(elbow->m_resourceName, {{0, -4, 0}});
  const auto mesh = kru.CreateMeshBlock("sleeve");
  MakeSleeve(*mesh, detail);
  mesh->skinBindID = skin->m_blockID;
  const auto width = kru.CreateMorphChannelBlock("width");
  width->channelName = "Width";
  width->AddTarget(0, Wider(*mesh, 0));
  width->AddTarget(100, Wider(*mesh, 0.5f));
  const auto cloth = kru.CreateMaterialBlock("cloth");
  MakeCloth(*cloth);
  const auto sleeve = kru.CreateVisualObject("Sleeve_Mesh");
  sleeve->ChildResources = {mesh, width, cloth};
  shoulder->ChildResources = {elbow};
  root->ChildResources = {shoulder, sleeve};
  kru.CreateHierarchyBlock(*root);
  return Written(kru);
}

inline Bytes Movement() {
  const Curve still{{{0, 0}, {1, 0}}}, one{{{0, 1}, {1, 1}}};
  const Curve bend{{{0, 0}, {0.5f, 0.7071068f}, {1, 0}}}, back{{{0, 1}, {0.5f, 0.7071068f}, {1, 1}}};  // z and w of a turn
  Kru kru;
  kru.CreateVersionBlock("kru_2");
  kru.CreateAnimationBlock("wave")->CreateTracks(
      {{"Bip01 L Forearm", {{"rq_x", still}, {"rq_y", still}, {"rq_z", bend}, {"rq_w", back}}},
       {"Bip01 L UpperArm", {{"pos_x", still}, {"pos_y", one}, {"pos_z", still}}}},
      AnimationBlock::TRACK_P | AnimationBlock::TRACK_R);
  return Written(kru);
}

inline Picture Weave(int size) {
  Picture picture(size, size);
  for (int y = 0; y < size; ++y)
    for (int x = 0; x < size; ++x) {
      const int grain = (x * 7919 ^ y * 104729) / 7 % 32;
      const auto thread = std::uint8_t(((x / 2 + y / 2) % 2 == 0 ? 220 : 180) - grain);
      std::copy_n(std::array<std::uint8_t, 4>{thread, thread, std::uint8_t(thread - 20), 255}.data(), 4, picture.At(x, y));
    }
  return picture;
}

constexpr std::string_view Definition = R"(<?xml version="1.0" encoding="utf-8"?>
<sip display="Sleeve" parentNode="Bip01 L UpperArm" layer="2">
  <Color mtl="cloth" field="Cloth_Color" value="0.8,0.2,0.3,1"/>
  <Tex mtl="cloth" field="Cloth_Bitmap" value="linen.pvr"/>
</sip>
)";

// The whole package as one file.
inline Bytes Package(int detail = 4, int textureSize = 16) {
  const TemporaryFolder folder;
  std::vector<FileToPack> files;
  const auto add = [&](const char* name, const auto& content) {
    WriteWholeFile(folder / name, {reinterpret_cast<const char*>(content.data()), content.size()});
    files.push_back({folder / name, name});
  };
  add("sleeve.kru", Shape(detail));
  add("wave.kru", Movement());
  add("linen.pvr", Tovani::Imaging::WritePvr(Weave(textureSize)));
  add("label.png", EncodePng(Weave(textureSize)));
  add("sleeve.sip", Definition);
  WriteZip(folder / "package", files);
  const auto package = ReadWholeFile(folder / "package").value();
  return {package.begin(), package.end()};
}

}  // namespace sample
