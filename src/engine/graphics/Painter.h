#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <utility>
#include <variant>
#include <vector>

#include "engine/graphics/Affine.h"
#include "engine/graphics/DrawnFigures.h"
#include "engine/graphics/Styles.h"

class TextLayout;
class Texture;
struct Sprite;

struct Particle {
  Vec2 at;
  float size = 0, angle = 0;  // in degrees
  Color color;
  friend bool operator==(const Particle&, const Particle&) = default;
};

// What one call drew. The renderer turns these into triangles; a test can read them.
struct DrawnBox {
  Rect rect;
  BoxStyle style;
  friend bool operator==(const DrawnBox&, const DrawnBox&) = default;
};
struct DrawnPicture {
  Rect rect;
  std::shared_ptr<::Texture> texture;
  Rect part;    // of the texture, in fractions
  Vec4 border;  // left, bottom, right, top: keeps its size when the picture is stretched, in canvas units
  Vec4 inset;   // the same border in fractions of the texture
  PictureStyle style;
  int version = 0;  // of the texture's pixels
  friend bool operator==(const DrawnPicture&, const DrawnPicture&) = default;
};
struct DrawnText {
  Vec2 at;
  std::shared_ptr<const TextLayout> layout;
  Color color;
  bool onlyThatColor = false;  // colours set within the text don't count: a shadow
  friend bool operator==(const DrawnText&, const DrawnText&) = default;
};
struct DrawnParticles {
  std::shared_ptr<::Texture> texture;
  Rect part;
  std::vector<Particle> particles;
  friend bool operator==(const DrawnParticles&, const DrawnParticles&) = default;
};

struct DrawCommand {
  Affine placement;
  float opacity = 1;
  int clip = -1;  // in Painter::Clips(), -1 for none
  std::variant<DrawnBox, DrawnPicture, DrawnText, DrawnParticles, DrawnFigures> what;
};
inline bool IsFigure(const DrawCommand& command) { return std::holds_alternative<DrawnFigures>(command.what); }

// A window through which drawing is seen, inside another one (its parent, -1 for none).
struct Clip {
  int parent = -1;
  Affine placement;
  Rect rect;
  Corners corners;
  friend bool operator==(const Clip&, const Clip&) = default;
};

// Takes down what the widgets of one frame draw, from back to front. y points up; the unit is that of the canvas.
class Painter {
 public:
  void DrawBox(const Rect& rect, const BoxStyle& style);
  void DrawSprite(const Rect& rect, const Sprite& sprite, const PictureStyle& style = {});
  // The part is in fractions of the texture, from its lower left corner.
  void DrawTexture(const Rect& rect, std::shared_ptr<::Texture> texture, const PictureStyle& style = {},
                   const Rect& part = {0, 0, 1, 1});
  // The point is the lower left corner of the box that the text was laid out in.
  void DrawText(Vec2 at, std::shared_ptr<const TextLayout> layout, Color color);
  void DrawTextShadow(Vec2 at, std::shared_ptr<const TextLayout> layout, Color color);
  void DrawParticles(const Sprite& sprite, std::vector<Particle> particles);
  void DrawFigures(DrawnFigures figures);  // before what was drawn until now

  // Holds for all that is drawn until the returned value goes: auto inside = painter.Clipped(viewport);
  class Scope;
  [[nodiscard]] Scope Placed(const Affine& placement);  // within the present placement
  [[nodiscard]] Scope Faded(float opacity);
  [[nodiscard]] Scope Clipped(const Rect& rect, const Corners& corners = {});

  std::span<const DrawCommand> Commands() const { return commands_; }
  std::span<const Clip> Clips() const { return clips_; }
  const Affine& Placement() const { return now_.placement; }
  void Clear();  // for the next frame; keeps its memory
  // False also for what can't be compared: any kind of drawing without an operator== counts as changed in every frame.
  bool LooksLike(const Painter& other) const;
  std::size_t SameBeginning(const Painter& other) const;  // how many commands look the same until the first that doesn't
  // Each one that the same camera saw then, too, with its number among the figures.
  void MatchFigures(const Painter& before, const std::function<void(DrawnFigures& now, const DrawnFigures& old, int number)>& visit);
  // Each command of either list that looks different in the other one, or that it doesn't have. False when that can't be told.
  using Visit = std::function<void(const DrawCommand& command, std::span<const Clip> clips)>;
  bool VisitChanges(const Painter& before, const Visit& visit) const;

 private:
  struct State {
    Affine placement;
    float opacity = 1;
    int clip = -1;
  };
  void Add(decltype(DrawCommand::what) what);

  State now_;
  std::vector<DrawCommand> commands_;
  std::vector<Clip> clips_;
};

class Painter::Scope {
 public:
  Scope(Scope&& other) noexcept : painter_(std::exchange(other.painter_, nullptr)), before_(other.before_) {}
  ~Scope() {
    if (painter_) painter_->now_ = before_;
  }

 private:
  friend Painter;
  explicit Scope(Painter& painter) : painter_(&painter), before_(painter.now_) {}
  Painter* painter_;
  State before_;
};
