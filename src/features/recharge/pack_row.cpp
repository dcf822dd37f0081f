/*
 * Turns the slots of a pack into rows of text, rewards and a button, and fills the list items with
 * them. RowsOf builds a whole page through RowOf, which chooses title, note and button by the
 * pack's kind and the slot's state. The welfare item copies such a row into its widgets; the shop
 * item alters the row first, and the member card reads the slot directly. A click goes to
 * OnSlotClick with the readiness the slot had when its row was built, so rows have to be built
 * again after a state changes.
 */
#include "features/recharge/pack_row.h"

#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/items/list_item_item_new.h"
#include "features/pets/pet_info_new.h"
#include "features/recharge/member_cards.h"
#include "features/recharge/vip_manager.h"
#include "features/shop/shop.h"
#include "player/function_router.h"
#include "player/reward_info.h"
#include "ui/small_parts.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(ListItem_WelfareActivity, OnClick)
COMPONENT(ListItem_ShopActivity, OnClick)
COMPONENT(ListItem_MemberCard, OnClick)

std::string PackText(const GiftPack& pack, std::string_view key) {
  // "PayMoney" becomes "PayMoneyNew" in the new mode, so a pack offered in both modes needs both
  // labels.
  return TEXT::LABEL(std::string(key) + (pack.isNew ? "New" : ""));
}

std::vector<UI::Reward> PackRewards(std::string_view cell) {
  std::vector<UI::Reward> rewards;
  for (auto& entry : Split(cell, "|", EmptyParts::Drop)) {
    const auto fields = Split(entry, ":", EmptyParts::Drop);
    // Empty fields are dropped before the count, so an entry with a gap, such as "5::1:1:1", has
    // four fields left and is skipped too.
    if (fields.size() < 5) continue;
    // The count shown is the middle of least and most: 10 and 20 give 15. The sum is made in the
    // wider type, so two large numbers don't overflow before the halving. 0 and 1 give 0, which
    // the next line raises to 1.
    const int count = Saturate((ToLong(fields[2]) + ToLong(fields[3])) / 2);
    rewards.push_back({ToInt(PLAYER::ParseCardIDByJob(fields[0])), std::max(count, 1)});
  }
  return rewards;
}

namespace {

// "紫色+1": the pets' own name of a grade is only the coloured step.
std::string NameOfGrade(int grade) {
  const auto tiers = Split(TEXT::LABEL("GiftPackPetTiers"), "|");
  // A negative tier becomes a huge index here, so the one range check below covers both ends;
  // outside it the name goes without its tier.
  const auto tier = static_cast<std::size_t>(PetInfoNew::TierOf(grade).tier);
  return (tier < tiers.size() ? std::string(tiers[tier]) : "") + PetInfoNew::GetQualityName(grade);
}

using enum PackKind;

// Takes the first product of that type; a missing table or an unknown type gives 0.
int ProductDiamonds(int type) {
  if (auto products = DataListManager::inst.GetDataList("VipRecharge"))
    for (Row product : *products)
      if (product.GetInt("Type") == type) return product.GetInt("Diamond");
  return 0;
}

std::string SlotTitle(const GiftPack& pack, const PackSlot& slot) {
  const int level = slot.row.GetInt("Level"), num = slot.row.GetInt("Num"), diamond = slot.row.GetInt("Diamond");
  auto text = [&](const char* key, const auto&... values) { return Format(PackText(pack, key), values...); };
  // These texts take no "New", because the targets that use them exist only in the new mode.
  auto target = [](const char* key, const auto&... values) { return Format(TEXT::LABEL(key), values...); };
  switch (pack.Kind()) {
    case GrowthFund: return text("RoleLevelCondi", level);
    case SantoFund: return text("Gift3Title", slot.row.GetFloat("Diamond"), slot.row.GetInt("DiamondText"), diamond);
    case AccumulateRecharge: return text("Gift4Title", diamond);
    case DailyRecharge: return text("Gift5Title", ProductDiamonds(slot.row.GetInt("Type")));
    case DailyCost: return text("Gift6Title", diamond, slot.row.GetInt("RMB"));
    case DailyCostDiamond: return text("Gift8Title", diamond);
    case AccumulateDiamond: return text("Gift9Title", diamond);
    case Privilege: return text("GiftPack10Title", level, slot.got, num);
    case PowerUp: return target("GiftPackPowerUpCondition", num);
    case EquipStarUp: return target("GiftPackEquipStarUpCondition", num, COLOR_CARD::GetEquipStarStr(level));
    case GetMounts: return target("GiftPackMountsCountCondition", num);
    case PetUp: return target("GiftPackPetLevelCondition", num, NameOfGrade(level));
    // The level comes before the number here, unlike for pets and equipment; the order of the
    // values has to fit the label's placeholders.
    case GemUp: return target("GiftPackGemLevelCondition", level, num);
    default: return "";
  }
}

// Below the title of a slot that isn't done.
std::string SlotNote(const GiftPack& pack, const PackSlot& slot) {
  auto text = [&](const char* key, const auto&... values) { return Format(PackText(pack, key), values...); };
  const bool isReady = slot.state == SlotState::Ready;
  switch (pack.Kind()) {
    case GrowthFund: return text("Gift2VIPGet", slot.row.GetInt("Level"));
    case SantoFund: {
      const std::string limit = text("OncePerDay", slot.row.GetInt("Num"));
      // The daily limit shows in both states; the money is named only until the tier can be
      // claimed.
      return isReady ? limit : Format(TEXT::MESSAGE("GetSanto"), slot.row.GetInt("Money")) + " · " + limit;
    }
    case DailyRecharge: return text("Gift5Times", slot.got, slot.row.GetInt("Num"));
    case AccumulateRecharge:
    // The kinds measured by money and those measured by diamonds word the shortfall differently;
    // this split has to agree with the ByMoney trait in the rules.
    case DailyCost: return isReady ? text("MeetCondition") : text("ShortOfMoney", pack.Missing(slot));
    case DailyCostDiamond:
    case AccumulateDiamond: return isReady ? text("MeetCondition") : text("ShortOfDiamond", pack.Missing(slot));
    case Privilege:
      return TEXT::LABEL("PriceOld") + " " + Format(TEXT::LABEL("DiamondValue"), slot.row.GetInt("Price"));
    default: return text("RestRewardCount", slot.rest);
  }
}

void GoShopping() { PLAYER::OpenScreen("Panel_ShopSystem", SHOP::Items); }

void OnSlotClick(GiftPack& pack, int rowID, bool wasReady) {
  // A bundle of Privilege goes to Pay even when it is ready, because it still costs diamonds; its
  // pay function checks level and diamonds before it sends the claim.
  if (wasReady && pack.Kind() != Privilege) {
    pack.GetReward(rowID);
  } else if (pack.Kind() == AccumulateDiamond) {
    // The pack's screen may be that of either mode, so both are looked for and hidden before the
    // shop opens.
    for (auto screen : {"Panel_WelfareActivity", "Panel_WelfareActivityNew"})
      if (auto shown = UI::FindPanel(screen)) shown->SetVisible(false);
    GoShopping();
  } else {
    pack.Pay(rowID);
  }
  if (pack.Kind() == DailyCostDiamond) GoShopping();
}

// The button is gold while there is something to claim.
void ShowRowButton(Ptr<Object> button, PackRow::Button look, std::string_view caption) {
  // The rest is set even when the button is hidden, so a reused item keeps nothing of its former
  // row.
  button->SetActive(look != PackRow::None);
  UI::SetUsable(button, true);
  UI::SetGold(button, look == PackRow::Claim);
  button->Find("Label_Btn")->Get<Label>()->SetText(caption);
  button->Find("Sprite_Red")->SetActive(look == PackRow::Claim);
  UI::SetUsable(button, look != PackRow::Grey);
}

}  // namespace

