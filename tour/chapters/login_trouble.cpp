// Logging in when the servers make it hard: a question without an answer, a queue, and the same account elsewhere.
#include <arpa/inet.h>
#include <unistd.h>

#include "net/frame.h"
#include "net/messages/barrack.h"
#include "net/messages/world.h"
#include "practice/intercept.h"
#include "tour/chapter.h"
#include "tour/servers.h"

namespace tour {
namespace {

// Makes logging in go wrong by way of practice::Intercept, a hook that sees the servers' messages
// on their way to a guest: true keeps one back, false lets it pass. A hook has to be cleared once
// it has done its work, or later logins would meet it too. The steps build on each other: the
// first two end at the login screen, where the next can log in, and the second queue leads into
// the world, where the account is then taken over from elsewhere.
void LogIn() {
  Type("Panel_Login/Input_Id", "veteran");
  Type("Panel_Login/Input_Password", "sesame");
  Tap("Panel_Login/Button_Login");
}

// The button does nothing before the version is known. The game repeats its request until the answer comes.
void WaitForTheVersion() {
  practice::Intercept = [](practice::Guest&, std::uint32_t id, std::string_view) {
    return id == PKS_BC_CHECK_VERSION::messageId;
  };
  WaitFor("Panel_Announcement", 60);
  Tap("Panel_Announcement/Sprite_Ok");
  LogIn();
  Picture("no answer", 20);
  Expect("nobody can log in yet", [] { return Sees("Panel_Login/Label_ConnectState"); });
  // Nothing is tapped from here on, so the label can go only because the game has asked again by
  // itself.
  practice::Intercept = nullptr;
  WaitUntilGone("Panel_Login/Label_ConnectState", 10);
}

// --- a queue

practice::Guest g_first;  // in the line

bool LetWait(practice::Guest& to, std::uint32_t id, std::string_view) {
  if (id != PKS_BC_TO_ZONE::messageId) return false;
  // Cleared before anything is sent, so that neither the answer below nor the one from LetIn,
  // which bear the same id, is caught here in turn.
  practice::Intercept = nullptr;
  // Keeps hold of the connection, so that later steps can break it or answer on it.
  g_first.stream = to.stream;
  to.Send(PKS_BC_TO_ZONE{.result = PKS_BC_TO_ZONE::RESULT::WAIT, .ip = ""});
  return true;
}
void LetIn() {
  practice::World& world = ServerWorld();
  practice::Character& veteran = *world.characters.Of("veteran", 1).at(0);
  // The new code must be made before the message is filled, as the game has to show the same one
  // at the zone's door.
  veteran.NewCode();
  g_first.Send(PKS_BC_TO_ZONE{.tempmima = veteran.code, .ip = "127.0.0.1", .port = world.zonePort});
}

void StandInLine(const std::string& name) {
  // Set before logging in, so that it is there when the game asks for its zone.
  practice::Intercept = LetWait;
  LogIn();
  Tap("Btn_Start");
  for (int minute = 0; minute < 5; ++minute) {
    Wait(60);
    Expect("it still waits", [] { return Sees("Panel_Wait") && !Sees("Panel_MessageBox"); });
  }
  Picture(name);
}

void LoseThePlace() {
  StandInLine("five minutes in the queue");
  g_first.stream->Break();
  WaitFor("Panel_MessageBox", 30);
  Picture("the place is lost");
  Tap("Panel_MessageBox/Button_Close");
  WaitForScene("Login");
  WaitFor("Panel_Announcement", 15);
  Tap("Panel_Announcement/Sprite_Ok");
}
void GetIn() {
  StandInLine("and five minutes more");
  LetIn();
  Arrive();
  Wait(3);
  CloseScreens();
  Expect("the player is in the world", IsInWorld);
}

// --- somebody else logs in with the same account

int LogInElsewhere() {
  practice::Character& character = *OnServer().character;
  character.NewCode();
  const PKS_CZ_ENTER_WORLD request{.character_uid = character.uid, .CAPTCHA = character.code};
  // Plays a second game by hand: one framed request to enter, written straight to the zone's port
  // on this machine.
  const std::string bytes = SocketData(PKS_CZ_ENTER_WORLD::messageId, wire::Encode(request)).Bytes();
  sockaddr_in server{.sin_family = AF_INET, .sin_port = htons(static_cast<std::uint16_t>(ServerWorld().zonePort))};
  server.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  const int link = socket(AF_INET, SOCK_STREAM, 0);
  if (connect(link, reinterpret_cast<sockaddr*>(&server), sizeof server) != 0 ||
      write(link, bytes.data(), bytes.size()) < 0)
    throw Lost("nobody else gets in");
  // The caller owns the socket and has to close it; until then the other stays connected.
  return link;
}

void BeThrownOut() {
  const int elsewhere = LogInElsewhere();
  WaitFor("Panel_MessageBox", 5);
  Picture("logged in elsewhere", 1);
  // Taken after the message has come, when the place already belongs to the other.
  const practice::Guest* other = OnServer().guest;
  Wait(30);
  // Half a minute is time enough for a game that wrongly reconnects to push the other out again.
  Expect("the place is left to the other", [&] { return other && OnServer().guest == other; });
  Tap("Panel_MessageBox/Button_Close");
  WaitForScene("Login");
  WaitFor("Panel_Announcement", 15);
  Tap("Panel_Announcement/Sprite_Ok");
  LogIn();
  Tap("Btn_Start");
  Arrive();
  Expect("the other has had to go", [&] { return OnServer().guest != other && IsOnline(); });
  // Closed only after the check, so that the other went because of the new login and not because
  // its line ended.
  close(elsewhere);
}

// --- the server lets the player in, but the answer is lost

void LoseTheWelcome() {
  practice::Intercept = [](practice::Guest& to, std::uint32_t id, std::string_view) {
    if (id != PKS_ZC_ENTER_WORLD::messageId) return false;
    practice::Intercept = nullptr;
    // The line breaks before the message is let through, so the server has the player inside while
    // the game never hears of it. The hook is gone by then, and the next attempt is answered.
    to.stream->Break();
    return false;
  };
  EnterAs(Veteran, 1);
}

const Chapter chapter("login-trouble",
                      {.player = Nobody, .tours = OrdinaryTour, .spared = "it loses connections and answers itself"},
                      {{"the question for the version", WaitForTheVersion},
                       {"a queue that breaks off", LoseThePlace},
                       {"a queue", GetIn},
                       {"the same account elsewhere", BeThrownOut},
                       Restart(),
                       {"a line that breaks at the door", LoseTheWelcome}});

}  // namespace
}  // namespace tour
