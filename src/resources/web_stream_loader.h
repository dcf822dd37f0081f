#pragma once
#include <string>

#include "base/callback.h"
#include "engine/core/component.h"

enum class WebLoadStatus { WLS_INIT, WLS_WAIT, WLS_SUCCESS, WLS_ERROR, WLS_TIMEOUT, WLS_MAX };

// Fetches single texts; the launcher's files come this way. Registers itself in Instance.
class WebStreamLoader final : public engine::Component {
 public:
  using OnWebReqCallBack =
      base::Callback<void(const std::string& strUrl, WebLoadStatus eLoadStatus, const std::string& strContent)>;
  // The address has no scheme: "host:port/folder/Version.xml". Several may be under way.
  void ReadStream(const std::string& strUrl, OnWebReqCallBack oncallback);

 private:
  void Created() override;
  engine::Routine StartStreamReader(std::string strUrl, OnWebReqCallBack oncallback);
};
