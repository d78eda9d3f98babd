#include <gtest/gtest.h>

#include "data/db/AllRows.h"
#include "data/sqlite/SQLiteConnection.h"

using namespace Tovani::KIV::DB;

namespace {

// "animation animation_id ...": the names that database files are made of.
template <class... Rows>
std::vector<std::string> StoredNames() {
  std::vector<std::string> all;
  const auto add = [&](const SQLite::TableMapping& table) {
    std::string& text = all.emplace_back(table.Table);
    for (const auto& column : table.Columns) text += " " + std::string(column.Name);
  };
  (add(SQLite::MappingOf<Rows>()), ...);
  return all;
}

}  // namespace

TEST(GameTables, KeepTheirStoredNames) {
  const std::string requirement =
      "quantity season isaward season_id brand_id brand_or_id meta_id meta_or_id cat_sub_id cat_sub_or_id product_id "
      "product_or_id color_id color_or_id feature_id feature_or_id has_to_be_unused";
  const std::vector<std::string> names = StoredNames<
      Animation, AppLibrary3dLayerConflicts, AppLibrary3dLayerList, AppLibrary3dTemplateLayer, AppLibrary3dTextureLayer,
      AvatarCustomer, Battle, BattleRequirement, Brand, Career, CareerCondition, CareerHint, CareerRequirement, Category,
      ColorTag, Contest, ContestGoal, ContestRequirement, ContestRequirementContent, Convertion, Deal, DealContent,
      DealTheme, FeatureTag, GeneralConfig, IAP, IAPPack, IAPPackContent, InboxMsg, InitialBundle, Level, MetaCategory,
      Popup, Request, RequestRequirement, RequestReward, RequestScoring, RequestStar>();
  EXPECT_EQ(names, (std::vector<std::string>{
      "animation animation_id asset_library_animation_id animation_name",
      "app_library3d_layer_conflicts app_library3d_layer_conflict_id app_library3d_layer1_id app_library3d_layer2_id",
      "applibrary3dlayerlist app_library3d_layer_id layer_name render_queue",
      "applibrary3dtemplatelayer app_library3d_template_layer_id app_library3d_template_id app_library3d_layer_id",
      "applibrary3dtexturelayer app_library3d_texture_layer_id app_library3d_texture_id app_library3d_layer_id",
      "avatar_customer customer_id name preset_product",
      "battle battle_id target_deal_theme_id optional_zoom_level optional_rotate_angle xp req_ticket",
      "battle_requirement battle_requirement_id battle_id requirement_type require_index hidden_tag " + requirement,
      "brand display_name brand_id order item_content_type",
      "career career_id reward_product_id optional_zoom_level optional_rotate_angle req_ticket preset_category "
      "preset_product result_time",
      "career_condition career_condition_id career_id category_id tag_id color_id score",
      "career_hint career_hint_id career_id order currency_type cost",
      "career_requirement career_requirement_id career_id require_index " + requirement,
      "category category_id parent_category_id sprite_name display_name order unlock_level only_for_you can_dressup "
      "meta_category_id dressup_unlock_level ui_tab_group",
      "color_tag color_tag_id display_name red green blue",
      "contest title contest_type contest_id ref_id target_deal_theme_id show_description short_description "
      "vote_description number_req submit_start_time submit_end_time req_ticket req_gem req_coin reward_product_id "
      "optional_zoom_level optional_rotate_angle participant_prize participant_currency good_prize good_currency "
      "participant_prize_score good_prize_score reward_item_score top_low_value top_mid_value top_high_value top_low_gems "
      "top_mid_gems top_high_gems min_votes_needed start_time_stamp end_time_stamp already_voted base_percent table_name "
      "brand contest_requirement_ids vote_reward_gem vote_reward_cash vote_reward_ticket premium reward_product_type_string "
      "participant_content good_content reward_amount rerunId",
      "contest_goal contest_goal_id reward_coin reward_gem reward_ticket reward_product reward_collection_card_id "
      "reward_collection_card_amount challenge_to_complete unlock_level",
      "contest_requirement contest_requirement_id contest_id require_index description need_unique quantity season deal "
      "deal_or brand brand_or isaward meta meta_or cat_sub cat_sub_or product product_or color color_or feature feature_or "
      "has_to_be_unused",
      "contest_requirement_content contest_requirement_content_id contest_requirement_id label int_value int_value_or",
      "convertion convertion_id source_type source_amount target_type target_amount u_s_d",
      "deal deal_id deal_theme_id preview_product_id item_count price sku order",
      "deal_content deal_content_id deal_id product_id",
      "deal_theme deal_theme_id start_day end_day duration gem cash ticket hours_since_install",
      "feature_tag feature_tag_id display_name",
      "general_config general_config_id key value",
      "iap iap_id type cost gain currency description sku highlight",
      "iap_pack iap_pack_id name duration pack_type_string sku",
      "iap_pack_content iap_pack_content_id iap_pack_id layer order reward_type_id reward_content_id reward_amount sku",
      "inbox_msg inbox_msg_id tag coin gem ticket has_image auto_show keep_in_inbox",
      "initial_bundle initial_bundle_id table item_id tag",
      "level level_id total_xp require_xp reward_ticket reward_gem reward_coin",
      "meta_category meta_category_id display_name sprite_name",
      "popup popup_id tag",
      "request request_id optional_zoom_level optional_rotate_angle xp req_ticket customer_id",
      "request_requirement request_requirement_id request_id requirement_type require_index hidden_tag " + requirement,
      "request_reward request_reward_id request_star_id reward_type_id value",
      "request_scoring request_scoring_id score",
      "request_star request_star_id star min max"}));
}

TEST(GameTables, ReadWhatWasStored) {
  SQLite::SQLiteConnection connection(":memory:");
  const auto store = [&](auto row) {
    connection.CreateTable<decltype(row)>();
    connection.Insert(row);
    return connection.Table<decltype(row)>().ToList().back();
  };

  CareerRequirement requirement;
  requirement.CareerRequirementId = 11;
  requirement.isaward = requirement.HasToBeUnused = true;
  requirement.FeatureOrId = 42;
  const auto stored = store(requirement);
  EXPECT_EQ(stored->CareerRequirementId, 11);
  EXPECT_TRUE(stored->isaward && stored->HasToBeUnused);
  EXPECT_EQ(stored->FeatureOrId, 42);

  Category category;
  category.UITabGroup = 3;
  category.CategoryId = Category::HeadSkin;
  EXPECT_EQ(store(category)->UITabGroup, 3);
  category.CategoryId = Category::Bikinis;
  EXPECT_EQ(store(category)->UITabGroup, 1);
}
