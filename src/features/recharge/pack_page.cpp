/*
 * Keeps the look and behaviour of the pack pages in a constant table and writes the texts of their
 * banners. Of finds a page by its kind, and BannerLines turns the dates, rows and text keys of a
 * pack into two strings. PackBanner::Show takes a page and two such lines and sets the widgets
 * without looking at a pack. ScrollToRow stands apart and works on the list it is given.
 */
#include "features/recharge/pack_page.h"

#include "base/format.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/draw/texture.h"
#include "engine/platform/resource.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/sprite.h"
#include "features/recharge/pack_row.h"

COMPONENT(PackBanner)

const PackPage& PackPage::Of(PackKind kind) {
  using enum PackKind;
  // The row is found by its kind, so the order is free, but a new PackKind needs a row here: the
  // result of the search is dereferenced as it is. The table is static, so the returned reference
  // stays valid.
  static constexpr PackPage pages[] = {
      {FirstRecharge, "entry_first_recharge", "first_recharge", "word_first_recharge"},
      {GrowthFund, "entry_fund", "growth_fund", "word_growth_fund"},
      {.kind = SantoFund, .icon = "gift", .banner = "gift_packs", .scrolls = false},
      {.kind = AccumulateRecharge, .icon = "treasure", .banner = "first_recharge", .claimsAll = true},
      {.kind = DailyRecharge, .icon = "calendar", .banner = "one_payment", .scrolls = false, .detail = "Gift5Detail"},
      {.kind = DailyCost, .icon = "coin", .banner = "daily_payments", .detail = "Gift6Detail"},
      {.kind = DailyCostDiamond, .icon = "diamond", .banner = "market", .claimsAll = true},
      {.kind = AccumulateDiamond, .icon = "shop", .banner = "spending", .claimsAll = true},
      {Cards, "crown", "gift_packs", "word_gift_packs"},
      {.kind = Privilege, .icon = "vip", .banner = "privilege", .scrolls = false},
      {DirectRecharge, "sale", "gift_packs"},
      {PowerUp, "stronger", "power"},
      {EquipStarUp, "entry_forge", "stars"},
      {GetMounts, "reins", "stable"},
      {PetUp, "paw", "nest"},
      {GemUp, "sparkle", "jewels"},
  };
  return *std::ranges::find(pages, kind, &PackPage::kind);
}

static std::string TermTimeLeft(const GiftPack& pack) {
  // Only the new mode counts down to a start; the classic mode tells the time left even when
  // CheckDisable holds.
  const bool waits = pack.isNew && pack.CheckDisable();
  if (waits) return Format(PackText(pack, "Gift4StartTime"), pack.WaitTime());
  return Format(PackText(pack, "Gift4RestTime"), pack.RestTime());
}

std::pair<std::string, std::string> BannerLines(const GiftPack& pack) {
  using enum PackKind;
  auto text = [&](std::string_view key, const auto&... values) { return Format(PackText(pack, key), values...); };
  // A term that lasts for years is called endless.
  const bool isEndless = (pack.endTime - RefreshTimer::GetSyncTime()).Days() > 365;
  auto term = [&](std::string line) { return isEndless ? TEXT::LABEL("GiftEndless") : line; };
  // "Gift3BtmTxt" gives "Gift3BtmTxt1" for the first line and "Gift3BtmTxt2" with both dates for
  // the second, before PackText adds its "New".
  auto dated = [&](std::string key) {
    return std::pair(text(key + "1"), term(text(key + "2", pack.StartTime(), pack.EndTime())));
  };
  // Targets share "GiftSloganTarget", while DirectRecharge looks for "GiftSloganDirectRecharge". A
  // key without a label leaves the line empty.
  const std::string sloganKey = "GiftSlogan" + std::string(pack.rules.measure ? "Target" : pack.rules.key);
  const std::string slogan = TEXT::HasLABEL(sloganKey) ? TEXT::LABEL(sloganKey) : "";
  switch (pack.Kind()) {
    case GrowthFund: {
      const Row fund = DataListManager::inst.GetData("GrowthFund", 1);
      const auto atOnce = PackRewards(fund.Get("Reward"));
      return {text("Gift2PayMoney", fund.GetInt("Money"), atOnce.empty() ? 0 : atOnce[0].count),
              text("Gift2Diamond", fund.GetInt("Diamond1"))};
    }
    case SantoFund: return dated("Gift3BtmTxt");
    case DailyRecharge: return dated("Gift5BtmTxt");
    case DailyCost: return dated("Gift6BtmTxt");
    case DailyCostDiamond: return {text("Gift8BtmTxt1"), term(text("Gift8BtmTxt2", pack.EndTime()))};
    case Privilege:
      return {pack.giftList.empty() ? "" : text("Gift10BtmTxt1", pack.giftList[0].row.GetInt("Num")),
              text("Gift10BtmTxt2")};
    // Packs without terms have no time to tell and leave the second line empty.
    default: return {slogan, pack.rules.Is(InTerms) ? term(TermTimeLeft(pack)) : ""};
  }
}

void PackBanner::Show(const PackPage& page, std::string_view name, std::string_view line1, std::string_view line2) {
  object->Get<Picture>()->SetTexture(Resource::Load<Texture>(Format("UI/Texture/Banner/{0}", page.banner)));
  Child<Sprite>("word")->SetSpriteName(page.word);
  Child<Label>("name")->SetText(page.word.empty() ? name : "");
  Child<Label>("line1")->SetText(line1);
  Child<Label>("line2")->SetText(line2);
}

void ScrollToRow(Ptr<Object> list, int row) {
  auto view = list->Get<ScrollView>();
  // Back to the top first, so that the distance counts from there: row 3 with cells 100 high moves
  // by 300. Row 0 and negative rows stay at the top.
  view->Reset();
  if (row <= 0) return;
  view->MoveBy({0, static_cast<float>(row) * list->GetBelow<Grid>()->cellHeight});
  view->Scroll(0);
}
