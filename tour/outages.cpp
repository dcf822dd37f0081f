// The line is lost at any moment of a battle, a dungeon, a war or a ceremony that the server leads.
#include "tour/outages.h"

#include "base/format.h"
#include "base/log.h"
#include "base/random.h"
#include "features/dungeons/victory.h"
#include "net/net.h"
#include "player/player.h"
#include "practice/instance.h"
#include "practice/intercept.h"
#include "tour/servers.h"
#include "tour/stage.h"

namespace tour {
namespace {

// The game, the server and other mishaps have their own.
RandomSource& LuckOfTheLine() {
  const std::string name = TheStage().folder.filename().string() + std::to_string(TheStage().options.seed);
  static RandomSource luck(std::hash<std::string>()(name));
  return luck;
}

struct Outage {
  enum Kind {
    Noticed,    // the connection breaks, and no other can be made
    Unnoticed,  // nothing comes through any more, and then it breaks
    Standstill  // nothing comes through, and then everything does
  } kind = Noticed;
  double ends = 0;
  std::shared_ptr<practice::Stream> line;  // null: the player hadn't got a new one yet
};
std::optional<Outage> g_outage;
double g_next = 0;          // when the line is lost again
double g_mended = 0;        // when the latest one ended
bool g_isBack = true;       // the player, after the latest one
bool g_comesAgain = false;  // the next one, right after the latest
constexpr const char* kKinds[] = {"breaks", "is dead", "stands still"};

double OnTheClock() { return TheStage().clock.seconds; }

// The game has lost its place for good, or left it: a box leads to the login scene, or has led there.
bool HasLeft() { return NET::m_protocol->Host != Protocol::ZONE || NET::m_protocol->Phase() == Protocol::GIVEN_UP; }

practice::Player* InBattle() {
  if (!ServersRun() || HasLeft()) return nullptr;  // the server may still keep the place
  for (practice::Player* player : ServerWorld().Guests())
    if (player->Uid() == PLAYER::current_character_uid && player->settled && practice::InstanceOf(*player))
      return player;
  return nullptr;
}

void BreakLine(practice::Player& player) {
  g_outage = Outage{.kind = static_cast<Outage::Kind>(LuckOfTheLine().Range(0, 2)),
                    .ends = OnTheClock() + LuckOfTheLine().RangeFloat(1, 10)};
  g_isBack = false;
  LogInfo(Format("the line {0} for {1} s", kKinds[g_outage->kind], g_outage->ends - OnTheClock()));
  practice::IsOutOfReach = true;
  if (!player.guest) return;
  const auto& line = g_outage->line = player.guest->stream;
  if (g_outage->kind == Outage::Noticed) return line->Close();
  if (g_outage->kind == Outage::Unnoticed) line->FallDeaf();
  line->Hold();
}

void MendLine() {
  if (g_outage->line && g_outage->kind == Outage::Unnoticed) {
    g_outage->line->Close();
    WaitForOtherThreads();   // one of them notices it
    if (IsOnline()) return;  // the game hasn't noticed it yet, and would count as back
  }
  if (g_outage->line && g_outage->kind == Outage::Standstill) g_outage->line->GoOn();
  practice::IsOutOfReach = false;
  g_outage.reset();
  g_mended = OnTheClock();
  // Now and then the line is lost again as soon as the player is back, or a little before.
  constexpr float Pause = 25;
  g_comesAgain = LuckOfTheLine().Range(1, 3) == 1 && !g_comesAgain;
  g_next = OnTheClock() +
           (g_comesAgain ? LuckOfTheLine().RangeFloat(0.1f, 3) : LuckOfTheLine().RangeFloat(Pause / 2, Pause * 2));
  if (LuckOfTheLine().Range(1, 3) == 1) TheStage().slowUntil = OnTheClock() + LuckOfTheLine().RangeFloat(0.5f, 3);
}

}  // namespace

static bool IsDecided() { return PLAYER::IsRunDecided() || Sees("Panel_DungeonFail") || Sees("Panel_ArenaResult"); }

void SufferOutages() {
  constexpr double LongestReturn = 10;  // then the player's patience counts again, and no outage follows
  if (TheStage().options.mishap != Mishap::Losses || !NET::m_protocol) return;
  if (g_outage && OnTheClock() >= g_outage->ends) MendLine();
  if (!g_outage && !g_isBack) g_isBack = IsOnline() || HasLeft() || OnTheClock() > g_mended + LongestReturn;
  // A decided battle is over. Its prizes are the taps' affair.
  if (IsTapOnABadLine() || IsDecided()) g_next = std::max(g_next, OnTheClock() + 0.5);
  practice::Player* player = g_outage ? nullptr : InBattle();
  if (!player) return;
  if (g_next == 0) g_next = OnTheClock() + LuckOfTheLine().RangeFloat(1, 12);
  if (OnTheClock() >= g_next && (IsOnline() || g_comesAgain)) BreakLine(*player);
}

void SpareTheLine() { g_next = std::max(g_next, OnTheClock() + 1); }
void AwaitTheLine() {
  while (IsLineInOutage()) Frame();
}
bool IsLineInOutage() { return g_outage || !g_isBack; }

}  // namespace tour
