#pragma once
#include "ui/panel.h"

struct RedPack;

// The wall of red packets, with its prizes and prices.
class Panel_RedPackWall final : public IPanel {
 public:
  void Init();     // shows the wall as it is now
  void Refresh();  // what an opening or a new wall changes

  void OnAwake() override;
  void OnOpen() override;

 private:
  void UpdateReset();
  void OnInfoClick();
  void OnResetClick();
  void MsgBoxCallback(bool isYes);
};

class ListItem_RedPack final : public View {
 public:
  void Init(RedPack& pack);
  void Refresh();

 protected:
  void Clicked() override;

 private:
  void MsgBoxCallback(bool isYes);
  void OnOpen();
  void CreateEff();

  Ptr<RedPack> myPack;
};
