#include <gtest/gtest.h>

#include <map>
#include <string>

#include "base/Fields.h"

struct Text { std::string shown; };
template <class T> struct Slot { T* widget = nullptr; };

struct Brand {
  int BrandId = 0;
  std::string ImageName;
  float PresetCategoryString = 0;
  struct Fields : FieldList<&Brand::BrandId, &Brand::ImageName, Column<"preset_category">(&Brand::PresetCategoryString)> {};
};

class BaseCard {
 protected:
  Slot<Text> Title;
  int Height() const { return 3; }
 public:
  struct Fields : FieldList<&BaseCard::Title> {};
};

class GiftCard : public BaseCard {
  Slot<Text> Ribbon;
  int coins_ = 7;
  int Coins() const { return coins_; }
  const int& CoinsRef() const noexcept { return coins_; }
  int Both() const { return 1; }
  [[maybe_unused]] void Both(int) {}
 public:
  struct Fields : JoinedFields<BaseCard::Fields, FieldList<&GiftCard::Ribbon>> {};
  struct Names {
    static constexpr auto Getter = NameOf<&GiftCard::Coins>();
    static constexpr auto Reference = NameOf<&GiftCard::CoinsRef>();
    static constexpr auto Inherited = NameOf<&GiftCard::Height>();
    static constexpr auto Overloaded = NameOf<static_cast<int (GiftCard::*)() const>(&GiftCard::Both)>();
  };
  int Sum() { return Coins() + CoinsRef() + Both() + Height(); }
};

template <class T, class U>
struct Row {
  T Value{};
  struct Cell { U Deep{}; struct Fields : FieldList<&Cell::Deep> {}; };
  struct Fields : FieldList<&Row::Value> {};
};
namespace { struct Hidden { int SecretId = 0; struct Fields : FieldList<&Hidden::SecretId> {}; }; }

enum class RewardType { None, Coin, Gem, Unknown = -1 };
enum class Wear : unsigned { Head = 1, Body = 2, Feet = 4 };
enum class RenderQueue { Background = 1000, Transparent = 3000 };
template <> struct EnumValues<RenderQueue> : EnumList<RenderQueue::Background, RenderQueue::Transparent> {};
namespace { enum class Mood { Sad = 2, Happy = 3 }; }
enum OldStyle : int { OLD_A, OLD_B = 5 };
enum class Single { Only };
enum class Longer { First, Last = 90 };
template <> struct EnumValues<Longer> : EnumRange<Longer, 0, 99> {};

struct Sample { int AppLibrary3dLayer1Id, XPPerGem; struct Fields : FieldList<&Sample::AppLibrary3dLayer1Id, &Sample::XPPerGem> {}; };

template <class T> std::string ColumnsOf() {
  T record; std::string all;
  T::Fields::ForEach(record, [&](auto field, auto&) { all += std::string(field.Name) + "=" + std::string(field.Column()) + " "; });
  return all;
}

TEST(Names, OfMembersAndTheirColumns) {
  EXPECT_TRUE(ColumnsOf<Brand>() == "BrandId=brand_id ImageName=image_name PresetCategoryString=preset_category ");
  EXPECT_TRUE(ColumnsOf<GiftCard>() == "Title=title Ribbon=ribbon ");
  EXPECT_TRUE((ColumnsOf<Row<int, std::map<std::string, int>>>() == "Value=value "));
  EXPECT_TRUE((ColumnsOf<Row<int, std::map<std::string, int>>::Cell>() == "Deep=deep "));
  EXPECT_TRUE(ColumnsOf<Hidden>() == "SecretId=secret_id ");
  EXPECT_TRUE(GiftCard::Names::Getter == "Coins" && GiftCard::Names::Reference == "CoinsRef");
  EXPECT_TRUE(GiftCard::Names::Inherited == "Height" && GiftCard::Names::Overloaded == "Both");
  EXPECT_TRUE(GiftCard().Sum() == 18);
  EXPECT_TRUE((ColumnsOf<Sample>() == "AppLibrary3dLayer1Id=app_library3d_layer1_id XPPerGem=xp_per_gem "));
}

TEST(Names, OfEnumeratorsBothWays) {
  EXPECT_TRUE(NameOf(RewardType::Coin) == "Coin" && NameOf(RewardType::Unknown) == "Unknown" && NameOf(RewardType(50)).empty());
  EXPECT_TRUE(Parse<RewardType>("gem") == RewardType::Gem && Parse<RewardType>("Unknown") == RewardType::Unknown);
  EXPECT_FALSE(Parse<RewardType>("7"));
  EXPECT_TRUE(NameOf(Wear::Feet) == "Feet" && NameOf(Wear(3)).empty() && Parse<Wear>("BODY") == Wear::Body);
  EXPECT_TRUE(NameOf(RenderQueue::Transparent) == "Transparent" && Parse<RenderQueue>("background") == RenderQueue::Background);
  EXPECT_TRUE(NameOf(Mood::Happy) == "Happy" && Parse<Mood>("sad") == Mood::Sad);
  EXPECT_TRUE(NameOf(OLD_B) == "OLD_B" && NameOf(Single::Only) == "Only");
  EXPECT_TRUE(NameOf(Longer::Last) == "Last");
}
