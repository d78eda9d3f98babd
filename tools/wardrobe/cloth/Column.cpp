#include <numeric>

#include "wardrobe/cloth/Cutting.h"
#include "wardrobe/cloth/Prints.h"

namespace {

class ColumnMaker {
 public:
  ColumnMaker(const DressForm& form, float top, const Hem& hem, const ColumnCut& cut)
      : form_(form), top_(top), hem_(hem), cut_(cut), width_(std::size_t(cut.columns) + 1), height_(std::size_t(cut.rows)) {
    if (cut.follow) ring_.emplace(form, *cut.follow, top);
    taut_ = form.Hanging(cut.ease, cut.slope.value_or(99), std::min(top, form.bust + .2f));
  }

  Surface Make() {
    std::vector<Point> points;
    std::vector<float> radii;
    for (std::size_t row = 0; row < height_; ++row)
      for (std::size_t column = 0; column < width_; ++column) {
        Point& point = points.emplace_back();
        point.along = float(row) / float(height_ - 1);
        point.angle = -Pi + 2 * Pi * float(column) / float(width_ - 1);
        point.position.y = top_ + (hem_(point.angle) - top_) * point.along;
        radii.push_back(Radius(point));
        if (!cut_.isPleated) point.position.y += .3f * Fold(point) * point.along;  // what swings out ends higher
        Place(point, radii.back());
      }
    LayPicture(points, radii);
    SetWeights(points, radii);
    Surface cloth = Grid(std::move(points), cut_.rows);
    cloth.FaceAlong([](const Point& p) { return Vec3(std::sin(p.angle), 0, std::cos(p.angle)); });
    return cloth;
  }

 private:
  float Radius(const Point& p) const {
    const float y = p.position.y;
    float r = form_.At(taut_, p.angle, y);
    const float fall = top_ - y, edge = ring_ ? ring_->Radius(p.angle) + .006f : form_.At(taut_, p.angle, top_);
    if (ring_) {  // begin exactly where a fitted piece ends, and in its direction
      const float onward = edge + std::clamp(ring_->Widening(p.angle), -.1f, .6f) * fall;
      r = Lerp(onward, std::max(r, edge - .25f * fall), SmoothStep(fall, 0, .9f));
    }
    if (cut_.flare > 0) {
      if (cut_.slope) r = std::max(r, edge);
      r += cut_.flare * std::pow(std::clamp((p.along - cut_.flareFrom) / (1 - cut_.flareFrom), 0.f, 1.f), cut_.power);
    }
    if (cut_.profile) r = std::max(r, cut_.profile(y));
    return r + Fold(p);
  }

  float Fold(const Point& p) const {
    if (cut_.folds == 0) return 0;
    const float wave = p.angle * float(cut_.folds) + cut_.phase;
    const float depth = cut_.depth * std::pow(std::clamp((p.along - cut_.start) / (1 - cut_.start), 0.f, 1.f), .8f);
    const float slow = p.angle * float(cut_.folds / 2) + cut_.phase / 2;  // whole waves, or it wouldn't close at the back
    if (!cut_.isPleated) return depth * (std::cos(wave) + .35f * std::cos(slow + 1.3f + 2 * std::sin(p.angle)));
    const float turn = wave / (2 * Pi), s = turn - std::floor(turn);
    return depth * (s < .82f ? s / .82f : (1 - s) / .18f);
  }

  void Place(Point& p, float r) const {
    const float y = p.position.y;
    p.position = {std::sin(p.angle) * r, y, std::cos(p.angle) * r + form_.Centre(y)};
    if (cut_.train <= 0) return;
    p.position.z -= SmoothStep(-std::cos(p.angle), -.1f, 1) * Square(std::clamp((p.along - .62f) / .38f, 0.f, 1.f)) * cut_.train;
    p.position.y = std::max(y, form_.floor + .03f);
  }

