/*
 * Runs the money checks and the boxes that ask before a purchase, in worlds where the player owns
 * nothing. Texts are compared with their keys, because PrepareScreens lets a missing text read as
 * its key. Boxes are answered through real taps on their buttons, and the tests watch which
 * callback runs and whether the box goes away.
 */
#include "ui/purchase.h"

#include "engine/widgets/label.h"
#include "ui/panel_message_box_info.h"
#include "world.h"

namespace {
struct PurchaseScreens : World {
  PurchaseScreens() { PrepareScreens(); }
};
int g_declined = 0;
}  // namespace

TEST(Purchase, AsksWhenMoneyIsShort) {  // nobody holds any
  PurchaseScreens world;
  // True means that the player is short, so a price of 0 gives false even with an empty purse.
  EXPECT_FALSE(UI::CheckMoneyEnough(0));
  // The false keeps the message box from opening; only the answer comes back.
  EXPECT_TRUE(UI::CheckMoneyEnough(1, false));
  EXPECT_FALSE(world.ui.Has("Panel_MessageBox(Clone)"));
  // The amount is larger than a signed 32-bit number can hold, so it must not be narrowed on its
  // way.
  EXPECT_TRUE(UI::CheckDiamondEnough(3'000'000'000));
  EXPECT_EQ(world.ui["Panel_MessageBox(Clone)"]["Label_Message"].Text(), "NOTENOUGH_DIAMOND");
  UI::OnPayFinish = [] { ++g_declined; };
  world.Run(0.3f);
  world.ui["Panel_MessageBox(Clone)"].Click("Button_No");
  // The tap on No and this call together may count only one refusal.
  UI::PayBoxCallBack(false);
  EXPECT_EQ(g_declined, 1);
}

TEST(Purchase, ShowsWhatABuyCosts) {
  PurchaseScreens world;
  UI::MessageBoxInfo(MESSAGE_BUYTYPE::DIAMOND, MESSAGE_TARGETTYPE::ENTERTIMES, {.costVal = 50, .restTimeVal = 3});
  auto box = world.ui["Panel_MessageBoxInfo(Clone)"];
  EXPECT_EQ(box["Label_CostVal"].Text(), "50");
  EXPECT_EQ(box["Label_BuyVal"].Text(), "");
  EXPECT_FALSE(box["Sprite_Cost1"].Shown());
  world.Run(0.3f);
  box.Click("Button_Close");
  EXPECT_FALSE(world.ui.Has("Panel_MessageBoxInfo(Clone)"));
}

TEST(Purchase, AnExchangeIsPossibleOrUsedUp) {
  PurchaseScreens world;
  world.Template("UI/Sample", R"(<DrawPanel size="600,300"><ExchangeBox name="Panel_MessageBoxInfo2"/></DrawPanel>)");
  Part part = OBJ::CreateObject("UI/Sample", world.ui.object, true);
  auto box = part["Panel_MessageBoxInfo2"]->Get<Panel_MessageBoxInfo2>();
  // Static, so that the lambda can reach it without a capture.
  static std::string answers;
  box->BindCallback([](bool isYes) { answers += isYes ? "yes" : "no"; });
  box->Init({.message = "buy", .message1 = "get", .icon1 = "diamond", .icon2 = "Virtue", .price1 = 20, .price2 = 500});
  world.Frame();
  EXPECT_TRUE(part["CoinGroup"].Shown());
  EXPECT_EQ(part["Label_Price2"].Text(), "500");
  part.Click("Button_Yes");
  EXPECT_EQ(answers, "yes");
  EXPECT_FALSE(part["Panel_MessageBoxInfo2"].Shown());
  // The same box is filled a second time, and must swap the coin view for the other one.
  box->Init({.isCanBuy = false});
  world.Frame();
  EXPECT_TRUE(part["VIPGroup"].Shown());
  EXPECT_EQ(part["Label_Yes"].Text(), "CheckAuthority");
}
