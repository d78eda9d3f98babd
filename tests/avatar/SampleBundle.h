#pragma once
#include "avatar/import/OzuAssetImporter.h"
#include "engine/loop/Engine.h"
#include "formats/imaging/TextureDecoder.h"
#include "formats/ozu/AssetXMLParser.h"
#include "tests/formats/SamplePackage.h"

// Packages put together in memory, as they are once they have been read.
namespace sample {

namespace Ozu = Tovani::Ozu;

inline Picture Plain(int width, int height, std::array<std::uint8_t, 4> pixel) {
  Picture picture(width, height);
  for (std::size_t i = 0; i < picture.pixels.size(); ++i) picture.pixels[i] = pixel[i % 4];
  return picture;
}

inline void AddTexture(Ozu::OzuBundle& bundle, const std::string& name, const Picture& picture) {
  const auto decoder = Tovani::Imaging::TextureDecoder::Create(std::make_shared<MemoryStream>(Tovani::Imaging::WritePvr(picture)));
  decoder->Decode();
  bundle.DecompressedTextures->Add(name, decoder);
}

inline void AddKru(Ozu::OzuBundle& bundle, const Bytes& file) {
  const auto kru = std::make_shared<Kru>();
  MemoryStream stream(file);
  kru->Parse(stream);
  bundle.KruLoaders.push_back(kru);
}

inline std::shared_ptr<Ozu::OzuBundle> Read(const Bytes& package) {
  auto bundle = std::make_shared<Ozu::OzuBundle>("3DPackages/sleeve.ozu");
  MemoryStream stream(package);
  bundle->Preload(stream);
  return bundle;
}

// A square around the origin with a material of that name.
inline std::shared_ptr<VisualObjectBlock> MakeSquare(Kru& kru, const std::string& name, const std::string& material) {
  const auto mesh = kru.CreateMeshBlock(name);
  mesh->vertexArray = {{-1, -1}, {-1, 1}, {1, 1}, {1, -1}};
  mesh->normalArray.assign(4, {0, 0, -1});
  mesh->uvArray = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
  mesh->tris = {0, 1, 2, 0, 2, 3};
  const auto cloth = kru.CreateMaterialBlock(material);
  const auto square = kru.CreateVisualObject(name);
  square->ChildResources = {cloth, mesh};
  return square;
}

inline Ref<Ozu::OzuRootComponent> Import(const Ozu::OzuBundle& bundle, const Ozu::ImportOptions& options = {}) {
  Ozu::OzuAssetImporter importer;
  importer.Import(bundle, options);
  return importer.OzuComponent;
}

// One square for each material.
inline Ozu::OzuBundle Squares(const std::vector<std::string>& materials) {
  Ozu::OzuBundle bundle("squares");
  Kru kru;
  kru.CreateVersionBlock("kru_2");
  const auto root = kru.CreateTransformResource("RootTransform");
  for (const auto& material : materials) root->ChildResources.push_back(MakeSquare(kru, "part of " + material, material));
  kru.CreateHierarchyBlock(*root);
  AddKru(bundle, Written(kru));
  return bundle;
}

}  // namespace sample
