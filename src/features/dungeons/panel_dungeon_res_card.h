#pragma once
#include <array>
#include <vector>

#include "base/list.h"
#include "ui/panel.h"

class ItemCell;
struct PKS_ZC_DUNGEON_LOTTERY_REWARD;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

// A card with a prize on its face.
class ListItem_DungeonLettery final : public View {
 public:
  bool isTurned = false;  // was chosen, and shows what it gave
  void Show(int prize);   // an item, or a pet
  void Turn(bool faceUp);
  void TurnAtOnce(bool faceUp);
  void ShowPrice(int currency, int amount);
  void HidePrice();
  void RestAWhile();  // until the player has stopped tapping, and could read the price
  void OnClick();

 protected:
  void Created() override;

 private:
  Ref<ItemCell> m_icon;
  Ref<Label> m_name, m_cost;
  Ref<Sprite> m_coin;
  Ref<Object> m_face, m_back, m_price;
};

// After a victory: four prizes are shown, turned over and mixed, and the player chooses. The first card is mostly free.
class Panel_DungeonResCard final : public IPanel {
 public:
  void Init(const base::List<int>& prizes);
  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void OnCardClick(ListItem_DungeonLettery& card);
  void OnConfirm();
  void LeaveDungeon();

 private:
  struct Price {
    int currency = 0, amount = 0;
    bool IsMet() const;
  };
  Routine Deal();
  Routine DoTimer();
  void OnCardSelect(const PKS_ZC_DUNGEON_LOTTERY_REWARD& reply);
  void Choose(ListItem_DungeonLettery& card);
  std::vector<Price> Prices() const;  // of the first card, the second …
  void OfferMoney(const Price& price);

  std::array<Ref<ListItem_DungeonLettery>, 4> cardGOList;
  std::array<Vector3, 4> m_places;
  Ref<ListItem_DungeonLettery> curSelCard;  // the card whose prize is on its way
  Ref<Label> m_time;
  Ref<Object> m_confirm;
  int step = 0;            // cards requested
  bool m_open = false;     // cards can be chosen
  bool m_leaving = false;  // the last seconds, in which none can
};
