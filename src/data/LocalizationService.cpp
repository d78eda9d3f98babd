#include "data/LocalizationService.h"

#include <algorithm>

#include "data/DbLogExtensions.h"
#include "data/LookUp.h"
#include "data/localization/AllRows.h"
#include "player/UserPreferenceService.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"

namespace Rows = Tovani::KIV::Localization;

namespace {

template <auto Text, class Argument>
std::optional<std::string> FirstText(SQLite::ISQLiteConnection& connection, std::string_view context, std::string_view sql,
                                     const Argument& argument) {
  const auto rows = DbLogExtensions::QueryLogged<lookup::Row<Text>>(connection, sql, context, argument);
  if (rows.empty()) return std::nullopt;
  return ((*rows.front()).*Text).value_or("");
}

template <auto Text>
std::string TextById(SQLite::ISQLiteConnection& connection, std::string_view context, int id) {
  const SQLite::TableMapping& table = SQLite::MappingOf<lookup::Row<Text>>();
  return FirstText<Text>(connection, context, Format("Select * from {0} where {1} = ?", table.Table, table.PrimaryKey().Name), id)
      .value_or("");
}

}  // namespace

const std::vector<LocalizationService::LanguageInfo>& LocalizationService::SupportLanguages() {
  static const std::vector<LanguageInfo> languages{{::SystemLanguage::English, "en", "English"},
                                                   {::SystemLanguage::ChineseTraditional, "zh-TW", "中文(繁體)"},
                                                   {::SystemLanguage::ChineseSimplified, "CN", "中文(简体)"}};
  return languages;
}

const LocalizationService::LanguageInfo& LocalizationService::GetLanguageInfo(::SystemLanguage systemLanguage) {
  const auto found = std::ranges::find(SupportLanguages(), systemLanguage, &LanguageInfo::SystemLanguage);
  return found == SupportLanguages().end() ? SupportLanguages().front() : *found;
}

const LocalizationService::LanguageInfo& LocalizationService::GetLanguageInfoByTag(std::string_view tag) {
  const auto found = std::ranges::find(SupportLanguages(), tag, &LanguageInfo::Tag);
  return found == SupportLanguages().end() ? SupportLanguages().front() : *found;
}

const LocalizationService::LanguageInfo& LocalizationService::SelectedLanguage() {
  using Setting = FirebaseRemoteConfigService::Tag;
  const auto key = FirebaseRemoteConfigService::GetMapperValueByTag(Setting::SELECTED_LANGUAGE);
  return GetLanguageInfoByTag(Service<UserPreferenceService>()->GetString(key));
}

LocalizationService::LocalizationService(const std::string& path) : connection_(databaseConnection_.Open(path, "global_naming")) {}

void LocalizationService::Close() {
  NotifyPropertyBase::Close();
  connection_->Close();
}

std::string LocalizationService::GetGlobalNamingByTag(std::string_view tag) {
  return globalNaming_.Get(tag, [&] {
    if (const auto text = ReadGlobalNaming(tag)) return *text;
    GameManager::LogWarning(Format("tag \"{0}\" not found.", tag));
    return std::string(tag);
  });
}

// A screen without its texts is better than none, whatever has become of the database.
std::optional<std::string> LocalizationService::ReadGlobalNaming(std::string_view tag) const {
  std::optional<std::string> text;
  Safely("Reading a text", [&] {
    text = FirstText<&Rows::GlobalNaming::Text>(*connection_, "LocalizationService.GetGlobalNamingByTag",
                                                "Select * from global_naming where tag = ?", tag);
  });
  return text;
}

