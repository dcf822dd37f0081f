/*
 * Shows the prayer for the last finished map and sends the player's choices on as requests. The
 * static AlreadyPrayed and PrayDegree, together with PrayMonsterSlot, PrayCnt and RedeemCnt, hold
 * the state, and OnInvalidate turns them into one of two faces: an offer to pray, or a result to
 * redeem or claim. The click handlers send a request or a notice and leave that state alone, so a
 * new state shows with the next refresh. Two further panels explain the rules and where more
 * prayers come from, using the same prayer map and reward table.
 */
#include "features/dungeons/panel_wonder_land_pray.h"

#include <algorithm>

#include "base/number.h"
#include "base/text.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/dungeons/dungeon_map.h"
#include "features/dungeons/list_item_dungeon_item.h"
#include "features/dungeons/panel_wonder_land_map.h"
#include "features/dungeons/wonderland.h"
#include "net/requests/dungeons.h"
#include "ui/item_cell.h"
#include "ui/list.h"
#include "ui/notices.h"
#include "ui/rewards.h"
#include "ui/small_parts.h"
#include "ui/ui.h"

COMPONENT(Panel_WonderLandPray)
COMPONENT(Panel_WonderLandPrayDescription)
COMPONENT(Panel_WonderLandPrayPath)
COMPONENT(ListItem_WonderLandPrayReward)
COMPONENT(ListItem_WonderLandPrayRewardPreview)

using namespace PLAYER;

// Static, so a prayer that waits for its claim outlives the panel and can be set while no panel
// exists.
bool Panel_WonderLandPray::AlreadyPrayed = false;
int Panel_WonderLandPray::PrayDegree = 1;

// The degree, the flag and the monster slots describe one and the same prayer, so they are reset
// together; a slot left over would show up as won in the next one.
void Panel_WonderLandPray::ResetPray() {
  PrayDegree = 1;
  AlreadyPrayed = false;
  ResetPrayMonsterSlot();
}

// Map IDs count from 1 and the list from 0, so ID 3 gives WLMap[2]. An ID of 0 or less means no
// map yet and gives null, which callers have to expect.
static Shared<WonderLandMap> PrayMap() {
  const int map = GetPrayMapID();
  return map > 0 ? WLMap[map - 1] : nullptr;
}
// "金币 x1000   幻境币 x10"
static std::string Rewards(const PrayReward& reward) {
  std::string text;
  for (auto& [type, one] : reward.RewardList)
    text += (text.empty() ? "" : "   ") + RewardBoxInfo::NameOf(ToInt(one->ID)) + " x" + one->Num;
  return text;
}

void Panel_WonderLandPray::OnAwake() {
  UI::AddPanel(this);
  SetShowPosition({0, -32});  // clear of the title of the window behind
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  Clicks({{"Close", &Panel_WonderLandPray::OnClickClose},
          {"Pray", &Panel_WonderLandPray::OnClickPray},
          {"Instruction", &Panel_WonderLandPray::OnClickInstruction},
          {"Redeem", &Panel_WonderLandPray::OnClickRedeem},
          {"Claim", &Panel_WonderLandPray::OnClickClaim},
          {"AddPrayTime", &Panel_WonderLandPray::OnClickAddPrayCnt}});
}
void Panel_WonderLandPray::OnOpen() {
  // The map is taken once per opening and held, so refreshes while the panel is open keep to it.
  // Without a map the panel still opens, with no reward text and no slots.
  mLastWLMap = PrayMap();
  if (!mLastWLMap) UI::FloatingBox("At least pass one stage");
  Invalidate();
}

// A true entry is a monster that was missed: {false, true, false} isn't full and can be redeemed.
// An empty list counts as full.
static bool IsMonsterSlotFull() {
  return std::ranges::none_of(PrayMonsterSlot, [](bool missed) { return missed; });
}
// The price of the next redemption; beyond the table, its last price stays.
static std::string RedeemCost() {
  // The column is named after the redemptions already made: with RedeemCnt at 2 it is
  // "RedemptionFreqFee2". The price is the second part of the cell, so "3:50" shows 50; a cell
  // with fewer than two parts leaves the label empty.
  Row config = DataListManager::inst.GetData("WonderlandConfig", 1);
  auto cell = config.Get("RedemptionFreqFee" + ToText(RedeemCnt));
  if (cell.empty() && RedeemCnt >= 1) cell = config.Get("RedemptionFreqFee" + ToText(RedeemCnt - 1));
  auto price = Split(cell, ":", EmptyParts::Drop);
  return price.size() > 1 ? price[1] : "";
}

