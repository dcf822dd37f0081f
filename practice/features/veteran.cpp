// The account "veteran" has a character to whom everything is open. Each feature adds its share in its `veteran`.
#include "net/messages/barrack.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/ledger.h"
#include "practice/numbers.h"

namespace practice {
namespace {

constexpr int Level = 60;                    // past every lock, with the last change of job still to come
constexpr Point ByTheFountain{6.7f, -2.6f};  // the HUD's buttons don't cover the people around it

void MakeVeteran(World& world, int server) {
  std::string name = "老橡树";
  for (int number = 2; Somebody(world, name); ++number) name = "老橡树" + std::to_string(number);
  const int experience = (ExperienceFor(world, Level) * 3 + ExperienceFor(world, Level + 1)) / 4;
  Player veteran(world, world.characters.Add({.account = "veteran",
                                              .server = server,
                                              .name = name,
                                              .job = world.veteransJob,
                                              .hair = 1,
                                              .at = ByTheFountain,
                                              .angle = 135,
                                              .currencies = {{Experience, experience}},
                                              .born = world.Clock().AddDays(-30)}));
  Furnish(veteran, [](Player& me) {
    Dress(me);
    Give(me, {{Gold, 2'000'000}, {Diamonds, 30'000}});
    for (const int coin : {5, 6, 7, 14, 36, 37, 38}) Give(me, coin, 5000);  // those of the shops
    Each(&Moments::veteran, me);
  });
}

bool BeforeLogin(Guest& guest, const PKS_CB_USER_LOGIN& m) {
  if (m.account_id == "veteran" && guest.world->characters.Of(m.account_id, m.mainId).empty())
    MakeVeteran(*guest.world, m.mainId);
  return false;  // it logs in like any other
}

const Answers answers{BeforeLogin};

}  // namespace
}  // namespace practice
