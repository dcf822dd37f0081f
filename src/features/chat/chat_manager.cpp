/*
 * Holds the state behind the chat: one record for each channel, the private partners by uid, and
 * which of both is chosen now. The channel records are made once and then only changed, so they
 * can be looked up by their type. Choosing a partner goes through ChangeChatter, which moves the
 * draft, the target to write to and the focus flags together. Changes to the partner list end in
 * ChattersChanged, so a listener sees finished records. UpdateChatChannel has to run before
 * GetWildCardArray has addresses to return.
 */
#include "features/chat/chat_manager.h"

#include "app/cfg_save.h"
#include "app/steps.h"
#include "base/format.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/controls/input_field.h"
#include "engine/platform/storage.h"
#include "features/camps/camp_id.h"
#include "features/camps/camp_manager.h"
#include "features/chat/channel_login.h"
#include "features/chat/input_module.h"
#include "features/chat/resend_manager.h"
#include "features/chat/tab_channel_data_manager.h"
#include "features/chat/tab_p2p_data_manager.h"
#include "features/family/family_manager.h"
#include "features/friends/friends.h"
#include "features/teams/team_manager.h"
#include "login/session.h"
#include "net/requests/friends.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "ui/delayed_refresh.h"
#include "ui/ui.h"

ChatManager& ChatManager::Inst() {
  static ChatManager manager;
  return manager;
}

ChatManager::ChatManager() {
  // Channel() finds a record at its type minus one, so they are added in the order of the enum:
  // Camp, 1, lands at index 0 and Personal, 8, at index 7.
  for (int type = 1; DEF_CHAT::IsChannel(DEF_CHAT::Type{type}); ++type) mDic.emplace_back(DEF_CHAT::Type{type});
  TabChannelDataManager::Init();
  tabP2PDataManager::Init();
  ResendManager::Init();
}

// --- channels

int ChannelInfo::MaxShowCnt() const {
  using enum DEF_CHAT::Type;
  auto table = DataListManager::inst.GetDataList("ChatConfig");
  // Without the table the limit is 0. With a table that has no row for this channel it is 120 for
  // All and 30 for the others, and a negative showCnt counts as 0.
  if (!table) return 0;
  if (const Row row = table->Get(Type == Personal ? "Person" : DEF_CHAT::NameOf(Type)))
    return std::max(0, row.GetInt("showCnt"));
  return Type == All ? 120 : 30;
}

ChannelInfo& ChatManager::Channel(DEF_CHAT::Type type) {
  // CurType() is 0 until a tab is chosen, and 0 - 1 would index far outside the deque.
  // CurChannel() therefore throws until then; IsAutoPlay asks IsChannel first.
  if (!DEF_CHAT::IsChannel(type)) ThrowMissing();
  return mDic[static_cast<std::size_t>(type) - 1];
}

// Channel() checks the type before anything is changed, so a wrong one throws and leaves the
// former choice as it was.
void ChatManager::SetCurType(DEF_CHAT::Type type) {
  AutoPlayQueue& queue = Channel(type).AutoPlayQ;
  queue.PlayIndex = queue.AutoPlayCallback.Count();  // only new speech plays automatically
  mCurType = type;
  HideEmoticon();
}

static std::string ChannelCaption(DEF_CHAT::Type type, const char* ending) {
  // All and Personal are the last two of the enum and get no caption. Team with "Title" looks up
  // the label "TeamTitle".
  if (!DEF_CHAT::IsChannel(type) || type >= DEF_CHAT::Type::All) return "";
  return TEXT::LABEL(DEF_CHAT::NameOf(type) + std::string(ending));
}
std::string ChatManager::GetTitle(DEF_CHAT::Type type) { return ChannelCaption(type, "Title"); }
std::string ChatManager::GetTitle_Front(DEF_CHAT::Type type) { return ChannelCaption(type, "TitleFront"); }

void ChatManager::SendMessage(Shared<MsgBase> msg) {
  TabChannelDataManager::SendChannelMessage(msg, true, nullptr, Channel(DEF_CHAT::Type::Family));
}

void ChatManager::HideEmoticon() {
  if (auto faces = UI::FindPanel("Panel_ChatEmoticon")) faces->SetVisible(false);
}

