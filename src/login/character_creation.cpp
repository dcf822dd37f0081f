/*
 * Lets the player put together a new character and asks the server to make it. Started fills the
 * upper grid of base jobs; choosing one there rebuilds the lower grid of later jobs, and choosing
 * one below rebuilds the figure through ChangeChar. The job on show and the job to be created are
 * kept apart, in selectJob and baseSelectJob. Gender, hair and eyes are fields that ChangeChar
 * reads, so they have to be set before it runs. The routines are stopped by name before they start
 * again.
 */
#include "login/character_creation.h"

#include "actors/actor.h"
#include "actors/dyes.h"
#include "app/game_manager.h"
#include "app/ui_adapter_util.h"
#include "base/number.h"
#include "base/random.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "engine/controls/input_field.h"
#include "engine/controls/toggle.h"
#include "engine/core/describe.h"
#include "engine/core/scene.h"
#include "engine/core/tween.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/ui_root.h"
#include "engine/world/collider.h"
#include "login/barrack_requests.h"
#include "login/login_backdrop.h"
#include "net/net.h"
#include "player/actor_info.h"
#include "player/calc.h"
#include "player/player.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/preview_model.h"
#include "ui/text_format.h"
#include "ui/ui.h"
#include "ui/wait.h"

COMPONENT(Barracks, OnMenuBtnClick, OnSelectHaircolorBtn, OnSelectEyeBtn)
COMPONENT(ListItem_Job, ReturnToBaseJob)

namespace {
constexpr const char* kStand = "Yulan1";
constexpr const char* kShow = "Yulan2";
constexpr std::string_view kComingJob = "mushi_flag";  // a job that can't be chosen yet
constexpr float kFar = 260, kNear = 450;               // scales of the figure
constexpr int kLongestName = 16;                       // characters; Chinese ones count twice
}  // namespace

void Barracks::Created() {
  Instance = this;
  PLAYER::current_character_Id = 0;
  object->SetLayer(Layer::UI, Reach::Tree);
  if (!object->GetAbove<UiRoot>())  // it stands in the scene, beside the user interface
    object->SetLocalScale(UiRoot::Current()->object->LocalScale());

  // The order here is the order of the table's rows: row 0 fills o_o_Names, row 4 b_m_Names.
  // Without the table the lists stay empty, and so does the name from GetName.
  Names* const lists[] = {&o_o_Names, &g_x_Names, &g_m_Names, &b_x_Names, &b_m_Names};
  auto table = DataListManager::inst.GetDataList("String_UserName");
  for (int i = 0; table && i < static_cast<int>(std::size(lists)); ++i)
    *lists[i] = Split(table->GetByIndex(i).Get("chs"), ",", EmptyParts::Drop);

  if (auto background = UI::AddEffect(object, "Eff_Xuanren_beijing")) {
    background->SetLocalScale({40, 40, 1});
    background->SetLocalPosition({-179, background->LocalPosition().y, -1000});
    if (auto fire = background->FindDeep("Eff_huoyan_01")) fire->SetActive(false);
  }

  roleNode = Child("RoleNode");
  modelBox = Child("RoleNode/ModelBox");
  bg = Child("Background");
  _Hc = Child("Choice");
  _Hc1 = Child("Naming");
  baseJobGrid = Child("Choice/BaseJobs");
  sexCheck_icon = {Child<Sprite>("Choice/BtnMale/check"), Child<Sprite>("Choice/BtnFeMale/check")};
  curJobIcon = Child<Sprite>("Choice/Job/icon");
  curJobName = Child<Label>("Choice/Job/name");
  curJobDetail = Child<Label>("Choice/Job/detail");
  desc = Child<Label>("Choice/Job/desc");
  jobPreview = Child<Label>("Choice/Job/preview");
  pleaseWait = Child<Label>("Choice/Job/wait");
  jobGrid = Child("Choice/Job/NextJobs");
  jobName = Child<Label>("JobName");
  inputName = Child<Input>("Naming/Name");
  Sz = Child<Sprite>("Naming/Shazi");
  btnCreate = Child("Naming/BtnCreate");
  tipObj = Child("Naming/Tip");
}

