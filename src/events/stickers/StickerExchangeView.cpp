#include "events/stickers/StickerExchangeView.h"

#include <algorithm>

#include "engine/ui/LayoutType.h"
#include "events/stickers/SampleStickers.h"
#include "player/UserDataService.h"
#include "rewards/Charge.h"
#include "rewards/RewardManager.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<StickerExchangeBuyBtn> registeredOffer;
static const Registered<StickerExchangeList> registeredList;
static const Registered<StickerExchangeView> registered;
static const Sample<StickerExchangeView> sample([](auto&) { SampleStickers::Fill(); });

static const std::vector<StickerExchange>& Offers() { return Service<StickersService>()->Tables().StickerExchange; }

void StickerExchangeBuyBtn::ShowItem() {
  const StickerExchange& row = ViewModel().Row;
  const auto screen = ViewModel().GetParentViewModel<StickerExchangeViewModel>();
  if (row.TargetRewardType() == RewardType::Sticker) CustomBinding<::Image>::OnValueChanged(*Image, "envelope", {});
  else CustomBinding<::Image>::OnValueChanged(*Image, RewardManager::GetThumbnailSprite(row.TargetRewardType(), 0), {});
  CountText->SetText(Format("x{0}", row.TargetRewardAmount));
  PriceText->ShowPrice({{row.SourceRewardType(), row.SourceRewardAmount, row.SourceRewardContentId}});
  OnGameUpdate();
  InfoButton->Owner().SetActive(screen->RewardsOf(row.StickerExchangeId).size() > 1);
  OnTap<&StickerExchangeBuyBtn::button>([screen, id = row.StickerExchangeId] { screen->OnPressBuy(id); });
  OnTap<&StickerExchangeBuyBtn::InfoButton>([screen, id = row.StickerExchangeId] {
    dynamic_cast<StickerExchangeView&>(*screen->View).OnPressItem(id);
  });
}

// Buttons and gems also come from elsewhere while the counter is open.
void StickerExchangeBuyBtn::OnGameUpdate() {
  if (VMIndex < 0 || !ViewModelBase()) return;
  const StickerExchange& row = ViewModel().Row;
  const bool canPay = RewardManager::CanSpendCurrency(row.SourceRewardType(), row.SourceRewardAmount, row.SourceRewardContentId);
  button->Interactable = canPay;
  button->SetStyle(canPay ? "small secondary" : "small disabled");
}

void StickerExchangeViewModel::OnViewShowing() {
  BaseViewModel::OnViewShowing();
  for (const StickerExchange& row : Offers()) rows_.push_back(std::make_shared<StickerExchangeRowViewModel>(row));
  for (const auto& row : rows_) row->ParentViewModel = this;
}

// Without their contents: a product stands in the amount, and stickers are packs.
std::vector<RewardData> StickerExchangeViewModel::RewardsOf(int exchangeId) const {
  std::vector<RewardData> rewards;
  for (const StickerExchange& row : Offers())
    if (row.StickerExchangeId == exchangeId) rewards.push_back({row.TargetRewardType(), row.TargetRewardAmount});
  return rewards;
}

void StickerExchangeViewModel::OnPressBuy(int exchangeId) {
  const auto price = std::ranges::find(Offers(), exchangeId, &StickerExchange::StickerExchangeId);
  if (price == Offers().end()) return;
  constexpr auto place = TransactionPlace::StickerExchange;
  if (!Charge(place, {{price->SourceRewardType(), price->SourceRewardAmount, price->SourceRewardContentId}})) return;
  for (const RewardData& reward : RewardsOf(exchangeId)) GameManager::Instance()->Give(reward.RewardType, reward.Amount, place);
  OnPropertyChanged<&StickerExchangeViewModel::StickerExchangeDataList>();
}

void StickerExchangeViewModel::OnPressCloseButton() { UIViewController::Instance().CloseView(this); }

void StickerExchangeView::FinishInit() {
  OnTap<&StickerExchangeView::ExitButton>([this] { ViewModel().OnPressCloseButton(); });
  OnTap<&StickerExchangeView::PopupCloseButton>([this] { PopupContent->SetActive(false); });
  Follow<&StickerExchangeViewModel::StickerExchangeDataList>(OfferList);
  Follow<&UserData::UserStickerData>(Player(), [this](const UserStickerData& stickers) {
    PointsText->SetText(ToText(stickers.StickerPoints));
  });
}

void StickerExchangeView::OnPressItem(int exchangeId) {
  PopupContent->SetActive(!PopupContent->IsActive());
  if (PopupContent->IsActive()) PopupRewards->ShowPrice(ViewModel().RewardsOf(exchangeId));
}
