/*
 * Shows one item as a tooltip and carries out what its buttons ask. Both Init overloads store the
 * item in curCard before Fill reads it; the one for a cell then chooses the buttons by type and
 * kind, the other hides them. The handlers act on curCard themselves or hand it to another panel.
 * Answers from the server and from question boxes come later, so UseItemConfirm and MsgBox look
 * again whether the item is still held, and CloseOver whether it is still the one shown.
 */
#include "features/items/panel_item_detail.h"

#include "actors/actor.h"
#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/cfg.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "config/world_types.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/ui_root.h"
#include "features/arena/pvp_exp_manager.h"
#include "features/camps/panel_camp.h"
#include "features/chat/chat_screens.h"
#include "features/equipment/forge.h"
#include "features/equipment/jewels.h"
#include "features/equipment/panel_equip_forge.h"
#include "features/equipment/panel_equip_operation.h"
#include "features/family/family_manager.h"
#include "features/items/list_item_item_new.h"
#include "features/items/panel_item_operation.h"
#include "features/items/panel_package_new.h"
#include "features/items/panel_use_item.h"
#include "features/items/sell_question.h"
#include "features/items/tooltip_layout.h"
#include "features/items/ways_to_get.h"
#include "features/mounts/panel_mount_new.h"
#include "features/mounts/pet_info.h"
#include "features/pet_tree/pet_tree.h"
#include "features/shop/panel_shop_system.h"
#include "net/messages/items.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/limit_id.h"
#include "player/player.h"
#include "player/verification.h"
#include "scene/map_manager.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/panel_resources.h"
#include "ui/ui.h"
#include "ui/wait.h"

COMPONENT(Panel_ItemDetail)

using Share::CardInfo;
using Util::Verification::Verify;

namespace {

// Kinds of consumables that do more than get used up.
enum Consumables { TreasureMap = 6, TreasureKey = 8, BagRoom = 103, Speaker = 104, FamilyPractice = 106 };
// These numbers count only for cards of type Material: 6 is SoldInShop2 here but TreasureMap among
// consumables. UpdateBtns therefore looks at Type before it compares the kind.
enum Materials { ForgeScroll = 1, ForgeMaterial = 2, ForgeMaterial2 = 3, Jewel = 4, SoldInShop3 = 5, SoldInShop2 = 6 };

bool IsMountDebris(int itemType) {
  auto pets = CFG::GetWelfarePets();
  constexpr int Debris = 54002, OtherDebris = 55011;
  return itemType == Debris || itemType == OtherDebris || std::find(pets.begin(), pets.end(), itemType) != pets.end();
}
// The bag may not exist yet, and then there is nothing to close.
void HideBag() {
  if (auto bag = UI::GetPanelExist<Panel_PackageNew>()) bag->CloseAll();
}

}  // namespace

void Panel_ItemDetail::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  btns = object->FindDeep("btns");
  Clicks({{"Combine", &Panel_ItemDetail::OnCombineBtnClick},
          {"Decompose", &Panel_ItemDetail::OnDecomposeBtnClick},
          {"Sell", &Panel_ItemDetail::OnSellBtnClick},
          {"GetWay", &Panel_ItemDetail::OnGetWayBtnClick},
          {"Exchange", &Panel_ItemDetail::OnExchangeClick}});
  // The action asks IsTaken again, so it closes the tooltip only if the item is gone at that
  // moment, not when the watched condition has merely turned back to false.
  Follow(Bind(this, &Panel_ItemDetail::IsTaken), Bind(this, [this] {
           if (IsTaken()) Close();
         }));
}

