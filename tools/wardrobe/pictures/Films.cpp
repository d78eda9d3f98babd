#include "base/Format.h"
#include "base/io/WholeFile.h"
#include "wardrobe/paint/Places.h"
#include "wardrobe/pictures/PictureTask.h"
#include "wardrobe/pictures/Scenery.h"
#include "wardrobe/pictures/Thumbnail.h"

// The three short films of the tutorial: JPEG pictures one after the other, without words.

namespace {

constexpr int Width = 360, Height = 540, Frames = 96;  // four seconds
const Area Screen{Width, Height, {}, {Width, Height}};

constexpr Color White{1, 1, 1}, Ink{.169f, .133f, .188f}, Rose{.78f, .216f, .373f}, Gold{.788f, .627f, .388f}, Green{.18f, .451f, .4f}, Sand{.969f, .945f, .925f};

float Between(float t, float from, float to) { return SmoothStep(t, from, to); }

Shape Card(Vec2 corner, Vec2 size, float round) {
  Shape shape;
  for (int i = 0; i < 4; ++i) {
    const Vec2 middle(i == 0 || i == 3 ? corner.x + size.x - round : corner.x + round, i < 2 ? corner.y + size.y - round : corner.y + round);
    for (int k = 0; k <= 8; ++k)
      shape.push_back(middle + Vec2(std::cos(float(i * 8 + k) * Pi / 16), std::sin(float(i * 8 + k) * Pi / 16)) * round);
  }
  return shape;
}

Picture Place(const std::string& name) { return PaintPlace(name, {Width, Height, {-180, 180}, {1440, 2160}}).Painted(); }

Picture Person(const House& house, const Look& look, Vec2 soles, float tall) {
  Canvas canvas(Screen);
  AddPerson(canvas, house, look, soles, tall);
  return canvas.Painted();
}

Picture Small(const Picture& picture, int size) { return Scaled(Scaled(picture, ThumbnailSize / 2, ThumbnailSize / 2), size, size); }

using Film = std::function<Canvas(float t)>;

// Numbers of the tables: what the films show.
constexpr int PrizeDress = 1, Dress = 11, Shoes = 190, Hair = 320, FittingRoomHair = 509, Complexion = 394, Lipstick = 349;
constexpr int HandOnHip = 409, HatTip = 418, Smile = 430, Resting = 511;

constexpr float Step = .22f;  // of the film for each piece that she puts on

// The brief, a line for each thing that is asked for; a green disc with a tick grows beside those that she wears.
void LayBrief(Canvas& canvas, const std::vector<Picture>& things, float t) {
  canvas.Lay(Card({14, 268}, {116, 222}, 16), White);
  for (std::size_t i = 0; i < things.size(); ++i) {
    const float y = 422 - 68 * float(i), done = Between(t, Step * float(i + 1), Step * float(i + 1) + .06f);
    canvas.Lay(Card({22, y}, {60, 60}, 12), Sand);
    canvas.Lay(things[i], 26, int(y) + 4);
    canvas.Lay(Ellipse({106, y + 30}, {13, 13}), {.85f, .81f, .84f});
    canvas.Lay(Ellipse({106, y + 30}, {10.5f, 10.5f}), White);
    canvas.Lay(Ellipse({106, y + 30}, Vec2(14, 14) * done), Green);
    if (done > .5f) canvas.Lay(Mask(Screen, {Stroke(Shape{{100, y + 30}, {104.5f, y + 25}, {112.5f, y + 35}}, 1.6f)}), White);
  }
}

// She is dressed piece by piece, and each piece ticks a line of the brief.
Film Dressing(const House& house) {
  const Picture place = Place("studio");
  std::vector<Picture> steps, things;
  std::vector<int> wears = {Complexion, Lipstick, FittingRoomHair};
  steps.push_back(Person(house, {wears, HandOnHip, Resting}, {232, 34}, 440));
  for (const int piece : {Dress, Shoes, Hair}) {
    if (piece == Hair) std::erase(wears, FittingRoomHair);
    wears.push_back(piece);
    steps.push_back(Person(house, {wears, HandOnHip, piece == Hair ? Smile : Resting}, {232, 34}, 440));
    things.push_back(Small(ThumbnailOf(house, house.tables.orders.at(piece)), 52));
  }
  return [=](float t) {
    Canvas canvas(Screen);
    canvas.Lay(place, 0, 0);
    for (std::size_t i = 0; i < steps.size(); ++i) {
      const float in = i == 0 ? 1 : Between(t, Step * float(i), Step * float(i) + .05f);
      const float out = i + 1 == steps.size() ? 0 : Between(t, Step * float(i + 1) + .03f, Step * float(i + 1) + .08f);
      if (in > 0 && out < 1) canvas.Lay(steps[i], 0, 0, in * (1 - out));
    }
    LayBrief(canvas, things, t);
    return canvas;
  };
}

// Four corners that close in on her.
void LayViewfinder(Canvas& canvas, float t) {
  const float inset = 14 + 30 * Between(t, .05f, .3f);
  for (const Vec2 side : {Vec2(0, 0), {1, 0}, {0, 1}, {1, 1}}) {
    const Vec2 corner(side.x == 0 ? inset : Width - inset, side.y == 0 ? inset : Height - inset), in(side.x == 0 ? 34 : -34, side.y == 0 ? 34 : -34);
    canvas.Lay(Mask(Screen, {Stroke(Shape{corner + Vec2(in.x, 0), corner, corner + Vec2(0, in.y)}, 2.6f)}), White);
  }
}

// The photo shrinks to a print with a white rim.
void LayPrint(Canvas& canvas, const Picture& photo, float taken) {
  const int width = int(Lerp(float(Width), 224, taken)), height = width * 3 / 2, left = (Width - width) / 2, low = int(Lerp(0, 150, taken));
  canvas.Lay(Mask(Screen, {Box({float(left) - 8, float(low) - 16}, {float(width) + 22, float(height) + 26})}, 9), Ink, .2f);
  canvas.Lay(Box({float(left) - 9, float(low) - 9}, {float(width) + 18, float(height) + 18}), White);
  canvas.Lay(Scaled(photo, width, height), left, low);
}

void LayStars(Canvas& canvas, float t) {
  for (int i = 0; i < 5; ++i) {
    const Vec2 at(180 + 52 * float(i - 2), 82);
    canvas.Lay(Star(at, 22), {.91f, .87f, .83f});
    if (const float on = Between(t, .62f + .05f * float(i), .68f + .05f * float(i)); on > 0)
      canvas.Lay(Star(at, 22 * on + 4 * std::sin(on * Pi)), Gold);
  }
}

// She is photographed, and the photo gets its stars.
Film Photo(const House& house) {
  Canvas whole(Screen);
  whole.Lay(Place("terrace"), 0, 0);
  whole.Lay(Person(house, {{Dress, Shoes, Hair, Complexion, Lipstick}, HatTip, Smile}, {180, 40}, 440), 0, 0);
  const Picture photo = whole.Painted(), desk = Place("studio");
  return [=](float t) {
    Canvas canvas(Screen);
    const float taken = Between(t, .36f, .56f);
    if (taken == 0) {
      canvas.Lay(photo, 0, 0);
      LayViewfinder(canvas, t);
    } else {
      canvas.Lay(desk, 0, 0);
      LayPrint(canvas, photo, taken);
      LayStars(canvas, t);
    }
    const float flash = Between(t, .31f, .34f) * (1 - Between(t, .37f, .47f));
    canvas.Lay(Box({}, {Width, Height}), White.WithAlpha(flash));
    return canvas;
  };
}

void LaySnippets(Canvas& canvas, float t, float out) {
  constexpr Color colours[] = {Rose, Gold, Green, {.424f, .29f, .714f}};
  for (int i = 0; i < 36; ++i) {
    const float turn = float(i) * 2.4f, far = (90 + float(i * 53 % 150)) * std::sqrt(out), fall = 260 * Square(std::max(0.f, t - .45f));
    const Vec2 place = Vec2(180, 300) + Vec2(std::cos(turn), std::sin(turn)) * far - Vec2(0, fall);
    canvas.Lay(Ellipse(place, {5, 2.6f}, turn + t * 9), colours[i % 4].WithAlpha(out * .8f));
  }
}

// The envelope opens, and a dress comes out of it.
Film Prize(const House& house) {
  const Picture place = Place("cover"), prize = ThumbnailOf(house, house.tables.orders.at(PrizeDress));
  return [=](float t) {
    Canvas canvas(Screen);
    canvas.Lay(place, 0, 0);
    const float open = Between(t, .2f, .36f), out = Between(t, .36f, .6f);
    if (out > 0) LaySnippets(canvas, t, out);
    const Vec2 corner(54, 90 - 30 * out), size(252, 168);
    const float top = corner.y + size.y;
    canvas.Lay(Mask(Screen, {Box(corner - Vec2(-4, 10), size)}, 10), Ink, .18f);
    canvas.Lay(Box(corner, size), {.79f, .55f, .6f});
    const Shape flap = {{corner.x, top}, {corner.x + size.x, top}, {180, top + 104 * (2 * open - 1)}};
    if (open > .5f) canvas.Lay(flap, {.85f, .62f, .66f});
    if (out > 0) {
      const float low = Lerp(corner.y + 8, top - 96, out);
      canvas.Lay(Card({74, low}, {212, 250}, 12), White);
      canvas.Lay(Small(prize, 200), 80, int(low) + 40);
    }
    canvas.Lay(Shape{corner, {corner.x, top}, {180, corner.y + 66}, {corner.x + size.x, top}, {corner.x + size.x, corner.y}}, {.93f, .76f, .78f});
    canvas.Lay(Shape{corner, {180, corner.y + 92}, {corner.x + size.x, corner.y}}, {.96f, .83f, .84f});
    if (open <= .5f) canvas.Lay(flap, {.9f, .7f, .73f});
    if (const float seal = 1 - Between(t, .14f, .22f); seal > 0)
      canvas.Lay(Ellipse({180, top - 98}, Vec2(24, 24) * seal), Gold), canvas.Lay(Heart({180, top - 98}, 11 * seal), White);
    return canvas;
  };
}

void AddFilms(Worklist& list, const Tables& tables) {
  const std::string clothes = tables.orders.at(PrizeDress).words + tables.orders.at(Dress).words + tables.orders.at(Shoes).words;
  const std::array films = {Dressing, Photo, Prize};
  for (std::size_t i = 0; i < films.size(); ++i)
    list.push_back({Format("Images/2x/Others/Tutorialv{0}.m4v", i + 1), clothes, [make = films[i]](const House& house, const std::filesystem::path& file) {
                      const Film film = make(house);
                      std::string data;
                      for (int frame = 0; frame < Frames; ++frame) {
                        const Bytes picture = EncodeJpeg(film(float(frame) / Frames).Painted(), 80);
                        data.append(picture.begin(), picture.end());
                      }
                      WriteWholeFile(file, data);
                    }});
}

const Adds films(AddFilms);

}  // namespace
