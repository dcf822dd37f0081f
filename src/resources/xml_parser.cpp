/*
 * Turns a text into a tree of XMLNode and finds things in that tree by path. Reader goes through
 * the text once, one character at a time, and builds the tree as tags open and close. Children are
 * grouped by name, so the order among siblings of different names is not kept. Walk follows a path
 * for all three getters, and each of them takes its own part of the Found it returns.
 */
#include "resources/xml_parser.h"

#include "base/number.h"
#include "base/text.h"

const XMLNode& XMLNodeList::At(int index) const {
  if (index < 0 || index >= Count()) ThrowMissing();
  return *(*this)[index];
}

std::string XMLNode::Attribute(std::string_view key) const {
  const std::string* value = attributes.Find(key);
  return value ? *value : "";
}
const XMLNodeList& XMLNode::Children(std::string_view key) const {
  // Static, so that the reference handed out stays valid after the call.
  static const XMLNodeList none;
  const XMLNodeList* list = children.Find(key);
  return list ? *list : none;
}

namespace {
// Where a path leads: to a list, an element or a text.
struct Found {
  const XMLNode* node = nullptr;
  const XMLNodeList* list = nullptr;
  std::string text;
};

// Names and indexes take turns. For "base>2>@ID", "base" sets the list, "2" picks its third
// element and clears the list again, and "@ID" reads the attribute. A path that ends in a name
// keeps both the list and its owner, which is why GetNode has to check for a list first.
Found Walk(const XMLNode& from, std::string_view path) {
  Found at{&from};
  for (const std::string& part : Split(path, ">")) {
    if (at.list) {
      at = {&at.list->At(StrictInt(part))};
    } else if (auto* list = at.node->children.Find(part)) {
      at = {at.node, list};
    } else {
      bool attribute = part.starts_with("@");
      // Reached only when no child has this name. The walk ends here, so whatever follows in the
      // path is ignored.
      return {nullptr, nullptr, attribute ? at.node->Attribute(part.substr(1)) : part == "_name" ? at.node->name : ""};
    }
  }
  return at;
}
}  // namespace

std::string XMLNode::GetValue(std::string_view path) const { return Walk(*this, path).text; }
const XMLNodeList* XMLNode::GetNodeList(std::string_view path) const { return Walk(*this, path).list; }
const XMLNode* XMLNode::GetNode(std::string_view path) const {
  Found found = Walk(*this, path);
  return found.list ? nullptr : found.node;
}

namespace {
class Reader {
 public:
  explicit Reader(std::string_view text) : m_text(text), m_root(std::make_unique<XMLNode>()), m_node(m_root.get()) {}

  std::unique_ptr<XMLNode> Read() {
    for (; m_at < m_text.size(); ++m_at) Step(m_text[m_at]);
    return std::move(m_root);
  }

 private:
  enum class Inside { Text, Tag, Element, Key, Value };  // what the next character belongs to

  bool Next(std::string_view expected) const { return m_text.substr(m_at, expected.size()) == expected; }
  // Stops on the last character of the token, because the loop in Read adds one more: "?>" at 10
  // moves to 11, and reading goes on at 12.
  void Jump(std::string_view over) { m_at += over.size() - 1; }

  // The order of the checks matters: declarations, comments and data swallow their characters
  // before m_inside is looked at. Inside quotes m_quoted keeps "<?", "<!", "/>" and ">" as plain
  // parts of the value.
  void Step(char c) {
    if (m_inMeta) {
      if (Next("?>")) {
        m_inMeta = false;
        Jump("?>");
      }
      return;
    }
    if (!m_quoted && Next("<?")) {
      m_inMeta = true;
      return;
    }
    if (m_inComment) {
      if (m_at > 0 && m_text[m_at - 1] == '-' && Next("->")) {
        m_inComment = false;
        Jump("->");
      }
      return;
    }
    if (!m_quoted && Next("<!")) {
      if (Next("<![CDATA[") && m_at + 9 < m_text.size()) {
        m_inData = true;
        Jump("<![CDATA[");
      } else {
        m_inComment = true;
      }
      return;
    }
    // The data itself is dropped like other text; skipping it here keeps a "<" within it from
    // starting a tag.
    if (m_inData) {
      if (Next("]]>")) {
        m_inData = false;
        Jump("]]>");
      }
      return;
    }
    if (m_inside == Inside::Text) {
      if (c == '<') m_inside = Inside::Tag;
      return;
    }
    if (m_inside == Inside::Tag) return TagCharacter(c);
    if (!m_quoted && Next("/>")) {
      // The attribute must be stored before Close, which makes the parent the current node.
      // m_inside is set afterwards because EndAttribute leaves it at Element.
      EndAttribute();
      Close();
      m_inside = Inside::Text;
      Jump("/>");
      return;
    }
    if (!m_quoted && c == '>') {
      EndAttribute();
      m_inside = Inside::Text;
      return;
    }
    ElementCharacter(c);
  }

