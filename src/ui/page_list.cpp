/*
 * Keeps a count and a page number and tells the owner through shown which rows to fill. Every
 * change goes through Show(), which clamps the page, updates label and buttons, and then calls
 * shown. The owner must therefore bind shown before the first SetCount().
 */
#include "ui/page_list.h"

#include "base/format.h"
#include "engine/controls/button.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"

COMPONENT(PageList, perPage)

void PageList::Created() {
  m_label = object->Find("page")->Get<Label>();
  m_prev = object->Find("prev");
  m_next = object->Find("next");
  Listen(m_prev).click = Bind(this, [this] { Show(m_page - 1); });
  Listen(m_next).click = Bind(this, [this] { Show(m_page + 1); });
}
// Rounds up: 21 entries at 10 a page give 30 / 10 = 3 pages. An empty list still has one page, and
// the inner max keeps a perPage of 0 from dividing by zero.
int PageList::Pages() const { return std::max(1, (m_count + perPage - 1) / std::max(1, perPage)); }
void PageList::SetCount(int count) {
  m_count = count;
  // Also refills the rows when the page stays the same, and falls back to the last page if the
  // list has shrunk.
  Show(m_page);
}
void PageList::Show(int page) {
  m_page = std::clamp(page, 0, Pages() - 1);
  m_label->SetText(Format("{0}/{1}", m_page + 1, Pages()));
  m_prev->SetActive(m_page > 0);
  m_next->SetActive(m_page < Pages() - 1);
  int first = m_page * perPage;
  // The last page may be short: with 21 entries page 2 gives (20, 1). An empty list gives (0, 0),
  // so the owner can clear its rows.
  shown(first, std::min(perPage, m_count - first));
}
