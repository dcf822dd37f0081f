#pragma once
#include "ui/view.h"

class Friend;

// A friend, or somebody who may become one.
class ListItem_Friends final : public View {
 public:
  enum class Mode { Heart, Chat, Delete, Stranger };  // what its two buttons do
  void Init(Shared<Friend> info, Mode mode);

 private:
  void ShowButton(std::string_view name, std::string_view icon, std::string_view captionKey);
  void OnFuncClick();
  void OnFightClick();
  void FriendDetail();
  void RemoveFriend();
  Shared<Friend> myInfo;
  Mode m_mode = Mode::Heart;
};

// A heart that has come today.
class ListItem_FriendsLove final : public View {
 public:
  void Init(Shared<Friend> info);

 private:
  void OnFuncClick();
  void FriendDetail();
  Shared<Friend> myInfo;
};
