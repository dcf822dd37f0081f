/*
 * Fetches a queue of archives one request at a time, over HTTP or from the files that came with
 * the program, and puts them below the archive path. Run awaits each request and passes the bytes
 * to Take, which checks and writes them and starts Unpack on another thread. Frame collects the
 * results in order and alone adds to localResVersion, the list on disk of archives known to be
 * right. Completion is therefore reported when all has arrived, and callers wait for
 * IsDecompressComplete before they rely on the files.
 */
#include "resources/game_downloader.h"

#include "base/file_writer.h"
#include "base/log.h"
#include "base/text.h"
#include "engine/platform/http.h"
#include "engine/platform/storage.h"
#include "resources/asset_file_utils.h"
#include "resources/config.h"
#include "resources/lz4_util.h"

bool GameDownLoader::AddTaskQueue(Type type, std::deque<Archive> taskQueue, std::string strRootPath,
                                  OnTaskCompleted onCompleted, OnTaskProgress onProgress, OnTaskError onError) {
  if (m_taken) return false;
  m_taken = true;
  mType = type;
  mTaskQueue = std::move(taskQueue);
  mstrResoureRootPath = std::move(strRootPath);
  monTaskCompleted = std::move(onCompleted);
  monTaskProgress = std::move(onProgress);
  monTaskError = std::move(onError);
  mTotalCnt = static_cast<int>(mTaskQueue.size());
  for (auto& archive : mTaskQueue) miTotalSize += archive->Size;
  Start("run", Run());
  return true;
}
// m_unpacking stays as it is, so Frame still records what had arrived. m_taken stays set too: a
// new run needs Clear first.
void GameDownLoader::StopTask() {
  Stop("run");
  if (m_request) m_request->Cancel();
  m_request = nullptr;
}
void GameDownLoader::Clear() {
  StopTask();
  m_taken = false;
  mTaskQueue.clear();
  miLoadedSize = mLoadingTempSize = miTotalSize = 0;
  mIndex = mTotalCnt = 0;
  monTaskCompleted = nullptr;
  monTaskProgress = nullptr;
  monTaskError = nullptr;
}

std::string GameDownLoader::AddressOf(const VersionAssetData& archive) const {
  std::string folder = archive.Path;
  if (mType == Type::Web && !curResVersion.empty()) folder = Replace(folder, "Resource", "Resource_" + curResVersion);
  return (mType == Type::Web ? "http://" : "") + mstrResoureRootPath + "/" + folder + "/" + archive.ID + ".orvel";
}
void GameDownLoader::ReportProgress() {
  if (mType == Type::Web) monTaskProgress(miLoadedSize + mLoadingTempSize, miTotalSize);
  else monTaskProgress(mIndex, mTotalCnt);
}

Routine GameDownLoader::Run() {
  // Read anew for each run: the updater removes stale entries from the list on disk between runs,
  // and an older copy would write them back.
  localResVersion = AssetFileUtils::GetLocalRes().value_or(ResourceList());
  while (!mTaskQueue.empty()) {
    // At most four archives wait for their unpacking, which bounds the backlog when the network is
    // faster than the disk.
    co_await Until([this] { return m_unpacking.size() < 4; });
    Archive archive = mTaskQueue.front();
    mTaskQueue.pop_front();
    std::string address = AddressOf(*archive);
    // The local pointer keeps the request alive here even after StopTask has let go of m_request.
    auto request = m_request = Http::Get(address);
    while (!request->Done()) {
      mLoadingTempSize = static_cast<std::int64_t>(request->Progress() * static_cast<float>(archive->Size));
      if (mType == Type::Web) ReportProgress();
      co_await NextFrame();
    }
    // Reset before the full size is added below, or the archive would count twice.
    mLoadingTempSize = 0;
    if (!request->Error().empty()) {
      LogError("GameDownload Error " + request->Error() + " " + address);
      monTaskError(archive);
      co_return;
    }
    miLoadedSize += archive->Size;
    ++mIndex;
    if (!Take(archive, address, request->Bytes())) {
      LogInfo("GameDownload WriteAsset Error " + address);
      monTaskError(archive);
      co_return;
    }
    ReportProgress();
    co_await Seconds(0.05);
  }
  monTaskCompleted();
}

// Runs on another thread. Returns whether the right file is at the path afterwards; a wrong one is deleted.
static bool Unpack(std::string path, std::string digest, bool compressed) {
  // From here on plain names the unpacked file, or the download itself if that came uncompressed.
  // A failed decompression shows up as a wrong digest.
  std::string plain = path;
  if (compressed) LZ4Util::DecompressFile(path, plain += ".temp");
  bool right = AssetFileUtils::GetFileMd5(plain) == digest;
  // The file must reach the disk before the list that vouches for it.
  if (right) right = FileWriter(plain, FileWriter::Mode::Keep).Flush();
  if (right && compressed) right = Files::Rename(plain, path);
  if (!right) {
    Files::Delete(plain);
    Files::Delete(path);
  }
  return right;
}

// Returns false if the file can't be written. A damaged download is only skipped: the next start fetches it again.
bool GameDownLoader::Take(const Archive& archive, const std::string& address, const std::string& bytes) {
  std::string digest = AssetFileUtils::GetMd5(bytes);
  if (digest != archive->Md5 && digest != archive->DeCompressMd5) {
    LogError("GameDownload CheckMd5 Error " + address);
    return true;
  }
  std::string path = AssetFileUtils::GetArchivePath(archive->ID, archive->Path);
  if (!AssetFileUtils::WriteLocalAsset(path, bytes)) return false;
  if (archive->StaysAsServed()) return true;
  bool compressed = digest != archive->DeCompressMd5;  // servers may send it uncompressed
  // The launch policy matters: a deferred task would never become ready under the polling in
  // Frame.
  m_unpacking.push_back(
      {archive, address, std::async(std::launch::async, Unpack, path, archive->DeCompressMd5, compressed)});
  return true;
}

void GameDownLoader::Frame() {
  bool changed = false;
  while (!m_unpacking.empty() &&
         m_unpacking.front().right.wait_for(std::chrono::seconds(0)) == std::future_status::ready) {
    Unpacking done = std::move(m_unpacking.front());
    m_unpacking.pop_front();
    // A failed archive gets no entry and its file is gone, so the next comparison queues it again.
    if (done.right.get()) localResVersion.Set(Config::GetAssetName(done.archive->ID, done.archive->Path), done.archive);
    else LogError("GameDownload Decompress CheckMd5 Error " + done.address);
    changed = true;
  }
  if (changed) AssetFileUtils::WriteLocalRes(localResVersion);
}
