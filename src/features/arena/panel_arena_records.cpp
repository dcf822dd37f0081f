/*
 * Fills two lists, past fights and the ranking, from the server's messages. A tap on a tab only
 * sends a request; the matching Update method switches the visible list and builds its rows from
 * the message it is given. Both kinds of row share the helpers for the face, the arrow of a rank
 * change and the tap that opens a player's details. UpdateRankPanel also leaves the number of rows
 * in m_ranked, which a tap on the player's own line needs to work out how far to scroll.
 */
#include "features/arena/panel_arena_records.h"

#include <algorithm>

#include "app/refresh_timer.h"
#include "base/number.h"
#include "config/rows.h"
#include "engine/controls/events.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/arena/arena.h"
#include "features/arena/jjc_manager.h"
#include "hud/friend_answers.h"
#include "net/requests/arena.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "ui/captions.h"
#include "ui/list.h"
#include "ui/notices.h"
#include "ui/small_parts.h"
#include "ui/ui.h"
#include "ui/wait.h"

COMPONENT(ListItem_ArenaRec)
COMPONENT(ListItem_RankRec)
COMPONENT(Panel_ArenaRecords)

static void ShowArenaFace(FaceIcon& face, const std::string& faceUrl, const std::string& job) {
  face.Show(faceUrl, FaceOfJob(job));
}

static void TargetDetail(int uid) {
  constexpr int JJC_ROBOT_BEGIN_UID = 9900000;
  // Uids from 9900000 up belong to robots, so a tap on one does nothing, as with 0 or a negative
  // uid; 9899999 is still looked up.
  if (uid < 1 || uid >= JJC_ROBOT_BEGIN_UID) return;
  // This returns before UI::Wait, so no wait is begun for a request that isn't made.
  if (uid == PLAYER::current_character_uid) return UI::FloatingMessage("IsMyself");
  UI::Wait();
  ShowPlayerDetail(uid);
}
static void ShowDetailOnTap(View& row, int uid) {
  Listen(row.object).click = Bind(&row, [uid](Ptr<Object>) { TargetDetail(uid); });
}

// An arrow and the number of places.
static void ShowRankChange(Object& part, std::int64_t places, bool isUp) {
  constexpr Color Up{0.55f, 0.82f, 0.44f}, Down{0.99f, 0.55f, 0.35f};
  auto number = part.GetBelow<Label>();
  // The sign is dropped because the arrow and the colour already tell the direction. The count has
  // 64 bits, so the difference of two int ranks always fits.
  number->SetText(ToText(std::abs(places)));
  number->SetColour(isUp ? Up : Down);
  part.GetBelow<Sprite>()->SetSpriteName(isUp ? "rank_up" : "rank_down");
}

// --- rows

void ListItem_ArenaRec::InitRecord(const PKS_ZC_JJC_SHOW_VS_RECORD::Record& fight) {
  constexpr int WonWithoutChange = 100000;
  // Taken from the raw value, before the marker is turned into 0. A rankChange of 100000 is thus a
  // win with no change, 5 is a win with 5 places, and -3 is a defeat that shows 3 with the down
  // arrow.
  const bool won = fight.rankChange > 0;
  const int change = fight.rankChange == WonWithoutChange ? 0 : fight.rankChange;
  // This is the server's own index of the fight, not the place of the row. The camera button sends
  // it back to ask for the replay.
  mIndex = fight.index;
  ShowArenaFace(*Child<FaceIcon>("Face"), fight.faceUrl, fight.jobId);
  Child<Label>("Label_RecName")->SetText(fight.name);
  DateTime fought;
  const bool isDated = DateTime::TryParse(fight.time, fought);
  // A time that can't be parsed leaves the label empty, as an age counted from the default date
  // would mean nothing.
  Child<Label>("Label_FightTime")->SetText(isDated ? Arena::GetLastTime(RefreshTimer::GetSyncTime() - fought) : "");
  Child<Sprite>("Sprite_FightResult")->SetSpriteName(won ? "win" : "fail");
  // Switched on while its parts are looked up and filled, then hidden again below when the fight
  // moved no place.
  Child("Change")->SetActive(true);
  ShowRankChange(*Child("Change"), change, won);
  Child("Change")->SetActive(change != 0);
  Clicks({{"Camera", &ListItem_ArenaRec::OnCameraBtnClick}});
  ShowDetailOnTap(*this, fight.uid);
}

