#pragma once
#include <string>
#include <string_view>

#include "engine/component.h"
#include "resources/version_asset_data.h"

// Brings the downloaded archives in line with the server's list, then goes on to the title scene.
class GameUpdater final : public engine::Component {
 public:
  void ParseRemoteResList(std::string_view str);
  void RunUpdaterResource();
  bool IsVerifyVersion(std::string_view strRemoteVersion);
  void EnterTitle();  // the last step: the tables, what the title scene needs, and that scene

  ResourceList mStreamAssetResList;  // what came with the program
  std::string mstrDestVersion;       // what the server has

 private:
  engine::Routine PreLoadRes();
};
