#pragma once
#include "base/list.h"
#include "features/quests/guide_hook.h"
#include "player/currencies.h"
#include "ui/elements.h"
#include "ui/panel.h"

class DungeonInfo;
struct PKS_ZC_PetResourcesList;
struct PKS_ZC_EXCHANGERESULTLIST;
template <class T>
struct Ask;
namespace engine {
class Label;
class Sprite;
class Tween;
}  // namespace engine
namespace Share {
class CardInfo;
}

// A material, and the dungeons where it is found.
struct DropInfo {
  std::string AtlasName, IconName, CNName;
  List<Shared<DungeonInfo>> DropPosition;
  DropInfo() = default;  // none
  explicit DropInfo(const Share::CardInfo& card);
};

// Beside another screen: how to get what it lacks. Panel_GetMaterialNew does the same for most things.
//   auto ways = UI::GetPanel<Panel_GetMaterial>();
//   ways->Init(DropInfo(*card), {}, Panel_GetMaterial::Material);
//   ways->SetVisible(true);
class Panel_GetMaterial final : public IPanel {
 public:
  enum Section { Material = 1, Resources, MonsterCard, SkillBook };

  void Init(const DropInfo& material, CurrenciesType coin, int section);
  void SetMaskEnable(bool enable);                                 // darkens what lies behind
  Ptr<Tween> LayoutFadePos(float seconds, const Vector3& target);  // slides there
  Signal<> closed;                                                 // by the back button; forgotten then

  void OnAwake() override;
  void OnOpen() override;
  void OnMask() { SetVisible(false); }
  void OnBackBtnClick();
  void OnFuBenBtnClick(Ptr<Object> button);
  void OnWay1();  // of resources
  void OnWay2();
  void OnWay3();
  void OnMonsterCardWay1();
  void OnMonsterCardWay2();
  static GuideCallBackWrapper GuideDoneList;

  // --- nothing in the game calls these
  void SetCloseCallBack(Callback<void()> callback) { mCloseCallBack = std::move(callback); }
  Routine DelayDisappear(float seconds);

 private:
  void FillMaterial();
  void ShowWays();
  void OnGetPetAssets(const PKS_ZC_PetResourcesList& m);
  void MessageBoxCallback(bool isYes);

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  DropInfo myMat;
  Ref<Object> m_sections[4];
  Callback<void()> mCloseCallBack;
  CurrenciesType myCoinType{};
  Shared<Ask<PKS_ZC_EXCHANGERESULTLIST>> ask1;  // the offer in the open box
};
