#include "formats/imaging/TextureDecoder.h"

#include <bit>
#include <utility>

#include "base/Log.h"
#include "base/Require.h"
#include "base/io/FileStream.h"
#include "base/io/Gzip.h"
#include "engine/data/Texture.h"
#include "formats/imaging/EngineTextureDecoder.h"
#include "formats/imaging/PvrDecoder.h"
#include "formats/imaging/Texture2DExtensionMethods.h"

namespace Tovani::Imaging {
namespace {

using namespace std::string_view_literals;
constexpr auto PngSignature = "\x89PNG\r\n\x1A\n"sv, JpegSignature = "\xFF\xD8"sv, AstcSignature = "\x13\xAB\xA1\x5C"sv,
               PvrtcSignature = "PVR\x03"sv;

std::string FirstBytes(Stream& stream) {
  if (!stream.CanSeek()) throw std::runtime_error("Stream is nonseekable");
  if (stream.Length() < 8) throw std::runtime_error("Not enough data to determine image format, length < 8");
  const std::int64_t start = stream.Position();
  const auto bytes = ReadUpTo<char>(stream, 8);
  stream.Seek(start);
  return {bytes.begin(), bytes.end()};
}

std::shared_ptr<TextureDecoder> DecoderFor(std::string_view firstBytes) {
  const auto begins = [&](std::string_view signature) { return firstBytes.starts_with(signature); };
  if (begins(PngSignature) || begins(JpegSignature)) return std::make_shared<EngineTextureDecoder>();
  if (begins(AstcSignature)) throw NotImplemented("astc format");
  if (begins(PvrtcSignature)) return std::make_shared<PvrDecoder>();
  throw std::runtime_error("Not supported format");
}

}  // namespace

std::shared_ptr<TextureDecoder> TextureDecoder::Create(std::shared_ptr<Stream> stream) {
  auto decoder = DecoderFor(FirstBytes(*stream));
  decoder->filestream_ = std::move(stream);
  return decoder;
}

std::shared_ptr<TextureDecoder> TextureDecoder::Create(const std::string& filename, bool streamMode) {
  auto decoder = Create(std::make_shared<FileStream>(filename));
  decoder->filename_ = filename;
  decoder->streamingMode_ = streamMode;
  return decoder;
}

void TextureDecoder::Decode() {
  Require(filestream_ != nullptr, "a decoder decodes its own stream once");
  Decode(*std::exchange(filestream_, nullptr));
}

Bytes TextureDecoder::GetTextureData(int textureIndex, int MipLevel) const {
  const auto surface = std::size_t(textureIndex);
  if (!CompressedRawDataList.empty())
    if (const Bytes& packed = CompressedRawDataList.at(surface); !packed.empty()) return Gunzip(packed);
  return streamingMode_ ? GetStreamingTextureData(textureIndex, MipLevel) : RawDataList.at(surface).at(std::size_t(MipLevel));
}

// Levels count as unsigned: a negative one means the last.
std::shared_ptr<Texture> TextureDecoder::CreateTexture(int index, int miplevel, int MinTextureRes) const {
  const unsigned last = MaxMipLevel == 0 ? 0 : MaxMipLevel - 1, wanted = std::min(unsigned(miplevel), last);
  int width = Width, height = Height;
  unsigned level = 0;
  for (; level < wanted && (MinTextureRes == 0 || width > MinTextureRes); ++level) {
    width = std::max(1, width / 2);
    height = std::max(1, height / 2);
  }
  auto texture = Texture::Create(width, height, format_);
  Texture2DExtensionMethods::LoadImageRaw(*texture, *this, index, int(level));
  texture->Name = "NewlyCreated";
  return texture;
}

int TextureDecoder::GetMipLevel(int targetWidth) const {
  if (Width <= targetWidth || Width < 1 || TargetWidth() >= Width) return 0;
  int level = 0;
  for (int width = Width; width > 0 && width > TargetWidth(); width >>= 1) ++level;
  return level;
}

void TextureDecoder::FreeResources() {
  filestream_.reset();
  ClearTemporaries();
}

void TextureDecoder::ClearTemporaries() {
  RawDataList.clear();
  CompressedRawDataList.clear();
}

bool TextureDecoder::IsPowerOfTwo(int x) { return std::has_single_bit(unsigned(x)); }
int TextureDecoder::NextPowerOfTwo(int x) { return IsPowerOfTwo(x) ? x : int(std::bit_ceil(unsigned(std::max(x, 0)))); }

void TextureDecoder::CompressRawData() {
  LogInfo("Compressing raw data");
  CompressedRawDataList.assign(RawDataList.size(), {});
  if (Width < 512 && Height < 512) return;
  for (std::size_t i = 0; i < RawDataList.size(); ++i)
    if (const auto& levels = RawDataList[i]; !levels.empty() && !levels[0].empty()) CompressedRawDataList[i] = Gzip(levels[0]);
}

}  // namespace Tovani::Imaging
