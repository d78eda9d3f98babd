#include "wardrobe/cloth/Drape.h"

#include "wardrobe/figure/Bones.h"
#include "wardrobe/geometry/Neighbours.h"

namespace {

class Draper {
 public:
  Draper(const Mould& mould, const Drape& drape) : mould_(mould), drape_(drape), columns_(std::size_t(drape.columns)) {}

  DrapedCloth Make() {
    Span();
    DrawTaut();
    const std::vector<Vec2> flat = Flattened();
    Fold();
    Measure();
    Weigh();
    const auto beforeEnd = [](const Point& p) { return p.skin.y; };
    Surface whole = cloth_, border = cloth_.Cut(beforeEnd).Cut([](const Point&p) { return -p.skin.x; });
    if (drape_.end > 0) border.Add(End());
    for (std::size_t i = 0; i < flat.size(); ++i) whole.points[i].uv = flat[i];
    Surface inner = whole.Cut(beforeEnd).Cut([](const Point& p) { return p.skin.x; });
    return {Ready(std::move(whole)), Ready(std::move(inner)), Ready(std::move(border)), Nearest(Places()), std::move(margins_)};
  }

 private:
  // Straight lines from edge to edge, as many rows and columns as it shall have, laid onto what is there.
  void Span() {
    std::vector<Path> across;
    for (const Path& line : drape_.through) across.push_back(Even(Curved(line, 8), drape_.columns));
    std::vector<Point> points(std::size_t(drape_.rows) * columns_);
    for (std::size_t column = 0; column < columns_; ++column) {
      Path along;
      for (const Path& line : across) along.push_back(line[column]);
      const Path even = Even(Curved(along, 12), drape_.rows);
      for (std::size_t row = 0; row < even.size(); ++row) {
        Point& point = points[row * columns_ + column];
        point.position = mould_.Lay(even[row], drape_.lift).position;
        point.along = float(row) / float(drape_.rows - 1), point.angle = float(column) / float(columns_ - 1);
      }
    }
    cloth_ = Grid(std::move(points), drape_.rows);
    cloth_.FaceAlong([this](const Point& p) { return mould_.Lay(p.position, drape_.lift).normal; });
  }

  std::vector<Vec3> Places() const {
    std::vector<Vec3> places;
    for (const Point& point : cloth_.points) places.push_back(point.position);
    return places;
  }

  // It spans hollows, and keeps its edges.
  void DrawTaut() {
    const Neighbours neighbours(cloth_.triangles, cloth_.points.size());
    for (int round = 0; round < drape_.smooth; ++round) {
      const std::vector<Vec3> means = neighbours.Means(Places());
      for (std::size_t i = 0; i < means.size(); ++i) {
        Point& point = cloth_.points[i];
        if (point.angle <= 0 || point.angle >= 1 || point.along <= 0 || point.along >= 1) continue;
        point.position = Lerp(point.position, means[i], .6f);
        const auto [least, out] = mould_.Lay(point.position, drape_.lift);
        point.position += out * std::max(0.f, Dot(least - point.position, out));
      }
    }
  }

  float Apart(std::size_t a, std::size_t b) const { return (cloth_.points[a].position - cloth_.points[b].position).Length(); }

  // Spread out on a table, every thread as long as it is on her: what is printed on it isn't drawn out.
  std::vector<Vec2> Flattened() const {
    std::vector<Vec2> flat;
    float length = 0;
    for (std::size_t i = 0; i < cloth_.points.size(); ++i) {
      if (i > 0 && i % columns_ == 0) length += Apart(i + columns_ / 2, i - columns_ / 2);
      flat.push_back({(cloth_.points[i].angle - .5f) * WidthAt(i / columns_), length});
    }
    const Neighbours neighbours(cloth_.triangles, cloth_.points.size());
    for (int round = 0; round < 1200; ++round)
      for (std::size_t k = 0; k < flat.size(); ++k) {
        const std::size_t i = round % 2 == 0 ? k : flat.size() - 1 - k;
        Vec2 move;
        for (const int other : neighbours.Of(int(i))) {
          const Vec2 way = flat[std::size_t(other)] - flat[i];
          move += way * (1 - Apart(i, std::size_t(other)) / (way.Length() + 1e-4f));
        }
        flat[i] += move * (1.5f / float(neighbours.Of(int(i)).size()));
      }
    return flat;
  }

  void Fold() {
    const std::vector<Vec3> normals = cloth_.Normals();
    for (std::size_t i = 0; i < normals.size(); ++i) {
      Point& point = cloth_.points[i];
      const float fold = .5f - .5f * std::cos(point.angle * 2 * Pi * float(drape_.folds));
      point.position += normals[i] * (drape_.depth(point.along) * fold);
    }
  }

  // For the scissors: how far each place is from the border and from the end's, and where on the border it is. Gathered cloth has
  // a narrower one.
  void Measure() {
    float length = 0;
    for (std::size_t row = 1; row < std::size_t(drape_.rows); ++row)
      length += Apart(row * columns_ + columns_ / 2, (row - 1) * columns_ + columns_ / 2);
    for (std::size_t row = 0; row < std::size_t(drape_.rows); ++row) {
      const float width = WidthAt(row), border = std::min(drape_.border, .26f * width);
      for (std::size_t i = row * columns_; i < (row + 1) * columns_; ++i) {
        Point& point = cloth_.points[i];
        const bool isTucked = point.angle < .5f && point.along < drape_.tucked;
        const float toEdge = std::min(point.angle, 1 - point.angle) * width,
                    toEnd = drape_.hasTwoEnds ? std::min(point.along, 1 - point.along) : 1 - point.along;
        margins_.push_back(std::min(toEdge, std::min(point.along, 1 - point.along) * length));
        point.skin = {isTucked ? 1.f : toEdge - border, toEnd * length - drape_.end, width};
        if (border > 0) point.uv = {point.along * length / drape_.border, std::min(1.f, toEdge / border)};
      }
    }
  }

  Surface End() const {
    Surface end = cloth_;
    for (Point& point : end.points) point.uv = Vec2((point.angle - .5f) * point.skin.z, point.skin.y + drape_.end) / drape_.end;
    return end.Cut([](const Point& p) { return -p.skin.y; });
  }

  float WidthAt(std::size_t row) const {
    float width = 0;
    for (std::size_t i = row * columns_ + 1; i < (row + 1) * columns_; ++i) width += Apart(i, i - 1);
    return width;
  }

  // No corner of it goes another way than the next one.
  void Weigh() {
    std::vector<Weights> weights;
    for (const Point& point : cloth_.points) weights.push_back(WithoutArms(mould_.WeightsNear(point.position)));
    const Neighbours neighbours(cloth_.triangles, cloth_.points.size());
    for (int round = 0; round < 12; ++round) weights = neighbours.Means(weights);
    for (std::size_t i = 0; i < weights.size(); ++i) cloth_.points[i].weights = weights[i];
  }

  static Surface Ready(Surface part) {
    for (Point& point : part.points) point.skin = point.position;
    return part;
  }

  const Mould& mould_;
  const Drape& drape_;
  const std::size_t columns_;
  Surface cloth_;
  std::vector<float> margins_;
};

}  // namespace

DrapedCloth Draped(const Mould& mould, const Drape& drape) { return Draper(mould, drape).Make(); }
