/*
 * Turns the bytes of a binary glTF file into a Model. Read parses them with tinygltf, then takes
 * inks, nodes with their triangles, and clips, in that order, because triangles refer to inks by
 * number. Values and At check the file's indices and ranges and throw std::runtime_error for a
 * damaged file, so that a caller gets a whole model or none. Places, normals and rotations are
 * mirrored on the way in, and the winding of the triangles is turned to match.
 */
#include <tiny_gltf.h>

#include <set>

#include "engine/world/model.h"

// glTF looks along z with x to the left; here x is to the right. So x flips its sign, with all that depends on it.
namespace engine {
namespace {
using Gltf = tinygltf::Model;

// tinygltf uses -1 for a reference that is absent, so an accessor, buffer view or mesh that is
// needed but not given ends in this exception too.
template <class T>
const T& At(const std::vector<T>& list, int index) {
  if (index < 0 || static_cast<std::size_t>(index) >= list.size()) throw std::runtime_error("damaged: a missing entry");
  return list[static_cast<std::size_t>(index)];
}

// The values of one accessor, each `size` bytes, checked against its buffer.
class Values {
 public:
  // Keeps a pointer into the file's buffer, so `file` must outlive this object. The last value
  // needs only its own bytes, not a full stride: 3 values of 12 bytes with stride 16 need 2 * 16 +
  // 12 = 44 bytes after the start. An accessor with count 0 passes if its start lies within the
  // buffer.
  Values(const Gltf& file, int accessor, int componentType, std::size_t size) {
    auto& a = At(file.accessors, accessor);
    auto& view = At(file.bufferViews, a.bufferView);
    auto& data = At(file.buffers, view.buffer).data;
    int stride = a.ByteStride(view);
    count = a.count;
    std::size_t start = view.byteOffset + a.byteOffset;
    if (a.componentType != componentType || stride <= 0 || start > data.size() || count > data.size() ||
        (count && start + (count - 1) * static_cast<std::size_t>(stride) + size > data.size()))
      throw std::runtime_error("damaged: an accessor doesn't fit");
    m_start = data.data() + start;
    m_stride = static_cast<std::size_t>(stride);
    m_size = size;
  }
  // Copies bytes instead of casting the pointer, as a value in the buffer need not be aligned for
  // its type. `to` must have room for the size given to the constructor.
  void Read(std::size_t index, void* to) const { std::memcpy(to, m_start + index * m_stride, m_size); }
  std::size_t count;

