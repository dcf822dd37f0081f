/*
 * Fills the detail screen of one calendar activity and passes its join button back to the list row
 * it was opened from. Init keeps the row and a copy of the activity, then draws at once; later
 * refreshes draw from that copy. Joining itself stays with the row, so both screens take the same
 * path.
 */
#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/welfare/panel_activity_entry.h"
#include "ui/elements.h"
#include "ui/icons.h"
#include "ui/small_panels.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_ActivityDetail)

// "20:30"; one without an hour is open all day, unless it has a timetable of its own.
static bool IsBeforeOpening(const Row& activity) {
  // With "20:30" this is true at 20:29 and false from 20:30 on, by the synchronised clock and its
  // date. A text without a colon splits into fewer than two parts and never counts as too early.
  const auto time = Split(activity.Get("OpenTime"), ":");
  if (time.size() < 2) return false;
  const DateTime now = RefreshTimer::GetSyncTime();
  return now < now.Date().AddHours(ToInt(time[0])).AddMinutes(ToInt(time[1]));
}

void Panel_ActivityDetail::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Close", &Panel_ActivityDetail::OnButtonClose},
          {"Join", &Panel_ActivityDetail::OnClickJoin},
          {"Info", &Panel_ActivityDetail::OnClickInfo}});
  Follow(RefreshTimer::Minute);
}

void Panel_ActivityDetail::Init(Ptr<ListItem_ActivityEntry> row, const CalendarActivity& activity) {
  item = row;
  myData = activity;
  OnInvalidate();
}

void Panel_ActivityDetail::OnInvalidate() {
  constexpr int ZoneWarRow = 10;
  const Row& data = myData.data;
  // A refresh can come before Init has handed over an activity; an empty row draws nothing.
  if (!data) return;
  const bool isZoneWar = data.ID() == ZoneWarRow;

  auto labels = UI::GetUIElement<Label>(object);
  UI::UpdateItemIconSprite(Child<Sprite>("Sprite_Icon"), data.Get("Atlas"), data.Get("Icon"));
  labels["Title"]->SetText(data.Get("ActivityName"));
  labels["Time"]->SetText(TEXT::LABEL(5191) + data.GetString("TimeDesp"));
  labels["Type"]->SetText(TEXT::LABEL(5190) + data.GetString("TypeDesp"));
  labels["Level"]->SetText(TEXT::LABEL(5189) + ToText(myData.OpenLevel()));
  labels["Count"]->SetText(isZoneWar ? TEXT::LABEL(5187) + TEXT::LABEL("Unlimited") : myData.CountText());
  labels["Desc"]->SetText(TEXT::LABEL(5188));
  labels["DescValue"]->SetText(data.Get("Description"));
  labels["RewardValue"]->SetText(data.Get("Reward"));
  Child("Sprite_Info")->SetActive(isZoneWar);
  UI::SetUsable(Child("Sprite_Join"), !IsBeforeOpening(data) && myData.IsOpen());
}

void Panel_ActivityDetail::OnClickJoin() {
  SetVisible(false);
  // The row may be gone or hidden by now; then the click only closes this screen.
  if (item && item->object->ActiveInScene()) item->OnJoinClick();
}

void Panel_ActivityDetail::OnClickInfo() {
  UI::GetPanel<Panel_Instruction>()->Init(TEXT::LABEL("ZoneBattleTitle"), TEXT::LABEL("ZoneBattleContent"));
  UI::SetVisiblePanel<Panel_Instruction>(true);
}
