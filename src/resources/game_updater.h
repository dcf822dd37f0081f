#pragma once
#include <deque>
#include <string>
#include <string_view>

#include "engine/core/component.h"
#include "net/awaited.h"
#include "resources/version_asset_data.h"

namespace engine {
class HttpRequest;
}
class GameDownLoader;
class GameLoader;
class GuideUI;

// Brings the downloaded archives in line with the server's list, then goes on to the title scene. It may be cut off at
// any moment: the next start checks and repairs all.
class GameUpdater final : public engine::Component {
 public:
  bool ParseRemoteResList(std::string_view str);                  // false: this is no resource list
  void RunUpdaterResource();                                      // also after each "retry"
  bool IsVerifyVersion(std::string_view strRemoteVersion) const;  // whether that is the local version
  void EnterTitle();  // the last step: the tables, what the title scene needs, and that scene

  ResourceList mStreamAssetResList;  // what came with the program
  std::string mstrDestVersion;       // what the server has
  Awaited awaitsServers;             // the list of game servers, which is of no use after the end of the update

 private:
  using Archives = std::deque<base::Shared<VersionAssetData>>;
  void Created() override;
  void OnUpdateDestLoaded(const engine::HttpRequest& request);
  engine::Routine UpdateNewRes();
  engine::Routine CompareWithRVL();
  void DeleteLowVersionRes(const Archives& archives);
  float GetDownLoadResSize() const;  // in KiB
  void OnYesDownLoadAssets();
  void OnDownloadCompleted();
  engine::Routine UpdateStreamRes();
  void OnMoveAssetCompleted();
  engine::Routine FinishUpdate();
  void WriteLocalRVL();
  engine::Routine PreLoadRes();
  void OnUpdateError();
  void OnErrorQuit();
  void ShowInfo(const char* word);
  void ShowError(const char* word);

  base::Ref<GuideUI> muiGuide;
  base::Ref<GameLoader> mGameLoader;
  base::Ref<GameDownLoader> mdownloader;
  ResourceList mPersistResList;  // as the last complete update has left it
  ResourceList mRemoteResList;
  Archives mDownloadResList, mMoveResList;  // to fetch; to copy from what came with the program
  std::string mstrLocalVersion, resVersion;
};
