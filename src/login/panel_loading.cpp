/*
 * Covers a scene change with a random picture, a tip and a made-up percentage. Init or
 * InitParseRes picks the table row and the picture, and OnOpen then hangs label, percentage and
 * effects into the slots which that row names. OnUpdate climbs to the hold value and waits there
 * for IsEnd, which is set from outside. After that RemoveAsset frees resources, hides the panel
 * and calls OnFinish.
 */
#include "login/panel_loading.h"

#include "base/number.h"
#include "base/random.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/numbered_cells.h"
#include "engine/controls/slider.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/core/scene.h"
#include "engine/draw/camera.h"
#include "engine/widgets/label.h"
#include "engine/widgets/ui_root.h"
#include "features/recharge/recharge_steps.h"
#include "login/login_backdrop.h"
#include "login/session.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "resources/res_manager.h"
#include "ui/ui.h"
#include "ui/wait.h"

COMPONENT(Panel_Loading)

namespace {
// Steps are added per frame, not per second: the hold is reached after about 99 frames, however
// long those take.
constexpr float kStep = 0.01f, kFastStep = 0.1f;  // a frame
constexpr float kStop = 0.99f;                    // until the scene has begun
constexpr float kTextTime = 0.06f;                // seconds between two percentages
constexpr float kFrontZ = -200;

// The result serves as a list index, so callers rule out an empty list first.
int Draw(int count) {
  RandomSource random(RAND::SecureSeed());
  return random.Index(0, count);
}
Row FrameRow(std::string_view name) { return DataListManager::inst.GetData("Zone_LoadingPic", name); }
Row FrameRow(int id) { return DataListManager::inst.GetData("Zone_LoadingPic", id); }

// Effects of the scene would shine through.
void ShowEffects(bool show) {
  // Clears or sets just the effect layer's bit in the second camera's mask; the other layers stay
  // as they are. With fewer than two cameras nothing happens.
  constexpr int kEffects = 1 << Layer::Effect;
  if (EventCamera::All().size() < 2) return;
  auto camera = EventCamera::All()[1]->Camera();
  if (!camera) return;
  if (show) camera->mask |= kEffects;
  else camera->mask &= ~kEffects;
}
}  // namespace

void Panel_Loading::OnAwake() {
  UI::AddPanel(this);
  myTexture = Child("ResImg");
  mContent = Child<Label>("Tip/Tip1/Des");
  mProgress = Child<Label>("Progress/Pro1/Progress");
  m_progressBar = Child<Slider>("Progress/Bar");
  mEffParent = Child("Eff");
  mProgressParent = Child("Progress");
  mTipParent = Child("Tip");
}

void Panel_Loading::Init(int zoneID) {
  // The zone's own frame is used once both recharges are finished, for zones above 900, or when
  // the world map is entered with an odd PassWorldMapNum. Otherwise the frame is "second" after
  // the first recharge and "first" before it.
  const bool ownFrame = (PLAYER::FinishFirRecharge && PLAYER::FinishSecRecharge) || zoneID > 900 ||
                        (PLAYER::EnterWorldMap && PLAYER::PassWorldMapNum % 2 != 0);
  if (ownFrame) {
    mMapID = zoneID;
    mData = FrameRow(DataListManager::inst.GetData("Zone", zoneID).GetInt("LoadingPicture"));
  } else {
    mData = FrameRow(PLAYER::FinishFirRecharge ? "second" : "first");
  }
  ChoosePicture();
  // Used up here, so that it counts for one loading; it must stay set until ownFrame has been
  // worked out.
  PLAYER::EnterWorldMap = false;
}
void Panel_Loading::InitParseRes() {
  mMapID = kTables;
  mData = FrameRow(kTables);
  ChoosePicture();
}
// The names are one "|"-separated cell: "a|b" gives a choice of two, and empty parts are dropped.
// Scene effects are hidden from here until RemoveAsset shows them again.
void Panel_Loading::ChoosePicture() {
  const List<std::string> names = Split(DataListManager::inst.GetData("GameConfig", 50).Name(), "|", EmptyParts::Drop);
  const std::string name = names.empty() ? "" : names[static_cast<std::size_t>(Draw(names.Count()))];
  SetBackdrop(myTexture, "UI/Texture/loading/" + name);
  mContent->SetText(GetContent());
  ShowEffects(false);
}
std::string Panel_Loading::GetContent() {
  auto texts = DataListManager::inst.GetDataList("LoadingText");
  return texts && texts->Count() > 0 ? texts->GetByIndex(Draw(texts->Count())).GetString("text") : "";
}

