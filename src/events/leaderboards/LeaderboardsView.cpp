#include "events/leaderboards/LeaderboardsView.h"

#include <algorithm>

#include "base/Needed.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shell/TimeManager.h"
#include "ui/Sample.h"
#include "ui/TimeLeft.h"
#include "ui/UIViewController.h"

using Pellida::Leaderboards::LeaderboardService;

namespace {

LeaderboardService& Boards() { return Needed(Service<LeaderboardService>().Get()); }

template <class T>
void ShowTwelve(T& view) {
  Service<LeaderboardService>() = std::make_shared<LeaderboardService>();
  Boards().LeaderboardDataList = {{.id = 1, .title = "The Long Hem",
                                   .description = "One stitch for every look. Whoever sews furthest wins.",
                                   .eventEndTime = TimeManager::Instance()->CurrentTime().AddHours(54)}};
  int id = 1;
  for (const char* name : {"Odile", "Bram", "Isaura", "Kit", "Wren", "Marguerite", "Tomas", "Ines", "Clem", "Anouk", "Ada", "Jules"})
    Boards().LeaderboardPlayerDataList[1].push_back({id, id * 37 % 101 * 10, name}), ++id;
  view.ViewModel().OnViewShowing();
}

// The player's row and two above it.
template <class View>
void ShowRanking(View& view) {
  view.template Follow<&LeaderboardsViewModel::LeaderboardElementList>(view.LeaderboardAdapter);
  view.LeaderboardAdapter->InitAdapter([&view] { view.LeaderboardAdapter->ClampObjectWithinView(view.ViewModel().PlayerIndex); });
  GameManager::Instance()->Delay(0.25f, Weakly(&view, [&view] {
    if (!view.ViewModel().LeaderboardElementList.empty())
      view.LeaderboardAdapter->SmoothScrollTo(std::max(view.ViewModel().PlayerIndex - 2, 0), 1, 0, 0);
  }));
}

}  // namespace

static const Registered<LeaderboardsElementView> registeredElement;
static const Registered<LeaderboardsListAdapter> registeredList;
static const Registered<LeaderboardsStartView> registeredStart;
static const Registered<LeaderboardsView> registered;
static const Registered<LeaderboardsRewardView> registeredReward;
static const Sample<LeaderboardsStartView> sampleStart(ShowTwelve);
static const Sample<LeaderboardsView> sample(ShowTwelve);
static const Sample<LeaderboardsRewardView> sampleReward(ShowTwelve);

// One row

void LeaderboardsElementViewModel::OnClickObject() {
  if (isPlayer) Boards().CollectReward(LeaderboardsStartViewModel::Shown);
}

void LeaderboardsElementView::ShowItem() {
  const LeaderboardsElementViewModel& row = ViewModel();
  rank->SetText(ToText(row.Rank));
  profileName->SetText(row.Name);
  points->SetText(ToText(row.Score));
  playerBG->SetActive(row.isPlayer);
}

// The list

void LeaderboardsListAdapter::OnLateFrame() {
  ElementListAdapter::OnLateFrame();
  if (focusIdx_ >= 0) KeepInSight();
}

bool LeaderboardsListAdapter::ClampObjectWithinView(int index) {
  focusIdx_ = index;
  if (!IsItemVisible(index)) return false;
  objToFollow_ = VisibleItem(index)->Root;
  if (objOnTop_) return true;
  objOnTop_ = &ItemPrefab->CopyTo(Owner());
  objOnTop_->SetActive(true);
  objOnTop_->Get<LeaderboardsElementView>()->SetItemData(Data[index].get(), index);
  return true;
}

// It may have left between two frames: then the copy waits at the edge behind which the row is.
void LeaderboardsListAdapter::KeepInSight() {
  const bool isVisible = ClampObjectWithinView(focusIdx_);
  if (!objOnTop_ || VisibleItems().empty()) return;
  const Rect window = Scroll().Viewport->WorldRect(), copy = objOnTop_->UiRect().WorldRect();
  const float lowest = window.y + copy.height / 2, highest = window.y + window.height - copy.height / 2;
  const float gone = focusIdx_ < VisibleItems().front()->ItemIndex ? highest : lowest;
  const float place = isVisible ? std::clamp(objToFollow_->UiRect().WorldRect().Center().y, lowest, highest) : gone;
  objOnTop_->SetPosition({window.Center().x, place, 0});
}

