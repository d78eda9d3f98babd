#include "engine/graphics/RichText.h"

#include "base/Parse.h"
#include "base/Utf8.h"
#include "engine/data/ColorText.h"

namespace {

class Reader {
 public:
  Reader(std::u32string_view rest, float size, std::vector<std::string>* links) : rest_(rest), size_(size), links_(links) {
    open_.push_back({{}, {0, size}});
  }

  std::vector<StyledLetter> Read(bool rich) {
    std::vector<StyledLetter> letters;
    letters.reserve(rest_.size());
    while (!rest_.empty()) {
      if (rich && rest_[0] == '<' && TakeMark(letters)) continue;
      Put(letters, rest_[0]);
      rest_.remove_prefix(1);
    }
    return letters;
  }

 private:
  struct Mark {
    std::string name;
    StyledLetter style;  // of the letters within
  };

  void Put(std::vector<StyledLetter>& letters, char32_t letter) const {
    if (letter == '\r') return;
    letters.push_back(open_.back().style);
    letters.back().letter = letter == '\t' ? U' ' : letter;
  }

  bool TakeMark(std::vector<StyledLetter>& letters) {
    constexpr std::size_t LongestMark = 41;
    const std::size_t end = rest_.substr(0, LongestMark).find('>');
    if (end == rest_.npos) return false;
    const std::string mark = ToUtf8(rest_.substr(1, end - 1));
    if (mark == "br") Put(letters, '\n');
    else if (!(mark.starts_with('/') ? Close(mark.substr(1)) : Open(mark))) return false;
    rest_.remove_prefix(end + 1);
    return true;
  }

  bool Close(std::string_view name) {
    if (open_.size() < 2 || open_.back().name != name) return false;
    open_.pop_back();
    return true;
  }

  bool Open(std::string_view mark) {
    const std::size_t equals = mark.find('=');
    const std::string_view name = mark.substr(0, equals);
    StyledLetter style = open_.back().style;
    if (equals == mark.npos ? !SetFlag(style, name) : !SetValue(style, name, mark.substr(equals + 1))) return false;
    open_.push_back({std::string(name), style});
    return true;
  }

  static bool SetFlag(StyledLetter& style, std::string_view name) {
    if (name == "b") return style.bold = true;
    if (name == "i") return style.slanted = true;
    return false;
  }

  bool SetLink(StyledLetter& style, std::string_view name) {
    if (!links_) return true;
    links_->emplace_back(name);
    style.link = int(links_->size());
    return true;
  }

  bool SetValue(StyledLetter& style, std::string_view name, std::string_view value) {
    if (value.size() > 1 && value.front() == '"' && value.back() == '"') value = value.substr(1, value.size() - 2);
    if (name == "color") {
      const auto color = ParseColor(value);
      if (color) style.color = color;
      return color.has_value();
    }
    if (name == "link") return SetLink(style, value);
    if (name != "size") return false;
    const bool isPart = value.ends_with('%');
    const auto number = ParseFloat(value.substr(0, value.size() - isPart));
    if (!number || !(*number > 0) || *number > 1000) return false;
    style.size = isPart ? size_ * *number / 100 : *number;
    return true;
  }

  std::u32string_view rest_;
  float size_;
  std::vector<std::string>* links_;
  std::vector<Mark> open_;
};

}  // namespace

std::vector<StyledLetter> ParseRichText(std::string_view text, float size, bool rich, std::vector<std::string>* links) {
  const std::u32string letters = ToLetters(text);
  return Reader(letters, size, links).Read(rich);
}
