#pragma once
#include "base/date_time.h"
#include "base/list.h"
#include "features/quests/guide_hook.h"
#include "ui/elements.h"
#include "ui/panel.h"

class CardRing;
class MountPreview;
class Panel_PetTree;
namespace engine {
class Label;
}
namespace Share {
class PetInfo;
}

// The stable: the player's own mounts on cards, to be tried and called, and behind them the pet tree.
class Panel_Mount final : public IPanel {
 public:
  void Init();     // the tabs; every opening does that itself
  void Refresh();  // the mounts of the same type, anew
  void WakemainPanel();
  static inline Signal<> CloseEvent;
  static GuideCallBackWrapper GuideDoneList;

  // --- for the tree
  void UpdatePetTree();
  void UpdatePetTree_delay();  // when the effect of a new pet has played
  void setPlayEff(bool playing);
  void setNodeDrag(bool dragging) { isDragging = dragging; }
  bool checkNodeDrag() const { return isDragging; }

  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void AfterClose() override { CloseEvent(); }
  Callback<void()> PageNow() override;

  // --- nothing in the game calls this
  void UpdateMount() {}

 private:
  enum class Mode { Alone, Rider, Beside };
  void ApplyFilter(int type);
  void FillCard(Object& card, int item);
  Shared<Share::PetInfo> Centre() const;
  void UpdateCurPetDescription(bool afterMove);
  Routine CountDown(TimeSpan left, std::string bonus);
  void SwitchMount();
  void PreviewMount() { SetMode(Mode::Alone); }
  void UpdateRideMount() { SetMode(Mode::Rider); }
  void UpdateFightMount() { SetMode(Mode::Beside); }
  void SetMode(Mode mode);
  void RideMountBtnOnClick();
  void CallMountBtnOnClick();
  void OnTreeBtnClick();

  UI::Elements<Label> topLabels;
  Ref<Object> mainPanel;
  Ref<CardRing> cardListPanel;
  Ref<MountPreview> preViewModel;
  Ref<Panel_PetTree> petTreePanel;
  List<Shared<Share::PetInfo>> curTypeDataList;
  int curSelectedMountType = 0;  // 0: all
  bool isDragging = false;       // the tree
  Mode m_mode = Mode::Alone;
};

// A tab for one type of mounts or monsters.
class ListItem_MountType final : public View {
 public:
  void OnInit(int id, std::string_view name, Callback<void(int id)> chosen);
  void Mark(int chosenId);
  static void MarkAll(const Object& tabs, int chosenId);

 private:
  void Clicked() override { m_chosen(myTypeID); }
  int myTypeID = 0;
  Callback<void(int)> m_chosen;
};
using ListItem_MonsterType = ListItem_MountType;
