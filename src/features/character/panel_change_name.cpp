/*
 * Changes the player's name for diamonds: the panel takes a typed or random name, checks its width
 * and sends it, and OnChangeName handles the answer. OnConfirmClick puts up a wait that
 * OnChangeName releases, whatever the result. The name, the diamonds and the displays change only
 * after the result Done.
 */
#include "features/character/panel_change_name.h"

#include "actors/actor.h"
#include "base/format.h"
#include "base/number.h"
#include "base/random.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/character/panel_role_info.h"
#include "hud/panel_player_info_simple.h"
#include "net/messages/character.h"
#include "net/requests/character.h"
#include "player/actor_info.h"
#include "player/calc.h"
#include "player/player.h"
#include "scene/sound.h"
#include "ui/notices.h"
#include "ui/panel_resources.h"
#include "ui/ui.h"
#include "ui/wait.h"

COMPONENT(Panel_ChangeName)

void Panel_ChangeName::OnAwake() {
  UI::AddPanel(this);
  // The lists are filled by row position, so their order here must match the table: row 0 goes to
  // o_o_Names, row 1 to g_x_Names, and so on to row 4 for b_m_Names. Without the table they stay
  // empty.
  if (auto table = DataListManager::inst.GetDataList("String_UserName"))
    for (int row = 0; Words * words : {&o_o_Names, &g_x_Names, &g_m_Names, &b_x_Names, &b_m_Names})
      *words = Words(Split(table->GetByIndex(row++).Get("chs"), ","));
  mNameInput = Child<Input>("Input");
  Child<Label>("Label_Cost")->SetText(ToText(ConstConfig().GetInt("ChangeNameCost")));
  Clicks({{"close", &Panel_ChangeName::OnCancelClick},
          {"Confirm", &Panel_ChangeName::OnConfirmClick},
          {"ShaiZi", &Panel_ChangeName::OnRandomClick}});
}

std::string Panel_ChangeName::GetName(const Words& x_Names, const Words& m_Names, const Words& o_Names) {
  // An empty list adds nothing to the name, and no index is drawn for it.
  auto pick = [](const Words& words) { return words.empty() ? "" : words[RAND::Index(0, words.Count())]; };
  const std::string first = pick(x_Names), last = pick(m_Names);
  // The o word goes in the middle although it is drawn last: "A" from x, "B" from o and "C" from m
  // give "ABC".
  return first + pick(o_Names) + last;
}
void Panel_ChangeName::OnRandomClick() {
  Start(Do());
  const bool man = PLAYER::CurrentActorInfo()->sex == "M";
  // The m list is passed first, so its word opens the name and the x word ends it. The name is
  // there at once; it doesn't wait for the die.
  mNameInput->SetValue(man ? GetName(b_m_Names, b_x_Names, o_o_Names) : GetName(g_m_Names, g_x_Names, o_o_Names));
}
Routine Panel_ChangeName::Do() {
  // Four steps of 0.05 seconds make a roll of 0.2 seconds, which ends on the sprite it began with.
  for (auto* side : {"button_shaizi", "button_shaizi_indistinct2", "button_shaizi_indistinct3", "button_shaizi"}) {
    Child<Sprite>("Sprite_ShaiZi")->SetSpriteName(side);
    co_await Seconds(0.05);
  }
}

void Panel_ChangeName::OnConfirmClick() {
  constexpr int kWidest = 16;
  const std::string& name = mNameInput->Value();
  // The limit itself is allowed: a GetWordLen of 16 passes, 17 is refused and empties the input.
  // Nothing is sent and no wait is raised in that case.
  if (name.empty() || Calc::GetWordLen(name) > kWidest) {
    UI::FloatingMessage("NameLenLimit");
    return mNameInput->SetValue("");
  }
  NET::GAME_REQ::Request_ChangeName(name);
  UI::Wait();
}
void Panel_ChangeName::OnCancelClick() {
  mNameInput->SetValue("");
  SetVisible(false);
}

namespace Renaming {
// These numbers are compared with the result in the server's message, so they can't be renumbered
// here alone.
enum Result { NameTaken = -2, NoDiamonds = -1, Done = 1, BadName = 52, BadLength = 62 };
}

static std::string WhyNotThatName(int result) {
  switch (result) {
    case Renaming::NoDiamonds: return TEXT::LABEL("DiamondNotEnough");
    case Renaming::NameTaken: return TEXT::MESSAGE("BARRACK_CREATE_FAILED_EXISTNAME");
    case Renaming::BadName: return TEXT::MESSAGE("FamilyNameError");
    case Renaming::BadLength: return TEXT::MESSAGE("FamilyNameLenError");
    // A code without a text of its own is shown as a number, so the player can still report it.
    default: return Format(TEXT::MESSAGE("ErrorCode"), result);
  }
}

namespace NET::GAME_RES {

void OnChangeName(const PKS_ZC_CHANGE_NAME& m) {
  // Comes before the result is looked at, because a refusal has to end the wait and close the
  // panel too.
  UI::ReleaseWait();
  UI::HidePanel<Panel_ChangeName>();
  if (m.result != Renaming::Done) return UI::FloatingBox(WhyNotThatName(m.result));
  UI::FloatingMessage("ChangeOK");
  SOUND::PlaySound("Sound/system/quest_sucess");
  auto info = PLAYER::CurrentActorInfo();
  info->name = m.name;
  // The subtraction is done in 64 bits, so it can't wrap around before Saturate fits it to the
  // stored type. With 100 diamonds and a cost of 30, 70 remain.
  info->currencies.Set(CurrenciesType::Diamond,
                       Saturate(std::int64_t{PLAYER::HeldCoin(CurrenciesType::Diamond)} - m.costDiamond));
  // The displays may be absent, so each is tested and refreshed by itself, after the new name and
  // balance are stored.
  if (auto role = UI::GetPanelExist<Panel_RoleInfo>()) role->SetName();
  if (auto bar = UI::GetPanelExist<Panel_Resources>()) bar->Invalidate();
  if (auto hud = UI::Hud()) hud->UpdateName(m.name);
  if (auto player = PLAYER::CurrentActor()) player->UpdateGuage();
}

}  // namespace NET::GAME_RES
