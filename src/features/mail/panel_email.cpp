/*
 * Shows the mailbox screen, with one tab for letters and one for item piles, and lets the player
 * read and collect them. Opening it chooses the letters tab, which asks EmailManager for a new
 * listing; the answer invalidates the panel, and OnInvalidate fills the chosen tab from
 * EmailManager's lists. A click on a letter's row, or a step to its neighbour, asks for the text,
 * which arrives in DetailResult and becomes curEmail. Collecting goes through the record or
 * EmailManager, and the answers return to the panel, since the rows bind their callbacks to it and
 * not to themselves.
 */
#include "features/mail/panel_email.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "config/game_constants.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/platform/http.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/mail/account_binding.h"
#include "features/mail/email_manager.h"
#include "net/messages/mail.h"
#include "net/questions.h"
#include "player/bag.h"
#include "player/card_info.h"
#include "scene/sound.h"
#include "ui/item_cell.h"
#include "ui/notices.h"
#include "ui/rewards.h"
#include "ui/tab_bar.h"
#include "ui/text_format.h"
#include "ui/ui.h"
#include "ui/wait.h"

COMPONENT(Panel_Email)
COMPONENT(ListItem_Email)

static bool BagHasRoom() {
  // Compares only the number of places used with the limit: 99 of 100 passes, while 100 of 100
  // shows the message and returns false, and the callers then send nothing.
  if (PLAYER::GetPackgeItemCnt() < PLAYER::PackCntMax()) return true;
  UI::FloatingMessage("PackFullMap");
  return false;
}
static void TellCollected() { UI::TradeSucceeded(TRADE_TYPE::BoxGetSuccess(), SOUND_PATH::BuySuccess); }

void Panel_Email::OnAwake() {
  UI::AddPanel(this);
  tabGroup = Child<TabBar>("TabGroup");
  tabGroup->chosen = Bind(this, &Panel_Email::OnTab);
  Clicks({{"Close", &Panel_Email::OnCloseClick},
          {"FuncBtn", &Panel_Email::OnFuncBtnClick},
          {"GetAllBtn", &Panel_Email::OnGetAllBtnClick},
          {"Left", &Panel_Email::OnLeftClick},
          {"Right", &Panel_Email::OnRightClick},
          {"BindWXBtn", &Panel_Email::OnBindWXClick}});
  // OnRemind takes no letters from its message, it only counts; a changed count is the sign to ask
  // for the list again.
  Follow([] { return EmailManager::reminders; }, Bind(this, &Panel_Email::LookForLetters));
  Follow(RefreshTimer::Resets, Bind(this, &Panel_Email::LookForLetters));  // old ones are thrown away
  Follow(RefreshTimer::Minute);                                            // how long things are still kept
}

void Panel_Email::OnOpen() { tabGroup->Choose(Letters); }

void Panel_Email::OnClose() {
  // CheckRedDot weighs emailList, so it must run before the list is cleared, or letters would no
  // longer count. Without a complete listing it is skipped, because an empty list then says
  // nothing about the box.
  if (std::exchange(m_hasLetters, false)) EmailManager::CheckRedDot();
  EmailManager::emailList.clear();
  curEmail = nullptr;
}

void Panel_Email::OnTab(int index) {
  if (index == Letters) ShowGongGao();
  else ShowWuZi();
  // The pages must lie in the same order as the values of Tab, because the tab's index picks the
  // page.
  tabGroup->pages->Child(index)->GetBelow<ScrollView>()->Reset();
}

void Panel_Email::ShowGongGao() {
  curEmail = nullptr;
  // The request goes out before the redraw, so that ShowList already sees it as asked and doesn't
  // present an empty list as the result.
  EmailManager::Open(Bind(this, &Panel_Email::OpenResult));
  OnInvalidate();
}
void Panel_Email::ShowWuZi() {
  curEmail = nullptr;
  OnInvalidate();
}

// The present list is outdated, and no longer shows whether the box is empty.
void Panel_Email::LookForLetters() {
  m_hasLetters = false;
  EmailManager::Open(Bind(this, &Panel_Email::OpenResult));
}

void Panel_Email::OpenResult() {
  // The answer may come after the panel was closed; the flag then stays false.
  m_hasLetters = IsVisible();
  Invalidate();
}

// --- what it shows

void Panel_Email::OnInvalidate() {
  if (tabGroup->Index() == Letters) Init();
  else InitWuZi();
  UpdateTabRed();
}

// Only switches the letter's sheet on or off. Its text is written by ShowDetail, so a new listing
// neither rewrites the open letter nor scrolls it back.
void Panel_Email::Init() {
  ShowList("Pages/Letters/ScrollView/grid", EmailManager::emailList, 5100);
  Child("Pages/Letters/EmailDetail")->SetActive(curEmail != nullptr);
  Child("Pages/Letters/Unopened")->SetActive(!curEmail && !EmailManager::emailList.empty());
}

