// Small things that sit on templates, icons and effects, and how screens fit the device.
#include "config/data_list_manager.h"
#include "engine/core/scene.h"
#include "engine/platform/input_device.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "screens.h"
#include "ui/emoticon.h"
#include "ui/icons.h"
#include "ui/message_box.h"
#include "ui/panel_dialog.h"
#include "ui/small_panels.h"
#include "ui/small_widgets.h"
#include "ui/ui_label.h"
#include "ui/ui_object_stat.h"

TEST(Widgets, ADialogueStampFadesAway) {
  Screens world;
  world.Table(
      R"(<idspace id="Dialog"><row id="1" name="end" Caption="老柯" Text="谢谢你。" ImgName="None" Complete="true"/></idspace>)");
  // "None" stands for no dialogue, so the panel isn't even made.
  UI::Dialog("None");
  EXPECT_FALSE(UI::FindPanel("Panel_Dialog"));
  UI::Dialog("end");
  auto panel = world.ui["Panel_Dialog(Clone)"];
  EXPECT_EQ(panel["Label_Talker"].Text(), "老柯");
  // An ImgName of "None" switches the portrait off.
  EXPECT_FALSE(panel["Sprite_Portrait"]->Get<Sprite>()->IsEnabled());
  auto stamp = panel["Sprite_Complete"]->Get<Sprite>();
  // The three checks follow the stamp over time: still full after 1.9 s, half gone at 3.0 s and
  // switched off by 4.1 s.
  world.Run(1.9f);
  EXPECT_EQ(stamp->Alpha(), 1);
  world.Run(1.1f);
  EXPECT_NEAR(stamp->Alpha(), 0.5f, 0.05f);
  world.Run(1.1f);
  EXPECT_FALSE(stamp->IsEnabled());
  // An unknown name must not leave the earlier dialogue standing.
  UI::Dialog("no such row");
  EXPECT_FALSE(UI::IsPanelVisible("Panel_Dialog"));
}

TEST(Widgets, RulesCloseWithATouchBesideThem) {
  Screens world;
  auto rules = world.Open<Panel_Instruction>();
  rules->Init("规则", "一二三");
  EXPECT_EQ(rules["Scroll View/Label_Detail"].Text(), "一二三");
  world.Run(0.5f);
  // Fed by hand, because Part::Click aims at a part and this touch has to land beside the window,
  // near the corner of the screen. Press and release get a frame each.
  InputDevice::FeedTouch(0, TouchPhase::Began, {20, 20});
  world.Frame();
  InputDevice::FeedTouch(0, TouchPhase::Ended, {20, 20});
  world.Frame();
  EXPECT_FALSE(rules->IsVisible());
}

TEST(Widgets, CaptionsComeByKey) {
  Screens world;
  world.Table(R"(<idspace id="String_UILabel"><row id="1" name="YES" chs="好"/></idspace>)");
  auto part = world.Show(
      R"(<DrawPanel><Label name="a" key="YES" text="?"/><Label name="b" key="none" text="stays"/></DrawPanel>)");
  EXPECT_EQ(part["a"].Text(), "好");
  // A key without a row leaves the text from the template in place.
  EXPECT_EQ(part["b"].Text(), "stays");
}

TEST(Widgets, MenuIconsFollowTheDate) {
  Screens world;
  // Dates and icons pair up by position, and the latest date already reached decides. For the
  // first row that is 2001-06-01, the second, so the icon is diamond. The second row has reached
  // no date and falls back to its defaultIcon; a sprite without a row keeps what it has.
  world.Table(
      R"(<idspace id="MenuIconConfig"><row id="1" name="Sprite_Fest" atlas="Common" date="2000-01-01|2001-06-01|2999-01-01"
      icon="coin|diamond|virtue" effect="" defaultIcon="lock"/>
    <row id="2" name="Sprite_Later" atlas="Common" date="2999-01-01" icon="coin" effect="" defaultIcon="lock"/></idspace>)");
  auto part = world.Show(
      R"(<DrawPanel><Sprite name="Sprite_Fest" sprite="x"/><Sprite name="Sprite_Later" sprite="x"/><Sprite name="Sprite_Other" sprite="x"/></DrawPanel>)");
  for (auto& [name, icon] : {std::pair("Sprite_Fest", "diamond"), {"Sprite_Later", "lock"}, {"Sprite_Other", "x"}}) {
    auto sprite = part[name]->Get<Sprite>();
    UI::CheckSprite(sprite);
    EXPECT_EQ(sprite->SpriteName(), icon);
  }
}

