#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "base/ref.h"

class Actor;

// Jobs whose models load slowly, from the table "Async": another job's model stands in until theirs has been loaded
// once.
struct AsyncInfo {
  std::string JobBase, JobExtend;
  bool Loaded = false;
};

namespace CharacterManager {

void InitAsyncList();                                                     // with the tables
void ClearAsyncInfo();                                                    // when resources are let go
std::shared_ptr<AsyncInfo> GetResponseAsyncInfo(std::string_view jobID);  // or null

void ReloadLater(Ptr<Actor> actor);  // it shows a stand-in
void ProcessReloadNPC();

}  // namespace CharacterManager
