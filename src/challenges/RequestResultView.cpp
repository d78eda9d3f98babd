#include "challenges/RequestResultView.h"

#include "avatar/CharacterManager.h"
#include "base/Needed.h"
#include "challenges/RequestService.h"
#include "data/AppDataService.h"
#include "data/GlobalNamingText.h"
#include "data/db/Request.h"
#include "data/db/RequestStar.h"
#include "dressup/DressupBackgroundView.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "ui/FadeTo.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<RequestResultView> registered;

// On its own layer, among whose neighbours the figure is drawn.
static const Sample<RequestResultView> sample([](auto& view) {
  view.Owner().SetParent(&UIViewController::Instance().GetParentLayerRoot<RequestResultView>(), Placing::KeepLocal);
  view.ViewModel().Init(Service<RequestService>()->GetRequest(1));
});

namespace {

constexpr float PresentsSeconds = 3, SlideSeconds = 0.5f;
constexpr float FadeSeconds = 0.7f, RowSeconds = 0.9f, PartSeconds = 0.4f, CountSeconds = 0.5f;
constexpr int AmongScreens = 1;     // above the head-up display, below what is opened later
constexpr float AmongLayers = 10;   // in front of the tabs, behind this screen

constexpr int MayIPresent = 19689;
constexpr std::pair<int, int> Reactions[] = {{19682, 19683}, {19684, 19694}, {19685, 19693},
                                             {19686, 19692}, {19687, 19691}, {19688, 19690}};
constexpr int Best = std::size(Reactions), Good = 2;  // numbers of stars

auto Characters() { return CharacterManager::Instance(); }

}  // namespace

void RequestResultViewModel::Init(std::shared_ptr<Tovani::KIV::DB::Request> request) {
  request_ = std::move(request);
  verdict_ = RequestVerdict::Of(*request_);
  UIViewController::Instance().LoadView<DressupBackgroundView>([this](auto&, auto& backdrop) { backdrop.Init(request_->FashionPath()); });
  ShowTabs(false);
  Characters()->ShowCharacter(true, {}, false);
}

// Fetched first: once she has gone, nobody else may stand like that. The verdict waits for none of them.
void RequestResultViewModel::Strike(std::vector<int> poses) {
  const auto products = Service<AppDataService>()->GetProductsByProductId(poses);
  Characters()->CheckAndDownloadProducts(products, Weakly(this, [products] {
    for (const auto& product : products) Characters()->WearProduct(product);
  }));
}

void RequestResultViewModel::PresentLook() { Strike({MayIPresent}); }

void RequestResultViewModel::ReactToVerdict() {
  const int star = verdict_.Star->RequestStarId;
  const auto sound = star == Best ? SoundTag::WonChallenge : star > Good ? SoundTag::GreatChallenge : SoundTag::GoodChallenge;
  SoundManager::Instance()->Play(sound, true);
  if (star < 1 || star > Best) return;
  const auto& [pose, expression] = Reactions[star - 1];
  Strike({pose, expression});
}

void RequestResultViewModel::OnContinueClicked() { UIViewController::Instance().CloseView(this, true); }

// She pays whichever way the player leaves her: the deals can be opened from here too.
void RequestResultViewModel::Close() {
  if (request_) {
    if (verdict_.Star) Service<RequestService>()->Finish(request_, *verdict_.Star);
    Characters()->RemoveNotOwnedItems({}, true);
    Characters()->ShowCharacter(false);
    UIViewController::Instance().CloseAllView<DressupBackgroundView>();
    ShowTabs(true);
  }
  BaseViewModel::Close();
}

void RequestResultView::FinishInit() {
  Needed(ViewModel().Verdict().Star);
  OnTap<&RequestResultView::BtnTapToContinue>([this] { ShowVerdict(); });
  OnTap<&RequestResultView::BtnContinue>([this] { ViewModel().OnContinueClicked(); });
  Owner().SetSiblingIndex(AmongScreens);
  Characters()->OrthographicCameraSetup->Camera->Depth = AmongLayers;
  Characters()->OrthographicCameraSetup->StepAside(0);
  Characters()->OrthographicCameraSetup->SetZoom(0);
  ViewModel().PresentLook();
  StartRoutine(CountPoints());
}

// She shows herself, and the bill is added up line by line.
Routine RequestResultView::CountPoints() {
  co_await Seconds(PresentsSeconds);
  Characters()->WearProduct(Characters()->DefaultPose());
  ShowPanel();
  const RequestVerdict& verdict = ViewModel().Verdict();
  co_await CountPart(Requirement, RequirementList, verdict.Requirements);
  co_await CountPart(Bonus, BonusList, verdict.Bonuses);
  co_await CountPart(Restriction, RestrictionList, verdict.Restrictions);
  CalculateText->SetText(GlobalNamingText()->YourScore());
  StarController->OnAnimate(verdict.Star->Star, [this] { BtnTapToContinue->Owner().SetActive(true); });
}

void RequestResultView::ShowPanel() {
  Panel->Owner().SetActive(true);
  const float aside = Panel->Width() / RectTransform().Width() / 2;
  const auto show = [](float part) { Characters()->OrthographicCameraSetup->StepAside(part); };
  Tween::To(this, [] { return 0.f; }, show, aside, SlideSeconds).SetEase(Ease::InOutQuad);
}

Routine RequestResultView::CountPart(Ref<Object> part, Ref<::RequirementList> list, const ::RequirementList::Items& rows) {
  if (rows.empty()) co_return;
  part->SetActive(true);
  list->ShowItems(rows);
  const auto shown = list->Rows();
  for (const auto& row : shown) row->Owner().GetOrAdd<CanvasGroup>().Alpha = 0;
  for (const auto& row : shown) {
    FadeTo(row->Get<CanvasGroup>(), 1, FadeSeconds);
    Add(row->ViewModel());
    co_await Seconds(RowSeconds);
  }
  co_await Seconds(PartSeconds);
}

void RequestResultView::Add(const RequirementElementViewModel& row) {
  if (row.Points == 0) return;
  SoundManager::Instance()->Play(SoundTag::CurrencyBar);
  const int before = std::exchange(total_, total_ + row.Points);
  Tween::To(this, [before] { return before; }, [this](int points) { Score->SetText(ToText(points)); }, total_, CountSeconds);
}

void RequestResultView::ShowVerdict() {
  ViewModel().ReactToVerdict();
  BtnTapToContinue->Owner().SetActive(false);
  BtnContinue->Owner().SetActive(true);
  MsgText->Owner().SetActive(true);
  MsgText->SetText(ViewModel().Verdict().Star->Description());
}
