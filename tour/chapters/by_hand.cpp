// Fighting with stick and buttons alone, as each of the six lines of jobs.
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "base/format.h"
#include "features/skills/skill_slots.h"
#include "hud/auto_hunt.h"
#include "net/messages/actors.h"
#include "net/messages/combat.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "practice/company.h"
#include "practice/instance.h"
#include "practice/monster.h"
#include "practice/pets.h"
#include "practice/skills.h"
#include "practice/zones.h"
#include "tour/chapter.h"
#include "tour/playing.h"
#include "tour/servers.h"
#include "tour/steering.h"

namespace tour {
namespace {

// Fights with the stick and the buttons, and asks the practice server, not the screen, whether a
// blow has struck. On the meadow a single rooted monster stands at a chosen distance and the
// instance counts the blows against it; in the wood the life of the monsters is compared before
// and after. The six lines of jobs share one list of steps, which begins with the change of job
// and a restart. Skills used in one step may still be cooling down in the next, so several steps
// first wait until all are ready.
constexpr float LongestSkill = 1.1f, UntilAllAreReady = 40;  // seconds

// --- a meadow with one monster, which bears everything

struct Meadow final : practice::Instance {
  // Null until MeetAFoe has put a monster there. The world holds the monster, so this pointer must
  // be replaced whenever the monster is removed.
  practice::Monster* foe = nullptr;
  int blows = 0;  // dodged ones, too
  // Compares addresses and adds 1 for a blow against the foe, 0 for one against anybody else, such
  // as the hero.
  void Struck(practice::Unit& target, practice::Unit&, int) override { blows += &target == foe; }
};
Meadow& TheMeadow() {
  if (auto* meadow = practice::InstanceOf<Meadow>(OnServer())) return *meadow;
  throw Lost("it isn't on the meadow");
}

// Radians. FullTurn lies just below a whole circle of 6.28, so steps of 0.4 from 0 to 6.0 give 16
// directions and none twice.
constexpr float FullTurn = 6.2f, Turn = 0.4f;
practice::Point From(practice::Point at, float angle, float distance) {
  return {at.x + std::cos(angle) * distance, at.y + std::sin(angle) * distance};
}
// Tries a room of 8 units first, then 7 and so on down to 1, and for each the whole grid from -40
// to 40 both ways. As the room is the outermost loop, the first place found has the widest room
// there is on the grid. A place counts as open if the lines to all 16 points around it are clear.
practice::Point OpenPlace(const practice::Ground& ground) {  // with the most room all around
  constexpr int Size = 40;
  const auto isOpen = [&](practice::Point at, float room) {
    for (float angle = 0; angle < FullTurn; angle += Turn)
      if (!ground.Clear(at, From(at, angle, room))) return false;
    return true;
  };
  for (float room = 8; room > 0; --room)
    for (int x = -Size; x <= Size; ++x)
      for (int y = -Size; y <= Size; ++y)
        if (const practice::Point at{static_cast<float>(x), static_cast<float>(y)}; isOpen(at, room)) return at;
  throw Lost("there is no room on the meadow");
}
void GoToTheMeadow() {
  constexpr int Zone = 2;
  // The opened instance has a zone number of its own, which the player enters. The ground is
  // looked up under the number of the zone it was opened from.
  const int meadow = practice::Open<Meadow>(ServerWorld(), Zone).zone;
  practice::EnterZone(OnServer(), meadow, OpenPlace(ServerWorld().GroundOf(Zone)));
  Arrive();
}

// Replaces the previous monster.
void MeetAFoe(float distance) {
  constexpr int Slime = 5001;
  constexpr float Tough = 10000;
  practice::World& world = ServerWorld();
  Meadow& meadow = TheMeadow();
  // The removal is told before the monster is removed, since its id is read through the pointer,
  // which mustn't be used after that.
  if (meadow.foe) {
    world.Tell(meadow.zone, PKS_ZC_MONSTER_REMOVE{.instance_id = meadow.foe->id, .isDead = true});
    world.Remove(meadow.foe->id);
  }
  const practice::Point at{Place().x, Place().y};
  // Takes the first of the 16 directions with a clear line to the new place. If none is clear, the
  // monster is put at the angle where the search ended.
  float angle = 0;  // where nothing stands between
  while (angle < FullTurn && !world.GroundOf(meadow.zone).Clear(at, From(at, angle, distance))) angle += Turn;
  meadow.foe = &practice::Spawn(world, Slime, meadow.zone, From(at, angle, distance), Tough);
  // Rooted, so that the distance stays the one asked for, and harmless until FallAndRise lets it
  // strike.
  meadow.foe->harmless = meadow.foe->rooted = true;
  meadow.foe->attack = 1;
  Wait(1.5f);
}

// The count is read before the tap, so that the quickest blow is noticed. Dodged blows count as
// well: this measures reach, not luck.
void ExpectToReachIt(const std::string& button, float distance) {
  MeetAFoe(distance);
  const int before = TheMeadow().blows;
  Tap(button);
  Expect(Format("{0} reaches {1:F1} units far", button, distance), [&] { return TheMeadow().blows > before; });
}
void UseEachFromAfar() {
  GoToTheMeadow();
  ExpectToReachIt(Attack, Opening().CastRange - Closer);
  Picture("a blow from afar", 0.1f);
  const practice::Point foe = TheMeadow().foe->to;
  // Just for jobs whose attack has a charge: from nearly the full range the hero must end up less
  // than 2 units from the foe.
  if (PLAYER::CurrentActorInfo()->AttackInfo.ChargeAttackID)
    Expect("the hero has run up", [&] { return Vec2::GetRange(Place(), {foe.x, foe.y}) < 2; });
  for (int slot = 0; slot < PLAYER::MedicineSlot; ++slot) {
    Wait(2);
    ExpectToReachIt(ButtonOf(slot), PLAYER::GetBasicSkillInfoBySlot(slot)->CastRange - Closer);
  }
}

// With any job, from a step away to where a charge begins.
void HoldTheButtonFromEverywhere() {
  // Goes through 1, 1.3, 1.6 units and so on with a new foe each time. A gap between the reach of
  // a blow and the start of a charge shows up as a distance where the count doesn't move.
  constexpr float Furthest = 6.4f, Step = 0.3f;
  GoToTheMeadow();
  for (float distance = 1; distance < Furthest; distance += Step) {
    MeetAFoe(distance);
    const int before = TheMeadow().blows;
    Hold(Attack, 2);
    if (TheMeadow().blows == before) Mistake(Format("a held button strikes nobody {0:F1} units far", distance));
  }
}

// Doesn't keep time itself: what counts are the blows between the start and the return of strike,
// which therefore has to last as long as the counting should.
void ExpectBlows(const char* how, const std::function<void()>& strike) {
  constexpr int Least = 8;  // in five seconds
  const int before = TheMeadow().blows;
  strike();
  const int blows = TheMeadow().blows - before;
  if (blows < Least) Mistake(Format("{0}: {1} blows in five seconds", how, blows));
}
void GoOnStriking() {
  GoToTheMeadow();
  MeetAFoe(1.5f);
  ExpectBlows("a held button", [] { Hold(Attack, 5); });
  Wait(1);
  ExpectBlows("many taps", [] {
    for (int tap = 0; tap < 25; ++tap) {
      Tap(Attack);
      Wait(0.1f);
    }
  });
}

// Once a skill has let go of the hero, its clip still runs for a moment.
void TapInTheEndOfASkill(const std::string& button) {
  const auto isHeld = [] { return PLAYER::CurrentActor()->IsPlayingSkill(); };
  Tap(button);
  // Right after the tap the skill may not have begun. Without this wait the next one would find
  // the hero not held and pass at once.
  WaitUntil("its beginning", isHeld);
  WaitUntil("the end of its blow", [&] { return !isHeld(); });
  const int before = TheMeadow().blows;
  Tap(Attack);
  Expect("a tap in the end of " + button + " strikes", [&] { return TheMeadow().blows > before; });
}
// Whatever is tapped on the run, and whenever: it doesn't root the hero.
void Drum() {
  constexpr int Rounds = 12, Taps = 6;
  base::RandomSource& chance = ServerWorld().chance;
  float way = 1;
  for (int round = 0; round < Rounds; ++round) {
    for (int tap = 0; tap < Taps; ++tap) {
      HoldStick(0, way = -way);
      // Both -2 and -1 stand for the plain attack, which so has two chances where a skill has one.
      const int slot = chance.Range(-2, PLAYER::MedicineSlot - 1);
      Tap(slot < 0 ? Attack : ButtonOf(slot));
      Wait(chance.RangeFloat(0, 0.7f));
    }
    Wait(LongestSkill);
    if (!CanRun()) Mistake(Format("the hero is rooted after round {0} of taps", round));
  }
  LetGoOfStick();
}
void TapAtAwkwardMoments() {
  GoToTheMeadow();
  // The step before has used the skills, and below each gets a single tap, which must not fall
  // into its cooldown.
  Wait(UntilAllAreReady);
  MeetAFoe(1.5f);
  for (int slot = 0; slot < PLAYER::MedicineSlot; ++slot) TapInTheEndOfASkill(ButtonOf(slot));
  Drum();
}

// There and back, so that it stays where there is room.
void StrikeOnTheRun(const std::string& button) {
  // Kept between calls, so that the direction goes on alternating from one button to the next.
  static float way = 1;
  HoldStick(0, way = -way);
  Wait(0.3f);
  Tap(button);
  Wait(LongestSkill);
  // A mistake just when the hero neither runs already nor can be made to run.
  if (!Runs() && !CanRun()) Mistake("the hero is rooted after " + button);
}
void StrikeOnTheRun() {
  for (const float distance : {3.0f, 25.0f}) {  // with somebody to strike, and without
    GoToTheMeadow();
    Wait(UntilAllAreReady);
    MeetAFoe(distance);
    StrikeOnTheRun(Attack);
    for (int slot = 0; slot < PLAYER::MedicineSlot; ++slot) StrikeOnTheRun(ButtonOf(slot));
    LetGoOfStick();
  }
}

void GetUp() {
  LetGoOfStick();
  Tap("Panel_Dead/[原地复活]");
  WaitUntil("it is up again", [] { return !PLAYER::CurrentActor()->IsDead() && !Sees("Panel_Dead"); });
  Wait(1);
  if (!CanRun()) Mistake("the hero is rooted after its death");
  LetGoOfStick();
}
void FallAndRise() {
  GoToTheMeadow();
  MeetAFoe(1.5f);
  HoldStick(0, 1);
  // Death is to come with the stick held and a blow under way, so both are begun before the
  // monster may strike.
  Tap(Attack);
  TheMeadow().foe->harmless = false;
  MakeFrail();
  // The condition does work, too: each time it is asked, it moves the monster to where the hero is
  // on the server at that moment.
  WaitUntil("its fall", [] {
    practice::Monster& foe = *TheMeadow().foe;  // it stays close, or a blow that is dodged would be its only one
    ServerWorld().Place(foe, foe.zone, OnServer().At(ServerWorld().now));
    return Sees("Panel_Dead");
  });
  // Before the hero gets up, or it could be struck down again at once.
  TheMeadow().foe->harmless = true;
  GetUp();
  ExpectToReachIt(Attack, 1.5f);
}

// --- a hunting ground of the world, where monsters come and go

void RunUpToAFoe(float distance) {
  constexpr float Longest = 60;
  // Counts just the waits, 0.1 seconds a round, and gives up after 60. On success the stick stays
  // as it is, often still held, so a caller that wants to stand must let go of it.
  for (float ran = 0; ran < Longest; ran += 0.1f) {
    const auto foe = NearestFoe();
    if (foe && Vec2::GetRange(foe->Pos(), Place()) < distance) return;
    if (foe) RunTowards(foe->Pos());
    else LetGoOfStick();  // until the next ones come
    Wait(0.1f);
  }
  throw Lost("it gets to no monster");
}
// Notes the life of every monster in the zone and returns a question that can be asked again and
// again. It says yes once one of them has less life than noted, 95 after 120, or is gone. Monsters
// that come later aren't in the map and don't count.
std::function<bool()> StrikesFromNowOn() {
  std::map<int, int> life;
  for (const auto* monster : ServerWorld().In<practice::Monster>(OnServer().zone)) life[monster->id] = monster->hp;
  return [life] {
    return std::ranges::any_of(life, [](auto& before) {
      const practice::Unit* monster = ServerWorld().Find(before.first);
      return !monster || monster->hp < before.second;
    });
  };
}
void GetNear() { RunUpToAFoe(Opening().CastRange - Closer); }
void TapAttack() { Tap(Attack); }
// Each try gets ready anew and notes the monsters' life just before its strike, so that earlier
// blows aren't counted. It then looks every 0.1 seconds for about a second. A mistake is reported
// after the third failure.
void ExpectToStrike(const std::string& how, const std::function<void()>& getReady = GetNear,
                    const std::function<void()>& strike = TapAttack) {
  constexpr int Tries = 3;  // a blow may be dodged
  for (int i = 0; i < Tries; ++i) {
    getReady();
    const auto strikes = StrikesFromNowOn();
    strike();
    for (float waited = 0; waited < 1; waited += 0.1f, Wait(0.1f))
      if (strikes()) return;
  }
  Mistake(how + " strikes nobody");
}
void UseEachInTheWood() {
  for (int slot = 0; slot < PLAYER::MedicineSlot; ++slot) {
    const auto skill = PLAYER::GetBasicSkillInfoBySlot(slot);
    // Runs before every try, so a second one waits out the cooldown that the first has started.
    const auto getReady = [&] {
      LetGoOfStick();  // or it would run out of the wood meanwhile
      WaitUntil(
          "the skill is ready", [&] { return !skill->IsOnCD(); }, UntilAllAreReady + 1);
      RunUpToAFoe(skill->CastRange - Closer);
    };
    ExpectToStrike(ButtonOf(slot), getReady, [&] { Tap(ButtonOf(slot)); });
    Wait(LongestSkill);
  }
}
void StrikeInTheWood() {
  ExpectToStrike("a tap on the run");  // the thumb stays on the stick
  ExpectToStrike("a held button", GetNear, [] {
    LetGoOfStick();
    Hold(Attack, 3);
  });
}
void BeStunned() {
  constexpr float Seconds = 2;
  using Control = PKS_ZC_CONTRAL::Result;
  GetNear();
  // A blow is begun just before the stun, so that the stun falls into the middle of it.
  TapAttack();
  Wait(0.2f);
  practice::Player& me = OnServer();
  // One message for each thing a stunned hero can't do: move, attack and use skills.
  for (const Control control : {Control::isNotMove, Control::isNotAttack, Control::isNotSkill})
    me.Send(PKS_ZC_CONTRAL{static_cast<unsigned>(me.id), true, control, Seconds});
  WaitUntil("the stun", [] { return PLAYER::CurrentActor()->Info->IsDizzy(); });
  Wait(0.5f);  // blows under way still land
  const auto strikes = StrikesFromNowOn();
  Tap(Attack);
  if (Runs()) Mistake("a stunned hero runs");
  if (strikes()) Mistake("a stunned hero strikes");
  Wait(Seconds);
  if (!CanRun()) Mistake("the hero is rooted after a stun");
  ExpectToStrike("who was stunned");
}
void FallInTheWood() {
  FallInBattle("Panel_Dead");
  GetUp();
  ExpectToStrike("who has risen");
  LetGoOfStick();
}
void GoToTheWood() {
  Tap("Panel_MiniMap/Sprite_WorldMap");
  Tap("Panel_WorldMap/Map_2");
  Tap("Panel_WorldMap/SubMenu/[雾松林]");
  Arrive();
  RunTo({4, 14});  // or its way to a monster may lead through the door
  LetGoOfStick();
}

// --- the medicine, which only riders have at hand

void TakeTheMedicine() {
  Tap("Panel_Attack/Sprite_Immune");
  Expect("it is kept from stuns", [] { return Sees("Widget_BuffList/ImmuneControl"); });
}
void RideAndTakeTheMedicine() {
  Tap("Widget_Hud_Player/Texture_job");
  Tap("Widget_Action_new/Sprite_Mount");
  Tap("Panel_MountNew/Sprite_GreenBtn");
  Expect("it rides", [] { return PLAYER::CurrentActorInfo()->mountId != 0; });
  CloseScreens();
  Tap("Widget_Hud_Player/Texture_job");  // closes the menu
  TakeTheMedicine();
  TapAndRead("Panel_PlayerInfoSimple/Widget_BuffList/ImmuneControl", "[不会眩晕或恐惧。]");
  Picture("kept from stuns", 0.3f);
  ExpectToStrike("a rider");
  LetGoOfStick();
  Wait(UntilAllAreReady);  // and the medicine, too
}

void WinADungeon() {
  Tap("Widget_Function/Sprite_Dun");
  Tap("Panel_Battle/Single");
  Tap("Panel_DungeonStage/ListItem_DungeonStages#1");
  Tap("Panel_DungeonStage/ListItem_Dungeon#0");
  Tap("Panel_DungeonEntry/Sprite_Entry");
  WinDungeon("", [] {
    // The button toggles, so it is tapped just when the hunt is on; otherwise it would start one.
    if (PLAYER::auto_hunt) Tap("Toggle_AutoHunt");
    Tap(Attack);  // the medicine doesn't wait for the end of the blow
    TakeTheMedicine();
    FightUntil(IsDungeonOver);
  });
}

void FightInTheArena() {
  Wait(1);
  CloseScreens();  // a quest may have been done on the hunt
  WaveOffNewItems();
  Tap("Widget_Function/Sprite_Arena");
  Tap("Panel_Arena/bottom/5");
  Tap("Panel_ArenaRival/Sprite_Fight");
  Arrive();
  // The lowest share seen during the whole fight, taken each time the end is asked for: 30 of 120
  // gives 25. The fight needn't be won, but the rival must have dropped to half its life or less.
  int least = 100;  // per cent of the rival's life
  FightUntil([&] {
    for (auto* rival : ServerWorld().In<practice::Companion>(OnServer().zone))
      least = std::min(least, 100 * rival->hp / rival->maxHp);
    return Sees("Panel_ArenaResult");
  });
  if (least > 50) Mistake(Format("the rival has kept {0} % of its life", least));
  Tap("Panel_ArenaResult/Sprite_Mask");
  Arrive();
}

// --- a beginner, alone with real monsters

void SlayTheFirstMonsters() {
  constexpr int Enough = 5;
  TalkTo("车夫 老驴", "Panel_Interaction_WarpList");
  Tap("Panel_Interaction_WarpList/[青禾坡]");
  Tap("Panel_Interaction_WarpList/Sprite_Warp");
  Arrive();
  for (int slain = 0; slain < Enough; ++slain) {
    const int experience = Coins(CurrenciesType::Exp);
    // A rise in experience is taken as a kill. The fight ends at the hero's death, too, which the
    // next line tells apart.
    FightUntil([&] { return Coins(CurrenciesType::Exp) > experience || Sees("Panel_Dead"); });
    if (Sees("Panel_Dead")) throw Lost("a beginner has fallen in the meadow");
  }
}
void GrowInTheMeadow() {
  constexpr int OpensTheShop = 3;
  FightUntil([] { return Level() >= OpensTheShop; });
  WaitFor("Widget_Function/Sprite_Shop", 3);
}
const Chapter beginner("by-hand", {.player = Newcomer, .mortal = true, .tours = OrdinaryTour},
                       {{"the first monsters", SlayTheFirstMonsters}, {"a new level on the spot", GrowInTheMeadow}});

// --- the lines

// Without its pets, which would strike, too.
void Become(const char* job) {
  // Works on the server's record: the job first, then the skills that go with it, then the gear.
  // An EquipIndex of -1 means that a pet isn't out; just the pets for which that changes are told.
  practice::Player& me = OnServer();
  me.character->job = job;
  practice::LearnSkillsOfJob(me);
  WearTheBest();
  for (PKS_ZC_PET& pet : practice::PetsOf(me))
    if (std::exchange(pet.EquipIndex, -1) != -1) practice::TellPet(me, pet);
}

// The restart follows the change of job directly, so that the game comes up with the new job
// before the first blow is measured.
Chapter Line(const char* name, void (*become)()) {
  return Chapter(name, {.tours = OrdinaryTour, .spared = "it measures single blows, and one that is lost stays lost"},
                 {{"another job", become},
                  Restart(),
                  {"each from afar", UseEachFromAfar},
                  {"a held button", HoldTheButtonFromEverywhere},
                  {"one blow after the other", GoOnStriking},
                  {"awkward moments", TapAtAwkwardMoments},
                  {"on the run", StrikeOnTheRun},
                  {"death", FallAndRise},
                  {"the way to the wood", GoToTheWood},
                  {"a hunt", StrikeInTheWood},
                  {"each skill on the hunt", UseEachInTheWood},
                  {"a stun", BeStunned},
                  {"death in the wood", FallInTheWood},
                  {"the medicine", RideAndTakeTheMedicine},
                  {"a dungeon", WinADungeon},
                  {"the arena", FightInTheArena}});
}
const Chapter lines[] = {
    Line("by-hand-knight", [] { Become("ShengQS"); }), Line("by-hand-crusader", [] { Become("ShenPG"); }),
    Line("by-hand-mage", [] { Become("YanFaS"); }),    Line("by-hand-priest", [] { Become("MingMu"); }),
    Line("by-hand-archer", [] { Become("ShenSS"); }),  Line("by-hand-crossbow", [] { Become("LianNS"); })};

}  // namespace
}  // namespace tour
