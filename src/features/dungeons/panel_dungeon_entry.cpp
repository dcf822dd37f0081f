/*
 * Shows one dungeon before it is entered, and handles sweeping, entering and the purchase of
 * tickets and entries. Open sets ID; OnInvalidate turns it into mInfo and mTicketCnt, on which the
 * drawing and the clicks rely. Sweeping and entering check their conditions here and then send a
 * request. Both are held up by HasRoomOrAsks when the bag is short of room, and then go on from
 * the answer to a message box instead of from the click.
 */
#include "features/dungeons/panel_dungeon_entry.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/draw/texture.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/sprite.h"
#include "features/dungeons/dungeon_store.h"
#include "features/dungeons/list_item_dungeon_item.h"
#include "features/dungeons/panel_benefit_dungeon.h"
#include "features/dungeons/panel_dungeon_item_info.h"
#include "features/dungeons/panel_dungeon_stage.h"
#include "features/dungeons/unlocking.h"
#include "features/quests/guide_manager.h"
#include "features/teams/team_manager.h"
#include "features/welfare/activity_manager.h"
#include "hud/auto_hunt.h"
#include "hud/panel_player_info_simple.h"
#include "net/questions.h"
#include "net/requests/dungeons.h"
#include "net/requests/quests.h"
#include "player/actor_info.h"
#include "player/bag.h"
#include "player/card_info.h"
#include "player/currencies.h"
#include "player/function_router.h"
#include "player/inventory.h"
#include "player/player.h"
#include "player/reward_info.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/list.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/purchase.h"
#include "ui/small_parts.h"
#include "ui/stamina_offer.h"
#include "ui/ui.h"

COMPONENT(Panel_DungeonEntry)

using RefreshTimer::RefreshType;

static constexpr ListOptions Cells{.folder = "UI/ListItem/Dungeon/"};

Ptr<Panel_DungeonEntry> Panel_DungeonEntry::Open(int dungeonID) {
  auto entry = UI::GetPanel<Panel_DungeonEntry>();
  // ID must be set before Invalidate, because OnInvalidate looks the dungeon up by it.
  entry->ID = dungeonID;
  entry->Invalidate();
  entry->SetVisible(true);
  return entry;
}
void Panel_DungeonEntry::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  Clicks({{"Close", &Panel_DungeonEntry::OnCloseClick},
          {"Mask", &Panel_DungeonEntry::OnCloseClick},
          {"WipeOne", &Panel_DungeonEntry::OnWipeOne},
          {"WipeThree", &Panel_DungeonEntry::OnWipeMany},
          {"Entry", &Panel_DungeonEntry::OnEntryClick},
          {"Rest", &Panel_DungeonEntry::OnRestClick},
          {"Rule", &Panel_DungeonEntry::OnInstructionClick},
          {"Tickets", &Panel_DungeonEntry::OnTicketsClick}});
  Follow(RefreshTimer::Resets);
}
void Panel_DungeonEntry::OnOpen() {
  SOUND::PlaySound("Sound/system/skill_window_close");
  // The panel is reused for other dungeons, so the lists are reset and don't keep the position of
  // the last one.
  for (auto& list : object->AllBelow<ScrollView>()) list->Reset();
  Invalidate();  // there may be tickets now
}

// --- what it shows

static bool IsBenefit(int type) { return type >= DEF_DUNGEON::Coin && type <= DEF_DUNGEON::Treasure; }

// The landscape that the screen before this one showed.
static Shared<Texture> LandOf(const DungeonInfo& stage) {
  // A benefit dungeon takes the picture of its kind, others the TitleBG of their area; "mine"
  // remains when the area has no row.
  std::string land = "mine";
  if (IsBenefit(stage.DungeonType)) land = Panel_BenefitDungeonItem::LandOf(stage.DungeonType);
  else if (Row area = DataListManager::inst.GetData("DungeonMap", stage.MapID)) land = area.Get("TitleBG");
  return Resource::Load<Texture>("UI/Texture/Land/" + land);
}

// How many sweeps the second button stands for. Outside normal dungeons it is all entries left, so
// 2 of 3 gives 2. With none left it is the maximum, 3, which only serves the label, since Wipe
// then refuses.
int Panel_DungeonEntry::WipeManyTimes() const {
  if (mInfo->DungeonType == DEF_DUNGEON::Normal) return 10;
  return mInfo->RestEnterCnt > 0 ? mInfo->RestEnterCnt : mInfo->MaxEnterCnt;
}

