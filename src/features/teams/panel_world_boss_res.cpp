/*
 * Shows the outcome of a boss fight: the player's rank and rewards, who struck last, and behind a
 * toggle the ranking by damage. TeamBoss::ShowResult calls Init with the server's message and then
 * makes the panel visible. Init writes the contents into mLabels, which OnAwake must have
 * collected by then; OnOpen starts the sounds and the countdown to closing. Init is more than
 * display: it also takes the stamina that the fight cost from the player's held amount.
 */
#include "features/teams/panel_world_boss_res.h"

#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/friends/friend.h"
#include "features/friends/friends.h"
#include "features/teams/team_pictures.h"
#include "hud/auto_hunt.h"
#include "hud/friend_answers.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/slow_motion.h"
#include "scene/sound.h"
#include "ui/count_seconds.h"
#include "ui/small_parts.h"
#include "ui/text_format.h"
#include "ui/ui.h"

COMPONENT(ListItem_WorldBossRes)
COMPONENT(Panel_WorldBossRes)

// --- a fighter

void ListItem_WorldBossRes::Init(const PKS_ZC_DAMAGE_RANK& fighter, std::int64_t allDamage) {
  m_uid = fighter.uid;
  const bool isMe = m_uid == PLAYER::current_character_uid;
  // Multiplies before dividing, or whole numbers would turn nearly every share into 0. It does so
  // in 64 bits, as 30000000 * 100 no longer fits in 32. The result is rounded down: 1 of 3 gives
  // 33, so the shares may add up to less than 100. A total of 0 gives 0 and no division.
  const std::int64_t share = allDamage > 0 ? std::int64_t{fighter.damage} * 100 / allDamage : 0;
  const auto damage = Format("{0}{1}({2}%)", TEXT::LABEL("CauseDamage"), UI::CoinFormat(fighter.damage), share);
  object->Get<RankRow>()->Show(fighter.rank, fighter.name, damage, isMe);
  Child<Sprite>("Sprite_Camp")->SetSpriteName(CampCrest(fighter.camp));
  // No button for the player's own row, nor for somebody who is a friend already.
  Child("Sprite_AddFriend")->SetActive(!isMe && !Friends::GetFriend(m_uid));
  Clicks({{"AddFriend", &ListItem_WorldBossRes::OnAddFriendBtnClick}});
}

void ListItem_WorldBossRes::OnAddFriendBtnClick() {
  Friend(m_uid).AddFriend(Bind(this, &ListItem_WorldBossRes::AddFriendResult));
}
void ListItem_WorldBossRes::AddFriendResult(const PKS_ZC_ADD_FRIEND& m) { TellFriendAdded(m); }

// --- the screen

static std::int64_t CalcAllDamage(const List<PKS_ZC_DAMAGE_RANK>& fighters) {
  // The sum is 64 bits wide because the damage of several fighters together can exceed an int.
  std::int64_t sum = 0;
  for (auto& fighter : fighters) sum += fighter.damage;
  return sum;
}
static int GetTodayCount() { return PLAYER::HeldCoin(CurrenciesType::TeamBossDungeonCount); }

void Panel_WorldBossRes::OnAwake() {
  UI::AddPanel(this);
  EnableFade(0.3f, 0.15f);
  mLabels = UI::GetUIElement<Label>(object);
  Clicks({{"Close", &Panel_WorldBossRes::OnButtonClose}, {"Rank", &Panel_WorldBossRes::OnRankBtnClick}});
}

void Panel_WorldBossRes::Init(const PKS_ZC_DUNGEON_REWARD& m, const std::string& bossName) {
  // The boss part may be missing from the message. An empty one then stands in, so the steps below
  // run without null checks and the ranking has no rows.
  const BossPart boss = m.teamBossReward ? *m.teamBossReward : BossPart{};
  ShowOwnRank(boss.rank);
  ShowKiller(boss);
  ShowOwnRewards(m.Rewards);

  // Summed once over the whole ranking, so that each row's share refers to the same total.
  const std::int64_t allDamage = CalcAllDamage(boss.rankList);
  FillList<ListItem_WorldBossRes>(Child("Rank/ScrollView/Grid"), boss.rankList.Count(),
                                  [&](auto& row, int i) { row.Init(boss.rankList[i], allDamage); });
  mLabels["RankTip"]->SetText(Format(TEXT::LABEL("WorldBossResRankTip"), bossName, boss.heroName));

  const int left = GetTodayCount();
  // An empty reward list is read as having dealt no damage, and that message goes before the one
  // about the count.
  if (m.Rewards.empty()) mLabels["Tip"]->SetText(TEXT::MESSAGE("NoDamage"));
  else mLabels["Tip"]->SetText(left < 0 ? TEXT::MESSAGE("NoCount") : "");
  mLabels["TextValue"]->SetText(left > 0 ? Format("[C2B0A0]{0}[-][FFD53A]{1}[C2B0A0]{2}[-]", TEXT::LABEL("BossTime"),
                                                  left, TEXT::LABEL("BossTimeValue"))
                                         : "");
}

