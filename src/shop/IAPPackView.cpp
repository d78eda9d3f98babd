#include "shop/IAPPackView.h"

#include "base/Format.h"
#include "contest/ContestResultElementView.h"
#include "contest/ContestView.h"
#include "core/extensions/ImageExtensions.h"
#include "data/AppDataService.h"
#include "data/db/IAPPack.h"
#include "data/db/IAPPackContent.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/LayoutType.h"
#include "rewards/RewardManager.h"
#include "rewards/Worth.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "shell/TimeManager.h"
#include "shop/IAPManager.h"
#include "shop/IAPService.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<IAPPackTierElementView> registeredReward;
static const Registered<IAPPackTierElementList> registeredRewards;
static const Registered<IAPPackTier> registeredTier;
static const Registered<IAPPackView> registered;
static const Sample<IAPPackView> sample([](auto& view) {
  const auto row = Service<AppDataService>()->GetIAPPackList().front();
  const DateTime end = TimeManager::Instance()->CurrentTime().AddHours(17).AddMinutes(40);
  view.ViewModel().Init(std::make_shared<UserIAPPackObject>(row->IAPPackId, end, false, row));
});

namespace {

void Open(const IAPPackService::Pack& pack) {
  UIViewController::Instance().LoadView<IAPPackView>([pack](auto&, auto& screen) { screen.Init(pack); });
}

// One button, as long as the pack can be bought; the screen also comes by itself once a day.
void ShowButton(ContestView& lobby, IAPPackService::Pack& shown) {
  const auto service = Service<IAPPackService>().Get();
  const IAPPackService::Pack pack = service->CanShow() ? service->UserIAPPackObject() : nullptr;
  if (pack == shown) return;
  if (std::exchange(shown, pack)) lobby.RemoveDynamicButton("IAPPack_");
  if (!pack) return;
  const std::string uid = Format("IAPPack_{0}", pack->IAPPackId);
  const auto open = [pack] { Open(pack); };
  lobby.AddDynamicButton(uid, pack->IAPPack->IconPath(), open, pack->TimeLeft(), false);
  LobbyButtons::ShowOnceADay(lobby, uid, open);
}

const LobbyButtons buttons([](ContestView& lobby) {
  const auto packs = Service<IAPPackService>().Get();
  if (!packs) return;
  const auto show = [&lobby, shown = std::make_shared<IAPPackService::Pack>()] { ShowButton(lobby, *shown); };
  lobby.Follow<&IAPPackService::UserIAPPackObject>(*packs, show);
  GameManager::Instance()->AddOnGameTick(&lobby, show);  // its time runs out without a change
});

}  // namespace

// What is sold

void IAPPackViewModel::Init(IAPPackService::Pack pack) {
  pack_ = std::move(pack);
  skus_[0] = pack_->IAPPack->Sku;
  for (const auto& content : pack_->IAPPack->IAPPackContent()) skus_.emplace(content->Layer, content->Sku.value_or(""));
  std::vector<std::string> skus;
  for (const auto& [layer, sku] : skus_) skus.push_back(sku);
  if (const auto store = IAPManager::Instance())
    store->FetchAdditionProduct(skus, Weakly(this, [this](const auto&) { OnPropertyChanged<&IAPPackViewModel::SkuDic>(); }));
}

std::string IAPPackViewModel::Price(int layer) const {
  const auto sku = skus_.find(layer);
  return sku == skus_.end() || sku->second.empty() ? "" : IAPManager::PriceOf(sku->second);
}

std::vector<RewardData> IAPPackViewModel::RewardsOf(int layer) const {
  std::vector<RewardData> rewards;
  for (const auto& content : pack_->IAPPack->IAPPackContent())
    if (content->Layer == layer) rewards.push_back(WorthNow(content->RewardData()));
  return rewards;
}

std::string IAPPackViewModel::ImageOf(int layer) const {
  for (const auto& content : pack_->IAPPack->IAPPackContent())
    if (content->Layer == layer) return content->Image();
  return "";
}

