#pragma once
#include <bitset>

#include "base/date_time.h"
#include "ui/panel.h"

class Widget_Action_new;
class Widget_BuffList;
class Widget_DeviceInfoBar;
class Widget_Function;
class Widget_HonorBattleInfo;
class Widget_Hud_Boss;
class Widget_Hud_Player;
class Widget_Hud_Target;
class Widget_LeaveDungeon;
class Widget_LeaveParty;
class Widget_PartyTimer;
class Widget_PassNow;
class Widget_Quest;
class Widget_Team;
class Widget_WorldBoss;

// The HUD's root: everything that stands around the world while the player walks and fights. It makes and places its
// widgets, and the rest of the game reaches them through it.
class Panel_PlayerInfoSimple final : public IPanel {
 public:
  void OnAwake() override;
  void OnStart() override;
  void OnOpen() override;
  void OnInvalidate() override;
  void OnUpdate() override;

  // Each marks one part to be redrawn in the next frame.
  void Invalidate_PlayerHud() { Redraw(PlayerHud); }
  void Invalidate_TargetHud() { Redraw(TargetHud); }
  void Invalidate_ExpBar() { Redraw(ExpBar); }
  void Invalidate_Quest() { Redraw(Quest); }
  void Invalidate_Team() { Redraw(Team); }
  void Invalidate_Resources() { Invalidate(); }
  void Invalidate_Function() { Redraw(Function); }
  void Invalidate_Buff() { m_buffsChanged = true; }
  void Invalidate_Email() { Invalidate(); }
  void Invalidate_Activity() { Invalidate(); }

  // --- the player and the target
  void UpdateName(std::string_view name);
  void InitPlyaer_HudIcon(std::string_view hudicon, bool isNewIcon);
  void ShowCaptain(bool isVisible);
  void SetPlayerEvent(bool enable);  // its red dot
  bool IsVisible_TargetHud() const;
  void notInvalidate_TargetHud();  // hides the target

  // --- the entries at the top
  void ShowMenu(bool isVisible);
  void EnableFunctionMenu(bool isEnable);
  bool Function_IsMenuVisible() const;
  void Function_RedDot();
  void HideFuncEmailRedDot();
  void ShowShopTip(float discount);  // in tenths: 8 is four fifths of the price
  void SetToggleFunction();
  Vector3 PlaceOfFeature(int limit) const;  // in the world: its entry, or the player's portrait when it has none

  // --- the unfolding menu, and the buttons around it
  bool Action_IsShowTime() const;  // it is unfolded
  void ActionToggleClick();
  void SetActionAutoHunt(bool isEnable);  // whether the button is there
  void SetAutoHuntWork(bool enable);
  bool IsAutoHunt() const;
  void SetActionEffMask(bool isEnable);  // the button that hides effects
  void SetEffMaskWork(bool enable);
  bool IsEffMask() const;
  void SetPackageEnable(bool enable);
  void ShowTeamDungeon(bool isVisible);
  void SetPetDie(bool isVisible);
  void Check_PetDie();
  void SetForChatPos(bool isHide);

  // --- quests and the team
  void ShowQuest(bool isVisible);
  void SetQuestRed(bool enable);
  void EnableTeam(bool hideQuest);
  void DisableTeam();
  void DestroyGuide();
  std::string GetGuideIcon() const;
  void InitTeam();
  void RestTeam();
  void HideTeam();
  void ShowTeam();
  static TaskHandle OnTransferCaptain(int applyUid);
  static TaskHandle OnJoinTeam(int applyID);
  static void OnStopCoroutine(int applyUid);

  // --- the boss for teams: counts down to it, or says that it is there, until `ts` is over
  void ShowWorldBoss(bool needTween, bool timeUp, TimeSpan ts);
  void HideWorldBoss();

  // --- what the zone decides (app/zone_hud.h)
  void HideHud();                   // neither the player nor its target
  void SetBattleMode(bool enable);  // no profile and no bag to open
  void ShowNotices(bool show);      // the boss for teams, and the line of messages
  void ShowHonorBattle(bool show);
  void AllowTeam(bool hasRoom);  // false: the team's list stays away

  // --- while the arena is open, only the player's own portrait stays
  void OnArenaPanelOpen();
  void Restore();

  Ref<Widget_Hud_Player> player_hud;
  Ref<Widget_Hud_Target> target_hud;
  Ref<Widget_Hud_Boss> boss_hud;
  Ref<Widget_DeviceInfoBar> deviceInfo;
  Ref<Widget_Function> function;
  Ref<Widget_Action_new> action;
  Ref<Widget_Quest> quest;
  Ref<Widget_Team> team;
  Ref<Widget_PassNow> PassNow;
  Ref<Widget_WorldBoss> worldBoss;
  Ref<Widget_BuffList> buff_list_mine, buff_list_target, buff_list_boss;
  Ref<Widget_LeaveDungeon> LeaveDungeon;
  Ref<Widget_LeaveParty> leaveParty;
  Ref<Widget_PartyTimer> partyTimer;
  Ref<Widget_HonorBattleInfo> HonorBattle;

  // --- nothing in the game calls these
  void SetActionEffMaskPos(const Vector3& pos);
  void Invalidate_Chat() { Invalidate(); }
  void Invalidate_PhysicalRecover() {}
  void ShowPhysicalRecover() {}
  void SetResourceEnable(bool) {}
  void SetPlayerHudEvent(bool enable);
  void SetActionShowItem();
  void SetSkillWidgetEnable(bool) {}
  void SetForWelfarePos(bool) {}
  bool CheckWidgetQuest() const;
  bool IsTeamVisible() const;
  bool WorldBossVisible() const;
  bool IsBossEnable() const;

 private:
  enum Part { PlayerHud, TargetHud, ExpBar, Quest, Team, Function, PartCount };
  void Redraw(Part part) {
    m_changed[part] = true;
    Invalidate();
  }
  void DrawPlayer();
  bool DrawTarget();
  void BindBuffs();
  void UpdateBoss();
  void PlaceWidgets();
  bool LeavesRoomFor(float rightEdge) const;  // whether the entries leave room for a card that ends there
  void PlaceTarget();
  void PlaceBoss();
  void CloseGaps();
  void ChooseLeaveButtons();
  Routine WaitForWorldBoss(bool needTween, bool timeUp, TimeSpan ts);
  Routine CheckActivities();

  std::bitset<PartCount> m_changed;
  bool m_buffsChanged = false;
  int m_savedDepth = 5;
  Vector2 m_leavePlace, m_corner;
};

namespace UI {
Ptr<Panel_PlayerInfoSimple> Hud();      // null before the first zone, and on the way to the next one
Ptr<Panel_PlayerInfoSimple> MadeHud();  // for code that prepares it before it is shown
}  // namespace UI
