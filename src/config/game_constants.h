/*
 * Holds compile-time numbers and literal names, grouped in namespaces, and declares a few
 * functions that fetch texts at run time. Inline constexpr gives the whole program one copy of
 * each constant, however many files include it, and lets the integers serve as array sizes and
 * case labels. A changed value reaches only code that is compiled again, so everything that
 * includes this has to be rebuilt together.
 */
#pragma once
#include <string>

// Numbers and names that code everywhere shares and no table holds.
namespace DEF {

inline constexpr int MaxEquipCount = 13;
inline constexpr int TotalEquipCnt = 9;
inline constexpr int MaxInvenCount = 90;
inline constexpr int EquipMaxStarPerLevel = 8;
inline constexpr int PetMaxStarPerLevel = 5;
inline constexpr int MaxSkillSlot = 6;
inline constexpr int TeamMemberMaxCnt = 4;
inline constexpr float visible_check_distance = 12.0f;
inline constexpr int targetFrameRate = 30;
inline constexpr float glow_duration = 0.1f;
inline constexpr float COOLTIME_EMOTICON = 0.5f;
inline constexpr float COOLTIME_POSE = 0.5f;
inline constexpr int DAMAGE_LIMIT = 5;
inline constexpr int MAX_CURRENCY_ID = 1000;
// Fits a 32-bit int with room for a factor of 53; multiplied by 54 it overflows, so widen before
// scaling ids of this size.
inline constexpr int MAX_CARD_ID = 40000000;
inline constexpr int PVPExpTicket = 54001;
inline constexpr int ActivityMonthCard = 3;
inline constexpr int ActivityWeekCard = 4;
inline constexpr int ActivitySwipe = 2;
inline constexpr int RecentGroupId = 9999;
inline constexpr int ServerPerGroup = 10;
// A pointer, as are the names below: == compares addresses, which needn't match for equal texts.
// Compare through std::string_view or strcmp.
inline constexpr const char* MuShiName = "PriestIn";

// Operations on equipment.
inline constexpr int RefineOp = 1;
// These are plain ints and share the values 1 to 4 with the draws below: 2 is both StarOp and
// LuckyDrawAdvanced, and the compiler won't notice a mix-up.
inline constexpr int StarOp = 2;
inline constexpr int JewelOp = 3;
inline constexpr int BaptizeOp = 4;
// Kinds of lucky draws.
inline constexpr int LuckyDrawNormal = 1;
inline constexpr int LuckyDrawAdvanced = 2;
inline constexpr int LuckyDiamondNormal = 3;
inline constexpr int LuckyDiamondAdvanced = 4;

inline constexpr const char* SCENE_SELECTCHARACTER = "SelectCharacter";
inline constexpr const char* SCENE_CREATECHARACTER = "CreateCharacter";
inline constexpr const char* SCENE_LOGIN = "Login";
inline constexpr const char* SCENE_MAINUI = "MainUI";
inline constexpr const char* SCENE_TITLE = "Title";

// Places on character models where things are attached.
inline constexpr const char* DUMMY_BIP001 = "Bip001";
// The space belongs to the name. Match names whole, not by their beginning: "Bip001" also begins
// this one and "Bip001 Prop1", and "Dummy_Head" begins three others.
inline constexpr const char* DUMMY_PELVIS = "Bip001 Pelvis";
inline constexpr const char* DUMMY_HIT = "Dummy_Hit";
inline constexpr const char* DUMMY_WEAPON_PROP = "Bip001 Prop1";
inline constexpr const char* DUMMY_Head = "Dummy_Head";
inline constexpr const char* DUMMY_Eye = "Dummy_Eye";
inline constexpr const char* DUMMY_Head_Top = "Dummy_Head_Top";
inline constexpr const char* DUMMY_Head_Middle = "Dummy_Head_Middle";
inline constexpr const char* DUMMY_Head_Bottom = "Dummy_Head_Bottom";
// The side stands at the end of the text here, and the shield's text says weapon: DUMMY_LShield is
// "Dummy_WeaponL".
inline constexpr const char* DUMMY_RWeapon = "Dummy_WeaponR";
inline constexpr const char* DUMMY_LShield = "Dummy_WeaponL";
// From here to DUMMY_B_LWeapon_Rod the side stands in the constant's name alone; the text doesn't
// carry it.
inline constexpr const char* DUMMY_B_LWeapon_Sword = "Dummy_Dao";
inline constexpr const char* DUMMY_B_RWeapon_Shield = "Dummy_Dun";
inline constexpr const char* DUMMY_B_LWeapon_Polearm = "Dummy_Qiang";
inline constexpr const char* DUMMY_B_LWeapon_Bow = "Dummy_Gong";
inline constexpr const char* DUMMY_B_LWeapon_Crossbow = "Dummy_Nu";
inline constexpr const char* DUMMY_B_LWeapon_ThRod = "Dummy_FaZhang";
inline constexpr const char* DUMMY_B_LWeapon_Rod = "Dummy_Duanzhang";
inline constexpr const char* DUMMY_Prop_LWeapon = "Dummy_Prop_LWeapon";
inline constexpr const char* DUMMY_Prop_RWeapon = "Dummy_Prop_RWeapon";
inline constexpr const char* DUMMY_Mount = "Dummy_Mount";
inline constexpr const char* DUMMY_MountBest = "Dummy_Mount_Best";
inline constexpr const char* DUMMY_Root = "Dummy_Root";
inline constexpr const char* DUMMY_Wing = "Dummy_ChiBang";

// Archives of the UI.
inline constexpr const char* IconAtlasAssetBundlePath = "Resource/UI/icon02ef5e8e8b0791c10c1f2268e340f230";
inline constexpr const char* UIAtlasAssetBundlePath1 = "Resource/UI/b9abbcf7726c79b4f2fc84881085b6c2";
inline constexpr const char* UIAtlasAssetBundlePath2 = "Resource/UI/d0f140e0d7cdff1abd26828d53bd7ffea";
inline constexpr const char* UIFontAssetBundlePath = "Resource/UI/de76967d66815d71e63be9a79db19f7e";
inline constexpr const char* UIAssetBundlePath = "Resource/UI/uid009438334e9f8797e9dfd0dbcf54e0d";

}  // namespace DEF

