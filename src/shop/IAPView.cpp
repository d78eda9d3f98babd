#include "shop/IAPView.h"

#include "data/AppDataService.h"
#include "data/db/Convertion.h"
#include "data/db/IAP.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"
#include "shop/IAPManager.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<IAPView> registered;
static const Sample<IAPView> sample([](auto&) {});
static const Entrance<MainButton::Currency> entrance([] { UIViewController::Instance().LoadView<IAPView>(); });

static constexpr int LeastChallenges = 5;  // entered, before there is an allowance

IAPViewModel::IAPViewModel() {
  const auto catalogue = Service<AppDataService>().Get();
  if (!catalogue) return;
  for (const auto& item : catalogue->GetIAPList())
    if (item->Sku.value_or("").find("gems") != std::string::npos) gems_.push_back(std::make_shared<IAPElementViewModel>(item));
  for (const auto& exchange : catalogue->GetConvertionList()) {
    const RewardType target = exchange->TargetRewardTypeEnum();
    if (target == RewardType::Coin) coins_.push_back(std::make_shared<IAPElementViewModel>(exchange));
    if (target == RewardType::Ticket) tickets_.push_back(std::make_shared<IAPElementViewModel>(exchange));
  }
}

bool IAPViewModel::HasAllowance() { return Service<::UserDataService>()->SubmittedChallengeCount() >= LeastChallenges; }

void IAPView::FinishInit() {
  OnTap<&IAPView::BackBtn>([this] { UIViewController::Instance().CloseView(&ViewModel()); });
  Follow<&IAPViewModel::GemIAPElementList>(GemIAPListAdapter);
  Follow<&IAPViewModel::CoinIAPElementList>(CoinIAPListAdapter);
  Follow<&IAPViewModel::TicketIAPElementList>(TicketIAPListAdapter);
  DailyRewardsView->Owner().SetActive(IAPViewModel::HasAllowance());
  DailyRewardsView->ViewModel().Init();
  AdRewardsView->ViewModel().Init();
  AdRewardsView->Follow<&AdRewardsViewModel::AdLoaded>([this](bool isLoaded) { AdRewardsView->Owner().SetActive(isLoaded); });
  Follow<&UserData::IsAdsFree>(*Service<UserDataService>()->UserData, [this](bool isFree) {
    SkipAdsIAPView->Owner().SetActive(!isFree && !SkipAdsIAPViewModel::SKU().empty());
  });
}
