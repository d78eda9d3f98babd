#include "engine/graphics/Figures.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <tuple>
#include <unordered_map>

#include "engine/graphics/Camera.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/SurfaceRenderer.h"
#include "engine/scene/Object.h"

namespace {

// Where objects are before a camera. Each is asked once, since the bones of a figure hang below each other.
class Places {
 public:
  explicit Places(const Object& camera) : toCamera_(camera.WorldToLocal()) {}

  const Matrix4& Of(const Object& object) {
    const auto known = known_.find(&object);
    if (known != known_.end()) return known->second;
    const Matrix4& above = object.Parent() ? Of(*object.Parent()) : toCamera_;
    return known_.emplace(&object, above * object.LocalMatrix()).first->second;
  }

 private:
  Matrix4 toCamera_;
  std::unordered_map<const Object*, Matrix4> known_;
};

// A name that the material's shader knows, with the renderer's own value above the material's.
class Values {
 public:
  Values(const Material& material, const PropertyBlock& overrides) : material_(material), overrides_(overrides) {}

  float Number(std::string_view name) const { return Own<float>(name).value_or(material_.GetFloat(name)); }
  Vec4 Vector(std::string_view name) const { return Own<Vec4>(name).value_or(material_.GetVector(name)); }

  // Another texture takes the place of the material's, scale and offset included, unless there is a placement of its own.
  PlacedTexture Texture(std::string_view name) const {
    PlacedTexture placed = material_.GetPlacedTexture(name);
    if (const auto own = Own<PlacedTexture>(name); own && IsLive(own->texture)) placed.texture = own->texture;
    if (const auto own = Own<Vec4>(std::string(name) + "_ST")) placed.scale = {own->x, own->y}, placed.offset = {own->z, own->w};
    if (!IsLive(placed.texture)) placed.texture = nullptr;
    return placed;
  }

 private:
  template <class T>
  std::optional<T> Own(std::string_view name) const {
    const ShaderValue* value = overrides_.Find(name);
    return value && std::holds_alternative<T>(*value) ? std::optional(std::get<T>(*value)) : std::nullopt;
  }

