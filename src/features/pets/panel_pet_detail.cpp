// The frame of a pet's screen, its left side and its first page.
#include "features/pets/panel_pet_detail.h"

#include "base/format.h"
#include "base/random.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/controls/slider.h"
#include "engine/controls/toggle.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/pets/panel_pet_level.h"
#include "features/pets/panel_pet_quality.h"
#include "features/pets/panel_pet_skill_detail_info.h"
#include "features/pets/pet_help.h"
#include "features/pets/pet_red_dots.h"
#include "features/pets/pet_screens.h"
#include "features/pets/pet_widgets.h"
#include "net/requests/pets.h"
#include "player/coin.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/notices.h"
#include "ui/small_panels.h"
#include "ui/tab_bar.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_PetDetail)

namespace {

// The page number doubles as the index of its tab under the tab bar's object, so the tabs must
// stay in the order of the Page enum. The refusal is the key handed to FloatingMessage.
struct LockedPage {
  int page;
  bool (*isOpen)();
  const char* refusal;
};
// InfoPage has no entry, which lets OnOpen fall back to it without a further test. The click
// handlers keep references to these entries, so the table must outlive the panel.
constexpr LockedPage kLockedPages[] = {{Panel_PetDetail::StarPage, PLAYER::PetRaiseStarOpen, "PetStar_unOpen"},
                                       {Panel_PetDetail::HatchPage, PLAYER::PetReviveOpen, "PetRevive_unOpen"}};

}  // namespace

// Nothing is drawn here; OnOpen reads both values. The page is forced into the enum's range, so 7
// becomes HatchPage (2) and -1 becomes InfoPage (0).
void Panel_PetDetail::Init(Shared<PetInfoNew> pet, int page) {
  petInfo = std::move(pet);
  tabIndex = std::clamp<int>(page, InfoPage, HatchPage);
}

void Panel_PetDetail::OnAwake() {
  UI::AddPanel(this);
  showsMoney = true;
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  mainModel = Child<PetFigure>("MainModel");
  m_tabs = Child<TabBar>("tabGroup");
  // OnTab draws the pages, so this must be bound before OnOpen calls Choose.
  m_tabs->chosen = Bind(this, &Panel_PetDetail::OnTab);
  mLabels["HCondition"]->SetText(PetInfoNew::HatchStarCondition());
  Clicks({{"Close", &Panel_PetDetail::OnButtonClose},
          {"Equip", &Panel_PetDetail::OnClickEquip},
          {"Help", &Panel_PetDetail::OnClickHelp},
          {"HelpInfo", &Panel_PetDetail::OnClickHelpInfo},
          {"Attr", &Panel_PetDetail::OnClickSwitchAttr},
          {"Quality", &Panel_PetDetail::OnClickQuality},
          {"LevelUp", &Panel_PetDetail::OnClickLevelUp},
          {"LevelStar", &Panel_PetDetail::OnClickLevelStar},
          {"Hatch", &Panel_PetDetail::OnClickHatch},
          {"HIcon1", &Panel_PetDetail::OnClickHatch1},
          {"HIcon2", &Panel_PetDetail::OnClickHatch2},
          {"Info", &Panel_PetDetail::OnClickHatchInfo}});
  // The skill is looked up at the moment of the press, from the tab and pet shown then. It makes
  // the same choice as the icon in InitLefInfo: on the hatch page, the skill of the next form.
  Listen(mSprites["SkillIcon"]).press = Bind(this, [this](Ptr<Object>, bool down) {
    const int skill = tabIndex == HatchPage ? petInfo->HatchSkill() : petInfo->skillId1();
    Panel_PetSkillDetailInfo::OnPress(down, skill, {-300, -96});
  });
  // The handler is added with += so that whatever the tab already does on a click stays. It asks
  // isOpen again on each click, so the message ends once the feature has opened.
  for (auto& lock : kLockedPages)
    Listen(m_tabs->object->Child(lock.page)).click += Bind(this, [&lock] {
      if (!lock.isOpen()) UI::FloatingMessage(lock.refusal);
    });
}

