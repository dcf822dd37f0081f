// Jobs, titles and the answers to strengthening.
#include "net/messages/character.h"
#include "engine/draw/material.h"
#include "engine/widgets/picture.h"
#include "features/character/panel_change_name.h"
#include "features/character/panel_title.h"
#include "features/character/photogenic_angle.h"
#include "features/character/titles.h"
#include "features/equipment/panel_equip_detail.h"
#include "features/jobs/job_changing.h"
#include "features/jobs/panel_job_changing_new.h"
#include "features/jobs/panel_job_changing_system.h"
#include "features/jobs/panel_job_preview.h"
#include "features/jobs/view_camera_tween.h"
#include "features/skills/skill_slots.h"
#include "net/messages/equipment.h"
#include "net/questions.h"
#include "player/player_world.h"

namespace {
// Holds one table of five jobs for the tests below. Job 1 branches to 2 and 4; the first branch
// ends at 3, whose NextJob is empty, while 4 and 5 name each other as next.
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
  // The manager is used through static calls, so its list would outlive this fixture's world.
  // Resetting it here keeps one test's line or pending answer out of the next test.
  ~JobLines() override { JobChangingManager::Reset(); }
  static JobChangingInfo JobOf(int id) { return JobChangingInfo(DataListManager::inst.GetData("Job", id)); }
  // Puts the table row straight into the actor without a request or an answer, so a test can start
  // from any job, even one the player couldn't reach by the conditions.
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
  // Squire's NextJob is "2|4", so there are two lines to switch between. Only the second place of
  // the new one is compared, because 4 and 5 lead to each other and the line has no natural end.
  JobChangingManager::SwitchList();
  EXPECT_EQ(Line().at(1), 4);
  EXPECT_EQ(JobOf(1).FinalJobIDList()[0], 3);
  JobChangingManager::Reset();

  // A Paladin has no next job, so the line has to come from PreJobList "1:2" plus the job itself.
  // That gives 1, 2, 3 with the current job at index 2, counted from zero, and with no other line
  // to switch to.
  Be(3);
  JobChangingManager::Init();
  EXPECT_FALSE(JobChangingManager::CanSwitchJob());
  EXPECT_EQ(Line(), (std::vector{1, 2, 3}));
  EXPECT_EQ(JobChangingManager::CurJobIdx(), 2);
  EXPECT_EQ(JobChangingManager::GetBasicJob().ID(), 1);
}

TEST_F(JobLines, AJobChangeAnsweredBetweenZonesCounts) {
  Be(1);
  int told = 0;
  ASSERT_TRUE(JobOf(2).Change(Bind(world.actor.Get(), [&](const PKS_CC_CHANGEJOB&) { ++told; })));
  // Empties the actor list while the request is still open. The answer must then reach both the
  // callback and the player's job data without finding the player in that list.
  CharacterManager::m_actor_list.Clear();
  world.Receive(PKS_CC_CHANGEJOB{.job = "Knight"});
  EXPECT_EQ(told, 1);
  EXPECT_TRUE(JobOf(2).IsPlayerCurJob());
  EXPECT_EQ(JobChangingManager::GetBasicJob().ID(), 1);
}

