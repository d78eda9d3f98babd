#pragma once
#include "data/Remembered.h"
#include "data/sqlite/Row.h"

struct BattleInfo;
namespace Tovani::KIV::Localization { class Battle; }

namespace Tovani::KIV::DB {

class BattleRequirement;

// A match of two looks, the player's against somebody else's.
class Battle : public SQLite::Row<Battle> {
 public:
  int BattleId = 0;
  int TargetDealThemeId = 0;
  int OptionalZoomLevel = 0;
  int OptionalRotateAngle = 0;
  int Xp = 0;
  int ReqTicket = 0;  // the fee
  struct Fields : FieldList<&Battle::BattleId, &Battle::TargetDealThemeId, &Battle::OptionalZoomLevel,
                            &Battle::OptionalRotateAngle, &Battle::Xp, &Battle::ReqTicket> {};

  // Below the content root. Battles show the pictures of requests.
  std::string MoodboardPath() const;
  std::string FashionPath() const;

  std::shared_ptr<Localization::Battle> BattleLang() const;
  std::string Title() const;
  std::string Description() const;
  std::string ShortDescription() const;
  std::string RichShowDescription() const;
  std::string ConvertToRichText(const std::optional<std::string>& text) const;  // "a /bold\ word"

  std::shared_ptr<::BattleInfo> BattleInfo() const;  // a battle that the player hasn't seen before gets a record
  bool IsWaitingForResult() const { return false; }
  std::vector<std::shared_ptr<BattleRequirement>> BattleRequirementList() const;
  std::vector<std::shared_ptr<BattleRequirement>> BattleBonusList() const;
  std::vector<std::shared_ptr<BattleRequirement>> BattleRestrictionList() const;

 private:
  Remembered<Localization::Battle> lang_;
  RememberedList<BattleRequirement> requirements_, bonuses_, restrictions_;
};

}  // namespace Tovani::KIV::DB
