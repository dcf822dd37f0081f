#include "features/arena/panel_arena_rival.h"

#include "actors/actor.h"
#include "base/format.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/arena/arena.h"
#include "features/arena/list_item_challenge_actor.h"
#include "features/pets/panel_pet_preview_new.h"
#include "features/pets/pet_info_new.h"
#include "features/pets/pet_widgets.h"
#include "hud/friend_answers.h"
#include "net/requests/arena.h"
#include "player/player.h"
#include "scene/sound.h"
#include "ui/small_parts.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_ArenaRival)

void Panel_ArenaRival::OnAwake() {
  UI::AddPanel(this);
  labelDic = UI::GetUIElement<Label>(object);
  Clicks({{"InfoBack", &Panel_ArenaRival::OnButtonClose},
          {"Fight", &Panel_ArenaRival::OnFightClick},
          {"Detail", &Panel_ArenaRival::OnDetailBtnClick}});
}

void Panel_ArenaRival::Init(const CHALLENGER_INFO& player, bool isTopThree) {
  SOUND::PlaySound(SOUND_PATH::BtnClick3);
  m_uid = player.uid;
  m_isTopThree = isTopThree;
  object->GetBelow<ListItem_ChallengeActor>()->Init(player);
  ShowPets(player);
  OnInvalidate();
}

void Panel_ArenaRival::ShowPets(const CHALLENGER_INFO& player) {
  int place = 0;
  for (auto* pet : {&player.petId1, &player.petId2, &player.petId3}) {
    auto portrait = Child<PetPortrait>(Format("Rival/PIcon{0}", ++place));
    Listen(portrait->object).click = nullptr;
    portrait->Clear();
    if (!*pet || !PetInfoNew::RowOf((*pet)->TypeId)) continue;
    auto info = Make<PetInfoNew>((*pet)->TypeId, (*pet)->Level, (*pet)->Strengthen ? (*pet)->Strengthen->StarLevel : 1);
    portrait->ShowWithMarks(*info);
    Listen(portrait->object).click = Bind(this, [info](Ptr<Object>) {
      SOUND::PlaySound(SOUND_PATH::BtnClick6);
      Panel_PetPreviewNew::Show(info, {.isChest = true});
    });
  }
}

void Panel_ArenaRival::OnInvalidate() {
  using enum Arena::FightBtnState;
  const auto state = Arena::StateOfFightButton(m_isTopThree);
  const auto price = state == Buy ? Arena::NextChallengePrice() : Arena::ImmediateCost();
  const bool costs = price && (state == Buy || state == FightImmed);
  labelDic["InfoFightCntValue"]->SetText(Format("{0}/{1}", PLAYER::challengeCnt, PLAYER::challengeCntMax));
  labelDic["InfoTimerValue"]->SetText(
      Format("{0:D2} : {1:D2}", Arena::challenge_CD % 3600 / 60, Arena::challenge_CD % 60));
  labelDic["Fight"]->SetText(TEXT::LABEL(state == Buy          ? "ArenaBuy"
                                         : state == FightImmed ? "ArenaImmed"
                                                               : "ArenaFight"));
  Child("Rival/Timer")->SetActive(state == FightImmed);
  auto tag = Child<PriceTag>("Rival/Count");
  tag->object->SetActive(costs);
  if (costs) tag->Show(CurrenciesType::Diamond, *price);
  UI::SetUsable(Child("Rival/Sprite_Fight"), state == Fight || costs);
}

void Panel_ArenaRival::OnClose() { object->GetBelow<ListItem_ChallengeActor>()->Clear(); }

void Panel_ArenaRival::OnFightClick() {
  switch (Arena::StateOfFightButton(m_isTopThree)) {
    case Arena::FightBtnState::Fight:
      if (auto player = PLAYER::CurrentActor()) player->ChangeToIdle();
      return NET::GAME_REQ::Request_StartChallenge(0, m_uid);
    case Arena::FightBtnState::FightImmed: return NET::GAME_REQ::Request_ChallengeImmed(Arena::ImmediateCost());
    case Arena::FightBtnState::Buy:
      if (auto price = Arena::NextChallengePrice()) NET::GAME_REQ::Request_BuyChallengeCnt(*price);
      return;
    case Arena::FightBtnState::Disable: return;
  }
}

void Panel_ArenaRival::OnDetailBtnClick() { ShowPlayerDetail(m_uid); }
