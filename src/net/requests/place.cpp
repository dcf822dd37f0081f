#include "net/requests/place.h"

#include "actors/actor.h"
#include "app/game_manager.h"
#include "base/clock.h"
#include "battle/local_server/server_entry.h"
#include "hud/auto_hunt.h"
#include "net/loss.h"
#include "net/messages/actors.h"
#include "net/net.h"
#include "net/requests/movement.h"
#include "player/player.h"
#include "ui/wait.h"

namespace NET::GAME_REQ {

static Util::Vec2 s_told, s_heardAt;  // there the player stood when the server last spoke
static double s_patienceEnds = 0;     // with a server that doesn't say when it has the player there

static double Now() { return Clock::Current().Seconds(); }

// The server takes as long for the way as the player did. Whom it leads itself it doesn't ask.
void TellPlace(double secondsAway) {
  constexpr double Patience = 10;
  const auto player = PLAYER::CurrentActor();
  const bool isLed = PLAYER::isAutoPathfinding && !PLAYER::auto_hunt;
  if (!player || player->IsDead() || isLed || ServerEntry::inst().IsStart) return;
  s_told = player->Pos();
  s_patienceEnds = std::max(s_patienceEnds, Now() + Patience) + secondsAway;
  Send(PKS_CZ_CHARACTER_MOVE{.x = s_told.x, .y = s_told.y});
}
bool IsPlaceAgreed() { return Now() >= s_patienceEnds; }
static Routine ShowMending() {
  constexpr float Moment = 1;  // seconds
  co_await Seconds(Moment);
  if (IsPlaceAgreed() || !LOSS::ShowWaiting()) co_return;
  co_await Until([] { return IsPlaceAgreed() || !UI::IsWaiting(); });
  UI::ReleaseWait();
}
void AwaitPlace() {
  static engine::TaskHandle waiting;
  if (IsPlaceAgreed() || (waiting && !waiting->ended)) return;
  waiting = GameManager::Host().Start(ShowMending());
}
void AgreeOnPlace() {
  s_patienceEnds = 0;
  if (const auto player = PLAYER::CurrentActor()) s_heardAt = player->Pos();
}

bool HasRunOn(Util::Vec2 stop) {
  constexpr double Same = 0.3, OneStep = 3;  // who runs is always a little ahead
  const auto player = PLAYER::CurrentActor();
  if (!player || IsPlaceAgreed() || Util::Vec2::GetRange(stop, s_told) > Same) return false;
  const bool runs = player->Is(CharacterState::RUN);
  if (Util::Vec2::GetRange(player->Pos(), stop) > (runs ? OneStep : Same)) TellPlace();
  else AgreeOnPlace();
  ForceSendMove = runs;  // where it is heading
  return runs || !IsPlaceAgreed();
}

void OnWord(double silence) {
  constexpr double Noticeable = 2, FewSteps = 5;
  const auto player = PLAYER::CurrentActor();
  if (!player || PLAYER::MapTransforming) return;
  const double ran = Util::Vec2::GetRange(std::exchange(s_heardAt, player->Pos()), player->Pos());
  if (silence > Noticeable && ran > FewSteps) TellPlace(silence);
}

}  // namespace NET::GAME_REQ
