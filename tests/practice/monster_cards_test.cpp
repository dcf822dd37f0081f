// What monster cards give on the practice server, and where they come from.
#include "net/messages/monster_cards.h"

#include "base/text.h"
#include "game.h"
#include "net/messages/items.h"
#include "practice/ledger.h"
#include "practice/numbers.h"

using namespace practice;

// Works out from the Chinese description of each buff which attributes it should change, and
// compares that with the shares that the server reckons with. A card whose text and effect differ
// is named by its id.
TEST(PracticeCards, EveryBuffChangesWhatItsDescriptionNames) {
  Game game;
  game.Play();
  Player& me = game.Me();
  auto& tables = game.There().tables;
  Give(me, Experience, ExperienceFor(game.There(), 30));
  for (const Row& card : tables["MonsterCard"].rows) {
    if (card.Int("Grade") != 6) continue;
    Give(me, card.Id(), 1);
    // A card is addressed by its race, not by its own id. All go into slot 0, so each one takes
    // the place of the card before and the shares are those of one card alone.
    game.Ask<PKS_ZC_MONSTERCARD_EQUIP>(PKS_CZ_MONSTERCARD_EQUIP{.CardUids = {card.Int("Race")}, .CardSlots = {0}});

    std::map<std::string, int, std::less<>> promised;  // "攻击+…" raises; "防御转攻击…" lowers the first for the second
    for (const char* column : {"Buff1", "Buff2"}) {
      const auto buff = base::SplitInts(card.Text(column), ":");
      const std::string& text = tables["Buff"][buff.at(0)].Text("description");
      for (int id = 1; id <= 7; ++id) {
        const Row& attribute = tables["NatureORM"][id];
        // A buff of 6 counts as 600 for an attribute that its text names, and as -600 for the one
        // before 转, which is given up for the other. Both buffs add to the same sums.
        if (text.find(attribute.Text("NameCN")) != std::string::npos)
          promised[attribute.Name()] += (text.starts_with(attribute.Text("NameCN") + "转") ? -100 : 100) * buff.at(1);
      }
    }
    EXPECT_EQ(NumbersOf(me).shares, promised) << card.Id();
  }

  constexpr int GolemsLife = 900;  // and 6 per cent of all of it
  const int life = me.maxHp;
  game.Ask<PKS_ZC_MONSTERCARD_UNEQUIP>(PKS_CZ_MONSTERCARD_UNEQUIP{.CardUid = 12});
  // The fixed life is added before the share is taken. With 10000 without the card, (10000 + 900)
  // * 106 / 100 makes 11554.
  EXPECT_EQ(life, (me.maxHp + GolemsLife) * 106 / 100);
}

TEST(PracticeCards, TheBestOfAKindStaysAndTheOthersFeedIt) {
  constexpr int Slime = 1, Plain = 1001, Better = 5001, Best = 10001;  // worth 100, 500 and 1000 of experience
  Game game;
  game.Play();
  // Experience adds up over the rounds: the weaker card feeds its 100 to the better one, the best
  // takes over those 100 and the 500 of the card it replaces, and its own double adds 1000, which
  // makes 1600. The uid stays the same throughout.
  for (const auto& [card, best, experience] :
       {std::tuple{Better, Better, 0}, {Plain, Better, 100}, {Best, Best, 600}, {Best, Best, 1600}}) {
    game.Keep<PKS_ZC_MONSTERCARD_UPDATE>();
    Give(game.Me(), card, 1);
    const auto news = game.Next<PKS_ZC_MONSTERCARD_UPDATE>().CardList;
    ASSERT_EQ(news.Count(), 1);
    EXPECT_EQ(news[0].CardUid, Slime);
    EXPECT_EQ(news[0].CardId, best);
    EXPECT_EQ(news[0].CardExp, experience);
  }
}

TEST(PracticeCards, EachEliteDungeonDropsPacksOfThem) {
  constexpr int Elite = 2;
  Game game;
  game.Play();
  Player& me = game.Me();
  auto& tables = game.There().tables;
  for (const Row& stage : tables["Stage"].rows) {
    if (stage.Int("Type") != Elite) continue;
    // The pack is the last entry of the stage's reward, and its id is the part before the first
    // colon.
    const int pack = base::SplitInts(base::Split(stage.Text("Reward"), "|").back(), ":").at(0);
    Give(me, pack, 1);
    const auto item = std::ranges::find(me.character->items, pack, &PKS_ZC_ITEM::type_id);
    const auto found = game.Ask<PKS_ZC_ITEM_USE>(PKS_CZ_ITEM_USE{.Uid = item->uid, .Num = 1});
    ASSERT_EQ(found.Ids.Count(), 1) << stage.Id();
    EXPECT_TRUE(tables["MonsterCard"][found.Ids[0]].Id() && Held(me, found.Ids[0]) && !Held(me, pack));
  }
}