TEST(Widgets, EffectsEndAfterTheirLife) {
  Screens world;
  world.Table(
      R"(<idspace id="UIEffect"><row id="1" name="glow" path="UI/Glow" life="0.5"/><row id="2" name="lost" path="UI/Lost" life="0"/></idspace>)");
  world.Template("Effect/UI/Glow", "<Object/>");
  auto place = world.NewObject("place");
  // A Ref turns empty once its object is destroyed, which is how the end of the effect is seen
  // below.
  Ref<Object> effect = UI::AddEffect(place, "glow", {5, 6, 0});
  EXPECT_EQ(effect->LocalPosition(), Vector3(5, 6));
  EXPECT_EQ(effect->Layer(), LayerNumber("UI"));
  world.Run(0.6f);
  EXPECT_FALSE(effect);
  // This one has a row but no template, the next has no row at all; both give null and no broken
  // object.
  EXPECT_FALSE(UI::AddEffect(place, "lost"));
  EXPECT_FALSE(UI::AddEffect(place, "no row"));
}

TEST(Widgets, EmoticonsRunTheirFramesAndEnd) {
  Screens world;
  world.Table(R"(<idspace id="Emoticon"><row id="1" name="a" Duration="2" FileName="7" AtlasNumber="0" Animation="3"/>
      <row id="2" name="b" AtlasNumber="5"/></idspace>)");
  auto part = world.Show(R"(<Object components="Emoticon" atlasList="Common"><Sprite name="Icon"/></Object>)");
  auto emoticon = part->Get<Emoticon>();
  emoticon->Bind(DataListManager::inst.GetData("Emoticon", 1), 1);
  auto icon = part["Icon"]->Get<Sprite>();
  std::string frames;
  // Collects the last character of the sprite's name after each step of 0.06 s. The picture
  // changes at every second step, at 0.12, 0.24, 0.36 and 0.48 s, and after the third it starts
  // again with the first.
  for (int i = 0; i < 8; ++i) {
    emoticon->Process(0.06f);
    frames += icon->SpriteName().back();
  }
  EXPECT_EQ(frames, "12233112");
  // 8 * 0.06 + 1.6 = 2.08 s in total, just past the Duration of 2.
  emoticon->Process(1.6f);
  EXPECT_FALSE(emoticon->IsAlived());
  // The second row lacks Duration, FileName and Animation, and Bind throws rather than going on
  // with made-up values.
  EXPECT_THROW(emoticon->Bind(DataListManager::inst.GetData("Emoticon", 2), 1), MissingValue);
}

TEST(Widgets, TheStatPlateSlides) {
  Screens world;
  auto part = world.Show(
      R"(<Object components="UIObject_Stat"><Label name="Label_ATKkey"/><Label name="Label_ASPDvalue"/></Object>)");
  EXPECT_EQ(part["Label_ATKkey"].Text(), "ATK");
  auto plate = part->Get<UIObject_Stat>();
  plate->Hide();
  // A second Hide must not push the plate further than the one slide to -400.
  plate->Hide();
  world.Run(0.4f);
  EXPECT_EQ(part->LocalPosition().x, -400);
  plate->Show({.attack_speed = 800});
  world.Run(0.4f);
  EXPECT_EQ(part->LocalPosition().x, 0);
  // The value is 1000 / 800 = 1.25, so a smaller attack_speed shows a larger number.
  EXPECT_EQ(part["Label_ASPDvalue"].Text(), "1.25");
}
