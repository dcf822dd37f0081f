/*
 * Shows the sockets of a piece beside the jewels of the bag that fit it, and lets taps on the rows
 * fill, empty or buy sockets. SocketsOf turns the piece into lines, and UpdateJewelList fills both
 * lists from scratch. Filling a socket links the parts: the tapped jewel row leaves a line number
 * in JewelScrollIndex, UpdateJewelList uses it to mark the filled line, and DoSV2Pos scrolls there
 * and clears it. UpdateJewelList must therefore run before the number is cleared.
 */
#include "features/equipment/inlay_page.h"

#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/widgets/grid.h"
#include "features/equipment/equip_icon.h"
#include "features/equipment/jewels.h"
#include "features/equipment/panel_equip_operation.h"
#include "features/equipment/strength_pages.h"
#include "features/recharge/vip_manager.h"
#include "net/messages/equipment.h"
#include "player/currencies.h"
#include "scene/sound.h"
#include "ui/list.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/wait.h"

COMPONENT(InlayPage)
COMPONENT(ListItem_EquipJewel)
COMPONENT(ListItem_JewelDetail)
static const GuideKeys kKeyOfJewel(ListItem_JewelDetail::GuideDoneList, "equipinlay_click");

using Share::CardInfo;

namespace {
// Sockets count from 0 but the rows of the table from 1, so socket 2 reads row 3.
Row VipSocket(int index) { return DataListManager::inst.GetData("PunchExchangeRate", index + 1); }

// Null clears the row.
void ShowJewel(const Object& row, const Shared<CardInfo>& jewel) {
  auto icon = row.Find("Sprite_Icon")->Get<Sprite>(), frame = row.Find("Sprite_IconBg")->Get<Sprite>();
  auto name = row.Find("Label_Name")->Get<Label>(), gives = row.Find("Label_Prop")->Get<Label>();
  for (Ptr<Widget> part : std::initializer_list<Ptr<Widget>>{icon, frame, name, gives}) part->SetEnabled(bool(jewel));
  // The old sprites and texts stay in the disabled widgets; they are replaced when the row gets a
  // jewel again.
  if (!jewel) return;
  EquipLook::ShowFramed(icon, frame, *jewel);
  name->SetText(jewel->Name());
  gives->SetText(jewel->JewelPropAddition());
  for (auto& label : {name, gives}) label->SetColour(COLOR_CARD::GetJewelGradeColor(jewel->Quality()));
}
}  // namespace

List<SocketLine> SocketsOf(const CardInfo& piece, int vipLevel) {
  using enum SocketLine::Kind;
  List<SocketLine> lines;
  // Ordinary sockets must stay first and without gaps, because JewelScrollIndex is worked out from
  // that order. Tips and offers come after all sockets, so they shift no socket's line.
  for (int i = 0; i < piece.jewelList.Count(); ++i) lines.push_back({Socket, piece.jewelList[i], i, false, ""});
  // At VIP level 0 the VIP sockets are left out, even if the piece has some.
  for (int i = 0; vipLevel > 0 && i < piece.jewelVIPList.Count(); ++i)
    lines.push_back({Socket, piece.jewelVIPList[i], i, true, ""});
  if (std::string quality = piece.NextQuality(); !quality.empty())
    lines.push_back({Tip, nullptr, -1, false, Format(TEXT::MESSAGE("JewelQualityUnLock"), quality)});

  if (vipLevel < 1 || piece.NextVIP().empty()) return lines;
  // The number of VIP sockets present is also the index of the next one. With 2 present, socket 2
  // is for sale once the player's level reaches its "VipLevel"; below that, or without a row for
  // it, the tip from NextVIP takes its place.
  const int next = piece.jewelVIPList.Count();
  if (Row socket = VipSocket(next); socket && vipLevel >= socket.GetInt("VipLevel"))
    lines.push_back({ForSale, nullptr, next, true, ""});
  else lines.push_back({Tip, nullptr, -1, true, piece.NextVIP()});
  return lines;
}

void InlayPage::Created() { Clicks({{"Info", &InlayPage::OnClickInfo}}); }
void InlayPage::OnClickInfo() { ShowEquipHelp("InlayInstruction"); }

void InlayPage::UpdateJewelList(const Shared<CardInfo>& piece) {
  auto sockets = SocketsOf(*piece, VIPManager::VIPLevel);
  // An idle JewelScrollIndex is -1, which equals no line, so no row plays the effect.
  FillList<ListItem_EquipJewel>(Child("SV1/Grid"), sockets.Count(),
                                [&](auto& row, int i) { row.Init(piece, sockets[i], i == JewelScrollIndex); });
  auto jewels = PLAYER::GetJewelListByEquip(*piece);
  FillList<ListItem_JewelDetail>(Child("SV2/Grid"), jewels.Count(),
                                 [&](auto& row, int i) { row.Init(piece, jewels[i]); });
  Child("Label_Tip")->SetActive(jewels.empty());
  for (auto* list : {"SV1", "SV2"}) Child<ScrollView>(list)->Reset();
}
void InlayPage::DoSV2Pos() {
  if (JewelScrollIndex != -1) Start(ScrollToNewJewel());
}
Routine InlayPage::ScrollToNewJewel() {
  co_await EndOfFrame();  // the jewel may leave the bag in one message and reach its socket in the next
  constexpr int kLastInSight = 4;
  int hidden = std::exchange(JewelScrollIndex, -1) - kLastInSight;
  if (hidden < 1) co_return;
  Child<ScrollView>("SV1")->MoveBy({0, static_cast<float>(hidden) * Child<Grid>("SV1/Grid")->cellHeight});
  Child<ScrollView>("SV1")->Scroll(0.01f);
}

