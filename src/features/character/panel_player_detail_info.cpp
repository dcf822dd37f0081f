/*
 * Fills a panel with another player's name, camp, power and worn pieces, and stands a figure of
 * that player in it. The caller sets the static player first; OnOpen takes it into m_shown, which
 * the fillers and the later clicks on the suit tips read. Cells and figure are collected in
 * m_built, and OnClose destroys them, so each opening builds its own.
 */
#include "features/character/panel_player_detail_info.h"

#include "base/number.h"
#include "config/color.h"
#include "config/world_types.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/character/stage_figure.h"
#include "features/items/list_item_item_new.h"
#include "player/card_info.h"
#include "ui/notices.h"
#include "ui/ui.h"

COMPONENT(Panel_PlayerDetailInfo)

namespace {
using SuitKind = Panel_EquipInfoTip::Mode;
constexpr int kBadges = 3;

// Both return null when nothing is worn there.
const PKS_ZC_EQUIP_SIMPLE_INFO* GetSimpeEquipInfo(const PLAYER::EquipList& list, int equipIndex) {
  // The first entry with this index wins. The pointer leads into the list itself, so it holds only
  // while the list is unchanged.
  auto worn = std::ranges::find(list, equipIndex, &PKS_ZC_EQUIP_SIMPLE_INFO::equipIndex);
  return worn == list.end() ? nullptr : &*worn;
}
Shared<Share::CardInfo> PieceOf(const Friend& other, int slot) {
  auto worn = GetSimpeEquipInfo(other.equipList, slot);
  if (!worn) return nullptr;
  auto card = Make<Share::CardInfo>(0, worn->typeId);
  // A typeId that yields no Info counts as an empty slot.
  if (!card->Info) return nullptr;
  card->equip_index = slot;
  // Without strengthInfo the card keeps its own defaults for jewels, stars and refining.
  if (auto& strength = worn->strengthInfo) {
    card->BindJewelList(strength->Mosaics, strength->VipMosaics);
    card->Star = strength->StarLevel;
    card->RefineLevel = strength->StrengthenLevel;
    card->baptizeList = strength->baptizes;
  }
  return card;
}
}  // namespace

void Panel_PlayerDetailInfo::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  Clicks({{"Mask", &Panel_PlayerDetailInfo::OnButtonClose}, {"Close", &Panel_PlayerDetailInfo::OnButtonClose}});
  Listen(mSprites["TipStar"]).click = Bind(this, [this] { ShowSuit(SuitKind::RaiseStar); });
  Listen(mSprites["TipJewel"]).click = Bind(this, [this] { ShowSuit(SuitKind::Inlay); });
  for (int badge = 0; badge < kBadges; ++badge)
    Listen(mSprites["Badge" + ToText(badge)]).click =
        Bind(this, [badge] { UI::FloatingMessage("NotBadge" + ToText(badge)); });
}
void Panel_PlayerDetailInfo::SetPostionZ() {
  object->SetLocalPosition({0, 0, -200});
  SetDepth(35);
}

void Panel_PlayerDetailInfo::OnOpen() {
  // Keeps this friend for the whole opening, even if player is set again meanwhile. It must not be
  // null here.
  m_shown = player;
  mSprites["Camp"]->SetSpriteName(m_shown->campName);
  mLabels["Name"]->SetText(m_shown->name);
  mLabels["FamilyName"]->SetText(m_shown->familyName);
  mLabels["PowerValue"]->SetText("戰力:" + ToText(m_shown->power));
  InitEquipItems();
  InitTip();
  CreateCharacter();
}
void Panel_PlayerDetailInfo::CreateCharacter() {
  constexpr int kFacePiece = EquipSlot::HeadTop;
  // Looks that aren't set below keep their value-initialised default.
  VekUtil::LookIds looks{};
  looks[Look::WeaponLeft] = m_shown->GetEquipIDByIndex(EquipSlot::Weapon);
  looks[Look::HeadTop] = m_shown->dummyHeadTop;
  looks[Look::HeadMiddle] = m_shown->GetEquipIDByIndex(kFacePiece);
  looks[Look::Mount] = m_shown->lastMount;
  m_built.push_back(StandFigure(m_shown->jobId, looks, Child("MainModel"), -116));
}
void Panel_PlayerDetailInfo::OnClose() {
  UI::HidePanel<Panel_EquipInfoTip>();  // it reads that player's list
  // The list is emptied before its parts are destroyed, so a second close finds nothing left to
  // destroy.
  for (auto& part : std::exchange(m_built, {})) engine::Destroy(part);
  m_shown = nullptr;
}

void Panel_PlayerDetailInfo::InitEquipItems() {
  auto show = [this](Ptr<Object> place, const Shared<Share::CardInfo>& card) {
    auto cell = UI::CreateListItem<ListItem_ItemNew>(place, {});
    cell->Init(card, false, false, false);
    m_built.push_back(cell->object);
    return cell;
  };
  // A place shows the piece whose slot equals its Index(); an empty slot still gets a cell, with a
  // null card.
  for (Object* place : Child("equipRoot")->Children()) show(place, PieceOf(*m_shown, place->Index()));
  for (int badge = 0; badge < kBadges; ++badge) {
    auto& place = mSprites["Badge" + ToText(badge)];
    // Badge slots follow one another: Badge2 shows slot CampBadge + 2. Its own sprite is on only
    // while no badge covers it.
    auto card = PieceOf(*m_shown, EquipSlot::CampBadge + badge);
    place->SetEnabled(!card);
    if (card) show(place->object, card)->BadgeStyle(false);
  }
}

void Panel_PlayerDetailInfo::InitTip() {
  auto show = [this](const char* key, int fromLevel, const Row& reached, const char* kind) {
    // At level 20 the star tip shows (from 16) and the jewel tip doesn't (from 34). With no stage
    // reached, the sprite is "tip_black_startip".
    mSprites[key]->object->SetActive(m_shown->level >= fromLevel);
    mSprites[key]->SetSpriteName((reached ? COLOR_CARD::GetQualityTipTitle(reached.GetInt("FontColor")) : "tip_black") +
                                 kind);
  };
  show("TipStar", 16, PLAYER::GetRaiseStarExt(&m_shown->equipList).cur, "_startip");
  show("TipJewel", 34, PLAYER::GetInlayExt(&m_shown->equipList).cur, "_jeweltip");
}
void Panel_PlayerDetailInfo::ShowSuit(SuitKind mode) {
  auto tip = UI::GetPanel<Panel_EquipInfoTip>();
  // The tip gets a pointer into m_shown, not a copy, so m_shown must outlive its use there.
  tip->Init(mode, &m_shown->equipList);
  tip->SetVisible(true);
}
