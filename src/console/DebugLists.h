#pragma once
#include <functional>
#include <string>

#include "ui/lists/ExpandableListAdapter.h"

// What a developer can do at the press of a button.
class DebugButtonInfo : public UICollectionViewModel {
 public:
  using PressedAction = std::function<void(Button& pressed, const std::string& input)>;

  DebugButtonInfo(std::string text, PressedAction action, bool useInput)
      : Text(std::move(text)), Action(std::move(action)), UseInput(useInput) {}

  std::string Text;
  PressedAction Action;
  const bool UseInput;
  std::string Input;  // what stands in the row's own field
};

class DebugBtn : public UICollectionView<DebugButtonInfo> {
 public:
  Ref<::Text> Index;
  Ref<InputField> Input;
  Ref<Button> Btn;
  struct Fields : ViewFields<&DebugBtn::Index, &DebugBtn::Input, &DebugBtn::Btn> {};

  void ShowItem() override;
};

// A line of the log with its stack, or an event with its parameters.
class LogElementViewModel : public UICollectionViewModel {
 public:
  LogElementViewModel(std::string text, std::string detail) : Text(std::move(text)), Detail(std::move(detail)) {}
  const std::string Text, Detail;
  std::string FullText() const { return Text + "\n" + Detail; }

  float ExpandedSize = -1, ExpandedAmount = 0;
  bool HasPendingExpandedSizeChange() const { return isPending_; }
  void SetHasPendingExpandedSizeChange(bool isPending) {
    isPending_ = isPending;
    if (isPending) ExpandedSize = -1;
  }

 private:
  bool isPending_ = true;
};

// A tap opens it, and copies it.
class LogElementView : public UICollectionView<LogElementViewModel> {
 public:
  Ref<::Text> Text;
  Ref<Button> ExpandBtn;
  struct Fields : ViewFields<&LogElementView::Text, &LogElementView::ExpandBtn> {};

  void Init() override;
  void ShowItem() override { Text->SetText(ViewModel().FullText()); }
};

class DebugElementListAdapter : public ExpandableListAdapter<LogElementView> {};
