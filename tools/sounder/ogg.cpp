// Ogg Vorbis files, written and read back.
#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <stdexcept>

#include "sound.h"
#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

void write(const std::string& path, const Clip& clip) {
  std::filesystem::create_directories(std::filesystem::path(path).parent_path());
  std::ofstream file(path, std::ios::binary);
  const int channels = clip.right.empty() ? 1 : 2;
  const size_t size = clip.left.size();

  vorbis_info info;
  vorbis_comment comment;
  vorbis_dsp_state state;
  vorbis_block block;
  ogg_stream_state stream;
  vorbis_info_init(&info);
  // A nonzero answer means that the encoder can't serve these settings. Loops are encoded at a
  // lower quality than single sounds.
  if (vorbis_encode_init_vbr(&info, channels, rate, clip.loop ? .12f : .4f))
    throw std::runtime_error("no encoder for " + path);
  vorbis_comment_init(&comment);
  if (clip.loop) {
    vorbis_comment_add_tag(&comment, "LOOPSTART", "0");
    vorbis_comment_add_tag(&comment, "LOOPLENGTH", std::to_string(size).c_str());
  }
  vorbis_analysis_init(&state, &info);
  vorbis_block_init(&state, &block);
  ogg_stream_init(&stream, 1);

  ogg_packet packet, comments, codebooks;
  ogg_page page;
  // Writes a page if the Ogg call delivered one and passes the answer on, so that the while loops
  // stop when no page is left.
  const auto put = [&](int whether) {
    if (whether) {
      file.write(reinterpret_cast<char*>(page.header), page.header_len);
      file.write(reinterpret_cast<char*>(page.body), page.body_len);
    }
    return whether;
  };
  vorbis_analysis_headerout(&state, &comment, &packet, &comments, &codebooks);
  for (ogg_packet* head : {&packet, &comments, &codebooks}) ogg_stream_packetin(&stream, head);
  // The flush closes the header pages, because Vorbis wants the audio to begin on a fresh page.
  while (put(ogg_stream_flush(&stream, &page))) {}

  // With at <= size the last round is always short, so the end is marked exactly once: 2500
  // samples go in as 1024, 1024 and 452, and 2048 as 1024, 1024 and 0.
  for (size_t at = 0; at <= size; at += 1024) {
    const size_t count = std::min<size_t>(1024, size - at);
    if (count) {
      float** out = vorbis_analysis_buffer(&state, int(count));
      std::copy_n(&clip.left[at], count, out[0]);
      if (channels == 2) std::copy_n(&clip.right[at], count, out[1]);
      vorbis_analysis_wrote(&state, int(count));
    }
    if (count < 1024) vorbis_analysis_wrote(&state, 0);  // the end, to the sample
    while (vorbis_analysis_blockout(&state, &block) == 1) {
      vorbis_analysis(&block, nullptr);
      vorbis_bitrate_addblock(&block);
      while (vorbis_bitrate_flushpacket(&state, &packet)) {
        ogg_stream_packetin(&stream, &packet);
        while (put(ogg_stream_pageout(&stream, &page))) {}
      }
    }
  }
  while (put(ogg_stream_flush(&stream, &page))) {}

  // Cleared in reverse order of setting up, because the block leans on the state and the state on
  // the info.
  ogg_stream_clear(&stream);
  vorbis_block_clear(&block);
  vorbis_dsp_clear(&state);
  vorbis_comment_clear(&comment);
  vorbis_info_clear(&info);
  // A stream that failed to open or to write stays failed, so this one test covers all the writes
  // above.
  if (!file.flush()) throw std::runtime_error("can't write " + path);
}

Clip read(const std::string& path) {
  OggVorbis_File file;
  if (ov_fopen(path.c_str(), &file)) throw std::runtime_error("can't read " + path);
  const int channels = ov_info(&file, -1)->channels;
  Clip clip;
  float** in;
  int section;
  for (long count; (count = ov_read_float(&file, &in, 4096, &section)) > 0;) {
    // The samples lie in the library's own buffer, which the next call may reuse, so they are
    // copied at once.
    clip.left.insert(clip.left.end(), in[0], in[0] + count);
    if (channels == 2) clip.right.insert(clip.right.end(), in[1], in[1] + count);
  }
  // Asks for the tag that write() gives to loops, and must do so before ov_clear() frees the
  // comments.
  clip.loop = vorbis_comment_query_count(ov_comment(&file, -1), "LOOPLENGTH") > 0;
  ov_clear(&file);
  return clip;
}
