/*
 * Finds rows in XML resources by the value of one attribute. GetData has GetXML parse a document
 * at its first use and keep it, then looks through the children of a top element with FirstWith.
 * The nodes handed out are bare pointers into the kept documents, which stay in memory until the
 * program ends.
 */
#include "net/static_xml.h"

#include <pugixml.hpp>

#include "engine/platform/resource.h"

namespace Server::Game::GameLib {

static std::optional<StaticXMLNode> FirstWith(pugi::xml_node parent, const std::string& attribute,
                                              const std::string& value) {
  for (auto child : parent)
    if (auto found = child.attribute(attribute.c_str()); found && value == found.value())
      return StaticXMLNode(child.internal_object());
  return {};
}

std::string StaticXMLNode::operator[](const std::string& attribute) const {
  return pugi::xml_node(m_node).attribute(attribute.c_str()).value();
}

std::optional<StaticXMLNode> StaticXMLNode::GetChild(const std::string& rootNode, const std::string& key,
                                                     const std::string& value) const {
  return FirstWith(pugi::xml_node(m_node).child(rootNode.c_str()), key, value);
}

const pugi::xml_document& StaticXML::GetXML(const std::string& name) {
  static std::map<std::string, std::unique_ptr<pugi::xml_document>> documents;
  // The entry is made before the loading, so a load that throws leaves a null one behind and the
  // next call tries again.
  auto& kept = documents[name];
  if (kept) return *kept;
  std::string text;
  auto document = std::make_unique<pugi::xml_document>();
  if (!Resource::Read("XML/" + name + ".xml", text)) throw std::runtime_error("there is no XML/" + name + ".xml");
  if (auto result = document->load_buffer(text.data(), text.size()); !result)
    throw std::runtime_error("XML/" + name + ".xml: " + result.description());
  return *(kept = std::move(document));
}

std::optional<StaticXMLNode> StaticXML::GetData(const std::string& name, const std::string& id,
                                                const std::string& findString) {
  // Top nodes without children are passed over; the first that has some is the only one searched,
  // even if no row matches.
  for (auto root : GetXML(name))
    if (root.first_child()) return FirstWith(root, findString, id);
  return {};
}

}  // namespace Server::Game::GameLib
