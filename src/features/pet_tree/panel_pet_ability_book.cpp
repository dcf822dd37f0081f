#include "features/pet_tree/panel_pet_ability_book.h"

#include "base/format.h"
#include "base/number.h"
#include "config/game_constants.h"
#include "config/text.h"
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
#include "player/verification.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/ui.h"

COMPONENT(Panel_PetBookChildren)
COMPONENT(Panel_PetAbilityBook, UpdateXiLianCost)

void Panel_PetBookChildren::OnAwake() { UI::AddPanel(this); }

void Panel_PetBookChildren::OpenAbilityBook(Shared<AbiltyBook> book) {
  SetVisible(true);
  Child<Panel_PetAbilityBook>("Panel_PetAbilityBook")->Open(std::move(book));
}

void Panel_PetAbilityBook::OnAwake() {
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
  SetInView(true);
  myBook = std::move(book);
  OnInvalidate();
}

void Panel_PetAbilityBook::OnClose() {
  for (auto& lock : object->AllBelow<Toggle>(true)) lock->SetSilently(false);
}

void Panel_PetAbilityBook::SetInView(bool inView) {
  for (Object* part : object->Children()) part->SetActive(inView);
}

Ptr<Object> Panel_PetAbilityBook::LineAt(int index) const { return Child("Sheet/Line" + ToText(index + 1)); }
Ptr<Panel_PetXiLian10Times> Panel_PetAbilityBook::TenResults() const {
  return object->Parent()->GetBelow<Panel_PetXiLian10Times>();
}

// --- what it shows

void Panel_PetAbilityBook::OnInvalidate() {
  constexpr int kTenFoldLimit = 46;
  Child<BookCover>("Sheet/Cover")->Show(myBook);
  mLabels["Name"]->SetText(myBook->Book()->Material->CNName());
  mLabels["XiLian"]->SetText(TEXT::LABEL("PetXiLian"));
  mLabels["XiLian10T"]->SetText(TEXT::LABEL("PetXiLian10T"));
  mLabels["DiaCnt2"]->SetText(ToText(myBook->PropOpenFee1()));
  mLabels["DiaCnt3"]->SetText(ToText(myBook->PropOpenFee2()));
  mSprites["Enable"]->object->SetActive(!myBook->Lines[1].CanCast());
  mSprites["EnableAll"]->object->SetActive(!myBook->Lines[2].CanCast());
  for (int i = 0; i < AbiltyBook::kLines; ++i) ShowLine(i);
  Child("Sheet/TenFold")->SetActive(Verification::Verify(kTenFoldLimit));
  RefreshCoin();
  UpdateXiLianCost();
  BookCover::booksChanged();
}

void Panel_PetAbilityBook::ShowLine(int index) {
  auto& line = myBook->Lines[static_cast<std::size_t>(index)];
  const bool open = index == 0 || line.CanCast();
  std::string text = TEXT::LABEL(open ? "PetPropEmpty" : "PetPropDisabled");
  if (line.IsRolled())
    text = Format("{0}{1}+{2}[-] ({3}～{4})", line.nColor(), line.Name(), line.Count, line.Min, line.Max);
  auto part = LineAt(index);
  part->Find("text")->Get<Label>()->SetText(text);
  part->Find("star")->SetActive(line.IsPerfect());
  part->Find("lock")->SetActive(open);
}

void Panel_PetAbilityBook::RefreshCoin() {
  mLabels["IQ"]->SetText(TEXT::LABEL("IQ"));
  mLabels["IQValue"]->SetText(ToText(PetTree::CoinCount()));
}

void Panel_PetAbilityBook::UpdateXiLianCost() {
  if (!myBook) return;
  mLabels["IQCnt"]->SetText(ToText(myBook->CostLock(Locks())));
  mLabels["IQCnt10T"]->SetText(ToText(myBook->CostLockX10(Locks())));
}

AbiltyBook::Locks Panel_PetAbilityBook::Locks() const {
  AbiltyBook::Locks locks{};
  for (int i = 0; i < AbiltyBook::kLines; ++i) {
    auto lock = LineAt(i)->Find("lock");
    locks[static_cast<std::size_t>(i)] = lock->Active() && lock->Get<Toggle>()->Value();
  }
  return locks;
}
void Panel_PetAbilityBook::LockToggleOnChange(int line, bool locked) {
  LineAt(line)->GetBelow<Toggle>()->SetValue(locked);
}

// --- re-rolling