// Without a pet nothing is set up, the currency callback included. Whether a page is open is asked
// anew at each opening, because features can unlock between two of them.
void Panel_PetDetail::OnOpen() {
  if (!petInfo) return;
  for (auto& lock : kLockedPages) {
    m_tabs->object->Child(lock.page)->Get<Toggle>()->SetEnabled(lock.isOpen());
    // A caller may ask for a page that is still locked: HatchPage while PetReviveOpen is false
    // ends up as InfoPage. This has to be settled before Choose.
    if (tabIndex == lock.page && !lock.isOpen()) tabIndex = InfoPage;
  }
  // OnClickHatchInfo may have left the figure switched off, so it is switched on before the page
  // is chosen.
  ShowModel();
  m_tabs->Choose(tabIndex);
  // The figure performs only if the screen opens on the first page. OnTab neither starts nor stops
  // this routine.
  if (tabIndex == InfoPage) Start(DoPlayAnim());
  // Money can change while the screen is open, and the colours and buttons of the costs depend on
  // it. OnClose takes the same callback off again, so the two lines must stay a pair.
  PLAYER::RefreshCurrenciesTask += Bind(this, &Panel_PetDetail::ShowCosts);
}

void Panel_PetDetail::OnClose() {
  PLAYER::RefreshCurrenciesTask -= Bind(this, &Panel_PetDetail::ShowCosts);
  // The skill's detail is a panel of its own, shown while the icon is held, so it is hidden here
  // in case the screen closes during a press.
  UI::HidePanel<Panel_PetSkillDetailInfo>();
}

// The other pages are redrawn when their answers come, with an effect.
void Panel_PetDetail::OnInvalidate() {
  if (petInfo && tabIndex == InfoPage) UpdatePage1();
}

void Panel_PetDetail::OnTab(int page) {
  if (!petInfo) return;
  // The tab must be stored before a page is drawn, since InitLefInfo picks the skill by it and
  // ShowCosts picks the page whose cost it fills in.
  tabIndex = page;
  mSprites["Info"]->object->SetActive(page == HatchPage);
  if (page == InfoPage) UpdatePage1();
  if (page == StarPage) UpdatePage2(false);
  if (page == HatchPage) UpdatePage3();
}

// Each of the three page updates ends up here, so the dots of the other tabs stay right too. It
// needs a pet, since petInfo is used without a test.
void Panel_PetDetail::UpdateTabRedDot() {
  const PetInfoNew& pet = *petInfo;
  mLabels["EquipTxt"]->SetText(TEXT::LABEL(pet.IsEquip() ? "PetUnequip" : "PetEquip"));
  UI::SetGold(mSprites["Equip"], !pet.IsEquip());
  mSprites["EquipDot"]->object->SetActive(!pet.IsEquip() && PLAYER::FightSpace);
  mSprites["TabRedDot2"]->object->SetActive(pet.RaiseStarPass());
  mSprites["TabRedDot3"]->object->SetActive(pet.RevivePass());
  // Refining needs an idle pet besides the pet's own conditions, so the dot stays off when there
  // is none.
  mSprites["QualityDot"]->object->SetActive(pet.RefinePass() && !PLAYER::GetIdlePets().empty());
  mSprites["LevelUpDot"]->object->SetActive(pet.LevelUpPass());
}

// --- the left side

void Panel_PetDetail::ShowModel() { mainModel->object->SetActive(true); }

// The pet given can be another than petInfo: OnClickHatch2 passes one built from the next form's
// id. The stars, and the skill on the hatch page, are therefore read from petInfo. isNext swaps
// just the name, its colour and the figure, and has no effect on a pet that can't hatch.
void Panel_PetDetail::InitLefInfo(const PetInfoNew& info, bool showStar, bool isNext) {
  const bool showsNext = isNext && info.CanHatch();
  mLabels["Name"]->SetText(showsNext ? info.HatchName() : info.Name_CN());
  mLabels["Name"]->SetColour(showsNext ? info.HatchQualityColor() : info.QualityColor());
  mSprites["Type"]->SetSpriteName(info.TypeIcon());
  mLabels["Score"]->SetText(Format("{0}: {1}", TEXT::LABEL("BattlePower"), info.Score()));
  ShowPetSkillIcon(mSprites["SkillIcon"], tabIndex == HatchPage ? petInfo->HatchSkill() : info.skillId1());
  Child("stars")->SetActive(showStar);
  SetStarColor(Child("stars"), petInfo->StarCount(), false);
  mainModel->Show(showsNext ? info.HatchID() : info.Id());
}

