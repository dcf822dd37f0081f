#pragma once
#include "ui/view.h"

class Friend;
struct PKS_ZC_RECEIVE_HEART;
struct PKS_ZC_REMOVE_FRIEND;
struct PKS_ZC_SEND_HEART;

// A friend, or somebody who may become one. By the time of an answer the row may show somebody else.
class ListItem_Friends final : public View {
 public:
  enum class Mode { Heart = 1, Stranger, Delete, Chat };  // what its two buttons do
  void Init(Shared<Friend> info, Mode mode);
  void Switch(Mode mode);
  void OnInvalidate();  // the stranger has become a friend

 private:
  void EnableHeart();
  void EnableAdd();
  void EnableDelete();
  void EnableChat();
  void SetButton(std::string_view name, std::string_view icon, std::string_view captionKey,
                 void (ListItem_Friends::*click)());
  void AddFriend();
  void OnSendLoveClick();
  static void SendLoveResult(const PKS_ZC_SEND_HEART& m);
  void RemoveFriend();
  static void RemoveConfirm(bool isYes, Friend& leaving);
  static void RemoveResult(const PKS_ZC_REMOVE_FRIEND& m);
  void OnFightClick();
  void OnChatClick();
  void FriendDetail();
  Shared<Friend> myInfo;
};

// A heart that has come today.
class ListItem_FriendsLove final : public View {
 public:
  void Init(Shared<Friend> info);

 private:
  void OnReceiveClick();
  static void ReceiveHeartResult(const PKS_ZC_RECEIVE_HEART& m);
  void OnSendClick();
  static void SendLoveResult(const PKS_ZC_SEND_HEART& m, const std::string& name);
  void FriendDetail();
  Shared<Friend> myInfo;
};
