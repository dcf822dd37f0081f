// Coming into the world with the one-time code, leaving it, and coming back after a lost connection.
#include <algorithm>

#include "net/messages/world.h"
#include "practice/chat.h"
#include "practice/clock.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/numbers.h"
#include "practice/open_world.h"
#include "practice/zones.h"

namespace practice {
namespace {

constexpr double Patience = 240;  // seconds for which a player's place is kept after a lost connection

// The code with which a player has gone back to the accounts; the answer may not have arrived.
struct Farewell {
  int code = 0;
  KEEP(code)
};
const Kept<Farewell> farewellOf("Farewell");
void SayFarewell(Guest& guest) { guest.Send(PKS_ZC_BACK_TO_BARRACK{.token = -1}); }

// Keeps the place where the player will be at its next visit, and after a dungeon.
void Keep(Player& player) {
  const auto& bosses = player.world->tables["TeamBossNPC"].rows;
  const bool isByBosses =
      std::ranges::any_of(bosses, [&](const Row& boss) { return boss.Int("MapID") == player.zone; });
  if (player.zone != ZoneId(player.zone) || !(isByBosses || IsOpenWorld(player.world->ZoneRow(player.zone)))) return;
  Character& c = *player.character;
  c.zone = player.zone;
  c.at = player.At(player.world->now);
  c.angle = player.angle;
}

void Leave(Player& player) {
  if (player.character->codeUsed) player.character->code = 0;  // a new one lets it in again
  LeaveZone(player);
  Each(&Moments::leavesWorld, player);
  if (player.guest) player.guest->player = nullptr;
  player.guest = nullptr;
  player.world->characters.Save();
  player.world->Remove(player.id);
}

// Everything that happened while it was away is booked before it gets any message.
Player& Enter(Guest& guest, std::shared_ptr<Character> character) {
  World& world = *guest.world;
  Player& player = world.Add(std::make_unique<Player>(world, std::move(character)), 0, {});
  Furnish(player);
  KeepInThePast(world, player.character->born);
  BeginDay(player);
  BindNumbers(player);
  player.guest = &guest;
  guest.player = &player;
  return player;
}

void EnterWorld(Guest& guest, const PKS_CZ_ENTER_WORLD& m) {
  World& world = *guest.world;
  const auto character = world.characters.Find(m.character_uid);
  if (guest.player) return;
  if (!character || !character->Opens(m.CAPTCHA, false) || character->account.empty())
    return guest.Send(PKS_ZC_ENTER_WORLD{.result = PKS_ZC_ENTER_WORLD::RESULT::FAIL_NO_CHARACTER});
  if (Player* elsewhere = world.FindPlayer(character->uid)) {
    Guest* other = elsewhere->guest;
    elsewhere->Send(PKS_ZC_AnotherSiteLogin{});
    Leave(*elsewhere);
    if (other) other->stream->Finish();
  }
  character->codeUsed = true;
  Player& player = Enter(guest, character);
  player.Send(Completed(
      player, PKS_ZC_ENTER_WORLD{.character_uid = character->uid, .freezeReason = "", .GiftShopNewItems = ""}));
  Each(&Moments::entersWorld, player);
  EnterZone(player, character->zone, character->at);
  if (player.zone == 0) EnterZone(player, 1);  // its zone is gone, or too hard for it
  world.characters.Save();
}

// After a lost connection the game returns with the code with which it came in. It still shows its zone, so it only
// needs what it has missed, and who is there. If the server itself was restarted, it knows nobody, and lets the game in
// as at a login.
void ComeBack(Guest& guest, const PKS_CZ_OFFLINE_LOGIN& m) {
  World& world = *guest.world;
  const auto character = world.characters.Find(m.uid);
  if (guest.player) return;  // the game repeats this request until it is answered
  enum { Refused, Resumed };
  if (character && m.token != 0 && farewellOf(*character).code == m.token) return SayFarewell(guest);
  Player* player = world.FindPlayer(m.uid);
  // A kept place keeps its code, too: the device may have slept for longer than a code lasts.
  const bool isWelcome =
      player ? player->character->IsCode(m.token, true) : character && character->Opens(m.token, true);
  if (!isWelcome) return guest.Send(PKS_ZC_OFFLINE_LOGIN{.result = Refused});
  guest.messagesSent = m.received;
  guest.Send(PKS_ZC_OFFLINE_LOGIN{.result = Resumed});
  if (player) {
    if (player->guest) player->LoseGuest();
    player->Return(guest, m.received);  // the messages that it has missed still name its old id
    world.Tell(player->zone, PKS_ZC_CHARACTER_LEAVE{.instance_id_list = {player->id}}, player);
    world.Renumber(*player);
  } else {
    player = &Enter(guest, character);
    SetZone(*player, character->zone, character->at);
    Each(&Moments::playsOn, *player);
  }
  player->strayed = true;
  guest.Send(PKS_ZC_NEW_INSTANCE_ID{.instanceId = player->id});
  TellTime(*player);
}

void LeaveWorld(Player& me, const PKS_CZ_LEAVE_WORLD& m) {
  Guest& guest = *me.guest;
  Leave(me);
  guest.Send(PKS_ZC_LEAVE_WORLD{});
  if (m.is_end_game) guest.stream->Finish();
}

void BackToAccounts(Player& me, const PKS_CZ_BACK_TO_BARRACK&) {
  Guest& guest = *me.guest;
  farewellOf(me).code = me.character->code;
  Leave(me);
  SayFarewell(guest);
}

void Step(World& world) {
  for (Player* player : world.Guests()) {
    Keep(*player);
    if (player->guest && world.Every(20)) player->character->KeepCode();
    if (!player->guest && world.now - player->awaySince > Patience) Leave(*player);
  }
  if (world.Every(world.savesEvery)) world.characters.Save();
  if (world.Every(60) && !world.characters.Save())
    for (Player* player : world.Guests()) SystemLine(*player, "进度存不进磁盘，请检查剩余空间，否则下次登录会回到从前");
}

const Answers answers{EnterWorld, ComeBack, LeaveWorld, BackToAccounts};
const Feature feature{{.step = Step, .leaves = Keep}};

}  // namespace
}  // namespace practice