TEST_F(JobLines, OnlyAnAcceptedPendingRequestChangesTheJob) {
  Be(1);
  int told = 0;
  const JobChangingInfo::Answer tell = Bind(world.actor.Get(), [&](const PKS_CC_CHANGEJOB&) { ++told; });
  // Knight's "1:0:15" is met by this player, but Paladin's "1:0:50" is not. Monk's "1:0:15|7"
  // starts with a condition that is met, yet the unreadable "7" makes the whole request fail.
  // Neither refusal may send a message.
  EXPECT_FALSE(JobOf(3).Change(tell)) << "the level is too low";
  EXPECT_FALSE(JobOf(4).Change(tell)) << "a condition can't be read";
  EXPECT_FALSE(world.Sent<PKS_CC_CHANGEJOB>());

  ASSERT_TRUE(JobOf(2).Change(tell));
  EXPECT_EQ(world.Sent<PKS_CC_CHANGEJOB>().value().job, "Knight");
  // A refusal neither calls the callback nor drops it: the accepting answer that follows, without
  // a second Change, still counts once and changes the job.
  world.Receive(PKS_CC_CHANGEJOB{.job = "Knight", .result = PKS_CC_CHANGEJOB::ResultType::JobError});
  EXPECT_EQ(told, 0);
  EXPECT_TRUE(JobOf(1).IsPlayerCurJob());
  world.Receive(PKS_CC_CHANGEJOB{.job = "Knight"});
  EXPECT_EQ(told, 1);
  EXPECT_TRUE(JobOf(2).IsPlayerCurJob());

  // Resetting forgets the callback, so a late answer no longer reaches the closed screen and the
  // count stays at 1.
  JobChangingManager::Reset();  // the screen has closed
  world.Receive(PKS_CC_CHANGEJOB{.job = "Knight"});
  EXPECT_EQ(told, 1);
}

TEST_F(JobLines, AfterARefusalThePlayerMayAskAgain) {
  Be(1);
  const Part screen = world.Open<Panel_JobChangingNew>();
  screen["NextJob"].Click("Sprite_Open");
  // The first round loses the answer, the second brings a refusal. Each click tests what the round
  // before it left behind, which is why one more click follows the loop: it checks the state after
  // the refusal.
  for (const bool isLost : {true, false}) {
    screen.Click("Sprite_Change");
    EXPECT_TRUE(world.Sent<PKS_CC_CHANGEJOB>());
    if (isLost) NET::ForgetAllBut({});
    else world.Receive(PKS_CC_CHANGEJOB{.job = "Knight", .result = PKS_CC_CHANGEJOB::ResultType::JobError});
    world.Run(4);
  }
  screen.Click("Sprite_Change");
  EXPECT_TRUE(world.Sent<PKS_CC_CHANGEJOB>());
}

// One slides away, and the next one comes.
TEST_F(JobLines, ThePreviewAsksForTheJobThatItShows) {
  world.Table(R"(<idspace id="Job"><r id="1" name="Squire" JobName="Squire" Gender="m" Level="1" NextJob="2|4"/>
    <r id="2" name="K" JobName="Knight" Gender="m" Level="2"/><r id="4" name="M" JobName="Monk" Gender="m" Level="2"/>
    </idspace>)");
  world.Table(R"(<idspace id="JobCharacter"><r id="1" name="Knight" JobName="K"/><r id="2" name="Monk" JobName="M"/>
    </idspace>)");
  Be(1);
  UI::GetPanel<Panel_JobChangingSystem>()->Init(world.actor);
  const Part jobs = world.Open<Panel_JobChangingSystem>();
  jobs->SetLocalPosition({188, 0, 0});  // beside the sheet
  const auto preview = UI::GetPanel<Panel_JobPreview>();
  // A hidden preview gives an empty text, so one comparison covers both whether it is shown and
  // which job it names.
  const auto shown = [&] { return preview->IsVisible() ? Part(preview->object)["Label_Job"].Text() : ""; };
  // Waits a second before the click so that an earlier slide can finish, but only a tenth of a
  // second after it. The checks that follow a choice therefore fall in the middle of the slide.
  const auto choose = [&](const char* job) {
    world.Run(1);
    jobs.Click(job);
    world.Run(0.1f);
  };
  choose("Texture_JobLeft");
  choose("Texture_JobMiddle");
  // Monk has been clicked, but Knight is still sliding away. The label and SelectedJobID have to
  // change together, or a request made now would ask for a job other than the one on view.
  EXPECT_EQ(std::pair(shown(), preview->SelectedJobID), std::pair(std::string("Knight"), 2));
  world.Run(1);
  EXPECT_EQ(std::pair(shown(), preview->SelectedJobID), std::pair(std::string("Monk"), 4));
  choose("Texture_JobLeft");
  // Closes the sheet while the preview is still changing to Knight. The waiting job must be
  // dropped, not brought in when the slide ends.
  jobs.Click("Sprite_ButtonClose");
  world.Run(1);
  EXPECT_EQ(shown(), "") << "the player has closed it";
}

