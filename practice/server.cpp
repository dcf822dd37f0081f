/*
 * Connects the network to the world: three ports accept connections, and those for accounts and
 * zones turn bytes into messages for a Guest. Step is the heartbeat: it handles the network,
 * removes guests whose streams have closed, then advances the world. Run repeats it in real time.
 * The streams call back into this object, so they are closed before its members go.
 */
#include "practice/server.h"

#include "base/clock.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/intercept.h"
#include "practice/web_files.h"

namespace practice {

namespace {
// The programs lie in build/<preset>.
std::filesystem::path Project() {
  return std::filesystem::canonical("/proc/self/exe").parent_path().parent_path().parent_path();
}

// Cuts what has come into messages. A frame that isn't complete yet stays.
std::size_t TakeFrames(Guest& guest, std::string_view bytes) {
  constexpr std::size_t Head = 6;
  auto number = [&](std::size_t at, int size) {
    // The lowest byte comes first: 2C 01 reads as 300.
    std::uint32_t value = 0;
    while (size-- > 0) value = value << 8 | static_cast<std::uint8_t>(bytes[at + size]);
    return value;
  };
  std::size_t at = 0;
  guest.heard = guest.world->now;
  while (guest.stream->IsOpen() && bytes.size() - at >= Head) {
    const std::size_t length = number(at, 2);
    // The length leaves out the head, so a length of 3 uses up 9 bytes. What is returned here is
    // what the stream removes from its buffer.
    if (bytes.size() - at - Head < length) break;
    Receive(guest, number(at + 2, 4), bytes.substr(at + Head, length));
    at += Head + length;
  }
  return at;
}
}  // namespace

Server::Server(Ports ports, const std::filesystem::path& characters, base::DateTime clock)
    : m_world(Project() / "content", characters) {
  m_ports.accounts = m_network.Listen(ports.accounts, [this](auto stream) { Connected(stream, true); });
  m_ports.zones = m_network.Listen(ports.zones, [this](auto stream) { Connected(stream, false); });
  const std::vector folders{Project() / "practice/web", Project() / "content/XML/Server"};
  m_ports.web =
      m_network.Listen(ports.web, [this, folders](auto stream) { AnswerHttp(std::move(stream), m_world, folders); });
  // Taken from Listen's answer, since a requested port of 0 becomes a real one only there.
  m_world.zonePort = m_ports.zones;
  if (clock) m_world.SetClock(clock);
  GatherCompany(m_world);
  Each(&Moments::started, m_world);
}

Server::~Server() {
  for (auto& guest : m_guests) guest->stream->Close();
}

void Server::Connected(std::shared_ptr<Stream> stream, bool atAccounts) {
  if (IsOutOfReach) return stream->Close();
  auto guest = std::make_shared<Guest>();
  guest->world = &m_world;
  guest->stream = stream;
  guest->atAccounts = atAccounts;
  // Holds only a reference: a shared pointer would make guest and stream keep each other alive.
  // Step therefore clears this callback before it lets the guest go.
  stream->received = [&guest = *guest](std::string_view bytes) { return TakeFrames(guest, bytes); };
  m_guests.push_back(std::move(guest));
}

void Server::Step(double seconds, double wait) {
  m_network.Run(wait);
  std::erase_if(m_guests, [&](auto& guest) {
    if (guest->stream->IsOpen()) return false;
    if (guest->player) guest->player->LoseGuest();  // it may come back, see features/world_entry.cpp
    guest->stream->received = nullptr;
    return true;
  });
  m_world.Step(seconds);
}

bool Server::IsEmpty() const { return m_guests.empty() && m_world.Guests().empty(); }

void Server::Run(const std::function<bool()>& goOn) {
  const auto now = [] { return base::Clock::Current().Seconds(); };  // the device may have slept
  for (double last = now(); goOn();) {
    const double began = now(), seconds = began - std::exchange(last, began);
    // After a pause of 10 seconds the clock jumps by 9 and the world plays 1, so a long gap never
    // becomes one huge step.
    if (seconds > 1) m_world.SetClock(m_world.Clock().AddSeconds(seconds - 1));  // the world stood still, not the clock
    Step(std::min(seconds, 1.0), 0.03);
  }
}

}  // namespace practice
