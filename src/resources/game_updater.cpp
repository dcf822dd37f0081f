#include "resources/game_updater.h"

#include "base/not_built.h"
#include "engine/scene.h"
#include "resources/guide_ui.h"
#include "resources/preload_manager.h"
#include "resources/tables.h"

void GameUpdater::EnterTitle() { Start(PreLoadRes()); }

Routine GameUpdater::PreLoadRes() {
  co_await Seconds(0.1);
  ResManager::InitResData();
  co_await Seconds(0.5);
  PreloadManager::StartPreload("Title");
  Scene::Load("Title");
}

STUB void GameUpdater::ParseRemoteResList(std::string_view) { NOT_BUILT("GameUpdater::ParseRemoteResList"); }
STUB void GameUpdater::RunUpdaterResource() {
  NOT_BUILT("GameUpdater::RunUpdaterResource");
  EnterTitle();
}
STUB bool GameUpdater::IsVerifyVersion(std::string_view) {
  NOT_BUILT("GameUpdater::IsVerifyVersion");
  return false;
}

STUB void GuideUI::CreateBackPanel() { NOT_BUILT("GuideUI::CreateBackPanel"); }
STUB void GuideUI::ShowInfo(std::string_view) { NOT_BUILT("GuideUI::ShowInfo"); }
STUB Ptr<Object> GuideUI::ShowMBox(int, std::string_view, Callback<void()>, Callback<void()>, std::string_view) {
  NOT_BUILT("GuideUI::ShowMBox");
  return nullptr;
}
