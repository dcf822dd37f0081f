/*
 * Builds one tree per template path from XML, keeps it and hands out copies. TemplateOf looks the
 * path up in the Templates map and, when there is no tree yet, calls BuildTemplate. There Build
 * makes the objects, their components and a parallel tree of LayoutBoxes, and Finish then resolves
 * references and places everything. The map remembers failures too, stamped with
 * Resource::Changes(), so a missing path is sought again only after that number has changed.
 */
#include "engine/templates/template.h"

#include "base/log.h"
#include "base/number.h"
#include "base/ordered_map.h"
#include "base/text.h"
#include "engine/core/copy.h"
#include "engine/platform/resource.h"
#include "engine/templates/template_index.h"
#include "engine/templates/template_layout.h"
#include "engine/templates/template_source.h"

namespace engine {

namespace {
struct LateField {  // references are read when the whole tree is there
  Component* component;
  const ComponentField* field;
  std::string text;
  pugi::xml_node at;
};
}  // namespace

// Makes the tree that instances are copied from. Its components only hold values: Created never runs on them.
struct TemplateBuilder {
  TemplateSource& source;
  std::string file;  // a component of this name is added automatically
  bool samples;
  std::vector<LateField> late = {};

  static Object* NewObject(Object* parent) {
    auto* o = new Object("");
    o->m_building = true;
    o->m_parent = parent;
    if (parent) parent->m_children.push_back(o);
    return o;
  }

  static void Delete(Object* o) {
    for (Object* child : o->m_children) Delete(child);
    delete o;
  }

  // A nameless picture without a behaviour of its own.
  static bool IsGround(pugi::xml_node node) {
    std::string_view tag = node.name();
    if (tag != "Sprite" && tag != "Widget" && tag != "Picture") return false;
    // Any one of these makes the picture keep its children below it: a scale or active="false" on
    // it then reaches them, which it couldn't if they hung on its parent.
    for (auto own : {"name", "components", "active", "alpha", "scale", "rotation", "layer"})
      if (node.attribute(own)) return false;
    return true;
  }

  // Makes the box of an element and, depth first, those of its children. A nameless Row, Column or
  // Stack below the root gets no object; a ground picture gets one, but its children become its
  // later siblings. The root always gets an object, which BuildTemplate relies on.
  LayoutBox Build(pugi::xml_node node, Object* parent) {
    LayoutBox box{.source = node};
    std::string_view tag = node.name();
    bool layoutOnly = (tag == "Row" || tag == "Column" || tag == "Stack") && !node.attribute("name") && parent;
    if (!layoutOnly) {
      box.object = NewObject(parent);
      Fill(*box.object, node, tag);
    }
    box.ground = parent && IsGround(node);
    Object* holder = layoutOnly || box.ground ? parent : box.object.Get();
    for (auto child : node.children()) box.children.push_back(Build(child, holder));
    if (samples) AddSamples(box);
    return box;
  }

  void AddComponent(Object& o, pugi::xml_node node, std::string_view name) {
    const ComponentType* type = ComponentType::Find(name);
    if (!type) return source.Complain(node, "there is no component \"" + std::string(name) + "\"");
    Component* c = type->make();
    c->m_type = type;
    c->object = &o;
    o.m_components.emplace_back(c);
  }

  // Components come first and attributes last, because Set looks for fields in the components that
  // are there. Their order matters: a field without an owner goes to the first component that has
  // it.
  void Fill(Object& o, pugi::xml_node node, std::string_view tag) {
    o.name = node.attribute("name").value();
    if (tag != "Object" && tag != "Row" && tag != "Column" && tag != "Stack") AddComponent(o, node, tag);
    for (auto& name : base::Split(node.attribute("components").value(), " ", base::EmptyParts::Drop))
      AddComponent(o, node, name);
    if (!o.m_parent && ComponentType::Find(file)) {
      bool there =
          std::any_of(o.m_components.begin(), o.m_components.end(), [&](auto& c) { return c->Type()->name == file; });
      if (!there) AddComponent(o, node, file);
    }
    for (auto attribute : node.attributes())
      if (!Set(o, node, attribute.name(), attribute.value()))
        source.Complain(node,
                        std::string(attribute.name()) + "=\"" + attribute.value() + "\" is unknown or unreadable");
  }

