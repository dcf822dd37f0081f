/*
 * Shows how far all mounts are strengthened and asks the server to raise their common level or
 * stars. The numbers come from static members of PetInfo, so they are the same for each mount;
 * petInfo adds only the model, the name and its own immunity time. A change of tab or of the
 * currencies invalidates the panel, and OnInvalidate then draws the common part, the labels of the
 * chosen tab and last the two columns. The button follows the same tab, checks the conditions
 * locally and sends a request; nothing here changes the level or the stars itself.
 */
#include "features/mounts/panel_mount_level.h"

#include "base/format.h"
#include "base/number.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/slider.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/items/panel_item_simple_detail.h"
#include "features/items/ways_to_get.h"
#include "features/mounts/mount_activity.h"
#include "features/mounts/mount_preview.h"
#include "features/mounts/panel_mount_new.h"
#include "features/mounts/pet_info.h"
#include "features/pet_tree/need_material.h"
#include "features/pets/pet_list.h"
#include "net/requests/mounts.h"
#include "player/card_info.h"
#include "player/coin.h"
#include "player/currencies.h"
#include "player/function_router.h"
#include "player/inventory.h"
#include "scene/sound.h"
#include "ui/item_cell.h"
#include "ui/list.h"
#include "ui/notices.h"
#include "ui/small_parts.h"
#include "ui/tab_bar.h"
#include "ui/text_format.h"
#include "ui/ui.h"

COMPONENT(Panel_MountLevel)

using Share::PetInfo;

namespace {

// The row is keyed by the star to be reached, not by the present one. Price, materials and the
// checks in RaiseStar all read it, so what is shown and what is checked agree.
Row NextStarRow() { return DataListManager::inst.GetData("PetMountImmune", PetInfo::ImmuneNextLevel()); }
std::array<NeedMaterial, 2> NextStarMaterials() {
  // Num1 belongs to ItemID1 and Num2 to ItemID2; a star has exactly these two material slots.
  Row row = NextStarRow();
  return {NeedMaterial(row.GetInt("Num1"), PLAYER::GetMaterial(row.GetInt("ItemID1"))),
          NeedMaterial(row.GetInt("Num2"), PLAYER::GetMaterial(row.GetInt("ItemID2")))};
}

}  // namespace

void Panel_MountLevel::OnAwake() {
  UI::AddPanel(this);
  showsMoney = true;
  mLabels = UI::GetUIElement<Label>(object);
  m_tabs = Child<TabBar>("tabGroup");
  m_tabs->chosen = Bind(this, [this](int) { Invalidate(); });
  Clicks({{"Exit", &Panel_MountLevel::OnButtonClose}, {"Btn", &Panel_MountLevel::OnBtnClick}});
}

void Panel_MountLevel::OnOpen() {
  if (auto gallery = UI::GetPanelExist<Panel_MountNew>()) gallery->ShowModel(true);
  PLAYER::RefreshCurrenciesTask += Bind(this, &Panel_MountLevel::Invalidate);
  m_tabs->Choose(0);
}

void Panel_MountLevel::OnClose() {
  // This has to name the same object and method as the += in OnOpen, or changes of the currencies
  // would go on invalidating a closed panel.
  PLAYER::RefreshCurrenciesTask -= Bind(this, &Panel_MountLevel::Invalidate);
  Child<MountPreview>("MainModel")->Clear();
}
void Panel_MountLevel::AfterClose() {
  if (!UI::IsPanelVisible<Panel_MountNew>()) return;
  auto gallery = UI::GetPanel<Panel_MountNew>();
  gallery->ShowModel(true);
  // The gallery shows the immunity time that the stars add, so its text may be out of date after a
  // star was raised here.
  gallery->Invalidate();
}

Callback<void()> Panel_MountLevel::PageNow() { return m_tabs->ChooseAgain(); }
bool Panel_MountLevel::OnStars() const {
  // The values follow the order of the tabs in the bar: index 0 is the level and index 1 the
  // stars. Drawing and button both depend on it, so tabs that change places need a change here
  // too.
  enum { LevelTab, StarTab };
  return m_tabs->Index() == StarTab;
}

void Panel_MountLevel::OnInvalidate() {
  // petInfo is set from outside before the panel is shown; without it nothing is drawn and the old
  // contents stay.
  if (!petInfo) return;
  Child<MountPreview>("MainModel")->ShowRider(petInfo->ID());
  mLabels["MountName"]->SetText(petInfo->Name());
  mLabels["MountName"]->SetColour(petInfo->QualityColor());
  mLabels["MountLevel"]->SetText(TEXT::LABEL("MountLevel") + ToText(PetInfo::propLevel));
  mLabels["MountImmune"]->SetText(TEXT::LABEL("MountStar") + ToText(PetInfo::immuneLevel));
  RefreshRedDot();

  Child("Exp")->SetActive(!OnStars());
  Child("Price")->SetActive(OnStars());
  if (OnStars()) ShowStarTab();
  else ShowLevelTab();
  ShowColumns();
}

