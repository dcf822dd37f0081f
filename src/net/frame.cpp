/*
 * Converts between messages and the bytes of the stream. Bytes writes a frame; FrameCutter
 * collects what arrives, hands out complete frames and moves the incomplete rest to the front of
 * its buffer.
 */
#include "net/frame.h"

#include <cstring>
#include <stdexcept>

namespace {
template <class T>
T Read(const char* at) {
  T value = 0;
  // Starts at the highest byte, the last one: 34 12 gives 0x12, then 0x1234. The cast to uint8_t
  // keeps a negative char from filling the upper bits.
  for (std::size_t i = sizeof(T); i-- > 0;) value = static_cast<T>(value << 8 | static_cast<std::uint8_t>(at[i]));
  return value;
}
}  // namespace

SocketData::SocketData(std::uint32_t msg, std::string body) : data(std::move(body)) {
  if (data.size() > MaxBody) throw std::length_error("a body of " + std::to_string(data.size()) + " bytes");
  header = {static_cast<std::uint16_t>(data.size()), msg};
}

std::string SocketData::Bytes() const {
  std::string bytes;
  bytes.reserve(SocketHeader::Size + data.size());
  for (int i = 0; i < 2; ++i) bytes += static_cast<char>(header.length >> 8 * i);
  for (int i = 0; i < 4; ++i) bytes += static_cast<char>(header.msg >> 8 * i);
  return bytes += data;
}

bool FrameCutter::Received(std::size_t count, const std::function<void(SocketData)>& frame) {
  m_size += count;
  const char* at = m_bytes;
  std::size_t left = m_size;
  while (left >= SocketHeader::Size) {
    const std::size_t length = Read<std::uint16_t>(at);
    if (left - SocketHeader::Size < length) break;
    frame({Read<std::uint32_t>(at + 2), std::string(at + SocketHeader::Size, length)});
    at += SocketHeader::Size + length;
    left -= SocketHeader::Size + length;
  }
  std::memmove(m_bytes, at, left);
  m_size = left;
  // A full buffer without a complete frame leaves no space to receive the rest.
  return m_size < Capacity;
}