void Panel_PetAbilityBook::Recast(int times) {
  const auto locks = Locks();
  if (std::ranges::count(locks, true) >= myBook->OpenLines()) return UI::FloatingMessage("Pet_AttrAllLock");
  if (PetTree::CoinCount() < (times == 1 ? myBook->CostLock(locks) : myBook->CostLockX10(locks))) {
    UI::FloatingBox(TEXT::LABEL("NOT_ENOUGH_INTELLIGENCE"));
    return ShowGetMaterial();
  }
  myBook->Recast(locks, times,
                 Bind(this, times == 1 ? &Panel_PetAbilityBook::OnXiLian : &Panel_PetAbilityBook::OnXiLian10T));
}

void Panel_PetAbilityBook::OnXiLian(const PKS_ZC_RecastResult& m) {
  if (m.result == PKS_ZC_RecastResult::RESULT::SUCCESS) OnInvalidate();
  if (m.result == PKS_ZC_RecastResult::RESULT::NOT_ENOUGH_INTELLIGENCE)
    UI::MessageBox_YesNo(TEXT::LABEL("NOT_ENOUGH_INTELLIGENCE"), "MESSAGE_YES", "MESSAGE_NO", nullptr,
                         SOUND_PATH::BuyFaild);
}

// The results are paid for: they show even when the book was put away meanwhile.
void Panel_PetAbilityBook::OnXiLian10T(const PKS_ZC_RecastResult& m) {
  if (m.result == PKS_ZC_RecastResult::RESULT::NOT_ENOUGH_INTELLIGENCE)
    UI::MessageBox_YesNo(TEXT::LABEL("NOT_ENOUGH_INTELLIGENCE"), "MESSAGE_YES", "MESSAGE_NO");
  if (m.result != PKS_ZC_RecastResult::RESULT::SUCCESS) return;
  UI::GetPanel<Panel_PetBookChildren>()->OpenAbilityBook(PLAYER::AbilityBooks.At(m.books[0].positionid));
  SetInView(false);
  TenResults()->Open(m.books, myBook, this);
}

void Panel_PetAbilityBook::ShowGetMaterial() {
  if (!UI::IsPanelVisible("Panel_GetMaterial") && !TenResults()->IsOpen()) Ways()->Show(CurrenciesType::WisdomValue);
}

void Panel_PetAbilityBook::OnHelpBtnClick() {
  Ways()->Hide();
  object->Parent()->GetBelow<Panel_PetDescription>()->Open(TEXT::LABEL("PetXiLianRuleTitle"),
                                                           TEXT::LABEL("PetXiLianRuleText"));
}

// --- opening lines; the server knows whether the diamonds are there

void Panel_PetAbilityBook::AskForLines(const char* key, int fee, Callback<void()> yes) {
  UI::MessageBoxInfo1(Format(TEXT::LABEL(key), fee), "MESSAGE_YES", "MESSAGE_NO", false, "UI",
                      Bind(this, [yes](bool isYes) {
                        if (isYes) yes();
                      }));
}

template <class Message>
void Panel_PetAbilityBook::OnOpenAttr(const Message& m) {
  if (m.result == Message::RESULT::SUCCESS) UI::TradeSucceeded(TRADE_TYPE::OpenSuccess(), SOUND_PATH::BuySuccess);
  OnInvalidate();
}

void Panel_PetAbilityBook::OnEnableBtnClick() {
  AskForLines("PetPropOpenUseDiamond", myBook->PropOpenFee1(), Bind(this, [this] {
                myBook->OpenAbilityAttribute2(Bind(this, &Panel_PetAbilityBook::OnOpenAttr<PKS_ZC_AbilityOpenSlot2>));
              }));
}

void Panel_PetAbilityBook::OnEnableAllBtnClick() {
  auto open = Bind(this, [this] {
    if (myBook->Lines[1].CanCast())
      myBook->OpenAbilityAttribute3(Bind(this, &Panel_PetAbilityBook::OnOpenAttr<PKS_ZC_AbilityOpenSlot3>));
    else myBook->OpenAbilityAttribute2And3(Bind(this, &Panel_PetAbilityBook::OnOpenAttr<PKS_ZC_AbilityOpenSlot2And3>));
  });
  if (myBook->Lines[1].CanCast()) AskForLines("PetPropOpenUseDiamond", myBook->PropOpenFee2(), open);
  else AskForLines("PetPropsOpenUseDiamond", myBook->PropOpenFee1() + myBook->PropOpenFee2(), open);
}