void ListItem_ArenaRec::InitRank(int hairId, const std::string& name, int level, int rank) {
  Child<FaceIcon>("Face")->Show("", "hud_face_" + ToText(hairId));
  Child<Label>("Label_RecName")->SetText(name);
  Child<Label>("Label_FightTime")->SetText(ToText(level));
  auto place = Child<Label>("Label_FightResult");
  place->SetText(ToText(rank));
  // The first three ranks get sizes 80, 70 and 60, and the rest get 50.
  place->SetFontSize(rank >= 1 && rank <= 3 ? 90 - 10 * rank : 50);
  for (auto part : {"Sprite_FightResult", "Change", "Sprite_Camera"}) Child(part)->SetActive(false);
}

void ListItem_ArenaRec::OnCameraBtnClick() {
  JJCManager::AwaitFight();
  NET::GAME_REQ::Request_JJCShowReply(mIndex);
}

void ListItem_RankRec::Init(const PKS_ZC_JJC_PC_RANK_INFO& player, int rank) {
  auto row = object->Get<RankRow>();
  row->Show(rank, player.name, "Lv" + ToText(player.level), player.pc_uid == PLAYER::current_character_uid);
  ShowArenaFace(*row->Face(), player.faceUrl, player.Job);
  ShowDetailOnTap(*this, player.pc_uid);
}

// --- the screen

void Panel_ArenaRecords::OnFightRecBtnClick() {
  UI::Wait();
  NET::GAME_REQ::Request_GetArenaChallengeList();
}
void Panel_ArenaRecords::OnRankListBtnClick() {
  UI::Wait();
  NET::GAME_REQ::Request_GetArenaRankList();
}

void Panel_ArenaRecords::OnAwake() {
  UI::AddPanel(this);
  UI::SetCaptions(object, {{"rankDiff", "ArenaRankDiff"}});
  Clicks(
      {{"RecBack", &Panel_ArenaRecords::OnRecBackBtnClick}, {"RankList/Top", &Panel_ArenaRecords::OnMyRankBtnClick}});
  Listen(Child("Sprite_ShowFightRec")).click = [](Ptr<Object>) { OnFightRecBtnClick(); };
  Listen(Child("Sprite_ShowRank")).click = [](Ptr<Object>) { OnRankListBtnClick(); };
}

void Panel_ArenaRecords::ShowRecordSubList(bool ranks) {
  // Each tab button is shown only beside the other list, so the player can't ask again for the
  // list already open.
  for (auto name : {"RankList", "Sprite_ShowFightRec"}) Child(name)->SetActive(ranks);
  for (auto name : {"FightRecList", "Sprite_ShowRank"}) Child(name)->SetActive(!ranks);
}

void Panel_ArenaRecords::UpdateFightRecPanel(const PKS_ZC_JJC_SHOW_VS_RECORD& m) {
  ShowRecordSubList(false);
  FillList<ListItem_ArenaRec>(Child("FightRecList/ScrollView/Grid"), m.recordList.Count(),
                              [&](auto& row, int i) { row.InitRecord(m.recordList[i]); });
}

void Panel_ArenaRecords::UpdateRankPanel(const PKS_ZC_JJC_SHOW_RANK& m) {
  ShowRecordSubList(true);
  m_ranked = m.rank_info_list.Count();
  // A row's number comes from its place in the message, not from a field, so the message has to
  // arrive in order of rank.
  FillList<ListItem_RankRec>(Child("RankList/ScrollView/Grid"), m_ranked, [&](auto& row, int i) {
    row.Init(m.rank_info_list[i], i > Arena::MaxNumRank() ? 0 : i + 1);
  });
  const Actor_Info& me = *PLAYER::CurrentActorInfo();
  auto own = Child<RankRow>("RankList/Top");
  own->Show(PLAYER::rank, me.name, "Lv" + ToText(me.level), true);
  own->Face()->Show(me.faceUrl, me.hudIcon);
  // A smaller rank is a better one, so a negative difference is a rise: from 12 yesterday to 7
  // today gives -5, shown as 5 with the up arrow. Widening before the subtraction keeps it from
  // overflowing.
  const std::int64_t diff = std::int64_t{PLAYER::rank} - PLAYER::yesterdayRank;
  ShowRankChange(*Child("RankList/Top/Change"), diff, diff < 0);
}

void Panel_ArenaRecords::OnMyRankBtnClick() {
  // Maps the first rank to 0 and the last row to 1: with 101 rows, rank 51 gives 50 / 100 = 0.5.
  // The max avoids a division by zero when the list has one row or none, and the clamp sends a
  // rank beyond the list to its end and rank 0 to its start.
  const float part = (static_cast<float>(PLAYER::rank) - 1) / static_cast<float>(std::max(1, m_ranked - 1));
  Child<ScrollView>("RankList/ScrollView")->SetPart(true, std::clamp(part, 0.f, 1.f));
}
