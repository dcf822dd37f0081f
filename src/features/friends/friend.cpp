/*
 * Builds a player's record from whichever message names that player, and lets later answers change
 * it. Each message fills only some of the fields, and the rest keep their defaults or earlier
 * values. The result methods touch the record only when the server reports success, so a refused
 * request leaves it as it was.
 */
#include "features/friends/friend.h"

#include "base/date_time.h"
#include "base/number.h"
#include "config/rows.h"
#include "config/text.h"
#include "config/world_types.h"
#include "features/camps/camp_id.h"
#include "ui/text_format.h"

Friend::Friend(const FRIEND_SIMPLE_INFO& info)
    : uid(info.uid),
      level(info.level),
      name(info.name),
      jobId(info.jobId),
      rootId(info.root),
      power(info.power),
      faceurl(info.faceUrl),
      lastLogin(info.lastLogin),
      isLogin(info.isOnline),
      isSendHeart(info.alreadySent) {}

// The player is taken to be online here. FindResult in friends.cpp resets this for a searched
// player until the server has told.
Friend::Friend(const STRANGE_SIMPLE_INFO& info)
    : uid(info.uid),
      level(info.level),
      name(info.name),
      jobId(info.jobId),
      rootId(info.root),
      power(info.power),
      faceurl(info.faceUrl),
      isLogin(true) {}

// A heart that was returned also marks its sender as a friend. SetHeartParam leaves that flag
// alone, so a listed friend stays one.
Friend::Friend(const PKS_ZC_HEART_LIST::HeartInfo& info) : isMyFriend(info.sentBack) { SetHeartParam(info); }

void Friend::SetHeartParam(const PKS_ZC_HEART_LIST::HeartInfo& info) {
  uid = info.uid;
  name = info.name;
  isReceiveHeart = info.received;
  isSendHeart = info.sentBack;
}

std::string Friend::LastLoginTime() const {
  DateTime then;
  if (!DateTime::TryParse(lastLogin, then)) return "";
  return UI::TimeAgo(then);
}

std::string Friend::FaceIcon() const { return FaceOfJob(jobId); }

void Friend::SetEquipProp(const PKS_ZC_PLAYER_DETAIL_INFO& info) {
  uid = info.uid;
  name = info.name;
  jobId = info.jobId;
  level = info.level;
  power = info.power;
  lastMount = info.lastMount;
  dummyHeadTop = info.dummyHeadTop;
  familyName = info.familyName;
  // Cleared first, so that a record used again doesn't keep its old camp when the new one is
  // neither of the two.
  campName = "";
  if (info.camp == CampId::Freedom) campName = "自由联盟";
  if (info.camp == CampId::Royal) campName = "皇家卫队";
  BindEquipList(info.equipList);
  std::ranges::stable_sort(equipList, {}, &PKS_ZC_EQUIP_SIMPLE_INFO::equipIndex);
}

void Friend::BindEquipList(const List<PKS_ZC_EQUIP_SIMPLE_INFO>& list) {
  // The list has to be in place before the badges are looked up, because the lookup searches
  // equipList.
  equipList = list;
  campBadge = GetEquipIDByIndex(EquipSlot::CampBadge);
  vipBadge = GetEquipIDByIndex(EquipSlot::VipBadge);
  familyBadge = GetEquipIDByIndex(EquipSlot::ClanBadge);
}

int Friend::GetEquipIDByIndex(int index) const {
  // A plain search that doesn't rely on order, so it also works before SetEquipProp has sorted the
  // list.
  auto worn = std::ranges::find(equipList, index, &PKS_ZC_EQUIP_SIMPLE_INFO::equipIndex);
  return worn == equipList.end() ? 0 : worn->typeId;
}

// --- answers

void Friend::AddFriendResult(const PKS_ZC_ADD_FRIEND& msg) {
  if (msg.result != PKS_ZC_ADD_FRIEND::Result::SUCCESS) return;
  lastLogin = msg.lastLogin;
  isMyFriend = true;
}

void Friend::RemoveResult(const PKS_ZC_REMOVE_FRIEND& msg) {
  if (msg.result != PKS_ZC_REMOVE_FRIEND::Result::SUCCESS) return;
  isMyFriend = isSendHeart = isReceiveHeart = false;
  fDegree = 0;
}

void Friend::SendHeartResult(const PKS_ZC_SEND_HEART& msg) {
  // Success also makes the receiver a friend, whatever the record said before.
  if (msg.result == PKS_ZC_SEND_HEART::RESULT::SUCCESS) isSendHeart = isMyFriend = true;
}

void Friend::ReceiveHeartResult(const PKS_ZC_RECEIVE_HEART& msg) {
  if (msg.result == PKS_ZC_RECEIVE_HEART::RESULT::SUCCESS) isReceiveHeart = true;
}
