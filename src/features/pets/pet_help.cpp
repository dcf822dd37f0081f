/*
 * Tracks the pets that assist the player and fills their slots by itself the first time.
 * InitPetHelp must load the level conditions first, because the checks for open slots read them.
 * CheckPetHelpOpen sends one request per pet, and pets that the server confirms come back through
 * AddHelpPet. The one that brings the list to canHelpPetCount ends the filling, through the pet
 * panel if it is visible, else directly in EndFirstPetHelp.
 */
#include "features/pets/pet_help.h"

#include "base/format.h"
#include "config/data_list_manager.h"
#include "engine/platform/storage.h"
#include "features/pets/panel_pet.h"
#include "features/pets/pet_info_new.h"
#include "net/awaited.h"
#include "net/requests/pets.h"
#include "net/subjects.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "player/power.h"
#include "ui/ui.h"

namespace PLAYER {

static constexpr int kNobodyAsked = 1;

Pets curHelpPetList;
OrderedMap<int, int> petHelpLevelConditions;
int curPetHelpIndex = kNobodyAsked, canHelpPetCount = 0;
static const NET::Subjects ofHelpRequests(curPetHelpIndex);
bool isFirstInitPetHelp = false, isPetHelpAnimFinish = false;
static Awaited filling;

// The uid in the key gives each character a first filling of its own.
static std::string FirstUnlockKey() { return Format("PetHelpFirstUnlock_{0}", CurrentActorInfo()->uid); }
static bool WasFirstUnlockShown() { return !Store::GetText(FirstUnlockKey()).empty(); }

void InitPetHelp() {
  petHelpLevelConditions.Clear();
  if (auto slots = DataListManager::inst.GetDataList("PetBattleHelp"))
    for (Row slot : *slots) petHelpLevelConditions.Set(slot.ID(), slot.GetInt("level"));
}

void ForgetPetHelp() {
  curPetHelpIndex = kNobodyAsked;
  isFirstInitPetHelp = isPetHelpAnimFinish = false;
  filling.End();
}

bool PetHelpIsUnlock() {
  auto level = petHelpLevelConditions.Find(1);
  return level && CurrentActorInfo()->level >= *level;
}

int PetHelpUnlockCount() {
  int open = 0;
  for (auto& [slot, level] : petHelpLevelConditions) {
    // Stops at the first locked slot, so levels must rise from slot to slot. With 10, 20 and 30, a
    // player of level 25 gets 2.
    if (CurrentActorInfo()->level < level) break;
    ++open;
  }
  return open;
}

bool CanAddHelpPet() { return curHelpPetList.Count() < PetHelpUnlockCount(); }

void AddHelpPet(const Shared<PetInfoNew>& pet) {
  curHelpPetList.push_back(pet);
  if (!isFirstInitPetHelp || curHelpPetList.Count() != canHelpPetCount) return;
  if (UI::IsPanelVisible<Panel_Pet>()) UI::GetPanel<Panel_Pet>()->PetHelpFirstUnlock();
  else EndFirstPetHelp(false);
}

void RemoveHelpPet(const Shared<PetInfoNew>& pet) {
  // RefreshPet also calls this for pets that were resting already, so the key is stored only when
  // Remove reports a change.
  if (curHelpPetList.Remove(pet)) SavePetHelpUnlock();  // who assists is the player's own choice from now on
}

bool CheckPetHelpOpen() {
  if (m_pet_list.empty() || !curHelpPetList.empty() || !PetHelpIsUnlock() || WasFirstUnlockShown()) return true;
  // Set before the requests go out, because AddHelpPet ignores the count without it.
  isFirstInitPetHelp = true;
  if (filling) return false;  // the answer is still on its way
  filling.Begin();
  canHelpPetCount = std::min(PetHelpUnlockCount(), m_pet_list.Count());
  for (int i = 0; i < canHelpPetCount; ++i) NET::GAME_REQ::Request_PetHelp(m_pet_list[i]->Uid, true);
  return false;
}

void SavePetHelpUnlock() {
  Store::SetText(FirstUnlockKey(), "true");
  Store::Save();
}

bool AreHelpPetsShown() { return !isFirstInitPetHelp; }

void RefuseFirstPetHelp() {
  filling.End();
  EndFirstPetHelp(false);
}
void EndFirstPetHelp(bool seen) {
  // Clearing the flag while testing it makes a second call do nothing, so the power is shown once
  // per filling.
  if (!std::exchange(isFirstInitPetHelp, false)) return;
  isPetHelpAnimFinish = seen;
  ShowBattlePower();
}

}  // namespace PLAYER
