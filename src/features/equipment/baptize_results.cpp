/*
 * Shows up to ten rolled results of a grade beside the lines that the piece has now, and lets the
 * player keep one, roll again or leave with none. Open sets the sheet up for a piece; ShowResults
 * then writes the rolled lines, while ShowChosen opens it without any. The results also go into
 * PLAYER's temporary fields, under a flag that Choose lowers once an answer is sent. Locks are
 * loaded on opening and handed back to the page on saving, rolling and closing.
 */
#include "features/equipment/baptize_results.h"

#include "base/format.h"
#include "base/number.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/grid.h"
#include "features/equipment/baptize_page.h"
#include "features/equipment/equip_icon.h"
#include "features/equipment/panel_equip_operation.h"
#include "net/messages/records.h"
#include "net/requests/equipment.h"
#include "player/inventory.h"
#include "player/player.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/panel_resources.h"
#include "ui/ui.h"

COMPONENT(Panel_BaptizeTenResult)
COMPONENT(Panel_SaveBaptizeResult)
COMPONENT(Panel_ChangeBaptizeMaterial)

static constexpr int kBaptizedLines = 3;

static std::optional<std::string> LineOf(const PKS_ZC_BAPTIZE_NatureGrade& rolled, int grade, int line,
                                         Baptize::Line form) {
  // A list with fewer lines than asked for gives the same answer as a line marked empty by -1 in
  // its id or its value.
  if (line >= rolled.Natures.Count()) return {};
  auto& nature = rolled.Natures[line];
  if (nature.id == -1 || nature.value == -1) return {};
  return Baptize::GetNatureName(nature.id, nature.value, grade, form);
}
std::optional<std::string> BaptizedLine(const Share::CardInfo& piece, int grade, int line, Baptize::Line form) {
  // Grades start at 1, so both 0 and a grade above the count would index outside the list.
  if (grade < 1 || grade > piece.baptizeList.Count()) return {};
  return LineOf(piece.baptizeList[grade - 1], grade, line, form);
}

// --- ten results

void Panel_BaptizeTenResult::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  m_rows = Child("Grid");
  m_locks.Find(*Child("Tick"), Bind(this, &Panel_BaptizeTenResult::Redraw));
  Clicks({{"Close", &Panel_BaptizeTenResult::OnClickClose},
          {"Save", &Panel_BaptizeTenResult::OnSave},
          {"TenAgain", &Panel_BaptizeTenResult::OnTenAgain}});
}

Ptr<Panel_BaptizeTenResult> Panel_BaptizeTenResult::Open(std::uint64_t uid, int grade, int results) {
  auto piece = PLAYER::GetCardByUID(uid);
  // Turned down before anything is touched, so a sheet that is already up stays as it was.
  if (!piece || grade < 1 || grade > piece->baptizeList.Count()) return nullptr;
  auto sheet = UI::SetVisiblePanel<Panel_BaptizeTenResult>(true);
  sheet->cardInfo = piece;
  sheet->curLevel = grade;
  sheet->m_hasResults = results > 0;
  sheet->m_locks.GetLocksFromPref(*piece, grade);
  for (Object* row : sheet->m_rows->Children()) {
    // With 0 results no index is below the limit, so all rows are hidden and lose their ticks.
    row->SetActive(row->Index() < results);
    if (!row->Active()) row->Get<Toggle>()->SetSilently(false);
  }
  sheet->Child("NoResults")->SetActive(results == 0);
  sheet->mSprites["Save"]->object->SetActive(results > 0);
  // Save has just been shown or hidden, so the row of buttons has to be laid out again.
  sheet->Child<Grid>("buttons")->Reposition();
  sheet->Redraw();
  if (auto screen = UI::GetPanelExist<Panel_EquipOperation>()) screen->mBaptize->ResetAllLevelEffect();
  return sheet;
}
void Panel_BaptizeTenResult::ShowResults(std::uint64_t uid, const List<PKS_ZC_BAPTIZE_NatureGrade>& results) {
  // There are labels for kResults rows and no more, so a longer list is cut.
  const int count = std::min(results.Count(), kResults);
  // The grade comes from the last result that is shown and holds for the whole sheet. The test of
  // count keeps an empty list from being read at index -1.
  auto sheet = count > 0 ? Open(uid, results[count - 1].grade, count) : nullptr;
  if (!sheet) return;
  // An open question about losing the old results wasn't meant for these.
  UI::HidePanel<Panel_SaveBaptizeResult>();
  if (sheet->m_leaving) sheet->m_leaving->SetVisible(false);
  // Results are paid for: when the back key or a journey closes the sheet, its page shows them again.
  PLAYER::isNeedToShowTenBaptize = true;
  // The page's CheckNeedToShowTempBaptize reads the uid and the list whenever the flag is up, so
  // the three belong together.
  PLAYER::tempBaptizeUid = uid;
  PLAYER::tempBaptizeNatureList = results;
  // Labels are named by row and line, both from 1: the third line of the first result is "13", the
  // first line of the tenth is "101".
  for (int row = 0; row < count; ++row)
    for (int line = 0; line < kBaptizedLines; ++line)
      sheet->mLabels[Format("{0}{1}", row + 1, line + 1)]->SetText(
          LineOf(results[row], sheet->curLevel, line, Baptize::Line::Column).value_or(TEXT::LABEL("BaptizeTenEmpty")));
}
void Panel_BaptizeTenResult::ShowChosen(std::uint64_t uid, int grade) {
  // Leaving with none hides the sheet right after the request, and the server's answer to it must
  // not bring the sheet back.
  if (UI::IsPanelVisible<Panel_BaptizeTenResult>()) Open(uid, grade, 0);
}

