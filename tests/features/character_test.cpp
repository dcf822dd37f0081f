// Jobs, titles and the answers to strengthening.
#include "net/messages/character.h"
#include "features/character/titles.h"
#include "features/equipment/panel_equip_detail.h"
#include "features/jobs/job_changing.h"
#include "net/messages/equipment.h"
#include "player/player_world.h"

namespace {
struct JobLines : testing::Test {
  PlayerWorld world;
  JobLines() {
    world.PrepareScreens();
    // The second line leads round in a circle, as a damaged table may.
    world.Table(R"(<idspace id="Job">
      <r id="1" name="Squire" Job="S" Gender="m" Level="1" NextJob="2|4" PreJobList="" Standard=""/>
      <r id="2" name="Knight" Job="K" Gender="m" Level="2" NextJob="3" PreJobList="1" Standard="1:0:15"/>
      <r id="3" name="Paladin" Job="K" Gender="m" Level="3" NextJob="" PreJobList="1:2" Standard="1:0:50"/>
      <r id="4" name="Monk" Job="M" Gender="m" Level="2" NextJob="5" PreJobList="1" Standard="1:0:15|7"/>
      <r id="5" name="Abbot" Job="M" Gender="m" Level="3" NextJob="4" PreJobList="1:4" Standard="1:0:50"/></idspace>)");
  }
  ~JobLines() override { JobChangingManager::Reset(); }
  static JobChangingInfo JobOf(int id) { return JobChangingInfo(DataListManager::inst.GetData("Job", id)); }
  void Be(int id) { world.actor->jobData = JobOf(id).mData; }
  static std::vector<int> Line() {
    std::vector<int> ids;
    for (auto& job : JobChangingManager::CurList()) ids.push_back(job.ID());
    return ids;
  }
};

TEST_F(JobLines, ABeginnerHasTwoAndOthersTheirOwn) {
  Be(1);
  JobChangingManager::Init();
  EXPECT_EQ(Line(), (std::vector{1, 2, 3}));
  JobChangingManager::SwitchList();
  EXPECT_EQ(Line().at(1), 4);
  EXPECT_EQ(JobOf(1).FinalJobIDList()[0], 3);
  JobChangingManager::Reset();

  Be(3);
  JobChangingManager::Init();
  EXPECT_FALSE(JobChangingManager::CanSwitchJob());
  EXPECT_EQ(Line(), (std::vector{1, 2, 3}));
  EXPECT_EQ(JobChangingManager::CurJobIdx(), 2);
  EXPECT_EQ(JobChangingManager::GetBasicJob().ID(), 1);
}

TEST_F(JobLines, OnlyAYesToAStandingRequestChangesTheJob) {
  Be(1);
  int told = 0;
  const JobChangingInfo::Answer tell = Bind(world.actor.Get(), [&](const PKS_CC_CHANGEJOB&) { ++told; });
  EXPECT_FALSE(JobOf(3).Change(tell)) << "the level is too low";
  EXPECT_FALSE(JobOf(4).Change(tell)) << "a condition can't be read";
  EXPECT_FALSE(world.Sent<PKS_CC_CHANGEJOB>());

  ASSERT_TRUE(JobOf(2).Change(tell));
  EXPECT_EQ(world.Sent<PKS_CC_CHANGEJOB>().value().job, "Knight");
  world.Receive(PKS_CC_CHANGEJOB{.job = "Knight", .result = PKS_CC_CHANGEJOB::ResultType::JobError});
  EXPECT_EQ(told, 0);
  EXPECT_TRUE(JobOf(1).IsPlayerCurJob());
  world.Receive(PKS_CC_CHANGEJOB{.job = "Knight"});
  EXPECT_EQ(told, 1);
  EXPECT_TRUE(JobOf(2).IsPlayerCurJob());

  JobChangingManager::Reset();  // the screen has closed
  world.Receive(PKS_CC_CHANGEJOB{.job = "Knight"});
  EXPECT_EQ(told, 1);
}

TEST(Titles, TheWornOneComesFirstAndAHigherOneReplacesItsForerunner) {
  PlayerWorld world;
  world.PrepareScreens();
  world.Table(R"(<idspace id="Title"><r id="1" name="a" Order="30"/><r id="2" name="b" Order="20"/>
    <r id="3" name="c" Order="10"/><r id="4" name="d" Order="5"/></idspace>)");
  const auto owned = [] {
    std::vector<int> ids;
    for (auto& [id, title] : PLAYER::titleDic) ids.push_back(id);
    return ids;
  };
  const PKS_ZC_TITLE_LIST list{.Titles = {{.Id = 2, .EquipIndex = -1}, {.Id = 1}, {.Id = 3, .EquipIndex = -1}}};
  world.Receive(list);
  world.Receive(list);
  EXPECT_EQ(owned(), (std::vector{1, 3, 2}));
  world.Receive(PKS_ZC_UPDATE_TITLE{.Titles = PKS_ZC_TITLE_INFO{.Id = 4, .EquipIndex = -1}, .CoverId = 3});
  PLAYER::TakeOffTitle(1);
  EXPECT_EQ(owned(), (std::vector{4, 2, 1}));

  EXPECT_FALSE(PLAYER::WearOrTakeOffTitle(101)) << "that of a camp's leader";
  EXPECT_FALSE(world.Sent<PKS_CZ_EQUIP_TITLE>());
  EXPECT_TRUE(PLAYER::WearOrTakeOffTitle(2));
  EXPECT_EQ(world.Sent<PKS_CZ_EQUIP_TITLE>().value().TitleId, 2);
}

TEST(Renaming, OnlyAYesChangesTheNameAndCostsDiamonds) {
  PlayerWorld world;
  world.PrepareScreens();
  CharacterManager::m_actor_list.Clear();  // this world's actor has no bar to write a name on
  world.info->name = "old";
  world.Hold(CurrenciesType::Diamond, 300);
  for (int refusal : {-1, -2, 52, 62, 0}) {
    world.Receive(PKS_ZC_CHANGE_NAME{.result = refusal, .name = "new", .costDiamond = 200});
    EXPECT_EQ(world.info->name, "old") << refusal;
  }
  world.Receive(PKS_ZC_CHANGE_NAME{.result = 1, .name = "new", .costDiamond = 200});
  EXPECT_EQ(world.info->name, "new");
  EXPECT_EQ(PLAYER::HeldCoin(CurrenciesType::Diamond), 100);
}

TEST(Selling, PreciousAndStrengthenedPiecesGetAWarning) {
  PlayerWorld world;
  world.Table(R"(<idspace id="Card"><r id="100" Type="4" Quality="2"/><r id="101" Type="4" Quality="6"/>
    <r id="102" Type="4" Quality="99"/><r id="400" Type="2" Quality="6"/></idspace>)");
  const auto warns = [&](int type, int refined = 0) {
    auto card = world.Give(static_cast<std::uint64_t>(type + refined * 1000), type);
    card->RefineLevel = refined;
    return Panel_EquipDetail::SellWarning(*card).has_value();
  };
  EXPECT_FALSE(warns(100));
  EXPECT_TRUE(warns(100, 3));
  EXPECT_TRUE(warns(101));
  EXPECT_TRUE(warns(102)) << "a quality without a name";
  EXPECT_FALSE(warns(400));
}

TEST(Reinforcing, OnlySuccessChangesThePiece) {
  using Result = PKS_ZC_ITEM_CALLREINFORCE::RESULT;
  PlayerWorld world;
  world.PrepareScreens();
  world.Table(R"(<idspace id="Card"><r id="100" Type="4" ItemType="2"/><r id="101" Type="4" ItemType="2"/></idspace>)");
  auto piece = world.Give(1, 100, 1, 2);
  world.Receive(PKS_ZC_ITEM_CALLREINFORCE{1, 101, Result::FAIL});
  world.Receive(PKS_ZC_ITEM_CALLREINFORCE{9, 101, Result::SUCCESS});
  EXPECT_EQ(piece->type_id, 100);
  world.Receive(PKS_ZC_ITEM_CALLREINFORCE{1, 101, Result::SUCCESS});
  EXPECT_EQ(piece->type_id, 101);
}
}  // namespace
