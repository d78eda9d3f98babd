#include "console/LogLines.h"

#include <algorithm>
#include <iterator>

LogLines::LogLines()
    : hook_([waiting = waiting_](LogType type, std::string_view text) {
        if (waiting->isShownBy == std::this_thread::get_id()) return;
        Line line{type, std::string(text), StackTrace::Here()};
        std::lock_guard lock(waiting->mutex);
        waiting->lines.push_back(std::move(line));
      }) {}

std::vector<LogLines::Line> LogLines::Take(std::size_t most) {
  std::lock_guard lock(waiting_->mutex);
  auto& lines = waiting_->lines;
  const auto end = lines.begin() + std::ptrdiff_t(std::min(most, lines.size()));
  std::vector<Line> taken(std::make_move_iterator(lines.begin()), std::make_move_iterator(end));
  lines.erase(lines.begin(), end);
  return taken;
}

void LogLines::Show(const std::function<void()>& show) {
  waiting_->isShownBy = std::this_thread::get_id();
  Safely("showing the log", show);
  waiting_->isShownBy = std::thread::id();
}
