#include "wardrobe/paint/Places.h"

#include <map>

#include "wardrobe/Order.h"
#include "wardrobe/geometry/Point.h"

namespace {

constexpr float Left = -400, Right = 1480, Low = 2340, Far = Right - Left;

// Paper and scissors. Places are measured from the upper left corner of the screen.
class Paper {
 public:
  Paper(const Area& area, const char* top, const char* bottom) : canvas(area, ColourOf(top), ColourOf(bottom)) {}

  void Cut(const Shape& shape, const char* colour, float opacity = 1) {
    Shape turned;
    for (const Vec2 p : shape) turned.push_back({p.x, PlaceSize.y - p.y});
    canvas.Lay(turned, ColourOf(colour).WithAlpha(opacity));
  }
  void Box(float x, float y, float width, float height, const char* colour, float opacity = 1) {
    Cut(::Box({x, y}, {width, height}), colour, opacity);
  }
  void Disc(float x, float y, float radius, const char* colour, float opacity = 1) {
    Cut(Ellipse({x, y}, {radius, radius}), colour, opacity);
  }
  void Oval(float x, float y, float width, float height, const char* colour, float opacity = 1) {
    Cut(Ellipse({x, y}, {width, height}), colour, opacity);
  }
  void Arch(float x, float y, float width, float low, const char* colour, float opacity = 1) {
    Shape shape = ::Arch({}, {width, low - y});
    for (Vec2& p : shape) p = {x + p.x, low - p.y};
    Cut(shape, colour, opacity);
  }
  void Floor(float y, const char* colour) { Box(Left, y, Far, Low - y, colour); }
  // A ridge from left to right, and all below it.
  void Hill(Shape ridge, const char* colour, bool isRound = true) {
    ridge = isRound ? Curve(ridge) : ridge;
    Cut(Joined(ridge, {{Right, Low}, {Left, Low}}), colour);
  }
  void Each(int count, float from, float step, const auto& draw) {
    for (int i = 0; i < count; ++i) draw(from + float(i) * step, i);
  }

  Canvas canvas;
};

using Painter = Canvas (*)(const Area& area);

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

Canvas Carpet(const Area& area) {
  Paper p(area, "#F3EEF6", "#E2D8EA");
  p.Each(7, -510, 270, [&](float x, int) { p.Arch(x + 270, 315, 210, 1730, "#FBF9FD"); });
  p.Floor(1730, "#D6C9E0");
  p.Cut({{330, 1730}, {750, 1730}, {1010, 2340}, {70, 2340}}, "#CF8F98");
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

Canvas Window(const Area& area) {
  Paper p(area, "#EDE7F4", "#DED4EA");
  p.Arch(110, 260, 860, 1760, "#FBF9FD");
  p.Cut(Joined(Curve({{110, 1180}, {400, 1030}, {700, 1160}, {970, 1100}}), {{970, 1760}, {110, 1760}}), "#CFC2E0");
  p.Box(530, 260, 20, 1500, "#DED4EA"), p.Box(110, 980, 860, 20, "#DED4EA");
  p.Box(70, 1760, 940, 44, "#F4EFF9");
  p.Floor(2060, "#CDBFDD");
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

const std::map<std::string, Painter>& Painters() {
  static const std::map<std::string, Painter> painters = {
      {"beach", Beach}, {"boulevard", Boulevard}, {"cafe", Cafe}, {"candles", Candles}, {"carpet", Carpet}, {"cover", Cover},
      {"disco", Disco}, {"gallery", Gallery}, {"garden", Garden}, {"greenhouse", Greenhouse}, {"launch", Launch}, {"library", Library},
      {"market", Market}, {"museum", Museum}, {"night", Night}, {"office", Office}, {"opera", Opera}, {"sea", Sea}, {"snow", Snow},
      {"stage", Stage}, {"station", Station}, {"studio", Studio}, {"teahouse", Teahouse}, {"terrace", Terrace}, {"window", Window}};
  return painters;
}

}  // namespace

std::vector<std::string> PlaceNames() {
  std::vector<std::string> names;
  for (const auto& [name, painter] : Painters()) names.push_back(name);
  return names;
}

Canvas PaintPlace(const std::string& name, const Area& area) {
  const auto painter = Painters().find(name);
  return (painter == Painters().end() ? Studio : painter->second)(area);
}
