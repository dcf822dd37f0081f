/*
 * Runs the panel of one ability book and the host around it, which switches between the book, the
 * results of ten re-rolls and a description. The host finds its panels in OnAwake and passes calls
 * from one to another, so they need not know each other. Re-rolling reads the locks from the
 * toggles, checks them and the coin, and sends the request through the book; the answer comes back
 * after the book has been updated, and OnInvalidate repaints from it. The prices shown are also
 * the ones checked before sending.
 */
#include "features/pet_tree/panel_pet_ability_book.h"

#include "base/format.h"
#include "base/number.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/taps.h"
#include "engine/controls/toggle.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/pet_tree/book_cover.h"
#include "features/pet_tree/need_material.h"
#include "features/pet_tree/panel_pet_description.h"
#include "features/pet_tree/panel_pet_xi_lian_10_times.h"
#include "features/pet_tree/pet_tree.h"
#include "player/card_info.h"
#include "player/limit_id.h"
#include "player/verification.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/ui.h"

COMPONENT(Panel_PetBookChildren)
COMPONENT(Panel_PetAbilityBook, UpdateXiLianCost)

// --- the host

void Panel_PetBookChildren::OnAwake() {
  UI::AddPanel(this);
  xiLianPanel = Child<Panel_PetAbilityBook>("Panel_PetAbilityBook");
  xiLian10TPanel = Child<Panel_PetXiLian10Times>("Panel_PetXiLian10Times");
  desPanel = Child<Panel_PetDescription>("Panel_PetDescription");
}

void Panel_PetBookChildren::OpenAbilityBook(Shared<AbiltyBook> book) {
  // Results still waiting come first, so they must be chosen or given up before the book is
  // re-rolled again. Their locks are not known here, so none are passed.
  if (!book->tenResults.empty()) return OpenXiLian10Times(std::move(book), {});
  SetVisible(true);
  xiLianPanel->Open(std::move(book));
}

void Panel_PetBookChildren::OpenNewBook(int position) {
  // This follows a server answer, and the player may have moved on by then.
  if (UI::IsWanted<Panel_PetBookChildren>()) OpenAbilityBook(PetTree::AbilityBooks.At(position));
}

// The results are paid for: they show even when the book was put away meanwhile.
void Panel_PetBookChildren::OpenXiLian10Times(Shared<AbiltyBook> book, const AbiltyBook::Locks& locks) {
  SetVisible(true);
  xiLianPanel->Open(book);
  // This has to follow Open, which brings the parts into view. Hiding the parts instead of closing
  // the panel leaves it ready behind the results, with its toggles as they were.
  xiLianPanel->SetInView(false);
  xiLian10TPanel->Open(std::move(book), locks);
}

void Panel_PetBookChildren::OpenDescription(std::string_view title, std::string_view content) {
  SetVisible(true);
  desPanel->Open(title, content);
}

void Panel_PetBookChildren::ResetAbilityBookPos() {
  // The panel is found in OnAwake, and this may be called before that.
  if (xiLianPanel) xiLianPanel->SetInView(true);
}
void Panel_PetBookChildren::InvalidateAbilityBook() { xiLianPanel->OnInvalidate(); }
void Panel_PetBookChildren::LockToggleOnChange(int line, bool locked) { xiLianPanel->LockToggleOnChange(line, locked); }
void Panel_PetBookChildren::OnXiLian10TBtnClick() { xiLianPanel->OnXiLian10TBtnClick(); }
void Panel_PetBookChildren::RefreshIQ() { xiLianPanel->RefreshCoin(); }
bool Panel_PetBookChildren::XiLian10TVisible() const { return xiLian10TPanel->IsOpen(); }
int Panel_PetBookChildren::GetStarCnt(const List<Star>& stars) {
  // Only perfect lines count: two perfect lines out of three open ones give 2.
  return static_cast<int>(std::ranges::count_if(stars, &Star::IsSolid));
}

// --- the book

void Panel_PetAbilityBook::OnAwake() {
  parentPanel = object->GetAbove<Panel_PetBookChildren>();
  Clicks({{"GetIQ", &Panel_PetAbilityBook::ShowGetMaterial},
          {"Help", &Panel_PetAbilityBook::OnHelpBtnClick},
          {"XiLian", &Panel_PetAbilityBook::OnXiLianBtnClick},
          {"XiLian10T", &Panel_PetAbilityBook::OnXiLian10TBtnClick},
          {"Enable", &Panel_PetAbilityBook::OnEnableBtnClick},
          {"EnableAll", &Panel_PetAbilityBook::OnEnableAllBtnClick}});
  PetTree::RefershCoin += Bind(this, &Panel_PetAbilityBook::RefreshCoin);
}

