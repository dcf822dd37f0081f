#pragma once
#include "net/messages/arena.h"
#include "ui/panel.h"

// A fight of the past: against whom, when, and what it did to the player's rank.
class ListItem_ArenaRec final : public View {
 public:
  void InitRecord(const PKS_ZC_JJC_SHOW_VS_RECORD::Record& fight);

  // --- nothing in the game calls this
  void InitRank(int hairId, const std::string& name, int level, int rank);  // as a plain line of a ranking

 private:
  void OnCameraBtnClick();

  int mIndex = -1;
};

class ListItem_RankRec final : public View {
 public:
  void Init(const PKS_ZC_JJC_PC_RANK_INFO& player, int rank);
};

// The arena's two lists. Each is requested when its tab is tapped, and shown when it has come.
class Panel_ArenaRecords final : public IPanel {
 public:
  static void OnFightRecBtnClick();
  static void OnRankListBtnClick();
  void UpdateFightRecPanel(const PKS_ZC_JJC_SHOW_VS_RECORD& m);
  void UpdateRankPanel(const PKS_ZC_JJC_SHOW_RANK& m);
  void OnAwake() override;

 private:
  void ShowRecordSubList(bool ranks);
  void OnRecBackBtnClick() { SetVisible(false); }
  void OnMyRankBtnClick();

  int m_ranked = 0;
};
