// The server's answers about the ranked arena.
#include "features/arena/arena_messages.h"

#include "actors/actor.h"
#include "base/format.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/rows.h"
#include "config/text.h"
#include "features/arena/arena.h"
#include "features/arena/jjc_manager.h"
#include "features/arena/panel_arena.h"
#include "features/arena/panel_arena_records.h"
#include "features/arena/panel_arena_result.h"
#include "features/arena/panel_arena_rival.h"
#include "features/dungeons/dungeon_info.h"
#include "features/dungeons/panel_battle_entry.h"
#include "features/skills/skill_info.h"
#include "features/skills/skill_inventory.h"
#include "hud/panel_dead.h"
#include "net/messages/arena.h"
#include "net/questions.h"
#include "net/requests/arena.h"
#include "net/written.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/vek_game_camera.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/panel_stack.h"
#include "ui/purchase.h"
#include "ui/ui.h"
#include "ui/wait.h"

static constexpr int kOpenArena = 1;  // the ladder was requested to update the open screen

static void TakeArenaStanding(int rank, int challengedTime) {
  PLAYER::rank = rank;
  PLAYER::challengeCntMax = DataListManager::inst.GetData("Jjc", 0).GetInt("ChallengeTimePerDay");
  // The server counts challenges used, the client those left: 3 used of 5 leave 2. The subtraction
  // is done in 64 bits so that it can't overflow.
  PLAYER::challengeCnt = Saturate(std::int64_t{PLAYER::challengeCntMax} - challengedTime);
}

// A template because each answer has its own RESULT enum; both enumerators must exist in it. Other
// results, success among them, show nothing.
template <class Result>
static void TellWhyArenaRefuses(Result result) {
  if (result == Result::NOT_ENOUGH_DIAMOND) UI::AskToPay(TEXT::LABEL("BuyDiamond"));
  if (result == Result::WRONG_COST_DIAMOND)
    UI::MessageBox_YesNo(TEXT::LABEL("WrongCostDiamond"), "MESSAGE_YES", "MESSAGE_NO");
}

static std::string WhyNoChallenge(PKS_ZC_JJC_CHALLENGE_RESULT::RESULT result) {
  using enum PKS_ZC_JJC_CHALLENGE_RESULT::RESULT;
  switch (result) {
    case WRONG_INDEX: return "Wrong index";
    case WRONG_UID: return "Wrong uid";
    case STILL_CD: return "Still in CD";
    case RESET_CHALLENGER: return TEXT::MESSAGE("RestChallenger");
    case CHALLENGED_TIME: return "No Challenge Time";
    case IN_TEAM: return "In team can't play JJC";
    case IS_CHALLENGED: return TEXT::MESSAGE("Arena_IsFighting");
    case ERROR: return "Challenge result error";
    default: return "Challenge Error " + ToText(static_cast<int>(result));
  }
}

namespace NET {

// ParseReplyCharacterInfo gives these ids to the two fighters, and buff lists translate owners 0
// and 1 to the same ones. They have to agree, or a buff's owner isn't found among the fighters.
int GetFirChallengeID() { return ARENA::FirID; }
int GetSecChallengeID() { return ARENA::SecID; }

void OnJJCEnable(const PKS_ZC_JJC_ENABLE& m) {
  if (m.result != PKS_ZC_JJC_ENABLE::RESULT::SUCCESS) return;
  // Counts no challenge as used for now; the answer to the request below brings the real numbers.
  TakeArenaStanding(m.Rank, 0);
  GAME_REQ::Request_OpenArenaPanel();
  // OnJJCPanelEnter releases this wait when the ladder arrives.
  UI::Wait();
  if (auto hub = UI::GetPanelExist<Panel_BattleEntry>()) hub->Invalidate();
}

void OnRankGoDown(const PKS_ZC_JJC_NEW& m) {
  if (m.New != 1) return;
  // Set before the visibility test, so the news is kept for later when the arena is closed.
  PLAYER::isRankGoDown = true;
  if (!UI::IsPanelVisible<Panel_Arena>()) return;
  // Must be alive while the request is sent: it marks the question, so that OnJJCPanelEnter finds
  // kOpenArena in AnsweredAbout() and updates the open screen instead of building it again. No
  // wait is started here.
  const AskingAbout newRank(kOpenArena);
  GAME_REQ::Request_OpenArenaPanel();
}

}  // namespace NET

