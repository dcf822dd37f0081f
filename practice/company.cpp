/*
 * Makes the company of made-up players, and finds a player by uid or name, whether in the world or
 * not. GatherCompany has to run first: it puts a Player for each companion into world.offStage,
 * where Company, Somebody and Summon look for them. Absent players' characters join the same map
 * when somebody asks for them, so Company picks out those that wander.
 */
#include "practice/company.h"

#include "practice/clock.h"
#include "practice/feature.h"
#include "practice/ledger.h"
#include "practice/looks.h"
#include "practice/numbers.h"
#include "practice/room.h"

namespace practice {

namespace {

constexpr const char* CompanyNames[CompanySize] = {
    "风铃草", "小麦兜",   "南山北", "阿不思", "月半弯", "橘子汽水", "听雨",   "柚子",     "团团",   "北海道",
    "星野",   "半夏",     "白露",   "不倒翁", "麦田",   "夜航船",   "青团",   "一勺盐",   "拾光",   "松子糖",
    "云吞",   "山有木",   "阿栗",   "慢半拍", "晚风",   "三月鲤",   "糯米鸡", "远山黛",   "小满",   "纸飞机",
    "灯芯草", "铁锅炖",   "南栀",   "追风筝", "鹿鸣",   "大橘为重", "惊蛰",   "薄荷冰",   "老船长", "桃酥",
    "木棉",   "雪见",     "打盹猫", "长安客", "豆花",   "千层雪",   "竹蜻蜓", "半糖去冰", "望舒",   "石头汤",
    "芒种",   "煎饼果子", "流萤",   "守夜人", "山楂",   "一叶舟",   "霜降",   "蒲公英",   "孤山",   "天边外"};

// Every seventh companion wears one, so that those of one job don't all look alike.
constexpr int Hats[] = {30404, 30401, 30402, 30403};

// The highest rank of job that the level allows.
const Row& JobFor(World& world, int level, base::RandomSource& chance) {
  // Each comparison adds 0 or 1: level 14 gives rank 1, level 40 gives 3, and 55 or more gives 4.
  const int rank = 1 + (level >= 15) + (level >= 35) + (level >= 55);
  std::vector<const Row*> jobs;
  for (const Row& job : world.tables["Job"].rows)
    if (job.Int("Level") == rank) jobs.push_back(&job);
  return *jobs.at(static_cast<std::size_t>(chance.Index(0, static_cast<int>(jobs.size()))));
}

Player& OffStage(World& world, const std::shared_ptr<Character>& character) {
  auto& player = world.offStage[character->uid];
  if (player) BindNumbers(*player);
  else player = std::make_unique<Player>(world, character);
  return *player;
}

}  // namespace

void Furnish(Player& player, const std::function<void(Player&)>& more) {
  Character& c = *player.character;
  if (c.begun) return;
  if (!c.born) c.born = player.world->Clock();
  Each(&Moments::created, player);
  BeginDay(player);
  if (more) more(player);
  // Set late, since Did passes on no deeds while `begun` is false: what a new character is given
  // doesn't count as something it did.
  c.begun = true;
  BindNumbers(player);
}

void Dress(Player& player) {
  constexpr int Equipment = 4, Weapon = 0, LastArmour = 5, OfOneKind = 100;
  std::map<int, const Row*> best;
  for (const Row& card : player.world->tables["Card"].rows) {
    const int place = card.Int("ItemType");
    if (card.Int("Type") != Equipment || place > LastArmour || card.Int("levelLimit") > player.level) continue;
    // Ids that agree in all but their last two digits are of one kind: 1203 and 1299 both give 12.
    if (place == Weapon && card.Id() / OfOneKind != WeaponOf(player.Job()) / OfOneKind) continue;
    // best[place] starts as null for a new place and is filled at once, so the loop below meets no
    // null. On equal scores the earlier row stays.
    if (!best[place] || card.Int("Score") > best[place]->Int("Score")) best[place] = &card;
  }
  for (const auto [place, card] : best) Wear(player, card->Id());
}

void GatherCompany(World& world) {
  constexpr int Lowest = 6, Highest = 70;
  for (int i = 0; i < CompanySize; ++i) {
    // Seeds 1 to 60, one for each companion, so the draws for one don't shift those for the next.
    base::RandomSource chance(static_cast<std::uint64_t>(i) + 1);
    // Spreads the levels evenly in whole numbers: i = 0 gives 6, i = 30 gives 6 + 1920 / 59 = 38,
    // and i = 59 gives 70.
    const int level = Lowest + i * (Highest - Lowest) / (CompanySize - 1);
    auto character = std::make_shared<Character>(Character{.uid = FirstCompanion + i,
                                                           .server = 1,
                                                           .name = CompanyNames[i],
                                                           .job = JobFor(world, level, chance).Name(),
                                                           .hair = chance.Range(1, 4),
                                                           .currencies = {{Experience, ExperienceFor(world, level)}},
                                                           .born = world.Clock().AddDays(-level)});
    std::swap(world.chance, chance);  // or each start would make other companions strong, and change every ranking
    Furnish(OffStage(world, character), [i](Player& companion) {
      Dress(companion);
      // Picks companions 3, 10, 17 and so on; i / 7 then goes round the four hats, so 3 gets the
      // first, 10 the second and 31 the first again.
      if (i % 7 == 3) Wear(companion, Hats[i / 7 % std::size(Hats)]);
      Each(&Moments::companion, companion);
    });
    std::swap(world.chance, chance);
  }
}

std::vector<Player*> Company(World& world) {
  std::vector<Player*> company;
  for (const auto& [uid, player] : world.offStage)
    if (player->Wanders()) company.push_back(player.get());
  return company;
}

std::vector<Player*> CompanyNear(World& world, int level, int count) {
  auto company = Company(world);
  std::ranges::stable_sort(company, {}, [&](const Player* one) { return std::abs(one->level - level); });
  // Needs the whole company: if fewer had been gathered, resize could fill up with null pointers.
  company.resize(static_cast<std::size_t>(std::clamp(count, 0, CompanySize)));
  return company;
}

bool IsOnline(World& world, int uid) {
  if (uid >= FirstCompanion) return uid < FirstCompanion + CompanySize && uid % 5 != 0;
  const Player* player = world.FindPlayer(uid);
  return player && player->guest;
}

Player* Somebody(World& world, int uid) {
  // Asks with `contains` first, since operator[] would add an empty entry for a stranger.
  if (uid >= FirstCompanion) return world.offStage.contains(uid) ? world.offStage[uid].get() : nullptr;
  if (Player* player = world.FindPlayer(uid)) return player;
  const auto character = world.characters.Find(uid);
  return character ? &OffStage(world, character) : nullptr;
}

Player* Somebody(World& world, std::string_view name) {
  for (Player* player : Everybody(world))
    if (player->name == name) return player;
  return nullptr;
}

std::vector<Player*> Everybody(World& world) {
  auto all = Company(world);
  for (const auto& character : world.characters.All()) all.push_back(Somebody(world, character->uid));
  std::ranges::stable_sort(all, std::greater(), &Player::power);
  return all;
}

Companion& Summon(World& world, int uid, int zone, Point near, int side) {
  // The new unit shares its Character with the Player off stage, so a change to it shows in both.
  // `at` throws for a uid that isn't off stage.
  auto made = std::make_unique<Companion>(world, world.offStage.at(uid)->character);
  made->side = side;
  const Point home = made->home = RoomNear(world, zone, near, 3);
  Companion& companion = world.Add(std::move(made), zone, home);
  world.Tell(zone, Describe(companion));
  return companion;
}

void Dismiss(Player& companion) {
  // Told before the removal, while the companion's zone and id can still be read.
  companion.world->Tell(companion.zone, PKS_ZC_CHARACTER_LEAVE{.instance_id_list = {companion.id}});
  companion.world->Remove(companion.id);
}

}  // namespace practice
