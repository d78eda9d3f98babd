#include "contest/ContestDressup.h"

#include "challenges/DetailPanelView.h"
#include "contest/AskForSubmitPopupView.h"
#include "contest/ContestService.h"
#include "contest/ThanksForSubmitPopupView.h"
#include "contest/WornLook.h"
#include "data/GlobalNamingText.h"
#include "data/PopupTag.h"
#include "dressup/DressupViewModel.h"
#include "player/UserDataService.h"
#include "player/screens/RetryOnTimeOut.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"
#include "shop/DealService.h"
#include "ui/PopupView.h"
#include "ui/UIViewController.h"

using FirstStat = StatisticsService::FirstStat;

namespace {

void Reach(FirstStat stat, const EventParameters& parameters) { Service<UserDataService>()->LogFirstStat(ToText(stat), parameters); }

void ShowThanks(const ContestDressup::Contest& contest, const std::shared_ptr<Texture>& photo) {
  UIViewController::Instance().LoadView<ThanksForSubmitPopupView>(
      [=](auto&, auto& popup) { popup.Init(photo, contest->ResultDate()); });
}

}  // namespace

ContestDressup::ContestDressup(Contest contest) : contest_(std::move(contest)) {
  Service<ContestService>()->SetCurrenctContest(contest_->ContestEntityInfo());
}

ContestDressup::~ContestDressup() {
  const auto contests = Service<ContestService>().Get();
  const auto current = contests ? contests->CurrentContest() : nullptr;
  if (current && current->contest_id == contest_->ContestId) contests->ReleaseCurrentContest();
}

RequirementList::Items ContestDressup::RowsOf(const Requirements& requirements,
                                              const std::optional<RequirementElementViewModel::Look>& look) {
  auto rows = RequirementList::Of(requirements, look);
  if (rows.empty()) rows.push_back(std::make_shared<RequirementElementViewModel>(GlobalNamingText::InUse()->StyleALook()));
  return rows;
}

std::string ContestDressup::Key() const { return Format("contest_{0}", contest_->ContestId); }
int ContestDressup::TargetDealThemeId() const {
  return DealService::GetDealTheme(contest_->TargetDealThemeId) ? contest_->TargetDealThemeId : 0;
}
EventParameters ContestDressup::Parameters() const { return ContestService::ParametersOf(*contest_->ContestEntityInfo()); }

// The entry knows how she left this screen. What was kept while she was being dressed is newer if the game ended before that.
std::vector<int> ContestDressup::FirstOutfit(std::vector<int> kept) const {
  return kept.empty() ? contest_->ContestEntityInfo()->PreEnter_equipment_meta.EquippedProducts : kept;
}

void ContestDressup::OnOpened(DressupViewModel& dressup) {
  if (!contest_->ContestEntityInfo()->PreEnter_equipment_meta.EquippedProducts.empty()) return;  // the player has been here before
  const UserData& player = Player();
  EventParameters parameters = Parameters();
  parameters.Set("coinsEntryPrice", ToText(player.Coin()));
  parameters.Set("gemsEntryPrice", ToText(player.Gem()));
  parameters.Set("ticketEntryPrice", ToText(player.Ticket()));
  Service<StatisticsService>()->LogEvent("startChallenge", parameters);
  dressup.OnDealBtnClicked();
}

void ContestDressup::OnClosed(const std::vector<int>& outfit) {
  const auto entry = contest_->ContestEntityInfo();
  entry->PreEnter_equipment_meta.EquippedProducts = outfit;
  Service<UserDataService>()->UpdateContestEntityInfo(entry);
}

void ContestDressup::CountRequirements(DressupViewModel&, Counted counted) {
  const auto count = [counted = std::move(counted), parameters = Parameters()](const Requirements& requirements) {
    const int met = RequirementMatcher::CountMet(requirements, WornLook(false));
    if (met > 0) Reach(FirstStat::CHALLENGE_COMPLETE_REQUIREMENT, parameters);
    if (met == std::ssize(requirements)) Reach(FirstStat::CHALLENGE_COMPLETE_ALL_REQUIREMENT, parameters);
    counted(met, int(requirements.size()));
  };
  Service<ContestService>()->GetContestRequirements(contest_->ContestId, count);
}

void ContestDressup::OpenReview(DressupViewModel& dressup) {
  const auto open = [contest = contest_, &dressup](const Requirements& requirements) {
    DetailPanelViewModel::Challenge challenge{.Title = contest->Title.value_or(""), .Description = contest->RichShowDescription(),
                                              .Requirements = RowsOf(requirements, WornLook(false)),
                                              .SubmitText = GlobalNamingText::InUse()->Submit(),
                                              .Place = TransactionPlace::ChallengeDressup, .Closes = contest->SubmitEndTime,
                                              .CanGoOnUnbought = true};
    UIViewController::Instance().LoadView<DetailPanelView>([&](auto&, auto& panel) { panel.Init(std::move(challenge), dressup); });
  };
  Service<ContestService>()->GetContestRequirements(contest_->ContestId, Weakly(&dressup, open));
}

// The look may be taken when the player has given up waiting and left. It is an entry all the same.
void ContestDressup::Submit(DressupViewModel& dressup, const std::shared_ptr<Texture>& photo) {
  Reach(FirstStat::CHALLENGE_TAKE_SNAPSHOT, Parameters());
  const auto submit = [contest = contest_, parameters = Parameters(), photo, screen = Ref(&dressup)](AskForSubmitPopupViewModel& popup) {
    popup.ShowLoadingIcon();
    Service<ContestService>()->Submit(contest, *photo, [=, popup = Ref(&popup)] {
      Reach(FirstStat::CHALLENGE_COMPLETE, parameters);
      ShowThanks(contest, photo);
      if (!popup) return;
      popup->CloseLoadingIcon();
      UIViewController::Instance().CloseView(popup.Get(), true);
      if (screen) screen->LeaveFor(nullptr);
    }, [=, popup = Ref(&popup)] {
      if (popup) popup->CloseLoadingIcon(), UIViewController::Instance().CloseView(popup.Get(), true);
      if (screen) screen->LeaveFor([] { PopupView::Tell(PopupTag::PopupChallengeOver); });
    });
  };
  UIViewController::Instance().LoadView<AskForSubmitPopupView>([&](auto&, auto& popup) {
    popup.Init(photo, submit);
    RetryOnTimeOut(popup, [&popup] { popup.OnYesBtnClicked(); });
  });
}
