// A chapter of the rough tour, and what must hold after it.
#include <ranges>

#include "app/game_manager.h"
#include "base/log.h"
#include "base/text.h"
#include "engine/controls/events.h"
#include "engine/core/frame.h"
#include "engine/core/scene.h"
#include "engine/platform/input_device.h"
#include "engine/widgets/ui_root.h"
#include "login/server_manager.h"
#include "net/net.h"
#include "tour/report.h"
#include "tour/rough/rough.h"
#include "tour/servers.h"
#include "ui/ui.h"
#include "ui/wait.h"

namespace tour {
namespace {

constexpr int kMostFrames = 900, kNoLimit = INT_MAX;  // from one picture to the next

std::vector<std::string> g_way;         // what the chapter has tapped
std::map<std::string, int> g_openedBy;  // screens, and the tap after which they were first seen
std::vector<std::string> g_hud;         // the screens that were open when it began
int g_framesLeft = kNoLimit;
int g_misses = 0;  // in this step
bool g_lied = false;

// Its turn in a frame comes after the network's and before the screens': a requested connection is there for all of
// them, not only for those that happen to look late enough.
class ConnectionSettler final : public Component {
  void Frame() override { WaitForOtherThreads(); }
};

int Times(int count) { return count * TheStage().options.effort; }
bool IsInZone() { return GameManager::CurrentScene() == "Zone"; }

// The chapters' own expectations don't hold any more: whatever ends their steps is no fault.
bool Attempt(const std::function<void()>& walk) {
  g_framesLeft = kMostFrames;
  bool done = true;
  try {
    walk();
  } catch (const std::exception& e) {
    LogInfo(std::string("lost: ") + e.what());
    done = false;
  }
  g_framesLeft = kNoLimit;
  return done;
}

void Demand(std::string_view what, const std::function<void()>& walk) {
  try {
    walk();
  } catch (const std::exception& e) {
    if (IsQuitting()) throw Lost("the game has ended");  // as it does when it is told that it is too old
    Fault(std::string(what) + ": " + e.what() + ". Open: " + Join(OpenScreens(), " "));
    std::ofstream(TheStage().folder / "lost.txt") << AllThatCanBeTapped();
    Picture("lost", 0);
    throw Lost("it can't go on");
  }
}

void Rampage(int deeds, Daring daring, const std::string& screen = "") {
  const bool isLimited = std::exchange(g_framesLeft, kNoLimit) != kNoLimit;
  SetLying(true);
  g_lied |= IsLying();
  for (; deeds > 0 && !IsQuitting(); --deeds) {
    TellLies(Luck().Range(0, 3), daring);
    DoAnything(daring, screen);
  }
  SetLying(false);
  if (isLimited) g_framesLeft = kMostFrames;
}

void BeginRough() {
  Stage& stage = TheStage();
  std::uint64_t seed = stage.options.seed;
  for (char letter : stage.folder.filename().string()) seed = seed * 31 + static_cast<unsigned char>(letter);
  Luck().Seed(seed + stage.pictures);
  stage.isRough = true;
  stage.stride = 0.2;
  setenv("http_proxy", "127.0.0.1:1", 1);  // forged addresses lead nowhere
  setenv("https_proxy", "127.0.0.1:1", 1);
  setenv("no_proxy", "127.0.0.1", 1);
  WatchForCrashes();
  BeginListening();
}

// --- what must hold

bool SaysWhyNot() { return CanTap("Panel_MessageBox/Button_Close"); }

// While the guide points at something, only that takes touches, and the button that ends it.
bool TouchesAreFree() {
  if (EventCamera::All().front()->eventMask & 1 << Layer::UI || SaysWhyNot()) return true;
  if (CanTap("Panel_GuideMask/Sprite_Skip")) Tap("Panel_GuideMask/Sprite_Skip");
  return false;
}

void CalmDown() {
  constexpr float LongestWait = 270;  // for so long the game tries to get a lost connection back
  const std::pair<const char*, bool (*)()> needs[] = {
      {"the curtain stays", [] { return !(Sees("Panel_Loading") || Sees("Panel_Fade")) || SaysWhyNot(); }},
      {"the wait sign stays", [] { return !UI::IsWaiting(); }},
      {"the touches stay locked", TouchesAreFree},
      {"time stays slow", [] { return Time::Scale() == 1; }}};
  for (const auto& [what, isMet] : needs) Demand(what, [&] { WaitUntil("its end", isMet, LongestWait); });
}

// The server drops the player for good; the game must lead it to the login scene, whatever state it is in.
void LeaveForTheLoginScene() {
  constexpr int MostTries = 300;
  for (int tries = 0; tries < MostTries && !IsQuitting() && GameManager::CurrentScene() != "Login"; ++tries) {
    if (tries == 10) {  // connections without a player end only with the servers
      StopServers();
      StartServers();
    }
    for (practice::Player* player : ServerWorld().Guests()) {
      player->character->code = 0;
      if (player->guest) player->guest->stream->Close();
    }
    if (SaysWhyNot()) Tap("Panel_MessageBox/Button_Close");
    else if (CanTap("Panel_GuideMask/Sprite_Skip")) Tap("Panel_GuideMask/Sprite_Skip");
    else if (!IsInZone() || tries % 4 == 3) PressBack();
    Wait(2);  // repeated taps there are ignored
  }
  WaitForScene("Login", 1);
}

// Messages that were still on their way may raise boxes there, or lead the player on again.
void SettleInTheLoginScene() {
  constexpr int MostBoxes = 100, MostRounds = 4;
  for (int round = 0; round == 0 || (round < MostRounds && !Sees("Panel_Login")); ++round) {
    LeaveForTheLoginScene();
    Wait(4);
    for (int boxes = 0; boxes < MostBoxes && Sees("Panel_MessageBox"); ++boxes, Wait(2))
      for (const char* button : {"Panel_MessageBox/Button_Close", "Panel_MessageBox/Button_No"})
        if (CanTap(button)) Tap(button);
  }
}

// The game believes the barrack that a server is locked or unlisted, and never asks again.
void ForgetWhatWasSaidOfTheServers() {
  ServerManager& servers = ServerManager::Instance();
  for (auto& [name, group] : servers.Groups)
    for (auto& [id, server] : group->Items) {
      server->StateInfo = ServerItem::State::Normal;
      server->Hide = false;
    }
  servers.RecentList.clear();
  servers.RecommandId = servers.Items.EntryAt(0).key;
}

void LogOut() {
  CloseScreens();
  if (!CanTap("Sprite_System")) Tap(kPortrait);
  for (const char* button : {"Sprite_System", "Sprite_ReplaceID", "Panel_MessageBox/Button_Yes"}) Tap(button);
  WaitForScene("Login", 10);
}

}  // namespace

RandomSource& Luck() {
  static RandomSource source;
  return source;
}

bool HasLied() { return g_lied; }

void CountFrame() {
  StillAlive();
  SendLateAnswers();
  if (static bool added = false; NET::m_protocol && !std::exchange(added, true))
    GameManager::Host().object->Add<ConnectionSettler>();
  if (g_framesLeft != kNoLimit && --g_framesLeft < 0) throw Lost("the step takes too long");
}

bool MaySkipATap() { return g_framesLeft != kNoLimit && g_framesLeft > 0 && ++g_misses <= 2; }

void NoteTheWay(std::string_view path) {
  if (!g_way.empty())
    for (const std::string& screen : OpenScreens()) g_openedBy.try_emplace(screen, std::ssize(g_way) - 1);
  g_way.emplace_back(path);
}

// What the random player has opened is closed; what it has closed is opened again as the chapter did.
bool FindTheWayBack(std::string_view path, int attempt) {
  constexpr int MostAttempts = 6, FurthestBack = 5;
  static std::set<int> tried;
  if (attempt == 0) tried.clear();
  if (attempt >= MostAttempts || (path.ends_with("lose") && !Sees(path))) return false;
  const std::string screen(path.substr(0, path.find('/')));
  const bool isClosed = g_openedBy.contains(screen) && !Sees(screen);
  const int last = isClosed ? g_openedBy[screen] : static_cast<int>(g_way.size()) - 1;
  for (int i = last; i >= std::max(0, last - FurthestBack) && !Sees(path); --i) {
    if (tried.contains(i) || g_way[i].ends_with("Close")) continue;
    for (auto& thing : AllShown(g_way[i])) {
      if (!Reachable(*thing)) continue;
      tried.insert(i);
      TapPixel(Pointer::PixelOf(*thing));
      return true;
    }
  }
  CloseOneScreen(attempt);
  return true;
}

// From the login scene on the server is honest, and nothing of what was before may cause an error.
void BeginAnew() {
  if (IsQuitting()) return;
  LogInfo("begins anew");
  const int framesLeft = std::exchange(g_framesLeft, kNoLimit);
  if (!ServersRun()) StartServers();
  Wait(1);
  ForgetLateAnswers();
  CalmDown();
  if (GameManager::CurrentScene() == "Login") {  // it may have been told that all servers are closed
    GameManager::ChangeScene("Login");
    Wait(2);
  } else if (IsInZone() && OneIn(2)) {
    Attempt(LogOut);
  }
  Demand("no way back to the login scene", SettleInTheLoginScene);
  g_lied = false;
  ForgetWhatWasSaidOfTheServers();
  Demand("no way into the world again", [] { Enter(false); });
  g_framesLeft = framesLeft;
}

void Disturb() {
  if (TheStage().options.mishap != Mishap::None) {  // the mishap is enough
    g_framesLeft = kMostFrames;
    return;
  }
  const auto before = OpenScreens();
  const auto isNew = [&](auto& screen) { return std::ranges::count(before, screen) == 0; };
  static std::set<std::vector<std::string>> known;
  const bool isUnknown = known.insert(before).second;
  for (const std::string& screen : before | std::views::reverse)
    if (!HasTouched(screen) && std::ranges::count(g_hud, screen) == 0 && CanTouch(screen)) TouchScreen(screen);
  Rampage(isUnknown || OneIn(2) ? Luck().Range(1, Times(5)) : 0, Daring::StaysHere);
  if (!g_lied) LookAtWidgets();
  for (int tries = 0; tries < 3 && std::ranges::any_of(OpenScreens(), isNew); ++tries) CloseOneScreen(tries);
  if (TheStage().setting.player == Nobody) return;
  WaitUntil("an answer", [] { return !UI::IsWaiting(); });
  if (IsInZone() && GameManager::isPanelLoadingDone) return;
  BeginAnew();
  throw Lost("it has logged out");  // what the step holds of the server may be gone
}

// If its own tapping thumb has led the player astray, it tries the step once more: the thumb doesn't tap on at the same
// buttons again.
static bool WalksAgain(const Step& step) {
  if (TheStage().options.mishap != Mishap::Drumming || !ServersRun()) return false;
  g_misses = 0;
  return Attempt(CloseScreens) && Attempt(step.walk);
}

bool WalkRoughly(const Chapter& chapter, int from, int to) try {
  const bool beginsInTheWorld = chapter.setting.player != Nobody;
  BeginRough();
  if (beginsInTheWorld) Demand("the way in", [&] { Enter(false); });
  g_hud = OpenScreens();
  for (int i = from, lost = 0; i < to && !IsQuitting(); ++i) {
    BeginStep(chapter.steps[i].name);
    g_misses = 0;
    lost = Attempt(chapter.steps[i].walk) || WalksAgain(chapter.steps[i]) ? 0 : lost + 1;
    if (!ServersRun() && lost > 0) StartServers();
    if (lost == 0 || !beginsInTheWorld || i + 1 == to || (lost == 1 && IsInZone())) continue;
    if (!IsInZone() || !Attempt(CloseScreens) || !CanTap(kPortrait)) BeginAnew();
  }
  if (!ServersRun()) StartServers();
  if (TheStage().options.mishap == Mishap::None) {
    BeginStep("running wild");
    Rampage(Times(50), Daring::GoesAnywhere);
  }
  BeginStep("afterwards");
  BeginAnew();
  return true;
} catch (const Lost&) {  // it is in the report
  return false;
}

void PayAVisit(const std::string& screen) try {
  BeginRough();
  BeginStep("the visit");
  if (!ServersRun()) StartServers();
  InputDevice::FeedTouch(0, TouchPhase::Cancelled, {});  // the chapter's finger may still be down
  TouchScreen(screen);
  for (int deeds = Times(15); deeds > 0 && Sees(screen); --deeds) Rampage(1, Daring::StaysHere, screen);
  Rampage(Times(5), Daring::StaysHere);
  BeginStep("afterwards");
  BeginAnew();
} catch (const Lost&) {  // it is in the report
}

// --- a chapter in which every type of message has its turn, whatever the luck of the others

static void ForgeEveryType() {
  constexpr int MostTries = 5;
  g_framesLeft = kNoLimit;
  for (const std::string& type : AllReceivedTypes()) {
    for (int tries = 0; tries < MostTries && !IsQuitting(); ++tries) {
      if (IsInZone() && GameManager::isPanelLoadingDone && Forge(type)) {
        g_lied = true;
        Report(TheStage().folder).Add("forged", type);
        break;
      }
      BeginAnew();
    }
    Frame();
    Frame(TheStage().stride);
    if (auto tooOld = UI::FindPanel("Panel_CheckVersion")) tooOld->SetVisible(false);  // its button ends the game
  }
}
static const Chapter everyLie("every-lie", {.tours = LyingTour}, {{"every type", ForgeEveryType}});

}  // namespace tour
