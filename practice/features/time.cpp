// The server's clock, the new day, stamina that comes back, and the heartbeat by which the server notices who is gone.
#include "base/clock.h"
#include "net/messages/world.h"
#include "practice/clock.h"
#include "practice/feature.h"
#include "practice/ledger.h"

namespace practice {
namespace {

// The device's clock runs on while it sleeps, and the world's may be sped up. So the shorter silence of the two counts.
double SilenceOf(const Guest& guest) {
  return std::min(base::Clock::Current().Seconds() - guest.stream->LastHeard(), guest.world->now - guest.heard);
}

void Beat(World& world) {
  constexpr double Longest = 60;
  if (!world.Every(10)) return;
  for (Player* player : world.In<Player>(0)) {
    if (!player->guest) continue;
    if (SilenceOf(*player->guest) > Longest) player->guest->stream->Close();
    else player->Send(PKS_ZC_HEARTBEAT{});
  }
}

struct Rest {
  base::DateTime since;  // when the latest point of stamina came back
  KEEP(since)
};
const Kept<Rest> rests("Rest");

// Stamina also comes back for the time in which the player was away.
void RecoverStamina(Player& me) {
  const Table& settings = me.world->tables["RecoveryConfig"];
  const auto setting = [&](std::string_view name) { return std::max(1, settings[name].Int("RecValue")); };
  const int missing = setting("Physical_Ceiling") - me.Currency(Stamina), period = setting("Physical_RecoverTime");
  const base::DateTime now = me.world->Clock();
  base::DateTime& since = rests(me).since;
  if (missing <= 0) since = {};
  else if (!since || since > now) since = now;
  if (!since) return;
  const auto periods = static_cast<int>((now - since).TotalSeconds() / period);
  since = since.AddSeconds(double(periods) * period);
  Give(me, Stamina, std::min(missing, periods * setting("Physical_Recover")));
}

void Step(World& world) {
  Beat(world);
  if (!world.Every(1)) return;
  for (Player* player : world.Guests()) {
    BeginDay(*player);
    RecoverStamina(*player);
  }
}

void Alive(Player&, const PKS_CZ_HEARTBEAT&) {}

const Answers answers{Alive};
const Feature feature{{.step = Step, .entersWorld = TellTime}};

}  // namespace
}  // namespace practice
