#include "features/quests/guide_manager.h"

#include "actors/actor.h"
#include "actors/actor_queries.h"
#include "app/game_manager.h"
#include "app/steps.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "engine/core/frame.h"
#include "engine/widgets/ui_root.h"
#include "features/dungeons/dungeon_info.h"
#include "features/equipment/quick_equip.h"
#include "features/quests/guide_step.h"
#include "features/quests/quest_manager.h"
#include "features/quests/unlock_screens.h"
#include "hud/auto_hunt.h"
#include "net/messages/quests.h"
#include "net/requests/quests.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "scene/sound.h"
#include "ui/bands.h"
#include "ui/panel_stack.h"

bool GuideManager::Begin = false, GuideManager::IsOver = false, GuideManager::RaidsOver = false;
Shared<GuideInfo> GuideManager::CurGuideInfo;
int GuideManager::CurGuideID = 0;

static OrderedMap<int, Shared<GuideInfo>> guides;  // by id

TriggerInfo::TriggerInfo(std::string_view condition) {
  for (auto& part : Split(condition, "|", EmptyParts::Drop)) {
    const auto pair = Split(part, ":", EmptyParts::Drop);
    if (pair.size() < 2) continue;
    const int value = ToInt(pair[1]);
    if (pair[0] == "level") LevelReq = value;
    if (pair[0] == "quest") TaskReq = value;
    if (pair[0] == "starttype") StartType = value;
  }
  WrittenType = StartType;
}
bool TriggerInfo::Met() const {
  return (LevelReq == -1 || PLAYER::CurrentActorInfo()->level >= LevelReq) &&
         (TaskReq == -1 || QuestManager::ExistQuest(TaskReq));
}

void GuideInfo::UpdateStepInfo(int index) {
  if (index < 0 || index >= mStepList.Count()) return;
  CurStepIndex = index;
  CurStep = {.row = mStepList[index]};
  GuideManager::CurGuideID = CurStep.row.ID();
}

// The first row of a guide comes before its others, and says what holds for all of them.
void GuideManager::Load() {
  guides = {};
  auto table = DataListManager::inst.GetDataList("Guide");
  if (!table) return;
  for (Row row : *table) {
    const int id = row.GetInt("guide_id");
    if (row.GetInt("step_id") == 0) {
      auto guide = Make<GuideInfo>();
      guide->ID = id;
      guide->NextID = row.GetInt("next_guide");
      guide->Trigger = TriggerInfo(row.Get("condition"));
      guides.Set(id, guide);
    }
    guides.At(id)->mStepList.push_back(row);
  }
}
void GuideManager::Clear() {
  if (CurGuideInfo && !IsOver) GuideDestory();
  CurGuideInfo = nullptr;
  CurGuideID = 0;
  Begin = RaidsOver = IsOver = false;
  Load();
}
void TablesReady::Guides() { GuideManager::Load(); }
void CharacterEnd::Guides() { GuideManager::Clear(); }
void ZoneFrame::Guides() { GuideManager::Process(); }
void Arrival::Guides() {
  GuideManager::ArriveInZone();
  GuideManager::CheckGuideTrigger(true);
}

// --- beginning

bool GuideManager::HoldsScreens() { return CurGuideInfo && !IsOver && CurGuideInfo->CurStep.Start != 0; }
bool GuideManager::WaitsForQuest(int questID) {
  return CurGuideInfo && !IsOver && CurGuideInfo->Trigger.TaskReq == questID &&
         CurGuideInfo->Trigger.StartType != TriggerInfo::InDungeon;
}

static bool IsInPeace() {
  constexpr float AtHand = 8;
  const auto hero = PLAYER::CurrentActor();
  return hero && !PLAYER::IsInDungeon && !PLAYER::IsInDungeonMode() && MapManager::PVPType == Util::PVPType::None &&
         !CharacterManager::GetNearestEnemyInRange(hero->Pos(), AtHand);
}
// A guide doesn't interrupt a fight, nor begin while its first step can't be taken.
static bool MayBegin(const GuideInfo& guide) {
  const int type = guide.Trigger.WrittenType;
  if (PLAYER::auto_hunt || !(type == TriggerInfo::InDungeon ? PLAYER::IsInDungeonMode() : IsInPeace())) return false;
  // The new weapon is put on first: it is meant for the fight that the guide leads to. A new feature comes before it.
  const bool waitsForWeapon = type != TriggerInfo::OnArrival && UI::IsWorldUncovered() && PLAYER::IsAboutToEquip();
  return !waitsForWeapon && GuideStep::CanBeFollowed(guide.CurStep);
}

bool GuideManager::CheckGuideTrigger(bool forLimit) {
  if (!CurGuideInfo) return false;
  auto& trigger = CurGuideInfo->Trigger;
  if (!trigger.Met()) return false;
  const bool now = trigger.StartType == TriggerInfo::OnArrival ||
                   (trigger.StartType == TriggerInfo::InDungeon && PLAYER::IsInDungeonMode());
  if (forLimit && now) trigger.StartType = TriggerInfo::Always;
  if (trigger.StartType > TriggerInfo::Always) return false;
  auto& step = CurGuideInfo->CurStep;
  if (step.Start == 0 && (CurGuideInfo->CurStepIndex > 0 || MayBegin(*CurGuideInfo))) step.Start = Time::Now();
  return step.Start != 0;
}

// The story's quests are numbered in its order.
static bool IsHandedIn(int quest) {
  const auto& now = QuestManager::curMainQuest;
  const Row row = DataListManager::inst.GetData("Quest", quest);
  return now && now->ID > quest && row && row.GetInt("Tag") == QuestTag::Main && !QuestManager::ExistQuest(quest);
}

