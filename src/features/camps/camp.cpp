/*
 * Holds a camp's names and its totems, and carries out the charging of a totem. A totem's energy
 * is the one value everything else follows from: Update derives the properties, the gain of the
 * next charge, the materials and the bars from it and has to run after each change. Charge checks
 * the materials, remembers the totem in CampManager::curTotem and sends the request. The reply
 * comes back through CampManager to that totem, which takes over the new energy. The functions at
 * the end turn a camp's id into its type, sprites and label.
 */
#include "features/camps/camp.h"

#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "features/camps/camp_id.h"
#include "features/camps/camp_manager.h"
#include "features/dungeons/item_count.h"
#include "features/equipment/jewels.h"
#include "net/messages/camps.h"
#include "net/requests/camps.h"
#include "notify/red_event_manager.h"
#include "player/card_info.h"
#include "player/inventory.h"
#include "ui/notices.h"
#include "ui/wait.h"

// --- totems

CampTotem::CampTotem(int campId, int index, int energy) : totemIdx(index), EnergyCnt(energy) {
  const Row camp = DataListManager::inst.GetData("Camp", campId);
  Name = camp.GetString(Format("Totem{0}Name", index));
  IconName = camp.GetString(Format("Totem{0}Icon", index));
  Update();
}

int CampTotem::RestEnergyCnt() const {
  const int bar = CampManager::EXPMaxCnt();
  // With bars of 50, an energy of 120 leaves 30. At 100 the answer is 50, not 0, because the next
  // bar is still wholly ahead. A bar length of 0 is caught before the division.
  return bar > 0 ? bar - EnergyCnt % bar : 0;
}

static List<std::pair<std::string, int>> TotemProperties(int totemIdx, int energy) {
  List<std::pair<std::string, int>> properties;
  // The energy is itself the id of the row, so each charge has its own row.
  const Row row = DataListManager::inst.GetData("CampTotemCharged", energy);
  // Entries are pairs of property id and value: "3:40|5:8" gives 40 for property 3 and 8 for
  // property 5. An entry with fewer than two numbers is skipped. The order is kept, as Update
  // compares two rows by position.
  for (auto& entry : Split(row.Get("Nature" + ToText(totemIdx)), "|", EmptyParts::Drop))
    if (const auto fields = SplitInts(entry, ":"); fields.size() >= 2)
      properties.push_back({PLAYER::GetPropCNNameByID(fields[0]), fields[1]});
  return properties;
}

static List<CampTotem::Material> TotemMaterials(int totemIdx, int energy) {
  List<CampTotem::Material> materials;
  const Row row = DataListManager::inst.GetData("CampTotemCharged", energy);
  // Without a row the list stays empty, and CheckNeedMaterial then refuses the charge. The column
  // joins totem and slot, so totem 2, slot 3 reads "Id23"; Num is shared by all four slots.
  for (int slot = 1; row && slot <= 4; ++slot) {
    const int id = row.GetInt(Format("Id{0}{1}", totemIdx, slot));
    auto card = PLAYER::GetCardByID(id);
    // An item without a card among the player's own still needs one to be shown, so it is made
    // from the table.
    if (!card) card = Share::CardInfo::FromTable(id);
    materials.push_back({card, PLAYER::GetItemNum(id), row.GetInt("Num")});
  }
  return materials;
}

