// An hour of play against the practice server, as fast as it goes. Meanwhile everybody comes and goes, and messages
// about them come late, twice or not at all.
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "actors/own_way.h"
#include "app/game_manager.h"
#include "base/random.h"
#include "engine/core/frame.h"
#include "engine/core/scene.h"
#include "engine/core/scheduler.h"
#include "engine/platform/sound.h"
#include "features/mounts/mount_list.h"
#include "login/server_manager.h"
#include "net/host.h"
#include "net/messages/actors.h"
#include "net/messages/barrack.h"
#include "net/messages/combat.h"
#include "net/messages/mounts.h"
#include "net/messages/world.h"
#include "net/net.h"
#include "net/response_table.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "practice/ledger.h"
#include "practice/monster.h"
#include "practice/server.h"
#include "resources/tables.h"
#include "scene/effect.h"
#include "scene/map_manager.h"
#include "temp_folder.h"
#include "world.h"

namespace {

enum Zone { TownZone = 1, FieldZone = 2 };
constexpr int Stag = 50001001;  // the mount

// A network on which messages are held up, doubled and lost.
class BadNetwork {
 public:
  // While this is off, fate is 100 and each message is handed on at once. Messages already held up
  // still arrive through Step.
  static inline bool on = false;

  // Puts itself between the network and the game's handlers for the given messages; all others go
  // straight to theirs. The ids must be in s_handlers before the loop, which uses them to tell
  // which handlers to keep back. As the protocol is replaced, this has to happen before
  // connecting.
  template <class... Messages>
  static void Carry() {
    NET::m_protocol = base::Make<Protocol>();
    (s_handlers.try_emplace(Messages::messageId), ...);
    for (auto& response : NET::Responses())
      if (auto found = s_handlers.find(response.id); found != s_handlers.end()) found->second = response.responser;
      else NET::m_protocol->AddResponser(response.id, response.responser);
    (NET::m_protocol->AddResponser(Messages::messageId, Receive<Messages::messageId>), ...);
  }
  static void Step() {
    ++s_frame;
    // The list is emptied before any handler runs, and what isn't due yet is put back in its
    // order. The loop therefore never walks a list that is being added to.
    for (auto& late : std::exchange(s_late, {}))
      if (late.frame > s_frame) s_late.push_back(late);
      else base::Guarded("a late message", [&] { s_handlers[late.id](late.body); });
  }

 private:
  struct Late {
    int frame;
    std::uint32_t id;
    std::string body;
  };
  // A responser gets only the body, so the id is part of the function itself, one function for
  // each kind of message.
  template <std::uint32_t id>
  static void Receive(std::string_view body) {
    // Up to 3 a message is lost, from 4 to 12 it only comes later, from 13 to 20 it comes now and
    // again later, and above that it comes once, at once. With 10 it is only queued, with 15 the
    // handler runs twice. Later means some frames on, so newer messages can overtake it.
    const int fate = on ? RAND::Range(1, 100) : 100;
    const bool isLost = fate <= 3, comesLater = fate > 3 && fate <= 20, isLate = fate > 3 && fate <= 12;
    if (comesLater) s_late.push_back({s_frame + RAND::Range(1, 6), id, std::string(body)});
    if (!isLost && !isLate) s_handlers[id](body);
  }
  static inline std::map<std::uint32_t, NET::Responser> s_handlers;
  static inline std::vector<Late> s_late;
  static inline int s_frame = 0;
};

// How much there is of everything: objects by their names, and what they do.
using Things = std::map<std::string, int>;
// Walks the whole scene and adds up objects of the same name. Returning at a chat or notice panel
// leaves out everything below it too. The totals that aren't scene objects by name have keys in
// brackets, to keep them apart.
Things Count() {
  Things things;
  auto count = [&](auto& self, const Object& object) -> void {
    if (object.name.starts_with("Panel_Chat") || object.name.starts_with("Panel_Notice"))
      return;  // what was said stays
    ++things[object.name];
    for (Object* child : object.Children()) self(self, *child);
  };
  count(count, Scene::Root());
  things["(actors)"] = CharacterManager::m_actor_list.Count();
  things["(records)"] = CharacterManager::m_actorInfo_list.Count();
  things["(effects)"] = static_cast<int>(Scene::Root().AllBelow<Effect>(true).size());
  things["(sounds)"] = static_cast<int>(Scene::Root().AllBelow<SoundSource>(true).size());
  things["(waiting routines)"] = static_cast<int>(WaitingCount());
  return things;
}

// The game without a window, and a server for it.
struct Play : World {
  std::string package = Folders::Package();
  TempFolder folder;  // the settings go there
  practice::Server server{practice::Ports{0, 0, 0}, {}, {2027, 3, 3, 12}};
  practice::World& there = server.GetWorld();
  double frame = 1.0 / 30;  // seconds
  int gone = 0;             // players and monsters

