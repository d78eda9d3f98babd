#include "dressup/DressupView.h"

#include "avatar/CharacterManager.h"
#include "challenges/CareerDressup.h"
#include "contest/WornLook.h"
#include "core/extensions/RectTransformExtensions.h"
#include "core/extensions/ToggleExtensions.h"
#include "data/AppDataService.h"
#include "data/GlobalNamingText.h"
#include "data/PopupTag.h"
#include "data/sqlite/ISQLiteConnection.h"
#include "data/stored/ContestRequirement.h"
#include "data/stored/RequirementMatcher.h"
#include "dressup/DressupBackgroundView.h"
#include "engine/graphics/Camera.h"
#include "engine/ui/Theme.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"
#include "ui/FadeMark.h"
#include "ui/Sample.h"
#include "ui/UIEffectManager.h"
#include "ui/UIViewController.h"

static const Registered<BrandListAdapter> registeredBrands;
static const Registered<DressupView> registered;

// On its own layer, among whose neighbours the figure is drawn.
static const Sample<DressupView> sample([](auto& view) {
  auto& screens = UIViewController::Instance();
  screens.TopOffset = Theme::Instance().Length("top bar");
  view.Owner().SetParent(&screens.GetParentLayerRoot<DressupView>(), Placing::KeepLocal);
  BaseViewModel::UserDataService()->LogFirstStat(std::string(PopupTag::PopupTutorial));  // nothing lies over it
  auto& catalogue = *Service<AppDataService>()->Connection;
  const auto stage = catalogue.template Query<Tovani::KIV::DB::Career>("select * from career where career_id = ?", 3).front();
  view.ViewModel().Init(std::make_shared<CareerDressup>(stage));
});

namespace {

constexpr float SlideSeconds = 0.5f;
constexpr int AmongScreens = 1;    // above the head-up display, below what is opened later
constexpr float AmongLayers = 10;  // in front of the tabs, behind this screen

OrthographicCameraSetup& Figure() { return *CharacterManager::Instance()->OrthographicCameraSetup; }

auto Highlighting(const auto& widget) {
  return [widget] { UIEffectManager::Instance()->Highlight(widget->Owner().UiRect(), false); };
}

}  // namespace

std::shared_ptr<Tovani::KIV::DB::Request> DressupView::Customer() const {
  const auto& context = ViewModel().Context();
  return context ? context->Request() : nullptr;
}

bool DressupView::IsForOwnClothes() const {
  const auto& context = ViewModel().Context();
  return !context || context->IsPhotographedInOwnClothes();
}

// Beginners stay until she is dressed.
bool DressupView::HasBackButton() const {
  const auto& context = ViewModel().Context();
  return !context || !context->Career() || Service<UserDataService>()->SubmittedChallengeCount() >= 2;
}

void DressupView::FinishInit() {
  RectTransformExtensions::Top(&RectTransform(), -UIViewController::Instance().TopOffset);
  Owner().SetSiblingIndex(AmongScreens);
  backdrop_ = UIViewController::Instance().GetView<DressupBackgroundView>();
  BindFigure();
  BindGestures();
  BindTabs();
  BindLists();
  BindChallenge();
  Figure().Camera->Depth = AmongLayers;
  Figure().StepAside(RightPanelContainer->Width() / RectTransform().Width() / 2);
}

// The figure and the player's tools

void DressupView::BindFigure() {
  DressupViewModel& model = ViewModel();
  OnTap<&DressupView::UserEquipmentBtn>([&model] { model.UserEquipmentClicked(); });
  OnTap<&DressupView::UsePreviousBtn>([&model] { model.UndoBtnClicked(); });
  OnTap<&DressupView::UseNextBtn>([&model] { model.RedoBtnClicked(); });
  OnTap<&DressupView::PauseAniBtn>([this] { ShowAnimationSlider(true); });
  OnTap<&DressupView::PlayAniBtn>([this] { ShowAnimationSlider(false); });
  OnChange<&DressupView::AnimationSlider>([](float part) { CharacterManager::Instance()->SetAnimationTime(100 * part); });
  RegisterBind(model.Bind<&DressupViewModel::LookChanged>(this, [this] { ShowOutfitChange(); }));
  Follow<&DressupViewModel::UnownedProductCount>([this](int count) {
    UnownedProductIndicator->SetActive(count > 0);
    UnownedProductText->SetText(ToText(count));
  });
}

void DressupView::ShowOutfitChange() {
  const auto characters = CharacterManager::Instance();
  UsePreviousBtn->Owner().SetActive(characters->HasPreviousHistory());
  UseNextBtn->Owner().SetActive(characters->HasNextHistory());
  DressupElementListAdapter->UpdateVisibleTiles();
}

