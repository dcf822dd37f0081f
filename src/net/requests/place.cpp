#include "net/requests/place.h"

#include "actors/actor.h"
#include "app/game_manager.h"
#include "base/clock.h"
#include "battle/local_server/server_entry.h"
#include "hud/auto_hunt.h"
#include "net/loss.h"
#include "net/requests/movement.h"
#include "player/player.h"
#include "ui/wait.h"

namespace NET::GAME_REQ {

static bool s_isInDoubt = false;
static double s_behind = 0;           // so many seconds, at most
static Util::Vec2 s_told, s_heardAt;  // there the player stood when it asked, and when the server last spoke
static double s_patienceEnds = 0;     // 0: nothing was asked

static double Now() { return Clock::Current().Seconds(); }

// Whom the server leads it doesn't ask, and of a battle of the game's own it knows nothing.
static bool GoesItsOwnWay(const Actor& player) {
  const bool isLed = PLAYER::isAutoPathfinding && !PLAYER::auto_hunt;
  return !player.IsDead() && !isLed && !ServerEntry::inst().IsStart;
}
static void Doubt(double secondsBehind) {
  s_behind = std::max(s_isInDoubt ? s_behind : 0, secondsBehind);
  s_isInDoubt = true;
}

void TellPlace(double secondsAway) {
  const auto player = PLAYER::CurrentActor();
  if (!player || !GoesItsOwnWay(*player)) return;
  Doubt(secondsAway);
  LeavePlaceInDoubt();
  ReportPlace();
  ForceSendMove = player->IsMove();  // where it is heading
}
void AgreeOnPlace() {
  s_isInDoubt = false;
  s_patienceEnds = 0;
  if (const auto player = PLAYER::CurrentActor()) s_heardAt = player->Pos();
}

static Routine ShowMending() {
  constexpr float Moment = 1;  // seconds
  co_await Seconds(Moment);
  if (IsPlaceAgreed() || !LOSS::ShowWaiting()) co_return;
  co_await Until([] { return IsPlaceAgreed() || !UI::IsWaiting(); });
  UI::ReleaseWait();
}
// The server takes as long for the way as the player did. Some may not say when they have it there.
static void AskForPlace(const Actor& player) {
  constexpr double Patience = 10;
  s_told = player.Pos();
  s_patienceEnds = Now() + Patience + s_behind;
  ReportPlace();
}
void AwaitPlace() {
  static engine::TaskHandle waiting;
  const auto player = PLAYER::CurrentActor();
  if (!s_isInDoubt || !player || !GoesItsOwnWay(*player)) return;
  if (s_patienceEnds == 0) AskForPlace(*player);
  if (IsPlaceAgreed()) return AgreeOnPlace();
  if (!waiting || waiting->ended) waiting = GameManager::Host().Start(ShowMending());
}
bool IsPlaceAgreed() { return Now() >= s_patienceEnds; }
void LeavePlaceInDoubt() { s_patienceEnds = 0; }

bool HasRunOn(Util::Vec2 stop) {
  constexpr double Same = 0.3, OneStep = 3;  // who runs is always a little ahead
  const auto player = PLAYER::CurrentActor();
  if (!player || !s_isInDoubt) return false;
  const bool wasAsked = s_patienceEnds > 0, runs = player->Is(CharacterState::RUN);
  if (!wasAsked && IsLatestStep(stop)) AgreeOnPlace();
  if (!wasAsked || Util::Vec2::GetRange(stop, s_told) > Same) return false;
  if (Util::Vec2::GetRange(player->Pos(), stop) > (runs ? OneStep : Same)) LeavePlaceInDoubt();
  else AgreeOnPlace();
  ForceSendMove = runs;
  return runs || s_isInDoubt;
}

// The line may stand still, and go on without having been lost. But a quiet place is silent, too.
void OnWord(double silence) {
  constexpr double Noticeable = 2, FewSteps = 5;
  const auto player = PLAYER::CurrentActor();
  if (!player || PLAYER::MapTransforming) return;
  const double ran = Util::Vec2::GetRange(std::exchange(s_heardAt, player->Pos()), player->Pos());
  if (silence > Noticeable && ran > FewSteps && GoesItsOwnWay(*player)) Doubt(silence);
}

}  // namespace NET::GAME_REQ
