#include "formats/ozu/XMLParser.h"

#include <algorithm>

#include "base/Format.h"
#include "base/Log.h"
#include "base/Require.h"
#include "base/io/Stream.h"

namespace Tovani::Ozu {

namespace {

constexpr std::int64_t LongestDocument = 1 << 20;  // elements take far more room than their tags; the game's documents are small

}  // namespace

bool XMLParser::Parse(Stream& stream) {
  try {
    const std::int64_t left = stream.CanSeek() ? stream.Length() - stream.Position() : LongestDocument;
    const auto document = ReadUpTo<char>(stream, std::min(left, LongestDocument) + 1);
    if (std::int64_t(document.size()) > LongestDocument) throw std::runtime_error("the document is too long");
    XmlElement root = ReadXml({document.data(), document.size()});
    ProcessElement(root);
  } catch (const std::exception& error) {
    errorStr_ = Format("Exception in xml parser:Tovani::Ozu::{0}:Exception:{1}:{2}", TypeName(), FullText(error), error.what());
  }
  EndParse();
  return errorStr_.empty();
}

void XMLParser::ProcessElement(XmlElement& element) {
  const auto node = std::make_shared<xmlnode>(std::move(element.name), std::move(element.attributes));
  if (!root_) root_ = node;
  if (!open_.empty()) node->SetParent(open_.back().get());
  open_.push_back(node);
  StartElement(node->elementName, node->attributes);
  if (!element.text.empty()) {
    node->elementText = std::move(element.text);
    ElementText(node->elementText);
  }
  for (XmlElement& child : element.children) ProcessElement(child);
  EndElement(node->elementName);
  open_.pop_back();
}

namespace {

void Write(const XMLParser::xmlnode& node, std::size_t depth, std::string& text) {
  const std::string indent(2 * depth, ' ');
  text += indent + "<" + node.elementName;
  for (const auto& [name, value] : node.attributes) text += " " + name + "=\"" + value + "\"";
  text += ">\n";
  for (const auto& child : node.Children()) Write(*child, depth + 1, text);
  text += indent + "</" + node.elementName + ">\n";
}

}  // namespace

std::string XMLParser::SerializeToString() const {
  Require(root_ != nullptr, "a document has been read");
  std::string text;
  Write(*root_, 0, text);
  return text;
}

void XMLParser::Dump(const xmlnode* node, int depth, std::vector<std::string>& ss) {
  if (!node) return;
  std::string line = std::string(std::size_t(depth), '-') + "<" + node->elementName + " ";
  for (const auto& [name, value] : node->attributes) line += name + "=" + value + " ";
  ss.push_back(line + ">\n");
  for (const auto& child : node->Children()) Dump(child.get(), depth + 1, ss);
}

XMLParser::xmlnode::~xmlnode() { Clear(); }

void XMLParser::xmlnode::SetParent(xmlnode* parent) {
  if (parent == parent_) return;
  const auto self = shared_from_this();
  if (parent_) std::erase(parent_->children_, self);
  parent_ = parent;
  if (parent) parent->children_.push_back(self);
}

XMLParser::xmlnode* XMLParser::xmlnode::Root() {
  xmlnode* node = this;
  while (node->parent_) node = node->parent_;
  return node;
}

const std::shared_ptr<XMLParser::xmlnode>& XMLParser::xmlnode::AddChild(const std::shared_ptr<xmlnode>& child) {
  child->SetParent(this);
  return child;
}

void XMLParser::xmlnode::Clear() {
  for (const auto& child : children_) child->parent_ = nullptr;
  children_.clear();
}

std::vector<XMLParser::xmlnode*> XMLParser::xmlnode::GetEnumerable(TreeTraversalType type, TreeTraversalDirection direction) {
  return type == TreeTraversalType::DepthFirst ? GetDepthFirstEnumerable(direction) : GetBreadthFirstEnumerable(direction);
}

std::vector<XMLParser::xmlnode*> XMLParser::xmlnode::GetDepthFirstEnumerable(TreeTraversalDirection direction) {
  std::vector<xmlnode*> nodes;
  if (direction == TreeTraversalDirection::TopDown) nodes.push_back(this);
  for (const auto& child : children_) {
    const auto below = child->GetDepthFirstEnumerable(direction);
    nodes.insert(nodes.end(), below.begin(), below.end());
  }
  if (direction == TreeTraversalDirection::BottomUp) nodes.push_back(this);
  return nodes;
}

std::vector<XMLParser::xmlnode*> XMLParser::xmlnode::GetBreadthFirstEnumerable(TreeTraversalDirection direction) {
  std::vector<xmlnode*> nodes{this};
  for (std::size_t i = 0; i < nodes.size(); ++i)
    for (const auto& child : nodes[i]->children_) nodes.push_back(child.get());
  if (direction == TreeTraversalDirection::BottomUp) std::ranges::reverse(nodes);
  return nodes;
}

}  // namespace Tovani::Ozu
