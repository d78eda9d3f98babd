#pragma once
#include <string_view>

#define MAIN_UI_SPRITES(sprite) \
  sprite(StylestashGemsFramePointer, "stylestash_gems_frame_pointer") sprite(BtnOkay, "btn_okay") sprite(Gems, "gems") \
  sprite(TutorialFrame, "tutorial_frame") sprite(ResultBar, "result_bar") sprite(Star, "Star") \
  sprite(StashHudIconBubble, "stash_hud_icon_bubble") sprite(StylestashGemsFrame, "stylestash_gems_frame") sprite(Gem, "gem") \
  sprite(FrameReq, "frame_req") sprite(StashHalffull, "stash_halffull") sprite(ColorTag, "color_tag") \
  sprite(LikeOn, "like_on") sprite(StylestashPopupFrame, "stylestash_popup_frame") sprite(BackArrow, "back_arrow") \
  sprite(StylestashProgressbarFrame, "stylestash_progressbar_frame") sprite(BannerBar, "banner_bar") \
  sprite(StashFull, "stash_full") sprite(Dressup, "dressup") sprite(FileIcon, "file_icon") \
  sprite(PracticeDone, "practice_done") sprite(IconTimeQuest, "icon_time_quest") \
  sprite(KivLoadingBarFrame, "kiv_loading_bar_frame") sprite(BookmarkYes, "bookmark_yes") \
  sprite(StashHudIcon, "stash_hud_icon") sprite(Circle, "circle") sprite(Timer, "timer") \
  sprite(SettingNotification, "setting_notification") sprite(StylestashDiscountFrame, "stylestash_discount_frame") \
  sprite(DressupUndo, "dressup_undo") sprite(StylestashProgressbar, "stylestash_progressbar") sprite(Vote, "vote") \
  sprite(DressupFloatingButton, "dressup_floating_button") sprite(Coins, "coins") sprite(Info, "info") \
  sprite(Lipsticks, "lipsticks") sprite(Challenges, "challenges") sprite(KivLoadingBarFillup, "kiv_loading_bar_fillup") \
  sprite(Wifi, "wifi") sprite(StarFilled, "Star_Filled") sprite(Profile, "profile") sprite(TicketsDetail, "tickets_detail") \
  sprite(Back, "back") sprite(Label, "label") sprite(UiFrameHints, "ui_frame_hints") sprite(ResultCross, "Result_Cross") \
  sprite(TutorialRotate, "tutorial_rotate") sprite(CheckboxForeground1, "checkbox_foreground_1") \
  sprite(StylishstashHow1Omg, "stylishstash_how_1_omg") sprite(StylestashPopupGiftFrame, "stylestash_popup_gift_frame") \
  sprite(WornNoborder, "worn_noborder") sprite(SeasonConfirmBtnDisabled, "season_confirm_btn_disabled") \
  sprite(Close, "close") sprite(LikeOff, "like_off") sprite(StylishstashBagInfoItemFrame, "stylishstash_bag_info_item_frame") \
  sprite(ProfilePlayer, "profile_player") sprite(BtnCross, "btn_cross") sprite(CollectionCard, "collection_card") \
  sprite(BookmarkNo, "bookmark_no") sprite(CategoryPose, "category_pose") sprite(ProductTagNew, "product_tag_new") \
  sprite(LockWhite, "lock_white") sprite(StorePlus, "store_plus") sprite(Settings, "settings") \
  sprite(InfoWhite, "info_white") sprite(SettingSound, "setting_sound") sprite(ZoominChallenge, "zoomin_challenge") \
  sprite(IconDressupBack, "icon_dressup_back") sprite(FileIconArrow, "file_icon_arrow") sprite(StartFilled, "Start_Filled") \
  sprite(SettingLanguage, "setting_language") sprite(SettingMail, "setting_mail") \
  sprite(StylestashProgressTick, "stylestash_progress_tick") sprite(BannerClock, "banner_clock") \
  sprite(LevelBar, "level_bar") sprite(LoadingRed, "loading_red") sprite(IconDressupItemmenu, "icon_dressup_itemmenu") \
  sprite(Tickets, "tickets") sprite(ProductStoreIcon, "productStoreIcon") sprite(CoinsDetail, "coins_detail") \
  sprite(SeasonConfirmBtn, "season_confirm_btn") sprite(GiftBox, "gift_box") sprite(Player, "player") \
  sprite(StylestashHow, "stylestash_how") sprite(ApgTutorialArrow, "apg_tutorial_arrow") sprite(DealItemBg, "deal_item_bg") \
  sprite(ResultTick, "Result_Tick") sprite(BtnFrame, "btn_frame") sprite(DressupZoomin, "dressup_zoomin") \
  sprite(StylishstashBagInfoModels, "stylishstash_bag_info_models") sprite(UnlockLightgray, "unlock_lightgray") \
  sprite(GemsDetail, "gems_detail") sprite(StashEmpty, "stash_empty") sprite(StylestashClose, "stylestash_close") \
  sprite(CameraCorner, "camera_corner") sprite(TutorialBubblePanel, "tutorial_bubble_panel") \
  sprite(IconReqTick, "icon_req_tick") sprite(DressupSpread, "dressup_spread") sprite(IconEdit, "icon_edit") \
  sprite(WhiteCircle, "white_circle") sprite(StylestashPopupGiftDetailbtn, "stylestash_popup_gift_detailbtn") \
  sprite(UiFrame, "ui_frame") sprite(CategoryLips, "category_lips") sprite(Filter, "filter") \
  sprite(TutorialBubbleArrow, "tutorial_bubble_arrow") sprite(IconInbox, "icon_inbox") \
  sprite(StylishstashHow2, "stylishstash_how_2") sprite(StylishstashHow3, "stylishstash_how_3") sprite(Dot, "dot") \
  sprite(KivStylishStashClose, "kiv_stylish_stash_close") sprite(Store, "store") \
  sprite(StylestashPopupBg, "stylestash_popup_bg") sprite(White, "white") sprite(DealItemFrame, "deal_item_frame") \
  sprite(CategoryDresses, "category_dresses") sprite(Video, "video") sprite(Undo, "undo") sprite(SnapIcon, "snap_icon") \
  sprite(DressupWearing, "dressup_wearing") sprite(LabelChallenge, "label_challenge")

// The sprites of the main atlas that code asks for by name.
struct MainUIAtlas {
#define SPRITE(Name, sprite) static constexpr std::string_view Name = sprite;
  MAIN_UI_SPRITES(SPRITE)
#undef SPRITE
#define SPRITE(Name, sprite) Name,
  static constexpr std::string_view All[] = {MAIN_UI_SPRITES(SPRITE)};
#undef SPRITE
};

#undef MAIN_UI_SPRITES
