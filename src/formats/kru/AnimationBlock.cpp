#include "formats/kru/AnimationBlock.h"

#include <algorithm>
#include <cmath>
#include <compare>
#include <span>

#include "base/Format.h"
#include "base/Log.h"
#include "formats/kru/SubBlocks.h"

namespace Tovani::Kru {

namespace {

using Keys = std::vector<Curve::Key>;

constexpr std::string_view AllPlaces[] = {"pos_x", "pos_y", "pos_z", "rq_x", "rq_y",
                                          "rq_z",  "rq_w",  "scale_x", "scale_y", "scale_z"};
using Names = std::span<const std::string_view>;
constexpr Names Places = AllPlaces, Positions = Places.first(3), Rotations = Places.subspan(3, 4), Scales = Places.last(3);
constexpr std::string_view Angles[] = {"rea_x", "rea_y", "rea_z"};

// Calls `add` with the floats of every key. They come in pieces: a damaged count costs no more than what is really there.
template <class Add>
void ReadRecords(BinaryReader& reader, int floatsPerKey, Add&& add) {
  const int count = reader.Read<std::int32_t>(), keysPerPiece = Kru::BufferSize / floatsPerKey;
  if (count < 0) throw std::runtime_error("a curve has a negative number of keys");
  for (int left = count; left > 0; left -= keysPerPiece) {
    const auto floats = ReadArray<float>(reader, std::min(left, keysPerPiece) * floatsPerKey);
    for (std::size_t key = 0; key < floats.size(); key += std::size_t(floatsPerKey)) add(&floats[key]);
  }
}

Keys ReadKeys(BinaryReader& reader) {
  Keys keys;
  ReadRecords(reader, 2, [&](const float* key) { keys.push_back({key[0], key[1]}); });
  return keys;
}

Keys ReadKeysBezier(BinaryReader& reader) {
  Keys keys;
  ReadRecords(reader, 4, [&](const float* key) { keys.push_back({key[0], key[1], std::atan(key[2]), std::atan(key[3])}); });
  return keys;
}

void AddTrack(AnimationBlock::Curves& curves, std::string_view param, Keys keys) {
  if (keys.empty() || (keys.size() == 1 && Kru::SkipSingleKeyframeAnimation)) return;
  if (param == "uOffset" || param == "vOffset")
    for (Curve::Key& key : keys) key.value = 1 - key.value;
  if (keys.size() == 1) keys.push_back({keys[0].time + 0.0015f, keys[0].value});
  std::ranges::stable_sort(keys, [](float a, float b) { return std::strong_order(a, b) < 0; }, &Curve::Key::time);
  curves.Add(std::string(param), {std::move(keys)});
}

// One key after another, each with a value for every curve. The first version stored rotations the other way round.
void AddCombinedTracks(AnimationBlock::Curves& curves, Names params, BinaryReader& reader, int version) {
  std::vector<Keys> keys(params.size());
  ReadRecords(reader, int(params.size()) + 1, [&](const float* key) {
    for (std::size_t i = 0; i < keys.size(); ++i) keys[i].push_back({key[0], key[i + 1]});
  });
  for (std::size_t i = 0; i < params.size(); ++i) {
    if (version == 1 && params[i].starts_with("rq_") && params[i] != "rq_w")
      for (Curve::Key& key : keys[i]) key.value = -key.value;
    AddTrack(curves, params[i], std::move(keys[i]));
  }
}

void AddSingleTracks(AnimationBlock::Curves& curves, Names params, BinaryReader& reader) {
  for (const std::string_view param : params) AddTrack(curves, param, ReadKeys(reader));
}

// The curve of a property is named at the end of what it moves: "Skin.uOffset".
void AddPropertyTrack(AnimationBlock::Curves& curves, std::string_view target, Keys keys) {
  const std::size_t dot = target.rfind('.');
  if (dot != std::string_view::npos) AddTrack(curves, target.substr(dot + 1), std::move(keys));
}

// False for a kind of track that isn't known.
bool ReadTrack(std::uint16_t type, BinaryReader& reader, int version, std::string_view target, AnimationBlock::Curves& curves) {
  switch (type) {
    case SUBTYPE_TRACK_PR: AddCombinedTracks(curves, Places.first(7), reader, version); return true;
    case SUBTYPE_TRACK_R: AddCombinedTracks(curves, Rotations, reader, version); return true;
    case SUBTYPE_TRACK_PRS: AddCombinedTracks(curves, Places, reader, version); return true;
    case SUBTYPE_TRACK_RXYZ: AddCombinedTracks(curves, Angles, reader, version); return true;
    case SUBTYPE_TRACK_PC: AddSingleTracks(curves, Positions, reader); return true;
    case SUBTYPE_TRACK_RC: AddSingleTracks(curves, Rotations, reader); return true;
    case SUBTYPE_TRACK_SC: AddSingleTracks(curves, Scales, reader); return true;
    case SUBTYPE_TRACK_FLOAT: AddPropertyTrack(curves, target, ReadKeys(reader)); return true;
    case SUBTYPE_TRACK_BFLOAT_UV: AddPropertyTrack(curves, target, ReadKeysBezier(reader)); return true;
    default: return false;
  }
}

}  // namespace

void AnimationBlock::DeserializeCore(BinaryReader& reader) {
  LogInfo("<color=cyan>Animation Block deserialize Core Starting</color>");
  TypesToSerialize = TRACK_P | TRACK_R | TRACK_S;
  m_resourceName = reader.ReadString();
  reader.Read<std::uint16_t>();  // the number of tracks; they end with the block
  ReadSubBlocks(reader, [&](const BlockHeader& header, BinaryReader& payload) {
    if (header.m_blockType != SUBTYPE_ANIMATION_TRACK) return false;
    DeserializeParamCurves(payload);
    return true;
  });
}

void AnimationBlock::DeserializeParamCurves(BinaryReader& reader) {
  std::string target = ReplaceAll(reader.ReadString(), "Bip02", "Bip01");
  const bool isToe = target.find("Toe") != std::string::npos;  // shoes keep toes still
  Curves curves;
  ReadSubBlocks(reader, [&](const BlockHeader& header, BinaryReader& payload) {
    if (!isToe) return ReadTrack(header.m_blockType, payload, m_version, target, curves);
    Kru::Skip(payload, header.m_blockSize);
    return true;
  });
  if (curves.IsEmpty() && Kru::SkipSingleKeyframeAnimation) return;
  if (Tracks.Contains(target)) LogError(Format("Unable to add duplicate track {0}", target));
  else Tracks.Add(std::move(target), std::move(curves));
}

void AnimationBlock::SmoothTangents() {
  for (auto& [target, curves] : Tracks)
    for (auto& [param, curve] : curves)
      for (std::size_t key = 0; key < curve.Keys.size(); ++key) curve.SmoothTangents(key);
}

void AnimationBlock::CreateTracks(TrackTable tracks, int types) {
  Tracks = std::move(tracks);
  TypesToSerialize = types;
}

namespace {

void WriteKeyFrameArray(BinaryWriter& writer, const Keys& keys) {
  writer.Write<std::int32_t>(std::int32_t(keys.size()));
  for (const Curve::Key& key : keys) writer.Write<float>(key.time).Write<float>(key.value);
}

// Only where the track has all of these curves.
void WriteKeys(BinaryWriter& writer, DataSubType trackSubType, Names params, const AnimationBlock::Curves& curves) {
  if (!std::ranges::all_of(params, [&](auto param) { return curves.Contains(std::string(param)); })) return;
  WriteSubBlock(writer, trackSubType, [&](BinaryWriter& payload) {
    for (const std::string_view param : params) WriteKeyFrameArray(payload, curves.Find(std::string(param))->Keys);
  });
}

}  // namespace

void AnimationBlock::SerializeCore(BinaryWriter& writer) const {
  writer.WriteString(m_resourceName).Write<std::uint16_t>(ShortCount(Tracks.Size()));
  for (const auto& track : Tracks)
    WriteSubBlock(writer, SUBTYPE_ANIMATION_TRACK, [&](BinaryWriter& payload) { WriteTrack(payload, track.first, track.second); });
}

void AnimationBlock::WriteTrack(BinaryWriter& writer, const std::string& TrackTarget, const Curves& curves) const {
  writer.WriteString(TrackTarget);
  if (TypesToSerialize & TRACK_P) WriteKeys(writer, SUBTYPE_TRACK_PC, Positions, curves);
  if (TypesToSerialize & TRACK_R) WriteKeys(writer, SUBTYPE_TRACK_RC, Rotations, curves);
  if (TypesToSerialize & TRACK_S) WriteKeys(writer, SUBTYPE_TRACK_SC, Scales, curves);
}

}  // namespace Tovani::Kru
