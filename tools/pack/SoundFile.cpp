/*
 * Turns finished samples into the bytes of a sound file, held in a string: 16-bit WAV, or Ogg
 * Vorbis through libvorbis. Both take one vector per channel, need at least one channel, and go by
 * the length of the first, so the others must not be shorter.
 */
#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "tools/pack/SoundParts.h"

// Lowest byte first, as WAV wants it: 258 in two bytes becomes 2, 1.
static void Add(std::string& out, uint32_t value, int bytes) {
  for (int i = 0; i < bytes; ++i) out += static_cast<char>(value >> 8 * i & 0xff);
}

std::string WriteWav(const std::vector<Samples>& channels, int rate) {
  auto count = static_cast<uint32_t>(channels.size());
  uint32_t size = static_cast<uint32_t>(channels[0].size()) * 2 * count;
  std::string wav = "RIFF";
  // The size leaves out the first 8 of the header's 44 bytes, hence 36.
  Add(wav, 36 + size, 4);
  wav += "WAVEfmt ";
  Add(wav, 16, 4);
  Add(wav, 1, 2);
  Add(wav, count, 2);
  Add(wav, static_cast<uint32_t>(rate), 4);
  // Bytes a second, then bytes for one moment of all channels: 192,000 and 4 for stereo at 48,000.
  Add(wav, static_cast<uint32_t>(rate) * 2 * count, 4);
  Add(wav, 2 * count, 2);
  Add(wav, 16, 2);
  wav += "data";
  Add(wav, size, 4);
  // Channels alternate sample by sample. 1.0 becomes 32767 and -1.0 becomes -32767.
  for (size_t i = 0; i < channels[0].size(); ++i)
    for (const Samples& channel : channels)
      Add(wav, static_cast<uint16_t>(static_cast<int16_t>(std::lround(channel[i] * 32'767))), 2);
  return wav;
}

std::string WriteOgg(const std::vector<Samples>& channels, int rate) {
  constexpr float kQuality = 0.3f;  // about 100 kbit a second
  std::string file;
  vorbis_info info;
  vorbis_info_init(&info);
  if (vorbis_encode_init_vbr(&info, static_cast<long>(channels.size()), rate, kQuality) != 0)
    throw std::runtime_error("music cannot be packed at this rate");
  vorbis_comment comment;
  vorbis_dsp_state state;
  vorbis_block block;
  ogg_stream_state stream;
  vorbis_comment_init(&comment);
  vorbis_analysis_init(&state, &info);
  vorbis_block_init(&state, &block);
  ogg_stream_init(&stream, 1);

  ogg_packet head[3];
  ogg_page page;
  auto write = [&] {
    // The page's memory belongs to the stream and is reused, so it is copied at once.
    file.append(reinterpret_cast<char*>(page.header), static_cast<size_t>(page.header_len));
    file.append(reinterpret_cast<char*>(page.body), static_cast<size_t>(page.body_len));
  };
  // A decoder needs these three packets before any sound. The flush after them makes the sound
  // begin on a new page, as the format demands.
  vorbis_analysis_headerout(&state, &comment, &head[0], &head[1], &head[2]);
  for (ogg_packet& packet : head) ogg_stream_packetin(&stream, &packet);
  while (ogg_stream_flush(&stream, &page)) write();

  constexpr size_t kAtOnce = 4096;
  // 5000 samples go in as 4096, 904 and then 0. The empty round is needed: it makes the encoder
  // give out what it still holds and mark the end.
  for (size_t at = 0, length = channels[0].size();; at += kAtOnce) {
    size_t count = at < length ? std::min(kAtOnce, length - at) : 0;
    if (count > 0) {
      float** buffer = vorbis_analysis_buffer(&state, static_cast<int>(count));
      for (size_t i = 0; i < channels.size(); ++i)
        std::copy_n(channels[i].begin() + static_cast<ptrdiff_t>(at), count, buffer[i]);
    }
    vorbis_analysis_wrote(&state, static_cast<int>(count));  // none says that it was the last
    while (vorbis_analysis_blockout(&state, &block) == 1) {
      vorbis_analysis(&block, nullptr);
      vorbis_bitrate_addblock(&block);
      // Packets gather in the stream until a page is full; the flush after the loop writes the
      // last, partly filled one.
      for (ogg_packet packet; vorbis_bitrate_flushpacket(&state, &packet);) {
        ogg_stream_packetin(&stream, &packet);
        while (ogg_stream_pageout(&stream, &page)) write();
      }
    }
    if (count == 0) break;
  }
  while (ogg_stream_flush(&stream, &page)) write();

  // In reverse order of setting up; info goes last because the encoder's state refers to it.
  ogg_stream_clear(&stream);
  vorbis_block_clear(&block);
  vorbis_dsp_clear(&state);
  vorbis_comment_clear(&comment);
  vorbis_info_clear(&info);
  return file;
}