// The steps build on each other: Fill needs curCard, the layout in Stretch needs the texts and
// buttons, and the placing at the end needs the final size of the background.
void Panel_ItemDetail::Init(Ptr<ListItem_ItemNew> item, Vector2 direction, bool showBtns, bool fromPet,
                            Ptr<IPanel> prevPanel, std::string_view localPos) {
  myItem = item;
  curCard = item->mCardInfo;
  mPrevPanel = prevPanel;
  Fill();
  if (fromPet) InitForPet();
  else UpdateBtns();
  // The lowest part is shown only if one of its children is active, so this must follow the choice
  // of buttons above.
  auto lowest = btns->Find("lowest");
  lowest->SetActive(std::ranges::any_of(lowest->Children(), &Object::Active));
  btns->SetActive(showBtns);
  Stretch(0);
  // Only exactly two numbers count as a place: "-179,123" becomes {-179, 123, 0}. Anything else
  // takes the branch that works from direction.
  if (auto place = SplitInts(localPos); place.size() == 2) {
    Tooltip::PutOnScreen(*object, mSprites, {static_cast<float>(place[0]), static_cast<float>(place[1]), 0});
  } else {
    // The offset is added to the present position, so the caller has to put the tooltip at its
    // starting place before each call, or the offsets would add up. A manual height of 720 gives a
    // half of 360.
    auto& ground = mSprites["Bg"];
    Vector2 size{static_cast<float>(ground->Width()), static_cast<float>(ground->Height())};
    float half = static_cast<float>(UiRoot::Current()->ManualHeight()) / 2;
    object->SetLocalPosition(object->LocalPosition() + GetScrConstraintOffset(direction, half, object, size));
  }
}

void Panel_ItemDetail::Init(Shared<Share::CardInfo> card, Vector3 position, Ptr<IPanel> prevPanel) {
  myItem = nullptr;
  curCard = card;
  mPrevPanel = prevPanel;
  Fill();
  btns->SetActive(false);
  Stretch(0);
  Tooltip::PutOnScreen(*object, mSprites, position);
}

// An item that was not held when shown, such as one seen in a shop, can't be taken. m_wasHeld is
// tested first, which also keeps curCard from being read while no item has been set.
bool Panel_ItemDetail::IsTaken() { return m_wasHeld && !PLAYER::GetCardByUID(curCard->uid); }

void Panel_ItemDetail::Fill() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  // Must be noted anew for each item, because IsTaken compares the present state with this one.
  m_wasHeld = bool(PLAYER::GetCardByUID(curCard->uid));
  Tooltip::ShowTexts(*curCard, mLabels, mSprites);
  auto player = PLAYER::CurrentActorInfo();
  // Pale red means the player's level is too low: 29 against a limit of 30 is red, 30 is white.
  // Without a current player it stays white.
  mLabels["Level"]->SetColour(player && player->level < curCard->levelLimit ? COLOR::PaleRedColor : COLOR::WhiteColor);
}
void Panel_ItemDetail::Stretch(int height) { Tooltip::LayOut(mLabels, mSprites, btns, height); }

void Panel_ItemDetail::OnClose() {
  // myItem is emptied before the cell is told, so closing a second time finds nothing to unselect.
  if (auto cell = std::exchange(myItem, nullptr)) cell->Unselect();
}

void Panel_ItemDetail::Frame() {
  IPanel::Frame();
  if (Tooltip::IsPressedOutside(btns)) Close();
}

// --- which buttons it has

void Panel_ItemDetail::ShowMain(std::string_view captionKey, void (Panel_ItemDetail::*action)()) {
  // A null action hides the button and leaves its old caption and click as they were.
  mSprites["Func"]->object->SetActive(action != nullptr);
  if (!action) return;
  mLabels["Func"]->SetText(TEXT::LABEL(captionKey));
  // One button serves every main action, so its click is bound again with each item.
  Clicks({{"Func", action}});
}

