// The role screen and all that it leads to, the settings, and a look at somebody else.
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "config/cfg.h"
#include "engine/draw/renderer.h"
#include "engine/draw/texture.h"
#include "engine/platform/device.h"
#include "engine/platform/storage.h"
#include "engine/widgets/picture.h"
#include "features/character/titles.h"
#include "features/jobs/job_changing.h"
#include "player/actor_info.h"
#include "player/currencies.h"
#include "player/player.h"
#include "player/power.h"
#include "practice/company.h"
#include "tour/chapter.h"
#include "tour/player.h"
#include "tour/playing.h"
#include "tour/portrait.h"
#include "tour/servers.h"

namespace tour {
namespace {

// Wanderer is the title that WearATitle leaves on and FindAllAsItWas looks for again after the
// restart. Master has to be among the player's titles once TakeTheLastJob is through.
constexpr int Wanderer = 1007, Master = 1008;  // titles

// The photo is told from the job's picture by its width alone: 160 counts as a photo, another
// width or no texture doesn't. A job picture drawn 160 wide would break this.
bool HudShowsAPhoto() {
  auto photo = The("Widget_Hud_Player/Texture_job")->Get<engine::Picture>()->Texture();
  return photo && photo->Width() == 160;
}
// Counts players and not renderers: somebody with four active renderers adds 1, somebody whose
// renderers are all inactive adds 0. So hidden players drop out of the count even while they are
// still in the actor list.
int OthersInThePicture() {
  int count = 0;
  for (auto& [id, actor] : CharacterManager::m_actor_list)
    if (actor && actor->Info->isPc && !actor->IsMyActor())
      count += std::ranges::any_of(actor->object->AllBelow<Renderer>(), &Renderer::IsActive);
  return count;
}

// Leaves the role screen open. The steps up to WearATitle begin with a tap on it and don't open it
// themselves.
void LookAtOneself() {
  OpenFromThePortrait("Sprite_Char");
  ExpectText("Panel_RoleInfo/Label_PowerValue", std::to_string(PLAYER::Power));
  Picture("the role screen");
  Swipe("Panel_RoleInfo/MainModelArea", 120, 0);
  Tap("Panel_RoleInfo/Sprite_24");
  Picture("turned, and what an attribute does");
}

void RaiseASkill() {
  const std::string skill = "Panel_RoleInfo/ListItem_SkillItem#0/";
  Tap("Panel_RoleInfo/Tab2");
  // Read before the tap, because the checks below compare with these values and don't rely on
  // fixed prices or levels.
  const int level = NumberIn(skill + "Label_Level"), gold = Gold(), power = PLAYER::Power;
  Picture("skills");
  Tap(skill + "Sprite_Btn");
  Expect("the skill has risen, for gold", [&] { return NumberIn(skill + "Label_Level") > level && Gold() < gold; });
  // The power label is read on the first page, and the steps that follow expect that page too.
  Tap("Panel_RoleInfo/Tab1");
  Expect("the other pages show the new power",
         [&] { return PLAYER::Power > power && NumberIn("Panel_RoleInfo/Label_PowerValue") == PLAYER::Power; });
}

void TakeTheLastJob() {
  const int power = PLAYER::Power;
  // Fetched while the old job is still on. The row then serves as the yardstick for the job's ID
  // and, at the end, for its name on the role screen.
  const Row last = NextJob();
  Tap("Panel_RoleInfo/Sprite_JobInfo");
  PressBack();
  Expect("the back key gives the world its touches back", [] { return !JobChangingManager::isViewCameraEnabled; });
  // The open screen has to use up the back key itself. If Panel_Quit showed, the key would have
  // gone past it.
  Expect("it closes a screen and asks nothing", [] { return !Sees("Panel_Quit"); });
  Tap("Panel_RoleInfo/Sprite_JobInfo");
  Picture("the line of jobs");
  // This swipe turns to the page before, the one with level 30. Sprite_PageR then has to turn
  // forward again, or Sprite_Open would be tapped on the wrong job.
  Swipe("Panel_JobChangingNew/container", 300, 0);
  ExpectText("Panel_JobChangingNew/Label_levelValueText", "30");
  Picture("a page back");
  Tap("Panel_JobChangingNew/Sprite_PageR");
  Tap("Panel_JobChangingNew/Sprite_Open");
  Picture("what the last job asks for");
  Tap("Panel_JobChangingNew/Sprite_Change");
  Expect("the character has its last job", [&] { return PLAYER::CurrentActorInfo()->jobID == last.Name(); });
  // Kept outside this function because FindAllAsItWas compares the job with it after the restart,
  // when the local row is long gone.
  Note("job", last.Name());
  Expect("it is stronger, and has a title for it",
         [&] { return PLAYER::Power > power && PLAYER::titleDic.Contains(Master); });
  Picture("the end of the line", 3);
  Tap("Panel_JobChangingNew/Sprite_Close");
  ExpectText("Panel_RoleInfo/Label_Job", last.GetString("JobName"));
}

void TakeANewName() {
  // The price is checked as a difference: whoever starts with 1000 diamonds must end with 800.
  const int diamonds = Diamonds();
  Tap("Panel_RoleInfo/Sprite_EditName");
  Tap("Panel_ChangeName/Sprite_ShaiZi");
  Picture("a name from the die");
  // Takes the place of the name from the die. It has to be a fixed one, since FindAllAsItWas
  // expects the same name later.
  Type("Panel_ChangeName/Input", "青山");
  Tap("Panel_ChangeName/Sprite_Confirm");
  ExpectText("Panel_RoleInfo/Label_Name", "青山");
  ExpectEqual("diamonds", Diamonds, diamonds - 200);
}

// Picking no photo doesn't empty the face.
void ThinkBetterOfAPhoto() {
  // Has to run before TakeAPhoto, as it ends by expecting an empty faceUrl and the job's picture
  // in the HUD.
  Tap("Panel_RoleInfo/Sprite_EditIcon");
  for (auto* way : {"Panel_ChangeIcon/Sprite_AlbumBtn", "Panel_ChangeIcon/Sprite_PhotoBtn"}) {
    TapAndRead(way, "[没有选择照片]");
    // Both ways give the same message. Without waiting for the first to go, the second tap could
    // be credited with a message that is still there from the first.
    WaitUntilGone("[没有选择照片]");
  }
  Tap("Panel_ChangeIcon/Sprite_Cancel");
  Expect("the face is that of the job", [] { return PLAYER::faceUrl.empty() && !HudShowsAPhoto(); });
}

void TakeAPhoto() {
  std::string bytes;
  Resource::Read("UI/Texture/Place/garden.jpg", bytes);
  // The assignment yields the path, so one expression both tells the device where its photo is and
  // names the file to write. The picture itself comes from the game's own resources.
  Files::Write(Device::Current().photo = Folders::Cache() + "/holiday.jpg", bytes);  // as with --photo
  Tap("Panel_RoleInfo/Sprite_EditIcon");
  Picture("the face of the job", 2);
  Tap("Panel_ChangeIcon/Sprite_AlbumBtn");
  Picture("a photo from the album", 1);
  Tap("Panel_ChangeIcon/Sprite_Confirm");
  // The panel goes away by itself after the confirmation, hence the long limit. Whether the photo
  // has reached the HUD is left to FindAllAsItWas.
  WaitUntilGone("Panel_ChangeIcon", 600);
}

void WearATitle() {
  Tap("Panel_RoleInfo/Tab3");
  Tap("Panel_RoleInfo/Sprite_TitleHelp");
  Picture("all titles", 2);
  Tap("Panel_TitleHelp/ListItem_TitleHelp[月下猎手]/Sprite_See");
  Picture("how one would look");
  // Closes the preview, so that the next title in the list can be tapped.
  TapOutside();
  Tap("Panel_TitleHelp/ListItem_TitleHelp[河谷传说]/Sprite_See");
  Picture("one that is drawn");
  TapOutside();
  Tap("Panel_TitleHelp/Sprite_Close");
  Tap("Panel_RoleInfo/ListItem_Title[一代宗师]");
  Tap("Panel_TitleDetail/Sprite_Btn");
  // The role screen is closed to show the head in the world, and has to be opened again for the
  // second title.
  Tap("Panel_RoleInfo/Sprite_Close");
  Picture("a drawn title over the head");
  OpenFromThePortrait("Sprite_Char");
  Tap("Panel_RoleInfo/Tab3");
  Tap("Panel_RoleInfo/ListItem_Title[远行者]");
  Picture("one title");
  Tap("Panel_TitleDetail/Sprite_Btn");
  ExpectText("Panel_RoleInfo/ListItem_Title#0", "远行者");
  Picture("the worn title comes first");
  Tap("Panel_RoleInfo/Sprite_Close");
  // The worn title must be this one in the player's data as well, since FindAllAsItWas compares
  // the same field after logging in again.
  Expect("the title is over the head", [] { return PLAYER::CurrentActorInfo()->titleID == Wanderer; });
}

// Where chance puts it, somebody of the town may stand in the way of the finger.
const practice::Player& PickSomebody() {
  constexpr int MostTries = 5;
  auto& world = ServerWorld();
  const int uid = practice::CompanyNear(world, 60, 1)[0]->Uid();
  // Ends by the return or the throw. A miss removes the player and summons the same uid afresh.
  // After five misses there have been five summons and four dismissals, and Lost is thrown.
  for (int tries = 1;; ++tries) {
    auto& other = practice::Summon(world, uid, OnServer().zone, OnServer().to);
    Wait(2);
    TapPerson(other.name);
    Wait(3);
    // A target that can be tapped isn't enough: the finger may have met a passer-by, so the name
    // has to match too.
    if (CanTap("Widget_Hud_Target/Texture_job") && TextOf("Widget_Hud_Target").find(other.name) != std::string::npos)
      return other;
    if (tries == MostTries) throw Lost("it can't pick " + other.name);
    CloseScreens();
    practice::Dismiss(other);
  }
}

void LookAtSomebodyElse() {
  const practice::Player* other = nullptr;
  // PickSomebody has its own five tries, so this comes to 25 summons at most. Nobody may be picked
  // on entry, because other is set inside the loop.
  for (int tries = 0; tries < 5 && !Sees("Widget_Hud_Target/Sprite_ShowEquip"); ++tries) {
    other = &PickSomebody();  // again after a lost connection: then all others are new
    Tap("Widget_Hud_Target/Texture_job");
  }
  Tap("Widget_Hud_Target/Sprite_ShowEquip");
  // Compares what the screen shows with the power that the practice world holds for that player.
  ExpectText("Panel_PlayerDetailInfo/Label_PowerValue", std::to_string(other->power));
  Picture("another player");
  Tap("Panel_PlayerDetailInfo/Weapon/ListItem_ItemNew");
  Picture("that player's weapon");
  CloseScreens();
}

void HideTheOthers() {
  // Somebody must be visible first, otherwise the zero expected at the end would prove nothing
  // about the setting.
  WaitUntil(
      "somebody else", [] { return OthersInThePicture() > 0; }, 120);
  Picture("among others");
  OpenFromThePortrait("Sprite_System");
  // Each tap flips its box. FindAllAsItWas later expects the mask on and the music off, so both
  // must start the other way round.
  Tap("Panel_Option/CheckBox_MaskPC");
  Tap("Panel_Option/CheckBox_BGM");
  Picture("the settings");
  Tap("Panel_Option/Sprite_Gift");
  Picture("a gift code");
  TapOutside();
  CloseScreens();
  ExpectEqual("other players in the picture", OthersInThePicture, 0);
  Picture("alone");
}

// Runs twice: after the restart, and after coming back from another character. It relies on the
// name, job, title, photo and settings that the earlier steps left behind.
void FindAllAsItWas() {
  auto me = PLAYER::CurrentActorInfo();
  Expect("name, job and title are kept",
         [&] { return me->name == "青山" && me->jobID == Noted("job") && me->titleID == Wanderer; });
  WaitUntil("the photo", HudShowsAPhoto, 600);
  Expect("the settings are kept", [] { return CFG::isEnableMaskPC && !CFG::isEnableBGM; });
  ExpectEqual("other players in the picture", OthersInThePicture, 0);
  Picture("name, title and photo after logging in again");
}

void LeaveForTheOthers() {
  OpenFromThePortrait("Sprite_System");
  Tap("Panel_Option/Sprite_ReplaceChar");
  Picture("another character?");
  Tap("Panel_QuitToBarrack/Button_Quit");
  WaitFor("Panel_Barracks", 60);
}
// The order matters: first the scene, then the end of loading, then a pause in which the guide can
// come up. Sees looks just once, so without the pause a late guide would stay in the way.
void EnterTheWorld() {
  WaitForScene("Zone");
  WaitUntilGone("Panel_Loading", 120);
  Wait(3);
  if (Sees("Panel_GuideMask")) Tap("Panel_GuideMask/Sprite_Skip");
  CloseScreens();
}
void PlayAnotherCharacter() {
  LeaveForTheOthers();
  Tap("Panel_Barracks/Sprite_Add");
  WaitForScene("CreateCharacter");
  Wait(1);
  Tap("BtnCreate");
  EnterTheWorld();
  ExpectEqual(
      "level", [] { return PLAYER::CurrentActorInfo()->level; }, 1);
  Picture("another character");

  LeaveForTheOthers();
  Picture("both characters", 2);
  // Sprite_UnSelect belongs to a character that isn't the chosen one. That this entry is the first
  // character is proved by FindAllAsItWas at the end.
  Tap("Panel_Barracks/ItemGrid/1/Sprite_UnSelect");
  Tap("Btn_Start");
  EnterTheWorld();
  FindAllAsItWas();
}

// The order is part of the test. The role screen stays open from the first step to the title, the
// photo follows the refusal to pick one, and what is kept can be checked only after it has been
// changed.
const Chapter characterChapter("character", {},
                               {{"the role screen", LookAtOneself},
                                {"a skill", RaiseASkill},
                                {"a job", TakeTheLastJob},
                                {"a name", TakeANewName},
                                {"no photo", ThinkBetterOfAPhoto},
                                {"a photo", TakeAPhoto},
                                {"a title", WearATitle},
                                {"somebody else", LookAtSomebodyElse},
                                {"the settings", HideTheOthers},
                                Restart(),
                                {"all is kept", FindAllAsItWas},
                                {"another character", PlayAnotherCharacter}});
// No step here opens Panel_OptionNew; the settings are reached through Panel_Option.
const NoWayTo channelSettings("Panel_OptionNew");

}  // namespace
}  // namespace tour
