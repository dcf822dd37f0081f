/*
 * Runs the window that reinforces a worn piece: its attributes on the left, the material slots and
 * the button on the right, and three overlays for preview, material detail and result. The piece
 * isn't stored: Piece() looks it up from SelectedIndexID, so a refresh shows what is worn by then.
 * OnInvalidate hands that piece to the attribute list, the button and the slots. A click on a slot
 * comes back through ShowDetail, which keeps SlotID for later refreshes of the detail. After a
 * success InitRes fills the result from the two item ids, and OpenRes drops it in and refreshes
 * the panels that show the item.
 */
#include "features/equipment/panel_equip_reinforce_left.h"

#include "base/format.h"
#include "base/number.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/rows.h"
#include "config/text.h"
#include "config/world_types.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "features/character/panel_character_info.h"
#include "features/equipment/equip_icon.h"
#include "features/equipment/reinforce_slots.h"
#include "features/items/panel_package.h"
#include "net/requests/equipment.h"
#include "player/currencies.h"
#include "scene/sound.h"
#include "ui/list.h"
#include "ui/presentation.h"
#include "ui/ui.h"

COMPONENT(Panel_EquipReInforceLeft, OffsetX, OffsetY, OffsetXR, OffsetYR)

namespace {
using Reinforcing = Panel_EquipReInforceLeft;

// The row is empty for an item that can't be reinforced; OnInvalidate tests it for that.
Row PhaseOf(int id) { return DataListManager::inst.GetData("CardReinforce", id); }
// The overlay is put 600 above its place before it is switched on, so it isn't seen at its old
// position before the slide to the origin begins.
void DropIn(Ptr<Object> overlay) {
  overlay->SetLocalPosition({0, 600, 0});
  overlay->SetActive(true);
  Tween::Position(overlay, 0.2f, {});
}
}  // namespace

// A line of the piece's attributes.
class ListItem_ForgeProp final : public View {
 public:
  void Init(std::string_view name, std::string_view value) {
    Child<Label>("caption")->SetText(name);
    Child<Label>("value")->SetText(value);
  }
};
COMPONENT(ListItem_ForgeProp)

void Reinforcing::OnAwake() {
  UI::AddPanel(this);
  SetShowPosition({0, -15});
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  // Slots count from 1, as in the object names, so slot 1 is mSlots[0].
  for (int slot = 1; slot <= PLAYER::kReinforceSlots; ++slot)
    mSlots.push_back(Child<ListItem_EquipReInforceSlot>("Right/Slot/ListItem_EquipReInforce" + ToText(slot)));
  mDetail = Child<MaterialDetail>("Detail");
  mDetail->close = Bind(this, &Reinforcing::HideDetail);
  Clicks({{"ButtonClose", &Reinforcing::OnButtonClose},
          {"ReInforceBtnEnable", &Reinforcing::OnClickReinforce},
          {"ReInforceBtnDisable", &Reinforcing::OnClickPreview},
          {"Mask", &Reinforcing::OnClosePreview},
          {"Btn", &Reinforcing::OnClosePreview},
          {"MaskRes", &Reinforcing::OnCloseRes},
          {"BtnRes", &Reinforcing::OnCloseRes}});
}
void Reinforcing::OnOpen() {
  // With -1 InitDetail does nothing until a slot is clicked, so the detail of an earlier visit
  // can't come back.
  SlotID = -1;
  for (auto* overlay : {"Preview", "Detail", "Res"}) Child(overlay)->SetActive(false);
  Invalidate();
}
void Reinforcing::AfterClose() {
  // The sheet moves back and is refreshed before CloseEvent goes out, so listeners find it in its
  // normal place.
  if (UI::IsPanelVisible<Panel_CharacterInfo>()) {
    UI::GetPanel<Panel_CharacterInfo>()->MoveAside(false);
    UI::GetPanel<Panel_CharacterInfo>()->Invalidate();
  }
  CloseEvent();
}
void Reinforcing::SlideLeftIn(float seconds) {
  // The right half stays hidden until SlideRightIn. With the default OffsetX of 10 the left half
  // ends at x = 70.
  Child("Right")->SetActive(false);
  Child("Left")->SetLocalPosition({});
  Tween::Position(Child("Left"), seconds, {static_cast<float>(OffsetX + 60), static_cast<float>(OffsetY), 0});
}
void Reinforcing::SlideRightIn(float seconds) {
  // The right half starts where the left one stands at this moment, so it seems to come out from
  // it. Called before the left slide has ended, it would start from a point on the way.
  Child("Right")->SetLocalPosition(Child("Left")->LocalPosition());
  Child("Right")->SetActive(true);
  Tween::Position(Child("Right"), seconds, {static_cast<float>(OffsetXR + 90), static_cast<float>(OffsetYR), 0});
}

