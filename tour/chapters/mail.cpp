// The mailbox: reading letters, and taking what they bring.
#include "practice/mail.h"

#include "player/bag.h"
#include "tour/chapter.h"
#include "tour/playing.h"
#include "tour/servers.h"

namespace tour {
namespace {

enum { Refreshment = 31003, HealingPotion = 31001, SweepTicket = 50004, Gear = 30111, Box = 31113 };

void TakeAnAttachment() {
  // Counted before the letter is opened, so the checks hold whatever the player owned already.
  const int gold = Gold(), tickets = Owned(SweepTicket);
  Tap("Widget_Function/Sprite_Mail");
  Picture("the mailbox");
  Tap("Panel_Email/ListItem_Email[本周的委托报酬]");
  Picture("a letter");
  Tap("Panel_Email/EmailDetail/Sprite_FuncBtn");
  ExpectEqual("gold", Gold, gold + 8000);
  ExpectEqual(
      "tickets", [] { return Owned(SweepTicket); }, tickets + 5);
  // A letter leaves the list once its gift is taken. ComeBack checks that it stays away after a
  // restart.
  WaitUntilGone("Panel_Email/ListItem_Email[本周的委托报酬]");
}

void Browse() {
  Tap("Panel_Email/ListItem_Email[停驴维护]");
  Tap("Panel_Email/Sprite_Right");
  WaitFor("Panel_Email/Sprite_BindWXBtn");
  Picture("a letter without a gift");
  TapAndRead("Panel_Email/Sprite_BindWXBtn", "[绑定成功]");
  Tap("Panel_Email/EmailDetail/Sprite_FuncBtn");
  WaitFor("Panel_Email/ListItem_Email[绑定成功]");
}

void TakeItems() {
  const int refreshing = Owned(Refreshment), healing = Owned(HealingPotion);
  Tap("Panel_Email/Tab2");
  Picture("items that wait");
  // This button takes one item only. The potions for healing have to wait for the button that
  // takes everything, so each way is checked by its own count.
  Tap("Panel_Email/ListItem_Email[提神药剂]/Sprite_FuncBtn");
  ExpectEqual(
      "refreshing potions", [] { return Owned(Refreshment); }, refreshing + 10);
  Tap("Panel_Email/Sprite_GetAllBtn");
  ExpectEqual(
      "healing potions", [] { return Owned(HealingPotion); }, healing + 20);
  Picture("nothing left", 2);
  Tap("Panel_Email/Sprite_Close");
  // Sent last, with the mailbox closed, so that ComeBack finds a letter after the restart that was
  // never opened.
  practice::SendMail(OnServer(), {"面包房的小麦", "又烤焦了", "……这一炉就不卖了，送给你吧。", {{HealingPotion, 1}}});
}

void ComeBack() {
  Tap("Widget_Function/Sprite_Mail");
  // Waiting for this letter first shows that the list is filled. In an empty list the other letter
  // would be missing too, and the next check would prove nothing.
  WaitFor("Panel_Email/ListItem_Email[又烤焦了]");
  Expect("what was taken is gone", [] { return !Sees("Panel_Email/ListItem_Email[本周的委托报酬]"); });
}

void OverfillTheBag() {
  CloseScreens();
  // The box comes before the places are counted, so it has its own. OpenABoxWithAFullBag needs it
  // when nothing more fits.
  practice::Give(OnServer(), Box, 1);
  const int held = Owned(Gear), room = practice::FreePlaces(OnServer());
  // The server's count and the game's must agree before anything is built on the number.
  ExpectEqual(
      "free places", [] { return PLAYER::PackCntMax() - PLAYER::GetPackgeItemCnt(); }, room);
  // Two more than fit: with 30 places free, 32 are given, 30 reach the bag and 2 wait in the
  // mailbox as "x2".
  practice::Give(OnServer(), Gear, room + 2);
  ExpectEqual(
      "in the bag", [] { return Owned(Gear); }, held + room);
  ExpectText("Panel_Chat/ScrollView", "邮");
  WaveOffNewItems();
  Tap("Widget_Function/Sprite_Mail");
  Tap("Panel_Email/Tab2");
  ExpectText("Panel_Email/Items/ListItem_Email", "x2");
  Tap("Panel_Email/Sprite_GetAllBtn");
  Picture("the bag is full");

  // One piece less makes one place. Taking everything then brings one of the two that wait, and
  // "x1" remains.
  if (!practice::Pay(OnServer(), Gear, 1)) Mistake("no room was made");
  ExpectEqual(
      "in the bag", [] { return Owned(Gear); }, held + room - 1);
  Tap("Panel_Email/Sprite_GetAllBtn");
  ExpectEqual(
      "in the bag", [] { return Owned(Gear); }, held + room);
  ExpectText("Panel_Email/Items/ListItem_Email", "x1");
}

void OpenABoxWithAFullBag() {
  CloseScreens();
  Tap("Sprite_Inventory");
  // OverfillTheBag has left the box in a bag without a free place, so the game has to say that the
  // contents go to the mailbox.
  TapItem("Panel_PackageNew", Box);
  Tap("Panel_ItemDetail/[使用]");
  TapAndRead("Panel_UseItem/Sprite_UseBtn", "[会寄存到邮箱]");
}

const Chapter chapter("mail", {},
                      {{"an attachment", TakeAnAttachment},
                       {"browsing", Browse},
                       {"items", TakeItems},
                       Restart(),
                       {"it is kept", ComeBack},
                       {"a full bag", OverfillTheBag},
                       {"a box with more than it can hold", OpenABoxWithAFullBag}});

}  // namespace
}  // namespace tour
