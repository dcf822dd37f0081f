#pragma once
#include "ui/panel.h"

// The priest's two shops: what a wedding takes, and what makes it merry.
class Panel_LoverShop final : public IPanel {
 public:
  enum ShopType { Fashion, Tools };

  void Refresh() { SetShop(mType); }  // asks for the goods again

  void OnAwake() override;
  void OnOpen() override;

 private:
  void SetShop(int type);
  int mType = Fashion;
};
