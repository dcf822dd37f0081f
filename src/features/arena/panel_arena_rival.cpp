/*
 * Shows one challenger with its pets and a single button that fights, skips the wait or buys
 * another attempt. OpenActorInfoPanel puts the player into selectedActor, and the pets, the
 * details and the challenge are all read from there. OnInvalidate works out the state of the
 * button, and SetFightBtnState then sets caption, price and tap handler together, so they can't
 * disagree. The prices shown are kept in members, and a tap sends that same amount to the server.
 */
#include "features/arena/panel_arena_rival.h"

#include "actors/actor.h"
#include "base/format.h"
#include "base/number.h"
#include "config/game_constants.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/controls/taps.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/arena/list_item_challenge_actor.h"
#include "features/pets/panel_pet_preview_new.h"
#include "features/pets/pet_info_new.h"
#include "features/pets/pet_widgets.h"
#include "features/skills/skill_info.h"
#include "hud/friend_answers.h"
#include "net/requests/arena.h"
#include "player/player.h"
#include "scene/sound.h"
#include "ui/captions.h"
#include "ui/icons.h"
#include "ui/small_parts.h"
#include "ui/ui.h"
#include "ui/usable.h"
#include "ui/wait.h"

COMPONENT(Panel_ArenaRival)

static auto PetsOf(const CHALLENGER_INFO& player) {
  return List<decltype(player.petId1)>{player.petId1, player.petId2, player.petId3};
}

void Panel_ArenaRival::OnAwake() {
  UI::AddPanel(this);
  Follow(Arena::Standing);
  UI::SetCaptions(
      object,
      {{"InfoZhanLi", "ArenaInfoPower"}, {"InfoFightCnt", "ArenaInfoFightCnt"}, {"InfoTimer", "ArenaInfoTimer"}});
  labelDic = UI::GetUIElement<Label>(Child("Rival"));
  selectedActor = Child<ListItem_ChallengeActor>("Rival");
  skillInfoPanel = Child("SkillDetailInfo");
  Clicks({{"InfoBack", &Panel_ArenaRival::OnInfoBackBtnClick}, {"Detail", &Panel_ArenaRival::OnDetailBtnClick}});
  Listen(skillInfoPanel).click = Bind(this, &Panel_ArenaRival::OnSkillMaskBtnClick);
}

void Panel_ArenaRival::OpenActorInfoPanel(const CHALLENGER_INFO& player, bool isTopThree) {
  SOUND::PlaySound(SOUND_PATH::BtnClick3);
  // The flag and the player have to be stored first: OnInvalidate reads the flag, and ShowPets
  // reads the pets from selectedActor.
  m_isTopThree = isTopThree;
  selectedActor->Init(player);
  skillInfoPanel->SetActive(false);
  ShowPets();
  OnInvalidate();
}

void Panel_ArenaRival::OnInfoBackBtnClick() {
  if (skillInfoPanel->Active()) OnSkillMaskBtnClick();
  else SetVisible(false);
}

void Panel_ArenaRival::OnClose() { selectedActor->Clear(); }

void Panel_ArenaRival::OnDetailBtnClick() { ShowPlayerDetail(selectedActor->myActorInfo.uid); }

// --- the button

void Panel_ArenaRival::SetFightBtnState(Arena::FightBtnState state) {
  using enum Arena::FightBtnState;
  const auto nextPrice = Arena::NextChallengePrice();
  mBuyCostPerTime = nextPrice.value_or(0);
  mImmediateCost = Arena::ImmediateCost();
  // An empty nextPrice means that no attempt can be bought. In state Buy with a price of 50, sells
  // and costs are both true, the tag shows 50 and a tap buys. In Buy without a price both are
  // false, so the tag is hidden and the button is marked unusable. In FightImmed just costs is
  // true, and the tag shows the price of skipping the wait.
  const bool sells = state == Buy && nextPrice, costs = sells || state == FightImmed;

  labelDic["InfoFightCntValue"]->SetText(Format("{0}/{1}", PLAYER::challengeCnt, PLAYER::challengeCntMax));
  // The remaining time is counted in seconds: 754 gives 754 / 60 = 12 minutes and 754 % 60 = 34
  // seconds, shown as "12 : 34".
  labelDic["InfoTimerValue"]->SetText(
      Format("{0:D2} : {1:D2}", Arena::challenge_CD % 3600 / 60, Arena::challenge_CD % 60));
  labelDic["Fight"]->SetText(TEXT::LABEL(state == Buy          ? "ArenaBuy"
                                         : state == FightImmed ? "ArenaImmed"
                                                               : "ArenaFight"));
  Child("Rival/Timer")->SetActive(state == FightImmed);
  auto tag = Child<PriceTag>("Rival/Count");
  tag->object->SetActive(costs);
  if (costs) tag->Show(CurrenciesType::Diamond, sells ? mBuyCostPerTime : mImmediateCost);

  auto button = Child("Rival/Sprite_Fight");
  UI::SetUsable(button, state == Fight || costs);
  if (state == Fight) button->Get<Costly>()->StandForTheSame();  // the tap after paying may already start the fight
  // The handler is replaced at each refresh, so a tap does what the caption says at that moment.
  Listen(button).click = Bind(this, sells   ? &Panel_ArenaRival::OnBuy
                                    : costs ? &Panel_ArenaRival::OnImmedChallenge
                                            : &Panel_ArenaRival::OnChallenge);
}

