#include "tour/mishaps.h"

#include "app/game_manager.h"
#include "base/format.h"
#include "base/random.h"
#include "base/text.h"
#include "engine/controls/events.h"
#include "engine/controls/taps.h"
#include "engine/platform/input_device.h"
#include "net/messages/all.h"
#include "net/net.h"
#include "practice/intercept.h"
#include "practice/world.h"
#include "tour/servers.h"
#include "tour/stage.h"
#include "ui/wait.h"

namespace tour {
namespace {

constexpr int kSameFinger = 0;

// --- the line

struct LateAnswer {
  double due;
  practice::Guest to;  // only its stream
  std::uint32_t id;
  std::string body;
};
std::deque<LateAnswer> g_late;
RandomSource g_luck;  // the game and the server have their own
bool g_delivering = false;

// What is said together comes together, and nothing overtakes what was said before.
bool Keep(practice::Guest& to, std::uint32_t id, std::string_view body) {
  static double said = -1, due = 0;
  if (g_delivering) return false;
  if (std::exchange(said, TheStage().clock.seconds) != TheStage().clock.seconds)
    due = std::max(due, said + g_luck.RangeFloat(0.15f, 0.3f));
  practice::Guest listener;
  listener.stream = to.stream;
  g_late.push_back({due, std::move(listener), id, std::string(body)});
  return true;
}

// --- what a tap asks for

struct Request {
  std::uint32_t id;
  std::string body;
  bool operator==(const Request&) const = default;
};
std::vector<Request> g_asked;  // by the latest tap

void Hear(std::uint32_t id, std::string_view body) {
  const bool isHarmless = id == PKS_CZ_CHARACTER_AUTOPATHFINDING::messageId;  // the same way, however often
  if (Pointer::Clicked() && !isHarmless) g_asked.push_back({id, std::string(body)});
}

std::string NameOf(std::uint32_t id) {
#define MESSAGE(Type) \
  if (Type::schema.id == id) return Type::schema.name;
#include "net/messages/all.inc"
#undef MESSAGE
  return std::to_string(id);
}

// A tap that the player doesn't mean.
void TapAgain(const Target& target) {
  const auto first = std::exchange(g_asked, {});
  InputDevice::FeedTouch(kSameFinger, TouchPhase::Began, target.pixel);
  Frame();
  Frame();
  InputDevice::FeedTouch(kSameFinger, TouchPhase::Ended, target.pixel);
  Frame();
  for (const Request& request : g_asked)
    if (TheStage().options.mishap == Mishap::DoubleTaps || std::ranges::count(first, request))
      Mistake(Format("a second tap on {0} asks for {1}, too", target.path, NameOf(request.id)));
}

std::string TextsAround(const Object& thing) { return TextsOf(*thing.Parent()); }

bool LooksAsBefore(const Target& target) {
  return target.thing && Pointer::ObjectAt(target.pixel) == target.thing && TextsAround(*target.thing) == target.texts;
}

// Nothing seems to happen. Once the answer is there, the chapter goes on.
void WaitForSlowServer(const Target& target) {
  constexpr float Impatient = 0.8f;
  const float delay = g_luck.RangeFloat(1.5f, 3);
  TheStage().slowUntil = TheStage().clock.seconds + delay;
  Wait(Impatient);
  if (LooksAsBefore(target)) TapAgain(target);
  Wait(delay - Impatient);
}

// --- the back key

// Notices, offers, refusals, death, and the results of what was paid for: these come however impatient the player is.
bool IsNews(std::string_view screen) {
  constexpr std::string_view kNews[] = {
      "Panel_Quit",           "Panel_Wait",          "Panel_Fade",       "Panel_DungeonToast",
      "Panel_Resources",      "Panel_EquipFast",     "Panel_ForgeFast",  "Panel_GuideMask",
      "Panel_PetRewards",     "Panel_MessageBox",    "Panel_PVP",        "Panel_PVPSkillSlot",
      "Panel_ArenaReadyGo",   "Panel_PetPreviewNew", "Panel_Collection", "Panel_Interaction_Info",
      "Panel_GetMaterialNew", "Panel_Dead",          "Panel_Joystick",   "Panel_GiftPack",
      "Panel_GiftPackPet"};
  return std::ranges::count(kNews, screen) || screen.ends_with("Res") || screen.ends_with("Receive");
}

// What has come up since.
std::vector<std::string> NewScreens(const std::vector<std::string>& before) {
  auto screens = OpenScreens();
  std::erase_if(screens, [&](const std::string& screen) {
    return std::ranges::count(before, screen) || IsNews(screen) || !screen.starts_with("Panel_");
  });
  return screens;
}

void LeaveBeforeTheAnswer(const std::string& from) {
  constexpr double UntilTheAnswer = 1;  // the screens that close have faded by then, and those below are back
  TheStage().slowUntil = TheStage().clock.seconds + UntilTheAnswer;
  const std::string scene = GameManager::CurrentScene();
  PressBack();
  Wait(0.5f);
  const auto before = OpenScreens();
  Wait(1.5f);
  if (GameManager::CurrentScene() != scene || IsTravelling()) return;  // what was asked for was a journey
  if (const auto late = NewScreens(before); !late.empty())
    Fault(Format("after a tap on {0} and the back key, {1} opens", from, Join(late, " ")));
  if (Sees("Panel_Quit")) PressBack();
}

// --- a lost connection

bool g_losesAnswer = false;
std::weak_ptr<practice::Stream> g_toAccounts;

bool BreakOff(practice::Guest& to, std::uint32_t, std::string_view) {
  if (to.atAccounts) g_toAccounts = to.stream;
  if ((to.player || to.atAccounts) && std::exchange(g_losesAnswer, false)) to.stream->Break();
  return false;
}

// Before the player is in the world, only what leads there is worth a loss: it ends at the login screen each time.
bool CanLose(std::string_view at) {
  constexpr std::string_view TheWayIn[] = {"Button_Login", "BtnCreate", "Btn_Start"};
  if (NET::m_protocol->Host == Protocol::ZONE) return true;
  return TheStage().enters &&
         std::ranges::any_of(TheWayIn, [&](std::string_view button) { return at.ends_with(button); });
}

// The first time before the request has gone out, the second time before the answer has come.
void LoseConnection(const std::string& at) {
  static std::map<std::string, int> losses;
  if (!ServersRun() || !CanLose(at)) return;
  const int before = losses[at]++;
  g_losesAnswer = before == 1;
  if (before > 0) return;
  if (const auto stream = g_toAccounts.lock()) stream->Break();
  for (practice::Player* player : ServerWorld().Guests())
    if (player->guest) player->guest->stream->Break();
}

bool IsWaitingForTheReturn() {
  if (!ServersRun() || !NET::m_protocol || NET::m_protocol->Phase() == Protocol::GIVEN_UP) return false;
  return !IsOnline() || (NET::m_protocol->Host == Protocol::ZONE && Sees("Panel_Wait"));
}

void AwaitTheReturn() {
  constexpr double Most = 10;
  Frame();
  Frame();
  g_losesAnswer = false;
  Frame();  // a line that has just broken closes
  const double end = TheStage().clock.seconds + Most;
  for (; IsWaitingForTheReturn(); Frame())
    if (TheStage().clock.seconds > end) return Fault("the player isn't back 10 s after a lost connection");
  if (TheStage().enters && NET::m_protocol->Phase() == Protocol::GIVEN_UP) throw ThrownOut();
}

}  // namespace

void BeginMishaps() {
  const Mishap mishap = TheStage().options.mishap;
  if (mishap == Mishap::None) return;
  g_luck.Seed(TheStage().options.seed);
  NET::OnSend = Hear;
  if (mishap == Mishap::DoubleTaps) practice::Intercept = Keep;
  if (mishap == Mishap::Losses) practice::Intercept = BreakOff;
}

void DeliverLateAnswers() {
  g_delivering = true;
  for (; !g_late.empty() && g_late.front().due <= TheStage().clock.seconds; g_late.pop_front())
    if (g_late.front().to.stream->IsOpen()) g_late.front().to.Send(g_late.front().id, g_late.front().body);
  g_delivering = false;
}

Target AimAt(Vector2 pixel) {
  g_asked.clear();  // by other strokes
  const auto thing = Pointer::ObjectAt(pixel);
  if (!thing || TheStage().options.mishap == Mishap::None) return {};
  return {.pixel = pixel,
          .thing = thing,
          .path = PathTo(*thing),
          .texts = TextsAround(*thing),
          .takesEachTap = bool(thing->Get<FastTaps>())};
}

void SufferInTap(Vector2 pixel) {
  if (TheStage().options.mishap != Mishap::Losses) return;
  if (const auto on = Pointer::ObjectAt(pixel)) LoseConnection(PathTo(*on));
}

void SufferAfterTap(const Target& target) {
  constexpr float Double = 0.1f;
  static std::set<std::string> left;
  const bool hasAsked = !g_asked.empty(), waits = hasAsked || UI::IsWaiting();  // a place may have to be set up first
  const Mishap mishap = TheStage().options.mishap;
  const bool staysHere = GameManager::CurrentScene() == "Zone" && !IsTravelling();
  if (mishap == Mishap::Losses) return AwaitTheReturn();
  if (target.path.empty() || target.takesEachTap) {
    // the world, or what is made for it
  } else if (mishap == Mishap::DoubleTaps) {
    Wait(Double);
    TapAgain(target);
  } else if (mishap == Mishap::SlowServer && hasAsked) {
    WaitForSlowServer(target);
  } else if (mishap == Mishap::BackKey && waits && staysHere && left.insert(target.path).second) {
    LeaveBeforeTheAnswer(target.path);
  }
}

}  // namespace tour
