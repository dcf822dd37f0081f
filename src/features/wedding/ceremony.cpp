// The way into a ceremony, its couple, and what everybody there gives and says.
#include <array>

#include "actors/character_manager.h"
#include "app/refresh_timer.h"
#include "app/steps.h"
#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/nature_type.h"
#include "config/rows.h"
#include "features/camps/gain_text.h"
#include "features/teams/team_manager.h"
#include "features/wedding/barrage.h"
#include "features/wedding/panel_wedding.h"
#include "features/wedding/panel_wedding_reward.h"
#include "features/wedding/wedding_manager.h"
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

// Until SetCurrentWeddingStatus learns the names of the couple, the player counts as host and
// groom. ForgetCeremony goes back to that, but leaves isEffectOn as it is.
bool isHost = true, isGroom = true, isEffectOn = false;
std::string weddingName1, weddingName2, name1GiftSelected, name2GiftSelected;
int RewardDiamond = 0;
// The numbers from the latest gift message that carried the player's own uid.
std::vector<int> myNums;
DateTime lastReqTimeEnterDungeon;
static DateTime attended;  // closing time of the ceremony that all this belongs to
// The stages of the gifts of groom and bride. On a bad line a choice may come after its stage, or before the game's own
// clock has begun it.
static std::array<int, 2> giftStages{-1, -1};

void BeginCeremony(DateTime closes) {
  // The closing time identifies a ceremony. A second call with the same time keeps the names,
  // gifts and comments gathered so far; another time starts afresh.
  if (attended == closes) return;
  ForgetCeremony();
  // Set after ForgetCeremony, which clears it.
  attended = closes;
}
void ForgetCeremony() {
  attended = {};
  isHost = isGroom = true;
  for (auto* text : {&weddingName1, &weddingName2, &name1GiftSelected, &name2GiftSelected}) text->clear();
  // Back to "no stage yet"; otherwise SetDefaultItemSelect would take the first stages of the next
  // ceremony for past ones and give no default gifts.
  giftStages = {-1, -1};
  RewardDiamond = 0;
  myNums.clear();
  // Empties only the queue. Comments already in a channel stay until InitBarrageSystem.
  barrage.allBarrageQueue.clear();
}

// --- the way in

void ShowWeddingStartNotify() {
  UI::MessageBox_YesNo("WeddingStart", [](bool isYes) { Request_EnterMarriageDungeon(isYes); });
}

void Request_EnterMarriageDungeon() { NET::GAME_REQ::Request_EnterMarriageDungeon(); }

void Request_EnterMarriageDungeon(bool isYes) {
  if (!isYes) return;
  // A player in a team is asked a second question first, and the request waits for that answer.
  if (TeamManager::InTeam())
    UI::MessageBox_YesNo("QuitTeamJoinWedding", "MESSAGE_YES", "MESSAGE_NO", JoinWeddingCallback);
  else Request_EnterMarriageDungeon();
}

void JoinWeddingCallback(bool isYes) {
  // A no leads back to the first question; a no there ends the matter.
  if (!isYes) return ShowWeddingStartNotify();
  if (!TeamManager::InTeam()) return Request_EnterMarriageDungeon();  // the partner has gone ahead
  // The flag is up before the team is left, so it is already set when the departure takes effect.
  // On this path no request to enter is sent from here.
  TeamManager::joinWeddingFlag.Begin();
  TeamManager::QuitTeam();
}

// --- the couple

void GetCurrentWeddingStatus() { NET::GAME_REQ::Request_GetWeddingCurrentIdentity(); }

// The figure of a lover, in the costume of this slot. `position` is a column.
static void BindCharacters(int id, const std::string& name, std::string_view position, const std::string& jobID) {
  const Row config = weddingConfig(), job = JobRow(jobID);
  const auto costumes = ListIn(config.Get(job.Get("Gender") == "f" ? "FemaleSet" : "MaleSet"));
  const int slot = CalcCurWeddingNo(RefreshTimer::GetSyncTime());
  // Slots count from 1, the list from 0: slot 2 takes the second costume. A slot outside the list
  // takes the first. The part before the colon becomes rootId, the one after it headTopId.
  const auto costume = Split(EntryOf(costumes, slot >= 1 && slot <= std::ssize(costumes) ? slot - 1 : 0), ":");
  const auto place = ListIn(config.Get(position));

  auto info = Make<Actor_Info>();
  info->id = id;
  info->type = ActorType::WEDDINGCHAR;
  info->isWeddingModel = true;
  info->name = name;
  info->jobID = jobID;
  info->hudIcon = job.GetString("face_Icon");
  info->rootId = ToInt(EntryOf(costume, 0));
  info->headTopId = ToInt(EntryOf(costume, 1));
  // The same number goes in as current and as greatest hp, so the figure counts as unhurt.
  info->hp = 100;
  info->nature.Set(NatureType::CAL_HP, info->hp);
  info->nature.Set(NatureType::PRO_MAX_HP, info->hp);
  info->lookAngle = ToInt(EntryOf(place, 0));
  // The place lists the angle first; the two coordinates are entries 1 and 3, and entry 2 is not
  // read.
  info->cPos = {ToFloat(EntryOf(place, 1)), ToFloat(EntryOf(place, 3))};
  CharacterManager::AddActor(info);
}