  Play() {
    Folders::Use(folder.path, folder.path, package);
    NET::OnSend = nullptr;
    PrepareScreens();
    Scene::Keep(ui.object);
    ResManager::InitResData();
    there.wanderers = 0;
    GameManager::Start();
  }

  // The server goes first, so that the game's frame can already meet what it sent; held-up
  // messages follow after the frame. Both sides advance by the same amount of time.
  void Step() {
    server.Step(frame);
    clock.Advance(frame);
    RunFrame(frame);
    BadNetwork::Step();
    std::this_thread::sleep_for(std::chrono::microseconds(200));  // the network needs a little time of its own
  }
  void Pass(double seconds) {
    for (double passed = 0; passed < seconds; passed += frame) Step();
  }
  // A failed ASSERT here returns only from this function. Callers carry on, and the test itself
  // has to look for fatal failures.
  void Until(const char* what, const std::function<bool()>& isSo) {
    for (int i = 0; i < 6000 && !isSo(); ++i) Step();
    ASSERT_TRUE(isSo()) << "it waits in vain for " << what;
  }

  practice::Player* Me() { return there.FindPlayer(PLAYER::current_character_uid); }
  // Both sides must agree: the game has loaded the zone and has its actor, and the server has the
  // player there and arrived. Me() is checked before it is used, as it may be null.
  bool IsIn(int zone) {
    return GameManager::CurrentScene() == "Zone" && GameManager::isPanelLoadingDone && MapManager::zoneID == zone &&
           PLAYER::CurrentActor() && Me() && Me()->zone == zone && Me()->arrived;
  }

  void EnterWorld() {
    Until("the login scene", [] { return GameManager::CurrentScene() == "Login"; });
    Pass(1);
    BadNetwork::Carry<PKS_ZC_CHAR_SIMPLE_INFO, PKS_ZC_CHARACTER_LEAVE, PKS_ZC_MONSTER_SIMPLE_INFO,
                      PKS_ZC_MONSTER_REMOVE, PKS_ZC_FieldObject_MOVE, PKS_ZC_CHARACTER_STOP, PKS_ZC_CHARACTER_ATTACK,
                      PKS_ZC_CHARACTER_SKILL, PKS_ZC_CHARACTER_HP, PKS_ZC_REWARD>();
    auto here = base::Make<ServerItem>();
    here->IP = "127.0.0.1";
    ServerManager::Instance().CurServer = here;
    HOST::barrack_port = server.Open().accounts;
    NET::m_protocol->ConnectToBarrack({});
    Until("the account server", NET::IsConnectedToBarrack);
    NET::Send(PKS_CB_USER_LOGIN{.account_id = "anna", .mainId = 1});
    Pass(1);
    NET::Send(PKS_CB_CREATE_CHARACTER{.jobID = "ChuXinZ", .charName = "安娜", .mainId = 1});
    // No request for a zone is sent here: from the created character on, the game's own handlers
    // find the way to town.
    Until("the town", [this] { return IsIn(TownZone); });
    // Short frames were for getting in. From here on a minute takes 120 steps, and an hour 7200.
    frame = 0.5;
  }
  // Until asks before its first step, so with the player already in that zone this returns at
  // once, without a new visit. Rest goes by way of the field for that reason.
  void Travel(int zone) {
    NET::Send(PKS_CZ_CHOOSE_MAP{.mapId = zone, .channel = 1});
    Until("the next zone", [&] { return IsIn(zone); });
  }

