/*
 * Wraps pugixml in cursors that hold a bare node or attribute pointer, and fills data tables from
 * XML. Load parses a text in place, and the cursors then walk the resulting tree through the two
 * Find functions, which skip whatever doesn't match. ParseXML drives the whole path for a table:
 * load, find the root, copy each child element into a row. Once registered, it is what the table
 * store calls. Names and values point into the text, so the text must outlive its users.
 */
#include "config/rapid_xml.h"

#include <pugixml.hpp>
#include <stdexcept>

#include "base/number.h"
#include "config/data_list_manager.h"

namespace RapidXml {

static bool Named(const char* wanted, const char* name) { return !*wanted || std::string_view(wanted) == name; }

// The search starts at the given attribute itself, so callers pass the first candidate. Without a
// match the result wraps null, which IsValid reports.
static NodeAttribute Find(pugi::xml_attribute attribute, const char* name) {
  while (attribute && !Named(name, attribute.name())) attribute = attribute.next_attribute();
  return NodeAttribute(attribute.internal_object());
}
// Text and comments between elements are nodes too; the type test skips them, even when any name
// will do.
static NodeElement Find(pugi::xml_node node, const char* name) {
  while (node && !(node.type() == pugi::node_element && Named(name, node.name()))) node = node.next_sibling();
  return NodeElement(node.internal_object());
}

NodeAttribute NodeAttribute::NextAttribute(const char* name) const {
  return Find(pugi::xml_attribute(m_attribute).next_attribute(), name);
}
const char* NodeAttribute::GetName() const { return pugi::xml_attribute(m_attribute).name(); }
const char* NodeAttribute::GetValue() const { return pugi::xml_attribute(m_attribute).value(); }
bool NodeAttribute::GetBool() const { return pugi::xml_attribute(m_attribute).as_bool(); }
int NodeAttribute::GetInt() const { return pugi::xml_attribute(m_attribute).as_int(); }
unsigned NodeAttribute::GetUInt() const { return pugi::xml_attribute(m_attribute).as_uint(); }
std::int64_t NodeAttribute::GetInt64() const { return GetInt(); }
std::uint64_t NodeAttribute::GetUInt64() const { return GetUInt(); }
float NodeAttribute::GetFloat() const { return ToFloat(GetValue()); }
double NodeAttribute::GetDouble() const {
  // The result of TryParse decides, so a text that is no number gives 0.
  double value = 0;
  return TryParse(GetValue(), value) ? value : 0;
}

const char* NodeElement::GetName() const { return pugi::xml_node(m_node).name(); }
NodeElement NodeElement::FirstNode(const char* name) const { return Find(pugi::xml_node(m_node).first_child(), name); }
NodeElement NodeElement::NextSibling(const char* name) const {
  return Find(pugi::xml_node(m_node).next_sibling(), name);
}
NodeAttribute NodeElement::FirstAttribute(const char* name) const {
  return Find(pugi::xml_node(m_node).first_attribute(), name);
}
int NodeElement::GetChildNodeCount() const {
  int count = 0;
  // Counts by walking the siblings, so a loop over the children shouldn't call this at each step.
  for (NodeElement child = FirstNode(); child.IsValid(); child = child.NextSibling()) ++count;
  return count;
}
int NodeElement::GetAttributeCount() const {
  int count = 0;
  for (NodeAttribute a = FirstAttribute(); a.IsValid(); a = a.NextAttribute()) ++count;
  return count;
}

// Constructor and destructor are defined here because unique_ptr needs the complete xml_document
// to delete it, and the header merely declares that type.
RapidXmlParser::RapidXmlParser() = default;
RapidXmlParser::~RapidXmlParser() = default;

void RapidXmlParser::Load(std::string content) {
  // The text is shared on the heap before parsing, so its characters keep their address for as
  // long as anybody holds Text().
  m_text = std::make_shared<std::string>(std::move(content));
  m_document = std::make_unique<pugi::xml_document>();
  // Parsing in place lets names and values stay where they are in the text; it needs the text's own encoding.
  auto result = m_document->load_buffer_inplace(m_text->data(), m_text->size(),
                                                pugi::parse_default | pugi::parse_fragment, pugi::encoding_utf8);
  // With parse_fragment a text without a root element is no error; ParseXML then finds no
  // "idspace" and returns nothing.
  if (!result)
    throw std::runtime_error(std::string(result.description()) + " at byte " + std::to_string(result.offset));
}

NodeElement RapidXmlParser::FirstNode(const char* name) const {
  // Before Load and after Dispose there is no document, and the cursor is invalid.
  return m_document ? NodeElement(m_document->internal_object()).FirstNode(name) : NodeElement();
}

void RapidXmlParser::Dispose() {
  m_document.reset();
  m_text.reset();
}

const char* RapidXmlParser::GetId(NodeElement element) {
  // An attribute that is present but empty counts as absent, and the next spelling is tried.
  for (const char* key : {"id", "ID"})
    if (const char* id = element.Attribute(key); *id) return id;
  return element.Attribute("Id");
}
const char* RapidXmlParser::GetName(NodeElement element) {
  const char* name = element.Attribute("name");
  return *name ? name : element.Attribute("Name");
}

std::optional<std::string> RapidXmlParser::ParseXML(std::string text, DataList& list) {
  RapidXmlParser parser;
  parser.Load(std::move(text));
  NodeElement root = parser.FirstNode("idspace");
  if (!root.IsValid()) return {};
  // The parser dies at the end of this function. The list takes a share of the text, so that the
  // names and values given to AddCell stay readable.
  list.KeepText(parser.Text());
  for (NodeElement row = root.FirstNode(); row.IsValid(); row = row.NextSibling()) {
    list.AddRow();
    auto cell = pugi::xml_node(row.m_node).first_attribute();
    // Past the last attribute the cursor is null and its name is "", which ends the loop.
    for (const char* name; *(name = cell.name()); cell = cell.next_attribute()) list.AddCell(name, cell.value());
    list.EndRow();
  }
  return GetId(root);
}

void RapidXmlParser::Register() { RapidXMLInter::ParseXML = ParseXML; }

}  // namespace RapidXml