std::string LocalizationService::GetProductName(int productId) const {
  return TextById<&Rows::Product::Name>(*connection_, "LocalizationService.GetProductName", productId);
}
std::string LocalizationService::GetBrandDisplayName(int brandId) const {
  return TextById<&Rows::Brand::DisplayName>(*connection_, "LocalizationService.GetBrandDisplayName", brandId);
}
std::string LocalizationService::GetCategoryDisplayName(int categoryId) const {
  return TextById<&Rows::Category::DisplayName>(*connection_, "LocalizationService.GetCategoryDisplayName", categoryId);
}
std::string LocalizationService::GetColorTagDisplayName(int colorTagId) const {
  return TextById<&Rows::ColorTag::DisplayName>(*connection_, "LocalizationService.GetColorTagDisplayName", colorTagId);
}
std::string LocalizationService::GetFeatureTagDisplayName(int featureTagId) const {
  return TextById<&Rows::FeatureTag::DisplayName>(*connection_, "LocalizationService.GetFeatureTagDisplayName", featureTagId);
}

std::shared_ptr<Rows::Career> LocalizationService::GetCareerById(int id) const {
  return FirstBy<&Rows::Career::CareerId>(*connection_, id);
}
std::shared_ptr<Rows::CareerRequirement> LocalizationService::GetCareerRequirementById(int id) const {
  return FirstBy<&Rows::CareerRequirement::CareerRequirementId>(*connection_, id);
}
std::shared_ptr<Rows::CareerHint> LocalizationService::GetCareerHintById(int id) const {
  return FirstBy<&Rows::CareerHint::CareerHintId>(*connection_, id);
}
std::shared_ptr<Rows::Request> LocalizationService::GetRequestById(int id) const {
  return FirstBy<&Rows::Request::RequestId>(*connection_, id);
}
std::shared_ptr<Rows::RequestRequirement> LocalizationService::GetRequestRequirementById(int id) const {
  return FirstBy<&Rows::RequestRequirement::RequestRequirementId>(*connection_, id);
}
std::shared_ptr<Rows::RequestStar> LocalizationService::GetRequestStarById(int id) const {
  return FirstBy<&Rows::RequestStar::RequestStarId>(*connection_, id);
}
std::shared_ptr<Rows::Battle> LocalizationService::GetBattleById(int id) const {
  return FirstBy<&Rows::Battle::BattleId>(*connection_, id);
}
std::shared_ptr<Rows::BattleRequirement> LocalizationService::GetBattleRequirementById(int id) const {
  return FirstBy<&Rows::BattleRequirement::BattleRequirementId>(*connection_, id);
}
std::shared_ptr<Rows::ContestGoal> LocalizationService::GetContestGoalById(int id) const {
  return FirstBy<&Rows::ContestGoal::ContestGoalId>(*connection_, id);
}
std::shared_ptr<Rows::Popup> LocalizationService::GetCPopupById(int id) const {
  return FirstBy<&Rows::Popup::PopupId>(*connection_, id);
}
std::shared_ptr<Rows::InboxMsg> LocalizationService::GetInboxMsgById(int id) const {
  return FirstBy<&Rows::InboxMsg::InboxId>(*connection_, id);
}
std::shared_ptr<Rows::DealTheme> LocalizationService::GetDealTheme(int id) const {
  return FirstBy<&Rows::DealTheme::DealThemeId>(*connection_, id);
}
std::shared_ptr<Rows::Deal> LocalizationService::GetDeal(int id) const { return FirstBy<&Rows::Deal::DealId>(*connection_, id); }
std::shared_ptr<Rows::MetaCategory> LocalizationService::GetMetaCategory(int id) const {
  return FirstBy<&Rows::MetaCategory::MetaCategoryId>(*connection_, id);
}
std::shared_ptr<Rows::Level> LocalizationService::GetLevelById(int id) const {
  return FirstBy<&Rows::Level::LevelId>(*connection_, id);
}
std::shared_ptr<Rows::IAPPack> LocalizationService::GetIAPPack(int id) const {
  return FirstBy<&Rows::IAPPack::IAPPackId>(*connection_, id);
}
std::vector<std::shared_ptr<Rows::Reward>> LocalizationService::GetReward() const {
  return connection_->Table<Rows::Reward>().ToList();
}
