#pragma once
#include "ui/panel.h"
#include "ui/preview_model.h"
#include "ui/rewards.h"

struct PKS_ZC_CAMP_WORSHIP;
struct PKS_ZC_OPEN_CAMP_WORSHIP;

// The camp's leader, to whom members pay homage once a day for gold and once for diamonds. The leader itself comes here
// for its own reward.
class Panel_Worship final : public IPanel {
 public:
  void Init(const PKS_ZC_OPEN_CAMP_WORSHIP& m);
  void OnAwake() override;
  void OnOpen() override { CreateCharacter(); }
  void OnInvalidate() override;  // what may still be done today
  void OnClose() override;

 private:
  void Offer(std::string_view group, bool open);
  void CreateCharacter();
  Routine playAnim(float delay);
  void OnWorshipped(std::string_view group, const PKS_ZC_CAMP_WORSHIP& m);
  void OnWorshipSelf(const PKS_ZC_CAMP_WORSHIP& m);
  void OnGoldWorship(const PKS_ZC_CAMP_WORSHIP& m);
  void OnDiamondWorship(const PKS_ZC_CAMP_WORSHIP& m);
  void OnLeaderGoldClick();
  void OnLeaderDiamondClick();
  void OnMemberGoldClick();
  void OnMemberDiamondClick();

  std::string jobId;
  VekUtil::LookIds actorInfoAry{};
  Ref<Object> characterObj;
};

std::vector<UI::Reward> CampRewards(std::string_view column);  // of the table "CampConfig"
