#include "shop/IAPView.h"

#include "data/AppDataService.h"
#include "data/db/Convertion.h"
#include "data/db/IAP.h"
#include "events/collections/CollectionsView.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<IAPView> registered;
static const Sample<IAPView> sample([](auto&) { for (const int id : {2, 3}) DealService::AddNewDealTheme(id); });
static const Entrance<MainButton::Currency> entrance(IStage::Show<IAPView>);

using Pellida::CollectionsEvent::CollectionsService;

static std::shared_ptr<Tovani::KIV::DB::Convertion> OfferOf(const Pellida::CollectionsEvent::CollectionPacks& pack) {
  auto offer = std::make_shared<Tovani::KIV::DB::Convertion>();
  offer->ConvertionId = pack.CollectionPacksId;
  offer->SourceType = pack.CostType, offer->SourceAmount = pack.CostValue;
  offer->TargetType = pack.RewardType, offer->TargetAmount = pack.RewardValue;
  offer->SetImagePath(Format("voucher_{0}", pack.CollectionPacksId));
  return offer;
}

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

void IAPViewModel::ParseCollectionCardIAPElementList() {
  cards_.clear();
  const auto collections = Service<CollectionsService>().Get();
  const int needed = collections ? collections->GetAllRemainingToCompleteCollections() : 0;
  if (needed > 0)
    for (const auto& [id, pack] : collections->CollectionPacksDict)
      if (pack.RewardValue <= needed) cards_.push_back(std::make_shared<IAPElementViewModel>(OfferOf(pack)));
  OnPropertyChanged<&IAPViewModel::CollectionCardIAPElementList>();
}

bool IAPViewModel::HasAllowance() { return Service<::UserDataService>()->SubmittedChallengeCount() >= LeastChallenges; }

void IAPView::FinishInit() {
  OnTap<&IAPView::BackBtn>([this] { UIViewController::Instance().CloseView(&ViewModel()); });
  Follow<&IAPViewModel::GemIAPElementList>(GemIAPListAdapter);
  Follow<&IAPViewModel::CoinIAPElementList>(CoinIAPListAdapter);
  Follow<&IAPViewModel::TicketIAPElementList>(TicketIAPListAdapter);
  FollowCollections();
  if (const auto themes = DealService::ActiveDealThemeList(); !themes.empty())
    Service<StatisticsService>()->LogEvent(StatisticsService::DealFunnel::DealBannerShow, DealService::GetLatestDealParams(themes));
  DailyRewardsView->Owner().SetActive(IAPViewModel::HasAllowance());
  DailyRewardsView->ViewModel().Init();
  AdRewardsView->ViewModel().Init();
  AdRewardsView->Follow<&AdRewardsViewModel::AdLoaded>([this](bool isLoaded) { AdRewardsView->Owner().SetActive(isLoaded); });
  Follow<&UserData::IsAdsFree>(Player(), [this](bool isFree) {
    SkipAdsIAPView->Owner().SetActive(!isFree && !SkipAdsIAPViewModel::SKU().empty());
  });
}

// Packs that are more than the collections need disappear as soon as the cards are there.
void IAPView::FollowCollections() {
  CollectionsToggle->Owner().SetActive(false);
  const auto collections = Service<CollectionsService>().Get();
  if (!collections) return;
  Follow<&IAPViewModel::CollectionCardIAPElementList>(CollectionCardIAPListAdapter);
  Follow<&UserData::UserCollectionCard>(Player(), [this] { ViewModel().ParseCollectionCardIAPElementList(); });
  Follow<&CollectionsService::IsEnable>(*collections, [this, collections](bool isOn) {
    CollectionsToggle->Owner().SetActive(isOn);
    if (!isOn) return;
    ViewModel().ParseCollectionCardIAPElementList();
    CustomBinding<RawImage>::OnValueChanged(*CollectionPicture, collections->CollectionsDict.begin()->second->BannerPath(), {});
  });
  OnTap<&IAPView::CollectionViewButton>([this] {
    UIViewController::Instance().CloseView(&ViewModel());
    IStage::Show<Pellida::CollectionsEvent::CollectionsView>();
  });
}
