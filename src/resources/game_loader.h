#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/platform/http.h"

// Reads single files: by path, or from an address that starts with "http:".
class GameLoader final : public engine::Component {
 public:
  using OnFile = base::Callback<void(const engine::HttpRequest& request)>;
  void AddLoadTask(std::string strFilePath, OnFile onLoaded, OnFile onError) {
    Start(DownloadFile(std::move(strFilePath), std::move(onLoaded), std::move(onError)));
  }

 private:
  engine::Routine DownloadFile(std::string file, OnFile onLoaded, OnFile onError);
};
