/*
 * Fills two pages of the VIP panel: one level with its privileges and gift, and the list of
 * recharge orders. Both draw on VIPManager's static data; the first page remembers only the level
 * on view, and an order's row holds a copy of its order. Removing an order changes VIPManager's
 * records first, then fills the list again from them.
 */
#include "features/recharge/vip_pages.h"

#include "base/format.h"
#include "base/number.h"
#include "config/text.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/recharge/pack_row.h"
#include "ui/elements.h"
#include "ui/list.h"
#include "ui/usable.h"

COMPONENT(VIPPreview)
COMPONENT(VIPRecord)
COMPONENT(ListItem_RechargeRecord, OnRemoveClick)

std::string VIPName(int level) { return TEXT::LABEL("VIPLabel") + ToText(level); }

// --- the gift of one level

void VIPPreview::Created() {
  Clicks({{"Left", &VIPPreview::OnLeftClick},
          {"Right", &VIPPreview::OnRightClick},
          {"Obtain", &VIPPreview::OnObtainClick}});
}

// SameLevel redraws the level on view, so a caller can refresh the page without knowing which one
// that is. The level is stored first because the arrows and the claim button work from mCurLevel.
void VIPPreview::UpdateTitle(int level) {
  if (level == SameLevel) level = mCurLevel;
  mCurLevel = level;
  auto labels = UI::GetUIElement<Label>(object);
  labels["MiddleTitle"]->SetText(Format(TEXT::LABEL("VIPLevelPower"), level));
  labels["MiddleDec"]->SetText(TEXT::LABEL(Format("VIP{0}Dec", level)));
  labels["ValueLeft"]->SetText(VIPName(level - 1));
  labels["ValueRight"]->SetText(VIPName(level + 1));
  Child<ScrollView>("Scroll View")->Reset();
  Child("Sprite_Left")->SetActive(level > 0);
  Child("Sprite_Right")->SetActive(level < VIPManager::MaxLevel);
  Child("Sprite_Left/Sprite_RedL")->SetActive(VIPManager::LeftRed(level));
  Child("Sprite_Right/Sprite_RedR")->SetActive(VIPManager::RightRed(level));

  // A level without an entry gives null: the gift is filled from an empty text, and the claim
  // button shows but can't be used.
  const VIPInfo* info = VIPManager::VIP.Find(level);
  const bool isTaken = info && info->Obtain;
  FillRewards(Child("Gift"), PackRewards(info ? info->Rewards : ""), {.centred = true, .shimmer = true});
  Child("Sprite_Taken")->SetActive(isTaken);
  Child("Sprite_Obtain")->SetActive(!isTaken);
  UI::SetUsable(Child("Sprite_Obtain"), info && level <= VIPManager::VIPLevel);
}

// --- orders

void VIPRecord::Created() { object->Get<ScrollView>()->dragFinished += Bind(this, &VIPRecord::OnDragFinish); }

void VIPRecord::UpdateRecord() {
  auto& records = VIPManager::Records;
  FillList<ListItem_RechargeRecord>(Child("Grid"), records.Count(), [&](auto& row, int i) {
    row.InitWidget(records.EntryAt(i).value, Bind(this, &VIPRecord::RemoveReocrd));
  });
}

void VIPRecord::RemoveReocrd(const RechargeRecord& record) {
  VIPManager::RemoveRecord(record.ID);
  UpdateRecord();
}

void VIPRecord::OnDragFinish() {
  // The pull must go more than 1 past the end, so a scroll that merely stops there loads nothing.
  if (object->Get<ScrollView>()->Overshoot().y < -1) VIPManager::RequestNextPage();
}

// An order doesn't name its product, so it shows the heap of diamonds that costs about as much.
static std::string HeapFor(int cost) {
  // Cards are passed over, and on a tie the strict comparison keeps the earlier product. With
  // heaps at 30 and 68, an order of 50 gets the second: 18 away against 20.
  const RechargeItem* heap = nullptr;
  for (auto& [type, item] : VIPManager::RechargeItems)
    if (item.Tag() != RechargeItem::Card && (!heap || std::abs(item.Cost() - cost) < std::abs(heap->Cost() - cost)))
      heap = &item;
  return heap ? heap->Icon() : "";
}

void ListItem_RechargeRecord::InitWidget(const RechargeRecord& record, Remove remove) {
  // Indexed by RechargeRecord::State, so the keys must stay in the order of its enumerators.
  constexpr const char* states[] = {"RecordSuccess", "RecordFailed", "RecordProcess"};
  mRecord = record;
  mRemoveEvent = std::move(remove);
  auto show = [&](const char* label, const char* key, const auto& value) {
    Child<Label>(label)->SetText(Format(TEXT::LABEL(key), value));
  };
  show("Label_Status", "RecordStatus", TEXT::LABEL(states[static_cast<int>(record.StateInfo)]));
  show("Label_Cost", "RechargeValue", record.Cost);
  show("Label_Id", "RechargeID", record.ID);
  show("Label_Time", "RechargeTime", record.Time);
  Child<Sprite>("Heap")->SetSpriteName(HeapFor(record.Cost));
}

void ListItem_RechargeRecord::OnRemoveClick() {
  auto remove = mRemoveEvent;  // which fills this row anew
  // The record goes out as a copy too: the refill assigns mRecord while RemoveReocrd still holds
  // its reference.
  remove(RechargeRecord(mRecord));
}
