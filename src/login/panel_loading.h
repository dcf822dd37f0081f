#pragma once
#include <string>
#include <vector>

#include "config/data_list.h"
#include "engine/core/routine.h"
#include "ui/panel.h"

namespace engine {
class Label;
class Slider;
}  // namespace engine

// The picture that covers a scene while it loads, with a tip and a percentage that climbs by itself. It holds just
// below the end until the scene is there.
class Panel_Loading final : public IPanel {
 public:
  using FinishEvent = Callback<void(int actorID)>;
  void Init(int zoneID);  // before it is shown
  void InitParseRes();    // the same while the tables are read
  FinishEvent OnFinish;   // once, when it has gone
  bool IsEnd = false;     // the scene has begun

  static std::string GetContent();  // a tip

  void OnAwake() override;
  void OnOpen() override;
  void OnUpdate() override;
  void OnClose() override;

  // --- nothing in the game calls this
  bool IsParsingLoad() const { return mMapID == kTables; }

 private:
  static constexpr int kTables = 99;
  void ChoosePicture();
  void EquipTip();
  void EquipProgress();
  void EquipEffect();
  void MountEffect(Ptr<Object> node, const std::string& path);
  void ShowProgress(float part);
  Routine RemoveAsset();

  Ref<Label> mContent, mProgress;
  Ref<Slider> m_progressBar;
  Ref<Object> myTexture, mEffParent, mProgressParent, mTipParent;
  std::vector<Ref<Object>> mMountList;  // effects of this opening
  Row mData;                            // of the table "Zone_LoadingPic"
  int mMapID = -1;
  double mLastTime = 0;
  float mNextFillAmount = 0;
  bool RemoveAssetStart = false;
};
