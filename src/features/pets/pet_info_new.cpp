// The record of a pet: making and refreshing it, and its requests to the server.
#include "features/pets/pet_info_new.h"

#include "base/format.h"
#include "config/data_list_manager.h"
#include "config/parse.h"
#include "features/items/drop_info_new.h"
#include "features/pets/pet_list.h"
#include "net/requests/pets.h"
#include "player/card_info.h"
#include "ui/wait.h"

Row PetInfoNew::RowOf(int typeId) {
  Row row = DataListManager::inst.GetData("Pet", typeId);
  return row ? row : DataListManager::inst.GetData("PetMounts", typeId);
}

PetInfoNew::PetInfoNew(const Row& row, int level, int stars) : Level(level), Stars(stars) { InitData(row); }
// A new record and a refreshed one take the same path through Read, so both follow the same rules.
PetInfoNew::PetInfoNew(const PKS_ZC_PET& m) { Read(m, RowOf(m.TypeId)); }
void PetInfoNew::Update(const PKS_ZC_PET& m) { Read(m, RowOf(m.TypeId)); }

void PetInfoNew::Read(const PKS_ZC_PET& m, const Row& row) {
  // Checked before the first assignment, so a record whose type has no row keeps its old values
  // when this throws.
  if (!row) throw MissingValue(Format("there is no pet {0}", m.TypeId));
  Msg = m;
  Uid = m.Uid;
  Level = m.Level;
  PieceCount = m.PileNum;
  DeadTime = m.DeadTime;
  // Strengthen may be absent. The experience and stars then stay as they were, which for a new
  // record means their defaults.
  if (m.Strengthen && !IsPiece()) {
    LevelEXP = m.Strengthen->Exp;
    QualityEXP = m.Strengthen->ReiforceExp;
    Stars = m.Strengthen->StarLevel;
  }
  InitData(row);
  // Must follow InitData, which sets SubType from the row: the server's word is the one that
  // stays. InitHelpNature has run by then and went by the row's kind.
  SubType = m.Type;
  EquipIndex = m.EquipIndex;
  HelpIndex = m.HelpIndex;
}

void PetInfoNew::InitData(const Row& row) {
  if (!row) throw MissingValue("a pet without a row");
  mData = row;
  // Both lookups may find nothing. The empty row is a valid state: CanHatch tests nextData, and
  // NextQualityOrOwn falls back to the pet's own row.
  nextQualityData = DataListManager::inst.GetData("Pet", row.GetInt("UpgradeNext"));
  nextData = DataListManager::inst.GetData("Pet", row.GetInt("RevivalNext"));
  const int kind = row.GetInt("SubType");
  // Any kind other than Piece or Mount counts as a battle pet, so a row with SubType 0 becomes
  // Pet.
  SubType = kind == Piece || kind == Mount ? kind : Pet;
  InitStats();
  if (IsPet()) InitHelpNature();
}

void PetInfoNew::InitHelpNature() {
  // Update comes through here again for the same record, so without this the old entries would
  // stay and block the new ones as duplicates.
  helpNatureList.clear();
  for (auto [id, value] : Parse::ParseInt_Int(mData.Get("HelpNature"))) {
    Row row = DataListManager::inst.GetData("NatureORM", id);
    // The first value of an id wins: 50 and later 20 for the same id leave 50. Ids without a row
    // in "NatureORM" are dropped.
    if (!row || std::ranges::count(helpNatureList, id, &NatureUIInfo::id) > 0) continue;
    helpNatureList.push_back({id, row.Name(), row.GetString("NameCN"), row.GetString("iconName"), value});
  }
}

int PetInfoNew::ReviveTime() { return DataListManager::inst.GetData("PetConfig", 1).GetInt("ReviveTime"); }
Shared<DropInfoNew> PetInfoNew::dropInfo() const { return Make<DropInfoNew>(mData); }

void PetInfoNew::InitGoods(Ref<Shop> shop, const Row& row) {
  myShop = shop;
  goodsData = row;
  FamilyLimitLevel = 0;  // pets need no family level
}

// --- requests

void PetInfoNew::BecomeCurrent() { PLAYER::curPet = Shared<PetInfoNew>(this); }

void PetInfoNew::Active(Reply<PKS_ZC_PET_ACTIVATION> done) {
  BecomeCurrent();
  // The callback is stored before the request is sent, so the answer finds it. Another call before
  // the answer replaces it. The other requests below work the same way.
  activeCallback = std::move(done);
  NET::GAME_REQ::Request_PetActive(Uid);
}

void PetInfoNew::Fighting(bool isFighting, Callback<void()> done) {
  BecomeCurrent();
  fightCallback = std::move(done);
  NET::GAME_REQ::Request_PetFighting(Uid, isFighting);
}

void PetInfoNew::AddLevelEXP(const Share::CardInfo& item, int num, Reply<PKS_ZC_PET> done) {
  BecomeCurrent();
  levelEXPCallback = std::move(done);
  NET::GAME_REQ::Request_PetLevelEXP(Uid, item.uid, num);
}

void PetInfoNew::AddQualityEXP1(const List<Shared<PetInfoNew>>& petList, Reply<PKS_ZC_PET_GAIN_REINFORCE_EXP> done) {
  BecomeCurrent();
  qualityCallback1 = std::move(done);
  // A copy, because the record itself is refreshed in place and would soon show the new values. It
  // takes over only the row, level and stars; its Uid stays 0 and its experience is not carried
  // along.
  PLAYER::oldPet = Make<PetInfoNew>(mData, Level, Stars);
  List<std::uint64_t> uids;
  for (auto& pet : petList) uids.push_back(pet->Uid);
  // The pets to be eaten go first, the eater last.
  NET::GAME_REQ::Request_PetQualityEXP1(uids, Uid);
}

void PetInfoNew::RaiseStar(Reply<PKS_ZC_PET_RAISE_STAR> done) {
  UI::Wait();
  BecomeCurrent();
  starCallback = std::move(done);
  NET::GAME_REQ::Request_PetRaiseStar(Uid);
}

void PetInfoNew::Hatch(Reply<PKS_ZC_PET_REINCARNATION> done) {
  BecomeCurrent();
  hCallback = std::move(done);
  NET::GAME_REQ::Request_PetHatch(Uid);
}