  // A space or ">" completes the tag's name. "<base ID=" opens base and goes on to its attributes,
  // while "</base>" has collected "/base" and closes; the name after the slash is not compared.
  void TagCharacter(char c) {
    if (c != ' ' && c != '>') {
      m_tag += c;
      return;
    }
    m_inside = c == ' ' ? Inside::Element : Inside::Text;
    if (m_tag.empty()) {
      m_tag = c;
    } else if (m_tag[0] == '/') {
      Close();
      m_tag.clear();
    } else {
      Open(std::exchange(m_tag, ""));
    }
  }

  // In ID="a 1" the "=" ends the key, the first quote sets m_quoted and the second stores "a 1".
  // The quoted case comes before the one for spaces, so that spaces within a value survive.
  void ElementCharacter(char c) {
    switch (m_inside) {
      case Inside::Value:
        if (c == '"' || c == '\'') {
          m_quoted = !m_quoted;
          if (!m_quoted) EndAttribute();
        } else if (m_quoted) {
          m_value += c;
        } else if (c == ' ') {
          EndAttribute();
        }
        return;
      case Inside::Key:
        if (c == ' ' || c == '=') m_inside = Inside::Value;
        else m_key += c;
        return;
      default:
        if (c == ' ') return;
        m_key = c;
        m_value.clear();
        m_inside = Inside::Key;
    }
  }

  void EndAttribute() {
    // An empty key means that no attribute is pending, so this may be called at the end of every
    // tag.
    if (!m_key.empty()) m_node->attributes.Set(m_key, m_value);
    m_key.clear();
    m_value.clear();
    m_quoted = false;
    m_inside = Inside::Element;
  }

  void Open(const std::string& name) {
    // The nodes own their children and are destroyed recursively, so the depth has to stay
    // bounded. With 1000 elements open, the next one throws.
    if (m_open.size() >= 1000) throw std::runtime_error("XML: elements lie too deep in one another");
    // Walk looks for children before "_name" and "@" attributes, so a child with such a name would
    // hide them.
    if (name == "_name" || name == "_text" || (name[0] == '@' && m_node->attributes.Contains(name.substr(1))))
      throw std::runtime_error("XML: an element cannot be called " + name);
    // Each node has its own allocation, so m_node and the pointers in m_open stay valid while the
    // lists grow.
    auto& node = m_node->children[name].emplace_back(std::make_unique<XMLNode>());
    node->name = name;
    m_open.push_back(m_node);
    m_node = node.get();
  }
  void Close() {
    if (m_open.empty()) throw std::runtime_error("XML: more is closed than opened");
    m_node = m_open.back();
    m_open.pop_back();
  }

  std::string_view m_text;
  std::size_t m_at = 0;
  std::unique_ptr<XMLNode> m_root;
  XMLNode* m_node;
  // The ancestors of m_node, the root first; empty exactly while m_node is the root. What is still
  // open at the end of the text is accepted.
  std::vector<XMLNode*> m_open;
  bool m_inMeta = false, m_inComment = false, m_inData = false, m_quoted = false;
  Inside m_inside = Inside::Text;
  std::string m_tag, m_key, m_value;
};
}  // namespace

std::unique_ptr<XMLNode> XMLParser::Parse(std::string_view text) { return Reader(text).Read(); }
