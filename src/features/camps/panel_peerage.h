#pragma once
#include "config/data_list.h"
#include "ui/panel.h"

// All titles of the camps, and the prestige that each takes.
class Panel_Peerage final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
};

// The three titles of one grade.
class ListItem_Peerage final : public View {
 public:
  void Init(const DataList& titles, int grade);  // from 0

  // --- nothing in the game calls this
  static const char* GetPeerageName(int grade);  // from 1
};