void Panel_ItemDetail::UpdateBtns() {
  using Panel = Panel_ItemDetail;
  const CardInfo& card = *curCard;
  int kind = card.ItemType;
  if (card.Type == Share::Consumable) {
    // Ordinary kinds are settled by the first test; the special ones have to lie at or above
    // FirstUnusable to reach theirs. What matches nothing passes null and loses the button.
    if (kind < Share::ConsumableKind::FirstUnusable) ShowMain("use", &Panel::OnUseClick);
    else if (kind == Speaker) ShowMain("use", &Panel::OnSpeakerUse);
    else if (kind == BagRoom) ShowMain("use", &Panel::OnBagExpandUse);
    else if (kind == FamilyPractice) ShowMain("use", &Panel::OnFamilyParcticeUse);
    else ShowMain("use", IsMountDebris(kind) ? &Panel::OnMountDebris1 : nullptr);
  } else if (card.Type == Share::Fashion) {
    // Both captions share one handler, since OnEquipClick asks IsEquipped again when it is
    // pressed.
    ShowMain(card.IsEquipped() ? "UniOgre" : "PackBtn1", &Panel::OnEquipClick);
  } else if (card.Type == Share::Material && kind == Jewel) {
    ShowMain("xiangqian", &Panel::OnInlayClick);
  } else {
    ShowMain("dazao", card.Type == Share::Material && card.CanForge() ? &Panel::OnRecastClick : nullptr);
  }
  mSprites["Combine"]->object->SetActive(card.CanCompose());
  mSprites["Decompose"]->object->SetActive(card.CanDecompose() && card.ShowDecombineBtn());
  mSprites["Sell"]->object->SetActive(card.CanSell() && card.uid != 0);  // not the mere picture of an item
  mSprites["GetWay"]->object->SetActive(card.CanDrop());
  mSprites["Exchange"]->object->SetActive(card.CanExchange());
}

// The panel is used again for other items, so each button is set here too; otherwise those of the
// item before would stay visible.
void Panel_ItemDetail::InitForPet() {
  for (auto key : {"Func", "Combine", "Decompose", "Sell", "Exchange"}) mSprites[key]->object->SetActive(false);
  mSprites["GetWay"]->object->SetActive(curCard->CanDrop());
}

// --- using it

void Panel_ItemDetail::OnUseClick() {
  const CardInfo& card = *curCard;
  // The range also takes in kind 7, which has no name above; like the map it is used without the
  // key's test below.
  if (card.Type == Share::Consumable && card.ItemType >= TreasureMap && card.ItemType <= TreasureKey) {
    if (card.ItemType == TreasureKey) {
      // The count is refreshed before it is read. With none left, the return skips Close and the
      // tooltip stays open.
      RefreshTimer::RefreshRestTime(RefreshTimer::RefreshType::TreasureTeamDungeon);
      if (PLAYER::HeldCoin(CurrenciesType::TreasureTeamDungeonCount) == 0)
        return UI::FloatingMessage("NOTENOUGH_DUNGEONENTEREDTIME");
    }
    curCard->Use(1, nullptr, Share::UseType::Plain);
    HideBag();
  } else if (card.type_id == PVPExpManager::TicketId()) {
    if (!Verify(LIMIT::ExperienceMaps)) return UI::FloatingMessage("PVPEnterLimit");
    UI::MessageBoxInfo1("PVPEnter", "MESSAGE_YES", "MESSAGE_NO", false, "UI_Overstory",
                        Bind(this, &Panel_ItemDetail::MsgBoxEnterCallback));
  } else if (DataListManager::inst.GetData("CardEff", card.type_id)) {
    // The tooltip closes below while the question is still open, so curCard has to outlast the
    // closing: UseItemConfirm reads it when the answer comes.
    UI::MessageBox_YesNo("UseItemConfirm", Bind(this, &Panel_ItemDetail::UseItemConfirm));
  } else {
    SOUND::PlaySound(SOUND_PATH::BtnClick6);
    auto howMany = UI::GetPanel<Panel_UseItem>();
    // The item is handed over before the panel is shown.
    howMany->Item = curCard;
    howMany->SetVisible(true);
  }
  Close();
}
void Panel_ItemDetail::UseItemConfirm(bool isYes) {
  // The item may have left the player's hands between question and answer, so it is looked up
  // again by uid.
  if (isYes && PLAYER::GetCardByUID(curCard->uid)) curCard->Use(1, nullptr, Share::UseType::Plain);
}

