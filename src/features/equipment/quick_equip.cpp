/*
 * Decides which items are offered for immediate wearing or use, and when the prompts may open.
 * CheckFastList gathers equipment by slot, lets GetBest choose one card for each, and adds it to
 * fastList, where fashion and consumables go directly. OpenPrompts then shows the queue, or starts
 * a routine that waits for a free HUD and calls it again. The lists and isWaitingForHud are shared
 * state that outlives a prompt, so CharacterEnd clears them. IsWorthOffering is asked again before
 * a new prompt, since bag and worn pieces may have changed.
 */
#include "features/equipment/quick_equip.h"

#include "actors/actor.h"
#include "app/game_manager.h"
#include "app/refresh_timer.h"
#include "app/steps.h"
#include "features/dungeons/dungeon_info.h"
#include "features/equipment/forge.h"
#include "features/equipment/quick_prompts.h"
#include "features/quests/guide_manager.h"
#include "player/card_info.h"
#include "player/player.h"
#include "ui/delayed_refresh.h"
#include "ui/panel_stack.h"
#include "ui/ui.h"

namespace PLAYER {

using namespace Share;
// fastList holds no card twice, because cards enter it through Offer; a prompt walks through it by
// index.
CardList fastList, matForgeList;

namespace {

using Candidates = OrderedMap<int, CardList>;  // equipment by the slot it is for

bool IsUnlocked(const CardInfo& card) {
  return card.NeedUnlock() && card.TotalUnlockTime() <= RefreshTimer::GetSyncTime();
}
// Some things are for other screens.
bool IsOffered(const CardInfo& card) {
  constexpr int treasure = 6, last = 8;
  // Item types 6 to 8 are left out; 5 and 9 pass this test.
  return card.IsConsumableCanUse() && (card.ItemType < treasure || card.ItemType > last) && !card.NeedUnlock() &&
         card.ID() != DEF::PVPExpTicket;
}
void Offer(const Shared<CardInfo>& card) {
  if (!fastList.Contains(card)) fastList.push_back(card);
}
// Walks over a copy of the group, so the callback can't upset the loop if the bag's group changes
// meanwhile.
void EachOf(int type, const auto& call) {
  if (auto group = cardDic.Find(type))
    for (auto& card : CardList(*group)) call(card);
}

void NewItemEquip(const CardList& cards, Candidates& candidates) {
  for (auto& card : cards) {
    if (card->Type == Equipment) {
      auto worn = GetEquippedCard(card->ItemType);
      if (!worn || (card->EquipScore() > worn->EquipScore() && card->LevelCondition()))
        candidates[card->ItemType].push_back(card);
    } else if (card->LevelCondition() && (card->Type == Fashion || (card->Type == Consumable && IsOffered(*card)))) {
      Offer(card);
    }
  }
}

constexpr int AllSlots = -1;
// Cards are gathered without a look at the worn piece; GetBest makes that comparison later.
void OnNormalQuickEquip(int slotID, Candidates& candidates) {
  InitPackage();
  if (auto group = cardDic.Find(static_cast<int>(Equipment)))
    for (auto& card : *group)
      if (card->LevelCondition() && (slotID == AllSlots || card->ItemType == slotID))
        candidates[card->ItemType].push_back(card);
}

void NewItemNeedUnLock() {
  EachOf(Consumable, [](auto& card) {
    if (card->LevelCondition() && IsUnlocked(*card)) Offer(card);
  });
}

// PowerScore decides only between equal EquipScores. Two cards equal in both are not better than
// each other, so an equal card doesn't replace a worn one.
bool IsBetter(const CardInfo& a, const CardInfo& b) {
  return a.EquipScore() != b.EquipScore() ? a.EquipScore() > b.EquipScore() : a.PowerScore() > b.PowerScore();
}

void OpenPrompts();
constexpr const char* WaitsForHud = "offers";
bool isWaitingForHud = false;

bool IsHudFree() { return UI::IsWorldUncovered() && !GuideManager::HoldsScreens(); }
void StopWaiting() {
  GameManager::Host().Stop(WaitsForHud);
  isWaitingForHud = false;
}

// Windows often follow each other, so the HUD is free only when none has been open for a moment.
Routine OpenWhenHudIsFree() {
  constexpr float Moment = 0.3f;
  // Checks again after the pause: if a window opened within those 0.3 seconds, the wait starts
  // over.
  do {
    co_await Until(IsHudFree);
    co_await Seconds(Moment);
  } while (!IsHudFree());
  OpenPrompts();
}

void OpenPrompts() {
  // Ends an earlier wait first, so repeated calls leave at most one routine waiting and the flag
  // matches it.
  StopWaiting();
  if (IsInDungeon || (fastList.empty() && matForgeList.empty())) return;
  if (!IsHudFree()) {
    isWaitingForHud = true;
    return void(GameManager::Host().Start(WaitsForHud, OpenWhenHudIsFree()));
  }
  // Read once, before the list is filtered: a visible prompt holds an index into fastList, and
  // removing cards under it would shift its place.
  const bool isOffering = UI::IsPanelVisible<Panel_EquipFast>();
  // A prompt that the back key or a journey has cut short begins anew, without what has been worn or used since.
  if (!isOffering) {
    CardList stillWorthIt;  // each is compared with all the others
    std::ranges::copy_if(fastList, std::back_inserter(stillWorthIt), IsWorthOffering);
    fastList = std::move(stillWorthIt);
  }
  if (!fastList.empty() && !isOffering) {
    auto prompt = UI::GetPanel<Panel_EquipFast>();
    prompt->Init(fastList[0], 0);
    prompt->SetVisible(true);
  }
  if (matForgeList.empty() || UI::IsPanelVisible<Panel_ForgeFast>()) return;
  // The list may come back empty although materials have arrived; then no prompt opens.
  if (auto list = CheckShowForge(); !list.empty()) {
    auto prompt = UI::GetPanel<Panel_ForgeFast>();
    prompt->Init(list);
    prompt->SetVisible(true);
  }
}

}  // namespace

// The first of equal cards wins. Null means that the list is empty or that the worn piece is at
// least as good: a best score of 70 against a worn 70 with the same PowerScore gives null.
Shared<CardInfo> GetBest(const CardList& cards) {
  Shared<CardInfo> best;
  for (auto& card : cards)
    if (!best || IsBetter(*card, *best)) best = card;
  auto worn = best ? GetEquippedCard(best->ItemType) : nullptr;
  return !worn || IsBetter(*best, *worn) ? best : nullptr;
}

bool IsWorthOffering(const Shared<CardInfo>& card) {
  // The card may have been put on, sold or used up since it was queued.
  if (card->IsEquipped() || !GetCardByUID(card->uid)) return false;
  if (card->Type != Equipment) return true;
  // The card itself comes first, so it wins a tie against an equal rival in GetBest. Rivals the
  // player's level doesn't allow are left out, or they would block a card that can be worn now.
  CardList rivals{card};
  for (auto& other : fastList)
    if (other->Type == Equipment && other->ItemType == card->ItemType && other->LevelCondition())
      rivals.push_back(other);
  return GetBest(rivals) == card;
}
bool IsPutOnByItself(const Shared<CardInfo>& card) {
  return card->Type == Equipment && !card->wasTakenOff && card->LevelCondition() && IsWorthOffering(card);
}

bool IsAboutToEquip() {
  // While waiting no prompt shows a card yet, so the whole queue counts; afterwards the offered
  // card alone decides.
  if (isWaitingForHud) return std::ranges::any_of(fastList, IsPutOnByItself);
  const auto prompt = UI::GetPanelExist<Panel_EquipFast>();
  return prompt && prompt->IsVisible() && IsPutOnByItself(prompt->Offered());
}

void CheckFastList(QuickEquipMode mode, const CardList& cards) {
  // Without an actor the check is put off and nothing is gathered.
  if (!CurrentActor()) return UI::Delay(UI::DelayType::QUICKEQUIP);
  Candidates candidates;
  if (mode == QuickEquipMode::NewItem) NewItemEquip(cards, candidates);
  if (mode == QuickEquipMode::UnEquip && !cards.empty()) OnNormalQuickEquip(cards[0]->ItemType, candidates);
  if (mode == QuickEquipMode::OnLine) {
    OnNormalQuickEquip(AllSlots, candidates);
    NewItemNeedUnLock();
  }
  // One card at most is offered for each slot, and none where the worn piece holds its own.
  for (auto& [slot, group] : candidates)
    if (auto best = GetBest(group)) Offer(best);
  OpenPrompts();
}

void RememberWhatIsOff() {
  InitPackage();
  EachOf(Equipment, [](auto& card) { card->wasTakenOff = true; });
}

void CheckPackageFast(int level, int passed) {
  const auto isOpened = [&](const CardInfo& card) {
    // The lower bound is exclusive: reaching level 30 with 3 passed opens the limits 28, 29 and
    // 30, but not 27.
    return card.levelLimit <= level && card.levelLimit > level - passed;
  };
  // Clears the mark on equipment these levels opened and leaves it on the rest. This must come
  // before CheckFastList, because IsPutOnByItself reads the mark.
  EachOf(Equipment, [&](auto& card) { card->wasTakenOff &= !isOpened(*card); });
  EachOf(Consumable, [&](auto& card) {
    if (isOpened(*card) && (IsOffered(*card) || IsUnlocked(*card))) Offer(card);
  });
  CheckFastList(QuickEquipMode::OnLine);
}

}  // namespace PLAYER

void UI::ReflushQuickEquip() { PLAYER::CheckFastList(PLAYER::QuickEquipMode::OnLine); }
void CharacterEnd::QuickEquip() {
  // The waiting routine is stopped as well, or it could open prompts for the next character.
  PLAYER::StopWaiting();
  PLAYER::fastList.clear();
  PLAYER::matForgeList.clear();
}
