#pragma once
#include <optional>
#include <string>

namespace pugi {
class xml_document;
struct xml_node_struct;
}  // namespace pugi

// Rows of XML files among the resources, found by the value of an attribute.
namespace Server::Game::GameLib {

class StaticXMLNode {
 public:
  explicit StaticXMLNode(pugi::xml_node_struct* node) : m_node(node) {}
  std::string operator[](const std::string& attribute) const;  // "" when it is missing

  // --- nothing in the game calls these
  // Among the children of the child named rootNode, the first whose attribute `key` has this value.
  std::optional<StaticXMLNode> GetChild(const std::string& rootNode, const std::string& key,
                                        const std::string& value) const;

 private:
  pugi::xml_node_struct* m_node;
};

namespace StaticXML {

// --- nothing in the game calls these
const pugi::xml_document& GetXML(const std::string& name);  // loaded once; throws when it is missing or damaged
// The first row whose attribute `findString` is `id`.
std::optional<StaticXMLNode> GetData(const std::string& name, const std::string& id, const std::string& findString);
}  // namespace StaticXML

}  // namespace Server::Game::GameLib