// Addresses and the AutoPlayVoice choice stay. The Unread queues of the private partners aren't
// touched here; CharacterEnd::Chatters drops the partners themselves first.
void ChatManager::ClearLines() {
  for (ChannelInfo& channel : Dic()) {
    channel.Unread = {};
    channel.AutoPlayQ.Clear();
    channel.mLastSend = {};
    channel.Broadcast.clear();
  }
  PersonAutoPlayQ.Clear();
  TabChannelDataManager::Clear();
  tabP2PDataManager::chatHistory = {};
  ResendManager::Clear();
}

// --- their addresses at the voice service

static constexpr std::pair<DEF_CHAT::Type, int> kSpokenChannels[] = {{DEF_CHAT::Type::Camp, 0},
                                                                     {DEF_CHAT::Type::Notice, 2},
                                                                     {DEF_CHAT::Type::Team, 3},
                                                                     {DEF_CHAT::Type::Family, 4},
                                                                     {DEF_CHAT::Type::Map, 5}};

// The last part of an address, which tells groups on the same server apart. Where there is no
// team, or a camp that IsCamp refuses, it is -1; a family without CurInfo falls back to
// RealTimeFamilyId.
static std::string WildCardKey(DEF_CHAT::Type type) {
  using enum DEF_CHAT::Type;
  const int camp = static_cast<int>(PLAYER::campType);
  switch (type) {
    case Camp:
      if (!PLAYER::IsAlreadyJoin()) return "";
      return ToText(CampId::IsCamp(camp) ? camp : -1);
    case Notice: return "1";
    case Team: return ToText(TeamManager::myTeam ? TeamManager::myTeam->teamID : -1);
    case Family: return ToText(FamilyManager::CurInfo ? FamilyManager::CurInfo->ID : FamilyManager::RealTimeFamilyId);
    // Zone 12 and channel 3 give "12:3", so the address of a map has one part more than the
    // others.
    case Map: return Format("{0}:{1}", MapManager::zoneID, PLAYER::Channel);
    default: return "";
  }
}
std::string ChatManager::GetWildCard(DEF_CHAT::Type channelType, int serverID) {
  return Format("{0}:{1}:{2}", channelType, serverID, WildCardKey(channelType));
}
void ChatManager::UpdateChatChannel() {
  for (auto [type, id] : kSpokenChannels) {
    Channel(type).WildCard = GetWildCard(type, PLAYER::ChatServerID);
    Channel(type).ChannelID = id;
  }
}
// In the order of kSpokenChannels. These are the addresses stored by the last UpdateChatChannel,
// so after a change of team, family, camp or map they stay old until it runs again.
std::vector<std::string> ChatManager::GetWildCardArray() {
  std::vector<std::string> all;
  for (auto [type, id] : kSpokenChannels) all.push_back(Channel(type).WildCard);
  return all;
}

void ChatManager::UpdateTeamChannel() { UI::DelayOnce(UI::DelayType::UPDATE_TEAM_CHANNEL); }
void ChatManager::UpdateFamilyChannel() { UI::DelayOnce(UI::DelayType::UPDATE_FAMILY_CHANNEL); }
void ChatManager::UpdateCampChannel() { UI::DelayOnce(UI::DelayType::UPDATE_CAMP_CHANNEL); }

// --- private partners

Shared<PersonChat> ChatManager::FindChatter(int uid) {
  auto found = ChatterList.Find(uid);
  return found ? *found : nullptr;
}

// A listed partner is changed in place, so its draft, unread lines and a CurPerson that points to
// it survive. Online state, time and unread count aren't set here.
void ChatManager::AddChatter(const MsgBase& msg) {
  const ChatPlayer& sender = *msg.playerInfo;
  const int uid = ToInt(sender.GameUID);
  if (!ChatterList.Contains(uid)) ChatterList.Set(uid, Make<PersonChat>());
  const auto chat = FindChatter(uid);
  chat->Uid = uid;
  chat->Level = ToInt(sender.Level);
  chat->Name = sender.NickName;
  chat->Hud = sender.HeadIcon;
  chat->FaceUrl = sender.FaceUrl;
  chat->IsKnown = Friends::GetFriend(uid) != nullptr;
  ChattersChanged();
}

