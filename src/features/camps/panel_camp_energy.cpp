/*
 * Shows one totem of the player's camp at a time and charges it with materials. tabIndex chooses
 * the totem, and the drawing and charging methods reach it through Totem(). Choosing a tab changes
 * the index and draws again. A charge goes out through the totem, and its answer comes back to
 * OnEnergy, which plays the effect and has the panel redrawn from the totem.
 */
#include "features/camps/panel_camp_energy.h"

#include "base/format.h"
#include "base/number.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/camps/camp_id.h"
#include "features/camps/camp_manager.h"
#include "features/camps/panel_camp.h"
#include "features/items/list_item_item_new.h"
#include "features/items/ways_to_get.h"
#include "net/messages/camps.h"
#include "notify/red_event_manager.h"
#include "player/card_info.h"
#include "player/function_router.h"
#include "player/job_conditions.h"
#include "scene/sound.h"
#include "ui/list.h"
#include "ui/notices.h"
#include "ui/small_panels.h"
#include "ui/tab_bar.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_CampEnergy)

static const PLAYER::FunctionScreen kEnergyScreen("Panel_CampEnergy", &Panel_CampEnergy::Init);
static const GuideKeys kEnergyKeys(Panel_CampEnergy::GuideDoneList, "campenergy_click");
static const GuideKeys kTotemKeys(ListItem_CampTotem::GuideDoneList, "camptotem_click");

static constexpr int kEnergyLines = 4, kEnergyBars = 4;

void Panel_CampEnergy::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  Child<TabBar>("TabGroup")->chosen = Bind(this, &Panel_CampEnergy::OnTab);
  Clicks({{"Close", &Panel_CampEnergy::OnButtonClose},
          {"Sprite_Energy", &Panel_CampEnergy::OnClickEnergy},
          {"Sprite_Info", &Panel_CampEnergy::OnInfoClick}});
  // The number of the bar is captured by value, so each handler keeps its own, from 1 to 4.
  for (int bar = 1; bar <= kEnergyBars; ++bar)
    Listen(mSprites["Energy" + ToText(bar)]).click = Bind(this, [this, bar] { OnClickEnergyItem(bar); });
}

// Looked up anew on each call, so a change of camp leaves no old totem behind. It needs a current
// camp and a tabIndex within its totemList.
CampTotem& Panel_CampEnergy::Totem() const { return *CampManager::CurCamp()->totemList[tabIndex]; }

void Panel_CampEnergy::OnOpen() {
  const auto camp = CampManager::CurCamp();
  mSprites["Totem"]->SetSpriteName(camp->ID == CampId::Freedom ? "totem_guard" : "totem_star");
  // totemIdx counts from 1 and the children of the tab group from 0. A tab may hold several
  // labels, and they all get the name.
  for (auto& totem : camp->totemList)
    for (auto& caption : Child("TabGroup")->Child(totem->totemIdx - 1)->AllBelow<Label>(true))
      caption->SetText(totem->Name);
  // Init merely stores the index; here the tab bar is brought into line with it.
  Child<TabBar>("TabGroup")->Choose(tabIndex);
  RedEventManager::Raise(RedEvent::Charge);
}

void Panel_CampEnergy::OnTab(int index) {
  tabIndex = index;
  OnInvalidate();
}

void Panel_CampEnergy::SetRed(int index, bool enable) {
  mSprites["TabRedDot" + ToText(index)]->object->SetActive(enable);
}

// --- drawing

void Panel_CampEnergy::OnInvalidate() {
  const CampTotem& totem = Totem();
  mSprites["Icon"]->SetSpriteName(totem.IconName);
  mLabels["Name"]->SetText(totem.Name);
  mLabels["EnergyCnt"]->SetText(Format(TEXT::LABEL("FillingCount"), totem.EnergyCnt));
  mLabels["Info"]->SetText(totem.EnergyOver() ? "" : Format(TEXT::LABEL("FillingTips"), totem.RestEnergyCnt()));
  ShowProperties();
  ShowBars();
  FillList<ListItem_ItemNew>(Child("MaterialGrid"), totem.NeedMaterial.Count(), [&](auto& cell, int i) {
    auto& material = totem.NeedMaterial[i];
    cell.Init(material.card, false, true, true);
    cell.SetCount(material.held, material.needed);
  });
  // With material lacking the button can still be usable, because a click then shows the ways to
  // get it. A full totem shuts it in either case.
  UI::SetUsable(mSprites["Energy"],
                !totem.EnergyOver() && (PLAYER::IsGetMaterialEnable() || totem.CheckNeedMaterial()));
}