TEST_F(JobLines, ConditionsCountWhatThePlayerHasNow) {
  world.Table(R"(<idspace id="Card"><r id="100" Type="4" Quality="3" IsVisible="1"/><r id="101" Type="4" Quality="2"/>
    </idspace>)");
  world.Table(R"(<idspace id="Skill"><r id="11"/><r id="12"/><r id="21"/><r id="22"/></idspace>)");
  world.Give(1, 100, 1, 0);
  world.Give(2, 101, 1, 1);
  world.Give(3, 100, 1, 10);  // a badge
  world.Give(4, 100);         // in the bag
  PLAYER::UpdateBasicSkillList({Make<SkillInfo>(11, 3, 0), Make<SkillInfo>(12, 3, 1)});
  for (int slot : {0, 1}) PLAYER::SetSkillBySlot(slot, Make<SkillInfo>(21 + slot, 3, slot), -1);  // of the other line

  // "1:0:30" passes and "1:0:31" fails, so reaching the number exactly is enough. "4:3:3" fails
  // although three cards of quality 3 were given, since not all of them count. Entries of an
  // unknown kind, with too few parts or with no text fail instead of passing.
  const std::pair<const char*, bool> cases[] = {{"1:0:30", true}, {"1:0:31", false}, {"4:2:3", true},  {"4:3:3", false},
                                                {"4:1:4", false}, {"6:1:3", true},   {"6:2:3", false}, {"6:2:2", true},
                                                {"5:0:1", false}, {"7:0:0", false},  {"1:0", false},   {"", false}};
  for (auto [item, passes] : cases) EXPECT_EQ(JobChangingCondition(item).isPass, passes) << item;
  EXPECT_EQ(JobChangingCondition("7:0:0").detail, "");
}

TEST_F(JobLines, TheWorldTakesTouchesAgainOnceTheScreenIsGone) {
  world.Table(R"(<idspace id="Job"><r id="1" name="Alone" Job="S" Gender="m" Level="1" NextJob=""/></idspace>)");
  Be(1);
  world.Open<Panel_JobChangingNew>()->SetVisible(false);
  EXPECT_FALSE(JobChangingManager::isViewCameraEnabled);
  auto screen = world.Open<Panel_JobChangingNew>();
  EXPECT_TRUE(JobChangingManager::isViewCameraEnabled);
  // Destroying the screen skips SetVisible(false), the way tested above. The flag is static and
  // outlives the screen, so it has to be cleared on this way too.
  engine::Destroy(screen.object.Get());  // as at the end of a scene
  EXPECT_FALSE(JobChangingManager::isViewCameraEnabled);
}

TEST(JobStrip, HasAStopForEachCardButTheFirst) {
  World world;
  auto camera = world.Make<ViewCameraTween>("camera");
  std::vector<int> reached;
  camera->onFinish = Bind(camera.Get(), [&](int stop) { reached.push_back(stop); });
  // Count and width are set while the camera is disabled, so that enabling it starts with both new
  // values and not with a mix of old and new ones.
  const auto lay = [&](int cards) {
    camera->SetEnabled(false);
    camera->itemCnt = cards;
    camera->itemWidth = 400;
    camera->SetEnabled(true);
  };
  const auto rest = [&] {
    world.Run(0.6f);
    return camera->object->LocalPosition().x;
  };
  // Four cards of 400 centred on zero have their middles at -600, -200, 200 and 600. The first
  // card has no stop, so stops 0 to 2 lie at -200, 200 and 600. Index 9 is cut to 2, hence 600.
  lay(4);
  camera->MoveToIdx(9);
  EXPECT_EQ(camera->object->LocalPosition().x, 600) << "at once, or the first picture shows other cards";
  camera->MoveLeft();
  EXPECT_EQ(rest(), 600);
  camera->MoveRight();
  EXPECT_EQ(rest(), 200);
  EXPECT_EQ(camera->GetNearstPoint(-1).x, -200);
  // With three cards the middles are -400, 0 and 400, and the stops are 0 and 400. Index -1 is
  // raised to 0, which is the stop at 0.
  lay(3);
  camera->MoveToIdx(-1);
  EXPECT_EQ(rest(), 0) << "nothing is left over from the even row";
  lay(1);
  camera->MoveLeft();
  rest();
  // Five moves give four reports. The move to the left at the last stop reports 2 again, while a
  // row of one card has no stop to reach.
  EXPECT_EQ(reached, (std::vector{2, 2, 1, 0}));
}

