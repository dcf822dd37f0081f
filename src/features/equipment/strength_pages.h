#pragma once
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/quests/guide_hook.h"
#include "player/card_info.h"
#include "ui/elements.h"
#include "ui/view.h"

class Panel_EquipOperation;

// A page of the strengthening screen that shows a piece as it is and one step better, and what the step costs.
class StrengthPage : public View {
 public:
  // isCheckCondition: when the step can't be taken, the screen goes on to a piece for which it can.
  void Init(Shared<Share::CardInfo> cur, bool isCheckCondition);

 protected:
  struct Step {
    int gold = 0;
    List<std::pair<int, int>> materials;  // item and count
  };
  struct Words {
    const char *one, *all;        // the keys of the two buttons
    const char *help, *noneLeft;  // of texts
  };
  virtual Words Names() const = 0;
  virtual std::optional<Step> NextStep() const = 0;
  virtual void InitLeft() = 0;
  virtual void InitRight() = 0;  // only when there is a next step
  virtual bool CheckBeyondLevel(bool /*isMsgBox*/) const { return false; }
  virtual void Request(bool all) = 0;
  virtual GuideCallBackWrapper& Guide() const = 0;
  virtual void GoOnToAnotherPiece(Panel_EquipOperation& screen) const = 0;

  void Created() override;
  std::string ShortName() const;
  // side is "Left" or "Right"; `value` writes an amount.
  void ShowSide(const std::string& side, std::string_view name, const PropList& attributes,
                const std::function<std::string(int)>& value, std::string_view score);
  void ShowPresent(std::string_view name);

  Shared<Share::CardInfo> mItems;

 private:
  void InitMaterial();
  bool UpdateMaterialItem(int item, int needed);  // the next one; true: the player has enough
  void OnClickStep(bool all);
  void OnClickIcon(int material);
  void OnClickInfo();

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  std::optional<Step> m_step;
  List<Shared<Share::CardInfo>> m_materials;
  Shared<Share::CardInfo> m_lacking;  // the first of them that the player is short of
};

class ListItem_EquipRefine final : public StrengthPage {
 public:
  static inline GuideCallBackWrapper GuideDoneList;

 private:
  Words Names() const override { return {"ReFine", "SimpleReFine", "RefineInstruction", "NoEquipRefine"}; }
  std::optional<Step> NextStep() const override;
  void InitLeft() override;
  void InitRight() override;
  bool CheckBeyondLevel(bool isMsgBox) const override;
  void Request(bool all) override;
  GuideCallBackWrapper& Guide() const override { return GuideDoneList; }
  void GoOnToAnotherPiece(Panel_EquipOperation& screen) const override;
};

class ListItem_EquipRaiseStar final : public StrengthPage {
 public:
  static inline GuideCallBackWrapper GuideDoneList;

 private:
  Words Names() const override { return {"Raise", "SimpleRaise", "RaiseStarInstruction", "NoEquipRaise"}; }
  std::optional<Step> NextStep() const override;
  void InitLeft() override;
  void InitRight() override;
  void Request(bool all) override;
  GuideCallBackWrapper& Guide() const override { return GuideDoneList; }
  void GoOnToAnotherPiece(Panel_EquipOperation& screen) const override;
};

void ShowEquipHelp(const std::string& labelKey);  // its text has the same key with "Detail" behind it
