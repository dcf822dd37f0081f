/*
 * Lets the player combine an item and go down into the recipes of its materials, up to kDeepest
 * steps. Step and ItemID say what is shown; GoTo changes them and asks for a redraw, and
 * OnInvalidate draws everything from them and records the item in m_path. Taps on cells lead back
 * into GoTo, with the step that the cell was given. After a successful combination CombineSuccess
 * uses m_path to return to the step above, or closes the panel at the first.
 */
#include "features/equipment/panel_equip_combine.h"

#include "base/format.h"
#include "base/number.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/grid.h"
#include "features/dungeons/item_count.h"
#include "features/equipment/equip_icon.h"
#include "features/equipment/panel_equip_reinforce_left.h"
#include "features/equipment/reinforce_slots.h"
#include "net/requests/items.h"
#include "player/currencies.h"
#include "ui/notices.h"
#include "ui/text_format.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_EquipCombine)
COMPONENT(ListItem_EquipReInforceItem)

namespace {
Row RecipeOf(int id) { return DataListManager::inst.GetData("CardCombin", id); }
bool IsJewelRow(const Row& item) { return Share::CardInfo(item).IsJewel(); }
}  // namespace

void Panel_EquipCombine::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  Clicks({{"MaskCombine", &Panel_EquipCombine::OnButtonClose},
          {"CombineEnable", &Panel_EquipCombine::OnClickCombine},
          {"Btn", &Panel_EquipCombine::OnClickSimpleCombine}});
}
void Panel_EquipCombine::AfterClose() {
  // m_path[0] is 0 until an item has been drawn at step 1, so a panel that has shown nothing
  // doesn't touch the other one.
  if (UI::IsPanelVisible<Panel_EquipReInforceLeft>() && m_path[0] != 0)
    UI::GetPanel<Panel_EquipReInforceLeft>()->InitDetail();
}
void Panel_EquipCombine::GoTo(int step, int item) {
  Step = step;
  ItemID = item;
  Invalidate();
}

void Panel_EquipCombine::OnInvalidate() {
  const Row item = ItemRow(ItemID), recipe = RecipeOf(ItemID);
  // An unknown item leaves the panel and m_path as they were.
  if (!item) return UI::FloatingBox("Already in last phase");
  // Keeps the index into m_path valid. Materials on step 3 carry step 4, so opening one of them is
  // clamped to 3 and replaces the last entry of the path.
  Step = std::clamp(Step, 1, kDeepest);
  m_path[static_cast<std::size_t>(Step - 1)] = ItemID;
  Child("Badge")->SetActive(IsJewelRow(item));
  Child("Normal")->SetActive(!IsJewelRow(item));
  if (IsJewelRow(item)) return ShowJewel(recipe);

  mLabels["CurMatName"]->SetText(item.Get("ItemName"));
  ShowPath();
  Child("Normal/Combine")->SetActive(bool(recipe));
  // ShowMaterials draws the cells and also tells whether they suffice, which decides the price and
  // the button.
  if (recipe) ShowCost(recipe, ShowMaterials(recipe));
  else UI::FloatingBox("Can't find material in xml");
}
void Panel_EquipCombine::ShowPath() {
  for (int step = 1; step <= kDeepest; ++step) {
    auto cell = Child<ListItem_EquipReInforceItem>("Normal/MatList/Mat" + ToText(step));
    cell->object->SetActive(step <= Step);
    // Deeper entries of m_path may be left from an earlier way down, so they are hidden and not
    // read.
    if (step > Step) continue;
    cell->Show(step, m_path[static_cast<std::size_t>(step - 1)]);
    cell->object->Find("Sprite_Direct")->SetActive(step == Step);
  }
}
bool Panel_EquipCombine::ShowMaterials(const Row& recipe) {
  Child<ListItem_EquipReInforceItem>("Normal/Combine/Above")->Show(Step, ItemID);
  auto cells = Child("Normal/Combine/Bottom");
  bool enough = true;
  for (Object* cell : cells->Children()) {
    const int number = cell->Index() + 1;
    cell->SetActive(number <= recipe.GetInt("item_cnt"));
    if (cell->Active())
      enough &= cell->Get<ListItem_EquipReInforceItem>()->Show(Step + 1, recipe.GetInt("item" + ToText(number)),
                                                               recipe.GetInt("count" + ToText(number)));
  }
  cells->Get<Grid>()->Reposition();
  return enough;
}

