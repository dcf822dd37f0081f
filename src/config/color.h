/*
 * Keeps the game's colours in one place, in two forms: Color values for drawing and bracketed
 * codes for use inside label texts. COLOR holds the palette, and COLOR_CARD maps grades to it.
 * Several shades exist in both forms, and nothing ties the two together, so they have to be
 * changed in step. NGreen and NRed are declared in both namespaces; code that opens both with
 * using-directives must qualify them.
 */
#pragma once
#include <string>

#include "engine/core/math.h"

// The palette of the game.
namespace COLOR {

using engine::Color;
// Components run from 0 to 1. As inline constants they can be defined in a header that many
// sources include.
inline constexpr Color RedColor{1, 0, 0};
inline constexpr Color RedDarkColor{0.471f, 0.18f, 0.165f};
inline constexpr Color LightRedColor{1, 0.251f, 0.251f};
inline constexpr Color LightRedColor1{0.938f, 0.169f, 0.129f};
inline constexpr Color GrayColor{1, 1, 1};
inline constexpr Color GreenColor{0, 1, 0};
inline constexpr Color BlueColor{0, 0, 1};
inline constexpr Color PurpleColor{1, 0, 1};
inline constexpr Color OrangeColor{1, 0.5f, 0};
inline constexpr Color PinkColor{1, 0.75f, 0.79f};
inline constexpr Color BottleGreenColor{0.235f, 0.47f, 0.196f};
inline constexpr Color LightGreenColor{0.533f, 0.878f, 0.305f};
inline constexpr Color LightGreenColor1{0.655f, 0.937f, 0.431f};
inline constexpr Color WhiteColor{1, 1, 1};
inline constexpr Color BeigeColor{0.996f, 0.937f, 0.858f};
inline constexpr Color BeigeConstColor{0.301f, 0.219f, 0.176f};
inline constexpr Color DeepBrownColor{0.231f, 0.215f, 0.196f};
inline constexpr Color BeigeDarkColor{0.55f, 0.494f, 0.427f};
inline constexpr Color BlackColor{0, 0, 0};
inline constexpr Color BlackDarkColor{0.188f, 0.18f, 0.164f};
inline constexpr Color CostYellowColor{1, 0.945f, 0.22f};
inline constexpr Color TitleMonColor{1, 0.352f, 0.309f};
inline constexpr Color HitColor{1, 0.5f, 0.5f};
inline constexpr Color EffColor_Green{0.203f, 0.388f, 0.203f};
// Byte values are divided by 255.f to bring them into range: 104 becomes about 0.408. The f
// matters, as 104 / 255 in whole numbers would be 0.
inline constexpr Color EffColor_Green1{104 / 255.f, 125 / 255.f, 53 / 255.f};
inline constexpr Color EffColor_Red{0.588f, 0.258f, 0.219f};
inline constexpr Color EffColor_Red1{179 / 255.f, 63 / 255.f, 44 / 255.f};
inline constexpr Color EffColor_Gray{0.286f, 0.286f, 0.286f};
inline constexpr Color EffColor_Gray1{0.7f, 0.7f, 0.7f};
inline constexpr Color EffColor_Orange{0.458f, 0.325f, 0.172f};
inline constexpr Color EffColor_Orange1{1, 142 / 255.f, 89 / 255.f};
inline constexpr Color EffColor_Orange2{184 / 255.f, 98 / 255.f, 0};
inline constexpr Color EffColor_Orange3{174 / 255.f, 88 / 255.f, 44 / 255.f};
inline constexpr Color EffColor_White{238 / 255.f, 210 / 255.f, 191 / 255.f};
inline constexpr Color EquipHighlight{1, 0.94f, 0.88f};
inline constexpr Color LabelColor{1, 0.937f, 0.863f};
inline constexpr Color PaleRedColor{0.949f, 0.2f, 0.2f};
inline constexpr Color PaleGreenColor{0.407f, 0.729f, 0.258f};
inline constexpr Color Coin_GlodColor{1, 1, 0.45f};
inline constexpr Color Coin_VirtueColor{0.721f, 0.658f, 1};
inline constexpr Color Coin_diamondColor{1, 0.47f, 0.47f};
// Has the same value as Coin_DefaultColor, yet is a constant of its own and has to be changed
// separately.
inline constexpr Color Coin_PhysicalColor{1, 0.937f, 0.862f};
inline constexpr Color Coin_IqColor{0.431f, 0.878f, 1};
inline constexpr Color Coin_FashionColor{0.658f, 0.972f, 1};
inline constexpr Color Coin_DefaultColor{1, 0.937f, 0.862f};
// The tip colours from here to Tip_Red are the ones that the table of grades uses, in the order of
// the grades. This one is slightly off white, while the code for the same grade, NWhtie, is pure
// white.
inline constexpr Color Tip_Default{0.99f, 0.98f, 0.96f};
// 87, 169, 87 is 57A957 in hexadecimal, the same shade as NGreen. The tip colours down to Tip_Red
// match the codes in COLOR_CARD in this way, so a new shade has to be entered in both.
inline constexpr Color Tip_Green{87 / 255.f, 169 / 255.f, 87 / 255.f};
inline constexpr Color Tip_Blue{116 / 255.f, 173 / 255.f, 232 / 255.f};
inline constexpr Color Tip_Purple{168 / 255.f, 146 / 255.f, 247 / 255.f};
inline constexpr Color Tip_Orange{252 / 255.f, 140 / 255.f, 88 / 255.f};
inline constexpr Color Tip_Gold{245 / 255.f, 172 / 255.f, 32 / 255.f};
inline constexpr Color Tip_Pink{252 / 255.f, 96 / 255.f, 106 / 255.f};
inline constexpr Color Tip_Red{250 / 255.f, 65 / 255.f, 34 / 255.f};
// Not the colour of a grade, although the tip title of grade 1 is called "tip_black".
inline constexpr Color Tip_Black{89 / 255.f, 81 / 255.f, 75 / 255.f};
inline constexpr Color Chat_NormalName{1, 0.78f, 0.44f};
inline constexpr Color EquipInfo_NormalFont{0.98f, 0.75f, 0.56f};
inline constexpr Color HonorRank1{0.99f, 0.44f, 0.27f};
inline constexpr Color HonorRank2{0.38f, 0.56f, 0.78f};
inline constexpr Color HonorRank3{0.6f, 0.33f, 0.18f};

// Colour codes inside the texts of labels; NEnd returns to the colour before.
inline constexpr const char* NCostYellow = "[f5e98c]";
// Two hexadecimal digits each for red, green and blue, so 57A957 means 87, 169, 87.
inline constexpr const char* NGreen = "[57A957]";
inline constexpr const char* NRed = "[FA4122]";
inline constexpr const char* NBeige = "[C1B5A6]";
inline constexpr const char* NBeigeDark = "[8B7E6D]";
// GetEquipStarStr puts it after its text, so that the colour does not run on into what follows.
inline constexpr const char* NEnd = "[-]";
// Not a colour code but plain text with its spaces.
inline constexpr const char* Plus = " + ";
inline constexpr const char* NPackageDetailNormal = "[E6D8C6]";
inline constexpr const char* NSkillInventoryGreen = "[79FE54]";
inline constexpr const char* NSkillInventoryRed = "[FE6854]";
inline constexpr const char* NSkillInventoryBlue = "[4AB8B9]";
inline constexpr const char* NSkillInventoryWordBig = "[FEEEDB]";
// The same shade as NBeige, held separately.
inline constexpr const char* NSkillInventoryWordSmall = "[C1B5A6]";
inline constexpr const char* NSkillInventoryCostYellow = "[EAD138]";
inline constexpr const char* NSkillInventoryCostRed = "[EA3838]";
// The five box colours equal the codes of grades 2 to 6 in COLOR_CARD, green to gold. They are
// copies and do not follow a change there.
inline constexpr const char* Box_GreenColor = "[57A957]";
inline constexpr const char* Box_BlueColor = "[74ADE8]";
inline constexpr const char* Box_PurpleColor = "[A892F7]";
inline constexpr const char* Box_OrangeColor = "[fC8C58]";
inline constexpr const char* Box_GlodColor = "[F5AC20]";
inline constexpr const char* Chat_P2PTargetYellow = "[E7D9C7]";
inline constexpr const char* Chat_P2PTargetBlue = "[1494FF]";
inline constexpr const char* Chat_ContentWhite = "[ffefdc]";
inline constexpr const char* Chat_NameYellow = "[efb975]";

}  // namespace COLOR

