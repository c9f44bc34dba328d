// Bytes that come from outside and mean harm, or are merely damaged.

#include <SDL_image.h>
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <unistd.h>

#include <chrono>

#include "engine/data/Bundle.h"
#include "engine/data/Cipher.h"
#include "engine/data/Files.h"
#include "engine/data/SettingsStore.h"
#include "engine/data/Zip.h"
#include "engine/draw/Atlas.h"
#include "engine/net/Http.h"
#include "engine/net/WebSocket.h"
#include "engine/sound/Sound.h"
#include "tests/Play.h"
#include "tests/tools/Peer.h"

namespace {

using Clock = std::chrono::steady_clock;

// Real time on a clock that can't be set back, so a limit measured with it holds while the
// machine's date changes.
double Seconds(Clock::time_point since) {
  return std::chrono::duration<double>(Clock::now() - since).count();
}

// The kernel keeps the peak, in kilobytes, and it does not fall when memory is freed. The
// difference of two calls is thus only what the peak grew by in between, even if all of it was
// given back since.
long MostMegabytes() {
  rusage used{};
  getrusage(RUSAGE_SELF, &used);
  return used.ru_maxrss / 1024;
}

// Highest byte first, as PNG wants its numbers: 20,000 is 0x4E20 and becomes 00 00 4E 20. The
// shift must be signed, since the loop ends when it reaches -8.
std::string Big(uint32_t number) {
  std::string bytes;
  for (int shift = 24; shift >= 0; shift -= 8) bytes += static_cast<char>(number >> shift);
  return bytes;
}

// A picture that promises a size and holds nothing of it.
std::string Png(uint32_t width, uint32_t height) {
  // Length, name, content and checksum, in the order of a PNG chunk. The checksum is plain zero
  // and not worked out from the content.
  auto part = [](const std::string& name, const std::string& content) {
    return Big(static_cast<uint32_t>(content.size())) + name + content + Big(0);
  };
  // The header's tail holds zeros, so its length of 5 is given; as a bare literal it would end at
  // the first of them.
  return "\x89PNG\r\n\x1a\n" + part("IHDR", Big(width) + Big(height) + std::string("\x08\x06\0\0\0", 5)) +
         part("IDAT", "x") + part("IEND", "");
}

// The size is four raw bytes, height before width. The header's length, 0x0b, counts itself: 2 + 1
// + 4 + 4 = 11, so a size of another length would put the rest out of step.
std::string Jpeg(const std::string& size, const std::string& rest) {
  return "\xff\xd8\xff\xc0" + std::string("\0\x0b\x08", 3) + size + std::string("\x01\x01\x11\0", 4) + rest;
}

bool IsPicture(const std::string& bytes) { return Sprites::FromBytes(bytes) != nullptr; }

// It goes by way of a file, as the bundle is opened by its path. A bundle that opens still counts
// as refused unless one of its clips really starts to play.
bool HasSound(const std::string& bundle) {
  std::string path = App::Settings().data + "/b";
  Files::Write(path, bundle);
  auto opened = Bundle::Open(path);
  if (!opened) return false;
  for (const SoundClipPtr& clip : opened->Sounds())
    if (Sound::Play(clip).IsAlive()) return true;
  return false;
}

// The pixel file is left empty, so that the index alone makes the promises. An atlas that loads
// counts only if its first sprite has pixels; begin() needs at least one sprite, and each index
// below names one.
bool IsAtlas(const std::string& index) {
  std::string path = App::Settings().data + "/a";
  Files::Write(path + ".json", index);
  Files::Write(path + ".rgba", "");
  auto atlas = Atlas::Load(path);
  return atlas && !atlas->sprites().begin()->second->texture->Pixels().empty();
}

// An empty answer from Unpack is taken for success, anything else for a refusal.
bool Unpacks(const std::string& bytes) {
  std::string path = App::Settings().data + "/z.zip";
  Files::Write(path, bytes);
  return Zip::Unpack(path, App::Settings().data + "/z").empty();
}

}  // namespace

