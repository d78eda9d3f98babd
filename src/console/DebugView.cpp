#include "console/DebugView.h"

#include "console/WornLayersView.h"
#include "data/db/Level.h"
#include "engine/input/Input.h"
#include "engine/input/Keys.h"
#include "engine/loop/Engine.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shop/NewDealPopupView.h"
#include "startup/Entrance.h"
#include "startup/LevelService.h"
#include "startup/LevelUpView.h"
#include "ui/After.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<DebugView> registered;
static const Sample<DebugView> sample([](auto& view) {
  LogInfo("OnPurchaseSuccess"), LogWarning("No converter found"), LogError("No Retrieved Product from ID: 498");
  After(&view, 0.1f, [&view] { view.ShowBtn->Click(); });
});

static const At<GameMoment::SceneIsMade> moment([] {
  if (GameManager::DebugMode) UIViewController::Instance().LoadView<DebugView>();
});

void DebugView::FinishInit() {
  DebugViewModel& model = ViewModel();
  Positioner->AnchoredPosition.x = -Positioner->Width();
  OnTap<&DebugView::ShowBtn>([this] { Slide(true); });
  OnTap<&DebugView::CloseBtn>([this] { Slide(false); });
  OnTap<&DebugView::LayersBtn>([this] { Slide(false), UIViewController::Instance().LoadView<WornLayersView>(); });
  OnTap<&DebugView::InputApplyBtn>([this] { OnInputApplyBtnClicked(); });
  model.Minimize.Connect(this, [this] { Slide(false); });
  model.ShowInput.Connect(this, [this] { CheatPanel->SetActive(true); });
  model.RefreshDebugButtonInfoList.Connect(this, [this] { buttons_.RefreshAllShownItem(); });
  buttons_.InitListView(*ButtonListView, "TempBtn", model.DebugButtonInfoList());
  Follow<&DebugViewModel::Logs>([this](const auto& logs) { OnUpdateEntity(logs); });
  Follow<&DebugViewModel::StatsLogs>([this](const auto& events) { OnUpdateStats(events); });
  Follow<&DebugViewModel::ShowDebugUI>([this](bool isShown) { ShowBtnCanvasGroup->Alpha = isShown; });
}

void DebugView::Slide(bool isIn) {
  sliding_.Kill();
  const Ref<::RectTransform> panel = Positioner;
  sliding_ = Tween::To(this, [panel] { return panel->AnchoredPosition.x; }, [panel](float x) { panel->AnchoredPosition.x = x; },
                       isIn ? 0.f : -panel->Width(), 0.5f);
}

// Whoever looks at the last line sees the next one, too.
void DebugView::OnUpdateEntity(const DebugViewModel::Rows& logs) {
  auto& list = *DebugElementListAdapter;
  const int known = list.Data.Count(), count = int(logs.size());
  if (known == 0 || count < known) return list.ShowItems(logs);
  const bool follows = list.IsItemVisible(known - 1);
  list.AddItemsAt(known, {logs.begin() + known, logs.end()});
  if (follows) list.ScrollTo(count - 1, 1, 1);
}

void DebugView::OnUpdateStats(const DebugViewModel::Rows& events) {
  auto& list = *StatsElementListAdapter;
  if (list.Data.Count() == 0) list.ShowItems(events);
  else list.AddOneItemAtStart(events.front());
}

void DebugView::OnInputApplyBtnClicked() {
  if (const auto callback = ViewModel().OnInputApplyCallback) callback(CheatInput->Value());
  CheatPanel->SetActive(!CheatPanel->ActiveSelf());
}

void DebugView::OnFrame() {
  ViewModel().TakeLines();
  const Input& input = Engine::Instance().Input();
  if (input.WentDown(Key('d')))
    UIViewController::Instance().LoadView<NewDealPopupView>([](auto&, auto& popup) { popup.Init(DealService::NUXTheme()); });
  if (input.WentDown(Key('l')))
    UIViewController::Instance().LoadView<LevelUpView>([](auto&, auto& popup) { popup.Init(Service<LevelService>()->CurrentLevel()); });
}

void DebugView::OnGameUpdate() {
  BaseView::OnGameUpdate();
  const auto clock = TimeManager::Instance();
  LastUpdateTime->SetText(ToText(clock->LastUpdateTime()));
  GameTime->SetText(ToText(clock->GameTime()));
  CurrentTime->SetText(ToText(clock->CurrentTime()));
}
