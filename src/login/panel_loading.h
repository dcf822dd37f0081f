#pragma once
#include "ui/panel.h"

// The picture that covers a scene while it loads, with a tip and a bar that runs to its end once the scene is there.
class Panel_Loading final : public IPanel {
 public:
  using FinishEvent = Callback<void(int actorID)>;
  void Init(int zoneID);
  void InitParseRes();   // while the tables are read
  FinishEvent OnFinish;  // once, when it has gone
  bool IsEnd = false;    // the scene has begun
};
