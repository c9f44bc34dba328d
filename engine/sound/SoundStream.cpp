/*
 * Turns the bytes of a sound file into pairs of float samples. Open picks a reader by the first
 * four characters, and its constructor parses the header; one that fails leaves seconds at 0, by
 * which Open rejects it. Both readers hold a share of the bytes and their own place in them, so
 * several streams can play one clip at once. Mono files give the same sample on both sides.
 */
#include "engine/sound/SoundStream.h"

// The library's header defines these for those who want them.
#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <cstdint>
#include <cstring>

namespace {

using Bytes = std::shared_ptr<const std::string>;

// Lowest byte first, for up to four bytes: 0x44 0xAC gives 0xAC44, which is 44100. Bytes beyond
// the end count as 0.
uint32_t Number(const std::string& bytes, size_t at, size_t count) {
  uint32_t number = 0;
  for (size_t i = 0; i < count && at + i < bytes.size(); ++i)
    number |= static_cast<uint32_t>(static_cast<unsigned char>(bytes[at + i])) << 8 * i;
  return number;
}

bool IsUsable(double rate, uint32_t channels) {
  return rate >= 8000 && rate <= 96'000 && (channels == 1 || channels == 2);
}

class PlainSamples : public SoundStream {
 public:
  explicit PlainSamples(Bytes bytes) : bytes_(std::move(bytes)) { FindSamples(); }

  size_t Read(float* out, size_t count) override {
    // After a failed FindSamples count_ is 0, so nothing is read.
    count = std::min(count, count_ - at_);
    for (size_t i = 0; i < count; ++i, ++at_)
      for (size_t side = 0; side < 2; ++side)
        *out++ = Sample(at_ * channels_ + std::min<size_t>(side, channels_ - 1));
    return count;
  }
  void Rewind() override { at_ = 0; }

 private:
  void FindSamples() {
    constexpr uint32_t kPlain = 1, kBits = 16;
    const std::string& wav = *bytes_;
    double pace = 0;
    // Chunks follow the 12 bytes of the RIFF header, each with a name of 4 bytes, a size of 4 and
    // then its content. In 64 bits, adding a size read from the file cannot wrap around.
    for (uint64_t at = 12, part; at + 8 <= wav.size(); at += 8 + part) {
      part = Number(wav, at + 4, 4);
      // The loop's condition keeps this subtraction from going below 0. A chunk that claims more
      // than the file holds ends the search with seconds still 0.
      if (part > wav.size() - at - 8) return;
      // Samples of another kind leave pace at 0, and IsUsable then refuses the data chunk.
      if (wav.compare(at, 4, "fmt ") == 0 && Number(wav, at + 8, 2) == kPlain &&
          Number(wav, at + 22, 2) == kBits) {
        channels_ = Number(wav, at + 10, 2);
        pace = Number(wav, at + 12, 4);
      }
      if (wav.compare(at, 4, "data") != 0) continue;
      if (!IsUsable(pace, channels_)) return;
      rate = pace;
      first_ = at + 8;
      // Two bytes a sample: 176400 bytes in stereo are 44100 pairs. An incomplete pair at the end
      // is dropped.
      count_ = part / (2 * channels_);
      seconds = static_cast<double>(count_) / rate;
      return;
    }
  }
  float Sample(size_t index) const {
    int16_t value;
    // The samples may lie at an odd address, where reading through an int16_t pointer is not
    // allowed.
    std::memcpy(&value, bytes_->data() + first_ + 2 * index, 2);
    return static_cast<float>(value) / 32'768;
  }

