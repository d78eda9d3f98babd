#include "console/DebugLists.h"

#include "engine/input/Clipboard.h"

static const Registered<DebugBtn> registeredButton;
static const Registered<LogElementView> registeredLine;
static const Registered<DebugElementListAdapter> registeredLines;

void DebugBtn::ShowItem() {
  DebugButtonInfo& info = ViewModel();
  Index->SetText(Format("{0}  )", VMIndex + 1));
  Btn->SetLabel(info.Text);
  Input->Owner().SetActive(info.UseInput);
  Input->SetValue(info.Input);
  OnChange<&DebugBtn::Input>([&info](const std::string& text) { info.Input = text; });
  OnTap<&DebugBtn::Btn>([this, &info] { info.Action(*Btn, info.Input); });
}

void LogElementView::Init() {
  ExpandBtn->Clicked.Connect(this, [this] { Clipboard::SetText(ViewModel().FullText()); });
}
