// The main story: one quest after the other, as the table lists them. The introduction is remembered, too.
#include "practice/quests.h"

#include "base/text.h"
#include "net/messages/quests.h"
#include "practice/feature.h"

namespace practice {
namespace {

constexpr int MainStory = 1;

const Row& Current(Player& player) { return player.world->tables["Quest"][player.character->quest]; }

PKS_ZC_QUEST Describe(Player& player) {
  const Row& quest = Current(player);
  const int count = player.character->questCount;
  return {.quest_id = quest.Id(),
          .complete_count = count,
          .is_complete = count >= std::max(1, quest.Int("prog_arg1")),
          .Tag = MainStory,
          .Daily = PKS_ZC_QUEST_DAILY{}};
}

void Next(Player& player) {
  bool found = player.character->quest == 0;
  for (const Row& quest : player.world->tables["Quest"].rows) {
    if (quest.Int("Tag") != MainStory) continue;
    if (found) {
      player.character->quest = quest.Id();
      player.character->questCount = 0;
      return;
    }
    found = quest.Id() == player.character->quest;
  }
}

void ShowQuests(Player& player) {
  if (!Current(player).Id()) Next(player);
  player.Send(PKS_ZC_QUEST_LIST{.MainList = {Describe(player)}});
  player.Send(PKS_ZC_GUIDE_INFO{.GuideId = player.character->guide});
}

// Its reward is a list of id:_:least:most:chance.
void HandIn(Player& me, const PKS_CZ_QUEST_COMPLETE& m) {
  const auto quest = Describe(me);
  if (m.quest_id != quest.quest_id || !quest.is_complete) return;
  PKS_ZC_INTERACTION_UIOPEN done{.id = m.quest_id};
  for (const auto& reward : base::Split(Current(me).Text("Reward"), "|", base::EmptyParts::Drop)) {
    const auto parts = base::SplitInts(reward, ":");
    if (parts.size() < 3) continue;
    done.RewardIds.push_back(parts[0]);
    done.RewardNums.push_back(parts[2]);
    if (parts[0] < 100) me.Give(parts[0], parts[2]);
  }
  me.Send(done);
  Next(me);
  PKS_ZC_UPDATE_QUESTS news{.RemoveList = {quest}};
  if (me.character->quest != m.quest_id) news.UpdateList.push_back(Describe(me));
  me.Send(news);
}

void Remember(Player& me, const PKS_CZ_SAVE_GUIDE& m) { me.character->guide = m.GuideId; }

const Answers answers{HandIn, Remember};
const Feature feature{{.entersWorld = ShowQuests}};

}  // namespace

void Progress(Player& player, std::string_view what, std::string_view name) {
  const Row& quest = Current(player);
  if (quest.Text("prog_type1") != what || quest.Text("prog_id1") != name || Describe(player).is_complete) return;
  ++player.character->questCount;
  player.Send(Describe(player));
}

}  // namespace practice
