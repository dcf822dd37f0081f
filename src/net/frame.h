#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>

// On the wire a message is a header and a body: the length of the body in two bytes, the message's id in four, both
// with the lowest byte first, and then the body. Frames follow each other without anything between them.
struct SocketHeader {
  static constexpr std::size_t Size = 6;
  std::uint16_t length = 0;
  std::uint32_t msg = 0;
  bool operator==(const SocketHeader&) const = default;
};

struct SocketData {
  static constexpr std::size_t MaxBody = 0xFFFF;  // what `length` can count

  SocketHeader header;
  std::string data;
  std::optional<int> about;  // isn't sent; see NET::AskingAbout

  SocketData() = default;
  SocketData(std::uint32_t msg, std::string body);  // throws std::length_error above MaxBody
  std::string Bytes() const;                        // as they go out
  bool operator==(const SocketData&) const = default;
};

// Cuts a stream into frames, however it arrives.
class FrameCutter {
 public:
  static constexpr std::size_t Capacity = 32768;  // servers send no frame longer than this

  std::span<char> Space() { return {m_bytes + m_size, Capacity - m_size}; }  // where to put the next bytes
  // Calls `frame` for each frame that is complete now. False when one is too long: the stream is useless from then on.
  bool Received(std::size_t count, const std::function<void(SocketData)>& frame);

 private:
  char m_bytes[Capacity];
  std::size_t m_size = 0;  // bytes of the incomplete frame
};
