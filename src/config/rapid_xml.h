#pragma once
#include <memory>
#include <optional>
#include <string>

namespace pugi {
struct xml_node_struct;
struct xml_attribute_struct;
class xml_document;
}  // namespace pugi
class DataList;

// Reading XML documents with small cursors, which are usable while their document is held. An empty name means any.
// Texts lie in the document and are never null.
namespace RapidXml {

class NodeAttribute {
 public:
  explicit NodeAttribute(pugi::xml_attribute_struct* attribute = nullptr) : m_attribute(attribute) {}
  const char* GetValue() const;

  // --- nothing in the game calls these
  bool IsValid() const { return m_attribute != nullptr; }
  NodeAttribute NextAttribute(const char* name = "") const;
  bool GetBool() const;
  int GetInt() const;
  unsigned GetUInt() const;
  float GetFloat() const;
  const char* GetName() const;
  std::int64_t GetInt64() const;
  std::uint64_t GetUInt64() const;
  double GetDouble() const;

 private:
  pugi::xml_attribute_struct* m_attribute;
};

class NodeElement {
 public:
  explicit NodeElement(pugi::xml_node_struct* node = nullptr) : m_node(node) {}
  bool IsValid() const { return m_node != nullptr; }
  NodeElement FirstNode(const char* name = "") const;
  NodeElement NextSibling(const char* name = "") const;
  NodeAttribute FirstAttribute(const char* name = "") const;

  const char* Attribute(const char* name) const { return FirstAttribute(name).GetValue(); }

  // --- nothing in the game calls these
  const char* GetName() const;
  int GetChildNodeCount() const;
  int GetAttributeCount() const;
  bool HasAttribute(const char* name) const { return FirstAttribute(name).IsValid(); }
  const char* AttributeString(const char* name) const { return Attribute(name); }
  bool AttributeBool(const char* name) const { return FirstAttribute(name).GetBool(); }
  int AttributeInt(const char* name) const { return FirstAttribute(name).GetInt(); }
  unsigned AttributeUInt(const char* name) const { return FirstAttribute(name).GetUInt(); }
  float AttributeFloat(const char* name) const { return FirstAttribute(name).GetFloat(); }

 private:
  friend class RapidXmlParser;
  pugi::xml_node_struct* m_node;
};

class RapidXmlParser {
 public:
  RapidXmlParser();
  ~RapidXmlParser();

  void Load(std::string content);  // throws std::runtime_error with the parser's message
  NodeElement FirstNode(const char* name = "") const;
  // The parsed text, in which all names and values lie; whoever keeps it may use them after Dispose.
  std::shared_ptr<const std::string> Text() const { return m_text; }

  static void Register();  // makes ParseXML the parse function of the table store
  // Fills a table; its name, or nothing when the text holds no "idspace".
  static std::optional<std::string> ParseXML(std::string text, DataList& list);
  static const char* GetId(NodeElement element);  // "id", else "ID", else "Id"

  // --- nothing in the game calls these
  void Dispose();
  // For DataListManager::CustomParseXml: a table that still waits for its turn is read when somebody asks for it.
  // Defined in resources/tables.cpp, which keeps those tables.
  static void CustomParseXML(const std::string& name);
  static const char* GetName(NodeElement element);  // "name", else "Name"

 private:
  std::shared_ptr<std::string> m_text;
  std::unique_ptr<pugi::xml_document> m_document;
};

}  // namespace RapidXml
