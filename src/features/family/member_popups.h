#pragma once
#include "features/family/family_info.h"
#include "ui/panel.h"

// What the player can do with another member.
class Panel_FamilyMemOp final : public IPanel {
 public:
  void OnAwake() override;
  void Init(Shared<FamilyMemberInfo> info, const Object& row);
  void CloseOver(int uid);  // unless it shows another member by now

 private:
  void OnChatClick();
  void OnInventClick();
  void OnJobClick();
  void OnMoveAwayClick();
  Shared<FamilyMemberInfo> mInfo;
};

// The leader gives a member its job.
class Panel_FamilyJobOp final : public IPanel {
 public:
  void OnAwake() override;
  void Init(Shared<FamilyMemberInfo> info) { mInfo = std::move(info); }
  void CloseOver(int uid);  // likewise

 private:
  void OnTopClick();
  void OnSecondClick() { Assign(FamilyMemberInfo::Type::Second, "FamilyAreadySec"); }
  void OnEliteClick() { Assign(FamilyMemberInfo::Type::Elite, "FamilyAreadyElite"); }
  void OnNormalClick() { Assign(FamilyMemberInfo::Type::Normal, "FamilyAreadyNormal"); }
  void Assign(FamilyMemberInfo::Type job, std::string_view hasItMessage);
  Shared<FamilyMemberInfo> mInfo;
};

// What the player can do with an applicant.
class Panel_FamilyApplyOp final : public IPanel {
 public:
  void OnAwake() override;
  void Init(const ApplyInfo& info, const Object& row);

 private:
  void OnChatClick();
  void OnEquipClick();
  void OnAcceptClick();
  ApplyInfo mInfo;
};

void WhisperTo(const FamilyMemberInfo& who);
