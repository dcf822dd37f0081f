// Coming into the world with the one-time code, leaving it, and coming back after a lost connection.
#include "base/date_time.h"
#include "net/messages/world.h"
#include "practice/belongings.h"
#include "practice/feature.h"
#include "practice/looks.h"
#include "practice/zones.h"

namespace practice {
namespace {

constexpr double Patience = 240;  // so long the place of a player with a lost connection is kept

void Keep(Player& player) {
  Character& c = *player.character;
  if (!player.dungeon && player.zone > 0) {
    c.zone = player.zone;
    c.at = player.At(player.world->now);
    c.angle = player.angle;
  }
}

void Leave(Player& player) {
  if (player.dungeon) {
    player.character->zone = player.zoneBefore;
    player.character->at = player.before;
  }
  Keep(player);
  player.character->code = 0;
  LeaveZone(player);
  if (player.guest) player.guest->player = nullptr;
  player.world->characters.Save();
  player.world->Remove(player.id);
}

Player& Enter(Guest& guest, std::shared_ptr<Character> character) {
  World& world = *guest.world;
  auto made = std::make_unique<Player>();
  made->character = std::move(character);
  made->world = &world;
  made->guest = &guest;
  made->angle = made->character->angle;
  BindNumbers(world, *made);
  made->hp = made->maxHp;
  Player& player = world.Add(std::move(made), 0, {});
  guest.player = &player;
  return player;
}

void EnterWorld(Guest& guest, const PKS_CZ_ENTER_WORLD& m) {
  World& world = *guest.world;
  const auto character = world.characters.Find(m.character_uid);
  if (guest.player) return;
  if (!character || !character->Opens(m.CAPTCHA, false) || character->account.empty())
    return guest.Send(PKS_ZC_ENTER_WORLD{.result = PKS_ZC_ENTER_WORLD::RESULT::FAIL_NO_CHARACTER});
  character->codeUsed = true;
  if (Player* elsewhere = world.FindPlayer(character->uid)) {
    const int code = character->code;
    Guest* other = elsewhere->guest;
    elsewhere->Send(PKS_ZC_AnotherSiteLogin{});
    Leave(*elsewhere);
    if (other) other->stream->Finish();
    character->code = code;
  }
  Player& player = Enter(guest, character);
  player.items = StartingItems(player);
  PKS_ZC_ENTER_WORLD answer{.character_uid = character->uid,
                            .items_list = player.items,
                            .freezeReason = "",
                            .GiftShopNewItems = "",
                            .MountStrengthen = PKS_ZC_PET_MOUNTS_STRENGTHEN{.Exp = 0, .Level = 1, .StarLevel = 0}};
  for (int id : SkillsOf(player)) answer.Skill.push_back({.Id = id, .Cd = "", .Level = SkillLevel(player, id)});
  guest.Send(answer);
  for (const Moments& feature : Features())
    if (feature.entersWorld) feature.entersWorld(player);
  EnterZone(player, character->zone, character->at);
  if (player.zone == 0) EnterZone(player, 1);  // its zone is gone, or too hard for it
  world.characters.Save();
}

// After a lost connection the game comes back with the code that it had come in with. It has kept its zone, so it only
// needs to hear who is there. The server itself may have been away, too: then it knows nobody, and lets it in anew.
void ComeBack(Guest& guest, const PKS_CZ_OFFLINE_LOGIN& m) {
  World& world = *guest.world;
  const auto character = world.characters.Find(m.uid);
  if (guest.player) return;  // it asks until it is answered
  if (!character || !character->Opens(m.token, true)) return guest.Send(PKS_ZC_OFFLINE_LOGIN{.result = 0});
  Player* player = world.FindPlayer(m.uid);
  if (player) {
    if (player->guest) {
      player->guest->player = nullptr;
      player->guest->stream->Close();
    }
    world.Tell(player->zone, PKS_ZC_CHARACTER_LEAVE{.instance_id_list = {player->id}}, player);
    world.Renumber(*player);
    player->guest = &guest;
    guest.player = player;
  } else {
    player = &Enter(guest, character);
    world.Place(*player, character->zone, character->at);
  }
  player->arrived = false;
  guest.Send(PKS_ZC_OFFLINE_LOGIN{.result = 1});
  guest.Send(PKS_ZC_NEW_INSTANCE_ID{.instanceId = player->id});
}

void LeaveWorld(Player& me, const PKS_CZ_LEAVE_WORLD& m) {
  Guest& guest = *me.guest;
  Leave(me);
  guest.Send(PKS_ZC_LEAVE_WORLD{});
  if (m.is_end_game) guest.stream->Finish();
}

void BackToAccounts(Player& me, const PKS_CZ_BACK_TO_BARRACK&) {
  Guest& guest = *me.guest;
  Leave(me);
  guest.Send(PKS_ZC_BACK_TO_BARRACK{.token = -1});
}

void Step(World& world) {
  const bool save = world.Every(20);
  for (Player* player : world.In<Player>(0)) {
    if (player->Wanders()) continue;
    if (player->guest && save) {
      Keep(*player);
      player->character->KeepCode();
    }
    if (!player->guest && world.now - player->awaySince > Patience) Leave(*player);
  }
  if (save) world.characters.Save();
}

const Answers answers{EnterWorld, ComeBack, LeaveWorld, BackToAccounts};
const Feature feature{{.step = Step}};

}  // namespace
}  // namespace practice