void CampTotem::Update() {
  const auto now = TotemProperties(totemIdx, EnergyCnt);
  PropDic.Clear();
  for (auto& [name, value] : now) PropDic.Set(name, value);

  PropAddiDic.Clear();
  // At FullEnergy there is no next charge, and PropAddiDic stays empty.
  if (!EnergyOver()) {
    const auto next = TotemProperties(totemIdx, EnergyCnt + 1);
    // The gain is next minus present, matched by position: 120 after 100 adds 20. A property the
    // present row lacks, or holds as a negative number, counts from 0.
    for (int i = 0; i < next.Count(); ++i)
      PropAddiDic.Set(next[i].first, next[i].second - (i < now.Count() ? std::max(now[i].second, 0) : 0));
  }

  NeedMaterial = TotemMaterials(totemIdx, EnergyCnt);

  constexpr int MostBars = 4;
  const int bar = CampManager::EXPMaxCnt();
  expCnt.clear();
  // Splits the energy into bars: 120 with bars of 50 gives 50, 50, 20. It stops after four bars,
  // whatever energy is left.
  for (int rest = EnergyCnt; bar > 0 && rest > 0 && expCnt.Count() < MostBars; rest -= bar)
    expCnt.push_back(std::min(rest, bar));
  // At energy 0 one empty bar remains, so the list has at least one entry.
  if (expCnt.empty()) expCnt.push_back(0);
}

// The result points into NeedMaterial and is void after the next Update. Null also comes back for
// an empty list, which is why CheckNeedMaterial tests for that separately.
const CampTotem::Material* CampTotem::FirstLacking() const {
  for (auto& material : NeedMaterial)
    if (material.held < material.needed) return &material;
  return nullptr;
}

void CampTotem::Charge(ChargeReply charged) {
  if (!CheckNeedMaterial()) return UI::FloatingMessage("TotemMatNotEnough");
  UI::Wait();
  // Totem and callback are stored before the request goes out, because the reply finds its way
  // back through curTotem. The shared handle also keeps this totem alive if SetTotemList replaces
  // the list in the meantime.
  CampManager::curTotem = Shared<CampTotem>(this);
  charCallback = std::move(charged);
  NET::GAME_REQ::Request_CampTotemCharged(totemIdx);
}

void CampTotem::OnCharge(const PKS_ZC_TOTEM_CHARGED& m) {
  using Result = PKS_ZC_TOTEM_CHARGED::RESULT;
  // The wait ends for every result, or a refused charge would leave the player waiting.
  UI::ReleaseWait();
  if (m.Result == Result::NOT_FINISH_QUEST) UI::FloatingMessage("TotemQuestTip");
  if (m.Result != Result::SUCCESS) return;
  // The server's count replaces the local one instead of adding 1 to it. Update runs before the
  // callback, so the callback already sees the new values.
  EnergyCnt = m.Num;
  Update();
  charCallback(m);
  RedEventManager::Raise(RedEvent::Charge);
}

void CampManager::OnCampTotemCharge(const PKS_ZC_TOTEM_CHARGED& m) {
  if (!curTotem) return;
  curTotem->OnCharge(m);
  UpdateCurCamp();
}

// --- camps

Camp::Camp(int id) : ID(id) {
  const Row row = DataListManager::inst.GetData("Camp", id);
  if (!row) return;
  Name = row.Name();
  IconName = row.GetString("IconName");
  Detail = row.GetString("Detail");
}

void Camp::SetTotemList(const List<int>& energies) {
  totemList.clear();
  // Energies must hold at least four values, the first for totem 1. The totems are made anew, so a
  // handle taken earlier refers to one that is no longer in the list.
  for (int i = 0; i < 4; ++i) totemList.push_back(Make<CampTotem>(ID, i + 1, energies[i]));
}

void Camp::UpdateTotems() {
  for (auto& totem : totemList) totem->Update();
}

Util::CampType AsCampType(int campId) {
  // The cast relies on the enum giving the camps the same numbers as their ids; the test keeps
  // other numbers out of it.
  return CampId::IsCamp(campId) ? static_cast<Util::CampType>(campId) : Util::CampType::None;
}

const char* CampCrest(int campId) { return campId == CampId::Freedom ? "zylm" : "hjwd"; }
const char* CampBanner(int campId) { return campId == CampId::Freedom ? "qi_zylm" : "qi_hjwd"; }
std::string CampNameLabel(int campId) {
  if (campId == CampId::Freedom) return TEXT::LABEL("ZYLM");
  return campId == CampId::Royal ? TEXT::LABEL("HJWD") : "";
}