  // Crowds, fights and a bad network.
  void Live(int zone, double seconds) {
    // The journey is made on a good network, so that arriving doesn't depend on a message that may
    // be lost.
    BadNetwork::on = false;
    Travel(zone);
    BadNetwork::on = true;
    there.wanderers = 10;
    for (double passed = 0; passed < seconds; passed += frame) {
      Others(zone);
      if (auto* me = Me()) Act(*me);
      Step();
    }
  }
  // Each turn one wanderer strikes a monster, if there is one, and then leaves for good. Those who
  // don't wander are taken out first, so the test's own player is never removed. A turn adds up to
  // two to gone: the wanderer, and the monster if it died.
  void Others(int zone) {
    auto players = there.In<practice::Player>(zone);
    std::erase_if(players, [](auto* player) { return !player->Wanders(); });
    if (players.empty()) return;
    auto* player = players[static_cast<std::size_t>(RAND::Index(0, static_cast<int>(players.size())))];
    if (const auto monsters = there.In<practice::Monster>(zone); !monsters.empty()) {
      auto& monster = *monsters[static_cast<std::size_t>(RAND::Index(0, static_cast<int>(monsters.size())))];
      const auto damage = practice::Hurt(there, monster, practice::Strike(there, *player, monster, 3));
      there.Tell(zone,
                 PKS_ZC_CHARACTER_ATTACK{.attacker_id = player->id, .attack_speed = 900, .damage_list = {damage}});
      practice::Settle(there, monster, *player, damage.damage);
      gone += monster.Dead();
    }
    there.Tell(zone, PKS_ZC_CHARACTER_LEAVE{.instance_id_list = {player->id}});
    there.Remove(player->id);
    ++gone;
  }
  // Does one thing a turn. The dead can only revive; a mood of 1 calls the mount, or gets on or
  // off once it is there; above 6 an enemy within 12 is attacked; otherwise the player walks to a
  // spot nearby.
  void Act(practice::Player& me) {
    constexpr int WhereTheZoneBegins = 2;
    const auto actor = PLAYER::CurrentActor();
    if (me.Dead()) return NET::Send(PKS_CZ_REVIVE{.type = WhereTheZoneBegins});
    if (!actor) return;
    const int mood = RAND::Range(1, 20);
    if (mood == 1 && !PLAYER::GetPetById(Stag)) return NET::Send(PKS_CZ_ACTIVATE_MOUNTS{.TypeId = Stag});
    if (mood == 1) return NET::Send(PKS_CZ_PET_MOUNTS{.TypeId = Stag});
    const auto enemy = CharacterManager::GetNearestEnemyInRange(actor->Pos(), 12);
    if (enemy && mood > 6)
      return NET::Send(PKS_CZ_CHARACTER_SKILL{.target_instance_id = enemy->Info->id,
                                              .skill_id = actor->Info->AttackInfo.CurID(),
                                              .posX = enemy->Pos().x,
                                              .posY = enemy->Pos().y});
    const auto goal = there.GroundOf(me.zone).Near(me.At(there.now), 12, there.chance);
    NET::GAME_REQ::Move({goal.x, 0, goal.y});
  }

  // Alone with the townspeople. Some of what there is comes and goes, such as their talk: the least counts.
  Things Rest() {
    BadNetwork::on = false;
    there.wanderers = 0;
    for (auto* player : there.In<practice::Player>(0))
      if (player->Wanders()) there.Remove(player->id);
    for (int attempt = 0; attempt < 10; ++attempt) {
      if (IsIn(TownZone)) Travel(FieldZone);  // only a new visit forgets those whose leaving was lost on the way
      Travel(TownZone);
      // What is said of them may still be on its way: the network doesn't run faster than the clock on the wall.
      Until("the townspeople", [] { return CharacterManager::m_actor_list.Count() > 10; });
      // The same request gets on and off, so it may only be sent while riding; on foot it would
      // bring the mount back into the count.
      if (PLAYER::CurrentActorInfo()->mountId > 0) NET::Send(PKS_CZ_PET_MOUNTS{.TypeId = Stag});  // and on foot
      Pass(20);
      if (Things least = CountLeast(); !least.empty()) return least;
    }
    ADD_FAILURE() << "the player never stays in town";
    return {};
  }
  // Empty when a quest has led the player away meanwhile.
  Things CountLeast() {
    Things least = Count();
    for (int i = 0; i < 40; ++i) {
      Step();
      if (!IsIn(TownZone)) return {};
      const Things now = Count();
      // Has to come before the minimum is taken, as at() throws for a name that is gone.
      std::erase_if(least, [&](auto& thing) { return !now.contains(thing.first); });
      for (auto& [name, count] : least) count = std::min(count, now.at(name));
    }
    return least;
  }
};

}  // namespace

// Takes a count at rest after one stay, lives through the hour, and counts again under the same
// conditions. Whatever has grown in between was left behind by somebody who came and went.
TEST(Soak, AnHourInTheWorld) {
#if __has_feature(address_sanitizer)
  constexpr double Length = 4 * 60;  // takes as long as the hour without
#else
  constexpr double Length = 60 * 60;
#endif
  constexpr double Stay = 60;
  Play play;
  ASSERT_NO_FATAL_FAILURE(play.EnterWorld());
  practice::Give(*play.Me(), practice::Experience, 30'000);  // no level of this hour brings it another quest
  play.Live(FieldZone, Stay);                                // also opens the screens that stay
  const Things before = play.Rest();
  // An hour makes 60 stays, the even ones in the field and the odd ones in town. A wait that
  // failed inside Live ends the loop here.
  for (int stay = 0; stay < Length / Stay && !HasFatalFailure(); ++stay)
    play.Live(stay % 2 ? TownZone : FieldZone, Stay);
  for (auto& [name, count] : play.Rest()) {
    const auto found = before.find(name);
    // Fewer than before is fine. A name that wasn't there before is allowed none at all.
    EXPECT_LE(count, found == before.end() ? 0 : found->second) << "of \"" << name << "\" some are left over";
  }
  // Without enough coming and going the comparison would prove nothing: for the full hour more
  // than 1800 must have gone.
  EXPECT_GT(play.gone, Length / 2);
}