  Bytes bytes_;
  size_t first_ = 0, count_ = 0, at_ = 0;
  uint32_t channels_ = 0;
};

class PackedSamples : public SoundStream {
 public:
  explicit PackedSamples(Bytes bytes) : bytes_(std::move(bytes)) {
    // The library is given this object's address as its data source, so the object must stay where
    // it is; copying is deleted below. There is no close call, because the bytes belong to bytes_.
    // With Seek and Tell the file counts as seekable, which the total length and Rewind need.
    ov_callbacks calls{&ReadBytes, &Seek, nullptr, &Tell};
    isOpen_ = ov_open_callbacks(this, &file_, nullptr, 0, calls) == 0;
    // One stream alone, so that its rate and channels stay what they are.
    if (!isOpen_ || ov_streams(&file_) != 1) return;
    const vorbis_info* info = ov_info(&file_, -1);
    if (!info || !IsUsable(static_cast<double>(info->rate), static_cast<uint32_t>(info->channels))) return;
    rate = static_cast<double>(info->rate);
    seconds = static_cast<double>(ov_pcm_total(&file_, -1)) / rate;
  }
  ~PackedSamples() override {
    // Only an opened file may be cleared; the library tidies up after a failed opening itself.
    if (isOpen_) ov_clear(&file_);
  }
  PackedSamples(const PackedSamples&) = delete;

  size_t Read(float* out, size_t count) override {
    size_t done = 0;
    while (done < count) {
      float** channels = nullptr;
      int stream = 0;
      // One call may give fewer pairs than asked for, so the loop goes on until the buffer is
      // full. A hole is a gap in the data, after which decoding continues; 0 is the end, and other
      // errors are treated like it.
      long got = ov_read_float(&file_, &channels, static_cast<int>(count - done), &stream);
      if (got == OV_HOLE) continue;
      if (got <= 0) break;
      // In mono the last channel is also the first.
      const float *left = channels[0], *right = channels[ov_info(&file_, -1)->channels - 1];
      for (long i = 0; i < got; ++i) *out++ = left[i], *out++ = right[i];
      done += static_cast<size_t>(got);
    }
    return done;
  }
  void Rewind() override { ov_pcm_seek(&file_, 0); }

 private:
  static size_t ReadBytes(void* to, size_t size, size_t count, void* self) {
    auto* stream = static_cast<PackedSamples*>(self);
    // Seek keeps place_ within the bytes, so this cannot go below 0. Like fread, the result counts
    // whole items, and 0 means the end.
    size_t bytes = std::min(size * count, stream->bytes_->size() - stream->place_);
    std::memcpy(to, stream->bytes_->data() + stream->place_, bytes);
    stream->place_ += bytes;
    return size ? bytes / size : 0;
  }
  static int Seek(void* self, ogg_int64_t offset, int from) {
    auto* stream = static_cast<PackedSamples*>(self);
    auto size = static_cast<ogg_int64_t>(stream->bytes_->size());
    ogg_int64_t to = offset + (from == SEEK_END   ? size
                               : from == SEEK_CUR ? static_cast<ogg_int64_t>(stream->place_)
                                                  : 0);
    // The very end is a valid place: the library goes there to learn the size. A refused seek
    // leaves place_ as it was.
    if (to < 0 || to > size) return -1;
    stream->place_ = static_cast<size_t>(to);
    return 0;
  }
  static long Tell(void* self) { return static_cast<long>(static_cast<PackedSamples*>(self)->place_); }

  Bytes bytes_;
  size_t place_ = 0;
  OggVorbis_File file_{};
  bool isOpen_ = false;
};

}  // namespace

std::unique_ptr<SoundStream> SoundStream::Open(std::shared_ptr<const std::string> bytes) {
  std::unique_ptr<SoundStream> stream;
  if (!bytes || bytes->size() > kLargest) return nullptr;
  if (bytes->starts_with("RIFF"))
    stream = std::make_unique<PlainSamples>(std::move(bytes));
  else if (bytes->starts_with("OggS"))
    stream = std::make_unique<PackedSamples>(std::move(bytes));
  bool isGood = stream && stream->seconds > 0 && stream->seconds <= kLongest;
  // Without std::move the conditional would try to copy the unique_ptr, which cannot be copied.
  return isGood ? std::move(stream) : nullptr;
}