// The first `count` of five wear the colour of the next level. With `isRaiseStar`, the one that has changed bursts.
void Panel_PetDetail::SetStarColor(Ptr<Object> stars, int count, bool isRaiseStar) {
  const std::string raised = petInfo->StarIconNext(), plain = PetInfoNew::GetStarColorByLevel(petInfo->StarLevel());
  Ptr<Object> portrait = mSprites["LSIcon1"]->object;
  for (int i = 0; i < PetInfoNew::StarsInLevel; ++i) {
    auto star = stars->Child(i)->Get<Sprite>();
    // The sprite still on screen serves as the old state, so it must be read before SetSpriteName
    // below. When the count goes from 2 to 3, stars 0 and 1 already have the raised icon and only
    // star 2 is new.
    const bool isNew = i < count && star->SpriteName() != raised;
    // Completing a level takes the count back to 0, where no star is new by the test above, so the
    // last star bursts instead.
    const bool endsLevel = count == 0 && i == PetInfoNew::StarsInLevel - 1 && !RaiseStarEff;
    star->SetSpriteName(i < count ? raised : plain);
    if (!isRaiseStar || !(isNew || endsLevel)) continue;
    SOUND::PlaySound("Sound/system/pet_reward");
    UI::AddEffect(star->object, "Eff_UI_ChongWu_shengxing_xingxingbao");
    // The effect on the portrait is always on the star page's first one, whichever row of stars is
    // being drawn. The first star of a row gets its own effect and a second, delayed sound.
    UI::AddEffect(portrait, i == 0 ? "Eff_UI_ChongWu_shengxing_saoguangbao" : "Eff_UI_ChongWu_shengxing_yuan");
    if (i == 0) Start(SOUND::PlaySoundDelay("Sound/system/sys_levelup", 0.3f));
  }
}

Routine Panel_PetDetail::DoPlayAnim() {
  constexpr const char* tricks[] = {"atk1", "run", "skill1"};
  // The first round plays "skill1", later ones a random pick. The loop has no end of its own.
  for (const char* trick = "skill1";; trick = tricks[RAND::Range(0, 2)]) {
    co_await Seconds(0.5);
    // PlayAnim's result is used as the clip's length, and the wait stops 0.1 s short so that
    // "astd" takes over before the clip runs out. A clip of 1.1 s gives a round of 0.5 + 1.0 + 3.5
    // = 5 s.
    co_await Seconds(mainModel->PlayAnim(trick, 0.03f) - 0.1);
    mainModel->PlayAnim("astd", 0.03f);
    co_await Seconds(3.5);
  }
}

// --- what it is

void Panel_PetDetail::UpdatePage1() {
  const PetInfoNew& pet = *petInfo;
  const bool assists = pet.HelpIndex == PetInfoNew::Assisting;
  InitLefInfo(pet, true, false);
  Child<PetPortrait>("PageGroup/Page1/Portrait")->Show(pet);
  Child("PageGroup/Page1/Tags/P1Tag")->SetActive(pet.IsEquip());
  Child("PageGroup/Page1/Tags/HelpTag")->SetActive(assists);
  // The tags are lined up after both have been switched on or off, so that a hidden one leaves no
  // gap.
  Child<Grid>("PageGroup/Page1/Tags")->Reposition();
  mLabels["HelpTxt"]->SetText(TEXT::LABEL(assists ? "PetRest" : "PetAssist"));
  mLabels["P1Level"]->SetText(Format("Lv.{0}", pet.Level));
  mLabels["EXP"]->SetText(pet.EXP_Label());
  Child<Slider>("PageGroup/Page1/Exp")->SetValue(pet.EXPNormalize());
  Child<PetAptitudes>("PageGroup/Page1/Aptitudes")->Show(pet.OwnAptitudes());
  SwitchAttrTable();
  UpdateTabRedDot();
}

