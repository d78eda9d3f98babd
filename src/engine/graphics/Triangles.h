#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/graphics/GlyphAtlas.h"
#include "engine/graphics/Shape.h"
#include "engine/graphics/TextLayout.h"

// Turns draw commands into triangles, in as few batches as their textures allow. Knows nothing of the driver.
class Triangles {
 public:
  struct Vertex {
    Vec2 at;     // in the canvas
    Vec2 local;  // from the shape's centre
    Vec2 texture;
    std::uint32_t tint;  // multiplied by its alpha
    std::uint32_t shape;
  };
  // Triangles that the driver draws in one call.
  struct Batch {
    std::shared_ptr<::Texture> picture;
    bool repeats = false;
    int page = -1;  // of letters
    std::uint32_t first = 0, count = 0;
    bool HasTextures() const { return picture || page >= 0; }
  };
  static constexpr std::size_t MostShapes = 8192;

  // Boxes and shadows may get batches of their own, for a driver to which textures cost more than calls.
  Triangles(GlyphAtlas& letters, bool separatesShapes) : letters_(letters), separatesShapes_(separatesShapes) {}

  // Text is drawn at its exact size when something else had the same scale in the frame before, or when there was none.
  void BeginFrame(bool hasFrameBefore);
  void KeepScales() { scales_ = scalesBefore_; }  // some of the text isn't added again, since it stands still
  void Clear(float pixelsPerUnit);
  void Add(const DrawCommand& command, std::span<const Clip> clips);
  Rect Around() const;  // all of them, in the canvas
  bool IsFull() const { return shapes_.size() + 8 > MostShapes; }

  const std::vector<Vertex>& Vertices() const { return vertices_; }
  const std::vector<std::uint32_t>& Indices() const { return indices_; }
  const std::vector<Shape>& Shapes() const { return shapes_; }
  const std::vector<Batch>& Batches() const { return batches_; }

 private:
  struct Edge {  // inside is where dot(normal, place) + distance is positive
    Vec2 normal;
    float distance;
  };

  struct LetterStyle {
    const FontFace* face;
    float pixels;
    bool slanted;
    std::uint32_t tint;
  };

  void Put(const DrawnBox& box);
  void Put(const DrawnPicture& picture);
  void Put(const DrawnText& text);
  void Put(const DrawnParticles& particles);
  void Put(const DrawnFigures&) {}  // have triangles of their own
  void PutRun(const TextLayout::Run& run, const DrawnText& text);
  void PutOnPixels(const LetterStyle& style, unsigned glyph, Vec2 at);  // in pixels
  void PutLetter(const LetterStyle& style, unsigned glyph, int shift, const Affine& fromPixels);

  bool EnterClips(int clip, std::span<const Clip> clips);  // false when nothing can be seen
  void AddShape(Shape shape);
  void UsePicture(const std::shared_ptr<::Texture>& picture, const Rect& part);
  void UsePage(int page);
  void BeginBatch();
  void BeginKind(bool hasTextures);
  // A part of the shape, with its place in the texture.
  void AddQuad(const Affine& placement, const Rect& rect, Vec2 center, const Rect& texture, std::uint32_t tint);
  void CutBy(const Edge& edge);
  bool IsStill(float scale);
  float PixelOf(const Affine& placement) const;  // its size in the units of that placement

  GlyphAtlas& letters_;
  bool separatesShapes_;
  float pixelsPerUnit_ = 1;
  Affine placement_;
  float opacity_ = 1;

  std::vector<Edge> edges_;  // of the windows that the command is seen through
  const Clip* roundedClip_ = nullptr;
  std::vector<float> scales_, scalesBefore_;

  std::vector<Vertex> vertices_, polygon_, cut_;
  std::vector<std::uint32_t> indices_;
  std::vector<Shape> shapes_;
  std::vector<Batch> batches_;
};
