/*
 * Compares the archives on disk with the server's list, fetches or copies what differs, and goes
 * on to the title scene. ParseRemoteResList has to succeed before RunUpdaterResource, since the
 * comparison deletes whatever the remote list doesn't name. From there control passes through
 * UpdateNewRes, a Web run of the downloader, UpdateStreamRes with a Stream run, and FinishUpdate,
 * each step started by the completion of the one before. Steps without work are passed through,
 * not left out. An error shows a box whose first button starts again at RunUpdaterResource.
 */
#include "resources/game_updater.h"

#include "app/sdk_util.h"
#include "base/clock.h"
#include "base/format.h"
#include "base/log.h"
#include "engine/core/frame.h"
#include "engine/core/scene.h"
#include "engine/platform/http.h"
#include "engine/platform/storage.h"
#include "resources/asset_file_utils.h"
#include "resources/config.h"
#include "resources/game_downloader.h"
#include "resources/game_loader.h"
#include "resources/guide_ui.h"
#include "resources/preload_manager.h"
#include "resources/tables.h"

static std::string LocalList() { return Config::GetPersistentPath() + "/Res.xml"; }

void GameUpdater::Created() {
  muiGuide = object->Get<GuideUI>();
  mstrLocalVersion = Config::mstrStreamVersion;
  mGameLoader = object->GetOrAdd<GameLoader>();
  mdownloader = object->GetOrAdd<GameDownLoader>();
}
// Until an update is finished the local version is that of the shipped resources. An empty one
// matches nothing.
bool GameUpdater::IsVerifyVersion(std::string_view strRemoteVersion) const {
  return !mstrLocalVersion.empty() && mstrLocalVersion == strRemoteVersion;
}

void GameUpdater::ShowInfo(const char* word) {
  if (muiGuide) muiGuide->ShowInfo(Config::GetUdpateLangage(word));
}
void GameUpdater::ShowError(const char* word) {
  auto kind = std::string_view(word) == "LocalWriteError" ? GuideUI::WriteFailure : GuideUI::Failure;
  muiGuide->ShowMBox(kind, Config::GetUdpateLangage(word), Bind(this, &GameUpdater::RunUpdaterResource),
                     Bind(this, &GameUpdater::OnErrorQuit));
}
void GameUpdater::OnErrorQuit() {
  SDKUtil::Release();
  engine::Quit();
}

// --- the lists

// <Resources Version="12">
static std::string VersionOf(std::string_view list) {
  // Takes what lies between the opening quote and the next quote with a closing bracket, "12" in
  // the example, so Version has to be the tag's only attribute. Without a match the version is
  // empty, and the downloader then leaves the folder names unchanged.
  constexpr std::string_view kStart = "<Resources Version=\"";
  auto start = list.find(kStart);
  if (start == list.npos) return "";
  list.remove_prefix(start + kStart.size());
  auto end = list.find("\">");
  return end == list.npos ? "" : std::string(list.substr(0, end));
}
bool GameUpdater::ParseRemoteResList(std::string_view str) {
  // A hotspot answers everything with its own page. Taken for an empty list, that would delete all archives.
  if (!Config::HasResources(str)) return false;
  // The parser throws before the assignment, so a damaged text leaves the previous list as it was.
  try {
    mRemoteResList = Config::ParserResVersionList(str);
  } catch (const std::exception& error) {
    LogError(std::string("The resource list is damaged: ") + error.what());
    return false;
  }
  resVersion = VersionOf(str);
  LogInfo("Resource version is " + resVersion);
  muiGuide->SetVersion(resVersion);
  return true;
}

void GameUpdater::RunUpdaterResource() {
  ShowInfo("CheckResUpdate");
  auto* address = Config::GetUpdaterAddress("ResAddr");
  Config::mstrSourceResRootPath = address ? address->strIPAddress : "";
  // The saved list only helps to find archives that the server has dropped. Without it, the
  // comparison still checks every archive the server names.
  if (!Files::Exists(LocalList())) return void(Start(UpdateNewRes()));
  mGameLoader->AddLoadTask(LocalList(), Bind(this, &GameUpdater::OnUpdateDestLoaded),
                           Bind(this, [this] { ShowError("UpdateDestError"); }));
}
void GameUpdater::OnUpdateDestLoaded(const HttpRequest& request) {
  std::string text = request.Text();
  if (text.empty()) {
    Files::Delete(LocalList());  // the next try does without it
    return ShowError("UpdateDestLoaded");
  }
  // A damaged saved list is no reason to stop, as it contributes nothing but names of archives to
  // delete.
  try {
    mPersistResList = Config::ParserResVersionList(text);
  } catch (const std::exception& error) { LogError(LocalList() + ": " + error.what()); }
  Start(UpdateNewRes());
}