namespace DEF_FAMILY {  // ranks
// TitleNormal lies far outside 1 to 4, so a test such as rank <= Normal leaves it out, and an
// array indexed by rank needs a separate case for it.
inline constexpr int TitleNormal = 9999, Top = 1, Second = 2, Elite = 3, Normal = 4;
}

namespace DEF_PVP {  // maps of the faction battles
inline constexpr int ZONE1 = 501, ZONE2 = 502;
inline constexpr const char* ZoneName1 = "PVP_01";
inline constexpr const char* ZoneName2 = "PVP_02";
inline constexpr const char* JiaChi = "jiachi";
inline constexpr const char* BanZhuan = "banzhuan";
inline constexpr const char* XianFengQ = "XFQi";
inline constexpr const char* PVP2NPC = "ZhenYZFB";
}  // namespace DEF_PVP

namespace ARENA {
// The two must differ, or an id could no longer tell which fighter is meant.
inline constexpr int FirID = 12345678, SecID = 87654321;  // the two fighters of a battle that is replayed
inline constexpr int MapID = 907;                         // a replay shows this map's loading screen
}  // namespace ARENA

namespace CHAT {
inline constexpr int AppID = 1000144;  // of the voice service, when no table gives one
}

namespace SOUND_PATH {
// The paths carry no file extension. Their spelling is part of the key, so a change here needs the
// same change in the name of the sound.
inline constexpr const char* BuySuccess = "Sound/system/item_buy";
inline constexpr const char* BuyFaild = "Sound/system/no_money";
inline constexpr const char* BtnClick1 = "Sound/system/button_click";
inline constexpr const char* BtnClick2 = "Sound/system/button_click_2";
inline constexpr const char* BtnClick3 = "Sound/system/button_click_3";
inline constexpr const char* BtnClick4 = "Sound/system/button_click_4";
inline constexpr const char* BtnClick5 = "Sound/system/button_click_5";
inline constexpr const char* BtnClick6 = "Sound/system/button_click_6";
inline constexpr const char* GetReward = "Sound/system/reward_get";
inline constexpr const char* GetReward_SaoDang = "Sound/system/reward_saodang";
inline constexpr const char* QuestCount = "Sound/system/quest_count";
inline constexpr const char* QuestSuccess = "Sound/system/quest_sucess";
inline constexpr const char* EquipReinforce_JiHuo = "Sound/system/sys_equipreinforce_jihuo";
inline constexpr const char* EquipReinforce_JinJie = "Sound/system/sys_equipreinforce_jinjie";
inline constexpr const char* Card_Equip = "Sound/system/card_equip";
}  // namespace SOUND_PATH

namespace TRADE_TYPE {  // names of a trade's results
// Functions, unlike the constants above, because the text is only known at run time. A variable at
// namespace scope that is initialised from one of them would normally ask before main runs; call
// them where the text is needed.
std::string BuySuccess();
std::string SellSuccess();
std::string OpenSuccess();
std::string DecomposeSuccess();
std::string CombineSuccess();
std::string CombineFail();
std::string BoxGetSuccess();
std::string WorshipSuccess();
}  // namespace TRADE_TYPE