void Panel_Email::InitWuZi() {
  ShowList("Pages/Items/ScrollView/grid", EmailManager::rewardList, 5101);
  Child("Pages/Items/Sprite_GetAllBtn")->SetActive(!EmailManager::rewardList.empty());
}

void Panel_Email::ShowList(std::string_view grid, const List<Shared<Email>>& mails, int description) {
  const bool isAsked = tabGroup->Index() == Letters && NET::IsAsked(PKS_CZ_EMAIL_OPENE_BOX::messageId);
  // -1 stands for "not known yet": letters were asked for and there are none to show. Once the
  // answer has come, an empty box gives 0, and letters that are still listed remain visible while
  // a new listing is on its way.
  FillList<ListItem_Email>(Child(grid), isAsked && mails.empty() ? -1 : mails.Count(), [&](auto& row, int i) {
    // Compared by Uid and not by pointer, since each listing builds its records anew while
    // curEmail keeps the earlier one.
    row.Init(*this, mails[i], curEmail && curEmail->Uid == mails[i]->Uid);
  });
  Child<Label>("Label_MailCnt")->SetText(ToText(mails.Count()));
  Child<Label>("Label_MailDesc")->SetText(TEXT::LABEL(description));
}

// The tabs' names count from 1, unlike the values of Tab. Letters need an unread one for the dot,
// for items a single pile is enough.
void Panel_Email::UpdateTabRed() {
  SetTabRed(1, EmailManager::isEmailRedCnt() > 0);
  SetTabRed(2, EmailManager::isRewardRedCnt() > 0);
}
void Panel_Email::SetTabRed(int index, bool enable) { Child(Format("TabGroup/Tab{0}/red", index))->SetActive(enable); }

// Needs curEmail to be set. It writes the whole sheet and scrolls it to the top.
void Panel_Email::ShowDetail() {
  auto sheet = Child("Pages/Letters/EmailDetail");
  const auto write = [&](std::string_view name, std::string_view text) {
    sheet->FindDeep(name)->Get<Label>()->SetText(text);
  };
  write("Label_TitleText", curEmail->Title);
  write("Label_Detail", curEmail->Detail);
  write("Label_Sender", "—— " + curEmail->SenderName);
  write("Label_RewardTitle", TEXT::LABEL("EmailReward"));
  // The same test decides in OnFuncBtnClick, so the button's text and its action agree.
  write("Label_FuncText", TEXT::LABEL(curEmail->HasAttachment() ? "EmailCollect" : "EmailClose"));
  sheet->Find("Body")->Get<ScrollView>()->Reset();
  sheet->Find("Sprite_BindWXBtn")->SetActive(curEmail->Title == AccountBinding::LetterTitle);

  std::vector<UI::Reward> attached;
  for (auto* things : {&curEmail->ResRewardDic, &curEmail->ItemRewardDic})
    for (auto& [id, count] : *things) attached.push_back({id, count});
  sheet->Find("Attachment")->SetActive(curEmail->HasAttachment());
  FillRewards(sheet->Find("Attachment/Rewards"), attached);
}

// --- letters

// The open letter may have left the list, since it has been read. Its neighbours are then found by its age.
void Panel_Email::Browse(int step) {
  // A letter still listed at index 1 leads to 0 or 2. If it is gone, with time 5 among times 9, 7
  // and 4, two are newer: step -1 gives index 1, the 7, and step 1 gives index 2, the 4. A step
  // forward adds nothing there, because the next older letter has moved into its place.
  int index = EmailManager::GetEmailIdx(curEmail->Uid);
  if (index >= 0) index += step;
  else index = EmailManager::CountNewerThan(*curEmail) + std::min(step, 0);
  if (index < 0) return UI::FloatingMessage("FirstEmail");
  if (index >= EmailManager::emailList.Count()) return UI::FloatingMessage("LastEmail");
  UI::Wait();
  EmailManager::emailList[index]->GetDetail(Bind(this, &Panel_Email::DetailResult));
}

void Panel_Email::DetailResult(Shared<Email> letter) {
  // Released before the checks, so the wait also ends when the letter is gone or the player has
  // closed the panel or changed the tab.
  UI::ReleaseWait();
  if (!letter || !IsVisible() || tabGroup->Index() != Letters) return;
  curEmail = std::move(letter);
  // With curEmail set, this switches the sheet on and marks the row; ShowDetail then fills the
  // sheet.
  OnInvalidate();
  ShowDetail();
}

