#include "wardrobe/studio/OutfitCheck.h"

#include <random>
#include <set>

#include "base/Format.h"
#include "wardrobe/figure/Poser.h"
#include "wardrobe/garments/Trousers.h"
#include "wardrobe/geometry/Parallel.h"
#include "wardrobe/studio/Outfit.h"
#include "wardrobe/studio/Raster.h"

namespace {

// Where cloth is drawn out to more than twice its length, and two centimetres: the corner that was moved farthest, as it is alone.
const Corner* TornCorner(const Triangle& triangle, const Model& worn, const Model& made) {
  const auto at = [&](const Model& model, int i) { return model.corners[std::size_t(triangle[std::size_t(i % 3)])].position; };
  const auto isTorn = [&](int i) {
    return (at(worn, i + 1) - at(worn, i)).Length() > 2 * (at(made, i + 1) - at(made, i)).Length() + .23f;
  };
  if (!isTorn(0) && !isTorn(1) && !isTorn(2)) return nullptr;
  const auto way = [&](int corner) {
    return (worn.corners[std::size_t(corner)].position - made.corners[std::size_t(corner)].position).Length();
  };
  return &made.corners[std::size_t(*std::ranges::max_element(triangle, {}, way))];
}

// What can be seen of one thing from one side: for each pixel how near it is, and which part of the body it belongs to.
class Seen {
 public:
  struct Pixel {
    float near = -1e9f, closed = -1e9f;  // lace is seen, and hides nothing
    char limb = ' ';                     // 'L' and 'R' for arms
    const Corner* torn = nullptr;        // of the cloth as it is alone, where it is drawn out of shape
  };

  explicit Seen(const Parallel& view) : pixels_(std::size_t(view.size * view.size)) {}

  // "made": as it is with nothing over it.
  void Add(const Shown& thing, const Model& made, bool isClosed, const Parallel& view, const std::string& limbs) {
    std::vector<Vec3> seen;
    std::string mine;
    for (std::size_t i = 0; i < thing.positions.size(); ++i) {
      seen.push_back(view.Project(thing.positions[i]));
      const BoneWeight& bones = thing.model->corners[i].bones;
      mine += limbs[std::size_t(bones.bones[std::size_t(std::ranges::max_element(bones.weights) - bones.weights.begin())])];
    }
    for (const Triangle& triangle : thing.model->triangles) {
      const auto [a, b, c] = triangle;
      const Vec3 corners[] = {seen[std::size_t(a)], seen[std::size_t(b)], seen[std::size_t(c)]};
      const Corner* torn = TornCorner(triangle, *thing.model, made);
      if (Cross(corners[1] - corners[0], corners[2] - corners[0]).z <= 0) continue;  // its inside
      EachPixel(corners, view.size, view.size, [&, a = a](int x, int y, Vec3 s) {
        Pixel& pixel = pixels_[std::size_t(y * view.size + x)];
        const float near = corners[0].z * s.x + corners[1].z * s.y + corners[2].z * s.z;
        if (near > pixel.near) pixel.near = near, pixel.limb = mine[std::size_t(a)], pixel.torn = torn;
        if (isClosed) pixel.closed = std::max(pixel.closed, near);
      });
    }
  }
  const Pixel& At(std::size_t i) const { return pixels_[i]; }
  std::size_t Count() const { return pixels_.size(); }

 private:
  std::vector<Pixel> pixels_;
};

class Checker {
 public:
  explicit Checker(const House& house) : house_(house) {
    for (const Rig::Bone& bone : house.rig.Bones()) {
      const bool isArm = std::ranges::any_of(std::array{"UpperArm", "Forearm", "Hand", "Finger"},
                                             [&](const char* part) { return bone.name.find(part) != std::string::npos; });
      limbs_ += isArm ? bone.name.at(6) : ' ';  // "Bip01 L Hand"
    }
    for (const auto& [id, order] : house.tables.orders)
      if (CanMake(order) && order.category != Hair) byCategory_[order.category].push_back(id);
    for (const auto& [id, row] : house.tables.poses) poses_.push_back({id, house.rig.Moves(PoseOf(house.figure, row))});
  }

