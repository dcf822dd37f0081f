/*
 * On opening, the screen fetches its pack and hides itself again when there is nothing left to buy
 * or the player has sent it away for the day. Drawing fills one item for each slot of the pack. A
 * click on a waiting slot asks first and pays after a yes, with mClickData carrying the row from
 * the click to the answer. The dismissal is stored per character as a flag together with the
 * server day on which it was set.
 */
#include "app/refresh_timer.h"
#include "base/format.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/controls/toggle.h"
#include "engine/core/describe.h"
#include "engine/platform/storage.h"
#include "engine/widgets/label.h"
#include "features/recharge/gift_packs.h"
#include "player/player.h"
#include "ui/message_box.h"
#include "ui/rewards.h"
#include "ui/ui.h"
#include "ui/usable.h"

// Up to three bundles for money, each once a term. The player may send it away for the rest of the day.
class Panel_DirectRecharge final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void OnInvalidate() override;
  void OnShowAgainToggle();

 private:
  static constexpr int kBundles = 3;
  void OnBtnClick(int bundle);
  void MsgBoxDirectCallback(bool isYes);

  Shared<GiftPack> gp;
  Row mClickData;  // the bundle that the question is about
};
COMPONENT(Panel_DirectRecharge, OnShowAgainToggle)

static std::string CharacterSetting(const char* name) { return Format("{0}{1}", name, PLAYER::current_character_uid); }
// This text is compared for equality alone, so its form doesn't matter as long as OnOpen and
// OnShowAgainToggle both take it from here.
static std::string ServerDay() { return RefreshTimer::GetSyncTime().ToString("yyyy/M/d"); }

void Panel_DirectRecharge::OnAwake() {
  UI::AddPanel(this);
  for (int i = 0; i < kBundles; ++i)
    Listen(Child(Format("item{0}/Sprite_btn", i + 1))).click = Bind(this, [this, i] { OnBtnClick(i); });
}

void Panel_DirectRecharge::OnOpen() {
  gp = GiftPacks::Get(PackKind::DirectRecharge);
  // A flag that was set on another day no longer counts. It has to be reset before the next line
  // reads it, or one tick would keep the screen away for good.
  if (Store::GetText(CharacterSetting("DRNotShowDate")) != ServerDay()) Store::SetInt(CharacterSetting("DRNotShow"), 0);
  if (!gp || gp->IsAllPaid() || Store::GetInt(CharacterSetting("DRNotShow")) != 0) return SetVisible(false);
  Child<Toggle>("Checkbox_ShowToday")->SetSilently(false);
  Invalidate();
}

void Panel_DirectRecharge::OnInvalidate() {
  for (int i = 0; i < kBundles; ++i) {
    auto item = Child(Format("item{0}", i + 1));
    // An item without a slot is hidden and then skipped: a pack of two leaves the third item off
    // and the list isn't read past its end.
    item->SetActive(gp && i < gp->giftList.Count());
    if (!item->Active()) continue;
    const PackSlot& bundle = gp->giftList[i];
    FillRewards(item->Find("grid"), UI::ParseRewards(bundle.row.Get("Reward")), {.centred = true});
    item->Find("Sprite_btn/Label")->Get<Label>()->SetText(bundle.row.GetString("Money") + TEXT::LABEL("KoreanMoney"));
    UI::SetGrey(item->Find("Sprite_btn"), bundle.state != SlotState::Waiting);
  }
}

void Panel_DirectRecharge::OnBtnClick(int bundle) {
  const PackSlot& slot = gp->giftList[bundle];
  // Kept in a member because the answer comes later through a callback that is told nothing but
  // yes or no.
  mClickData = slot.row;
  if (slot.state != SlotState::Waiting) return gp->Pay(mClickData.ID());  // which refuses
  UI::MessageBox_YesNo(Format(TEXT::MESSAGE("DirectFund"), mClickData.GetInt("Money")),
                       Bind(this, &Panel_DirectRecharge::MsgBoxDirectCallback));
}

void Panel_DirectRecharge::MsgBoxDirectCallback(bool isYes) {
  if (isYes) gp->Pay(mClickData.ID());
}

void Panel_DirectRecharge::OnShowAgainToggle() {
  const bool neverShowAgain = Child<Toggle>("Checkbox_ShowToday")->Value();
  // Flag and date work together, as OnOpen heeds the flag just on the stored day. Taking the tick
  // away writes 0 and leaves the date, which has no effect without the flag.
  if (neverShowAgain) Store::SetText(CharacterSetting("DRNotShowDate"), ServerDay());
  Store::SetInt(CharacterSetting("DRNotShow"), neverShowAgain);
}