void IAPPackViewModel::OnBuyBtnClicked(int layer) {
  if (IAPService::IsPurchasing()) return;
  ShowLoadingIcon();
  const auto& row = *pack_->IAPPack;
  IAPService::Purchase({"IAPPack", *row.GetIAPObject(layer, skus_.at(layer)), row.LName(), layer}, Weakly(this, [this] {
    SoundManager::Instance()->Play(SoundTag::LevelUp);
    OnCloseBtnClicked();
  }), Weakly(this, [this] { CloseLoadingIcon(); }));
}

void IAPPackViewModel::OnCloseBtnClicked() { UIViewController::Instance().CloseView(this); }

// A layer

void IAPPackTierElementView::ShowItem() {
  const RewardData& reward = ViewModel().Reward;
  RewardManager::SetRewardImage(reward, Icon, nullptr);
  Name->SetText(PrizeText(reward));
}

void IAPPackTier::Show(const std::vector<RewardData>& rewards, const std::string& image) {
  IAPPackTierElementList::Items rows;
  for (const RewardData& reward : rewards) rows.push_back(std::make_shared<IAPPackTierElementViewModel>(reward));
  Rewards->ShowItems(rows);
  if (!image.empty()) CustomBinding<Image>::OnValueChanged(*TitleImage, image, {});
}

void IAPPackTier::SetFocus(bool isInFocus) {
  Owner().Get<Canvas>()->SortingOrder += isInFocus ? 2 : -2;
  Hand->SetActive(isInFocus);
  TargetBtn->Owner().SetActive(!isInFocus);
}

// The screen

void IAPPackView::FinishInit() {
  const auto& row = Needed(ViewModel().UserIAPPackObject().IAPPack);
  TitleText->SetText(row.LName());
  DescriptionText->SetText(row.LDescription());
  CustomBinding<RawImage>::OnValueChanged(*BannerImage, row.BGPath(), Weakly(this, [this] { ImageExtensions::Fill(*BannerImage); }));
  SetUpTier(1, IAPPackTier1);
  SetUpTier(2, IAPPackTier2);
  SetUpTier(3, IAPPackTier3);
  OnTap<&IAPPackView::BuyAllBtn>([this] { ViewModel().OnBuyBtnClicked(0); });
  OnTap<&IAPPackView::MaskBtn>([this] { SetHighlight(nullptr); });
  MaskBtn->Owner().SetActive(false);
  Follow<&IAPPackViewModel::SkuDic>([this] { UpdatePrice(); });
  OnGameUpdate();
}

void IAPPackView::SetUpTier(int layer, const Ref<IAPPackTier>& tier) {
  tier->Show(ViewModel().RewardsOf(layer), ViewModel().ImageOf(layer));
  tier->Hand->SetActive(false);
  tier->BuyBtn->Clicked.Connect(this, [this, layer] { ViewModel().OnBuyBtnClicked(layer); });
  tier->TargetBtn->Clicked.Connect(this, [this, tier] { SetHighlight(tier.Get()); });
}

void IAPPackView::UpdatePrice() {
  const auto show = [this](int layer, Button& button, Object& place) {
    const std::string price = ViewModel().Price(layer);
    place.SetActive(!price.empty());
    button.SetLabel(price);
  };
  show(0, *BuyAllBtn, *BuyAll);
  int layer = 0;
  for (const auto& tier : {IAPPackTier1, IAPPackTier2, IAPPackTier3}) show(++layer, *tier->BuyBtn, tier->BuyBtn->Owner());
}

void IAPPackView::SetHighlight(IAPPackTier* tier) {
  if (target_) target_->SetFocus(false);
  target_ = tier;
  if (target_) target_->SetFocus(true);
  MaskBtn->Owner().SetActive(tier != nullptr);
}

void IAPPackView::OnGameUpdate() {
  UIView::OnGameUpdate();
  if (!ViewModel().IsInitialized()) return;
  TimerText->SetText(UIViewController::Instance().GetTimeDisplay(ViewModel().UserIAPPackObject().TimeLeft()));
}