void Panel_BaptizeTenResult::Redraw() {
  if (!cardInfo) return;
  auto cost = Baptize::CostOf(curLevel, m_locks.Count());
  mLabels["Cost"]->SetText(ToText(cost.ten));
  EquipLook::ShowIcon(mSprites["Material"], ItemRow(cost.item));
  EquipLook::ShowFramed(mSprites["Equip"], mSprites["EquipKuang"], *cardInfo);
  // These labels count from 0, "Property0" to "Property2", unlike those of the results.
  for (int line = 0; line < kBaptizedLines; ++line)
    mLabels["Property" + ToText(line)]->SetText(
        BaptizedLine(*cardInfo, curLevel, line, Baptize::Line::Short).value_or(TEXT::LABEL("BaptizeTenEmpty")));
}

void Panel_BaptizeTenResult::OnSave() {
  // The first ticked row that is shown decides, and its index is the number of the result that is
  // sent. Without a tick nothing is sent.
  for (Object* row : m_rows->Children()) {
    if (!row->Active() || !row->Get<Toggle>()->Value()) continue;
    Choose(row->Index());
    return HandLocksBack();
  }
  UI::FloatingMessage("BaptizeNeedToSelectOne");
}
void Panel_BaptizeTenResult::Choose(int result) {
  NET::GAME_REQ::Request_ChooseBaptize(curLevel, cardInfo->uid, result);
  // Lowered on sending, without waiting for the answer, so the page doesn't offer the batch again.
  PLAYER::isNeedToShowTenBaptize = false;
}
void Panel_BaptizeTenResult::OnTenAgain() {
  // Asked before the question about unsaved results, so that nobody agrees to lose them for a roll
  // that can't be made.
  if (!m_locks.CanRoll(curLevel, true, "Panel_BaptizeTenResult")) return;
  if (m_hasResults && PLAYER::isNeedToShowBaptizeSecondConfirm) UI::SetVisiblePanel<Panel_SaveBaptizeResult>(true);
  else SendTenRequest();
}
void Panel_BaptizeTenResult::SendTenRequest() {
  // The confirming box calls this as well, and the sheet may have given up its piece by then.
  if (!cardInfo) return;
  m_locks.Roll(*cardInfo, curLevel, true);
  HandLocksBack();
}

void Panel_BaptizeTenResult::OnClickClose() {
  if (!m_hasResults) return SetVisible(false);
  m_leaving = UI::MessageBox_YesNo("BaptizeCloseText", Bind(this, [this](bool isYes) {
                                     // The answer can come after the sheet has closed, when there
                                     // is no piece left to choose for.
                                     if (!isYes || !cardInfo) return;
                                     // Has to come before hiding: OnClose clears cardInfo, and
                                     // Choose reads its uid.
                                     Choose(-1);
                                     SetVisible(false);
                                   }));
}
void Panel_BaptizeTenResult::OnClose() {
  if (!cardInfo) return;
  // Reads cardInfo, so it must run before the piece is let go. The flag for kept results is left
  // alone here, so a batch without a choice can be shown again.
  HandLocksBack();
  cardInfo = nullptr;
  UI::HidePanel<Panel_SaveBaptizeResult>();
  for (Object* row : m_rows->Children()) row->Get<Toggle>()->SetSilently(false);
}
// When the shop leads back, the results are still there, and can only be kept for the piece that they are for.
Callback<void()> Panel_BaptizeTenResult::PageNow() {
  // The piece is captured now, because OnClose clears the member in the meantime.
  return Bind(this, [this, piece = cardInfo] { cardInfo = piece; });
}
void Panel_BaptizeTenResult::HandLocksBack() {
  if (!PLAYER::CurrentActorInfo()) return;
  m_locks.SaveLocksToPref(*cardInfo, curLevel);
  if (!UI::IsPanelVisible<Panel_EquipOperation>()) return;
  auto screen = UI::GetPanel<Panel_EquipOperation>();
  // The page gets the flags before it is focused. If it then saves its toggles, as its Init does,
  // it writes these and not the ones it had before.
  screen->mBaptize->SetupLocks(m_locks.Flags());
  screen->FocusOn(*cardInfo);
}

// --- its two boxes

void Panel_SaveBaptizeResult::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"OK", &Panel_SaveBaptizeResult::OnClickOK}, {"Cancel", &Panel_SaveBaptizeResult::OnButtonClose}});
}
void Panel_SaveBaptizeResult::OnOpen() { Child<Toggle>("TickBg")->SetSilently(false); }
void Panel_SaveBaptizeResult::OnClickOK() {
  // The tick only ever switches the question off; OnTenAgain then sends at once.
  if (Child<Toggle>("TickBg")->Value()) PLAYER::isNeedToShowBaptizeSecondConfirm = false;
  if (auto sheet = UI::GetPanelExist<Panel_BaptizeTenResult>()) sheet->SendTenRequest();
  SetVisible(false);
}

void Panel_ChangeBaptizeMaterial::OnAwake() {
  UI::AddPanel(this);
  for (auto* button : {"DealOnce", "DealTen", "Close"}) Clicks({{button, &Panel_ChangeBaptizeMaterial::OnButtonClose}});
}
