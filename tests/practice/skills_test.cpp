/*
 * Saves an arena selection and puts a skill on a button, changes the job, and compares what the
 * server sends afterwards. It does so once for a job that keeps both skills and once for one that
 * has neither, in a new game each time.
 */
#include "net/messages/skills.h"

#include <gtest/gtest.h>

#include "net/messages/character.h"
#include "practice/game.h"
#include "practice/ledger.h"
#include "practice/numbers.h"
#include "practice/skills.h"

TEST(PracticeSkills, ArrangedSkillsStayIfTheNextJobHasThem) {
  constexpr int Third = 1103, Fifth = 1105, Empty = 1000, Promotion = 15;
  for (const auto& [job, hasTheSame] : {std::pair{"QiShi", true}, {"ShiZiJ", false}}) {
    Game game;
    game.Play();
    practice::Give(game.Me(), practice::Experience, practice::ExperienceFor(game.There(), Promotion));
    const base::List<int> chosen{Third, Empty, Empty};
    EXPECT_EQ(game.Ask<PKS_ZC_JJC_SKILL>(PKS_CZ_JJC_SAVE_SKILL{.Skills = chosen}).Skills, chosen);
    game.Ask<PKS_ZC_SKILL_LIST>(PKS_CZ_SKILLBOTTON{.skillid_btn1 = Fifth, .activebtn = 1});
    game.Ask<PKS_CC_CHANGEJOB>(PKS_CC_CHANGEJOB{.job = job});
    EXPECT_EQ(game.Next<PKS_ZC_SKILL_LIST>().SkillId1 == Fifth, hasTheSame);
    practice::TellSkillsOfArena(game.Me());
    // The arena selection holds Third and the button Fifth, so the id tells which of the two this
    // list was made from.
    EXPECT_EQ(game.Next<PKS_ZC_SKILL_LIST>().SkillId1 == Third, hasTheSame);
    if (!hasTheSame) EXPECT_TRUE(game.Next<PKS_ZC_JJC_SKILL>().Skills.empty()) << "its screen still shows them";
  }
}