void Panel_MountLevel::RefreshRedDot() {
  Child("tabGroup/Tab1/Sprite_Tab1Event")->SetActive(PLAYER::MountCondition1());
  Child("tabGroup/Tab2/Sprite_Tab2Event")->SetActive(PLAYER::MountCondition2());
}

// The present values, and beside them those of the next step, or why there is none.
void Panel_MountLevel::ShowColumns() {
  const PropList now = PetInfo::GetBaseProp(PetInfo::propLevel);
  // A star changes only the percentage, so the star tab repeats the present attributes on the
  // right and varies the ratio. On the level tab it is the other way round: the attributes of the
  // next level with the ratio of today.
  const PropList next = OnStars() ? now : PetInfo::GetBaseProp(PetInfo::propLevel + 1);
  for (int i = 0; i < 3; ++i) {
    // Both texts start empty, so a line without an attribute is blanked and keeps nothing from the
    // tab shown before. With two attributes, the third line is cleared.
    std::string left, right;
    if (i < now.Count()) {
      auto& prop = now.EntryAt(i).value;
      left = Format("[927161]{0}:[-] [705142]{1}+{2}%[-]", prop.CName, prop.Num, PetInfo::PropRatio1());
    }
    if (i < next.Count()) {
      auto& prop = next.EntryAt(i).value;
      right = OnStars() ? Format("[927161]{0}:[-] [705142]{1}[-][4DA34A]+{2}%[-]", prop.CName, prop.Num,
                                 PetInfo::PropRatioNext2())
                        : Format("[927161]{0}:[-] [4DA34A]{1}[-][705142]+{2}%[-]", prop.CName, prop.Num,
                                 PetInfo::PropRatio1());
    }
    // The first digit is the column and the second the line: for i = 0 these are "Prop11" on the
    // left and "Prop21" on the right.
    mLabels["Prop1" + ToText(i + 1)]->SetText(left);
    mLabels["Prop2" + ToText(i + 1)]->SetText(right);
  }

  const char* tip = nullptr;
  // A tip does two things: it fills the tip line and hides the column of the next step. On the
  // level tab an empty list means that there is no further level, and this is tested before the
  // stars that the next level asks for.
  if (OnStars() ? PetInfo::IsOver() : next.Empty()) tip = OnStars() ? "MountLevelTip3" : "MountLevelTip2";
  else if (PetInfo::immuneLevel < PetInfo::ImmuneLevelLimit()) tip = "MountLevelTip1";
  Child("level2")->SetActive(!tip);
  mLabels["Tip"]->SetText(tip ? TEXT::LABEL(tip) : "");
}

void Panel_MountLevel::ShowLevelTab() {
  mLabels["Btn"]->SetText(TEXT::LABEL("MountUpgrade"));
  mLabels["Desc"]->SetText(TEXT::LABEL("MountLevelTitle1"));
  mLabels["Level1"]->SetText(TEXT::LABEL("MountLevel") + ToText(PetInfo::propLevel));
  mLabels["Level2"]->SetText(TEXT::LABEL("MountLevel") + PetInfo::NextPropLevel());
  // Both tabs write to the same set of labels, and these three are filled only by ShowStarTab, so
  // its texts have to be wiped here.
  for (auto key : {"Text", "Immune1", "Immune2"}) mLabels[key]->SetText("");

  mLabels["LevelCur"]->SetText("Lv." + ToText(PetInfo::propLevel));
  // NextPropLevel() may be a word instead of a number at the highest level, and "Lv." must not
  // stand before that.
  mLabels["LevelNext"]->SetText((PetInfo::HasNextLevel() ? "Lv." : "") + PetInfo::NextPropLevel());
  Child<Slider>("Exp/Slider")->SetValue(PetInfo::EXPProcess());
  // exp counts over all levels, so the start of this level is taken off both numbers. With exp
  // 1300, a level that begins at 1000 and the next at 1500, the text is "300/500".
  Child<Label>("Exp/Slider/text")
      ->SetText(Format("{0}/{1}", PetInfo::exp - PetInfo::Exp(), PetInfo::EXPNext() - PetInfo::Exp()));

  List<Cost> costs;
  // Only the held count is shown, as in "x5", with no needed count beside it as on the star tab.
  for (auto& item : PLAYER::GetMountLvMaterial()) costs.push_back({item, "x" + ToText(item->CurrentCount())});
  ShowCosts(costs);
}

