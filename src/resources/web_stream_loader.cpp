/*
 * Fetches a text by HTTP GET in a routine and reports the outcome to a callback. ReadStream starts
 * a routine of its own for each call, so one request doesn't wait for another; the text goes to
 * the callback on success, an empty one on an error.
 */
#include "resources/web_stream_loader.h"

#include "app/instance.h"
#include "base/date_time.h"
#include "base/log.h"
#include "engine/core/describe.h"
#include "engine/platform/http.h"

COMPONENT(WebStreamLoader)

void WebStreamLoader::Created() { Instance::Set<WebStreamLoader>(Ptr<WebStreamLoader>(this), true); }

void WebStreamLoader::ReadStream(const std::string& strUrl, OnWebReqCallBack oncallback) {
  Start(StartStreamReader(strUrl, std::move(oncallback)));
}

// Both parameters are taken by value, since the routine goes on after ReadStream has returned and
// references would dangle across co_await.
Routine WebStreamLoader::StartStreamReader(std::string strUrl, OnWebReqCallBack oncallback) {
  // Each request differs a little, so that no cache on the way answers it.
  std::string address = "http://" + strUrl + "?p=" + std::to_string(DateTime::Now().Millisecond());
  LogInfo("Start Stream Reader " + address);
  auto request = Http::Get(address);
  co_await request;
  if (request->Error().empty()) {
    LogInfo("WebStreamLoader www success " + address);
    oncallback(strUrl, WebLoadStatus::WLS_SUCCESS, request->Text());
  } else {
    LogWarning("WebStreamLoader www error " + address + ": " + request->Error());
    oncallback(strUrl, WebLoadStatus::WLS_ERROR, "");
  }
}
