#include <algorithm>

#include "wardrobe/paint/Paper.h"

namespace {

constexpr float Left = Paper::Left, Far = Paper::Far;

Canvas Cafe(const Area& area) {
  Paper p(area, "#FBF1E4", "#F3DFCB");
  for (const float x : {-410.f, 90.f, 590.f, 1090.f}) p.Box(x, 760, 400, 1300, "#FFFFFF", .45f);
  p.Each(16, -420, 120, [&](float x, int) {
    p.Box(x, 0, 60, 210, "#EAC9B8"), p.Disc(x + 30, 210, 30, "#EAC9B8");
    p.Box(x + 60, 0, 60, 210, "#FFF9F1"), p.Disc(x + 90, 210, 30, "#FFF9F1");
  });
  p.Floor(2060, "#E5CBB4");
  return p.canvas;
}

void Houses(Paper& p, const std::array<const char*, 4>& walls, const char* windows, float low) {
  constexpr float Tops[] = {520, 380, 600, 440};
  p.Each(7, -330, 290, [&](float x, int i) {
    const float top = Tops[i % 4];
    p.Box(x, top, 260, low - top, walls[std::size_t(i % 4)]);
    for (int k = 0; k < 18; ++k)
      if (const float y = top + 50 + float(k / 3) * 230; y + 130 < low) p.Arch(x + 32 + float(k % 3) * 76, y, 44, y + 112, windows);
  });
}

Canvas Boulevard(const Area& area) {
  Paper p(area, "#E6ECF2", "#D3DDE7");
  Houses(p, {"#C9D5E1", "#D8E1EA", "#C2CFDC", "#D2DCE6"}, "#F4F7FA", 2040);
  p.Floor(2040, "#B9C8D6");
  p.Oval(300, 2180, 240, 34, "#DCE6EF"), p.Oval(820, 2270, 200, 28, "#DCE6EF");
  return p.canvas;
}

Canvas Terrace(const Area& area) {
  Paper p(area, "#FCEBDD", "#F5DCD0");
  p.Disc(760, 760, 210, "#FFF8EE");
  p.Hill({{-400, 1600}, {0, 1560}, {270, 1370}, {560, 1500}, {820, 1560}, {1080, 1360}, {1480, 1440}}, "#EBC9B6");
  p.Hill({{-400, 1640}, {0, 1760}, {340, 1640}, {700, 1740}, {1080, 1680}, {1480, 1760}}, "#DDB9A8");
  p.Floor(2050, "#F7E6DA");
  p.Each(24, -400, 80, [&](float x, int) { p.Box(x, 1890, 22, 170, "#FBF1E8"); });
  p.Box(Left, 1870, Far, 30, "#FFF9F3");
  return p.canvas;
}

Canvas Market(const Area& area) {
  Paper p(area, "#F7F3E6", "#EADFC8");
  for (const float x : {-360.f, 240.f, 840.f}) {
    p.Box(x + 30, 700, 16, 1100, "#C9B79A"), p.Box(x + 494, 700, 16, 1100, "#C9B79A");
    p.Each(6, x, 90, [&](float at, int i) {
      const char* colour = i % 2 == 0 ? "#DDE3D0" : "#FFFDF6";
      p.Box(at, 560, 90, 190, colour), p.Disc(at + 45, 750, 45, colour);
    });
    p.Box(x, 1500, 540, 420, "#D9C6A4"), p.Box(x, 1500, 540, 40, "#E8D9BC");
    const char* fruits[] = {"#E3B49A", "#D8C38A", "#BFCBA6"};
    for (int i = 0; i < 18; ++i) p.Disc(x + 50 + float(i % 9) * 55, 1480 - float(i / 9) * 44, 32, fruits[(i * 7 / 3) % 3]);
  }
  p.Floor(1920, "#DCCDB0");
  return p.canvas;
}

Canvas Garden(const Area& area) {
  Paper p(area, "#F2F6EC", "#DFE9D6");
  p.Hill({{-400, 1300}, {100, 1180}, {600, 1290}, {1100, 1170}, {1480, 1260}}, "#CFDDC3");
  p.Each(5, -330, 420, [&](float x, int i) {
    p.Box(x + 60, 1280, 26, 400, "#B9A98F"), p.Disc(x + 73, 1150 - float(i % 2) * 90, 190, i % 2 == 0 ? "#BCCFAE" : "#C6D7B8");
  });
  p.Each(13, -380, 150, [&](float x, int i) { p.Disc(x, 470 + 46 * std::sin(float(i) * 1.57f), 26, "#FFF6DD"); });
  p.Hill({{-400, 1720}, {200, 1660}, {800, 1730}, {1480, 1670}}, "#B4C9A4");
  for (int i = 0; i < 40; ++i) p.Disc(-380 + float(i * 397 % 1840), 1800 + float(i * 173 % 480), 13, i % 3 == 0 ? "#F3DADA" : "#FBF8EE");
  return p.canvas;
}

Canvas Sea(const Area& area) {
  Paper p(area, "#F8F4EA", "#DDE9EC");
  p.Disc(330, 780, 170, "#FCE9CF");
  p.Box(Left, 1240, Far, 900, "#B9D0D8");
  p.Cut({{770, 880}, {770, 1210}, {960, 1210}}, "#FFFFFF"), p.Cut({{750, 950}, {750, 1210}, {620, 1210}}, "#F3E4DA");
  p.Cut({{590, 1225}, {990, 1225}, {930, 1290}, {650, 1290}}, "#C98F86");
  p.Hill({{-400, 1420}, {-100, 1380}, {200, 1430}, {500, 1380}, {800, 1430}, {1100, 1380}, {1480, 1430}}, "#A9C5CF");
  p.Hill({{-400, 1600}, {-50, 1650}, {250, 1600}, {550, 1650}, {850, 1600}, {1150, 1650}, {1480, 1600}}, "#C8DCE0");
  p.Hill({{-400, 1850}, {100, 1800}, {640, 1860}, {1480, 1790}}, "#F0E2CB");
  return p.canvas;
}

Canvas Station(const Area& area) {
  Paper p(area, "#E8EBEE", "#D5DADF");
  p.Each(4, -560, 560, [&](float x, int) { p.Arch(x, 260, 540, 1500, "#F5F6F7"), p.Arch(x + 60, 330, 420, 1500, "#DDE3E8"); });
  p.Disc(270, 560, 112, "#B9A98F"), p.Disc(270, 560, 96, "#FFFDF8");
  p.Box(265, 490, 10, 74, "#6B6470"), p.Box(265, 555, 60, 10, "#6B6470");
  p.Box(Left, 1290, Far, 560, "#B9838A"), p.Box(Left, 1250, Far, 50, "#A3717A");
  p.Each(9, -360, 210, [&](float x, int) { p.Box(x, 1370, 150, 200, "#FBF1DC"); });
  p.Box(Left, 1660, Far, 18, "#E8D3C3");
  p.Floor(1850, "#C4C9CF"), p.Box(Left, 1850, Far, 26, "#F2E3B8");
  return p.canvas;
}

Canvas Snow(const Area& area) {
  Paper p(area, "#EEF2F6", "#DFE7EE");
  p.Hill({{-400, 1200}, {-80, 700}, {180, 1060}, {470, 560}, {800, 1080}, {1080, 760}, {1480, 1240}}, "#CBD7E2", false);
  p.Cut({{470, 560}, {390, 700}, {450, 670}, {500, 720}, {550, 690}}, "#FFFFFF"),
      p.Cut({{-80, 700}, {-150, 810}, {-70, 780}, {0, 810}}, "#FFFFFF");
  p.Hill({{-400, 1400}, {200, 1300}, {800, 1420}, {1480, 1290}}, "#E9EFF4");
  p.Each(9, -330, 215, [&](float x, int i) {
    const float low = 1560 + float(i * 37 % 90), tall = 330 + float(i * 71 % 120);
    for (int k = 0; k < 3; ++k)
      p.Cut({{x, low - tall + float(k) * 90}, {x + 60 + float(k) * 24, low - tall + float(k) * 90 + 170},
             {x - 60 - float(k) * 24, low - tall + float(k) * 90 + 170}},
            i % 2 ? "#AFC2BE" : "#BBCCC7");
  });
  p.Hill({{-400, 1720}, {300, 1660}, {900, 1750}, {1480, 1680}}, "#FAFCFD");
  for (int i = 0; i < 70; ++i) p.Disc(-390 + float(i * 439 % 1850), float(i * 331 % 1650), 8 + float(i % 3) * 3, "#FFFFFF");
  return p.canvas;
}

Canvas Launch(const Area& area) {
  Paper p(area, "#E4E8F2", "#F3E6DC");
  p.Disc(230, 480, 130, "#FBF8F0"), p.Disc(190, 450, 26, "#EAE6DC"), p.Disc(270, 520, 18, "#EAE6DC");
  p.Box(905, 560, 40, 1400, "#C9CEDA"), p.Each(9, 620, 140, [&](float y, int) { p.Box(760, y, 150, 14, "#C9CEDA"); });
  p.Cut(Joined(Curve({{580, 1800}, {580, 900}, {680, 520}, {780, 900}, {780, 1800}}), {}), "#FDFCFA");
  p.Disc(680, 900, 46, "#B9C6DA"), p.Cut({{580, 1500}, {500, 1800}, {580, 1800}}, "#CF8F98"),
      p.Cut({{780, 1500}, {860, 1800}, {780, 1800}}, "#CF8F98");
  p.Box(620, 1800, 120, 60, "#8E93A3");
  for (const auto& [x, y, r] : {std::array{-240.f, 1900.f, 170.f},
                                {20, 1950, 150}, {300, 1920, 180}, {600, 1970, 170}, {860, 1930, 190}, {1180, 1960, 180},
                                {1420, 1910, 150}})
    p.Disc(x, y, r, "#FFFFFF", .9f);
  p.Floor(2010, "#E4D9D2");
  return p.canvas;
}

Canvas Night(const Area& area) {
  Paper p(area, "#D3D6E6", "#E6D9E2");
  p.Disc(250, 520, 120, "#FBF6EA");
  for (int i = 0; i < 30; ++i) p.Disc(-390 + float(i * 467 % 1850), 60 + float(i * 211 % 700), 5, "#FFFFFF");
  Houses(p, {"#A9AEC8", "#B7BAD1", "#A1A5C1", "#B1B4CC"}, "#F7E7C4", 2040);
  p.Floor(2040, "#9398B5");
  return p.canvas;
}

Canvas Greenhouse(const Area& area) {
  Paper p(area, "#F1F6EF", "#E1ECE0");
  p.Each(5, -420, 400, [&](float x, int) {
    p.Arch(x, 200, 370, 1900, "#FBFDFA"), p.Arch(x + 24, 226, 322, 1900, "#E4EEE6"), p.Box(x + 178, 200, 14, 1700, "#FBFDFA");
  });
  p.Box(Left, 1000, Far, 16, "#FBFDFA");
  p.Each(12, -380, 160, [&](float x, int i) {
    for (int k = -2; k <= 2; ++k) {
      const Vec2 root(x, 1900), tip(x + float(k) * 95, 1560 - float(i * 83 % 170) + std::abs(float(k)) * 70);
      p.Cut(Stroke(Curve({root, (root + tip) / 2 + Vec2(float(k) * 6, -30), tip}), [](float t) { return 5 + 34 * std::sin(t * 3); }),
            (i + k) % 2 ? "#A9C3A2" : "#B9CFB0");
    }
  });
  p.Floor(1900, "#D9CDB8");
  return p.canvas;
}

Canvas Beach(const Area& area) {
  Paper p(area, "#FBF2E2", "#F6E3CB");
  p.Box(Left, 900, Far, 420, "#BFD9DC"), p.Box(Left, 900, Far, 14, "#E6F0EF");
  p.Hill({{-400, 1300}, {0, 1250}, {400, 1310}, {800, 1250}, {1200, 1310}, {1480, 1270}}, "#F3DFBE");
  p.Box(858, 820, 14, 900, "#D8C2A0");
  for (int i = 0; i < 6; ++i) {
    Shape slice = {{865, 800}};
    for (int k = 0; k <= 6; ++k) {
      const float turn = Pi + (float(i) + float(k) / 6) * Pi / 6;
      slice.push_back(Vec2(865, 1000) + Vec2(std::cos(turn) * 330, std::sin(turn) * 200));
    }
    p.Cut(slice, i % 2 ? "#FFFBF2" : "#E3AFA2");
  }
  p.Oval(250, 1850, 260, 40, "#E9CFA6"), p.Oval(860, 2080, 300, 46, "#E9CFA6");
  return p.canvas;
}

}  // namespace

const PlacePainters& Outside() {
  static const PlacePainters painters = {
      {"beach", Beach}, {"boulevard", Boulevard}, {"cafe", Cafe}, {"garden", Garden}, {"greenhouse", Greenhouse}, {"launch", Launch},
      {"market", Market}, {"night", Night}, {"sea", Sea}, {"snow", Snow}, {"station", Station}, {"terrace", Terrace}};
  return painters;
}

std::vector<std::string> PlaceNames() {
  std::vector<std::string> names;
  for (const PlacePainters* painters : {&Rooms(), &Outside()})
    for (const auto& [name, painter] : *painters) names.push_back(name);
  std::ranges::sort(names);
  return names;
}

Canvas PaintPlace(const std::string& name, const Area& area) {
  for (const PlacePainters* painters : {&Rooms(), &Outside()})
    if (const auto painter = painters->find(name); painter != painters->end()) return painter->second(area);
  return Rooms().at("studio")(area);
}
