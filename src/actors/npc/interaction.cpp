/*
 * Turns the server's interaction messages into speech, screens, notices and effects. The handlers
 * at the end find the speaker's actor and pass on plain values; the message word is then looked up
 * in tables, first the notices, then the answers that act at once, then those that open a screen.
 * The last kind goes through Speak, which may hold it back until a guide has ended. Broadcasts
 * have a table of their own, and Response carries the player's choice back to the server.
 */
#include "actors/npc/interaction.h"

#include "actors/actor.h"
#include "actors/actor_queries.h"
#include "actors/character_manager.h"
#include "actors/npc/comments.h"
#include "actors/npc/panel_interaction_info.h"
#include "actors/npc/panel_interaction_warp_list.h"
#include "actors/own_way.h"
#include "app/convert_util.h"
#include "base/format.h"
#include "base/random.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "config/text.h"
#include "features/camps/camp_manager.h"
#include "features/dungeons/dungeon_info.h"
#include "features/dungeons/panel_dungeon_stage.h"
#include "features/quests/guide_manager.h"
#include "features/quests/quest_manager.h"
#include "features/teams/panel_team_dungeon_item.h"
#include "features/teams/team_boss_dungeon.h"
#include "features/teams/team_manager.h"
#include "features/wedding/wedding_manager.h"
#include "hud/panel_player_info_simple.h"
#include "net/messages/actors.h"
#include "net/requests/combat.h"
#include "net/requests/world.h"
#include "player/actor_info.h"
#include "player/joystick.h"
#include "player/limit_id.h"
#include "player/player.h"
#include "player/zone_visit.h"
#include "scene/eff.h"
#include "scene/sound.h"
#include "ui/notices.h"
#include "ui/panel_stack.h"
#include "ui/ui.h"

