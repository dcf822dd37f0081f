/*
 * Runs one connection, with its socket and frames used on the network thread: the public calls
 * post their work there instead of taking a lock. Connect starts the attempt; after it Receive
 * renews itself for each piece of input and hands frames to the owner, while Write queues frames
 * and Send passes on as many bytes as the system takes. When reading fails, Lose gives the
 * unconfirmed frames back. Pending work holds shared pointers to what it uses, so a Tcp must
 * itself be owned by a shared_ptr.
 */
#define ASIO_STANDALONE
#include "net/tcp.h"

#include <linux/sockios.h>
#include <netinet/tcp.h>
#include <sys/ioctl.h>

#include <asio/connect.hpp>
#include <asio/executor_work_guard.hpp>
#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>
#include <asio/post.hpp>
#include <deque>
#include <thread>

#include "base/log.h"

struct NetworkThread::Body {
  asio::io_context io{1};
  // Keeps run() from returning, and the thread from ending, while no operation is pending.
  asio::executor_work_guard<asio::io_context::executor_type> work{io.get_executor()};
  std::thread thread;
};

NetworkThread::NetworkThread() : m_body(std::make_unique<Body>()) {}

NetworkThread::~NetworkThread() {
  // Handlers that haven't started are dropped; join() waits for one that is running. A thread
  // exists only after a first Connect.
  m_body->io.stop();
  if (m_body->thread.joinable()) m_body->thread.join();
}

namespace {

// Without these a phone that has lost the network would wait a quarter of an hour for an answer.
void NoticeSilence(int socket, int seconds) {
  const auto set = [&](int level, int option, int value) { setsockopt(socket, level, option, &value, sizeof value); };
  set(IPPROTO_TCP, TCP_NODELAY, 1);                    // requests are small and wanted at once
  set(IPPROTO_TCP, TCP_SYNCNT, 2);                     // a new attempt notices sooner that the network is back
  set(IPPROTO_TCP, TCP_USER_TIMEOUT, seconds * 1000);  // notices a silent peer after something was written …
  set(SOL_SOCKET, SO_KEEPALIVE, 1);                    // … and while nothing is written
  set(IPPROTO_TCP, TCP_KEEPIDLE, std::max(1, seconds / 2));
  set(IPPROTO_TCP, TCP_KEEPINTVL, std::max(1, seconds / 4));
  set(IPPROTO_TCP, TCP_KEEPCNT, 2);
}

}  // namespace

struct Tcp::Socket {
  explicit Socket(asio::io_context& io) : link(io) {}
  asio::ip::tcp::socket link;
  FrameCutter cutter;

  // Frames stay here until the peer has confirmed them.
  struct Frame {
    SocketData data;
    std::uint64_t end;  // in the stream
  };
  std::deque<Frame> frames;
  std::uint64_t end = 0;      // of the last frame
  std::uint64_t written = 0;  // bytes that the system has taken
  std::string next;           // the bytes after those
  bool isFull = false;        // the system takes no more for now
  bool isLast = false;        // nothing follows

  // Of the bytes that the system has taken, all but those that it counts as waiting.
  std::uint64_t AllBut(unsigned long waiting) {
    // If the request fails, this stays 0 and all written bytes count as passed. With 1000 written
    // and 300 waiting the result is 700; the minimum below keeps it from wrapping under zero.
    int count = 0;
    ioctl(link.native_handle(), waiting, &count);
    return written - std::min<std::uint64_t>(written, count);
  }
  std::uint64_t Confirmed() { return AllBut(SIOCOUTQ); }
  std::uint64_t GoneOut() { return AllBut(SIOCOUTQNSD); }
  void ForgetConfirmed() {
    // Only whole frames go: with ends at 100 and 250 and 200 bytes confirmed, the second one
    // stays.
    const std::uint64_t confirmed = Confirmed();
    while (!frames.empty() && frames.front().end <= confirmed) frames.pop_front();
  }
  void Close() {
    asio::error_code ignored;
    link.close(ignored);
  }
};

Tcp::Tcp(TcpOwner& owner, NetworkThread& thread) : m_owner(owner), m_thread(thread) {}
Tcp::~Tcp() = default;

