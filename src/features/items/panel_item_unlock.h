#pragma once
#include "base/date_time.h"
#include "ui/elements.h"
#include "ui/panel.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine
namespace Share {
class CardInfo;
}

// An item that can't be used yet: how long it still takes, and what using it at once costs.
class Panel_ItemUnlock final : public IPanel {
 public:
  // It opens beside where it was put, in this direction.
  void Init(Shared<Share::CardInfo> card, Vector2 direction);
  bool Shows(const Share::CardInfo& card) const { return IsVisible() && mCardInfo.Get() == &card; }
  void OnAwake() override;
  void OnUpdate() override;
  void OnUseClick();
  void OnImmClick();

 private:
  TimeSpan Remaining() const;
  int Cost() const;  // diamonds for using it now
  void ShowTime();
  Shared<Share::CardInfo> mCardInfo;
  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Ref<Object> btns;
};
