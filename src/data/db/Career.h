#pragma once
#include "data/Remembered.h"
#include "data/sqlite/Row.h"

struct CareerInfo;
namespace Tovani::KIV::Localization { class Career; }

namespace Tovani::KIV::DB {

class CareerCondition;
class CareerHint;
class CareerRequirement;
class Category;
class Product;

// A stage of the player's career: a job with requirements, hints for sale and a result that takes its time.
class Career : public SQLite::Row<Career> {
 public:
  int CareerId = 0;  // the next stage has the next number
  int RewardProductId = 0;
  int OptionalZoomLevel = 0;
  int OptionalRotateAngle = 0;
  int ReqTicket = 0;  // the fee
  std::optional<std::string> PresetCategoryString, PresetProductString;  // ["12", "7"], or nothing
  float ResultTime = 0;  // hours from submitting a look to its result
  struct Fields : FieldList<&Career::CareerId, &Career::RewardProductId, &Career::OptionalZoomLevel, &Career::OptionalRotateAngle,
                            &Career::ReqTicket, Column<"preset_category">(&Career::PresetCategoryString),
                            Column<"preset_product">(&Career::PresetProductString), &Career::ResultTime> {};

  // Set by the result screens.
  bool ExtraScore = false;
  bool DoubleReward = false;

  // Below the content root.
  std::string MoodboardPath() const;
  std::string MoodboardIconPath() const;
  std::string FashionPath() const;

  std::shared_ptr<Localization::Career> CareerLang() const;
  std::string Title() const;
  std::string Description() const;
  std::string ShortDescription() const;

  std::shared_ptr<::CareerInfo> CareerInfo() const;  // a stage that the player hasn't seen before gets a record
  bool IsWaitingForResult() const;
  std::vector<std::shared_ptr<CareerHint>> CareerHintList() const;
  std::vector<std::shared_ptr<DB::CareerCondition>> CareerCondition() const;
  std::vector<std::shared_ptr<CareerRequirement>> CareerRequirementList() const;

  std::shared_ptr<Product> RewardProduct() const;  // for passing it; or none

  // What a look begins with. A text that is no list of ids throws.
  std::vector<std::shared_ptr<Category>> PresetCategory() const;
  std::vector<std::shared_ptr<Product>> PresetProduct() const;

 private:
  Remembered<Localization::Career> lang_;
  RememberedList<CareerHint> hints_;
  RememberedList<DB::CareerCondition> conditions_;
  RememberedList<CareerRequirement> requirements_;
  RememberedList<Category> presetCategories_;
  RememberedList<Product> presetProducts_;
};

}  // namespace Tovani::KIV::DB
