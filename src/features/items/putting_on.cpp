// The bag shows how a piece is put on: it flies from its cell to its place beside the figure.
#include "app/ui_adapter_util.h"
#include "config/game_constants.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/tween.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/grid.h"
#include "features/items/list_item_item_new.h"
#include "features/items/panel_package_new.h"
#include "net/messages/items.h"
#include "player/card_info.h"
#include "player/inventory.h"
#include "scene/sound.h"
#include "ui/ui.h"
#include "ui/wait.h"

void Panel_PackageNew::PlayEquipAnim(Shared<Share::CardInfo> Equip) {
  auto& cells = packageGrid->object->Children();
  for (std::size_t i = 0; i < cells.size(); ++i) {
    auto cell = cells[i]->Get<ListItem_ItemNew>();
    if (!cell || cell->mCardInfo != Equip) continue;
    BeginPuttingOn();
    Start("putting on", CreateReplica(Equip, static_cast<int>(i)));
    return;
  }
}

Routine Panel_PackageNew::CreateReplica(Shared<Share::CardInfo> equip, int equip_id) {
  // A panel of its own: it isn't cut off with the list.
  item_replica = UI::CreateListItem<ListItem_ItemNew>(object, {});
  item_replica->Init(equip, false, true, true);
  Ref<Object> replica = item_replica->object;
  replica->GetOrAdd<DrawPanel>()->SetOwnDepth(15);  // over all of the bag
  replica->SetActive(false);
  co_await Seconds(0.4);

  auto view = scrollView->object->Get<DrawPanel>();
  int row = equip_id / packageGrid->perLine;
  int shown = static_cast<int>(view->Clip().w / packageGrid->cellHeight);
  if (row >= shown) {
    ResetScollView();
    scrollView->MoveBy({0, static_cast<float>(row - shown + 1) * packageGrid->cellHeight});
    scrollView->Scroll(0.01f);
    co_await Seconds(0.3);
  }

  Ref<Object> cell = packageGrid->object->Child(equip_id);
  replica->SetPosition(cell->Position());
  replica->SetActive(true);
  SOUND::PlaySound("Sound/system/forge_loop");
  co_await Seconds(0.2);

  cell->SetActive(false);
  bool hasPlace = equip->ItemType >= 0 && equip->ItemType < equipGrid->ChildCount();
  bool isFar = equip->ItemType % 2 == 0;  // the places at the far side of the figure
  float flight = !hasPlace ? 0.5f : isFar ? 0.6f : 0.4f;
  Vector3 target = (hasPlace ? equipGrid->Child(equip->ItemType) : Ptr<Object>(equipGrid))->Position();
  Tween::Position(replica, flight, object->ToLocal(target));
  co_await Seconds(flight + 0.1f);

  SOUND::PlaySound(SOUND_PATH::EquipReinforce_JinJie);
  if (auto flash = OBJ::CreateObject("Effect/UI/effect/UI_effect/UI_effect_zhuangbeitihuan", replica, true)) {
    flash->SetParent(object);
    UIAdapterUtil::SetParticleEffectAdapter(flash);
    engine::Destroy(flash, 1);
  }
  co_await Seconds(0.2);
  engine::Destroy(replica);
  if (PLAYER::GetCardByUID(equip->uid)) co_return equip->Equip(Bind(this, &Panel_PackageNew::OnEquip));
  m_lock.Release();  // it was sold or used up meanwhile
  Invalidate();
}

// Nothing takes touches while the piece flies, and until the server has answered.
void Panel_PackageNew::BeginPuttingOn() {
  EndPuttingOn();
  m_lock.Take();
  Start("unlocking", CloseMask_delay());
}
Routine Panel_PackageNew::CloseMask_delay() {
  co_await Seconds(3);
  UI::ReleaseWait();
  m_lock.Release();
}
void Panel_PackageNew::EndPuttingOn() {
  Stop("putting on");
  Stop("unlocking");
  if (item_replica) engine::Destroy(item_replica->object);
  m_lock.Release();
}

void Panel_PackageNew::OnEquip(const PKS_ZC_CARD_EQUIP& m) {
  UI::ReleaseWait();
  if (m.result == PKS_ZC_CARD_EQUIP::RESULT::SUCCESS) SOUND::PlaySound("Sound/system/pickup");
  Stop("unlocking");
  m_lock.Release();
}
