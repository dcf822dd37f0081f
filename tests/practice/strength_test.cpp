// What raises a player's power is felt in the fights that the server leads, too.
#include "base/number.h"
#include "config/data_list_manager.h"
#include "features/skills/skill_info.h"
#include "game.h"
#include "net/messages/skills.h"
#include "practice/company.h"
#include "practice/ledger.h"
#include "practice/monster.h"
#include "practice/numbers.h"
#include "practice/pets.h"
#include "practice/skills.h"
#include "project_folder.h"

using namespace practice;

// How well one stands against another: it strikes harder, is struck less, or has more life.
static double Standing(World& world, const Player& one, const Player& other) {
  // So many blows in both directions even out the differences between single strikes.
  constexpr int Blows = 10'000;
  double dealt = 0, taken = 0;
  for (int i = 0; i < Blows; ++i) {
    dealt += Strike(world, one, other).damage;
    taken += Strike(world, other, one).damage;
  }
  // Dealing 20 for every 10 taken with 100 life gives 200. More attack, better defence or more
  // life each raise the result, so one number serves for all attributes.
  return dealt / taken * one.maxHp;
}

TEST(PracticeStrength, EachAttributeThatRaisesThePowerIsFelt) {
  constexpr int Attributes = 7, Much = 2000;
  Game game;
  game.PlayVeteran();
  Player& me = game.Me();
  const Player& other = *CompanyNear(game.There(), me.level, 1)[0];
  // A reference into the worn item itself, so that what is written here counts as the player's own
  // equipment.
  auto& line = Worn(me, 0)->Strengthen->baptizes.at(0).Natures.at(0);
  // The id of the line is the loop's counter, so one and the same line grants each of the
  // attributes 1 to 7 in turn.
  for (line.id = 1; line.id <= Attributes; ++line.id) {
    const auto with = [&](int value) {
      line.value = value;
      // The player's numbers have to be worked out again after each change, before power and blows
      // are compared.
      BindNumbers(me);
      return std::pair(me.power, Standing(game.There(), me, other));
    };
    const auto [power, standing] = with(0);
    const auto [morePower, better] = with(Much);
    EXPECT_GT(morePower, power) << line.id;
    // The margin of two per cent keeps mere luck in the blows from passing for an effect.
    EXPECT_GT(better, standing * 1.02) << line.id;
  }
}

// The game's texts tell the power of each. One who has raised a skill strikes harder with it.
TEST(PracticeStrength, ASkillOfMorePowerStrikesHarder) {
  DataListManager::inst.Parse(ProjectFolder() + "/content/XML/Server/Skill.xml", "");
  Game game;
  game.PlayVeteran();
  World& world = game.There();
  // Reads the number that follows the caption in the skill's description. The caption has to occur
  // in the text, or the position is meaningless.
  const auto power = [](int skill, int level) {
    const std::string text = SkillDescriptionParser::GetDescription(SkillInfo(skill, level)), caption = "威力 ";
    return ToInt(text.substr(text.find(caption) + caption.size()));
  };
  std::vector<Player*> players = Company(world);
  players.push_back(&game.Me());
  for (const Player* one : players) {
    std::vector<std::pair<int, float>> skills;
    // Rounds down to the hundred of the job's skills: 1101 would give 1100, and place 4 then makes
    // 1104.
    const int group = one->Job().Int("BasicSkill1") / 100 * 100;
    for (const int place : {1, 2, 3, 4, 5, 12, 13, 14, 15, 23, 24, 25, 34, 35}) {
      const int id = group + place;
      skills.emplace_back(power(id, SkillLevel(*one, id)), PlainBlowsIn(*one, world.tables["Skill"][id]));
    }
    // Sorts by the power in the text and, where that is equal, by the measured strength. Skills of
    // equal power can therefore never break the order checked next.
    std::ranges::sort(skills);
    EXPECT_TRUE(std::ranges::is_sorted(skills, {}, &std::pair<int, float>::second)) << one->name;
    EXPECT_GT(skills[0].second, 1) << "weaker than the attack button";
  }

  constexpr int Quake = 1104, Combo = 1134;
  const auto strength = [&](int id) { return PlainBlowsIn(game.Me(), world.tables["Skill"][id]); };
  // Both are measured beforehand, because raising Quake alone has to strengthen Combo as well.
  const float before = strength(Quake), joined = strength(Combo);
  Give(game.Me(), Gold, 100'000);
  for (int i = 0; i < 2; ++i) game.Ask<PKS_ZC_SKILLUP>(PKS_CZ_SKILLUP{.skillid = Quake});
  EXPECT_GT(strength(Quake), before);
  EXPECT_GT(strength(Combo), joined);
}

TEST(PracticeStrength, APetsStarsMakeItStronger) {
  Game game;
  game.PlayVeteran();
  Player& me = game.Me();
  // Adds up the attack of all pets in the player's zone, so it stays 0 until one is there.
  const auto attack = [&] {
    int sum = 0;
    for (const Unit* unit : game.There().In(me.zone)) sum += unit->kind == Unit::PET ? unit->attack : 0;
    return sum;
  };
  ASSERT_TRUE(game.Until([&] { return attack() > 0; }));
  const int before = attack();
  // Only the player's stored pets are changed. The unit in the zone has to take over the new
  // strength by itself while the game runs.
  for (auto& pet : PetsOf(me)) pet.Strengthen->StarLevel += 20;
  EXPECT_TRUE(game.Until([&] { return attack() > before; }, 100));
}
