#include "startup/StartView.h"

#include "core/diagnostics/SystemInfo.h"
#include "engine/loop/Tween.h"
#include "engine/ui/LayoutType.h"
#include "player/EnterGame.h"
#include "player/StartMusic.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"
#include "ui/UIViewController.h"

static const Registered<StartView> registered;
static const bool isNext = (EnterGame::OpenStart = [](bool isNewUser, const std::string& id) {
  UIViewController::Instance().LoadView<StartView>([=](auto&, auto& start) { start.Init(isNewUser, id); });
}, true);

void StartView::Init() {
  TaskIdText->Owner().SetActive(false);
  loader_.emplace(UseModernAsyncLoader ? Ref<Image>() : LoadingProgressBarImage, TaskThread::Main);
  if (!UseModernAsyncLoader) loader_->SetFakeProgressPercent(Decimal(1) / 2);
  loader_->Add(ViewModel().LoadTaskDic());
}

void StartView::FinishInit() {
  LoadingImage->Color = {0, 0, 0, 0};
  GameManager::Instance()->DelayFrame(2, Weakly(this, [this] { Start(); }));
  GameManager::Instance()->AddOnGameTick<&StartView::OnTick>(this);
}

// Its tasks may still be under way, and another start may have begun.
void StartView::Close(std::function<void()> onClosed, bool cache) {
  if (loader_) loader_->Stop();
  UIView::Close(std::move(onClosed), cache);
}

void StartView::Start() {
  ShowPicture();
  if (!ViewModel().IsSignedIn()) return;
  StartMusic();
  if (UseModernAsyncLoader) return StartModernAsyncLoader();
  const Ref<Image> bar = LoadingProgressBarImage;
  const auto fill = [bar](float amount) { bar->FillAmount = amount; };
  Tween::To(this, [bar] { return bar->FillAmount; }, fill, loader_->FinishPercentage().ToFloat(), 1)
      .OnComplete([this] { loader_->Start(Weakly(this, [this] { ViewModel().OnGameLoaded(); })); });
}

void StartView::StartModernAsyncLoader() {
  const auto count = float(ViewModel().LoadTaskDic().Size());
  loader_->TaskFinished().Connect(this, [this, count](const std::string&) {
    LoadingProgressBarImage->FillAmount = std::min(1.f, LoadingProgressBarImage->FillAmount + 1 / count);
  });
  loader_->Start(Weakly(this, [this] { ViewModel().OnGameLoaded(); }));
}

void StartView::ShowPicture() {
  Follow<&StartViewModel::LoadingImagePath>(LoadingImage, [this] { LoadingImage->Color = {1, 1, 1, 1}; });
}

void StartView::OnTick() {
  LoadingText->SetText(LoadingStr + std::string(std::size_t(tickCount_ % 3 + 1), '.'));
  if (tickCount_ == 20) ReportUnfinished();
  if (tickCount_ == 30) LogInfo("In Progress 30s: " + loader_->GetUnfinishTaskKey());
  ++tickCount_;
}

void StartView::ReportUnfinished() {
  const std::string tasks = loader_->GetUnfinishTaskKey();
  TaskIdText->SetText(loader_->GetUnfinishTaskIds());
  TaskIdText->Owner().SetActive(true);
  LogInfo(SystemInfo::DeviceModel());
  LogInfo("In Progress 20s: " + tasks);
  Service<StatisticsService>()->LogEvent("loading_20s_" + tasks);
}