bool Tcp::Connect(const std::string& address, int port) {
  if (m_state != IDLE) return false;
  asio::error_code error;
  const auto ip = asio::ip::make_address(address, error);
  if (error || port < 1 || port > 65535) {
    base::LogWarning("no address to connect to: " + address + " port " + std::to_string(port));
    m_owner.OnConnect(*this, false);
    return false;
  }
  base::LogInfo("connecting to " + address + " port " + std::to_string(port));
  auto& body = *m_thread.m_body;
  if (!body.thread.joinable()) body.thread = std::thread([&io = body.io] { io.run(); });
  m_socket = std::make_shared<Socket>(body.io);
  m_state = WAIT;
  const asio::ip::tcp::endpoint endpoint(ip, static_cast<std::uint16_t>(port));
  asio::post(body.io, [self = shared_from_this(), socket = m_socket, endpoint] {
    asio::error_code ignored;
    // Opened by hand, as the options must be set before the connection attempt sends its first
    // packet.
    socket->link.open(endpoint.protocol(), ignored);
    NoticeSilence(socket->link.native_handle(), silence);
    socket->link.async_connect(endpoint, [self, socket](const asio::error_code& failed) {
      // If Disconnect or Abort came during the attempt, the exchange fails and puts CLOSE into
      // `expected`; closing the socket is then left to the work they posted. A plain failure
      // leaves WAIT there.
      State expected = WAIT;
      if (failed || !self->m_state.compare_exchange_strong(expected, RUN)) {
        if (expected == WAIT) self->Disconnect();
        self->m_owner.OnConnect(*self, false);
        return;
      }
      asio::error_code ignored;
      // Lets write_some in Send return would_block instead of holding up the thread, which also
      // does the reading.
      socket->link.non_blocking(true, ignored);
      self->m_owner.OnConnect(*self, true);
      self->Receive();
    });
  });
  return true;
}

void Tcp::Disconnect() {
  if (IsClosed()) return;
  m_state = CLOSE;
  // Runs after the writes posted earlier. If bytes are still waiting for the system, the socket
  // stays open until Send has passed them on and sees isLast.
  asio::post(m_thread.m_body->io, [socket = m_socket] {
    if (socket->isFull) socket->isLast = true;
    else socket->Close();
  });
}

void Tcp::Abort() {
  if (IsClosed()) return;
  m_state = CLOSE;
  asio::post(m_thread.m_body->io, [socket = m_socket] {
    asio::error_code ignored;
    // Lingering for zero seconds makes close() drop what is queued and reset the connection.
    socket->link.set_option(asio::socket_base::linger(true, 0), ignored);
    socket->Close();
  });
}

void Tcp::Lose() {
  if (IsClosed()) return;
  m_state = CLOSE;
  // Both questions to the system need the open socket, so they come before Close(). A frame counts
  // as gone out only if its last byte has.
  m_socket->ForgetConfirmed();
  const std::uint64_t goneOut = m_socket->GoneOut();
  for (auto& frame : std::exchange(m_socket->frames, {}))
    m_owner.OnUnconfirmed(*this, std::move(frame.data), frame.end <= goneOut);
  m_socket->Close();
}

void Tcp::Receive() {
  const auto space = m_socket->cutter.Space();
  m_socket->link.async_read_some(
      asio::buffer(space.data(), space.size()),
      [self = shared_from_this(), socket = m_socket](const asio::error_code& error, std::size_t count) {
        // A read cancelled by Disconnect or Abort ends here too; Lose then reports nothing,
        // because the state is already CLOSE.
        if (error || self->IsClosed()) return self->Lose();
        bool more = true;
        if (!socket->cutter.Received(
                count, [&](SocketData data) { more = self->m_owner.OnMessage(*self, std::move(data)); })) {
          base::LogError("the server sent a message that is too long");
          return self->Lose();
        }
        if (more) self->Receive();
        else self->m_paused = true;
      });
}

void Tcp::Resume() {
  // Without a pause this does nothing, and of several calls the exchange lets just one start the
  // read.
  if (m_paused.exchange(false)) asio::post(m_thread.m_body->io, [self = shared_from_this()] { self->Receive(); });
}

void Tcp::Write(SocketData data) {
  // Counted before the work is posted, so that IsSending sees the frame at once; Send subtracts
  // what the system takes.
  m_unsent += SocketHeader::Size + data.data.size();
  asio::post(m_thread.m_body->io, [self = shared_from_this(), data = std::move(data)]() mutable {
    Socket& socket = *self->m_socket;
    if (!socket.link.is_open()) return self->m_owner.OnUnconfirmed(*self, std::move(data), false);  // disconnected
    const std::string bytes = data.Bytes();
    socket.next += bytes;
    socket.ForgetConfirmed();
    // Ends add up over the stream: frames of 30 and 50 bytes end at 30 and 80. While the socket is
    // full, the wait started in Send goes on with the new bytes.
    socket.frames.push_back({std::move(data), socket.end += bytes.size()});
    if (!socket.isFull) self->Send();
  });
}

// A failure also ends the reading, which reports the loss.
void Tcp::Send() {
  Socket& s = *m_socket;
  asio::error_code error;
  const std::size_t count = s.link.write_some(asio::buffer(s.next), error);
  s.next.erase(0, count);
  s.written += count;
  m_unsent -= count;
  // After a success, leftover bytes mean that the system is full; after an error only would_block
  // does. Other errors start no wait.
  s.isFull = !error ? !s.next.empty() : error == asio::error::would_block;
  if (s.isFull)
    s.link.async_wait(asio::ip::tcp::socket::wait_write, [self = shared_from_this()](const asio::error_code& failed) {
      if (!failed) self->Send();
    });
  else if (s.isLast) s.Close();
}
