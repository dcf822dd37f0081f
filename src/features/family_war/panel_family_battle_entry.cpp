/*
 * Draws the week's bracket and turns the war's state into buttons: whether the big one fights or
 * watches, who can open the team, and when the reward can be taken. OnUpdate compares myState with
 * the state last drawn, redraws on a change and then has the manager refresh the entry. Clicks
 * hand over to the manager or open another panel. The small panel for choosing a semi-final asks
 * to enter by itself, with the dungeon ids that the manager read from the settings.
 */
#include "features/family_war/panel_family_battle_entry.h"

#include "base/number.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/camps/camp_manager.h"
#include "features/family_war/family_battle_manager.h"
#include "features/family_war/war_bracket_view.h"
#include "features/family_war/war_rewards.h"
#include "features/ranks/panel_ranks.h"
#include "net/requests/family_war.h"
#include "ui/notices.h"
#include "ui/small_panels.h"
#include "ui/ui.h"
#include "ui/usable.h"
#include "ui/wait.h"

COMPONENT(Panel_FamilyBattleEntry)
COMPONENT(Panel_FamilyBattleWatch)

using War = FamilyBattleManager;

static void WriteWarCaptions(Ptr<Object> screen, std::initializer_list<std::pair<const char*, const char*>> captions) {
  const auto labels = UI::GetUIElement<Label>(screen);
  for (auto [label, key] : captions) labels[label]->SetText(TEXT::LABEL(key));
}

void Panel_FamilyBattleEntry::OnAwake() {
  using Self = Panel_FamilyBattleEntry;
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  Clicks({{"Close", &Self::OnButtonClose},
          {"Entry", &Self::OnEntryClick},
          {"Option", &Self::OnTeamClick},
          {"RewardPreview", &Self::OnRewardPreviewClick},
          {"GetReward", &Self::OnGetRewardClick},
          {"Champion", &Self::OnChampionClick},
          {"Rank", &Self::OnRankClick},
          {"Info", &Self::OnInfoClick}});
  // Being an officer or not changes the caption of Option, so the screen follows that too.
  Follow([] { return War::IsOfficer(); });
  WriteWarCaptions(object, {{"Title", "FamilyBattleTitle"},
                            {"TitleLeft", "FamilyBattle1"},
                            {"Rank", "FamilyBattleRank"},
                            {"OW0", "OldWinner0"},
                            {"OW1", "OldWinner1"},
                            {"OW2", "OldWinner2"},
                            {"FamilyName1", "RoyalNo1"},
                            {"FamilyName2", "FreedomNo1"},
                            {"FamilyName3", "FreedomNo2"},
                            {"FamilyName4", "RoyalNo2"},
                            {"Description", "FamilyBattleDesc"},
                            {"RewardPreview", "RewardPreview"},
                            {"GetReward", "AbtainReward"}});
}

void Panel_FamilyBattleEntry::OnOpen() {
  // Lets OnUpdate refresh the entry once more per opening, even if the state stays the same.
  IsUpdateStartBtn = false;
  Child("OldWinner")->SetActive(false);
  Invalidate();
}

void Panel_FamilyBattleEntry::OnInvalidate() {
  // Without this note OnUpdate would see a change in every frame, and redraw and refresh each
  // time.
  m_shownState = War::myState;
  DrawBracket();
  UpdateBtnState();
}

// The fighters and winners change with the war's state.
void Panel_FamilyBattleEntry::OnUpdate() {
  const bool movedOn = m_shownState != War::myState;
  const bool mayFight = (War::IsEntering() || War::IsFighting()) && !m_buttonWatches;
  // Goes on at a change of state, or once per opening when the player can fight. Opened by a
  // fighter in SemiEnter, the first frame passes and sets IsUpdateStartBtn; later frames return
  // here until the state changes.
  if (!movedOn && (!mayFight || IsUpdateStartBtn)) return;
  IsUpdateStartBtn = true;
  if (movedOn) OnInvalidate();
  War::UpdateFamilyBattleEntry();
}

void Panel_FamilyBattleEntry::DrawBracket() {
  const auto bracket = WarBracketView::Current();
  // `number` picks the line and the arrow: 1 to 4 belong to the semi-finalists, 5 and 6 to the
  // left and right finalist.
  const auto draw = [&](const WarBracketView::Slot& slot, const std::string& name, int number) {
    mLabels[name]->SetText(slot.text);
    mSprites["Line" + ToText(number)]->object->SetActive(slot.lost);
    for (auto& stroke : Child("Bracket/Arrow" + ToText(number))->AllBelow<Sprite>())
      stroke->SetColour(Color::Hex(slot.advanced ? 0xFFC040 : 0x8A7A66));
  };
  for (int i = 0; i < 4; ++i) draw(bracket.semi[i], "Family" + ToText(i + 1), i + 1);
  draw(bracket.finalists[0], "PFamilyL", 5);
  draw(bracket.finalists[1], "PFamilyR", 6);
  for (auto ground : {"Ground5", "Ground6"}) mSprites[ground]->SetSpriteName(bracket.finalIsSet ? "row_on" : "row");
  mLabels["ChampionFamily"]->SetText(bracket.champion);
  mSprites["Winner"]->object->SetActive(!bracket.champion.empty());
}

