#include "wardrobe/paint/Paper.h"

namespace {

constexpr float Left = Paper::Left, Right = Paper::Right, Far = Paper::Far;

Canvas Studio(const Area& area) {
  Paper p(area, "#F8EFF0", "#EFDBDC");
  p.Arch(90, 310, 900, 2060, "#FFFFFF", .5f);
  p.Floor(2060, "#EAD2D2");
  return p.canvas;
}

Canvas Cover(const Area& area) {
  Paper p(area, "#EFF1EA", "#DCE6DA");
  p.Disc(540, 900, 430, "#FBFBF6");
  p.Floor(2040, "#CFDBCB");
  return p.canvas;
}

Canvas Carpet(const Area& area) {
  Paper p(area, "#F3EEF6", "#E2D8EA");
  p.Each(7, -510, 270, [&](float x, int) { p.Arch(x + 270, 315, 210, 1730, "#FBF9FD"); });
  p.Floor(1730, "#D6C9E0");
  p.Cut({{330, 1730}, {750, 1730}, {1010, 2340}, {70, 2340}}, "#CF8F98");
  return p.canvas;
}

Canvas Window(const Area& area) {
  Paper p(area, "#EDE7F4", "#DED4EA");
  p.Arch(110, 260, 860, 1760, "#FBF9FD");
  p.Cut(Joined(Curve({{110, 1180}, {400, 1030}, {700, 1160}, {970, 1100}}), {{970, 1760}, {110, 1760}}), "#CFC2E0");
  p.Box(530, 260, 20, 1500, "#DED4EA"), p.Box(110, 980, 860, 20, "#DED4EA");
  p.Box(70, 1760, 940, 44, "#F4EFF9");
  p.Floor(2060, "#CDBFDD");
  return p.canvas;
}

Canvas Gallery(const Area& area) {
  Paper p(area, "#FBFAF8", "#EFECE8");
  const auto frame = [&](float x, float y, float width, float height, const char* ground) {
    p.Box(x - 16, y - 16, width + 32, height + 32, "#E3DDD6"), p.Box(x, y, width, height, ground);
  };
  frame(-300, 620, 340, 480, "#DCE3E0"), p.Disc(-130, 860, 110, "#F6EFE6");
  frame(130, 480, 330, 760, "#EADCD6"), p.Cut({{130, 1240}, {130, 980}, {460, 700}, {460, 1240}}, "#D3B4AB");
  frame(590, 560, 400, 400, "#D9DDE6"), p.Arch(700, 660, 180, 960, "#F7F5F2");
  frame(1120, 640, 300, 500, "#E6E0CE");
  p.Box(Left, 1930, Far, 40, "#E2DDD7");
  p.Floor(1970, "#D8D1C9");
  return p.canvas;
}

Canvas Library(const Area& area) {
  Paper p(area, "#F3EBE0", "#E4D6C4");
  const char* books[] = {"#C9B29A", "#B9C1B4", "#D6B9AC", "#C3BCCB", "#DCCBAE"};
  for (int shelf = 0; shelf < 6; ++shelf) {
    const float low = 560 + float(shelf) * 270;
    int k = shelf * 3;
    for (float x = Left; x < Right; ++k) {
      const float width = 30 + float(k * 37 % 34), height = 150 + float(k * 53 % 70);
      if (k % 11 != 0) p.Box(x, low - height, width - 4, height, books[k % 5]);
      x += width;
    }
    p.Box(Left, low, Far, 22, "#F8F2E9");
  }
  p.Floor(2000, "#CDB9A0");
  return p.canvas;
}

Canvas Disco(const Area& area) {
  Paper p(area, "#E9DFF1", "#D8C8E4");
  for (const auto& [from, to, colour] :
       {std::tuple{-300.f, 60.f, "#F4E6EE"}, {180.f, 420.f, "#F3EAF9"}, {660.f, 900.f, "#E9E4F8"}, {1060.f, 1420.f, "#F6E7E4"}})
    p.Cut({{540, 420}, {to, 1960}, {from, 1960}}, colour, .7f);
  p.Box(536, 0, 8, 240, "#B6A3C6"), p.Disc(540, 420, 190, "#F8F4FC");
  for (int row = -3; row <= 3; ++row)
    for (int i = -3; i <= 3; ++i)
      if (const float half = std::sqrt(1 - Square(float(row) / 4)); (row + i) % 2 == 0)
        p.Oval(540 + float(i) * 50 * half, 420 + float(row) * 48, 22 * half, 21, "#CDBBDC");
  for (int i = 0; i < 46; ++i) p.Oval(-380 + float(i * 421 % 1840), 760 + float(i * 277 % 1100), 17, 13, "#FFFFFF", .75f);
  p.Floor(1960, "#BFA9CF");
  p.Each(6, -300, 330, [&](float x, int) { p.Oval(x, 2120, 120, 26, "#D3C1E0"); });
  return p.canvas;
}

Canvas Teahouse(const Area& area) {
  Paper p(area, "#F6F1E6", "#E8DEC9");
  p.Disc(540, 840, 430, "#D9C7A8"), p.Disc(540, 840, 404, "#EDF1EA");
  p.Cut(Curve({{150, 900}, {380, 780}, {560, 860}, {760, 720}, {935, 900}, {800, 1140}, {540, 1235}, {280, 1140}}, true), "#C9D6CB");
  p.Cut(Stroke(Curve({{930, 560}, {760, 640}, {620, 600}, {470, 660}}), 9), "#8B7463");
  for (const Vec2 at : {Vec2(800, 610), {720, 650}, {640, 590}, {560, 640}, {490, 640}, {690, 570}}) p.Disc(at.x, at.y, 26, "#EBC4C2");
  p.Each(4, -400, 120, [&](float x, int) { p.Box(x, 0, 14, 2000, "#D9C7A8"); });
  p.Each(4, 1060, 120, [&](float x, int) { p.Box(x, 0, 14, 2000, "#D9C7A8"); });
  p.Box(Left, 1500, Far, 16, "#D9C7A8");
  p.Floor(2000, "#D2BF9C");
  return p.canvas;
}

void Curtains(Paper& p, const char* light, const char* dark) {
  p.Each(10, -400, 70, [&](float x, int i) {
    p.Cut({{x, 0}, {x + 70, 0}, {x + 70 - float(i) * 14, 1980}, {x - float(i) * 14, 1980}}, i % 2 ? light : dark);
  });
  p.Each(10, 1410, -70, [&](float x, int i) {
    p.Cut({{x, 0}, {x + 70, 0}, {x + 70 + float(i) * 14, 1980}, {x + float(i) * 14, 1980}}, i % 2 ? light : dark);
  });
  p.Each(14, -400, 140, [&](float x, int) { p.Disc(x + 70, 150, 92, dark); });
  p.Box(Left, 0, Far, 150, light);
}

Canvas Stage(const Area& area) {
  Paper p(area, "#F6ECEA", "#E9D6D6");
  p.Cut({{540, -100}, {1010, 2040}, {70, 2040}}, "#FFFAF2", .8f);
  Curtains(p, "#D9A3A6", "#CC9296");
  p.Floor(1980, "#C9A893"), p.Oval(540, 2120, 430, 70, "#E8D3BE");
  return p.canvas;
}

Canvas Candles(const Area& area) {
  Paper p(area, "#D9D2E3", "#C4BAD2");
  p.Disc(780, 520, 170, "#F7F1E4"), p.Disc(850, 470, 160, "#D4CDE0");
  p.Each(5, -320, 400, [&](float x, int) { p.Arch(x, 740, 250, 1560, "#CBC2D8"); });
  p.Box(Left, 1640, Far, 340, "#A99DBC"), p.Box(Left, 1600, Far, 50, "#E9E2EF");
  p.Each(9, -300, 190, [&](float x, int i) {
    const float tall = 120 + float(i * 67 % 130);
    p.Disc(x, 1570 - tall, 70, "#FBEBCB", .45f);
    p.Box(x - 16, 1600 - tall, 32, tall, "#F8F3EC"),
        p.Cut(Curve({{x, 1530 - tall}, {x + 14, 1575 - tall}, {x, 1596 - tall}, {x - 14, 1575 - tall}}, true), "#EFC27E");
  });
  p.Floor(1980, "#978AAC");
  return p.canvas;
}

Canvas Office(const Area& area) {
  Paper p(area, "#F3E9E4", "#E3DCE4");
  p.Each(7, -380, 270, [&](float x, int i) {
    const float top = 420 + float(i * 157 % 420);
    p.Box(x, top, 210, 1500 - top, i % 2 ? "#CFCBD8" : "#DAD5DF");
    for (int k = 0; k < 24; ++k)
      if (const float y = top + 40 + float(k / 4) * 110; y < 1420)
        p.Box(x + 20 + float(k % 4) * 46, y, 30, 60, (k * 7 + i) % 5 == 0 ? "#FBE9C6" : "#EFECF2");
  });
  p.Each(5, -400, 460, [&](float x, int) { p.Box(x, 0, 24, 1900, "#FAF7F6"); });
  p.Box(Left, 1500, Far, 24, "#FAF7F6"), p.Box(Left, 1524, Far, 420, "#E9E3E2");
  p.Floor(1940, "#C9C0C4");
  return p.canvas;
}

Canvas Opera(const Area& area) {
  Paper p(area, "#F7EEE2", "#EBDCC9");
  for (int tier = 0; tier < 3; ++tier) {
    const float y = 240 + float(tier) * 520;
    p.Each(6, -390, 320, [&](float x, int) {
      p.Arch(x, y, 270, y + 360, "#D9A9A4"), p.Arch(x + 34, y + 40, 202, y + 360, "#B98A8C");
      p.Cut({{x, y + 90}, {x + 90, y + 110}, {x + 26, y + 350}, {x, y + 350}}, "#E4BDB6"),
          p.Cut({{x + 270, y + 90}, {x + 180, y + 110}, {x + 244, y + 350}, {x + 270, y + 350}}, "#E4BDB6");
    });
    p.Box(Left, y + 350, Far, 110, "#FBF5EA"), p.Box(Left, y + 350, Far, 18, "#DCC091");
    p.Each(12, -320, 160, [&](float x, int) { p.Disc(x, y + 412, 22, "#DCC091"); });
  }
  p.Floor(1960, "#C79A98");
  return p.canvas;
}

Canvas Museum(const Area& area) {
  Paper p(area, "#F1F0EC", "#E0DFD9");
  p.Cut({{-100, 560}, {540, 240}, {1180, 560}}, "#FAF9F6"), p.Box(-140, 560, 1360, 70, "#F7F6F2");
  p.Each(6, -60, 226, [&](float x, int) {
    p.Box(x, 660, 110, 1230, "#FBFAF8"), p.Box(x + 30, 700, 10, 1150, "#E6E4DE"), p.Box(x + 66, 700, 10, 1150, "#E6E4DE");
    p.Box(x - 18, 630, 146, 40, "#FFFFFF"), p.Box(x - 18, 1880, 146, 40, "#FFFFFF");
  });
  for (int i = 0; i < 4; ++i) p.Box(Left, 1920 + float(i) * 70, Far, 70, i % 2 ? "#D3D1C9" : "#DCDAD3");
  p.Floor(2200, "#CBC8BF");
  return p.canvas;
}

}  // namespace

const PlacePainters& Rooms() {
  static const PlacePainters painters = {
      {"candles", Candles}, {"carpet", Carpet}, {"cover", Cover}, {"disco", Disco}, {"gallery", Gallery}, {"library", Library},
      {"museum", Museum}, {"office", Office}, {"opera", Opera}, {"stage", Stage}, {"studio", Studio}, {"teahouse", Teahouse},
      {"window", Window}};
  return painters;
}