void Panel_DungeonEntry::OnInvalidate() {
  // Fetched anew at each redraw. The Show methods below and the click handlers read mInfo, so this
  // has to come first.
  mInfo = PLAYER::GetDungeonInfo(ID);
  if (!PLAYER::IsInDungeon) PLAYER::CurDungeonInfo = mInfo;  // a run keeps its own until the player is out
  const int ticket = DataListManager::inst.GetData("DungeonConfig", 1).GetInt("RaidLottery");
  // Starts from zero at each redraw and adds up the piles of both bags: piles of 5 and 3 make 8
  // tickets.
  mTicketCnt = 0;
  for (auto* bag : {&PLAYER::inven, &PLAYER::invenInvisible})
    for (auto& [uid, card] : *bag)
      if (card->type_id == ticket) mTicketCnt += card->pileNum;

  Child<Picture>("Land")->SetTexture(LandOf(*mInfo));
  UI::UpdateItemIconSprite(mSprites["Icon"], mInfo->Altas(), mInfo->Icon());
  mLabels["Title"]->SetText(mInfo->Name);
  mLabels["Description"]->SetText(mInfo->Instruction);
  mLabels["PowerCost"]->SetText(TEXT::LABEL("PowerCost"));
  mLabels["PoweCostVal"]->SetText(ToText(mInfo->PowerCost));
  mLabels["Monster"]->SetText(TEXT::LABEL("MonsterList"));
  mLabels["Reward"]->SetText(TEXT::LABEL("RewardList"));
  mLabels["Tickets"]->SetText(TEXT::LABEL("RAIDTickets"));
  mLabels["TicketsCnt"]->SetText("x" + ToText(mTicketCnt));
  mLabels["Tips"]->SetText(TEXT::LABEL("RAIDCondition"));
  mLabels["WipeThree"]->SetText(Format(TEXT::LABEL("RAIDS_Arg"), WipeManyTimes()));

  const bool benefit = IsBenefit(mInfo->DungeonType);
  // Benefit dungeons show full stars whatever StarNum says; they also have sweeping switched off
  // and get the button for the rules instead.
  Child<StarRow>("Star")->Show(benefit ? DEF_DUNGEON::StarNum : mInfo->StarNum);
  Child("WipeOut")->SetActive(!benefit);
  mSprites["Rule"]->object->SetActive(benefit);
  ShowEntries();
  ShowMonsters();
  ShowRewards();
}

// Only elite dungeons show the entries that are left, and sell further ones.
void Panel_DungeonEntry::ShowEntries() {
  // Comes before the counts of entries are read for the label and the button.
  RefreshTimer::RefreshRestTime(RefreshType::REFRESH_ELITERESET);
  const bool elite = mInfo->DungeonType == DEF_DUNGEON::Elite;
  auto& entries = mLabels["RestTimeVal"];
  entries->object->SetActive(elite);
  entries->SetText(Format("{0} : {1}/{2}", TEXT::LABEL("RestTime"), mInfo->RestEnterCnt, mInfo->MaxEnterCnt));
  entries->SetColour(mInfo->RestEnterCnt > 0 ? Color{0.756f, 0.709f, 0.65f, 1} : COLOR::LightRedColor);
  // The button for further entries appears only at zero: with 1 of 3 left it stays hidden.
  mSprites["Rest"]->object->SetActive(elite && mInfo->RestEnterCnt < 1);
  mLabels["Rest"]->SetText(TEXT::LABEL("REST"));
}

void Panel_DungeonEntry::ShowMonsters() {
  auto& monsters = mInfo->MonsterList;
  FillList<ListItem_DungeonItem>(
      Child("Monster/MonsterRoot/MonsterGridRoot"), monsters.Count(),
      [&](auto& cell, int i) {
        Row row = DataListManager::inst.GetData("Monster", monsters[i].ID);
        // The boss mark, type and row are all set before OnAvalidate, which draws from them; cells
        // can be reused, so each one is set every time.
        cell.isBoss = row.GetInt("IsBoss") == 1;
        cell.SetType(ListItem_DungeonItem::MONSTER);
        cell.SetData(row);
        cell.OnAvalidate(false);
      },
      Cells);
}
void Panel_DungeonEntry::ShowRewards() {
  using Type = PLAYER::RewardInfo::RewardType;
  List<Shared<PLAYER::RewardInfo>> things;
  // Only items and pets get a cell. Currencies are left out, and if nothing else remains,
  // coinsOnly is shown in place of the cells.
  for (auto& id : mInfo->Reward)
    if (auto reward = PLAYER::ParseReward(id, 0); reward && (reward->Type == Type::ITEM || reward->Type == Type::PET)) {
      reward->Num.clear();  // how many isn't known yet
      things.push_back(reward);
    }
  FillList<ListItem_DungeonItem>(
      Child("Reward/RewardRoot/RewardGridRoot"), things.Count(), [&](auto& cell, int i) { cell.Show(*things[i]); },
      Cells);
  Child("Reward/coinsOnly")->SetActive(things.empty());
}

