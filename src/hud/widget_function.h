#pragma once
#include <optional>
#include "base/date_time.h"
#include "features/quests/guide_hook.h"
#include "ui/elements.h"
#include "ui/view.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

// The entries at the top of the HUD, which fold away. Each shows while its feature is open and has something to offer.
class Widget_Function final : public View {
 public:
  void OnInvalidate();
  void OnToggleClick();
  bool IsMenuVisible() const { return isMenuVisible; }
  void SetVisible(bool isVisible);  // seen and touched, or neither
  bool IsSeen() const;
  void Arrange();          // after entries have come or gone
  float LeftEdge() const;  // of all visible entries, in the HUD's coordinates

  // --- places, in the HUD's coordinates
  void UpdateJobPos(float leftEdge);
  bool ShowsMail() const;
  void PlaceMail(const Vector3& place);
  std::optional<Vector3> PlaceOfFeature(int limit) const;  // in the world; empty when that row of "Limit" has no entry

  // --- red dots. `str` is the entry's path below "menu", such as "grid/Sprite_Shop".
  void RedDotInvalidate();
  void SetItemRed(std::string_view str, bool enable);
  void SetHideRed(bool enable);  // of the button that folds
  void HideEmailRedDot();
  void CheckRedDot();  // of the wishing pool

  // --- entries with a rule of their own
  void CheckDiscount();
  void CheckStronger();
  void CheckRecharge();
  void CheckChristmasActivity();
  void UpdateLuckyDraw();
  void UpdateDiamondLuckyDraw();
  void UpdateGiftMount();
  void UpdateMountActivity();
  void UpdateRedPackWall();
  void ShowBonusTreasure(bool isVisible);
  void ShowGoddessPool(TimeSpan ts);
  void HideGoddessPool();
  void SetShopTip(float minDiscount);

  static GuideCallBackWrapper GuideDoneList, GuideBackList;

  // --- clicks that do more than open a screen
  void OnDunClick();
  void OnJobClick();
  void OnArenaClick();
  void OnShopClick();
  void OnMountClick();
  void OnVIPClick();
  void OnLuckyDrawClick();
  void OnDiamondLuckyDrawClick();
  void OnBonusTreasureClick();
  void OnRedPackWallClick();

  // --- nothing in the game calls these
  void setEff(bool) {}
  void OnRankClick() {}
  void OnFriendsClick();
  void OnOptionClick();

 protected:
  void Created() override;
  void Enabled() override;

 private:
  void UpdateMenuItems();
  void Show(std::string_view key, bool shown);
  bool Shown(std::string_view key) const;
  void ShowInLine(std::string_view key, bool wanted);  // shows the entry or closes its gap
  void SetRed(std::string_view key, bool on);
  void ShowGoddessTimer(bool shown);
  void GoddessTimeUp();
  UI::Elements<Sprite> mSprites;
  Ref<Object> menuGO, m_mail;
  Ref<Sprite> m_placeTray, m_giftTray;  // below each line
  bool isMenuVisible = true;
};
