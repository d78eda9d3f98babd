#include "wardrobe/figure/Bones.h"

#include <algorithm>
#include <map>
#include <sstream>

#include "base/Format.h"
#include "base/Require.h"

namespace {

struct Row {
  std::string name, parent, sources;
};

void AddChain(std::vector<Row>& rows, std::string parent, std::initializer_list<std::pair<std::string, std::string>> chain) {
  for (const auto& [name, sources] : chain) {
    rows.push_back({name, parent, sources});
    parent = name;
  }
}

void AddSide(std::vector<Row>& rows, const std::string& side) {
  const std::string start = "Bip01 " + side + " ";
  AddChain(rows, "Bip01 Spine3",
           {{start + "Clavicle", "clavicle shoulder01"},
            {start + "UpperArm", "upperarm01 upperarm02"},
            {start + "Forearm", "lowerarm01"},
            {start + "Forearm1", "lowerarm02"},
            {start + "Hand", "wrist metacarpal1 metacarpal2 metacarpal3 metacarpal4 finger1-1"}});
  AddChain(rows, "Bip01 Pelvis",
           {{start + "Thigh", "upperleg01 upperleg02"},
            {start + "Calf", "lowerleg01 lowerleg02"},
            {start + "Foot", "foot"},
            {"ball_" + side, "toe1-1 toe2-1 toe3-1 toe4-1 toe5-1 toe1-2 toe2-2 toe3-2 toe4-2 toe5-2 toe2-3 toe3-3 toe4-3 toe5-3"}});
  AddChain(rows, start + "Hand", {{start + "Finger0", "finger1-2"}, {start + "Finger01", "finger1-3"}});
  for (int finger = 2; finger <= 5; ++finger) {
    const std::string name = start + "Finger" + ToText(finger - 1), source = "finger" + ToText(finger) + "-";
    AddChain(rows, start + "Hand", {{name, source + "1"}, {name + "1", source + "2"}, {name + "2", source + "3"}});
  }
}

std::vector<Row> Rows() {
  std::vector<Row> rows;
  AddChain(rows, "",
           {{"Bip01", "root"},
            {"Bip01 Pelvis", "spine05 pelvis.L pelvis.R"},
            {"Bip01 Spine", "spine04"},
            {"Bip01 Spine1", "spine03"},
            {"Bip01 Spine2", "spine02 breast.L breast.R"},
            {"Bip01 Spine3", "spine01"},
            {"Bip01 Neck", "neck01"},
            {"Bip01 Neck1", "neck02"},
            {"Bip01 Neck2", "neck03"},
            {"Bip01 Head", "head"}});
  AddSide(rows, "L");
  AddSide(rows, "R");
  for (const std::string side : {"L", "R"}) rows.push_back({"sleeve_" + side, "Bip01 " + side + " Forearm", "lowerarm01"});
  rows.push_back({"Upright", "Bip01", ""});
  return rows;
}

std::vector<Bone> MakeBones() {
  std::vector<Bone> bones;
  for (const auto& [name, parent, sources] : Rows()) {
    const auto found = std::ranges::find(bones, parent, &Bone::name);
    Bone& bone = bones.emplace_back(name, found == bones.end() ? -1 : int(found - bones.begin()));
    const bool isLeft = name.find(" L ") != name.npos || name.ends_with("_L");
    const bool isRight = name.find(" R ") != name.npos || name.ends_with("_R");
    const std::string side = isLeft ? ".L" : isRight ? ".R" : "";
    std::istringstream words(sources);
    for (std::string word; words >> word;) bone.sources.push_back(word + side);
  }
  Require(bones.size() == std::size_t(BoneCount), "the number of bones is what BoneCount says");
  return bones;
}

}  // namespace

const std::vector<Bone>& Bones() {
  static const std::vector<Bone> bones = MakeBones();
  return bones;
}

int BoneNumber(std::string_view name) {
  const auto found = std::ranges::find(Bones(), name, &Bone::name);
  Require(found != Bones().end(), "there is a bone of this name");
  return int(found - Bones().begin());
}

int OwnerOf(std::string_view source) {
  for (std::size_t i = 0; i < Bones().size(); ++i)
    if (std::ranges::find(Bones()[i].sources, source) != Bones()[i].sources.end()) return int(i);
  return BoneNumber("Bip01 Head");
}

Weights OnlyBone(std::string_view name) {
  Weights weights;
  weights.of[std::size_t(BoneNumber(name))] = 1;
  return weights;
}

Weights WithoutArms(Weights weights) {
  static const int arms[][3] = {{BoneNumber("Bip01 L Clavicle"), BoneNumber("Bip01 L UpperArm"), BoneNumber("Bip01 L Forearm")},
                                {BoneNumber("Bip01 R Clavicle"), BoneNumber("Bip01 R UpperArm"), BoneNumber("Bip01 R Forearm")}};
  for (const auto& [shoulder, upper, lower] : arms)
    for (const int bone : {upper, lower}) weights.of[std::size_t(shoulder)] += std::exchange(weights.of[std::size_t(bone)], 0.f);
  return weights;
}