  std::vector<Fault> Check(int number) const {
    std::minstd_rand random(unsigned(number) * 7919 + 1);
    for (int i = 0; i < 3; ++i) random();
    static const std::vector<int> starts[] = {{}, {Tops, Skirts}, {Coats, Dresses}, {Tops, Skirts, Hosiery, Belts}, {Coats, Tops, Skirts}};
    const Outfit outfit(house_, WithBasics(house_, Chosen(random, starts[std::size_t(number) % std::size(starts)])));
    const auto& [pose, moves] = poses_[random() % poses_.size()];
    std::vector<Fault> faults;
    for (const Vec3 side : {Vec3(0, 0, 1), Vec3(0, 0, -1)}) Look(outfit, outfit.In(moves), side, faults);
    for (Fault& fault : faults) {
      fault.pose = pose;
      for (const Outfit::Worn& worn : outfit.Things()) fault.outfit.push_back(worn.order->id);
    }
    return faults;
  }

 private:
  static constexpr int Dresses = 1, Tops = 2, Skirts = 3, Shoes = 5, Coats = 7, Hair = 17, Hosiery = 29, Scarves = 33, Belts = 50;
  static constexpr float Close = .8f;  // what lies farther apart is not one above the other

  // Things of these kinds first, and then of any.
  std::vector<int> Chosen(std::minstd_rand& random, const std::vector<int>& start) const {
    std::vector<int> categories, outfit;
    for (const auto& [category, products] : byCategory_) categories.push_back(category);
    for (std::size_t i = categories.size(); i > 1; --i) std::swap(categories[i - 1], categories[random() % i]);
    categories.insert(categories.begin(), start.begin(), start.end());
    for (const int category : categories) {
      const std::vector<int>& products = byCategory_.at(category);
      const Order& order = house_.tables.orders.at(products[random() % products.size()]);
      if (std::ranges::all_of(outfit, [&](int other) { return house_.tables.CanWear(order, house_.tables.orders.at(other)); }))
        outfit.push_back(order.id);
      if (outfit.size() == 5) break;
    }
    return outfit;
  }

  void Look(const Outfit& outfit, const std::vector<Shown>& shown, Vec3 side, std::vector<Fault>& faults) const {
    const Parallel view{{0, -.5f, 0}, side, 9.5f, 380};
    const float pixelArea = Square(2 * view.reach / float(view.size)) * 100;
    std::vector<Seen> layers(1 + outfit.Things().size(), Seen(view));
    layers[0].Add(shown[0], outfit.Body(), true, view, limbs_);
    for (std::size_t i = 0; i < outfit.Things().size(); ++i) {
      const auto& [order, made, opaque, sheer] = outfit.Things()[i];
      layers[i + 1].Add(shown[2 * i + 1], made->opaque, true, view, limbs_);
      layers[i + 1].Add(shown[2 * i + 2], made->sheer, order->category == Hosiery, view, limbs_);
    }
    std::map<std::tuple<Fault::Kind, std::size_t, std::size_t>, int> counts;
    for (std::size_t pixel = 0; pixel < layers[0].Count(); ++pixel) {
      std::size_t first = 0;
      for (std::size_t i = 1; i < layers.size(); ++i)
        if (layers[i].At(pixel).near > layers[first].At(pixel).near) first = i;
      const Seen::Pixel& top = layers[first].At(pixel);
      if (top.torn) ++counts[{Fault::Tears, first, DrawnBy(outfit, first, *top.torn)}];
      const float height = view.middle.y + (2 * float(pixel / std::size_t(view.size)) / float(view.size) - 1) * view.reach;
      for (std::size_t outer = layers.size() - 1; outer > first; --outer) {
        const Seen::Pixel& below = layers[outer].At(pixel);
        const bool isNear = below.closed > -1e8f && top.near - below.closed <= Close && top.limb == below.limb;
        if (!isNear || Queue(outfit, outer) == Queue(outfit, first) || MayShow(outfit, first, outer, height)) continue;
        ++counts[{Fault::Pokes, first, outer}];
        break;
      }
    }
    for (const auto& [fault, count] : counts) {
      const auto [kind, inner, outer] = fault;
      faults.push_back({kind, inner == 0 ? nullptr : outfit.Things()[inner - 1].order, outfit.Things()[outer - 1].order,
                        float(count) * pixelArea});
    }
  }