// --- finding out what has changed

Routine GameUpdater::UpdateNewRes() {
  // An attempt before this one may still be unpacking.
  co_await Until([this] { return mdownloader->IsDecompressComplete(); });
  co_await CompareWithRVL();
  // There may still be shipped archives to copy, so the path through OnDownloadCompleted is taken
  // even with nothing to fetch.
  if (mDownloadResList.empty()) {
    OnDownloadCompleted();
    co_return;
  }
  float size = GetDownLoadResSize();
  LogInfo(Format("download size {0} count {1}", size, mDownloadResList.size()));
  // In KiB: 8192 bytes give 8 and load without a question, 20480 bytes give 20 and ask first.
  if (size <= 10) {
    OnYesDownLoadAssets();
    co_return;
  }
  // 25600 KiB are shown as 25.00MB, but 15000 KiB still as 15000.00kb.
  std::string amount = size > 20000 ? Format("{0:f2}MB", size / 1024) : Format("{0:f2}kb", size);
  muiGuide->ShowMBox(GuideUI::Question, Format(Config::GetUdpateLangage("DownloadRes"), amount),
                     Bind(this, &GameUpdater::OnYesDownLoadAssets), Bind(this, &GameUpdater::OnErrorQuit));
}
float GameUpdater::GetDownLoadResSize() const {
  float bytes = 0;
  for (auto& archive : mDownloadResList) bytes += static_cast<float>(archive->Size);
  return bytes / 1024;
}

// Whether both hold the same data, even if compressed in different ways.
static bool HoldsTheSame(const VersionAssetData& a, const VersionAssetData& b) {
  // An archive that is kept as served must match byte for byte, so equal contents don't count for
  // it. Two missing digests would compare equal, hence the test for an empty one.
  return !b.StaysAsServed() && !b.DeCompressMd5.empty() && a.DeCompressMd5 == b.DeCompressMd5;
}
// Correct archives stay; those outdated, or gone from the server, are deleted.
Routine GameUpdater::CompareWithRVL() {
  // Each retry comes through here again, and leftovers would be fetched twice.
  mMoveResList.clear();
  mDownloadResList.clear();
  Archives stale;
  ResourceList checked = AssetFileUtils::GetLocalRes().value_or(ResourceList());
  // Both lists are needed: an interrupted update leaves unpacked archives that only the checked
  // list knows, while those kept as served are not recorded there by the downloader.
  for (auto* list : {&mPersistResList, &checked})
    for (auto& [name, archive] : *list)
      if (!mRemoteResList.Contains(name)) stale.push_back(archive);

  double frame = Clock::Current().Seconds();
  for (auto& [name, archive] : mRemoteResList) {
    if (Clock::Current().Seconds() > frame + 0.01) {  // reading takes time, so the screen is updated in between
      co_await NextFrame();
      frame = Clock::Current().Seconds();
    }
    std::string file = AssetFileUtils::GetArchivePath(archive->ID, archive->Path);
    if (Files::Exists(file)) {
      auto* known = checked.Find(name);
      // For a listed archive the recorded digest stands in for reading the file. That is why only
      // flushed and verified files may enter the list.
      if (archive->IsRight(known ? (*known)->DeCompressMd5 : AssetFileUtils::GetFileMd5(file))) continue;
    }
    // This includes archives whose file is missing: their entry and any leftover temporary file
    // have to go as well.
    stale.push_back(archive);
    auto* shipped = mStreamAssetResList.Find(name);
    bool same = shipped && ((*shipped)->Md5 == archive->Md5 || HoldsTheSame(**shipped, *archive));
    // The shipped entry is queued, not the server's, because path, size and digests must describe
    // the file that will be read.
    if (same) mMoveResList.push_back(*shipped);
    else mDownloadResList.push_back(archive);
  }
  // An entry left behind would vouch for whatever lies at that path next, even a compressed
  // download cut off before its unpacking.
  for (auto& archive : stale) checked.Remove(Config::GetAssetName(archive->ID, archive->Path));
  if (!stale.empty()) AssetFileUtils::WriteLocalRes(checked);  // before the files are deleted
  DeleteLowVersionRes(stale);
}
void GameUpdater::DeleteLowVersionRes(const Archives& archives) {
  for (auto& archive : archives) {
    std::string file = AssetFileUtils::GetArchivePath(archive->ID, archive->Path);
    AssetFileUtils::DeleteAsset(file);
    AssetFileUtils::DeleteAsset(file + ".temp");  // left by an interrupted unpacking
  }
}