// --- the frame around it ---

void Panel_Loading::OnOpen() {
  // These read mData, so Init or InitParseRes has to come before the opening. The panel is only
  // hidden at the end and may open again, hence the resets below.
  EquipTip();
  EquipProgress();
  EquipEffect();
  mLastTime = 0;
  mNextFillAmount = 0;
  ShowProgress(0);
  // An IsEnd set before the opening is lost here.
  IsEnd = false;
  RemoveAssetStart = false;
  const Vector3 place = object->LocalPosition();
  object->SetLocalPosition({place.x, place.y, kFrontZ});
}

// Puts the label into the slot of that number; without such a slot nothing changes.
static void Mount(const Ref<Label>& label, const Ref<Object>& slots, const char* slot, int number) {
  auto place = slots->Find(slot + std::to_string(number));
  if (!place) return;
  label->object->SetParent(place, Parenting::KeepLocal);
  label->object->SetLocalPosition({});
}
void Panel_Loading::EquipTip() { Mount(mContent, mTipParent, "Tip", mData.GetInt("TipMount")); }
void Panel_Loading::EquipProgress() { Mount(mProgress, mProgressParent, "Pro", mData.GetInt("ProMount")); }
void Panel_Loading::EquipEffect() {
  // A cell "3:path" puts the effect at that path under the child "Eff3". Entries without a path,
  // or whose node is absent, are skipped.
  for (int i = 1, count = CountOfNumbered(mData, "EffCount"); i <= count; ++i) {
    const auto entry = Split(mData.Get("Eff" + std::to_string(i)), ":");
    if (entry.size() < 2) continue;
    if (auto node = mEffParent->Find("Eff" + std::to_string(ToInt(entry[0])))) MountEffect(node, entry[1]);
  }
}
void Panel_Loading::MountEffect(Ptr<Object> node, const std::string& path) {
  if (auto effect = OBJ::CreateObject(path, node, true)) mMountList.push_back(effect);
}
// EquipEffect creates its effects anew at each opening, so old ones would pile up if they stayed.
void Panel_Loading::OnClose() {
  for (auto& effect : mMountList) engine::Destroy(effect);
  mMountList.clear();
}

// --- the progress ---

void Panel_Loading::ShowProgress(float part) {
  mProgress->SetText(std::to_string(static_cast<int>(part * 100)) + "%");
  m_progressBar->SetValue(part);
}
void Panel_Loading::OnUpdate() {
  // One fast step from the hold already passes the end: 0.99 + 0.1 = 1.09, cut to 1 before it is
  // shown.
  if (IsEnd) mNextFillAmount += kFastStep;
  else if (mNextFillAmount < kStop) mNextFillAmount += kStep;
  if (Time::Now() - mLastTime > kTextTime) {
    mNextFillAmount = std::min(mNextFillAmount, 1.0f);
    ShowProgress(mNextFillAmount);
    mLastTime = Time::Now();
  }
  // Tested every frame, also between two refreshes of the label. RemoveAssetStart keeps the frames
  // during the routine's wait from starting it again.
  if (mNextFillAmount >= 1 && !RemoveAssetStart) Start(RemoveAsset());
}
Routine Panel_Loading::RemoveAsset() {
  RemoveAssetStart = true;
  ResManager::UnloadAsset();
  co_await Seconds(1);
  UI::FadeIn();
  ShowEffects(true);
  // Emptied before the call, so it runs once, and a callback that sets OnFinish for another
  // loading does not have it wiped afterwards.
  auto finish = std::exchange(OnFinish, nullptr);
  const auto player = PLAYER::CurrentActorInfo();
  // 0 tells the receiver that there is no current character.
  const int actorID = player ? player->id : 0;
  SetVisible(false);
  finish(actorID);
}
