#include "startup/StartView.h"

#include "avatar/import/OzuLoader.h"
#include "base/io/WholeFile.h"
#include "core/diagnostics/SystemInfo.h"
#include "core/extensions/ImageExtensions.h"
#include "core/threading/UIThreadDispatcher.h"
#include "data/GlobalNamingText.h"
#include "engine/loop/Tween.h"
#include "engine/ui/LayoutType.h"
#include "player/EnterGame.h"
#include "player/StartMusic.h"
#include "shell/BuildManager.h"
#include "shell/GameManager.h"
#include "shell/LoadingPicture.h"
#include "shell/ProjectPath.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"
#include "support/CustomerService.h"
#include "ui/UIViewController.h"

static const Registered<StartView> registered;
static const bool isNext = (EnterGame::OpenStart = [](const std::string& id) {
  UIViewController::Instance().LoadView<StartView>([=](auto&, auto& start) { start.Init(id); });
}, true);

void StartView::Init() {
  TaskIdText->Owner().SetActive(false);
  UploadBtn->Owner().SetActive(false);
}

void StartView::FinishInit() {
  ImageExtensions::Fill(*LoadingImage, 0);
  LoadingImage->SetTexture(std::exchange(LoadingPicture::Shown, nullptr));
  LoadingImage->Color = LoadingImage->Texture ? Color{1, 1, 1, 1} : Color{0, 0, 0, 0};
  LoadingStr = GlobalNamingText::InUse()->Read("DesigningClothes", LoadingStr);
  OnTap<&StartView::UploadBtn>([this] { UploadLogFiles(); });
  GameManager::Instance()->StartRoutine(Tovani::Ozu::OzuLoader::PrewarmShader_Enumerator());  // the start may be over sooner
  GameManager::Instance()->DelayFrame(2, Weakly(this, [this] { Start(); }));
  GameManager::Instance()->AddOnGameTick<&StartView::OnTick>(this);
}

// Its tasks may still be under way, and another start may have begun.
void StartView::Close(std::function<void()> onClosed, bool cache) {
  if (pipeline_) pipeline_->Stop();
  if (loader_) loader_->Stop();
  UIView::Close(std::move(onClosed), cache);
}

void StartView::Start() {
  ShowPicture();
  if (!ViewModel().IsSignedIn()) return;
  StartMusic();
  if (UseModernAsyncLoader) StartModernAsyncLoader();
  else StartLoader();
}

void StartView::StartModernAsyncLoader() {
  const auto fill = Weakly(this, [this](float done) { LoadingProgressBarImage->FillAmount = done; });
  const auto enter = Weakly(this, [this] { ViewModel().EnterGame(); });
  pipeline_.emplace(ViewModel().LoadTaskDic(), StartPipeline::Listener{fill, enter}, DebugScheduler);
  pipeline_->Start();
}

void StartView::StartLoader() {
  loader_.emplace(LoadingProgressBarImage, TaskThread::Main);
  loader_->SetFakeProgressPercent(Decimal(1) / 2);
  loader_->Add(ViewModel().LoadTaskDic());
  const Ref<Image> bar = LoadingProgressBarImage;
  const auto fill = [bar](float amount) { bar->FillAmount = amount; };
  Tween::To(this, [bar] { return bar->FillAmount; }, fill, loader_->FinishPercentage().ToFloat(), 1)
      .OnComplete([this] { loader_->Start(Weakly(this, [this] { ViewModel().EnterGame(); })); });
}

void StartView::ShowPicture() {
  Follow<&StartViewModel::LoadingImagePath>(LoadingImage, [this] { LoadingImage->Color = {1, 1, 1, 1}; });
}

void StartView::OnTick() {
  LoadingText->SetText(LoadingStr + std::string(std::size_t(tickCount_ % 3 + 1), '.'));
  if (tickCount_ == 20) ReportUnfinished();
  if (tickCount_ == 30) LogInfo("In Progress 30s: " + GetUnfinishTaskKey());
  ++tickCount_;
}

void StartView::ReportUnfinished() {
  const std::string tasks = GetUnfinishTaskKey();
  TaskIdText->SetText(GetUnfinishTaskIds());
  TaskIdText->Owner().SetActive(true);
  const std::string stack = UIThreadDispatcher::Instance().DumpActiveTaskStack();
  report_ = Format("{0}\nIn Progress 20s: {1}\n{2}", SystemInfo::Description(), tasks, stack);
  LogInfo(report_);
  Service<StatisticsService>()->LogEvent("loading_20s_" + tasks);
  UploadBtn->SetLabel(GlobalNamingText::InUse()->Read("TellSupport", "Still waiting? Tell us"));
  UploadBtn->Owner().SetActive(true);
}

// As long as nobody has got it, she may try again.
void StartView::UploadLogFiles() {
  const auto game = GameManager::Instance();
  const BuildInfo& build = BuildManager::Info();
  const std::string name = Format("kiv_loading_{0}_{1}_{2}_{3}_{4}", build.PlatfromType, build.ApplicationVersion,
                                  GameManager::DatabaseVersion(), game->UDID(), DateTime::Now().ToString("yyyyMMddHHmmss"));
  const std::string report = ProjectPath::SAVE_PATH() + "loading.txt";
  const auto thank = Weakly(this, [this] {
    isReported_ = true;
    TaskIdText->SetText(GlobalNamingText::InUse()->Read("SupportKnows", "We know about it now. Thank you."));
  });
  CustomerService::WithLogs([&](CustomerService::Files files) {
    WriteWholeFile(report, report_);
    files.push_back(report);
    CustomerService::UploadAttachmentFiles(name, "loading", files, thank);
  });
  std::filesystem::remove(report);
  UploadBtn->Owner().SetActive(false);
  game->Delay(float(game->NetworkTimeOut), Weakly(this, [this] { UploadBtn->Owner().SetActive(!isReported_); }));
}

std::string StartView::GetUnfinishTaskKey() const {
  return pipeline_ ? pipeline_->GetUnfinishTaskKey() : loader_ ? loader_->GetUnfinishTaskKey() : "";
}

std::string StartView::GetUnfinishTaskIds() const {
  return pipeline_ ? pipeline_->GetUnfinishTaskIds() : loader_ ? loader_->GetUnfinishTaskIds() : "";
}