void Panel_PetDetail::SwitchAttrTable() {
  mLabels["AttrTxt"]->SetText(TEXT::LABEL(switchAttrTable ? "PetFightAttr" : "PetHelpAttr"));  // it names the other one
  auto table = Child<PetStats>("PageGroup/Page1/Table");
  if (switchAttrTable) table->ShowLent(*petInfo);
  else table->ShowOwn(*petInfo, false);
}

void Panel_PetDetail::OnClickSwitchAttr() {
  // Neither Init nor OnOpen resets this, so the choice of table carries over to the next pet
  // shown.
  switchAttrTable = !switchAttrTable;
  SwitchAttrTable();
}

void Panel_PetDetail::OnClickEquip() {
  // A pet that already fights skips both tests for room, so it can be taken off even when the
  // queue is full.
  const bool fights = petInfo->IsEquip();
  if (!fights && PLAYER::GetPetEquipedQueue().Count() >= PLAYER::kPetFightSlots)
    return UI::FloatingMessage("PetEquipBeyond");
  if (fights || PLAYER::CanEquipPet()) {
    SOUND::PlaySound(fights ? "Sound/system/pickup" : "Sound/system/card_equip");
    // The page is redrawn by the callback, not here, so the button keeps its old label until then.
    petInfo->Fighting(!fights, Bind(this, &Panel_PetDetail::UpdatePage1));
  } else {
    UI::FloatingMessage("PetFSlotIsFull");
  }
  GuideDoneList.Done();
}

void Panel_PetDetail::OnClickHelp() {
  // Only a resting pet has to pass the tests for unlocking and space; one that assists can be sent
  // to rest without them.
  const bool rests = petInfo->HelpIndex == PetInfoNew::Resting;
  if (rests && !PLAYER::PetHelpIsUnlock()) return UI::FloatingMessage("PetHelpIsUnlock");
  if (rests && !PLAYER::CanAddHelpPet()) return UI::FloatingMessage("PetHelpSpaceNotEnough");
  PLAYER::curPetHelpIndex = petInfo->HelpIndex;
  // The old state serves as the wish: true asks a resting pet to assist, false calls it back. The
  // page is redrawn through OnInvalidate.
  NET::GAME_REQ::Request_PetHelp(petInfo->Uid, rests);
}

void Panel_PetDetail::OnClickHelpInfo() {
  UI::SetVisiblePanel<Panel_Instruction>(true)->Init(TEXT::LABEL("PetHelpInfoTitle"),
                                                     TEXT::LABEL("PetHelpInfoContent"));
}

void Panel_PetDetail::OnClickQuality() {
  if (!PLAYER::PetRefineOpen()) return UI::FloatingMessage("Function_Closed");
  if (petInfo->IsFinalQuality()) return UI::FloatingMessage("PetHighestQuality");
  // The refusals above return first, so the guide moves on only when the screen really opens.
  GuideDoneList.Done();
  SOUND::PlaySound(SOUND_PATH::BtnClick2);
  UI::GetPanel<Panel_PetQuality>()->Init(petInfo, true);
  UI::SetVisiblePanel<Panel_PetQuality>(true);
}

void Panel_PetDetail::OnClickLevelUp() {
  if (!PLAYER::PetLevelUpOpen()) return UI::FloatingMessage("Function_Closed");
  GuideDoneList.Done();
  SOUND::PlaySound(SOUND_PATH::BtnClick2);
  // Init must come before the panel is shown, because its OnOpen draws from the pet stored there.
  // The true makes this screen step aside meanwhile.
  UI::GetPanel<Panel_PetLevel>()->Init(petInfo, true);
  UI::SetVisiblePanel<Panel_PetLevel>(true);
}