void SetCurrentWeddingStatus(const std::string& name1, const std::string& name2, const std::string& sex1,
                             const std::string& sex2) {
  const std::string& me = PLAYER::CurrentActorInfo()->name;
  isHost = me == name1 || me == name2;
  // For a guest, isGroom keeps the value it had, so it tells something only together with isHost.
  if (isHost) isGroom = me == name1;
  weddingName1 = name1;
  weddingName2 = name2;
  if (auto screen = UI::GetPanelExist<Panel_Wedding>()) screen->Invalidate();
  // sex1 and sex2 are passed on as job ids: BindCharacters looks up the job's row and takes the
  // gender, and with it the costume list, from there.
  BindCharacters(weddingConfig().GetInt("Lover1ID"), name1, "Lover1Position", sex1);
  BindCharacters(weddingConfig().GetInt("Lover2ID"), name2, "Lover2Position", sex2);
}

// --- gifts, comments and fireworks

void SendSelectWeddingItem(int index) { NET::GAME_REQ::Request_SelectWeddingItem(index); }
void Request_SendBarrage(const std::string& msg) { NET::GAME_REQ::Request_SendBarrage(msg); }
void Request_SendFirework(int index) { NET::GAME_REQ::Request_SendFirework(index); }

void SetDefaultItemSelect(int stage) {
  const auto begin = [stage](int& ofGift, std::string& gift, const std::vector<std::string>& gifts) {
    // A choice for this stage or a later one has already come and must not be replaced by the
    // default. If the groom's choice for stage 1 came early, giftStages[0] is 1 and his gift
    // stays, while the bride, still at 0, gets the first gift of the list.
    if (ofGift >= stage) return;
    ofGift = stage;
    gift = EntryOf(gifts, 0);
  };
  begin(giftStages[0], name1GiftSelected, GetGroomGiftList(stage));
  begin(giftStages[1], name2GiftSelected, GetBrideGiftList(stage));
}

static void PlayWeddingEffect(int index) {
  constexpr const char* weddingStartEffect[] = {"Eff_hunli_tx01", "Eff_hunli_tx02", "Eff_hunli_huaban"};
  // An index past the table, such as 3, plays nothing, so the lists of gifts and fireworks may be
  // longer than this one.
  if (isEffectOn && index >= 0 && index < std::ssize(weddingStartEffect)) EFF::ScreenEffect(weddingStartEffect[index]);
}

static std::string AnyOf(const std::vector<std::string>& texts) {
  // The upper bound is excluded, so three texts give an index from 0 to 2. The empty case needs
  // its own answer, because the draw would still return 0.
  return texts.empty() ? "" : texts[GetRandomInt(0, static_cast<int>(texts.size()))];
}

// What somebody says with gift `index` in a stage, from 1; `person` is how the columns begin.
static std::string CreateSelectItemBarrageText(std::string_view person, int stage, int index) {
  // The stage counts from 1 and the rows from 0. The columns count from 1 as well: the groom's
  // gift 0 in stage 1 reads row 0, column Lover1Index1.
  const Row texts = DataListManager::inst.GetDataList("WeddingBarrageText")->GetByIndex(stage - 1);
  return AnyOf(Split(texts.Get(Format("{0}Index{1}", person, index + 1)), ":", EmptyParts::Drop));
}

// `identity`: 1 the groom, 2 the bride, 3 a guest. `state`: the stage, from 1.
static void OnGetWeddingItemSelect(int identity, const std::string& name, int selectIndex, int state, int camp) {
  // In the order of `identity`, which is this index plus 1. Guests have no `chosen`: their gifts
  // are announced, but nothing of them is kept.
  constexpr struct {
    std::vector<std::string> (*gifts)(int stage);
    const char* person;
    std::string* chosen;
  } givers[] = {{GetGroomGiftList, "Lover1", &name1GiftSelected},
                {GetBrideGiftList, "Lover2", &name2GiftSelected},
                {GetAudienceGiftList, "Audience", nullptr}};
  // Both numbers come from the message and become indices below, so they are checked first.
  if (identity < 1 || identity > std::ssize(givers) || state < 1) return;
  const auto& giver = givers[identity - 1];
  const std::string gift = EntryOf(giver.gifts(state - 1), selectIndex);
  // No gift of that number: nothing is stored, played or said.
  if (gift.empty()) return;
  // A late choice must not overwrite the gift of a later stage: with giftStages at 1, one for
  // `state` 1 (stage 0) is still announced below, but not stored. A choice that comes early is
  // stored and moves the stage ahead, which keeps SetDefaultItemSelect from replacing it.
  if (giver.chosen && state - 1 >= giftStages[identity - 1]) {
    *giver.chosen = gift;
    giftStages[identity - 1] = state - 1;
    if (auto screen = UI::GetPanelExist<Panel_Wedding>()) screen->Invalidate();  // the story may be told already
    // Reached only for the couple's gifts, and not for a late one.
    if (state - 1 == Start) PlayWeddingEffect(selectIndex);
  }
  // Without a text for this gift no comment is queued, though the gift above still counts.
  if (const std::string words = CreateSelectItemBarrageText(giver.person, state, selectIndex); !words.empty())
    barrage.AddToBarrageQueue(name, Format(words, gift), camp, selectIndex);
}

