#pragma once
#include "ui/panel.h"

// The priest's two shops: what one wears to a wedding, and all else that it takes.
class Panel_LoverShop final : public IPanel {
 public:
  enum ShopType { Fashion, Tools };

  void BeginWith(ShopType type) { mType = type; }  // when it opens
  void Refresh() { SetShop(mType); }               // asks for the goods again

  void OnAwake() override;
  void OnOpen() override;

 private:
  void SetShop(int type);
  int mType = Fashion;
};