void ChatManager::UpdateChatter(Shared<PersonChat> chat) {
  // A listed partner keeps its record, because CurPerson may share it; only these fields are
  // copied over. An unlisted one is taken in as the object that was passed. The level of a listed
  // one comes through the other overload.
  if (auto listed = FindChatter(chat->Uid)) {
    listed->IsOnline = chat->IsOnline;
    listed->IsKnown = chat->IsKnown;
    listed->TimeStamp = chat->TimeStamp;
    listed->EventNum = chat->EventNum;
    listed->Name = chat->Name;
    listed->Hud = chat->Hud;
  } else {
    ChatterList.Set(chat->Uid, chat);
  }
  ChattersChanged();
}

void ChatManager::UpdateChatter(int uid, int level, bool onLine) {
  auto chat = FindChatter(uid);
  if (!chat) return;
  chat->Level = level;
  chat->IsOnline = onLine;
  ChattersChanged();
}

void ChatManager::SetKnown(int uid, bool isFriend) {
  auto chat = FindChatter(uid);
  if (!chat) return;
  chat->IsKnown = isFriend;
  ChattersChanged();
}

// The uid has to be listed already, since CurPerson is used without a null check below.
void ChatManager::ChangeChatter(int uid) {
  const auto before = std::exchange(CurPerson, ChatterList.At(uid));
  if (PersonInput && before != CurPerson) {
    const auto field = PersonInput->TextInput();
    // The field still holds what was typed for the former partner, so it is saved before the new
    // draft replaces it. Choosing the same partner again skips both and leaves the typing alone.
    if (before) before->Draft = field->Value();
    field->SetValue(CurPerson->Draft);
  }
  NET::GAME_REQ::Request_FriendReflushOnline(PLAYER::current_character_uid, {uid});
  for (auto& [other, chat] : ChatterList) chat->IsFocus = other == uid;
  // Choosing counts as reading. The count is reset before ChattersChanged, so listeners that ask
  // UnreadPrivate get the new sum.
  CurPerson->EventNum = 0;
  ChangeTarget(*CurPerson);
  ChattersChanged();
}

// A new record each time: lines that are on their way keep the old one.
void ChatManager::ChangeTarget(const PersonChat& person) {
  CurrentTarget = Make<ChatPlayer>(PLAYER::GetChatID(person.Uid));
  CurrentTarget->IsMySelf = false;
  CurrentTarget->NickName = person.Name;
  CurrentTarget->HeadIcon = person.Hud;
  CurrentTarget->Level = ToText(person.Level);
  CurrentTarget->GameUID = ToText(person.Uid);
}

void ChatManager::ClearChatters() {
  ChatterList.Clear();
  CurPerson = nullptr;
  CurrentTarget = nullptr;
  ChattersChanged();
}

List<Shared<PersonChat>> ChatManager::NewestFirst() const {
  List<Shared<PersonChat>> all;
  for (auto& [uid, chat] : ChatterList) all.push_back(chat);
  // Stable, so partners with the same time keep the order of the map instead of changing places
  // between calls.
  std::ranges::stable_sort(all, std::greater(), [](auto& chat) { return chat->TimeStamp; });
  return all;
}
List<Shared<PersonChat>> ChatManager::GetRecentChatter() const {
  auto recent = NewestFirst();
  // The smaller number keeps resize from growing the list with null partners: 3 partners and a
  // limit of 20 stay 3.
  recent.resize(static_cast<std::size_t>(std::min(recent.Count(), ChatShowCnt("Save"))));
  return recent;
}
Shared<PersonChat> ChatManager::GetNewestChatter() const { return ChatterList.Empty() ? nullptr : NewestFirst()[0]; }

List<int> ChatManager::GetChatterList() const {
  List<int> uids;
  for (auto& [uid, chat] : ChatterList) uids.push_back(uid);
  return uids;
}

int ChatManager::UnreadPrivate() const {
  int unread = 0;
  // A negative count is taken as 0, so it can't hide another partner's lines: 3, -1 and 2 make 5.
  for (auto& [uid, chat] : ChatterList) unread += std::max(0, chat->EventNum);
  return unread;
}

void CharacterEnd::Chatters() {
  // Saving comes first, while the partners are still listed.
  CFG_SAVE::SaveChatter();
  ChatManager::Inst().ClearChatters();
  ChatManager::Inst().ClearLines();
}

// --- a blocked player is marked by its number among the stored values

bool BlockList::Has(int uid) { return Store::Has(ToText(uid)); }
void BlockList::Add(int uid) {
  Store::SetText(ToText(uid), "");
  Store::Save();
}
