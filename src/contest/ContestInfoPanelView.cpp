#include "contest/ContestInfoPanelView.h"

#include "base/Needed.h"
#include "contest/ContestDressup.h"
#include "contest/ContestImagePpopupView.h"
#include "contest/ContestService.h"
#include "contest/ParticipantReward.h"
#include "contest/SampleContest.h"
#include "data/GlobalNamingText.h"
#include "data/PopupTag.h"
#include "data/db/Contest.h"
#include "player/UserDataService.h"
#include "player/screens/NetworkErrorPopup.h"
#include "rewards/Charge.h"
#include "rewards/Money.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"
#include "shell/TimeManager.h"
#include "shop/DealService.h"
#include "ui/PopupView.h"
#include "ui/Sample.h"
#include "ui/UIEffectManager.h"
#include "ui/UIViewController.h"

static const Registered<ContestInfoPanelView> registered;
static const Sample<ContestInfoPanelView> sample([](auto& panel) { panel.ViewModel().Init(SampleContest()); });

void ContestInfoPanelViewModel::Init(std::shared_ptr<Tovani::KIV::DB::Contest> contest) {
  contest_ = std::move(contest);
  UserDataService()->LogFirstStat(ToText(StatisticsService::FirstStat::CHALLENGE_SPEC_POPUP), ContestService::ParametersOf(*Entry()));
  const auto show = [this](const ContestService::Requirements& requirements) {
    isAnswered_ = true;
    requirements_ = ContestDressup::RowsOf(requirements);
    OnPropertyChanged<&ContestInfoPanelViewModel::ContestRequirementList>();
  };
  Service<ContestService>()->GetContestRequirements(contest_->ContestId, Weakly(this, show));
}

std::shared_ptr<ContestEntityInfo> ContestInfoPanelViewModel::Entry() const { return contest_->ContestEntityInfo(); }

ContestResultElementList::Items ContestInfoPanelViewModel::CRVM() const {
  ContestResultElementList::Items prizes;
  const auto add = [&](const RewardData& reward, const std::optional<std::string>& score) {
    if (reward.RewardType != RewardType::None)
      prizes.push_back(std::make_shared<ContestResultElementViewModel>(reward, PrizeText(reward), score.value_or("")));
  };
  add({contest_->ParticipantCurrencyType(), contest_->ParticipantPrizeFinal(), contest_->ParticipantContent},
      contest_->ParticipantPrizeScore);
  add({contest_->GoodCurrencyType(), contest_->GoodPrizeFinal(), contest_->GoodContent}, contest_->GoodPrizeScore);
  add({contest_->RewardProductType(), contest_->RewardProducrPrizeFinal(), contest_->RewardProductID}, contest_->RewardItemScore);
  return prizes;
}

std::vector<RewardData> ContestInfoPanelViewModel::Fee() const {
  if (Entry()->FeePaid || IsSubmitted()) return {};
  return Money(contest_->ReqCoin, contest_->ReqGem, contest_->ReqTicket);
}

std::shared_ptr<Tovani::KIV::DB::DealTheme> ContestInfoPanelViewModel::Deal() const {
  return DealService::GetDealTheme(contest_->TargetDealThemeId);
}
bool ContestInfoPanelViewModel::IsSubmitted() const { return Entry()->submitted_count > 0; }

std::string ContestInfoPanelViewModel::StyleLookText() const {
  const auto texts = GlobalNamingText();
  return IsSubmitted() ? texts->Retry() : Entry()->FeePaid ? texts->Continue() : texts->Join();
}

bool ContestInfoPanelViewModel::Enter() {
  UserDataService()->LogFirstStat(ToText(StatisticsService::FirstStat::CHALLENGE_SPEC_DRESSUP), ContestService::ParametersOf(*Entry()));
  if (!Entry()->FeePaid && contest_->SubmitEndTime <= TimeManager::Instance()->CurrentTime())
    return PopupView::Tell(PopupTag::PopupChallengeOver), false;
  if (!Entry()->FeePaid && !isAnswered_) return NetworkErrorPopup::Show(WayBack()), false;
  if (!Charge(TransactionPlace::ChallengeFee, Fee())) return false;
  const auto entry = Entry();
  if (!std::exchange(entry->FeePaid, true)) UserDataService()->UpdateContestEntityInfo(entry);
  return true;
}

std::shared_ptr<IDressupContext> ContestInfoPanelViewModel::Context() const { return std::make_shared<ContestDressup>(contest_); }

std::function<void()> ContestInfoPanelViewModel::WayBack() const {
  return [contest = contest_] {
    UIViewController::Instance().LoadView<ContestInfoPanelView>([&](auto&, auto& panel) { panel.Init(contest); });
  };
}

void ContestInfoPanelViewModel::OnViewEntryBtnClicked() {
  UIViewController::Instance().LoadView<ContestImagePpopupView>([entry = Entry(), back = WayBack()](auto&, auto& popup) {
    popup.Init(*entry);
    popup.OnClosed += back;
  });
  UIViewController::Instance().CloseView(this, true);
}

void ContestInfoPanelView::FinishInit() {
  ContestInfoPanelViewModel& model = ViewModel();
  OnTap<&ContestInfoPanelView::StyleLookBtn>([&model] { model.OnStyleLookClicked(); });
  OnTap<&ContestInfoPanelView::ViewEntryBtn>([&model] { model.OnViewEntryBtnClicked(); });
  OnTap<&ContestInfoPanelView::DealButton>([&model] { model.OnDealButtonClicked(); });
  OnTap<&ContestInfoPanelView::CloseBtn>([&model] { UIViewController::Instance().CloseView(&model, true); });
  const auto& contest = Needed(model.Contest());
  model.FetchPlace();
  Title->SetText(contest.Title.value_or(""));
  Description->SetText(contest.RichShowDescription());
  CustomBinding<Image>::OnValueChanged(*Picture, contest.MoodboardIconPath(), nullptr);
  Follow<&ContestInfoPanelViewModel::ContestRequirementList>(RequirementList);
  ContestResultElementList->ShowItems(model.CRVM());
  EntryRewardText->SetText(ParticipantRewardText(model.IsSubmitted()));
  EntryRewardsContainer->SetActive(!ParticipantReward().empty());
  ShowActions();
}

void ContestInfoPanelView::ShowActions() {
  const ContestInfoPanelViewModel& model = ViewModel();
  StyleLookBtn->SetLabel(model.StyleLookText());
  ViewEntryBtn->Owner().SetActive(model.IsSubmitted());
  Fee->ShowPrice(model.Fee());
  FeeContainer->SetActive(!model.Fee().empty());
  DealService::ShowLink(*DealButton, model.Deal());
}