// How the quality of things looks and is called: grades 1 (white) to 8 (red).
namespace COLOR_CARD {

// Starts at 1 to agree with the grades that the functions below take. Colours is 9, one past Red:
// an array indexed directly by grade needs that size, with place 0 unused. The number is also the
// extra grade of jewels, but it is not a quality.
enum { White = 1, Green, Blue, Purple, Orange, Gold, Pink, Red, Colours };
// The codes from here to NRed fill the table of grades, so changing one changes what NQualityColor
// and GetJewelGrade return.
inline constexpr const char* NWhtie = "[ffffff]";
inline constexpr const char* NGreen = "[57A957]";
inline constexpr const char* NBlue = "[74ADE8]";
inline constexpr const char* NPurple = "[A892F7]";
inline constexpr const char* NOrange = "[fC8C58]";
inline constexpr const char* NGold = "[F5AC20]";
inline constexpr const char* NPink = "[FC606A]";
inline constexpr const char* NRed = "[FA4122]";
// Belongs to no grade; the functions below do not return it, not even for an unknown grade.
inline constexpr const char* DefaultJewelColor = "[4c3e33]";

// Colour codes. Jewels have one more grade: 9, red like 8.
std::string NQualityColor(int quality);
// Returns the colour code and not a number: 8 and 9 both give NRed, and an unknown grade gives
// NWhtie.
std::string GetJewelGrade(int grade);
// Colours on tips. isBlackTip makes no difference.
engine::Color GetQualityColor(int grade, bool isJewel = false, bool isBlackTip = false);
// Grades 2 to 9 have a colour of their own row; others give COLOR::WhiteColor. GetQualityColor
// returns the same when isJewel is set.
engine::Color GetJewelGradeColor(int grade, bool isBlackTip = false);
// Sprites of tip titles.
std::string GetQualityTipTitle(int grade, bool isJewel = false);
// Both 8 and 9 give "tip_red"; an unknown grade gives "tip_black".
std::string GetJewelTipTitle(int grade);

std::string GetEquipType(int index);  // the name of an equipment place, 0 to 8
// Empty for a quality outside 1 to 8.
std::string GetPetQualiyStr(int quality);
// Looks up the label's name with "Color" added, "GreenColor" for 2. An unknown quality is treated
// as white.
std::string GetCardColorName(int quality);
// Here the word goes in front, as in "BaptizeGreen", and unknown qualities are again treated as
// white.
std::string GetBaptizeColorName(int quality);

// Stars come in tiers, each with a colour of its own: 5 in one for pets, 8 for equipment.
std::string GetPetStarStr(int stars, int& level, int& rest, bool restIsZero = false);
// Counts up to 64, eight tiers of eight; a higher one gives an empty text. With isColor the text
// is wrapped in the code of its tier and closed with NEnd.
std::string GetEquipStarStr(int star, bool isColor = false);

}  // namespace COLOR_CARD