void Panel_MountLevel::ShowStarTab() {
  mLabels["Btn"]->SetText(TEXT::LABEL("MountUpgradeStar"));
  mLabels["Desc"]->SetText(TEXT::LABEL("MountLevelTitle2"));
  mLabels["Level1"]->SetText(TEXT::LABEL("MountStar") + ToText(PetInfo::immuneLevel));
  mLabels["Level2"]->SetText(TEXT::LABEL("MountStar") + ToText(PetInfo::ImmuneNextLevel()));
  mLabels["Text"]->SetText(TEXT::LABEL("MountImmuneDesc"));
  const std::string own = "[FA4122]" + TEXT::LABEL("MountImmune") + " " + ToText(petInfo->ImmuneTime()),
                    unit = TEXT::LABEL("Second");
  mLabels["Immune1"]->SetText(own + "+" + ToText(PetInfo::ImmuneTimeExt()) + unit + "[-]");
  // The red colour opened in own is closed before the green one begins, so only the time added by
  // the next star is green.
  mLabels["Immune2"]->SetText(own + "[-][4DA34A]+" + ToText(PetInfo::ImmuneNextTimeExt()) + unit + "[-]");

  Child<PriceTag>("Price")->Show(CurrenciesType::GOLD, NextStarRow().GetInt("Cost"));
  List<Cost> costs;
  for (auto& need : NextStarMaterials())
    costs.push_back({need.Material, UI::HeldOfNeeded(need.CurrentCount(), need.NeedCount)});
  ShowCosts(costs);
}

void Panel_MountLevel::ShowCosts(const List<Cost>& costs) {
  UI::FillRows(Child("Item/Grid"), "UI/ListItem/", "MountMaterial", costs.Count(), [&](Object& cell, int i) {
    auto& item = costs[i].item;
    auto name = cell.Find("name")->Get<Label>();
    name->SetText(item->CNName());
    name->SetColour(COLOR_CARD::GetQualityColor(item->Quality(), false, false));
    auto slot = cell.GetBelow<ItemCell>();
    ItemLook look = LookOf(*item);
    look.count = costs[i].count;
    slot->Show(look);
    // item is captured by value although it is a reference here: the click comes long after the
    // caller's list of costs is gone, and the copied pointer keeps the card alive until then.
    slot->click = Bind(this, [this, item] { MaterialClick(item); });
  });
}

void Panel_MountLevel::MaterialClick(Shared<Share::CardInfo> item) {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  auto tooltip = UI::GetPanel<Panel_ItemSimpleDetail>();
  tooltip->Init(std::move(item), Panel_ItemSimpleDetail::Mode::Center, true, this);
  tooltip->SetVisible(true);
}

void Panel_MountLevel::OnBtnClick() {
  if (OnStars()) RaiseStar();
  else RaiseLevel();
}

void Panel_MountLevel::RaiseLevel() {
  // The tests run from the lasting obstacle to the passing one: missing stars, then no further
  // level, then missing materials. The first that applies gives the only message, and no request
  // is sent.
  if (PetInfo::immuneLevel < PetInfo::ImmuneLevelLimit()) return UI::FloatingMessage("MountLevelLimit");
  if (!PetInfo::HasNextLevel()) return UI::FloatingBox(TEXT::LABEL("MountLevelTip2"));
  if (!PLAYER::MountCondition1()) return UI::FloatingMessage("MountLevelMat");
  NET::GAME_REQ::Request_MountStrengthenLevel();
}

void Panel_MountLevel::RaiseStar() {
  if (PLAYER::HeldCoin(CurrenciesType::GOLD) < NextStarRow().GetInt("Cost")) {
    PLAYER::ShowGoldBuy();
    return;
  }
  // The loop stops at the first material that falls short and shows where to get that one; the
  // second is reported only once the first suffices.
  for (auto& need : NextStarMaterials())
    if (!need.IsHave()) return UI::ShowWaysToGet(need.Material->dropInfo(), this);
  // A next star equal to the present one is the sign that there are no more to gain.
  if (PetInfo::immuneLevel == PetInfo::ImmuneNextLevel()) return UI::FloatingBox(TEXT::LABEL("MountLevelTip3"));
  NET::GAME_REQ::Request_MountStrengthenStar();
}

void Panel_MountLevel::playEff() {
  // The effect hangs below "level1", and Destroy is called only when the object could be created.
  if (auto effect = OBJ::CreateObject("Effect/UI/effect/UI_effect/mount_levelup_Bomb", Child("level1"), true))
    engine::Destroy(effect, 1);
}
