#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "core/NotifyProperty.h"
#include "platform/Analytics.h"

// Counts what players do. Every event says who the player is and how he stands. The debug console shows the last one.
class StatisticsService : public NotifyPropertyBase {
 public:
  // What a player reaches once: UserDataService::LogFirstStat sends ToText() of it the first time.
  enum class FirstStat {
    TUTORIAL_READ, CHALLENGE_OFFER, CHALLENGE_SPEC_POPUP, CHALLENGE_SPEC_DRESSUP, CHALLENGE_PREVIEW_ITEM,
    CHALLENGE_PURCHASE_ITEM, CHALLENGE_VIEW_REQUIREMENT, CHALLENGE_COMPLETE_REQUIREMENT, CHALLENGE_COMPLETE_ALL_REQUIREMENT,
    CHALLENGE_TAKE_SNAPSHOT, CHALLENGE_SUBMIT_SNAPSHOT, CHALLENGE_COMPLETE, CHALLENGE_VIEW_RESULT, MENU_RESULT_EVENT,
    MENU_CHALLENGE_EVENT, MENU_PROFILE_EVENT, MENU_INBOX_EVENT, MENU_SHOP_EVENT, FIRST_DEAL_SHOWN, TUTORIAL_SHOW_VIDEO_1,
    TUTORIAL_SHOW_VIDEO_2, TUTORIAL_SHOW_VIDEO_3, TUTORIAL_SHOW_DIALOG, TUTORIAL_COMPLETE_ALL_REQIREMENT, TUTORIAL_SUBMIT,
    TUTORIAL_DONE, TUTORIAL_TWO_PRACTICE, TUTORIAL_COLLECT_REWARD, TUTORIAL_POSE_CLICKED, TUTORIAL_MAKEUP_CLICKED,
    FIRST_LOCAL_CHALLENGE_SPEC_POPUP, FIRST_LOCAL_CHALLENGE_COMPLETE_ALL_REQIREMENT, FIRST_LOCAL_CHALLENGE_DONE,
    FIRST_LOCAL_CHALLENGE_COLLECT_REWARD, LOCAL_CHALLENGE_COMPLETE, FIRST_CAREER_RESULT_REWARD, ASK_FOR_RESULT_NOTIFICATION,
    First_Time_Check_Requirement_Bubble, Second_Time_Check_Requirement_Bubble, Second_Challenge_1st_Requirement_Clicked,
    Second_Challenge_1st_Requirement_Met, Second_Challenge_2nd_Requirement_Clicked, Second_Challenge_2nd_Requirement_Met,
    Second_Challenge_Completed, Check_Equipped_Item_Clicked, Take_Off_Item_Clicked, Undo_Clicked, Finish_Equip_And_Undo,
    Rotation_Checked, Zoom_1_Checked, Zoom_2_Checked, Zoom_ALL_Checked, Continue_Other_Requirement, Finished_Inbox_Tutorial,
    Finished_Profile_Snapshot_Tutorial, Finished_Profile_Edit_name_Tutorial, Finished_Winner_Gallery_Tutorial,
    Finished_Enter_Voting, Collected_Daily_Reward,
  };
  struct LoadFunnel {
    static constexpr std::string_view StartGame = "START_GAME", GET_TIME = "GET_TIME", GET_CONFIG_FILE = "GET_CONFIG_FILE",
        DOWNLOAD_APP_DB = "DOWNLOAD_APP_DB", DOWNLOAD_LANGUAGE_DB = "DOWNLOAD_LANGUAGE_DB", PRELOAD_OZU = "PRELOAD_OZU",
        USER_LOGIN = "USER_LOGIN", GET_TOKEN = "GET_TOKEN", GAME_LOADED = "GAME_LOADED";
  };
  struct DealFunnel {
    static constexpr std::string_view DealBannerShow = "DEAL_BANNER_SHOW", DealButtonShow = "DEAL_BUTTON_SHOW",
        DealButtonClick = "DEAL_BUTTON_CLICK", DealPopupShow = "DEAL_POPUP_SHOW", DealBuyClick = "DEAL_BUY_CLICK",
        DealBuySuccess = "DEAL_BUY_SUCCESS";
  };
  static constexpr std::string_view IAPSuccessFormat = "IAP_SUCCESS_{0}";

  struct AcquiredItem {
    std::string ProductName, ItemId, ItemType, TransactionContext;
    float Amount = 1, Balance = 0;
    std::string AcquisitionType = "Soft";
  };
  struct Purchase {
    float Price = 0;
    std::string ItemId, ItemType, Level, TransactionId;
  };

  bool EnableFireBaseAnalytics = true, EnableAppsFlyer = true, InculdeDebug = true;

  void Init();
  void OnServiceReady(std::function<void()> action);  // at once, or when Init() has run
  bool CanSendStats() const;

  // The player's record describes the player, anew for each event.
  void SetUserParameters(const std::string& userId, std::function<EventParameters()> describePlayer);

  // A parameter counts more than what is known of the player under the same name.
  void LogEvent(std::string_view name, const EventParameters& parameters = {});
  void LogItemAcquired(const AcquiredItem& item, const EventParameters& extra = {});
  void LogCurrencySpent(const AcquiredItem& item, const EventParameters& extra = {});  // for it; the details stay here
  void LogIapClickedEvent(const std::string& currencyType, float price);
  void LogIapSuccessEvent(const Purchase& purchase, const EventParameters& extra = {});
  void LogIapFailEvent(const Purchase& purchase, const EventParameters& extra = {});

  const std::string& EventName() const { return eventName_; }
  const EventParameters& EventParameter() const { return eventParameter_; }

 private:
  EventParameters WithPlayer(const EventParameters& parameters) const;
  void Send(std::string_view name, const EventParameters& sent);
  void Keep(std::string_view name, EventParameters parameters);

  bool isInited_ = false;
  std::vector<std::function<void()>> waiting_;
  std::function<EventParameters()> describePlayer_;
  std::string eventName_;
  EventParameters eventParameter_;
};
