#include "data/LookUp.h"

#include "base/Parse.h"

std::string IdList(const std::vector<int>& ids) {
  std::string list;
  for (const int id : ids) list += (list.empty() ? "" : ",") + std::to_string(id);
  return list;
}

std::vector<int> Numbers(const std::vector<std::string>& texts) {
  std::vector<int> numbers;
  for (const auto& text : texts)
    if (const auto number = ParseInt(text)) numbers.push_back(*number);
  return numbers;
}

std::vector<int> NumbersIn(std::string_view list) {
  std::vector<std::string> texts;
  for (std::size_t begin = 0, end = 0; end != list.npos; begin = end + 1) {
    end = list.find(',', begin);
    texts.emplace_back(list.substr(begin, end == list.npos ? end : end - begin));
  }
  return Numbers(texts);
}
