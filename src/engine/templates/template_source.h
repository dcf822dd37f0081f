#pragma once
#include <pugixml.hpp>
#include <string>
#include <string_view>
#include <unordered_map>

namespace engine {

// A template's text with its shared parts and styles put in: what remains are elements that stand for one object each,
// or for a layout. Problems are logged with file and line.
class TemplateSource {
 public:
  static bool Exists(std::string_view path);
  static void ForgetParts();
  // False when it is missing or damaged.
  bool Load(std::string_view path);
  pugi::xml_node Root() const { return m_document.document_element(); }
  void Complain(pugi::xml_node at, std::string_view what) const;

 private:
  void Expand(pugi::xml_node from, pugi::xml_node to, int depth, std::ptrdiff_t place);
  pugi::xml_document m_document, m_parsed;
  std::string m_file, m_text;
  std::unordered_map<std::size_t, std::ptrdiff_t> m_places;  // of elements in the text
};

// One shared part: content/UI/Common/Button.xml serves <Button> in every template.
//   {title|default}   the user's attribute, or the default
//   <Content/>        the user's children
//   if="{icon|}"      the element is left out when this is empty; unless="…": when it isn't
// All other attributes of the user go to the part's root element. Inside the part itself, its name means the component.
// A part that serves one feature lies in that feature's folder (template_index.h). Unlike screens and rows, parts have
// no "_" in their names.
inline constexpr std::string_view kPartFolder = "UI/Common/";
bool IsPart(std::string_view file);

}  // namespace engine
