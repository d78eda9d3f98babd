/*
 * Holds a product category as the table has it, together with the ids that code uses to single out
 * a category. Integers pass through SetInt on their way in, which may replace the tab group, and
 * UITabGroupEnum() checks that group again on its way out.
 */
#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

// The UITabGroup column stores these numbers, counted from 0, so a new entry belongs at the end:
// one put before POSE would turn a stored 3 into something else.
enum class CategoryUITabGroupEnum { NONE, FASHION, LOOK, POSE };

// A kind of product: dresses, earrings, lip gloss, poses.
class Category : public SQLite::Row<Category> {
 public:
  // These are CategoryId values from the table, so they can't be renumbered here alone. The
  // numbers have gaps, such as 10 and 36. Eyeshadow (38) and EyeShadow (58) are different
  // categories whose names differ in one capital.
  enum Id {
    None = 0, DressesId = 1, TopsId = 2, SkirtsId = 3, ShortsId = 4, ShoesId = 5, BagsId = 6, CoatsId = 7, PantsId = 8,
    PursesId = 9, SwimWearId = 11, LingerieId = 12, MakeUpSetId = 13, LensColorId = 14, FaceShape = 15, SkinTone = 16,
    HairStyles = 17, FaceSkinMakeup = 18, PoseId = 19, Accessory = 20, Earrings = 21, Glasses = 22, HandAccessories = 23,
    Hats = 24, Necklaces = 25, Rings = 26, Jumpsuits = 27, Sleepwear = 28, Hosiery = 29, Gloves = 30, Bras = 31, Panties = 32,
    Scarves = 33, Anklets = 34, SkinType = 35, Blush = 37, Eyeshadow = 38, Eyebrows = 39, Lips = 40, FacialFeatures = 41,
    FacialDeco = 42, Eyelashes = 43, HeadSkin = 44, Bikinis = 45, BodyTexture = 46, Tattoo = 47, Belts = 50, Toners = 51,
    Cleansers = 52, Serums = 53, Moisturizers = 54, EyeCreams = 55, MakeupRemovers = 56, MakeupPacks = 57, EyeShadow = 58,
    Foundation = 59, BlushAndPowders = 60, LipLiners = 61, EyeLiners = 62, EyebrowPencils = 63, Concealers = 64, Lipstick = 65,
    LipBalm = 66, LipGloss = 67, Mascara = 68, NailPolish = 69, Magazines = 70, Models = 71, Bracelets = 72, Watches = 73,
    Expression = 74, Nails = 75
  };

  int CategoryId = 0;
  int ParentCategoryId = 0;
  std::optional<std::string> SpriteName;
  std::optional<std::string> DisplayName;
  int Order = 0;
  int UnlockLevel = 0;
  bool OnlyForYou = false;
  bool CanDressup = false;
  int MetaCategoryId = 0;
  int DressupUnlockLevel = 0;
  // The raw number, which may match no tab; UITabGroupEnum() is the checked way to read it.
  int UITabGroup = 0;
  struct Fields : FieldList<&Category::CategoryId, &Category::ParentCategoryId, &Category::SpriteName, &Category::DisplayName,
                            &Category::Order, &Category::UnlockLevel, &Category::OnlyForYou, &Category::CanDressup,
                            &Category::MetaCategoryId, &Category::DressupUnlockLevel, &Category::UITabGroup> {};
  struct Indexed : FieldList<&Category::ParentCategoryId> {};

  // Needs CategoryId to be set before UITabGroup, which is the order in Fields.
  void SetInt(std::string_view member, std::int32_t value) override;

  // A path below the content root, and without the folder of the pictures.
  std::string ImagePath() const;
  std::string CategoryImagePath() const;
  std::string LocaleDisplayName() const;
  CategoryUITabGroupEnum UITabGroupEnum() const;  // NONE for a number that isn't one
};

}  // namespace Tovani::KIV::DB