// --- fetching and copying

void GameUpdater::OnYesDownLoadAssets() {
  // The downloader refuses a queue while an earlier run, even a finished or failed one, hasn't
  // been cleared.
  mdownloader->Clear();
  mdownloader->SetCurResVersion(resVersion);
  auto progress = [this](std::int64_t loaded, std::int64_t total) {
    muiGuide->ShowProgress(GuideUI::Downloading, loaded, total);
  };
  if (!mdownloader->AddTaskQueue(GameDownLoader::Type::Web, mDownloadResList, Config::mstrSourceResRootPath,
                                 Bind(this, &GameUpdater::OnDownloadCompleted), Bind(this, progress),
                                 Bind(this, &GameUpdater::OnUpdateError)))
    ShowError("ResDownloadError");
}
void GameUpdater::OnUpdateError() {
  // Archives that have already arrived go on unpacking behind the box; a retry waits for them in
  // UpdateNewRes.
  mdownloader->StopTask();
  ShowError("DownloadFileError");
}
void GameUpdater::OnDownloadCompleted() {
  ShowInfo("CheckDecompress");
  Start(UpdateStreamRes());
}
Routine GameUpdater::UpdateStreamRes() {
  co_await Until([this] { return mdownloader->IsDecompressComplete(); });
  // By the next frame Run has returned from its completion callback, which Clear is about to drop.
  co_await NextFrame();
  ShowInfo("Decompress");
  if (mMoveResList.empty()) {
    OnMoveAssetCompleted();
    co_return;
  }
  mdownloader->Clear();
  if (!mdownloader->AddTaskQueue(GameDownLoader::Type::Stream, mMoveResList, Config::GetStreamRootPath(),
                                 Bind(this, &GameUpdater::OnMoveAssetCompleted),
                                 Bind(this, [this] { muiGuide->ShowDecompressProgress(); }),
                                 Bind(this, &GameUpdater::OnUpdateError)))
    ShowError("ResMoveError");
}
void GameUpdater::OnMoveAssetCompleted() { Start(FinishUpdate()); }

// --- the end

Routine GameUpdater::FinishUpdate() {
  // The copied archives are unpacked on other threads too, and the saved list should not be
  // written before they are done.
  co_await Until([this] { return mdownloader->IsDecompressComplete(); });
  // A download skipped as damaged may still be missing at this point. The next start notices,
  // because CompareWithRVL looks at the files and not just at this list.
  mPersistResList = mRemoteResList;
  mstrLocalVersion = mstrDestVersion;
  WriteLocalRVL();
  co_await Until([this] { return !awaitsServers; });
  ShowInfo("Decompress");
  co_await PreLoadRes();
}
void GameUpdater::WriteLocalRVL() {
  if (!Files::WriteSafely(LocalList(), Config::ResourceListText(mPersistResList))) ShowError("LocalWriteError");
}

// Leads to the title without an update; the saved list and the local version stay untouched.
void GameUpdater::EnterTitle() { Start(PreLoadRes()); }
Routine GameUpdater::PreLoadRes() {
  co_await Seconds(0.1);
  ResManager::InitResData();
  co_await Seconds(0.5);
  PreloadManager::StartPreload("Title");
  ShowInfo("Ready");
  Scene::Load("Title");
}
