// The server's clock, and the heartbeat by which it notices who is gone.
#include "base/clock.h"
#include "base/date_time.h"
#include "net/messages/world.h"
#include "practice/feature.h"

namespace practice {
namespace {

void TellTime(Player& player) {
  constexpr int Time = 1001;
  const std::string now = base::DateTime::Now().ToString("yyyy-MM-dd HH:mm:ss");
  player.Send(PKS_ZC_SEND{.commandID = Time, .argsString = {now}, .now = now});
}

void Beat(World& world) {
  constexpr double Silence = 60;
  if (!world.Every(10)) return;
  const double clock = base::Clock::Current().Seconds();
  for (Player* player : world.In<Player>(0)) {
    if (!player->guest) continue;
    if (clock - player->guest->stream->LastHeard() > Silence) player->guest->stream->Close();
    else player->Send(PKS_ZC_HEARTBEAT{});
  }
}

void Alive(Player&, const PKS_CZ_HEARTBEAT&) {}

const Answers answers{Alive};
const Feature feature{{.step = Beat, .entersWorld = TellTime}};

}  // namespace
}  // namespace practice
