#pragma once
#include "ui/elements.h"
#include "ui/view.h"

struct PKS_ZC_ADD_FRIEND;
struct PKS_ZC_PLAYER_DETAIL_INFO;
struct TeamMember;
namespace engine {
class Label;
class Picture;
class Sprite;
}  // namespace engine

// One member of the player's team.
class Widget_TeamItem final : public View {
 public:
  void OnInit(Shared<TeamMember> member);
  void OnInvalidate();
  Shared<TeamMember> member;

 protected:
  void Created() override;

 private:
  TaskHandle StartTimer(int applyUid, bool wantsToJoin);
  void OnClickMe(Ptr<Object> go);
  void OnFollowBtnClick();
  void ShowFace();
  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Ref<Picture> texture;
};

// The other members of the player's team, and what one can do with each of them. Shares its place with the quests.
class Widget_Team final : public View {
 public:
  static bool IsOpen, IsVisible;
  void OnInit();
  void OnInvalidate();
  void Show();
  void Hide();
  void Rest();                // without a team
  void GiveWay(bool isAway);  // something of the zone takes its place
  void ShowPopMenu(int index, Shared<TeamMember> member);

  // If the player doesn't answer these, they answer themselves after a while.
  static TaskHandle OnTransferCaptain(int applyUid);
  static TaskHandle OnJoinTeam(int applyUid);
  static void OnStopCoroutine(int applyUid);

  // --- nothing in the game calls this
  bool IsTeamShow() const;

 protected:
  void Created() override;

 private:
  static constexpr int Slots = 3;
  void Slide(bool shown);
  void OnLeaveBtnClick();
  void OnFriendBtnClick();
  void OnEquipBtnClick();
  void OnTransferBtnClick();
  void OnKickBtnClick();
  void RemoveConfirm(bool isYes);
  void AddFriendResult(const PKS_ZC_ADD_FRIEND& m);
  static TaskHandle StartTimer(int applyUid, bool wantsToJoin);

  Ref<Object> hudGroup, popMenu, leaveBtn, friendBtn, equipBtn, transferBtn, kickBtn;
  Ref<Sprite> popBg;
  Shared<TeamMember> m_chosenMember;
  bool m_isAway = false;
};
