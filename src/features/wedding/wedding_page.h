/*
 * Keeps no state of its own: what the buttons show and do is read from WeddingManager and other
 * modules when it is needed.
 */
#pragma once
#include "ui/view.h"

// The wedding's page of the society screen.
class WeddingPage final : public View {
 public:
  void Refresh();  // with every showing

 protected:
  void Created() override;

 private:
  void OnWeddingApply();
  void OnMarriageCertificateClick();
  void OnGoToWeddingClick();
  // Static, so the answer needs no page object.
  static void JoinWeddingCallback(bool isYes);
  void OnWeddingInvitationClick();
  void OnWeddingTrumpClick();
  void OnLoverRankingClick();
  void OnLoversRoomClick();
  void OnWeddingRuleClick();
  void OnLoversShopClick();
  void OnLoversMountClick();
};
