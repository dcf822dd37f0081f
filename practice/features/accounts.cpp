// The account server up to the choice of a character: any account may log in, and each keeps its characters.
#include "base/text.h"
#include "net/messages/barrack.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/looks.h"

namespace practice {
namespace {

void CheckVersion(Guest& guest, const PKS_CB_CHECK_VERSION&) {
  guest.Send(PKS_BC_CHECK_VERSION{.Result = PKS_BC_CHECK_VERSION::RESULT::SUCCESS, .Message = "", .Http = ""});
  enum { ServerClosed = 1, Greeting };
  // std::exchange returns the old value while it sets the flag, so a guest that checks its version
  // again gets the answer but no second greeting.
  if (!std::exchange(guest.greeted, true))
    guest.Send(PKS_BC_ANNOUNCEMENT{.list = {{.type = Greeting, .content = "欢迎回来"}}});
}

// The uid must belong to an existing character, since what Somebody returns is dereferenced at
// once. Name, job, zone and server come from the kept record, level and experience from the
// Player.
PKS_BC_CHARACTER_INFO Describe(World& world, const Character& c) {
  Player& player = *Somebody(world, c.uid);
  const auto looks = Describe(player);
  return {.uid = c.uid,
          .jobID = c.job,
          .charName = c.name,
          .level = player.level,
          .zoneID = c.zone,
          .dummyHeadTop = looks.dummyHeadTop,
          .dummyHeadMiddle = looks.dummyHeadMiddle,
          .dummyBLWeapon = looks.dummyBLWeapon,
          .dummyRoot = looks.dummyRoot,
          .mainId = c.server,
          .channel = 1,
          .exp = player.Currency(1),
          .faceUrl = looks.faceUrl};
}

// Sets the account and server on the guest. LastServers, Create, Delete and ToZone work from them,
// so a login has to come first.
void Login(Guest& guest, const PKS_CB_USER_LOGIN& m) {
  // A guest without an account id is known by its device, while the answer still echoes the id as
  // it was sent, that is, empty.
  guest.account = m.account_id.empty() ? m.device_id : m.account_id;
  guest.server = m.mainId;
  Characters& characters = guest.world->characters;
  PKS_BC_USER_LOGIN answer{.account_uid = characters.AccountUid(guest.account), .account_id = m.account_id};
  for (const auto& character : characters.Of(guest.account, guest.server))
    answer.character_list.push_back(Describe(*guest.world, *character));
  guest.Send(answer);
}

void LastServers(Guest& guest, const PKS_CB_LAST_MAIN_IDS&) {
  PKS_BC_LAST_MAIN_IDS answer;
  for (int server : guest.world->characters.ServersOf(guest.account)) answer.lastMainIds.push_back(server);
  guest.Send(answer);
}

void ListServers(Guest& guest, const PKS_CB_SERVER_LIST&) {
  enum State { Locked, Normal, Crowded };
  guest.Send(PKS_BC_SERVER_LIST{
      .recommendMainId = 1,
      .list = {{.mainid = 1, .state = Normal}, {.mainid = 2, .state = Crowded}, {.mainid = 3, .state = Locked}}});
}

void Create(Guest& guest, const PKS_CB_CREATE_CHARACTER& m) {
  World& world = *guest.world;
  auto refuse = [&](auto why) {
    guest.Send(PKS_BC_CREATE_CHARACTER{.character = PKS_BC_CHARACTER_INFO(), .result = why});
  };
  constexpr std::size_t MostCharacters = 4;
  const bool known = world.tables["Job"][std::string_view(m.jobID)].Int("Level") == 1;
  // The limit counts per account and server: with four characters on server 1 a fifth is refused
  // there, but server 2 still takes one. Only a job whose row has Level 1 can be chosen.
  if (guest.account.empty() || !known || world.characters.Of(guest.account, guest.server).size() >= MostCharacters)
    return refuse(PKS_BC_CREATE_CHARACTER::Result::FAILED_UNKNOWN);
  if (!IsFitName(m.charName)) return refuse(PKS_BC_CREATE_CHARACTER::Result::FAILED_BAD_WORD);
  // The name is looked up in the whole world, so a bearer on another account or server blocks it
  // too.
  if (Somebody(world, m.charName)) return refuse(PKS_BC_CREATE_CHARACTER::Result::FAILED_EXIST_ID);

  const Row& town = world.ZoneRow(1);
  const auto character = world.characters.Add({.account = guest.account,
                                               .server = guest.server,
                                               .name = m.charName,
                                               .job = m.jobID,
                                               .hair = m.dummyHead,
                                               .hairColor = m.hairColor,
                                               .eyes = m.dummyEye,
                                               .at = {town.Float("begin_pos_x"), town.Float("begin_pos_y")},
                                               .angle = 135});
  // Furnishing comes before Describe, so that the answer shows the character as it is afterwards.
  Furnish(*Somebody(world, character->uid));
  guest.Send(PKS_BC_CREATE_CHARACTER{.character = Describe(world, *character)});
}

void Delete(Guest& guest, const PKS_CB_DELETE_CHARACTER& m) {
  Characters& characters = guest.world->characters;
  const auto character = characters.Find(m.char_uid);
  // An unknown uid, a character of another account and one that is in the world all get the same
  // answer, and nothing is removed.
  const bool mine = character && !guest.account.empty() && character->account == guest.account &&
                    !guest.world->FindPlayer(m.char_uid);  // a character that is in the world stays
  if (mine) characters.Remove(m.char_uid);
  guest.Send(PKS_BC_DELETE_CHARACTER{
      .result = mine ? PKS_BC_DELETE_CHARACTER::Result::SUCCESS : PKS_BC_DELETE_CHARACTER::Result::FAILED_NOTFOUND_UID,
      .deleted_char_uid = m.char_uid});
}

// The way to the zone server: its address, and the code that opens it once.
void ToZone(Guest& guest, const PKS_CB_TO_ZONE& m) {
  const auto character = guest.world->characters.Find(m.character_uid);
  if (!character || guest.account.empty() || character->account != guest.account)
    return guest.Send(PKS_BC_TO_ZONE{.result = PKS_BC_TO_ZONE::RESULT::FAIL_WRONG_CHARACTER_UID, .ip = ""});
  // The code is renewed at each request, before it is read, so the answer carries the new one.
  character->NewCode();
  guest.Send(PKS_BC_TO_ZONE{.tempmima = character->code, .ip = "127.0.0.1", .port = guest.world->zonePort});
}

// These take a Guest, because there is no Player yet while a character is being chosen. All return
// void, which makes each the final answer to its message.
const Answers answers{CheckVersion, Login, LastServers, ListServers, Create, Delete, ToZone};

}  // namespace
}  // namespace practice
