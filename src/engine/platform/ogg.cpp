/*
 * Reads Ogg Vorbis from memory. SecondsOf takes the length from raw header fields, while Decode
 * has vorbisfile pull the bytes through ReadOn and sends the result through an SDL stream that
 * makes it stereo at the wanted rate.
 */
#include "engine/platform/ogg.h"

#include <SDL.h>
#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

namespace engine::Ogg {
namespace {
// The lowest byte comes first: 44 AC 00 00 gives 0xAC44, which is 44100. The caller checks the
// range.
std::uint64_t Number(std::string_view bytes, std::size_t at, int size) {
  std::uint64_t value = 0;
  for (int i = size - 1; i >= 0; --i)
    value = value << 8 | static_cast<unsigned char>(bytes[at + static_cast<std::size_t>(i)]);
  return value;
}

// Works like fread on a string_view, which shrinks by what was taken; 0 marks the end.
std::size_t ReadOn(void* to, std::size_t size, std::size_t count, void* from) {
  auto& rest = *static_cast<std::string_view*>(from);
  const std::size_t taken = rest.copy(static_cast<char*>(to), size * count);
  rest.remove_prefix(taken);
  return taken / size;
}
}  // namespace

// The last page holds the number of samples, the first one the samples per second.
float SecondsOf(std::string_view ogg) {
  auto header = ogg.find("\x01vorbis"), last = ogg.rfind("OggS");
  // 16 is the marker's 7 bytes, 4 of version, 1 of channels and 4 of rate. The first test also
  // ensures that rfind has found a page.
  if (!ogg.starts_with("OggS") || header == ogg.npos || header + 16 > ogg.size() || last + 14 > ogg.size()) return -1;
  auto rate = Number(ogg, header + 12, 4), samples = Number(ogg, last + 6, 8);
  // More than ten hours counts as damaged.
  return rate == 0 || samples > rate * 36000 ? -1 : static_cast<float>(samples) / static_cast<float>(rate);
}

std::vector<std::int16_t> Decode(std::string_view bytes, int rate) {
  OggVorbis_File file;
  if (ov_open_callbacks(&bytes, &file, nullptr, 0, {.read_func = ReadOn}) != 0) return {};
  const std::unique_ptr<OggVorbis_File, decltype(&ov_clear)> closed(&file, ov_clear);
  const vorbis_info& info = *ov_info(&file, -1);
  const std::unique_ptr<SDL_AudioStream, decltype(&SDL_FreeAudioStream)> converted(
      SDL_NewAudioStream(AUDIO_S16LSB, static_cast<Uint8>(info.channels), static_cast<int>(info.rate), AUDIO_S16SYS, 2,
                         rate),
      SDL_FreeAudioStream);
  if (!converted) return {};
  char piece[16384];
  while (const long got = ov_read(&file, piece, sizeof piece, /*bigendianp=*/0, /*word=*/2, /*sgned=*/1, nullptr))
    if (got < 0 || SDL_AudioStreamPut(converted.get(), piece, static_cast<int>(got)) != 0) return {};
  // The converter holds back some samples; without the flush the end of the sound would be
  // missing.
  SDL_AudioStreamFlush(converted.get());
  const int size = SDL_AudioStreamAvailable(converted.get());
  std::vector<std::int16_t> samples(static_cast<std::size_t>(size) / sizeof(std::int16_t));
  SDL_AudioStreamGet(converted.get(), samples.data(), size);
  return samples;
}

}  // namespace engine::Ogg
