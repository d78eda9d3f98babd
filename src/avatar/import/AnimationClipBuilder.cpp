#include "avatar/import/AnimationClipBuilder.h"

#include "avatar/components/OzuRootComponent.h"
#include "avatar/import/TwistBones.h"
#include "base/Contains.h"
#include "base/Format.h"
#include "base/Log.h"
#include "engine/data/AnimationClip.h"

namespace Tovani::Ozu {

namespace {

using BoneMap = AnimationClipBuilder::BoneMap;
using Curves = Kru::AnimationBlock::Curves;

// All objects from one on that the map knows. Of two with one name, the first counts.
void AddBelow(BoneMap& found, const BoneMap& known, const std::string& start) {
  const auto* top = known.Find(start);
  if (!top || !*top) return;
  std::vector<Object*> left{top->Get()};
  while (!left.empty()) {
    Object& object = *left.back();
    left.pop_back();
    if (known.Contains(object.Name()) && !found.Contains(object.Name())) found.Add(object.Name(), &object);
    for (const auto& child : object.Children()) left.push_back(child.get());
  }
}

// The object that a track moves. The root of an asset is renamed once it is worn, and its tracks with it.
Object* TargetOf(const BoneMap& bones, const std::string& track) {
  const auto* root = bones.Find("RootTransform");
  if (root && *root && names::EqualIgnoringCase((*root)->Name(), track)) return root->Get();
  const auto* bone = bones.Find(track);
  return bone ? bone->Get() : nullptr;
}

bool IsIgnored(std::string_view track) {
  constexpr std::string_view ignored[] = {
      "dummy_head", "dummy_eye_R_up", "dummy_eye_R_down", "dummy_eye_L_up", "dummy_eye_L_down",
      "eye_color_R.diffuse.Level_0.Eye_Texture.uOffset", "eye_color_R.diffuse.Level_0.Eye_Texture.vOffset",
      "eye_color_L.diffuse.Level_0.Eye_Texture.uOffset", "eye_color_L.diffuse.Level_0.Eye_Texture.vOffset",
      "eye_color.diffuse.Map_#1.uOffset", "eye_color.diffuse.Map_#1.vOffset",
  };
  return Contains(ignored, track);
}

std::string Renamed(const std::string& track) {
  return track == "tooth_up" ? "UpperTooth" : track == "tooth_down" ? "LowerTooth" : track;
}

// "rq_x" is "localRotation.x"; empty for what is no place of an object.
std::string PropertyOf(std::string_view curve) {
  const std::size_t end = curve.find('_');
  const std::string_view kind = curve.substr(0, end);
  const std::string axis = end == std::string_view::npos ? "" : "." + std::string(curve.substr(end + 1));
  if (kind == "rq") return "localRotation" + axis;
  if (kind == "pos") return "localPosition" + axis;
  if (kind == "scale") return "localScale" + axis;
  return {};
}

}  // namespace

// What moves one part of the avatar.
struct AnimationClipBuilder::Part {
  AnimLayers layer;
  const BoneMap* bones;
  std::vector<std::pair<std::string, const Curves*>> tracks = {};
};

AnimationClipBuilder::AnimationClipBuilder(const Ref<OzuRootComponent>& head, const Ref<OzuRootComponent>& body,
                                           const Ref<OzuRootComponent>& own) {
  const BoneMap headBones = head ? head->Bones : BoneMap(), bodyBones = body ? body->Bones : BoneMap();
  if (own) OzuBones = own->Bones;
  AddBelow(HeadBones, bodyBones, "dummy_head");
  if (!bodyBones.Contains("dummy_head"))
    for (const char* start : {"dummy_head", "dummy_head_new"}) AddBelow(HeadBones, headBones, start);
  for (const char* start : {"Bip01 L Thigh", "Bip01 R Thigh"}) AddBelow(LowerBodyBones, bodyBones, start);
  for (const char* name : {"Bip01 Pelvis", "Bip01"})
    if (const auto* bone = bodyBones.Find(name)) LowerBodyBones.Set(name, *bone);
  AddBelow(LeftArmBones, bodyBones, "Bip01 L Clavicle");
  AddBelow(RightArmBones, bodyBones, "Bip01 R Clavicle");
  for (const auto& [name, bone] : bodyBones) {
    const auto isIn = [&](const BoneMap* part) { return part->Contains(name); };
    if (std::ranges::none_of(std::array{&HeadBones, &LowerBodyBones, &LeftArmBones, &RightArmBones}, isIn)) UpperBodyBones.Add(name, bone);
  }
}

std::vector<AnimationClipBuilder::Part> AnimationClipBuilder::Sorted(const TrackSet& tracks, bool withTwistBones) const {
  std::vector<Part> parts{{AnimLayers::Other1, &OzuBones},      {AnimLayers::Head, &HeadBones},
                          {AnimLayers::UpperBody, &UpperBodyBones}, {AnimLayers::LowerBody, &LowerBodyBones},
                          {AnimLayers::LeftArm, &LeftArmBones},     {AnimLayers::RightArm, &RightArmBones}};
  for (const auto& [name, curves] : tracks) {
    if (IsIgnored(name) || (!withTwistBones && IsTwistBone(name))) continue;
    const std::string track = Renamed(name);
    const auto owner = std::ranges::find_if(parts, [&](const Part& part) { return TargetOf(*part.bones, track); });
    (owner == parts.end() ? parts.front() : *owner).tracks.emplace_back(track, &curves);
  }
  return parts;
}

AnimationClipMap AnimationClipBuilder::CreateAnimationClip(const TrackSet& tracks, const Object& animationRoot, const std::string& assetId,
                                                           const WantedClips& wanted) const {
  const auto isWanted = [&](AnimLayers layer) {
    const bool isAsked = (int(layer) & int(wanted.AnimationLayers)) != 0;
    return layer == AnimLayers::Other1 ? wanted.WithUnknownLayer && (isAsked || wanted.CombineLayers) : isAsked;
  };
  std::map<AnimLayers, std::vector<Part>> clips;
  for (Part& part : Sorted(tracks, wanted.LegacyAnimation))
    if (isWanted(part.layer)) clips[wanted.CombineLayers ? wanted.AnimationLayers : part.layer].push_back(std::move(part));

  AnimationClipMap made;
  for (const auto& [layer, parts] : clips)
    if (auto clip = Build(assetId, layer, parts, animationRoot)) made.emplace(layer, std::move(clip));
  return made;
}

// One track that moves the root itself, or something outside it, means that the whole clip is for another root.
std::shared_ptr<AnimationClip> AnimationClipBuilder::Build(const std::string& assetId, AnimLayers layer, const std::vector<Part>& parts,
                                                           const Object& root) {
  auto clip = std::make_shared<AnimationClip>();
  clip->Name = GetAnimationClipName(assetId, layer);
  clip->Wrap = ClipWrap::ClampForever;
  std::string complaints;
  const auto complain = [&](std::string_view what, const std::string& track) {
    complaints += Format("{0} {1} animation layer {2} target {3}\n", assetId, what, layer, track);
  };
  for (const Part& part : parts)
    for (const auto& [track, curves] : part.tracks) {
      const Object* target = TargetOf(*part.bones, track);
      if (!target) {
        complain("Cannot find", track);
        continue;
      }
      const std::string path = GetRelativePath(*target, root);
      if (path.empty()) return nullptr;
      for (const auto& [key, curve] : *curves)
        if (!clip->SetCurve(path, PropertyOf(key), curve)) complain("Not implemented", track + "." + key);
    }
  if (!complaints.empty()) LogWarning(complaints);
  return clip->Length() > 0 ? clip : nullptr;
}

std::string AnimationClipBuilder::GetAnimationClipName(const std::string& assetId, AnimLayers layer) {
  return Format("{0}:{1}", assetId, layer);
}

std::string AnimationClipBuilder::GetRelativePath(const Object& target, const Object& root) {
  std::string path;
  for (const Object* at = &target; at; at = at->Parent()) {
    if (at == &root) return path;
    path = path.empty() ? at->Name() : at->Name() + "/" + path;
  }
  return {};
}

}  // namespace Tovani::Ozu
