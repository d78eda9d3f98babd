#include "Showcase.h"

#include "engine/data/SpriteAtlas.h"
#include "engine/files/Content.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Renderer.h"
#include "engine/ui/Theme.h"

namespace {

constexpr float Margin = 48, Width = ReferenceScreen.x, Height = ReferenceScreen.y;

// Draws the theme's parts by their names.
class Brush {
 public:
  explicit Brush(Painter& painter) : painter_(painter) {}

  void Box(const Rect& rect, std::string_view style) { painter_.DrawBox(rect, theme_.Box(style)); }
  void Box(const Rect& rect, std::string_view color, const Corners& corners) {
    painter_.DrawBox(rect, {.paint = theme_.Color(color), .corners = corners});
  }
  void Icon(const Rect& rect, std::string_view name, std::string_view tint = "white") {
    if (const auto sprite = atlas_->GetSprite(name)) painter_.DrawSprite(rect, *sprite, {.tint = theme_.Color(tint)});
  }
  void Text(const Rect& rect, std::string_view text, std::string_view style, std::string_view color = {}) {
    Text(rect, text, theme_.Label(style), color);
  }
  void Text(const Rect& rect, std::string_view text, const LabelStyle& label, std::string_view color = {}) {
    const auto layout = TextLayout::Of(text, label.text, rect.Size());
    painter_.DrawText({rect.x, rect.y}, layout, color.empty() ? label.color : theme_.Color(color));
  }
  float WidthOf(std::string_view text, std::string_view style) const {
    return TextLayout::PreferredSize(text, theme_.Label(style).text).x;
  }
  void Button(const Rect& rect, std::string_view text, std::string_view style) {
    painter_.DrawBox(rect, theme_.Button(style).box);
    Text(rect, text, theme_.Button(style).label);
  }
  const Theme& Look() const { return theme_; }
  Painter& Paint() { return painter_; }

