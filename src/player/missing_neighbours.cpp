// Stand-ins for what the player's data calls of features that are not there yet.
#include "base/not_built.h"
#include "config/data_list_manager.h"
#include "features/arena/panel_pvp.h"
#include "features/arena/pvp_exp_manager.h"
#include "features/camps/camp_manager.h"
#include "features/chat/chat_channels.h"
#include "features/chat/chat_manager.h"
#include "features/family/family_manager.h"
#include "features/friends/friends.h"
#include "features/items/quick_prompts.h"
#include "features/lucky_draw/luck_draw.h"
#include "features/monster_cards/monster_card_count.h"
#include "features/mounts/pet_info.h"
#include "features/pet_tree/pet_tree.h"
#include "features/pets/pet_help.h"
#include "features/recharge/gift_packs.h"
#include "features/recharge/vip_manager.h"
#include "features/shop/shop.h"
#include "features/teams/team_manager.h"
#include "player/card_info.h"
#include "player/inventory.h"

// The parameter list is part of name, where its parentheses shield the commas, and #name hands the
// whole signature to NOT_BUILT. Whatever follows name becomes the return value; for void nothing
// follows, which leaves a plain return.
#define MISSING(result, name, ...) \
  STUB result name {               \
    NOT_BUILT(#name);              \
    return __VA_ARGS__;            \
  }
// A weak definition yields to an ordinary one of the same name at link time, so the two don't
// clash.
#define MISSING_VALUE __attribute__((weak))

MISSING_VALUE int VIPManager::VIPLevel = 0;
MISSING_VALUE bool CampManager::IsCampLeader = false;
MISSING_VALUE bool CampBattleManager::IsFamous = false;

MISSING(bool, GiftPacks::IsNewRechargeMode(), false)
MISSING(void, GiftPacks::OnDiamondsSpent(int, int))
MISSING(void, GiftPacks::OnLevelUp())
MISSING(void, PLAYER::LogChatSystem(DEF_CHAT::Type))
MISSING(void, Friends::GetRedDot())
MISSING(void, PVPExpManager::CheckAddExp(int, int))
MISSING(void, Panel_PVP::Invalidate_Buff())



MISSING(void, ChatManager::ChangeChatter(int))
MISSING_VALUE bool PLAYER::isFirstInitPetHelp = false;
MISSING_VALUE bool PLAYER::isPetHelpAnimFinish = false;
MISSING(void, Shop::ReLoad4Zero(IGoods&))
STUB Shared<Shop> PLAYER::CreatePromotionShop() {
  NOT_BUILT("PLAYER::CreatePromotionShop");
  // Returns a real shop, made from row 15 of "ShopManager", and not null, so that a caller can use
  // the result directly.
  return Make<Shop>(DataListManager::inst.GetData("ShopManager", 15));
}
// Starts empty, so until it is filled a loop over it ends at once.
MISSING_VALUE OrderedMap<int, Shared<Share::PetInfo>> PetTree::Pets;
// With 0, a job condition on monster cards fails as soon as it asks for one card or more; one that
// asks for 0 passes.
MISSING(int, MonsterCardControl::CountOfQuality(int), 0)

MISSING(bool, TeamManager::InTeam(), false)
MISSING(void, CampManager::OpenElection(int))
MISSING(void, CampManager::OpenCelebrity())
MISSING(void, CampManager::OpenWorship())
MISSING_VALUE int FamilyManager::RealTimeFamilyId = -1;
MISSING_VALUE int FamilyManager::RealTimeLevel = 0;
MISSING_VALUE bool FamilyManager::BlessOpenInQuest = false;
// The int& arguments are left untouched, here and in the next function, so a caller that reads
// them afterwards must set them first.
MISSING(bool, FamilyDungeonManager::IsFamilyLevelUnlock(int, int&), false)
MISSING(bool, FamilyDungeonManager::IsActorLevelUnlock(int&), false)
MISSING(void, FamilyDungeonManager::RequesetFamilyDungeonInfo())
MISSING(bool, LuckDraw::IsDiamondOpen(), false)
MISSING(void, LuckDraw::RequestRewardsList(int))
