#pragma once
#include "actors/npc/panel_interaction_npc_base.h"
#include "features/dungeons/dungeon_info.h"
#include "ui/elements.h"

class Quest;
namespace engine {
class Label;
class Picture;
class Sprite;
}  // namespace engine

// A talk with somebody in the zone: lines that are typed out one after the other, and what the talk can lead to: the
// reward of a quest, a shop, a fight.
class Panel_Interaction_Info final : public Panel_Interaction_NPC_Base {
 public:
  void Bind(Ptr<Actor> npc, int id, bool mapMode);  // begins with that line; call this before showing it
  bool BeganWith(Ptr<Actor> npc, int id) const { return mNPC == npc && m_firstLine == id; }
  void SetDungeonMapInfo(int page, int type);        // where the map of dungeons opens afterwards, in map mode
  Shared<Quest> curBrunchQuest;                      // one that is to be handed in here, or null
  bool CanHandIn(const Shared<Quest>& quest) const;  // here, and now

  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void OnUpdate() override;
  void OnButtonClose() override;  // the player doesn't want to talk now

  int MaxCharactersPerPage = -1;  // the template knows what fits

 private:
  // --- the look of a line
  void ShowSpeaker();
  void ShowButtons();
  void ShowCaption(int id);

  // --- reading
  void CheckShowNext(bool first);
  void ChangeNext(int target, bool first);
  void DisplayWords();
  void ShowNext();
  Ref<Label> Info() const { return mLabels[mLeftMode ? "InfoLeft" : "InfoRight"]; }
  int Length() const;
  void HidePanels();

  // --- handing in
  bool IsTrigger(const Shared<Quest>& quest) const;  // it is handed in here
  bool IsChallenge() const;                          // the main quest asks to fight for this one
  Shared<Quest> TreasureQuest() const;
  void ShowRewards();
  Ptr<Object> RewardGrid() const;
  void OnGetRewardClick();
  void CheckQuestDone();
  void HandInOrAsk(const Row& rewards, void (Panel_Interaction_Info::*handIn)());
  void mQuestComplete();
  void bQuestComplete();
  void tQuestComplete();
  void OpenDungeonMap();

  // --- buttons
  void OnClickTrans();
  void OnClickFight();

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Ref<Object> mLeft, mRight;
  Ref<Picture> LeftTexture, RightTexture;

  std::string mDisplayMsg;  // typed of the present page
  int mDisplayedCnt = 0;    // characters that have been typed in all …
  int mCurPageCnt = 0;      // … and of this page
  int mCurLineIndex = 1;
  float DisplaySpeed = 0.5f;  // seconds for a character
  double mOldTime = 0;
  bool mShowedFullText = false;  // by the player's touch
  bool showTextImmed = false;    // no typing: there is a reward to take

  int m_firstLine = 0;
  Row mNPCData;
  bool mMapMode = false;
  int mMapPage = 0, mMapType = DEF_DUNGEON::Normal;
};
