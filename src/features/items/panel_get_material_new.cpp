#include "features/items/panel_get_material_new.h"

#include "config/data_list_manager.h"
#include "engine/core/describe.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/items/drop_info_new.h"
#include "features/items/ways_to_get.h"
#include "features/mounts/panel_mount_new.h"
#include "features/quests/panel_quest_detail.h"
#include "ui/list.h"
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
  FillList<ListItem_GetMaterial>(grid, static_cast<int>(ways.size()),
                                 [&](auto& row, int i) { row.Init(ways[i], this); });
}
void Panel_GetMaterialNew::Show() {
  if (prevPanel) prevPanel->SetVisible(true);
}

void UI::ShowWaysToGet(int itemType, std::string_view previousPanel) {
  auto ways = GetPanel<Panel_GetMaterialNew>();
  ways->prevPanel = FindPanel(previousPanel);
  ways->Init(Make<DropInfoNew>(DataListManager::inst.GetData("Card", itemType)));
  ways->SetVisible(true);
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
  goBtn->SetSpriteName(access->SpriteName());
  btnName->SetSpriteName(access->ButtonName());
}

static void HideWhenShown(std::string_view name) {
  auto panel = UI::FindPanel(name);
  if (panel && panel->IsVisible()) panel->OnButtonClose();
}

void ListItem_GetMaterial::GoClick() {
  auto access = accessInfo;  // the row may be filled anew meanwhile
  if (!access->Check()) return;
  myPanel->SetVisible(false);
  Ref<IPanel> back = myPanel->prevPanel;
  if (back) {
    for (auto name : {"Panel_Resources", "Panel_ShopSystem", "Panel_PackageNew"}) HideWhenShown(name);
    back->OnCloseEvent = nullptr;
    back->CloseAll();
  }
  access->Go();
  // The daily quests of the camp would lead back to the activities.
  constexpr int functions = 3, campQuests = 27;
  bool fromShop = back && back == UI::FindPanel("Panel_ShopSystem");
  bool toQuests = access->TargetPanel && access->TargetPanel.Get() == UI::GetPanelExist<Panel_QuestDetail>().Get();
  if ((access->TypeID() == functions && access->ActionID() == campQuests) || (fromShop && toQuests))
    PLAYER::isActivityCamp = false;
  auto target = access->TargetPanel;
  if (!target) return;
  if (target != back) target->OnCloseEvent = Bind(myPanel.Get(), &Panel_GetMaterialNew::Show);

  if (!back || back != UI::FindPanel("Panel_MountLevel")) return;
  for (auto name : {"Panel_ShopSystem", "Panel_ActivityEntry", "Panel_DungeonStage"})
    if (target == UI::FindPanel(name)) {
      target->SetDepth(15);
      UI::GetPanel<Panel_MountNew>()->ShowModel(false);
    }
}
