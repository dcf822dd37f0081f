#pragma once
#include "base/date_time.h"
#include "ui/panel.h"

class Widget_Action_new;
class Widget_Function;
class Widget_LeaveDungeon;

// The HUD's root: everything that stands around the world while the player walks and fights.
class Panel_PlayerInfoSimple : public IPanel {
 public:
  void OnArenaPanelOpen();  // only the player's own portrait stays
  void Restore();
  bool Action_IsShowTime() const;  // the action menu is unfolded
  void ActionToggleClick();

  // Each marks one part, which is drawn anew in the next frame.
  void Invalidate_PlayerHud();
  void Invalidate_ExpBar();
  void Invalidate_TargetHud();
  void Invalidate_Buff();
  void Invalidate_Quest();
  void Invalidate_Function();
  void Invalidate_Resources();
  void Function_RedDot();

  // The boss for teams: counts down to it, or says for so long that it is there.
  void ShowWorldBoss(bool needTween, bool timeUp, TimeSpan ts);
  void HideWorldBoss();

  void ShowShopTip(float discount);  // in tenths: 8 is four fifths of the price
  bool IsVisible_TargetHud() const;
  void notInvalidate_TargetHud();  // hides the target
  void SetPetDie(bool dead);

  bool IsAutoHunt() const;
  void SetAutoHuntWork(bool on);

  // --- what the zone decides (app/zone_hud.h)
  void HideHud();                  // neither the player nor its target
  void SetBattleMode(bool battle);  // no profile and no bag to open
  void SetPackageEnable(bool enable);
  void ShowQuest(bool show);
  void ShowMenu(bool show);
  void EnableFunctionMenu(bool enable);
  void SetActionAutoHunt(bool show);  // its button
  void SetActionEffMask(bool show);   // the button that hides effects
  void SetActionEffMaskPos(const Vector3& place);
  void SetEffMaskWork(bool on);
  bool IsEffMask() const;
  void ShowNotices(bool show);      // the boss for teams, and the line of messages
  void ShowHonorBattle(bool show);

  Ref<Widget_Action_new> action;  // the unfolding menu
  Ref<Widget_Function> function;  // the entries at the top
  Ref<Widget_LeaveDungeon> LeaveDungeon;
};
