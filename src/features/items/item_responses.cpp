// The server's messages about the player's items: first the bag is updated, then the screen that made the request.
#include "features/items/item_responses.h"

#include "actors/actor.h"
#include "actors/actor_life.h"
#include "actors/character_manager.h"
#include "app/game_manager.h"
#include "base/format.h"
#include "base/number.h"
#include "base/ordered_map.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "config/text.h"
#include "features/camps/camp_manager.h"
#include "features/equipment/baptize_results.h"
#include "features/equipment/panel_equip_combine.h"
#include "features/equipment/panel_equip_operation.h"
#include "features/equipment/panel_equip_reinforce_left.h"
#include "features/equipment/quick_equip.h"
#include "features/equipment/reinforce.h"
#include "features/family/family_manager.h"
#include "features/items/panel_item_unlock.h"
#include "features/quests/stronger_manager.h"
#include "net/messages/equipment.h"
#include "net/messages/items.h"
#include "net/net.h"
#include "notify/notice_manager.h"
#include "notify/red_event_manager.h"
#include "player/card_info.h"
#include "player/player.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/wait.h"

using Share::CardInfo;

namespace NET::GAME_RES {
namespace {

// A hidden or absent panel is left alone.
void InvalidateShown(std::string_view panelName) {
  if (auto panel = UI::FindPanel(panelName); panel && panel->IsVisible()) panel->Invalidate();
}
// Whether an answer is about the player itself. A refusal that names nobody is.
bool IsOwn(int character) { return character == 0 || character == PLAYER::current_character_Id; }

void UpdateItem(CardInfo& card, const PKS_ZC_ITEM& item) {
  // The message carries the new total, not the gain, so the old count must be compared before
  // BindMsg takes the new one over. Going from 5 to 8 reports 3; a falling count reports nothing.
  if (item.pileNum > card.pileNum) {
    CheckShowMsg(card.ItemName(), item.pileNum - card.pileNum);
    if (card.IsForgeMat()) PLAYER::matForgeList.push_back(Shared<CardInfo>(&card));
  }
  card.BindMsg(item);
  card.GetTimestamp = item.generateTime;
  // A known item whose total has dropped to zero leaves the bag here.
  if (card.pileNum == 0) PLAYER::RemoveCard(card.uid);
}

// For an item whose uid the bag does not know yet. Its whole pile counts as gained, and the caller
// gets the card to decide whether to offer it.
Shared<CardInfo> AddItem(const PKS_ZC_ITEM& item) {
  auto card = PLAYER::AddCard(item);
  card->GetTimestamp = item.generateTime;
  if (card->IsForgeMat()) PLAYER::matForgeList.push_back(card);
  CheckShowMsg(*card);
  return card;
}

// New items are offered at once, unless the player still looks at how it got them.
float DelayOfOffers(const PKS_ZC_ITEM_UPDATE& m) {
  constexpr int offeredSoon = 1;  // the server asks for it
  // The first match wins: a message of this type waits 0.1 seconds even while the lucky draw is
  // open.
  if (m.ItemType == offeredSoon) return 0.1f;
  if (m.items_list.size() == 1 && IsRedPacket(m.items_list[0])) return 2;
  return UI::IsPanelVisible("Panel_LuckyDraw") ? 3 : 0;
}
void OfferNewItems(const PLAYER::CardList& cards, float delay) {
  auto actor = PLAYER::CurrentActor();
  // The delay runs as a routine on the player's actor. Without an actor there is nothing to run it
  // on, so the offer comes at once.
  if (delay > 0 && actor) actor->Start(actor->DropFloatingDelay(cards, delay));
  else PLAYER::CheckFastList(PLAYER::QuickEquipMode::NewItem, cards);
}

}  // namespace

// Both ends belong to the range, which makes five types.
bool IsRedPacket(const PKS_ZC_ITEM& item) { return item.type_id >= 49035 && item.type_id <= 49039; }

void CheckShowMsg(const CardInfo& card) { CheckShowMsg(card.ItemName(), card.pileNum); }
void CheckShowMsg(std::string_view name, int count) {
  NoticeManager::Inst().ShowDailyNotice("CardGot", std::string(name) + ":" + ToText(count));
}

// --- what the player has

void OnItemsUpdate(const PKS_ZC_ITEM_UPDATE& m) {
  PLAYER::CardList added;
  // Known items are tested first, so that a total of zero reaches UpdateItem and removes the card;
  // only an unknown item with nothing left is skipped. A new card that still needs unlocking
  // enters the bag but is not offered.
  for (auto& item : m.items_list) {
    if (auto card = PLAYER::GetCardByUID(item.uid)) UpdateItem(*card, item);
    else if (item.pileNum <= 0) continue;  // used up; repeated after a lost connection
    else if (auto made = AddItem(item); !made->NeedUnlock()) added.push_back(made);
  }
  // The lists and screens are refreshed once, after the whole message is in the bag, so none of
  // them is rebuilt from a half-updated one.
  PLAYER::BindEquipList();
  StrongerManager::UpdateEquipInfo();
  InvalidateShown("Panel_PackageNew");
  InvalidateShown("Panel_Package");
  InvalidateShown("Panel_DungeonEntry");
  if (UI::IsPanelVisible("Panel_EquipOperation")) {
    PLAYER::InitPackage();
    UI::GetPanel<Panel_EquipOperation>()->UpdateEquip();
  }
  if (auto results = UI::GetPanelExist<Panel_BaptizeTenResult>()) results->Redraw();
  InvalidateShown("Panel_PetLevel");
  CampManager::UpdateCurCamp();
  FamilyManager::OnRefreshMat();
  // Offers come last, when the bag and the equipment list are up to date. Changes to known items
  // alone offer nothing.
  if (!added.empty()) OfferNewItems(added, DelayOfOffers(m));
}

void OnCardAdd(const PKS_ZC_CARD_ADD& m) {
  // An empty message must not reach the line that clears hasNewItem.
  if (m.card_list.empty()) return;
  for (auto& item : m.card_list) PLAYER::AddCard(item);
  // Cleared after the loop, so that the flag is down whatever adding the cards did to it.
  PLAYER::hasNewItem = false;
  CampManager::UpdateCurCamp();
}

// Also the reply to selling.
void OnCardRemove(const PKS_ZC_CARD_REMOVE& m) {
  // The cards go before anything is told of it, so that the listeners and panels below find the
  // bag without them.
  for (auto uid : m.card_uid_list) PLAYER::RemoveCard(uid);
  RedEventManager::Raise(RedEvent::Card);
  PLAYER::OnSell(m);
  InvalidateShown("Panel_PackageNew");
  InvalidateShown("Panel_Package");
  InvalidateShown("Panel_PetLevel");
  CampManager::UpdateCurCamp();
  StrongerManager::UpdateEquipInfo();
}

// --- wearing things

static void ShowOn(int character, int slot, int type) {
  // Type 0 stands for an empty slot, as OnCardUnEquip passes it. An actor that can't be found is
  // skipped.
  if (auto actor = CharacterManager::GetActor(character)) actor->GetEquip(type, slot, true);
}

void OnCardEquip(const PKS_ZC_CARD_EQUIP& m) {
  using Result = PKS_ZC_CARD_EQUIP::RESULT;
  // For another character only the look of its actor changes. Its refusals are dropped, and the
  // player's own wait is not released by them.
  if (!IsOwn(m.character_uid)) {
    if (m.result == Result::SUCCESS) ShowOn(m.character_uid, m.equip_index, m.card_type_id);
    return;
  }
  // Released before the result is looked at, so that a refusal also ends the wait.
  UI::ReleaseWait();
  if (m.result == Result::FAILED_NOTFOUND_CARD) UI::MessageBox("NOTFOUND_CARD");
  if (m.result == Result::FAILED_NOTENOUGH_COST) UI::MessageBox("NOTENOUGH_COST");
  if (m.result != Result::SUCCESS) return;
  constexpr int emptied = 9;  // where nothing is put on
  // A card_uid of 0 means that no card is put on, and then the slot in the message is replaced by
  // 9.
  PLAYER::Equip(m.card_uid, m.card_uid ? m.equip_index : emptied);
  PLAYER::OnEquip(m);
  StrongerManager::UpdateEquipInfo();
}

void OnCardUnEquip(const PKS_ZC_CARD_UNEQUIP& m) {
  using Result = PKS_ZC_CARD_UNEQUIP::RESULT;
  if (!IsOwn(m.character_uid)) {
    if (m.result == Result::SUCCESS) ShowOn(m.character_uid, m.unequip_index, 0);
    return;
  }
  UI::ReleaseWait();
  if (m.result == Result::FAILED_NOTFOUND_CARD) UI::MessageBox("NOTFOUND_CARD");
  if (m.result != Result::SUCCESS) return;
  // Looked up before UnEquip, for the offer at the end. If the bag does not have it, the rest
  // still runs and only the offer is left out.
  auto card = PLAYER::GetCardByUID(m.card_uid);
  PLAYER::UnEquip(m.card_uid);
  PLAYER::OnUnequip(m);
  StrongerManager::UpdateEquipInfo();
  if (card) PLAYER::CheckFastList(PLAYER::QuickEquipMode::UnEquip, {card});
}

// --- using things

ItemInfo GetItemInfo(const List<int>& inIds, const List<int>& inNums) {
  // Equal ids are added up in these maps: an item listed with 3 and again with 4 becomes one
  // reward of 7. Keeping currencies apart is what lets them come first in the result.
  OrderedMap<int, int> pileMax, coins, items;
  for (auto& [uid, card] : PLAYER::inven) pileMax.Set(card->type_id, card->pileMaxNum);
  ItemInfo info;
  // If the lists differ in length, the surplus of the longer one is ignored.
  for (std::size_t i = 0; i < std::min(inIds.size(), inNums.size()); ++i) {
    int id = inIds[i], count = inNums[i];
    bool isItem = id > DEF::MAX_CURRENCY_ID;
    if (isItem) {
      auto most = pileMax.Find(id);
      // A type that the bag lacks, or that does not stack, asks for a place. A stackable type
      // already in the bag is taken to join its pile.
      if (!most || *most <= 1) ++info.addCnt;
    }
    int& total = isItem ? items[id] : coins[id];
    // The sum is made in 64 bits and only then brought back to int, so adding two large counts
    // can't overflow.
    total = Saturate(std::int64_t{total} + count);
  }
  for (auto* group : {&coins, &items})
    for (auto& [id, count] : *group) {
      info.ids.push_back(id);
      info.nums.push_back(count);
    }
  return info;
}

namespace {

std::string QualityMarkup(const Row& row) {
  constexpr const char* Markup[] = {"[ffffff]", "[57A957]", "[74ADE8]", "[A892F7]", "[fC8C58]",
                                    "[f5e98c]", "[FC606A]", "[FA4122]", "[FA4122]"};
  // Quality counts from 1 and the array from 0, so quality 3 takes "[74ADE8]". Anything outside 1
  // to 9 gets the first colour.
  int quality = row.GetInt("Quality");
  return quality >= 1 && quality <= static_cast<int>(std::size(Markup)) ? Markup[quality - 1] : Markup[0];
}

std::string RewardText(int id, int count) {
  auto& tables = DataListManager::inst;
  std::string number = ToText(count), end = COLOR::NEnd, gain = TEXT::LABEL("sortGain");
  if (id < DEF::MAX_CURRENCY_ID)
    return gain + COLOR::NCostYellow + number + end + tables.QueryName(ItemType::Currencies, id);
  // The id's range decides the table: ids above MAX_CARD_ID are looked up among the pets, the
  // other non-currencies among the cards.
  bool isPet = id > DEF::MAX_CARD_ID;
  std::string colour = QualityMarkup(tables.GetData(isPet ? "Pet" : "Card", id));
  std::string name = tables.QueryName(isPet ? ItemType::Pet : ItemType::Item, id);
  if (name.empty()) name = tables.QueryName(ItemType::MonsterCard, id);  // from a pack of monster cards
  return gain + colour + number + end + TEXT::LABEL("Num1") + colour + name + end;
}

void ShowRewards(const PKS_ZC_ITEM_USE& m) {
  auto rewards = GetItemInfo(m.Ids, m.Nums);
  float delay = 0;
  // A full bag does not suppress the rewards. They start a second later, which leaves time for the
  // message about the bag.
  if (!PLAYER::CheckPackageVolume(rewards.addCnt)) {
    UI::FloatingMessage("PackFullBuy");
    delay = 1;
  }
  for (std::size_t i = 0; i < rewards.ids.size(); ++i)
    UI::RewardToast(RewardText(rewards.ids[i], rewards.nums[i]), 200, static_cast<int>(i),
                    {.soundpath = SOUND_PATH::GetReward, .start_delay = delay});
}

// About the item that was asked for: when the player agrees, another one may be chosen.
void AskToUnlock(int price, Shared<CardInfo> card) {
  // The answer holds its own reference to the card, since PLAYER::curCard may be a different one
  // by the time the player replies.
  auto answer = [card](bool isYes) {
    if (!isYes || !card) return;
    card->Use(1, nullptr, Share::UseType::PayAndUse);
    // The tooltip is closed only while it still shows this card.
    if (auto tooltip = UI::GetPanelExist<Panel_ItemUnlock>(); tooltip && tooltip->Shows(*card))
      tooltip->SetVisible(false);
  };
  UI::MessageBox_YesNo(Format(TEXT::MESSAGE("UnlockCostConfirm"), price), "MESSAGE_YES", "MESSAGE_NO",
                       MessageCallback_YesNo(Bind(&GameManager::Host(), answer)));
}

void ShowUseFailure(const PKS_ZC_ITEM_USE& m) {
  using Result = PKS_ZC_ITEM_USE::RESULT;
  switch (m.Result) {
    case Result::FAILED_NOTFOUND_ITEM: UI::MessageBox("NOTFOUND_ITEM"); break;
    case Result::FAILED_CANNOTUSETHIS: UI::MessageBox("CANNOTUSETHIS"); break;
    case Result::FAILED_OTHERERROR: UI::MessageBox("OTHERERROR"); break;
    case Result::NEED_USE_DIAMOND:
      UI::ReleaseWait();
      // In this reply the first number is the price, not a reward; an empty list gives 0.
      AskToUnlock(m.Nums.empty() ? 0 : m.Nums[0], PLAYER::curCard);
      break;
    default: break;
  }
}

}  // namespace

void OnItemUse(const PKS_ZC_ITEM_USE& m) {
  // Failures leave here, because their numbers may mean a price and must not reach ShowRewards.
  if (m.Result != PKS_ZC_ITEM_USE::RESULT::SUCCESS) return ShowUseFailure(m);
  Row row = ItemRow(m.TypeId);
  // A type without a row has neither rewards nor an effect shown.
  if (!row) return;
  if (IsOwn(m.InstanceId)) ShowRewards(m);
  // Another player's use has its effect, too, but the player's screens ignore it.
  auto card = IsOwn(m.InstanceId) && PLAYER::curCard ? PLAYER::curCard : Make<CardInfo>(row);
  // For the player's own use this is the chosen card if there is one, otherwise a temporary card
  // made from the row.
  card->OnUse(m);
}

// Results other than these two pass without a message.
void OnItemSell(const PKS_ZC_ITEM_SELL& m) {
  using Result = PKS_ZC_ITEM_SELL::RESULT;
  if (m.Result == Result::SUCCESS) {
    CampManager::UpdateCurCamp();
    UI::TradeSucceeded(TRADE_TYPE::SellSuccess(), SOUND_PATH::BuySuccess);
  } else if (m.Result == Result::FAILED_EQUIPED_ITEM) {
    UI::MessageBox("FAILED_EQUIPED_ITEM");
  }
}

void OnItemActive(const PKS_ZC_ITEM_REINFORCE& m) {
  if (m.result != PKS_ZC_ITEM_REINFORCE::RESULT::SUCCESS) return UI::FloatingBox("Item Active Failed");
  auto& status = PLAYER::ReInforceInven[m.item_uid];
  // Slots count from 1 in the message and from 0 in the lists, so slot_id 1 is entry 0.
  std::size_t slot = static_cast<std::size_t>(m.slot_id) - 1;
  status.Active.at(slot) = status.EffActive.at(slot) = m.slot_state == 1;
  // Unlike InvalidateShown, this also reaches panels that exist but are hidden.
  for (auto name : {"Panel_EquipReInforceLeft", "Panel_CharacterInfo", "Panel_PropertyDetail"})
    if (auto panel = UI::FindPanel(name)) panel->Invalidate();
  if (auto screen = UI::GetPanelExist<Panel_EquipReInforceLeft>()) screen->HideDetailOf(m.item_uid, m.slot_id);
}

// --- making things of others

void OnItemCombine(const PKS_ZC_ITEM_COMBIN& m) {
  // The chosen card takes the result. Without one it goes to the combine window, provided that it
  // is visible and set to the type just made; m.item must be filled in that case.
  auto card = PLAYER::curCard;
  if (m.result != PKS_ZC_ITEM_COMBIN::RESULT::SUCCESS) UI::FloatingBox("Combine Failed");
  else if (card) card->ResCombine(m);
  else if (auto window = UI::GetPanelExist<Panel_EquipCombine>();
           window && window->IsVisible() && window->ItemID == m.item->type_id)
    window->CombineSuccess();
}
void OnItemRandomCombine(const PKS_ZC_ITEM_RANDOM_COMBIN& m) {
  auto card = PLAYER::curCard;
  if (m.result != PKS_ZC_ITEM_RANDOM_COMBIN::RESULT::SUCCESS) UI::FloatingBox("Combine Failed");
  else if (card) card->ResRandomCombine(m);
}
void OnItemConvert(const PKS_ZC_ITEM_CONVERSION& m) {
  auto card = PLAYER::curCard;
  if (m.result != PKS_ZC_ITEM_CONVERSION::RESULT::SUCCESS) return UI::FloatingMessage("ConvertFail");
  if (card) card->ResConvert(m);
  // Shown even when no card is chosen, as the conversion itself has succeeded.
  UI::FloatingMessage("ConvertSuccess");
}
void OnItemForge(const PKS_ZC_ITEM_FORGE& m) {
  // Only a chosen piece of equipment is handed the result; with another card or none, a success
  // passes silently.
  auto card = PLAYER::curCard;
  if (m.result != PKS_ZC_ITEM_FORGE::RESULT::SUCCESS) UI::FloatingBox("Forge Failed");
  else if (card && card->Type == Share::Equipment) card->ResForge(m);
}
void OnItemDecompose(const PKS_ZC_ITEM_UNRAVEL& m) {
  auto card = PLAYER::curCard;
  // A failure, or a success with no card chosen, does nothing.
  if (m.result == PKS_ZC_ITEM_UNRAVEL::RESULT::SUCCESS && card) card->ResDecompose(m);
}

}  // namespace NET::GAME_RES
