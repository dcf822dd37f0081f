#pragma once
#include <atomic>
#include <memory>
#include <string>

#include "net/frame.h"

class Tcp;

// Called on the network thread, or inside Tcp::Connect.
class TcpOwner {
 public:
  virtual void OnConnect(Tcp& tcp, bool ok) = 0;          // an attempt has ended
  virtual bool OnMessage(Tcp& tcp, SocketData data) = 0;  // in order; false: no more until Tcp::Resume
  // Called after a loss for each unconfirmed frame, in order; one that has gone out may have arrived.
  virtual void OnUnconfirmed(Tcp& tcp, SocketData data, bool hasGoneOut) = 0;

 protected:
  ~TcpOwner() = default;
};

// Runs the sockets of one owner. The destructor waits for the thread, so nobody may call it while holding a lock that
// the owner takes.
class NetworkThread {
 public:
  NetworkThread();
  ~NetworkThread();

 private:
  friend Tcp;
  struct Body;
  std::unique_ptr<Body> m_body;
};

// One connection, used once: it connects, cuts what it receives into frames, and writes frames.
class Tcp : public std::enable_shared_from_this<Tcp> {
 public:
  enum State { IDLE, WAIT, RUN, CLOSE };

  // A peer that confirms nothing for this many seconds counts as lost, even if nobody has closed the connection.
  static inline int silence = 20;

  Tcp(TcpOwner& owner, NetworkThread& thread);
  ~Tcp();

  bool Connect(const std::string& address, int port);  // numeric addresses only; false when it wasn't even tried
  void Disconnect();  // what was written before still goes out; no message or loss is reported any more
  void Abort();       // the same, but what hasn't arrived yet never will
  void Write(SocketData data);
  void Resume();  // reading, after OnMessage has refused more

  bool IsConnected() const { return m_state == RUN; }
  bool IsClosed() const { return m_state == IDLE || m_state == CLOSE; }
  bool IsSending() const { return m_state == RUN && m_unsent > 0; }

 private:
  struct Socket;
  void Receive();
  void Send();
  void Lose();

  TcpOwner& m_owner;
  NetworkThread& m_thread;
  std::shared_ptr<Socket> m_socket;  // used on the network thread alone
  std::atomic<State> m_state = IDLE;
  std::atomic<std::size_t> m_unsent = 0;  // bytes
  std::atomic<bool> m_paused = false;
};
