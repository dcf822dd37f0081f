/*
 * Turns XML text into clips and controllers, and finds clips by path. Two loaders are registered
 * when the program starts, one for each asset type. The clip loader sends key text through
 * ReadKeys() and ends with Finish(), which puts events and rotations into the form that Clip
 * promises. The controller loader adds states layer by layer and gets their clips from LoadClip()
 * or from the model named in the file.
 */
#include "engine/world/clip.h"

#include "base/log.h"
#include "base/text.h"
#include "engine/platform/xml.h"
#include "engine/world/animator.h"
#include "engine/world/model.h"

namespace engine {
namespace {

// "0: 1,0,0; 0.5: 2,0,0"
void ReadKeys(std::string_view text, Clip::Track& track) {
  // A key that can't be read throws out of the loader, so no clip comes of it; an unknown element
  // further down is merely skipped with a warning.
  for (auto& key : base::Split(text, ";")) {
    auto colon = key.find(':');
    float time = 0, one = 0;
    Vector3 v;
    Vector4 four;
    auto values = colon == key.npos ? std::string_view() : std::string_view(key).substr(colon + 1);
    if (colon == key.npos || !Parse(std::string_view(key).substr(0, colon), time))
      throw std::runtime_error("unreadable key \"" + std::string(key) + "\"");
    // One number fills x, y and z: "0.5: 2" becomes (2, 2, 2, 0), an even scale. It is tried
    // first, then three numbers, then four.
    if (Parse(values, one)) four = {one, one, one, 0};
    else if (Parse(values, v)) four = {v.x, v.y, v.z, 0};
    else if (!Parse(values, four)) throw std::runtime_error("unreadable key \"" + std::string(key) + "\"");
    // The text holds angles, the track quaternions. A fourth number is dropped here.
    if (track.kind == Clip::Kind::Rotation) {
      auto q = Quaternion::Euler(four.x, four.y, four.z);
      four = {q.x, q.y, q.z, q.w};
    }
    // Equal times pass, so "0.5: 1; 0.5: 2" is allowed.
    if (!track.times.empty() && time < track.times.back()) throw std::runtime_error("keys out of order");
    track.times.push_back(time);
    track.keys.push_back(four);
  }
}

// <Clip length="0.5" loop="true">
//   <Position of="Sprite_Star" keys="0: 0,0; 0.5: 0,20"/>      also Rotation, Scale, Active
//   <Field of="Sprite_Star" name="Sprite.alpha" keys="0: 1; 0.5: 0"/>
//   <Event time="0.2" call="PlaySound" text="Sound/system/star"/>
// </Clip>
const AssetLoader g_clips(typeid(Clip), {".clip"}, [](const std::string& bytes, auto& file) {
  auto document = ReadXml(bytes);
  auto root = document.child("Clip");
  auto clip = base::Make<Clip>();
  clip->length = root.attribute("length").as_float();
  clip->loop = root.attribute("loop").as_bool();
  static const std::map<std::string, Clip::Kind, std::less<>> kinds = {{"Position", Clip::Kind::Position},
                                                                       {"Rotation", Clip::Kind::Rotation},
                                                                       {"Scale", Clip::Kind::Scale},
                                                                       {"Active", Clip::Kind::Active},
                                                                       {"Field", Clip::Kind::Field}};
  for (auto node : root.children()) {
    std::string_view kind = node.name();
    if (kind == "Event") {
      Clip::Event event{node.attribute("time").as_float(), node.attribute("call").value(), {}};
      // The last attribute present wins: with both text and int, the int stays.
      if (auto text = node.attribute("text")) event.argument = std::string(text.value());
      if (auto number = node.attribute("number")) event.argument = number.as_float();
      if (auto whole = node.attribute("int")) event.argument = whole.as_int();
      clip->events.push_back(std::move(event));
      continue;
    }
    auto known = kinds.find(kind);
    if (known == kinds.end()) {
      base::LogWarning(file + ": unknown <" + std::string(kind) + ">");
      continue;
    }
    Clip::Track track{.target = node.attribute("of").value(), .kind = known->second};
    std::string name = node.attribute("name").value();
    // "Sprite.alpha" gives component "Sprite" and field "alpha". Without a dot both stay empty.
    if (auto dot = name.find('.'); dot != name.npos) {
      track.component = name.substr(0, dot);
      track.field = name.substr(dot + 1);
    }
    ReadKeys(node.attribute("keys").value(), track);
    // This also keeps times.back() below from reading an empty list.
    if (track.keys.empty()) continue;
    // With length="0.5" and a last key at 0.8 the clip lasts 0.8. Events don't lengthen it.
    clip->length = std::max(clip->length, track.times.back());
    clip->tracks.push_back(std::move(track));
  }
  clip->Finish();
  return base::Shared<Asset>(clip.Get());
});

// <Controller clips="Models/knight_m">
//   <Layer name="Base Layer"> <State name="std" clip="std" speed="1"/> … </Layer>
// </Controller>
// Without layers: a state for each clip of the model.
const AssetLoader g_controllers(typeid(AnimationController), {".controller"}, [](const std::string& bytes, auto&) {
  auto document = ReadXml(bytes);
  auto root = document.child("Controller");
  auto controller = AnimationController::Make();
  auto model = root.attribute("clips") ? Resource::Load<Model>(root.attribute("clips").value()) : nullptr;
  // An override lets this asset have clips of its own without changing those of the model's
  // controller, which others may share.
  if (model && !root.child("Layer") && model->Controller())
    return base::Shared<Asset>(model->Controller()->Override().Get());
  // Counts the Layer elements, so one without a name still takes up a number.
  int layer = 0;
  for (auto node : root.children("Layer")) {
    if (auto name = node.attribute("name")) controller->NameLayer(layer, name.value());
    for (auto state : node.children("State")) {
      std::string id = state.attribute("clip").as_string(state.attribute("name").value());
      controller->AddState(state.attribute("name").value(), id, layer, state.attribute("speed").as_float(1));
      // An id with a slash is a path; a plain one such as "run" is looked up in the model. If
      // neither gives a clip, the state exists without one.
      auto clip = id.find('/') != id.npos ? LoadClip(id) : model ? model->FindClip(id) : nullptr;
      if (clip) controller->SetClip(id, clip);
    }
    ++layer;
  }
  return base::Shared<Asset>(controller.Get());
});
}  // namespace

void Clip::Finish() {
  // Stable, so events at the same time keep the order in which they were added.
  std::stable_sort(events.begin(), events.end(), [](auto& a, auto& b) { return a.time < b.time; });
  for (auto& track : tracks) {
    if (track.kind != Kind::Rotation) continue;
    for (std::size_t i = 1; i < track.keys.size(); ++i) {
      auto &a = track.keys[i - 1], &b = track.keys[i];
      // q and -q are the same rotation, but blending between keys with a negative dot product goes
      // the long way round. For a = (0, 0, 0, 1) and b = (0, 0, 0.1, -0.99) the product is -0.99,
      // so b becomes (0, 0, -0.1, 0.99). Going forwards matters: the next key is compared with the
      // b already turned.
      if (a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w < 0) b = {-b.x, -b.y, -b.z, -b.w};
    }
  }
}

base::Shared<Clip> LoadClip(std::string_view path) {
  auto hash = path.find('#');
  if (hash == path.npos) return Resource::Load<Clip>(path);
  auto model = Resource::Load<Model>(path.substr(0, hash));
  return model ? model->FindClip(path.substr(hash + 1)) : nullptr;
}
// Overwrites the target even on failure: a path without a clip leaves null there and returns
// false.
bool Parse(std::string_view text, base::Shared<Clip>& out) {
  out = LoadClip(text);
  return bool(out);
}

}  // namespace engine
