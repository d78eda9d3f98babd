#include "formats/ozu/XmlElement.h"

#include <expat.h>

#include <memory>
#include <stdexcept>

#include "base/Format.h"
#include "base/Parse.h"
#include "base/Utf8.h"

namespace Tovani::Ozu {

namespace {

constexpr std::size_t MostLevels = 256;  // whoever walks the elements calls himself for each level

// Numbers of `width` bytes each, the highest byte first or last.
std::u32string UnitsOf(std::string_view bytes, std::size_t width, bool highestFirst) {
  std::u32string units;
  for (std::size_t at = 0; at + width <= bytes.size(); at += width) {
    char32_t unit = 0;
    for (std::size_t i = 0; i < width; ++i) unit = unit << 8 | std::uint8_t(bytes[at + (highestFirst ? i : width - 1 - i)]);
    units += unit;
  }
  return units;
}

std::string FromUtf16(const std::u32string& units) {
  std::u32string letters;
  for (std::size_t i = 0; i < units.size(); ++i) {
    const bool isPair = i + 1 < units.size() && units[i] >> 10 == 0x36 && units[i + 1] >> 10 == 0x37;
    letters += isPair ? 0x10000 + ((units[i] & 0x3FF) << 10 | (units[i + 1] & 0x3FF)) : units[i];
    i += isPair;
  }
  return ToUtf8(letters);
}

std::string Decoded(std::string_view document) {
  using namespace std::string_view_literals;
  const auto takeMark = [&](std::string_view mark) {
    if (!document.starts_with(mark)) return false;
    document.remove_prefix(mark.size());
    return true;
  };
  if (takeMark("\xFF\xFE\0\0"sv)) return ToUtf8(UnitsOf(document, 4, false));
  if (takeMark("\0\0\xFE\xFF"sv)) return ToUtf8(UnitsOf(document, 4, true));
  if (takeMark("\xFF\xFE"sv)) return FromUtf16(UnitsOf(document, 2, false));
  if (takeMark("\xFE\xFF"sv)) return FromUtf16(UnitsOf(document, 2, true));
  takeMark("\xEF\xBB\xBF"sv);
  return ToUtf8(ToLetters(document));  // damaged letters don't make a document unreadable
}

// Builds the elements as the tokenizer comes across them.
class Reader {
 public:
  Reader() : parser_(XML_ParserCreate("UTF-8"), XML_ParserFree) {
    XML_SetUserData(parser_.get(), this);
    XML_SetElementHandler(parser_.get(), Start, End);
    XML_SetCharacterDataHandler(parser_.get(), Text);
    XML_SetDefaultHandler(parser_.get(), Other);  // with it, entities aren't replaced by what they stand for
    XML_SetSkippedEntityHandler(parser_.get(), Entity);
  }

  XmlElement Read(std::string_view document) {
    const bool isWhole = XML_Parse(parser_.get(), document.data(), int(document.size()), true) == XML_STATUS_OK;
    if (error_.empty() && (isWhole || isDone_)) return std::move(root_);
    if (error_.empty()) error_ = XML_ErrorString(XML_GetErrorCode(parser_.get()));
    const std::string element = open_.empty() ? "the document" : "<" + open_.back()->name + ">";
    throw std::runtime_error(Format("{0} in {1}, line {2}", error_, element, XML_GetCurrentLineNumber(parser_.get())));
  }

 private:
  static Reader& Of(void* reader) { return *static_cast<Reader*>(reader); }
  static void Start(void* reader, const char* name, const char** attributes) { Of(reader).Open(name, attributes); }
  static void End(void* reader, const char*) { Of(reader).Close(); }
  static void Text(void* reader, const char* text, int length) { Of(reader).open_.back()->text.append(text, std::size_t(length)); }
  static void Other(void*, const char*, int) {}
  static void Entity(void* reader, const char*, int) { Of(reader).Fail("an entity of its own"); }

  void Open(const char* name, const char** attributes) {
    if (open_.size() == MostLevels) return Fail("too many levels");
    if (!open_.empty()) {
      if (!Trimmed(open_.back()->text).empty()) return Fail("a text beside elements");
      open_.back()->text.clear();
      open_.back()->children.emplace_back();
    }
    XmlElement& element = open_.empty() ? root_ : open_.back()->children.back();
    element.name = name;
    for (; *attributes; attributes += 2) element.attributes.Add(attributes[0], attributes[1]);
    open_.push_back(&element);
  }

  void Close() {
    XmlElement& element = *open_.back();
    element.text = std::string(Trimmed(element.text));
    if (!element.text.empty() && !element.children.empty()) return Fail("a text beside elements");
    open_.pop_back();
    if (open_.empty()) {
      isDone_ = true;
      XML_StopParser(parser_.get(), false);
    }
  }

  void Fail(std::string error) {
    if (error_.empty()) error_ = std::move(error);
    XML_StopParser(parser_.get(), false);
  }

  std::unique_ptr<XML_ParserStruct, decltype(&XML_ParserFree)> parser_;
  XmlElement root_;
  std::vector<XmlElement*> open_;  // a parent's list doesn't grow while one of its children is open
  bool isDone_ = false;
  std::string error_;
};

}  // namespace

// The tokenizer takes nothing before a declaration, people write comments there.
static std::string_view FromDeclaration(std::string_view text) {
  std::string_view rest = Trimmed(text);
  while (rest.starts_with("<!--") && rest.find("-->") != std::string_view::npos) rest = Trimmed(rest.substr(rest.find("-->") + 3));
  return rest.starts_with("<?xml") ? rest : Trimmed(text);
}

XmlElement ReadXml(std::string_view document) {
  const std::string text = Decoded(document);
  return Reader().Read(FromDeclaration(text));
}

}  // namespace Tovani::Ozu
