#include "features/camps/panel_camp_select.h"

#include "actors/actor.h"
#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/toggle.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/world/collider.h"
#include "features/camps/camp_manager.h"
#include "features/camps/honor_battle_manager.h"
#include "features/camps/panel_camp.h"
#include "features/teams/team_manager.h"
#include "hud/vek_gauage_bar.h"
#include "net/messages/camps.h"
#include "player/actor_info.h"
#include "player/function_router.h"
#include "player/player.h"
#include "scene/sound.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/panel_resources.h"
#include "ui/ui.h"

COMPONENT(Panel_CampSelect, SelectCamp)

static const PLAYER::FunctionScreen kCampSelectScreen("Panel_CampSelect", &Panel_CampSelect::Init);
static const GuideKeys kJoinKeys(Panel_CampSelect::GuideDoneList, "joincamp_click");
static const GuideKeys kJoinBackKeys(Panel_CampSelect::GuideBackList, "joincamp_close");

void Panel_CampSelect::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Close", &Panel_CampSelect::OnButtonClose},
          {"selectL", &Panel_CampSelect::OnSelectL},
          {"selectR", &Panel_CampSelect::OnSelectR},
          {"Random", &Panel_CampSelect::OnClickRandom},
          {"Ok", &Panel_CampSelect::OnClickOk},
          {"Change/Sprite_Change", &Panel_CampSelect::OnClickChange}});
}

void Panel_CampSelect::Init(bool isGuide) {
  const auto labels = UI::GetUIElement<Label>(object);
  const bool member = PLAYER::IsAlreadyJoin();
  for (const int id : {1, 2}) {
    const Camp camp(id);
    labels["Name" + ToText(id)]->SetText(camp.Name);
    labels["Detail" + ToText(id)]->SetText(camp.Detail);
    Child<Collider>("Toggle" + ToText(id))->SetEnabled(isGuide && !member);
    Child<Toggle>("Toggle" + ToText(id))
        ->SetSilently(member ? id == static_cast<int>(PLAYER::campType) : isGuide && id == selCampIdx);
  }
  labels["CampSelect"]->SetText(TEXT::LABEL("CampSelect"));
  labels["Reward"]->SetText("x" + ToText(CampManager::RandomReward()));
  labels["Cost"]->SetText(ToText(CampManager::ChangeCost()));
  Child("bg1")->SetActive(!member && !isGuide);
  Child("Note")->SetActive(!member && isGuide);
  Child("Change")->SetActive(member);
  if (!member) return;

  selCampIdx = PLAYER::campType == Util::CampType::Freedom ? 2 : 1;
  auto placeUnder = [&](std::string_view part, const char* button) {
    Child(part)->SetLocalPosition(Child("bg1")->Find(button)->LocalPosition());
  };
  placeUnder("Change/Sprite_Change", selCampIdx == 1 ? "Sprite_selectL" : "Sprite_selectR");
  placeUnder("Change/Label_Msg1", selCampIdx == 1 ? "Sprite_selectR" : "Sprite_selectL");
}

void Panel_CampSelect::OnOpen() {
  m_undecided = true;
  UI::SetVisiblePanel<Panel_Resources>(true);
}

void Panel_CampSelect::OnClose() {
  if (!std::exchange(m_undecided, false)) return;
  if (!UI::IsPanelVisible<Panel_Camp>()) UI::SetVisiblePanel<Panel_Resources>(false);
  GuideBackList.Back(1);
}

// --- joining

void Panel_CampSelect::SelectCamp() {
  if (Toggle::current->Value()) selCampIdx = Toggle::current->object->name.back() - '0';
}

void Panel_CampSelect::OnClickOk() {
  if (selCampIdx == -1) UI::FloatingMessage("SelectCamp");
  else Join(selCampIdx);
}

