#pragma once
#include <string>

#include "base/date_time.h"
#include "ui/panel.h"

// The call to a battle that is about to begin.
class Panel_CampBattleEntry final : public IPanel {
 public:
  static constexpr int ToCelebrities = 1;  // any other step calls everybody
  void Init(int step);
  void InitForHonor();
  void OnAwake() override;
  void OnInvalidate() override;
  void OnUpdate() override;

 private:
  void OnEnterClick();
  std::string m_before, m_begun;  // what it says: with {0} minutes until it begins, and from then on
  int m_map = 0;
  base::DateTime m_begins, m_ends;  // the battle, and with its end the call
};

// What the camp battle is, and the way there.
class Panel_CampWarEntry final : public IPanel {
 public:
  static bool CheckOpen();  // to the player's character
  void OnAwake() override;
  void OnOpen() override;

 private:
  void OnEntryClick();
};

// The same for the honour battle, with its ranking and its reward.
class Panel_HonorBattle final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  static std::string GetDayInWeek(int dayInWeek);  // its name; Sunday is 0

  // --- nothing in the game calls these
  void OnRewardMaskClick() { mRewardPreview->SetActive(false); }
  void OnIClick() {}

 private:
  void UpdateInfo();
  void OnEntryClick();
  void OnPreviewClick();
  void OnRankClick();
  void OnRewardClick();
  Ref<Object> mRewardPreview;
};

// What a place in its ranking brings.
class ListItem_HonorPlace final : public View {
 public:
  void Init(std::string_view place, std::string_view rewards);
};