void Panel_FamilyBattleEntry::UpdateBtnState() {
  using enum War::State;
  const War::State state = War::myState;
  const bool isOpen = War::IsEntering() || War::IsFighting();
  // The team is shown to members of families that still have a battle ahead: the finalists in
  // FinalPrepare, the semi-finalists in SelectEnd and SemiPrepare.
  const bool choosesTeam = state == FinalPrepare
                               ? War::IsMemberOfCompetition()
                               : (state == SelectEnd || state == SemiPrepare) && War::IsMemberofSemiCompetition();
  // While entry is open, IsAudience decides. In FinalPrepare everyone outside the two finalists
  // already gets the watching button.
  m_buttonWatches = isOpen ? War::IsAudience : state == FinalPrepare && !choosesTeam;

  mLabels["Entry"]->SetText(TEXT::LABEL(m_buttonWatches ? "SeeMatch" : "StartMatch"));
  mLabels["Description1"]->SetText(m_buttonWatches ? TEXT::LABEL("LookReward") : "");
  // A finalist in FinalPrepare therefore sees "StartMatch" but can't use it before FinalEnter.
  UI::SetUsable(mSprites["Entry"], isOpen || m_buttonWatches);
  mSprites["Option"]->object->SetActive(choosesTeam);
  const bool leads = state == FinalPrepare ? War::IsLeaderOfCompetition() : War::IsLeaderOfSemiCompetition();
  mLabels["Option"]->SetText(TEXT::LABEL(leads ? "SetFamilyTeam" : "CheckFamilyTeam"));
  UI::SetUsable(mSprites["GetReward"], state == SelectStart && War::IsFamilyRewardEnable());
}

void Panel_FamilyBattleEntry::OnEntryClick() {
  if (m_buttonWatches) War::CheckWatch([] { UI::SetVisiblePanel<Panel_FamilyBattleWatch>(true); });
  else War::Enter();
}

void Panel_FamilyBattleEntry::OnTeamClick() {
  War::ClearSubmitList();  // the screen may have gone with its scene
  // Only asks for a page; the screen opens with the reply. As both lists were forgotten just
  // before, nothing old mixes in.
  War::OpenOptMember();
}

void Panel_FamilyBattleEntry::OnRewardPreviewClick() { UI::SetVisiblePanel<Panel_FamilyBattleRewardPreview>(true); }
void Panel_FamilyBattleEntry::OnGetRewardClick() {
  // Asked again here, since the reward may have been taken after the button was drawn.
  if (War::IsFamilyRewardEnable()) War::GetReward();
  else UI::FloatingMessage("HonorRewardAlready");
}

void Panel_FamilyBattleEntry::OnChampionClick() {
  const auto& champions = War::oldWinnerList;
  const auto oldwinner = Child("OldWinner");
  // The notice is for opening only: a list that is already open can be closed even without
  // champions.
  if (!oldwinner->Active() && champions.empty()) return UI::FloatingMessage("ChampionIsNull");
  // All three labels are written each time, so a place without a champion loses an older name.
  for (int i = 0; i < 3; ++i)
    mLabels["oldWinner" + ToText(i)]->SetText(i < champions.Count() ? champions[i].second : "");
  oldwinner->SetActive(!oldwinner->Active());
}

void Panel_FamilyBattleEntry::OnRankClick() {
  auto board = UI::GetPanel<Panel_Ranks>();
  board->SetMode(Panel_Ranks::Mode::Week);
  board->SetVisible(true);
  // Players without a camp keep the board's own selection; the others get the week of their camp.
  if (PLAYER::IsAlreadyJoin())
    board->SetSelect("Week", PLAYER::campType == Util::CampType::Freedom ? "WeekFreedom" : "WeekRoyal", "Week");
}

void Panel_FamilyBattleEntry::OnInfoClick() {
  UI::SetVisiblePanel<Panel_Instruction>(true)->Init(TEXT::LABEL("FamilyBattleDetailTitle"),
                                                     TEXT::LABEL("FamilyBattleDetail"));
}

// --- watching

void Panel_FamilyBattleWatch::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"AB", &Panel_FamilyBattleWatch::OnABClick},
          {"CD", &Panel_FamilyBattleWatch::OnCDClick},
          {"Close", &Panel_FamilyBattleWatch::OnButtonClose}});
  WriteWarCaptions(object, {{"SemiTitle", "SemiTitle"},
                            {"WatchAB", "SeeMatch1"},
                            {"WatchCD", "SeeMatch1"},
                            {"Camp0", "RoyalNo1"},
                            {"Camp1", "FreedomNo2"},
                            {"Camp2", "FreedomNo1"},
                            {"Camp3", "RoyalNo2"}});
}

void Panel_FamilyBattleWatch::OnOpen() {
  const auto labels = UI::GetUIElement<Label>(object);
  for (auto [label, group, place] :
       {std::tuple("Name000", 2, 0), {"Name111", 1, 0}, {"Name2", 1, 1}, {"Name3", 2, 1}}) {
    // Null where no family holds the place, and the label is then cleared. The names are read on
    // opening only, so later changes don't show.
    const auto* family = War::SemiFinalist(group, place);
    labels[label]->SetText(family ? family->Name : "");
  }
}

void Panel_FamilyBattleWatch::Watch(int match) {
  UI::Wait();
  // `match` is 0 or 1, so the third entry, the final, isn't reached from here.
  NET::GAME_REQ::Request_EnterFamilyWar(War::dungeonAry[match]);
}
