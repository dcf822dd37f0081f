#pragma once
#include "base/date_time.h"
#include "base/list.h"
#include "ui/panel.h"

struct CampCandidates;
struct PKS_ZC_CAMP_VOTE;

// The election of the camp's leader: who runs, and how long until the votes are counted.
class Panel_CampVote final : public IPanel {
 public:
  void Init(List<Shared<CampCandidates>> candidates);
  static TimeSpan UntilElection(DateTime now);  // below 0 for the rest of its day

  void OnAwake() override;
  void OnOpen() override;

 private:
  Routine DoTimer(TimeSpan ts);
  void OnDragFinish();
  void OnRunFor();
  static void MessageBoxCallback(bool isYes);
  void OnInfoClick();
};

class ListItem_CampVote final : public View {
 public:
  void Init(Shared<CampCandidates> candidate);

 private:
  void ShowVotes();
  void Vote();
  void OnVote(const PKS_ZC_CAMP_VOTE&) { ShowVotes(); }
  void TargetDetail();
  Shared<CampCandidates> info;
};
