#include "resources/game_loader.h"

#include "base/date_time.h"

Routine GameLoader::DownloadFile(std::string file, OnFile onLoaded, OnFile onError) {
  // The query makes requests differ, so that no cache answers them.
  std::string address =
      file.starts_with("http:") ? file + "?p=" + std::to_string(DateTime::Now().Second()) : "file:///" + file;
  auto request = Http::Get(address);
  co_await request;
  (request->Error().empty() ? onLoaded : onError)(*request);
}
