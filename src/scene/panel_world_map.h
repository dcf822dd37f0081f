#pragma once
#include <string>
#include <vector>

#include "base/ordered_map.h"
#include "config/data_list.h"
#include "features/quests/guide_hook.h"
#include "ui/panel.h"

class PolygonButton;
namespace engine {
class Grid;
class Label;
class Picture;
class Sprite;
}  // namespace engine

// A zone that can be travelled to on the world map.
struct WorldMapInfo {
  Row m_data;  // in "Zone"
  int ID() const { return m_data.GetInt("id"); }
  int AreaID() const { return m_data.GetInt("AreaID"); }
  std::string_view Name() const { return m_data.Get("mapName"); }
  void Wrap() const;  // travels there

  // --- nothing in the game calls this
  std::string_view AreaName() const { return m_data.Get("AreaName"); }
};

// The world as ten areas. Touching one opens a menu of its zones.
class Panel_WorldMap : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void OnUpdate() override;
  void InitTexture();
  void AddMapInfo(const WorldMapInfo& info);
  void InitSubMenu();
  void OnMapBtnClick(Ptr<Object> go);
  void MsgBoxEnterCallback(bool isYes);
  void UpdateCampPVP();
  int GetCurMapIdx() const;  // the area where the player is, or -1
  void OnClick_CloseMenu();
  void OnClick_Close();
  Routine WrapToMap(int zoneID);

  static GuideCallBackWrapper GuideDoneList;

 private:
  void ShowArea(int area);
  void TouchArea(std::size_t index);
  void Travel(int zoneID);

  std::vector<Ref<Picture>> checkMarkAry;  // what marks a chosen area; that of area k comes k-th
  std::vector<Ref<PolygonButton>> buttonAry;
  Ref<Object> subMenu, Wu, Wu_Level, LabBg;
  Ref<Sprite> MenuBg;
  Ref<Object> MenuClose;
  Ref<Picture> icon;
  Ref<Label> mCampBattleStart;
  Ref<IPanel> PVP2ConfirmPanel;
  OrderedMap<int, std::vector<WorldMapInfo>> mapDic;
  std::vector<WorldMapInfo> mapList;  // of the open menu
};