  const Material& material_;
  const PropertyBlock& overrides_;
};

// Without holes a surface is much cheaper, since what is hidden needn't be looked at.
bool MayHaveHoles(const PlacedTexture& picture) { return picture.texture && HasAlpha(picture.texture->Format()); }

Shader::Surface SurfaceOf(const Material& material) {
  using enum Shader::Surface;
  const float mode = material.Has("_Mode") ? material.GetFloat("_Mode") : -1;
  return mode < 0 ? material.Shader->surface : mode == 0 ? Opaque : mode == 1 ? Cutout : Blended;
}

SurfaceLook LookOf(const Material& material, const PropertyBlock& overrides) {
  const Values values(material, overrides);
  SurfaceLook look{SurfaceOf(material), material.Shader->twoSided, values.Vector("_Color")};
  const auto firstOf = [&](std::initializer_list<std::string_view> names) {
    const auto known = std::ranges::find_if(names, [&](std::string_view name) { return material.Has(name); });
    return known == names.end() ? std::string_view() : *known;
  };
  look.cutoff = values.Number(firstOf({"_Cutoff", "_AlphaTestRef"}));
  look.main = values.Texture("_MainTex");
  look.second = values.Texture(firstOf({"_Alpha", "_PupilTex", "_LightMap"}));
  look.third = values.Texture("_ContactLensTex");
  if (material.Has("_BumpMap")) look.relief = values.Texture("_BumpMap");
  const bool hasHoles = MayHaveHoles(look.main) || look.second.texture || look.color.w < look.cutoff;
  if (look.surface == Shader::Surface::Cutout && !hasHoles) look.surface = Shader::Surface::Opaque;
  return look;
}

int VersionOf(const SurfaceLook& look) {
  int version = 0;
  for (const PlacedTexture* placed : {&look.main, &look.second, &look.third, &look.relief})
    if (placed->texture) version += placed->texture->Version();
  return version;
}

// A surface on its way to its place among the others.
struct Sorted {
  int order;
  bool isBlended;
  float nearness;  // counts for blended ones, which show what lies behind them
  DrawnSurface surface;
  friend bool operator<(const Sorted& a, const Sorted& b) {
    return std::tie(a.order, a.isBlended, a.nearness) < std::tie(b.order, b.isBlended, b.nearness);
  }
};

// The place of the mesh, then those of its bones. What hangs on a missing bone stays with the mesh.
void AddPlaces(const SurfaceRenderer& renderer, const Mesh& mesh, Places& places, std::vector<BonePlace>& to) {
  const BonePlace own = BonePlace::Of(places.Of(renderer.Owner()));
  const auto bones = renderer.BonesOfMesh();
  const std::vector<Matrix4>& poses = mesh.BindPoses();
  to.push_back(own);
  for (std::size_t i = 0; i < std::min(poses.size(), MostBones); ++i)
    to.push_back(i < bones.size() && bones[i] ? BonePlace::Of(places.Of(*bones[i]) * poses[i]) : own);
}

// Measured at the middle of the mesh, as its bones carry it on average.
float DistanceOf(const Mesh& mesh, std::span<const BonePlace> places) {
  const Vec3 middle = mesh.Bounds().Center();
  float sum = 0;
  for (const BonePlace& place : places) sum += place.z.x * middle.x + place.z.y * middle.y + place.z.z * middle.z + place.z.w;
  return sum / float(places.size());
}

// One for each material, where there is one.
void AddSurfaces(const SurfaceRenderer& renderer, const std::shared_ptr<Mesh>& mesh, std::size_t firstPlace,
                 std::span<const BonePlace> places, std::vector<Sorted>& to) {
  const float distance = DistanceOf(*mesh, places);
  for (int i = 0; i < std::min(mesh->SubMeshCount(), int(renderer.SharedMaterials.size())); ++i) {
    const auto& material = renderer.SharedMaterials[std::size_t(i)];
    if (!IsLive(material) || !material->Shader) continue;
    SurfaceLook look = LookOf(*material, renderer.Overrides);
    const bool isBlended = look.surface == Shader::Surface::Blended;
    const int lookVersion = VersionOf(look);
    to.push_back({material->DrawingOrder(), isBlended, isBlended ? -distance : 0,
                  {mesh, i, std::move(look), firstPlace, places.size(), mesh->Version(), lookVersion}});
  }
}

DrawnFigures Gathered(std::span<const SurfaceRenderer* const> surfaces, const Camera& camera, const Rect& area) {
  DrawnFigures figures{area, camera.Projection(area.width / area.height)};
  Places places(camera.Owner());
  std::vector<Sorted> sorted;
  for (const SurfaceRenderer* renderer : surfaces) {
    const auto mesh = camera.Sees(renderer->Owner()) ? renderer->MeshAtRest() : nullptr;
    if (!mesh) continue;
    const std::size_t first = figures.places.size();
    AddPlaces(*renderer, *mesh, places, figures.places);
    AddSurfaces(*renderer, mesh, first, std::span(figures.places).subspan(first), sorted);
  }
  std::ranges::stable_sort(sorted, std::less());
  for (Sorted& one : sorted) figures.surfaces.push_back(std::move(one.surface));
  return figures;
}

DrawnLight Drawn(const Light& light, const Matrix4& toCamera) {
  const Matrix4 place = toCamera * light.Owner().LocalToWorld();
  const Vec3 at = place.Point({}), along = place.Direction({0, 0, 1}).Normalized();
  if (light.Kind == Light::Type::Directional) return {{-along.x, -along.y, along.z, 0}, {0, 0, 0, -1}, light.Intensity};
  const float edge = std::cos(light.SpotAngle * std::numbers::pi_v<float> / 360);
  return {{at.x, at.y, -at.z, 1}, {along.x, along.y, -along.z, edge}, light.Intensity};
}

}  // namespace

std::optional<DrawnLights> Figures::LightsBefore(const Camera& camera) const {
  if (lights_.empty() && AmbientIntensity == 1) return std::nullopt;
  DrawnLights drawn;
  std::vector<const Light*> ahead;
  std::optional<float> around;
  for (const Light* light : lights_) {
    if (light->Kind == Light::Type::Point) around = around.value_or(0) + light->Intensity;
    else ahead.push_back(light);
  }
  std::ranges::stable_sort(ahead, std::greater(), &Light::Intensity);
  if (!ahead.empty()) drawn.key = Drawn(*ahead[0], camera.Owner().WorldToLocal());
  if (ahead.size() > 1) drawn.fill = Drawn(*ahead[1], camera.Owner().WorldToLocal());
  drawn.around = AmbientIntensity * around.value_or(1);
  return drawn;
}

DrawnFigures Figures::SeenBy(const Camera& camera, const Rect& area) const {
  DrawnFigures figures = Gathered(surfaces_, camera, area);
  figures.lights = LightsBefore(camera);
  figures.hasRelief = HasRelief;
  return figures;
}

DrawnFigures Figures::Only(const SurfaceRenderer& surface, const Camera& camera, const Rect& area) {
  return Gathered(std::array{&surface}, camera, area);
}
