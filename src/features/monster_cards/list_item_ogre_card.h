#pragma once
#include "features/monster_cards/monster_card.h"
#include "ui/view.h"

// The face of a monster card.
class ListItem_OgreCard final : public View {
 public:
  enum Face { Picture, PictureAndName, Effects };  // Effects: what its buffs do takes the place of the picture
  void Init(MonsterCard card, int type = Picture);
  void AddDepth(int num);  // of all that it draws
  void playEffAnim();
  MonsterCard mOgreCard;

  // The one face below a place, made when it is first needed; without a card it is hidden.
  static Ptr<ListItem_OgreCard> ShowOn(Ptr<Object> place, MonsterCard card);

  // --- nothing in the game calls this
  void SetTextureColor(const Color& colour);
};
