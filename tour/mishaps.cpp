#include "tour/mishaps.h"

#include "app/game_manager.h"
#include "base/format.h"
#include "base/log.h"
#include "base/random.h"
#include "base/text.h"
#include "battle/local_server/server_entry.h"
#include "engine/controls/events.h"
#include "engine/controls/taps.h"
#include "engine/platform/input_device.h"
#include "engine/widgets/draw_panel.h"
#include "net/costs.h"
#include "net/frame.h"
#include "net/messages/all.h"
#include "net/net.h"
#include "practice/feature.h"
#include "practice/intercept.h"
#include "practice/world.h"
#include "tour/outages.h"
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

float Latency() {  // seconds; 0: as fast as on one machine
  constexpr float OfAMobileLine = 0.22f;
  const Options& options = TheStage().options;
  if (const float own = TheStage().setting.late; own > 0) return own;  // the chapter's steps go by it
  if (options.mishap == Mishap::DoubleTaps) return OfAMobileLine;
  return options.mishap == Mishap::LateAnswers ? options.late : 0;
}

// Messages sent together arrive together, and nothing overtakes an earlier message. Late answers are as good as a line
// that is slow both ways.
bool Keep(practice::Guest& to, std::uint32_t id, std::string_view body) {
  static double said = -1, due = 0;
  if (g_delivering) return false;
  if (std::exchange(said, TheStage().clock.seconds) != TheStage().clock.seconds)
    due = std::max(due, said + Latency() * g_luck.RangeFloat(0.7f, 1.3f));
  practice::Guest listener;
  listener.stream = to.stream;
  g_late.push_back({due, std::move(listener), id, std::string(body)});
  return true;
}

// --- the requests of a tap

struct Request {
  std::uint32_t id;
  std::string body;
  bool operator==(const Request&) const = default;
};
std::vector<Request> g_asked;  // by the latest tap

std::string NameOf(std::uint32_t id) {
#define MESSAGE(Type) \
  if (Type::schema.id == id) return Type::schema.name;
#include "net/messages/all.inc"
#undef MESSAGE
  return std::to_string(id);
}

bool CostsSomething(const Request& request) { return NET::Costs({request.id, request.body}); }

void ExpectCostly(const std::string& payment) {
  const auto tapped = Pointer::Clicked();
  if (!IsRough() && tapped && !tapped->Get<Costly>())
    Mistake(Format("{0} pays for {1}, and isn't Costly", PathTo(*tapped), payment));
}
// Money goes to the channel, and so isn't among the requests.
void HearOfMoney(LogLevel, std::string_view line) {
  if (line.starts_with("YapForProduct")) ExpectCostly("a product");
}

void Hear(std::uint32_t id, std::string_view body) {
  const bool isHarmless = id == PKS_CZ_CHARACTER_AUTOPATHFINDING::messageId ||
                          id == PKS_CZ_CHARACTER_COLLECT::messageId;  // repeating these changes nothing
  const auto tapped = Pointer::Clicked();
  if (!tapped || isHarmless) return;
  g_asked.push_back({id, std::string(body)});
  if (CostsSomething(g_asked.back())) ExpectCostly(NameOf(id));
}

void Touch(const Target& target) {
  InputDevice::FeedTouch(kSameFinger, TouchPhase::Began, target.pixel);
  Frame();
  Frame();
  InputDevice::FeedTouch(kSameFinger, TouchPhase::Ended, target.pixel);
  Frame();
}

// A tap that the player doesn't mean.
void TapAgain(const Target& target) {
  const auto first = std::exchange(g_asked, {});
  Touch(target);
  const auto isWrong = [&](const Request& request) {
    if (TheStage().options.mishap == Mishap::DoubleTaps) return true;
    const bool isAgain = std::ranges::count(first, request) > 0;
    return isAgain && (TheStage().options.mishap == Mishap::SlowServer || CostsSomething(request));
  };
  for (const Request& request : g_asked)
    if (isWrong(request)) Mistake(Format("a second tap on {0} asks for {1}, too", target.path, NameOf(request.id)));
  std::ranges::copy(first, std::back_inserter(g_asked));
}

