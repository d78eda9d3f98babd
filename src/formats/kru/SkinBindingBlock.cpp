#include "formats/kru/SkinBindingBlock.h"

namespace Tovani::Kru {

void SkinBindingBlock::SetSkinIni(const Placement& place) {
  skinIniPos = place.Pos;
  skinIniRot = place.Rot;
  skinIniScale = place.Scale;
  skinIniMatrix = Matrix4::Of(place.Pos, place.Rot.Inverse(), place.Scale);
}

void SkinBindingBlock::AddBone(std::string name, const Placement& pose) {
  boneNames.push_back(std::move(name));
  bonePoses.push_back(pose.Matrix());
  poses_.push_back(pose);
}

void SkinBindingBlock::DeserializeCore(BinaryReader& reader) {
  m_resourceName = reader.ReadString();
  SetSkinIni(ReadTransform(reader, m_version));
  const int count = reader.Read<std::uint16_t>();
  for (int i = 0; i < count; ++i) {
    std::string name = reader.ReadString();
    Placement pose = ReadTransform(reader, m_version);
    if (m_version == 1) pose.Rot = pose.Rot.Inverse();
    AddBone(std::move(name), pose);
  }
}

void SkinBindingBlock::SerializeCore(BinaryWriter& writer) const {
  WriteTransform(writer.WriteString(m_resourceName), m_version, IsApplied ? Placement() : Placement{skinIniPos, skinIniRot, skinIniScale});
  writer.Write<std::uint16_t>(ShortCount(poses_.size()));
  for (std::size_t i = 0; i < poses_.size(); ++i) WriteTransform(writer.WriteString(boneNames[i]), m_version, poses_[i]);
}

}  // namespace Tovani::Kru
