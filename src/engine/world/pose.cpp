/*
 * Moves the objects under a root to where one or more clips put them at given moments. Set first
 * binds each clip, which turns the names in its tracks into joint numbers that all clips of this
 * pose share; a binding is made once and kept until Forget. Then each joint starts from its rest,
 * takes the parts in order and is written with a single SetLocal. A lone whole clip with evenly
 * spread keys goes through the shorter SetOne. Tracks that aren't position, rotation or scale are
 * kept apart and go through Drive once the joints are done.
 */
#include "engine/world/pose.h"

#include "engine/world/figure.h"
#include "engine/world/model.h"

namespace engine {
namespace {

// Where a moment lies between the keys of a track.
struct Moment {
  std::size_t key = 0;
  float after = 0;  // 0…1 on the way to the next key
};
// Needs at least one key. With two or more, the key returned is at most the last but one, so
// callers may read key + 1; with a single key they mustn't.
Moment FindMoment(const Clip::Track& track, float seconds, float length) {
  std::size_t last = track.keys.size() - 1;
  if (!last) return {};
  if (track.times.empty()) {
    // Without times the keys are spread evenly over the length. 5 keys over 2 seconds, asked for
    // 0.75: 0.375 * 4 = 1.5, so key 1 and halfway on. At the very end it is 4, held down to key 3
    // with 1 as the way.
    float at = length > 0 ? std::clamp(seconds / length, 0.0f, 1.0f) * static_cast<float>(last) : 0;
    auto key = std::min(static_cast<std::size_t>(at), last - 1);
    return {key, at - static_cast<float>(key)};
  }
  // Finds the first time that is later than the moment, so times[key] <= seconds < times[key + 1]
  // and the division below can't be by zero, even if two keys share a time. Times 0, 1, 3 and
  // moment 1.5 give key 1 and 0.25.
  auto next = std::upper_bound(track.times.begin(), track.times.end(), seconds);
  if (next == track.times.begin()) return {};
  if (next == track.times.end()) return {last - 1, 1};
  auto key = static_cast<std::size_t>(next - track.times.begin()) - 1;
  return {key, (seconds - track.times[key]) / (track.times[key + 1] - track.times[key])};
}

Vector4 Between(const Clip::Track& track, Moment at) {
  auto& a = track.keys[at.key];
  if (track.keys.size() == 1) return a;
  auto& b = track.keys[at.key + 1];
  float t = at.after;
  return {a.x + (b.x - a.x) * t, a.y + (b.y - a.y) * t, a.z + (b.z - a.z) * t, a.w + (b.w - a.w) * t};
}
// Keys lie close together: linear interpolation is as good as spherical.
Quaternion Between(const Quaternion& a, const Quaternion& b, float t) {
  // A quaternion and its negative are the same turn. If the two point apart, the second is
  // negated, or the blend would go the long way round.
  float to = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w < 0 ? -t : t, from = 1 - t;
  Quaternion q{a.x * from + b.x * to, a.y * from + b.y * to, a.z * from + b.z * to, a.w * from + b.w * to};
  float over = 1 / std::sqrt(q.x * q.x + q.y * q.y + q.z * q.z + q.w * q.w);
  return {q.x * over, q.y * over, q.z * over, q.w * over};
}
Quaternion Turn(const Clip::Track& track, Moment at) {
  auto& a = track.keys[at.key];
  if (track.keys.size() == 1) return {a.x, a.y, a.z, a.w};
  auto& b = track.keys[at.key + 1];
  return Between(Quaternion{a.x, a.y, a.z, a.w}, Quaternion{b.x, b.y, b.z, b.w}, at.after);
}
}  // namespace

// Names, joints and their rests stay, so joint numbers remain valid. An object that is found again
// keeps its first rest; a different one under the same name gets a new rest.
void Pose::Forget() { m_bindings.clear(); }

// Nodes of the model rest as the model has them; other objects as they are when a clip first names them.
std::size_t Pose::FindJoint(const std::string& name) {
  base::Ptr<Object> object;
  const Model::Node* node = nullptr;
  auto figure = m_root->Get<Figure>();
  if (name.empty()) object = m_root;
  else if (figure) node = figure->FindNode(name, object);
  // Reached too when the figure has no object of that name. A name with a slash is a path from the
  // root; one without is searched for at any depth.
  if (!object) object = name.find('/') == name.npos ? m_root->FindDeep(name) : m_root->Find(name);
  auto i = static_cast<std::size_t>(std::find(m_names.begin(), m_names.end(), name) - m_names.begin());
  if (i == m_names.size()) {
    m_names.push_back(name);
    m_joints.emplace_back();
    m_objects.emplace_back();
  }
  // A joint without an object still keeps its number, and the loops skip it. For an object already
  // known the rest mustn't be read again: by now it may stand in a pose, which would then be taken
  // for its rest.
  if (!object || m_objects[i] == object) return i;
  m_objects[i] = object;
  m_joints[i].object = object.Get();
  object->m_posed = true;
  if (node) m_joints[i].rest = {node->position, node->scale, node->rotation};
  else m_joints[i].rest = {object->LocalPosition(), object->LocalScale(), object->LocalRotation()};
  return i;
}

// The result stays where it is when more clips are bound, as an unordered_map doesn't move its
// elements; Set relies on this while it collects pointers. The binding points into the clip's
// tracks, so these mustn't be added to or removed while it is kept.
const Pose::Binding& Pose::Bind(const Clip& clip) {
  auto [it, fresh] = m_bindings.try_emplace(&clip);
  auto& binding = it->second;
  if (!fresh) return binding;
  binding.clip = base::Shared<Clip>(const_cast<Clip*>(&clip));  // held, so that its address isn't reused
  bool alike = true;
  for (auto& track : clip.tracks) {
    if (track.kind > Clip::Kind::Scale) {
      binding.others.push_back(&track);
      continue;
    }
    std::size_t joint = FindJoint(track.target);
    // Indexed by the joint numbers of the whole pose, so it has gaps for joints of other clips and
    // may be shorter than m_joints. Readers must check the size first.
    if (binding.joints.size() <= joint) binding.joints.resize(joint + 1);
    auto& tracks = binding.joints[joint];
    (track.kind == Clip::Kind::Position   ? tracks.position
     : track.kind == Clip::Kind::Rotation ? tracks.rotation
                                          : tracks.scale) = &track;
    if (!binding.keys) binding.keys = track.keys.size();
    alike &= track.times.empty() && track.keys.size() == binding.keys;
  }
  // SetOne reads a key and its neighbour at the same place in each track, so it needs equal
  // counts, no separate times and at least 2 keys. Tracks with 30, 30 and 1 keys give 0 here and
  // take the general way.
  if (!alike || binding.keys < 2) binding.keys = 0;
  return binding;
}

void Pose::CheckObjects() {
  // The loops use plain pointers for speed. They are renewed from the references only when the
  // count of deaths has changed since the last call.
  if (std::exchange(m_deaths, Object::s_posedDeaths) == m_deaths) return;
  for (std::size_t i = 0; i < m_joints.size(); ++i) m_joints[i].object = m_objects[i].Get();
}

void Pose::Set(std::span<const Part> parts) {
  if (!m_root || parts.empty()) return;
  const Binding* bindings[4];
  // Parts after the fourth are ignored.
  parts = parts.first(std::min(parts.size(), std::size(bindings)));
  // All clips are bound before any joint is set, because binding can add joints and so move the
  // vector that the loop below walks.
  for (std::size_t i = 0; i < parts.size(); ++i) bindings[i] = &Bind(*parts[i].clip);
  CheckObjects();
  if (parts.size() == 1 && parts[0].whole && bindings[0]->keys) {
    SetOne(*bindings[0], parts[0].seconds);
  } else {
    for (std::size_t j = 0; j < m_joints.size(); ++j) {
      auto& joint = m_joints[j];
      if (!joint.object) continue;
      // Each joint begins at rest, even one that only a clip played earlier has named, so nothing
      // is left over from that clip. A first part with a weight below 1 is blended with the rest.
      Local now = joint.rest;
      for (std::size_t i = 0; i < parts.size(); ++i) {
        auto& part = parts[i];
        Tracks tracks = j < bindings[i]->joints.size() ? bindings[i]->joints[j] : Tracks();
        auto at = [&](const Clip::Track& track) { return FindMoment(track, part.seconds, part.clip->length); };
        if (tracks.rotation || part.whole) {
          Quaternion to = tracks.rotation ? Turn(*tracks.rotation, at(*tracks.rotation)) : joint.rest.rotation;
          now.rotation = part.weight >= 1 ? to : Between(now.rotation, to, part.weight);
        }
        auto run = [&](const Clip::Track* track, const Vector3& rest, Vector3& value) {
          if (!track && !part.whole) return;
          Vector3 to = rest;
          if (track) {
            Vector4 v = Between(*track, at(*track));
            to = {v.x, v.y, v.z};
          }
          // With 10 from the part before, a track value of 20 at weight 0.25 gives 12.5. If this
          // part has no such track but is whole, it pulls towards the rest instead: with rest 0
          // that gives 7.5.
          value = part.weight >= 1 ? to : value + (to - value) * part.weight;
        };
        run(tracks.position, joint.rest.position, now.position);
        run(tracks.scale, joint.rest.scale, now.scale);
      }
      joint.object->SetLocal(now.position, now.rotation, now.scale);
    }
  }
  // Two parts of 0.5 or more both write their values, and the later one wins.
  for (std::size_t i = 0; i < parts.size(); ++i)
    if (parts[i].weight >= 0.5f)
      for (auto* track : bindings[i]->others) Drive(*track, parts[i].seconds, parts[i].clip->length);
}

// For a single clip whose tracks share their key times: nearly every figure in nearly every frame.
void Pose::SetOne(const Binding& binding, float seconds) {
  using Four = float __attribute__((vector_size(16)));
  auto last = static_cast<float>(binding.keys - 1);
  float at = binding.clip->length > 0 ? std::clamp(seconds / binding.clip->length, 0.0f, 1.0f) * last : 0;
  // The moment is the same for all tracks, so it is found once. Stopping at the last but one keeps
  // the pair read below inside the keys.
  std::size_t key = std::min(static_cast<std::size_t>(at), binding.keys - 2);
  float to = at - static_cast<float>(key), from = 1 - to;
  auto read = [&](const Clip::Track& track) {
    Four two[2];
    // Copies two neighbouring keys at once, so a key must be exactly four floats. A copy needs no
    // alignment, which a cast to Four would.
    std::memcpy(two, &track.keys[key], sizeof two);
    return two[0] * from + two[1] * to;
  };
  for (std::size_t j = 0; j < m_joints.size(); ++j) {
    auto& joint = m_joints[j];
    if (!joint.object) continue;
    Local now = joint.rest;
    if (j < binding.joints.size()) {
      auto& tracks = binding.joints[j];
      if (tracks.rotation) {
        // Neighbouring keys lie on one side (see Clip::Finish) and close together, so the length is nearly 1 and two
        // steps of Newton's method suffice.
        Four q = read(*tracks.rotation), squares = q * q;
        // This is the squared length. For 0.96 the first step gives 1.02 and the second 1.02062,
        // which agrees with 1 / sqrt(0.96) to five places.
        float length = squares[0] + squares[1] + squares[2] + squares[3], over = 1.5f - 0.5f * length;
        q *= over * (1.5f - 0.5f * length * over * over);
        std::memcpy(&now.rotation, &q, sizeof q);
      }
      if (tracks.position) {
        Four v = read(*tracks.position);
        now.position = {v[0], v[1], v[2]};
      }
      if (tracks.scale) {
        Four v = read(*tracks.scale);
        now.scale = {v[0], v[1], v[2]};
      }
    }
    joint.object->SetLocal(now.position, now.rotation, now.scale);
  }
}

// Flags and fields can't be blended: they take the value of the stronger clip.
void Pose::Drive(const Clip::Track& track, float seconds, float length) {
  // Looked up again on each call, not through the joints.
  auto object = track.target.empty()                          ? base::Ptr<Object>(m_root)
                : track.target.find('/') == std::string::npos ? m_root->FindDeep(track.target)
                                                              : m_root->Find(track.target);
  if (!object) return;
  Moment at = FindMoment(track, seconds, length);
  if (track.kind == Clip::Kind::Active) {
    // A flag holds its key's value until the next key is reached. With keys 1 and 0 at 0 and 2
    // seconds it is still on at 1.9; at 2 the way is 1, and the second key turns it off.
    object->SetActive(track.keys[at.key + (at.after >= 1)].x != 0);
    return;
  }
  for (auto& component : object->Components()) {
    auto* type = component->Type();
    auto* field = type && type->name == track.component ? type->Field(track.field) : nullptr;
    if (!field) continue;
    Vector4 v = Between(track, at);
    char text[100];
    // The field's own parser decides the form: the value is offered as a number, a whole number,
    // three numbers and last a colour, until one is taken. The first component with that type name
    // and field gets it, and the search ends there.
    std::snprintf(text, sizeof text, "%.7g", static_cast<double>(v.x));
    if (field->parse(*field, *component, text, {m_root})) return;
    std::snprintf(text, sizeof text, "%d", static_cast<int>(std::lround(v.x)));
    if (field->parse(*field, *component, text, {m_root})) return;
    std::snprintf(text, sizeof text, "%.7g,%.7g,%.7g", static_cast<double>(v.x), static_cast<double>(v.y),
                  static_cast<double>(v.z));
    if (field->parse(*field, *component, text, {m_root})) return;
    auto byte = [](float f) { return static_cast<unsigned>(std::clamp(f, 0.0f, 1.0f) * 255 + 0.5f); };
    // 1, 0.5, 0, 1 becomes FF8000FF.
    std::snprintf(text, sizeof text, "%02X%02X%02X%02X", byte(v.x), byte(v.y), byte(v.z), byte(v.w));
    field->parse(*field, *component, text, {m_root});
    return;
  }
}

}  // namespace engine