std::vector<std::string> Panels() {
  std::vector<std::string> paths;
  for (const DrawPanel* panel : DrawPanel::InOrder()) paths.push_back(PathTo(*panel->object));
  return paths;
}
std::string TextsAround(const Object& thing) { return TextsOf(*thing.Parent()); }

bool LooksAsBefore(const Target& target) {
  const bool isOver = !NET::m_protocol;  // that tap has ended the game
  return !isOver && target.thing && Pointer::ObjectAt(target.pixel) == target.thing &&
         TextsAround(*target.thing) == target.texts;
}

// --- a slow server

std::vector<Target> g_taps;  // so far

bool IsThere(const Target& target) {  // it, or what has taken its place
  const auto thing = Pointer::ObjectAt(target.pixel);
  return thing && PathTo(*thing) == target.path;
}

// The player repeats what had led to a screen that is gone. False when the taps aren't taken.
bool ComesAgain(const Target& gone) {
  constexpr float Glance = 0.4f;
  auto from = g_taps.end();
  const Target* led = &gone;
  do {
    while (from != g_taps.begin() && std::ranges::count((from - 1)->panels, led->panel)) --from;
    if (from == g_taps.begin() || (--from)->path.empty()) return false;  // somebody in the world
    led = &*from;
  } while (!led->thing || Pointer::ObjectAt(led->pixel) != led->thing);
  LogInfo(Format("after {0} the player taps {1} again", gone.path, led->path));
  for (; from != g_taps.end(); ++from) {
    if (!IsThere(*from)) return false;
    Touch(*from);
    Wait(Glance);
  }
  return IsThere(gone);
}

// After paying with a button that is gone, a player comes to it again, and agrees again just as the answer comes. Later
// it has seen the result.
void PayAgain(const Target& payment) {
  g_asked.clear();
  const bool comesAgain = ComesAgain(payment);
  const double untilTheAnswer = TheStage().slowUntil - TheStage().clock.seconds;
  if (untilTheAnswer > 0) Wait(static_cast<float>(untilTheAnswer));
  if (comesAgain && untilTheAnswer > 0 && IsThere(payment)) Touch(payment);
  for (const Request& request : g_asked)
    if (CostsSomething(request))
      Mistake(Format("who sees nothing come of {0} and does the same again asks for {1} twice", payment.path,
                     NameOf(request.id)));
}

// Nothing seems to happen. Once the answer is there, the chapter goes on.
void WaitForSlowServer(const Target& target) {
  constexpr float Impatient = 0.8f;
  const float delay = g_luck.RangeFloat(1.5f, 3);
  TheStage().slowUntil = TheStage().clock.seconds + delay;
  Wait(Impatient);
  const bool hasPaid = std::ranges::any_of(g_asked, CostsSomething);
  if (hasPaid && !IsThere(target)) return PayAgain(target);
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
      "Panel_GiftPackPet",    "Panel_NoticeAbove",   "Panel_TeamInvite"};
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
  if (GameManager::CurrentScene() != scene || IsTravelling()) return;  // the request was for a journey
  if (const auto late = NewScreens(before); !late.empty())
    Fault(Format("after a tap on {0} and the back key, {1} opens", from, Join(late, " ")));
  if (Sees("Panel_Quit")) PressBack();
}

// --- a bad line

// What befalls the line when a button is tapped: another thing each time, until it has had them all. Buttons begin with
// different ones, and so does the same button with another seed.
enum class Loss {
  BeforeTheRequest,  // the connection breaks just before the finger lifts …
  BeforeTheAnswer,   // … or when the server answers …
  AfterTheAnswer,    // … or when that has come
  OfTheRequest,      // it goes out and never arrives
  ForAWhile,         // nothing comes through for 9 s, and then everything does
};
constexpr const char* kLosses[] = {"breaks before the request", "breaks before the answer", "breaks after the answer",
                                   "loses the request", "stands still"};
