#pragma once
#include <exception>
#include <string>
#include <string_view>

namespace ExceptionExtensions {

// The report of an error, for those who can't see the machine: where it was caught, what it says, and what it happened on.
std::string ToLogString(const std::exception& error, std::string_view more = {});

}  // namespace ExceptionExtensions
