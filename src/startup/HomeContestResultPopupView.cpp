#include "startup/HomeContestResultPopupView.h"

#include "base/Needed.h"
#include "contest/ContestService.h"
#include "contest/ContestWinnerProfileView.h"
#include "contest/LookPreview.h"
#include "core/extensions/ImageExtensions.h"
#include "data/AppDataService.h"
#include "data/GlobalNamingText.h"
#include "data/PopupTag.h"
#include "data/db/Contest.h"
#include "data/db/Popup.h"
#include "player/FirebaseDatabaseService.h"
#include "player/UserDataService.h"
#include "player/screens/NetworkErrorPopup.h"
#include "shell/EventController.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "ui/PopupView.h"
#include "ui/Sample.h"
#include "ui/UIEffectManager.h"
#include "ui/UIViewController.h"

static const Registered<HomeContestResultPopupView> registered;
static const Sample<HomeContestResultPopupView> sample([](auto& view) {
  ContestEntityInfo look{.contest_id = 136, .user_name = "Odalys", .image_path = "Images/Contest/13601.jpg", .rank = "1"};
  look.equipment_meta.EquippedProducts = {9, 11};
  view.ViewModel().Init(std::make_shared<ContestEntityInfo>(look));
});

namespace {

constexpr int FirstWithItems = 135;  // of the contests: nobody noted what was worn before
constexpr int MostTries = 6;

// Who has looked at two of them has seen all that there is to learn.
void OnPreviewClosed() {
  static int viewCount = 0;
  if (++viewCount != 2 || !Service<UserDataService>()->LogFirstStat(std::string(PopupTag::PopupFinishedTutorial))) return;
  SoundManager::Instance()->Play(SoundTag::TutorialComplete);
  const auto row = Service<AppDataService>()->GetPopup(PopupTag::PopupFinishedTutorial);
  const auto show = [row](auto&, auto& popup) { popup.Init(row->Title(), row->Text(), PopupButtonInfo{row->ButtonText()}); };
  if (row) UIViewController::Instance().LoadView<PopupView>(show);
}

void ShowItems(const ContestEntityInfo& entry) {
  const auto& contests = Service<ContestService>()->ContestDic();
  const auto found = contests.find(entry.contest_id);
  const auto contest = found == contests.end() ? nullptr : found->second;
  EventController::Instance().WatchContestWinnerItems(contest);
  LookPreview::Open(entry.zoom_level, contest ? contest->FashionPath() : "", entry.equipment_meta.EquippedProducts, OnPreviewClosed);
}

}  // namespace

bool HomeContestResultPopupViewModel::EnableItemListBtn() const {
  const auto& products = Needed(entity_).equipment_meta.EquippedProducts;
  return entity_->contest_id >= FirstWithItems && !products.empty() && LookPreview::CanOpen(products);
}

void HomeContestResultPopupViewModel::OnItemListBtnClicked() {
  SoundManager::Instance()->Play(SoundTag::NormalButton, true);
  UIEffectManager::Instance()->Transition(false, false, Weakly(this, [this] {
    ShowItems(*entity_);
    View->PanelTweenEffect = PanelTweenEffect::None;  // or the curtain would open on what is left of it
    UIViewController::Instance().CloseView(this, true);
  }), true);
}

// The profile

void HomeContestResultPopupViewModel::OnViewShowing() {
  if (const auto game = GameManager::Instance()) SetLoadingTimeOut(game->NetworkTimeOut, [this] { OnNoAnswer(); });
}

void HomeContestResultPopupViewModel::OnViewProfileBtnClicked() {
  SoundManager::Instance()->Play(SoundTag::NormalButton, true);
  AskForProfile();
}

// Only the newest question counts.
void HomeContestResultPopupViewModel::AskForProfile() {
  ShowLoadingIcon();
  const auto show = [this, question = ++questions_](NetworkStatus, const std::shared_ptr<UserData>& winner) {
    if (question != questions_) return;
    CloseLoadingIcon();
    retry_ = 0;
    if (winner) UIViewController::Instance().LoadView<ContestWinnerProfileView>([&](auto&, auto& profile) { profile.Init(winner); });
  };
  Service<FirebaseDatabaseService>()->GetUserData(entity_->user_id, Weakly(this, show));
}

void HomeContestResultPopupViewModel::OnNoAnswer() {
  CloseLoadingIcon();
  GameManager::Instance()->ShowUnstableNetworkIcon();
  if (++retry_ < MostTries) return AskForProfile();
  retry_ = 0;
  ++questions_;
  NetworkErrorPopup::Show(Weakly(this, [this] { AskForProfile(); }));
}

void HomeContestResultPopupView::FinishInit() {
  HomeContestResultPopupViewModel& model = ViewModel();
  OnTap<&HomeContestResultPopupView::CloseBtn>([&model] { UIViewController::Instance().CloseView(&model, true); });
  OnTap<&HomeContestResultPopupView::ItemListBtn>([&model] { model.OnItemListBtnClicked(); });
  OnTap<&HomeContestResultPopupView::ViewProfileBtn>([&model] { model.OnViewProfileBtnClicked(); });
  const ContestEntityInfo& entry = Needed(model.Entity());
  ItemListBtn->Interactable = model.EnableItemListBtn();
  UserNameText->SetText(entry.user_name);
  RankText->SetText(Format("{0} {1}", GlobalNamingText()->Rank(), entry.rank));
  RawImageBindAction().OnValueChanged(*ContestImage, entry.image_path, [this] { ImageExtensions::Fill(*ContestImage); });
  RawImageBindAction().OnValueChanged(*ProfileImage, UserDataService::UserProfileImagePath(entry.user_id), [this] {
    ImageExtensions::Fill(*ProfileImage);
    DefaultProfileImage->SetActive(!ProfileImage->Texture);
  });
}
