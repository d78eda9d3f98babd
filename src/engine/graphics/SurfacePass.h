#pragma once
#include <map>
#include <optional>
#include <string>

#include "engine/graphics/Affine.h"
#include "engine/graphics/MeshStore.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/TextureStore.h"

// Draws figures: everything of the renderer that has a depth.
class SurfacePass {
 public:
  SurfacePass();
  ~SurfacePass();

  // Draws nothing, but all is ready for it then.
  void Prepare(const DrawnFigures& figures, Vec2 canvas);
  static DrawnFigures Speck(const Shader& shader, int kind);  // has all that a surface of that kind has
  // toView brings their area's units into the view, which reaches from -1 to 1. Nothing is drawn outside the window, in pixels;
  // that is the seen part of the area, so that what lies elsewhere can be left out.
  void Draw(const DrawnFigures& figures, const Affine& toView, const Viewport& window, const Rect& seen);
  Rect Around(const DrawnFigures& figures) const;  // what they cover, in their area's units; all of it when that isn't known yet
  float Moved(const DrawnFigures& now, const DrawnFigures& before, float least) const;  // the share of the bones that have, by so much
  void ReleaseUnused();  // once a frame

 private:
  struct Program;
  std::optional<Rect> Around(const DrawnSurface& surface, const DrawnFigures& figures) const;  // none when it isn't known yet
  void Begin(const Viewport& window);
  void End();
  void Draw(const DrawnSurface& surface, std::span<const BonePlace> places, const Matrix4& projection);
  void SetValues(const SurfaceLook& look, const Program& program);
  static void SetLights(const DrawnLights& lights, const Program& program);
  void SetPicture(int unit, const PlacedTexture& picture, int place, TextureStore& store, unsigned whenUnset);
  const Program& ProgramFor(const SurfaceLook& look);

  std::map<std::string, Program> programs_;  // by what they define
  MeshStore meshes_;
  TextureStore plain_{false}, multiplied_;
  unsigned white_ = 0, clear_ = 0;
  bool isSmooth_ = false;  // several samples for each pixel
  const bool drawsOnCpu_;  // which would take too long for a relief
  bool hasRelief_ = false;
  int viewWidth_ = 0;
  std::optional<DrawnLights> lights_;  // of the figures that are drawn now
};