// previewFlag is read before the grids are filled, since ChangeJobGrid already asks it which later
// jobs to list. The male jobs and name go with aa, which starts as true; the first marks go with
// ihairColor and ieye, which start at 1.
void Barracks::Started() {
  PlaceRole();
  inputName->SetValue(GetName(true));
  previewFlag = DataListManager::inst.GetData("GameConfig", 12).GetInt("default") == 1;
  ChangeBaseJobGrid(JobChangingManager::BaseJobMList(), 0);
  for (auto group : {"Hair_", "Eye_"})
    if (auto first = object->FindDeep(group + std::string("1"))) Mark(group, *first);
}
// On wider screens the figure stands proportionally further out.
void Barracks::PlaceRole() {
  // The figure's distance from the middle becomes a whole percentage of the design's width, and
  // roleNode makes up the difference on the real screen. Were the design 1280 wide and x 320, that
  // is 25 percent: a screen of 1600 wants 400, so roleNode moves to 320 - 400 = -80. Zoom moves
  // modelBox, so this has to run before it.
  const float x = std::abs(modelBox->LocalPosition().x);
  const auto percent = static_cast<float>(Nearest(x / UIAdapterUtil::designWidth * 100));
  roleNode->SetLocalPosition({x - UIAdapterUtil::GetFullScreenSize().x * percent / 100, 0, 0});
}

// --- jobs ---

void Barracks::AddRow(Rows& rows, Ptr<Object> grid, const JobChangingInfo& job, int group, Callback<void()> change,
                      Ref<ListItem_Job> previous) {
  auto row = UI::CreateListItem<ListItem_Job>(grid, {});
  row->Init(job, group, std::move(change), previous);
  row->myIdx = static_cast<int>(rows.size());
  rows.push_back(row);
}
void Barracks::ClearJobGrid(Rows& rows) {
  for (auto& row : rows)
    if (row) engine::Destroy(row->object);
  rows.clear();
}
void Barracks::Clear() {
  ClearJobGrid(baseJobItemList);
  ClearJobGrid(jobItemList);
}

// Chooses the row at position, or the last one if there are fewer: 5 among 4 jobs becomes 3. With
// no jobs the upper bound would be -1, below the lower one, which std::clamp does not allow.
void Barracks::ChangeBaseJobGrid(const JobChangingManager::Jobs& jobs, int position) {
  ClearJobGrid(baseJobItemList);
  // BaseJobChange has two overloads, and the lambda picks the one without a parameter. Group 1
  // here and group 2 in ChangeJobGrid keep the choices of the two grids apart.
  for (auto& job : jobs) AddRow(baseJobItemList, baseJobGrid, job, 1, Bind(this, [this] { BaseJobChange(); }), nullptr);
  if (!baseJobItemList.empty())  // the other gender may have fewer
    baseJobItemList[static_cast<std::size_t>(std::clamp(position, 0, jobs.Count() - 1))]->Select(true);
  baseJobGrid->Get<Grid>()->Reposition();
}
static Ptr<ListItem_Job> ChosenRow() {
  return Toggle::current && Toggle::current->Value() ? Toggle::current->object->Get<ListItem_Job>() : nullptr;
}
static void ShowChoice(const ListItem_Job& row) {
  if (auto burst = UI::AddEffect(row.object, "Eff_UI_xuanjue_common")) burst->SetLocalScale(0.4f);
}
void Barracks::BaseJobChange() {
  // The row is fetched before the lower grid is rebuilt, because choosing a row there may move
  // Toggle::current away from this one.
  auto row = ChosenRow();
  if (!row) return;
  BaseJobChange(*row);
  ShowChoice(*row);
}
void Barracks::BaseJobChange(ListItem_Job& row) {
  const JobChangingInfo job = row.MyInfo;
  const bool exists = job.Flag() != kComingJob;
  jobPreview->SetEnabled(exists);
  pleaseWait->SetEnabled(!exists);
  curBaseJobIdx = row.myIdx;
  curJobIcon->SetSpriteName(job.Flag());
  curJobName->SetText(job.JobName());
  curJobDetail->SetText(job.Detail());
  // Both ids start as the base job; JobChange later replaces selectJob alone, so browsing the
  // lower grid does not alter what Create asks for. ChangeJobGrid chooses its first row at once,
  // and setting the ids after it would undo that.
  selectJob = baseSelectJob = job.JobID();
  ChangeJobGrid(row);
  btnCreate->SetActive(exists);
}

void Barracks::ChangeJobGrid(ListItem_Job& baseRow) {
  ClearJobGrid(jobItemList);
  auto jobs =
      previewFlag ? JobChangingManager::GetFinalJobs(baseRow.MyInfo) : JobChangingManager::GetNextJobs(baseRow.MyInfo);
  for (auto& job : jobs) AddRow(jobItemList, jobGrid, job, 2, Bind(this, &Barracks::JobChange), &baseRow);
  if (!jobItemList.empty()) jobItemList[0]->Select(true);
  jobGrid->Get<Grid>()->Reposition();
}
void Barracks::JobChange() {
  auto row = ChosenRow();
  if (!row) return;
  const JobChangingInfo& job = row->MyInfo;
  curJobDetail->SetText(job.Detail());
  selectJob = job.JobID();
  ChangeChar(selectJob, job.PreviewWeaponL(), job.PreviewWeaponR());
  ShowChoice(*row);
}

