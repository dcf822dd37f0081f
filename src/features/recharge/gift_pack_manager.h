#pragma once
#include <memory>
#include <string_view>

#include "features/recharge/gift_pack.h"

// The packs of one recharge mode. They are made by the first status that comes while the mode lasts.
class PackManager : public base::Tracked {
 public:
  explicit PackManager(bool isNew);
  ~PackManager();

  base::List<base::Shared<GiftPack>> giftPackList;  // in the order of their tabs
  bool IsInited = false;                            // they have seen the player with its currencies

  // Each returns null where the mode lacks such a pack, and before the first status.
  base::Shared<GiftPack> Get(PackKind kind) const;
  base::Shared<GiftPack> GetByID(int id) const;
  base::Shared<GiftPack> GetGiftByName(std::string_view key) const;

  void Update(const PKS_ZC_VIP_RECHARGE& status);
  void FollowOn(const PackManager& other);  // whose mode has just ended; takes over its data
  void Clear();

 private:
  void Init();
  void UpdateRecharge();
  void OnPlayerThere();

  const bool m_isNew;
  std::unique_ptr<PKS_ZC_VIP_RECHARGE> rechargeMsg;  // the last status
};

extern PackManager GiftPackManager, GiftPackNewManager;
