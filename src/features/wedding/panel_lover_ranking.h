/*
 * Declares the ranking panel and its row, which serves both the listed couples and the player's
 * own place.
 */
#pragma once
#include "features/wedding/wedding_manager.h"
#include "ui/panel.h"

// The couples by their happiness, and the player's own below them.
class Panel_LoverRanking final : public IPanel {
 public:
  void OnAwake() override;
  void OnInvalidate() override;

 private:
  void InitBottom();
  void SetSelfRankingVisible(bool visible);
  void InitList();
  void OnClickRankingDetail();
};

class Listitem_HappinessRank final : public View {
 public:
  // The list leaves isOwn at false; InitBottom passes true for the highlighted row.
  void Init(const WeddingManager::RankingInfo& info, bool isOwn = false);

 private:
  void InitBasic(const WeddingManager::RankingInfo& info);
  void UpdateSprites(const WeddingManager::RankingInfo& info, bool isOwn);
};
