/*
 * Runs the role screen: the player's figure, attributes, job and power, with tabs for attributes,
 * skills and titles. ChooseTab only switches a toggle; OnTabChange then reads which one is on,
 * stores it in mCurTab and lets UpdateMode show the matching parts. SetLabels is called by Refresh
 * and is also bound to PLAYER::Power. The figure in characterObj is built by Refresh when there is
 * none, and destroyed on closing and before the job screen opens.
 */
#include "features/character/panel_role_info.h"

#include "actors/actor.h"
#include "base/format.h"
#include "base/number.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/controls/toggle.h"
#include "engine/core/describe.h"
#include "features/character/attributes.h"
#include "features/character/panel_change_icon.h"
#include "features/character/panel_change_name.h"
#include "features/character/panel_character_info.h"
#include "features/character/panel_title.h"
#include "features/character/stage_figure.h"
#include "features/jobs/panel_job_changing_new.h"
#include "features/skills/panel_job_skill_preview.h"
#include "features/skills/skill_upgrade.h"
#include "login/server_manager.h"
#include "player/actor_info.h"
#include "player/function_router.h"
#include "player/power.h"
#include "scene/sound.h"
#include "ui/ui.h"

COMPONENT(Panel_RoleInfo, OnTabChange, OnClickClose)
static const GuideKeys kKeyOfSkillTab(Panel_RoleInfo::GuideDoneList, "skillpreview_click");
// Specify only notes a tab; nothing changes on screen until OnOpen takes it up.
static const PLAYER::FunctionScreen kRoleScreen("Panel_RoleInfo", &Panel_RoleInfo::Specify);

namespace {
// By the key of the row, which also names its value and its tip.
constexpr std::pair<const char*, NatureType> kRoleAttributes[] = {
    {"HP", NatureType::PRO_MAX_HP},
    {"Atk", NatureType::PRO_ATK},
    {"Def", NatureType::PRO_DEF},
    {"Hit", NatureType::PRO_HIT},
    {"Dodge", NatureType::PRO_DODGE},
    {"Crit", NatureType::PRO_CRIT},
    {"Ten", NatureType::PRO_TENACITY},
    {"21", NatureType::EFF_DAMAGE_RATIO},
    {"22", NatureType::PRO_PENETRATION_ARMOR_LEVEL},
    {"23", NatureType::EFF_DDAMAGE_RATIO},
    {"24", NatureType::PRO_ABSORB_LEVEL},
    {"25", NatureType::PRO_MEDICINE_VALUE},
    {"26", NatureType::PRO_REBOUND_LEVEL},
    {"27", NatureType::EFF_MOVING_SPEED_RATIO},
    {"28", NatureType::PRO_CRIT_MULTIPLE_LEVEL},
    {"29", NatureType::PRO_MEDICINE_CD_NARROW_RATIO},
    {"210", NatureType::EFF_SHORTEN_SKILL_CD_RATIO},
    {"211", NatureType::EFF_CONTROL_RESIST_RATIO},
};
}  // namespace

void Panel_RoleInfo::OnAwake() {
  UI::AddPanel(this);
  showsMoney = true;
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  for (auto& [key, attribute] : kRoleAttributes) Listen(mSprites[key]).click = Bind(this, &Panel_RoleInfo::OnPropClick);
  Clicks({{"SkillTip", &Panel_RoleInfo::OnTipClose},
          {"JobInfo", &Panel_RoleInfo::OnJobInfo},
          {"Close", &Panel_RoleInfo::OnClickClose},
          {"EditName", &Panel_RoleInfo::OnEditName},
          {"EditIcon", &Panel_RoleInfo::OnEditIcon},
          {"Equip", &Panel_RoleInfo::OnEquip}});
  Follow([] { return PLAYER::Power; }, Bind(this, &Panel_RoleInfo::SetLabels));  // skills rise on this screen, too
}
void Panel_RoleInfo::OnOpen() {
  // Comes before Refresh, which goes by mCurTab when it decides whether to refill the titles.
  ChooseTab(Mode::PropInfo);
  Refresh();
  // The wish is cleared as it is read, so it serves one opening. Only SkillPreview leads to a
  // switch, made 0.01 s after the screen has opened on PropInfo.
  if (Mode tab = std::exchange(Sepcified, Mode::None); tab == Mode::SkillPreview) Start(DelayChangeTab(tab));
}
void Panel_RoleInfo::OnClose() {
  engine::Destroy(characterObj);
  OnTipClose();
  // Leaving the skill tab through its toggle lets UpdateMode release the skill tree as well.
  ChooseTab(Mode::PropInfo);
}

// --- tabs

