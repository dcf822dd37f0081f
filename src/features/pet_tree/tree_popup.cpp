/*
 * Gives the tree's pop-ups their common behaviour. A TreePopup collects its labels and sprites and
 * connects its closing sprites before its own OnAwake runs, so that method can already use them.
 * PopupHost passes the back key to the topmost active part and hides itself when none is left.
 */
#include "features/pet_tree/tree_popup.h"

#include "base/format.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/mounts/mount_preview.h"
#include "features/mounts/pet_info.h"
#include "ui/small_parts.h"

void TreePopup::Created() {
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  for (auto key : {"Mask", "Close"})
    if (mSprites.Contains(key)) Listen(mSprites[key]).click = Bind(this, &TreePopup::OnButtonClose);
  OnAwake();
}

void TreePopup::Disabled() {
  // When the host is hidden, the part's own object would still be marked active and come back with
  // the host's next showing.
  object->SetActive(false);
  OnClose();
}

void PopupHost::OnButtonClose() {
  // From the last child to the first, and only one part per press. A TreePopup may answer by
  // asking the player instead of closing.
  for (int i = object->ChildCount(); i-- > 0;) {
    auto part = object->Child(i);
    if (!part->Active()) continue;
    if (auto popup = part->Get<TreePopup>()) popup->OnButtonClose();
    else part->SetActive(false);
    return;
  }
}
void PopupHost::OnUpdate() {
  if (std::ranges::none_of(object->Children(), &Object::Active)) SetVisible(false);
}

void ShowForm(const Object& stage, const Share::PetInfo& form) {
  Row look = DataListManager::inst.GetData("Pet", form.Type_id());
  auto write = [&](const char* name, const std::string& text) { stage.Find(name)->Get<Label>()->SetText(text); };
  write("name", form.Name());
  write("stage", Format("-{0}{1}-", form.Quality(), TEXT::LABEL("Stage")));
  write("speed", look ? Format("{0}+{1}%", TEXT::LABEL("PetExtraDamage"), look.GetInt("SPDRatio")) : "");
  stage.GetBelow<StarRow>()->Show(form.StarCount());
  stage.GetBelow<MountPreview>()->ShowMount(form.ID());
}
void ClearForm(const Object& stage) {
  if (auto figure = stage.GetBelow<MountPreview>()) figure->Clear();
}
