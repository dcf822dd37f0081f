#pragma once
#include "app/cfg_save.h"
#include "ui/panel.h"

// The settings, and the ways out of the game. The switches are those of CFG, which keeps them.
class SettingsScreen : public IPanel {
 public:
  void OnOpen() override;
  void OnClose() override { CFG_SAVE::SaveConfig(); }  // a phone may end the game without telling it

  void OnToggle_Sound_EnableSound();
  void OnToggle_Sound_EnableBGM();
  void OnToggle_MackPc();
  void OnToggle_MackEff();
  void OnToggle_DisplayTeam();

  void OnReplaceChar();
  void OnReplaceID();
  void OnBulletin();
  void OnUserCenter();
  void OnUserCenterClick();  // without a sound of its own
  void OnGift() { giftPackage->SetActive(true); }
  void GetReward();

 protected:
  void SetUp();

 private:
  Ref<Object> giftPackage, gitActive;  // the box for a gift code, and its button
};

class Panel_Option final : public SettingsScreen {
 public:
  void OnAwake() override;
};

// The same for channels that have a user centre.
class Panel_OptionNew final : public SettingsScreen {
 public:
  void OnAwake() override;
};
