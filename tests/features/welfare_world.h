#pragma once
#include "app/game_manager.h"
#include "app/refresh_timer.h"
#include "engine/widgets/label.h"
#include "player/player_world.h"
#include "temp_folder.h"
#include "ui/panel_toast.h"

// A player of level 30 at noon, on a device of its own, with two items and one VIP level.
struct WelfareWorld : PlayerWorld {
  WelfareWorld() {
    Folders::Use(folder.path, folder.path, package);
    PrepareScreens();
    At("2026-05-04 12:30:00");
    Table(R"(<idspace id="Card"><row id="30001" name="30001" ItemName="Ore" Type="2" Quality="2" IsVisible="1"/>
        <row id="30002" name="30002" ItemName="Fur" Type="2" Quality="2" IsVisible="1"/></idspace>)");
    Table(
        R"(<idspace id="VIP"><row id="0" OfflineRewardDiamond="10" RedPacketWallOpenNum="3" WipeoutObtainFreq="5"/></idspace>)");
  }
  std::string package = Folders::Package();
  TempFolder folder;

  void At(const char* time) {
    RefreshTimer::Sync(time, time);
    GameManager::SetLoginTime(DateTime::Parse(time));
  }

  // Whether a toast has shown this since the last call.
  bool Told(std::string_view text) {
    bool told = false;
    for (auto& toast : ui->AllBelow<Panel_DungeonToast>()) {
      for (auto& label : toast->object->AllBelow<Label>()) told = told || label->Text() == text;
      engine::Destroy(toast->object);
    }
    return told;
  }
};
