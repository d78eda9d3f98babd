#pragma once
#include <functional>
#include <map>
#include <unordered_set>

#include "base/Bytes.h"
#include "formats/ozu/AnimLayers.h"
#include "formats/ozu/MaterialCustomizer.h"

class AnimationClip;
class Stream;

namespace Tovani::IO::Compression {
class ZipEntry;
}
namespace Tovani::Kru {
class Kru;
}

namespace Tovani::Ozu {

class AssetXMLParser;

// A package of the avatar, taken apart: its shapes or movements, its textures, and the definition file that says how they
// are worn. It needs no engine, so any thread can read one, but only one thread at a time.
class OzuBundle {
 public:
  using ExceptionCallback = std::function<void(const std::string& assetId)>;

  explicit OzuBundle(std::string filePath) : FilePath(std::move(filePath)) {}

  std::string FilePath;  // below the content folder
  std::string AssetId;   // known from Preload() on
  bool NeedTextureData = false;  // keeps the texture files as they are, too
  bool CombineAlpha = true;      // merges a texture that has its alpha apart
  int MinMipLevel = 0, MinTextureRes = 0;  // for the import

  std::vector<std::shared_ptr<Kru::Kru>> KruLoaders;  // in the package's order
  std::shared_ptr<AssetXMLParser> AssetDefinition;    // none when the package has none
  std::shared_ptr<Ozu::MaterialCustomizer> MaterialCustomizer;
  std::shared_ptr<DecodedTextures> DecompressedTextures = std::make_shared<DecodedTextures>();
  std::map<std::string, Bytes> TextureDatas;  // by the names of the files
  std::vector<std::map<AnimLayers, std::shared_ptr<AnimationClip>>> AnimationClips;  // one map for each import
  bool Loaded = false;  // has been read, well or not
  bool IsDamaged = false;
  bool IsWhole() const { return Loaded && !IsDamaged; }

  // "3DPackages/Template/template.12.ozu" is "3DPackages:Template:template.12.ozu".
  static std::string GetAssetIdFromPath(std::string path);
  bool HasAnimations() const;

  // Reads the package, the first time only. A damaged file in it ends the reading: it is logged, the callback hears of it, and
  // what came before stays.
  void Preload(Stream& stream, const ExceptionCallback& exceptionCallback = {});
  void ParseDataInPlace(Stream& stream, const ExceptionCallback& exceptionCallback = {});

  // For ParseDataInPlaceFileStream, which reads the definition first and only what is wanted.
  bool CanLoadKrus = true, DefaultTextures = false;
  // Which of several textures; empty for all.
  std::unordered_set<std::string, HashIgnoringCase, EqualIgnoringCase> TextureDecompressionFilterList;
  void ParseDataInPlaceFileStream(Stream& stream, const ExceptionCallback& exceptionCallback = {});

 private:
  using Entry = IO::Compression::ZipEntry;
  Bytes Unpacked(const Entry& entry);
  void ParseWanted(const std::vector<Entry>& entries);
  void ParseKru(const Entry& entry, bool smoothTangents);
  void ParseTexture(const Entry& entry);
  void ParseDefinitionFile(const Entry& entry);

  std::int64_t room_ = 0;  // for what the package still unpacks
};

}  // namespace Tovani::Ozu
