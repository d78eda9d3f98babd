#include "engine/graphics/Renderer.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cmath>
#include <optional>

#include "engine/graphics/GlContext.h"
#include "engine/graphics/GraphicsDevice.h"
#include "engine/graphics/InterfacePass.h"
#include "engine/graphics/Outlines.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/RenderTarget.h"
#include "engine/graphics/SurfacePass.h"
#include "engine/graphics/Triangles.h"
#include "engine/graphics/Underlay.h"
#include "engine/ui/Screen.h"

namespace {

constexpr Rect Everywhere{-1e7f, -1e7f, 2e7f, 2e7f};

Rect Around(const Rect& rect, const Affine& placement) {
  const Vec3 corners[] = {placement.Point({rect.x, rect.y}), placement.Point({rect.Right(), rect.y}),
                          placement.Point({rect.x, rect.Top()}), placement.Point({rect.Right(), rect.Top()})};
  const Bounds bounds = Bounds::Of(corners);
  return {bounds.low.x, bounds.low.y, bounds.Size().x, bounds.Size().y};
}

// What can be seen of an area through the clips around it, as far as that is an upright rectangle.
Rect WindowOf(const DrawCommand& command, const Rect& area, std::span<const Clip> clips) {
  Rect window = Around(area, command.placement);
  for (int clip = command.clip; clip >= 0; clip = clips[std::size_t(clip)].parent)
    window = window.Intersection(Around(clips[std::size_t(clip)].rect, clips[std::size_t(clip)].placement));
  return window;
}

Viewport PixelsIn(const Rect& area, const Viewport& view, Vec2 canvas) {
  const auto pixel = [](float at, float size, int pixels) { return int(std::lround(at / size * float(pixels))); };
  const int left = pixel(area.x, canvas.x, view.width), low = pixel(area.y, canvas.y, view.height);
  return {view.x + left, view.y + low, pixel(area.Right(), canvas.x, view.width) - left, pixel(area.Top(), canvas.y, view.height) - low};
}

Viewport Shared(const Viewport& a, const Viewport& b) {
  const int left = std::max(a.x, b.x), low = std::max(a.y, b.y);
  return {left, low, std::min(a.x + a.width, b.x + b.width) - left, std::min(a.y + a.height, b.y + b.height) - low};
}

// Around the letters, wherever they lean.
Rect Around(const DrawnText& text) {
  Rect all;
  for (const TextLayout::Run& run : text.layout->Runs())
    for (const TextLayout::Glyph& glyph : run.glyphs) {
      const Vec2 at = text.at + glyph.at;
      all = all.Union({at.x - run.size, at.y - run.size, 3 * run.size, 3 * run.size});
    }
  return all;
}

bool HasSamples() {
  GLint samples = 0;
  glGetIntegerv(GL_SAMPLES, &samples);
  return samples > 1;
}

}  // namespace

struct Renderer::Parts {
  InterfacePass interface;
  Triangles triangles{interface.Letters, DrawsOnCpu()};
  Triangles measured{interface.Letters, DrawsOnCpu()};
  SurfacePass surfaces;
  std::optional<Outlines> outlines;
  struct Part {
    Rect area;  // of the canvas
    Viewport pixels;
  };
  std::optional<Part> part;  // nothing outside of it is drawn on
  struct Below {
    Underlay picture;
    Viewport pixels;
    std::size_t count = 0;  // of the commands that it shows; 0 for none
  };
  Below below;
  std::size_t stillBefore = 0;

  Parts() {
    if (DrawsOnCpu()) outlines.emplace();
  }

  void Draw(const Painter& painter, const Viewport& view, Vec2 canvas) {
    Prepare(view, canvas);
    Draw(painter.Commands(), painter.Clips(), view, canvas);
  }

