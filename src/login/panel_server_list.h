#pragma once
#include "login/server_manager.h"
#include "ui/elements.h"
#include "ui/panel.h"

namespace engine {
class Label;
class ScrollView;
class Sprite;
}  // namespace engine

// Where the player chooses a game server: tabs on the left, the servers of one of them on the right.
class Panel_ServerList final : public IPanel {
 public:
  void InitUI();  // before it is shown
  void InitGroup();
  void GroupChanged(const std::string& name);
  void InitItems(const ServerGroup& group);
  void UpdateGroup(const ServerGroup& target, int recommendedID);
  void SetRecommand(std::string_view text, bool enable);

  static Ref<ServerGroup> GetFirGroup();        // the first that holds servers, or null
  static Ref<ServerGroup> GetRecommandGroup();  // or null
  static void SortGruopById(base::OrderedMap<std::string, Shared<ServerGroup>>& groups);  // the newest first

  void OnAwake() override;
  void OnCloseClick() { SetVisible(false); }

  // --- nothing in the game calls this
  void SetRecent(std::string_view text);

 private:
  Ref<ScrollView> mServerItem;
  Ref<Object> mGroupGrid, mItemTable;
  UI::Elements<Label> mLabels;
};

// A tab.
class ListItem_ServerGroup final : public View {
 public:
  Ref<ServerGroup> Info;
  Callback<void(const std::string& name)> OnGroupChange;
  void Init(Ref<ServerGroup> group);
  void Select(bool isSelected);

 protected:
  void Created() override;

 private:
  void OnGroupClick();
  Ref<Label> mName;
  Ref<Sprite> mSelect;
};

// A server.
class ListItem_ServerItem final : public View {
 public:
  void Init(Shared<ServerItem> item);

 protected:
  void Created() override;

 private:
  void OnItemClick();
  Shared<ServerItem> Info;
  Ref<Label> mName;
  Ref<Sprite> mStatus, mRecommand;
};
