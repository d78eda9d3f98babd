#include "startup/HomeElementView.h"

#include "contest/ContestService.h"
#include "contest/SampleContest.h"
#include "core/extensions/ImageExtensions.h"
#include "data/GlobalNamingText.h"
#include "data/db/Contest.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "startup/HomeContestResultPopupView.h"
#include "ui/After.h"
#include "ui/Sample.h"
#include "ui/UIEffectManager.h"
#include "ui/UIViewController.h"

static const Registered<HomeContestResultElementView> registeredPage;
static const Registered<HomeElementListAdapter> registeredPages;
static const Registered<HomeElementView> registered;
static const Registered<HomeListAdapter> registeredList;
static const Sample<HomeElementView> sample([](auto& row) {
  static HomeElementViewModel rain(SampleContest());
  std::vector<std::shared_ptr<ContestEntityInfo>> entries;
  for (int rank = 1; rank <= 3; ++rank)
    entries.push_back(std::make_shared<ContestEntityInfo>(
        ContestEntityInfo{.user_name = "Odalys", .image_path = Format("Images/Contest/1360{0}.jpg", rank), .rank = ToText(rank)}));
  rain.SetTopTen(entries);
  row.SetItemData(&rain, 1);
});

namespace {
constexpr float HintSeconds = 4;
}

// The looks

std::string HomeContestResultElementViewModel::ProfileImagePath() const { return ::UserDataService::UserProfileImagePath(Entity->user_id); }

void HomeContestResultElementViewModel::OnBtnClicked() const {
  if (Entity->equipment_meta.EquippedProducts.empty()) return;
  SoundManager::Instance()->Play(SoundTag::SelectChallenge, true);
  UIViewController::Instance().LoadView<HomeContestResultPopupView>([this](auto&, auto& popup) { popup.Init(Entity); });
}

void HomeContestResultElementView::ShowItem() {
  LoadingIcon->Owner().SetActive(true);
  Follow<&HomeContestResultElementViewModel::IconName>(Icon, [this] {
    LoadingIcon->Owner().SetActive(false);
    ImageExtensions::Fill(*Icon, 0);  // whatever is cut, it isn't her head
  });
  DefaultPlayerIcon->SetActive(true);
  Follow<&HomeContestResultElementViewModel::ProfileImagePath>(PlayerProfileIcon, [this] {
    ImageExtensions::Fill(*PlayerProfileIcon);
    DefaultPlayerIcon->SetActive(!PlayerProfileIcon->Texture);
  });
  const ContestEntityInfo& entry = *ViewModel().Entity;
  UserName->SetText(entry.user_name);
  ContestRank->SetText(Format("{0} {1}", GlobalNamingText()->Rank(), entry.rank));
  Follow<&HomeContestResultElementViewModel::IsInFront>(StyledBy);
  OnTap<&HomeContestResultElementView::Btn>([this] { ViewModel().OnBtnClicked(); });
}

// The contest

void HomeElementViewModel::GetTopTen() {
  if (!topTen_.empty()) return;
  Service<ContestService>()->ActionGetTopTen(Contest->ContestId, Weakly(this, [this](const auto& entries) { SetTopTen(entries); }));
}

void HomeElementViewModel::SetTopTen(const std::vector<std::shared_ptr<ContestEntityInfo>>& entries) {
  topTen_.clear();
  for (const auto& entry : entries) topTen_.push_back(std::make_shared<HomeContestResultElementViewModel>(entry));
  OnPropertyChanged<&HomeElementViewModel::TopTen>();
}

void HomeElementViewModel::ShowPage(int page) const {
  for (int i = 0; i < int(topTen_.size()); ++i) topTen_[std::size_t(i)]->SetInFront(i == page);
}

void HomeElementView::ShowItem() {
  HomeElementViewModel& model = ViewModel();
  ContestName->SetText(model.Contest->Title.value_or(""));
  CustomBinding<Image>::OnValueChanged(*ContestTypeIcon, std::string(model.Contest->ContestTypeIcon()), nullptr);
  HomeElementListAdapter->OnPageChanged = [this](int page) { ViewModel().ShowPage(page); };
  HomeElementListAdapter->ShowItems({});  // or it would stay where the contest before was left
  Follow<&HomeElementViewModel::TopTen>(HomeElementListAdapter);
  model.GetTopTen();
  ShowHint(VMIndex == 0 && BaseViewModel::UserDataService()->LogFirstStat("Finished_Winner_Gallery_Tutorial"));
}

void HomeElementView::ShowHint(bool isOn) {
  BubbleText->SetActive(isOn, false);
  if (!isOn) return UIEffectManager::Instance()->DisableHighlight(*FirstLook);
  BubbleText->SetText(GlobalNamingText()->TapToCheckWinner());
  UIEffectManager::Instance()->Highlight(*FirstLook, false);
  After(this, HintSeconds, [this] { ShowHint(false); });
}
