#include "login/zone_connection.h"

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "actors/own_way.h"
#include "actors/roll_call.h"
#include "app/game_manager.h"
#include "app/steps.h"
#include "base/log.h"
#include "battle/local_server/server_entry.h"
#include "config/game_constants.h"
#include "features/arena/arena.h"
#include "features/camps/camp_battle_manager.h"
#include "features/camps/camp_manager.h"
#include "features/dungeons/dungeon_info.h"
#include "features/dungeons/kill_stages.h"
#include "features/dungeons/run_rewards.h"
#include "features/dungeons/victory.h"
#include "features/friends/chatters.h"
#include "features/friends/friends.h"
#include "features/mail/email_manager.h"
#include "features/mounts/mount_activity.h"
#include "features/quests/battle_assist_manager.h"
#include "features/quests/quest_messages.h"
#include "features/shop/shop.h"
#include "features/skills/skill_bar.h"
#include "hud/panel_dead.h"
#include "login/barrack_requests.h"
#include "login/session.h"
#include "net/host.h"
#include "net/messages/actors.h"
#include "net/messages/mail.h"
#include "net/messages/world.h"
#include "net/net.h"
#include "net/requests/world.h"
#include "player/binding.h"
#include "player/coin.h"
#include "player/player.h"
#include "player/revive.h"
#include "scene/map_manager.h"
#include "scene/vek_game_camera.h"
#include "ui/delayed_refresh.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/wait.h"

