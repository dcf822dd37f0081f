#pragma once
#include <string_view>

#include "ui/elements.h"
#include "ui/view.h"

namespace engine {
class Label;
class Sprite;
class Toggle;
}  // namespace engine
namespace Share {
class CardInfo;
class PetInfo;
}  // namespace Share

// The cell in which every screen shows a thing that the player owns or can get: an item, a mount or a currency. A tap
// opens the tooltip that fits it.
//   auto cell = UI::CreateListItem<ListItem_ItemNew>(grid->object, {});
//   cell->Init(card, false, true, false);
//   cell->SetCount(3);
class ListItem_ItemNew : public View {
 public:
  // Null is an empty slot, which takes no taps.
  void Init(Shared<Share::CardInfo> card, bool showArrow, bool showDetailBtns, bool checkUnlock);
  void Init(Shared<Share::PetInfo> pet, int count);
  void Init(int resID, int count, bool showCnt);

  // --- after Init
  void setEff(bool isPet, std::string_view layer);  // what shimmers around precious things
  void ClearEff();
  void SetCount(int curCnt, int needCnt);  // "3/5", green when it is enough
  void SetCount(int count);
  void SetCount(std::string_view str);
  void BadgeStyle(bool isMiddle);
  void EnableDrag();  // a drag that begins here scrolls the list around it
  void EnableYellowTip(std::string_view str);
  void Unselect();  // so that the next tap selects it again

  const Shared<Share::CardInfo>& CardInfo() const { return mCardInfo; }

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Shared<Share::CardInfo> mCardInfo;  // what it shows: one of these three
  Shared<Share::PetInfo> mPetInfo;
  int resID = 0;
  bool isResource = false, isPet = false;
  bool inPackage = false;  // a cell of the bag; set before Init
  bool ChristmasGiftMode = false;
  bool showDetailBtns = false, checkUnlock = false;

  void OnValueChage();
  void OnLockClick();

  // --- nothing in the game calls these
  void Reset();
  void HideRedDot();

 protected:
  void Created() override;
  void Started() override;
  void Frame() override;
  virtual void OpenTooltip(const Vector3& place, Vector2 direction);

 private:
  struct Corner {
    Vector3 place;      // in the world
    Vector2 direction;  // from the cell's middle
  };
  Corner FacingTheMiddle() const;
  void CheckUnlock();
  void ShowWornMarks();
  void OnlyShow(std::initializer_list<const char*> sprites, std::initializer_list<const char*> labels);
  bool IsOthers() const;

  Ref<Toggle> myTog;
  Ref<Object> m_effect;
  bool m_isLocked = false;  // for a while, or it has been
};
