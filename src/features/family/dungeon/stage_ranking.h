#pragma once
#include "features/family/dungeon/family_dungeon_manager.h"
#include "features/ranks/list_item_rank_item.h"

// The three rankings of the open stage on the rank board: first kills, the best single fights, and all fights summed.
class ListItem_FamilyDungeonRankItem final : public ListItem_RankItem {
 public:
  void Select(const std::string& parent, const std::string& child) override;
  void Refresh() override;

 private:
  enum class Mode { None, FastPass, SingleDamage, FamilyDamage };
  void ShowOwnPlace(const FamilyDungeonManager::DamageInfo& mine, bool ranked, std::string_view format);
  Mode mMode = Mode::None;
  bool m_isNew = false;  // its first page is still to come
};

// A place in any of them, held or not.
class ListItem_FamilyDungeonRankRes final : public View {
 public:
  void Init(const FamilyDungeonManager::PassFamilyInfo& place);
  void Init(const FamilyDungeonManager::DamageInfo& place, std::string_view format);
};
