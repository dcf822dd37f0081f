// How the roster follows the server's messages.
#include "features/pets/pet_list.h"

#include <tuple>

#include "app/steps.h"
#include "base/format.h"
#include "base/log.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "features/mounts/gift_mount.h"
#include "features/mounts/mount_list.h"
#include "features/pets/pet_chest.h"
#include "features/pets/pet_help.h"
#include "features/pets/pet_info_new.h"
#include "features/pets/pet_red_dots.h"
#include "net/messages/actors.h"
#include "net/messages/pets.h"
#include "net/subjects.h"
#include "notify/notice_manager.h"
#include "notify/red_event_manager.h"
#include "player/player.h"
#include "ui/notices.h"

namespace PLAYER {

Pets m_pet_list, pet_piece_list, EquipPetList;
PKS_ZC_PET_LIST PetList;
Shared<PetInfoNew> curPet, oldPet;
static const NET::Subjects ofPetRequests(curPet, oldPet);
int LowestPetQualityCost = kNoPetToEat;
bool FightSpace = false, PetPieceCall = false;

namespace {

// Sort key, compared from left to right: the group first, then the place within it. A fighter in
// slot 2 gets (0, 2), an assisting pet with score 500 gets (1, -500), and a resting one with the
// same score (2, -500). The minus puts higher scores first.
auto OrderByEquip(const Shared<PetInfoNew>& pet) {
  if (pet->IsEquip()) return std::tuple(0, pet->EquipIndex);
  return std::tuple(pet->HelpIndex == PetInfoNew::Assisting ? 1 : 2, -pet->Score());
}
auto OrderByPiect(const Shared<PetInfoNew>& piece) {
  // Among incomplete heaps of equal Order the larger comes first: 30 pieces give -30, which sorts
  // before -12. Complete heaps all get 0, so their surplus doesn't move them. Widening before the
  // minus keeps it from overflowing.
  const std::int64_t most = piece->CallPetPass ? 0 : -std::int64_t{piece->PieceCount};
  return std::tuple(!piece->CallPetPass, piece->Order(), most);
}

void UpdateLowestPetRefineCost() {
  // With no pet outside the fight the value stays at the largest int, which no real cost exceeds.
  LowestPetQualityCost = kNoPetToEat;
  for (auto& pet : m_pet_list)
    if (!pet->IsEquip()) LowestPetQualityCost = std::min(LowestPetQualityCost, pet->QualityCost(pet->CostParam()));
}

// Brings all that follows from the lists up to date, and sorts them.
void SettleRoster() {
  // The order matters here. The loop below needs the fresh FightSpace, and the sort of the pieces
  // reads CallPetPass, so the flags come before the sorting. The events come last, so that whoever
  // handles them finds finished lists.
  FightSpace = FightPetRedDot();
  for (auto& pet : m_pet_list) pet->FightPlacePass = FightSpace && !pet->IsEquip();
  UpdateLowestPetRefineCost();
  for (auto& piece : pet_piece_list) piece->CallPetPass = piece->PieceCount >= piece->PieceCntMax();
  PetPieceCall = std::ranges::any_of(pet_piece_list, [](auto& piece) { return piece->CallPetPass; });
  std::ranges::stable_sort(m_pet_list, {}, OrderByEquip);
  std::ranges::stable_sort(pet_piece_list, {}, OrderByPiect);
  RedEventManager::Raise(RedEvent::PetUpdate);
  RedEventManager::Raise(RedEvent::HolidayLimitTimePet);
}

void ClearRoster() {
  for (auto* pets : {&m_pet_list, &pet_piece_list, &EquipPetList, &curHelpPetList}) pets->clear();
}

// "2|2026-05-01 12:00:00": the gift mount goes through the states -1 to 1, then the gift pet through the same from 1
// on.
void ReadGiftState(std::string_view text) {
  // An empty text leaves the gift states and the time as they are.
  if (text.empty()) return;
  const auto parts = Split(text, "|");
  const int state = ToInt(parts[0]);
  constexpr int PetsTurn = 2;  // the number counts through the modes of the mount, then through those of the pet
  // A 1 gives the mount mode 1 and leaves the pet at Lock. A 3 means that the mount is Got and
  // gives the pet mode 3 - 2 = 1.
  GiftMountGot = state < PetsTurn ? static_cast<GiftMountMode>(state) : GiftMountMode::Got;
  GiftPetGot = state < PetsTurn ? GiftMountMode::Lock : static_cast<GiftMountMode>(state - PetsTurn);
  if (parts.size() > 1) ReadServerTime(parts[1], giftMountTime);
}

void AnnounceNew(std::string_view name) { NoticeManager::Inst().ShowDailyNotice("PetGot", name); }

// Appends without sorting; OnPetUpdate calls SettleRoster once after all records.
void AddNewPet(const PKS_ZC_PET& m) {
  auto pet = Make<PetInfoNew>(m);
  m_pet_list.push_back(pet);
  if (pet->IsEquip()) EquipPetList.push_back(pet);
  AnnounceNew(pet->Name_CN());
}

void RefreshPet(const Shared<PetInfoNew>& pet, const PKS_ZC_PET& m) {
  // Comes first, because the steps below compare the new EquipIndex and HelpIndex with the lists
  // that still show the old state.
  pet->Update(m);
  if (!pet->IsEquip()) EquipPetList.Remove(pet);
  else if (!EquipPetListContain(*pet)) EquipPetList.push_back(pet);

  // Lists change only when the state does: a pet already in its list isn't added twice, which also
  // keeps its place there. A HelpIndex other than Resting or Assisting changes nothing.
  if (pet->HelpIndex == PetInfoNew::Resting) RemoveHelpPet(pet);
  else if (pet->HelpIndex == PetInfoNew::Assisting && !HelpPetListContain(*pet)) AddHelpPet(pet);
}

// A heap with an unknown uid is added whatever its count. A known one is refreshed only by a count
// above 0; OnPetRemove is what takes it out of the list.
void UpdatePiece(const PKS_ZC_PET& m) {
  auto piece = GetPetPiece(m.Uid);
  if (!piece) {
    piece = Make<PetInfoNew>(m);
    pet_piece_list.push_back(piece);
    AnnounceNew(piece->Name_CN());
  } else if (m.PileNum > 0) {
    piece->Update(m);
  }
}

void UpdateMount(const PKS_ZC_PET& m, const Row& row) {
  // An empty row must be caught here, since the lines below read its name. EquipIndex 0 is passed
  // on as true, any other value as false.
  if (!row || GetPetById(m.TypeId)) return UpdatePetInfo(m.Uid, 0, m.EquipIndex == 0, false);
  AddPet({.TypeId = m.TypeId, .EquipIndex = m.EquipIndex, .Level = m.Level});
  AnnounceNew(row.Get("PetName"));
}

void UpdatePet(const PKS_ZC_PET& m) {
  Row row = DataListManager::inst.GetData("Pet", m.TypeId);
  // A type that "Pet" doesn't know is handled as a mount, and UpdateMount then receives an empty
  // row.
  const int kind = row ? row.GetInt("SubType") : PetInfoNew::Mount;
  if (kind == PetInfoNew::Mount) return UpdateMount(m, row);
  if (kind == PetInfoNew::Piece) return UpdatePiece(m);
  if (kind != PetInfoNew::Pet) return;
  if (auto pet = GetPet(m.Uid)) RefreshPet(pet, m);
  else AddNewPet(m);
}

void BeyondRangeNotice(int added) {
  const int most = DataListManager::inst.GetData("PetConfig", 1).GetInt("WarnCount");
  // Shown only when the update made the roster longer. With a WarnCount of 100, going from 98 to
  // 100 shows it, while refreshing pets at 100 doesn't. A WarnCount of 0 turns it off.
  if (added > 0 && most > 0 && m_pet_list.Count() >= most) UI::FloatingMessage("PetBeyondRange");
}

}  // namespace

void InitPetList(const PKS_ZC_PET_LIST& m) {
  // Kept whole, including the records that the loop below skips.
  PetList = m;
  ClearRoster();
  for (auto& record : m.Pets) {
    // Tested beforehand because the constructor throws for such a type, which would end the loop
    // and lose the remaining records.
    if (!PetInfoNew::RowOf(record.TypeId)) {
      LogWarning(Format("the player has a pet {0}, which no table knows", record.TypeId));
      continue;
    }
    auto pet = Make<PetInfoNew>(record);
    if (pet->IsPet()) {
      m_pet_list.push_back(pet);
      if (pet->IsEquip()) EquipPetList.push_back(pet);
    } else if (pet->IsPiece()) {
      pet_piece_list.push_back(pet);
    }
  }
  SettleRoster();
  // Runs after the sort, so the assisting pets enter in roster order. They are pushed directly,
  // not through AddHelpPet, so a full list can't end a first filling.
  for (auto& pet : m_pet_list)
    if (pet->HelpIndex == PetInfoNew::Assisting) curHelpPetList.push_back(pet);
  ReadServerTime(m.PcCreateTime, createPlayerTime);
  ReadGiftState(m.LegendPetState);
}

void OnPetUpdate(const PKS_ZC_UPDATE_PET_LIST& m) {
  const int before = m_pet_list.Count();
  for (auto& record : m.Pets) Guarded("a pet's record", [&] { UpdatePet(record); });
  SettleRoster();
  BeyondRangeNotice(m_pet_list.Count() - before);
}

void OnPetRemove(const PKS_ZC_REMOVE_PET& m) {
  // One pet can be in several of these lists, so all four are searched. This bypasses
  // RemoveHelpPet, so losing an assisting pet here doesn't store the first-unlock key.
  for (auto* pets : {&m_pet_list, &pet_piece_list, &EquipPetList, &curHelpPetList})
    std::erase_if(*pets, [&](auto& pet) { return m.PetUids.Contains(pet->Uid); });
  SettleRoster();
}

void OnPetLevelEXP(const PKS_ZC_PET& m) { curPet->OnAddLevelEXP(m); }

void SetPetDeadTime(std::uint64_t uid, const std::string& at) {
  auto pet = GetPet(uid);
  if (!pet) return;
  pet->DeadTime = at;
  pet->Msg.DeadTime = at;  // which the client's own battle server reads
}

}  // namespace PLAYER

void CharacterEnd::EquippedPets() {
  using namespace PLAYER;
  ClearRoster();
  // On empty lists this resets the lowest cost to kNoPetToEat and PetPieceCall to false, and tells
  // the red dots.
  SettleRoster();
  curPet = oldPet = nullptr;
  ForgetPetHelp();
}
