// Two, three or four jewels may become a better one: the more of them, the better the chances. Four may even become
// something special.
#include "base/format.h"
#include "base/number.h"
#include "config/color.h"
#include "config/text.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/items/list_item_item_detail.h"
#include "features/items/panel_combine_tips.h"
#include "features/items/panel_item_operation.h"
#include "net/messages/items.h"
#include "player/card_info.h"
#include "player/recipes.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/notices.h"
#include "ui/ui.h"

namespace {
// The index of a row is the option that ChooseOption takes, and it also picks the entry in
// RandomKind and RandomTarget. The order here must therefore match those two.
constexpr struct {
  const char *button, *caption, *picture, *chosenPicture;
} Options[] = {{"First", "FirstText", "2h1", "2h1_select"},
               {"Second", "SecondText", "3h1", "3h1_select"},
               {"Third", "ThirdText", "4h1", "4h1_select"}};
// An index, not a number of jewels. RandomTarget[2] is the ordinary result of four jewels, and
// RandomTarget[3] the special one.
constexpr int Four = 2;

// Four jewels may become a special one, unless their kind has no special one above it.
bool MayBecomeSpecial(Share::CardInfo& jewel, int option) {
  return option == Four && jewel.recipes().RandomTarget[Four + 1].Target;
}
// Whole percents only, the rest is cut off: 7550 becomes 75%.
std::string Chance(int tenThousandths) {
  return Format(TEXT::LABEL("SeccessRate"), ToText(tenThousandths / 100) + "%");
}
}  // namespace

// The choice is stored as the number of jewels in curType, and its index is looked up for the card
// at hand. It is -1 if this card has no such kind, so callers must check before they use it as an
// index. curCard must be set.
int Panel_ItemOperation::Option() const {
  auto& kinds = curCard->recipes().RandomKind;
  for (int i = 0; i < 3; ++i)
    if (kinds[i].Type == curType) return i;
  return -1;
}

void Panel_ItemOperation::FillRandom() {
  // A choice made for an earlier card stays if this one offers it too.
  if (int option = Option(); option >= 0) ChooseOption(option);
  else ClearPage("Random");
}

void Panel_ItemOperation::ChooseOption(int option) {
  if (!curCard || curCard->recipes().RandomKind[option].Type <= 0) return;  // it can't be combined that way
  ClearEffect();
  auto& recipes = curCard->recipes();
  auto& kind = recipes.RandomKind[option];
  // Option() and RandomCombineNow work from curType, so this line is what makes the choice count.
  curType = kind.Type;
  contentStr = Format(TEXT::LABEL("CombineReq"), kind.Type);
  ShowItem("Random", 1, curCard, curCard->CurrentCount(), curCard->IsJewel());
  mLabels["RandomContent1"]->SetText(contentStr);
  mLabels["RandomCost"]->SetText(Format(TEXT::MESSAGE("CombineCost"), kind.Price));

  // How often the stack is enough: 10 jewels at three a time give 3, and one is left over. Where
  // two results are possible, both show this same number, since it counts the tries and not what
  // they will bring.
  int made = Div(curCard->CurrentCount(), kind.Type);
  auto result = [&](const char* page, int target) {
    ShowItem(page, 2, recipes.RandomTarget[target].Target, made, curCard->IsJewel());
    mLabels[std::string(page) + "Content2"]->SetText(Chance(recipes.RandomTarget[target].Succeed));
  };
  // One possible result is shown in Item2, two side by side in Item3. The pages filled below have
  // to match the one that is switched on.
  const bool hasSpecial = MayBecomeSpecial(*curCard, option);
  Item2->SetActive(!hasSpecial);
  Item3->SetActive(hasSpecial);
  if (hasSpecial) {
    result("Left", Four);
    result("Right", Four + 1);
  } else {
    result("Random", option);
  }
  for (int i = 0; i < 3; ++i) {
    mSprites[Options[i].button]->SetSpriteName(i == option ? "btn_select" : "btn_h");
    mSprites[Options[i].caption]->SetSpriteName(i == option ? Options[i].chosenPicture : Options[i].picture);
  }
}

