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
  static constexpr std::size_t Capacity = 32768;  // servers send no longer frames

  std::span<char> Space() { return {m_bytes + m_size, Capacity - m_size}; }  // where the next bytes belong
  // Hands over each frame that is complete now. False when a frame can't fit: the stream is of no more use.
  bool Received(std::size_t count, const std::function<void(SocketData)>& frame);

 private:
  char m_bytes[Capacity];
  std::size_t m_size = 0;  // of the frame that has only come in part
};
