/*
 * Shows the account's characters in four places, previews the chosen one and sends it into the
 * world. The choice is kept as a uid in mLastSelectCharUID: InitMulCharInfo sets it, a click on a
 * place changes it through SelectTarget, and UpdatePreview and OnClick_GameStart read it. An empty
 * place leads to character creation instead. Apart from that, OnUpdate watches the screen's size
 * and fits fires and background to it.
 */
#include "login/panel_barracks.h"

#include "app/game_manager.h"
#include "app/ui_adapter_util.h"
#include "config/rows.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/sprite.h"
#include "features/character/change_icon_manager.h"
#include "features/equipment/baptize.h"
#include "features/wedding/lover_info.h"
#include "login/barrack_requests.h"
#include "login/barrack_responses.h"
#include "net/messages/barrack.h"
#include "net/net.h"
#include "player/calc.h"
#include "player/player.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/message_box.h"
#include "ui/preview_model.h"
#include "ui/ui.h"

COMPONENT(Panel_Barracks, OnButton_Logout)
COMPONENT(ListItem_CharSelectBtn)

static constexpr float kSideEffectScale = 40;

static void SetX(Ptr<Object> object, float x) {
  const Vector3 place = object->LocalPosition();
  object->SetLocalPosition({x, place.y, place.z});
}

// --- the screen ---

void Panel_Barracks::OnAwake() {
  UI::AddPanel(this);
  m_button_start = Child("Btn_Start");
  previewRoot = Child("preview_root");
  m_shadow = Child("Texture_Shadow");
  mItemTable = Child<Grid>("ItemGrid");
  Clicks({{"Btn_Start", &Panel_Barracks::OnClick_GameStart}, {"Button_Logout", &Panel_Barracks::OnButton_Logout}});
  m_button_start->SetActive(false);
  m_background = UI::AddEffect(object, "Eff_Xuanren_beijing");
  if (m_background) m_background->SetLocalScale({kSideEffectScale, kSideEffectScale, 1});
}

// InitMulCharInfo settles whose figure UpdatePreview is to show, so it goes first.
void Panel_Barracks::OnOpen() {
  InitMulCharInfo();
  UpdatePreview();
  ResetEnvironmentValue();
}

// --- the screen's shape, which a window can change at any time ---

void Panel_Barracks::OnUpdate() {
  const Vector2 screen = UIAdapterUtil::GetFullScreenSize();
  // m_screen takes the new size before FitScreen runs, and DelaySetBgPos reads it from there. In
  // frames without a change nothing is done.
  if (std::exchange(m_screen, screen) != screen) FitScreen(screen);
}
// A screen wider than the design shows a fire on each side instead of the background's own.
void Panel_Barracks::FitScreen(Vector2 screen) {
  constexpr float design = UIAdapterUtil::designWidth;
  auto left = Child("EffNode/left"), right = Child("EffNode/right");
  const bool isWide = screen.x > design;
  // The fires are made for the first wide screen and afterwards only switched on and off. The left
  // side stands for both.
  if (isWide && left->ChildCount() == 0) LightFires();
  // Each fire keeps its share of the width as distance from its edge. Were the design 1280 and the
  // screen 1600 wide, the left one goes to 150 - 800 = -650 and the right one to 800 - 137.5 =
  // 662.5.
  SetX(left, screen.x * 120 / design - screen.x / 2);
  SetX(right, screen.x / 2 - screen.x * 110 / design);
  for (auto& side : {left, right}) side->SetActive(isWide);
  if (auto own = m_background ? m_background->FindDeep("Eff_huoyan_01") : nullptr) own->SetActive(!isWide);
  After(0.01, Bind(this, &Panel_Barracks::DelaySetBgPos));
}
void Panel_Barracks::LightFires() {
  for (const char* side : {"EffNode/left", "EffNode/right"})
    if (auto fire = UI::AddEffect(Child(side), "Eff_Xuanren_huoyan"))
      fire->SetLocalScale({kSideEffectScale, kSideEffectScale, 1});
}
// On a wide screen the picture lies a little lower, but never leaves a gap.
void Panel_Barracks::DelaySetBgPos() {
  auto picture = Child<Picture>("Sprite_Background");
  const auto height = static_cast<float>(picture->Height());
  // Half of what the picture has over the screen's height is how far it may move either way. A
  // picture of 1160 on a screen of 1120 wants (1160 - 960) / 4 = 50 but may move only 20; one no
  // taller than the screen stays at 0.
  const float beyond = std::max(0.f, std::floor((height - m_screen.y) / 2));
  const Vector3 place = picture->object->LocalPosition();
  picture->object->SetLocalPosition({place.x, std::clamp((height - 960) * 0.25f, -beyond, beyond), place.z});
}

void Panel_Barracks::ResetEnvironmentValue() {
  // These values outlive the panel and would otherwise carry over from the character played
  // before.
  PLAYER::isNeedToShowBaptizeSecondConfirm = true;
  WeddingManager::ResetLoverInfo();
}