// --- the piece

Shared<Share::CardInfo> Reinforcing::Piece() const {
  // SelectedIndexID is -1 until the opener sets it, so the range is checked before the lookup.
  bool isPiece = SelectedIndexID >= 0 && SelectedIndexID < EquipSlot::PieceCount;
  return isPiece ? PLAYER::GetEquippedCard(SelectedIndexID) : nullptr;
}
void Reinforcing::OnInvalidate() {
  auto piece = Piece();
  // The slot may have been emptied while the window was open. Everything below dereferences the
  // piece, so the window hides itself and stops here.
  if (!piece) return SetVisible(false);
  EquipLook::ShowIcon(mSprites["Equip"], piece->Info);
  mLabels["Equip"]->SetText(piece->Name());
  mLabels["GradeVal"]->SetText(ToText(piece->Quality()) + TEXT::LABEL("Stage"));
  mLabels["EquipDesVal"]->SetText(piece->Describe());
  ShowAttributes(*piece);
  ShowButton(*piece);
  for (auto& slot : mSlots) slot->OnInvalidate(*piece);
  const bool hasPhases = bool(PhaseOf(piece->type_id));
  Child("Right/NoPhases")->SetActive(!hasPhases);
  if (!hasPhases) HideDetail();  // another piece was put on meanwhile
}

// Joins the piece's own values with the bonuses of the materials that are in. An own value of 120
// and a bonus of 15 give a beige 120, the plus and a green 15; a bonus alone stands without the
// plus. Attributes with neither get no line, and ids outside 1 to 20 aren't looked at.
void Reinforcing::ShowAttributes(const Share::CardInfo& piece) {
  constexpr int mMinProPos = 1, mMaxProPos = 20;
  std::map<int, int> bonuses;
  PLAYER::AddReinforceBonuses(piece, bonuses);
  List<std::pair<std::string, std::string>> lines;
  for (int id = mMinProPos; id <= mMaxProPos; ++id) {
    Row attribute = DataListManager::inst.GetData("NatureORM", id);
    std::string value;
    if (int own = piece.Info.GetInt(attribute.Name()); own > 0) value = Format("{0}{1}[-]", COLOR::NBeige, own);
    if (bonuses.contains(id))
      value += Format("{0}{1}{2}[-]", value.empty() ? "" : COLOR::Plus, COLOR::NGreen, bonuses[id]);
    if (!value.empty()) lines.emplace_back(attribute.GetString("NameCN") + ":", value);
  }
  // The row callback takes lines by reference and reads them by index, so the list must be
  // complete before it is filled in.
  FillList<ListItem_ForgeProp>(Child("Left/Property/Grid"), lines.Count(),
                               [&](auto& row, int i) { row.Init(lines[i].first, lines[i].second); });
  Child<ScrollView>("Left/Property")->Reset();
}

void Reinforcing::ShowButton(const Share::CardInfo& piece) {
  const Row phase = PhaseOf(piece.type_id);
  auto group = Child("Right/ReInfroceBtn");
  // A piece whose phase names no next item has nothing to become, so price and buttons vanish
  // together.
  group->SetActive(phase.GetInt("nextItem") >= 1);
  const int price = phase.GetInt("ReinforcePrice");
  const bool paid = PLAYER::HeldCoin(CurrenciesType::GOLD) >= price;
  mLabels["CostText"]->SetText(TEXT::LABEL(paid ? "REINFORCE_COST" : "MONEY_NOT_ENOUGH"));
  mLabels["CostText"]->SetColour(paid ? COLOR::BeigeColor : COLOR::PaleRedColor);
  mLabels["CostReinforceVal"]->SetText(ToText(price));
  mLabels["CostReinforceVal"]->SetColour(paid ? COLOR::CostYellowColor : COLOR::PaleRedColor);

  // No entry for this uid counts as not ready, just like a single material that is missing.
  // Exactly one of the two buttons shows: Enable sends the request, Disable opens the preview.
  auto status = PLAYER::ReInforceInven.Find(piece.uid);
  const bool ready = paid && status && std::ranges::all_of(status->Active, std::identity());
  group->Find("Enable")->SetActive(ready);
  group->Find("Disable")->SetActive(!ready);
}
// Piece() is dereferenced unchecked; this relies on OnInvalidate having hidden the window when
// nothing is worn.
void Reinforcing::OnClickReinforce() { NET::GAME_REQ::Request_ItemReInforce(Piece()->uid); }

