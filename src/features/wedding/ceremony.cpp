// The way into a ceremony, its couple, and what everybody there gives and says.
#include "actors/character_manager.h"
#include "app/game_manager.h"
#include "app/refresh_timer.h"
#include "app/steps.h"
#include "base/format.h"
#include "base/number.h"
#include "base/random.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/nature_type.h"
#include "features/camps/gain_text.h"
#include "features/teams/team_manager.h"
#include "features/wedding/barrage.h"
#include "features/wedding/panel_wedding.h"
#include "features/wedding/panel_wedding_reward.h"
#include "features/wedding/wedding_manager.h"
#include "net/handlers.h"
#include "net/requests/wedding.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/eff.h"
#include "scene/map_manager.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/wait.h"

namespace WeddingManager {

bool isHost = true, isGroom = true, isEffectOn = false;
std::string weddingName1, weddingName2, name1GiftSelected, name2GiftSelected;
int RewardDiamond = 0;
std::vector<int> myNums;

static void JoinAfterLeavingTheTeam(Callback<void()> declined) {
  UI::MessageBox_YesNo("QuitTeamJoinWedding", "MESSAGE_YES", "MESSAGE_NO",
                       Bind(&GameManager::Host(), [declined](bool isYes) {
                         if (!isYes) return declined();
                         TeamManager::joinWeddingFlag = true;
                         TeamManager::QuitTeam();
                       }));
}

void AskToJoinCeremony() {
  constexpr int Pause = 10;  // seconds between two requests
  static DateTime lastReqTimeEnterDungeon;
  const DateTime now = RefreshTimer::GetSyncTime();
  if (CalcCurWeddingNo(now) == 0) return UI::FloatingMessage("WeddingRoomNotOpen");
  if (TeamManager::InTeam()) return JoinAfterLeavingTheTeam(nullptr);
  if (std::abs((now - lastReqTimeEnterDungeon).TotalSeconds()) < Pause) return UI::FloatingMessage("WeddingEnterWait");
  lastReqTimeEnterDungeon = now;
  UI::Wait();
  NET::GAME_REQ::Request_EnterMarriageDungeon();
}

static void ShowWeddingStartNotify() {
  UI::MessageBox_YesNo("WeddingStart", [](bool isYes) {
    if (!isYes) return;
    if (TeamManager::InTeam()) JoinAfterLeavingTheTeam(ShowWeddingStartNotify);
    else NET::GAME_REQ::Request_EnterMarriageDungeon();
  });
}

// The figure of lover 1 or 2, in the costume of this slot.
static void BindCharacters(int lover, const std::string& name, const std::string& jobID) {
  const Row config = weddingConfig(), job = DataListManager::inst.GetData("Job", jobID);
  const auto costumes = ListIn(config, job.Get("Gender") == "f" ? "FemaleSet" : "MaleSet");
  const int slot = CalcCurWeddingNo(RefreshTimer::GetSyncTime());
  const auto costume = Split(EntryOf(costumes, slot >= 1 && slot <= std::ssize(costumes) ? slot - 1 : 0), ":");
  const auto place = ListIn(config, Format("Lover{0}Position", lover));

  auto info = Make<Actor_Info>();
  info->id = config.GetInt(Format("Lover{0}ID", lover));
  info->type = ActorType::WEDDINGCHAR;
  info->isWeddingModel = true;
  info->name = name;
  info->jobID = jobID;
  info->hudIcon = job.GetString("face_Icon");
  info->rootId = ToInt(EntryOf(costume, 0));
  info->headTopId = ToInt(EntryOf(costume, 1));
  info->hp = 100;
  info->nature.Set(NatureType::CAL_HP, info->hp);
  info->nature.Set(NatureType::PRO_MAX_HP, info->hp);
  info->lookAngle = ToInt(EntryOf(place, 0));
  info->cPos = {ToFloat(EntryOf(place, 1)), ToFloat(EntryOf(place, 3))};
  CharacterManager::AddActor(info);
}

void SetDefaultItemSelect(int stage) {
  name1GiftSelected = EntryOf(ListIn(StageRow(stage), "GroomGiftDesc"), 0);
  name2GiftSelected = EntryOf(ListIn(StageRow(stage), "BrideGiftDesc"), 0);
}

static void PlayWeddingEffect(int index) {
  constexpr const char* weddingStartEffect[] = {"Eff_hunli_tx01", "Eff_hunli_tx02", "Eff_hunli_huaban"};
  if (isEffectOn && index >= 0 && index < std::ssize(weddingStartEffect)) EFF::ScreenEffect(weddingStartEffect[index]);
}

static std::string AnyOf(const std::vector<std::string>& texts) {
  return texts.empty() ? "" : texts[RAND::Index(0, static_cast<int>(texts.size()))];
}

static void OnGetWeddingItemSelect(const PKS_ZC_LOVER_SELECT& m) {
  constexpr struct {
    const char *gifts, *words;
    std::string* chosen;
  } givers[] = {{"GroomGiftDesc", "Lover1", &name1GiftSelected},
                {"BrideGiftDesc", "Lover2", &name2GiftSelected},
                {"AudienceGiftDesc", "Audience", nullptr}};
  if (m.Identity < 1 || m.Identity > 3) return;
  const auto& giver = givers[m.Identity - 1];
  const int stage = m.State - 1;
  const std::string gift = EntryOf(ListIn(StageRow(stage), giver.gifts), m.SelectIndex);
  if (gift.empty()) return;
  if (giver.chosen) *giver.chosen = gift;
  if (giver.chosen && stage == Start) PlayWeddingEffect(m.SelectIndex);
  const Row texts = DataListManager::inst.GetDataList("WeddingBarrageText")->GetByIndex(stage);
  const std::string words =
      AnyOf(Split(texts.Get(Format("{0}Index{1}", giver.words, m.SelectIndex + 1)), ":", EmptyParts::Drop));
  if (!words.empty()) barrage.AddToBarrageQueue(m.Name, Format(words, gift), m.Camp, m.SelectIndex);
}

}  // namespace WeddingManager

