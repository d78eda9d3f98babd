#include "base/RandomId.h"
#include "core/extensions/Random.h"
#include "data/GlobalNamingText.h"
#include "events/BuyFromEvent.h"
#include "events/collections/CollectionsConvertGemView.h"
#include "events/collections/CollectionsService.h"
#include "events/wheel/DailyWheelView.h"
#include "player/UserDataService.h"
#include "rewards/AdMobService.h"
#include "rewards/PayOut.h"
#include "shell/GameManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "shop/IAPManager.h"
#include "shop/IAPService.h"
#include "ui/UIViewController.h"

using Pellida::CollectionsEvent::CollectionsConvertGemView;
using Pellida::CollectionsEvent::CollectionsService;
using Tovani::KIV::DB::SpinWheelTier;

static Order OrderOfSpin(const SpinWheelTier& golden) {
  IAPObject sold;
  sold.Id = SpinWheelService::GoldenTier, sold.IAPType = IAPType::SpinWheel;
  sold.Sku = golden.SKU, sold.Price = IAPObject::PriceIn(golden.Price);
  return {"SpinWheel", sold, GlobalNamingText::InUse()->Spin()};
}
static const Delivery goldenSpin("SpinWheel", [](const Order&) {
  GameManager::Instance()->Give(RewardType::SpinWheel, SpinWheelService::GoldenTier, 1, TransactionPlace::IAPSpin);
}, [](const std::string& sku) -> std::optional<Order> {
  const auto wheels = Service<SpinWheelService>().Get();
  const SpinWheelTier* golden = wheels ? wheels->GoldenWheel() : nullptr;
  if (!golden || golden->SKU != sku) return std::nullopt;
  return OrderOfSpin(*golden);
});

void DailyWheelViewModel::Init(Type type, int tierLevel) {
  type_ = type;
  tier_ = type == Type::Reward ? tierLevel : int(type);
  OnPropertyChanged<&DailyWheelViewModel::SpinnerContents>();
  UpdateText();
  const auto golden = Service<SpinWheelService>()->GoldenWheel();
  if (type == Type::IAP && golden)
    IAPManager::Instance()->FetchAdditionProduct(golden->SKU, Weakly(this, [this](const auto&) { UpdateText(); }));
}

int DailyWheelViewModel::OwnedSpins() const { return Service<SpinWheelService>()->GetOwnedSpinWheel(tier_) + int(isInPlay_); }

TransactionPlace DailyWheelViewModel::Place() const {
  if (type_ == Type::Video) return TransactionPlace::VideoSpin;
  if (type_ == Type::IAP) return TransactionPlace::IAPSpin;
  return type_ == Type::Reward ? TransactionPlace::RewardSpin : TransactionPlace::FreeSpin;
}

void DailyWheelViewModel::UpdateText() {
  const auto texts = GlobalNamingText();
  const int spins = OwnedSpins();
  if (type_ == Type::Free) spinText_ = spins > 0 ? Format(texts->FreeSpins(), spins) : texts->FreeSpin();
  else if (type_ == Type::Reward || (type_ == Type::Video && spins < 1)) spinText_ = texts->Spin();
  else if (spins > 0) spinText_ = Format(texts->Spins(), spins);
  else if (const auto golden = Service<SpinWheelService>()->GoldenWheel())
    spinText_ = Format(texts->SpinFor(), IAPManager::PriceOf(golden->SKU, golden->Price));
  OnPropertyChanged<&DailyWheelViewModel::SpinText>();
  OnPropertyChanged<&DailyWheelViewModel::HasSpin>();
  if (type_ == Type::Reward && spins < 1) UIViewController::Instance().CloseView(this);
}

int DailyWheelViewModel::Draw(int panels) { return Random::Range(0, panels); }

bool DailyWheelViewModel::CanPress() const { return !isAnimating_ && (HasSpin() || type_ == Type::Video || type_ == Type::IAP); }

bool DailyWheelViewModel::CostsFilm() const {
  return type_ == Type::Video && !HasSpin() && !Player().IsAdsFree();
}

void DailyWheelViewModel::OnPressSpinWheel() {
  if (!CanPress() || isInPlay_) return;
  if (HasSpin()) Spin();
  else if (type_ == Type::Video) WatchFilm();
  else Buy();
}

// The spin goes and the prize is owed in one frame, whatever becomes of the wheel.
void DailyWheelViewModel::Spin() {
  const auto& panels = SpinnerContents();
  if (panels.empty()) return;
  if (!GameManager::Instance()->SpendCurrency(RewardType::SpinWheel, 1, tier_, Place(), {.canShowNotEnough = false})) return;
  target_ = Draw(int(panels.size()));
  payment_ = RandomId();
  const RewardData prize = panels[std::size_t(target_)].Reward();
  const auto collections = Service<CollectionsService>().Get();
  const RewardData worth = collections ? collections->WorthOf(prize) : prize;
  isCardTooMany_ = worth != prize;
  Owe(Place(), {worth}, payment_);
  isAnimating_ = isInPlay_ = true;
  OnPropertyChanged<&DailyWheelViewModel::IsAnimating>();
}

// Whoever has watched has the spin, with or without the screen.
void DailyWheelViewModel::WatchFilm() {
  const std::function<void()> spin = Weakly(this, [this] { OnPressSpinWheel(); });
  const auto onVideoWatched = [spin] {
    GameManager::Instance()->Give(RewardType::SpinWheel, SpinWheelService::VideoTier, 1, TransactionPlace::VideoSpin);
    SoundManager::Instance()->Play(SoundTag::LevelUp, true);
    spin();
  };
  if (Player().IsAdsFree()) onVideoWatched();
  else Service<AdMobService>()->ShowRewardedAd(onVideoWatched);
}

void DailyWheelViewModel::Buy() {
  if (const SpinWheelTier* golden = Service<SpinWheelService>()->GoldenWheel())
    BuyFromEvent(*this, OrderOfSpin(*golden), Weakly(this, [this] { OnPressSpinWheel(); }));
}

void DailyWheelViewModel::OnRewardSelected() {
  if (!std::exchange(isAnimating_, false)) return;
  OnPropertyChanged<&DailyWheelViewModel::IsAnimating>();
  const std::function<void()> claimed = Weakly(this, [this] { OnClaimReward(); });
  if (!isCardTooMany_) return PayOutPayment(payment_, true, claimed);
  UIViewController::Instance().LoadView<CollectionsConvertGemView>([claimed, payment = payment_](auto&, auto& popup) {
    popup.Payment = payment, popup.OnCloseRewardView = claimed;
  });
}

// After the last free spin comes the wheel for a film, and after that the golden one, if there is one today.
void DailyWheelViewModel::OnClaimReward() {
  isInPlay_ = false;
  if (type_ == Type::Free && !HasSpin()) Init(Type::Video);
  else if (type_ == Type::Video || (type_ == Type::IAP && !Service<SpinWheelService>()->HasGoldenWheel())) OnPressBackButton();
  else UpdateText();
}

// While it turns, another wheel would stop at a prize that isn't the one drawn.
void DailyWheelViewModel::OnPressBackButton() {
  const bool isOther = type_ != Type::IAP && type_ != Type::Reward;
  const bool canOffer = isOther && !isAnimating_ && Service<SpinWheelService>()->HasGoldenWheel();
  if (canOffer) Init(Type::IAP);
  else UIViewController::Instance().CloseView(this);
}

void DailyWheelViewModel::Close() {
  OnRewardSelected();  // still turning
  BaseViewModel::Close();
}