// --- sweeping

int Panel_DungeonEntry::BuysLeft(std::string_view vipColumn, int bought) const {
  return Actor_Info::VIPData().GetInt(vipColumn) - bought;
}

void Panel_DungeonEntry::OnWipeOne() { Wipe(1); }
void Panel_DungeonEntry::OnWipeMany() { Wipe(WipeManyTimes()); }

// Stars, entries, tickets, stamina and room in the bag are checked in this order, and the first
// that fails shows its own message or offer and sends nothing. Ten sweeps at a PowerCost of 6 need
// 10 tickets and 60 stamina. The tickets are those counted at the last redraw.
void Panel_DungeonEntry::Wipe(int times) {
  if (mInfo->StarNum < DEF_DUNGEON::StarNum) return UI::FloatingMessage("NotWipeOut");
  if (mInfo->RestEnterCnt <= 0) return UI::FloatingMessage("NOTENOUGH_DUNGEONENTEREDTIME");
  if (mTicketCnt < times) return OfferTickets();
  if (!PLAYER::CheckStamina(times * mInfo->PowerCost)) return void(UI::OfferStamina());
  auto send = [this, times] {
    // This object lives until the lambda ends, so it spans the request below, also when the lambda
    // runs later from the message box.
    const NET::AskingAbout dungeon(ID);
    NET::GAME_REQ::Request_DungeonRaids(ID, times);
    SOUND::PlaySound("Sound/system/button_click_big_2");
  };
  // On false the message box holds a copy of send and may run it later; sending here as well would
  // sweep twice.
  if (!HasRoomOrAsks("wipeConfirm", Bind(this, send))) return;
  send();
  CheckRaidsGuideDone();
}
Routine Panel_DungeonEntry::CheckRaidsGuide() {
  co_await Seconds(0.1);
  // Rings that exist already end the call, so repeated calls don't stack them.
  if (GuideManager::RaidsOver || !mRadisEff.empty()) co_return;
  const int many = mInfo->DungeonType == DEF_DUNGEON::Normal ? 10 : 3;
  // Each button gets a ring only if the tickets suffice for it: in a normal dungeon, 4 tickets
  // mark WipeOne alone and 10 mark both. With no ring the list stays empty, and a later call tries
  // again.
  for (auto [button, tickets] : {std::pair{"WipeOne", 1}, {"WipeThree", many}})
    if (mTicketCnt >= tickets)
      mRadisEff.push_back(OBJ::CreateObject("Effect/Guide/UI_effect_Circle", mSprites[button]->object, true));
  mLabels["WipeTip"]->object->SetActive(!mRadisEff.empty());
}
void Panel_DungeonEntry::CheckRaidsGuideDone() {
  // The exchange sets the flag and returns its old value in one step, so the part below runs only
  // for the first sweep after the flag was unset.
  if (std::exchange(GuideManager::RaidsOver, true)) return;
  // The list is emptied as it is read, so mRadisEff keeps no reference to a destroyed ring.
  for (auto& ring : std::exchange(mRadisEff, {})) engine::Destroy(ring.Get());
  mLabels["WipeTip"]->object->SetActive(false);
  NET::GAME_REQ::Request_SaveGuideStatus(GuideManager::CurGuideID, GuideManager::IsOver);
}
void Panel_DungeonEntry::OfferTickets() {
  if (BuysLeft("WipeoutObtainFreq", PLAYER::HeldCoin(CurrenciesType::WipeoutObtainFreq)) < 1)
    return UI::AskToPay(TEXT::MESSAGE("WLNOTENOUGHTICKET"), {});
  const auto offer = ActivityManager::OpenWipeoutObtain();
  // This screen steps aside for the offer, and the returned way back is hung on the offer's
  // closing.
  const auto wayBack = StepAside();
  if (offer) offer->OnCloseEvent = wayBack;
}
// True means that the caller may go on at once. False means that the box has taken over and runs
// goOn itself if the player chooses so; the caller must then stop.
bool Panel_DungeonEntry::HasRoomOrAsks(std::string_view goOnKey, Callback<void()> goOn) {
  if (PLAYER::CheckPackageVolume(mInfo->Reward.Count())) return true;
  auto answer = [this, goOn](bool tidyUp) {
    // Yes is the button that tidies up, so it is the no, labelled by goOnKey, that carries on with
    // the action.
    if (!tidyUp) return goOn();
    PLAYER::ShowPackage();
    SetVisible(false);
  };
  UI::MessageBox_YesNo("PackFullDungeon", "ClearPack", goOnKey, Bind(this, answer));
  return false;
}

