#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "base/DateTime.h"
#include "base/Ref.h"
#include "engine/loop/Routine.h"

class Text;

// Times and amounts as counters and timers show them.
namespace TextHelpers {

// "99999", "100K+", "2M+". The way back gives the least amount that would read so.
std::string GetCurrencyFormat(int value);
int GetApproximateValueFromFormattedCurrency(std::string_view currency);

std::string GetDurationFromName(std::string_view name);  // "Chest30m" to "30m"

// "/bold\", "<<bold>>" and "{{italic}}" as marks that a text widget draws.
std::string ConvertToBoldText(std::string text, std::string_view colorCode = "");

// Counts the amount in a text up or down. The action runs once the last amount has stood for the same time again.
void AsyncUpdateTextValueTo(Ref<Text> text, int to, std::function<void()> onFinished, float vfxDuration);
void AsyncUpdateTwoTextValueTo(Ref<Text> text, int to, Ref<Text> text2, int to2, std::function<void()> onFinished,
                               float vfxDuration);
// The same for a caller that runs it; here the action follows at once.
Routine UpdateTextValueTo(Ref<Text> text, int to, std::function<void()> onFinished, float vfxDuration);

}  // namespace TextHelpers
