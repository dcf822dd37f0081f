/*
 * Lets the player join one of two camps by choice, by the guide or at random, and lets a member go
 * over to the other for a price. Init picks one of three pages by membership and isGuide. The
 * choice waits in selCampIdx while message boxes ask for consent, then goes to CampManager. Both
 * kinds of answer lead to Welcome on success, which sets up the new camp, closes this panel and
 * opens the camp's screen.
 */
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
#include "features/camps/camp_id.h"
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
#include "ui/purchase.h"
#include "ui/ui.h"

COMPONENT(Panel_CampSelect, SelectCamp)

static const PLAYER::FunctionScreen kCampSelectScreen("Panel_CampSelect", &Panel_CampSelect::Init);
static const GuideKeys kJoinKeys(Panel_CampSelect::GuideDoneList, "joincamp_click");
static const GuideKeys kJoinBackKeys(Panel_CampSelect::GuideBackList, "joincamp_close");

void Panel_CampSelect::OnAwake() {
  UI::AddPanel(this);
  showsMoney = true;
  selectGroup = Child("bg1");
  guideNote = Child("Note");
  changeGroup = Child("Change");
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
    // The camps are numbered 1 and 2, while campAry starts at 0.
    const Camp& camp = *CampManager::campAry[id - 1];
    labels["Name" + ToText(id)]->SetText(camp.Name);
    labels["Detail" + ToText(id)]->SetText(camp.Detail);
    // The cards can be clicked just in the guide, by a player without a camp; elsewhere they only
    // show a mark or none.
    Child<Collider>("Toggle" + ToText(id))->SetEnabled(isGuide && !member);
    Child<Toggle>("Toggle" + ToText(id))
        ->SetSilently(member ? id == static_cast<int>(PLAYER::campType) : isGuide && id == selCampIdx);
  }
  labels["CampSelect"]->SetText(TEXT::LABEL("CampSelect"));
  labels["Reward"]->SetText("x" + ToText(CampManager::RandomReward()));
  labels["Cost"]->SetText(ToText(CampManager::ChangeCost()));
  selectGroup->SetActive(!member && !isGuide);
  guideNote->SetActive(!member && isGuide);
  changeGroup->SetActive(member);
  if (!member) return;

  // A member can go only to the other camp, so the choice is made here and whatever was selected
  // before is replaced.
  selCampIdx = PLAYER::campType == Util::CampType::Freedom ? CampId::Royal : CampId::Freedom;
  auto placeUnder = [&](std::string_view part, const char* button) {
    // The position is copied as a local one, so the parents of both objects must share their
    // origin and scale for the parts to line up.
    Child(part)->SetLocalPosition(selectGroup->Find(button)->LocalPosition());
  };
  // The button goes to the side of the camp that can be joined, the message to the side of the
  // player's own.
  placeUnder("Change/Sprite_Change", selCampIdx == CampId::Freedom ? "Sprite_selectL" : "Sprite_selectR");
  placeUnder("Change/Label_Msg1", selCampIdx == CampId::Freedom ? "Sprite_selectR" : "Sprite_selectL");
}

void Panel_CampSelect::OnOpen() { m_undecided = true; }

void Panel_CampSelect::AfterClose() {
  // Closing without having joined sends the guide a step back. Welcome clears the flag before it
  // hides the panel, so a successful choice doesn't come here.
  if (m_undecided) GuideBackList.Back(1);
}

// --- joining

void Panel_CampSelect::SelectCamp() {
  // A toggle being switched off is passed over. The camp is read from the last character of the
  // object's name, "Toggle2" giving 2, so these names must end in the camp's number.
  if (Toggle::current->Value()) selCampIdx = Toggle::current->object->name.back() - '0';
}

void Panel_CampSelect::OnClickOk() {
  // -1 means that no card is marked. Otherwise Ok counts as the consent, and the box is left out.
  if (selCampIdx == -1) UI::FloatingMessage("SelectCamp");
  else MsgBoxCallback_Selectd(true);
}

void Panel_CampSelect::AskToJoin(int campId) {
  // The box hands back just yes or no, so the camp has to be stored before it opens.
  selCampIdx = campId;
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  UI::MessageBoxInfo1(
      Format(TEXT::MESSAGE("JoinCampConfirm"), TEXT::LABEL(campId == CampId::Freedom ? "TieWei01" : "JiaoMeng01")),
      "MESSAGE_YES", "MESSAGE_NO", false, "Guide", Bind(this, &Panel_CampSelect::MsgBoxCallback_Selectd));
}

void Panel_CampSelect::MsgBoxCallback1(bool isYes) {
  if (isYes) CampManager::CampJoin(selCampIdx, Bind(this, &Panel_CampSelect::OnSelect));
}

void Panel_CampSelect::MsgBoxCallback_Selectd(bool isYes) {
  if (!isYes) return;
  mIsRandom = false;  // the answer to an earlier request may have been lost
  CampManager::CampJoin(selCampIdx, Bind(this, &Panel_CampSelect::OnSelect));
  GuideDoneList.Done();
}