// To the map where players fight for experience.
void Panel_ItemDetail::MsgBoxEnterCallback(bool isYes) {
  if (!isYes) return;
  const int map = PVPExpManager::GetSuitableMapId(PLAYER::CurrentActorInfo()->level);
  // A map of -1 means that none suits the level. This and the next refusal leave the bag open.
  if (map == -1) return UI::FloatingMessage("PVPEnterLimit");
  if (map == MapManager::zoneID) return UI::FloatingMessage("TransformInSameMap");
  MapManager::Teleport(map);
  HideBag();
}

void Panel_ItemDetail::OnSpeakerUse() {
  ShowChat(DEF_CHAT::Type::Notice);
  Close();
  HideBag();
}

void Panel_ItemDetail::OnBagExpandUse() {
  Close();
  // The bag is not hidden here, unlike after most other uses, because it is the bag itself that
  // sells the room.
  UI::GetPanel<Panel_PackageNew>()->BuyRoom();
}

void Panel_ItemDetail::OnFamilyParcticeUse() {
  if (!FamilyManager::FunctionOpen()) return UI::FloatingMessage("FamilyNotOpen");
  if (FamilyManager::RealTimeFamilyId == -1) return UI::FloatingMessage("FamilyFirst");
  auto camp = UI::SetVisiblePanel<Panel_Camp>(true);
  // The routine is started on the camp panel and not on this one, which closes right after.
  camp->Start(camp->ChangeTabDelay(1, FamilyManager::SendPracticeInfo));
  Close();
  HideBag();
}

void Panel_ItemDetail::OnMountDebris1() {
  auto mounts = UI::GetPanel<Panel_MountNew>();
  // Finds the pet that this item activates and makes it the current mount before the panel is
  // shown. Without a match the panel keeps the mount it had.
  for (auto& [id, pet] : PetTree::Pets)
    if (pet->PetData.GetInt("ActivateType") == curCard->ID()) {
      mounts->SetCurMount(pet->ID());
      break;
    }
  mounts->SetVisible(true);
  Close();
  HideBag();
}

// Nothing closes yet: the tooltip waits for the answer, and OnEquip or OnUnequip closes it only on
// success.
void Panel_ItemDetail::OnEquipClick() {
  if (curCard->IsEquipped()) curCard->Unequip(Bind(this, &Panel_ItemDetail::OnUnequip));
  else curCard->Equip(Bind(this, &Panel_ItemDetail::OnEquip));
}
void Panel_ItemDetail::OnEquip(const PKS_ZC_CARD_EQUIP& m) {
  // The wait ends before the result is looked at, so a failed request does not leave the player
  // waiting.
  UI::ReleaseWait();
  if (m.result != PKS_ZC_CARD_EQUIP::RESULT::SUCCESS) return;
  SOUND::PlaySound("Sound/system/pickup");
  CloseOver(m.card_uid);
}
void Panel_ItemDetail::OnUnequip(const PKS_ZC_CARD_UNEQUIP& m) {
  if (m.result == PKS_ZC_CARD_UNEQUIP::RESULT::SUCCESS) CloseOver(m.card_uid);
}
// The tooltip may show the next item by now.
void Panel_ItemDetail::CloseOver(std::uint64_t uid) {
  if (curCard->uid == uid) Close();
}

// --- working on it

void Panel_ItemDetail::OnInlayClick() {
  // For a jewel, Grade is the id by which fitting equipment is found. The list must not be empty
  // further down, where pieces[0] is opened.
  auto pieces = PLAYER::GetEquipListByJewelID(curCard->Grade);
  if (pieces.empty()) return UI::FloatingMessage("NoJewelEquip");
  if (!Verify(LIMIT::Inlay)) {
    // The limit row gives the level needed and the quest, whose title completes the message.
    Row limit = DataListManager::inst.GetData("Limit", LIMIT::Inlay);
    Row quest = DataListManager::inst.GetData("Quest", limit.GetInt("task"));
    return UI::FloatingBox(
        Format(TEXT::MESSAGE("Dungeon_TaskNotComplete"), limit.GetInt("level"), quest.Get("caption_title")),
        {.width = 550});
  }
  auto panel = UI::GetPanel<Panel_EquipOperation>();
  panel->OpenInlay(pieces[0]->uid);
  panel->SetVisible(true);
  Close();
}

