/*
 * Builds a text report in titled sections: the top line of the stack, the message with the whole
 * stack, the caller's extra text if there is some, and the device.
 */
#include "core/extensions/ExceptionExtensions.h"

#include "base/Format.h"
#include "base/Log.h"
#include "base/StackTrace.h"
#include "core/diagnostics/SystemInfo.h"

namespace {

constexpr std::string_view End = "\r\n", Indent = "   ";

std::string Section(std::string_view title, std::string_view lines) {
  std::string text = Format("{0}:{1}{2}", title, End, Indent);
  // Each line break becomes End and Indent, so that later lines stand under the first.
  for (const char c : lines) text += c == '\n' ? Format("{0}{1}", End, Indent) : std::string(1, c);
  return text.append(End);
}

}  // namespace

std::string ExceptionExtensions::ToLogString(const std::exception& error, std::string_view more) {
  const std::string stack = StackTrace::Here().ToString();
  // Without a line break find gives npos, and substr keeps the whole stack.
  std::string report = Section("Exception Location", stack.substr(0, stack.find('\n')));
  report += Section("Exception Information", Format("Message: {0}\nStack Trace:\n{1}", FullText(error), stack));
  if (!more.empty()) report += Section("Additional Object Info", more);
  return report + Section("Device Info", SystemInfo::Description());
}