void Panel_WonderLandPray::OnInvalidate() {
  mSprites["Pray"]->object->SetActive(!AlreadyPrayed);
  mSprites["Redeem"]->object->SetActive(AlreadyPrayed);
  mSprites["Claim"]->object->SetActive(AlreadyPrayed);
  mLabels["RewardTitle"]->SetText(TEXT::LABEL(AlreadyPrayed ? "AvailabeReward" : "BasicReward"));
  mLabels["RestVal"]->SetText("[7BC660]" + ToText(std::max(0, PrayCnt)) + "[-]");
  mLabels["RedeemCost"]->SetText(RedeemCost());
  // Half alpha is a hint and doesn't block the tap: the click handlers test the same conditions
  // again and answer with a notice.
  mSprites["Pray"]->SetAlpha(PrayCnt < 1 ? 0.5f : 1);
  mSprites["Redeem"]->SetAlpha(IsMonsterSlotFull() ? 0.5f : 1);
  // Null without a map or without an entry for this degree; the text is then empty and the
  // multiple falls back to 1, which isn't shown. A multiple of 3 shows as "x3" beside the plain
  // counts.
  auto reward = mLastWLMap ? mLastWLMap->PrayRewardInfo.Find(PrayDegree) : nullptr;
  mLabels["Reward"]->SetText(reward ? Rewards(**reward) : "");
  const int multiple = reward ? (*reward)->Multiple : 1;
  mLabels["Multiple"]->SetText(multiple > 1 ? "x" + ToText(multiple) : "");
  ShowSlots();
}
void Panel_WonderLandPray::ShowSlots() {
  // A count of 0 without a map also keeps the callback below, which reads mLastWLMap, from
  // running.
  const int count = mLastWLMap ? mLastWLMap->DungeonList.Count() : 0;
  FillList<ListItem_ItemCell>(Child("Slots"), count, [&](auto& row, int i) {
    // A stage beyond the end of PrayMonsterSlot counts as missed: with five stages and three
    // entries, the last two are locked. Before the prayer the cells are blank, neither locked nor
    // chosen, whatever the slots hold.
    const bool missed = i >= PrayMonsterSlot.Count() || PrayMonsterSlot[i];
    Row boss = TotalWLInfo.At(mLastWLMap->DungeonList[i])->Boss();
    row.cell->Show(AlreadyPrayed ? LookOf(boss, ListItem_DungeonItem::MONSTER) : ItemLook());
    row.cell->SetLocked(AlreadyPrayed && missed);
    row.cell->SetChosen(AlreadyPrayed && !missed);
  });
}

void Panel_WonderLandPray::OnClickPray() {
  if (PrayCnt > 0) NET::GAME_REQ::Request_WonderLandPray();
  else UI::FloatingBox("Not enough Pray Cnt");
}
// A redemption needs a missed monster and, like a prayer, at least one prayer left. The full slot
// is tested first, so its notice wins when both conditions fail.
void Panel_WonderLandPray::OnClickRedeem() {
  if (IsMonsterSlotFull()) return UI::FloatingBox("Slot is full");
  if (PrayCnt < 1) return UI::FloatingBox("Not enough pray cnt");
  NET::GAME_REQ::Request_WonderLandPrayRedeem();
}
void Panel_WonderLandPray::OnClickClaim() { NET::GAME_REQ::Request_WonderLandPrayObtain(); }
void Panel_WonderLandPray::OnClickInstruction() { UI::SetVisiblePanel<Panel_WonderLandPrayDescription>(true); }
void Panel_WonderLandPray::OnClickAddPrayCnt() { UI::SetVisiblePanel<Panel_WonderLandPrayPath>(true); }
void Panel_WonderLandPray::OnClickClose() { SetVisible(false); }
// The map screen behind is refreshed if it exists; it isn't created for this.
void Panel_WonderLandPray::AfterClose() {
  if (auto map = UI::GetPanelExist<Panel_WonderLandMap>()) map->Invalidate();
}