namespace NET::GAME_RES {

// --- the way in

static void ShowLadder(const PKS_ZC_JJC_ENTER& m) {
  // The lists go to the panel alone and aren't kept, so a closed arena drops them.
  if (!UI::IsPanelVisible<Panel_Arena>()) return;
  auto arena = UI::GetPanel<Panel_Arena>();
  arena->UpdateTop3ActorList(m.topList);
  arena->UpdateChallengeActorList(m.challengerList);
}

void OnJJCPanelEnter(const PKS_ZC_JJC_ENTER& m) {
  // The numbers are taken over in each case, before it is decided whether the screen is updated,
  // opened or left alone.
  TakeArenaStanding(m.rank, m.challengedTime);
  PLAYER::yesterdayRank = m.yesterdayRank;
  Arena::highestRank = m.highestRank;
  Arena::SetCooldown(m.challengeCD);
  if (NET::AnsweredAbout() == kOpenArena) return ShowLadder(m);
  // Comes before the early return below; otherwise an answer that came too late would leave the
  // wait standing.
  UI::ReleaseWait();
  if (PLAYER::IsInDungeon || !UI::IsWanted<Panel_Arena>()) return;  // the answer came too late

  JJCManager::Reset();
  UI::HidePanel<Panel_ArenaResult>();
  UI::HidePanel<Panel_Arena>();
  if (auto player = PLAYER::CurrentActor()) {
    player->object->SetActive(true);
    VekGameCamera::inst().Init(player->object, VekGameCamera::CameraMode::Default);
  }
  // Has to come before the arena is shown, or it would be closed with the rest. ShowLadder follows
  // the showing because it ignores a panel that isn't visible.
  UI::CloseAllPanel(true);
  UI::SetVisiblePanel<Panel_Arena>(true);
  ShowLadder(m);
  VekGameCamera::inst().MoveMainCamera(true);
  // The flag is cleared as it is read, so one death brings up the panel once.
  if (std::exchange(Arena::deadInJJC, false))
    UI::RemoveVisiblePanel(UI::SetVisiblePanel<Panel_Dead>(true, true));  // it stays when the arena closes
}

void OnBattleEntry(const PKS_ZC_BATTLE_ENTER& m) {
  // NO_JJC leaves the old numbers as they are, yet the hub still opens below.
  if (m.result != PKS_ZC_BATTLE_ENTER::RESULT::NO_JJC) TakeArenaStanding(m.rank, m.challenge_time);
  auto hub = UI::GetPanel<Panel_BattleEntry>();
  hub->PageIndex = 0;
  hub->Invalidate();
  hub->SetVisible(true);
  hub->PlayAnim();
}

void OnCheckJJCEnter(const PKS_ZC_CHECK_ENTER& m) {
  if (m.Result == PKS_ZC_CHECK_ENTER::RESULT::NO_JJC) return;
  TakeArenaStanding(m.Rank, m.Time);
  // Redraws a hub that exists already but doesn't create one, unlike OnBattleEntry.
  if (auto hub = UI::GetPanelExist<Panel_BattleEntry>()) hub->Invalidate();
}

// --- the arena's lists; those that come after the player has left are dropped

void OnJJCRefreshChallenger(const PKS_ZC_JJC_REFRESH_CHALLENGER& m) {
  if (UI::IsPanelVisible<Panel_Arena>()) UI::GetPanel<Panel_Arena>()->UpdateChallengeActorList(m.challengerList);
}

void OnShowRankList(const PKS_ZC_JJC_SHOW_RANK& m) {
  UI::ReleaseWait();
  if (UI::IsPanelVisible<Panel_Arena>()) UI::SetVisiblePanel<Panel_ArenaRecords>(true)->UpdateRankPanel(m);
}

void OnShowArenaFightRecList(const PKS_ZC_JJC_SHOW_VS_RECORD& m) {
  UI::ReleaseWait();
  // Cleared before the signal, so that listeners which read the flag see the news as read. This
  // happens for an empty list too.
  PLAYER::isRankGoDown = false;
  Arena::OnShowFightRec();
  // An empty list is announced even if the arena has been closed meanwhile; a filled one needs the
  // arena visible.
  if (m.recordList.empty()) UI::FloatingMessage("NO_FIGHTREC");
  else if (UI::IsPanelVisible<Panel_Arena>()) UI::SetVisiblePanel<Panel_ArenaRecords>(true)->UpdateFightRecPanel(m);
}

// --- what diamonds buy

void OnChallengeImmed(const PKS_ZC_JJC_CHALLENGE_NOW& m) {
  // Success ends the pause at once, and TellWhyArenaRefuses then has nothing to say.
  if (m.result == PKS_ZC_JJC_CHALLENGE_NOW::RESULT::SUCCESS) Arena::SetCooldown(0);
  TellWhyArenaRefuses(m.result);
}

void OnBuyChallengeCnt(const PKS_ZC_JJC_BUY_CHALLENGE& m) {
  using Result = PKS_ZC_JJC_BUY_CHALLENGE::RESULT;
  if (m.result == Result::SUCCESS) Arena::AddChallenges(1);
  if (m.result == Result::IS_BUY_LIMIT)
    UI::MessageBox_YesNo(TEXT::LABEL("OutOfAuthority"), "MESSAGE_YES", "MESSAGE_NO", UI::PayBoxCallBack);
  TellWhyArenaRefuses(m.result);
}

// --- fights

void OnStartChallenge(const PKS_ZC_JJC_CHALLENGE_RESULT& m) {
  using enum PKS_ZC_JJC_CHALLENGE_RESULT::RESULT;
  // The answer already holds the outcome and the rewards, so the result panel opens straight away.
  // The used challenge is taken off here rather than by asking for the standing again.
  if (m.result == SUCCESS) {
    Arena::AddChallenges(-1);
    auto result = UI::GetPanel<Panel_ArenaResult>();
    result->Init(m.isWin == 1, true);
    result->SetReward(m.Ids, m.Nums);
    result->SetVisible(true);
    return;
  }
  // After these two the list on the screen is out of date, so new rivals are requested.
  if (m.result == RESET_CHALLENGER || m.result == IS_CHALLENGED) GAME_REQ::Request_ChangeChallengeList();
  // These refusals also take the rival's panel one step back; after the others it stays and just
  // the message appears.
  const bool stepsBack = m.result == STILL_CD || m.result == RESET_CHALLENGER || m.result == CHALLENGED_TIME;
  if (auto rival = UI::GetPanelExist<Panel_ArenaRival>(); rival && stepsBack) rival->OnInfoBackBtnClick();
  UI::FloatingBox(WhyNoChallenge(m.result));
}

Shared<Actor_Info> ParseReplyCharacterInfo(std::string_view text, bool isLeft, bool& win) {
  // A damaged text leaves the job row empty as well, so one test below covers both failures. `win`
  // isn't touched when the result is null.
  const auto fighter = FighterDescription::Parse(text);
  Row job = fighter ? JobRow(fighter->job) : Row();
  if (!job) return nullptr;
  win = fighter->won;
  auto info = Make<Actor_Info>();
  info->id = isLeft ? GetFirChallengeID() : GetSecChallengeID();
  info->isPc = true;
  info->name = NET::AsShown(fighter->name);
  info->level = fighter->level;
  info->jobID = fighter->job;
  info->sex = Actor_Info::GetSex(fighter->job);
  info->hudIcon = job.Get("face_Icon");
  info->atksound = job.Get("AtkSound");
  // The fight starts at full health. Recover later uses PRO_MAX_HP as the ceiling for healing, so
  // it has to be set here.
  info->hp = fighter->maxHp;
  info->nature.Set(NatureType::PRO_MAX_HP, fighter->maxHp);
  info->nature.Set(NatureType::CAL_HP, fighter->maxHp);
  info->mountId = fighter->mount;
  info->rootId = fighter->root;
  info->weaponBL = fighter->weapon;
  info->headTopId = fighter->headTop;
  info->headMiddleId = fighter->headMiddle;
  // The right fighter is finished here; what follows is for the left one and needs the player's
  // own info to exist.
  if (!isLeft) return info;

  // During the replay, code that reads the player's speed or money gets the left fighter's.
  const Actor_Info& me = *PLAYER::CurrentActorInfo();
  // Left out if the player has no speed, because WalkingTime treats a missing speed as 320,
  // whereas a stored zero would make each walk take no time.
  if (me.nature.ContainKey(NatureType::speed)) info->nature.Set(NatureType::speed, me.nature[NatureType::speed]);
  info->currencies = me.currencies;
  return info;
}

void OnShowReply(const PKS_ZC_JJC_VIDEO& m) { JJCManager::Init({m.info1, m.info2, m.script1, m.script2}, true); }

// --- skills and times

void InitJJCSkill(int skill1, int skill2, int skill3) { PLAYER::GetSkill({skill1, skill2, skill3}); }

int GetLevel(int index, int level1, int level2, int level3, int level4, int level5) {
  const List<int> levels{level1, level2, level3, level4, level5};
  // Numbers start at 1: index 2 gives level2, while 0 and 6 give 1.
  return index >= 1 && index <= levels.Count() ? levels[index - 1] : 1;
}

int GetSkillLevel(int skillId, int level1, int level2, int level3, int level4, int level5) {
  // A skill ending in 4 takes level4; endings 0 and 6 to 9 fall back to 1.
  const auto ofBasic = [&](int id) { return GetLevel(id % 10, level1, level2, level3, level4, level5); };
  if (!SkillInfo::IsComboSkill(skillId)) return ofBasic(skillId);
  int first = 0, second = 0;
  SkillInfo::GetBasicIDsFromComboSkillID(skillId, first, second);
  // Whole-number division rounds down: levels 3 and 4 give 3.
  return (ofBasic(first) + ofBasic(second)) / 2;
}

std::string GetTimeFormat(std::string_view timeStr) {
  const DateTime time = DateTime::Parse(timeStr);
  return Format("{0},{1},{2},{3},{4},{5}", time.Year(), time.Month(), time.Day(), time.Hour(), time.Minute(),
                time.Second());
}

}  // namespace NET::GAME_RES
