#include <map>

#include "challenges/RequestService.h"
#include "contest/ParticipantReward.h"
#include "data/AppDataService.h"
#include "data/sqlite/ISQLiteConnection.h"
#include "data/db/Product.h"
#include "data/db/Request.h"
#include "data/db/RequestStar.h"
#include "events/wheel/DailyWheelView.h"
#include "rewards/PayOut.h"
#include "shell/GameManager.h"
#include "shop/BoughtProduct.h"
#include "startup/LevelService.h"
#include "tests/FetchSettings.h"
#include "tests/events/PublishedEvents.h"

using Tovani::KIV::DB::Product;

namespace {

constexpr int Evenings = 28, Looks = 6, NewPieces = 3;
constexpr int EvenScore = 250;  // of a client who is content

// She dresses six people and a client each evening, buys three new pieces, watches one film for the reel and one for the wheel,
// takes all that is free, and never pays.
class FourWeeks : public PublishedEvents {
 protected:
  FourWeeks() {
    std::filesystem::copy(ContentFile("../downloads/appdb/1/app.db"), registry.folder / "app.db");
    Service<AppDataService>() = std::make_shared<AppDataService>(registry.folder / "app.db");
    FetchSettings(engine);
    Service<LevelService>() = std::make_shared<LevelService>(Service<UserDataService>().Get());
    Service<RequestService>() = std::make_shared<RequestService>();
    for (const auto& product : Service<AppDataService>()->GetProductsE().ToList()) {
      const bool isForGems = product->CurrencyType() == CurrencyType::CURRENCY_GEM;
      prices_[product->ProductId] = InCoins(isForGems ? RewardType::Gem : RewardType::Coin, product->Amount);
      if (product->CanBuy() && !isForGems && !product->IsLockedByLevel()) shop_.push_back(product);
    }
    player().SetCoin(1'000'000);
  }

  // As the treasury changes them.
  static int InCoins(RewardType type, int amount) {
    return type == RewardType::Coin ? amount : type == RewardType::Gem ? amount * 30 : type == RewardType::Ticket ? amount * 60 : 0;
  }
  int Wealth() const {
    int sum = player().Coin() + InCoins(RewardType::Gem, player().Gem()) + InCoins(RewardType::Ticket, player().Ticket());
    for (const OwedReward& owed : player().OwedRewards) sum += InCoins(owed.Type, owed.Amount);
    for (const int piece : player().OwenedProducts) sum += prices_.at(piece);
    return sum;
  }
  template <class Action>
  int Earned(const Action& action) {
    const int before = Wealth();
    action();
    return Wealth() - before;
  }

  void DressPeople() {
    for (int look = 0; look < Looks; ++look) GetParticipantReward();
    RequestService& clients = *Service<RequestService>().Get();
    const auto client = clients.EnsureCurrentRequest();
    player().SetTicket(player().Ticket() + client->ReqTicket);
    ASSERT_TRUE(clients.PayFee(*client));
    clients.Finish(client, *clients.GetRequestStarByScore(EvenScore));
  }
  void BuyNewPieces() {
    for (int i = 0; i < NewPieces; ++i, shop_.pop_back()) {
      const int price = shop_.back()->Amount;
      ASSERT_TRUE(GameManager::Instance()->SpendCurrency(CurrencyType::CURRENCY_COIN, price, TransactionPlace::ProductPreview));
      KeepBoughtProduct(*shop_.back(), price);
    }
  }

  // Each of them says how many things there were.
  static int Turn(DailyWheelViewModel::Type wheel) {
    DailyWheelViewModel model;
    model.Init(wheel);
    const bool hasSpin = model.HasSpin();
    model.OnPressSpinWheel();
    return hasSpin;
  }
  static int ClaimFund() {
    GrowthFundController& fund = *Service<GrowthFundController>().Get();
    int rewards = 0;
    for (const auto& row : fund.Rows())
      if (fund.StateOf(row.Rewards.front()) == RewardState::Claim) fund.ClaimReward(row.Rewards.front()), ++rewards;
    return rewards;
  }
  static int TakeAllThatIsFree() {
    int things = Turn(DailyWheelViewModel::Type::Free) + ClaimFund();
    for (const auto& cabinet : openCabinets()) things += Claim(*cabinet);
    things += Claim(*reel());
    GameManager::Instance()->Give(RewardType::SpinWheel, SpinWheelService::VideoTier, 1, TransactionPlace::VideoSpin);
    Turn(DailyWheelViewModel::Type::Video);
    WatchFilm(*reel());
    return things;
  }

 private:
  std::map<int, int> prices_;
  std::vector<std::shared_ptr<Product>> shop_;
};

}  // namespace

TEST_F(FourWeeks, AreAGameForThoseWhoNeverPay) {
  constexpr int DaysOfABox = 7, OpensOn = 2, IsFullOn = 6;
  GoTo(DateTime::Of(2026, 12, 16, 19));
  int given = 0, earned = 0;
  for (int evening = 1; evening <= Evenings; ++evening) {
    StartGame();
    int things = 0;
    given += Earned([&] { things = TakeAllThatIsFree(); });
    earned += Earned([&] { DressPeople(); });
    BuyNewPieces();
    std::cout << Format("Evening {0}, level {1}: {2} free things, {3} gems in the box; so far {4} coins for nothing, {5} for her work\n",
                        evening, player().UserLevel(), things, player().StashGem(), given, earned);
    EXPECT_GT(things, 0);
    const int eveningOfBox = (evening - 1) % DaysOfABox + 1;
    EXPECT_EQ(box().CanBuy(), eveningOfBox >= OpensOn);
    EXPECT_EQ(box().IsFull(), eveningOfBox >= IsFullOn);
    UIViewController::Clear();
    TimeManager::Instance()->AddCurrentTimeTemp(24);
  }
  EXPECT_LT(given, earned);
}