// Materials that are missing may be combined on the way, for their own prices.
void Panel_EquipCombine::ShowCost(const Row& recipe, bool MaterialEnough) {
  int allTheWay = 0;
  // CheckItemCombin runs only when materials are missing, and it must run before allTheWay is
  // compared, since it fills it in. If it succeeds with 300, the cost is 300 instead of the
  // recipe's own price, and a player with 250 gold gets the red label and no usable button.
  const bool inSteps = !MaterialEnough && PLAYER::CheckItemCombin(allTheWay, ItemID) && allTheWay != 0;
  const int cost = inSteps ? allTheWay : recipe.GetInt("price");
  const bool paid = PLAYER::HeldCoin(CurrenciesType::GOLD) >= cost;
  mLabels["Cost"]->SetText(TEXT::LABEL(paid ? "CombineCost" : "NeedCost"));
  mLabels["CostVal"]->SetText(ToText(cost));
  for (auto* key : {"Cost", "CostVal"}) mLabels[key]->SetColour(paid ? COLOR::CostYellowColor : COLOR::LightRedColor);
  if (!paid || !(MaterialEnough || inSteps)) ShowButton(CombineMode::None);
  else ShowButton(inSteps ? CombineMode::SimpleCombine : CombineMode::Combine);
}
void Panel_EquipCombine::ShowButton(CombineMode mode) {
  // The mode changes only the text and whether the button can be used; a tap on it requests one
  // combination either way.
  mLabels["Combine"]->SetText(TEXT::LABEL(mode == CombineMode::SimpleCombine ? "CombineAllTheWay" : "CombineOnce"));
  UI::SetUsable(mSprites["CombineEnable"], mode != CombineMode::None);
}

void Panel_EquipCombine::ShowJewel(const Row& recipe) {
  const int held = PLAYER::GetItemNum(recipe.GetInt("item1")), needed = recipe.GetInt("count1");
  // Whole combinations only: 10 held and 3 needed give 3. The test keeps a count of 0 from being a
  // divisor. OnClickSimpleCombine later requests this number.
  mCanCombineNum = needed > 0 ? held / needed : 0;
  UI::SetUsable(mSprites["Btn"], mCanCombineNum > 0);
  const Share::CardInfo source(ItemRow(recipe.GetInt("item1")));
  EquipLook::ShowFramed(mSprites["BadgeSrc"], mSprites["BadgeBGSrc"], source);
  EquipLook::ShowFramed(mSprites["BadgeDst"], mSprites["BadgeBGDst"], Share::CardInfo(ItemRow(ItemID)));
  mLabels["BadgeNum"]->SetText(UI::HeldOfNeeded(held, needed));
  mLabels["Des"]->SetText(source.Describe());
}

void Panel_EquipCombine::Combine(int count) {
  PLAYER::curCard = nullptr;  // no item of the bag waits for this answer
  NET::GAME_REQ::Request_ItemCombine(ItemID, count);
}
void Panel_EquipCombine::CombineSuccess() {
  After(0.1, Bind(this, [this] {
          // Going back from step 3 reads m_path[1], the item of step 2. Its redraw counts the
          // materials again, with the new item among them.
          if (Step > 1) GoTo(Step - 1, m_path[static_cast<std::size_t>(Step - 2)]);
          else SetVisible(false);
        }));
}

// --- a cell

void ListItem_EquipReInforceItem::Created() { Clicks({{"ItemBG", &ListItem_EquipReInforceItem::OnClickItem}}); }
// The step is kept for a later tap: cells of the path carry their own, the made item the current
// one, and materials the next.
bool ListItem_EquipReInforceItem::Show(int step, int item, int needCnt) {
  Step = step;
  ItemID = item;
  EquipLook::ShowFramed(Child<Sprite>("Sprite_Item"), Child<Sprite>("Sprite_EdgeBG"), Share::CardInfo(ItemRow(item)));
  const int held = PLAYER::HeldCount(item);
  auto count = Child<Label>("Label_ItemNum");
  // Without a need the label stays empty, and the cell counts as satisfied because held >= 0.
  count->SetText(needCnt > 0 ? Format("{0}/{1}", held, needCnt) : "");
  count->SetColour(held >= needCnt ? COLOR::LightGreenColor : COLOR::BeigeDarkColor);
  return held >= needCnt;
}
void ListItem_EquipReInforceItem::OnClickItem() {
  // Jewels don't open from a cell. Other items open their recipe, and those without one show where
  // they come from.
  if (IsJewelRow(ItemRow(ItemID))) return;
  if (RecipeOf(ItemID)) object->GetAbove<Panel_EquipCombine>()->GoTo(Step, ItemID);
  else ShowWhereToGet(ItemID);
}
