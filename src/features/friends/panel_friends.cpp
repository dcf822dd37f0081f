/*
 * Runs a panel with four tabs over the lists kept in Friends. Choosing a tab asks the server for
 * its data and draws at once what is already known; when the answer changes a list,
 * Friends::Changed invalidates the panel and OnInvalidate draws the current tab again. The panel
 * itself owns only the found player and the modes for removing and chatting. OnAwake ties the
 * signals once, while OnOpen and OnClose set the state of each showing.
 */
#include "features/friends/panel_friends.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/text.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/input_field.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/friends/friends.h"
#include "features/friends/list_item_friends.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_action_new.h"
#include "net/messages/friends.h"
#include "net/questions.h"
#include "net/written.h"
#include "notify/red_event_manager.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/sound.h"
#include "ui/list.h"
#include "ui/notices.h"
#include "ui/tab_bar.h"
#include "ui/ui.h"
#include "ui/vek_util.h"

COMPONENT(Panel_Friends)

void Panel_Friends::OnAwake() {
  UI::AddPanel(this);
  togRoot = Child<TabBar>("togRoot");
  togRoot->chosen = Bind(this, &Panel_Friends::OnToggleChange);
  auto input = Child<Input>("Pages/FindFriend/Input");
  input->SetHint(TEXT::LABEL("InputFriendName"));
  input->submit += Bind(this, &Panel_Friends::OnFindOkClick);
  Clicks({{"Delete", &Panel_Friends::OnDeleteClick},
          {"FindOK", &Panel_Friends::OnFindOkClick},
          {"Close", &Panel_Friends::OnCloseClick}});
  Friends::Changed += Bind(this, &Panel_Friends::Invalidate);
  Friends::HeartCame += Bind(this, &Panel_Friends::OnHeartCame);
  Follow(RefreshTimer::Resets, [] {  // the server counts the day's hearts
    Friends::GetAllFriends(nullptr);
    Friends::GetHeartList();
  });
}

void Panel_Friends::OnOpen() {
  isInvalidateDelete = false;
  togRoot->Choose(MyFriends);
  // Hearts are asked for although the first tab shows friends, because the dot on the Love tab is
  // drawn whichever tab is open.
  Friends::GetHeartList();
}

// The chat mode holds for one showing, so the caller has to set it again before the next one.
void Panel_Friends::OnClose() { isChat = false; }
void Panel_Friends::AfterClose() {
  RedEventManager::Raise(RedEvent::Friend);
  if (auto hud = UI::Hud()) hud->action->CheckCharEvent();
}

void Panel_Friends::OnToggleChange(int index) {
  ResetDel();
  switch (index) {
    case MyFriends: OnMyFriendsClick(); break;
    case NearPlayer: OnNearPlayerClick(); break;
    case Find: OnFindClick(); break;
    case Love: OnLoveClick();
  }
  // Draws directly instead of through Invalidate, so that the new rows are in place before the
  // list is put back to its start. A page without a scroll view is left alone.
  OnInvalidate();
  if (auto list = togRoot->pages->Child(index)->Get<ScrollView>()) list->Reset();
}

// No callback is needed, since the redraw hangs on Friends::Changed.
void Panel_Friends::OnMyFriendsClick() { Friends::GetAllFriends(nullptr); }
void Panel_Friends::OnNearPlayerClick() { Friends::GetNearBy(Bind(this, &Panel_Friends::OnNearbyResult)); }
void Panel_Friends::OnLoveClick() { Friends::GetHeartList(); }
void Panel_Friends::OnFindClick() {
  m_found = nullptr;
  Child("Pages/FindFriend/Label_Msg")->SetActive(false);
}

void Panel_Friends::OnHeartCame() {
  // A hidden panel needn't ask, because OnOpen fetches the hearts anyway.
  if (IsVisible()) Friends::GetHeartList();
}

void Panel_Friends::OnNearbyResult() {
  if (Friends::allNearby.empty()) UI::FloatingMessage("NearByNull");
  else SOUND::PlaySound(SOUND_PATH::BtnClick3);
}

// --- what it shows

