#pragma once
#include <memory>
#include <vector>

#include "engine/graphics/GlyphAtlas.h"
#include "engine/graphics/TextureStore.h"
#include "engine/graphics/Triangles.h"

// Draws the boxes, pictures and letters of screens.
class InterfacePass {
 public:
  InterfacePass();
  ~InterfacePass();
  InterfacePass(const InterfacePass&) = delete;

  void Begin(Vec2 canvas);  // each frame
  void Continue();          // after somebody else has drawn
  void Draw(const Triangles& triangles);

  GlyphAtlas Letters;

 private:
  void LayOutVertices();
  void UploadLetters();
  void UploadShapes(const Triangles& triangles);
  void BindTexturesOf(const Triangles::Batch& batch);

  unsigned shapeProgram_, textureProgram_, layout_ = 0, vertices_ = 0, indices_ = 0, shapes_, noLetters_;
  std::shared_ptr<Texture> noPicture_;
  std::vector<unsigned> pages_;  // of letters
  TextureStore pictures_;
};