PackRow RowOf(Shared<GiftPack> pack, const PackSlot& slot) {
  PackRow row{
      .title = SlotTitle(*pack, slot), .rewards = slot.row.GetString("Reward"), .tips = slot.row.GetString("Tip")};
  // Only targets can run out. With a rest of 0 even a Ready slot counts as not ready and gets a
  // grey button.
  const bool noneLeft = pack->rules.measure && slot.rest == 0, isReady = slot.state == SlotState::Ready && !noneLeft;
  if (slot.state == SlotState::Done && !noneLeft) {
    // A finished slot shows one of the two stamps and leaves here without note, button or click.
    row.soldOut = pack->Kind() == Privilege;
    row.taken = !row.soldOut;
    return row;
  }
  row.note = SlotNote(*pack, slot);
  // The click holds the slot's ID and not the slot, but it refers to the pack itself, which must
  // still exist when the button is pressed.
  row.click = Bind(pack.Get(), [&pack = *pack, id = slot.row.ID(), isReady] { OnSlotClick(pack, id, isReady); });
  if (pack->Kind() == Privilege) {
    row.button = PackRow::Pay;
    row.price = slot.row.GetInt("Diamond");
  } else if (isReady || pack->rules.measure || pack->Kind() == GrowthFund) {
    // No payment for a single slot opens a target or a level of the fund, so until then their
    // button is grey with the claim's caption instead of leading to a purchase.
    row.button = isReady ? PackRow::Claim : PackRow::Grey;
    row.caption = PackText(*pack, "AbtainReward");
  } else {
    row.button = PackRow::Pay;
    if (pack->Kind() == SantoFund) row.caption = TEXT::LABEL("buy");
    else if (pack->Kind() == AccumulateDiamond) row.caption = TEXT::LABEL("Shopping");
    else row.caption = PackText(*pack, "PayMoney");
  }
  return row;
}