// Each is refused at once, without much memory, and the engine runs on with what it has saved.
TEST(Outside, HarmfulBytesAreRefused) {
  struct Case {
    const char* what;
    bool (*takes)(const std::string&);
    std::string bytes;
  };
  const std::string scan = "\xff\xda", end = "\xff\xd9";
  std::string scans;
  // Ten bytes a scan, so 30,000 of them make a mere 300,000 bytes, yet each asks for another pass
  // over 2047 x 2047 pixels. The length is given because the string holds zeros.
  for (int i = 0; i < 30'000; ++i) scans += scan + std::string("\0\x08\x01\x01\0\0\x3f\0", 8);
  // The promises are far over the limits below: 20,000 x 20,000 pixels of four bytes are 1.6 GB,
  // where 100 MB are allowed.
  const Case cases[] = {
      {"a cut picture", IsPicture,
       Cipher::FromBase64("iVBORw0KGgoAAAANSUhEUgAAAAkAAAAHEAIAAAAFaSx0AAAABGdBTUE=")},
      {"a picture of 20000 x 20000", IsPicture, Png(20'000, 20'000)},
      {"a photo of 65535 x 65535", IsPicture, Jpeg("\xff\xff\xff\xff", scan + end)},
      {"a photo that is drawn 30000 times", IsPicture, Jpeg("\x07\xff\x07\xff", scans + end)},
      {"a photo without an end", IsPicture, Jpeg(std::string("\0\x10\0\x10", 4), scan)},
      {"a picture of another kind", IsPicture, "<svg width='30000' height='30000'/>"},
      {"a sound whose parts go round", HasSound,
       Cipher::FromBase64("QlVORExFMQoUAAAAW1sic291bmQveCIsIDIwXV0gICBSSUZGAAAAAFdBVkVmYWtl+P///w==")},
      {"a border without a size", IsAtlas,
       R"({"width":64,"height":64,"sprites":[{"name":"a","w":20,"h":20,"border":[1]}]})"},
      {"a border wider than its sprite", IsAtlas,
       R"({"width":64,"height":64,"sprites":[{"name":"a","w":20,"h":20,"width":20,"height":20,"border":[1e9]}]})"},
      {"an atlas without its pixels", IsAtlas,
       R"({"width":16384,"height":16384,"sprites":[{"name":"a","w":1,"h":1,"width":1,"height":1}]})"},
      {"an archive that needs gigabytes to unpack", Unpacks,
       Cipher::FromBase64(
           "UEsDBD8AAgAOAAAAISh6ZQgpIQAAANAHAAABAAAAYQkEBQBdAAAA8AA8b/u//qOxXuX4P7KoHe53nv//"
           "iioAAFBLAQI/Az8AAgAOAAAAISh6ZQgpIQAAANAHAAABAAAAAAAAAAAAAACAAQAAAABhUEsFBgAAAAABAAEALwAAAEAA"
           "AAAAAA==")},
  };
  for (const Case& one : cases) {
    Play play;
    // A run that a signal ends fails its test, so the alarm turns a case that hangs into a failure
    // of that case, and the loop goes on to the next one.
    play.RunEngine([&] {
      SCOPED_TRACE(one.what);
      alarm(10);  // for one that never ends
      // Saved before the bytes are taken, so that the second run of the same Play can tell whether
      // they cost the player anything.
      SettingsStore::SetInt("kept", 1);
      long before = MostMegabytes();
      auto start = Clock::now();
      EXPECT_FALSE(one.takes(one.bytes));
      EXPECT_LT(Seconds(start), 1);
      EXPECT_LT(MostMegabytes() - before, 100);
      // One more frame, to see that the engine still runs after the refusal.
      App::Step(0.1);
    });
    play.RunEngine([] { EXPECT_EQ(SettingsStore::GetInt("kept"), 1); });
  }
}

// The counterpart of the refusals above: a reader that turned everything down would pass those,
// but not this.
TEST(Outside, SoundPicturesAreTaken) {
  EngineTest engine;
  std::string path = App::Settings().data + "/picture";
  SDL_Surface* red = SDL_CreateRGBSurfaceWithFormat(0, 30, 20, 24, SDL_PIXELFORMAT_RGB24);
  SDL_FillRect(red, nullptr, SDL_MapRGB(red->format, 255, 0, 0));
  // The plus turns the lambda into a plain function pointer; without it the two entries would
  // differ in type and the list could not be deduced.
  for (auto save :
       {&IMG_SavePNG, +[](SDL_Surface*from, const char*to) { return IMG_SaveJPG(from, to, 90); }}) {
    ASSERT_EQ(save(red, path.c_str()), 0);
    // The path has no extension and only bytes are handed over, so the kind of picture must be
    // told from its content.
    SpritePtr sprite = Sprites::FromBytes(*Files::Read(path));
    ASSERT_TRUE(sprite);
    EXPECT_EQ(sprite->size, Vec2(30, 20));
    // The lowest byte of a pixel is its red. JPEG loses a little, hence 250 and not 255.
    EXPECT_GT(sprite->texture->Pixels()[0] & 255, 250);
  }
  SDL_FreeSurface(red);
}

TEST(Outside, SomebodyWhoTalksWithoutEndDoesNotStopTheFrames) {
  // kWord is a whole text message of one letter. kBegin opens a message without ending it, and
  // kNothing carries it on with no content and no end. The lengths are given because of the zeros.
  constexpr std::string_view kWord("\x81\x01x", 3), kBegin("\x01\0", 2), kNothing("\0\0", 2);
  for (std::string_view babble : {kWord, kNothing}) {
    Peer peer([=](const Peer::Line& line) {
      line.AgreeToSocket();
      std::string many;
      while (many.size() < 60'000) many += babble;
      // A continuation is valid only inside a message that has begun, so the empty pieces need
      // this first.
      if (babble == kNothing) line.Say(kBegin);
      for (;;) line.Say(many);
    });
    EngineTest engine;
    WebSocket socket;
    int words = 0;
    socket.onText = [&](const std::string&) { ++words; };
    socket.Connect(peer.url("ws"));
    for (int frame = 0; frame < 300 && socket.state() != WebSocket::State::Open; ++frame) App::Step(0.01);
    ASSERT_EQ(socket.state(), WebSocket::State::Open);
    auto start = Clock::now();
    double longest = 0;
    // Half a second of real time, while the peer sends without pause. The slowest single step is
    // what counts, since an average would hide one long halt.
    while (Seconds(start) < 0.5) {
      auto frame = Clock::now();
      App::Step(0.01);
      longest = std::max(longest, Seconds(frame));
    }
    EXPECT_LT(longest, 0.2);
    // Whole words must reach the listener, while the message made of empty pieces never ends and
    // so must not be reported.
    EXPECT_EQ(words > 0, babble == kWord) << "it is heard all the same";
  }
}

// The other address answers with what it was told.
TEST(Outside, ATokenGoesOnlyToTheHostItWasMeantFor) {
  Peer other([](const Peer::Line& line) {
    std::string head = line.Read();
    line.Say("HTTP/1.1 200 OK\r\nConnection: close\r\n\r\nheard " + head);
  });
  struct Case {
    const char *method, *status, *path;  // where it leads; below the host itself when it begins with a slash
    bool arrives, hasToken;
  };
  // Elsewhere, a GET is followed without its token and a POST is not followed at all. On the same
  // host both are followed, token included.
  const Case cases[] = {
      {"GET", "302 Found", "", true, false},
      {"GET", "307 Temporary Redirect", "", true, false},
      {"POST", "307 Temporary Redirect", "", false, false},
      {"POST", "302 Found", "", false, false},
      {"GET", "302 Found", "/there", true, true},
      {"POST", "308 Permanent Redirect", "/there", true, true},
  };
  for (const Case& one : cases) {
    SCOPED_TRACE(std::string(one.method) + " " + one.status + one.path);
    // An empty path stands for the other host. Both target and the case outlive the peer, which
    // holds them by reference, because they are declared before it.
    std::string target = *one.path ? one.path : other.url() + "/there";
    Peer first([&](const Peer::Line& line) {
      std::string head = line.Read();
      // This host plays both parts: the first request is sent on, and one for /there is answered.
      // The spaces make it match the path in the request line only.
      if (head.find(" /there ") != head.npos)
        return line.Say("HTTP/1.1 200 OK\r\nConnection: close\r\n\r\nheard " + head);
      line.Say(std::string("HTTP/1.1 ") + one.status + "\r\nConnection: close\r\nLocation: " + target +
               "\r\n\r\nnot here");
    });
    EngineTest engine;
    HttpHandle request = Http::Send(
        {.url = first.url() + "/here", .method = one.method, .headers = {{"token", "secret"}}, .timeout = 5});
    for (int frame = 0; frame < 1000 && request.IsRunning(); ++frame) App::Step(0.01);
    ASSERT_TRUE(request.Reply());
    EXPECT_EQ(request.Reply()->IsOk(), one.arrives) << request.Reply()->error;
    EXPECT_EQ(request.Reply()->body.starts_with("heard"), one.arrives);
    // The answer repeats the request's head, and the word stands nowhere but in the token's
    // header, so finding it shows that the token was sent.
    EXPECT_EQ(request.Reply()->body.find("secret") != std::string::npos, one.hasToken);
  }
}