  void Draw(std::span<const DrawCommand> commands, std::span<const Clip> clips, const Viewport& view, Vec2 canvas) {
    const float pixelsPerUnit = float(view.width) / canvas.x;
    triangles.Clear(pixelsPerUnit);
    for (const DrawCommand& command : commands) {
      const auto* figures = std::get_if<DrawnFigures>(&command.what);
      if (!figures) triangles.Add(command, clips);
      if (!figures && !triangles.IsFull()) continue;
      interface.Draw(triangles);
      triangles.Clear(pixelsPerUnit);
      if (figures) Draw(*figures, command, PixelsIn(WindowOf(command, figures->area, clips), view, canvas), canvas);
    }
    interface.Draw(triangles);
  }

  void Draw(const DrawnFigures& figures, const DrawCommand& command, const Viewport& window, Vec2 canvas) {
    const Affine toView = Affine::Move({-1, -1}) * Affine::Scale({2 / canvas.x, 2 / canvas.y}) * command.placement;
    const Rect seen = part ? ::Around(part->area, command.placement.Inverse()) : Everywhere;
    const Viewport pixels = part ? Shared(window, part->pixels) : window;
    const bool isRough = outlines && Outlines::AreSmooth && !HasSamples();
    const Viewport drawn = isRough && !figures.isStill ? Outlines::WithNeighbours(pixels) : pixels;
    if (pixels.width <= 0 || pixels.height <= 0) return;
    if (isRough) outlines->Begin(pixels, figures.isStill);
    surfaces.Draw(figures, toView, drawn, seen);
    if (isRough) outlines->End();
    KeepToPart();
    interface.Continue();
  }

  // Where figures are drawn, since drivers prepare for that, too.
  void Prepare(const DrawnFigures& figures) {
    if (!outlines) return surfaces.Prepare(figures, Screen::Size()), KeepToPart();
    GLint view[4];
    glGetIntegerv(GL_VIEWPORT, view);
    outlines->MakeRoom(view[0] + view[2] + 1, view[1] + view[3] + 1);
    for (const bool isStill : {false, true}) {
      outlines->Begin({0, 0, 1, 1}, isStill);
      surfaces.Prepare(figures, Screen::Size());
      outlines->End();
    }
    KeepToPart();
  }

  // A figure that stands still below something that moves is drawn once, and its picture is laid there from then on.
  void DrawAgain(const Painter& painter, std::size_t still, const Viewport& view, Vec2 canvas) {
    const auto commands = painter.Commands();
    const bool standsFor2Frames = std::exchange(stillBefore, still) == still && still < commands.size();
    if (still < below.count) below.count = 0;
    Prepare(view, canvas);
    if (part && below.count > 0 && Shared(below.pixels, part->pixels) == part->pixels) {
      triangles.KeepScales();
      below.picture.Lay(part->pixels);
    } else if (below.count = 0; part && standsFor2Frames && std::ranges::any_of(commands.first(still), IsFigure)) {
      Draw(commands.first(still), painter.Clips(), view, canvas);
      below.picture.Keep(part->pixels);
      below.count = still;
      below.pixels = part->pixels;
    }
    Draw(commands.subspan(below.count), painter.Clips(), view, canvas);
  }

  void KeepToPart() const {
    if (!part) return glDisable(GL_SCISSOR_TEST);
    glEnable(GL_SCISSOR_TEST);
    glScissor(part->pixels.x, part->pixels.y, part->pixels.width, part->pixels.height);
  }

  Rect AreaOf(const DrawCommand& command, std::span<const Clip> clips, float pixelsPerUnit) {
    if (const auto* figures = std::get_if<DrawnFigures>(&command.what)) return WindowOf(command, surfaces.Around(*figures), clips);
    if (const auto* text = std::get_if<DrawnText>(&command.what)) return WindowOf(command, ::Around(*text), clips);
    measured.Clear(pixelsPerUnit);
    measured.Add(command, clips);
    return measured.Around();
  }

  void Prepare(const Viewport& view, Vec2 canvas) {
    surfaces.ReleaseUnused();
    glViewport(view.x, view.y, view.width, view.height);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    interface.Begin(canvas);
  }
};