// --- the figure ---

void Barracks::ChangeChar(const std::string& jobID, int weaponL, int weaponR) {
  // The figure is built anew for each change. For a woman, hair, hair colour and eyes are moved up
  // by 50, so colour 3 becomes 53, while the fields keep the plain 3.
  constexpr int kWomen = 50;  // their looks are numbered from here on
  constexpr int kLineLength = 15;
  jobName->SetText(JobRow(selectJob).Get("JobName"));
  // The old figure is found by the name that the new one gets below; without it the next call
  // would leave both standing. If no new model comes, modelFBX is null and so is the answer of
  // Figure.
  if (auto old = modelBox->Find("model")) engine::Destroy(old);
  desc->SetText(UI::WordWrap(JobRow(jobID).Get("Desc"), kLineLength));
  const int first = aa ? 0 : kWomen;
  const VekUtil::LookIds look{ihair + first, ihairColor + first, ieye + first, weaponL, weaponR};
  modelFBX = VekUtil::MakePreviewCharacter(jobID, look, modelBox, true, true);
  if (!modelFBX) return;
  modelFBX->name = "model";
  modelFBX->ResetLocal();
  if (auto actor = Figure()) actor->ShowWeapon();
  ShowColours();
  engine::Destroy(modelFBX->Get<Collider>());
  Stop("show");
  Start("show", PlayPreviewAnim());
}
// The first is the model's own, which differs from job to job.
void Barracks::ShowColours() {
  // Swatches count from 1 and dyes from 0, and swatch 1 is taken by the model's own colour, so
  // dyes.colours[0] belongs to Hair_2. A number without a swatch is passed over.
  const auto show = [&](const std::string& group, Ptr<Object> model, const Dyes& dyes) {
    const auto colour = [&](std::size_t number, Color shown) {
      if (auto swatch = object->FindDeep(group + std::to_string(number)))
        swatch->Find("colour")->Get<Sprite>()->SetColour(shown);
    };
    if (const auto own = WornParts::OwnColour(model, dyes.ink)) colour(1, *own);
    for (std::size_t i = 0; i < dyes.colours.size(); ++i) colour(i + 2, Color::Hex(dyes.colours[i]));
  };
  const auto actor = Figure();
  if (!actor) return;
  show("Hair_", actor->m_head_object, kHairDyes);
  show("Eye_", actor->mObject, kEyeDyes);
}
Ptr<Actor> Barracks::Figure() const { return modelFBX ? modelFBX->Get<Actor>() : nullptr; }

// Shows what it can, then stands.
Routine Barracks::PlayPreviewAnim() {
  co_await Seconds(0.1f);
  // The model may have been replaced or lost during the wait, so the actor is looked up only now.
  auto actor = Figure();
  if (!actor) co_return;
  actor->Info->sex = aa ? "M" : "W";
  actor->PreviewBindWeapon();
  const float length = PlayAnim(kShow);
  if (length <= 0) co_return;
  // An earlier figure's return to kStand may still be waiting and would cut this animation short.
  Stop("stand");
  Start("stand", PlayPreviewStd(length));
}
Routine Barracks::PlayPreviewStd(float delay) {
  co_await Seconds(delay);
  PlayAnim(kStand);
}
float Barracks::PlayAnim(const std::string& animation) {
  auto actor = Figure();
  return actor ? actor->PlayAnim(animation, false) : 0;
}

static int NumberOf(const Object& button) {
  const auto parts = Split(button.name, "_");
  return parts.size() > 1 ? ToInt(parts[1]) : 0;
}
// Marks this among the colours named after `group`.
void Barracks::Mark(const std::string& group, const Object& chosen) {
  // Goes on to the first number that is not found, so the buttons must be numbered without a gap.
  // Setting each ring also clears the earlier mark.
  for (int i = 1; auto colour = object->FindDeep(group + std::to_string(i)); ++i)
    colour->Find("ring")->SetActive(colour.Get() == &chosen);
}
void Barracks::OnSelectHaircolorBtn(Ptr<Object> button) {
  constexpr int kColours = 4;  // of each hair
  // Colours are numbered through over all hairs, four to each: Hair_3 is 3 for hair 1 and would be
  // 3 + 4 = 7 for hair 2.
  ihairColor = NumberOf(*button) + (ihair - 1) * kColours;
  Mark("Hair_", *button);
  RefreshView();
}
void Barracks::OnSelectEyeBtn(Ptr<Object> button) {
  ieye = NumberOf(*button);
  Mark("Eye_", *button);
  RefreshView();
}

// --- names ---

