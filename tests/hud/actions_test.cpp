// What the HUD offers to do with others, and what it counts.
#include "actors/zone.h"
#include "base/date_time.h"
#include "config/text.h"
#include "engine/platform/storage.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/camps/honor_battle_manager.h"
#include "features/dungeons/dungeon_info.h"
#include "features/dungeons/run_rewards.h"
#include "features/family/family_party.h"
#include "hud/widget_honor_battle_info.h"
#include "hud/widget_hud_target.h"
#include "hud/widget_party_timer.h"
#include "hud/widget_physical_recover.h"
#include "ui/ui.h"

namespace {
struct Hud : Zone {
  Hud() { PrepareScreens(); }
  template <class T>
  Ptr<T> Hang() {
    // Hangs the widget straight on the UI root, with no panel around it, so that a test can call
    // its methods itself.
    return UI::CreateObjectItem<T>(UI::GetRoot());
  }
};
}  // namespace

TEST(HudTarget, APlayerCanBeBlocked) {
  Hud hud;
  hud.Enter(8, {1, 0});
  hud.Frame();
  auto card = hud.Hang<Widget_Hud_Target>();
  card->OnInit(hud[8].Info);
  card->ShowPopList();
  card->object->SetLocalPosition({0, 250, 0});
  hud.Frame(2);
  Part part(card->object);
  EXPECT_EQ(part["Sprite_Friend"].Get<Sprite>()->SpriteName(), "friendAdd");
  // The store may outlast a test, so the key, the id of actor 8, is removed before and after. The
  // click alone must not block: the key appears once the box is answered with Yes.
  Store::Delete("8");
  part.Click("Sprite_Forbid");
  hud.Run(0.5f);
  EXPECT_FALSE(Store::Has("8"));
  hud.ui["Panel_MessageBox(Clone)"].Click("Button_Yes");
  hud.Run(0.3f);
  EXPECT_TRUE(Store::Has("8"));
  Store::Delete("8");
  Store::Save();
  EXPECT_FALSE(part["PopList"].Shown());
}

TEST(HudHonour, EmptyPlacesAreHidden) {
  Hud hud;
  auto board = hud.Hang<Widget_HonorBattleInfo>();
  board->UpdateSingleInfo({"Ann", 1, 12, Util::CampType::Royal}, 1);
  board->UpdateSingleInfo({}, 2);
  // Place 4 is filled as well and must leave Ann in the first one; the entry without a name hides
  // place 2.
  board->UpdateSingleInfo({"nobody", 1, 1}, 4);
  Part part(board->object);
  EXPECT_EQ(part["Fir"]["Label_Name"].Text(), "Ann");
  EXPECT_EQ(part["Fir"]["Sprite_Camp"].Get<Sprite>()->SpriteName(), "hjwd");
  EXPECT_FALSE(part["Sec"].Shown());
}

TEST(HudParty, CountsOnItsDay) {
  Hud hud;
  GameManager::partySeconds = 24 * 3600;
  GameManager::updateEXPPeriod = 60;
  // Without party days 61 seconds pass and neither the time nor the experience moves, though the
  // period is 60.
  GameManager::familyPartyDic.Clear();
  auto timer = hud.Hang<Widget_PartyTimer>();
  Part part(timer->object);
  const std::string before = part["Label_RestTime"].Text();
  hud.Run(61);
  EXPECT_EQ(part["Label_RestTime"].Text(), before);
  EXPECT_EQ(part["Label_EXP"].Text(), "0");
  timer->SetEnabled(false);
  // All seven days get an entry, so the result doesn't hang on the day the test runs; one period
  // of 60 seconds fits into the 61.
  for (int day = 0; day < 7; ++day) GameManager::familyPartyDic.Set(day, TimeSpan());
  timer->SetEnabled(true);
  hud.Run(61);
  EXPECT_NE(part["Label_RestTime"].Text(), before);
  EXPECT_NE(part["Label_EXP"].Text(), "0");
}
