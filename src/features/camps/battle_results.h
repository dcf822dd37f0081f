#pragma once
#include "ui/elements.h"
#include "ui/panel.h"

struct PKS_ZC_CAMPBATTLE_AREA_RESULT;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

// What the results of both battles share. They close by themselves, and then the battlefield shows its last winner.
class CampResultScreen : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void AfterClose() override;
  void Close() { OnBackBtnClick(); }

 protected:
  struct Best {
    std::string name, deeds;
  };
  void ShowOutcome(int winner, int ownKills);
  void ShowBest(int camp, const std::vector<Best>& three);

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;

 private:
  void OnBackBtnClick() { SetVisible(false); }
  Routine DoTimer(int seconds);
  Routine Open_delaytime(float delaytime);
};

class Panel_CampBattleRes final : public CampResultScreen {
 public:
  void Init(const PKS_ZC_CAMPBATTLE_AREA_RESULT& m);
};

class Panel_HonorBattleRes final : public CampResultScreen {
 public:
  void Init();  // from HonorBattleManager
  void OnClose() override;
};
