/*
 * Gives the pet tests a world whose tables follow simple formulas, so that expected costs and
 * grades can be worked out by hand. Constructing it loads the tables as XML text. A test then
 * describes pets through Record and State, and Own or Change delivers them as server messages, so
 * the game's own handling fills the lists. Uids turns those lists back into plain numbers to
 * compare. The tables have to be in place first, because records look up their type in them.
 */
#pragma once
#include "app/refresh_timer.h"
#include "features/pets/pet_info_new.h"
#include "features/pets/pet_list.h"
#include "net/messages/actors.h"
#include "net/messages/pets.h"
#include "player/player_world.h"

// A player of level 30 with small tables of pets: a fox and an owl in all grades and three forms, and the owl's pieces.
// Grade g asks for 10 g of experience and gives 10 g when it is eaten, for 100 g of gold.
struct PetsWorld : PlayerWorld {
  static constexpr int kFox = 40001001, kOwl = 40002001, kOwlPiece = 40902001, kStag = 50001001;
  static constexpr int kStarStone = 61101, kHatchStone = 61102, kBiscuit = 61201;

  PetsWorld() {
    std::string pets, grades, stars;
    for (int line : {kFox, kOwl})
      for (int form = 0; form < 3; ++form)
        for (int grade = 1; grade <= 18; ++grade) {
          // Forms lie 100 apart, which leaves room for the 18 grades: the fox of form 1 and grade
          // 5 is 40001001 + 100 + 4 = 40001105. Tests compute ids the same way.
          const int id = line + form * 100 + grade - 1;
          // The links end in 0 at grade 18 and at the third form. Reborn1 names the first grade
          // and form of the line, whatever the row's own are.
          pets +=
              Format(R"(<row id="{0}" name="{0}" PetName="{1}" SubType="1" TypeID="0" Grade="{2}" Order="{3}" Model="1"
              RevivalType="{4}" UpgradeNext="{5}" RevivalNext="{6}" Reborn1="{7}" Reborn1Num="1" PRO_MAX_HP="1000"
              PRO_ATK="{8}" PRO_FERITY="{8}" PRO_AGILITY="20" PRO_SURVIVAL="10" HelpNature="1:60|99:1|1:5" Skill="1"/>)",
                     id, line == kFox ? "Fox" : "Owl", grade, line == kFox ? 1 : 2, form, grade < 18 ? id + 1 : 0,
                     form < 2 ? id + 100 : 0, line, 30 + grade * 10);
        }
    for (int grade = 1; grade <= 18; ++grade)
      grades += Format(R"(<row id="{0}" UpgradeCost="{1}" ExchangeNum="{1}" GoldCost="{2}" CostParam="1"/>)", grade,
                       grade * 10, grade * 100);
    // Three rounds of forty stars plus the row for zero, so that tests can go past the first
    // round.
    for (int star = 0; star <= 120; ++star)
      stars += Format(R"(<row id="{0}" Ratio="{1}" Cost="{1}" ItemID="61101" Num="2"/>)", star, star * 100);
    // Row 7 lacks most columns and has a name that is not a number, to exercise missing values.
    // The piece leads to the first owl and has a Quality that differs from its Grade.
    Table(R"(<idspace id="Pet">)" + pets + R"(<row id="7" name="odd" Grade="2"/>
        <row id="40902001" name="40902001" PetName="Owl piece" SubType="2" Grade="1" Quality="5" UpgradeNext="40002001"/>
        </idspace>)");
    Table(
        R"(<idspace id="PetMounts"><row id="50001001" name="50001001" PetName="Stag" SubType="3" Grade="1"/><row id="50002001" name="50002001" SubType="1"/></idspace>)");
    Table(R"(<idspace id="PetUpgradeCost">)" + grades + "</idspace>");
    Table(R"(<idspace id="PetRaiseStar">)" + stars + "</idspace>");
    Table(R"(<idspace id="PetConfig"><row id="1" ReviveTime="600" WarnCount="4" PetHatchGold1="1000" PetHatchID1="61102"
        PetHatchCnt1="5" PetHatchGold2="5000" PetHatchID2="61102" PetHatchCnt2="20" FruitFreeNum="3" FruitFreeInterval1="60"
        FruitFreeInterval2="300" CrystalFreeInterval="90000" FruitCostOne="1000" FruitCostTen="9000" CrystalCostOne="30"
        CrystalCostTen="300" Preview="40001005|40002008"/></idspace>)");
    Table(R"(<idspace id="ConstConfig"><row id="1" PetMaxQuality="18" PetTreasureDay="7" PetTreasureDiscount="0.8"
        EnableGetMaterialLevel="10"/></idspace>)");
    // The levels are out of order on purpose: a player of level 30 reaches the fourth slot's 25
    // but not the third's 50.
    Table(R"(<idspace id="PetBattleHelp"><row id="1" level="20"/><row id="2" level="30"/><row id="3" level="50"/>
        <row id="4" level="25"/></idspace>)");
    // Values are totals from the start, not amounts per level, and the columns between level3 and
    // level29 are absent.
    Table(
        R"(<idspace id="exp"><row id="2" name="pet" level1="50" level2="100" level3="300" level29="5000" level30="5400"/>
        </idspace>)");
    // The only attribute known here, which makes the 99 in the pets' HelpNature an unknown one.
    Table(R"(<idspace id="NatureORM"><row id="1" name="PRO_MAX_HP" NameCN="Life"/></idspace>)");
    Table(R"(<idspace id="Card"><row id="61101" ItemName="Star stone" Type="2" IsVisible="1"/>
        <row id="61102" ItemName="Hatch stone" Type="2" IsVisible="1"/>
        <row id="61201" ItemName="Biscuit" Type="3" ItemType="110" PetEXP="100" IsVisible="1"/></idspace>)");
    Table(R"(<idspace id="Limit"><row id="77" level="40"/></idspace>)");
  }

  // A slot or help of -1 means none, since both count from 0. Designated initializers must follow
  // the order of these fields, so moving one breaks the tests that name it.
  struct State {
    int slot = -1, help = -1, level = 1, stars = 1, exp = 0, qualityExp = 0, count = 1;
    std::string dead;
  };
  // A separate overload, because a default argument of State{} could not use the member
  // initializers of a nested struct while the enclosing class is still incomplete.
  static PKS_ZC_PET Record(std::uint64_t uid, int type) { return Record(uid, type, {}); }
  // Only the owl's piece is sent as type 2. Any other id goes out as a pet, even one without a
  // table row, which is how tests send bad entries.
  static PKS_ZC_PET Record(std::uint64_t uid, int type, const State& state) {
    return {.Uid = uid,
            .TypeId = type,
            .Type = type == kOwlPiece ? 2 : 1,
            .PileNum = state.count,
            .EquipIndex = state.slot,
            .Strengthen =
                PKS_ZC_PET_STRENGTHEN{.StarLevel = state.stars, .Exp = state.exp, .ReiforceExp = state.qualityExp},
            .Level = state.level,
            .DeadTime = state.dead,
            .HelpIndex = state.help};
  }
  // Replaces the whole collection, whereas Change touches only the pets it lists and adds new
  // ones.
  void Own(List<PKS_ZC_PET> pets) { Receive(PKS_ZC_PET_LIST{.Pets = std::move(pets)}); }
  void Change(List<PKS_ZC_PET> pets) { Receive(PKS_ZC_UPDATE_PET_LIST{.Pets = std::move(pets)}); }

  // Keeps the order of the list, so comparisons also check sorting. The cast is fine for the small
  // uids used in tests.
  static std::vector<int> Uids(const Pets& pets) {
    std::vector<int> uids;
    for (auto& pet : pets) uids.push_back(static_cast<int>(pet->Uid));
    return uids;
  }
  // Counts back from the synchronised server time and returns text, the form in which the messages
  // carry times.
  static std::string Ago(double seconds) { return RefreshTimer::GetSyncTime().AddSeconds(-seconds).ToString(); }
};
