#define ASIO_STANDALONE
#include "net/tcp.h"

#include <asio/connect.hpp>
#include <asio/executor_work_guard.hpp>
#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>
#include <asio/post.hpp>
#include <asio/write.hpp>
#include <thread>

#include "base/log.h"

struct NetworkThread::Body {
  asio::io_context io{1};
  asio::executor_work_guard<asio::io_context::executor_type> work{io.get_executor()};
  std::thread thread;
};

NetworkThread::NetworkThread() : m_body(std::make_unique<Body>()) {}

NetworkThread::~NetworkThread() {
  m_body->io.stop();
  if (m_body->thread.joinable()) m_body->thread.join();
}

struct Tcp::Socket {
  explicit Socket(asio::io_context& io) : link(io) {}
  asio::ip::tcp::socket link;
  FrameCutter cutter;
  std::string sending;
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
    socket->link.async_connect(endpoint, [self, socket](const asio::error_code& failed) {
      State expected = WAIT;
      if (failed || !self->m_state.compare_exchange_strong(expected, RUN)) {
        if (expected == WAIT) self->Disconnect();
        self->m_owner.OnConnect(*self, false);
        return;
      }
      asio::error_code ignored;
      socket->link.set_option(asio::ip::tcp::no_delay(true), ignored);  // requests are small and wanted at once
      self->m_owner.OnConnect(*self, true);
      self->Receive();
    });
  });
  return true;
}

void Tcp::Disconnect() {
  if (IsClosed()) return;
  m_state = CLOSE;
  asio::post(m_thread.m_body->io, [socket = m_socket] {  // behind the writes that were asked for before
    asio::error_code ignored;
    socket->link.close(ignored);
  });
}

void Tcp::Lose() {
  Disconnect();
  m_owner.OnDisconnect(*this);
}

void Tcp::Receive() {
  const auto space = m_socket->cutter.Space();
  m_socket->link.async_read_some(
      asio::buffer(space.data(), space.size()),
      [self = shared_from_this(), socket = m_socket](const asio::error_code& error, std::size_t count) {
        if (error) return self->Lose();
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
  if (m_paused.exchange(false)) asio::post(m_thread.m_body->io, [self = shared_from_this()] { self->Receive(); });
}

bool Tcp::Write(const SocketData& data) {
  if (m_sending || m_state != RUN) return false;
  m_sending = true;
  asio::post(m_thread.m_body->io, [self = shared_from_this(), socket = m_socket, bytes = data.Bytes()]() mutable {
    socket->sending = std::move(bytes);
    asio::async_write(
        socket->link, asio::buffer(socket->sending), [self, socket](const asio::error_code&, std::size_t) {
          self->m_owner.OnSendComplete(*self);  // a failed write also ends the reading, which reports the loss
        });
  });
  return true;
}