// --- what lies over it

void Reinforcing::ShowDetail(int slotID) {
  SlotID = slotID;
  InitDetail();
}
void Reinforcing::InitDetail() {
  // Callers may ask for a refresh without knowing whether a slot was chosen or the piece is still
  // worn; both cases end here.
  if (SlotID < 1 || !Piece()) return;
  mDetail->Show(PLAYER::ReinforceSlot(*Piece(), SlotID));
  mDetail->object->SetActive(true);
  // OnInvalidate also hides the detail again if the piece has no phases.
  Invalidate();
}
void Reinforcing::HideDetail() { mDetail->object->SetActive(false); }
void Reinforcing::HideDetailOf(std::uint64_t piece, int slotID) {
  // An answer for another piece or slot must not close what the player has opened since, so both
  // have to match.
  if (slotID == SlotID && Piece() && Piece()->uid == piece) HideDetail();
}

void Reinforcing::OnClickPreview() {
  const int now = Piece()->type_id;
  EquipLook::ShowIcon(mSprites["PreObj1"], ItemRow(now));
  EquipLook::ShowIcon(mSprites["PreObj2"], ItemRow(PhaseOf(now).GetInt("nextItem")));
  SOUND::PlaySound(SOUND_PATH::BuyFaild);
  DropIn(Child("Preview"));
}

void Reinforcing::PlayItemReinforceEFF() {
  SOUND::PlaySound(SOUND_PATH::EquipReinforce_JinJie);
  for (auto& slot : mSlots) slot->PlayFireEFF();
}
// OriginItemID and NewItemID must be set before this. The worn piece isn't consulted, so the
// result shows the same two items whatever is worn by then.
void Reinforcing::InitRes() {
  const Row before = ItemRow(OriginItemID), after = ItemRow(NewItemID);
  EquipLook::ShowIcon(mSprites["Obj1"], before);
  EquipLook::ShowIcon(mSprites["Obj2"], after);
  mLabels["ObjName1"]->SetText(before.Get("ItemName"));
  mLabels["ObjName2"]->SetText(after.Get("ItemName"));
  for (std::string line : {"1", "2", "3"}) {
    // The three attributes come from the phase of the old item, and both columns read the same
    // ones, so left and right can be compared. A negative value is shown as 0.
    Row attribute = DataListManager::inst.GetData("NatureORM", PhaseOf(OriginItemID).GetInt("addpropName" + line));
    mLabels["Property" + line]->SetText(attribute.Get("NameCN"));
    mLabels["numLeft" + line]->SetText(ToText(std::max(before.GetInt(attribute.Name()), 0)));
    mLabels["numRight" + line]->SetText(ToText(std::max(after.GetInt(attribute.Name()), 0)));
  }
}
void Reinforcing::OpenRes(float delaytime) {
  // This sound is timed from the call, not from the end of delaytime.
  After(0.25, [] { SOUND::PlaySound("Sound/system/sys_status_wiz_up"); });
  Start(DropResIn(delaytime));
}
Routine Reinforcing::DropResIn(float delay) {
  {
    // The braces end the Presentation once the pause is over, before the result drops in.
    const Presentation show(*this);
    co_await show.Pause(delay);
  }
  After(0.2, [] { SOUND::PlaySound("Sound/system/jjc_huanhu"); });
  SOUND::PlaySound("Sound/system/sys_levelup");
  DropIn(Child("Res"));
  // The delay counts twice: with a delay of 1 the result drops in after 1 second and the panels
  // are refreshed 3 seconds later.
  co_await Seconds(delay + 2);
  // GetPanelExist yields null for a sheet that doesn't exist, in which case there is nothing to
  // refresh.
  if (auto sheet = UI::GetPanelExist<Panel_CharacterInfo>()) sheet->Invalidate();
  if (UI::IsPanelVisible<Panel_Package>()) UI::GetPanel<Panel_Package>()->Init(Panel_Package::Fashion);
  Invalidate();
}