std::string Barracks::GetName(bool man) const {
  auto part = [](const Names& names) {
    return names.empty() ? "" : names[static_cast<std::size_t>(RAND::Index(0, static_cast<int>(names.size())))];
  };
  const std::string first = part(man ? b_m_Names : g_m_Names);
  const std::string middle = part(o_o_Names);
  return first + middle + part(man ? b_x_Names : g_x_Names);
}

// --- buttons ---

void Barracks::OnMenuBtnClick(Ptr<Object> button) {
  const std::string& name = button->name;
  if (name == "BtnCreate") {
    Create();
  } else if (name == "BtnMale" || name == "BtnFeMale") {
    if (const bool man = name == "BtnMale"; man != aa) ChooseGender(man);  // another gender gets another name
  } else if (name == "Closed") {
    UI::MessageBox_YesNo("Logout", Bind(this, &Barracks::MsgBoxCallback));
  } else if (name == "Shazi") {
    Sz->SetSpriteName("button_shaizi_indistinct");
    Stop("dice");
    Start("dice", Do());
    inputName->SetValue(GetName(aa));
  } else if (name == "Zoom") {
    Zoom();
  }
}

// Both checks come first, so a refused name sends nothing and leaves the music playing. Eight
// Chinese characters make 16 and pass, nine make 18 and do not.
void Barracks::Create() {
  const std::string name = inputName->Value();
  if (name.empty()) {
    tipObj->GetBelow<Label>()->SetText("请输入角色名称");
    tipObj->Get<Widget>()->SetAlpha(1);
    Tween::Alpha(tipObj, 4, 0);
    return;
  }
  if (Calc::GetWordLen(name) > kLongestName) return UI::FloatingMessage("NameLenLimit");
  SOUND::StopBGM(true);
  Start(SOUND::PlaySoundDelay("Sound/system/Turn", 0.3f));
  UI::Wait(false);
  // The base job goes out, not the later one on show, and the looks go without the 50 that
  // ChangeChar adds for women.
  NET::BARRACK_REQ::Request_CreateCharacter(name, baseSelectJob, ihair, ihairColor, ieye);
}

void Barracks::ChooseGender(bool man) {
  // aa comes first, because refilling the grid redraws the figure for that gender. The old place
  // is passed on, so the player stays at the same row where the new list has one.
  aa = man;
  ChangeBaseJobGrid(man ? JobChangingManager::BaseJobMList() : JobChangingManager::BaseJobFList(), curBaseJobIdx);
  sexCheck_icon[0]->SetAlpha(man ? 1 : 0);
  sexCheck_icon[1]->SetAlpha(man ? 0 : 1);
  inputName->SetValue(GetName(man));
}

void Barracks::Zoom() {
  // The scale itself tells the state: exactly kFar is far, anything else counts as near. The
  // comparison holds because the same constant is written below.
  const bool isFar = modelBox->LocalScale().x == kFar;
  modelBox->SetLocalScale(isFar ? kNear : kFar);
  modelBox->SetLocalPosition(isFar ? Vector3(0, -600, 200) : Vector3(-5, -200, 200));
  SetBackdrop(bg, isFar ? "UI/Texture/Barracks/texture_bg_indistinct" : "UI/Texture/Barracks/texture_bg");
  _Hc->SetActive(!isFar);
  _Hc1->SetActive(!isFar);
}

void Barracks::MsgBoxCallback(bool isYes) {
  if (!isYes) return;
  NET::Reconnect();
  GameManager::ChangeScene("Login");
}

Routine Barracks::Do() {
  for (auto face : {"button_shaizi_indistinct2", "button_shaizi_indistinct3", "button_shaizi"}) {
    co_await Seconds(0.05f);
    Sz->SetSpriteName(face);
  }
}

// --- a job ---

void ListItem_Job::Created() {
  tog = object->Get<Toggle>();
  icon = object->Get<Sprite>();
  selectIcon = Child<Sprite>("check");
}
void ListItem_Job::Init(const JobChangingInfo& info, int group, Callback<void()> change, Ref<ListItem_Job> previous) {
  tog->group = group;
  icon->SetSpriteName(info.Flag());
  selectIcon->SetSpriteName(info.Flag() + "_1");
  Child<Sprite>("emblem")->SetSpriteName(info.Icon());
  MyInfo = info;
  prevItem = previous;
  tog->change = Bind(this, [change] { change(); });
}
void ListItem_Job::Select(bool flag) {
  if (flag) tog->SetValue(true);
  else tog->SetSilently(false);
}
// The call rebuilds the lower grid and destroys this very row with it, so nothing of the row may
// be used afterwards. The base row is in the other list and stays.
void ListItem_Job::ReturnToBaseJob() {
  if (prevItem) Barracks::Instance->BaseJobChange(*prevItem);
}