  // As broad as the middle of a wide skirt, as long as its slope: blossoms don't become bands.
  void LayPicture(std::vector<Point>& points, const std::vector<float>& radii) const {
    std::vector<float> around(height_), fall(height_);
    for (std::size_t i = 0; i < points.size(); ++i) {
      around[i / width_] += radii[i] / float(width_);
      fall[i / width_] += points[i].position.y / float(width_);
    }
    const float mean = std::accumulate(around.begin(), around.end(), 0.f) / float(height_),
                broad = mean > 1.7f ? mean : TrunkCloth / (2 * Pi);
    float length = 0;
    for (std::size_t row = 0; row < height_; ++row) {
      if (row > 0) length += std::hypot(around[row] - around[row - 1], fall[row] - fall[row - 1]);
      for (std::size_t i = row * width_; i < (row + 1) * width_; ++i)
        points[i].uv = {points[i].angle * broad, points[i].position.y - (length - (fall[0] - fall[row]))};
    }
  }

  using Rows = std::vector<std::vector<Weights>>;

  void SetWeights(std::vector<Point>& points, const std::vector<float>& radii) const {
    Rows weights(height_, std::vector<Weights>(width_));
    for (std::size_t i = 0; i < points.size(); ++i)
      weights[i / width_][i % width_] = form_.WeightsAround(points[i].angle, points[i].position.y);
    const Weights upright = OnlyBone("Upright");
    for (std::size_t row = 0; row < height_; ++row) {
      const std::vector<Weights> soft = Around(Around(Around(weights[row])));
      for (std::size_t column = 0; column < width_; ++column) {
        const Point& p = points[row * width_ + column];
        const float low = SmoothStep(form_.hip.y - p.position.y, -.3f, 1.2f);  // between the legs cloth belongs to both, or it tears
        const float wide = std::clamp((radii[row * width_ + column] - form_.Radius(p.angle, p.position.y, cut_.ease)) / 1.3f, 0.f, .9f);
        Weights& own = weights[row][column];
        own = ((own * (1 - low)).Add(soft[column], low) * (1 - wide)).Add(upright, wide);  // wide skirts hang from the waist
      }
    }
    for (std::size_t i = 0; i < points.size(); ++i) {
      Weights& own = points[i].weights;
      own = Down(weights, i / width_, i % width_);
      if (!ring_) continue;
      const float free = SmoothStep(top_ - points[i].position.y, .05f, 1.1f);  // the seam stays closed in every pose
      own = (own * free).Add(ring_->WeightsAt(points[i].angle), 1 - free);
    }
  }

  std::vector<Weights> Around(const std::vector<Weights>& row) const {
    const std::size_t count = width_ - 1, reach = std::max<std::size_t>(1, count / 18);
    std::vector<Weights> soft(width_);
    for (std::size_t i = 0; i < count; ++i)
      for (std::size_t k = 0; k <= 2 * reach; ++k) soft[i].Add(row[(i + k + count - reach) % count], 1 / float(2 * reach + 1));
    soft.back() = soft.front();
    return soft;
  }

  Weights Down(const Rows& rows, std::size_t row, std::size_t column) const {
    Weights soft;
    for (int k = -4; k <= 4; ++k) soft.Add(rows[std::size_t(std::clamp(int(row) + k, 0, int(height_) - 1))][column], 1 / 9.f);
    return soft;
  }

  const DressForm& form_;
  float top_;
  const Hem& hem_;
  const ColumnCut& cut_;
  std::size_t width_, height_;
  std::optional<Ring> ring_;
  DressForm::Hull taut_;
};

}  // namespace

Surface Column(const DressForm& form, float top, const Hem& hem, const ColumnCut& cut) { return ColumnMaker(form, top, hem, cut).Make(); }

std::vector<Vec3> NormalsBelow(const Ring& seam, float top, const Surface& column) {
  constexpr float Lasts = 2.2f;  // a sudden turn would be a line below her seat
  std::vector<Vec3> normals = column.Normals();
  for (std::size_t i = 0; i < normals.size(); ++i) {
    const Point& point = column.points[i];
    Vec3& normal = normals[i];
    const float flat = std::hypot(normal.x, normal.z);
    normal.y = Lerp(seam.Widening(point.angle) * flat, normal.y, SmoothStep(top - point.position.y, 0, Lasts));
    normal = Unit(normal);
  }
  return normals;
}