void Panel_CampEnergy::ShowProperties() {
  const CampTotem& totem = Totem();
  auto show = [&](const std::string& key, const OrderedMap<std::string, int>& properties, const char* form) {
    for (int i = 0; i < kEnergyLines; ++i) {
      auto& line = mLabels[key + ToText(i + 1)];
      line->object->SetActive(i < properties.Count());
      if (i < properties.Count()) line->SetText(Format(form, properties.EntryAt(i).key, properties.EntryAt(i).value));
    }
  };
  show("Prop", totem.PropDic, "[e7d9c7]{0} : [-][ffc20e]{1}[-]");
  show("TProp", totem.PropAddiDic, "[76624c]{0} : [-][1d953f]+{1}[-]");
  mLabels["Msg"]->object->SetActive(!totem.EnergyOver());
  mSprites["Over"]->object->SetActive(totem.EnergyOver());
}

void Panel_CampEnergy::ShowBars() {
  const auto& bars = Totem().expCnt;
  const int full = CampManager::EXPMaxCnt();
  for (int i = 0; i < kEnergyBars; ++i) {
    const std::string bar = "Energy" + ToText(i + 1);
    // expCnt has one entry for each opened bar; the bars after those show their lock.
    const bool begun = i < bars.Count();
    mSprites[bar + "Lock"]->object->SetActive(!begun);
    // The cast keeps the fraction: 50 of 200 fills 0.25, where whole numbers would give 0. A
    // maximum of 0 leaves the bar empty instead of dividing by it.
    mSprites[bar + "Fg"]->SetFillAmount(begun && full > 0 ? static_cast<float>(bars[i]) / full : 0);
    mLabels[bar + "Cnt"]->object->SetActive(begun);
    if (begun) mLabels[bar + "Cnt"]->SetText(full > 0 && bars[i] == full ? TEXT::LABEL("MaxText") : ToText(bars[i]));
  }
}

void Panel_CampEnergy::OnClickEnergyItem(int bar) {
  // Bars count from 1, so with two entries in expCnt, bars 3 and 4 are still locked and give the
  // message.
  if (bar > Totem().expCnt.Count()) UI::FloatingMessage("TotemOpenTip");
}

// --- charging

void Panel_CampEnergy::OnClickEnergy() {
  // The first lacking material ends the click here: nothing is charged, and the guide's step stays
  // open.
  if (auto lacking = Totem().FirstLacking()) return UI::ShowWaysToGet(lacking->card->dropInfo(), this);
  Totem().Charge(Bind(this, &Panel_CampEnergy::OnEnergy));
  // The guide's step is done when the charge is requested, without waiting for the answer.
  GuideDoneList.Done();
}

void Panel_CampEnergy::OnEnergy(const PKS_ZC_TOTEM_CHARGED& m) {
  // FullEnergy has to divide evenly among the bars, or the highest values of Num would point to a
  // fifth. If it were 100, each bar would hold 25, and a Num of 30 would light up bar 30 / 25 + 1
  // = 2.
  constexpr int PerBar = CampTotem::FullEnergy / kEnergyBars;
  SOUND::PlaySound(SOUND_PATH::GetReward);
  // A Num outside the range has no bar, so the effect is left out; the sound and the redraw still
  // come.
  if (m.Num >= 0 && m.Num < CampTotem::FullEnergy)
    if (auto effect = OBJ::CreateObject("Effect/UI/effect/UI_effect/jinengshengji",
                                        mSprites["Energy" + ToText(m.Num / PerBar + 1)]->object, true))
      engine::Destroy(effect, 1);
  Invalidate();
}

void Panel_CampEnergy::OnInfoClick() {
  UI::SetVisiblePanel<Panel_Instruction>(true)->Init(TEXT::LABEL(5223), TEXT::LABEL(5224));
}
