/*
 * Takes a couple from the registry to an answered proposal, with one panel for each step. The
 * registry panel checks materials and partner before it sends its request, the priest's panel
 * brings a partner and a date together, and the date panel offers the dates it was given. They
 * meet in WeddingManager, where weddingTime carries the chosen date between them. On the receiving
 * side, Panel_WeddingInvite keeps the sender and the date as they came, to send them back with the
 * answer, and the last two panels report the outcome.
 */
#include "features/wedding/engagement_screens.h"

#include "base/number.h"
#include "base/text.h"
#include "config/color.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/dungeons/item_count.h"
#include "features/items/list_item_item_new.h"
#include "features/teams/team_manager.h"
#include "features/wedding/wedding_manager.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "ui/list.h"
#include "ui/notices.h"
#include "ui/rewards.h"
#include "ui/small_parts.h"
#include "ui/ui.h"

COMPONENT(Panel_WeddingGoRegistry)
COMPONENT(Panel_WeddingPriestCheck)
COMPONENT(Panel_ChooseWeddingDate)
COMPONENT(Panel_WeddingInvite)
COMPONENT(Panel_ConfirmWeddingInvite)
COMPONENT(Panel_RefuseWeddingInvite)

// --- registering

static std::vector<UI::Reward> WeddingMaterials() {
  // Parsed again on each call, so the list shown and the check at the click both come from the
  // same config entry.
  return UI::ParseRewards(WeddingManager::weddingConfig().Get("MaterialRequire"));
}
static bool HoldsForWedding(const UI::Reward& material) { return PLAYER::GetItemNum(material.id) >= material.count; }

void Panel_WeddingGoRegistry::OnAwake() {
  UI::AddPanel(this);
  SetShowPosition({0, -32});  // clear of the title of the window behind
  Clicks(
      {{"Close", &Panel_WeddingGoRegistry::OnButtonClose}, {"GoRegistry", &Panel_WeddingGoRegistry::OnClickRegister}});
}

void Panel_WeddingGoRegistry::Init() {
  InitBottom();
  InitTop();
}

void Panel_WeddingGoRegistry::InitBottom() {
  const auto materials = WeddingMaterials();
  FillList<ListItem_ItemNew>(Child("Sprite_Bottom/Scroll View/Grid"), static_cast<int>(materials.size()),
                             [&](auto& cell, int i) {
                               // The count is written below instead, coloured by whether the
                               // player holds enough. With 10 needed and 7 held, the cell shows a
                               // red 10; with 10 held, a green one.
                               UI::ShowReward(cell, materials[i], {.counts = false});
                               cell.SetCount((HoldsForWedding(materials[i]) ? COLOR::NGreen : COLOR::NRed) +
                                             ToText(materials[i].count) + COLOR::NEnd);
                             });
}

void Panel_WeddingGoRegistry::InitTop() {
  const auto labels = UI::GetUIElement<Label>(object);
  const auto me = PLAYER::CurrentActorInfo();
  labels["RoleNameLeft"]->SetText(me->name);
  labels["NewPersonLeft"]->SetText(TEXT::LABEL(me->sex == "M" ? "WeddingGroom" : "WeddingBride"));
  Child<FaceIcon>("RoleLeft")->Show(PLAYER::faceUrl, me->hudIcon);

  auto partner = WeddingManager::Partner();
  // A partner the player may not marry is shown as nobody at all.
  if (partner && !WeddingManager::MayMarry(*partner)) partner = nullptr;
  // OnClickRegister reads this active state to learn whether there is a partner to marry, so it
  // has to be set before the early return below.
  Child("RoleRight")->SetActive(bool(partner));
  Child("Nobody")->SetActive(!partner);
  // Both texts are emptied for the case without a partner, or the labels would keep the names from
  // an earlier opening.
  labels["RoleNameRight"]->SetText(partner ? partner->name : "");
  labels["NewPersonRight"]->SetText("");
  if (!partner) return;
  const bool isMan = JobRow(partner->job).Get("Gender") == "m";
  labels["NewPersonRight"]->SetText(TEXT::LABEL(isMan ? "WeddingGroom" : "WeddingBride"));
  Child<FaceIcon>("RoleRight")->Show(partner->faceUrl, FaceOfJob(partner->job));
  Child<FaceIcon>("RoleRight")->SetOnline(partner->isOnline);
}

void Panel_WeddingGoRegistry::OnClickRegister() {
  // Materials are checked first, so a player who lacks both materials and partner hears only about
  // the materials. An empty material list passes.
  if (!std::ranges::all_of(WeddingMaterials(), HoldsForWedding)) UI::FloatingMessage("WeddingMaterialNotEnough");
  else if (!Child("RoleRight")->Active()) UI::FloatingMessage("WeddingOtherError");
  else WeddingManager::SendWeddingGoRegistryRequest(WeddingManager::LeadToPriest);
  // Hides the panel whether the request went out or a message was shown.
  SetVisible(false);
}

// --- the priest

