#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "startup/StartPipeline.h"
#include "startup/StartViewModel.h"
#include "ui/BaseView.h"

// Runs the tasks of a start, and shows how far they have come.
class StartView : public UIView<StartViewModel>, public ISingletonView {
 public:
  Ref<::Text> LoadingText;
  Ref<Image> LoadingProgressBarImage;
  Ref<RawImage> LoadingImage;
  // Once the start has taken long: what isn't done yet, and a way to tell the support.
  Ref<::Text> TaskIdText;
  Ref<Button> UploadBtn;
  std::string LoadingStr = "Designing new clothes";
  bool UseModernAsyncLoader = true;  // nothing waits for the bar; otherwise it moves through half of its way first
  bool DebugScheduler = false;       // says in the log when each task begins, and how long it takes
  struct Fields : ViewFields<&StartView::LoadingText, &StartView::LoadingProgressBarImage, &StartView::LoadingImage, &StartView::TaskIdText,
                             &StartView::UploadBtn, &StartView::LoadingStr, &StartView::UseModernAsyncLoader,
                             &StartView::DebugScheduler> {};

  void Init() override;
  void FinishInit() override;
  void Close(std::function<void()> onClosed, bool cache) override;

 private:
  void Start();
  void StartModernAsyncLoader();
  void StartLoader();
  void ShowPicture();
  void OnTick();
  void ReportUnfinished();
  void UploadLogFiles();
  std::string GetUnfinishTaskKey() const;
  std::string GetUnfinishTaskIds() const;

  std::optional<StartPipeline> pipeline_;  // one of the two runs the tasks
  std::optional<TaskLoader> loader_;
  int tickCount_ = 0;
  std::string report_;  // of a start that takes long
  bool isReported_ = false;
};
