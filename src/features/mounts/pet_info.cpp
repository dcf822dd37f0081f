/*
 * Keeps one mount: the fixed values of its table row, the state sent by the server, and the rules
 * for when it can be obtained. The gallery part leaves the kinds of activation to MountActivation,
 * while the tree part asks PetNode for the other forms and so needs a mount that stands in the
 * tree. Activate, OpenPet and Illusion only send requests; in this code IsHave becomes true in the
 * Init that takes the server's record.
 */
#include "features/mounts/pet_info.h"

#include "app/game_manager.h"
#include "app/refresh_timer.h"
#include "base/number.h"
#include "base/text.h"
#include "battle/rules/fighting.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/parse.h"
#include "config/text.h"
#include "features/mounts/mount_activation.h"
#include "features/pet_tree/need_material.h"
#include "features/pet_tree/pet_tree.h"
#include "net/questions.h"
#include "net/requests/mounts.h"
#include "net/requests/pet_tree.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/currencies.h"
#include "player/inventory.h"
#include "player/player.h"

namespace Share {
namespace {

struct QualityLook {
  const char* border;
  Color colour;
};
const QualityLook& LookOfQuality(int quality) {
  static constexpr QualityLook kLooks[] = {{"green", COLOR::Tip_Green},   {"blue", COLOR::Tip_Blue},
                                           {"Purple", COLOR::Tip_Purple}, {"orange", COLOR::Tip_Orange},
                                           {"yellow", COLOR::Tip_Gold},   {"pink", COLOR::Tip_Pink},
                                           {"red_blank", COLOR::Tip_Red}};
  // Qualities count from 1 and the array from 0: quality 3 takes index 2, "Purple". Anything
  // outside 1 to 7 falls back to the first entry, so 0 and 8 both give "green".
  return kLooks[quality >= 1 && quality <= std::ssize(kLooks) ? quality - 1 : 0];
}

List<Shared<NeedMaterial>> MaterialsIn(std::string_view cell) {
  List<Shared<NeedMaterial>> materials;
  // The cell names the item first and the count second, while NeedMaterial takes them the other
  // way round.
  for (auto [id, count] : Parse::ParseInt_Int(cell))
    materials.push_back(Make<NeedMaterial>(count, PLAYER::GetMaterial(id)));
  return materials;
}

}  // namespace

PetInfo::PetInfo(const Row& row) : PetData(row), Level(row.GetInt("level")) {
  for (auto [id, value] : Parse::ParseInt_Int(row.Get("MountNature"))) Nature1.Set(id, value);
  for (auto [id, value] : Parse::ParseInt_Int(row.Get("CompanyNature"))) Nature2.Set(id, value);
}

void PetInfo::Init(const PKS_ZC_MOUNT_PET& m) {
  IsHave = true;
  // An EquipIndex of 0 turns into an IsEquip of 1, the value that IsRidden() tests for. The longer
  // Init leaves IsHave alone, so it is set before this call.
  Init(0, 0, m.TypeId, m.EquipIndex == 0, 0, 1);
}
void PetInfo::Init(int instance_uid, std::uint64_t pet_uid, int /*type_id*/, int isEquip, int isExist, int level) {
  Instance_id = instance_uid;
  Pet_uid = pet_uid;
  IsEquip = isEquip;
  IsExist = isExist;
  Level = level;
}
void PetInfo::Reset() {
  IsHave = false;
  IsEquip = 0;
  Level = PetData.GetInt("level");
}

std::string PetInfo::GetBorderName(int quality) { return LookOfQuality(quality).border; }
Color PetInfo::GetColor(int quality) { return LookOfQuality(quality).colour; }

int PetInfo::Score() const {
  // This is a copy, so adding the companion values leaves Nature1 untouched. An attribute found in
  // both is summed before the power is worked out: 100 and 20 count as one entry of 120.
  auto sums = Nature1;
  for (auto& [id, value] : Nature2) sums[id] += value;
  List<std::pair<int, int>> pairs;
  for (auto& [id, value] : sums) pairs.push_back({id, value});
  return Fighting::SCP_PET_POWER(pairs, {});
}

// --- the gallery

bool PetInfo::LevelCondition() const {
  auto me = PLAYER::CurrentActorInfo();
  // Without a character the condition counts as not met.
  return me && me->level >= LevelLimit();
}
bool PetInfo::OtherCondition() const { return MountActivation(*this).IsMet(); }

std::string PetInfo::ConditionStr() const {
  const MountActivation way(*this);
  auto red = [](const std::string& text) { return "[FF3838]" + text + "[-]"; };
  // The coin's name is looked up only when a case calls this, since way.type matters just to some
  // kinds.
  auto coin = [&] { return TEXT::LABEL("Coin" + ToText(way.type)); };
  switch (way.kind) {
    case MountActivation::Free:
      // The level limit is shown only while the player is below it, since at that moment it is
      // what holds the mount back.
      return red(LevelCondition() ? TEXT::LABEL("NotGot") : ToText(LevelLimit()) + TEXT::LABEL("LevelOpen"));
    case MountActivation::Vip: return red("VIP" + ToText(way.amount) + TEXT::LABEL("CanGet"));
    case MountActivation::CampLeader: return "[FF9B38]" + TEXT::MESSAGE("CampMount") + "[-]";
    case MountActivation::Currency: return red(ToText(way.amount) + coin()) + "[8B6859]" + TEXT::LABEL("buy") + "[-]";
    default: return way.IsWelfare() ? red(coin()) : "";
  }
}

void PetInfo::Activate() {
  // The object has a name so that it lives until the method returns and the request goes out
  // during its lifetime; an unnamed temporary would be gone before the next line.
  const NET::AskingAbout mount(ID());
  NET::GAME_REQ::Request_ActivateMounts(ID());
}

// "id-days.hh:mm:ss|…"; a mount that isn't listed needs no waiting for.
TimeSpan PetInfo::Delay() const {
  TimeSpan delay;
  for (auto& entry : Split(DataListManager::inst.GetData("PetConfig", 1).Get("Mounts"), "|")) {
    auto parts = Split(entry, "-");
    // For mount 50032099 the entry "50032099-3.00:00:00" means three days. The first entry with
    // the ID decides, and a time that can't be parsed counts as no delay.
    if (parts.size() > 1 && ToInt(parts[0]) == ID()) return TimeSpan::TryParse(parts[1], delay) ? delay : TimeSpan{};
  }
  return delay;
}
bool PetInfo::IsOpen() const {
  const double delay = Delay().TotalSeconds();
  // A mount without a delay is open whatever the clock says. Otherwise the character's age has to
  // reach it: three days are 259200 seconds, and exactly that many are enough.
  return delay <= 0 || delay <= (RefreshTimer::GetSyncTime() - PLAYER::createPlayerTime).TotalSeconds();
}
TimeSpan PetInfo::OpenTime() const { return Delay() - (GameManager::GetNow() - PLAYER::createPlayerTime); }

// --- the tree

bool PetInfo::HasFormBefore() const {
  // PetNode is null outside the tree, so this may be called only for mounts in it. The callers
  // test for the first form beforehand, which has none before it.
  auto before = PetNode->GetPrevPetInfo(SubType());
  return before && before->IsHave;
}
bool PetInfo::IsAllowIllusion() const { return SubType() != FirstForm && !IsHave && HasFormBefore(); }
bool PetInfo::IsShadow() const { return SubType() != FirstForm && !HasFormBefore(); }
bool PetInfo::IsCurrent() const { return PetNode->CurrentPet().Get() == this; }

PetInfo::Virtue PetInfo::GetVirtueValue() const {
  return {PLAYER::HeldCoin(CurrenciesType::VirtueValue), PetData.GetInt("VirtueValue")};
}
List<Shared<NeedMaterial>> PetInfo::GetMaterailList() const { return MaterialsIn(PetData.Get("Material")); }
Shared<NeedMaterial> PetInfo::IllusionMaterail() const {
  auto materials = MaterialsIn(PetData.Get("HatchMaterialID"));
  // Only the first material of the cell is used, even if it lists several.
  return materials.empty() ? nullptr : materials[0];
}

bool PetInfo::FulfillMaterial() const {
  // A row that names no materials passes, because all_of is true for an empty list.
  return std::ranges::all_of(GetMaterailList(), [](auto& material) { return material->IsHave(); });
}
bool PetInfo::FulfillVirtueValue() const {
  auto [held, needed] = GetVirtueValue();
  return held >= needed;
}
bool PetInfo::CanGet() const {
  return !IsHave && SubType() == FirstForm && FulfillLevel() && FulfillMaterial() && FulfillVirtueValue();
}

std::string PetInfo::GetStateInfo() const {
  // The values are label numbers that count on from 3526, so LacksVirtue is 3527 and Ready is
  // 3529. Changing the order would show the wrong texts.
  enum { LacksMaterial = 3526, LacksVirtue, LacksLevel, Ready };
  if (IsHave) return "";
  // Only the first lack is reported, in the order material, virtue, level; a player who lacks all
  // three reads about the material.
  if (!FulfillMaterial()) return TEXT::LABEL(LacksMaterial);
  if (!FulfillVirtueValue()) return TEXT::LABEL(LacksVirtue);
  return TEXT::LABEL(FulfillLevel() ? Ready : LacksLevel);
}

void PetInfo::OpenPet(Callback<void(const PKS_ZC_PetBuy&)> done) {
  NET::GAME_REQ::Request_OpenPet(ID());
  // The callback waits here until ResOpenPet passes it the answer. There is room for one, so a
  // second call before the answer replaces the first callback.
  callbackOpenPet = std::move(done);
}
void PetInfo::Illusion(Callback<void(const PKS_ZC_PetHatch&)> done) {
  NET::GAME_REQ::Request_IllusionPet(ID());
  callbackIllusion = std::move(done);
}

}  // namespace Share
