/*
 * Builds figures from models as trees of objects, dresses them with further figures and draws many
 * of them in few calls. A figure and those attached below it form a group, owned by the topmost
 * one. DrawAll() renews the groups if something has changed, lets tall figures fade, has Arrange()
 * split each group into runs of equal look, and hands equal runs to a Crowd, which draws them as
 * instances. The list of active figures and the flag for changes are shared by all figures, so
 * whatever alters the grouping must set that flag.
 */
#include "engine/world/figure.h"

#include "base/log.h"
#include "base/text.h"
#include "engine/core/describe.h"
#include "engine/core/object.h"
#include "engine/draw/draw_pass.h"
#include "engine/draw/gpu.h"
#include "engine/draw/shader.h"
#include "engine/world/fading.h"
#include "engine/world/model.h"

namespace engine {
namespace {
constexpr float kTall = 2.6f;        // metres: bosses and walking trees are taller, riders aren't
constexpr float kFigureGone = 0.6f;  // how much of a tall one fades when it hides the player: an enemy stays visible

const base::Shared<Material>& Standard() {
  static auto* material = new base::Shared<Material>(Material::Make("VekCharacterShader"));
  return *material;
}

// The triangles of several models in one buffer, with their parts and inks numbered on.
struct Joined {
  std::vector<base::Shared<Model>> models;
  std::unique_ptr<gpu::Geometry> geometry;
};

// Returns the same buffer for the same models in the same order. The map holds it weakly: it lives
// as long as a run uses it, and meanwhile keeps its models alive, so that the pointers in the key
// stay valid.
std::shared_ptr<Joined> Join(const std::vector<base::Shared<Model>>& models) {
  static auto* known = new std::map<std::vector<const Model*>, std::weak_ptr<Joined>>;
  std::vector<const Model*> key;
  for (auto& m : models) key.push_back(m.Get());
  if (auto found = (*known)[key].lock()) return found;
  // The lookup above has just added an empty entry for this key; it goes too and is set again at
  // the end.
  std::erase_if(*known, [](auto& entry) { return entry.second.expired(); });
  auto joined = std::make_shared<Joined>();
  joined->models = models;
  std::vector<Model::Corner> corners;
  std::vector<std::uint32_t> triangles;
  int parts = 0, inks = 0;
  for (auto& m : models) {
    auto first = static_cast<std::uint32_t>(corners.size());
    for (auto c : m->corners) {
      // After a model with 20 parts, part 3 of the next becomes 23. The numbers are stored in a
      // byte, so the sums must stay below 256.
      c.part = static_cast<std::uint8_t>(c.part + parts);
      c.ink = static_cast<std::uint8_t>(c.ink + inks);
      corners.push_back(c);
    }
    for (auto t : m->triangles) triangles.push_back(first + t);
    parts += m->parts;
    inks += static_cast<int>(m->inks.size());
  }
  joined->geometry = MakeGeometry(corners, triangles);
  (*known)[key] = joined;
  return joined;
}
}  // namespace

// Belongs to the topmost figure; the others in the group have none of their own.
struct Figure::Group {
  struct Surface {
    const Shader* shader = nullptr;
    Tint tint;
    int layer = 0;
    bool operator==(const Surface&) const = default;
  };
  struct Run {  // figures that can be drawn in one call
    std::vector<const Figure*> figures;
    std::shared_ptr<Joined> joined;
    Surface surface;
  };
  std::vector<const Figure*> members;
  std::vector<Surface> surfaces;  // of the members, when the runs were made
  std::vector<Run> runs;
  Fading fading{kFigureGone};
  float faded = 0;  // how much of them is gone because they hide the player

  // Keeping the fading means that putting on a hat doesn't make a faded figure start afresh.
  void Empty() {  // except for the fading
    members.clear();
    surfaces.clear();
    runs.clear();
  }
};

// Which figures belong together; updated when one appears, goes or moves to another parent.
struct FigureGroups {
  static inline bool changed = true;
  static inline std::vector<Figure*> active;

  // Climbs to the root and keeps the last active figure found, so the hair of a rider leads to the
  // horse. Without one above, the figure is its own head.
  static Figure& Head(Figure& f) {
    Figure* head = &f;
    for (auto above = f.object->Parent(); above; above = above->Parent())
      if (auto found = above->Get<Figure>(); found && found->IsActive()) head = found.Get();
    return *head;
  }
  static void Update() {
    // Three passes are needed: empty the groups, hand the figures to their heads, then drop the
    // groups of those that are no longer heads.
    if (!std::exchange(changed, false)) return;
    for (Figure* f : active)
      if (f->m_group) f->m_group->Empty();
    for (Figure* f : active) {
      auto& group = Head(*f).m_group;
      if (!group) group = std::make_unique<Figure::Group>();
      group->members.push_back(f);
    }
    for (Figure* f : active)
      if (f->m_group && f->m_group->members.empty()) f->m_group = nullptr;
  }