  bool Set(Object& o, pugi::xml_node node, std::string_view name, std::string_view value) {
    // Read elsewhere, by Fill, AddSamples or the layout; true keeps Fill from complaining about
    // them.
    if (name == "name" || name == "components" || name == "sample" || name == "cell" || IsLayoutAttribute(name))
      return true;
    if (name == "active") return Parse(value, o.m_active);
    if (name == "tag") return Parse(value, o.tag);
    if (name == "layer") {
      int layer = LayerNumber(value);
      if (layer < 0 && !Parse(value, layer)) return false;
      o.SetLayer(layer);
      return true;
    }
    Vector3 v;
    if (name == "z") return Parse(value, o.m_position.z);
    if (name == "position") return Parse(value, o.m_position);
    if (name == "rotation") {
      if (!Parse(value, v)) return false;
      o.m_rotation = Quaternion::Euler(v);
      return true;
    }
    if (name == "scale") {
      float all = 1;
      if (Parse(value, all)) o.m_scale = {all, all, all};
      else return Parse(value, o.m_scale);
      return true;
    }
    // "field" of the first component that has it, or "Component.field".
    auto dot = name.find('.');
    // Without a dot, npos + 1 wraps to 0, so fieldName is the whole name and the empty owner fits
    // each component.
    std::string_view owner = dot == name.npos ? "" : name.substr(0, dot), fieldName = name.substr(dot + 1);
    for (auto& c : o.m_components) {
      const ComponentType* type = c->Type();
      if (!owner.empty() && type->name != owner) continue;
      if (fieldName == "enabled") {  // this component alone; objects have "active"
        return Parse(value, c->m_enabled);
      }
      const ComponentField* field = type->Field(fieldName);
      if (!field) continue;
      if (field->reference) {
        // Accepted unread, since the object it names may not be built yet; Finish parses it and
        // complains if that fails.
        late.push_back({c.get(), field, std::string(value), node});
        return true;
      }
      return field->parse(*field, *c, value, {&o});
    }
    // Attributes with a component of their own, such as the text key of a label.
    if (auto it = AttributeComponents().find(name); it != AttributeComponents().end()) {
      // Done after the loop, because it adds to the m_components that the loop walks. The second
      // call asks for "TextKey.key", say, and so reaches the new component's field.
      AddComponent(o, node, it->second);
      return Set(o, node, it->second + "." + it->first, value);
    }
    return false;
  }

  // For previews: texts and rows as they may look in the game.
  void AddSamples(LayoutBox& box) {
    auto sample = box.source.attribute("sample");
    if (!sample || !box.object) return;
    if (auto cell = box.source.attribute("cell")) {
      std::string path = cell.value();
      auto made = TemplateOf(path.find('/') == path.npos ? FindTemplate("UI/ListItem/", path) : path);
      // sample="3" makes three copies; a missing template or an unreadable number makes none. They
      // get no LayoutBox, so Measure and Arrange pass them over.
      for (int i = 0; made && i < sample.as_int(); ++i) CopyValues(*made, *box.object);
    } else {
      Set(*box.object, box.source, box.source.name() == std::string_view("Sprite") ? "sprite" : "text", sample.value());
    }
  }

  // Each step needs the one before: references need the whole tree, Arrange the sizes from
  // Measure, PlaceObjects the rectangles from Arrange. LayOut comes last, or PlaceObjects would
  // overwrite the places that grids give.
  void Finish(Object& root, LayoutBox& box) {
    for (auto& l : late) {
      bool near = l.text.starts_with("./");  // from the object itself: shared parts don't know where they are used
      if (!l.field->parse(*l.field, *l.component, near ? l.text.substr(2) : l.text,
                          {near ? l.component->object : &root}))
        source.Complain(l.at, l.field->name + "=\"" + l.text + "\" names nothing in this template");
    }
    Measure(box);
    // Centred on the root's origin: a natural size of 480 by 200 gives {-240, -100, 480, 200}.
    Arrange(box, {-box.natural.x / 2, -box.natural.y / 2, box.natural.x, box.natural.y});
    // PlaceObjects moves the root as well, so its own place is put back; the children's places are
    // relative and stay right.
    Vector3 own = root.m_position;
    PlaceObjects(box, {});
    root.m_position = own;
    LayOut(root);
  }
  // Grids and tables place their children, from the inside out.
  static void LayOut(Object& o) {
    for (Object* child : o.m_children) LayOut(*child);
    for (auto& c : o.m_components)
      if (const auto* reposition = c->Type()->Operation("Reposition")) reposition->call(*reposition, *c, {});
  }

