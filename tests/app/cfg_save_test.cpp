/*
 * Saves settings to CFG.xml in a temporary folder, spoils the values in memory and loads them
 * back, then feeds the loader damaged files. The settings are globals, so a test sets what it
 * wants to compare before it loads. The last test follows a phone's grade into the display
 * quality.
 */
#include "app/cfg_save.h"
#include "app/display_quality.h"
#include "app/phone_native_util.h"
#include "config/cfg.h"
#include "config/data_list_manager.h"
#include "engine/platform/device.h"
#include "features/chat/chat_manager.h"
#include "login/server_manager.h"
#include "temp_folder.h"

struct Settings : testing::Test {
  TempFolder folder;
  std::deque<int>& recent = ServerManager::Instance().RecentList;
  std::string File() { return Files::Read(folder.path + "/CFG.xml"); }
  void Load(const std::string& attributes) {
    Files::Write(folder.path + "/CFG.xml", "<Config " + attributes + "/>");
    CFG_SAVE::LoadConfig();
  }
};

TEST_F(Settings, SavedAndReadAgain) {
  CFG_SAVE::LoadConfig();
  EXPECT_TRUE(CFG::isFirEnter);
  CFG::last_logined_id = "me \"&\" you";
  CFG::last_logined_pw = "secret";
  CFG::isEnableBGM = false;
  recent = {7, 3, 12};
  CFG_SAVE::SaveConfig();
  EXPECT_EQ(File().find("secret"), std::string::npos);
  // One search covers the order of the attributes, the two decimals and the server count.
  // FIR_ENTER is written as false although the flag was true before saving.
  EXPECT_NE(File().find("GRAPHIC_CAMDISTANCE=\"23.00\" FIR_ENTER=\"false\" ServerCnt=\"3\" ServerId1=\"7\""),
            std::string::npos)
      << File();
  CFG::last_logined_id = "";
  CFG::isEnableBGM = true;
  CFG::CameraDistance = 5;
  recent.clear();
  CFG_SAVE::LoadConfig();
  EXPECT_EQ(CFG::last_logined_id, "me \"&\" you");
  EXPECT_EQ(CFG::CameraDistance, 23);
  EXPECT_FALSE(CFG::isEnableBGM);
  EXPECT_FALSE(CFG::isFirEnter);
  EXPECT_EQ(recent, (std::deque{7, 3, 12}));
}

TEST_F(Settings, DamagedFilesDontStopTheGame) {
  // An unreadable distance falls back to 23, and an unreadable count drops the list even though
  // ServerId1 is there.
  Load("SOUND_BGM='True' GRAPHIC_CAMDISTANCE='x' ServerCnt='many' ServerId1='1'");
  EXPECT_FALSE(CFG::isEnableBGM);
  EXPECT_EQ(CFG::CameraDistance, 23);
  EXPECT_TRUE(recent.empty());
  // Ids that are absent are skipped, so a count of two billion yields one entry.
  Load("ServerCnt='2000000000' ServerId2='5'");
  EXPECT_EQ(recent, (std::deque{5}));
  // Passes if the malformed file raises no exception.
  Load("LOGINED_ID='a' <<");
}

TEST_F(Settings, Quality) {
  struct Phone : Device {
    std::string version;
    int memory = 4;
    std::string SystemVersion() override { return version; }
    int MemoryFigure() override { return memory; }
    std::string ProcessorName() override { return "Fast 900 X"; }
  } phone;
  Device::Use(&phone);
  DataListManager::inst.Parse("", "<idspace id='CPUModel'><r name='900' value='Nine'/></idspace>");
  for (auto [version, grade] :
       {std::pair{"4.4", "Android_Low"}, {"10", "Android_High"}, {"8", "Android_High"}, {"7.1", "Nine"}}) {
    phone.version = version;
    EXPECT_EQ(PhoneNativeUtil::GetPhoneGraduation(), grade);
  }
  // The phone is still at 7.1, hence graded "Nine", which has no quality row yet.
  EXPECT_EQ(CFG::DisplayQuality(), 1);
  DataListManager::inst.Parse("", "<idspace id='DisplayQuality'><r name='Nine' value='2'/></idspace>");
  EXPECT_EQ(CFG::DisplayQuality(), 2);
}