void Panel_WorldBossRes::ShowOwnRank(int rank) {
  constexpr int Medals = 3;
  // Ranks 1 to 3 show "medal_1" to "medal_3" and no number; from 4 on the number stands alone. A
  // rank of 0 or less shows neither.
  const bool hasMedal = rank >= 1 && rank <= Medals;
  auto medal = Child<Sprite>("All/Medal");
  medal->object->SetActive(hasMedal);
  if (hasMedal) medal->SetSpriteName("medal_" + ToText(rank));
  mLabels["RankValue"]->SetText(rank > Medals ? ToText(rank) : "");
  mLabels["GoldTimes"]->SetText("");
  // The setting is a list of rank and factor pairs: with "1:2|2:1.5", rank 2 shows 1.5. Entries
  // without a colon are passed over, and a rank that isn't listed leaves the label empty.
  for (auto& entry : Split(ConstConfig().Get("TeamBossRankFactor"), "|"))
    if (auto parts = Split(entry, ":"); parts.size() > 1 && ToInt(parts[0]) == rank)
      mLabels["GoldTimes"]->SetText(Format(TEXT::LABEL("WorldBossResGold"), ToFloat(parts[1])));
}

// Experience and gold are numbers beside their icons.
bool Panel_WorldBossRes::ShowSum(const PKS_ZC_REWARD_ITEM& reward, std::string_view suffix) {
  const auto coin = static_cast<CurrenciesType>(reward.RewardId);
  // False tells ShowOwnRewards that this reward is a thing and belongs among the item icons.
  if (coin != CurrenciesType::Exp && coin != CurrenciesType::GOLD) return false;
  // Coin and suffix make the label's name: Exp with "Value1" is "ExpValue1" for the player, with
  // "Value2" it is the killer's. The text is replaced, not added to, so a second entry of the same
  // coin would overwrite the first.
  mLabels[Format("{0}{1}", coin == CurrenciesType::Exp ? "Exp" : "GOLD", suffix)]->SetText(ToText(reward.Number));
  return true;
}

void Panel_WorldBossRes::ShowKiller(const BossPart& boss) {
  // The message names the killer by name and not by uid, so names are compared here and in the
  // search below.
  const bool isMe = boss.heroName == PLAYER::CurrentActorInfo()->name;
  mLabels["KillReward"]->SetText(TEXT::LABEL(isMe ? "WorldBossResKillReward1" : "WorldBossResKillReward2"));
  Child("All/killReward")->SetActive(isMe);
  Child("All/hero")->SetActive(!isMe);
  // The rewards may lack either coin, and the labels would then still show an earlier result.
  for (auto sum : {"ExpValue2", "GOLDValue2"}) mLabels[sum]->SetText("0");
  for (auto& reward : boss.Rewards) ShowSum(reward, "Value2");
  mLabels["PName"]->SetText(boss.heroName);
  auto crest = Child<Sprite>("All/hero/Sprite_PCamp");
  // The killer's camp is known only from the ranking, so the crest stays off unless the name is
  // found there.
  crest->SetEnabled(false);
  for (auto& fighter : boss.rankList) {
    if (fighter.name != boss.heroName) continue;
    crest->SetSpriteName(CampCrest(fighter.camp));
    crest->SetEnabled(true);
  }
}

void Panel_WorldBossRes::ShowOwnRewards(const List<PKS_ZC_REWARD_ITEM>& rewards) {
  constexpr auto Stamina = CurrenciesType::Physical;  // among the rewards, it is what the fight has cost
  for (auto sum : {"ExpValue1", "GOLDValue1"}) mLabels[sum]->SetText("0");
  std::vector<UI::Reward> things;
  for (auto& reward : rewards) {
    // This entry is subtracted: 80 held and a Number of 20 leave 60. The difference is taken in 64
    // bits and Saturate brings it back into range. Running this twice for one message would charge
    // the player twice.
    if (reward.RewardId == static_cast<int>(Stamina))
      PLAYER::Currrencise()->Set(Stamina, Saturate(std::int64_t{PLAYER::HeldCoin(Stamina)} - reward.Number));
    else if (!ShowSum(reward, "Value1")) things.push_back({reward.RewardId, reward.Number});
  }
  FillRewards(Child("All/Item"), things);
}

void Panel_WorldBossRes::OnOpen() {
  PLAYER::StopAutoHunt();
  Start(SOUND::PlaySoundDelay("Sound/system/dun_complete2", 0.15f));
  Start(SOUND::PlaySoundDelay("Sound/system/jjc_huanhu", 0.3f));
  // After 60 seconds the panel closes by the same OnButtonClose as the Close button.
  Start(UI::CountSeconds(60, Bind(this, &Panel_WorldBossRes::ShowSeconds),
                         Bind(this, &Panel_WorldBossRes::OnButtonClose)));
  Start(Open_delaytime(0.41f));
  ShowRanking(false);
}

Routine Panel_WorldBossRes::Open_delaytime(float delay) {
  co_await Seconds(delay);
  // Ends slow motion that may still be running, 0.41 seconds after the panel opens.
  SlowMotion::EndAll();
  SOUND::PlaySound("Sound/system/sys_status_wiz_up");
}

void Panel_WorldBossRes::ShowSeconds(int left) {
  mLabels["Timer"]->SetText(Format("[FF4A4A]{0:D2}[-][FFD53B]秒之后自动关闭[-]", left));
}

void Panel_WorldBossRes::ShowRanking(bool shown) {
  Child("Rank")->SetActive(shown);
  Child("All")->SetActive(!shown);
  mLabels["RankText"]->SetText(TEXT::LABEL(shown ? "returnRes" : "viewRank"));
}
// The side on show is read from the object itself, so there is no flag that could disagree with
// it.
void Panel_WorldBossRes::OnRankBtnClick() { ShowRanking(!Child("Rank")->Active()); }
