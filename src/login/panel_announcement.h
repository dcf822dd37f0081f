/*
 * Declares the announcement panel and its rows. The panel hands itself to each row in Init, and
 * the chosen row calls back with its text through ChangeContent.
 */
#pragma once
#include "base/list.h"
#include "config/data_list.h"
#include "notify/notice_manager.h"
#include "ui/elements.h"
#include "ui/panel.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
}  // namespace engine

// The game's announcements: titles on the left, the chosen one's text on the right.
class Panel_Announcement final : public IPanel {
 public:
  void Init(const List<AnnounceInfo>& list);
  void ChangeContent(std::string_view text);
  void ResetRightScroll();
  void OnAwake() override;
  void OnOpen() override;
  void OnCloseClick() { SetVisible(false); }

 private:
  void ShowFirst();
  Ref<Grid> grid;
  Ref<ScrollView> mScroll;
  Ref<Label> mContent;
};

class ListItem_Announcement final : public View {
 public:
  void Init(const Row& row, Ptr<Panel_Announcement> panel, const AnnounceInfo& info);
  void OnTogValueChanged();
  const std::string& Content() const { return mInfo.content; }
  void Choose();  // without telling anybody

 protected:
  void Created() override;

 private:
  // The row's own copy, so the list given to Init need not outlive it.
  AnnounceInfo mInfo;
  // Null until Init; a toggle that reports before then is ignored.
  Ref<Panel_Announcement> myPanel;
  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
};
