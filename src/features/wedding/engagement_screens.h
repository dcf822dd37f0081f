#pragma once
#include "features/wedding/ceremony_choosers.h"

// The couple and what a marriage takes; its button leads to the priest.
class Panel_WeddingGoRegistry final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override { Init(); }
  void Init();

 private:
  void InitBottom();  // the materials
  void InitTop();     // the couple
  void OnClickRegister();
};

// At the priest's: the partner, the time, and the proposal.
class Panel_WeddingPriestCheck final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override { Invalidate(); }
  void OnClose() override;
  void OnInvalidate() override { UpdatePanel(); }

 private:
  void UpdatePanel();
  void OnClickChooseDate();
  void OnClickRegistry();
};

class Panel_ChooseWeddingDate final : public WeddingChooser {
 public:
  void Init(std::string_view weddingTimes);  // joined by "|"
  void OnAwake() override;

 private:
  void OnClickSure();
  std::vector<std::string> dates;
};

// A proposal, which must be answered.
class Panel_WeddingInvite final : public IPanel {
 public:
  void Init(const std::string& name, const std::string& time);
  void OnAwake() override;

 private:
  void Answer(bool agree);
  void OnClickWilling() { Answer(true); }
  void OnClickNotWilling() { Answer(false); }
  std::string senderName, date;
};

// What has come of one.
class Panel_ConfirmWeddingInvite final : public IPanel {
 public:
  void Init(std::string_view name, std::string_view date);
  void OnAwake() override;
};
class Panel_RefuseWeddingInvite final : public IPanel {
 public:
  void Init(std::string_view date);
  void OnAwake() override;
};