void Panel_WeddingPriestCheck::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Mask", &Panel_WeddingPriestCheck::OnButtonClose},
          {"Close", &Panel_WeddingPriestCheck::OnButtonClose},
          {"ChooseDate", &Panel_WeddingPriestCheck::OnClickChooseDate},
          {"Registry", &Panel_WeddingPriestCheck::OnClickRegistry}});
}

// The chosen date lasts only as long as this panel is open, so the next visit starts without one.
void Panel_WeddingPriestCheck::OnClose() { WeddingManager::weddingTime.clear(); }

void Panel_WeddingPriestCheck::UpdatePanel() {
  using namespace WeddingManager;
  const auto partner = Partner();
  // A date is worth nothing without a partner. It's cleared before Label_Time is filled, so that
  // the label shows the empty text at once.
  if (!partner) weddingTime.clear();
  Child<Label>("Label_PartnerName")->SetText(partner ? partner->name : TEXT::LABEL("WeddingPartnerEmpty"));
  Child<Label>("Label_Time")
      ->SetText(weddingTime.empty() ? TEXT::LABEL("WeddingTimeEmpty") : TimeText("WeddingTimeListEntity", weddingTime));
}

void Panel_WeddingPriestCheck::OnClickChooseDate() { WeddingManager::GetWeddingTime(); }

void Panel_WeddingPriestCheck::OnClickRegistry() {
  using namespace WeddingManager;
  const auto partner = Partner();
  const auto team = TeamManager::myTeam;
  // The first missing thing picks the message: the date, then the partner, then whether the two
  // may marry. Without a partner, a team of 3 gets WeddingMoreThanTwo, while a team of 1 or no
  // team gets WeddingSinglePerson.
  if (weddingTime.empty()) UI::FloatingMessage("WeddingTimeChooseFail");
  else if (!partner)
    UI::FloatingMessage(team && team->GetMemberCnt() > 1 ? "WeddingMoreThanTwo" : "WeddingSinglePerson");
  else if (!MayMarry(*partner)) UI::FloatingMessage("LoverSameGender");
  else GetMarriedRequest(partner->uid, weddingTime);
  // Comes after the request, which still needs weddingTime; OnClose clears it.
  SetVisible(false);
}

// --- the date

void Panel_ChooseWeddingDate::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Mask", &Panel_ChooseWeddingDate::OnButtonClose}, {"Sure", &Panel_ChooseWeddingDate::OnClickSure}});
}

void Panel_ChooseWeddingDate::Init(std::string_view weddingTimes) {
  const auto labels = UI::GetUIElement<Label>(object);
  // Empty parts are dropped, so "A||B|" gives two dates, and an empty string gives none.
  dates = Split(weddingTimes, "|", EmptyParts::Drop);
  Offer(static_cast<int>(dates.size()));
  // The labels count from 1 and the dates from 0: dates[0] goes to "Date1". A date that has no
  // label is skipped.
  for (int i = 0; i < std::ssize(dates); ++i)
    if (auto& label = labels["Date" + ToText(i + 1)])
      label->SetText(WeddingManager::TimeText("WeddingTimeListEntity", dates[i]));
}

void Panel_ChooseWeddingDate::OnClickSure() {
  // A negative index means that nothing was chosen. An earlier choice is then dropped too, so that
  // it can't be used by mistake.
  if (const int index = Chosen(); index >= 0) {
    WeddingManager::SendChooseWeddingTime(dates[index]);
  } else {
    WeddingManager::weddingTime.clear();
    UI::FloatingMessage("WeddingTimeChooseFail");
  }
  SetVisible(false);
}

// --- the proposal

void Panel_WeddingInvite::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Willing", &Panel_WeddingInvite::OnClickWilling}, {"NotWilling", &Panel_WeddingInvite::OnClickNotWilling}});
}

void Panel_WeddingInvite::Init(const std::string& name, const std::string& time) {
  // Kept in the form received, since Answer sends these back; the labels get formatted text
  // instead.
  senderName = name;
  date = time;
  const auto labels = UI::GetUIElement<Label>(object);
  labels["Name"]->SetText(name);
  labels["Time"]->SetText("[ffcc00]" + WeddingManager::TimeText("WeddingTimeListEntity", time));
}

void Panel_WeddingInvite::Answer(bool agree) {
  SetVisible(false);
  WeddingManager::SendGetMarriedMessage(agree, date, senderName);
}

void Panel_ConfirmWeddingInvite::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Acknowledged", &Panel_ConfirmWeddingInvite::OnButtonClose}});
}

void Panel_ConfirmWeddingInvite::Init(std::string_view name, std::string_view date) {
  Child<Label>("Label_Name")->SetText(name);
  Child<Label>("Label_Time")->SetText(WeddingManager::TimeText("WeddingTimeListEntity", date));
}

void Panel_RefuseWeddingInvite::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Acknowledged", &Panel_RefuseWeddingInvite::OnButtonClose}});
}

void Panel_RefuseWeddingInvite::Init(std::string_view date) {
  // A refusal may come without a date, and the label is then left blank.
  Child<Label>("Label_Time")->SetText(date.empty() ? "" : WeddingManager::TimeText("WeddingRefuselabel", date));
}
