/*
 * Picks one advert from the table "Advert", and leads a click on its picture to the screen it is
 * for. Choose gets a row from data and keeps its address, screen and parameter for all later
 * calls, so the click follows the same advert that was chosen when the panel awoke. Follow then
 * opens the screen by its name. The picture itself comes from the caller through Init.
 */
#include "notify/panel_advert.h"

#include "app/refresh_timer.h"
#include "base/date_time.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/draw/texture.h"
#include "engine/widgets/picture.h"
#include "features/lucky_draw/luck_draw.h"
#include "features/mounts/panel_mount_new.h"
#include "features/recharge/panel_welfare_activity.h"
#include "features/recharge/recharge_mode.h"
#include "player/function_router.h"
#include "ui/ui.h"

COMPONENT(Panel_Advert)

// In the new recharge mode windows count the days since the server has opened, else they are dates.
static bool IsOn(const std::string& start, const std::string& end) {
  if (GiftPacks::IsNewRechargeMode()) {
    const int day = GiftPacks::NewActivityDays();
    // The end is not part of the window: "1" to "8" is on from day 1 to day 7.
    return ToInt(start) <= day && day < ToInt(end);
  }
  DateTime from, until;
  const auto now = RefreshTimer::GetSyncTime();
  // Both dates have to parse, so a window with only one of them is off in this mode.
  return DateTime::TryParse(start, from) && DateTime::TryParse(end, until) && from <= now && now < until;
}

// The first row whose window is open wins at once, even over earlier rows without a window. Rows
// with another "switch" than 1 do not count.
Row Panel_Advert::data() {
  Row always;  // the last one without a time window stands in
  auto table = DataListManager::inst.GetDataList("Advert");
  if (!table) return always;
  for (Row row : *table) {
    if (row.GetInt("switch") != 1) continue;
    const std::string start = row.GetString("advertStartTime"), end = row.GetString("advertOverTime");
    if (start.empty() && end.empty()) always = row;
    else if (IsOn(start, end)) return row;
  }
  return always;
}

const Panel_Advert::Chosen& Panel_Advert::Choose() {
  static Chosen chosen;
  // The table is read again as long as nothing has been found. Once an address or a screen is set,
  // the empty Row keeps the choice.
  if (Row row = chosen.url.empty() && chosen.screen.empty() ? data() : Row())
    chosen = {row.GetString("advertTextureURL"), row.GetString("advertPanel"), row.GetString("parm")};
  return chosen;
}

void Panel_Advert::OnAwake() {
  Choose();
  UI::AddPanel(this);
  Clicks({{"Close", &Panel_Advert::OnClickClose}});
  Listen(Child("Texture")).click = Bind(this, &Panel_Advert::OnBtnClick);
}

void Panel_Advert::Init(Shared<engine::Texture> picture) { Child<Picture>("Texture")->SetTexture(picture); }

static void ShowGifts(Ptr<Panel_WelfareActivity> screen, const std::string& pack) {
  // The pack is set first, so the screen has it when it becomes visible.
  screen->TargetName = pack;
  screen->SetVisible(true);
}

void Panel_Advert::OnBtnClick() {
  SetVisible(false);
  Follow(Choose());
}

void Panel_Advert::Follow(const Chosen& advert) {
  const std::string& screen = advert.screen;
  // "3|25" gives the value "25"; without a '|' the value is empty. The first part is not used.
  const auto parm = Split(advert.parm, "|");  // "x|value"
  const std::string value = parm.size() > 1 ? std::string(parm[1]) : "";

  if (screen == "Panel_WelfareActivity") return ShowGifts(UI::GetPanel<Panel_WelfareActivity>(), value);
  if (screen == "Panel_WelfareActivityNew") return ShowGifts(UI::GetPanel<Panel_WelfareActivityNew>(), value);
  if (screen == "Panel_DiamondLuckyDraw" || screen == "Panel_DiamondLuckyDrawNew")
    return Turntable::RequestRewardsList(ToInt(value));  // its answer opens the screen
  if (screen == "Panel_MountNew") {
    // Without a value the screen opens with its mount left as it is.
    if (parm.size() == 2) UI::GetPanel<Panel_MountNew>()->SetCurMount(ToInt(value));
    PLAYER::OpenScreen(screen);
  } else if (screen == "Panel_MountActivity" || screen == "Panel_RedPackWall") {
    PLAYER::OpenScreen(screen);
  } else if (screen == "Panel_ShopSystem" || screen == "Panel_Pet" || screen == "Panel_ChristmasActivity") {
    // A name that fits none of these branches opens nothing; the click has then only closed the
    // advert.
    PLAYER::OpenScreen(screen, ToInt(value));
  }
}