  static std::map<std::string, std::string, std::less<>>& AttributeComponents() {
    // A local static exists as soon as the first TemplateAttribute registers itself, whatever the
    // order of static initialisation across source files.
    static std::map<std::string, std::string, std::less<>> attributes;
    return attributes;
  }
};

TemplateAttribute::TemplateAttribute(std::string attribute, std::string component) {
  TemplateBuilder::AttributeComponents()[std::move(attribute)] = std::move(component);
}

namespace {
bool g_samples = false;

struct Known {
  Object* root = nullptr;
  int sought = -1;  // Resource::Changes() when it was missing or damaged
  bool building = false;
  bool exists = false;
  int asked = -1;  // Resource::Changes() when `exists` was set: every actor checks for a dozen files
};
auto& Templates() {
  static std::unordered_map<std::string, Known, base::KeyHash<std::string>, std::equal_to<>> templates;
  return templates;
}
Known& KnownOf(std::string_view path) {  // the reference stays valid while others are added
  const auto it = Templates().find(path);
  return it != Templates().end() ? it->second : Templates()[std::string(path)];
}

Object* BuildTemplate(std::string_view path) {
  // Declared first and so destroyed last: the boxes and late fields hold pugi nodes, which are
  // mere handles into a loaded document.
  TemplateSource source;
  if (!source.Load(path)) return nullptr;
  std::string file(path.substr(path.rfind('/') + 1));
  TemplateBuilder builder{source, file, g_samples};
  LayoutBox box = builder.Build(source.Root(), nullptr);
  auto& root = *box.object;
  root.name = file;
  builder.Finish(root, box);
  return &root;
}
}  // namespace

void ForgetTemplates() {
  for (auto& [path, known] : std::exchange(Templates(), {}))
    if (known.root) TemplateBuilder::Delete(known.root);
  TemplateSource::ForgetParts();
}

void ShowSamples(bool on) { g_samples = on; }
bool HasTemplate(std::string_view path) {
  Known& known = KnownOf(path);
  if (known.asked != Resource::Changes()) {
    known.exists = TemplateSource::Exists(path);
    known.asked = Resource::Changes();  // read after the check, which may open an archive
  }
  return known.exists;
}

base::Ptr<const Object> TemplateOf(std::string_view path) {
  Known& known = KnownOf(path);
  // Set while BuildTemplate runs for this path, so a template that asks for itself, for instance
  // as its own sample `cell`, gets null instead of endless recursion.
  if (known.building) {
    base::LogError("the template \"" + std::string(path) + "\" contains itself");
    return nullptr;
  }
  // With Changes() at 3, the first call swaps -1 for 3 and builds. If that fails, later calls find
  // 3 equal to 3 and return null at once, until Changes() moves on.
  if (!known.root && std::exchange(known.sought, Resource::Changes()) != Resource::Changes()) {
    known.building = true;
    known.root = BuildTemplate(path);
    known.building = false;
    if (!known.root && !HasTemplate(path)) base::LogWarning("there is no template \"" + std::string(path) + "\"");
  }
  return known.root;
}

base::Ptr<Object> Instantiate(std::string_view path, base::Ptr<Object> parent, InstanceOptions options) {
  auto made = TemplateOf(path);
  return made ? CopyTree(*made, parent, std::string(path.substr(path.rfind('/') + 1)) + "(Clone)", options) : nullptr;
}

}  // namespace engine
