/*
 * Runs the code that depends on the device against a phone whose properties the tests set freely.
 * The phone's figures go through grading and through the screen layout, and the notification rows
 * go from a table into the store before the phone is told to show them.
 */
#include "engine/platform/device.h"
#include "app/phone_native_util.h"
#include "app/push_manager.h"
#include "app/ui_adapter_util.h"
#include "config/data_list_manager.h"
#include "engine/platform/storage.h"
#include "engine/platform/window.h"
#include "temp_folder.h"

namespace {
// Installs itself when built and withdraws when destroyed, so declaring one is enough and no
// pointer to a dead phone remains.
struct Phone final : Device {
  std::string version = "6.0", processor;
  int memory = 4, frequency = 2'000'000, notch = 0, shown = 0;
  bool card = true;
  Phone() { Use(this); }
  ~Phone() override { Use(nullptr); }
  bool HasGraphicsCard() override { return card; }
  int MemoryFigure() override { return memory; }
  int ProcessorFigure() override { return frequency; }
  std::string SystemVersion() override { return version; }
  std::string ProcessorName() override { return processor; }
  bool HasNotch() override { return notch > 0; }
  int NotchHeight() override { return notch; }
  void ShowNotifications() override { ++shown; }
};
}  // namespace

TEST(Device, IsGraded) {
  DataListManager::inst.Parse("", R"(<idspace id="CPUModel"><row id="1" name="Fast" value="Android_High"/></idspace>)");
  // Versions 4.4, 8 and 10 decide the grade whatever the memory. At 6.0 memory decides first: 2 is
  // low and 6 is high. With 4, the processor's name is searched for a table name, so "A Fast one"
  // finds "Fast". An unlisted name gives "middle", an empty one "Android_Middle".
  struct Case {
    const char* version;
    int memory, frequency;
    const char *processor, *grade;
  } cases[] = {
      {"4.4", 8, 0, "", "Android_Low"},
      {"10", 1, 0, "", "Android_High"},
      {"8", 1, 0, "", "Android_High"},
      {"6.0", 2, 0, "", "Android_Low"},
      {"6.0", 6, 0, "", "Android_High"},
      {"6.0", -1, 1'399'999, "", "Android_Low"},
      {"6.0", 4, 2'000'000, "", "Android_Middle"},
      {"6.0", 4, 2'000'000, "A Fast one", "Android_High"},
      {"6.0", 4, 2'000'000, "Other", "middle"},
  };
  Phone phone;
  for (auto& c : cases) {
    phone.version = c.version;
    phone.memory = c.memory;
    phone.frequency = c.frequency;
    phone.processor = c.processor;
    EXPECT_EQ(PhoneNativeUtil::GetPhoneGraduation(), c.grade) << c.version << " " << c.memory << " " << c.processor;
  }
  // Without a graphics card even version 10 is graded low.
  phone.version = "10";
  phone.card = false;
  EXPECT_EQ(PhoneNativeUtil::GetPhoneGraduation(), "Android_Low");
}

TEST(Device, TheScreenLeavesTheNotchFree) {
  Phone phone;
  // The layout is 720 high, so widths shrink by 720 / 1080: 2340 becomes 1560. A notch of 80
  // becomes 53, taken off both sides: 1560 - 2 * 53 = 1454.
  Screen::SetResolution(2340, 1080, true);
  EXPECT_EQ(UIAdapterUtil::GetFullScreenSize(), (Vector2{1560, 720}));
  phone.notch = 80;
  UIAdapterUtil::InitAdapterSize();
  EXPECT_EQ(UIAdapterUtil::adapterLeftSize.x, 53);
  EXPECT_EQ(UIAdapterUtil::GetFullScreenSizeIPhoneX(), (Vector2{1454, 720}));
  // With a height of 960 the scale is 720 / 960 = 0.75 and the bottom lies half the height below
  // the centre.
  UIAdapterUtil::SetManualHeight(960);
  EXPECT_EQ(UIAdapterUtil::GetScale(), 0.75f);
  EXPECT_EQ(UIAdapterUtil::GetBottom(), -480);
}

TEST(Device, GetsTheNotifications) {
  TempFolder folder;
  Phone phone;
  auto push = [&](const char* rows) {
    DataListManager::inst.Parse("", std::string("<idspace id=\"Push\">") + rows + "</idspace>");
    PushManager::Inst().GetPushList();
    PushManager::Inst().UpdatePush();
  };
  push(R"(<row id="1" title="A" msg="a" time="12:00"/><row id="2" title="B" msg="b" time="18:00"/>)");
  EXPECT_EQ(Store::GetInt("NoticeMaxCnt"), 2);
  EXPECT_EQ(Store::GetText("NoticeTitle2"), "B");
  // The shorter list leaves NoticeTime2 from the first one in the store, so NoticeMaxCnt tells
  // which entries are valid. The row has no msg, and the old text "a" must not stay.
  push(R"(<row id="1" title="C" time="9:00"/>)");
  EXPECT_EQ(Store::GetInt("NoticeMaxCnt"), 1);
  EXPECT_EQ(Store::GetText("NoticeTitle1") + Store::GetText("NoticeMsg1") + Store::GetText("NoticeTime2"), "C18:00");
  EXPECT_EQ(phone.shown, 2);
}