namespace NET::GAME_RES {

// --- into the world ---

static constexpr const char* kAwaitingZone = "awaiting the zone";

// The loading screen covers the way back and goes with the login scene.
void RefuseWorld(std::string_view reason) {
  GameManager::Host().Stop(kAwaitingZone);
  UI::ReleaseWait();
  UI::MessageBox(
      reason, [] { GAME_REQ::RequestConnectToLogin(); }, "UI_Overstory");
}

static Routine GiveUpTheZone() {
  const auto isThere = [] { return GameManager::CurrentScene() == "Zone"; };
  co_await Until([=, end = Time::Now() + UI::kPatience] { return isThere() || Time::Now() >= end; });
  if (m_protocol && m_protocol->Host == Protocol::ZONE && !isThere()) RefuseWorld("DISCONNECTED");
}
void AwaitZone() {
  GameManager::Host().Stop(kAwaitingZone);
  GameManager::Host().Start(kAwaitingZone, GiveUpTheZone());
}

void OnEnterWorld(const PKS_ZC_ENTER_WORLD& m) {
  using enum PKS_ZC_ENTER_WORLD::RESULT;
  if (m.result == FREEZE) return RefuseWorld("CharFreeze");
  if (m.result == SUCCESS) {
    const PKS_ZC_PET_MOUNTS_STRENGTHEN& mounts = *m.MountStrengthen;  // without it the message is ignored
    BindCardList(m.items_list);
    BindSkill(m.Skill);
    PLAYER::InitChatterList();
    PLAYER::ResetCallBack();
    PLAYER::PassWorldMapNum = 0;
    if (m.challangeHasNew == 1) PLAYER::isRankGoDown = true;
    EmailManager::BindRewards(m.EmailItems);
    Friends::GetHeartList();
    UI::Delay(UI::DelayType::NOTIFY_SDK_NAME);
    Shop::InitTimeLimitGift(m.GiftShopNewItems);
    PLAYER::InitPVEData();
    PLAYER::InitMount(mounts);
  }
  if (MapManager::zoneID == 0) {  // it has logged in; from a zone it only goes on to the next one's server
    PLAYER::EnterFromWorld = true;
    GAME_REQ::HeadNowhere();
  }
  if (m.result == FAIL_NO_ZONE) RefuseWorld("人数满了");
  if (m.result == FAIL_NO_CHARACTER) RefuseWorld("NOTFOUND_CHARACTER");
}

// --- into a zone ---

// A player who has never been here looks at the way into the town.
static int StartAngle(int zoneID, const PKS_ZC_CHARACTER_INFO& info) {
  constexpr int kFirstZone = 2, kAngle = 80;
  const bool isAtStart = std::abs(info.posY - 3.169f) < 0.01f && std::abs(info.posX - 0.492f) < 0.01f;
  return zoneID == kFirstZone && isAtStart ? kAngle : info.angle;
}

static void RefuseZone(PKS_ZC_ENTER_ZONE::RESULT result) {
  using enum PKS_ZC_ENTER_ZONE::RESULT;
  const std::string_view reason = result == FULLPC   ? "FullPC"
                                  : result == LEVEL  ? "LackLevel"
                                  : result == TICKET ? "PVPExpTicketNotEnough"
                                                     : "";
  if (GameManager::CurrentScene() != "Zone") {  // on the way into the world there is no place to stay
    RefuseWorld(reason.empty() ? "SERVER_CLOSE" : reason);
    return;
  }
  RunSteps(Moment::JourneyOff);
  UI::ReleaseWait();  // or its sign would cover the reason
  if (auto actor = PLAYER::CurrentActor(); actor && !actor->AlreadyOnDead) actor->ChangeToIdle();
  if (!reason.empty()) UI::FloatingMessage(reason);
  if (PLAYER::IsInDungeon) PLAYER::LeaveLater();
  else Panel_Dead::AskAgain();  // the request closed the question, a dead player's only way up
}

static void EnterZone(const PKS_ZC_ENTER_ZONE& m) {
  // The message is ignored unless it has all of the player's own character.
  const PKS_ZC_CHARACTER_ENTER& myself = *m.myself;
  PKS_ZC_CHARACTER_INFO info = *myself.info;
  const PKS_ZC_CHARACTER_STAT& stat = *myself.stat;
  const PKS_ZC_NATURELIST& nature = *myself.nature;
  const PKS_ZC_Currencies& currencies = *myself.currencies;

  PLAYER::MapTransforming = true;
  BattleAssistManager::NormalSetState(BattleAssistManager::State::None);
  BattleAssistManager::SetCurState(BattleAssistManager::State::None);
  MapManager::LoadMap(m.zoneID);
  info.angle = StartAngle(m.zoneID, info);
  PLAYER::TotalChannel = m.totalchannel;
  PLAYER::Channel = m.channel;
  PLAYER::EnterWorldMap = true;
  ++PLAYER::PassWorldMapNum;
  PLAYER::SetDungeonEnd();
  CharacterManager::ClearQueue();
  BindCharacterInfo(info, true);
  BindCharacterStat(stat);
  BindNature(nature);
  Coin::SetCoinInfo(currencies);
  VekGameCamera::inst().MoveMainCamera(false);
  if (info.uid == PLAYER::current_character_uid) {
    constexpr int kFull = 200;
    List<int> totems{info.Totem1, info.Totem2, info.Totem3, info.Totem4};
    for (int& energy : totems) energy = std::clamp(energy, 0, kFull);
    CampManager::Init(info.camp, totems);
  }
  PLAYER::UpdateReviveInfo();
}

void OnEnterZone(const PKS_ZC_ENTER_ZONE& m) {
  if (m.result == PKS_ZC_ENTER_ZONE::RESULT::SUCCESS) EnterZone(m);
  else RefuseZone(m.result);
  PLAYER::EnterMap_AfterOnce();
}
void OnChooseMap(const PKS_ZC_CHOOSE_MAP& m) {
  constexpr int kLevelTooLow = 11;
  if (m.result != kLevelTooLow) return;
  RunSteps(Moment::JourneyOff);
  UI::FloatingMessage("MapLevelLimit");
}
void OnCHANGECHANNEL(const PKS_ZC_CHANGECHANNEL&) {}

void OnEnterOtherZone(const PKS_ZC_ENTER_OTHER_ZONE& m) {
  HOST::current_server_ip = m.ip;
  HOST::zone_port = m.port;
  PLAYER::CAPTCHA = m.CAPTCHA;
  m_protocol->ConnectToZoneServer([] { GAME_REQ::EnterWorld(); });
}

// --- out of the world ---

void OnLeaveWorld(const PKS_ZC_LEAVE_WORLD& m) {
  if (m.result != PKS_ZC_LEAVE_WORLD::RESULT::SUCCESS) return;
  PLAYER::secondQuestId = 0;
  GameManager::ClearSaveInfo();
}

// The token logs the player in at the barrack again.
void OnBackToBarrack(const PKS_ZC_BACK_TO_BARRACK& m) {
  PLAYER::secondQuestId = 0;
  GameManager::ClearSaveInfo();
  m_protocol->ConnectToBarrack(
      Bind(m_protocol.Get(), [token = m.token] { BARRACK_REQ::Request_Login(PLAYER::account_id, token); }));
}

void OnAnotherSiteLogin(const PKS_ZC_AnotherSiteLogin&) { m_protocol->BackToBarrack("AnotherSiteLogin"); }

// --- after a lost connection ---

void OnUseReconnect(const PKS_ZC_OFFLINE_LOGIN& m) {
  constexpr int kAccepted = 1;  // a new instance id follows
  LogInfo("use reconnect " + std::to_string(m.result));
  if (m.result != kAccepted) m_protocol->BackToBarrack();
}
// The server names everybody again, but not what has happened, and still has the player at the last reported place.
static void AgreeOnTheZone() {
  CharacterManager::CallTheRoll();
  GAME_REQ::ForceSendMove();
  GAME_REQ::Process(0);  // before any request is repeated: a reported step ends a way on which the server leads
  CampBattleManager::AskAgain();
}
void OnNewInstance(const PKS_ZC_NEW_INSTANCE_ID& m) {
  UI::ReleaseWait();
  LogInfo("OnNewInstance ");
  m_protocol->Connected();
  // The client's own battle has already given out the ids after the old one, and keeps it.
  if (!ServerEntry::inst().IsStart) {
    int& id = PLAYER::current_character_Id == ARENA::FirID ? Arena::myId : PLAYER::current_character_Id;  // in a replay
    CharacterManager::ChangeActorId(id, m.instanceId);
    id = m.instanceId;
  }
  // A zone that is still loading reports this itself at its end, and a player who leaves the world needn't report it.
  if (MapManager::zoneID != 0 && GameManager::NextScene().empty() && !UI::IsPanelVisible("Panel_Loading")) {
    GAME_REQ::Request_MapLoadingDone(MapManager::zoneID, PLAYER::Channel);
    PLAYER::MapTransforming = false;
    if (!ServerEntry::inst().IsStart) AgreeOnTheZone();
  }
  Panel_Dead::AskAgain();
  PLAYER::ReportEndAgain();
}
void OnHeartbeat(const PKS_ZC_HEARTBEAT&) { Send(PKS_CZ_HEARTBEAT{}); }

}  // namespace NET::GAME_RES
