#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "wardrobe/geometry/Point.h"

// A bone that carries skin and cloth. The figure's data has 163; those that no pose turns are merged with their parents.
struct Bone {
  std::string name;
  int parent = -1;
  std::vector<std::string> sources;  // bones of the data; the first gives the place
};

// Parents first. The last one, "Upright", goes along with the hips but never tilts: wide skirts hang from it. Before it come those of
// wide sleeves, which slip down a raised forearm.
const std::vector<Bone>& Bones();
constexpr int BoneCount = 59;

int BoneNumber(std::string_view name);   // throws when there is none
int OwnerOf(std::string_view source);    // the bone that a bone of the data belongs to; the head for all of the face
Weights OnlyBone(std::string_view name);  // what moves with one bone alone
Weights WithoutArms(Weights weights);  // of what lies over her shoulders, and stays there when she raises an arm