void Panel_CampSelect::OnClickRandom() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  UI::MessageBoxInfo1("JoinCampRandom", "MESSAGE_YES", "MESSAGE_NO", false, "Guide",
                      Bind(this, &Panel_CampSelect::MsgBoxCallback_SelectdRandom));
}

void Panel_CampSelect::MsgBoxCallback_SelectdRandom(bool isYes) {
  if (!isYes) return;
  // Both ways of joining are answered in OnSelect; this flag lets ShowTip mention the reward for
  // the random one.
  mIsRandom = true;
  CampManager::Random(Bind(this, &Panel_CampSelect::OnSelect));
  GuideDoneList.Done();
}

void Panel_CampSelect::OnSelect(const PKS_ZC_JOININ_CAMP& m) {
  // A positive result with an unknown camp still counts as a failure, as Welcome builds the new
  // camp from that number.
  if (m.Result && AsCampType(m.CampId) != Util::CampType::None) Welcome(m.CampId);
  else UI::FloatingMessage("JoinFail");
  // Cleared after Welcome, because ShowTip still reads it there.
  mIsRandom = false;
}

// --- going over

void Panel_CampSelect::OnClickChange() {
  if (TeamManager::myTeam) return UI::FloatingMessage("ChangeCampInTeam");
  // Outside the honour battle its extra question is skipped by answering yes for the player. The
  // question about the price follows either way.
  if (!HonorBattleManager::InBattleTime()) return MsgBoxInHonor(true);
  UI::MessageBoxInfo1("HonorChangeCamp", "MESSAGE_YES", "MESSAGE_NO", false, "UI_Overstory",
                      Bind(this, &Panel_CampSelect::MsgBoxInHonor));
}

void Panel_CampSelect::MsgBoxInHonor(bool isYes) {
  if (!isYes) return;
  UI::MessageBoxInfo1(Format(TEXT::MESSAGE("ChangeCampCost"), CampManager::ChangeCost()), "MESSAGE_YES", "MESSAGE_NO",
                      false, "UI_Overstory", Bind(this, &Panel_CampSelect::MsgBoxCallback));
}

void Panel_CampSelect::MsgBoxCallback(bool isYes) {
  if (isYes) CampManager::ChangeCamp(selCampIdx, Bind(this, &Panel_CampSelect::OnChangeCamp));
}

void Panel_CampSelect::OnChangeCamp(const PKS_ZC_REPLACE_CAMP& m) {
  using Result = PKS_ZC_REPLACE_CAMP::RESULT;
  switch (m.Result) {
    case Result::SUCCESS:
      Welcome(m.CampId);
      // The value is taken from PLAYER::campType and not from the message, so it has to follow
      // Welcome, which sets up the new camp.
      PLAYER::CurrentActorInfo()->Camp = PLAYER::campType;
      break;
    case Result::NO_DIAMOND:
      UI::MessageBox_YesNo("NOTENOUGH_DIAMOND", "MESSAGE_YES", "MESSAGE_NO", UI::PayBoxCallBack, SOUND_PATH::BuyFaild);
      break;
    case Result::IS_LEADER: UI::FloatingMessage("CampLeaderCantReplace"); break;
    case Result::IN_FAMILY: UI::FloatingMessage("QuitFamilyFir"); break;
    default: UI::FloatingMessage("JoinFail");
  }
}

// --- the new camp

void Panel_CampSelect::Welcome(int campId) {
  m_undecided = false;
  ShowPanelCamp(campId);
  ShowTip(campId);
  // The player's actor or its gauge bar may be missing; the crest is then not updated here.
  if (auto actor = PLAYER::CurrentActor(); actor && actor->m_gaugeBar)
    actor->m_gaugeBar->UpdateCampIcon(CampCrest(campId));
}

// The new totems are charged like the old ones.
void Panel_CampSelect::ShowPanelCamp(int campType) {
  List<int> energies{0, 0, 0, 0};
  // Read before CampManager::Init sets up the new camp. A totem with totemIdx 3 and 40 energy
  // gives {0, 0, 40, 0}; a player without a camp starts with zeros. totemIdx must lie between 1
  // and 4.
  if (const auto old = CampManager::CurCamp())
    for (auto& totem : old->totemList) energies[totem->totemIdx - 1] = totem->EnergyCnt;
  CampManager::Init(campType, energies);
  SetVisible(false);
  PLAYER::OpenScreen("Panel_Camp", Panel_Camp::CampTab);
}

void Panel_CampSelect::ShowTip(int id) {
  std::string joined = TEXT::LABEL(id == CampId::Freedom ? "TieWei" : "JiaoMeng");
  if (mIsRandom) joined += "," + Format(TEXT::MESSAGE("RandomReward"), CampManager::RandomReward());
  UI::FloatingBox(Format(TEXT::MESSAGE("JoinSuccess"), joined));
}