void Panel_Friends::OnInvalidate() {
  // The flag is cleared before the tab is chosen. Choosing leads through OnToggleChange back to
  // this method, and a flag still set would send it round again.
  if (std::exchange(isInvalidateDelete, false)) return togRoot->Choose(MyFriends);
  using Mode = ListItem_Friends::Mode;
  // The count is -1 instead of 0 while an answer is awaited and there is nothing to show yet. With
  // no players it is -1 during the request and 0 after it; with three players it is 3 either way.
  const auto fill = [&](std::string_view grid, const List<Shared<Friend>>& players, Mode mode, bool isAsked = false) {
    FillList<ListItem_Friends>(Child(grid), isAsked && players.empty() ? -1 : players.Count(),
                               [&](auto& row, int i) { row.Init(players[i], mode); });
  };
  // With the last friend gone the removal mode must end here, because OnDeleteClick refuses an
  // empty list before it gets to switch the mode off.
  if (Friends::allFriends.empty()) ResetDel();
  const Mode usual = isChat ? Mode::Chat : Mode::Heart;
  switch (togRoot->Index()) {
    case MyFriends: fill("Pages/MyFriends/grid", Friends::allFriends, isDel ? Mode::Delete : usual); break;
    case NearPlayer:
      fill("Pages/NearPlayer/grid", Friends::allNearby, Mode::Stranger, NET::IsAsked(PKS_CZ_PLAYER_NEARBY::messageId));
      break;
    case Find:
      // Makes a list of one record or none, so a search result goes through the same filling as
      // the other tabs.
      fill("Pages/FindFriend/FindResult", List<Shared<Friend>>(m_found ? 1 : 0, m_found), Mode::Stranger);
      break;
    case Love:
      // Sorts the shared list itself, just before the rows read it by index.
      Friends::SortHearList();
      FillList<ListItem_FriendsLove>(Child("Pages/Love/grid"), Friends::heartList.Count(),
                                     [](auto& row, int i) { row.Init(Friends::heartList[i]); });
  }
  ShowCounts();
  UpdateRedDot();
  Child<Label>("Sprite_Delete/Label")->SetText(TEXT::LABEL(isDel ? "FriendRemoveDone" : "FriendRemove"));
}

void Panel_Friends::UpdateRedDot() { Child("togRoot/Sprite_Love/event")->SetActive(Friends::IsShowRedDot()); }

void Panel_Friends::ShowCounts() {
  const auto outOf = [](const char* key, int count, int most) {
    return Format("{0}{1}/{2}", TEXT::LABEL(key), count, most);
  };
  // Both stay empty on the other two tabs, which wipes the numbers of the tab shown before.
  std::string count, hearts;
  if (togRoot->Index() == MyFriends) {
    count = outOf("FriendsCnt", Friends::allFriends.Count(), Friends::FriendsMaxCnt());
    hearts = outOf("SendLoveCnt", Friends::SendHeartCnt(), Friends::SendHeartLimit());
  } else if (togRoot->Index() == Love) {
    count = Format(TEXT::LABEL("TodayLoveCnt"), Format("[FF9AC4]{0}[-]", Friends::heartList.Count()));
    hearts = outOf("ReciveLoveCnt", Friends::ReceiveHeartCnt(), Friends::ReciveHeartLimit());
  }
  Child<Label>("Label_FriendsCnt")->SetText(count);
  Child<Label>("Label_SRLoveCnt")->SetText(hearts);
}

// --- what the player does

void Panel_Friends::OnDeleteClick() {
  if (Friends::allFriends.empty()) return UI::FloatingMessage("FriendsCntZero");
  SOUND::PlaySound(SOUND_PATH::BtnClick3);
  // The tab is chosen before isDel is turned round, since OnToggleChange resets it. From the Love
  // tab, isDel is false after the change and then becomes true; the other order would lose the
  // mode again.
  if (togRoot->Index() != MyFriends) togRoot->Choose(MyFriends);
  isDel = !isDel;
  Invalidate();
}

void Panel_Friends::OnFindOkClick() {
  constexpr int Longest = 10;
  // The former result is dropped first, so it doesn't stay on show when one of the checks below
  // ends the search.
  m_found = nullptr;
  Invalidate();
  auto input = Child<Input>("Pages/FindFriend/Input");
  const std::string name(Trim(input->Value()));
  if (name.empty()) return;
  // The player's own name and the friends' names are compared in the form in which names are
  // shown, while the request is made from the typed text.
  const std::string shown = NET::AsShown(name);
  if (shown == PLAYER::CurrentActorInfo()->name) return UI::FloatingMessage("CantAddSelf");
  if (VekUtil::CheckWord(name)) return UI::FloatingMessage("BARRACK_CREATE_FAILED_BAD_WORD");
  // Emptied only after the checks for the own name and for bad words, so a refused text stays in
  // the field to be corrected.
  input->SetValue("");
  if (std::ranges::any_of(Friends::allFriends, [&](auto& one) { return one->name == shown; }))
    return UI::FloatingMessage("AlreadyisFriend");
  // At most the first 10 characters are sent.
  Friends::Find(TextPart(name, 0, Longest), Bind(this, &Panel_Friends::FindResult));
}

// Null means nobody was found: the page's message appears, and the redraw leaves the result list
// empty.
void Panel_Friends::FindResult(Shared<Friend> found) {
  m_found = std::move(found);
  Child("Pages/FindFriend/Label_Msg")->SetActive(!m_found);
  if (!m_found) UI::FloatingBox("Can't Find AnyBody");
  Invalidate();
}
