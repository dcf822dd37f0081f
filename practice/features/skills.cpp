// Skills: what the job gives, raising them for gold, and their places in the bar.
#include "practice/skills.h"

#include "base/text.h"
#include "net/messages/skills.h"
#include "net/messages/world.h"
#include "practice/feature.h"
#include "practice/ledger.h"
#include "practice/numbers.h"

namespace practice {

namespace {
constexpr int NoSkill = 1000;

struct Skills {
  std::map<int, int> levels;  // by their ids, where they are above 1
  std::map<int, int> bar;     // place → skill, once the player has arranged it
  std::string job;            // whose skills they are
  base::List<int> arena;      // the three for duels, once the player has chosen them
  KEEP(levels, bar, job, arena)
};
const Kept<Skills> learned("Skills");

std::vector<int> SkillsOfJob(const Row& job) {
  std::vector<int> skills;
  for (int i = 1; i <= 6; ++i)
    if (const int id = job.Int("BasicSkill" + std::to_string(i))) skills.push_back(id);
  return skills;
}
}  // namespace

std::vector<int> SkillsOf(const Player& player) {
  std::vector<int> skills;
  for (auto [place, skill] : learned(player).bar) skills.push_back(skill);
  return skills.empty() ? SkillsOfJob(player.Job()) : skills;
}

int SkillLevel(const Player& player, int skill) {
  const auto& levels = learned(player).levels;
  if (const auto known = levels.find(skill); known != levels.end()) return known->second;
  const int group = skill / 100 * 100, first = skill / 10 % 10, second = skill % 10;  // 1102 and 1105 make 1125
  return first ? (SkillLevel(player, group + first) + SkillLevel(player, group + second)) / 2 : 1;
}

// The power as the game writes it into the skill's text.
static float PowerOf(const Row& skill, int level) {
  const auto grown = static_cast<float>(level);
  return skill.Float("PureAtkParam") * ((std::pow(grown, 4.4f) * 0.001f + grown * 100) * 0.03f + 2);
}

float PlainBlowsIn(const Player& who, const Row& skill) {
  constexpr float Least = 1.5f;
  const float power = PowerOf(skill, SkillLevel(who, skill.Id()));
  if (power <= 0) return skill.Float("AtkParam");  // the attack button's
  return Least * (1 + std::sqrt(power / static_cast<float>(std::max(1, who.attack))));
}

static void TellBar(Player& me, std::vector<int> skills) {
  skills.resize(6, NoSkill);
  me.Send(PKS_ZC_SKILL_LIST{.SkillId1 = skills[0],
                            .SkillId2 = skills[1],
                            .SkillId3 = skills[2],
                            .SkillId4 = skills[3],
                            .SkillId5 = skills[4],
                            .SkillId6 = skills[5]});
}

void TellSkills(Player& me) { TellBar(me, SkillsOf(me)); }

// If the chosen skill is in another place, the two swap places.
void TellSkillsOfArena(Player& me) {
  auto skills = SkillsOf(me);
  for (std::size_t place = 0; const int chosen : learned(me).arena) {
    if (place == skills.size()) break;
    int& here = skills[place++];
    if (chosen == NoSkill) continue;
    if (const auto there = std::ranges::find(skills, chosen); there != skills.end()) *there = here;
    here = chosen;
  }
  TellBar(me, skills);
}

void LearnSkillsOfJob(Player& player) {
  Skills& mine = learned(player);
  const auto before = SkillsOfJob(player.world->tables["Job"][std::string_view(mine.job)]);
  const auto now = SkillsOfJob(player.Job());
  mine.job = player.character->job;
  if (now == before) return;
  std::map<int, int> levels;
  for (std::size_t i = 0; i < now.size(); ++i)
    levels[now[i]] = SkillLevel(player, i < before.size() ? before[i] : now[i]);
  mine = {.levels = levels, .job = mine.job};
  player.After(0, [](Player& me) { me.Send(PKS_ZC_JJC_SKILL{}); });  // the arena's choice is gone with the old skills
}

namespace {

constexpr int Medicine = 9999;

void Raise(Player& me, const PKS_CZ_SKILLUP& m) {
  using Answer = PKS_ZC_SKILLUP;
  const auto skills = SkillsOf(me);
  const int level = SkillLevel(me, m.skillid), cost = me.world->tables["SkillCost"][level].Int("cost");
  if (std::ranges::count(skills, m.skillid) == 0 || level >= me.level || cost <= 0 || !Pay(me, Gold, cost))
    return me.Send(Answer{.skilllevel = level, .skillid = m.skillid, .Result = Answer::RESULT::FAILED});
  learned(me).levels[m.skillid] = level + 1;
  Did(me, {.what = "SKILL", .id = m.skillid});
  me.Send(Answer{.skilllevel = level + 1, .skillid = m.skillid, .Result = Answer::RESULT::SUCCESS});
}

// A skill changes places with the one that is there. Nothing leaves the bar: it holds all that the player has learned.
void Arrange(Player& me, const PKS_CZ_SKILLBOTTON& m) {
  auto skills = SkillsOf(me);
  skills.resize(6, NoSkill);
  auto skill = std::ranges::find(skills, m.skillid_btn1);
  if (skill != skills.end() && m.activebtn >= 1 && m.activebtn <= 3)
    std::swap(*skill, skills[static_cast<std::size_t>(m.activebtn) - 1]);
  for (int place = 0; int id : skills) learned(me).bar[place++] = id;
  TellSkills(me);
}

// For books a skill becomes the next one of the job, at the same level. "NextId" is a list of "-job-job-:skill".
void BreakThrough(Player& me, const PKS_CZ_SKILL_BREAKTHROUGH& m) {
  using Answer = PKS_ZC_SKILL_BREAKTHROUGH;
  const Row& row = me.world->tables["SkillExpand"][m.SkillId];
  int next = 0;
  for (const auto& way : base::Split(row.Text("NextId"), "|", base::EmptyParts::Drop))
    if (way.find("-" + std::to_string(me.Job().Id()) + "-") != way.npos) next = base::SplitInts(way, ":").at(1);
  const auto skills = SkillsOf(me);
  if (!next || !std::ranges::count(skills, m.SkillId) || !Pay(me, row.Int("ItemId"), row.Int("Num")))
    return me.Send(Answer{.SkillId = m.SkillId, .Result = Answer::RESULT::FAILED});
  learned(me).levels[next] = SkillLevel(me, m.SkillId);
  learned(me).levels.erase(m.SkillId);
  for (int place = 0; const int id : skills) learned(me).bar[place++] = id == m.SkillId ? next : id;
  me.Send(Answer{.SkillId = m.SkillId, .NextId = next, .Result = Answer::RESULT::SUCCESS});
}

void ShowArenaSkills(Player& me) {
  if (!learned(me).arena.empty()) me.Send(PKS_ZC_JJC_SKILL{.Skills = learned(me).arena});
}
void ArrangeForArena(Player& me, const PKS_CZ_JJC_SAVE_SKILL& m) {
  learned(me).arena = m.Skills;
  me.Send(PKS_ZC_JJC_SKILL{.Skills = m.Skills});
}

void NoteJob(Player& me) { learned(me).job = me.character->job; }
void Train(Player& me) {
  for (const int id : SkillsOf(me))
    if (id != Medicine) learned(me).levels[id] = me.level / 2;
}
void AddPower(Player& me, Numbers& numbers) {
  constexpr int PerLevel = 12;
  for (const auto [id, level] : learned(me).levels) numbers.power += (level - 1) * PerLevel;
}
void ShowSkills(Player& me, PKS_ZC_ENTER_WORLD& welcome) {
  for (const int id : SkillsOf(me)) welcome.Skill.push_back({.Id = id, .Cd = "", .Level = SkillLevel(me, id)});
}

const Answers answers{Raise, Arrange, BreakThrough, ArrangeForArena};
const Additions additions{ShowSkills};
const Feature feature{{.created = NoteJob,
                       .veteran = Train,
                       .companion = Train,
                       .numbers = AddPower,
                       .entersWorld = ShowArenaSkills,
                       .playsOn = TellSkills}};

}  // namespace
}  // namespace practice
