#pragma once
#include <deque>
#include <memory>
#include <string>
#include <string_view>

#include "base/ordered_map.h"

class XMLNode;

// The children of one name, in their order.
class XMLNodeList : public std::deque<std::unique_ptr<XMLNode>> {
 public:
  int Count() const { return static_cast<int>(size()); }
  const XMLNode& At(int index) const;  // throws MissingValue outside the list
};

// An element of the updater's files and the preload lists: its name, its attributes and its children.
class XMLNode {
 public:
  std::string name;  // "" for the root
  base::OrderedMap<std::string, std::string> attributes;
  base::OrderedMap<std::string, XMLNodeList> children;  // by name

  std::string Attribute(std::string_view key) const;        // "" when it is missing
  const XMLNodeList& Children(std::string_view key) const;  // empty when there are none

  // Paths such as "SceneResource>0>base>2>@ID": a name, then which of that name; "_name" is the element's own name.
  // What is missing reads "" or nothing; an index outside its list throws.
  const XMLNode* GetNode(std::string_view path) const;

  // --- nothing in the game calls these
  std::string GetValue(std::string_view path) const;
  const XMLNodeList* GetNodeList(std::string_view path) const;
};

// Reads the simple XML of those files. It is lenient and exact about what it reads: character references stay as they
// are written, either quote ends a value, texts between tags are dropped, a closing tag closes the innermost element.
class XMLParser {
 public:
  // Throws std::runtime_error when something is closed that is not open, and at more than a thousand open elements.
  static std::unique_ptr<XMLNode> Parse(std::string_view text);
};
