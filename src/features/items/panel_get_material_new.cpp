/*
 * Lists the ways to get an item and takes the player to the chosen one. UI::ShowWaysToGet stores
 * the ways and the screen to return to before it makes this one visible, because OnOpen fills the
 * rows from them. A row's button hides this screen, has the earlier screen step aside and goes to
 * the target, whose close callback then brings the earlier screen back.
 */
#include "features/items/panel_get_material_new.h"

#include "config/rows.h"
#include "engine/core/describe.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/family/reward_lists.h"
#include "features/items/drop_info_new.h"
#include "features/items/ways_to_get.h"
#include "features/mounts/panel_mount_new.h"
#include "ui/list.h"
#include "ui/rewards.h"
#include "ui/ui.h"

COMPONENT(Panel_GetMaterialNew)
COMPONENT(ListItem_GetMaterial)

void Panel_GetMaterialNew::OnAwake() {
  UI::AddPanel(this);
  grid = Child<Grid>("ScrollView/grid");
  Clicks({{"Mask", &Panel_GetMaterialNew::OnMaskClick}});
}
void Panel_GetMaterialNew::OnOpen() {
  if (!dropInfo) return;
  auto& ways = dropInfo->DropActionList;
  Child("sketch")->SetActive(ways.Count() < 2);  // else rows take its place
  // The first way names the item for the whole screen; with no ways the id falls to 0.
  const int thing = ways.Count() ? ways[0]->ItemID() : 0;
  FillRewards(Child("Thing"), {{thing, 0}});
  Child<Label>("Label_Thing")->SetText(NameOfReward(thing, true));
  FillList<ListItem_GetMaterial>(grid, static_cast<int>(ways.size()),
                                 [&](auto& row, int i) { row.Init(ways[i], this); });
}

void UI::ShowWaysToGet(int itemType, std::string_view previousPanel) {
  ShowWaysToGet(Make<DropInfoNew>(ItemRow(itemType)), FindPanel(previousPanel));
}
void UI::ShowWaysToGet(Shared<DropInfoNew> ways, Ptr<IPanel> previousPanel) {
  auto screen = GetPanel<Panel_GetMaterialNew>();
  screen->prevPanel = previousPanel;
  screen->Init(std::move(ways));
  screen->SetVisible(true);
}

void ListItem_GetMaterial::Created() {
  desc = Child<Label>("Label_Text");
  goBtn = Child<Sprite>("Sprite_Button");
  btnName = Child<Sprite>("Sprite_Button/Sprite_BtnTxt");
  Clicks({{"Button", &ListItem_GetMaterial::GoClick}});
}
void ListItem_GetMaterial::Init(Shared<IAccessNew> access, Ptr<Panel_GetMaterialNew> panel) {
  accessInfo = access;
  myPanel = panel;
  desc->SetText(access->DropText());
  Child<Sprite>("picture")->SetSpriteName(access->Picture());
  goBtn->SetSpriteName(access->SpriteName());
  btnName->SetSpriteName(access->ButtonName());
}

void ListItem_GetMaterial::GoClick() {
  auto access = accessInfo;  // the row may be filled anew meanwhile
  // A refused check returns before anything is hidden, so the list stays open for another choice.
  if (!access->Check()) return;
  myPanel->SetVisible(false);
  Ref<IPanel> from = myPanel->prevPanel;
  Callback<void()> back;
  if (from) {
    back = from->StepAside();
    for (auto below : {"Panel_ShopSystem", "Panel_PackageNew"})
      if (auto panel = UI::FindPanel(below); panel && panel->IsVisible()) panel->CloseAll();
  }
  access->Go();
  auto target = access->TargetPanel;
  if (!target) return;
  // target is not null here, so being equal to from means that from was set and back holds its
  // callback.
  if (target == from) return back();  // only its page has changed, so its way back stays
  target->OnCloseEvent = back;

  // Coming from Panel_MountLevel, the model in Panel_MountNew is hidden if the way leads to one of
  // the three panels below.
  if (!from || from != UI::FindPanel("Panel_MountLevel")) return;
  for (auto name : {"Panel_ShopSystem", "Panel_ActivityEntry", "Panel_DungeonStage"})
    if (target == UI::FindPanel(name)) UI::GetPanel<Panel_MountNew>()->ShowModel(false);
}
