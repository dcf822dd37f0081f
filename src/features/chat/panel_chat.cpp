/*
 * Runs the chat strip of the HUD with its tip, its unread counts and the lover's button. Each
 * update takes the channels' unread lines and the player's own from sendMsgList; Take counts
 * family lines and turns the others into rows, newest at index 0. The counts are handed to the
 * buttons every time, and these redraw only on a change. Folding alters the height and the clip,
 * after which ResetPos has to place the rows again.
 */
#include "features/chat/panel_chat.h"

#include "app/steps.h"
#include "base/format.h"
#include "base/number.h"
#include "config/game_constants.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/table.h"
#include "features/chat/chat_manager.h"
#include "features/chat/chat_screens.h"
#include "features/chat/chat_texts.h"
#include "features/chat/list_item_front_chat_msg.h"
#include "features/chat/tab_channel_data_manager.h"
#include "features/family/family_manager.h"
#include "features/teams/team_manager.h"
#include "features/wedding/lover_info.h"
#include "hud/panel_player_info_simple.h"
#include "scene/sound.h"
#include "ui/notices.h"
#include "ui/small_parts.h"
#include "ui/ui.h"

COMPONENT(Panel_Chat, HideHeight, FullHeight)
COMPONENT(ListItem_ChatTip)

void Panel_Chat::OnAwake() {
  UI::AddPanel(this);
  SetShowPosition(GetBottom(UI::GetRootPanel()));
  mTable = Child<Table>("ScrollView/Table");
  m_person = Child("Above/Buttons/Sprite_Person");
  m_family = Child("Above/Buttons/Sprite_Family");
  mTip = m_family->Find("ListItem_ChatTip")->Get<ListItem_ChatTip>();
  Clicks({{"Above/Sprite_Direct", &Panel_Chat::OnDirectClick},
          {"BG", &Panel_Chat::OnClickBG},
          {"Icon", &Panel_Chat::OnClickBG},
          {"Person", &Panel_Chat::OnPersonClick},
          {"Family", &Panel_Chat::OnFamilyClick}});
  // InitLoverIcon finds m_lover, which OnOpen needs. Hide ends in ResetPos and so has to wait
  // until mTable is set.
  InitLoverIcon();
  Hide(true);
}

void Panel_Chat::OnOpen() {
  mTip->object->SetActive(false);
  UpdateFamilyWidget();
  UpdateLoverIcon();
}

void Panel_Chat::OnUpdate() {
  if (TabChannelDataManager::UnReadCount() > 0) Take(TabChannelDataManager::NotifyList());
  // The list is emptied as it is handed over, so each line is shown once.
  if (!sendMsgList.empty()) Take(std::exchange(sendMsgList, {}));
  OnSetRedEvent(ChatManager::Inst().UnreadPrivate());
  OnSetFamilyRedEvent(FamilyUnread);
}

// --- the lines

void Panel_Chat::Take(const MsgList& lines) {
  for (auto& msg : lines) {
    // Family lines only raise the count, yet a call for help among them still brings up the tip
    // below.
    if (msg->ChatType == DEF_CHAT::Type::Family) ++FamilyUnread;
    else AddMsg(msg);
    if (IsHelpMsg(msg)) mTip->SetName(msg->playerInfo->NickName);
  }
  // Once for the whole batch, since only the final newest row decides the position.
  ResetPos();
}

void Panel_Chat::AddMsg(const Shared<MsgBase>& msg) {
  auto row = UI::CreateListItem<ListItem_FrontChatMsg>(mTable->object, {});
  row->object->SetIndex(0);  // lowest
  Guarded("chat row", [&] { row->Init(msg); });
  // Index 0 is the newest, so the surplus sits at the end: with a limit of 5, a sixth row is the
  // one at index 5. The limit is at least 1, which keeps the new row itself.
  const int MaxShowCnt = std::max(1, ChatShowCnt("Front"));
  while (mTable->object->ChildCount() > MaxShowCnt) engine::Destroy(mTable->object->Child(MaxShowCnt));
}

bool Panel_Chat::IsHelpMsg(const Shared<MsgBase>& msg) { return msg && ReadHelpCall(*msg); }

// The newest line is the lowest; if it is taller than the strip, its beginning shows.
void Panel_Chat::ResetPos() {
  mTable->Reposition();
  const auto& rows = mTable->object->Children();
  const float room = Child<DrawPanel>("ScrollView")->Clip().w;
  // A newest row of 90 in a room of 58 moves the table down by 32. The test for no rows matters
  // already in OnAwake, where Hide calls this before any line has come.
  const float tooHigh = rows.empty() ? 0 : std::max(0.0f, Widget::Bounds(rows.front()).Size().y - room);
  mTable->object->SetLocalPosition({mTable->object->LocalPosition().x, -tooHigh});
}

