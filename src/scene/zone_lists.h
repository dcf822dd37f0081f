#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/math.h"
#include "ui/panel.h"

namespace engine {
class Label;
}

// Back to the first town.
class Panel_TownPortal : public IPanel {
 public:
  void OnAwake() override;
  void OnButton_OK();
};

// All zones, to go to any of them at once.
class Panel_ZoneMove : public IPanel {
 public:
  void OnAwake() override;
  void OnStart() override;
  void OnCloseClick();
};
class Panel_ZoneList : public IPanel {
 public:
  void OnAwake() override;
  void OnInvalidate() override;
  void OnZoneMoveBtnClick(Ptr<Object> go);
};
class ListItem_ZoneMoveBtn : public Component {
 public:
  void Init(int id, std::string_view name, int number, Vector2 beginPos);
  int Zone_ID() const { return m_ZoneID; }

  // --- nothing in the game calls this
  Vector2 BeginPos() const { return m_BeginPos; }

 protected:
  void Created() override;

 private:
  Ref<Label> m_idLabel, m_countLabel, m_nameLabel;
  int m_ZoneID = 0;
  Vector2 m_BeginPos;
};

// The same as a grid of numbers.
class ZoneMapGrid : public Component {
 public:
  Ref<Object> item;  // one of them
  void OnMenuBtnClick(Ptr<Object> go);

 protected:
  void Started() override;
};

// Where a way leads and what it costs.
class WayPointBtn : public Component {
 public:
  std::string mapName;
  int gold = 0;
};
