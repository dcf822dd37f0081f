/*
 * Two panels around one upgrade: the first sets a card beside the stage its experience reaches and
 * requests the upgrade, the second lists what has changed. Control runs from UpgradeClick through
 * the ReinforceReflush hook to OnUpgrade, which starts the effect and a delayed switch to
 * Panel_LevelAfter. The card and the experience noted in Init must stay as they are over that
 * delay, as the comparison is worked out from them.
 */
#include "features/monster_cards/panel_monster_card_upgrade.h"

#include "base/format.h"
#include "config/game_constants.h"
#include "engine/controls/slider.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/monster_cards/list_item_ogre_card.h"
#include "features/monster_cards/monster_card_control.h"
#include "features/monster_cards/panel_monster_card_main.h"
#include "features/monster_cards/panel_ogre_detail.h"
#include "features/pet_tree/ways_beside.h"
#include "net/requests/monster_cards.h"
#include "scene/sound.h"
#include "ui/presentation.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_MonsterCardUpgrade)
COMPONENT(Panel_LevelAfter)

void Panel_MonsterCardUpgrade::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Mask", &Panel_MonsterCardUpgrade::OnButtonClose},
          {"Close", &Panel_MonsterCardUpgrade::OnButtonClose},
          {"UpgradeBtn", &Panel_MonsterCardUpgrade::UpgradeClick},
          {"ExpAdd", &Panel_MonsterCardUpgrade::AddExpClick}});
  MonsterCardControl::ReinforceReflush = Bind(this, &Panel_MonsterCardUpgrade::OnUpgrade);
}

// Even if the player doesn't wait for the end of the show.
void Panel_MonsterCardUpgrade::AfterClose() {
  // The exchange stands first so that the mark is cleared even without a board. Closing with no
  // upgrade done leaves the board as it was.
  auto board = UI::GetPanelExist<Panel_MonsterCardMain>();
  if (std::exchange(m_upgraded, false) && board) board->Init(Panel_MonsterCardMain::AllQualities);
}

void Panel_MonsterCardUpgrade::Init(MonsterCard card) {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  mMonsterCard = std::move(card);
  // Noted now because Panel_LevelAfter must count from the experience held before the upgrade.
  mResponseExp = mMonsterCard->Exp;
  auto reached = MonsterCardControl::GetHighestNextStageCard(*mMonsterCard);
  ListItem_OgreCard::ShowOn(Child("Sheet/Card1"), mMonsterCard);
  ListItem_OgreCard::ShowOn(Child("Sheet/Card2"), reached);
  UpdateExp();
  // Both are needed: a stage to show as reached, and the card's own consent.
  EnableUpgradeBtn(reached && mMonsterCard->CanUpgrade());
}

void Panel_MonsterCardUpgrade::UpdateExp() {
  const int need = mMonsterCard->GrowExp();
  Child<Label>("Sheet/Exp/text")->SetText(Format("{0}/{1}", mResponseExp, need));
  // 30 of 120 gives 0.25, where a division of integers would give 0. A need of 0 shows a full bar
  // and avoids dividing by it.
  Child<Slider>("Sheet/Exp")->SetValue(need > 0 ? static_cast<float>(mResponseExp) / static_cast<float>(need) : 1);
}
void Panel_MonsterCardUpgrade::EnableUpgradeBtn(bool enable) {
  UI::SetUsable(Child("Sheet/Sprite_UpgradeBtn"), enable);
}

void Panel_MonsterCardUpgrade::UpgradeClick() { NET::GAME_REQ::Request_MonsterCardReInforce(mMonsterCard->Uid); }
void Panel_MonsterCardUpgrade::AddExpClick() { Child<WaysBeside>("Sheet")->ShowForCards(); }

void Panel_MonsterCardUpgrade::OnUpgrade() {
  m_upgraded = true;
  // Keeps the button from sending a second request while the effect runs.
  EnableUpgradeBtn(false);
  playEffAnim();
  Start(CardMain_Init_Delay(1.65f));
}

void Panel_MonsterCardUpgrade::playEffAnim() {
  SOUND::PlaySound(SOUND_PATH::EquipReinforce_JinJie);
  Start(SOUND::PlaySoundDelay("Sound/system/card_starup", 0.18f));
  Start(SOUND::PlaySoundDelay("Sound/New_Skill/skl_1015_bomb", 1.45f));
  if (auto effect =
          OBJ::CreateObject("Effect/UI/effect/UI_effect/UI_effect_kapaishengxing_boom", Child("Sheet/Card2"), true))
    engine::Destroy(effect, 2.9);
}

// The delay passed in, 1.65 seconds, lets the last sound, due at 1.45, begin before the panels
// change. The local show lives until the routine ends.
Routine Panel_MonsterCardUpgrade::CardMain_Init_Delay(float delay) {
  const Presentation show(*this);
  co_await show.Pause(delay);
  SetVisible(false);
  UI::SetVisiblePanel<Panel_LevelAfter>(true)->Init(*mMonsterCard, mResponseExp);
}

void Panel_LevelAfter::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"BackBtn", &Panel_LevelAfter::OnButtonClose}});
}

void Panel_LevelAfter::Init(const MonsterCard_ItemInfo& before, int exp) {
  // Worked out from the old record and the old experience, not taken from the answer.
  auto now = MonsterCardControl::GetHighestNextStageCard(before, exp);
  ListItem_OgreCard::ShowOn(Child("CardPosition"), now);
  Child<Label>("Label_CardName")->SetText(now->Name());
  int rows = 0;
  auto nextRow = [&]() -> Object& { return *Child("Ability" + std::to_string(++rows)); };
  for (std::size_t i = 0; i < now->Property.size(); ++i) {
    const auto &was = before.Property[i], &is = now->Property[i];
    // An empty place uses up no row, so the abilities stand together and the loop at the end hides
    // the rows left over.
    if (!is) continue;
    // A value that goes from 10 to 15 is written with an arrow between the two; one that is
    // unchanged or new is written once, after a colon.
    const bool changed = was && was->Value != is->Value;
    ShowAbility(nextRow(), *is,
                changed ? Format("{0} {1} → {2}", was->Name(), was->Value, is->Value)
                        : Format("{0}:{1}", is->Name(), is->Value),
                is->IsEnable);
  }
  for (std::size_t i = 0; i < now->Buff.size(); ++i) {
    const auto &was = before.Buff[i], &is = now->Buff[i];
    if (is)
      ShowAbility(nextRow(), *is, (was && was->ID != is->ID ? was->Description() + " → " : "") + is->Description(),
                  is->IsEnable);
  }
  while (rows < 4) nextRow().SetActive(false);
}
