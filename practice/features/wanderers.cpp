// Other players, so that the world isn't empty: they walk a little, stand a little, and sometimes say something.
#include "net/messages/chat.h"
#include "practice/feature.h"
#include "practice/looks.h"
#include "practice/walking.h"

namespace practice {
namespace {

constexpr const char* names[] = {"风铃草", "小麦兜", "南山北", "阿不思", "月半弯", "橘子汽水", "听雨", "柚子",
                                 "团团",   "北海道", "星野",   "半夏",   "白露",   "不倒翁",   "麦田", "夜航船"};
constexpr const char* lines[] = {"有人一起去矿洞吗？", "面包房的小麦今天又烤焦了。", "青禾坡的史莱姆好圆。", "求组队！",
                                 "谁看见我的羊了？"};

struct Wanderer final : Player {
  double next = 0;
};

void Make(World& world, int zone) {
  auto made = std::make_unique<Wanderer>();
  made->world = &world;
  made->character = std::make_shared<Character>();
  Character& c = *made->character;
  std::vector<const Row*> jobs;
  for (const Row& job : world.tables["Job"].rows)
    if (job.Int("Level") <= 2) jobs.push_back(&job);
  if (jobs.empty()) return;
  c.job = jobs[static_cast<std::size_t>(world.chance.Index(0, static_cast<int>(jobs.size())))]->Name();
  const auto count = static_cast<int>(world.In<Wanderer>(0).size());
  c.name = names[static_cast<std::size_t>(count) % std::size(names)];
  if (count >= static_cast<int>(std::size(names))) c.name += std::to_string(count);
  const int level = std::max(world.ZoneRow(zone).Int("mapLv"), 1) + world.chance.Range(0, 5);
  c.currencies[1] = world.tables["exp"][1].Int("level" + std::to_string(level));
  c.hair = world.chance.Range(1, 4);
  c.server = 1;
  BindNumbers(world, *made);
  made->hp = made->maxHp;
  const Row& row = world.ZoneRow(zone);
  const Point begin{row.Float("begin_pos_x"), row.Float("begin_pos_y")};
  const Point at = world.GroundOf(zone).Near(begin, 14, world.chance);
  world.Tell(zone, Describe(world.Add(std::move(made), zone, at)));
}

// So many in each zone of the open world.
void Fill(World& world) {
  for (const Row& zone : world.tables["Zone"].rows)
    if (zone.Int("AreaID") > 0)
      for (auto here = static_cast<int>(world.In<Wanderer>(zone.Id()).size()); here < world.wanderers; ++here)
        Make(world, zone.Id());
}

void Step(World& world) {
  if (world.Every(1)) Fill(world);
  for (Wanderer* who : world.In<Wanderer>(0)) {
    if (world.now < who->next) continue;
    who->next = world.now + world.chance.Range(3, 12);
    if (world.chance.Range(1, 40) == 1) {
      constexpr int Map = 6;
      const char* line = lines[static_cast<std::size_t>(world.chance.Index(0, std::size(lines)))];
      world.Tell(who->zone, PKS_ZC_CHAT_LIST{.list = {{.uid = 9000000 + who->id,
                                                       .chatChannel = Map,
                                                       .hardFace = "",
                                                       .content = line,
                                                       .name = who->name,
                                                       .level = who->level,
                                                       .faceUrl = ""}}});
    }
    const Point at = who->At(world.now);
    world.Walk(*who, world.GroundOf(who->zone).Near(at, 10, world.chance));
    if (who->Walks(world.now)) TellWalk(world, *who);
  }
}

const Feature feature{{.step = Step}};

}  // namespace
}  // namespace practice
