#pragma once
#include "features/lucky_draw/spin_wheel.h"
#include "ui/panel.h"

// What the screens of all wheels share: eight prizes under an arrow, the winners, and a hub that switches between the
// normal and the advanced wheel. Only an answer of the server opens one; see Turntable::RequestRewardsList.
class TurntableScreen : public IPanel {
 public:
  void Init(int group);
  int StateInfo() const { return mState; }
  void UpdateInfo();
  void SetSwitchEvent(bool enable);

  void StopRouting(int sector);            // one that the wheel hasn't stops the arrow where it is
  void ShowRewardDelay(std::string name);  // once the arrow rests
  void GiveUp();                           // a draw that waits for its answer, and all that were to follow

  void OnRefreshMsg(const List<LuckDrawMsg>& winners);
  void DelayUpdateRewardList(Turntable& wheels);  // once the arrow rests, so that nothing is given away

  void OnAwake() override;
  void OnClose() override;
  void OnButtonClose() override;
  void OnUpdate() override;

 protected:
  virtual Turntable& Wheels() const { return LuckDraw::Inst(); }
  virtual void UpdateBtn() = 0;
  virtual void OnSwitch() = 0;
  virtual void DrawNext(double rested) = 0;  // every frame while the arrow rests
  virtual void OnDrawn() {}
  virtual void OnArrived() {}  // the prize is lit
  virtual void EndRun() = 0;   // no more draws by themselves
  virtual bool IsBusy() const { return !IsAtRest(); }

  int OtherWheel() const { return DrawGroup::IsAdvanced(mState) ? mState - 1 : mState + 1; }
  bool IsAtRest() const { return mWheel.State() == ArrowState::Stop; }
  bool RefusesWhileBusy() const;  // true: the player has been told
  void Spin(bool isTen);

  int mState = DrawGroup::Normal;

 private:
  void UpdateRewards(const Turntable::Prizes& prizes);
  void UpdateTime();
  void ChangeArrowState(ArrowState state);
  void SelectTarget(int sector);  // −1: none
  Routine AskForDraw(bool isTen);
  Routine AtRest(Callback<void()> then);
  void OnSwitchClick();

  SpinWheel mWheel;
  Ref<Object> mArrow;
};

// A prize on its sector.
class ListItem_DrawRewardItem final : public View {
 public:
  void Place(int sector);
  void UpdateInfo(const LuckyDrawRewardInfo& prize);
  void EnableMask(bool enable, bool isAdvanced);

  int Area = 0;
};

class ListItem_LuckyDrawReward final : public View {
 public:
  void UpdateInfo(const LuckDrawMsg& winner, bool isShaded);
};
