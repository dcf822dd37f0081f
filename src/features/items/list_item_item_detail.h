#pragma once
#include "ui/elements.h"
#include "ui/view.h"

namespace engine {
class Label;
class Sprite;
class Toggle;
}  // namespace engine
namespace Share {
class CardInfo;
}

// An item to choose from a list: for combining, taking apart, selling and forging, and for everything that makes
// equipment better.
class ListItem_ItemDetail final : public View {
 public:
  enum class Mode { BagCombine, BagSell, Refine, RaiseStar, Inlay, Baptize };
  static constexpr int NormalGroupID = 2;  // of which one is chosen

  void InitForCombine(Shared<Share::CardInfo> card);
  void InitForSell(Shared<Share::CardInfo> card);
  void InitForForge(Shared<Share::CardInfo> card, bool redEvent);
  void InitForEquipRefine(Shared<Share::CardInfo> card, bool redEvent);
  void InitForEquipRaiseStar(Shared<Share::CardInfo> card, bool redEvent);
  void InitForInlay(Shared<Share::CardInfo> card, bool redEvent);
  void InitForEquipBaptize(Shared<Share::CardInfo> card, bool redEvent);

  const Shared<Share::CardInfo>& Card() const { return mCardInfo; }
  void SetEvent(bool on);
  void UpdateRefineLevel(int level);
  void UpdatePower();
  void PlayRefineEff();
  void PlayStarEff();
  void ResetHighlight(bool on);
  void SetSellMode(bool several);  // may be chosen at once
  void OnTogValueChanged();

  // --- nothing in the game calls these
  void UpdateRedEvent(bool on) { SetEvent(on); }
  void UpdateJewelLevel();
  void OnSetHighLight(bool on) { ResetHighlight(on); }

 protected:
  void Created() override;
  void Clicked() override;

 private:
  void Rest(Shared<Share::CardInfo> card);
  void Say(const char* key, std::string_view text);
  void SetGround(int width, const std::string& colour);  // of the stars, or the jewels
  void RaiseStarColor();
  void PlayOnIcon(const char* effect);

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Shared<Share::CardInfo> mCardInfo;
  Ref<Toggle> myTog;
  Mode mMode = Mode::BagCombine;
};
