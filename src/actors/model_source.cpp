/*
 * Turns resource paths into models, lists of clips and animation controllers. Clips come either
 * from a template's AnimClipPath or from the figure of a model that is already made; both end up
 * in a ClipList, which OverrideWith lays over the states of a base controller. What can't be found
 * gives null or an empty list, so callers test the result.
 */
#include "actors/model_source.h"

#include "base/number.h"
#include "engine/core/describe.h"
#include "engine/templates/template.h"
#include "engine/world/figure.h"

// Found by the argument's type.
bool Parse(std::string_view text, AnimClipPath::Named& out) {
  // "std=a/b" splits at 3 into the name "std" and the path "a/b". Without a "=" the whole text is
  // the name and the path is empty; the second min is needed there, as substr throws when it
  // starts beyond the end.
  auto equals = std::min(text.find('='), text.size());
  out = {std::string(text.substr(0, equals)), LoadClip(text.substr(std::min(equals + 1, text.size())))};
  return bool(out.clip);
}
COMPONENT(AnimClipPath, anims, model, is_legacy)

Shared<Clip> AnimClipPath::GetAnimClip(std::string_view name) const {
  // Its own clips go before the model's, in line with All(), where they come last and so replace
  // them.
  for (auto& named : anims)
    if (named.name == name) return named.clip;
  return model ? model->FindClip(name) : nullptr;
}
std::vector<AnimClipPath::Named> AnimClipPath::All() const {
  std::vector<Named> all;
  if (model)
    for (auto& clip : model->clips) all.push_back({clip->path, clip});
  all.insert(all.end(), anims.begin(), anims.end());  // later ones replace earlier ones
  return all;
}

Ptr<Object> MakeModel(const std::string& path) {
  // For "a/b" this tries "a/b_Model" first and falls back to "a/b" itself.
  if (auto model = HasTemplate(path + "_Model") ? Instantiate(path + "_Model", nullptr) : nullptr) return model;
  return HasTemplate(path) ? Instantiate(path, nullptr) : nullptr;
}

std::string PetModelPath(const Row& pet) {
  // Model 12 gives "Character/player/pet/Pet_12/Pet_12".
  std::string name = "Pet_" + ToText(pet.GetInt("Model"));
  return "Character/player/pet/" + name + "/" + name;
}
void HideBoundingBox(Ptr<Object> model) {
  if (auto box = model->Find("Boundingbox"))
    if (auto renderer = box->Get<Renderer>()) renderer->SetEnabled(false);
}

ClipList LoadClipList(const std::string& path) {
  if (!HasTemplate(path)) return {};
  auto list = TemplateOf(path)->Get<AnimClipPath>();
  return list ? ClipList{list->All(), list->is_legacy} : ClipList();
}
ClipList ClipsOf(Ptr<Object> object) {
  ClipList list;
  auto figure = object ? object->GetBelow<Figure>() : nullptr;
  if (figure && figure->GetModel())
    for (auto& clip : figure->GetModel()->clips) list.anims.push_back({clip->path, clip});
  return list;
}

Shared<AnimationController> OverrideWith(BaseController base, const ClipList& clips) {
  // Indexed by BaseController, so the order has to be that of the enum.
  static constexpr const char* Names[] = {"Pc Base Animator Controller", "Monster Animator Controller",
                                          "Mount Animator Controller"};
  auto states =
      Resource::Load<AnimationController>(std::string("Character/BaseAnimator/") + Names[static_cast<int>(base)]);
  // Without a base the clips still get a controller, a new one.
  auto controller = states ? states->Override() : AnimationController::Make();
  // An entry without a clip is passed over, so it can't displace one that is there.
  for (auto& named : clips.anims)
    if (named.clip) controller->SetClip(named.name, named.clip);
  return controller;
}
