#pragma once
#include "ui/elements.h"
#include "ui/panel.h"

class DungeonInfo;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

// What awaits the player in one dungeon, and the ways into it: to play it, or to sweep it, which gives the rewards of
// finished runs at once.
class Panel_DungeonEntry final : public IPanel {
 public:
  static Ptr<Panel_DungeonEntry> Open(int dungeonID);
  void OpenForPet() { SetDepth(std::max(Depth(), 40)); }  // above the pop-ups that tell where things drop
  int ID = 0;                                             // of the dungeon to show

  void OnAwake() override;
  void OnOpen() override;
  void OnInvalidate() override;
  void AfterClose() override;
  void OnCloseClick();
  void OnWipeOne();
  void OnWipeMany();
  void OnEntryClick();
  void OnRestClick();
  void OnInstructionClick();
  void OnTicketsClick();

  // --- nothing in the game calls these
  Routine CheckRaidsGuide();  // until the first sweep: rings the buttons for which the tickets suffice
  Shared<DungeonInfo> Info() const { return mInfo; }

 private:
  void ShowMonsters();
  void ShowRewards();
  void ShowEntries();
  void Wipe(int times);
  void CheckRaidsGuideDone();
  void OfferTickets();
  bool HasRoomOrAsks(std::string_view goOnKey, Callback<void()> goOn);  // false: the player has to answer first
  void Enter();
  int WipeManyTimes() const;
  int BuysLeft(std::string_view vipColumn, int bought) const;

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Shared<DungeonInfo> mInfo;
  int mTicketCnt = 0;
  std::vector<Ref<Object>> mRadisEff;  // the guide's rings
};
