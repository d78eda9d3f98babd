#include "core/extensions/TextHelpers.h"

#include <cmath>
#include <vector>

#include "base/Format.h"
#include "base/Parse.h"
#include "core/extensions/StringExtensions.h"
#include "core/threading/RoutineScheduler.h"
#include "engine/ui/Text.h"

using StringExtensions::ReplaceAll;

namespace TextHelpers {

namespace {

constexpr int Thousand = 1'000, Million = 1'000'000, LeastShortened = 100'000;

std::string WithMarks(std::string text, std::string_view open, std::string_view close, std::string_view mark) {
  if (text.find(open) == text.npos) return text;
  return ReplaceAll(ReplaceAll(std::move(text), open, Format("<{0}>", mark)), close, Format("</{0}>", mark));
}

// An amount on its way to another one, whether or not its screen stays open.
struct Counter {
  Counter(Ref<Text> shown, int target) : text(shown), start(GetApproximateValueFromFormattedCurrency(shown->Value)), to(target) {}
  bool IsThere() const { return start == to; }
  void Show(float progress) const {
    const float value = float(start) + progress * (float(to) - float(start));
    Set(ToText(std::int64_t(std::ceil(value))));
  }
  void ShowEnd() const { Set(GetCurrencyFormat(to)); }
  void Set(std::string amount) const {
    if (text) text->SetText(std::move(amount));
  }

  Ref<Text> text;
  int start, to;
};

Routine Count(std::vector<Counter> counters, float duration) {
  for (float progress = 0; progress < 1;) {
    for (const Counter& counter : counters) counter.Show(progress);
    progress += Engine::Instance().Time.delta / duration;
    co_await NextFrame();
  }
  for (const Counter& counter : counters) counter.ShowEnd();
  co_await NextFrame();
}

Routine Finish(std::function<void()> onFinished, float duration) {
  co_await Seconds(std::nearbyint(duration * 1000) / 1000);
  if (onFinished) onFinished();
}

Routine CountOne(Counter counter, std::function<void()> onFinished, float duration) {
  std::vector<Counter> counters;
  if (!counter.IsThere()) counters.push_back(counter);
  co_await Count(std::move(counters), duration);
  co_await Finish(std::move(onFinished), duration);
}

Routine CountTwo(std::vector<Counter> counters, std::function<void()> onFinished, float duration) {
  if (counters[0].IsThere() && counters[1].IsThere()) co_await NextFrame();
  else co_await Count(std::move(counters), duration);
  co_await Finish(std::move(onFinished), duration);
}

}  // namespace

std::string GetCurrencyFormat(int value) {
  if (value >= Million) return Format("{0}M+", value / Million);
  if (value >= LeastShortened) return Format("{0}K+", value / Thousand);
  return ToText(value);
}

int GetApproximateValueFromFormattedCurrency(std::string_view currency) {
  if (currency.find("M+") != currency.npos) return Million;
  if (currency.find("K+") != currency.npos) return LeastShortened;
  return ParseInt(currency).value_or(0);
}

std::string GetDurationFromName(std::string_view name) {
  const std::size_t at = name.find_first_of("0123456789");
  return at == name.npos || at == 0 ? std::string() : std::string(name.substr(at));
}

std::string ConvertToBoldText(std::string text, std::string_view colorCode) {
  text = WithMarks(std::move(text), "/", "\\", "b");
  text = WithMarks(std::move(text), "<<", ">>", "b");
  text = WithMarks(std::move(text), "{{", "}}", "i");
  return colorCode.empty() ? text : Format("[{0}]{1}[-]", colorCode, text);
}

void AsyncUpdateTextValueTo(Ref<Text> text, int to, std::function<void()> onFinished, float vfxDuration) {
  RoutineRunner::Run(CountOne(Counter(text, to), std::move(onFinished), vfxDuration));
}

void AsyncUpdateTwoTextValueTo(Ref<Text> text, int to, Ref<Text> text2, int to2, std::function<void()> onFinished,
                               float vfxDuration) {
  RoutineRunner::Run(CountTwo({Counter(text, to), Counter(text2, to2)}, std::move(onFinished), vfxDuration));
}

Routine UpdateTextValueTo(Ref<Text> text, int to, std::function<void()> onFinished, float vfxDuration) {
  const Counter counter(text, to);
  if (!counter.IsThere()) {
    std::vector<Counter> counters(1, counter);
    co_await Count(std::move(counters), vfxDuration);
  }
  if (onFinished) onFinished();
}

}  // namespace TextHelpers
