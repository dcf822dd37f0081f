#pragma once
#include <cstdint>
#include <deque>
#include <future>
#include <memory>
#include <string>

#include "engine/core/component.h"
#include "resources/version_asset_data.h"

namespace engine {
class HttpRequest;
}

// Puts archives in their place, one after another: from the resource server, or from what came with the program. While
// the next one comes in, the ones before are unpacked and checked on other threads.
class GameDownLoader final : public engine::Component {
 public:
  enum class Type { Web, Stream };
  using Archive = base::Shared<VersionAssetData>;
  using OnTaskCompleted = base::Callback<void()>;
  using OnTaskProgress = base::Callback<void(std::int64_t uLoad, std::int64_t uTotal)>;  // Web: bytes; Stream: files
  using OnTaskError = base::Callback<void(const Archive& oTask)>;

  // One run at a time: false when there is one already, until Clear().
  bool AddTaskQueue(Type type, std::deque<Archive> taskQueue, std::string strRootPath, OnTaskCompleted onCompleted,
                    OnTaskProgress onProgress, OnTaskError onError);
  void StopTask();  // at once; what has arrived is still unpacked
  void Clear();
  void SetCurResVersion(std::string version) { curResVersion = std::move(version); }
  bool IsDecompressComplete() const { return m_unpacking.empty(); }  // all that has arrived is unpacked

 private:
  struct Unpacking {
    Archive archive;
    std::string address;
    std::future<bool> right;
  };
  void Frame() override;
  void Destroyed() override { StopTask(); }
  engine::Routine Run();
  void ReportProgress();
  bool Take(const Archive& archive, const std::string& address, const std::string& bytes);
  std::string AddressOf(const VersionAssetData& archive) const;

  Type mType = Type::Web;
  std::string mstrResoureRootPath, curResVersion;
  std::deque<Archive> mTaskQueue;
  OnTaskCompleted monTaskCompleted;
  OnTaskProgress monTaskProgress;
  OnTaskError monTaskError;
  std::shared_ptr<engine::HttpRequest> m_request;
  bool m_taken = false;                                                  // there is a run
  std::int64_t miLoadedSize = 0, mLoadingTempSize = 0, miTotalSize = 0;  // in bytes
  int mIndex = 0, mTotalCnt = 0;                                         // files
  std::deque<Unpacking> m_unpacking;
  ResourceList localResVersion;  // what was unpacked and checked
};