std::optional<Loss> g_loss;  // of this tap
bool g_mayChange = false;    // until the tap has sent a request that costs something
bool g_isAnswerDue = false;
std::weak_ptr<practice::Stream> g_toAccounts;

bool HearAnswer(practice::Guest& to, std::uint32_t, std::string_view) {
  if (to.atAccounts) g_toAccounts = to.stream;
  if (!(to.player || to.atAccounts) || !std::exchange(g_isAnswerDue, false)) return false;
  to.stream->Break();
  return false;
}

std::vector<std::shared_ptr<practice::Stream>> Lines() {
  std::vector<std::shared_ptr<practice::Stream>> lines;
  for (practice::Player* player : ServerWorld().Guests())
    if (player->guest) lines.push_back(player->guest->stream);
  if (const auto stream = g_toAccounts.lock()) lines.push_back(stream);
  return lines;
}

// Before the player is in the world, only what leads there is worth a loss: it ends at the login screen each time.
bool CanLose(std::string_view at) {
  constexpr std::string_view TheWayIn[] = {"Button_Login", "BtnCreate", "Btn_Start"};
  if (NET::m_protocol->Host == Protocol::ZONE) return true;
  return TheStage().enters &&
         std::ranges::any_of(TheWayIn, [&](std::string_view button) { return at.ends_with(button); });
}

std::size_t DrawFor(const std::string& what) {
  return std::hash<std::string>()(TheStage().folder.filename().string() + what) +
         static_cast<std::size_t>(TheStage().options.seed);
}

void LoseInTap(const std::string& at) {
  static std::map<std::string, std::size_t> losses;
  if (!ServersRun() || !CanLose(at) || IsLineInOutage()) return;
  const bool isInWorld = g_mayChange = NET::m_protocol->Host == Protocol::ZONE;
  const std::size_t kinds = isInWorld ? std::size(kLosses) : 2, before = losses[at]++;
  if (before >= kinds) return;
  std::size_t kind = before;
  if (isInWorld) kind += 1 + DrawFor(at) % (kinds - 1);  // first one that a payment can still change
  kind %= kinds;
  g_loss = static_cast<Loss>(kind);
  LogInfo(Format("the line {0} at {1}", kLosses[kind], at));
  g_isAnswerDue = g_loss == Loss::BeforeTheAnswer;
  for (const auto& line : Lines()) {
    if (g_loss == Loss::BeforeTheRequest) line->Break();
    if (g_loss == Loss::OfTheRequest) line->FallDeaf();
  }
}

// Many payments are made once in a chapter, by a button with many other uses. So each kind of payment begins with what
// might take the money twice or for nothing, whatever its button has met, unless the line has just broken.
void HearOnABadLine(std::uint32_t id, std::string_view body) {
  static std::map<std::uint32_t, std::set<Loss>> met;
  constexpr Loss First[] = {Loss::OfTheRequest, Loss::AfterTheAnswer, Loss::ForAWhile};
  Hear(id, body);
  if (CostsSomething({id, std::string(body)})) SpareTheLine();
  if (!Pointer::Clicked() || !CostsSomething({id, std::string(body)}) || !std::exchange(g_mayChange, false)) return;
  const bool hasBroken = g_loss == Loss::BeforeTheRequest || (g_loss == Loss::BeforeTheAnswer && !g_isAnswerDue);
  if (hasBroken || g_loss == Loss::OfTheRequest) {
    met[id].insert(*g_loss);
    return;
  }
  const std::size_t draw = DrawFor(NameOf(id));
  for (std::size_t i = 0; i < std::size(First); ++i) {
    const Loss loss = First[(draw + i) % std::size(First)];
    if (!met[id].insert(loss).second) continue;
    g_loss = loss;
    g_isAnswerDue = false;
    LogInfo(Format("the line {0}: {1}", kLosses[static_cast<std::size_t>(loss)], NameOf(id)));
    if (loss == Loss::OfTheRequest)
      for (const auto& line : Lines()) line->FallDeaf();
    return;
  }
}

