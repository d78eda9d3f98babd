#pragma once
#include "base/Log.h"
#include "console/DebugLists.h"
#include "console/LogLines.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/lists/ListViewHandler.h"

// What the workbench knows: the log, the events that were counted, and what can be done.
class DebugViewModel : public BaseViewModel {
 public:
  using Rows = DebugElementListAdapter::Items;
  enum class Then { Stay, SlideOut };  // what the panel does once a command has run

  const Rows& Logs() const { return logs_; }            // the oldest first
  const Rows& StatsLogs() const { return statsLogs_; }  // the newest first
  const ElementList<DebugButtonInfo>& DebugButtonInfoList() const { return commands_; }
  bool ShowDebugUI() const { return showDebugUI_; }
  void SetShowDebugUI(bool isShown) { showDebugUI_ = isShown, OnPropertyChanged<&DebugViewModel::ShowDebugUI>(); }

  Signal<> Minimize;                    // the panel makes room for what a command opens
  Signal<> ShowInput;                   // a command waits for a text:
  std::function<void(const std::string& text)> OnInputApplyCallback;
  Signal<> RefreshDebugButtonInfoList;  // a command has another name now

  DebugButtonInfo& AddButton(std::string text, DebugButtonInfo::PressedAction action, bool useInput);
  DebugButtonInfo& AddButton(std::string text, std::function<void()> action, Then then = Then::Stay);
  void AddNumberButton(std::string text, std::function<void(int number)> action, Then then = Then::Stay);  // that stands in its row
  // Its name ends with the value that it turns over.
  void AddSwitch(const std::string& text, std::function<bool()> read, std::function<void(bool isOn)> write, Then then = Then::Stay);
  void AskFor(std::function<void(int number)> use);  // in the field at the panel's foot; the panel leaves once there is a number

  bool IsTrackingLog() const { return bool(lines_); }
  void SetTrackingLog(bool isOn) { lines_ = isOn ? std::make_unique<LogLines>() : nullptr; }
  void TakeLines();  // that have been logged since, as many as a frame can bear
  void ClearLogs() { logs_.clear(), OnPropertyChanged<&DebugViewModel::Logs>(); }

  void OnViewShowing() override;
  static std::string ColorRichText(Color color, const std::string& text);

 private:
  void Leave(Then then) { if (then == Then::SlideOut) Minimize.Emit(); }
  void BindStats();
  void AddEvent();

  Rows logs_, statsLogs_;
  ElementList<DebugButtonInfo> commands_ = std::make_shared<std::vector<std::shared_ptr<DebugButtonInfo>>>();
  std::unique_ptr<LogLines> lines_;
  bool showDebugUI_ = true;
};

// The workbench. It comes in from the left, over everything else, and is there only in a developer's build.
class DebugView : public UIView<DebugViewModel>, public IDebugView {
 public:
  Ref<Button> ShowBtn, CloseBtn, LayersBtn;  // what she wears
  Ref<CanvasGroup> ShowBtnCanvasGroup;
  Ref<::RectTransform> Positioner;
  Ref<LoopListView> ButtonListView;
  Ref<::DebugElementListAdapter> DebugElementListAdapter, StatsElementListAdapter;
  Ref<::Text> LastUpdateTime, GameTime, CurrentTime;
  Ref<Object> CheatPanel;
  Ref<InputField> CheatInput;
  Ref<Button> InputApplyBtn;
  struct Fields : ViewFields<&DebugView::ShowBtn, &DebugView::CloseBtn, &DebugView::LayersBtn, &DebugView::ShowBtnCanvasGroup,
                             &DebugView::Positioner, &DebugView::ButtonListView, &DebugView::DebugElementListAdapter,
                             &DebugView::StatsElementListAdapter, &DebugView::LastUpdateTime, &DebugView::GameTime,
                             &DebugView::CurrentTime, &DebugView::CheatPanel, &DebugView::CheatInput, &DebugView::InputApplyBtn> {};

  void FinishInit() override;
  void OnFrame() override;
  void OnGameUpdate() override;

 private:
  void Slide(bool isIn);
  void OnUpdateEntity(const DebugViewModel::Rows& logs);
  void OnUpdateStats(const DebugViewModel::Rows& events);
  void OnInputApplyBtnClicked();

  ListViewHandler<DebugBtn> buttons_;
  Tween sliding_;
};