void DungeonBegins::Wedding() {
  if (WeddingManager::weddingConfig().GetInt("MapID") != MapManager::zoneID) return;
  WeddingManager::RewardDiamond = 0;  // those of an earlier ceremony
  WeddingManager::myNums.clear();
  NET::GAME_REQ::Request_GetWeddingCurrentIdentity();
}

namespace NET::GAME_RES {

bool OnWeddingNotifyParties(const PKS_ZC_LOVER_NOTIFY_PARTIES&) {
  WeddingManager::ShowWeddingStartNotify();
  return true;
}

bool OnEnterMarriageDungeon(const PKS_ZC_ENTER_MARRIAGE_DUNGEON& m) {
  enum { InATeam = 2, NotOpen = 69 };
  UI::ReleaseWait();
  if (m.result == NotOpen) UI::FloatingMessage("WeddingRoomNotOpen");
  if (m.result == InATeam) UI::FloatingMessage("WeddingRoomInTeamError");
  return true;
}

bool OnGetCurrentWeddingIdentity(const PKS_ZC_LOVER_GET_CURRENT_IDENTITY& m) {
  using namespace WeddingManager;
  const std::string& me = PLAYER::CurrentActorInfo()->name;
  isHost = me == m.Name1 || me == m.Name2;
  if (isHost) isGroom = me == m.Name1;
  weddingName1 = m.Name1;
  weddingName2 = m.Name2;
  BindCharacters(1, m.Name1, m.Sex1);
  BindCharacters(2, m.Name2, m.Sex2);
  if (auto screen = UI::GetPanelExist<Panel_Wedding>()) screen->Invalidate();
  return true;
}

bool OnWeddingItemSelect(const PKS_ZC_LOVER_SELECT& m) {
  WeddingManager::OnGetWeddingItemSelect(m);
  WeddingManager::RewardDiamond = m.TotalDiamond;
  if (m.Uid != PLAYER::current_character_uid) return true;
  WeddingManager::myNums.assign(m.Nums.begin(), m.Nums.end());
  if (auto cards = UI::GetPanelExist<Panel_WeddingReward>()) cards->UpdateMyNums();
  if (m.RewardNum > 0)
    UI::RewardToast(GainText(m.RewardId, m.RewardNum), 200, 1, {.soundpath = SOUND_PATH::GetReward, .start_delay = 1});
  return true;
}

bool OnWeddingResult(const PKS_ZC_LOVER_REWARD_NUMBER& m) {
  auto cards = UI::SetVisiblePanel<Panel_WeddingReward>(true);
  for (int prize = 0; prize < std::min({3, m.Numbers.Count(), m.MyCounts.Count()}); ++prize)
    cards->ShowCard(prize, m.Numbers[prize], m.MyCounts[prize]);
  return true;
}

bool OnGetBarrage(const PKS_ZC_LOVER_SEND_BULLET_SCREEN& m) {
  WeddingManager::barrage.AddToBarrageQueue(m.Name, m.BulletScreen, m.Camp, BarrageInfo::Typed);
  return true;
}

bool OnGetFirework(const PKS_ZC_LOVER_SEND_FIREWORKS& m) {
  using namespace WeddingManager;
  const Row config = weddingConfig();
  const std::string firework = EntryOf(ListIn(config, "FireworksName"), m.SelectIndex);
  if (firework.empty()) return true;
  PlayWeddingEffect(m.SelectIndex);
  barrage.AddToBarrageQueue(m.Name,
                            Format(config.Get("FireworksBarrage"), AnyOf(ListIn(config, "FireworksOption")), firework),
                            m.Camp, m.SelectIndex);
  return true;
}

}  // namespace NET::GAME_RES
