#include "contest/ContestResultPpopupView.h"

#include "base/Parse.h"
#include "contest/ContestScore.h"
#include "contest/SampleContest.h"
#include "core/extensions/ImageExtensions.h"
#include "data/db/Contest.h"
#include "data/db/Product.h"
#include "player/UserDataService.h"
#include "rewards/AdMobService.h"
#include "rewards/PayOut.h"
#include "shell/ServiceManager.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

using Tovani::KIV::DB::Contest;

static const Registered<ContestResultPpopupView> registered;
static const Sample<ContestResultPpopupView> sample([](auto& popup) {
  const auto message = std::make_shared<InBoxObject>();
  message->ContestEntityInfo = std::make_shared<ContestEntityInfo>(
      ContestEntityInfo{.contest_name = "Rain on the Boulevard", .image_path = "Images/Contest/13601.jpg", .rank = "12", .score = "81%"});
  popup.ViewModel().Init(SampleContest(), message);
});

namespace {

struct Prize {
  RewardData reward;
  int from;  // the lowest score that wins it
};

std::vector<Prize> PrizesOf(const Contest& contest) {
  const RewardData participant{contest.ParticipantCurrencyType(), contest.ParticipantPrizeFinal(), contest.ParticipantContent};
  const RewardData good{contest.GoodCurrencyType(), contest.GoodPrizeFinal(), contest.GoodContent};
  const RewardData item{contest.RewardProductType(), contest.RewardProducrPrizeFinal(), contest.RewardProductID};
  std::vector<Prize> prizes = {{participant, PercentOf(contest.ParticipantPrizeScore)}, {good, PercentOf(contest.GoodPrizeScore)}};
  if (item.RewardType != RewardType::None) prizes.push_back({item, PercentOf(contest.RewardItemScore)});
  return prizes;
}

// A film makes the money more, and nothing else. A product comes once.
std::vector<RewardData> Won(const Contest& contest, int score, int factor) {
  std::vector<RewardData> won;
  for (auto [reward, from] : PrizesOf(contest)) {
    const auto product = reward.RewardType == RewardType::Product ? contest.RewardProduct() : nullptr;
    if (score < from || (product && product->IsOwnedOrRented())) continue;
    if (reward.RewardType != RewardType::Product) reward.Amount *= factor;
    won.push_back(reward);
  }
  return won;
}

}  // namespace

void ContestResultPpopupViewModel::Init(std::shared_ptr<Contest> contest, std::shared_ptr<::InBoxObject> message) {
  contest_ = std::move(contest), message_ = std::move(message);
}

int ContestResultPpopupViewModel::Score() const { return Entry().score.empty() ? 50 : PercentOf(Entry().score); }

ContestResultElementList::Items ContestResultPpopupViewModel::CRVM() const {
  ContestResultElementList::Items rows;
  const auto prizes = PrizesOf(Needed(contest_));
  for (std::size_t i = 0; i < prizes.size(); ++i) {
    const auto& [reward, from] = prizes[i];
    const int to = i + 1 < prizes.size() ? prizes[i + 1].from - 1 : 100;
    const std::string scores = to < 100 ? Format("{0} - {1}%", from, to) : Format("{0}%+", from);
    rows.push_back(std::make_shared<ContestResultElementViewModel>(reward, PrizeText(reward), scores));
    if (Score() >= from && Score() <= to) rows.back()->IsMetReq = true;
  }
  return rows;
}

bool ContestResultPpopupViewModel::CanCollect() const { return !Entry().rewarded && !Needed(contest_).ContestEntityInfo()->rewarded; }

bool ContestResultPpopupViewModel::AdLoadeded() const { return IsFilmThere(); }

// Noted before anything is given, in the player's own entry, too: the large result screen pays for the same.
void ContestResultPpopupViewModel::Collect(int factor) {
  if (!CanCollect()) return;
  const auto entry = contest_->ContestEntityInfo();
  entry->rewarded = message_->ContestEntityInfo->rewarded = message_->IsRewarded = true;
  UserDataService()->UpdateContestEntityInfo(entry);
  UserDataService()->UpdateInBoxObject(message_);
  PayOut(TransactionPlace::ChallengeResult, Won(*contest_, Score(), factor));
  UIViewController::Instance().CloseView(this, true);
}

// Without the film's end nothing is collected, and the popup is still there.
void ContestResultPpopupViewModel::OnDoubleBtnClicked() {
  if (Player().IsAdsFree()) return Collect(2);
  Service<AdMobService>()->ShowRewardedAd(Weakly(this, [this] { Collect(2); }));
}

void ContestResultPpopupView::FinishInit() {
  ContestResultPpopupViewModel& model = ViewModel();
  const ContestEntityInfo& entry = model.Entry();
  Title->SetText(entry.contest_name);
  Score->SetText(Format("{0}%", model.Score()));
  Rank->SetText(entry.rank.empty() ? "0" : entry.rank);
  RawImageBindAction().OnValueChanged(*SubmitImage, entry.image_path, [this] { ImageExtensions::Fill(*SubmitImage); });
  ListView->ShowItems(model.CRVM());
  CollectBtn->Interactable = DoubleBtn->Interactable = model.CanCollect();
  DoubleBtn->Owner().SetActive(model.AdLoadeded());
  OnTap<&ContestResultPpopupView::CollectBtn>([&model] { model.OnCollectBtnClicked(); });
  OnTap<&ContestResultPpopupView::DoubleBtn>([&model] { model.OnDoubleBtnClicked(); });
  OnTap<&ContestResultPpopupView::CloseBtn>([&model] { UIViewController::Instance().CloseView(&model, true); });
}
