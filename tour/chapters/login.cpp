// From the start of the program to the town, through a lost connection, and out again.
#include "base/format.h"
#include "login/panel_check_version.h"
#include "login/panel_message_wait.h"
#include "tour/chapter.h"
#include "tour/servers.h"
#include "tour/stage.h"
#include "ui/ui.h"

namespace tour {
namespace {

void Launch() {
  Picture("launch", 0.8f);
  WaitFor("Panel_Announcement");
  Picture("announcement");
  Tap("Panel_Announcement/Sprite_Ok");
  Picture("login", 1);
}

void ChooseAServer() {
  Tap("Panel_Login/Server");
  Picture("server list");
  Tap("Panel_ServerList/ListItem_ServerItem[橡木镇]");
  ExpectText("Panel_Login/Server", "橡木镇");
  Wait(3);  // until the new server has answered
}

void MakeACharacter() {
  Type("Panel_Login/Input_Id", "traveller");
  Type("Panel_Login/Input_Password", "open sesame");
  Picture("login with a name");
  Tap("Button_Login");
  WaitForScene("CreateCharacter");
  Picture("new character", 3);
  for (const char* who : {"man", "woman"}) {
    for (int job = 0; job < 3; ++job) {
      Tap(Format("BaseJobs/ListItem_Job#{0}", job));
      Picture(Format("{0} of job {1}", who, job + 1), 2);
    }
    Tap("BtnFeMale");
  }
  Tap("BtnCreate");
}

void ComeToTown() {
  WaitFor("Panel_Loading");
  Picture("loading", 0.5f);
  WaitFor("Panel_GuideMask/Sprite_Skip", 120);
  Picture("the guide", 2);
  Tap("Panel_GuideMask/Sprite_Skip");
  Picture("town", 1);
  Expect("the player is in the world", IsInWorld);
}

// The wait sign shows, and play goes on when the servers are back.
void BeInterrupted() {
  StopServers();
  WaitFor("Panel_Wait");
  Picture("the connection is lost");
  Wait(10);
  WaitFor("Panel_Wait", 1);  // for as long as the server is away
  StartServers();
  WaitUntil("the game to go on", IsOnline, 60);
  Picture("the connection is back", 3);
}

void LoseTheServers() {
  LoseServersUntilLogin();
  Picture("login again", 3);
}

void ComeBack() {
  Tap("Panel_Login/Server");
  ExpectText("Panel_ServerList/ListItem_ServerGroup#0", "最近登录");
  Picture("where this device has played");
  Tap("Panel_ServerList/ListItem_ServerItem[橡木镇]");
  Wait(3);  // until the server has answered
  Type("Panel_Login/Input_Password", "open sesame");
  Tap("Button_Login");
  WaitFor("Panel_Barracks");
  Picture("characters", 2);
  Tap("Btn_Start");
  Arrive();
}

// The server is told, although the game ends at once. Without a connection it keeps the player's place for a while.
void Leave() {
  PressBack();
  Picture("the end");
  const bool isHeard = TheStage().options.mishap != Mishap::Losses;
  Tap("Panel_Quit/Button_Quit");
  WaitUntil(
      "the player is gone from the server", [] { return !IsInWorld(); }, isHeard ? 5 : 300);
}

const Chapter chapter("login", {.player = Nobody},
                      {{"the launch", Launch},
                       {"choosing a server", ChooseAServer},
                       {"making a character", MakeACharacter},
                       {"the first steps in the town", ComeToTown},
                       {"a short interruption", BeInterrupted},
                       {"servers that stay away", LoseTheServers},
                       {"coming back", ComeBack},
                       {"leaving", Leave}});

// For servers with a queue or another version, and older layouts.
const NoWayTo screens[] = {NoWayTo("Panel_BornComment"), NoWayTo("Panel_SelectCharacter")};
const NoWayTo queue("Panel_MessageWait", [] { UI::SetVisiblePanel<Panel_MessageWait>(true)->Init(12); });
const NoWayTo version("Panel_CheckVersion", [] {
  UI::SetVisiblePanel<Panel_CheckVersion>(true)->SetMessage(VERSION_MSG_TYPE::YESNO, "有新的版本，现在更新吗？");
});

}  // namespace
}  // namespace tour