void Panel_CampSelect::AskToJoin(int campId) {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  const std::string question =
      campId == 0 ? TEXT::MESSAGE("JoinCampRandom")
                  : Format(TEXT::MESSAGE("JoinCampConfirm"), TEXT::LABEL(campId == 1 ? "TieWei01" : "JiaoMeng01"));
  UI::MessageBoxInfo1(question, "MESSAGE_YES", "MESSAGE_NO", false, "Guide", Bind(this, [this, campId](bool isYes) {
                        if (isYes) Join(campId);
                      }));
}

void Panel_CampSelect::Join(int campId) {
  mIsRandom = campId == 0;
  if (mIsRandom) CampManager::Random(Bind(this, &Panel_CampSelect::OnSelect));
  else CampManager::CampJoin(campId, Bind(this, &Panel_CampSelect::OnSelect));
  GuideDoneList.Done();
}

void Panel_CampSelect::OnSelect(const PKS_ZC_JOININ_CAMP& m) {
  if (m.Result) Welcome(m.CampId);
  else UI::FloatingMessage("JoinFail");
  mIsRandom = false;
}

// --- going over

void Panel_CampSelect::OnClickChange() {
  if (TeamManager::myTeam) return UI::FloatingMessage("ChangeCampInTeam");
  if (!HonorBattleManager::InBattleTime()) return AskToChange();
  UI::MessageBoxInfo1("HonorChangeCamp", "MESSAGE_YES", "MESSAGE_NO", false, "UI_Overstory",
                      Bind(this, [this](bool isYes) {
                        if (isYes) AskToChange();
                      }));
}

void Panel_CampSelect::AskToChange() {
  auto answer = [this](bool isYes) {
    if (isYes) CampManager::ChangeCamp(selCampIdx, Bind(this, &Panel_CampSelect::OnChangeCamp));
  };
  UI::MessageBoxInfo1(Format(TEXT::MESSAGE("ChangeCampCost"), CampManager::ChangeCost()), "MESSAGE_YES", "MESSAGE_NO",
                      false, "UI_Overstory", Bind(this, answer));
}

void Panel_CampSelect::OnChangeCamp(const PKS_ZC_REPLACE_CAMP& m) {
  using Result = PKS_ZC_REPLACE_CAMP::RESULT;
  switch (m.Result) {
    case Result::SUCCESS:
      Welcome(m.CampId);
      PLAYER::CurrentActorInfo()->Camp = PLAYER::campType;
      break;
    case Result::NO_DIAMOND:
      UI::MessageBox_YesNo("NOTENOUGH_DIAMOND", "MESSAGE_YES", "MESSAGE_NO", nullptr, SOUND_PATH::BuyFaild);
      break;
    case Result::IS_LEADER: UI::FloatingMessage("CampLeaderCantReplace"); break;
    case Result::IN_FAMILY: UI::FloatingMessage("QuitFamilyFir"); break;
    default: UI::FloatingMessage("JoinFail");
  }
}

// The totems of the new camp are as charged as those of the old one.
void Panel_CampSelect::Welcome(int campId) {
  List<int> energies{0, 0, 0, 0};
  if (const auto old = CampManager::CurCamp())
    for (auto& totem : old->totemList) energies[totem->totemIdx - 1] = totem->EnergyCnt;
  CampManager::Init(campId, energies);
  m_undecided = false;
  SetVisible(false);
  PLAYER::OpenScreen("Panel_Camp", Panel_Camp::CampTab);

  std::string joined = TEXT::LABEL(campId == 1 ? "TieWei" : "JiaoMeng");
  if (mIsRandom) joined += "," + Format(TEXT::MESSAGE("RandomReward"), CampManager::RandomReward());
  UI::FloatingBox(Format(TEXT::MESSAGE("JoinSuccess"), joined));
  if (auto actor = PLAYER::CurrentActor(); actor && actor->m_gaugeBar)
    actor->m_gaugeBar->UpdateCampIcon(CampCrest(campId));
}
