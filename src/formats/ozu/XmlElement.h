#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "base/OrderedMap.h"

namespace Tovani::Ozu {

using XmlAttributes = OrderedMap<std::string, std::string>;  // in the order of the tag; case matters

// One element of a document, with either a text or children.
struct XmlElement {
  std::string name, text;  // the text without white space around it
  XmlAttributes attributes;
  std::vector<XmlElement> children;
};

// The root of a document in UTF-8, or in what its byte-order mark says. What stands behind the root isn't looked at.
// Throws std::runtime_error with the element and the line where it can't be read.
XmlElement ReadXml(std::string_view document);

}  // namespace Tovani::Ozu