// Also used for the first layout, so it sets everything from fold and does not look at the earlier
// state.
void Panel_Chat::Hide(bool fold) {
  constexpr float Margins = 6;
  mIsHide = fold;
  const int height = fold ? HideHeight : FullHeight;
  auto ground = Child<Sprite>("Sprite_BG");
  ground->SetHeight(height);
  // The buttons stand on the upper edge of the ground and move with it.
  Child("Above")->SetLocalPosition({0, ground->object->LocalPosition().y + static_cast<float>(height)});
  Child("Above/Sprite_Direct")->SetLocalEuler({0, 0, fold ? 0.0f : 180.0f});
  auto scroll = Child<DrawPanel>("ScrollView");
  const float room = static_cast<float>(height) - Margins;
  // The clip is given by its centre and its size: a height of 64 leaves a room of 58 with its
  // centre at 29, so the lower edge stays at 0 in both states.
  scroll->SetClip({scroll->Clip().x, room / 2, scroll->Clip().z, room});
  // Must come after SetClip, because it reads the new room from the clip.
  ResetPos();
}

void Panel_Chat::OnDirectClick() {
  Hide(!mIsHide);
  // Hide has already changed mIsHide, so the HUD is told the new state.
  if (auto hud = UI::Hud()) hud->SetForChatPos(mIsHide);
}

void Panel_Chat::OnClickBG() { ShowChat(CampChatOr(DEF_CHAT::Type::Map)); }

void Panel_Chat::UpdateChatMsg(const MsgList& list) {
  // With the chat window open or an empty list, the line shown earlier is left as it is.
  if (UI::IsPanelVisible("Panel_ChatAbove") || list.empty()) return;
  for (auto earlier : GetMsgList()) engine::Destroy(earlier);
  UI::CreateListItem<ListItem_ChatMsg>(Child("Above/Fading"), {})->Init(list[0], DEF_CHAT::Type::All);
}

// Returns a copy, so UpdateChatMsg can destroy the objects without changing the list it is walking
// through.
std::vector<Ptr<Object>> Panel_Chat::GetMsgList() const {
  const auto& lines = Child("Above/Fading")->Children();
  return {lines.begin(), lines.end()};
}

// --- buttons for unread messages

void Panel_Chat::ShowButton(Object& button, bool isShown) {
  // Called every time the panel opens or a count changes; the grid is laid out again only if the
  // button really appears or goes.
  if (button.Active() == isShown) return;
  button.SetActive(isShown);
  button.Parent()->Get<Grid>()->Reposition();
}

void Panel_Chat::OnSetRedEvent(int num) {
  // mOldNum takes the new count in the same step as the comparison. It starts at 0, so until a
  // first message waits the button stays as the template has it.
  if (num == std::exchange(mOldNum, num)) return;
  ShowButton(*m_person, num > 0);
  m_person->FindDeep("Label_Num")->Get<Label>()->SetText(ToText(num));
}

void Panel_Chat::OnSetFamilyRedEvent(int num) {
  // Only the red mark depends on the count. Whether the button itself stands there is decided by
  // FamilyEnable.
  if (num == std::exchange(mOldSupportNum, num)) return;
  m_family->Find("Sprite_FamilyRed")->SetActive(num > 0);
  m_family->FindDeep("Label_FamilyNum")->Get<Label>()->SetText(num >= 99 ? "99+" : ToText(num));
}

void Panel_Chat::OnPersonClick() { ShowPrivateChat(); }

// The count is static and outlives any one panel, so it has to be set back by hand.
void CharacterEnd::FamilyChat() { Panel_Chat::FamilyUnread = 0; }

// --- the family

void Panel_Chat::UpdateFamilyWidget() { FamilyEnable(FamilyManager::CurInfo || FamilyManager::RealTimeFamilyId != -1); }
void Panel_Chat::FamilyEnable(bool enable) { ShowButton(*m_family, enable); }

void Panel_Chat::OnFamilyClick() {
  ShowChat(DEF_CHAT::Type::Family);
  // The red mark goes in the next update, when the changed count reaches OnSetFamilyRedEvent.
  FamilyUnread = 0;
  SOUND::PlaySound(SOUND_PATH::BtnClick1);
}

void Panel_Chat::ShowTip(const std::string& str) { mTip->SetTip(str); }

void ListItem_ChatTip::SetName(const std::string& name) {
  Show(Format(TEXT::MESSAGE("HelpWord"), ShownName(name)), "help_me");
}
void ListItem_ChatTip::SetTip(const std::string& str) { Show(str, "family_party"); }