void Panel_ItemDetail::OnRecastClick() {
  if (curCard->ItemType == ForgeScroll) {
    SOUND::PlaySound(SOUND_PATH::BtnClick6);
    auto recipe = PLAYER::GetCardsFromScroll(*curCard);
    // Returns without closing, so the player still sees the scroll that has no recipe.
    if (recipe.empty()) return UI::FloatingMessage("NoForgeRecipe");
    UI::SetVisiblePanel<Panel_EquipForge>(true)->Init(recipe);
  } else if (curCard->ItemType == ForgeMaterial || curCard->ItemType == ForgeMaterial2) {
    SOUND::PlaySound(SOUND_PATH::BtnClick2);
    auto workshop = UI::GetPanel<Panel_ItemOperation>();
    // The card list is empty and there is no target, because in Forge mode the workshop builds its
    // rows from the groups in the last argument.
    workshop->Init(Panel_ItemOperation::OptType::Forge, {}, nullptr, PLAYER::GetCardsFromMaterial(curCard->type_id));
    workshop->SetVisible(true);
  } else {
    return;
  }
  Close();
}

static void OpenWorkshop(Panel_ItemOperation::OptType type, PLAYER::CardList cards, Shared<CardInfo> card) {
  SOUND::PlaySound(SOUND_PATH::BtnClick2);
  // Keeps only cards of the same sort as the chosen one, jewels or others, since the workshop
  // picks its page by whether the list is all jewels. With three jewels and two other pieces, a
  // chosen jewel leaves the three. The list is a copy, so the caller's stays whole.
  std::erase_if(cards, [&](auto& other) { return other->IsJewel() != card->IsJewel(); });
  auto workshop = UI::GetPanel<Panel_ItemOperation>();
  workshop->Init(type, cards, card);
  workshop->SetVisible(true);
}
void Panel_ItemDetail::OnCombineBtnClick() {
  OpenWorkshop(Panel_ItemOperation::OptType::Combine, PLAYER::ComposableList(), curCard);
  Close();
}
void Panel_ItemDetail::OnDecomposeBtnClick() {
  OpenWorkshop(Panel_ItemOperation::OptType::Decompose, PLAYER::DecomposableList(), curCard);
  Close();
}

void Panel_ItemDetail::OnSellBtnClick() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  // The tooltip stays open behind the question and closes in OnSell, once the server has removed
  // the item.
  UI::MessageBox_YesNo(SellQuestion(*curCard), Bind(this, &Panel_ItemDetail::MsgBox));
}
void Panel_ItemDetail::MsgBox(bool isYes) {
  if (isYes && PLAYER::GetCardByUID(curCard->uid)) curCard->Sell(Bind(this, &Panel_ItemDetail::OnSell));
}
void Panel_ItemDetail::OnSell(const PKS_ZC_CARD_REMOVE& m) {
  // One item is sold at a time from here, so the first uid is enough; an empty list closes
  // nothing.
  if (!m.card_uid_list.empty()) CloseOver(m.card_uid_list[0]);
}

// --- getting it

void Panel_ItemDetail::OnGetWayBtnClick() {
  // mPrevPanel goes along so that the player can be brought back to it after following one of the
  // ways.
  UI::ShowWaysToGet(curCard->dropInfo(), mPrevPanel);
  Close();
}

void Panel_ItemDetail::OnExchangeClick() {
  // Kind 5 leads to shop 3 and kind 6 to shop 2. For others 0 means no shop, and the tooltip just
  // closes.
  int shop = curCard->ItemType == SoldInShop3 ? 3 : curCard->ItemType == SoldInShop2 ? 2 : 0;
  if (shop) {
    UI::GetPanel<Panel_ShopSystem>()->Init(shop);
    UI::SetVisiblePanel<Panel_ShopSystem>(true);
    HideBag();
  }
  Close();
}