// Poses lie a quarter apart: 0 to 4 for angles from 0 to 1, and 0, 5, 6, 7, 4 from 0 to -1, so
// both ends share pose 4. For -0.375, one and a half steps, the result is halfway between 5 and 6.
// At either end t is 1 within the last pair, so no pose beyond it is asked for.
TEST(Heads, BlendThePosesOfTheTwoNearestDirections) {
  const struct {
    float angle, t;
    std::size_t from, to;
  } cases[] = {{0, 0, 0, 1}, {0.125f, 0.5f, 0, 1}, {-0.375f, 0.5f, 5, 6}, {1, 1, 3, 4}, {-1, 1, 7, 4}};
  for (auto& wanted : cases) {
    auto [from, to, t] = photogenicAngle::PosesAt(wanted.angle);
    EXPECT_EQ(std::tuple(from, to, t), std::tuple(wanted.from, wanted.to, wanted.t)) << wanted.angle;
  }
}

TEST(Renaming, TheDieSuggestsNamesAndLongOnesAreRefused) {
  PlayerWorld world;
  // One row of each kind leaves the die a single outcome for each sex, so the random name can be
  // compared exactly: "bm", "o" and "bx" for M, "gm", "o" and "gx" for W.
  world.Table(R"(<idspace id="String_UserName"><r id="1" chs="o"/><r id="2" chs="gx"/><r id="3" chs="gm"/>
    <r id="4" chs="bx"/><r id="5" chs="bm"/></idspace>)");
  auto screen = world.Open<Panel_ChangeName>();
  const auto confirm = [&] {
    screen.Click("Sprite_Confirm");
    auto sent = world.Sent<PKS_CZ_CHANGE_NAME>();
    world.Run(6);  // the wait ends by itself
    return sent ? std::string(sent->name) : "nothing";
  };
  for (auto [sex, name] : {std::pair{"M", "bmobx"}, {"W", "gmogx"}}) {
    world.info->sex = sex;
    screen.Click("Sprite_ShaiZi");
    EXPECT_EQ(confirm(), name);
  }
  // Eight Chinese characters take 24 bytes in UTF-8 and are still sent, so the limit can't be a
  // small count of bytes. One letter more is refused, as is an empty name.
  for (auto [typed, sent] :
       {std::pair{"一二三四五六七八", "一二三四五六七八"}, {"一二三四五六七八a", "nothing"}, {"", "nothing"}}) {
    screen.Get<Input>()->SetValue(typed);
    EXPECT_EQ(confirm(), sent);
  }
}

TEST(Titles, TheWornOneComesFirstAndHigherOnesReplaceLower) {
  PlayerWorld world;
  world.PrepareScreens();
  world.Table(R"(<idspace id="Title"><r id="1" name="a" Order="30"/><r id="2" name="b" Order="20"/>
    <r id="3" name="c" Order="10"/><r id="4" name="d" Order="5"/></idspace>)");
  const auto owned = [] {
    std::vector<int> ids;
    for (auto& [id, title] : PLAYER::titleDic) ids.push_back(id);
    return ids;
  };
  // Title 1 leaves EquipIndex at its default and counts as worn, so it comes first despite its
  // Order of 30. The others follow by rising Order: 3 with 10, then 2 with 20. The list is
  // received twice to show that nothing is entered double.
  const PKS_ZC_TITLE_LIST list{.Titles = {{.Id = 2, .EquipIndex = -1}, {.Id = 1}, {.Id = 3, .EquipIndex = -1}}};
  world.Receive(list);
  world.Receive(list);
  EXPECT_EQ(owned(), (std::vector{1, 3, 2}));
  // Title 4 covers 3, which disappears. Once 1 is taken off it loses its first place, and the
  // Orders 5, 20 and 30 give 4, 2, 1.
  world.Receive(PKS_ZC_UPDATE_TITLE{.Titles = PKS_ZC_TITLE_INFO{.Id = 4, .EquipIndex = -1}, .CoverId = 3});
  PLAYER::TakeOffTitle(1);
  EXPECT_EQ(owned(), (std::vector{4, 2, 1}));

  EXPECT_FALSE(PLAYER::WearOrTakeOffTitle(101)) << "that of a camp's leader";
  EXPECT_FALSE(world.Sent<PKS_CZ_EQUIP_TITLE>());
  EXPECT_TRUE(PLAYER::WearOrTakeOffTitle(2));
  EXPECT_EQ(world.Sent<PKS_CZ_EQUIP_TITLE>().value().TitleId, 2);
}

