#include "wardrobe/figure/HumanData.h"

#include <set>
#include <stdexcept>

#include "base/Format.h"
#include "base/Require.h"
#include "base/io/BinaryReader.h"
#include "base/io/Gzip.h"
#include "base/io/MemoryStream.h"
#include "base/io/WholeFile.h"

namespace {

Bytes Unpacked(const std::filesystem::path& file) {
  const auto content = ReadWholeFile(file);
  if (!content) throw std::runtime_error(Format("{0} can't be read", file.string()));
  return Gunzip({reinterpret_cast<const std::uint8_t*>(content->data()), content->size()});
}

std::vector<int> ReadNumbers(BinaryReader& reader, int count) {
  const auto numbers = reader.ReadArray<std::uint16_t>(count);
  return {numbers.begin(), numbers.end()};
}

std::vector<Quad> ReadQuads(BinaryReader& reader) {
  const auto corners = ReadNumbers(reader, reader.Read<std::uint16_t>() * 4);
  std::vector<Quad> quads;
  for (std::size_t i = 0; i < corners.size(); i += 4) quads.push_back({corners[i], corners[i + 1], corners[i + 2], corners[i + 3]});
  return quads;
}

HumanData::Shape ReadShape(BinaryReader& reader) {
  const int count = reader.Read<std::uint16_t>();
  HumanData::Shape shape{ReadNumbers(reader, count), std::vector<Vec3>(std::size_t(count))};
  for (std::size_t i = 1; i < shape.points.size(); ++i) shape.points[i] += shape.points[i - 1];
  for (float Vec3::* axis : {&Vec3::x, &Vec3::y, &Vec3::z}) {
    const auto moves = reader.ReadArray<std::int16_t>(count);
    for (std::size_t i = 0; i < moves.size(); ++i) shape.moves[i].*axis = float(moves[i]) / 1000;
  }
  return shape;
}

// What a shape does on her left: a smirk raises one corner of the mouth.
HumanData::Shape LeftHalf(HumanData::Shape shape, const std::vector<Vec3>& base) {
  for (std::size_t i = 0; i < shape.points.size(); ++i)
    shape.moves[i] = shape.moves[i] * SmoothStep(base[std::size_t(shape.points[i])].x, -.12f, .12f);
  return shape;
}

}  // namespace

HumanData::HumanData(const std::filesystem::path& file) {
  MemoryStream stream(Unpacked(file));
  BinaryReader reader(stream);
  const int count = reader.Read<std::uint16_t>();
  const auto coordinates = reader.ReadArray<std::int16_t>(count * 3);
  for (std::size_t i = 0; i < coordinates.size(); i += 3)
    base.push_back(Vec3(coordinates[i], coordinates[i + 1], coordinates[i + 2]) / 2000);
  for (int left = reader.Read<std::uint16_t>(); left > 0; --left) {
    const std::string name = reader.ReadString();
    parts[name] = ReadQuads(reader);
  }
  std::vector<std::size_t> owners;
  for (int left = reader.Read<std::uint16_t>(); left > 0; --left) {
    const std::string name = reader.ReadString();
    joints[name] = ReadNumbers(reader, reader.Read<std::uint16_t>());
    owners.push_back(std::size_t(OwnerOf(name)));
  }
  const Bytes bones = reader.ReadBytes(count * 4), shares = reader.ReadBytes(count * 4);
  weights.resize(std::size_t(count));
  for (std::size_t i = 0; i < bones.size(); ++i) weights[i / 4].of[owners.at(bones[i])] += float(shares.at(i));
  for (Weights& some : weights) some = some.Normalized();
  for (int left = reader.Read<std::uint16_t>(); left > 0; --left) {
    const std::string name = reader.ReadString();
    shapes[name] = ReadShape(reader);
  }
  const std::string units = "expression/units/caucasian/mouth-";
  shapes[units + "left-corner-puller"] = LeftHalf(shapes.at(units + "corner-puller"), base);
}

void HumanData::Apply(std::vector<Vec3>& points, const Mix& mix) const {
  for (const auto& [name, share] : mix) {
    std::set<std::string> sides = {name, ReplaceAll(name, "/l-", "/r-")};
    for (const std::string& side : sides) {
      const auto shape = shapes.find(side);
      Require(shape != shapes.end(), "the figure's data has a shape of this name");
      const auto& [moved, moves] = shape->second;
      for (std::size_t i = 0; i < moved.size(); ++i) points[std::size_t(moved[i])] += moves[i] * share;
    }
  }
}

Vec3 HumanData::Joint(const std::vector<Vec3>& points, std::string_view name) const {
  const auto joint = joints.find(name);
  Require(joint != joints.end(), "there is a joint of this name");
  Vec3 sum;
  for (const int point : joint->second) sum += points[std::size_t(point)];
  return sum / float(joint->second.size());
}

std::vector<int> PointsOf(const std::vector<Quad>& quads) {
  std::set<int> points;
  for (const Quad& quad : quads) points.insert(quad.begin(), quad.end());
  return {points.begin(), points.end()};
}
