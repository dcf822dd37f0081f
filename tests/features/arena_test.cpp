#include "config/game_constants.h"
#include "features/arena/battle_script.h"

TEST(Arena, ScriptLinesComeWhenTheyAreDue) {
  BattleScript script("3_17\n10_4_50\n10_6\n20_17\n");
  EXPECT_TRUE(script.Next(0) != nullptr);  // the first waits for nothing
  EXPECT_TRUE(script.Next(1.9f) == nullptr);
  const ScriptLine* heal = script.Next(2.1f);
  EXPECT_TRUE(heal && heal->code == ScriptLine::Heal && heal->Int(0) == 50);
  EXPECT_TRUE(script.Next(0) != nullptr);  // of the same tick
  EXPECT_TRUE(!script.IsOver());
  EXPECT_TRUE(script.Next(5) != nullptr);
  EXPECT_TRUE(script.IsOver());
  EXPECT_TRUE(script.Next(99) == nullptr);
}

TEST(Arena, DamagedLinesAreLeftOut) {
  for (const char* line : {"", "5", "x_17", "-1_17", "5_99", "5_4", "5_4_1.5", "5_0_nan_1_1", "5_0_1e30_1_1"})
    EXPECT_TRUE(!ScriptLine::Parse(line));
  EXPECT_TRUE(BattleScript("rubbish\n").IsOver());
}

TEST(Arena, BuffListsNameTheFightersByTheirSides) {
  const auto buffs = ParseBuffList("9%1@0@30@1@0@2.5%broken%2@1@31@1@0@4");
  EXPECT_TRUE(buffs.size() == 2 && buffs[0].owner == ARENA::FirID && buffs[1].owner == ARENA::SecID &&
              buffs[1].id == 31);
  EXPECT_TRUE(ParseBuffList("").empty());
}

TEST(Arena, AFighterNeedsAllItsFields) {
  const auto fighter = FighterDescription::Parse("Ann%30%Knight%900%0%1%2%3%4%1");
  EXPECT_TRUE(fighter && fighter->name == "Ann" && fighter->maxHp == 900 && fighter->won);
  EXPECT_TRUE(!FighterDescription::Parse("Ann%30%Knight"));
  EXPECT_TRUE(!FighterDescription::Parse("Ann%old%Knight%900%0%1%2%3%4%1"));
}