// --- the rules

constexpr int kBestPrayDegree = 4;

// Counts come out already multiplied: 10 of an item with a multiple of 3 gives 30. The text on the
// prayer panel differs, as it shows the plain count and the multiple apart. A null map or an
// unknown degree gives an empty list.
static std::vector<UI::Reward> PrayRewardsOf(Ptr<const WonderLandMap> map, int degree) {
  std::vector<UI::Reward> rewards;
  if (auto reward = map ? map->PrayRewardInfo.Find(degree) : nullptr)
    for (auto& [type, one] : (*reward)->RewardList)
      rewards.push_back({ToInt(one->ID), ToInt(one->Num) * (*reward)->Multiple});
  return rewards;
}

void ListItem_WonderLandPrayReward::Init(Ptr<const WonderLandMap> map, int degree) {
  // The degree must lie between 1 and kBestPrayDegree. Raising that constant without adding a name
  // here would leave a null pointer in the table.
  constexpr const char* Names[kBestPrayDegree] = {"FirDegree", "SecDegree", "ThirdDegree", "ForthDegree"};
  Child<Label>("Label_Title")->SetText(TEXT::LABEL(Names[degree - 1]));
  Child<StarRow>("Stars")->Show(degree);
  FillRewards(Child("Rewards"), PrayRewardsOf(map, degree), {.centred = true});
}

// Unlike the card above, this one needs a real map, because it reads the title and the picture
// directly.
void ListItem_WonderLandPrayRewardPreview::Init(Ptr<const WonderLandMap> map) {
  Child<Label>("Label_Title")->SetText(map->Title);
  Child<Sprite>("Island")->SetSpriteName("island_" + map->BG);
  Child("Here")->SetActive(map->ID == GetPrayMapID());
  FillRewards(Child("Rewards"), PrayRewardsOf(map, kBestPrayDegree));
}

void Panel_WonderLandPrayDescription::OnAwake() { UI::AddPanel(this); }
void Panel_WonderLandPrayDescription::OnOpen() {
  constexpr int Previews = 3;
  for (std::string number : {"1", "2"}) {
    // The text is "title|content". Without a bar the whole text becomes the content and the title
    // stays empty.
    const auto texts = Split(TEXT::LABEL("PrayRuleDes" + number), "|");
    Child<Label>("Label_Title" + number)->SetText(texts.size() > 1 ? texts.front() : "");
    Child<Label>("Label_Content" + number)->SetText(texts.empty() ? "" : texts.back());
  }
  const ListOptions rows{.folder = "UI/ListItem/WonderLand/"};
  FillList<ListItem_WonderLandPrayReward>(
      Child("Degrees"), kBestPrayDegree, [](auto& card, int i) { card.Init(PrayMap().Get(), i + 1); }, rows);
  // The best degree here, and on the maps around.
  const int first = std::clamp(GetPrayMapID() - 2, 0, std::max(0, WLMap.Count() - Previews));
  // The window of three maps is centred on the prayer map and pushed back inside the list. With
  // ten maps, prayer map 5 gives first = 3 and shows maps 4 to 6; map 10 gives 7 and shows maps 8
  // to 10. With fewer than three maps it starts at 0 and shows them all.
  FillList<ListItem_WonderLandPrayRewardPreview>(
      Child("Preview"), std::min(Previews, WLMap.Count()),
      [&](auto& card, int i) { card.Init(WLMap[first + i].Get()); }, rows);
}

void Panel_WonderLandPrayPath::OnAwake() { UI::AddPanel(this); }
void Panel_WonderLandPrayPath::OnOpen() {
  // Before any map is done, the hint of the first map is shown.
  const int map = std::max(1, GetPrayMapID());
  std::string path = DataListManager::inst.GetData("WonderLandMap", map).GetString("GetPath");
  // The title runs up to the first bar and is then cut off together with it: "Map 2|Clear stage 5"
  // gives "Map 2" and "Clear stage 5".
  std::string title = path.substr(0, path.find('|'));
  Child<Label>("Label_Title")->SetText(title);
  Child<Label>("Label_Content")->SetText(Replace(path, title + "|", ""));
}