void DressupView::ShowAnimationSlider(bool isPaused) {
  if (isPaused) CharacterManager::Instance()->PauseAnimation();
  else CharacterManager::Instance()->ResumeAnimation();
  AnimationSlider->Owner().SetActive(isPaused);
  PlayAniBtn->Owner().SetActive(isPaused);
  PauseAniBtn->Owner().SetActive(!isPaused);
}

void DressupView::BindGestures() {
  const auto& context = ViewModel().Context();
  const bool isLocked = context && context->IsZoomLocked();
  figure_.Hold(backdrop_, isLocked);
  figure_.Zoom = [this](int level) { ViewModel().SetZoomLevel(level); };
  Follow<&DressupViewModel::ZoomLevel>([this](int level) {
    figure_.SetZoomLevel(level, Weakly(this, [this] {
      if (wasZoomed_) ViewModel().OnZoomFinished();
    }));
  });
  ZoomBtn->Owner().SetActive(!isLocked);
  OnTap<&DressupView::ZoomBtn>([this] {
    wasZoomed_ = true;
    figure_.Approach();
  });
  if (backdrop_) backdrop_->DragDetector->OnDraging.Connect(this, [this](Vec2 moved) { ViewModel().OnDragX(moved.x); });
}

// The panel

void DressupView::BindTabs() {
  BindTab(ProductToggle, DressupMainTab::ProductTab);
  BindTab(LookToggle, DressupMainTab::LookTab);
  BindTab(PoseToggle, DressupMainTab::PoseTab);
  PoseToggle->Owner().SetActive(!Customer());  // customers have their own way to stand
  OnTap<&DressupView::ExpandBtn>([this] {
    if (ViewModel().ShowSnapShotBtn()) ViewModel().LeaveSnapShot();
    else ViewModel().SetIsExpanded(!ViewModel().IsExpanded());
  });
  RegisterBind(ViewModel().Bind<&DressupViewModel::IsExpanded>(this, [this] { SlidePanel(ViewModel().IsExpanded()); }));
  RegisterBind(ViewModel().Bind<&DressupViewModel::HightLightLookTab>(this, Highlighting(LookToggle)));
  RegisterBind(ViewModel().Bind<&DressupViewModel::HighlightPoseTab>(this, Highlighting(PoseToggle)));
}

void DressupView::BindTab(const Ref<Toggle>& toggle, DressupMainTab tab) {
  Follow<&DressupViewModel::SelectMainTab>([toggle, tab](DressupMainTab shown) {
    if (shown != tab || toggle->IsOn()) return;
    ToggleExtensions::Set(*toggle, true, false);
    FadeMark(*toggle);
  });
  toggle->Changed.Connect(this, [this, toggle, tab](bool isOn) {
    FadeMark(*toggle);
    if (!isOn || ViewModel().SelectMainTab() == tab) return;
    UIEffectManager::Instance()->DisableHighlight(toggle->Owner().UiRect());
    ViewModel().OnMainToggled(tab);
  });
}

void DressupView::BindLists() {
  DressupViewModel& model = ViewModel();
  Follow<&DressupViewModel::ShowsProducts>([this](bool showsProducts) {
    ProductPage->SetActive(showsProducts);
    CategoryPage->SetActive(!showsProducts);
  });
  Follow<&DressupViewModel::CategoryHeaderVMList>([this](const auto& headers) {
    if (DressupCategoryListAdapter->IsInitialized()) DressupCategoryListAdapter->ResetData(headers);
  });
  DressupCategoryListAdapter->Initialized.Connect(this,
                                                  [this] { DressupCategoryListAdapter->ResetData(ViewModel().CategoryHeaderVMList()); });
  Follow<&DressupViewModel::BrandVMList>(BrandListView);
  Follow<&DressupViewModel::BrandVMList>([this](const auto& brands) {
    BrandTabElementGroup->SetActive(!brands.empty());
    BrandExpandToggle->SetOnSilently(ViewModel().SelectMainTab() == DressupMainTab::ProductTab);  // elsewhere there is less room
  });
  DressupElementListAdapter->FetchMore = [&model] { return model.FetchProductList(); };
  Follow<&DressupViewModel::ProductVMList>([this](const auto& clothes) { DressupElementListAdapter->ShowAnew(clothes); });
  RegisterBind(Player().Bind<&UserData::BookmarkedProducts>(
      this, [this] { DressupElementListAdapter->UpdateVisibleTiles(); }));  // the preview has a heart, too
  RegisterBind(Player().Bind<&UserData::OwenedProducts>(
      this, [this, &model] { if (model.RemoveGone()) DressupElementListAdapter->ShowItems(model.ProductVMList()); }));
  Follow<&DressupViewModel::ProductTitle>([this, &model](const std::string& title) {
    const std::string wishes = model.WishNames();
    ProductTabTitle->SetText(wishes.empty() ? title : wishes);
  });
  Follow<&DressupViewModel::DealWarning>(DealWarningText);
  OnTap<&DressupView::ProductTabBackBtn>([&model] { model.OnProductTabBackBtnClicked(); });
  ProductTabFilterBtn->Owner().SetActive(model.ShowProductTabFilterBtn());
  OnTap<&DressupView::ProductTabFilterBtn>([&model] { model.OnFilterClicked(); });
  RegisterBind(model.Bind<&DressupViewModel::HighlightBack>(this, Highlighting(ProductTabBackBtn)));
}