namespace {

struct Offscreen {
  GlContext context;
  Renderer renderer;
};

Renderer* current = nullptr;
Offscreen* offscreen = nullptr;  // lasts until the end: drivers don't take it well to be closed while a program exits

}  // namespace

Renderer::Renderer() : parts_(new Parts), before_(std::exchange(current, this)) { GraphicsDevice::Remember(); }
Renderer::~Renderer() { current = before_; }

Renderer& Renderer::Current() {
  if (!current) offscreen = new Offscreen;
  if (offscreen && current == &offscreen->renderer) offscreen->context.Use();
  return *current;
}

void Renderer::Prepare(const Shader& shader, int kind) { parts_->Prepare(SurfacePass::Speck(shader, kind)); }
void Renderer::Prepare(const DrawnFigures& figures) { parts_->Prepare(figures); }

void Renderer::PreparePictures(int kind) {
  Painter painter;
  painter.DrawTexture({-10, -10, 1, 1}, Texture::Create(kind % 2 ? 2 : 3, kind / 2 ? 2 : 3));  // outside the window
  GLint view[4];
  glGetIntegerv(GL_VIEWPORT, view);
  parts_->triangles.BeginFrame(false);
  parts_->Draw(painter, {view[0], view[1], view[2], view[3]}, Screen::Size());
  parts_->triangles.BeginFrame(false);
}

void Renderer::Clear(const Color& color) {
  glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
}

Renderer::Difference Renderer::Changed(const Painter& now, const Painter& before, const Viewport& view, Vec2 canvas) {
  Difference difference;
  const float pixelsPerUnit = float(view.width) / canvas.x;
  const bool isKnown = now.VisitChanges(before, [&](const DrawCommand& command, std::span<const Clip> clips) {
    const Rect area = parts_->AreaOf(command, clips, pixelsPerUnit);
    difference.area = difference.area.Union(area);
    if (!IsFigure(command)) difference.unsharp = difference.unsharp.Union(area);
  });
  const Rect whole{0, 0, canvas.x, canvas.y};
  return isKnown ? difference : Difference{whole, whole};
}

float Renderer::Moved(const DrawnFigures& now, const DrawnFigures& before, float pixels, const Viewport& view, Vec2 canvas) {
  return parts_->surfaces.Moved(now, before, pixels * canvas.x / float(view.width));
}

void Renderer::DrawWithin(const Rect& part, const Viewport& view, Vec2 canvas) {
  const bool isWhole = part.x <= 0 && part.y <= 0 && part.Right() >= canvas.x && part.Top() >= canvas.y;
  const float edge = 3 * canvas.x / float(view.width);  // what lies just outside runs out into it
  const Rect area{part.x - edge, part.y - edge, part.width + 2 * edge, part.height + 2 * edge};
  parts_->part = isWhole ? std::nullopt : std::optional<Parts::Part>({area, PixelsIn(part, view, canvas)});
  parts_->KeepToPart();
}

void Renderer::DrawAgain(const Painter& painter, std::size_t still, const Viewport& view, Vec2 canvas) {
  parts_->triangles.BeginFrame(true);
  parts_->DrawAgain(painter, still, view, canvas);
}

void Renderer::Draw(const Painter& painter, const Viewport& view, Vec2 canvas) {
  parts_->triangles.BeginFrame(true);
  parts_->Draw(painter, view, canvas);
}

Picture Renderer::ToPicture(const Painter& painter, int width, int height, Vec2 canvas, const Color& background) {
  const bool hasFigures = std::ranges::any_of(painter.Commands(), IsFigure);
  const RenderTarget target(width, height, hasFigures ? SmoothSamples : 1);
  Clear(background);
  parts_->triangles.BeginFrame(false);
  parts_->Draw(painter, {0, 0, width, height}, canvas);
  parts_->triangles.BeginFrame(false);
  return target.Read();
}

Picture Render(const Painter& painter, int width, int height, Vec2 canvas, const Color& background) {
  return Renderer::Current().ToPicture(painter, width, height, canvas, background);
}
