#pragma once
#include <cstdint>

#include "ui/view.h"

// One of the two summoning chests on the hub's first page: at first a word about it, then its draws and their clocks.
class PetChest final : public View {
 public:
  bool isDiamond = false;
  void Draw();

 protected:
  void Created() override;
  void Frame() override;
  void Disabled() override;

 private:
  void OnClickCheck();
  void OnFree() { BeginDraw(1, true); }
  void OnBuy() { BeginDraw(1, false); }
  void OnBuy10() { BeginDraw(10, false); }
  void BeginDraw(int count, bool isFree);
  Routine SendOpenTreasure(int count, bool isFree);
  void DrawFree();
  void CheckDiscount();

  std::int64_t m_drawnAt = 0;  // the second of the server's clock
  bool m_isAboutToSend = false;
};
