#pragma once
#include <atomic>
#include <cstdint>
#include <deque>
#include <mutex>
#include <string>
#include <unordered_map>

#include "base/callback.h"
#include "net/response_table.h"
#include "net/tcp.h"

namespace NET {
using Callback_Request = base::Callback<void(std::string_view)>;  // takes the body of a received message
}

// The client's link to its servers, one at a time: first the barrack, then a zone server. It connects and reconnects,
// sends requests and hands received messages to their handlers. Everything that others call runs on the main thread.
class Protocol final : public base::Tracked, TcpOwner {
 public:
  enum HOST_TYPE { BARRACK, ZONE };

  //                without a connection                            with a connection
  enum PHASE {
    CONNECTING,  // connects; gives up after kPatience              becomes CONNECTED
    CONNECTED,   // from a zone: becomes RETURNING; else gives up   sends the waiting requests
    RETURNING,   // connects; gives up after kPatience              asks the server to take the player back; after a few
                 //                                                 failures drops the connection
    GIVEN_UP,    // a box leads to the login scene                  the same
  };
  // In the login scene it keeps trying to connect, whatever the phase.

  Protocol();
  ~Protocol();

  void Process(float deltaTime);  // once a frame

  // Drops the connection; the next frames make the new one. The callback runs once, after the first attempt, successful
  // or not.
  void ConnectToBarrack(base::Callback<void()> connected);
  void ConnectToZoneServer(base::Callback<void()> connected);
  void Disconnect();

  bool IsConnected() const { return m_tcp && m_tcp->IsConnected() && !m_isTrying; }
  bool IsSending() const { return m_tcp && m_tcp->IsSending(); }  // something is still on its way out
  bool IsClosed();

  // Without a connection, or while the player isn't back, the request waits. It is dropped if the player leaves its
  // zone first.
  void Send(SocketData request, NET::Callback_Request callback);
  void AddResponser(std::uint32_t id, NET::Responser responser);   // throws when the id has one
  bool OnParseServerMsg(std::uint32_t id, std::string_view body);  // at once; false when nobody handles the id

  PHASE Phase() const { return m_phase; }
  double Silence() const;  // seconds since the server's last message; the client's own battle server doesn't count
  void Connected();        // the zone server has taken the player back
  void BackToBarrack(std::string_view reason = "DISCONNECTED");  // gives up: a box leads to the login scene
  void OnLogin();                                                // the login scene begins
  void SetConnecting() { Enter(CONNECTING); }                    // the server will end this connection

  HOST_TYPE Host = BARRACK;
  std::string Ip;  // of the latest attempt
  int Port = 0;
  base::Signal<> Callback_OnZoneServerDisconnected;

 private:
  struct Attempt {
    bool ended = false, ok = false;
  };
  struct Request {
    SocketData data;
    int zone = 0;                 // in which it was made
    bool mayHaveArrived = false;  // before the connection was lost
  };

  void OnConnect(Tcp& tcp, bool ok) override;
  bool OnMessage(Tcp& tcp, SocketData data) override;
  void OnUnconfirmed(Tcp& tcp, SocketData data, bool hasGoneOut) override;

  void Enter(PHASE phase);
  void WithConnection();
  void WithoutConnection(float deltaTime);
  void Lost();
  void AskToReturn();

  void ConnectTo(HOST_TYPE host, base::Callback<void()>& slot, base::Callback<void()> connected);
  void TryConnect(float deltaTime);
  void AttemptEnded();

  bool HasMessages();
  void OnProcessMessageQueue();
  void Handle(const SocketData& data);
  void SendWaiting();
  void Forget();

  PHASE m_phase = CONNECTING;
  double m_since = 0;  // when the phase began
  int m_tries = 0;     // attempts to return
  double m_lastTry = 0, m_lastHeard = 0;
  float m_tryConnectTime = 1;  // since the last attempt began
  bool m_isTrying = false;     // its result hasn't been handled yet
  base::Callback<void()> m_onBarrackServerConnected, m_onZoneServerConnected;

  std::unordered_map<std::uint32_t, NET::Responser> m_responsers;
  std::uint32_t m_callback_msg_id = 0;
  NET::Callback_Request m_callback;

  std::atomic<std::uint32_t> m_received = 0;  // messages since the player came in, over all losses

  std::shared_ptr<Tcp> m_tcp;
  std::deque<Request> m_waiting;
  bool m_isNew = false;   // the connection is new: waiting requests aren't sent yet
  bool m_isBack = false;  // the player is back after a loss: unanswered requests aren't repeated yet
  int m_lostIn = 0;       // the zone where the connection was lost

  std::mutex m_lock;       // protects the members below
  Tcp* m_heard = nullptr;  // the connection in use; late reports of closed ones are ignored
  Attempt m_attempt;
  std::deque<SocketData> m_messageQueue;
  std::deque<Request> m_unconfirmed;

  NetworkThread m_thread;  // the last member, so that it ends first
};
