/*
 * Fills two groups of three rows with fighters' names and damage. Both groups share one routine,
 * which finds its labels and sprites by names put together from group and row. They are collected
 * in OnAwake, so that must have run before UpdateInfo.
 */
#include "features/family/dungeon/panel_family_dungeon_list.h"

#include "base/number.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/camps/camp_id.h"
#include "ui/text_format.h"
#include "ui/ui.h"

COMPONENT(Panel_FamilyDungeonList)

void Panel_FamilyDungeonList::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
}

void Panel_FamilyDungeonList::UpdateInfo(int campId, const Places& rankListHis, const Places& rankList, int curCount,
                                         std::uint64_t myDamage) {
  SetDamage('1', rankListHis, campId);
  SetDamage('2', rankList, campId);
  mLabels["CurCount"]->SetText(ToText(curCount));
  mLabels["MyDamage"]->SetText(std::to_string(myDamage));
}

// A family is of one camp.
void Panel_FamilyDungeonList::SetDamage(char group, const Places& places, int campId) {
  for (int i = 0; i < 3; ++i) {
    // Group '2' with i = 0 gives "20", and from it "Camp20" and "Damage20".
    const std::string row = group + ToText(i);
    // A place nobody holds hides its whole row through the label's parent.
    mLabels[row]->object->Parent()->SetActive(i < places.Count());
    if (i >= places.Count()) continue;
    mSprites["Camp" + row]->SetSpriteName(CampId::IsCamp(campId) ? "camp" + ToText(campId) : "");
    mLabels[row]->SetText(places[i].Name);
    mLabels["Damage" + row]->SetText(UI::CoinFormat(places[i].Damage));
  }
}
