// A server may send anything, in pieces of any size: what comes out of the cutter is what went in.
#include "net/frame.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  FrameCutter cutter;
  std::string out;
  for (std::size_t at = 0; at < size;) {
    const std::size_t piece = std::min({std::size_t{data[at] + 1u}, size - at, cutter.Space().size()});
    std::copy(data + at, data + at + piece, cutter.Space().begin());
    at += piece;
    if (!cutter.Received(piece, [&](SocketData frame) { out += frame.Bytes(); })) break;
  }
  if (out.size() > size || !std::equal(out.begin(), out.end(), reinterpret_cast<const char*>(data))) std::abort();
  return 0;
}
