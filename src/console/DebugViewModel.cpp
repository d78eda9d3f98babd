#include "base/Json.h"
#include "console/DebugCommands.h"
#include "core/extensions/StringExtensions.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"

namespace {

constexpr std::size_t LinesAFrame = 100;
constexpr Color Red{1, 0, 0, 1}, Yellow{1, 0.92156863f, 0.015686275f, 1}, White{1, 1, 1, 1};

Color ColorOf(LogType type) {
  if (type == LogType::Error || type == LogType::Exception) return Red;
  return type == LogType::Warning ? Yellow : White;
}

std::string Indented(const EventParameters& parameters) {
  std::string json;
  for (const auto& [name, value] : parameters)
    json.append(json.empty() ? "\n  " : ",\n  ").append(JsonQuoted(name)).append(": ").append(JsonQuoted(value));
  return "{" + json + (json.empty() ? "}" : "\n}");
}

}  // namespace

void DebugViewModel::OnViewShowing() {
  BaseViewModel::OnViewShowing();
  BindStats();
  SetTrackingLog(true);
  for (const auto add : {AddRecordCommands, AddEventCommands, AddGiftCommands, AddProgramCommands, AddLetterCommands}) add(*this);
}

// The log

std::string DebugViewModel::ColorRichText(Color color, const std::string& text) {
  char digits[9];
  std::snprintf(digits, sizeof digits, "%02X%02X%02X%02X", int(std::lround(color.r * 255)), int(std::lround(color.g * 255)),
                int(std::lround(color.b * 255)), int(std::lround(color.a * 255)));
  return Format("<color=#{0}>{1}</color>", digits, text);
}

void DebugViewModel::TakeLines() {
  const auto lines = lines_ ? lines_->Take(LinesAFrame) : std::vector<LogLines::Line>();
  for (const auto& [type, text, stack] : lines) {
    const Color color = ColorOf(type);
    logs_.push_back(std::make_shared<LogElementViewModel>(ColorRichText(color, text), ColorRichText(color, stack.ToString())));
  }
  if (!lines.empty()) lines_->Show([this] { OnPropertyChanged<&DebugViewModel::Logs>(); });
}

// What is counted

void DebugViewModel::BindStats() {
  Service<StatisticsService>()->OnServiceReady(Weakly(this, [this] {
    Follow<&StatisticsService::EventName>(*Service<StatisticsService>().Get(), [this] { AddEvent(); });
  }));
}

void DebugViewModel::AddEvent() {
  const auto statistics = Service<StatisticsService>().Get();
  statsLogs_.insert(statsLogs_.begin(), std::make_shared<LogElementViewModel>(ColorRichText(White, statistics->EventName()),
                                                                              Indented(statistics->EventParameter())));
  OnPropertyChanged<&DebugViewModel::StatsLogs>();
}

// The commands

DebugButtonInfo& DebugViewModel::AddButton(std::string text, DebugButtonInfo::PressedAction action, bool useInput) {
  return *commands_->emplace_back(std::make_shared<DebugButtonInfo>(std::move(text), std::move(action), useInput));
}

DebugButtonInfo& DebugViewModel::AddButton(std::string text, std::function<void()> action, Then then) {
  return AddButton(std::move(text), [=, this](Button&, const std::string&) { action(), Leave(then); }, false);
}

void DebugViewModel::AddNumberButton(std::string text, std::function<void(int number)> action, Then then) {
  const auto run = [=, this](Button&, const std::string& input) {
    const auto number = ParseInt(input);
    if (!number) throw std::invalid_argument("This is no whole number: " + input);
    action(*number), Leave(then);
  };
  AddButton(std::move(text), run, true);
}

void DebugViewModel::AddSwitch(const std::string& text, std::function<bool()> read, std::function<void(bool isOn)> write, Then then) {
  const auto turnOver = [=, this](Button& pressed, const std::string&) {
    const bool isOn = !read();
    write(isOn);
    pressed.SetLabel(text + ToText(isOn));
    Leave(then);
  };
  AddButton(text + ToText(read()), turnOver, false);
}

void DebugViewModel::AskFor(std::function<void(int number)> use) {
  OnInputApplyCallback = [this, use = std::move(use)](const std::string& text) {
    Minimize.Emit();
    use(StringExtensions::IntParseFast(text));
    OnInputApplyCallback = nullptr;
  };
  ShowInput.Emit();
}