  // Figures in one call must look alike and have room for their parts and inks.
  static void Arrange(Figure::Group& group) {
    // Kept between calls to save allocations, so Arrange() must not be entered again while it
    // runs.
    static std::vector<Figure::Group::Surface> now;
    now.clear();
    for (auto* f : group.members) {
      auto& material = *f->SharedMaterial();
      now.push_back({&material.UsedShader(), Tint::Of(material), f->object->Layer()});
      // The fade is part of the look, so the runs are made anew while it moves, and worn things
      // fade with their wearer.
      now.back().tint.gone = std::max(now.back().tint.gone, group.faded);
    }
    // Nothing to do while the looks are the same. New members get past this because Update() has
    // emptied the old list.
    if (now == group.surfaces) return;
    group.surfaces = now;
    group.runs.clear();
    for (std::size_t i = 0; i < now.size(); ++i) {
      auto* f = group.members[i];
      auto fits = [&](const Figure::Group::Run& run) {
        int parts = f->m_model->parts;
        std::size_t inks = f->m_inks.size();
        for (auto* other : run.figures) {
          parts += other->m_model->parts;
          inks += other->m_inks.size();
        }
        return run.surface == now[i] && parts <= kMostParts && inks <= static_cast<std::size_t>(kMostInks);
      };
      auto run = std::find_if(group.runs.begin(), group.runs.end(), fits);
      // A figure takes the first run with its look and enough room, otherwise it opens a new one.
      if (run == group.runs.end()) run = group.runs.insert(run, {{}, nullptr, now[i]});
      run->figures.push_back(f);
    }
    for (auto& run : group.runs) {
      std::vector<base::Shared<Model>> models;
      // In the order of run.figures: Crowd::Add() writes parts and inks in that order, and the
      // joined numbers must match it.
      for (auto* f : run.figures) models.push_back(f->m_model);
      run.joined = Join(models);
    }
  }
};

Figure::Figure() = default;
Figure::~Figure() = default;

void Figure::SetModel(const std::string& path) {
  m_path = path;
  // Before there is an object and a material the path is just remembered, and Created() builds
  // from it.
  if (object && !m_materials.empty()) Build();
}
void Figure::Created() {
  if (m_materials.empty()) SetSharedMaterial(Standard());
  if (!m_path.empty()) Build();
}

// The objects of a copied figure are there already; they are found by name.
void Figure::Build() {
  auto old = m_model;
  m_model = Resource::Load<Model>(m_path);
  FigureGroups::changed = true;
  // With the same model the objects stay and are found again below. With another, the topmost
  // nodes of the old one are removed.
  if (old && old != m_model)
    for (auto& node : old->nodes)
      if (auto found = node.parent < 0 ? object->Find(node.name) : nullptr) Destroy(found);
  m_nodes.clear();
  m_parts.clear();
  m_inks.clear();
  if (!m_model) return;
  for (auto& node : m_model->nodes) {
    // A node's parent must come before it in the model, since its object is looked up among those
    // made so far.
    auto parent = node.parent < 0 ? object : base::Ptr<Object>(m_nodes[static_cast<std::size_t>(node.parent)]);
    auto o = parent->Find(node.name);
    // An object that is there already keeps its place; a new one starts at the model's.
    if (!o) {
      o = Object::Make(node.name, parent);
      o->SetLayer(object->Layer());
      o->SetLocal(node.position, node.rotation, node.scale);
    }
    // Taken before the node is added, so it is that node's index. Matrices are written in this
    // order, so the nodes with parts must come in the order of their part numbers.
    if (node.part >= 0) m_parts.push_back(m_nodes.size());
    m_nodes.emplace_back(o);
  }
  // The alpha carries the glow, not a transparency.
  for (auto& ink : m_model->inks) m_inks.push_back(ink.colour.WithAlpha(ink.glow));
  if (auto controller = m_model->Controller()) {
    auto animator = object->GetOrAdd<Animator>();
    // The old model's controller is replaced; one set from outside stays and is bound to the new
    // objects.
    if (!animator->Controller() || (old && animator->Controller() == old->Controller()))
      animator->SetController(controller);
    else animator->Rebind();
  }
}

const Model::Node* Figure::FindNode(std::string_view name, base::Ptr<Object>& at) const {
  // m_nodes and the model's nodes share their indices. The first match wins, and `at` is left
  // alone when there is none.
  for (std::size_t i = 0; i < m_nodes.size(); ++i)
    if (m_model->nodes[i].name == name) {
      at = m_nodes[i];
      return &m_model->nodes[i];
    }
  return nullptr;
}

void Figure::SetInk(std::string_view name, const Color& colour) {
  // Changes every ink of that name and keeps its glow; the alpha of the given colour is ignored.
  for (std::size_t i = 0; i < m_inks.size(); ++i)
    if (m_model->inks[i].name == name) m_inks[i] = colour.WithAlpha(m_inks[i].a);
}

void Figure::Enabled() {
  Renderer::Enabled();
  FigureGroups::active.push_back(this);
  FigureGroups::changed = true;
}
void Figure::Disabled() {
  Renderer::Disabled();
  std::erase(FigureGroups::active, this);
  FigureGroups::changed = true;
}
void Figure::Rehomed() { FigureGroups::changed = true; }

std::vector<Matrix> Figure::Pose() const {
  std::vector<Matrix> parts;
  // A part whose object is gone still gets a matrix, or the later parts would take the wrong
  // numbers.
  for (std::size_t part : m_parts) parts.push_back(m_nodes[part] ? m_nodes[part]->World() : Matrix());
  return parts;
}
// The model's box at its object's place; the pose isn't taken into account.
Bounds Figure::WorldBounds() const { return m_model ? ToWorld(m_model->box, object->World()) : Bounds(); }
const Object& Figure::Root() const { return *FigureGroups::Head(const_cast<Figure&>(*this)).object; }

// Figures with the same triangles and the same look, as many at once as there is room for.
struct Figure::Crowd {
  const DrawPass& pass;
  const Group::Run& first;
  std::size_t count = 0, part = 0, ink = 0;
  Vector4 parts[kMostParts * 3], inks[kMostInks];

