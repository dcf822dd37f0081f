#pragma once
#include "base/ref.h"
#include "ui/view.h"

class IMonsterCard_ItemInfo;

// The face of a monster card.
class ListItem_OgreCard final : public View {
 public:
  enum Face { Picture, PictureAndName, Effects };
  void Init(Shared<IMonsterCard_ItemInfo> card, int type);
  Shared<IMonsterCard_ItemInfo> mOgreCard;
};
