/*
 * Turns announcements from the server into lines in the chat and notices on the screen. OnNotice
 * hands a message to AddMsg, which takes text, speed and duration from the table "Announce", lets
 * GetContentMsg fill in the arguments, writes the chat line and puts the notice into AboveQue or
 * BelowQue. The panel of that queue takes it out again when it has room. The other Add and Show
 * methods write to the chat alone, and all chat lines pass through Say.
 */
#include "notify/notice_manager.h"

#include "app/steps.h"
#include "base/format.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "config/text.h"
#include "features/camps/camp_manager.h"
#include "features/chat/channel_rules.h"
#include "features/chat/panel_chat.h"
#include "features/chat/tab_channel_data_manager.h"
#include "net/messages/chat.h"
#include "net/written.h"
#include "notify/notice_type.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "ui/ui.h"

NoticeManager& NoticeManager::Inst() {
  static NoticeManager manager;
  return manager;
}

// Looks at the queues only; a notice that a panel has already taken out does not count.
bool NoticeManager::HasAnnounce(int type) const {
  auto waits = [&](auto& queue) {
    return std::ranges::any_of(queue, [&](auto& notice) { return notice.type == type; });
  };
  return waits(AboveQue) || waits(BelowQue);
}

// --- lines in the chat

static Shared<MsgBase> Say(std::string_view text, DEF_CHAT::Type channel, MsgSouce source, Shared<ChatPlayer> speaker) {
  speaker->IsMySelf = false;  // it stands on the left
  auto line = MakeTextMsg(channel, speaker, std::string(text), source);
  TabChannelDataManager::QueueNotify(line, true);
  return line;
}

void NoticeManager::AddSystemMsg(std::string_view text) {
  Say(text, DEF_CHAT::Type::System, MsgSouce::Channel_Online, Make<ChatPlayer>());
}

void NoticeManager::AddFamilyMsg(std::string_view text) {
  auto me = ChatPlayer::Myself();
  me->Camp = "";
  if (auto info = PLAYER::CurrentActorInfo()) me->HeadIcon = "hud_face_" + JobRow(info->jobID).GetString("type");
  // Say returns the line it has queued, so the flag can still be set on it afterwards.
  Say(text, DEF_CHAT::Type::Family, MsgSouce::Channel_Online, me)->FamilyPartyFlag = true;
  auto strip = UI::SetVisiblePanel<Panel_Chat>(true);
  strip->UpdateFamilyWidget();
  strip->ShowTip(std::string(text));
}

// The list: the sign of the camp, uid, name, level, face, text, photo.
static void SayAsSpeaker(const List<std::string>& list) {
  // The player's own message gets no second line here. AddMsg goes on all the same and queues the
  // notice for the screen.
  if (StrictInt(list[1]) == PLAYER::current_character_uid) return ChannelRules::BroadcastIsOut();
  auto speaker = Make<ChatPlayer>();
  speaker->Camp = list[0] == "%M01" ? "camp1" : list[0] == "%M02" ? "camp2" : "";
  speaker->GameUID = list[1];
  speaker->NickName = NET::AsShown(list[2]);
  speaker->Level = list[3];
  speaker->HeadIcon = list[4];
  speaker->FaceUrl = list[6];
  Say(list[5], DEF_CHAT::Type::Notice, MsgSouce::Channel_Online, speaker);
}

void NoticeManager::ShowDailyNotice(std::string_view key, std::string_view param) {
  if (!PLAYER::CurrentActor()) return;
  const std::string format = TEXT::MESSAGE(key);
  std::string text;
  if (key.starts_with("Card")) {  // "name:count"
    // The last colon counts: "A:B:2" gives "A:B" and "2". Without a colon the whole parameter is
    // the name and the count is "1".
    const auto mark = param.rfind(':');
    text = Format(format, param.substr(0, mark), mark == param.npos ? "1" : param.substr(mark + 1));
  } else {
    const bool isGem = key.starts_with("CampRock");
    text = Format(format, isGem ? CampManager::GetGemColor(ToInt(param)) : std::string(param));
  }
  const bool onHud = key.starts_with("Camp") || key.starts_with("Bag");
  Say(text, DEF_CHAT::Type::System, onHud ? MsgSouce::Daily_Show : MsgSouce::Daily_Normal, Make<ChatPlayer>());
}

// --- notices to everybody

void NoticeManager::AddMsg(const PKS_ZC_ANNOUNCEMENT& m) {
  const Row row = DataListManager::inst.GetData("Announce", m.type);
  if (!row) ThrowMissing();
  NoticeInfo notice{.type = m.type, .text = row.GetString("dec")};
  const List<std::string> params(m.list.begin(), m.list.end());
  // False stops everything: no line in the chat and nothing in a queue.
  if (!GetContentMsg(notice, params)) return;
  if (m.type == NoticeType::Speaker) SayAsSpeaker(params);
  else AddSystemMsg(notice.text);

  const bool above = row.GetInt("type") == static_cast<int>(NoticeInfo::PosType::Above);
  notice.pos = above ? NoticeInfo::PosType::Above : NoticeInfo::PosType::Below;
  notice.speed = row.GetFloat("speed");
  notice.duration = row.GetFloat("casting_time");
  (above ? AboveQue : BelowQue).push_back(std::move(notice));
  // The notice has to be in the queue by now, since both panels hide themselves when they find
  // theirs empty.
  UI::MadePanel(above ? "Panel_NoticeAbove" : "Panel_NoticeBelow")->SetVisible(true);
}

namespace NET::GAME_RES {

void OnNotice(const PKS_ZC_ANNOUNCEMENT& m) { NoticeManager::Inst().AddMsg(m); }

}  // namespace NET::GAME_RES

void CharacterEnd::Notices() {
  NoticeManager::Inst().AboveQue.clear();
  NoticeManager::Inst().BelowQue.clear();
}
