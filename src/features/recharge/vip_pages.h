#pragma once
#include "features/recharge/vip_manager.h"
#include "ui/view.h"

std::string VIPName(int level);

// The page of Panel_VIP that tells of one level: its privileges and its gift.
class VIPPreview final : public View {
 public:
  static constexpr int SameLevel = -1;
  void Init() { UpdateTitle(std::max(VIPManager::VIPLevel, 0)); }
  void UpdateTitle(int level);

 protected:
  void Created() override;

 private:
  void OnLeftClick() { UpdateTitle(mCurLevel - 1); }
  void OnRightClick() { UpdateTitle(mCurLevel + 1); }
  void OnObtainClick() { VIPManager::GetVIPReward(mCurLevel); }

  int mCurLevel = 0;
};

// The page with the orders, which loads more when it is pulled past its end.
class VIPRecord final : public View {
 public:
  void Init() { UpdateRecord(); }

 protected:
  void Created() override;

 private:
  void UpdateRecord();
  void RemoveReocrd(const RechargeRecord& record);
  void OnDragFinish();
};

class ListItem_RechargeRecord final : public View {
 public:
  using Remove = Callback<void(const RechargeRecord&)>;
  void InitWidget(const RechargeRecord& record, Remove remove);
  void OnRemoveClick();

 private:
  RechargeRecord mRecord;
  Remove mRemoveEvent;
};