bool IsWaitingForTheReturn() {
  if (!ServersRun() || !NET::m_protocol || NET::m_protocol->Phase() == Protocol::GIVEN_UP) return false;
  return !IsOnline() || (NET::m_protocol->Host == Protocol::ZONE && Sees("Panel_Wait"));
}

void AwaitTheReturn() {
  constexpr double Most = 10;
  Frame();
  Frame();
  g_isAnswerDue = false;
  Frame();  // a line that has just broken closes
  double end = TheStage().clock.seconds + Most;
  for (; IsWaitingForTheReturn(); Frame())
    if (IsLineInOutage()) end = TheStage().clock.seconds + Most;
    else if (TheStage().clock.seconds > end) return Fault("the player isn't back 10 s after a lost connection");
  if (TheStage().enters && NET::m_protocol->Phase() == Protocol::GIVEN_UP) throw ThrownOut();
}

// The request had no effect, so the player repeats it. If the button has gone with the tap, the request has arrived
// after all, and only the answer was lost.
void LoseTheRequest(const Target& target) {
  constexpr double Most = 5;
  const auto costs = std::ranges::find_if(g_asked, CostsSomething);
  const bool isLost = costs != g_asked.end();
  const std::string name = isLost ? NameOf(costs->id) : "";
  Wait(0.5f);
  const bool asksAnew = isLost && LooksAsBefore(target);
  if (isLost && !asksAnew) practice::Receive(*OnServer().guest, costs->id, costs->body);
  for (const auto& line : Lines()) line->Close();
  AwaitTheReturn();
  if (!asksAnew) return;
  const double end = TheStage().clock.seconds + Most;
  while (Pointer::ObjectAt(target.pixel) != target.thing || InputDevice::IsUnwanted(target.pixel)) {
    if (TheStage().clock.seconds > end) return Mistake(target.path + " can't be tapped after a loss");
    Frame();
  }
  g_asked.clear();
  Touch(target);
  if (std::ranges::none_of(g_asked, CostsSomething))
    Mistake(Format("{0} is lost, and another tap on {1} doesn't ask for it", name, target.path));
}

void LoseTheLineAfterTheAnswer() {
  Wait(0.5f);
  for (const auto& line : Lines()) line->Close();
  AwaitTheReturn();
}

void WaitForAStandstill(const Target& target) {
  constexpr double Longest = 9;
  constexpr float UntilTheButtonWakes = 3.5f;
  const double end = TheStage().clock.seconds + Longest;
  const auto lines = Lines();
  for (const auto& line : lines) line->Hold();
  for (int taps = 0; taps < 2; ++taps) {
    Wait(UntilTheButtonWakes);
    if (LooksAsBefore(target)) TapAgain(target);
  }
  while (TheStage().clock.seconds < end) Frame();
  for (const auto& line : lines) line->GoOn();
  Wait(0.5f);
}

void SufferFromTheLine(const Target& target) {
  const bool fightsOn = ServerEntry::inst().IsStart;  // the game needs no server for it, and its player would fall
  g_mayChange = false;
  if (g_loss == Loss::OfTheRequest) LoseTheRequest(target);
  else if (g_loss == Loss::AfterTheAnswer) LoseTheLineAfterTheAnswer();
  else if (g_loss == Loss::ForAWhile && !g_asked.empty() && !fightsOn) WaitForAStandstill(target);
  else AwaitTheReturn();
  g_loss.reset();
}

// --- a thumb that taps on

std::vector<std::string> g_hit;  // what its taps have hit, as paths