  void Add(const Group::Run& run) {
    // Runs in a crowd have the same size, so the average is what one more needs. With 2 runs of 10
    // parts, part is 60 and the next needs 30; if 90 is too many, the 60 are drawn first. `count
    // &&` avoids dividing by zero.
    if (count && (part + part / count > std::size(parts) || ink + ink / count > std::size(inks))) Draw();
    ++count;
    for (auto* f : run.figures) {
      for (std::size_t p : f->m_parts) {
        if (Object* o = f->m_nodes[p].Get(); o && o->ActiveInScene()) {
          auto& m = o->World().m;
          // The matrix is stored by columns; this writes its first three rows, with the
          // translation in w. The fourth row isn't sent.
          for (std::size_t row = 0; row < 3; ++row) parts[part++] = {m[row], m[4 + row], m[8 + row], m[12 + row]};
        } else {
          for (int row = 0; row < 3; ++row) parts[part++] = {};  // a hidden part shrinks to a point
        }
      }
      for (auto& i : f->m_inks) inks[ink++] = {i.r, i.g, i.b, i.a};
    }
  }
  void Draw() {
    auto& shader = pass.replacement ? *pass.replacement : *first.surface.shader;
    // A ghost shows what is behind it, but not its own far side.
    if (shader.state.blend != gpu::Blend::None && !pass.flat) Draw(Shader::Find("Depth"));
    Draw(shader);
    // Ready to be filled again, since Add() may draw in the middle of a crowd.
    count = part = ink = 0;
  }
  void Draw(const Shader& shader) const {
    auto& program = shader.Begin(pass, Vertices::Figure, *first.figures.front()->SharedMaterial(), first.surface.tint);
    program.Set("part", std::span<const Vector4>(parts, part));
    program.Set("ink", std::span<const Vector4>(inks, ink));
    // Three vectors make a part: 60 vectors in 2 instances are 10 parts each. This tells the
    // shader where an instance's share begins.
    program.Set("partsEach", static_cast<int>(part / 3 / count));
    program.Set("inksEach", static_cast<int>(ink / count));
    auto& geometry = *first.joined->geometry;
    geometry.Draw(0, geometry.Count(), static_cast<int>(count));
  }
};

void Figure::Draw(const DrawPass& pass) const {
  const Figure* self = this;
  DrawAll({&self, 1}, pass);
}
void Figure::DrawAll(std::span<const Figure* const> figures, const DrawPass& pass) {
  FigureGroups::Update();
  static std::vector<const Group::Run*> runs;
  runs.clear();
  for (auto* f : figures) {
    if (!f->m_group) continue;  // drawn with the figure that it is attached to
    if (pass.onlyDepth && !f->castsShadow) continue;
    // Arrange() uses the model and the material without a check. Setting a model later renews the
    // groups and brings the figure back.
    std::erase_if(f->m_group->members, [](auto* member) { return !member->m_model || !member->SharedMaterial(); });
    // A box 1.5 high at a scale of 2 stands 3 tall and may fade. Passes for depth alone leave the
    // last value, so they don't disturb the fade.
    if (!pass.onlyDepth && f->m_model && f->m_model->box.high.y * f->object->WorldScale().y > kTall)
      f->m_group->faded = f->m_group->fading.Now(pass, *f->m_model, f->object->World(), f->Pose());
    FigureGroups::Arrange(*f->m_group);
    for (auto& run : f->m_group->runs)
      if (run.surface.tint.gone < 1 && pass.mask >> run.surface.layer & 1) runs.push_back(&run);
  }
  for (auto next = runs.begin(); next != runs.end();) {
    Crowd crowd{pass, **next};
    // Brings the runs like the first to the front: A B A C becomes A A B C, and both A are drawn
    // together. Only pointers move, so crowd.first stays valid. The first run matches itself, so
    // the loop gets on each time.
    auto end = std::stable_partition(next, runs.end(), [&](const Group::Run* run) {
      return run->joined == crowd.first.joined && run->surface == crowd.first.surface;
    });
    for (; next != end; ++next) crowd.Add(**next);
    crowd.Draw();
  }
}

// --- whole figures

static std::string Outfit(std::string_view name) {
  // Read once, on the first call. Without the file each name stands for itself.
  static auto* known = [] {
    auto* outfits = new std::map<std::string, std::string, std::less<>>;
    if (auto file = Resource::Load<TextAsset>("Models/outfits"))
      for (auto& line : base::Split(file->text, "\n")) {
        auto equals = line.find('=');
        if (line.empty() || line[0] == '#' || equals == line.npos) continue;
        (*outfits)[std::string(line.substr(0, line.find(' ')))] = line.substr(std::min(line.size(), equals + 2));
      }
    return outfits;
  }();
  auto it = known->find(name);
  return it == known->end() ? std::string(name) : it->second;
}
// The first word is the model, the rest goes to Wear(), which calls this again for worn things. An
// outfit must therefore not lead back to itself.
base::Ptr<Figure> Figure::Dress(std::string_view outfit, base::Ptr<Object> parent) {
  const std::string words = Outfit(outfit);
  const std::string name = words.substr(0, words.find(' '));
  auto body = Object::Make(name, parent)->Add<Figure>();
  body->SetModel("Models/" + name);
  if (!body->m_model) {
    // Without a model the object made for it is removed again, so a failed call leaves no empty
    // figure behind.
    Destroy(body->object);
    return nullptr;
  }
  body->Wear(words.substr(name.size()));
  return body;
}
// Takes the words in order: "place=outfit" attaches a figure, "ink:colour" paints those there by
// then. A colour must follow the things it is meant for.
void Figure::Wear(const std::string& things) {
  std::istringstream words(things);
  for (std::string word; words >> word;) {
    auto middle = word.find_first_of("=:");
    if (middle == word.npos) continue;
    std::string left = word.substr(0, middle), right = word.substr(middle + 1);
    if (word[middle] == ':') {
      Color colour;
      if (Parse(right, colour))
        for (auto& figure : object->AllBelow<Figure>()) figure->SetInk(left, colour);
      continue;
    }
    auto place = object->FindDeep(left);
    auto worn = place ? Dress(right, place) : nullptr;
    if (!worn || left != "Dummy_Mount") continue;
    if (auto seat = worn->object->FindDeep(left))  // a rider sits on the saddle
      worn->object->SetLocalPosition(-worn->object->ToLocal(seat->Position()));
    if (auto animator = worn->object->Get<Animator>()) animator->Play("ride");
  }
}

DESCRIBE(Figure) { type.Property("model", &T::ModelPath, &T::SetModel); }

// Dresses the figure of a template from the start: components="Clothes" worn="Dummy_Head=hair_1".
class Clothes final : public Component {
 public:
  std::string worn;

 private:
  void Created() override {
    // The figure must have built its model by now, as Wear() looks for the places among its
    // objects.
    if (auto figure = object->Get<Figure>()) figure->Wear(worn);
  }
};
COMPONENT(Clothes, worn)

}  // namespace engine
