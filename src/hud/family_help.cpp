/*
 * Sends the player's whereabouts to the family's chat, unless the last call was too recent. The
 * time of that call is kept in the Store as text, and the pause between calls comes from a table.
 */
#include "hud/family_help.h"

#include "actors/actor.h"
#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/platform/storage.h"
#include "features/camps/camp_manager.h"
#include "features/chat/chat_manager.h"
#include "features/chat/chat_message.h"
#include "features/chat/tab_channel_data_manager.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "ui/notices.h"

namespace {
constexpr const char* LastCall = "LastHelpTime";

int SecondsToWait(DateTime now) {
  if (!Store::Has(LastCall)) return 0;
  const TimeSpan passed = now - DateTime::Parse(Store::GetText(LastCall));
  const int pause = DataListManager::inst.GetData("FamilyConfig", 1).GetInt("helpDelta");
  // Whole seconds: with a pause of 60 and 45.8 passed, 15 are left.
  const int left = pause - static_cast<int>(passed.TotalSeconds());
  // A negative span would otherwise make the wait longer than the pause itself.
  return passed < TimeSpan() ? 0 : std::max(0, left);  // the clock may have been put back
}

// What the others' screens read: the call, the map, its channel and the place.
std::string Call(const Actor& player) {
  const auto place = player.Pos();
  return DataListManager::inst.GetData("Announce", "family_help").GetString("dec") + ":" + ToText(MapManager::zoneID) +
         ":" + ToText(PLAYER::Channel) + ":" + ToText(place.x) + ":" + ToText(place.y);
}
}  // namespace

void CallFamilyForHelp() {
  auto player = PLAYER::CurrentActor();
  if (!player) return;
  const DateTime now = RefreshTimer::GetSyncTime();
  if (int wait = SecondsToWait(now)) return UI::FloatingBox(Format(TEXT::MESSAGE("FamilyHelpCD"), wait));
  // Noted before the message goes out, so a second tap right after it already finds the pause
  // running.
  Store::SetText(LastCall, now.ToString());

  auto message = MakeTextMsg(DEF_CHAT::Type::Family, ChatPlayer::Myself(), Call(*player));
  TabChannelDataManager::QueueNotify(message, true);
  ChatManager::Inst().SendMessage(message);
  UI::FloatingMessage("FamilyHelpSend");
}
