#pragma once
#include <array>
#include <optional>
#include "features/quests/guide_hook.h"
#include "ui/view.h"

class IPanel;
namespace engine {
class Label;
class Sprite;
class Toggle;
class Widget;
}  // namespace engine

// The player's own screens, in a row that slides out beside its face; and the buttons that stand around the world: the
// bag, fighting by itself, rewards, and what a situation asks for.
class Widget_Action_new final : public View {
 public:
  void OnInit();

  // --- the row
  void OnToggleClick();  // out, or back
  bool IsShowItem() const { return showItem; }
  void UpdateMenuItems(bool updatePosition);              // decides which entries are there
  void SetTopItemEnable(std::string_view name, bool on);  // the red dot of "Sprite_Pet", …
  static bool showItem;

  // --- places; results are in the HUD's coordinates
  void FitScreen(Vector2 size);
  Vector3 LineUpClocks();                  // where the next clock would end
  Vector3 LineUpOverChat(bool afterMail);  // the first place, which is the mail's

  // --- switches
  bool IsAutoHuntEnable() const;
  void SetAutoHuntWork(bool on);
  void SetAutoHuntVisible(bool shown);
  bool IsEffMaskEnable() const;
  void SetEffMaskWork(bool on);
  void SetEffMaskVisible(bool shown);
  void AutoHuntMode_Switch();
  void OnToggle_AutoHunt();
  void OnToggle_EffMask();

  // --- buttons
  void SetPackageEnable(bool shown);  // the bag
  void ShowTeamDungeon(bool shown);
  void SetPetDie(bool shown);
  void Check_PetDie();
  void SetForChatPos(bool isHide);  // above the chat, as high as that is now
  void InitWelfare();
  void InitHonorBattle();
  void InitOBGetReward();  // the button for watchers' rewards
  void CheckCharEvent() {}
  void ResetPanelLimitTime();  // the emoticons stay open a little longer

  static GuideCallBackWrapper GuideDoneList, GuideBackList;

  // --- touches
  void OnBagClick();
  void OnPetClick();
  void OnEquipClick();
  void OnGuildClick();
  void OnSystemClick();
  void OnWelfareClick();
  void OnHonorBattleClick();
  void OnButton_Emoticon();
  void OnButton_TeamDungeon();
  void OnButton_PetDie();

  // --- nothing in the game calls these
  void SetShowItem();  // out, slowly
  void SetActionEffMaskPos(const Vector3& pos);
  void SetForWelfarePos(bool) {}
  void SetSkillWidgetEnable(bool) {}

 protected:
  void Created() override;
  void Frame() override;

 private:
  void Slide(float seconds);
  Vector3 SlotPlace(int slot, bool out) const;
  void ShowHonorTime();
  Ref<Toggle> m_toggle_autohunt, m_toggle_effmask;
  bool HuntIsNews() const;
  double m_huntBegan = -1;  // when the player saw it
  Ref<Object> m_button_petdie, m_teamDungeonButton, m_button_observer;
  std::array<Ref<Widget>, 2> m_clocks;
  Vector2 m_screen{1280, 720};
  float Middle() const;  // of the screen, from here
  bool m_chatIsLow = true;
  Ref<Label> mHonorBattleTimeLabel;
  Ref<IPanel> m_emoticons;
  Vector3 mStartPos;               // of the first entry
  std::vector<Ref<Object>> m_row;  // the entries that are open, in their order
  double showPanelTime = 0;
  bool mShowHonorBattle = false, IsUpdataStartTime = true;
  std::optional<long> m_honorSecond;  // the one that the label shows
};