TEST(Titles, ArePreviewedOverThePlayersFace) {
  PlayerWorld world;
  world.PrepareScreens();
  world.Table(R"(<idspace id="Title"><r id="1" name="a" Order="30" IsShow="1"/></idspace>)");
  world.info->hudIcon = "face_mage_f";
  auto screen = world.Open<Panel_TitleHelp>();
  screen->SeeTitle(DataListManager::inst.GetData("Title", 1));
  const auto pictures = screen["TitleEff/Face"]->AllBelow<Picture>();
  EXPECT_TRUE(std::ranges::any_of(
      pictures, [](auto& picture) { return picture->Material() && picture->Material()->Name() == "face_mage_f"; }));
}

TEST(Renaming, OnlyAYesChangesTheNameAndCostsDiamonds) {
  PlayerWorld world;
  world.PrepareScreens();
  CharacterManager::m_actor_list.Clear();  // this world's actor has no bar to write a name on
  world.info->name = "old";
  world.Hold(CurrenciesType::Diamond, 300);
  // These answers carry the same name and price as the accepted one below, so the result alone
  // decides. The diamonds are counted at the end: 300 less one price of 200 leaves 100, which
  // shows that the refusals cost nothing.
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
    // Builds a separate uid for each card from its type and level, such as 3100 for type 100 at
    // level 3, so that the plain and the strengthened card don't collide.
    auto card = world.Give(static_cast<std::uint64_t>(type + refined * 1000), type);
    card->RefineLevel = refined;
    return Panel_EquipDetail::SellWarning(*card).has_value();
  };
  EXPECT_FALSE(warns(100));
  EXPECT_TRUE(warns(100, 3));
  EXPECT_TRUE(warns(101));
  EXPECT_TRUE(warns(102)) << "a quality without a name";
  // Quality 6 gave a warning on a card of Type 4 but gives none on this one of Type 2, so quality
  // alone doesn't decide.
  EXPECT_FALSE(warns(400));
}

TEST(Reinforcing, OnlySuccessChangesThePiece) {
  using Result = PKS_ZC_ITEM_CALLREINFORCE::RESULT;
  PlayerWorld world;
  world.PrepareScreens();
  world.Table(R"(<idspace id="Card"><r id="100" Type="4" ItemType="2"/><r id="101" Type="4" ItemType="2"/></idspace>)");
  auto piece = world.Give(1, 100, 1, 2);
  // Two answers that must change nothing: a failure for the piece that exists, and a success for
  // uid 9, which nobody was given. Only a success with the right uid turns type 100 into 101, and
  // it does so in the same object that was handed out earlier.
  world.Receive(PKS_ZC_ITEM_CALLREINFORCE{1, 101, Result::FAIL});
  world.Receive(PKS_ZC_ITEM_CALLREINFORCE{9, 101, Result::SUCCESS});
  EXPECT_EQ(piece->type_id, 100);
  world.Receive(PKS_ZC_ITEM_CALLREINFORCE{1, 101, Result::SUCCESS});
  EXPECT_EQ(piece->type_id, 101);
}
}  // namespace
