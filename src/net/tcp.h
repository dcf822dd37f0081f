#pragma once
#include <atomic>
#include <memory>
#include <string>

#include "net/frame.h"

class Tcp;

// Hears of its connections on the network thread, or inside Tcp::Connect.
class TcpOwner {
 public:
  virtual void OnConnect(Tcp& tcp, bool ok) = 0;          // an attempt has ended
  virtual void OnDisconnect(Tcp& tcp) = 0;                // a connection that was up is lost
  virtual bool OnMessage(Tcp& tcp, SocketData data) = 0;  // in order; false: no more until Tcp::Resume
  virtual void OnSendComplete(Tcp& tcp) = 0;

 protected:
  ~TcpOwner() = default;
};

// Runs the sockets of one owner. Its end waits for the thread, so no lock may be held then that an owner takes.
class NetworkThread {
 public:
  NetworkThread();
  ~NetworkThread();

 private:
  friend Tcp;
  struct Body;
  std::unique_ptr<Body> m_body;
};

// One connection, used once: it connects, cuts what it receives into frames, and writes one frame at a time.
class Tcp : public std::enable_shared_from_this<Tcp> {
 public:
  enum State { IDLE, WAIT, RUN, CLOSE };

  Tcp(TcpOwner& owner, NetworkThread& thread);
  ~Tcp();

  bool Connect(const std::string& address, int port);  // numeric addresses only; false when it wasn't even tried
  void Disconnect();                                   // reports nothing

  // Writing: the owner calls these three under one lock of its own, the last one in OnSendComplete.
  bool CanSend() const { return !m_sending; }
  bool Write(
      const SocketData& data);  // false, and the frame is dropped, while another is written or without connection
  void SendCompleted() { m_sending = false; }

  void Resume();  // reading, after OnMessage has refused more

  bool IsConnected() const { return m_state == RUN; }
  bool IsClosed() const { return m_state == IDLE || m_state == CLOSE; }

 private:
  struct Socket;
  void Receive();
  void Lose();

  TcpOwner& m_owner;
  NetworkThread& m_thread;
  std::shared_ptr<Socket> m_socket;  // used on the network thread alone
  std::atomic<State> m_state = IDLE;
  bool m_sending = false;
  std::atomic<bool> m_paused = false;
};
