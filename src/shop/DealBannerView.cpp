#include "shop/DealBannerView.h"

#include "core/extensions/ImageExtensions.h"
#include "core/extensions/Random.h"
#include "data/db/DealTheme.h"
#include "engine/loop/Tween.h"
#include "player/UserDataService.h"
#include "shell/GameManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "shop/DealThemeObject.h"
#include "ui/After.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<DealBannerElementView> registeredElement;
static const Registered<DealBannerElementListAdapter> registeredList;
static const Registered<DealBannerView> registered;
static const Sample<DealBannerView> sample([](auto&) { for (const int id : {2, 3, 4}) DealService::AddNewDealTheme(id); });

namespace {

constexpr int SecondsOfRest = 5;
constexpr float Above = 16, StepsHeight = 44;

}  // namespace

// A theme

std::string DealBannerElementViewModel::ImagePath() const { return DealTheme->BannerImagePath(); }

DateTime DealBannerElementViewModel::EndDate() const {
  const auto state = DealTheme->DealThemeObject();
  return state ? state->EndDate : DateTime::Min();
}

void DealBannerElementViewModel::OnBtnClicked() const {
  SoundManager::Instance()->Play(SoundTag::NormalButton);
  DealService::Show(DealTheme);
}

std::vector<std::shared_ptr<DealBannerElementViewModel>> DealBannerElementViewModel::AllOnOffer() {
  std::vector<std::shared_ptr<DealBannerElementViewModel>> all;
  for (const auto& theme : DealService::ActiveDealThemeList()) all.push_back(std::make_shared<DealBannerElementViewModel>(theme));
  return all;
}

void DealBannerElementView::ShowItem() {
  OnTap<&DealBannerElementView::Btn>([this] { ViewModel().OnBtnClicked(); });
  Title->SetText(ViewModel().DealTheme->Title());
  LoadingIcon->SetActive(true);
  Follow<&DealBannerElementViewModel::ImagePath>(Image, [this] {
    if (!Image->Texture) return;
    ImageExtensions::Fill(*Image);
    LoadingIcon->SetActive(false);
  });
  OnGameUpdate();
}

void DealBannerElementView::OnGameUpdate() {
  if (VMIndex < 0 || !ViewModelBase()) return;  // a row that waits for its next entry has none
  const TimeSpan left = ViewModel().EndDate() - TimeManager::Instance()->CurrentTime();
  RemainingTimeText->SetText(UIViewController::Instance().GetTimeDisplay(left));
}

// All of them

// A row may be older than the strip's width.
void DealBannerElementListAdapter::UpdateViewsHolder(ItemViewsHolder& row) {
  row.Root->UiRect().SetSize(ItemPrefab->UiRect().Size());
  PageListAdapter::UpdateViewsHolder(row);
}

void DealBannerView::FinishInit() {
  const auto dots = DealBannerElementListAdapter->Owner().GetInChildren<DiscreteScrollbar>();
  dots->OnPageTapped = [this](int page) { ScrollTo(page); };
  DealBannerElementListAdapter->Scroll().Dragged.Connect(this, [this](Vec2) { count_ = 0; });
  Follow<&UserData::DealThemeObjectList>(Player(), [this] { UpdateDealBannerElementList(); });
  DealBannerElementListAdapter->InitAdapter([this] {
    After(this, 0.02f, [this] { UpdateDealBannerElementList(); });  // where a group gives it its width
  });
}

// What has ended leaves.
void DealBannerView::OnGameUpdate() {
  UIView::OnGameUpdate();
  UpdateDealBannerElementList();
  if (!Owner().IsActive() || MaxIndex() < 1) return;
  if (count_ > SecondsOfRest) ScrollTo(CurrentIndex() == MaxIndex() ? 0 : CurrentIndex() + 1);
  ++count_;
}

void DealBannerView::ScrollTo(int index) {
  count_ = 0;
  DealBannerElementListAdapter->ScrollToPage(index, 0.5f);
}

void DealBannerView::UpdateDealBannerElementList() {
  std::vector<std::pair<int, DateTime>> now;
  for (const auto& state : DealService::ActiveDealThemeObjectList()) now.emplace_back(state->DealThemeId, state->EndDate);
  const float width = DealBannerElementListAdapter->Owner().UiRect().Width();
  if (!DealBannerElementListAdapter->IsInitialized() || width <= 0 || (now == shown_ && width == width_)) return;
  shown_ = std::move(now);
  width_ = width;
  Steps->SetActive(shown_.size() > 1);
  Fit();
  DealBannerElementListAdapter->Clear();
  DealBannerElementListAdapter->ShowItems(DealBannerElementViewModel::AllOnOffer());
  count_ = 0;
  DealBannerElementListAdapter->ScrollTo(Random::Range(0, std::max(0, MaxIndex())));
}

void DealBannerView::Fit() {
  const float strip = width_ / DealBannerElementView::Shape;
  DealBannerElementListAdapter->ItemPrefab->UiRect().SetSize({width_, strip});
  DealBannerElementListAdapter->Owner().UiRect().SetHeight(strip);
  const float height = shown_.empty() ? 0 : Above + strip + (shown_.size() == 1 ? Above : StepsHeight);
  const Ref<LayoutElement> room = Owner().Get<LayoutElement>();
  Tween::To(this, [room] { return room->PreferredHeight; }, [room](float now) { room->PreferredHeight = now; }, height, 0.3f);
}
