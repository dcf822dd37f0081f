#pragma once
#include "base/callback.h"
#include "engine/core/component.h"

namespace engine {
class Label;
}

// Turns the pages of a long list: buttons "prev" and "next" and the label "page" on its object.
//   m_pages->shown = Bind(this, &Panel_Rank::FillRows);   // void FillRows(int first, int count)
//   m_pages->SetCount(total);
class PageList final : public Component {
 public:
  int perPage = 10;
  Callback<void(int first, int count)> shown;

  void SetCount(int count);  // stays on its page while that exists
  void Show(int page);       // from 0; clamped
  int Page() const { return m_page; }
  int Pages() const;  // at least 1

 protected:
  void Created() override;

 private:
  Ref<Label> m_label;
  Ref<Object> m_prev, m_next;
  int m_count = 0, m_page = 0;
};