void GuideManager::Process() {
  if (!Begin || IsOver || !CurGuideInfo || !PLAYER::CurrentActor()) return;
  CheckGuideTrigger(false);
  auto& step = CurGuideInfo->CurStep;
  if (step.Start == 0) {
    if (!IsHandedIn(CurGuideInfo->Trigger.TaskReq)) return;
    MoveNextGuide();  // there is nothing left to lead through, and others wait behind it
    return NodifyServer(false);
  }
  static Vector2 shape;
  const Vector2 before = std::exchange(shape, UiRoot::Current()->ScreenSize());
  // One thing at a time: open questions come first, and may change the screen, as joining a team does.
  const bool isAsked = UI::IsAnyBoxShown() && !UnlockScreen::IsAnyShown();
  const bool mustWait = isAsked || UnlockScreen::IsAnyShown() || PLAYER::CurrentActor()->AlreadyOnDead;
  const bool pointsAstray = shape != before || GuideStep::HasLostTarget(step);  // a new shape moves everything
  if (!mustWait && !pointsAstray) return GuideStep::Process(step);
  GuideDestory();  // then the step begins again; a first step, once its target can be tapped
  step = {.row = step.row, .Start = isAsked && CurGuideInfo->CurStepIndex == 0 ? 0 : Time::Now()};
}

// --- going on

void GuideManager::GuideDestory() { GuideStep::End(CurGuideInfo->CurStep); }
void GuideManager::GuideDone() {
  GuideDestory();
  MoveNextStep();
}
void GuideManager::GuideBack(int steps) {
  GuideDestory();
  MoveBackStep(steps);
}
// Its pointer and its target go with the zone; the mask would come back alone.
void GuideManager::LeaveZone() {
  Begin = false;
  if (!HoldsScreens()) return;
  GuideDestory();
  CurGuideInfo->UpdateStepInfo(CurGuideInfo->CurStepIndex);
  CurGuideInfo->Trigger = TriggerInfo(CurGuideInfo->mStepList[0].Get("condition"));
}
// The guide goes on there, unless its screen has gone.
void GuideManager::ArriveInZone() {
  Begin = true;
  if (CurGuideInfo && !IsOver && !GuideStep::IsPossible(CurGuideInfo->CurStep)) CurGuideInfo->UpdateStepInfo(0);
}
void GuideManager::OnSkip() {
  if (!CurGuideInfo || IsOver) return;
  GuideDestory();
  MoveNextGuide();
  NodifyServer(false);
}

void GuideManager::MoveNextStep() {
  const Row done = CurGuideInfo->CurStep.row;
  if (std::string sound = done.GetString("soundEnd"); !sound.empty())
    GameManager::Host().After(done.GetFloat("sound_delayEnd"),
                              Bind(&GameManager::Host(), [sound] { SOUND::PlayGuideSound(sound); }));
  const int next = CurGuideInfo->CurStepIndex + 1;
  if (next < CurGuideInfo->mStepList.Count()) CurGuideInfo->UpdateStepInfo(next);
  else MoveNextGuide();
  NodifyServer(false);
}
// Closing a screen ends the guide, unless it can begin again.
void GuideManager::MoveBackStep(int steps) {
  if (CurGuideInfo->CurStep.row.GetInt("restart") == 1)
    CurGuideInfo->UpdateStepInfo(std::max(0, CurGuideInfo->CurStepIndex - steps));
  else MoveNextGuide();
  NodifyServer(false);
}
void GuideManager::MoveNextGuide() {
  auto next = CurGuideInfo->NextID >= 1 ? guides.Find(CurGuideInfo->NextID) : nullptr;
  if (!next) {
    NodifyServer(true);
    IsOver = true;
    return;
  }
  CurGuideInfo = *next;
  CurGuideInfo->UpdateStepInfo(0);
}

// --- the server remembers the step that is next

void GuideManager::NodifyServer(bool over) {
  if (IsOver || !CurGuideInfo || !CurGuideInfo->CurStep.row) return;
  NET::GAME_REQ::Request_SaveGuideStatus(CurGuideInfo->CurStep.row.ID(), over);
}

void GuideManager::SetCurGuide(int id, bool isOver) {
  if (HoldsScreens()) GuideDestory();  // or its mask and its lock would stay
  Row row = DataListManager::inst.GetData("Guide", id);
  auto guide = row ? guides.Find(row.GetInt("guide_id")) : nullptr;
  IsOver = !guide || (isOver && row.GetInt("next_guide") <= 0);
  if (row) CurGuideID = id;
  if (IsOver) return;
  CurGuideInfo = *guide;
  CurGuideInfo->UpdateStepInfo(row.GetInt("step_id"));
  if (row.GetInt("restart") == 1) CurGuideInfo->UpdateStepInfo(0);
  else MoveNextGuide();
  NodifyServer(false);
}

namespace NET::GAME_RES {

// The id is that of the row, followed by a digit that says what is over.
void OnRecGuideInfo(const PKS_ZC_GUIDE_INFO& m) {
  constexpr int GuideOver = 1, SweepStepOver = 2;
  const int state = m.GuideId % 10;
  const bool known = state >= 0 && state <= (GuideOver | SweepStepOver);
  if (known) GuideManager::RaidsOver = state & SweepStepOver;
  GuideManager::SetCurGuide(m.GuideId / 10, known && (state & GuideOver));
}

}  // namespace NET::GAME_RES