void DressupView::SlidePanel(bool isIn) {
  const float width = RightPanelContainer->Width(), aside = width / RectTransform().Width() / 2,
              from = RightPanelContainer->AnchoredPosition.x;
  sliding_.Kill();
  sliding_ = Tween::To(this, [from] { return from; }, [this, width, aside](float x) {
    RightPanelContainer->AnchoredPosition.x = x;
    Figure().StepAside(aside * (1 - x / width));
    ExpandBtnImage->Owner().SetLocalAngles({0, 0, 180 * x / width});
  }, isIn ? 0 : width, SlideSeconds).SetEase(Ease::InOutQuad);
}

// The challenge and the photo

void DressupView::BindChallenge() {
  DressupViewModel& model = ViewModel();
  const auto& context = model.Context();
  DescriptionContainer->SetActive(context != nullptr);
  if (context) Description->SetText(context->ShortDescription());
  Follow<&DressupViewModel::TrackingContestRequirement>([this] { ShowTracked(); });
  Follow<&UserData::DealThemeObjectList>(Player(), [this] {
    const auto& context = ViewModel().Context();
    DealBtn->Owner().SetActive(context && context->TargetDealThemeId() > 0);
  });
  OnTap<&DressupView::DealBtn>([&model] { model.OnDealBtnClicked(); });
  OnTap<&DressupView::ReviewBtn>([this] {
    const bool isCovered = ViewModel().IsExpanded() && UIViewController::Instance().GetView<IDressupPanel>();
    if (isCovered) return;  // the second of two taps, while a panel comes or goes
    ReviewNotify->SetActive(false);
    ViewModel().OnReviewBtnClicked();
  });
  Follow<&DressupViewModel::IsHiddenBonusMet>(ReviewNotify);
  Follow<&DressupViewModel::IsAllRequirementMet>([this] { ShowReview(), ShowTracked(); });
  Follow<&DressupViewModel::ShowProfileSnapShotReadyBtn>(ActiveOf(ProfileSnapshotReadyBtn));
  OnTap<&DressupView::ProfileSnapshotReadyBtn>([&model] { model.OnProfileSnapShotReadyBtnClicked(); });
  OnTap<&DressupView::SnapShotBtn>([&model] { model.OnSnapShotBtnClicked(); });
  Follow<&DressupViewModel::ShowSnapShotBtn>([this](bool isTakingPhoto) { ShowPhotoMode(isTakingPhoto); });
  BindHints();
}

void DressupView::ShowTracked() {
  const auto& requirement = ViewModel().TrackingContestRequirement();
  TrackingRequirementContainer->SetActive(requirement != nullptr);
  if (!requirement) return;
  TrackingRequirementText->SetText(requirement->Description.value_or(""));
  TrackingTick->SetActive(RequirementMatcher::IsMet(*requirement, WornLook(false)));
}

// Rose only once everything is there.
void DressupView::ShowReview() {
  const DressupViewModel& model = ViewModel();
  ReviewBtn->Owner().SetActive(model.Context() && !model.ShowSnapShotBtn());
  const bool isComplete = model.IsAllRequirementMet();
  ReviewBtn->SetStyle(isComplete ? "primary" : "secondary");
  ReviewBtn->SetLabel(Format("{0} ({1}/{2})", GlobalNamingText()->Review(), model.RequirementMet(), model.TotalRequirements()));
  const auto effects = UIEffectManager::Instance();
  auto& button = ReviewBtn->Owner().UiRect();
  if (isComplete && ReviewBtn->Owner().IsActive()) effects->Highlight(button, false);
  if (!isComplete && taught_.Get() != &button && effects->IsHightlightTarget(*ReviewBtn)) effects->DisableHighlight(button);
}

void DressupView::ShowPhotoMode(bool isTakingPhoto) {
  figure_.IsPosing = isTakingPhoto;
  ShowAnimationSlider(false);
  SnapShotContainer->SetActive(isTakingPhoto);
  Tools->SetActive(!isTakingPhoto);
  DescriptionContainer->SetActive(!isTakingPhoto && ViewModel().Context());
  UserEquipmentBtn->Owner().SetActive(Service<::UserDataService>()->ContainFirstStat(ToText(StatisticsService::FirstStat::TUTORIAL_DONE)));
  UIEffectManager::Instance()->DisableHighlight();
  if (isTakingPhoto) UIEffectManager::Instance()->Highlight(SnapShotBtn->Owner().UiRect(), false);
  ShowReview();
}
