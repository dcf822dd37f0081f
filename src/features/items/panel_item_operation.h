#pragma once
#include "player/bag.h"
#include "ui/elements.h"
#include "ui/panel.h"

class ListItem_ItemDetail;
class ListItem_ItemNew;
struct PKS_ZC_CARD_REMOVE;
struct PKS_ZC_ITEM_COMBIN;
struct PKS_ZC_ITEM_FORGE;
struct PKS_ZC_ITEM_RANDOM_COMBIN;
struct PKS_ZC_ITEM_UNRAVEL;
namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
class Toggle;
}  // namespace engine

// The workshop: combines, takes apart, sells or forges items. They stand in a list on the left; on the right is the
// page of what is to be done with the chosen one. Each page has a file of its own: combine_page.cpp, random_page.cpp,
// decompose_page.cpp, sell_page.cpp, forge_page.cpp.
//   auto workshop = UI::GetPanel<Panel_ItemOperation>();
//   workshop->Init(Panel_ItemOperation::OptType::Combine, PLAYER::ComposableList(card->IsJewel()), card);
//   workshop->SetVisible(true);
class Panel_ItemOperation final : public IPanel {
 public:
  enum class OptType { Combine, Decompose, Sell, Forge };
  using CardInfo = Share::CardInfo;
  using CardList = PLAYER::CardList;
  using ForgeGroups = OrderedMap<int, CardList>;

  // Before it is shown. Later the list is filled anew with the kinds that are in this one: jewels, others or both. To
  // forge, it takes groups in place of a list: what comes out, and its materials.
  void Init(OptType type, const CardList& cards, Shared<CardInfo> target = nullptr, const ForgeGroups& groups = {});
  void ChangeCur(Shared<CardInfo> card);  // its row was chosen
  void DeleteSellItem(const CardInfo& card);
  void OnCheckbox();  // picks what hardly anybody wants to keep

  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;

  void OnCloseClick() { OnButtonClose(); }
  void ShowDetailInfo(Ptr<Object> icon);
  // --- combining
  void OnCombineClick() { CombineNow(false); }
  void OnCombineAllClick() { CombineNow(true); }
  void OnFirstClick() { ChooseOption(0); }
  void OnSecondClick() { ChooseOption(1); }
  void OnThirdClick() { ChooseOption(2); }
  void OnRandomCombineClick() { RandomCombineNow(false); }
  void OnRandomCombineAllClick() { RandomCombineNow(true); }
  void OnTipsClick();
  // --- taking apart
  void OnDecomposeClick() { DecomposeNow(false); }
  void OnDecomposeAllClick() { DecomposeNow(true); }
  // --- selling
  void OnSellItemClick(Ptr<Object> cell);
  void OnCheckboxValueChanged();
  void OnSellAllClick();
  // --- forging
  void OnForgeClick();
  void OnInfoClick();

 private:
  // --- the list
  void InitItems(const CardList& cards);
  void ClearGrid();
  int RowOf(const CardInfo& card) const;  // −1: none
  void TurnOn(int row);
  void RefillList(const CardList& cards);
  void Refill();  // after a piece of work
  void ResetList();
  Routine DoSVPos();
  Ptr<ListItem_ItemDetail> GetDetailItem(std::uint64_t uid) const;

  // --- what the pages share
  // Place 1 or 2 of the page whose widgets begin so: "RandomItemName2", "RandomIcon2".
  void ShowItem(const std::string& page, int place, Ptr<const CardInfo> card, int count, bool jewelColours);
  void ClearPage(const std::string& page);
  void ClearEffect();
  void ShowPage();
  void UpdateCoin();
  bool CanPay(std::int64_t gold);  // false: the player has been offered some
  bool HasEnough(int needed);
  bool HasRoomFor(const CardInfo& made, int used) const;  // once so many of the current item are gone
  bool IsHeld() const;                                    // the current item still is in the bag
  int Gold() const;

  void FillCombine();
  void CombineNow(bool all);
  void OnCombine(const PKS_ZC_ITEM_COMBIN& m);

  int Option() const;  // of three, by how many items it takes; −1: none of them
  void FillRandom();
  void ChooseOption(int option);
  void RandomCombineNow(bool all);
  void OnRandomCombine(const PKS_ZC_ITEM_RANDOM_COMBIN& m);
  Shared<CardInfo> ResultAt(std::string_view iconName) const;
  void ShowTotal(const PKS_ZC_ITEM_RANDOM_COMBIN& m);
  void ShowResult(const PKS_ZC_ITEM_RANDOM_COMBIN& m);

  void FillDecompose();
  void DecomposeNow(bool all);
  void CheckDecomposeMsg(bool isYes);
  void OnDecompose(const PKS_ZC_ITEM_UNRAVEL& m);
  bool CheckContainHighEquip(bool isSell, const CardList& cards);  // asks first, when one is precious

  void AddSellItem(Shared<CardInfo> card);
  void DeselectItem(Ptr<ListItem_ItemNew> cell);
  std::vector<Ref<ListItem_ItemNew>> SellCells() const;
  void ClearSellGrid();
  void UpdateSellPrice();
  void CheckSellMsg(bool isYes);
  void SellNow();
  void OnSellAll(const PKS_ZC_CARD_REMOVE& m);

  void FillForge(const CardInfo& material);
  void ClearForgeProp();
  void OnForge(const PKS_ZC_ITEM_FORGE& m);
  Routine DoSuccess();

  OptType type = OptType::Combine;
  bool isRandom = false;                            // a jewel is chosen: they combine at random
  bool m_withJewels = false, m_withOthers = false;  // in the list
  bool isAllCombine = false;                        // the whole stack was requested …
  struct Outcomes {
    int made = 0, special = 0, lost = 0;  // items; special is 0 where there is none
  } m_outcomes;                           // … and this may come of it
  int curType = 2;                        // how many jewels one combining takes
  Shared<CardInfo> curCard;
  int curIdx = 0;  // the row to choose and to scroll to
  bool isHavTarget = false;
  int combineLastSelected = -1, decombineLastSelected = -1;
  std::string contentStr;  // how many it takes
  ForgeGroups forgeDic;    // by the first material
  CardList sell_list;

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  std::vector<Ref<ListItem_ItemDetail>> mItemList;
  Ref<Object> sellRoot, combineRoot, combineRandomRoot, forgeRoot, Item2, Item3;
  Ref<Grid> grid, sellGrid;
  Ref<ScrollView> m_listView, m_sellView;
  Ref<Toggle> checkbox;
  Vector3 originSVPos, originSellSVPos;
  int originSVBgHeight = 0;
};
