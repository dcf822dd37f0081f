/*
 * Carries bytes between peers and their owners on one thread, through Asio. Reads collect in
 * m_waiting until `received` has used them; what the socket doesn't take at once waits in m_next.
 * Handlers share ownership of their stream, so it outlives its pending operations, and they check
 * m_open because it may have closed meanwhile. Network keeps only weak pointers: whoever gets a
 * stream from Listen's callback must hold on to it.
 */
#define ASIO_STANDALONE
#include "practice/stream.h"

#include <netinet/tcp.h>

#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>
#include <asio/post.hpp>
#include <asio/steady_timer.hpp>

#include "base/clock.h"
#include "base/format.h"
#include "base/log.h"
#include "practice/deafen.h"

namespace practice {

struct Stream::Socket {
  explicit Socket(asio::ip::tcp::socket s) : link(std::move(s)) {}
  asio::ip::tcp::socket link;
  std::array<char, 16384> chunk;
};

Stream::Stream(std::unique_ptr<Socket> socket)
    : m_socket(std::move(socket)), m_heard(base::Clock::Current().Seconds()) {}

void Stream::Read() {
  m_socket->link.async_read_some(asio::buffer(m_socket->chunk), [self = shared_from_this()](auto failed, auto count) {
    if (!self->m_open) return;
    // While held, the end is only noted, so that GoOn can first deliver what came before it.
    if (failed) return self->m_held ? void(self->m_endsLater = true) : self->Lose();
    self->m_heard = base::Clock::Current().Seconds();
    const int atOnce = 1;  // or the game would learn late what has arrived, and repeat it after a loss
    // Linux doesn't keep this option for good, so it is set again after each read.
    setsockopt(self->m_socket->link.native_handle(), IPPROTO_TCP, TCP_QUICKACK, &atOnce, sizeof atOnce);
    self->m_waiting.append(self->m_socket->chunk.data(), count);
    self->Hear();
    // The callback in Hear may have closed the stream.
    if (!self->m_open) return;
    if (self->m_waiting.size() > MostWaiting) return self->Lose();
    self->Read();
  });
}

void Stream::Hear() {
  if (received && !m_finishing && !m_held) m_waiting.erase(0, received(m_waiting));
}

void Stream::Send(std::string_view bytes) {
  if (!m_open || m_broken) return;
  m_next += bytes;
  // Checked before writing, so a single message above the limit also ends the connection.
  if (m_next.size() > MostSending) return Lose();
  if (!m_full && !m_held) Write();
}

void Stream::Write() {
  asio::error_code error;
  m_next.erase(0, m_socket->link.write_some(asio::buffer(m_next), error));
  // When 60 of 100 bytes go out, the other 40 stay in m_next and m_full makes Send leave them to
  // the handler below. Other errors start no wait.
  m_full = !error ? !m_next.empty() : error == asio::error::would_block;
  if (m_full)
    m_socket->link.async_wait(asio::ip::tcp::socket::wait_write, [self = shared_from_this()](auto failed) {
      if (self->m_open && !failed) self->Write();
    });
  else if (m_finishing) Close();
}

void Stream::Finish() {
  m_finishing = true;
  if (m_open && m_next.empty()) Close();
}

void Stream::Break() {
  if (!m_open || m_broken) return;
  m_next.clear();
  m_broken = true;
  // Posted rather than called, because Break may run inside `received`, which must not be entered
  // a second time.
  asio::post(m_socket->link.get_executor(), [self = shared_from_this()] { self->HearTheRest(); });
}

void Stream::FallDeaf() {
  if (!m_open) return;
  const linger atOnce{1, 0};  // or its end would wait for a confirmation, too
  setsockopt(m_socket->link.native_handle(), SOL_SOCKET, SO_LINGER, &atOnce, sizeof atOnce);
  Deafen(m_socket->link.native_handle());
}

void Stream::Hold() { m_held = true; }
void Stream::GoOn() {
  // Does nothing without a Hold before it. Afterwards the order matters: the kept bytes go out,
  // the waiting ones are heard, and only then does a noted end take effect.
  if (!m_open || !std::exchange(m_held, false)) return;
  if (!m_full) Write();
  Hear();
  if (m_endsLater) Lose();
}

void Stream::HearTheRest() {
  asio::error_code ended;
  // The socket doesn't block, so the loop ends with an error as soon as nothing more is there, and
  // the stream closes without calling `lost`.
  while (m_open && !ended) {
    const std::size_t count = m_socket->link.read_some(asio::buffer(m_socket->chunk), ended);
    m_waiting.append(m_socket->chunk.data(), count);
    if (received && count > 0) m_waiting.erase(0, received(m_waiting));
  }
  Close();
}

void Stream::Close() {
  if (!m_open) return;
  // Set before the socket closes: handlers of cancelled operations see it and return.
  m_open = false;
  asio::error_code ignored;
  m_socket->link.shutdown(asio::ip::tcp::socket::shutdown_both, ignored);
  m_socket->link.close(ignored);
}

void Stream::Lose() {
  if (!m_open) return;
  // Closing first means that `lost` finds a closed stream and that a second call does nothing.
  Close();
  if (lost) lost();
}

struct Network::Body {
  asio::io_context io{1};
  std::vector<std::weak_ptr<Stream>> streams;
};

struct Network::Door {
  asio::ip::tcp::acceptor acceptor;
  std::function<void(std::shared_ptr<Stream>)> connected;
};

Network::Network() : m_body(std::make_unique<Body>()) {}

Network::~Network() {
  for (auto& weak : m_body->streams)
    if (auto stream = weak.lock()) stream->Close();
}

int Network::Listen(int port, std::function<void(std::shared_ptr<Stream>)> connected) {
  const asio::ip::tcp::endpoint here(asio::ip::address_v4::loopback(), static_cast<std::uint16_t>(port));
  try {
    auto door = std::make_shared<Door>(Door{asio::ip::tcp::acceptor(m_body->io, here), std::move(connected)});
    Accept(door);
    return door->acceptor.local_endpoint().port();
  } catch (const std::system_error& e) { throw std::runtime_error(base::Format("port {0}: {1}", port, e.what())); }
}

void Network::Accept(std::shared_ptr<Door> door) {
  auto& acceptor = door->acceptor;
  acceptor.async_accept([this, door](auto failed, asio::ip::tcp::socket link) {
    if (!failed) {
      // Write and HearTheRest use plain calls on the socket, which would otherwise stop the whole
      // thread.
      link.non_blocking(true, failed);
      link.set_option(asio::ip::tcp::no_delay(true), failed);  // answers are small and wanted at once
      std::shared_ptr<Stream> stream(new Stream(std::make_unique<Stream::Socket>(std::move(link))));
      auto& streams = m_body->streams;
      // Also ensures that each lock() below gives a stream.
      std::erase_if(streams, [](auto& weak) { return weak.expired() || !weak.lock()->IsOpen(); });
      if (streams.size() >= MostStreams) {
        auto silent = std::min_element(streams.begin(), streams.end(),
                                       [](auto& a, auto& b) { return a.lock()->LastHeard() < b.lock()->LastHeard(); });
        silent->lock()->Lose();
        streams.erase(silent);
      }
      streams.push_back(stream);
      door->connected(stream);
      // Reading starts after the callback, which has had its chance to set `received` or to close
      // the stream.
      if (stream->IsOpen()) stream->Read();
    }
    Accept(door);
  });
}

void Network::Run(double seconds) {
  // A peer that never stops talking must not keep the world from going on.
  constexpr int MostEvents = 2000;
  // An io_context that has run out of work stays stopped and would handle nothing more.
  if (m_body->io.stopped()) m_body->io.restart();
  int done = static_cast<int>(m_body->io.poll_one());
  // Only the first event is waited for; the rest are taken as long as they are ready.
  if (done == 0 && seconds > 0)
    done =
        static_cast<int>(m_body->io.run_one_for(std::chrono::microseconds(static_cast<std::int64_t>(seconds * 1e6))));
  while (done > 0 && done < MostEvents && m_body->io.poll_one() > 0) ++done;
}

}  // namespace practice
