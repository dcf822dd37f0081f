// Skills: what the job gives, raising them for gold, and their places in the bar.
#include "net/messages/skills.h"
#include "practice/belongings.h"
#include "practice/feature.h"

namespace practice {

std::vector<int> SkillsOf(const Player& player) {
  std::vector<int> skills;
  for (auto [place, skill] : player.character->skillBar) skills.push_back(skill);
  if (!skills.empty()) return skills;
  const Row& job = player.world->tables["Job"][std::string_view(player.character->job)];
  for (int i = 1; i <= 6; ++i)
    if (const int id = job.Int("BasicSkill" + std::to_string(i))) skills.push_back(id);
  return skills;
}
int SkillLevel(const Player& player, int skill) {
  auto known = player.character->skills.find(skill);
  return known == player.character->skills.end() ? 1 : known->second;
}

namespace {

constexpr int Gold = 3;

void Raise(Player& me, const PKS_CZ_SKILLUP& m) {
  using Answer = PKS_ZC_SKILLUP;
  const auto skills = SkillsOf(me);
  const int level = SkillLevel(me, m.skillid), cost = me.world->tables["SkillCost"][level].Int("cost");
  if (std::ranges::count(skills, m.skillid) == 0 || level >= me.level || cost <= 0 || me.Currency(Gold) < cost)
    return me.Send(Answer{.skilllevel = level, .skillid = m.skillid, .Result = Answer::RESULT::FAILED});
  me.Give(Gold, -cost);
  me.character->skills[m.skillid] = level + 1;
  me.Send(Answer{.skilllevel = level + 1, .skillid = m.skillid, .Result = Answer::RESULT::SUCCESS});
}

// A skill changes places with the one that is there. Nothing leaves the bar: it holds all that the player has learned.
void Arrange(Player& me, const PKS_CZ_SKILLBOTTON& m) {
  auto skills = SkillsOf(me);
  skills.resize(6, 1000);
  auto skill = std::ranges::find(skills, m.skillid_btn1);
  if (skill != skills.end() && m.activebtn >= 1 && m.activebtn <= 3)
    std::swap(*skill, skills[static_cast<std::size_t>(m.activebtn) - 1]);
  for (int place = 0; int id : skills) me.character->skillBar[place++] = id;
  me.Send(PKS_ZC_SKILL_LIST{.SkillId1 = skills[0],
                            .SkillId2 = skills[1],
                            .SkillId3 = skills[2],
                            .SkillId4 = skills[3],
                            .SkillId5 = skills[4],
                            .SkillId6 = skills[5]});
}

void BreakThrough(Player& me, const PKS_CZ_SKILL_BREAKTHROUGH& m) {
  me.Send(PKS_ZC_SKILL_BREAKTHROUGH{
      .SkillId = m.SkillId, .NextId = 0, .Result = PKS_ZC_SKILL_BREAKTHROUGH::RESULT::FAILED});
}
void ArrangeForArena(Player& me, const PKS_CZ_JJC_SAVE_SKILL& m) { me.Send(PKS_ZC_JJC_SKILL{.Skills = m.Skills}); }

const Answers answers{Raise, Arrange, BreakThrough, ArrangeForArena};

}  // namespace
}  // namespace practice
