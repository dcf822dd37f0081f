/*
 * Declares the tab of a ranking and its child tabs, which pass a tap to the callback given in Init
 * and light up only when Select tells them to.
 */
#pragma once
#include "features/ranks/rank_manager.h"
#include "ui/view.h"

// A ranking on the left of the board; its child tabs unfold below it.
class ListItem_RankTop final : public View {
 public:
  using Chosen = Callback<void(const std::string& top, const std::string& child, const std::string& grid)>;
  void Init(const RankTop& top, Chosen clickEvent);
  void Select(const std::string& childName);
  void Deselect();
  // A copy, by whose name the board finds the tab in SetMode and SetSelect.
  RankTop Info;

 private:
  void OnBackgroundClick();
  void OnChildClick(const std::string& child, const std::string& grid);
  Chosen m_clickEvent;
};

// A child tab knows nothing of its parent, which is why its callback lacks the top's name.
class ListItem_RankChild final : public View {
 public:
  using Chosen = Callback<void(const std::string& child, const std::string& grid)>;
  void Init(const RankNode& node, Chosen clickEvent);
  void Select() { Child("Sprite_Bg/chosen")->SetActive(true); }
  void Deselect() { Child("Sprite_Bg/chosen")->SetActive(false); }
  RankNode Info;

 private:
  void OnBackgroundClick() { m_clickEvent(Info.Name, Info.GridName); }
  Chosen m_clickEvent;
};
