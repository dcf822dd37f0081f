/*
 * Lays the stages out as a row of cards, keeps a card on either side of the centred one where
 * there are enough, and asks for a stage when its card is tapped. On opening, the cards are built,
 * the entries left are written and, a moment later, the first stage in progress is centred. From
 * then on OnUpdate keeps correcting the centre and the arrows.
 */
#include "features/family/dungeon/panel_family_dungeon_item.h"

#include "base/format.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/draw/texture.h"
#include "engine/platform/resource.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/sprite.h"
#include "features/dungeons/dungeon_store.h"
#include "features/family/dungeon/extra_entry.h"
#include "features/family/dungeon/family_dungeon_manager.h"
#include "player/coin.h"
#include "scene/sound.h"
#include "ui/list.h"
#include "ui/small_panels.h"
#include "ui/ui.h"

COMPONENT(Panel_FamilyDungeonItem)
COMPONENT(ListItem_FamilyDungeonItem)

void Panel_FamilyDungeonItem::OnAwake() {
  using Self = Panel_FamilyDungeonItem;
  UI::AddPanel(this);
  mCenter = Child("ScrollView/Grid")->GetOrAdd<CentreOnChild>();
  mLeft = Child("Sprite_Left");
  mRight = Child("Sprite_Right");
  Clicks({{"Close", &Self::OnButtonClose},
          {"Add", &Self::OnAddClick},
          {"I", &Self::OnDescriptionClick},
          {"Left", &Self::OnLeftClick},
          {"Right", &Self::OnRightClick}});
}

void Panel_FamilyDungeonItem::OnOpen() {
  Init();
  Child("Sprite_Add")->SetActive(FamilyDungeonManager::CanBuyCnt());
  // A change in this currency redraws only the number of entries left; the cards are not rebuilt.
  PLAYER::RegisterCoinTask(CurrenciesType::FamilyDungeon, Bind(this, [this](int, int) { Invalidate(); }), object->Id());
  Start(DelayCenterOn());
}

void Panel_FamilyDungeonItem::Init() {
  auto& stages = FamilyDungeonManager::Infos;
  mItemCnt = stages.Count();
  FillList<ListItem_FamilyDungeonItem>(mCenter, mItemCnt, [&](auto& card, int i) {
    card.OnInvalidate(*PLAYER::GetDungeonInfo(stages.EntryAt(i).key), i);
  });
  Invalidate();
}

void Panel_FamilyDungeonItem::OnInvalidate() {
  Child<Label>("Label_Rest")->SetText(Format(TEXT::LABEL("RestEnterTime"), FamilyDungeonEntriesLeft()));
}

Routine Panel_FamilyDungeonItem::DelayCenterOn() {
  co_await Seconds(0.1f);
  // Counts the stages before the first one in Processing. If there is none, place ends at the
  // number of stages, and Centre brings it back to the last position allowed.
  int place = 0;
  for (auto& [id, stage] : FamilyDungeonManager::Infos) {
    if (PLAYER::GetDungeonInfo(id)->DungeonStat == DungeonInfo::Processing) break;
    ++place;
  }
  Centre(place);
}

int Panel_FamilyDungeonItem::Centred() const {
  const auto card = mCenter->Centred();
  // While no card is centred, 1 stands for it, which keeps the left arrow off.
  return card ? card->Get<ListItem_FamilyDungeonItem>()->Index : 1;
}
void Panel_FamilyDungeonItem::Centre(int place) {
  // With 6 cards the centre stays within 1 to 4; with 3 it is card 1. Below 3 the upper bound
  // would fall under the lower one, which std::clamp doesn't allow, so card 0 is taken.
  if (mItemCnt > 0) mCenter->Centre(mCenter->object->Child(mItemCnt < 3 ? 0 : std::clamp(place, 1, mItemCnt - 2)));
}

void Panel_FamilyDungeonItem::OnUpdate() {
  // A drag to an outer card is undone here: from card 0 of 6 the row goes back to card 1.
  if (mCenter->Centred()) Centre(Centred());
  mLeft->SetActive(Centred() > 1);
  mRight->SetActive(Centred() < mItemCnt - 2);
}

void Panel_FamilyDungeonItem::OnAddClick() { OfferFamilyDungeonEntry(*this); }
void Panel_FamilyDungeonItem::OnDescriptionClick() {
  UI::SetVisiblePanel<Panel_Instruction>(true)->Init(TEXT::LABEL("FamilyDungeonInstruction"),
                                                     TEXT::LABEL("FamilylDungeonInstructionDetail"));
}

void ListItem_FamilyDungeonItem::OnInvalidate(const DungeonInfo& info, int index) {
  const bool locked = info.DungeonStat == DungeonInfo::Lock, current = info.DungeonStat == DungeonInfo::Processing;
  Index = index;
  // OnClickImg does nothing on 0, so a locked card sends no request.
  m_stage = locked ? 0 : info.ID;
  const auto boss = Child<Picture>("Texture_Boss");
  boss->SetTexture(Resource::Load<Texture>(info.Altas()));
  boss->SetColour(Color::Hex(locked ? 0x40362E : 0xFFFFFF));
  Child<Label>("Label_Name")->SetText(info.Name);
  Child<Sprite>("Sprite_Line")->SetSpriteName(current ? "row_on" : "row");
  Child("Lock")->SetActive(locked);
  Child("Process")->SetActive(current);
  Child("Pass")->SetActive(info.DungeonStat == DungeonInfo::UnLock);
  Child("Sprite_Red")->SetActive(FamilyDungeonManager::Infos.At(info.ID).HasReward());
  Clicks({{"Card", &ListItem_FamilyDungeonItem::OnClickImg}});
}

void ListItem_FamilyDungeonItem::OnClickImg() {
  if (!m_stage) return;
  SOUND::PlaySound(SOUND_PATH::BtnClick1);
  FamilyDungeonManager::RequestDungeonInfo(m_stage);
}
