#include "player/screens/ProfileView.h"

#include "core/extensions/ImageExtensions.h"
#include "data/db/Level.h"
#include "dressup/DressupView.h"
#include "engine/ui/LayoutType.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "startup/Entrance.h"
#include "startup/LevelProductViews.h"
#include "startup/LevelService.h"
#include "ui/BindingManager.h"
#include "ui/Sample.h"
#include "ui/UIEffectManager.h"
#include "ui/UIViewController.h"

static const Registered<ProfileView> registered;
static const Entrance<MainToggleTag::ProfileToggle> entrance([] { UIViewController::Instance().LoadView<ProfileView>(); });
static const Sample<ProfileView> sample([](auto& view) {
  const auto player = std::make_shared<UserData>("sample");
  player->SetDisplayName("Mirabel");
  player->SetFirstLogInDate(DateTime::Of(2026, 3, 5));
  player->SetUserLevel(3);
  player->SetUserXP(350);
  player->SetTopScore(97);
  player->SetBestChallengeScore(4);
  player->SetJoinedFashionChallengeCount(14);
  for (const InBoxObject& message :
       {InBoxObject{.TitleSprite = "category_dresses", .Title = "First Fitting", .ShortDescription = "Your result is waiting",
                    .IsRead = true},
        {.TitleSprite = "challenges", .Title = "Rain on the Boulevard", .ShortDescription = "Your challenge result is in"}})
    player->InBoxObjectList.push_back(std::make_shared<InBoxObject>(message));
  Service<UserDataService>() = std::make_shared<UserDataService>(player);
  Service<LevelService>() = std::make_shared<LevelService>(Service<UserDataService>().Get());
  view.ViewModel().SetHighlightProfileSnapshot(true);
  view.ViewModel().SetHighlightProfileEditName(true);
});

void ProfileView::FinishInit() {
  BindTab<&ProfileView::ProfileToggle>(ProfileContainer);
  BindTab<&ProfileView::InBoxToggle>(InBoxContainer);
  BindTab<&ProfileView::ProfileResultToggle>(ProfileResultContainer);
  ShowPlayer();
  BindName();
  BindBubble<&ProfileViewModel::HighlightProfileSnapshot>(EditIconBtn, SnapShotBubbleText);
  BindBubble<&ProfileViewModel::HighlightProfileEditName>(EditNameBtn, EditNameBubbleText);

  Follow<&ProfileViewModel::InBoxVMList>(InBoxListAdapter);
  Follow<&ProfileViewModel::UnreadCount>([this](int count) { InBoxIndicator->SetCount(count); });

  Follow<&ProfileViewModel::ProfileResultVMList>([this](const auto& results) { ProfileResultList->ShowAnew(results); });
  Follow<&ProfileViewModel::NoEntriesText>(NoEntriesText);
  BindFilter<&ProfileView::ResultAllToggle>(ProfileResultTag::ALL);
  BindFilter<&ProfileView::ResultFashionTogggle>(ProfileResultTag::Fashion);
  BindFilter<&ProfileView::ResultMakeupTogggle>(ProfileResultTag::Makeup);
  BindFilter<&ProfileView::ResultTop10Togggle>(ProfileResultTag::Top10);
  ViewModel().ShowResults(ProfileResultTag::ALL);
}

template <auto Tab>
void ProfileView::BindTab(const Ref<Object>& container) {
  container->SetActive((this->*Tab)->IsOn());
  OnChange<Tab>([container](bool isOn) {
    container->SetActive(isOn);
    if (isOn) SoundManager::Instance()->Play(SoundTag::PageButton, true);
  });
}

template <auto Highlight>
void ProfileView::BindBubble(const Ref<::Button>& button, const Ref<BubbleText>& bubble) {
  Follow<Highlight>([this, button, bubble](bool isOn) {
    if (isOn) ProfileToggle->SetOn(true);
    bubble->SetActive(isOn, true);
    UIEffectManager::Instance()->ShowHighlight(button->Owner().UiRect(), isOn);
  });
}

template <auto Filter>
void ProfileView::BindFilter(ProfileResultTag tag) {
  OnChange<Filter>([this, tag](bool isOn) {
    if (!isOn) return;
    SoundManager::Instance()->Play(SoundTag::PageButton, true);
    ViewModel().ShowResults(tag);
  });
}

template <auto Button>
void ProfileView::BindButton(std::function<void()> action) {
  OnTap<Button>([action = std::move(action)] {
    SoundManager::Instance()->Play(SoundTag::NormalButton, true);
    action();
  });
}

void ProfileView::ShowPlayer() {
  Follow<&ProfileViewModel::ProfileInfoVMList>(ProfileInfoList);
  Follow<&ProfileViewModel::ProfileInfoVMList>([this](const auto& lines) {
    const auto& list = ProfileInfoList->Owner().UiRect();
    list.Owner().Parent()->UiRect().SetHeight(ProfileInfoList->ItemSize() * float(lines.size()) - list.SizeDelta.y);
  });
  OnChange<&ProfileView::ProfileToggle>([this](bool isOn) {
    EditNameInputField->SetValue(ViewModel().DisplayName());  // in place of one that was refused
    if (isOn) ViewModel().UpdateStatistics();
  });
  RefreshPlayerIcon();
  if (const auto levels = Service<LevelService>().Get()) {  // it rises in the dressing room, too, while this waits below
    Follow<&LevelService::UserXP>(*levels, [this] { ShowLevel(); });
    Follow<&LevelService::UserLevel>(*levels, [this] { ShowLevel(); });
  }
  BindButton<&ProfileView::LevelBtn>([] {
    UIViewController::Instance().LoadView<LevelInfoPopupView>(
        [](auto&, auto& popup) { popup.Init(Service<LevelService>()->CurrentLevel()); });
  });
  BindButton<&ProfileView::EditIconBtn>([this] {
    ViewModel().SetHighlightProfileSnapshot(false);
    UIViewController::Instance().LoadView<DressupView>([](auto&, auto& dressup) { dressup.InitProfileSnapShot(); });
  });
  BindButton<&ProfileView::StyleLookBtn>(&Dress);
}

// A new picture may have the old one's address.
void ProfileView::RefreshPlayerIcon() {
  RawImageBindAction::OnUnRegister(*PlayerIcon);
  RawImageBindAction().OnValueChanged(*PlayerIcon, Player().Icon(), [this] {
    PlayerDefaultIcon->SetActive(!PlayerIcon->Texture);
    ImageExtensions::Fill(*PlayerIcon);
  });
}

void ProfileView::Dress() {
  UIEffectManager::Instance()->Transition(true, false, [] {
    UIViewController::Instance().LoadView<DressupView>([](auto&, auto& dressup) { dressup.Init(); });
  }, true);
}

void ProfileView::ShowLevel() {
  const auto levels = Service<LevelService>().Get();
  const auto level = levels->CurrentLevel();
  LevelText->SetText(ToText(level->LevelId));
  LevelBar->SetProgress(levels->IsLastLevel() ? level->RequireXp : levels->LevelXP(), level->RequireXp);
}

void ProfileView::BindName() {
  Follow<&ProfileViewModel::DisplayName>(EditNameInputField);
  BindButton<&ProfileView::EditNameBtn>([this] {
    ViewModel().SetHighlightProfileEditName(false);
    EditNameInputField->SetValue("");
    EditNameInputField->Focus();
  });
  EditNameInputField->Submitted.Connect(
      this, [this](const std::string& name) { ViewModel().Rename(EditNameInputField->WasCancelled() ? "" : name); });
}