void Panel_Barracks::InitMulCharInfo() {
  constexpr int kPlaces = 4;
  auto& characters = NET::BARRACK_RES::GetCharacterArray();
  // The current character comes first, then the first of the list; 0 means nobody.
  mLastSelectCharUID = PLAYER::current_character_uid != 0 ? PLAYER::current_character_uid
                       : characters.empty()               ? 0
                                                          : characters[0].uid;
  std::set<int> uids;
  for (auto& character : characters) uids.insert(character.uid);
  while (mItemTable->object->ChildCount() > 0) engine::Destroy(mItemTable->object->Child(0));
  for (int i = 0; i < kPlaces; ++i) {
    auto place = UI::CreateListItem<ListItem_CharSelectBtn>(mItemTable->object, {});
    place->object->name = std::to_string(i + 1);
    // The set is never larger than the list, so the index stays within it. Places beyond it get
    // null and turn into Add places.
    auto* record = i < static_cast<int>(uids.size()) ? &characters[static_cast<std::size_t>(i)] : nullptr;
    place->OnInit(record, record && record->uid == mLastSelectCharUID, i, Bind(this, &Panel_Barracks::SelectTarget));
  }
  mItemTable->Reposition();
}

void Panel_Barracks::SelectTarget(int index) {
  // Each place is told, so the old choice is taken back in the same pass.
  for (auto& place : mItemTable->object->AllBelow<ListItem_CharSelectBtn>()) {
    place->Toggle(place->Index == index);
    if (place->Index == index) mLastSelectCharUID = place->UID;
  }
  UpdatePreview();
  mItemTable->Reposition();
}

// Clearing comes first, so that the early returns leave no old figure behind. The loop relies on
// Destroy taking the child off its parent at once.
void Panel_Barracks::UpdatePreview() {
  while (previewRoot->ChildCount() > 0) engine::Destroy(previewRoot->Child(0));
  m_button_start->SetActive(mLastSelectCharUID >= 1);
  if (mLastSelectCharUID < 1) return m_shadow->SetActive(false);
  auto& characters = NET::BARRACK_RES::GetCharacterArray();
  auto chosen = std::ranges::find(characters, mLastSelectCharUID, &PKS_BC_CHARACTER_INFO::uid);
  if (chosen == characters.end()) return;
  // The values are matched by position: the first three are hair, hair colour and eyes, left at 0
  // here.
  const VekUtil::LookIds look{0,
                              0,
                              0,
                              chosen->dummyBLWeapon,
                              chosen->dummyBRWeapon,
                              chosen->dummyHeadTop,
                              chosen->dummyHeadMiddle,
                              0,
                              0,
                              chosen->dummyRoot};
  if (auto model = VekUtil::MakePreviewCharacter(chosen->jobID, look, previewRoot, true, false))
    model->SetLocalScale(260);
  m_shadow->SetActive(true);
}

void Panel_Barracks::OnClick_GameStart() {
  if (mLastSelectCharUID > 0) NET::BARRACK_REQ::Request_ConnectToZone(1, mLastSelectCharUID);
}
void Panel_Barracks::OnButton_Logout() { UI::MessageBox_YesNo("Logout", Bind(this, &Panel_Barracks::MsgBoxCallback)); }
void Panel_Barracks::MsgBoxCallback(bool isYes) {
  if (!isYes) return;
  NET::Reconnect();
  GameManager::ChangeScene("Login");
}

// --- a place ---

void ListItem_CharSelectBtn::Created() {
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  mInfoGroup = Child("Info_Group");
  mSelect = Child("Info_Group/OnSelect");
  mTexture = Child<Picture>("Info_Group/Texture_job");
  // Both buttons lead to ItemClick, which goes by StateInfo to tell an empty place from one to be
  // chosen.
  Clicks({{"Add", &ListItem_CharSelectBtn::ItemClick}, {"UnSelect", &ListItem_CharSelectBtn::ItemClick}});
}

void ListItem_CharSelectBtn::OnInit(const PKS_BC_CHARACTER_INFO* record, bool isSelect, int index,
                                    Callback<void(int index)> finish) {
  Index = index;
  mFinishClick = std::move(finish);
  mSprites["Add"]->object->SetActive(!record);
  mInfoGroup->SetActive(record);
  if (!record) {
    StateInfo = State::Add;
    return;
  }
  UID = record->uid;
  mLabels["Name"]->SetText(record->charName);
  mLabels["LV"]->SetText("Lv" + std::to_string(Calc::GetLevelByExp("type1", record->exp).level));
  const Row job = JobRow(record->jobID);
  if (job) mLabels["Job"]->SetText(job.Get("JobName"));
  ChangeIconManager::UpdateFaceIcon(mTexture, record->faceUrl, job.Get("face_Icon"));
  Show(isSelect);
  // Set at once here, whereas Toggle glides there in 0.2 seconds.
  mInfoGroup->SetLocalPosition(isSelect ? selectPosition : Vector3());
}

void ListItem_CharSelectBtn::ItemClick() {
  if (StateInfo == State::Add) return GameManager::ChangeScene("CreateCharacter");
  if (StateInfo != State::UnSelect) return;
  SOUND::PlaySound("Sound/system/skill_window_close");
  mFinishClick(Index);
}
void ListItem_CharSelectBtn::Toggle(bool select) {
  // An empty place stays Add, or a click on it would no longer lead to character creation.
  if (StateInfo == State::Add) return;
  Show(select);
  Tween::Position(mInfoGroup, 0.2f, select ? selectPosition : Vector3());
}
void ListItem_CharSelectBtn::Show(bool selected) {
  StateInfo = selected ? State::Select : State::UnSelect;
  mSelect->SetActive(selected);
  mSprites["UnSelect"]->object->SetActive(!selected);
}
