#include <gmock/gmock.h>

#include "formats/kru/AnimationBlock.h"
#include "tests/formats/KruFile.h"

using namespace Tovani::Kru;
using testing::ElementsAre;

namespace {

// A movement of one thing: its keys as they stand in the file, behind their count.
struct Track {
  std::string target;
  DataSubType type;
  std::vector<float> keys;
  int keyCount = 1;
};

KruFile::Write Movement(std::vector<Track> tracks) {
  return [=](BinaryWriter& out) {
    out.WriteString("walk").Write<std::uint16_t>(0);
    for (const Track& track : tracks)
      WriteSubBlock(out, SUBTYPE_ANIMATION_TRACK, [&](BinaryWriter& one) {
        WriteSubBlock(one.WriteString(track.target), track.type,
                      [&](BinaryWriter& keys) { WriteArray(keys.Write<std::int32_t>(track.keyCount), track.keys); });
      });
  };
}

AnimationBlock::TrackTable TracksOf(std::vector<Track> tracks, int version = 1) {
  return KruFile().Version(version).Add(TYPE_ANIMATION, 1, Movement(std::move(tracks))).Parse().AnimBlock->Tracks;
}

std::vector<float> ValuesOf(const AnimationBlock::TrackTable& tracks, const std::string& target, const std::string& curve) {
  std::vector<float> values;
  for (const Curve::Key& key : tracks.Find(target)->Find(curve)->Keys) values.push_back(key.value);
  return values;
}

}  // namespace

TEST(Animation, CombinedKeysShareTheirTimes) {
  std::vector<float> keys;
  for (int key = 0; key < 200; ++key)
    for (int value = 0; value < 11; ++value) keys.push_back(float(value == 0 ? key : value * 1000 + key));
  const auto tracks = TracksOf({{"Bip02 Head", SUBTYPE_TRACK_PRS, keys, 200}}, 2);
  const auto& curves = *tracks.Find("Bip01 Head");
  ASSERT_EQ(curves.Size(), 10u);
  EXPECT_EQ(curves.begin()->first, "pos_x");
  const Curve::Key last = curves.Find("scale_z")->Keys.at(199);
  EXPECT_EQ(last, (Curve::Key{199, 10199}));
}

TEST(Animation, TheFirstVersionTurnsTheOtherWay) {
  const std::vector<float> turn{0, .1f, .2f, .3f, .4f, 1, .1f, .2f, .3f, .4f};
  for (const int version : {1, 2}) {
    const float side = version == 1 ? -1 : 1;
    const auto tracks = TracksOf({{"Hip", SUBTYPE_TRACK_R, turn, 2}}, version);
    EXPECT_THAT(ValuesOf(tracks, "Hip", "rq_z"), ElementsAre(.3f * side, .3f * side));
    EXPECT_THAT(ValuesOf(tracks, "Hip", "rq_w"), ElementsAre(.4f, .4f));
  }
}

TEST(Animation, PropertiesAreNamedAtTheEndOfTheirTarget) {
  const auto tracks = TracksOf({{"Skin.uOffset", SUBTYPE_TRACK_FLOAT, {0, .25f, 1, 1}, 2},
                                {"Skin.glow", SUBTYPE_TRACK_BFLOAT_UV, {0, 2, 1, -1, 1, 3, 0, 0}, 2},
                                {"nameless", SUBTYPE_TRACK_FLOAT, {0, 1, 1, 1}, 2}});
  EXPECT_THAT(ValuesOf(tracks, "Skin.uOffset", "uOffset"), ElementsAre(.75f, 0));
  const Curve::Key key = tracks.Find("Skin.glow")->Find("glow")->Keys[0];
  EXPECT_FLOAT_EQ(key.inTangent, 0.7853982f);
  EXPECT_FLOAT_EQ(key.outTangent, -0.7853982f);
  EXPECT_FALSE(tracks.Contains("nameless"));
}

TEST(Animation, ToesAndSingleKeysStandStill) {
  const std::vector<Track> movement{{"Bip01 Toe0", SUBTYPE_TRACK_FLOAT, {0, 1, 1, 2}, 2},
                                    {"Skin.glow", SUBTYPE_TRACK_FLOAT, {1, 5}, 1}};
  EXPECT_TRUE(TracksOf(movement).IsEmpty());
  const Switched all(Kru::SkipSingleKeyframeAnimation);
  const auto tracks = TracksOf(movement);
  EXPECT_TRUE(tracks.Find("Bip01 Toe0")->IsEmpty());
  EXPECT_THAT(tracks.Find("Skin.glow")->Find("glow")->Keys, ElementsAre(Curve::Key{1, 5}, Curve::Key{1.0015f, 5}));
}

TEST(Animation, TheFirstTrackOfATargetCounts) {
  const auto tracks = TracksOf({{"a.Bip01", SUBTYPE_TRACK_FLOAT, {0, 1, 1, 1}, 2},
                                {"a.Bip02", SUBTYPE_TRACK_FLOAT, {0, 2, 1, 2}, 2}});
  EXPECT_THAT(ValuesOf(tracks, "a.Bip01", "Bip01"), ElementsAre(1, 1));
}

TEST(Animation, ClaimedKeysTakeNoMemory) {
  EXPECT_THROW(TracksOf({{"Hip", SUBTYPE_TRACK_R, {0, 0}, 0x7FFFFFFF}}), NotEnoughDataException);
  EXPECT_THROW(TracksOf({{"Hip", SUBTYPE_TRACK_R, {0, 0}, -1}}), KruLoaderException);
}
