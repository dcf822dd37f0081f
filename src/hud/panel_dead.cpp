/*
 * Offers a dead player the ways back to life and sends the chosen request. Each opening works out
 * anew which of the two buttons stand, where they stand and whether a countdown runs; when that
 * countdown ends, the paid button turns into a free one. The button's look is also the state: the
 * click handler reads from it whether a price must be checked. Both handlers hide the panel as
 * soon as a request is out, so a failed one needs AskAgain to bring it back.
 */
#include "hud/panel_dead.h"

#include "actors/actor.h"
#include "base/format.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/dungeons/victory.h"
#include "features/family/dungeon/family_dungeon_manager.h"
#include "net/requests/world.h"
#include "player/coin.h"
#include "player/currencies.h"
#include "player/player.h"
#include "player/revive.h"
#include "ui/notices.h"
#include "ui/purchase.h"
#include "ui/ui.h"
#include "ui/wait.h"

COMPONENT(Panel_Dead)

void Panel_Dead::AskAgain() {
  // The death, the permission to revive and the open outcome of the run are all checked again,
  // since any of them may have changed while the request was under way.
  const auto player = PLAYER::CurrentActor();
  if (player && player->AlreadyOnDead && PLAYER::CanRevive() && !PLAYER::IsRunDecided())
    UI::SetVisiblePanel<Panel_Dead>(true);
}

void Panel_Dead::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  EnableFade(1, 0);
  Clicks({{"Recall", &Panel_Dead::OnButton_Recall}, {"Revive", &Panel_Dead::OnButton_Revive}});
}

void Panel_Dead::OnOpen() {
  using PLAYER::ReviveType;
  const ReviveType type = PLAYER::GetReviveType();
  const bool isBoss = PLAYER::IsBossDungeon();
  const bool isSpent = PLAYER::ExceededLimit(), canLeave = type != ReviveType::Immediately;
  // With the limit used up and a type other than Immediately, only Recall stays, in the middle.
  // With the limit used up and the type Immediately, canLeave is false and canRise true, so Revive
  // stands alone and its click shows the message. Both show only when leaving is possible and the
  // limit isn't reached.
  const bool canRise = !isSpent || !canLeave;  // the only button stays, and says why it can't
  const bool hasChoice = canLeave && canRise;
  mSprites["Recall"]->object->SetActive(canLeave);
  mSprites["Recall"]->object->SetLocalPosition({hasChoice ? -152.f : 0, -96, 0});
  mSprites["Revive"]->object->SetActive(canRise);
  mSprites["Revive"]->object->SetLocalPosition(hasChoice ? Vector3{152, -96, 0} : Vector3{0, -246.4f, 0});
  mLabels["Recall"]->SetText(TEXT::LABEL(isBoss                     ? "CancelFight"
                                         : type == ReviveType::Home ? "HomeRevive"
                                                                    : "EntranceRevive"));
  mLabels["Text1"]->object->SetActive(isBoss);
  mLabels["Diamond"]->SetText(TEXT::LABEL("ReviveImmed") + "        " + std::to_string(PLAYER::ReviveCost()));
  mLabels["Immed"]->SetText(TEXT::LABEL("ReviveImmed1"));

  // Marks that no free revival will come: the countdown's text is hidden and no timer starts, so
  // the price stays on the button.
  constexpr int kNeverFree = 999999;
  const int seconds = isSpent ? kNeverFree : PLAYER::ReviveSeconds();
  mLabels["Text2"]->object->SetActive(seconds != kNeverFree);
  InitReviveBtn();
  // Stopped before the new start, and also when none follows: a countdown from an earlier opening
  // could otherwise still turn the button free.
  Stop("timer");
  if (seconds != kNeverFree && seconds > 0) Start("timer", DoTimer(seconds));
}

Routine Panel_Dead::DoTimer(int seconds) {
  auto label = mLabels["Text2"];
  label->SetEnabled(true);
  const char* format = "{0:mm : ss}";
  double last = Time::Now();
  for (; seconds > 0; --seconds) {
    const std::string time = Format(format, TimeSpan::FromSeconds(seconds));
    label->SetText("[57A957]" + time + "[-]" + TEXT::LABEL("ReviveFree"));
    // Only the first text has spaces around its colon.
    format = "{0:mm:ss}";
    while (Time::Now() - last < 1) co_await NextFrame();
    last = Time::Now();
  }
  label->SetEnabled(false);
  UpdateReviveBtn();
}

// The button has two looks: with its price, and without.
void Panel_Dead::ShowPrice(bool paid) {
  Child("Sprite_Revive/Paid")->SetActive(paid);
  Child("Sprite_Revive/Free")->SetActive(!paid);
}
// Read from the "Free" picture, so ShowPrice must switch both pictures together or the diamond
// check goes wrong.
bool Panel_Dead::IsPaid() const { return !Child("Sprite_Revive/Free")->Active(); }

void Panel_Dead::OnButton_Recall() {
  UI::Wait();
  if (FamilyDungeonManager::IsInFamilyDungeon() && !UI::IsPanelVisible("Panel_FamilyDungeonRes")) {
    // Set before the request goes out, so that the flag already stands when the answer arrives.
    FamilyDungeonManager::LeaveFromRevive = true;  // requests the revival after the result
    FamilyDungeonManager::RequestLeaveDungeon();
  } else {
    NET::GAME_REQ::Revive(static_cast<NET::GAME_REQ::ReviveType>(PLAYER::GetReviveType()));
  }
  SetVisible(false);
}
void Panel_Dead::OnButton_Revive() {
  if (PLAYER::ExceededLimit()) return UI::FloatingMessage("ReviveTimeExceeded");
  // Once the countdown is over the price no longer counts, and the same Immediately request goes
  // out without this check. When diamonds are short, the panel stays open behind the question.
  if (IsPaid() && PLAYER::HeldCoin(CurrenciesType::Diamond) < PLAYER::ReviveCost())
    return PLAYER::EndsWithRun(UI::MessageBox_YesNo("NOTENOUGH_DIAMOND", "MESSAGE_PAY", "MESSAGE_NO",
                                                    UI::PayBoxCallBack, SOUND_PATH::BuyFaild));
  UI::Wait();
  NET::GAME_REQ::Revive(NET::GAME_REQ::ReviveType::Immediately);
  SetVisible(false);
}
