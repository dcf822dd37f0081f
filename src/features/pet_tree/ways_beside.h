#pragma once
#include "engine/core/object.h"
#include "player/currencies.h"

struct DropInfo;

// On the sheet of a pop-up, at most 880 wide: it steps aside, and the ways to get something come out from behind it.
// They go when the sheet is hidden.
class WaysBeside final : public Component {
 public:
  void Show(const DropInfo& material);
  void Show(CurrenciesType coin);
  void ShowForCards();
  void Hide();

 private:
  void Disabled() override { Hide(); }
  void Show(const DropInfo& material, CurrenciesType coin, int section);
  void OnWaysClosed();
  bool m_aside = false;
};
