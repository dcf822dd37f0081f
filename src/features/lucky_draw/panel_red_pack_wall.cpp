/*
 * Shows a wall of red packets that are opened for diamonds or for free, with the counts, the next
 * price and a reset. RedPackManager keeps the numbers, and Refresh copies them to the labels and
 * cells. A tap on a cell runs through Clicked, a question, MsgBoxCallback and RedPack::Open to
 * OnOpen, which plays the effect and names the prize. The reset goes from OnResetClick over its
 * own question to ResetRequest.
 */
#include "features/lucky_draw/panel_red_pack_wall.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/lucky_draw/lasting.h"
#include "features/lucky_draw/red_pack_manager.h"
#include "player/currencies.h"
#include "ui/icons.h"
#include "ui/list.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/purchase.h"
#include "ui/rewards.h"
#include "ui/small_panels.h"
#include "ui/ui.h"

COMPONENT(Panel_RedPackWall)
COMPONENT(ListItem_RedPack)

namespace {

using Packets = RedPackManager;
// Sizes the table of effects and caps the pictures, so a higher star needs an entry in CreateEff
// and a picture redpack_N.
constexpr int BestStar = 5;

bool HasDiamondsOrAsks(int price) {
  if (PLAYER::HeldCoin(CurrenciesType::Diamond) >= price) return true;
  UI::AskToPay(TEXT::LABEL("BuyDiamond"));
  return false;
}

std::string PacketPriceLine() {
  const auto price = Packets::OpenNextPackCost();
  if (!price) return "";
  // A price of 0 reads as free just while a packet may be opened; otherwise the line tells that
  // the limit is reached.
  if (*price == 0 && !Packets::CanOpen()) return TEXT::LABEL("redPackOpenCountMax");
  return Format(TEXT::LABEL("RedPackOpenPrice"),
                *price == 0 ? TEXT::LABEL("Free") : ToText(*price) + TEXT::LABEL("Diamond"));
}

}  // namespace

void Panel_RedPackWall::OnAwake() {
  UI::AddPanel(this);
  showsMoney = true;
  Clicks({{"RPWI", &Panel_RedPackWall::OnInfoClick},
          {"Close", &Panel_RedPackWall::OnButtonClose},
          {"Reset", &Panel_RedPackWall::OnResetClick}});
  Follow(RefreshTimer::Resets, Bind(this, &Panel_RedPackWall::Refresh));
}

void Panel_RedPackWall::OnOpen() { Init(); }

void Panel_RedPackWall::Init() {
  // An event of exactly 1095 days still shows its dates, one of 1096 the text for lasting events.
  Child<Label>("Label_RPWTime")
      ->SetText(IsLastingEvent(Packets::StartTime(), Packets::EndTime())
                    ? TEXT::LABEL("LastingEvent")
                    : Format(TEXT::LABEL("RedPackTimeRange"), Packets::StartTime().ToString("yyyy-MM-dd"),
                             Packets::EndTime().ToString("yyyy-MM-dd")));
  Child<Label>("Label_RPWReward")->SetText(TEXT::LABEL("RedPackReward"));
  FillRewards(Child("Prizes"), UI::RewardsOf(Packets::RewardList()), {.shimmer = true});
  Refresh();
}

void Panel_RedPackWall::Refresh() {
  Child<Label>("Label_RPWPrice")->SetText(PacketPriceLine());
  Child<Label>("Label_RPWHistory")
      ->SetText(Format(TEXT::LABEL("RedPackNumHistory"), Packets::openCntHistory, Packets::OpenCntHistoryTotal));
  Child<Label>("Label_RPWToday")
      ->SetText(Format(TEXT::LABEL("RedPackNumToday"), Packets::openCntToday, Packets::CanOpenCnt()));
  // Packets are numbered from 1 and cells from 0, so the first cell takes Pack(1).
  FillList<ListItem_RedPack>(Child("Wall/HBGrid"), Packets::OpenCntHistoryTotal,
                             [](auto& cell, int i) { cell.Init(Packets::Pack(i + 1)); });
  UpdateReset();
}

