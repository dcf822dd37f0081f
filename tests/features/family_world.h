/*
 * Sets up a player in a camp with the tables that families need, and offers helpers that act as
 * the server and as the player's hands. OpenHome sends the membership, opens the camp panel on its
 * family tab and then delivers the details. OpenHome, Screen, Answer and Told all let time run on,
 * which matters to tests that count seconds.
 */
#pragma once
#include "app/refresh_timer.h"
#include "features/camps/camp_manager.h"
#include "features/camps/panel_camp.h"
#include "features/family/family_manager.h"
#include "features/social_world.h"
#include "net/messages/family.h"

// Anna (uid 7) of camp 1, for whom families are open.
struct FamilyWorld : SocialWorld {
  static constexpr int Anna = 7, Home = 40;

  FamilyWorld() {
    PLAYER::campType = static_cast<Util::CampType>(1);
    Table(R"(<idspace id="CampTitle"/>)");
    Table(R"(<idspace id="FamilyLevel"><row id="2" MemberCount="30" PracticeMaxLevel="3"/></idspace>)");
    Table(R"(<idspace id="exp"><row id="3" name="family" level1="100" level2="500" level3="900"/>
               <row id="4" name="familyPractice" level1="10" level2="22" level3="36" level4="52"/></idspace>)");
    Table(R"(<idspace id="ConstConfig"><row id="1" FamilyApplyAllDelta="600" CreateFamilyCost="500" DailyBlessTotal="2"
               DiamondBlessTotal="1" FamilyPracticeUnlock="1:1|2:3" FamilyBattleEnable="true"/></idspace>)");
  }

  static PKS_ZC_FAMILY_MEMBER_INFO Member(int uid, int title, int contributed = 0, bool online = true) {
    return {uid, "M" + std::to_string(uid), "Knight", 30, contributed, "no date", online, title, ""};
  }
  // The family's page, as the server describes it.
  Part OpenHome(List<PKS_ZC_FAMILY_MEMBER_INFO> members) {
    // The first member's title becomes the player's own, so the list must not be empty and its
    // first entry decides what the player may do.
    Receive(PKS_ZC_FAMILY_NOTIFY{.fild = Home, .title = members[0].title, .level = 2});
    UI::GetPanel<Panel_Camp>()->Init(Panel_Camp::FamilyTab);
    Part society = Open<Panel_Camp>();
    Receive(
        PKS_ZC_FAMILY_DETAIL_INFO{Anna, Home, 2, 2, "", 300, "Welcome", "At eight", members.Count(), "Oak", members});
    Run(0.5f);
    return society;
  }
  Part Screen(const std::string& name) {
    Run(0.5f);
    // A screen is an instance of its prefab and carries "(Clone)" after the prefab's name. The
    // half second before gives it time to appear.
    return ui[name + "(Clone)"];
  }
  void Answer(bool yes) { Screen("Panel_MessageBox").Click(yes ? "Button_Yes" : "Button_No"); }
  // Whether the current notice has these words. Waits until it has gone, to make way for the next.
  bool Told(std::string_view words) {
    const bool told = Shows(words);
    Run(2);
    return told;
  }
};
