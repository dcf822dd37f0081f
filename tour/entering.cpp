// The way into the world with which chapters begin. The chapter "login" walks it slowly, and looks around.
#include "base/format.h"
#include "login/server_manager.h"
#include "net/messages/quests.h"
#include "tour/servers.h"
#include "tour/stage.h"

namespace tour {

static void ChooseTheServer(const Setting& setting) {
  Tap("Panel_Login/Server");
  Wait(0.3f);                                          // a new screen may not take touches yet
  Tap("Panel_ServerList/ListItem_ServerGroup[1-10]");  // it opens with those where this device has played
  const char* const names[] = {"晨曦谷", "橡木镇", "星落湖"};
  Tap(Format("Panel_ServerList/ListItem_ServerItem[{0}]", names[std::clamp(setting.server, 1, 3) - 1]));
  Wait(3);  // until that server has answered
}

static bool SeesCharacters() { return Sees("BtnCreate") || Sees("Btn_Start"); }

static void LogIn(const Setting& setting) {
  WaitFor("Panel_Login", 60);
  const double latest = TheStage().clock.seconds + 15;
  WaitUntil("the announcement", [&] { return Sees("Panel_Announcement") || TheStage().clock.seconds > latest; });
  if (Sees("Panel_Announcement")) Tap("Panel_Announcement/Sprite_Ok");
  if (static bool chosen = setting.player == Nobody;
      !std::exchange(chosen, true) || !IsRough() || !ServerManager::Instance().CurServer)
    ChooseTheServer(setting);
  Type("Panel_Login/Input_Id", setting.player == Veteran ? "veteran" : "traveller");
  if (Sees("Panel_Login/Input_Password")) Type("Panel_Login/Input_Password", "sesame");
  Tap("Panel_Login/Button_Login");
  if (TheStage().options.mishap != Mishap::Losses) return;
  Wait(5);
  if (Sees("Panel_Announcement")) Tap("Panel_Announcement/Sprite_Ok");  // it comes with each connection
  if (!SeesCharacters()) Tap("Panel_Login/Button_Login");               // the answer is lost
}

static void GoIn(bool again) {
  const Setting& setting = TheStage().setting;
  LogIn(setting);
  WaitUntil("the characters", SeesCharacters);
  Wait(1);
  if (Sees("Btn_Start")) {
    Tap("Btn_Start");
  } else {
    if (again) throw Lost("the character is gone");
    if (setting.sex == Woman) Tap("BtnFeMale");
    Tap(Format("BaseJobs/ListItem_Job#{0}", setting.line / 2));
    Wait(1);
    Tap("BtnCreate");
  }
  WaitForScene("Zone");
  WaitUntilGone("Panel_Loading", 120);
  Wait(3);
}

static bool ComesIn(bool again) {
  struct Way {
    Way() { TheStage().enters = true; }
    ~Way() { TheStage().enters = false; }
  } const way;
  try {
    GoIn(again);
    return true;
  } catch (const ThrownOut&) { return false; }
}

void Enter(bool again) {
  const Setting& setting = TheStage().setting;
  while (!ComesIn(again)) {
    Tap("Panel_MessageBox/Button_Close");
    WaitForScene("Login");
  }
  for (auto gift : {"Panel_OfflineExp/Sprite_Close", "Panel_Welfare/Sprite_Close"})
    if (!setting.gifted && CanTap(gift)) Tap(gift);
  if (setting.guided) return;
  const auto isGuided = [] { return CanTap("Panel_GuideMask/Sprite_Skip"); };
  WaitUntil("the guide", [&] { return isGuided() || !Sees("Panel_GuideMask"); });  // it may only lock the touches
  if (isGuided()) Tap("Panel_GuideMask/Sprite_Skip");
  OnServer().Send(PKS_ZC_GUIDE_INFO{});  // no step at all: the later guides stay away, too
  Wait(0.2f);
  if (!setting.greeted) CloseScreens();
}

void EnterAs(Who player, int server) {
  TheStage().setting.player = player;
  TheStage().setting.server = server;
  Enter(false);
}

}  // namespace tour
