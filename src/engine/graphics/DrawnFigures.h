#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "engine/data/Mesh.h"
#include "engine/data/Shader.h"

// What a surface is made of at the moment: its material's values, and above them those of its renderer.
struct SurfaceLook {
  Shader::Surface surface = Shader::Surface::Opaque;
  bool twoSided = false;
  Vec4 color{1, 1, 1, 1};
  float cutoff = 0;               // what is clearer than that isn't drawn
  PlacedTexture main;             // without a texture: white
  PlacedTexture second;           // the separate alpha, the pupil or the light map
  PlacedTexture third;            // the contact lens
  PlacedTexture relief;           // how the surface leans: alpha along the picture's x, green along its y; level at one half
  friend bool operator==(const SurfaceLook&, const SurfaceLook&) = default;
};

// Where a bone brings the vertices that hang on it: the upper three rows of a matrix.
struct BonePlace {
  Vec4 x, y, z;
  static BonePlace Of(const Matrix4& m) {
    const auto row = [&](int i) { return Vec4{m(i, 0), m(i, 1), m(i, 2), m(i, 3)}; };
    return {row(0), row(1), row(2)};
  }
  friend constexpr bool operator==(const BonePlace&, const BonePlace&) = default;
};

inline constexpr std::size_t MostBones = 255;  // of one mesh; what hangs on others stays at rest

struct DrawnSurface {
  std::shared_ptr<Mesh> mesh;
  int subMesh = 0;
  SurfaceLook look;
  std::size_t firstPlace = 0, placeCount = 1;  // among the figures' places: that of the mesh itself, then one for each bone
  int meshVersion = 0, lookVersion = 0;  // grow with every change of the mesh, and of the textures' pixels
  friend bool operator==(const DrawnSurface&, const DrawnSurface&) = default;
};

// Places and directions before the camera: x to the right, y up, z towards it.
struct DrawnLight {
  Vec4 place;                // where it stands, with w = 1; or the direction towards it, with w = 0
  Vec4 cone{0, 0, 0, -1};    // where a spot looks, and the cosine of half its angle
  float brightness = 1;
  friend bool operator==(const DrawnLight&, const DrawnLight&) = default;
};
struct DrawnLights {
  DrawnLight key{{-0.3586f, 0.5976f, 0.7171f, 0}}, fill{{0.7714f, 0.2143f, 0.6f, 0}};
  float around = 1;
  friend bool operator==(const DrawnLights&, const DrawnLights&) = default;
};

// What a camera sees: surfaces in the order in which they are drawn, with a depth of their own. They hide each other, but
// nothing else; what was drawn before lies behind them.
struct DrawnFigures {
  Rect area;
  Matrix4 projection;  // brings places before the camera into the area, which reaches from -1 to 1
  std::vector<BonePlace> places;
  std::vector<DrawnSurface> surfaces;
  std::optional<DrawnLights> lights;  // none: the same as unchanged ones, and quicker
  std::optional<bool> hasRelief;      // none: where a graphics chip draws
  bool isStill = false;               // as far as one can see, so that there is time for smooth edges
  friend bool operator==(const DrawnFigures&, const DrawnFigures&) = default;
};
