#pragma once
#include "features/quests/stronger_manager.h"
#include "ui/panel.h"

namespace engine {
class Grid;
}

// A page of the advice.
class ListItem_StrongerItem final : public View {
 public:
  void Init(const StrongerInfo& info, Callback<void()> select);
  void SetSelect(bool enable);
  void SetRedEvent(bool enable);

 protected:
  void Created() override;

 private:
  void OnItemClick() { m_select(); }
  Callback<void()> m_select;
};

// How one thing stands: it needs work, it will do, or it could not be better.
class ListItem_StrongerCondition final : public View {
 public:
  void Init(Shared<StrongerItemInfo> info);

 protected:
  void Created() override;

 private:
  void OnItemClick();
  Shared<StrongerItemInfo> m_info;
};

// A way to experience or gold.
class ListItem_StrongerGoTo final : public View {
 public:
  void Init(const StrongerGoTo& route);

 protected:
  void Created() override;

 private:
  void OnGo();
  std::string m_name;
};

// Advice on how to become stronger, a page for each thing.
class Panel_Stronger final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override { OnInvalidate(); }
  void OnInvalidate() override;
  void SetIndex(int index);  // of a page
  void ShowRedDots();        // of the pages that need work

 private:
  void ChangeCur(const std::string& key);
  Ref<Grid> m_tabs, m_conditions, m_routes;
  std::string m_current;
};