void Panel_Email::OnFuncBtnClick() {
  if (!curEmail->HasAttachment()) return OnMaskBtnClick();
  if (BagHasRoom()) curEmail->Receive(Bind(this, &Panel_Email::ReceiveResult));
}

// After a failure the letter stays open, so the player can try again. After a success the message
// appears even if the panel was closed meanwhile, but only a visible panel loads the list anew.
void Panel_Email::ReceiveResult(const PKS_ZC_ATTACHMENT_PICKUP& m) {
  if (m.Result != PKS_ZC_ATTACHMENT_PICKUP::RESULT::SUCCESS) return;
  TellCollected();
  if (IsVisible()) OnMaskBtnClick();
}

void Panel_Email::OnMaskBtnClick() { ShowGongGao(); }

Routine Panel_Email::DoBindWX() {
  const auto request = Http::Get(AccountBinding::Address());
  co_await request;
  // A failed request ends here and changes nothing.
  if (request->Error().empty()) AccountBinding::TakeReply(request->Text());
}

Routine Panel_Email::DoMsg(bool isAll) {
  if (!isAll && !curEmail) co_return;
  // Numbers and names are gathered before the first wait, because curEmail may change or become
  // null while the boxes are shown one by one.
  std::vector<std::pair<int, std::string>> things;
  for (auto& [id, amount] : isAll ? EmailManager::resRewardDic : curEmail->ResRewardDic)
    things.emplace_back(amount, GetResName(id));
  for (auto& [id, count] : isAll ? EmailManager::itemRewardDic : curEmail->ItemRewardDic)
    things.emplace_back(count, ItemRow(id).GetString("ItemName"));
  for (const auto& thing : things) {
    UI::FloatingBox(Format(TEXT::MESSAGE("GetCoin"), thing.first, thing.second));
    co_await Seconds(1);
  }
}

// An id of 3 gives the label "Coin3"; ids outside 1 to 7 give an empty name.
std::string Panel_Email::GetResName(int id) { return id >= 1 && id <= 7 ? TEXT::LABEL("Coin" + ToText(id)) : ""; }

// --- items

void Panel_Email::OnGetAllBtnClick() {
  if (BagHasRoom()) EmailManager::GetAllReward(Bind(this, &Panel_Email::OnGetAllReward));
}

void Panel_Email::OnGetAllReward(const PKS_ZC_UPDATE_EMAILITEMS& m) {
  // An empty RemoveList here means a refusal. The list needs no redraw, as EmailManager has
  // invalidated the panel before it runs this.
  if (!m.RemoveList.empty()) TellCollected();
}

// --- a row

void ListItem_Email::Init(Panel_Email& panel, Shared<Email> mail, bool isOpen) {
  // A letter is opened by a click anywhere on its row, a pile is collected by its own button.
  myPanel = &panel;
  myInfo = mail;
  const bool isLetter = mail->EmailType == Email::Kind::Letter;
  Child("plain")->SetActive(!isOpen);
  Child("chosen")->SetActive(isOpen);
  Child("Sprite_Icon")->SetActive(isLetter);
  Child("Slot")->SetActive(!isLetter);
  Child("Sprite_FuncBtn")->SetActive(!isLetter);
  Child("Sprite_Flag")->SetActive(isLetter && !mail->IsRead);
  Child<Label>("Label_Desc")->SetText(isLetter ? mail->Title : mail->RewardName());
  Child<Label>("Label_From")->SetText(isLetter ? mail->SenderName : mail->Description());
  Child<Label>("Label_Date")->SetText(mail->SendTime.ToString("yyyy-MM-dd"));
  Child<Label>("Label_DelTime")->SetText(isLetter ? "" : mail->DelTime());
  if (isLetter) {
    // An attachment takes precedence over the open or closed envelope; whether such a letter is
    // unread is then told by the flag alone.
    Child<Sprite>("Sprite_Icon")->SetSpriteName(mail->HasAttachment() ? "e_Gift" : mail->Icon());
    Listen(object).click = Bind(this, &ListItem_Email::OnBgClick);
  } else {
    ItemLook look = LookOf(Share::CardInfo(mail->data));
    look.count = "x" + UI::CellAmount(ToText(mail->Count));
    Child<ItemCell>("Slot")->Show(look);
    Listen(Child("Sprite_FuncBtn")).click = Bind(this, &ListItem_Email::OnGetBtnClick);
  }
}

void ListItem_Email::OnBgClick() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  myInfo->GetDetail(Bind(myPanel.Get(), &Panel_Email::DetailResult));
}

void ListItem_Email::OnGetBtnClick() {
  if (BagHasRoom()) myInfo->Get(Bind(myPanel.Get(), &Panel_Email::OnGetAllReward));
}