void Panel_ArenaRival::OnChallenge() {
  if (auto player = PLAYER::CurrentActor()) player->ChangeToIdle();
  // The request goes out whether or not the player has an actor in the scene to bring to a halt.
  NET::GAME_REQ::Request_StartChallenge(0, selectedActor->myActorInfo.uid);
}
void Panel_ArenaRival::OnImmedChallenge() { NET::GAME_REQ::Request_ChallengeImmed(mImmediateCost); }
void Panel_ArenaRival::OnBuy() { NET::GAME_REQ::Request_BuyChallengeCnt(mBuyCostPerTime); }

// --- pets and skills

static void ShowPetPreview(Shared<PetInfoNew> pet) {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  Panel_PetPreviewNew::Show(pet, {.isChest = true});
}

void Panel_ArenaRival::ShowPets() {
  int place = 0;
  for (auto& pet : PetsOf(selectedActor->myActorInfo)) {
    auto portrait = Child<PetPortrait>(Format("Rival/PIcon{0}", ++place));
    // The old handler and picture go first, because an empty place is skipped below and would
    // otherwise keep the pet of the player shown before.
    Listen(portrait->object).click = nullptr;
    portrait->Clear();
    // The place has already been counted, so a missing pet or an unknown type leaves its own
    // portrait blank and the next pet doesn't move up.
    if (!pet || !PetInfoNew::RowOf(pet->TypeId)) continue;
    // A pet without strengthening data counts as one star.
    auto info = Make<PetInfoNew>(pet->TypeId, pet->Level, pet->Strengthen ? pet->Strengthen->StarLevel : 1);
    portrait->ShowWithMarks(*info);
    // The handler holds its own share of the pet, which keeps it alive after this loop for as long
    // as the portrait can be tapped.
    Listen(portrait->object).click = Bind(this, [info](Ptr<Object>) { ShowPetPreview(info); });
  }
}

static void ShowSkillIcon(Ptr<Sprite> sprite, int skillId) {
  Row skill = SkillRow(skillId);
  UI::UpdateItemIconSprite(sprite, skill.Get("AtlasName"), skill.Get("icon"));
}

void Panel_ArenaRival::OnInfoSkillBtnClick(Ptr<Object> go) {
  constexpr int NoSkill = 1000;
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  // The last character of the object's name picks the pet, so a name ending in 1 means petId2. The
  // name has to end in 0, 1 or 2.
  const auto entry = PetsOf(selectedActor->myActorInfo)[go->name.back() - '0'];
  // An empty place becomes the id 1000, for which the card is hidden. An id without a row in the
  // skill table hides it too, so entry is known to exist once the check below is passed.
  const int id = entry ? entry->TypeId : NoSkill;
  skillInfoPanel->SetActive(id != NoSkill && SkillRow(id));
  if (!skillInfoPanel->Active()) return;

  const SkillInfo skill(id, entry->Level);
  const auto labels = UI::GetUIElement<Label>(skillInfoPanel);
  const auto sprites = UI::GetUIElement<Sprite>(skillInfoPanel);
  labels["Name"]->SetText(skill.skillName);
  labels["Lv"]->SetText("Lv" + ToText(skill.Level));
  labels["Des"]->SetText(SkillDescriptionParser::GetDescription(skill));
  labels["CD"]->SetText(Format("{0}{1}s", TEXT::LABEL("SkillCoolTime"), skill.totalCooltime));
  ShowSkillIcon(sprites["Final"], id);

  Child("SkillDetailInfo/Basic/Combo")->SetActive(SkillInfo::IsComboSkill(id));
  if (!SkillInfo::IsComboSkill(id)) return;
  // Both ids are filled in by the call, which splits a combo skill into the two basic skills whose
  // icons are shown with it.
  int first = 0, second = 0;
  SkillInfo::GetBasicIDsFromComboSkillID(id, first, second);
  ShowSkillIcon(sprites["Skill1"], first);
  ShowSkillIcon(sprites["Skill2"], second);
}

void Panel_ArenaRival::OnSkillMaskBtnClick() { skillInfoPanel->SetActive(false); }
