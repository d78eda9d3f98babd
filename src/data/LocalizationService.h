#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/NotifyProperty.h"
#include "data/DatabaseConnection.h"
#include "data/GlobalNamingText.h"
#include "data/ReadOnce.h"
#include "data/localization/LanguageInfo.h"

namespace Tovani::KIV::Localization {
class Battle;
class BattleRequirement;
class Career;
class CareerHint;
class CareerRequirement;
class ContestGoal;
class Deal;
class DealTheme;
class IAPPack;
class InboxMsg;
class Level;
class MetaCategory;
class Popup;
class Request;
class RequestRequirement;
class RequestStar;
class Reward;
}  // namespace Tovani::KIV::Localization

// Every text that the player reads, in one language; another language is another service with a database of its own.
// Any thread may ask.
class LocalizationService : public NotifyPropertyBase {
  template <class Row> using Found = std::shared_ptr<Row>;  // none when the language has no such row

 public:
  using LanguageInfo = Tovani::KIV::Localization::LanguageInfo;

  static const std::vector<LanguageInfo>& SupportLanguages();
  static const LanguageInfo& SystemLanguage() { return GetLanguageInfo(DeviceLanguage()); }
  static const LanguageInfo& SelectedLanguage();  // by the player
  // English for a language that the game doesn't speak.
  static const LanguageInfo& GetLanguageInfo(::SystemLanguage systemLanguage);
  static const LanguageInfo& GetLanguageInfoByTag(std::string_view tag);

  explicit LocalizationService(const std::string& path);
  void Close() override;

  const ::GlobalNamingText GlobalNamingText{*this};
  // A tag without a text is returned as it is, and said once in the log.
  std::string GetGlobalNamingByTag(std::string_view tag);

  // Empty when there is none.
  std::string GetProductName(int productId) const;
  std::string GetBrandDisplayName(int brandId) const;
  std::string GetCategoryDisplayName(int categoryId) const;
  std::string GetColorTagDisplayName(int colorTagId) const;
  std::string GetFeatureTagDisplayName(int featureTagId) const;

  Found<Tovani::KIV::Localization::Career> GetCareerById(int id) const;
  Found<Tovani::KIV::Localization::CareerRequirement> GetCareerRequirementById(int id) const;
  Found<Tovani::KIV::Localization::CareerHint> GetCareerHintById(int id) const;
  Found<Tovani::KIV::Localization::Request> GetRequestById(int id) const;
  Found<Tovani::KIV::Localization::RequestRequirement> GetRequestRequirementById(int id) const;
  Found<Tovani::KIV::Localization::RequestStar> GetRequestStarById(int id) const;
  Found<Tovani::KIV::Localization::Battle> GetBattleById(int id) const;
  Found<Tovani::KIV::Localization::BattleRequirement> GetBattleRequirementById(int id) const;
  Found<Tovani::KIV::Localization::ContestGoal> GetContestGoalById(int id) const;
  Found<Tovani::KIV::Localization::Popup> GetCPopupById(int id) const;
  Found<Tovani::KIV::Localization::InboxMsg> GetInboxMsgById(int id) const;
  Found<Tovani::KIV::Localization::DealTheme> GetDealTheme(int id) const;
  Found<Tovani::KIV::Localization::Deal> GetDeal(int id) const;
  Found<Tovani::KIV::Localization::MetaCategory> GetMetaCategory(int id) const;
  Found<Tovani::KIV::Localization::Level> GetLevelById(int id) const;
  Found<Tovani::KIV::Localization::IAPPack> GetIAPPack(int id) const;
  std::vector<std::shared_ptr<Tovani::KIV::Localization::Reward>> GetReward() const;

 private:
  std::optional<std::string> ReadGlobalNaming(std::string_view tag) const;

  DatabaseConnection databaseConnection_;
  std::shared_ptr<SQLite::ISQLiteConnection> connection_;
  ReadOnceMap<std::string, std::string> globalNaming_;
};

namespace Tovani::KIV::Localization { using ::LocalizationService; }
