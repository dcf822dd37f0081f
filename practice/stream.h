#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace practice {

// The connection to one peer, as bytes. All that it holds is bounded: a peer that sends endless nonsense or doesn't
// read what it gets is dropped.
class Stream : public std::enable_shared_from_this<Stream> {
 public:
  static constexpr std::size_t MostWaiting = 128 << 10;  // received and not used
  static constexpr std::size_t MostSending = 8 << 20;    // sent and not yet read

  // Gets all that has come and isn't used yet; returns how much of it was used now.
  std::function<std::size_t(std::string_view bytes)> received;
  std::function<void()> lost;  // called when the peer ends the connection or is dropped, but not by Close

  void Send(std::string_view bytes);
  void Close();     // at once
  void Finish();    // when all is sent
  void Break();     // as when the line is lost: what has arrived is still read, but nothing reaches the peer any more
  void FallDeaf();  // nothing arrives any more, not even the confirmation of what the peer has got
  void Hold();      // nothing comes through, in either direction …
  void GoOn();      // … until now, and then everything does
  bool IsOpen() const { return m_open; }
  double LastHeard() const { return m_heard; }  // seconds on the clock

 private:
  friend class Network;
  struct Socket;
  explicit Stream(std::unique_ptr<Socket> socket);
  void Read();
  void Hear();
  void Write();
  void Lose();
  void HearTheRest();

  std::shared_ptr<Socket> m_socket;
  std::string m_waiting, m_next;
  bool m_open = true, m_full = false, m_finishing = false, m_broken = false, m_held = false, m_endsLater = false;
  double m_heard = 0;
};

// The ports that peers connect to, on the loopback address only. Everything happens inside Run.
class Network {
 public:
  static constexpr std::size_t MostStreams = 400;  // one more drops the one that has been silent the longest

  Network();
  ~Network();

  // Port 0 takes any free one. Returns the port; throws when it is taken.
  int Listen(int port, std::function<void(std::shared_ptr<Stream>)> connected);
  void Run(double seconds);  // deals with what is there, and waits at most that long when there is nothing

 private:
  struct Body;
  struct Door;
  void Accept(std::shared_ptr<Door> door);
  std::unique_ptr<Body> m_body;
};

}  // namespace practice