 private:
  Painter& painter_;
  const Theme& theme_ = Theme::Instance();
  std::shared_ptr<SpriteAtlas> atlas_ = SpriteAtlas::Load(ContentFile("icons/main.json"));
};

float Money(Brush& brush, float x, std::string_view icon, std::string_view amount) {
  const float width = 96 + brush.WidthOf(amount, "amount") + 30;
  brush.Box({x, 2182, width, 84}, "chip");
  brush.Icon({x + 26, 2200, 48, 48}, icon);
  brush.Text({x + 90, 2182, width, 84}, amount, "amount");
  return x + width + 20;
}

void TopBar(Brush& brush) {
  brush.Box({38, 2170, 108, 108}, "level");
  LabelStyle level = brush.Look().Label("small heading");
  level.text.align = TextAlign::Center;
  brush.Text({38, 2170, 108, 108}, "12", level, "white");
  float x = Money(brush, 166, "coins", "12,480");
  x = Money(brush, x, "gems", "356");
  Money(brush, x, "tickets", "14");
  brush.Box({Width - 38 - 84, 2182, 84, 84}, "round");
  brush.Icon({Width - 38 - 66, 2200, 48, 48}, "settings");
}

void TabBar(Brush& brush, int open) {
  brush.Box({0, -60, Width, 256}, "panel");
  const std::pair<const char*, const char*> tabs[] = {{"icon-trophy", "Results"}, {"icon-hanger", "Contests"},
                                                      {"icon-account", "Profile"}, {"icon-store", "Shop"}, {"icon-gift", "Clients"}};
  LabelStyle caption = brush.Look().Label("caption");
  caption.text.align = TextAlign::Center;
  for (int i = 0; i < 5; ++i) {
    const float x = 20 + 208 * float(i);
    const char* color = i == open ? "rose" : "quiet";
    brush.Icon({x + 72, 104, 64, 64}, tabs[i].first, color);
    brush.Text({x, 56, 208, 44}, tabs[i].second, caption, color);
  }
}

void Figure(Brush& brush, Vec2 foot, float height, std::string_view dress) {
  const float u = height / 24;
  const auto part = [&](float x, float y, float w, float h, std::string_view color, const Corners& corners) {
    brush.Box({foot.x + x * u, foot.y + y * u, w * u, h * u}, color, corners);
  };
  part(-1.7f, 18.6f, 3.4f, 5.4f, "#3C2430", {1.7f * u, 1.7f * u, 0.5f * u, 0.5f * u});
  for (float x : {-1.05f, 0.15f}) part(x, 0.3f, 0.9f, 9, "#EFC5AC", 0.2f * u);
  for (float x : {-2.2f, 1.5f}) part(x, 11.4f, 0.7f, 8, "#EFC5AC", 0.35f * u);
  part(-0.45f, 18.4f, 0.9f, 2.4f, "#E8B89C", 0.3f * u);
  part(-1.15f, 20, 2.3f, 3.1f, "#EFC5AC", 1.15f * u);
  brush.Icon({foot.x - 8 * u, foot.y + 4.5f * u, 16 * u, 16 * u}, "icon-dress", dress);
}

void ContestCard(Brush& brush, float y, std::string_view tint, std::string_view kind, std::string_view title, std::string_view left,
                 std::string_view dress) {
  BoxStyle card = brush.Look().Box("card");
  card.paint = brush.Look().Color(tint);
  brush.Paint().DrawBox({Margin, y, Width - 2 * Margin, 482}, card);
  {
    const auto inside = brush.Paint().Clipped({Margin, y, Width - 2 * Margin, 482}, card.corners);
    Figure(brush, {834, y - 60}, 490, dress);
  }
  const float badge = brush.WidthOf(kind, "badge") + 40;
  brush.Box({Margin + 36, y + 398, badge, 48}, "badge");
  brush.Text({Margin + 36, y + 398, badge, 48}, kind, "badge");
  brush.Text({Margin + 42, y + 250, 620, 120}, title, "heading");
  brush.Button({Margin + 40, y + 44, 250, 96}, "Enter", "primary");
  brush.Icon({Margin + 316, y + 70, 44, 44}, "timer");
  brush.Text({Margin + 386, y + 44, 300, 96}, left, "amount");
}

float Chip(Brush& brush, float x, std::string_view text, std::string_view style) {
  const float width = brush.WidthOf(text, style) + 56;
  brush.Button({x, 1886, width, 84}, text, style);
  return x + width + 16;
}

void Cell(Brush& brush, const Rect& rect, std::string_view dress, std::string_view icon, std::string_view price) {
  const bool isWorn = price == "Worn";
  brush.Box(rect, isWorn ? "worn cell" : "cell");
  brush.Icon({rect.x + 2, rect.y + 82, 226, 226}, "icon-dress", dress);
  LabelStyle label = brush.Look().Label("amount");
  label.text.size = 30;
  const float width = 40 + TextLayout::PreferredSize(price, label.text).x, x = rect.Center().x - width / 2;
  brush.Icon({x, rect.y + 18, 32, 32}, icon, isWorn ? "green" : "white");
  brush.Text({x + 40, rect.y + 10, 200, 48}, price, label);
}

void Wardrobe(Brush& brush) {
  brush.Box({0, -60, Width, 1020}, "panel");
  float x = Margin;
  for (std::string_view tab : {"Clothes", "Beauty", "Poses"}) {
    const float width = brush.WidthOf(tab, "strong");
    brush.Text({x, 866, 300, 70}, tab, "strong", tab == "Clothes" ? "rose" : "quiet");
    if (tab == "Clothes") brush.Box({x, 858, width, 6}, "progress");
    x += width + 44;
  }
  brush.Icon({Width - 100, 874, 56, 56}, "icon-filter", "quiet");
  int i = 0;
  for (std::string_view icon :
       {"icon-tshirt-crew", "icon-hanger", "icon-watch", "icon-glasses", "icon-flower", "icon-crown", "icon-brush"}) {
    const Rect place{Margin + 124 * float(i), 726, 104, 104};
    brush.Box(place, i == 0 ? "ink" : "#F5EEEA", Pill);
    brush.Icon({place.x + 26, place.y + 26, 52, 52}, icon, i++ == 0 ? "white" : "ink");
  }
  const struct { std::string_view dress, icon, price; } clothes[] = {
      {"rose", "gems", "240"}, {"violet", "icon-check", "Worn"}, {"green", "coins", "180"}, {"gold", "gems", "12"},
      {"ink", "coins", "320"}, {"#E59AA4", "coins", "150"}, {"#7FA3C7", "gems", "9"}, {"#B56B4B", "coins", "275"}};
  for (int cell = 0; cell < 8; ++cell)
    Cell(brush, {Margin + 252 * float(cell % 4), 392 - 332 * float(cell / 4), 230, 310}, clothes[cell].dress, clothes[cell].icon,
         clothes[cell].price);
}

void Brief(Brush& brush) {
  brush.Box({714, 1794, 330, 286}, "card");
  brush.Text({744, 1984, 280, 70}, "The brief", "small heading");
  LabelStyle line = brush.Look().Label("strong");
  line.text.size = 29;
  const struct { std::string_view icon, text, color; } wishes[] = {
      {"icon-check", "A violet dress", "green"}, {"icon-check", "Golden belt", "green"}, {"icon-star", "Heels", "ink"}};
  float y = 1932;
  for (const auto& wish : wishes) {
    brush.Icon({742, y + 6, 34, 34}, wish.icon, wish.color);
    brush.Text({788, y, 250, 46}, wish.text, line, wish.color);
    y -= 57;
  }
}

void Gift(Brush& brush, float x, std::string_view icon, std::string_view amount) {
  brush.Box({x, 954, 210, 210}, "cell");
  brush.Icon({x + 65, 1052, 80, 80}, icon);
  LabelStyle label = brush.Look().Label("amount");
  label.text.align = TextAlign::Center;
  brush.Text({x, 978, 210, 60}, amount, label);
}

}  // namespace

