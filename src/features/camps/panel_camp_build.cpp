/*
 * Offers the camp's building quest and leads the player to where it is done; a second panel shows
 * the experience earned for it. Opening the first panel sets its entry button from QuestManager
 * and CampManager. A click on the button sends the request, and OnUpdate announces the quest once
 * it has arrived. The second panel gets its lines and total from the reward message through Init,
 * while OnOpen adds the totem and the sounds.
 */
#include "features/camps/panel_camp_build.h"

#include "base/number.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "config/world_types.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/camps/camp_manager.h"
#include "features/quests/battle_assist_manager.h"
#include "features/quests/quest_manager.h"
#include "net/messages/camps.h"
#include "net/requests/world.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "scene/sound.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_CampBuild)
COMPONENT(Panel_CampBuildRes)

static void ShowOwnTotem(Sprite& totem) {
  totem.SetSpriteName(PLAYER::campType == Util::CampType::Royal ? "totem_star" : "totem_guard");
}

void Panel_CampBuild::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Close", &Panel_CampBuild::OnButtonClose},
          {"Sprite_Entry", &Panel_CampBuild::OnClickEntry},
          {"Map", &Panel_CampBuild::OnClickMap}});
}

void Panel_CampBuild::OnOpen() {
  const auto labels = UI::GetUIElement<Label>(object);
  // The name of a label is also the end of its text key: "Title" shows the text "CampBuildTitle".
  for (const std::string key : {"Title", "Detail", "TimeDetail", "NoteDetail"})
    labels[key]->SetText(TEXT::LABEL("CampBuild" + key));
  ShowOwnTotem(*Child<Sprite>("Sprite_Totem"));
  // A request left from an earlier showing is forgotten, so a quest already there on opening is
  // not announced as new.
  m_asked = false;
  InPVPZone = MapManager::zoneID == DEF_PVP::ZONE1;
  if (QuestManager::campBuildQuest) ShowEntry("任务已领取", true, true);
  else if (CampManager::CanReceiveBuildMession()) ShowEntry(TEXT::LABEL("CampBuildTake"), true, false);
  else ShowEntry(TEXT::LABEL("CampBuildNotOpen"), false, true);
}

// Usable and grey are set apart because a quest already taken leaves the button usable but grey.
void Panel_CampBuild::ShowEntry(std::string_view caption, bool usable, bool grey) {
  UI::SetUsable(Child("Sprite_Entry"), usable);
  UI::SetGrey(Child("Sprite_Entry"), grey);
  Child<Label>("Sprite_Entry/Label_Entry")->SetText(caption);
}

void Panel_CampBuild::OnClickEntry() {
  if (!CampManager::ReceiveCampBuildQuest()) return;
  // The caption changes as soon as the request is accepted; the message waits in m_asked until the
  // quest is there.
  ShowEntry("任务已领取", true, true);
  m_asked = true;
  if (!InPVPZone || !AcceptDone) return;
  // The callback is emptied before it runs, so it is called once even if it leads back here.
  std::exchange(AcceptDone, nullptr)();
  SetVisible(false);
}

void Panel_CampBuild::OnUpdate() {
  // The quest is tested first, so m_asked stays set while the quest is still missing and is
  // cleared in the same step that shows the message.
  if (QuestManager::campBuildQuest && std::exchange(m_asked, false)) UI::FloatingMessage("CampBuildQuestGetOK");
}

void Panel_CampBuild::OnClickMap() {
  if (!CampManager::CanEnterCampBuildMap()) return;
  const auto quest = QuestManager::campBuildQuest;
  PLAYER::SetOutFor(quest);
  CloseAll();
  // A quest that needs a transmit takes this way whether complete or not. Otherwise a complete one
  // leads to its npc.
  if (quest->NeedTransmit()) {
    if (!quest->IsComplete) BattleAssistManager::AutoCrystalInPVP1 = true;
    NET::GAME_REQ::Request_PlayWrap(PLAYER::CurrentActorInfo()->id);
  } else if (quest->IsComplete) {
    NET::GAME_REQ::Request_AutoPathFinding(quest->data.GetString("complete_trigger"), PathTarget::Npc);
  } else {
    PLAYER::OnPressQuest();  // on foot
  }
}

// --- the result

void Panel_CampBuildRes::OnAwake() {
  UI::AddPanel(this);
  EnableFade(0.2f, 0.1f);
  Clicks({{"Close", &Panel_CampBuildRes::OnButtonClose}});
}

void Panel_CampBuildRes::OnOpen() {
  ShowOwnTotem(*Child<Sprite>("Sprite_Totem"));
  SOUND::PlaySound("Sound/system/sys_levelup");
  Start(SOUND::PlaySoundDelay("Sound/system/jjc_huanhu", 0.3f));
}

void Panel_CampBuildRes::ShowLine(int line, bool applies, std::string_view value) {
  constexpr const char *selColor = "[57a957]", *grayColor = "[ffe7d1]";
  const auto label = UI::GetUIElement<Label>(object)[ToText(line)];
  // The colour opened here is closed by the value: the experience lines end with "[-]", the bonus
  // lines begin with it.
  label->SetText((applies ? selColor : grayColor) + TEXT::MESSAGE("CampBuildRewardEXP" + ToText(line)) +
                 std::string(value));
  label->object->Find("ok")->SetActive(applies);
}

void Panel_CampBuildRes::Init(const PKS_ZC_ACQUISITION_TASK_REWARD& reward) {
  int line = 0, plain = 0;
  for (const int experience : {reward.Exp1, reward.Exp2, reward.Exp3, reward.Exp4}) {
    // Lines count from 1, as GemId does: with GemId 3 the third line is marked and Exp3 becomes
    // the base of the total. With no match the base stays 0.
    const bool brought = ++line == reward.GemId;
    if (brought) plain = experience;
    ShowLine(line, brought, ToText(experience) + "[-]");
  }

  // Bonuses are in ten-thousandths, so 500 is shown as "+5%".
  constexpr int Whole = 10000;
  const std::pair<const char*, bool> bonuses[] = {
      {"LowerCampAddExp", reward.LowerCampAddExp},
      {"TeamHasSameClanAddExp", reward.TeamHasSameClanAddExp},
      {"NoDeadAddExp", reward.NoDeadAddExp},
      {"TeamHasSameClanLowLevelAddExp", reward.TeamHasSameClanLowLevelAddExp},
      {"ClanFightingWinnersAddExp", reward.ClanFightingWinnersAddExp}};
  int more = 0;
  for (const auto& [column, earned] : bonuses) {
    const int bonus = CampManager::Config().GetInt(column);
    if (earned) more += bonus;
    ShowLine(++line, earned, "[-][f7c85f]+" + ToText(bonus / 100) + "%[-]");
  }
  // The sum of the bonuses is held between 0 and Whole, so they can at most double the experience.
  // 1200 with bonuses of 500 and 1000 gives 1200 * 11500 / 10000 = 1380. The product is taken in
  // 64 bits, as an int would overflow from about 107000 experience at the full bonus.
  Child<Label>("Label_EXPAll")
      ->SetText("+" + std::to_string(std::int64_t{plain} * (Whole + std::clamp(more, 0, Whole)) / Whole));
}