// --- a socket

void ListItem_EquipJewel::Init(Shared<CardInfo> piece, const SocketLine& line, bool justFilled) {
  using enum SocketLine::Kind;
  mEquip = std::move(piece);
  m_line = line;
  ShowJewel(*object, line.jewel);
  // The line may be redrawn while its socket is still empty; the effect needs the jewel to be
  // there.
  if (line.jewel && justFilled) EquipLook::PlayEffect("equip_xiangqian_Bomb", Child("Sprite_Icon"), 1.5);
  Child("Sprite_Lock")->SetActive(line.kind != Socket);
  Child("Label_Empty")->SetActive(line.kind == Socket && !line.jewel);
  Child("Sprite_Diamond")->SetActive(line.kind == ForSale);
  if (line.kind == ForSale) SetBuyHoleTipText();
  else SetTipText(line.tip);
}
void ListItem_EquipJewel::SetTipText(std::string_view text) { Child<Label>("Label_Text")->SetText(text); }
// The diamond stands in a gap of the text.
void ListItem_EquipJewel::SetBuyHoleTipText() {
  auto text = Child<Label>("Label_Text");
  constexpr std::string_view kHalfGap = "    ";
  List<std::string> around(Split(TEXT::MESSAGE("VIPHolePrice"), "_"));
  // Guarantees two parts, so that around[1] exists even if the text has no "_".
  around.resize(2);
  // The text is set in two goes. The first ends in the middle of the gap, so its width tells where
  // the diamond belongs: a label at x 20 with a width of 90 puts it at 110. The rest is added only
  // after measuring.
  text->SetText(Format("{0}{1}{2}", around[0], VipSocket(m_line.index).GetInt("VolumeCost"), kHalfGap));
  Child("Sprite_Diamond")
      ->SetLocalPosition({text->object->LocalPosition().x + static_cast<float>(text->Width()), 0, 0});
  text->SetText(Format("{0}{1}{2}", text->Text(), kHalfGap, around[1]));
}
void ListItem_EquipJewel::Clicked() {
  // A line for sale has no jewel either, so it must be handled before the null check, which ends
  // taps on tips and empty sockets.
  if (m_line.kind == SocketLine::Kind::ForSale) return OfferSocket();
  if (!m_line.jewel) return;
  SOUND::PlaySound("Sound/system/pickup");
  object->GetAbove<Panel_EquipOperation>()->KeepPiece();
  mEquip->Disassembly(m_line.isVIPHole, m_line.index, nullptr);
}
void ListItem_EquipJewel::OfferSocket() {
  const int price = VipSocket(m_line.index).GetInt("VolumeCost");
  // The coins are checked before the question, so a player with too few sees only the notice.
  if (PLAYER::HeldCoin(CurrenciesType::Diamond) < price) return UI::FloatingBox(TEXT::LABEL("DiamondNotEnough"));
  auto buy = [piece = mEquip, index = m_line.index](bool isYes) {  // the row may show another line by then
    if (!isYes) return;
    piece->Punch(index, [](const PKS_ZC_EQUIP_PUNCH& m) {
      if (m.Result == PKS_ZC_EQUIP_PUNCH::RESULT::SUCCESS) UI::FloatingMessage("JewelPunSuccess");
    });
  };
  UI::MessageBoxInfo1(Format(TEXT::MESSAGE("BuyVIPHole"), price, mEquip->Name()), "MESSAGE_YES", "MESSAGE_NO", false,
                      "UI", Bind(this, buy));
}

// --- a jewel of the bag

void ListItem_JewelDetail::Init(Shared<CardInfo> piece, Shared<CardInfo> jewel) {
  mEquip = std::move(piece);
  mJewel = std::move(jewel);
  ShowJewel(*object, mJewel);
  Child<Label>("Label_Count")->SetText(ToText(mJewel->pileNum));
}
void ListItem_JewelDetail::Clicked() {
  // The index counts within its own kind of socket. A negative one means there is none to fill,
  // and the tap ends before the guide, the sound and the wait.
  auto [index, isVIPHole] = mEquip->GetEmptyHole();
  if (index < 0) return;
  GuideDoneList.Done();
  SOUND::PlaySound("Sound/system/forge_loop");
  UI::Wait();  // the next one goes into the next socket
  mEquip->Assembly(*mJewel, isVIPHole, index, nullptr);
  object->GetAbove<Panel_EquipOperation>()->WorksOnPiece();
  object->GetAbove<InlayPage>()->JewelScrollIndex = index + (isVIPHole ? mEquip->jewelList.Count() : 0);
}
