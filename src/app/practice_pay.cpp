/*
 * Answers a purchase by requesting an order over HTTP and reporting the outcome to the listener as
 * a "code=…&msg=" text. Buy() builds the address and starts Order() on the game manager; Order()
 * keeps the reply for OrderId() and then calls the listener. UsePracticePay() has to run before
 * SDKUtil::InitSDK(), which puts its listener on the payment of the channel installed at that
 * moment.
 */
#include "app/practice_pay.h"

#include "app/game_manager.h"
#include "base/format.h"
#include "config/data_list_manager.h"
#include "engine/core/component.h"
#include "engine/platform/http.h"
#include "engine/platform/sdk.h"

namespace {

class PracticePay final : public ChannelSdk::Pay {
 public:
  // One payment at a time: a player who gets no answer to the first would pay again.
  void Buy(const ChannelSdk::Texts& product, const std::string&) override {
    if (std::exchange(m_isPaying, true)) return listener("code=7&msg=");
    auto value = [&](std::string_view key) {
      auto found = std::ranges::find_if(product, [&](auto& text) { return text.first == key; });
      return found == product.end() ? "" : Http::Encode(found->second);
    };
    const std::string till = DataListManager::inst.GetData("UrlConfig", 1).GetString("PracticePay");
    GameManager::Host().Start(Order(Format("{0}/{1}/{2}", till, value("Role_Id"), value("Product_Id"))));
  }
  std::string OrderId(const std::string&) override { return m_order; }

 private:
  // The address is taken by value, since the routine outlives the call to Buy() that made the
  // text.
  Routine Order(std::string address) {
    auto request = Http::PostText(address, "");
    co_await request;
    m_isPaying = false;
    // Set before the listener runs: on code 0 IAPExternalCall() reads it back at once through
    // GetOrderId(). An empty reply counts as a failure, just like an error.
    m_order = request->Error().empty() ? request->Text() : "";
    listener(m_order.empty() ? "code=1&msg=" : "code=0&msg=");
  }

  bool m_isPaying = false;
  std::string m_order;
};

class PracticeChannel final : public ChannelSdk {
 public:
  Pay* GetPay() override { return &m_pay; }

 private:
  PracticePay m_pay;
};

}  // namespace

void UsePracticePay() {
  static PracticeChannel channel;
  ChannelSdk::Use(&channel);
}