  // The layer that moves this corner of another one farthest.
  std::size_t DrawnBy(const Outfit& outfit, std::size_t layer, const Corner& corner) const {
    float most = -1;
    std::size_t by = layer;
    for (std::size_t outer = layer + 1; outer <= outfit.Things().size(); ++outer) {
      const Vec3 place = FittedInto(outfit.Things()[outer - 1].made->outline, corner, house_.rig);
      if (const float way = (place - corner.position).Length(); way > most) most = way, by = outer;
    }
    return by;
  }

  // Skin and cloth show beside small things, in the opening of a sarong, and feet in open shoes; boots and socks are worn over leggings.
  // Around the neck, hoods, collars and scarves lie as they like, and one sees their far side over her shoulders.
  bool MayShow(const Outfit& outfit, std::size_t inner, std::size_t outer, float height) const {
    const Order& order = *outfit.Things()[outer - 1].order;
    const int category = order.category;
    const Order* below = inner > 0 ? outfit.Things()[inner - 1].order : nullptr;
    if (below && (below->category == Shoes || below->cut == "socks") && IsTight(order.cut)) return true;
    static const std::set<int> small = {6, 21, 22, 24, 25, 26, 34, 72, 73};  // bags, hats, glasses and jewels
    return category == Shoes || order.cut == "sarong" || small.contains(category) ||
           (height > house_.form.bust + 1 && (category == Scarves || (inner > 0 && category == Coats)));
  }
  static int Queue(const Outfit& outfit, std::size_t layer) { return layer == 0 ? -1 : outfit.Things()[layer - 1].order->queue; }

  const House& house_;
  std::string limbs_;  // which one each bone belongs to
  std::map<int, std::vector<int>> byCategory_;
  std::vector<std::pair<int, std::vector<Matrix4>>> poses_;
};

std::string NameOf(const Order* order) { return order ? Format("{0} ({1})", order->name, order->id) : "skin"; }

}  // namespace

float Findings::MeanArea(Fault::Kind kind) const {
  float sum = 0;
  for (const Fault& fault : faults_)
    if (fault.kind == kind) sum += fault.area;
  return sum / float(outfits_);
}

std::string Findings::Report() const {
  return Format("{0} outfits. What shows through, by categories (0 is skin):\n", outfits_) + Report(Fault::Pokes) + "What is torn:\n" +
         Report(Fault::Tears);
}

std::string Findings::Report(Fault::Kind kind) const {
  std::vector<Fault> worst;
  std::ranges::copy_if(faults_, std::back_inserter(worst), [&](const Fault& fault) { return fault.kind == kind; });
  std::ranges::stable_sort(worst, std::greater(), &Fault::area);
  const auto categories = [](const Fault& fault) { return std::pair(fault.inner ? fault.inner->category : 0, fault.outer->category); };
  std::map<std::pair<int, int>, float> kinds;
  for (const Fault& fault : worst) kinds[categories(fault)] += fault.area;
  std::vector<std::pair<float, std::pair<int, int>>> sorted;
  for (const auto& [kind, area] : kinds) sorted.push_back({area, kind});
  std::ranges::sort(sorted, std::greater());
  std::string text = Format("{0} cm2 in each on average, most of it here:\n", int(MeanArea(kind) * 10) / 10.f);
  for (std::size_t i = 0; i < std::min<std::size_t>(12, sorted.size()); ++i)
    text += Format("  {0} cm2: {1} and {2} over it\n", int(sorted[i].first), sorted[i].second.first, sorted[i].second.second);
  text += "The worst ones:\n";
  for (std::size_t i = 0; i < std::min<std::size_t>(25, worst.size()); ++i) {
    const Fault& fault = worst[i];
    std::string outfit;
    for (const int product : fault.outfit) outfit += (outfit.empty() ? "" : "+") + ToText(product);
    text += Format("  {0} cm2: {1} and {2} over it, ", int(fault.area), NameOf(fault.inner), NameOf(fault.outer)) + outfit +
            Format("@{0}\n", fault.pose);
  }
  return text;
}

Findings CheckOutfits(const House& house, int count) {
  const Checker checker(house);
  std::vector<std::vector<Fault>> found{std::size_t(count)};
  InParallel(count, [&](int i) { found[std::size_t(i)] = checker.Check(i); });
  std::vector<Fault> faults;
  for (auto& some : found) std::ranges::move(some, std::back_inserter(faults));
  return Findings(std::move(faults), count);
}
