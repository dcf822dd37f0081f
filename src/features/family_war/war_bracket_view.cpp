/*
 * Turns the manager's lists and state into what the bracket draws: a text with its advanced and
 * lost marks for four semi-finalists and two finalists, and the champion's text. Current builds a
 * new view on each call and leaves the manager as it was.
 */
#include "features/family_war/war_bracket_view.h"

#include "config/text.h"
#include "features/family_war/family_battle_manager.h"

WarBracketView WarBracketView::Current() {
  using War = FamilyBattleManager;
  using enum War::State;
  const bool isOver = War::myState == SelectStart;
  const bool inSemiFinals = War::myState >= SemiPrepare && War::myState <= SemiProcess;
  // This and the range above compare states by their order in the enum, so a new state must be put
  // in its proper place there.
  WarBracketView view{.finalIsSet = War::myState >= FinalPrepare};

  // Entries 0 and 2 are place 0 of the two groups, entries 1 and 3 place 1, which are the pairs
  // that GetDungeonID sends to the same map.
  constexpr struct {
    int group, place;
    const char* placeholder;
  } Slots[] = {{2, 0, "FamilyBattleName1"},
               {1, 1, "FamilyBattleName1"},
               {1, 0, "FamilyBattleName2"},
               {2, 1, "FamilyBattleName2"}};
  for (int i = 0; i < 4; ++i) {
    const auto* family = War::SemiFinalist(Slots[i].group, Slots[i].place);
    const bool held = family && !family->Name.empty();
    Slot& slot = view.semi[i];
    slot.text = held ? family->Name : TEXT::LABEL(Slots[i].placeholder);
    if (!view.finalIsSet && !isOver) continue;
    slot.advanced = War::IsFinalist(slot.text);
    // Once the final is set, an empty slot counts as lost too. In SelectStart it does so just when
    // a champion is known.
    slot.lost = !slot.advanced && (view.finalIsSet || held || !War::winnerFamily.empty());
  }

  for (int i = 0; i < 2; ++i) {
    const bool held = (view.finalIsSet || isOver) && i < War::winnerList.Count() && !War::winnerList[i].second.empty();
    Slot& slot = view.finalists[i];
    slot.text = held ? War::winnerList[i].second : TEXT::LABEL(inSemiFinals ? "PromotionFamily1" : "PromotionFamily");
    slot.advanced = isOver && held && slot.text == War::winnerFamily;
    slot.lost = isOver && held && !slot.advanced;
  }

  if (view.finalIsSet) view.champion = TEXT::LABEL("PromotionFamily1");
  if (isOver) view.champion = War::winnerFamily;
  return view;
}