void Panel_PetAbilityBook::Open(Shared<AbiltyBook> book) {
  Show();
  // The parts may still be hidden from the last time ten results were shown.
  SetInView(true);
  myBook = std::move(book);
  OnInvalidate();
}

void Panel_PetAbilityBook::OnClose() {
  // Locks belong to one visit; without this the next book would open with the toggles of the last
  // one.
  for (auto& lock : object->AllBelow<Toggle>(true)) lock->SetSilently(false);
}

void Panel_PetAbilityBook::SetInView(bool inView) {
  for (Object* part : object->Children()) part->SetActive(inView);
}

Ptr<Object> Panel_PetAbilityBook::LineAt(int index) const { return Child("Sheet/Line" + ToText(index + 1)); }

// --- what it shows

void Panel_PetAbilityBook::OnInvalidate() {
  Child<BookCover>("Sheet/Cover")->Init(myBook);
  mLabels["Name"]->SetText(myBook->Book()->Material->CNName());
  mLabels["XiLian"]->SetText(TEXT::LABEL("PetXiLian"));
  mLabels["XiLian10T"]->SetText(TEXT::LABEL("PetXiLian10T"));
  mLabels["DiaCnt2"]->SetText(ToText(myBook->PropOpenFee1()));
  mLabels["DiaCnt3"]->SetText(ToText(myBook->PropOpenFee2()));
  // Each button stays as long as the line it leads to is closed: the second line for Enable, the
  // third for EnableAll.
  mSprites["Enable"]->object->SetActive(!myBook->A2().CanCast());
  mSprites["EnableAll"]->object->SetActive(!myBook->A3().CanCast());
  // The lines go before the costs, because drawing a line shows or hides its lock, and the price
  // counts only locks that are shown.
  for (int i = 0; i < AbiltyBook::kLines; ++i) UpdateAttr(i);
  Child("Sheet/TenFold")->SetActive(Verification::Verify(LIMIT::TenfoldRecast));
  RefreshCoin();
  UpdateXiLianCost();
  // Comes last and repaints other covers too, such as those under the nests. They don't call back
  // here, so this can't go round in a loop.
  BookCover::booksChanged();
}

void Panel_PetAbilityBook::UpdateAttr(int index) {
  auto& line = myBook->Lines[static_cast<std::size_t>(index)];
  // The colour tag ends at [-], so the range stays plain: a grade 1 roll of 40 out of 10 to 50
  // reads "[35a2ff]Name+40[-] (10～50)". The text is used only if the line was rolled.
  ShowBookLine(*LineAt(index), *myBook, index,
               Format("{0}{1}+{2}[-] ({3}～{4})", line.nColor(), line.Name(), line.Count, line.Min, line.Max));
}

void Panel_PetAbilityBook::RefreshCoin() {
  mLabels["IQ"]->SetText(TEXT::LABEL("IQ"));
  mLabels["IQValue"]->SetText(ToText(PetTree::CoinCount()));
}

void Panel_PetAbilityBook::UpdateXiLianCost() {
  // A toggle can report a change before a book was ever opened here.
  if (!myBook) return;
  const auto costs = myBook->CostsWith(Locks());
  cost1t = costs.once;
  cost10t = costs.tenTimes;
  mLabels["IQCnt"]->SetText(ToText(cost1t));
  mLabels["IQCnt10T"]->SetText(ToText(cost10t));
}

AbiltyBook::Locks Panel_PetAbilityBook::Locks() const {
  AbiltyBook::Locks locks{};
  for (int i = 0; i < AbiltyBook::kLines; ++i) {
    auto lock = LineAt(i)->Find("lock");
    // A toggle left on under a hidden lock doesn't count, so a closed line can't raise the price.
    locks[static_cast<std::size_t>(i)] = lock->Active() && lock->Get<Toggle>()->Value();
  }
  return locks;
}
// With two lines open and both locked, 2 >= 2: nothing would be left to re-roll.
bool Panel_PetAbilityBook::CheckIsLockAll() const { return std::ranges::count(Locks(), true) >= myBook->OpenLines(); }
void Panel_PetAbilityBook::LockToggleOnChange(int line, bool locked) {
  LineAt(line)->GetBelow<Toggle>()->SetValue(locked);
}

// --- re-rolling

void Panel_PetAbilityBook::Recast(int times) {
  // Locks are checked before the coin, so a player with every line locked isn't sent off to gather
  // coin for nothing.
  if (CheckIsLockAll()) return UI::FloatingMessage("Pet_AttrAllLock");
  // Spares a request that would be refused; the server still has the last word, and its own
  // refusal is handled in the answer.
  if (PetTree::CoinCount() < (times == 1 ? cost1t : cost10t)) {
    UI::FloatingBox(TEXT::LABEL("NOT_ENOUGH_INTELLIGENCE"));
    return ShowGetMaterial();
  }
  myBook->Recast(Locks(), times,
                 Bind(this, times == 1 ? &Panel_PetAbilityBook::OnXiLian : &Panel_PetAbilityBook::OnXiLian10T));
}

