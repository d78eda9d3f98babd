#include "formats/ozu/OzuBundle.h"

#include <algorithm>

#include "base/Format.h"
#include "base/Log.h"
#include "base/io/MemoryStream.h"
#include "base/io/ZipFile.h"
#include "base/io/ZipMend.h"
#include "formats/imaging/TextureDecoder.h"
#include "formats/kru/FileNameExtensionMethods.h"
#include "formats/kru/Kru.h"
#include "formats/ozu/AssetXMLParser.h"

namespace Tovani::Ozu {

using namespace Kru::FileNameExtensionMethods;
using IO::Compression::ZipEntry;
using IO::Compression::ZipFile;

namespace {

constexpr std::int64_t MostBytes = 64 << 20;  // no package comes near it

// Of a package that was cut short, what stands before the cut.
ZipFile Open(const std::string& name, Stream& stream, std::unique_ptr<Stream>& mended) {
  try {
    return ZipFile::Read(name, stream);
  } catch (const std::exception&) {
    stream.Seek(0, SeekOrigin::Begin);
    auto whole = IO::Compression::MendedZip(ReadUpTo(stream, MostBytes));
    if (!whole) throw;
    LogWarning(name + " was cut short");
    mended = std::make_unique<MemoryStream>(std::move(*whole));
    return ZipFile::Read(name, *mended);
  }
}

}  // namespace

// Takes memory for what really comes out of the archive, not for what it claims.
Bytes OzuBundle::Unpacked(const ZipEntry& entry) {
  if (entry.UncompressedSize > room_) throw std::runtime_error(entry.FileName + " is too large");
  room_ -= entry.UncompressedSize;
  Bytes content = ReadUpTo(*entry.OpenReader(), entry.UncompressedSize + 1);
  if (std::int64_t(content.size()) != entry.UncompressedSize)
    throw std::runtime_error(entry.FileName + " has another size than the archive says");
  return content;
}

std::string OzuBundle::GetAssetIdFromPath(std::string path) {
  std::ranges::replace_if(path, [](char c) { return c == '/' || c == '\\'; }, ':');
  return path;
}

bool OzuBundle::HasAnimations() const {
  return std::ranges::any_of(KruLoaders, [](const auto& kru) { return kru->isAnimation(); });
}

void OzuBundle::Preload(Stream& stream, const ExceptionCallback& exceptionCallback) {
  if (Loaded) return;
  AssetId = GetAssetIdFromPath(FilePath);
  ParseDataInPlace(stream, exceptionCallback);
  Loaded = true;
}

void OzuBundle::ParseDataInPlace(Stream& stream, const ExceptionCallback& exceptionCallback) {
  try {
    std::unique_ptr<Stream> mended;  // outlives the package
    const ZipFile package = Open(FilePath, stream, mended);
    room_ = MostBytes;
    for (const ZipEntry& entry : package.Entries()) {
      if (entry.FileName.ends_with(".kru")) ParseKru(entry, false);
      else if (HasImageExtension(entry.FileName)) ParseTexture(entry);
      else if (HasDefinitionFileExtension(entry.FileName)) ParseDefinitionFile(entry);
    }
    if (mended || package.Entries().empty()) throw std::runtime_error("the rest is missing");
  } catch (const std::exception& error) {
    IsDamaged = true;
    LogError(Format("Exception happened KRU parser:{0}:{1}", error.what(), FullText(error)));
    if (exceptionCallback) exceptionCallback(AssetId);
  }
}

void OzuBundle::ParseKru(const ZipEntry& entry, bool smoothTangents) {
  const auto kru = std::make_shared<Kru::Kru>();
  kru->Filename = entry.FileName;
  kru->SmoothAnimationTangents = smoothTangents;
  MemoryStream content(Unpacked(entry));
  kru->Parse(content);
  KruLoaders.push_back(kru);
}

void OzuBundle::ParseTexture(const ZipEntry& entry) {
  const std::string name = GetPathWithoutImageExtension(entry.FileName);
  if (DecompressedTextures->Contains(name)) return;
  Bytes content = Unpacked(entry);
  if (NeedTextureData) TextureDatas[entry.FileName] = content;
  const auto decoder = Imaging::TextureDecoder::Create(std::make_shared<MemoryStream>(std::move(content)));
  decoder->Decode();
  if (CombineAlpha) decoder->CombineAlphaIfPossible();
  DecompressedTextures->Add(name, decoder);
}

void OzuBundle::ParseDefinitionFile(const ZipEntry& entry) {
  MemoryStream content(Unpacked(entry));
  AssetDefinition = std::make_shared<AssetXMLParser>();
  AssetDefinition->Parse(content);  // one that can't be read changes nothing on the avatar
  MaterialCustomizer = AssetDefinition->MaterialCustomizer;
  MaterialCustomizer->AssetId = AssetId;
}

void OzuBundle::ParseWanted(const std::vector<ZipEntry>& entries) {
  const auto definition = std::ranges::find_if(entries, HasDefinitionFileExtension, &ZipEntry::FileName);
  if (definition != entries.end()) ParseDefinitionFile(*definition);
  else if (CanLoadKrus) LogWarning(Format("{0} no definition file found", AssetId));

  const bool smoothTangents = AssetDefinition && AssetDefinition->SmoothTangents;
  for (const ZipEntry& entry : entries)
    if (CanLoadKrus && names::EqualIgnoringCase(std::filesystem::path(entry.FileName).extension().string(), ".kru"))
      ParseKru(entry, smoothTangents);

  const auto& wanted = TextureDecompressionFilterList;
  const bool all = wanted.empty() || std::ranges::count_if(entries, HasImageExtension, &ZipEntry::FileName) <= 1;
  for (const ZipEntry& entry : entries) {
    if (!DefaultTextures || !HasImageExtension(entry.FileName)) continue;
    if (all || wanted.contains(GetPathWithoutImageExtension(entry.FileName))) ParseTexture(entry);
  }
}

void OzuBundle::ParseDataInPlaceFileStream(Stream& stream, const ExceptionCallback& exceptionCallback) {
  try {
    std::unique_ptr<Stream> mended;
    const ZipFile package = Open(FilePath, stream, mended);
    room_ = MostBytes;
    ParseWanted(package.Entries());
  } catch (const std::exception& error) {
    LogError(Format("{0} Exception while parsing zip stream\n{1}", AssetId, FullText(error)));
    if (exceptionCallback) exceptionCallback(AssetId);
  }
}

}  // namespace Tovani::Ozu
