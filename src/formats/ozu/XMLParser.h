#pragma once
#include <memory>

#include "formats/ozu/XmlElement.h"

class Stream;

namespace Tovani::Ozu {

// Reads a document and tells whoever derives from it of every element, in order. Keeps a tree of them too.
class XMLParser {
 public:
  enum class TreeTraversalType { DepthFirst, BreadthFirst };
  enum class TreeTraversalDirection { TopDown, BottomUp };

  // An element in the tree. It holds its children.
  class xmlnode : public std::enable_shared_from_this<xmlnode> {
   public:
    xmlnode(std::string element_name, XmlAttributes attrList)
        : elementName(std::move(element_name)), attributes(std::move(attrList)) {}
    ~xmlnode();

    std::string elementName, elementText;
    XmlAttributes attributes;

    xmlnode* Parent() const { return parent_; }
    void SetParent(xmlnode* parent);  // to the end of its children; null takes the node out of its tree
    xmlnode* Root();
    const std::vector<std::shared_ptr<xmlnode>>& Children() const { return children_; }
    int ChildCount() const { return int(children_.size()); }
    const std::shared_ptr<xmlnode>& AddChild(const std::shared_ptr<xmlnode>& child);
    void Clear();  // sets the children free

    std::vector<xmlnode*> GetEnumerable(TreeTraversalType type, TreeTraversalDirection direction);
    std::vector<xmlnode*> GetDepthFirstEnumerable(TreeTraversalDirection direction);
    std::vector<xmlnode*> GetBreadthFirstEnumerable(TreeTraversalDirection direction);

   private:
    xmlnode* parent_ = nullptr;
    std::vector<std::shared_ptr<xmlnode>> children_;
  };

  virtual ~XMLParser() = default;

  // False when the document can't be read, or a handler throws; ErrorStr() then says why. Nothing is told of a document that
  // isn't whole. A parser reads one document.
  bool Parse(Stream& stream);
  const std::string& ErrorStr() const { return errorStr_; }

  bool IsParsingRootElement() const { return open_.size() == 1; }  // and none of the elements in it
  const std::shared_ptr<xmlnode>& XmlRoot() const { return root_; }
  void RemoveXmlRoot() { root_ = nullptr; }

  std::string SerializeToString() const;  // the tree as indented XML, without its texts
  static void Dump(const xmlnode* node, int depth, std::vector<std::string>& ss);  // one line for each element

 protected:
  virtual void StartElement(const std::string& /*elementName*/, const XmlAttributes& /*attrList*/) {}
  virtual void ElementText(const std::string& /*text*/) {}
  virtual void EndElement(const std::string& /*elementName*/) {}
  virtual void EndParse() {}
  virtual std::string_view TypeName() const { return "XMLParser"; }

 private:
  void ProcessElement(XmlElement& element);

  std::shared_ptr<xmlnode> root_;
  std::vector<std::shared_ptr<xmlnode>> open_;
  std::string errorStr_;
};

}  // namespace Tovani::Ozu
