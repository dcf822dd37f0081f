#pragma once
#include <string>

#include "base/callback.h"
#include "base/list.h"
#include "net/messages/friends.h"

// Another player, as far as one knows them: a friend, or somebody who may become one.
//   Friend(uid).AddFriend(Bind(this, &Panel_Rank::AddFriendResult));
class Friend : public base::Tracked {
 public:
  explicit Friend(int uid = 0, int level = 0) : uid(uid), level(level) {}
  explicit Friend(const FRIEND_SIMPLE_INFO& info);
  explicit Friend(const STRANGE_SIMPLE_INFO& info);
  explicit Friend(const PKS_ZC_HEART_LIST::HeartInfo& info);
  explicit Friend(const PKS_ZC_PLAYER_DETAIL_INFO& info) { SetEquipProp(info); }

  int uid = 0, level = 0;
  std::string name;
  std::string jobId;  // a row of "Job"
  int rootId = 0, power = 0;
  int fDegree = 0;        // of the friendship; always 0, as no message has it
  std::string faceurl;    // of a photo, or ""
  std::string lastLogin;  // as the server writes it
  bool isLogin = false, isMyFriend = false;
  bool isReceiveHeart = false, isSendHeart = false;  // today: its heart is collected; it has got one
  std::string LastLoginTime() const;                 // "3天前"
  std::string FaceIcon() const;                      // the picture of its job
  void SetHeartParam(const PKS_ZC_HEART_LIST::HeartInfo& info);

  // --- known once its details were requested
  std::string campName, familyName;  // campName: "自由联盟", "皇家卫队" or ""
  int lastMount = 0, dummyHeadTop = 0;
  base::List<PKS_ZC_EQUIP_SIMPLE_INFO> equipList;
  int campBadge = 0, vipBadge = 0, familyBadge = 0;  // rows of "Card", or 0
  void SetEquipProp(const PKS_ZC_PLAYER_DETAIL_INFO& info);
  void BindEquipList(const base::List<PKS_ZC_EQUIP_SIMPLE_INFO>& list);
  int GetEquipIDByIndex(int index) const;  // 0: nothing is worn there

  // --- requests; the record needn't be kept until the answer
  void AddFriend(base::Callback<void(const PKS_ZC_ADD_FRIEND&)> answer);
  void Remove(base::Callback<void(const PKS_ZC_REMOVE_FRIEND&)> answer);
  void SendHeart(base::Callback<void(const PKS_ZC_SEND_HEART&)> answer);
  void ReceiveHeart(base::Callback<void(const PKS_ZC_RECEIVE_HEART&)> answer);
  void AskFight() const;  // invites to a duel, or says why not
  // What their answers do to the record.
  void AddFriendResult(const PKS_ZC_ADD_FRIEND& msg);
  void RemoveResult(const PKS_ZC_REMOVE_FRIEND& msg);
  void SendHeartResult(const PKS_ZC_SEND_HEART& msg);
  void ReceiveHeartResult(const PKS_ZC_RECEIVE_HEART& msg);

  // --- nothing in the game calls this
  std::string LastSendTime() const { return ""; }  // no message has it
};
using IFriend = Friend;
