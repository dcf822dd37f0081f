// A player who does anything, and is drawn to what it hasn't touched yet.
#include "base/date_time.h"
#include "base/format.h"
#include "base/log.h"
#include "base/text.h"
#include "engine/controls/events.h"
#include "engine/controls/input_field.h"
#include "engine/platform/input_device.h"
#include "engine/platform/window.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/ui_root.h"
#include "engine/world/collider.h"
#include "net/messages/combat.h"
#include "player/function_router.h"
#include "practice/instance.h"
#include "practice/monster.h"
#include "practice/zones.h"
#include "tour/report.h"
#include "tour/rough/rough.h"
#include "tour/servers.h"

namespace tour {
namespace {

struct Spot {
  Vector2 pixel;
  std::string path;  // of what is there; "" over the world
};

// Counts build up over all calls of DoAnything, which is what draws the player to things it hasn't
// touched yet.
std::map<std::string, int> g_touches;  // by path
std::set<std::string> g_touchedScreens;
std::string g_aim;  // the screen that its fingers go for; "": mostly the one on top

Ptr<Object> ShownScreen(const std::string& name) {
  for (const DrawPanel* panel : DrawPanel::InOrder())
    if (panel->object->name.starts_with(name) && NameOf(*panel->object) == name) return panel->object;
  return nullptr;
}
// Covered things and those outside the window are included; SpotsOn sorts them out. The pointers
// own nothing, so callers use them up before the next frame.
std::vector<Object*> TouchablesIn(const Object& within) {
  std::vector<Object*> things;
  for (Collider* collider : Collider::All())
    if (collider->object->IsBelow(within)) things.push_back(collider->object.Get());
  return things;
}

Spot SpotAt(Vector2 pixel) {
  const auto thing = Pointer::ObjectAt(pixel);
  return {pixel, thing ? PathTo(*thing) : ""};
}
Spot AnySpot() {
  return SpotAt({Luck().RangeFloat(0, static_cast<float>(Screen::Width())),
                 Luck().RangeFloat(0, static_cast<float>(Screen::Height()))});
}

// The button may stand anywhere in the path, so a child of it that takes the finger counts as
// well.
bool EndsTheGame(const Spot& spot) {
  const auto is = [&](const char* screen, const char* button) {
    return spot.path.starts_with(screen) && spot.path.find(button) != spot.path.npos;
  };
  return is("Panel_Quit/", "Button_Quit") || is("Panel_CheckVersion/", "Button_Close");
}
bool Closes(const Spot& spot) {
  return spot.path.ends_with("lose") || spot.path.ends_with("Exit") || spot.path.ends_with("Back");
}

// With StaysHere, an untouched closing button ranks like another thing touched five times; with
// GoesAnywhere, like one touched once.
int Reluctance(const Spot& spot, Daring daring) {
  return g_touches[spot.path] + (!Closes(spot) ? 0 : daring == Daring::StaysHere ? 5 : 1);
}

// Where a finger would come down on it. What lies behind a pop-up's middle can be touched in the corners.
std::vector<Spot> SpotsOn(Object& screen, std::size_t most = SIZE_MAX) {
  std::vector<Spot> spots;
  const auto consider = [&](Vector2 pixel) {
    if (spots.size() >= most || !IsOnScreen(pixel)) return;
    const auto thing = Pointer::ObjectAt(pixel);
    // Asks what a finger would really hit: a thing covered by another screen is left out, and so
    // is any spot that would end the game.
    if (thing && thing->IsBelow(screen) && !EndsTheGame(SpotAt(pixel))) spots.push_back(SpotAt(pixel));
  };
  for (Object* thing : TouchablesIn(screen)) consider(Pointer::PixelOf(*thing));
  consider({5, 5});
  return spots;
}

// The least touched of a few, which are mostly from the screen on top.
Spot ChooseSpot(Daring daring) {
  constexpr int Candidates = 8;
  Ptr<Object> top = g_aim.empty() ? nullptr : ShownScreen(g_aim);
  // Without a visible aim, the screen on top is taken to be the one at the middle of the window.
  // The climb to its panel may end in null, and then everything is a candidate.
  if (!top) top = Pointer::ObjectAt(Vector2(Screen::Width(), Screen::Height()) * 0.5f);
  while (top && !top->name.starts_with("Panel_")) top = top->Parent();
  const auto all = TouchablesIn(*UiRoot::Current()->object), onTop = top ? TouchablesIn(*top) : all;
  // Stays the choice when no candidate has anything under it.
  Spot best = AnySpot();
  int fewest = INT_MAX;
  for (int i = 0; i < Candidates && !all.empty(); ++i) {
    // With an aim, the draw leaves that screen only if nothing in it can be touched; without one,
    // a quarter of the draws are from everything. SpotAt looks again at the pixel, so a covered
    // thing is judged by what covers it.
    const Spot spot = SpotAt(Pointer::PixelOf(*AnyOf(onTop.empty() || (g_aim.empty() && OneIn(4)) ? all : onTop)));
    const int touches = Reluctance(spot, daring);
    if (!spot.path.empty() && touches < fewest) std::tie(best, fewest) = std::pair(spot, touches);
  }
  return best;
}

// A screen on which nothing takes a finger is touched by any that comes down while it is shown.
void NoteTheScreensUnder(const Spot& spot) {
  // Has to be asked before the finger comes down, as the touch may close the screen. Each screen
  // is reported once, since HasTouched skips it from then on.
  const auto thing = Pointer::ObjectAt(spot.pixel);
  for (const std::string& name : OpenScreens()) {
    if (HasTouched(name)) continue;
    const auto screen = ShownScreen(name);
    if (!(thing && thing->IsBelow(*screen)) && !TouchablesIn(*screen).empty()) continue;
    g_touchedScreens.insert(name);
    Report(TheStage().folder).Add("touched", name);
  }
}

// Notes the touch; false for one that would end the game.
bool Begins(std::string_view deed, const Spot& spot) {
  // Counts even a touch that is then refused. Otherwise that spot would stay the least touched and
  // be chosen again and again.
  ++g_touches[spot.path];
  if (EndsTheGame(spot)) return false;
  LogInfo(Format("{0} {1}", std::string(deed), spot.path.empty() ? "the world" : spot.path));
  NoteTheScreensUnder(spot);
  return true;
}

// Each call ends with a frame, so the game sees a finger come down and lift in different frames.
void Touch(int finger, TouchPhase phase, Vector2 pixel) {
  InputDevice::FeedTouch(finger, phase, pixel);
  Frame();
}

void TypeAnything() {
  constexpr std::string_view texts[] = {"",     "0",          "-1",      "7",    "2147483648", "99999999999999999999",
                                        " ",    kTypedBraces, "[ff0000", "[-]",  "|:,;_",      "<a b=\"&",
                                        "青山", "😀😀",       "#1#99#",  "a\nb", "../%s\\"};
  std::string text(AnyOf(texts));
  // Seven doublings make 128 copies: the ten digits of 2147483648 become 1280 characters. The log
  // gets only the beginning.
  if (OneIn(8))
    for (int i = 0; i < 7; ++i) text += text;
  LogInfo("types " + TextPart(text, 0, 30));
  if (OneIn(2)) InputDevice::FeedKey(Key::SelectAll);
  InputDevice::FeedKey(static_cast<Key>(Luck().Range(static_cast<int>(Key::Tab), static_cast<int>(Key::Paste))));
  InputDevice::FeedText(text);
  if (OneIn(2)) InputDevice::FeedKey(Key::Enter);
  Frame();
}

void TapOnce(const Spot& spot) {
  if (!Begins("taps", spot)) return;
  Touch(0, TouchPhase::Began, spot.pixel);
  Touch(0, TouchPhase::Ended, spot.pixel);
  if (Input::typedIn && !OneIn(4)) TypeAnything();
}

void TapSomething(Daring daring) { TapOnce(ChooseSpot(daring)); }
void TapAnywhere(Daring) { TapOnce(AnySpot()); }
void TapAgainAndAgain(Daring daring) {
  // Only the pixel is kept. What lies there is looked up before each tap, as the one before may
  // have opened or closed something.
  const Vector2 pixel = ChooseSpot(daring).pixel;
  for (int i = Luck().Range(2, 4); i > 0; --i) TapOnce(SpotAt(pixel));
}
void TapWithTwoFingers(Daring daring) {
  const Spot one = ChooseSpot(daring), other = ChooseSpot(daring);
  if (!Begins("one finger taps", one) || !Begins("the other taps", other)) return;
  // FeedTouch runs no frame, so both fingers come down in the same one, and both lift in the same
  // one. Nothing is fed unless Begins has accepted both spots.
  InputDevice::FeedTouch(0, TouchPhase::Began, one.pixel);
  Touch(1, TouchPhase::Began, other.pixel);
  InputDevice::FeedTouch(0, TouchPhase::Ended, one.pixel);
  Touch(1, TouchPhase::Ended, other.pixel);
}
void HoldSomething(Daring daring) {
  const Spot spot = ChooseSpot(daring);
  if (!Begins("holds", spot)) return;
  Touch(0, TouchPhase::Began, spot.pixel);
  Frame(0.7);
  Frame(0.2);
  Touch(0, OneIn(5) ? TouchPhase::Cancelled : TouchPhase::Ended, spot.pixel);
}
void DragSomething(Daring daring) {
  constexpr int Moves = 3;
  // Only the start is counted and checked by Begins; the end is just a place to let go.
  const Spot from = OneIn(4) ? AnySpot() : ChooseSpot(daring), to = OneIn(2) ? AnySpot() : ChooseSpot(daring);
  if (!Begins("drags", from)) return;
  Touch(0, TouchPhase::Began, from.pixel);
  // From 0 to 300 the finger moves to 100, 200 and 300, one frame each, and lifts at 300.
  for (int i = 1; i <= Moves; ++i)
    Touch(0, TouchPhase::Moved, from.pixel + (to.pixel - from.pixel) * (1.0f * i / Moves));
  Touch(0, TouchPhase::Ended, to.pixel);
}
void GoBack(Daring) {
  LogInfo("presses the back key");
  PressBack();
  // Mostly closes the question whether to quit, if the back key has brought it up.
  if (!OneIn(6) && CanTap("Panel_Quit/Button_Close"))
    TapOnce(SpotAt(Pointer::PixelOf(*The("Panel_Quit/Button_Close"))));
}
void LookOn(Daring) { Wait(OneIn(5) ? 3 : 0.7f); }

// --- what befalls it

void SufferASlowNetwork(Daring) {
  LogInfo("the network is slow");
  TheStage().slowUntil = TheStage().clock.seconds + (OneIn(5) ? 6 : 1);
}
void LoseTheConnection(Daring) {
  LogInfo("loses the connection");
  for (practice::Player* player : ServerWorld().Guests())
    if (player->guest) player->guest->stream->Close();
}
void BeSentElsewhere(Daring) {
  if (ServerWorld().Guests().empty() || !OnServer().arrived) return;
  LogInfo("is sent to another zone");
  if (OnServer().zone != practice::ZoneId(OnServer().zone)) practice::ReturnToWorld(OnServer());
  else practice::EnterZone(OnServer(), Luck().Range(1, 2));
}
void Fall(Daring) {
  if (ServerWorld().Guests().empty() || !OnServer().arrived || OnServer().Dead()) return;
  const auto monsters = ServerWorld().In<practice::Monster>(OnServer().zone);
  if (monsters.empty()) return;
  LogInfo("is struck down");
  // The blow takes all the life that is left. It is read before Hurt, and Settle gets the same
  // number.
  const int life = OnServer().hp;
  const auto damage = practice::Hurt(ServerWorld(), OnServer(), {.damage = life});
  OnServer().Send(
      PKS_ZC_CHARACTER_ATTACK{.attacker_id = monsters.front()->id, .attack_speed = 500, .damage_list = {damage}});
  practice::Settle(ServerWorld(), OnServer(), *monsters.front(), life);
}
void PlayThroughTheNight(Daring) {
  LogInfo("hours pass");
  const double seconds = 3600.0 * Luck().Range(1, 24);
  // The game's clock and the server's must jump by the same amount. The stage's seconds stay as
  // they are, so late answers and a slow network don't end early.
  TheStage().clock.unixTicks += TimeSpan::FromSeconds(seconds).ticks;
  ServerWorld().SetClock(ServerWorld().Clock().AddSeconds(seconds));
}
// As quests and tips do, from wherever it stands.
void FollowAHint(Daring) {
  if (!CanTap(kPortrait)) return;
  const int function = OneIn(8) ? AnyOf(std::array{101, 106, 150, 151, 152, 153}) : Luck().Range(1, 79);
  LogInfo(Format("follows a hint to function {0}", function));
  Guarded("a hint", [&] { PLAYER::OpenPanel(function); });
}

struct Deed {
  void (*act)(Daring);
  // Shares, not percentages: here they add up to 175 and anywhere to 209. A zero keeps the deed
  // out altogether.
  int here, anywhere;  // how often
};
constexpr Deed kDeeds[] = {
    {TapSomething, 120, 110},
    {TapAnywhere, 3, 10},
    {TapAgainAndAgain, 14, 12},
    {TapWithTwoFingers, 8, 8},
    {HoldSomething, 5, 5},
    {DragSomething, 12, 12},
    {GoBack, 4, 12},
    {LookOn, 4, 10},
    {SufferASlowNetwork, 4, 6},
    {LoseTheConnection, 1, 2},
    {BeSentElsewhere, 0, 3},
    {Fall, 0, 4},
    {PlayThroughTheNight, 0, 1},
    {FollowAHint, 0, 14},
};

}  // namespace

bool HasTouched(const std::string& screen) { return g_touchedScreens.contains(screen); }

// False for a screen that isn't shown, or whose things are all covered or outside the window.
// TouchScreen needs the screen to be shown.
bool CanTouch(const std::string& name) {
  const auto screen = ShownScreen(name);
  return screen && (TouchablesIn(*screen).empty() || !SpotsOn(*screen, 1).empty());
}

void TouchScreen(const std::string& name) {
  auto spots = SpotsOn(*ShownScreen(name));
  // Closing buttons are left out unless there is nothing else to tap.
  if (!std::ranges::all_of(spots, Closes)) std::erase_if(spots, Closes);
  // Without a spot on the screen any other will do, drawn again until it doesn't end the game, so
  // that TapOnce isn't refused.
  Spot spot = spots.empty() ? AnySpot() : AnyOf(spots);
  while (spots.empty() && EndsTheGame(spot)) spot = AnySpot();
  TapOnce(spot);
}

void DoAnything(Daring daring, const std::string& screen) {
  g_aim = screen;
  const auto often = [&](const Deed& deed) { return daring == Daring::StaysHere ? deed.here : deed.anywhere; };
  int all = 0;
  for (const Deed& deed : kDeeds) all += often(deed);
  // Each share is taken off in turn until the rest is negative. With StaysHere, 122 less 120
  // leaves 2, and less 3 gives -1: TapAnywhere. The draw is below the sum, so a deed is always
  // found.
  int drawn = Luck().Index(0, all);
  std::ranges::find_if(kDeeds, [&](const Deed& deed) { return (drawn -= often(deed)) < 0; })->act(daring);
  if (!OneIn(3)) Frame(0.25);  // else the next one falls into the middle of this
}

}  // namespace tour
