#pragma once
#include "features/quests/guide_hook.h"
#include "player/card_info.h"
#include "ui/view.h"

// A line of the list of a piece's sockets.
struct SocketLine {
  enum class Kind { Socket, Tip, ForSale } kind = Kind::Socket;
  Shared<Share::CardInfo> jewel;  // null: it is empty
  int index = -1;                 // among the ordinary sockets, or among those for VIPs
  bool isVIPHole = false;
  std::string tip;  // how the player gets more sockets
};
// The ordinary ones, those bought as a VIP, and how to get more.
List<SocketLine> SocketsOf(const Share::CardInfo& piece, int vipLevel);

// The strengthening screen's page of jewels: the sockets of a piece, and what the bag has for them.
class InlayPage final : public View {
 public:
  void UpdateJewelList(const Shared<Share::CardInfo>& piece);
  void DoSV2Pos();            // to the socket that is being filled, once all news of this frame are in
  int JewelScrollIndex = -1;  // the line of the socket that is being filled

 private:
  void Created() override;
  Routine ScrollToNewJewel();
  void OnClickInfo();
};

class ListItem_EquipJewel final : public View {
 public:
  void Init(Shared<Share::CardInfo> piece, const SocketLine& line, bool justFilled);

 private:
  void Clicked() override;
  void SetTipText(std::string_view text);
  void SetBuyHoleTipText();
  void OfferSocket();

  Shared<Share::CardInfo> mEquip;
  SocketLine m_line;
};

// A jewel of the bag; a tap puts it into the first empty socket.
class ListItem_JewelDetail final : public View {
 public:
  void Init(Shared<Share::CardInfo> piece, Shared<Share::CardInfo> jewel);
  static inline GuideCallBackWrapper GuideDoneList;

 private:
  void Clicked() override;
  Shared<Share::CardInfo> mEquip, mJewel;
};