// The index serves three times: for the name, for the screen effect and for the frame of the
// comment.
static void OnGetFirework(const std::string& name, int index, int camp) {
  const std::string firework = EntryOf(GetFireworkNames(), index);
  if (firework.empty()) return;
  PlayWeddingEffect(index);
  const std::string words = Format(weddingConfig().Get("FireworksBarrage"), AnyOf(GetFireworkTextOptions()), firework);
  barrage.AddToBarrageQueue(name, words, camp, index);
}

// Both lists begin with the first prize.
static void OnGetWeddingResult(const PKS_ZC_LOVER_REWARD_NUMBER& m) {
  auto cards = UI::SetVisiblePanel<Panel_WeddingReward>(true);
  // The shorter list decides, so no card reads past the end of either.
  const int prizes = std::min(m.Numbers.Count(), m.MyCounts.Count());
  // The cards don't follow the order of the prizes: the first prize is on card 2, the second on
  // card 1, the third on card 3.
  if (prizes > 2) cards->ShowCard3(m.Numbers[2], m.MyCounts[2]);
  if (prizes > 1) cards->ShowCard1(m.Numbers[1], m.MyCounts[1]);
  else cards->canClose = true;  // with a second prize, its card does this
  if (prizes > 0) cards->ShowCard2(m.Numbers[0], m.MyCounts[0]);
}

}  // namespace WeddingManager

void DungeonBegins::Wedding() {
  // Dungeons begin on other maps, too; the couple is asked for only on the wedding's own.
  if (WeddingManager::weddingConfig().GetInt("MapID") != MapManager::zoneID) return;
  WeddingManager::GetCurrentWeddingStatus();
}

namespace NET::GAME_RES {

void OnWeddingNotifyParties(const PKS_ZC_LOVER_NOTIFY_PARTIES&) { WeddingManager::ShowWeddingStartNotify(); }

void OnEnterMarriageDungeon(const PKS_ZC_ENTER_MARRIAGE_DUNGEON& m) {
  enum { InATeam = 2, NotOpen = 69 };
  // The wait ends whatever the result is. Results other than the two below show no message.
  UI::ReleaseWait();
  if (m.result == NotOpen) UI::FloatingMessage("WeddingRoomNotOpen");
  if (m.result == InATeam) UI::FloatingMessage("WeddingRoomInTeamError");
}

void OnGetCurrentWeddingIdentity(const PKS_ZC_LOVER_GET_CURRENT_IDENTITY& m) {
  WeddingManager::SetCurrentWeddingStatus(m.Name1, m.Name2, m.Sex1, m.Sex2);
}

void OnWeddingItemSelect(const PKS_ZC_LOVER_SELECT& m) {
  WeddingManager::OnGetWeddingItemSelect(m.Identity, m.Name, m.SelectIndex, m.State, m.Camp);
  WeddingManager::SetRewardDiamond(m.TotalDiamond);
  // Gift and diamond total concern everybody present; what follows concerns only the giver.
  if (m.Uid != PLAYER::current_character_uid) return;
  // Replaces the earlier numbers, and does so before the panel is told to update.
  WeddingManager::myNums.assign(m.Nums.begin(), m.Nums.end());
  if (auto cards = UI::GetPanelExist<Panel_WeddingReward>()) cards->UpdateMyNums();
  if (m.RewardNum > 0)
    UI::RewardToast(GainText(m.RewardId, m.RewardNum), 200, 1, {.soundpath = SOUND_PATH::GetReward, .start_delay = 1});
}

void OnWeddingResult(const PKS_ZC_LOVER_REWARD_NUMBER& m) { WeddingManager::OnGetWeddingResult(m); }

void OnGetBarrage(const PKS_ZC_LOVER_SEND_BULLET_SCREEN& m) {
  WeddingManager::barrage.AddToBarrageQueue(m.Name, m.BulletScreen, m.Camp, BarrageInfo::Typed);
}

void OnGetFirework(const PKS_ZC_LOVER_SEND_FIREWORKS& m) {
  WeddingManager::OnGetFirework(m.Name, m.SelectIndex, m.Camp);
}

}  // namespace NET::GAME_RES
