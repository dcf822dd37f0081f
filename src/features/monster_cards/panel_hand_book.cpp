/*
 * Pages through handBookDic, opens the detail of a card that is clicked, and leads to the hunters'
 * room. The page list calls UpdatePage, which fills the fixed places below "Places". The way to
 * the hunters takes two steps: OnClickHunter puts up the wait and starts HunterManager's Init, and
 * OnHunterInitFinish takes the wait down and swaps the panels.
 */
#include "features/monster_cards/panel_hand_book.h"

#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "features/monster_cards/hunter_manager.h"
#include "features/monster_cards/list_item_ogre_card.h"
#include "features/monster_cards/monster_card_control.h"
#include "features/monster_cards/panel_hunter.h"
#include "features/monster_cards/panel_monster_card_main.h"
#include "features/monster_cards/panel_ogre_detail.h"
#include "ui/page_list.h"
#include "ui/panel_stack.h"
#include "ui/ui.h"
#include "ui/wait.h"

COMPONENT(Panel_HandBook)

void Panel_HandBook::OnAwake() {
  UI::AddPanel(this);
  m_pages = Child<PageList>("Pages");
  m_pages->shown = Bind(this, &Panel_HandBook::UpdatePage);
  Clicks({{"BackBtn", &Panel_HandBook::OnButtonClose}, {"HunterBtn", &Panel_HandBook::OnClickHunter}});
}

void Panel_HandBook::OnOpen() {
  m_pages->SetCount(MonsterCardControl::handBookDic.Count());
  m_pages->Show(0);
}

// Each card has its own place; one that no card has stays empty.
void Panel_HandBook::UpdatePage(int first, int) {
  for (int i = 0; i < m_pages->perPage; ++i) {
    MonsterCard found;
    // BookPosition counts from 1: with first 8, place 2 looks for position 11. The first match
    // wins, and without one ShowOn hides the face left there by another page.
    for (auto& [id, card] : MonsterCardControl::handBookDic)
      if (!found && card->BookPosition() == first + i + 1) found = card;
    auto face = ListItem_OgreCard::ShowOn(Child("Places")->Child(i), found);
    Listen(face).click = OnClickCard;
  }
}

void Panel_HandBook::OnClickCard(Ptr<Object> cell) {
  UI::SetVisiblePanel<Panel_OgreDetail>(true)->Init(cell->Get<ListItem_OgreCard>()->mOgreCard,
                                                    Panel_OgreDetail::HandBook);
}

void Panel_HandBook::OnClickHunter() {
  UI::Wait();
  // The callback has to be in place before Init can report that it is done.
  HunterManager::onInitFinish = Bind(this, &Panel_HandBook::OnHunterInitFinish);
  HunterManager::Init();
}

void Panel_HandBook::OnHunterInitFinish() {
  UI::ReleaseWait();
  if (!IsVisible()) return HunterManager::Recover();  // the player has left meanwhile
  SetVisible(false);
  UI::HidePanel<Panel_MonsterCardMain>();
  UI::CloseAllPanel(false);
  UI::SetVisiblePanel<Panel_Hunter>(true);
}
