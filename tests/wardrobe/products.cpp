#include <gtest/gtest.h>

#include "wardrobe/figure/Poser.h"
#include "wardrobe/packages/Package.h"
#include "wardrobe/pictures/Scenery.h"
#include "wardrobe/pictures/Thumbnail.h"
#include "wardrobe/studio/Outfit.h"

namespace {

// One of each kind: a gown of ruffles, a coat, heels, hair, what is carried, hung and pinned, what is wrapped, and what has many colours.
constexpr int Samples[] = {4, 153, 187, 331, 232, 247, 255, 290, 312, 500, 573, 582, 821};

struct Made {
  Package package;
  std::vector<std::uint8_t> thumbnail;
  std::size_t triangles = 0, most = 0;
};

std::vector<Made> MakeSamples() {
  const House house("../content");
  std::vector<Made> all(std::size(Samples));
  InParallel(int(all.size()), [&](int i) {
    const Order& order = house.tables.orders.at(Samples[i]);
    const Wearable& worn = house.Worn(order.id);
    all[std::size_t(i)] = {WornPackage(house.rig, worn, order), ThumbnailOf(house, order).pixels, worn.Triangles(),
                           House::MostTriangles(order)};
  });
  return all;
}

TEST(Products, ComeOutTheSameEachTimeAndSmallEnough) {
  const std::vector<Made> first = MakeSamples(), second = MakeSamples();
  for (std::size_t i = 0; i < first.size(); ++i) {
    SCOPED_TRACE(Samples[i]);
    EXPECT_LE(first[i].triangles, first[i].most);
    EXPECT_EQ(first[i].thumbnail, second[i].thumbnail);
    ASSERT_EQ(first[i].package.size(), second[i].package.size());
    for (std::size_t entry = 0; entry < first[i].package.size(); ++entry)
      EXPECT_EQ(first[i].package[entry].data, second[i].package[entry].data);
  }
}

TEST(Thumbnails, ShowBothPartsOfABikiniCloseTogether) {
  constexpr int Bikini = 176;
  const House house("../content");
  const Picture picture = ThumbnailOf(house, house.tables.orders.at(Bikini));
  int empty = 0;  // rows
  for (int y = 0; y < picture.height; ++y) {
    int x = 0;
    while (x < picture.width && picture.At(x, y)[3] == 0) ++x;
    empty += x == picture.width;
  }
  EXPECT_LT(empty, picture.height / 4);
}

TEST(Gloves, HaveRoomForAllFingers) {
  constexpr int LeatherGloves = 298;
  const House house("../content");
  const Garment gloves = MakeGarment(house.form, house.tables.orders.at(LeatherGloves));
  std::vector<Vec3> cloth;
  for (const Point& point : gloves.pieces[0].surface.points) cloth.push_back(point.position);
  const Nearest near(cloth);
  const std::vector<Vec3> skin = house.figure.Skin();
  for (const char* tip : {"Bip01 L Finger01", "Bip01 R Finger01", "Bip01 L Finger12", "Bip01 R Finger42"}) {
    SCOPED_TRACE(tip);
    for (std::size_t i = 0; i < skin.size(); ++i) {
      if (house.data.weights[i].of[std::size_t(BoneNumber(tip))] < .9f) continue;
      ASSERT_GT(gloves.covers(skin[i]), 0);
      ASSERT_LT(near.To(skin[i]).distance, .15f);
    }
  }
}

TEST(Gloves, KeepTheirThumbsBesideACoat) {
  constexpr int LeatherGloves = 298, Puffer = 162;
  const House house("../content");
  const Outfit outfit(house, {LeatherGloves, Puffer});
  for (const auto& [order, made, opaque, sheer] : outfit.Things())
    for (std::size_t i = 0; order->id == LeatherGloves && i < opaque.corners.size(); ++i)
      ASSERT_LT((opaque.corners[i].position - made->opaque.corners[i].position).Length(), 1);
}

TEST(Clothes, StayWholeBesideOthers) {
  constexpr int Boots = 205, Leggings = 133, CircleSkirt = 996, OperaGloves = 297;
  const House house("../content");
  for (const auto& [whole, other] : {std::pair(Boots, Leggings), std::pair(CircleSkirt, OperaGloves)}) {
    SCOPED_TRACE(whole);
    const Outfit outfit(house, {whole, other});
    const auto worn = std::ranges::find(outfit.Things(), whole, [](const Outfit::Worn& one) { return one.order->id; });
    EXPECT_EQ(worn->opaque.triangles.size(), worn->made->opaque.triangles.size());
  }
}

const Model& ModelOf(const Outfit& outfit, int product) {
  return std::ranges::find(outfit.Things(), product, [](const Outfit::Worn& one) { return one.order->id; })->opaque;
}

TEST(Hijabs, HideAllHair) {
  constexpr int Hijab = 583, Afro = 325, Braids = 327, Pixie = 331, LongWithFringe = 337, Ponytail = 344;
  const House house("../content");
  for (const int hair : {Afro, Braids, Pixie, LongWithFringe, Ponytail}) {
    SCOPED_TRACE(hair);
    const Outfit outfit(house, {Hijab, hair});
    const auto worn = std::ranges::find(outfit.Things(), hair, [](const Outfit::Worn& one) { return one.order->id; });
    EXPECT_EQ(worn->opaque.triangles.size() + worn->sheer.triangles.size(), 0u);
  }
}

bool Pierces(Vec3 from, Vec3 to, Vec3 a, Vec3 b, Vec3 c) {
  const auto side = [](Vec3 p, Vec3 q, Vec3 r, Vec3 of) { return Dot(Cross(q - p, r - p), of - p) > 0; };
  return side(a, b, c, from) != side(a, b, c, to) && side(from, to, a, b) == side(from, to, b, c) &&
         side(from, to, b, c) == side(from, to, c, a);
}

TEST(Afros, SwallowNothingThatIsWornInThem) {
  constexpr int Afro = 325, Peony = 289, Hairpin = 295, Tiara = 296, Wreath = 481, Veil = 657;
  const House house("../content");
  const Vec3 betweenEars(0, house.form.neck + 1.4f, .5f);
  for (const int thing : {Peony, Hairpin, Tiara, Wreath, Veil}) {
    const Outfit outfit(house, {Afro, thing});
    const Model &hair = ModelOf(outfit, Afro), &worn = ModelOf(outfit, thing);
    const auto at = [&](int corner) { return hair.corners[std::size_t(corner)].position; };
    const auto isHidden = [&](const Corner& corner) {
      const Vec3 outside = corner.position * 3 - betweenEars * 2;
      return std::ranges::any_of(hair.triangles, [&](const Triangle& t) {
        return Pierces(corner.position, outside, at(t[0]), at(t[1]), at(t[2]));
      });
    };
    EXPECT_LT(std::ranges::count_if(worn.corners, isHidden), std::ssize(worn.corners) / 4) << thing;
  }
}

TEST(Headscarves, HaveNoHairBelowThemButPlaits) {
  constexpr int Scarf = 584, Bob = 318, Braids = 327, Long = 337, SlickedBack = 341, Cornrows = 345, Plaits = 329;
  const House house("../content");
  for (const int style : {Bob, Braids, Long, SlickedBack, Cornrows, Plaits}) {
    const Outfit outfit(house, {Scarf, style});
    const Model& hair = ModelOf(outfit, style);
    const bool isBelow = std::ranges::any_of(hair.triangles, [&](const Triangle& t) {
      return hair.corners[std::size_t(t[0])].position.y < house.form.neck;
    });
    EXPECT_EQ(isBelow, style == Plaits) << style;
  }
}

TEST(Bags, AreInTheWayOfNoArm) {
  constexpr int Duffle = 242;
  const House house("../content");
  const Model& bag = house.Worn(Duffle).opaque;
  for (const auto& [id, row] : house.tables.poses) {
    SCOPED_TRACE(id);
    const Pose pose = PoseOf(house.figure, row);
    const BoneMatrices body = house.figure.Posed(pose);
    const Matrix4 move = house.rig.LimbMoves(pose)[std::size_t(house.rig.Number("Bag"))];
    const Vec3 elbow = house.figure.Joint("lowerarm01.L", body), wrist = house.figure.Joint("wrist.L", body);
    const auto at = [&](int corner) { return move.Point(bag.corners[std::size_t(corner)].position); };
    for (const auto& [a, b, c] : bag.triangles) ASSERT_FALSE(Pierces(elbow, wrist, at(a), at(b), at(c)));
  }
}

TEST(SunHats, HaveStrawBelowTheirRibbons) {
  constexpr int WithABow = 287;
  const House house("../content");
  const std::vector<Piece> pieces = MakeGarment(house.form, house.tables.orders.at(WithABow)).pieces;
  const Surface& straw = pieces.front().surface;
  const auto at = [&](int point) { return straw.points[std::size_t(point)].position; };
  for (const Point& point : pieces.back().surface.points)
    ASSERT_TRUE(std::ranges::any_of(straw.triangles, [&](const Triangle& t) {
      return Pierces(point.position, point.position - Vec3(0, 1, 0), at(t[0]), at(t[1]), at(t[2]));
    }));
}

TEST(Photos, HaveAllOfATallHat) {
  constexpr int SundayCrown = 580, Width = 90, Height = 160;
  const House house("../content");
  Canvas canvas({Width, Height, {}, {Width, Height}});
  AddWhole(canvas, house, {{SundayCrown}}, {Width * .5f, Height * .08f}, Height * .82f);
  const auto isAnybodyAt = [&](float height) {
    for (int x = 0; x < Width; ++x)
      if (canvas.At(x, int(height * (Height - 1))).w > 0) return true;
    return false;
  };
  EXPECT_TRUE(isAnybodyAt(.95f));
  EXPECT_FALSE(isAnybodyAt(1));
}

}  // namespace
