#pragma once
#include <cstdint>
#include <deque>
#include <mutex>
#include <string>
#include <unordered_map>

#include "base/callback.h"
#include "net/response_table.h"
#include "net/tcp.h"

namespace wire {
struct Schema;
}

namespace NET {
using Callback_Request = base::Callback<void(std::string_view)>;  // takes the body of a received message
}

// The client's link to its servers, one at a time: first the barrack, then a zone server. It connects and reconnects,
// sends requests and hands received messages to their handlers. Everything that others call runs on the main thread.
class Protocol final : public base::Tracked, TcpOwner {
 public:
  enum HOST_TYPE { BARRACK, ZONE };

  Protocol();
  ~Protocol();

  void Process(float deltaTime);  // once a frame

  // Drops the connection; the next frames make the new one. The callback runs once, after the first attempt, whether or
  // not it succeeded.
  void ConnectToBarrack(base::Callback<void()> connected);
  void ConnectToZoneServer(base::Callback<void()> connected);
  void Disconnect();
  bool IsSending();  // something is still on its way out
  void SetConnecting(bool connecting) { m_isConnecting = connecting; }

  bool IsConnected() const { return m_tcp && m_tcp->IsConnected(); }
  bool IsClosed();

  void Send(const wire::Schema& schema, const void* message, NET::Callback_Request callback);
  void AddResponser(std::uint32_t id, NET::Responser responser);   // throws when the id has one
  bool OnParseServerMsg(std::uint32_t id, std::string_view body);  // at once; false when nobody handles the id

  void BackToBarrack();  // gives up: a box leads to the login scene

  HOST_TYPE Host = BARRACK;
  std::string Ip;  // of the latest attempt
  int Port = 0;
  base::Callback<void()> OnReconnect;  // there while the zone server is to take the player back; dropping it ends that
  base::Signal<> Callback_OnZoneServerDisconnected;

 private:
  struct Attempt {
    bool ended = false, ok = false;
  };

  void OnConnect(Tcp& tcp, bool ok) override;
  void OnDisconnect(Tcp& tcp) override;
  bool OnMessage(Tcp& tcp, SocketData data) override;
  void OnSendComplete(Tcp& tcp) override;

  void ConnectTo(HOST_TYPE host, base::Callback<void()>& slot, base::Callback<void()> connected);
  void AttemptEnded();
  bool HasMessages();
  void OnProcessMessageQueue();
  void Handle(const SocketData& data);
  void KeepReconnecting();
  void WithoutConnection(float deltaTime);
  void ZoneLost(float deltaTime);
  void TryConnect(float deltaTime);
  void SendReconnectInfo();

  bool m_isConnecting = true;  // a connection was asked for, and no attempt has ended since
  bool m_handlesNextLoss = true;
  base::Callback<void()> m_onBarrackServerConnected, m_onZoneServerConnected;
  float m_tryConnectTime = 1;   // since the last attempt began
  double m_disconnecttime = 0;  // spent waiting for connections, in the whole run
  int m_tryReconnectTime = 0;
  double m_lastSendReconnectTime = 0, m_startReconnectTime = 0;

  std::unordered_map<std::uint32_t, NET::Responser> m_responsers;
  std::uint32_t m_callback_msg_id = 0;
  NET::Callback_Request m_callback;

  std::shared_ptr<Tcp> m_tcp;

  std::mutex m_lock;       // of what follows, and of the writing of m_tcp
  Tcp* m_heard = nullptr;  // the connection whose reports count: those of a closed one come late
  Attempt m_attempt;
  std::deque<SocketData> m_messageQueue;
  std::deque<SocketData> m_send_queue;  // waiting for the write before them

  NetworkThread m_thread;  // ends first
};
