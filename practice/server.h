#pragma once
#include "practice/world.h"

namespace practice {

struct Ports {
  int accounts = 8001, zones = 8002, web = 8080;  // 0: any free one
};

// The account server, the zone server and the web server that the game talks to, for one machine: they listen on the
// loopback address only. Time passes only in Run and Step.
class Server {
 public:
  // Throws when a port is taken. Without a path the characters are forgotten at the end; without a time the clock
  // begins at the device's.
  Server(Ports ports, const std::filesystem::path& characters, base::DateTime clock = {});
  ~Server();

  void Run(const std::function<bool()>& goOn);  // in real time
  void Step(double seconds, double wait = 0);   // answers all that has come; the world goes on by so many seconds

  const Ports& Open() const { return m_ports; }
  bool IsEmpty() const;  // no game is connected, and no player's place is kept after a lost connection
  World& GetWorld() { return m_world; }

 private:
  void Connected(std::shared_ptr<Stream> stream, bool atAccounts);

  Ports m_ports;
  World m_world;
  Network m_network;
  std::vector<std::shared_ptr<Guest>> m_guests;
};

}  // namespace practice