void Panel_RedPackWall::UpdateReset() {
  Child("Sprite_Reset")->SetActive(Packets::ResetOpenCondi());
  Child("Label_Hint")->SetActive(!Packets::ResetOpenCondi());
}

void Panel_RedPackWall::OnInfoClick() {
  UI::GetPanel<Panel_Instruction>()->Init(TEXT::LABEL("RedPackDetailTitle"), TEXT::LABEL("RedPackDetail"));
  UI::SetVisiblePanel<Panel_Instruction>(true);
}

void Panel_RedPackWall::OnResetClick() {
  if (Packets::CanOpen()) return UI::FloatingMessage("RedPackResetComplete");
  UI::MessageBox_YesNo(Format(TEXT::MESSAGE("RedPackResetConfirm"), Packets::ResetCost()),
                       Bind(this, &Panel_RedPackWall::MsgBoxCallback));
}

void Panel_RedPackWall::MsgBoxCallback(bool isYes) {
  if (isYes && HasDiamondsOrAsks(Packets::ResetCost())) Packets::ResetRequest();
}

// --- a packet

void ListItem_RedPack::Init(RedPack& pack) {
  // Keeps a pointer, so a later Refresh reads the packet's present state; the packet has to
  // outlive its use by the cell.
  myPack = &pack;
  Refresh();
}

void ListItem_RedPack::Refresh() {
  const RedPack& pack = *myPack;
  auto picture = Child<Sprite>("Sprite_RedPack");
  // A star outside 1 to 5 takes the nearest picture: 7 shows redpack_5, 0 shows redpack_1. The
  // picture is switched on below because CreateEff hides it.
  picture->SetSpriteName(pack.isOpen ? "redpack_" + ToText(std::clamp(pack.star, 1, BestStar)) : "redpack");
  picture->object->SetActive(true);
}

void ListItem_RedPack::Clicked() {
  const auto price = Packets::OpenNextPackCost();
  if (myPack->isOpen || !price) return;
  if (!Packets::CanOpen()) {
    UI::MessageBox_YesNo("RedPackPayConfirm", "CheckAuthority", "MESSAGE_NO", UI::PayBoxCallBack);
    return;
  }
  // For a free packet the currency's name is cut out of the question, so that the word for free
  // doesn't stand before a unit.
  const std::string question = TEXT::MESSAGE("RedPackOpenConfirm");
  UI::MessageBox_YesNo(
      *price == 0 ? Format(Replace(question, TEXT::LABEL("Coin4"), ""), TEXT::LABEL("Free")) : Format(question, *price),
      Bind(this, &ListItem_RedPack::MsgBoxCallback));
}

void ListItem_RedPack::MsgBoxCallback(bool isYes) {
  // Read anew, since the price may have changed while the question was up.
  const auto price = Packets::OpenNextPackCost();
  if (isYes && price && HasDiamondsOrAsks(*price)) myPack->Open(Bind(this, &ListItem_RedPack::OnOpen));
}

// A player who has left the wall still gets the message about the prize.
void ListItem_RedPack::OnOpen() {
  if (IsActive()) CreateEff();
  After(0.5, Bind(this, &ListItem_RedPack::Refresh));
  // The prize's row is looked up now and captured, so the message two seconds later names this
  // prize even if the cell has been given another packet.
  After(2, Bind(this, [prize = DataListManager::inst.GetData("RedPacket", myPack->star)] {
          if (prize) UI::FloatingBox(Format(TEXT::MESSAGE("RedPackOpenSuccess"), prize.GetString("ItemName")));
        }));
}

void ListItem_RedPack::CreateEff() {
  constexpr const char* effects[BestStar] = {"Eff_UI_hongbao_1", "Eff_UI_hongbao_1", "Eff_UI_hongbao_1",
                                             "Eff_UI_hongbao_2", "Eff_UI_hongbao_3"};
  // Keeps the index below inside the table, and leaves the picture visible where there is no
  // effect to cover it. Star 4 takes index 3, Eff_UI_hongbao_2.
  if (myPack->star < 1 || myPack->star > BestStar) return;
  UI::AddEffect(object, effects[myPack->star - 1], "UI_Overstory");
  Child("Sprite_RedPack")->SetActive(false);
}
