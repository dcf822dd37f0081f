/*
 * Plays the server's end of a connection from the test's own thread. Whenever it has to wait for
 * the client, it runs the client's frames itself, or nothing would ever arrive. Bytes go through
 * the FrameCutter into a queue, from which Receive hands out one message at a time. Accept or
 * TakeIn comes first; each new connection discards what is left of the one before.
 */
#pragma once
#include <poll.h>
#include <unistd.h>

#include "net/frame.h"
#include "net/host.h"
#include "net/loopback.h"
#include "net/net.h"

// Frames until something has happened.
inline bool RunUntil(const std::function<bool()>& done) {
  // Waits at least 4 real seconds, in which the client lives through 200.
  for (int i = 0; i < 2000 && !done(); ++i) {
    NET::Process(0.1f);
    std::this_thread::sleep_for(std::chrono::milliseconds(2));
  }
  return done();
}

// A server on the loopback address. While it waits, the client's frames go on.
class Peer {
 public:
  Peer() : m_listener(socket(AF_INET, SOCK_STREAM, 0)) { port = ListenOnLoopback(m_listener); }
  ~Peer() {
    Close();
    close(m_listener);
  }
  int port = 0;

  bool Accept() {
    Close();
    if (WaitFor(m_listener)) m_client = accept(m_listener, nullptr, nullptr);
    return m_client >= 0;
  }
  bool TakeIn() {  // as a zone server
    // A protocol that exists already is kept, with the handlers that a test has added.
    if (!NET::m_protocol) NET::Init();
    HOST::current_server_ip = "127.0.0.1";
    HOST::zone_port = port;
    NET::m_protocol->ConnectToZoneServer(nullptr);
    return Accept() && RunUntil(NET::IsOnline);
  }
  void Close() {
    if (m_client >= 0) close(m_client);
    m_client = -1;
    // Half a frame from the old connection would spoil the first one of the next.
    m_cutter = {};
    m_received.clear();
  }

  // The next message; an empty one with the id 0 when none comes.
  SocketData Receive() {
    while (m_received.empty()) {
      if (!WaitFor(m_client)) return {};
      const auto space = m_cutter.Space();
      const auto count = recv(m_client, space.data(), space.size(), 0);
      // Zero means that the client has closed the connection.
      if (count <= 0) return {};
      m_cutter.Received(static_cast<std::size_t>(count), [&](SocketData d) { m_received.push_back(std::move(d)); });
    }
    SocketData first = std::move(m_received.front());
    m_received.pop_front();
    return first;
  }
  template <class Message>
  Message Receive() {
    const SocketData data = Receive();
    EXPECT_EQ(data.header.msg, Message::messageId);
    return data.header.msg == Message::messageId ? wire::Decode<Message>(data.data) : Message();
  }
  // Listens for about 25 milliseconds. A closed connection counts as readable, and so not as
  // silent.
  bool Silent() { return m_received.empty() && !WaitFor(m_client, 5); }

  void FallSilent() { Deafen(m_client); }

  // Without the flag, writing to a closed connection would end the process with SIGPIPE.
  void Send(const std::string& bytes) { send(m_client, bytes.data(), bytes.size(), MSG_NOSIGNAL); }
  template <class Message>
  void Send(const Message& message) {
    Send(SocketData(Message::messageId, wire::Encode(message)).Bytes());
  }

 private:
  static bool WaitFor(int socket, int frames = 2000) {
    for (; frames > 0; --frames) {
      NET::Process(0.1f);
      pollfd one{socket, POLLIN, 0};
      if (poll(&one, 1, 5) > 0) return true;
    }
    return false;
  }

  int m_listener, m_client = -1;
  FrameCutter m_cutter;
  std::deque<SocketData> m_received;
};
