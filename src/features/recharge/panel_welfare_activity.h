#pragma once
#include <string>

#include "ui/elements.h"
#include "ui/panel.h"

class GiftPack;
class PackManager;
namespace engine {
class Label;
}

// The packs that come with recharging, one tab each. This is the screen of the classic mode.
class Panel_WelfareActivity : public IPanel {
 public:
  std::string TargetName;                  // the pack that it next opens with: "GrowthFund", …
  void SetEvent(int packID, bool enable);  // the red dot of a tab

  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void OnInvalidate() override;

 protected:
  virtual bool IsNew() const { return false; }

 private:
  const PackManager& Manager() const;
  void CheckFinishTask();
  void Select(Shared<GiftPack> pack);
  void ShowBanner();
  void ShowFirstRecharge();
  void CreateObj();
  void DestroyObj();
  void OnClickGift1Pay();
  void OnClickGift2Pay();
  void OnClickGift4Get();
  void OnClickInfo();
  void OnClickMask();

  UI::Elements<Label> mLabels;
  Shared<GiftPack> curGiftPack;
  Ref<Object> petObj, charObj;
  bool m_isTurned = false;  // to another page, which isn't drawn yet
};

// A young server's screen, which also says when that time is over.
class Panel_WelfareActivityNew final : public Panel_WelfareActivity {
 public:
  void OnOpen() override;
  void OnUpdate() override;

 protected:
  bool IsNew() const override { return true; }

 private:
  void MsgCallback();
  Ref<IPanel> msgBoxPanel;
  double lastTime = 0;  // of the last look at the mode
};

class ListItem_WelfareActivityTog final : public View {
 public:
  void Init(Shared<GiftPack> pack, bool isChosen, Callback<void()> click);
  void SetEvent(bool enable);
  Shared<GiftPack> myPack;
};