namespace INTERACTION {

int CurNpcId = 0, CurNpcDialogId = 0;

// Compares with the name of the NPC's row, not with an actor's id, so any actor made from that row
// will do.
bool IsCurNPC(const Quest& quest, const Actor& npc) { return quest.data.Get("complete_trigger") == npc.npcData.Name(); }

void Response(const std::string& message, const std::string& argString, int argInt, float argFloat) {
  NET::GAME_REQ::Interact(message, argString, argInt, argFloat);
}

namespace {

// A message from the server, and the actor that it is about.
struct Said {
  Ptr<Actor> actor;
  // Only a reference: a Said is good for the length of one call. Whatever acts later has to keep
  // its own copy of the string, as OnInteraction does for Speak.
  const std::string& text;
  int number;
  float fraction;
};

// --- talks

// A quest may lead to an NPC who is speaking already: then the talk goes on.
void Talk(Ptr<Actor> npc, int line) {
  auto panel = UI::GetPanel<Panel_Interaction_Info>();
  if (panel->IsVisible() && panel->BeganWith(npc, line)) return;
  panel->Bind(npc, line, false);
  panel->SetVisible(true, true);
}

// While a guide points at something, nothing else can be touched: an NPC waits until the guide ends, and only speaks if
// the player is still near.
Routine SpeakAfterGuide(Ref<Actor> npc, Callback<void()> speak) {
  constexpr float Earshot = 4;
  co_await Until([] { return !GuideManager::HoldsScreens(); });
  auto player = PLAYER::CurrentActor();
  // All of this may have changed during the wait: the player may be gone, have opened a screen or
  // have walked more than 4 units away. Then the NPC says nothing.
  if (player && UI::IsWorldUncovered() && CharacterManager::IsDistanceInRange(player, npc, Earshot)) speak();
}
// Without a guide it speaks within this call, and the distance isn't checked.
void Speak(Ptr<Actor> npc, Callback<void()> speak) {
  if (GuideManager::HoldsScreens()) npc->Start("talk", SpeakAfterGuide(npc, std::move(speak)));
  else speak();
}

// The line of a quest that is to be handed in here; 0: there is none.
int LineOfQuest(const Actor& npc) {
  // Accepts a null quest, so that callers needn't test for one.
  auto ready = [&](const Shared<Quest>& quest) {
    return quest && IsCurNPC(*quest, npc) && quest->IsComplete && quest->CanShow();
  };
  auto lineOf = [](const Quest& quest) { return quest.data.GetInt("dialog_complete"); };

  // The order decides when several quests end at the same NPC: camp building, then the main quest,
  // a branch and last a treasure.
  if (ready(QuestManager::campBuildQuest)) return lineOf(*QuestManager::campBuildQuest);
  if (auto main = QuestManager::curMainQuest; main && IsCurNPC(*main, npc)) {
    if (ready(main)) return lineOf(*main);
    constexpr int Talking = 6;  // a way to go on with a quest: kind : … : line
    // A main quest that isn't complete may still lead here for a talk: a guide of "6:12:3050"
    // splits into three numbers, the first is Talking, and the line is 3050. With any other kind
    // the search goes on below.
    auto guide = SplitInts(main->data.Get("Guide"), ":");
    if (guide.size() > 2 && guide[0] == Talking) return guide[2];
  }
  if (auto branch = QuestManager::GetCompleteBrunchQuestByNPCName(npc.npcData.Name())) {
    // The panel has to know which branch quest the line belongs to. So this function does more
    // than look up: calling it changes the panel.
    UI::GetPanel<Panel_Interaction_Info>()->curBrunchQuest = branch;
    return lineOf(*branch);
  }
  auto treasure = QuestManager::GetCompleteTreasureQuestByNPCName(npc.npcData.Name());
  return treasure ? lineOf(*treasure) : 0;
}

// --- dungeons

// The keeper of dungeons opens them to players who have come as far as a certain quest.
void OnDungeonOpen(const Said& said) {
  // The text carries the id of the quest needed, the number the map, and the fraction the
  // difficulty.
  const int needed = ConvertUtil::ToInt(said.text);
  auto main = QuestManager::curMainQuest;
  // Without a main quest the player counts as having reached 0, which is refused for any needed id
  // above that.
  const int reached = main ? main->ID : 0;
  if (reached < needed) {
    Row quest = DataListManager::inst.GetData("Quest", needed);
    UI::FloatingBox(Format(TEXT::MESSAGE("Dungeon_TaskNotComplete1"), quest.Get("caption_title")));
    return;
  }
  // Only after the refusal above: a player who is turned away keeps the joystick.
  PLAYER::AwaitGate();
  PLAYER::DisableJoystick(true);
  // If quest 120 is needed, a player at 119 gets the message, one at 120 hears the closing talk of
  // that quest, which is given the map and the difficulty, and one at 121 goes straight to the
  // choice of stages.
  if (main && reached == needed) {
    auto panel = UI::GetPanel<Panel_Interaction_Info>();
    panel->Bind(said.actor, main->data.GetInt("dialog_complete"), true);
    panel->SetDungeonMapInfo(said.number, static_cast<int>(said.fraction));
    panel->SetVisible(true, true);
  } else {
    auto stage = UI::SetVisiblePanel<Panel_DungeonStage>(true);
    stage->SwitchTab(said.fraction == DEF_DUNGEON::Normal);
    stage->SwitchMap(said.number);
  }
}

void OnCampBattle(const Said&) { UI::SetVisiblePanel<Panel_TeamGuardDungeon>(true)->Init(DEF_DUNGEON::TeamGuard); }

void ReachWorldBoss(const Said& said) {
  // Comes first, as the scene is found through it: from the NPC's row to its boss dungeon, and
  // from there to the scene. An NPC that sends this word needs such a dungeon.
  PLAYER::curTBDInfo = TeamBossDungeon::OfNPC(said.actor->npcData.ID());
  const int scene = PLAYER::GetDungeonInfo(PLAYER::curTBDInfo->DungeonID)->SceneID;
  TeamManager::SetTeamType(scene);
  TeamManager::GetTeamTypeList(scene);
}

// --- others

void AskPriest(const Said& said) {
  // Both are noted before the request goes out: who spoke, and with which dialogue.
  CurNpcId = said.actor->Info->id;
  CurNpcDialogId = said.number;
  WeddingManager::SendWeddingGoRegistryRequest(WeddingManager::AtPriest);
}

void OnCardWon(const Said& said) {
  std::string card = ItemRow(said.number).GetString("ItemName");
  UI::MessageLine("[ [4ee021]" + card + "[-] ] " + TEXT::LABEL("GainCard"));
}

// A camp is taking the flag: its own players read that it is theirs, all others that the taking was interrupted.
void OnFlagTaken(Util::CampType by) {
  UI::FloatingMessage(PLAYER::CurrentActorInfo()->Camp == by ? "FlagProtect" : "FlagStop");
}

// Also gets each word that no table knows, as OnInteraction falls back on it. Hence the first
// test: NPCs not marked for the holiday do nothing here.
void OnHolidayGift(const Said& said) {
  if (said.actor->npcData.GetInt("Holiday") != 1) return;
  // A player who doesn't meet the holiday's limit gets the NPC's ordinary talk instead.
  if (!Verification::Verify(LIMIT::Holiday))
    return OnNPCJobQuestInfo(said.actor, said.text, said.number, said.fraction);
  SOUND::PlaySound(SOUND_PATH::BtnClick1);
  UI::MadePanel("Panel_ChristmasActivity")->SetVisible(true);
}

// A plain function pointer keeps the tables constexpr; the lambdas in them convert to it because
// they capture nothing.
struct Answer {
  std::string_view message;
  void (*act)(const Said&);
};

// In kAnswers this isn't the same as leaving a word out: an unlisted word would go on to
// OnHolidayGift.
void Nothing(const Said&) {}
void ShowLine(const Said& said) { UI::MessageLine(said.text); }

// These act at once, even while a guide holds the screen. A word that opens a screen belongs in
// kSpoken, where it waits.
constexpr Answer kAnswers[] = {
    // Ignored: it would read any table that the server names, and show nothing.
    {"QuestComplete", Nothing},
    {"SelectDlg", Nothing},
    {"ReviveNPC", Nothing},
    {"Test_Message_2", Nothing},
    {"RewardCard", OnCardWon},
    {"QuestInfo", [](const Said& said) { SayOfThisHour(*said.actor); }},
    {"Test_Message_1", ShowLine},
    {"NPC_Comment", [](const Said& said) { SayLabel(*said.actor, said.number); }},
    {"MessageLine", ShowLine},
    {"Collect", [](const Said& said) { OnNPCCollect(said.actor, said.number); }},
    {"Grab", [](const Said& said) { OnGrab(*said.actor, said.number); }},
    {"RoyalProcess", [](const Said&) { OnFlagTaken(Util::CampType::Royal); }},
    {"FreedomProcess", [](const Said&) { OnFlagTaken(Util::CampType::Freedom); }},
};
// These open a screen.
constexpr Answer kSpoken[] = {
    {"NPC_QuestInfo", [](const Said& said) { OnNPCJobQuestInfo(said.actor, said.text, said.number, said.fraction); }},
    {"NPC_DungeonOpen", OnDungeonOpen},
    {"Warp", [](const Said&) { UI::SetVisiblePanel<Panel_Interaction_WarpList>(true)->Bind(); }},
    {"CampBattleNpc", OnCampBattle},
    {"WorldBoss", ReachWorldBoss},
    {"Priest", AskPriest},
};

// Some only show a message.
constexpr std::pair<std::string_view, std::string_view> kNotices[] = {
    {"CampBattleNpcNotOpen", "CampBattleNpcNotOpen"},
    {"BattleClose", "CampBattleFlag"},
    {"AlreadyInOurSide", "FlagAlreadyInOurSide"},
    {"TeamBossGone", "TeamBossGone"},
};

// --- what everybody near an actor sees

constexpr float kShown = 3, kSaid = 2;  // seconds

// The effect is shown on the actor that the message names; the player's own resources are redrawn
// only if there is a HUD.
void OnBlessed(const Said& said) {
  said.actor->AddEffect("Buff/Eff_Buff_Regenerate", kShown, 0.5f);
  if (auto hud = UI::Hud()) hud->Invalidate_Resources();
}

void TestDisplay(const Said& said) {
  static constexpr const char* kLines[] = {"今天的风真舒服。", "你也是来看喷泉的吗？", "一、二、三……听得见吗？"};
  if (said.text == "Emoticon") said.actor->PlayEmoticon(said.number);
  if (said.text == "Comment") said.actor->PlayComment(said.actor->Info->name, kLines[RAND::Range(0, 2)], kSaid);
}
void TestEffects(const Said& said) {
  auto above = said.actor->View_Pos() + Vector3{0, 1, 0};
  if (said.text == "Response_One") said.actor->AddEffect("Effect_Test/particle/buff_bloodlust", kShown, 1);
  if (said.text == "Response_Two") EFF::PlayEffect("Effect_Test/particle/hit_fire", above, kShown);
  if (said.text == "Response_Three") EFF::PlayEffect("Effect_Test/particle/ground_fire_explosion", above, kShown);
}

constexpr Answer kBroadcasts[] = {
    {"NpcComment", [](const Said& said) { SayOwn(*said.actor, kSaid); }},
    {"QuestCompleteEffect", Nothing},
    {"BlessEffect", OnBlessed},
    {"QuestCompleteComment", [](const Said& said) { SayQuestDone(*said.actor, kSaid); }},
    {"Test_BroadCast_1", TestDisplay},
    {"Test_BroadCast_2", TestEffects},
};

// Takes the array by reference, so that its length is deduced. The match is exact, the first entry
// wins, and null means that the word isn't in the table.
template <std::size_t N>
const Answer* Find(const Answer (&answers)[N], std::string_view message) {
  auto found = std::find_if(std::begin(answers), std::end(answers), [&](auto& one) { return one.message == message; });
  return found == std::end(answers) ? nullptr : found;
}

}  // namespace

void OnInteraction(Ptr<Actor> actor, const std::string& message, const std::string& argString, int argNumber,
                   float argFloat) {
  for (auto& [word, key] : kNotices)
    if (word == message) return UI::FloatingMessage(key);
  // Runs before this function returns, so the Said may refer to the caller's string.
  if (auto answer = Find(kAnswers, message)) return answer->act({actor, argString, argNumber, argFloat});
  auto spoken = Find(kSpoken, message);
  // May run much later, after a guide. So the string is captured by copy, the actor as a Ref, and
  // the Said is built only when the callback runs.
  Speak(actor, Bind(actor.Get(), [=, act = spoken ? spoken->act : OnHolidayGift, actor = Ref<Actor>(actor)] {
          act({actor, argString, argNumber, argFloat});
        }));
}

void OnInteractionBroadCast(Ptr<Actor> actor, const std::string& message, const std::string& argString, int argNumber,
                            float argFloat) {
  // Unknown words end here without a fallback, as do broadcasts about an actor that isn't made.
  if (auto answer = Find(kBroadcasts, message); answer && actor) answer->act({actor, argString, argNumber, argFloat});
}

void OnNPCJobQuestInfo(Ptr<Actor> npc, const std::string&, int argNumber, float) {
  Speak(npc, Bind(npc.Get(), [npc = Ref<Actor>(npc), argNumber] {
          // Looked up when the talk begins and not when the message came, so a quest completed
          // while a guide was on counts. The server's number is used only when no quest has a line
          // here.
          const int line = LineOfQuest(*npc);
          Talk(npc, line ? line : argNumber);
        }));
}

}  // namespace INTERACTION