 private:
  const unsigned char* m_start;
  std::size_t m_stride, m_size;
};

Vector3 ToVector(const std::vector<double>& v, const Vector3& otherwise) {
  if (v.size() != 3) return otherwise;
  return {static_cast<float>(v[0]), static_cast<float>(v[1]), static_cast<float>(v[2])};
}
Vector3 Mirror(const Vector3& v) { return {-v.x, v.y, v.z}; }
// Flipping x keeps the x part of a rotation and reverses the turn about y and z: a quarter turn
// about y, (0, 0.707, 0, 0.707), becomes (0, -0.707, 0, 0.707).
Quaternion Mirror(const Quaternion& q) { return {q.x, -q.y, -q.z, q.w}; }

// An ink's number is the number of its material in the file, so the order must stay. Missing
// colour values count as 1, and the file's alpha is replaced by 1.
void ReadInks(const Gltf& file, Model& model) {
  for (auto& m : file.materials) {
    auto& c = m.pbrMetallicRoughness.baseColorFactor;
    auto value = [&](std::size_t i) { return c.size() > i ? static_cast<float>(c[i]) : 1.0f; };
    model.inks.push_back({m.name, {value(0), value(1), value(2), 1}, m.name == "glow"});
  }
  // There must be at least one ink: ReadTriangles clamps to the last one, and std::clamp is
  // undefined when its upper bound, here -1, is below the lower.
  if (model.inks.empty()) model.inks.push_back({"paint", {}, false});
}

void ReadTriangles(const Gltf& file, const tinygltf::Primitive& p, int part, Model& model) {
  auto attribute = [&](const char* name) {
    auto it = p.attributes.find(name);
    return it == p.attributes.end() ? -1 : it->second;
  };
  // An attribute that isn't there gives -1, which At refuses. So places, normals, colours and
  // 16-bit indices are all required, in just these component types.
  Values places(file, attribute("POSITION"), TINYGLTF_COMPONENT_TYPE_FLOAT, 12);
  Values normals(file, attribute("NORMAL"), TINYGLTF_COMPONENT_TYPE_BYTE, 3);
  Values colours(file, attribute("COLOR_0"), TINYGLTF_COMPONENT_TYPE_UNSIGNED_BYTE, 4);
  Values order(file, p.indices, TINYGLTF_COMPONENT_TYPE_UNSIGNED_SHORT, 2);
  if (normals.count < places.count || colours.count < places.count) throw std::runtime_error("damaged: short lists");
  auto first = static_cast<std::uint32_t>(model.corners.size());
  for (std::size_t i = 0; i < places.count; ++i) {
    Model::Corner c{};
    places.Read(i, &c.place);
    normals.Read(i, c.normal);
    colours.Read(i, c.colour);
    c.place = Mirror(c.place);
    // -128 would become 128, which doesn't fit into a signed byte, so it is raised to -127 first.
    c.normal[0] = static_cast<std::int8_t>(-std::max<int>(c.normal[0], -127));
    // A number above 255 would wrap in this byte, as would the ink below, but Read refuses models
    // beyond kMostParts and kMostInks before either is used.
    c.part = static_cast<std::uint8_t>(part);
    // A primitive without a material has -1 and gets the first ink.
    c.ink = static_cast<std::uint8_t>(std::clamp(p.material, 0, static_cast<int>(model.inks.size()) - 1));
    model.corners.push_back(c);
  }
  // Indices left over after the last whole triangle are ignored: 7 indices give two triangles.
  for (std::size_t i = 0; i + 2 < order.count; i += 3) {
    std::uint16_t corner[3];
    for (std::size_t k = 0; k < 3; ++k) {
      order.Read(i + k, &corner[k]);
      if (corner[k] >= places.count) throw std::runtime_error("damaged: a triangle without corners");
    }
    // Mirroring reverses the winding, so the second and third corners change places. The file
    // counts corners from 0 in each primitive; `first` moves them to where they stand in the
    // model's common list.
    for (std::uint16_t c : {corner[0], corner[2], corner[1]}) model.triangles.push_back(first + c);
  }
}

void ReadNodes(const Gltf& file, Model& model) {
  // Parents come first, so that a loop over the list reaches them before their children.
  std::vector<int> place(file.nodes.size(), -1);
  // Adds a node and then all below it; the lambda gets itself as `self` in order to recurse. A
  // node that is reached twice, through two parents or a ring, is refused.
  auto add = [&](auto& self, int index, int parent) -> void {
    auto& from = At(file.nodes, index);
    auto& number = place[static_cast<std::size_t>(index)];
    if (number >= 0) throw std::runtime_error("damaged: nodes in a ring");
    number = static_cast<int>(model.nodes.size());
    Model::Node node;
    node.name = from.name;
    node.parent = parent;
    node.position = Mirror(ToVector(from.translation, {}));
    node.scale = ToVector(from.scale, {1, 1, 1});
    if (auto& r = from.rotation; r.size() == 4)
      node.rotation = Mirror(Quaternion{static_cast<float>(r[0]), static_cast<float>(r[1]), static_cast<float>(r[2]),
                                        static_cast<float>(r[3])});
    // Parts are counted per node, not per mesh: a mesh used by two nodes is stored twice, each
    // time with its own part number.
    if (from.mesh >= 0) {
      node.part = model.parts++;
      for (auto& p : At(file.meshes, from.mesh).primitives) ReadTriangles(file, p, node.part, model);
    }
    int own = number;
    // The node must be in the list before its children are added, or its place would no longer be
    // the `number` they get as their parent.
    model.nodes.push_back(std::move(node));
    for (int child : from.children) self(self, child, own);
  };
  // Roots are the nodes that no other node lists as a child; the scenes of the file aren't
  // consulted.
  std::vector<bool> below(file.nodes.size());
  for (auto& n : file.nodes)
    for (int child : n.children)
      if (child >= 0 && static_cast<std::size_t>(child) < below.size()) below[static_cast<std::size_t>(child)] = true;
  for (std::size_t i = 0; i < below.size(); ++i)
    if (!below[i]) add(add, static_cast<int>(i), -1);
}

// Clips that start over at their end. Names are compared exactly, with upper and lower case.
const std::set<std::string, std::less<>> kLoops = {"std",   "astd", "run",  "run_std", "swim", "chongfeng",
                                                   "caiji", "ride", "talk", "Sit",     "Idle"};

// "extras": {"events": [{"time": 0.15, "call": "Sound", "text": "Battle/skill/slash"}]}
void ReadEvents(const tinygltf::Value& extras, Clip& clip) {
  if (!extras.Has("events")) return;
  const auto& events = extras.Get("events");
  for (std::size_t i = 0; i < events.ArrayLen(); ++i) {
    const auto& event = events.Get(i);
    clip.events.push_back({.time = static_cast<float>(event.Get("time").GetNumberAsDouble()),
                           .operation = event.Get("call").Get<std::string>(),
                           .argument = event.Get("text").Get<std::string>()});
  }
}

void ReadClips(const Gltf& file, Model& model) {
  for (auto& a : file.animations) {
    auto clip = base::Make<Clip>();
    clip->path = a.name;
    clip->loop = kLoops.contains(a.name);
    for (auto& channel : a.channels) {
      auto& sampler = At(a.samplers, channel.sampler);
      // The length is the latest end among the channels, taken from the accessor's stated maximum.
      // The times of single keys aren't read, so a track holds values only.
      auto& times = At(file.accessors, sampler.input).maxValues;
      clip->length = std::max(clip->length, times.empty() ? 0 : static_cast<float>(times[0]));
      Clip::Track track{.target = At(file.nodes, channel.target_node).name};
      if (channel.target_path == "rotation") {
        track.kind = Clip::Kind::Rotation;
        Values keys(file, sampler.output, TINYGLTF_COMPONENT_TYPE_SHORT, 8);
        for (std::size_t i = 0; i < keys.count; ++i) {
          std::int16_t v[4];
          keys.Read(i, v);
          // Rotations are stored as whole numbers with 32767 for 1, so 23170 stands for about
          // 0.7071. Normalising removes the rounding error.
          auto q = Mirror(Quaternion{v[0] / 32767.0f, v[1] / 32767.0f, v[2] / 32767.0f, v[3] / 32767.0f}).Normalised();
          track.keys.push_back({q.x, q.y, q.z, q.w});
        }
      } else {
        bool moves = channel.target_path == "translation";
        track.kind = moves ? Clip::Kind::Position : Clip::Kind::Scale;
        Values keys(file, sampler.output, TINYGLTF_COMPONENT_TYPE_FLOAT, 12);
        for (std::size_t i = 0; i < keys.count; ++i) {
          Vector3 v;
          keys.Read(i, &v);
          // A scale has no direction along x, so only movements are mirrored.
          if (moves) v = Mirror(v);
          track.keys.push_back({v.x, v.y, v.z, 0});
        }
      }
      if (!track.keys.empty()) clip->tracks.push_back(std::move(track));
    }
    ReadEvents(a.extras, *clip);
    clip->Finish();
    model.clips.push_back(clip);
  }
}
}  // namespace

base::Shared<Model> Model::Read(const std::string& bytes) {
  Gltf file;
  tinygltf::TinyGLTF reader;
  std::string error, warning;
  if (!reader.LoadBinaryFromMemory(&file, &error, &warning, reinterpret_cast<const unsigned char*>(bytes.data()),
                                   static_cast<unsigned>(bytes.size())))
    throw std::runtime_error("damaged: " + error);
  auto model = base::Make<Model>();
  ReadInks(file, *model);
  ReadNodes(file, *model);
  ReadClips(file, *model);
  if (model->parts > kMostParts || model->inks.size() > kMostInks)
    throw std::runtime_error("more than " + std::to_string(kMostParts) + " parts or " + std::to_string(kMostInks) +
                             " inks");
  // The box can be measured only now, with all nodes and corners read. Corners are relative to
  // their part, so each goes through the rest matrix of its part.
  auto parts = model->PartsAtRest();
  for (auto& c : model->corners) model->box.Add(parts[c.part].Point(c.place));
  return model;
}

}  // namespace engine
