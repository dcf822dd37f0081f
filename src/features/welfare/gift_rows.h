#pragma once
#include "features/welfare/welfare.h"
#include "ui/view.h"

// A gift with its rewards, and the button that claims it.
class ListItem_Welfare final : public View {
 public:
  void Init(Shared<WelfareGift> gift);

 protected:
  void Created() override;

 private:
  void ShowCaption();
  void InitBtnState(WelfareGiftState state, TimeSpan wait);
  void OnWaitOver();
  void OnReviveClick();

  Shared<WelfareGift> m_gift;
};

// A day of the month; a tap on today's signs for it.
class ListItem_Welfare1 final : public View {
 public:
  void Init(Shared<WelfareGift> day);

 protected:
  void Clicked() override;

 private:
  Shared<WelfareGift> m_day;
};

// On the shared part List, scrolled to one of them.
void FillGifts(Ptr<Object> list, const WelfareGifts& gifts, int targetIndex);