// What the touched icon stands for.
Shared<Share::CardInfo> Panel_ItemOperation::ResultAt(std::string_view iconName) const {
  auto& recipes = curCard->recipes();
  if (!isRandom) return recipes.CombineTarget;
  if (iconName.find("Right") != iconName.npos) return recipes.RandomTarget[Four + 1].Target;
  // Without a valid choice Option() is -1, and the first target stands in for it. With four jewels
  // chosen, a name with "Right" in it gives entry 3, and other names give entry 2.
  return recipes.RandomTarget[std::max(Option(), 0)].Target;
}

void Panel_ItemOperation::RandomCombineNow(bool all) {
  if (!curCard || Option() < 0) return;
  auto& recipes = curCard->recipes();
  if (!CanPay(recipes.RandomKind[Option()].Price) || !HasEnough(curType)) return;
  // Both are looked up before the request, while curCard is still the jewel that is used. The
  // special one can be null here, which is why its ID is taken only after MayBecomeSpecial has
  // said yes.
  const auto result = ResultAt(""), special = ResultAt("Right");
  if (!all && result && !HasRoomFor(*result, curType)) return UI::FloatingMessage("NoCombineSpace");
  // RandomCombine gets nothing but the callback, so the amount and the mode are left on the card
  // before the call.
  curCard->randomCombineAll = all;
  curCard->randomCombineType = curType;
  const Outcomes outcomes{.made = result ? result->ID() : 0,
                          .special = MayBecomeSpecial(*curCard, Option()) ? special->ID() : 0,
                          .lost = curCard->ID()};
  // The members are written when the answer arrives, not when the request goes out. The player may
  // have turned to another jewel by then, and the result still has to be shown for the one that
  // was used.
  auto answered = [this, all, outcomes](const PKS_ZC_ITEM_RANDOM_COMBIN& m) {
    isAllCombine = all;
    m_outcomes = outcomes;
    OnRandomCombine(m);
  };
  curCard->RandomCombine(Bind(this, answered));
}

void Panel_ItemOperation::OnRandomCombine(const PKS_ZC_ITEM_RANDOM_COMBIN& m) {
  if (m.result != PKS_ZC_ITEM_RANDOM_COMBIN::RESULT::SUCCESS) return;
  // ChooseOption clears the effects, so the page is filled anew before ShowResult adds its own.
  Refill();
  if (isAllCombine) ShowTotal(m);
  else ShowResult(m);
}

void Panel_ItemOperation::ShowTotal(const PKS_ZC_ITEM_RANDOM_COMBIN& m) {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  const auto [made, special, lost] = m_outcomes;
  auto line = [](const char* key, int count) { return Format(TEXT::LABEL(key), count); };
  auto total = UI::SetVisiblePanel<Panel_RandomCombineTips>(true);
  // An ID of 0 means that no special jewel was possible. Then the two lines count successes and
  // failures; otherwise they count ordinary and special jewels.
  if (special) total->Init(line("CombineBasisCount", m.NormalNum), line("CombineSuperTitle", m.SpecialNum));
  else total->Init(line("CombineSucceedCount", m.NormalNum), line("CombineFailCount", m.FailNum));
  total->ShowThings({made, m.NormalNum}, special ? UI::Reward{special, m.SpecialNum} : UI::Reward{lost, 0});
}

void Panel_ItemOperation::ShowResult(const PKS_ZC_ITEM_RANDOM_COMBIN& m) {
  auto effect = [&](const char* frame, const char* name) { UI::AddEffect(mSprites[frame]->object, name); };
  // A special jewel counts as made even if NormalNum is 0, so the box below reports success.
  bool isSpecial = m.SpecialNum > 0, isMade = isSpecial || m.NormalNum > 0;
  if (isSpecial) {
    effect("RightIconBg2", "Eff_UI_BaoShihecheng_TJ");
  } else {
    const char* name = isMade ? "Eff_UI_BaoShihecheng_CG" : "Eff_UI_BaoShihecheng_SB";
    // Both the single result and the left one of the pair get the effect, so it need not be known
    // here which of them is on show.
    effect("RandomIconBg2", name);
    effect("LeftIconBg2", name);
  }
  UI::TradeCompleteBox(
      isMade ? TRADE_TYPE::CombineSuccess() : TRADE_TYPE::CombineFail(),
      {.c = isMade ? COLOR::LightGreenColor : COLOR::LightRedColor, .soundpath = SOUND_PATH::GetReward});
}

void Panel_ItemOperation::OnTipsClick() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  UI::SetVisiblePanel<Panel_CombineTips>(true)->Init();
}
