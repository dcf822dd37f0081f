/*
 * Gives two settings panels one shared body, which ties toggles to the flags in CFG and buttons to
 * logout, announcements, the platform's user page and gift codes. OnOpen copies the flags into the
 * toggles; a tap goes the other way, for four of the five switches through TakeSwitch, whose
 * answer tells whether anything changed. Each panel's OnAwake must run SetUp, which finds the
 * children that later calls use.
 */
#include "features/character/panel_option.h"

#include "app/sdk_util.h"
#include "config/cfg.h"
#include "config/game_constants.h"
#include "engine/controls/events.h"
#include "engine/controls/input_field.h"
#include "engine/controls/toggle.h"
#include "engine/core/describe.h"
#include "engine/widgets/grid.h"
#include "hud/panel_mini_map.h"
#include "login/panel_announcement.h"
#include "net/requests/character.h"
#include "net/requests/world.h"
#include "notify/notice_manager.h"
#include "player/neighborhood.h"
#include "scene/sound.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/wait.h"

COMPONENT(SettingsScreen, OnToggle_Sound_EnableSound, OnToggle_Sound_EnableBGM, OnToggle_MackPc, OnToggle_MackEff,
          OnToggle_DisplayTeam, OnReplaceChar, OnReplaceID, OnBulletin, OnUserCenter, OnUserCenterClick, OnGift,
          GetReward)
COMPONENT(Panel_Option)
COMPONENT(Panel_OptionNew)

namespace {
// These rows serve OnOpen only; what a tap does is written in the switch's own handler, so a new
// switch needs both.
constexpr std::pair<const char*, bool*> kSwitches[] = {
    {"_Group_Sound/CheckBox_BGM", &CFG::isEnableBGM},
    {"_Group_Sound/CheckBox_Sound", &CFG::isEnableSound},
    {"_Group_Graphic/CheckBox_DisPlayTeam", &CFG::isEnableDisPlayTeam},
    {"_Group_Graphic/CheckBox_MaskPC", &CFG::isEnableMaskPC},
    {"_Group_Graphic/CheckBox_MaskEff", &CFG::isEnableMaskEff},
};
// The setting takes the value of the switch that has just been tapped; false when it had that already.
bool TakeSwitch(bool& setting) { return std::exchange(setting, Toggle::current->Value()) != Toggle::current->Value(); }
}  // namespace

void Panel_Option::OnAwake() {
  UI::AddPanel(this);
  SetUp();
}
void Panel_OptionNew::OnAwake() {
  UI::AddPanel(this);
  SetUp();
}
void SettingsScreen::SetUp() {
  EnableFade(0.15f, 0.15f);
  giftPackage = Child("GiftsPackage");
  giftPackage->SetActive(false);
  gitActive = Child("_Group_Menu/Sprite_Gift");
  // A tap on the gift window's background closes it without sending a code.
  Listen(Child("GiftsPackage/bg")).click = Bind(this, [this] { giftPackage->SetActive(false); });
}
void SettingsScreen::OnOpen() {
  // Set silently, because the handlers read Toggle::current, which stands for a tapped switch and
  // not for one filled in here.
  for (auto [path, setting] : kSwitches) Child<Toggle>(path)->SetSilently(*setting);
  gitActive->SetActive(CFG::IsGiftEnable());
  // Has to follow the showing or hiding of the gift button, so that the grid is laid out for the
  // buttons that remain.
  Child<Grid>("_Group_Menu")->Reposition();
}

void SettingsScreen::OnToggle_Sound_EnableSound() { TakeSwitch(CFG::isEnableSound); }
void SettingsScreen::OnToggle_Sound_EnableBGM() {
  // The music is touched only on a real change, and by then the flag already has its new value.
  if (TakeSwitch(CFG::isEnableBGM)) SOUND::CheckBGMOn(CFG::isEnableBGM);
}
// The mini map has the same switch, and does the work.
void SettingsScreen::OnToggle_MackPc() {
  // The flag is only compared here and not taken over, because the change is left to OnMask.
  if (Toggle::current->Value() != CFG::isEnableMaskPC && UI::IsPanelVisible<Panel_MiniMap>())
    UI::GetPanel<Panel_MiniMap>()->OnMask();
}
void SettingsScreen::OnToggle_MackEff() {
  if (TakeSwitch(CFG::isEnableMaskEff)) PLAYER::CheckMaskEff(CFG::isEnableMaskEff);
}
void SettingsScreen::OnToggle_DisplayTeam() { TakeSwitch(CFG::isEnableDisPlayTeam); }

void SettingsScreen::OnReplaceChar() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  UI::MadePanel("Panel_QuitToBarrack")->SetVisible(true);
}
void SettingsScreen::OnReplaceID() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  UI::MessageBox_YesNo("Logout", [](bool isYes) {
    // The login request is sent only when SDKUtil::Logout returns false; a "no" changes nothing.
    if (isYes && !SDKUtil::Logout()) NET::GAME_REQ::RequestConnectToLogin();
  });
}
void SettingsScreen::OnBulletin() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  auto announcements = UI::GetPanel<Panel_Announcement>();
  // The list is handed over before the panel becomes visible, so it opens with its content.
  announcements->Init(NoticeManager::Inst().AnnounceList);
  announcements->SetVisible(true);
}
void SettingsScreen::OnUserCenter() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  // The work is kept in a handler of its own, which can also be reached without the click sound.
  OnUserCenterClick();
}
void SettingsScreen::OnUserCenterClick() { SDKUtil::EnterPlatform(); }
void SettingsScreen::GetReward() {
  const std::string& code = giftPackage->GetBelow<Input>()->Value();
  // An empty code has to leave before the wait goes up, since no request would follow whose answer
  // could end it.
  if (code.empty()) return UI::FloatingMessage("InputIsNone");
  UI::Wait();
  NET::GAME_REQ::Request_ActivationCode(code);
  // The window closes as soon as the code is sent, without waiting for the answer.
  giftPackage->SetActive(false);
}
