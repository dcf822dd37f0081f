#pragma once
#include <string>

#include "engine/core/component.h"
#include "resources/web_stream_loader.h"

class GameUpdater;
class GuideUI;

// The first component of the first scene: it starts the channel's SDK and the log, asks the update server for its
// version and its lists, and hands over to the updater. A failure opens a box with "retry" and "quit"; only a
// missing server list is replaced by the one that came with the program.
class Launcher final : public engine::Component {
 public:
  void CurrentVersionHandler(const std::string& version);
  void LoadGameConfigFile();

 private:
  void Started() override;
  void Init();
  void SetRootPath();
  engine::Routine DelayConfig();
  void InitConfig();
  void RunLogSystem();
  void InitUI();
  void OnVersionLoadCallback(const std::string& url, WebLoadStatus status, const std::string& content);
  void CheckVersionUpdate();
  void StartNetCheck();
  void RunStartGuide();
  void LoadResourceFile();
  void OnResLoadCallback(const std::string& url, WebLoadStatus status, const std::string& content);
  void LoadServerConfigFile();
  void OnServerLoadCallback(const std::string& url, WebLoadStatus status, const std::string& content);
  void Quit();
  void ShowInfo(const char* word);
  void ShowError(const char* word, void (Launcher::*retry)());

  base::Ref<GuideUI> mGuideUI;
  base::Ref<WebStreamLoader> mWebStreamLoader;
  base::Ref<GameUpdater> mGameUpdater;
};