std::vector<PackRow> RowsOf(Shared<GiftPack> pack) {
  std::vector<PackRow> rows;
  // This extra row moves the fund's slots down by one: slot 0 of giftList is row 1 of the page.
  if (pack->Kind() == GrowthFund)  // what the purchase itself gives
    rows.push_back({.title = PackText(*pack, "ReturnImmed"),
                    .rewards = DataListManager::inst.GetData("GrowthFund", 1).GetString("Reward"),
                    .taken = pack->IsPay});
  for (auto& slot : pack->giftList) {
    rows.push_back(RowOf(pack, slot));
    // Of the bundles that are still locked only the next one shows.
    const bool isLocked = slot.state == SlotState::Waiting || VIPManager::VIPLevel < slot.row.GetInt("Level");
    // The check follows the push, so the first locked bundle is still shown: at VIP level 3,
    // bundles for 1 to 5 give the rows 1 to 4. This relies on the slots being sorted by level.
    if (pack->Kind() == Privilege && isLocked) break;
  }
  return rows;
}

void ListItem_WelfareActivity::Init(const PackRow& row) {
  m_click = row.click;
  auto title = Child<Label>("Label_Title");
  title->SetText(row.title);
  Vector3 place = title->object->LocalPosition();
  // Without a note the title moves to the middle height; with one it sits 16 higher to make room.
  place.y = row.note.empty() ? 0 : 16;
  title->object->SetLocalPosition(place);
  Child<Label>("Label_Text")->SetText(row.note);

  auto rewards = Child("Rewards");
  FillRewards(rewards, PackRewards(row.rewards), {.shimmer = row.shimmers});
  const auto tips = Split(row.tips, "|");
  const auto cells = rewards->AllBelow<ListItem_ItemNew>();
  // Tips belong to cells by position. Cells beyond the last tip get an empty one, which clears
  // what a reused cell showed before.
  for (std::size_t i = 0; i < cells.size(); ++i) cells[i]->EnableYellowTip(i < tips.size() ? tips[i] : "");

  ShowRowButton(Child("Sprite_Btn"), row.button, row.caption);
  Child("Sprite_Btn/Price")->SetActive(row.price > 0);
  if (row.price > 0) Child<PriceTag>("Sprite_Btn/Price")->Show(CurrenciesType::Diamond, row.price);
  Child("Sprite_Get")->SetActive(row.taken);
  Child("Sprite_AlreadyBuy")->SetActive(row.soldOut);
}

void ListItem_ShopActivity::InitGift9(Shared<GiftPack> pack, const PackSlot& slot) {
  PackRow row = RowOf(pack, slot);
  row.shimmers = true;
  row.title = TEXT::LABEL("Gift9TitleOK");
  // A waiting slot tells how much is missing and shows a grey claim button in place of RowOf's way
  // to the shop.
  if (slot.state == SlotState::Waiting) {
    row.title = Format(TEXT::LABEL("Gift9TitlePop"), pack->Missing(slot));
    row.caption = TEXT::LABEL("AbtainReward");
    row.button = PackRow::Grey;
  }
  Init(row);
}

void ListItem_MemberCard::Init(Shared<GiftPack> pack, const PackSlot& slot) {
  auto& card = MemberCard::OfRow(slot.row.ID());
  auto text = [&](std::string_view key, const auto&... values) { return Format(PackText(*pack, key), values...); };
  // Bought covers both Ready and Done. Such a card moves its daily gain up into the title and
  // tells its duration below, where an unbought one shows the offer and the daily gain. A card
  // with 0 days is the permanent one.
  const bool isBought = slot.state != SlotState::Waiting, isReady = slot.state == SlotState::Ready;
  const std::string daily = card.days ? text("MemberCardDesc", card.days, card.DiamondPerDay())
                                      : text("PermanentCardDesc", card.DiamondPerDay());
  const std::string offer =
      text(std::string(card.name) + "Title", slot.row.GetInt("Money"), slot.row.GetInt("Diamond"));
  const std::string lasts =
      !card.days ? text("ForeverCardDes")
                 : text(card.product == MemberCard::Week ? "WeeklyCardDes" : "MonthCardDes", card.DaysLeft());
  Child<Sprite>("Sprite_CardIcon")->SetSpriteName(Format("card{0}", card.row));
  Child<Label>("Sprite_Tag/Label_Tag")->SetText(card.days ? text("GreateValue") : TEXT::LABEL("RecommandValue"));
  Child<Label>("Label_Title")->SetText(isBought ? daily : offer);
  Child<Label>("Label_Desc")->SetText(isBought ? lasts : daily);

  // A claimed card counts as taken only if it doesn't run out; one that does gets a pay button
  // again, so that it can be renewed.
  const bool isDone = slot.state == SlotState::Done, taken = isDone && !card.RunsOut();
  Child<Label>("Label_Text")->SetText(card.days && !isDone ? text("RestCnt", card.DaysLeft(), card.days) : "");
  if (taken) ShowRowButton(Child("Sprite_Btn"), PackRow::None, "");
  else if (isReady) ShowRowButton(Child("Sprite_Btn"), PackRow::Claim, text("AbtainReward"));
  else ShowRowButton(Child("Sprite_Btn"), PackRow::Pay, isDone ? TEXT::LABEL("Pay") : text("PayMoney"));
  Child("Sprite_Get")->SetActive(taken);
  m_click = Bind(pack.Get(), [&pack = *pack, id = card.row, isReady] { OnSlotClick(pack, id, isReady); });
}