void HearPayment(std::string_view request, std::uint32_t id, std::string_view) {
  const bool wasFree = std::erase_if(g_asked, [&](const Request& asked) { return asked.id == id; }) > 1;
  if (g_hit.size() > 1 || (g_hit.size() == 1 && wasFree))
    Fault(Format("a thumb that taps on pays for {0}: it hits {1}{2}", request, Join(g_hit, ", then "),
                 wasFree ? ", where a tap before was free" : ""));
}

// Whatever it pays for must be what it hit first. It taps on only at the first tap of each button, so that the player
// can get on later.
void TapOn(const Target& first) {
  constexpr int Taps = 4, Frames = 5;
  constexpr double HalfASecond = 0.5;
  constexpr float UntilItPays = 1;  // some payments begin with a flourish
  static std::set<std::string> known;
  if (!known.insert(first.path).second) return;
  LogInfo("the thumb taps on at " + first.path);
  g_hit = {first.path.empty() ? "the world" : first.path};
  Ref<Object> latest = first.thing;
  for (int taps = 0; taps < Taps; ++taps) {
    for (int i = 0; i < Frames; ++i) Frame(HalfASecond / Frames);
    Target now = first;
    if (!first.places.empty()) now.pixel = first.places[static_cast<std::size_t>(taps)];
    const auto thing = InputDevice::IsUnwanted(now.pixel) ? nullptr : Pointer::ObjectAt(now.pixel);
    if (thing && thing != latest && !engine::Taps::DoesNothing(*thing)) {
      g_hit.push_back(PathTo(*thing));
      latest = thing;
    }
    Touch(now);
  }
  Wait(UntilItPays);
  g_hit.clear();
}

}  // namespace

void BeginMishaps() {
  const Mishap mishap = TheStage().options.mishap;
  g_luck.Seed(TheStage().options.seed);
  if (Latency() > 0) practice::Intercept = Keep;
  NET::OnSend = Hear;
  AddLogSink(HearOfMoney);
  if (mishap == Mishap::Losses) {
    NET::OnSend = HearOnABadLine;
    practice::Intercept = HearAnswer;
  }
  if (mishap == Mishap::Drumming) practice::Charged = HearPayment;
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
  if (!thing || TheStage().options.mishap == Mishap::None) return {.pixel = pixel};
  std::vector<Vector2> places;
  for (const float apart : {60.f, 0.f, -45.f, 100.f}) {
    const Vector2 place = pixel + Vector2(apart, 0);
    places.push_back(Pointer::ObjectAt(place) == thing ? place : pixel);
  }
  return {.pixel = pixel,
          .places = places,
          .thing = thing,
          .path = PathTo(*thing),
          .texts = TextsAround(*thing),
          .panel = PathTo(*thing->GetAbove<DrawPanel>()->object),
          .panels = Panels(),
          .takesEachTap = bool(thing->Get<FastTaps>())};
}

void SufferInTap(Vector2 pixel) {
  if (TheStage().options.mishap != Mishap::Losses) return;
  if (const auto on = Pointer::ObjectAt(pixel)) LoseInTap(PathTo(*on));
}

void SufferAfterTap(const Target& target) {
  constexpr float Double = 0.1f;
  static std::set<std::string> left;
  const bool hasAsked = !g_asked.empty(), waits = hasAsked || UI::IsWaiting();  // a place may have to be set up first
  const Mishap mishap = TheStage().options.mishap;
  const bool staysHere = GameManager::CurrentScene() == "Zone" && !IsTravelling();
  if (mishap == Mishap::Losses) return SufferFromTheLine(target);
  if (mishap == Mishap::Drumming) return staysHere ? TapOn(target) : void();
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
  g_taps.push_back(target);
}

void SufferAfterHold(const Target& target) {
  if (TheStage().options.mishap == Mishap::Losses) SufferFromTheLine(target);
}
bool IsTapOnABadLine() { return g_loss.has_value(); }

}  // namespace tour