void Panel_RoleInfo::ChooseTab(Mode tab) {
  // The toggles are named by the number of the Mode: Title is 3, so "tabGroup/Tab3". Reordering
  // the enum would need the objects renamed.
  Child<Toggle>("tabGroup/Tab" + ToText(static_cast<int>(tab)))->SetValue(true);
}
Callback<void()> Panel_RoleInfo::PageNow() {
  // The tab is captured by value now, so the callback leads back to it even after OnClose has gone
  // to PropInfo.
  return Bind(this, [this, tab = mCurTab] { ChooseTab(tab); });
}
Routine Panel_RoleInfo::DelayChangeTab(Mode tab) {
  co_await Seconds(0.01);
  ChooseTab(tab);
}
void Panel_RoleInfo::OnTabChange() {
  // A toggle that goes off is ignored; only the one switched on decides the tab.
  if (!Toggle::current || !Toggle::current->Value()) return;
  // The last character of the name is the Mode: "Tab2" gives '2' - '0' = 2, SkillPreview. This
  // holds for single digits only.
  mCurTab = static_cast<Mode>(Toggle::current->object->name.back() - '0');
  // The guide step counts as done however the tab was reached, by a tap or by ChooseTab.
  if (mCurTab == Mode::SkillPreview) GuideDoneList.Done();
  UpdateMode();
}
void Panel_RoleInfo::UpdateMode() {
  bool skills = mCurTab == Mode::SkillPreview;
  // The figure's side stays for both attributes and titles; only the skills replace it.
  Child("RoleInfo")->SetActive(!skills);
  Child("PropInfo")->SetActive(mCurTab == Mode::PropInfo);
  Child("Title")->SetActive(mCurTab == Mode::Title);
  Child("SkillPreview")->SetActive(skills);
  Child("SkillList")->SetActive(skills);
  auto tree = Child<Panel_JobSkillPreview>("SkillPreview/Panel_JobSkillPreview");
  // Released on every change of tab, and set up again only for the skills, so that Init starts
  // from a released tree.
  tree->Release();
  if (skills) tree->Init();
}

// --- the player

void Panel_RoleInfo::Refresh() {
  // A standing figure is kept as it is. To get a new one after a change of job, characterObj must
  // be destroyed first, as OnJobInfo does.
  if (!characterObj) CreateCharacter();
  SetLabels();
  // A hidden title tab needs no call: it refills itself when it is enabled.
  if (mCurTab == Mode::Title) Child<Panel_Title>("Title")->OnInvalidate();
}
void Panel_RoleInfo::CreateCharacter() { characterObj = StandPlayer(Child("RoleInfo/MainModel")); }
void Panel_RoleInfo::checkRedDot() { SetSkillRedDot(PLAYER::SkillUpgradeRedDot()); }
void Panel_RoleInfo::SetName() { Child<Label>("RoleInfo/Label_Name")->SetText(PLAYER::CurrentActorInfo()->name); }
void Panel_RoleInfo::SetLabels() {
  auto player = PLAYER::CurrentActor();
  if (!player) return;  // the player has left, and the scene is about to end
  const Row job = player->jobData;
  SetName();
  mLabels["Levell"]->SetText("Lv." + ToText(player->Level()));
  mLabels["Job"]->SetText(job.GetString("JobName") + ToText(player->JobLevel()) + TEXT::LABEL("Stage"));
  mLabels["PowerValue"]->SetText(TEXT::LABEL("Combat") + ToText(PLAYER::Power));
  mSprites["JobIcon"]->SetSpriteName(job.Get("IconHighLight"));
  constexpr const char* kCrests[] = {"zhanshi", "shushi", "sheshou"};  // each for two lines of jobs
  if (int line = job.GetInt("JobItemId"); line >= 1 && line <= 6)
    mSprites["huawen3"]->SetSpriteName(kCrests[(line - 1) / 2]);
  for (auto& [key, attribute] : kRoleAttributes)
    mLabels[key + std::string("Value")]->SetText(ToText(PlayerAttribute(attribute)));
  auto server = ServerManager::Instance().CurServer;
  // The two ids are joined without a gap: RealID 12 and uid 345 read "UID: 12345". With no current
  // server the uid stands alone.
  mLabels["UID"]->SetText(Format("UID: {0}{1}", server ? ToText(server->RealID) : "", PLAYER::current_character_uid));
}

void Panel_RoleInfo::OnPropClick(Ptr<Object> row) {
  auto tip = Child("PropInfo/Tip");
  tip->SetActive(true);
  // The row and the tip may have different parents, so the row's position is converted to the
  // space of the tip's parent, then raised by 25.
  tip->SetLocalPosition(tip->Parent()->ToLocal(row->Position()) + Vector3{0, 25, 0});
  // The row's key picks the text: "Atk" looks up "RolePageAtk".
  mLabels["SkillTip"]->SetText(TEXT::LABEL("RolePage" + std::string(UI::ElementKey(row->name))));
}

void Panel_RoleInfo::OnEditIcon() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  UI::SetVisiblePanel<Panel_ChangeIcon>(true);
}
void Panel_RoleInfo::OnEditName() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  UI::SetVisiblePanel<Panel_ChangeName>(true);
}
void Panel_RoleInfo::OnEquip() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  // The way back is taken before the other panel shows, and runs when that panel closes.
  auto back = StepAside();
  UI::SetVisiblePanel<Panel_CharacterInfo>(true)->OnCloseEvent = back;
}
void Panel_RoleInfo::OnJobInfo() {
  engine::Destroy(characterObj);  // the job screen rebuilds it when it closes
  SOUND::PlaySound(SOUND_PATH::BtnClick2);
  UI::SetVisiblePanel<Panel_JobChangingNew>(true);
}