// --- entering

void Panel_DungeonEntry::OnEntryClick() {
  if (TeamManager::InTeam()) {
    // A yes only leaves the team; the dungeon isn't entered by it, and the player has to click
    // again.
    UI::MessageBox_YesNo("QuitTeamMsgBox", Bind(this, [](bool isYes) {
                           if (isYes) TeamManager::QuitTeam();
                         }));
    return;
  }
  // Enter is reached either from here or from the box, never from both for one click.
  if (HasRoomOrAsks("EnterDungeon", Bind(this, &Panel_DungeonEntry::Enter))) Enter();
}
void Panel_DungeonEntry::Enter() {
  // Checked here and not at the click, so that it also holds when the box was answered later.
  if (mInfo->RestEnterCnt <= 0) return UI::FloatingMessage("NOTENOUGH_DUNGEONENTEREDTIME");
  // Automatic hunting is stopped before the request to enter goes out.
  if (PLAYER::auto_hunt) UI::MadeHud()->SetAutoHuntWork(false);
  NET::GAME_REQ::Request_EnterDungeon(ID, PLAYER::current_character_uid, PKS_CZ_ENTER_DUNGEON::DungeonIdType::Dungeon);
  SOUND::PlaySound("Sound/system/Turn");
  // The panel closes without waiting for a reply to the request.
  OnCloseClick();
}

// The price of entries rises with each purchase; beyond the table, its last price stays.
static int ResetPrice(int bought) {
  Row config = DataListManager::inst.GetData("DungeonConfig", 1);
  // The columns count purchases from 1: with 2 made, EliteFreqFee3 holds the next price. Of a cell
  // such as "7:50" the second number, 50, is the price.
  std::string_view cell = config.Get("EliteFreqFee" + ToText(bought + 1));
  if (cell.empty()) cell = config.Get("EliteFreqFee" + ToText(bought));
  auto price = SplitInts(cell, ":");
  return price.size() > 1 ? price[1] : 0;
}
void Panel_DungeonEntry::OnRestClick() {
  // Comes before BuyRestTime is read, both for the check and for the price.
  RefreshTimer::RefreshRestTime(RefreshType::REFRESH_ELITEBUY);
  if (mInfo->BuyRestTime < 1) return UI::AskToPay(TEXT::LABEL("VIPText"));
  UI::MessageBoxInfo(
      MESSAGE_BUYTYPE::DIAMOND, MESSAGE_TARGETTYPE::ENTERTIMES,
      {.costVal = ResetPrice(BuysLeft("OutstandingBuyFreq", mInfo->BuyRestTime)), .restTimeVal = mInfo->BuyRestTime},
      Bind(this, [this](bool isYes) {
        if (isYes) NET::GAME_REQ::Request_DungeonResetEnterNum(ID);
      }));
}

// --- others

void Panel_DungeonEntry::OnInstructionClick() {
  auto rules = UI::GetPanel<Panel_DungeonDetailInfo>();
  rules->Init(*mInfo);
  rules->SetVisible(true);
}
void Panel_DungeonEntry::OnTicketsClick() {
  // The same entry of the config that OnInvalidate counts by, so the details belong to the tickets
  // shown.
  const int ticket = DataListManager::inst.GetData("DungeonConfig", 1).GetInt("RaidLottery");
  auto info = UI::GetPanel<Panel_DungeonItemInfo>();
  info->Init(ItemRow(ticket), ListItem_DungeonItem::ITEM);
  info->SetVisible(true);
  info->SetPos(mSprites["Tickets"]->object->Position());
}
void Panel_DungeonEntry::OnCloseClick() { SetVisible(false); }
void Panel_DungeonEntry::AfterClose() {
  // Sweeps may have changed what the stage list shows, so it is redrawn, but only if that panel
  // exists.
  if (auto stages = UI::GetPanelExist<Panel_DungeonStage>()) stages->Invalidate();
}
