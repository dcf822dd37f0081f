// The bag shows how pieces are put on: each flies from its cell to its place beside the figure.
#include "app/ui_adapter_util.h"
#include "config/game_constants.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/frame.h"
#include "engine/core/tween.h"
#include "engine/platform/input_device.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/grid.h"
#include "features/equipment/quick_equip.h"
#include "features/items/list_item_item_new.h"
#include "features/items/panel_package_new.h"
#include "net/messages/items.h"
#include "player/card_info.h"
#include "scene/sound.h"
#include "ui/presentation.h"
#include "ui/touch_lock.h"
#include "ui/ui.h"
#include "ui/wait.h"

void Panel_PackageNew::PlayEquipAnim(Shared<Share::CardInfo> Equip) {
  m_toPutOn.push_back(std::move(Equip));
  if (!m_puttingOn || m_puttingOn->ended) m_puttingOn = Start(PutOnAll());
}

// Nothing else takes touches while they fly, and until the server has answered. Touching the screen or pressing the
// back key skips the wait: then all are put on at once.
Routine Panel_PackageNew::PutOnAll() {
  constexpr float LongestAnswer = 3;
  const Presentation show(*this);
  UI::TouchLock lock;
  lock.Take();
  co_await show.Pause(0.4);
  while (!m_toPutOn.empty() && !show.IsHurried()) {
    const auto equip = m_toPutOn[0];
    const auto cell = PLAYER::IsWorthOffering(equip) ? CellOf(*equip) : nullptr;
    if (cell) co_await CreateReplica(equip, cell, &show);
    m_toPutOn.erase(m_toPutOn.begin());
    Wear(equip);
    co_await Until([this, &show, end = Time::Now() + LongestAnswer] {
      return !m_awaitsAnswer || Time::Now() > end || show.IsHurried();
    });
    UI::ReleaseWait();
  }
  WearTheRest();
  Invalidate();  // a piece that was sold or refused has left a gap
}
void Panel_PackageNew::OnUpdate() {
  if (m_puttingOn && !m_puttingOn->ended && InputDevice::NewTouch()) Presentation::Hurry(*this);
}

Ref<Object> Panel_PackageNew::CellOf(const Share::CardInfo& equip) const {
  for (auto& cell : packageGrid->object->AllBelow<ListItem_ItemNew>())
    if (cell->mCardInfo.Get() == &equip) return cell->object;
  return nullptr;
}

Routine Panel_PackageNew::CreateReplica(Shared<Share::CardInfo> equip, Ref<Object> cell, const Presentation* show) {
  // A panel of its own: it isn't cut off with the list.
  item_replica = UI::CreateListItem<ListItem_ItemNew>(object, {});
  item_replica->Init(equip, false, true, true);
  Ref<Object> replica = item_replica->object;
  replica->GetOrAdd<DrawPanel>()->SetOwnDepth(15);  // over all of the bag
  replica->SetActive(false);

  auto view = scrollView->object->Get<DrawPanel>();
  int row = packageGrid->Lines(cell->Index() + 1) - 1;
  int shown = static_cast<int>(view->Clip().w / packageGrid->cellHeight);
  if (row >= shown) {
    ResetScollView();
    scrollView->MoveBy({0, static_cast<float>(row - shown + 1) * packageGrid->cellHeight});
    scrollView->Scroll(0.01f);
    co_await show->Pause(0.3);
  }

  replica->SetPosition(cell->Position());
  replica->SetActive(true);
  SOUND::PlaySound("Sound/system/forge_loop");
  co_await show->Pause(0.2);

  cell->SetActive(false);
  bool hasPlace = equip->ItemType >= 0 && equip->ItemType < equipGrid->ChildCount();
  bool isFar = equip->ItemType % 2 == 0;  // the places at the far side of the figure
  float flight = !hasPlace ? 0.5f : isFar ? 0.6f : 0.4f;
  Vector3 target = (hasPlace ? equipGrid->Child(equip->ItemType) : Ptr<Object>(equipGrid))->Position();
  Tween::Position(replica, flight, object->ToLocal(target));
  co_await show->Pause(flight + 0.1f);

  SOUND::PlaySound(SOUND_PATH::EquipReinforce_JinJie);
  if (auto flash = OBJ::CreateObject("Effect/UI/effect/UI_effect/UI_effect_zhuangbeitihuan", replica, true)) {
    flash->SetParent(object);
    UIAdapterUtil::SetParticleEffectAdapter(flash);
    engine::Destroy(flash, 1);
  }
  co_await show->Pause(0.2);
  engine::Destroy(replica);
}

void Panel_PackageNew::Wear(Shared<Share::CardInfo> equip) {
  m_awaitsAnswer = PLAYER::IsWorthOffering(equip);  // it may have been sold or outdone meanwhile
  if (m_awaitsAnswer) equip->Equip(Bind(this, &Panel_PackageNew::OnEquip));
}
void Panel_PackageNew::OnEquip(const PKS_ZC_CARD_EQUIP& m) {
  m_awaitsAnswer = false;
  UI::ReleaseWait();
  if (m.result == PKS_ZC_CARD_EQUIP::RESULT::SUCCESS) SOUND::PlaySound("Sound/system/pickup");
}

void Panel_PackageNew::WearTheRest() {
  for (auto& equip : std::exchange(m_toPutOn, {})) Wear(equip);
}
