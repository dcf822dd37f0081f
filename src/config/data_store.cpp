/*
 * Loads and saves the text of XML documents and converts between named values and that text.
 * XMLDataText picks the source by its mode. XMLFields works in the direction its constructor sets:
 * made from a text it fills the variables passed to it, otherwise it collects them for Text().
 * Numbers and flags go through the overload for strings in both directions.
 */
#include "config/data_store.h"

#include <pugixml.hpp>
#include <sstream>

#include "base/number.h"
#include "engine/platform/resource.h"
#include "engine/platform/storage.h"

static XMLDataMode ModeOf(std::string_view text) {
  if (text == "Extern") return XMLDataMode::Extern;
  if (text == "Resource") return XMLDataMode::Resource;
  if (text == "DB") return XMLDataMode::DB;
  // Names count with their exact capitals; the rest must be a number, where 1 is Resource.
  return static_cast<XMLDataMode>(StrictInt(text));
}

XMLDataText::XMLDataText(const std::string& file, std::string_view modeText) : m_mode(ModeOf(modeText)) {
  m_fileName = m_mode == XMLDataMode::Resource ? "XML/" + file : Folders::Data() + "/" + file + ".xml";
}

static std::string BuiltIn(const std::string& path) {
  auto asset = Resource::Load<TextAsset>(path);
  return asset ? asset->text : "";
}

void XMLDataText::LoadXML() {
  // DB starts from the built-in text until CreateXML has written the file, which is read from then
  // on.
  if (m_mode == XMLDataMode::Resource) m_data = BuiltIn(m_fileName);
  else if (m_mode == XMLDataMode::DB && !Files::Exists(m_fileName)) m_data = BuiltIn("XML/DB");
  else m_data = Files::Read(m_fileName);
}
void XMLDataText::CreateXML() const {
  if (m_mode != XMLDataMode::Resource && !Files::WriteSafely(m_fileName, m_data))
    throw std::runtime_error("can't write " + m_fileName);
}

XMLFields::XMLFields(std::string_view text) : m_reading(true) {
  pugi::xml_document document;
  // parse_ws_pcdata_single keeps a value that consists of blanks alone, which pugixml drops by
  // default.
  auto result = document.load_buffer(text.data(), text.size(), pugi::parse_default | pugi::parse_ws_pcdata_single);
  if (!result) throw std::runtime_error(result.description());
  for (auto node : document.document_element()) m_values.Set(node.name(), node.text().get());
}

std::string XMLFields::Text() const {
  pugi::xml_document document;
  auto root = document.append_child("Data");
  for (auto& [name, value] : m_values) root.append_child(name.c_str()).text().set(value.c_str());
  std::ostringstream text;
  document.save(text, "  ", pugi::format_indent, pugi::encoding_utf8);
  return text.str();
}

void XMLFields::operator()(const char* name, std::string& value) {
  if (!m_reading) m_values.Set(name, value);
  else if (auto* found = m_values.Find(name)) value = *found;
}
void XMLFields::operator()(const char* name, int& value) {
  // Begins as the current value, so a name missing from the document leaves the variable as it
  // was.
  std::string text = ToText(value);
  (*this)(name, text);
  value = ToInt(text);
}
void XMLFields::operator()(const char* name, float& value) {
  char digits[32];  // takes the shortest text that reads back as the same value
  std::string text(digits, std::to_chars(digits, std::end(digits), value).ptr);
  (*this)(name, text);
  value = ToFloat(text);
}
void XMLFields::operator()(const char* name, bool& value) {
  std::string text = value ? "true" : "false";
  (*this)(name, text);
  value = text == "true";
}
