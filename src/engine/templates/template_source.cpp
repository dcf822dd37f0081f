/*
 * Turns a template's XML into a second document in which shared parts and styles are written out.
 * Load parses the text into m_parsed, then Expand walks that tree and builds m_document. When a
 * tag names a part, FillPart makes a temporary copy with the user's attributes and children, and
 * Expand runs again on the copy, since its root or content may name further parts. Parts are kept
 * in one map that the TemplateSource objects share. Expand also notes in m_places where an element
 * came from, and Complain needs this to name a line.
 */
#include "engine/templates/template_source.h"

#include "base/log.h"
#include "base/number.h"
#include "engine/platform/resource.h"
#include "engine/platform/xml.h"
#include "engine/templates/template_index.h"

namespace engine {
namespace {
using Node = pugi::xml_node;
constexpr int kDeepest = 40;                           // parts inside parts
constexpr std::string_view kComponent = "component.";  // marks the component <Button> inside the part Button

struct File {
  std::string text;
  pugi::xml_document document;
};

// load_buffer works on its own copy, so the text stays unchanged and the error's offset still fits
// it when the line is looked up.
bool ParseFile(const std::string& name, std::string& text, pugi::xml_document& document) {
  auto result = document.load_buffer(text.data(), text.size());
  if (!result) {
    base::LogError(name + ":" + std::to_string(LineAt(text, result.offset)) + ": " + result.description());
    return false;
  }
  return document.document_element() != nullptr;
}

bool IsPartName(std::string_view name) { return name.find('_') == name.npos; }

// Parts and styles are read once and kept.
auto& ReadParts() {
  static std::map<std::string, std::unique_ptr<File>, std::less<>> parts;
  return parts;
}
// A failed read is kept as null, so a missing or damaged part is read and logged once, not at each
// use.
const File* PartAt(const std::string& path) {
  auto& parts = ReadParts();
  auto it = parts.find(path);
  if (it == parts.end()) {
    auto part = std::make_unique<File>();
    std::string file = path + ".xml";
    if (!Resource::Read(file, part->text) || !ParseFile(file, part->text, part->document)) part = nullptr;
    it = parts.emplace(path, std::move(part)).first;
  }
  return it->second.get();
}
const File* CommonPart(std::string_view name) { return PartAt(std::string(kPartFolder) + std::string(name)); }
// The part beside the template that uses it, else the common one, else another feature's.
const File* Part(std::string_view name, std::string_view userFile) {
  auto ofFeatures = TemplatesNamed(name);
  // For the user file A/B/C.xml and the name Row this gives A/B/Row. Without a slash, npos + 1 is
  // 0 and the folder is empty.
  std::string beside = std::string(userFile.substr(0, userFile.rfind('/') + 1)) + std::string(name);
  if (std::count(ofFeatures.begin(), ofFeatures.end(), beside)) return PartAt(beside);
  if (const File* common = CommonPart(name)) return common;
  return ofFeatures.empty() ? nullptr : PartAt(ofFeatures.front());
}
// Gives an empty node when the style or the Styles file is missing. Expand relies on looping over
// its attributes doing nothing.
Node Style(std::string_view name) {
  const File* styles = CommonPart("Styles");
  return styles ? styles->document.document_element().find_child(
                      [&](Node n) { return n.attribute("name").value() == name; })
                : Node();
}

// Replaces {name|default} by the user's attribute.
std::string Fill(std::string_view text, Node user, std::set<std::string, std::less<>>& used) {
  // Without a size attribute, "{size|20}px" becomes "20px". With size="" it becomes "px", as a
  // given but empty attribute still beats the default.
  std::string out;
  while (!text.empty()) {
    auto open = text.find('{'), close = text.find('}', open);
    out += text.substr(0, open);
    if (open == text.npos || close == text.npos) break;
    auto inside = text.substr(open + 1, close - open - 1);
    std::string name(inside.substr(0, inside.find('|')));
    // Noted even when the user doesn't give it: Expand uses this set to tell the part's parameters
    // from attributes meant for its root.
    used.insert(name);
    if (auto given = user.attribute(name.c_str())) out += given.value();
    else if (auto bar = inside.find('|'); bar != inside.npos) out += inside.substr(bar + 1);
    text.remove_prefix(close + 1);
  }
  return out;
}

bool LeftOut(Node child, Node user, std::set<std::string, std::less<>>& used) {
  // With if="{icon|}" the element goes when the user has no icon or an empty one. An element with
  // neither condition stays.
  auto wanted = child.attribute("if"), unwanted = child.attribute("unless");
  return (wanted && Fill(wanted.value(), user, used).empty()) ||
         (unwanted && !Fill(unwanted.value(), user, used).empty());
}

// Copies the part's elements, with the user's attributes and children filled in.
void FillPart(Node part, std::string_view partName, Node user, Node to, std::set<std::string, std::less<>>& used) {
  // Without the prefix, Expand would take a Button inside the part Button for the part again, and
  // go on until kDeepest.
  if (part.name() == partName) to.set_name((std::string(kComponent) + part.name()).c_str());
  for (auto a : part.attributes()) {
    // An attribute that is nothing but an absent value is left out, so that the code's default holds.
    std::string_view value = a.value();
    if (std::string_view(a.name()) == "if" || std::string_view(a.name()) == "unless") continue;
    std::string filled = Fill(value, user, used);
    // A literal empty value has no brace and is copied, while "{title|}" without a title is
    // dropped.
    if (!filled.empty() || value.find('{') == value.npos) to.append_attribute(a.name()) = filled.c_str();
  }
  for (Node child : part.children()) {
    if (child.type() != pugi::node_element) continue;
    if (std::string_view(child.name()) == "Content") {
      // Copied without the renaming above, so a Button among the user's children is still expanded
      // as the part.
      for (Node own : user.children()) to.append_copy(own);
    } else if (LeftOut(child, user, used)) {
      // If its names were not collected, Expand would put attributes that only this element uses
      // on the part's root.
      pugi::xml_document unused;
      FillPart(child, partName, user, unused.append_child(child.name()), used);  // its names still count as known
    } else {
      FillPart(child, partName, user, to.append_child(child.name()), used);
    }
  }
}
}  // namespace

bool IsPart(std::string_view file) {
  // In a feature's folder only the name after the last slash is judged, so underscores in folder
  // names don't matter.
  return file.starts_with(kPartFolder) ||
         (file.starts_with(kFeatureFolders) && IsPartName(file.substr(file.rfind('/'))));
}

// Destroys the kept documents, so no File pointer or node of a part may be held across this call.
// Expanded templates hold copies.
void TemplateSource::ForgetParts() { ReadParts().clear(); }
bool TemplateSource::Exists(std::string_view path) { return Resource::Exists(std::string(path) + ".xml"); }

bool TemplateSource::Load(std::string_view path) {
  m_file = std::string(path) + ".xml";
  if (!Resource::Read(m_file, m_text) || !ParseFile(m_file, m_text, m_parsed)) return false;
  Expand(m_parsed.document_element(), m_document, 0, 0);
  // The root can be missing even after a good parse, when the nesting limit stopped the root
  // element itself.
  return Root() != nullptr;
}

void TemplateSource::Complain(Node at, std::string_view what) const {
  std::string_view name = at.attribute("name").value();
  auto place = m_places.find(at.hash_value());
  std::string line = m_file;
  if (place != m_places.end()) line += ":" + std::to_string(LineAt(m_text, place->second));
  line += ": <" + std::string(at.name()) + (name.empty() ? "" : " name=\"" + std::string(name) + "\"") + ">: ";
  base::LogError(line + std::string(what));
}

void TemplateSource::Expand(Node from, Node to, int depth, std::ptrdiff_t place) {
  // The user's own children count as elements of a part too once they are copied into one.
  if (from.root() == m_parsed) place = from.offset_debug();  // elements of a part get the place where it is used
  m_places[from.hash_value()] = place;
  std::string_view tag = from.name();
  if (depth > kDeepest) return Complain(from, "shared parts contain each other without end");
  bool component = tag.starts_with(kComponent);
  if (component) tag.remove_prefix(kComponent.size());
  // Parts are sought beside the template being loaded, even when the tag stands inside another
  // part.
  const File* part = component || tag == "Styles" || !IsPartName(tag) ? nullptr : Part(tag, m_file);
  if (part) {
    pugi::xml_document filled;
    Node source = part->document.document_element(), root = filled.append_child(source.name());
    std::set<std::string, std::less<>> used;
    FillPart(source, tag, from, root, used);
    for (auto a : from.attributes()) {
      if (used.contains(a.name()) || std::string_view(a.name()) == "if" || std::string_view(a.name()) == "unless")
        continue;
      // append_attribute doesn't look for an existing name, so the part's own value is removed
      // first and the user's wins.
      root.remove_attribute(a.name());
      root.append_attribute(a.name()) = a.value();
    }
    return Expand(root, to, depth + 1, place);
  }
  Node copy = to.append_child(std::string(tag).c_str());
  // Noted for the copy as well, so that Complain finds a line for nodes reached through Root().
  m_places[copy.hash_value()] = place;
  for (auto a : from.attributes()) copy.append_attribute(a.name()) = a.value();
  if (auto style = copy.attribute("style")) {
    Node found = Style(style.value());
    if (!found) Complain(from, "there is no style \"" + std::string(style.value()) + "\"");
    for (auto a : found.attributes())
      if (!copy.attribute(a.name())) copy.append_attribute(a.name()) = a.value();
    // Removed only after the loop: while it is there, a style attribute of the style itself isn't
    // copied. The element's own attributes win in the same way.
    copy.remove_attribute("style");
  }
  for (Node child : from.children())
    if (child.type() == pugi::node_element) Expand(child, copy, depth + 1, place);
}

}  // namespace engine
