// From the start of the program to the town, and back again.
#include "tour/player.h"

using namespace tour;

// Waits for scenes and panels before it touches them, with short pauses so that the pictures show
// a settled screen. The steps hand over to one another through what is on the screen: the launch
// ends at Panel_Login, where a server is chosen and a name typed. The late steps leave the world
// and return, stop the servers for a short and for a long time, and quit.
static const Step launch(10, "the launch", [] {
  Wait(0.8f);
  Picture("launch");
  WaitForScene("Login");
  WaitFor("Panel_Login");
});

static const Step login(20, "the login screen", [] {
  WaitFor("Panel_Announcement");
  Wait(1);
  Picture("announcement");
  Tap("Panel_Announcement/Sprite_Ok");
  // The announcement has to be gone before the login screen can be pictured.
  WaitUntilGone("Panel_Announcement");
  Wait(1);
  Picture("login");
});

static const Step servers(30, "choosing a server", [] {
  Tap("Panel_Login/Server");
  WaitFor("Panel_ServerList");
  Wait(1);
  Picture("server list");
  Tap("Panel_ServerList/ListItem_ServerItem");
  WaitUntilGone("Panel_ServerList");
  Wait(3);  // until the new server has answered
});

static const Step character(40, "making a character", [] {
  Type("Panel_Login/Input_Id", "traveller");
  // The password field may be absent, and then the name alone is entered. The last step types the
  // same password, so the two texts have to stay alike.
  if (Sees("Panel_Login/Input_Password")) Type("Panel_Login/Input_Password", "open sesame");
  Picture("login with a name");
  Tap("Button_Login");
  WaitForScene("CreateCharacter");
  Wait(3);
  Picture("new character");
  // The list counts from 0 and the pictures from 1: job 0 becomes "man of job 1".
  for (int job = 0; job < 3; ++job) {
    Tap("BaseJobs/ListItem_Job", job);
    Wait(2);
    Picture("man of job " + std::to_string(job + 1));
  }
  Tap("BtnFeMale");
  for (int job = 0; job < 3; ++job) {
    Tap("BaseJobs/ListItem_Job", job);
    Wait(2);
    Picture("woman of job " + std::to_string(job + 1));
  }
  // The last choice of the second loop still stands here: the third job, as a woman.
  Tap("BtnCreate");
});

static const Step town(50, "the first steps in the town", [] {
  WaitFor("Panel_Loading");
  Wait(0.5f);
  Picture("loading");
  WaitUntilGone("Panel_Loading", 120);
  WaitFor("Panel_GuideMask");
  Wait(2);
  Picture("the guide");
  Tap("Panel_GuideMask/Sprite_Skip");
  Wait(1);
  Picture("town");
});

static const Step selection(900, "back to the characters", [] {
  Open("Panel_QuitToBarrack");
  Wait(1);
  Picture("leave the world");
  Tap("Panel_QuitToBarrack/Button_Quit");
  WaitForScene("SelectCharacter");
  WaitFor("Panel_Barracks");
  Wait(2);
  Picture("characters");
  // Goes back into the world, so that the step ends where it began.
  Tap("Btn_Start");
  WaitForScene("Zone");
  WaitUntilGone("Panel_Loading", 120);
});

// The wait sign shows, and play goes on when the servers are back.
static const Step interruption(910, "a short interruption", [] {
  StopServers();
  WaitFor("Panel_Wait");
  Wait(0.5f);
  Picture("the connection is lost");
  // Short enough that the game is still trying to connect; the next step allows up to 300 for it
  // to give up.
  Wait(10);
  StartServers();
  WaitUntil("the game to go on", IsOnline, 60);
  Wait(3);
  Picture("the connection is back");
});

static const Step loss(920, "servers that stay away", [] {
  StopServers();
  WaitFor("Panel_MessageBox", 300);
  Wait(1);
  Picture("disconnected");
  // The servers run again before the box is closed, because that leads back to the login.
  StartServers();
  Tap("Panel_MessageBox/Button_Close");
  WaitForScene("Login");
  WaitFor("Panel_Announcement");
  Tap("Panel_Announcement/Sprite_Ok");
  Wait(1);
  Picture("login again");
});

// The server hears of it, although the game ends at once.
static const Step quit(990, "the end", [] {
  // After a loss of the servers the game stands at the login screen, so the character first has to
  // enter the world again.
  if (Sees("Panel_Login")) {
    if (Sees("Panel_Login/Input_Password")) Type("Panel_Login/Input_Password", "open sesame");
    Tap("Button_Login");
    WaitForScene("SelectCharacter");
    Tap("Btn_Start");
    Arrive();
  }
  PressBack();
  WaitFor("Panel_Quit");
  Wait(0.5f);
  Picture("the end");
  Tap("Panel_Quit/Button_Quit");
  WaitUntil(
      "the server hears of it", [] { return !IsInWorld(); }, 5);
});
