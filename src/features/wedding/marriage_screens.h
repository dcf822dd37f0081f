#pragma once
#include "features/wedding/wedding_manager.h"
#include "ui/panel.h"

class Panel_MarriageCertificate final : public IPanel {
 public:
  void Init(const WeddingManager::WeddingInfo& record);
  void ShowGiftCanOpen(bool state);
  void OnAwake() override;
  void OnOpen() override { ShowLoverChecks(); }  // the player may come back with more

 private:
  void ShowLoverChecks();
  void OnClickGetGift();
  void OnClickGetDivorce();
  void OnClickAdd();
};

class Panel_Divorce final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;

 private:
  void OnClickConfirm();
};

// Two ways to make the wedding known, for diamonds: letters to friends, and a call to everybody.
class Panel_WeddingInvitation final : public IPanel {
 public:
  void Init(const WeddingManager::WeddingInfo& record);
  void OnAwake() override;

 private:
  void OnClickSendInvitation();
};
class Panel_WeddingTrumpet final : public IPanel {
 public:
  void Init(const WeddingManager::WeddingInfo& record);
  void OnAwake() override;

 private:
  void OnClickSendTrumpet();
};