void DrawContests(Painter& painter) {
  Brush brush(painter);
  brush.Box({0, 0, Width, Height}, "screen");
  TopBar(brush);
  brush.Text({Margin, 1990, 800, 140}, "Contests", "title");
  Chip(brush, Chip(brush, Chip(brush, Margin, "Open", "chosen chip"), "Career", "chip"), "Vote", "chip");
  ContestCard(brush, 1358, "sage", "Fashion", "Garden at Dusk", "1d 4h", "green");
  ContestCard(brush, 838, "lilac", "Daily", "Ink and Ivory", "6h 20m", "violet");
  ContestCard(brush, 318, "peach", "Make-up", "First Night", "2d 1h", "rose");
  TabBar(brush, 1);
}

void DrawDressing(Painter& painter) {
  Brush brush(painter);
  painter.DrawBox({0, 0, Width, Height}, {.paint = {brush.Look().Color("#F4EFF7"), brush.Look().Color("#EEDFEC")}});
  TopBar(brush);
  float y = 1984;
  for (std::string_view icon : {"icon-undo-variant", "icon-redo-variant", "icon-autorenew"}) {
    brush.Box({36, y, 96, 96}, "round");
    brush.Icon({60, y + 24, 48, 48}, icon, "ink");
    y -= 116;
  }
  Figure(brush, {515, 980}, 1080, "violet");
  Brief(brush);
  Wardrobe(brush);
}

void DrawPopup(Painter& painter) {
  DrawContests(painter);
  Brush brush(painter);
  brush.Box({0, 0, Width, Height}, "veil");
  brush.Box({90, 576, 900, 1124}, "popup");
  brush.Box({466, 1480, 148, 148}, "pale rose", Pill);
  brush.Icon({502, 1516, 76, 76}, "icon-crown", "gold");
  LabelStyle title = brush.Look().Label("title"), text = brush.Look().Label("text");
  title.text.align = text.text.align = TextAlign::Center;
  brush.Text({120, 1324, 840, 140}, "Level 13", title);
  brush.Text({180, 1190, 720, 120}, "The atelier sends its compliments, and something to wear tonight.", text);
  Gift(brush, 203, "coins", "500");
  Gift(brush, 435, "gems", "20");
  Gift(brush, 667, "tickets", "3");
  brush.Button({154, 784, 772, 120}, "Collect", "primary");
  brush.Button({154, 640, 772, 120}, "Watch and double", "secondary");
}