// When a line is at its best, the button rests, so that the player sees the line before rolling it away.
void Panel_PetAbilityBook::OnXiLian(const PKS_ZC_RecastResult& m) {
  if (m.result == PKS_ZC_RecastResult::RESULT::SUCCESS) {
    // ResRecast has already put the new lines into the book, so repainting is enough.
    OnInvalidate();
    // Locked lines are left out: one that was perfect before would otherwise hold up the button
    // after each roll.
    const auto locked = Locks();
    for (std::size_t i = 0; i < locked.size(); ++i)
      if (!locked[i] && myBook->Lines[i].IsPerfect())
        mSprites["XiLian"]->object->GetOrAdd<engine::TapRest>()->Begin(1.5f);
  }
  if (m.result == PKS_ZC_RecastResult::RESULT::NOT_ENOUGH_INTELLIGENCE)
    UI::MessageBox_YesNo(TEXT::LABEL("NOT_ENOUGH_INTELLIGENCE"), "MESSAGE_YES", "MESSAGE_NO", nullptr,
                         SOUND_PATH::BuyFaild);
}

void Panel_PetAbilityBook::OnXiLian10T(const PKS_ZC_RecastResult& m) {
  if (m.result == PKS_ZC_RecastResult::RESULT::SUCCESS)
    parentPanel->OpenXiLian10Times(PLAYER::AbilityBooks.At(m.books[0].positionid), Locks());
  if (m.result == PKS_ZC_RecastResult::RESULT::NOT_ENOUGH_INTELLIGENCE)
    UI::MessageBox_YesNo(TEXT::LABEL("NOT_ENOUGH_INTELLIGENCE"), "MESSAGE_YES", "MESSAGE_NO");
}

void Panel_PetAbilityBook::ShowGetMaterial() {
  // Nothing happens while the ways are already on view or the ten results are open.
  if (!UI::IsPanelVisible("Panel_GetMaterial") && !parentPanel->XiLian10TVisible())
    Ways()->Show(CurrenciesType::WisdomValue);
}

void Panel_PetAbilityBook::OnHelpBtnClick() {
  Ways()->Hide();
  parentPanel->OpenDescription(TEXT::LABEL("PetXiLianRuleTitle"), TEXT::LABEL("PetXiLianRuleText"));
}

// --- opening lines; the server knows whether the diamonds are there

void Panel_PetAbilityBook::AskForLines(const char* key, int fee, Callback<void()> yes) {
  UI::MessageBoxInfo1(Format(TEXT::LABEL(key), fee), "MESSAGE_YES", "MESSAGE_NO", false, "UI",
                      Bind(this, [yes](bool isYes) {
                        // A "no" ends here; nothing has been sent yet.
                        if (isYes) yes();
                      }));
}

template <class Message>
void Panel_PetAbilityBook::OnOpenAttr(const Message& m) {
  if (m.result == Message::RESULT::SUCCESS) UI::TradeSucceeded(TRADE_TYPE::OpenSuccess(), SOUND_PATH::BuySuccess);
  // Runs for refusals too, since a line found to be open already has been written into the book. A
  // lack of diamonds never gets here, as the book handles that itself.
  OnInvalidate();
}

void Panel_PetAbilityBook::OnEnableBtnClick() {
  AskForLines("PetPropOpenUseDiamond", myBook->PropOpenFee1(), Bind(this, [this] {
                myBook->OpenAbilityAttribute2(Bind(this, &Panel_PetAbilityBook::OnOpenAttr<PKS_ZC_AbilityOpenSlot2>));
              }));
}

void Panel_PetAbilityBook::OnEnableAllBtnClick() {
  auto open = Bind(this, [this] {
    // Looked up again when the player agrees, as the second line may have been opened while the
    // question was on screen.
    if (myBook->A2().CanCast())
      myBook->OpenAbilityAttribute3(Bind(this, &Panel_PetAbilityBook::OnOpenAttr<PKS_ZC_AbilityOpenSlot3>));
    else myBook->OpenAbilityAttribute2And3(Bind(this, &Panel_PetAbilityBook::OnOpenAttr<PKS_ZC_AbilityOpenSlot2And3>));
  });
  // With fees of 100 and 300, the question names 300 if the second line is open and 400 for both
  // if it isn't.
  if (myBook->A2().CanCast()) AskForLines("PetPropOpenUseDiamond", myBook->PropOpenFee2(), open);
  else AskForLines("PetPropsOpenUseDiamond", myBook->PropOpenFee1() + myBook->PropOpenFee2(), open);
}