namespace NET::GAME_RES {

// Takes the message by value: the routine goes on after the handler has returned, when a reference
// might no longer hold.
static Routine HearOnceThere(PKS_ZC_INTERACTION m);
void OnInteraction(const PKS_ZC_INTERACTION& m) {
  // Comes before the search for the actor, so that the request counts as answered even if the
  // speaker isn't made yet.
  NET::GAME_REQ::TriggerAnswered();
  auto actor = CharacterManager::GetActor(m.sender_instance_id);
  // The whole handler runs again once the actor is there.
  if (!actor) return CharacterManager::Start(HearOnceThere(m));
  if (!actor->IsGate()) actor->NPCFlag = true;
  if (actor->isTriggerWarp) PLAYER::LeaveGate();  // the gate has spoken, not opened
  // The way that led here has ended, and isn't taken up in the next zone.
  if (actor->npcData && actor->npcData.Name() == PLAYER::autoPFTarget) GAME_REQ::HeadNowhere();
  INTERACTION::OnInteraction(actor, m.message, m.argString, m.argInt, m.argFloat);
}
// New arrivals may be spoken to before the speaker's actor is made.
static Routine HearOnceThere(PKS_ZC_INTERACTION m) {
  using namespace CharacterManager;
  // Also ends when the speaker's info is gone, as its actor won't be made then. That is why the
  // actor is looked up once more before the message is handled.
  co_await Until([id = m.sender_instance_id] { return GetActor(id) || !GetActorInfo(id); });
  if (GetActor(m.sender_instance_id)) OnInteraction(m);
}
// Doesn't wait for the speaker as OnInteraction does: if its actor isn't made yet, the broadcast
// is dropped.
void OnInteractionBroadCast(const PKS_ZC_INTERACTION_BROADCAST& m) {
  const auto& said = *m.interaction;
  INTERACTION::OnInteractionBroadCast(CharacterManager::GetActor(said.sender_instance_id), said.message, said.argString,
                                      said.argInt, said.argFloat);
}

}  // namespace NET::GAME_RES
