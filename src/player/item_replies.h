#pragma once
#include <memory>
#include <tuple>

#include "base/callback.h"

struct PKS_ZC_ITEM_USE;
struct PKS_ZC_CARD_EQUIP;
struct PKS_ZC_CARD_UNEQUIP;
struct PKS_ZC_CARD_REMOVE;
struct PKS_ZC_ITEM_COMBIN;
struct PKS_ZC_ITEM_RANDOM_COMBIN;
struct PKS_ZC_ITEM_CONVERSION;
struct PKS_ZC_ITEM_UNRAVEL;
struct PKS_ZC_ITEM_FORGE;
struct PKS_ZC_EQUIP_MOSAIC;
struct PKS_ZC_EQUIP_EXCISE;
struct PKS_ZC_EQUIP_PUNCH;
namespace Share {
class CardInfo;
}

// The server's replies to item requests don't say which item they are about. So every request makes its item the
// current one, and while the reply is handled, that item is current again.
namespace PLAYER {
extern base::Shared<Share::CardInfo> curCard;
}

template <class Message>
using ReplyTo = base::Callback<void(const Message&)>;

// Callbacks for the replies to an item's requests: one for each kind, kept until the next such request.
class ItemReplies {
 public:
  template <class Message>
  void Expect(ReplyTo<Message> reply) {
    if (!m_waiting) m_waiting = std::make_unique<Waiting>();
    std::get<ReplyTo<Message>>(*m_waiting) = std::move(reply);
  }
  template <class Message>
  void Deliver(const Message& m) const {
    if (!m_waiting) return;
    auto reply = std::get<ReplyTo<Message>>(*m_waiting);  // the callback may make another request
    reply(m);
  }

 private:
  using Waiting =
      std::tuple<ReplyTo<PKS_ZC_ITEM_USE>, ReplyTo<PKS_ZC_CARD_EQUIP>, ReplyTo<PKS_ZC_CARD_UNEQUIP>,
                 ReplyTo<PKS_ZC_CARD_REMOVE>, ReplyTo<PKS_ZC_ITEM_COMBIN>, ReplyTo<PKS_ZC_ITEM_RANDOM_COMBIN>,
                 ReplyTo<PKS_ZC_ITEM_CONVERSION>, ReplyTo<PKS_ZC_ITEM_UNRAVEL>, ReplyTo<PKS_ZC_ITEM_FORGE>,
                 ReplyTo<PKS_ZC_EQUIP_MOSAIC>, ReplyTo<PKS_ZC_EQUIP_EXCISE>, ReplyTo<PKS_ZC_EQUIP_PUNCH>>;
  std::unique_ptr<Waiting> m_waiting;
};