// What they show

void LeaderboardsStartViewModel::OnViewShowing() {
  BaseViewModel::OnViewShowing();
  if (const auto* board = Boards().GetLeaderBoardData(Shown)) LeaderboardsData = *board;
  LeaderboardPlayerData = Boards().Ranking(Shown);
}

void LeaderboardsStartViewModel::OnViewUpdate() {
  BaseViewModel::OnViewUpdate();
  OnPropertyChanged<&LeaderboardsStartViewModel::TimeRemaining>();
}

std::string LeaderboardsStartViewModel::TimeRemaining() const {
  if (!LeaderboardsData) return "";
  return TextHelpers::GetLeastTimeFormat(std::max(LeaderboardsData->eventEndTime - TimeManager::Instance()->CurrentTime(), TimeSpan()));
}

void LeaderboardsStartViewModel::OnPressStartButton() {
  UIViewController::Instance().CloseView(this, true);
  UIViewController::Instance().LoadView<LeaderboardsView>();
}

void LeaderboardsViewModel::OnViewShowing() {
  LeaderboardsStartViewModel::OnViewShowing();
  CreateRewardList();
}

void LeaderboardsViewModel::CreateRewardList() {
  LeaderboardElementList.clear();
  for (const auto& player : LeaderboardPlayerData) {
    const auto row = std::make_shared<LeaderboardsElementViewModel>();
    row->isPlayer = player.id == PlayersId;
    if (row->isPlayer) PlayerIndex = int(LeaderboardElementList.size());
    row->Name = row->isPlayer ? "You" : player.name;
    row->Score = player.points;
    LeaderboardElementList.push_back(row);
    row->Rank = int(LeaderboardElementList.size());
  }
}

void LeaderboardsViewModel::OnPressTargetGoal() { UIViewController::Instance().LoadView<LeaderboardsRewardView>(); }
void LeaderboardsViewModel::OnPressBackButton() { UIViewController::Instance().CloseView(this, true); }

void LeaderboardsRewardViewModel::OnPressClaimButton() {
  const std::function<void()> close = Weakly(this, [this] { UIViewController::Instance().CloseView(this, true); });
  if (!Boards().CollectReward(Shown, close)) close();
}

// The screens

void LeaderboardsStartView::FinishInit() {
  OnTap<&LeaderboardsStartView::btnStart>([this] { animationProfile->Play("Close", [this] { ViewModel().OnPressStartButton(); }); });
  Follow<&LeaderboardsStartViewModel::TimeRemaining>(timeLeftTxt);
  fillText->SetText(Format("{0} / {1}", 0, ViewModel().LeaderboardPlayerData.size()));
  if (ViewModel().LeaderboardsData) titleText->SetText(ViewModel().LeaderboardsData->title);
}

void LeaderboardsView::FinishInit() {
  OnTap<&LeaderboardsView::btnBack>([this] { animationProfile->Play("Close", [this] { ViewModel().OnPressBackButton(); }); });
  OnChange<&LeaderboardsView::btnTargetGoal>([this] { ViewModel().OnPressTargetGoal(); });
  Follow<&LeaderboardsStartViewModel::TimeRemaining>(timeLeftTxt);
  ShowRanking(*this);
  UpdateProgress();
}

void LeaderboardsView::UpdateProgress() {
  const auto collected = Boards().GetLeaderboardRewardsCollected(LeaderboardsViewModel::Shown);
  const std::size_t players = ViewModel().LeaderboardPlayerData.size();
  fillImage->AnchorMax = {players == 0 ? 0 : float(collected) / float(players), 1};
  fillText->SetText(Format("{0} / {1}", collected, players));
  if (!ViewModel().LeaderboardsData) return;
  titleText->SetText(ViewModel().LeaderboardsData->title);
  descText->SetText(ViewModel().LeaderboardsData->description);
}

void LeaderboardsRewardView::FinishInit() {
  OnTap<&LeaderboardsRewardView::claimButton>([this] { ViewModel().OnPressClaimButton(); });
  if (ViewModel().LeaderboardsData) titleText->SetText(ViewModel().LeaderboardsData->title);
  ShowRanking(*this);
}