void ListItem_ChatTip::Show(const std::string& str, std::string_view icon) {
  auto label = Child<Label>("Label");
  label->SetText(str);
  Child<Sprite>("Sprite")->SetSpriteName(icon);
  // Read after SetText, since the ground follows the width of the new words: a label of 120 gives
  // 196.
  object->Get<Sprite>()->SetWidth(label->Width() + 76);
  object->SetActive(true);
  Listen(object).click = Bind(this, &ListItem_ChatTip::OnBGClick);
  // A new text starts the time afresh, so it gets its full three seconds even if it replaces
  // another.
  mStartTime = Time::Now();
}

void ListItem_ChatTip::Frame() {
  constexpr float During = 3;
  if (Time::Now() - mStartTime > During) object->SetActive(false);
}

// Leaves FamilyUnread alone; the chat window clears it when the family channel is left.
void ListItem_ChatTip::OnBGClick() {
  object->SetActive(false);
  ShowChat(DEF_CHAT::Type::Family);
}

// --- the lover

static std::string FaceOfLover(const WeddingManager::LoverInfo& lover) { return FaceOfJob(lover.jobId); }

void Panel_Chat::InitLoverIcon() {
  m_lover = Child("Above/Buttons/Sprite_Lover");
  Clicks({{"Above/Buttons/Sprite_Lover", &Panel_Chat::OnLoverClick},
          {"Chat", &Panel_Chat::OnChatToLoverClick},
          {"InviteTeam", &Panel_Chat::OnInviteLoverClick},
          {"LoverMenuMask", &Panel_Chat::OnClosePopList}});
}

void Panel_Chat::UpdateLoverIcon() {
  const auto lover = WeddingManager::GetLoverInfo();
  ShowButton(*m_lover, lover != nullptr);
  // The list belongs to the lover's button, so without a lover it is closed too.
  if (!lover) return SetLoverPopListState(false);
  auto face = m_lover->Get<FaceIcon>();
  // Without a job there is no face to fall back on, so the icon keeps what it showed before.
  if (!lover->jobId.empty()) face->Show(lover->faceUrl, FaceOfLover(*lover));
  face->SetOnline(lover->isOnline);
  m_lover->FindDeep("Label_LoverName")->Get<Label>()->SetText(lover->loverName);
  auto state = m_lover->FindDeep("Label_LoverOnline")->Get<Label>();
  state->SetText(TEXT::LABEL(lover->isOnline ? "FamilyOnline" : "OffLine"));
  state->SetColour(lover->isOnline ? Color{0.341f, 0.663f, 0.341f} : Color{0.7f, 0.7f, 0.7f});
}

Ptr<Object> Panel_Chat::GetLoverMenuPopList() const { return m_lover->Find("PopList"); }
void Panel_Chat::SetLoverPopListState(bool isShow) { GetLoverMenuPopList()->SetActive(isShow); }

void Panel_Chat::OnLoverClick() {
  SOUND::PlaySound(SOUND_PATH::BtnClick1);
  SetLoverPopListState(true);
}
void Panel_Chat::OnClosePopList() {
  SOUND::PlaySound(SOUND_PATH::BtnClick1);
  SetLoverPopListState(false);
}

// Shared first step of the list's entries. Call it only while there is a lover, as it reads the
// details directly. If the lover is online the list closes; if not, a message appears and the list
// stays open.
bool Panel_Chat::LoverIsThere() {
  const bool isOnline = WeddingManager::GetLoverInfo()->isOnline;
  SOUND::PlaySound(SOUND_PATH::BtnClick1);
  if (isOnline) SetLoverPopListState(false);
  else UI::FloatingMessage("LoverOffLine");
  return isOnline;
}

void Panel_Chat::OnChatToLoverClick() {
  if (!LoverIsThere()) return;
  if (UI::IsPanelVisible("Panel_ChatPerson")) return SetVisible(false);
  const auto lover = WeddingManager::GetLoverInfo();
  auto chat = Make<PersonChat>();
  chat->Uid = lover->loverUid;
  chat->Name = lover->loverName;
  chat->Level = lover->level;
  chat->Hud = FaceOfLover(*lover);
  chat->FaceUrl = lover->faceUrl;
  // LoverIsThere has just confirmed it.
  chat->IsOnline = true;
  ShowPrivateChat(chat);
}

void Panel_Chat::OnInviteLoverClick() {
  // Fetched first, but used only if the lover is online.
  const auto lover = WeddingManager::GetLoverInfo();
  if (LoverIsThere()) TeamManager::InviteJoinTeam(lover->loverUid, lover->loverName);
}
