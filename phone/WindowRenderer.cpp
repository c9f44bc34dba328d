// Draws by the browser's GPU. Everything costs a phone's processor more than a desktop's: a picture's corners
// go out in one piece, and large pictures come in over several frames.
#include <GLES3/gl3.h>
#include <SDL.h>
#include <emscripten/html5.h>

#include <cmath>
#include <stdexcept>
#include <unordered_set>
#include <utility>

#include "engine/draw/Pixels.h"
#include "engine/draw/Renderer.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/time/Calm.h"

extern "C" {
void BrowserPicture(GLuint texture, const char* path, double offset, int width, int height);
int BrowserPictureIsHere(GLuint texture);
void BrowserPictureStop(GLuint texture);
void BrowserPictureStep(double seconds);
int BrowserPicturesLeft();
void BrowserShown();
}

namespace {

constexpr size_t kMostPixels = 24'000'000;  // of pictures on the GPU, about 100 MB, while some can be spared
constexpr int kUnused = 300;                // frames
constexpr int kMostQuads = 16'000;          // by one list of their corners
constexpr double kPatience = 10'000;        // milliseconds

// One for the whole run: the window's own ears hang on the canvas, and go with its context.
void MakeContext() {
  static EMSCRIPTEN_WEBGL_CONTEXT_HANDLE context = 0;
  if (context) return;
  EmscriptenWebGLContextAttributes wanted;
  emscripten_webgl_init_context_attributes(&wanted);
  wanted.majorVersion = 2;
  wanted.alpha = wanted.depth = wanted.antialias = false;
  context = emscripten_webgl_create_context("#canvas", &wanted);
  if (context <= 0 || emscripten_webgl_make_context_current(context) != EMSCRIPTEN_RESULT_SUCCESS)
    throw std::runtime_error("this browser lets nobody draw");
}

GLuint Compile(GLenum kind, const char* source) {
  GLuint shader = glCreateShader(kind);
  glShaderSource(shader, 1, &source, nullptr);
  glCompileShader(shader);
  return shader;
}

struct Corner {
  Vec2 at, in;  // on the screen, and in the texture from 0 to 1
  uint32_t color;
};

class PageRenderer : public Renderer {
 public:
  PageRenderer() {
    MakeContext();
    GLuint program = glCreateProgram();
    glAttachShader(program, Compile(GL_VERTEX_SHADER, R"(#version 300 es
      uniform vec2 screen;
      layout(location = 0) in vec2 at;
      layout(location = 1) in vec2 within;
      layout(location = 2) in vec4 color;
      out vec2 place;
      out vec4 tint;
      void main() {
        gl_Position = vec4(at / screen * vec2(2, -2) + vec2(-1, 1), 0, 1);
        place = within;
        tint = color;
      })"));
    glAttachShader(program, Compile(GL_FRAGMENT_SHADER, R"(#version 300 es
      precision mediump float;
      uniform sampler2D picture;
      in highp vec2 place;
      in vec4 tint;
      out vec4 color;
      void main() { color = texture(picture, place) * tint; })"));
    glLinkProgram(program);
    glUseProgram(program);
    screen_ = glGetUniformLocation(program, "screen");

    std::vector<uint16_t> order;
    for (int first = 0; first < kMostQuads * 4; first += 4)
      for (int corner : {0, 1, 2, 0, 2, 3}) order.push_back(static_cast<uint16_t>(first + corner));
    GLuint buffers[2];
    glGenBuffers(2, buffers);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers[0]);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(order.size() * sizeof(uint16_t)),
                 order.data(), GL_STATIC_DRAW);
    glBindBuffer(GL_ARRAY_BUFFER, buffers[1]);
    auto part = [](GLuint index, int count, GLenum kind, size_t offset) {
      glEnableVertexAttribArray(index);
      glVertexAttribPointer(index, count, kind, kind == GL_UNSIGNED_BYTE, sizeof(Corner),
                            reinterpret_cast<const void*>(offset));
    };
    part(0, 2, GL_FLOAT, offsetof(Corner, at));
    part(1, 2, GL_FLOAT, offsetof(Corner, in));
    part(2, 4, GL_UNSIGNED_BYTE, offsetof(Corner, color));
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glEnable(GL_SCISSOR_TEST);

    static constexpr uint32_t kWhite = 0xffffffff;
    white_ = Make(1, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, &kWhite);
    Texture::fetch = [this](const Texture& texture) { Find(texture); };
  }
  ~PageRenderer() override {
    Texture::fetch = nullptr;
    for (Held* held : held_) {
      if (!held->isHere) BrowserPictureStop(held->name);
      held->renderer = nullptr;
    }
  }

  void Render(const Painter& painter, Color background) override {
    ++frame_;
    BrowserPictureStep(IsFrameLong(1.5) ? 0 : NewInThisFrame());  // at least a part of one
    if (pixels_ > kMostPixels) MakeRoom();
    isWaiting_ = false;
    corners_.clear();
    runs_.clear();
    for (const DrawQuad& quad : painter.quads()) Add(quad);
    if (MustWait()) return;

    glViewport(0, 0, painter.width(), painter.height());
    glUniform2f(screen_, static_cast<float>(painter.width()), static_cast<float>(painter.height()));
    glScissor(0, 0, painter.width(), painter.height());
    glClearColor(background.r, background.g, background.b, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    ScreenRect clip{0, 0, painter.width(), painter.height()};
    size_t sent = 0, end = 0;  // the corners that are on the GPU
    for (const Run& run : runs_) {
      if (run.first + run.count > end) {
        sent = run.first;
        end = std::min(corners_.size() / 4, sent + kMostQuads);
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>((end - sent) * 4 * sizeof(Corner)),
                     &corners_[sent * 4], GL_STREAM_DRAW);
      }
      if (!(clip == run.clip)) {
        clip = run.clip;
        glScissor(clip.x0, painter.height() - clip.y1, std::max(0, clip.x1 - clip.x0),
                  std::max(0, clip.y1 - clip.y0));
      }
      glBindTexture(GL_TEXTURE_2D, run.texture);
      glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(run.count * 6), GL_UNSIGNED_SHORT,
                     reinterpret_cast<const void*>((run.first - sent) * 6 * sizeof(uint16_t)));
    }
  }
  bool IsSettled() const override { return !isWaiting_; }

 private:
  // A texture on the GPU; kept by the game's texture, which may outlive the renderer.
  struct Held {
    PageRenderer* renderer;
    GLuint name;
    size_t pixels;
    int usedIn = 0;
    bool isHere = true, canComeAgain = false;

    ~Held() {
      if (renderer) renderer->Drop(*this);
    }
  };
  // Nobody should see a restaurant without its furniture: what was there stays until a new scene has all its
  // pictures.
  bool MustWait() {
    if (Scenes::Active() == shownScene_) return false;
    if (Scenes::Active() != newScene_) {
      newScene_ = Scenes::Active();
      newSince_ = emscripten_get_now();
    }
    bool isWhole = !isWaiting_ && !BrowserPicturesLeft();
    if (!isWhole && emscripten_get_now() < newSince_ + kPatience) return isWaiting_ = true;
    shownScene_ = newScene_;
    BrowserShown();
    return false;
  }
  // Neighbours of one texture go out together.
  struct Run {
    GLuint texture;
    ScreenRect clip;
    size_t first, count;  // quads
  };

  static GLuint Make(int width, int height) {
    GLuint name = 0;
    glGenTextures(1, &name);
    glBindTexture(GL_TEXTURE_2D, name);
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, width, height);
    for (GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
      glTexParameteri(GL_TEXTURE_2D, side, GL_CLAMP_TO_EDGE);
    for (GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
      glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
    return name;
  }
  void Drop(Held& held) {
    if (!held.isHere) BrowserPictureStop(held.name);
    glDeleteTextures(1, &held.name);
    pixels_ -= held.pixels;
    held_.erase(&held);
    held.renderer = nullptr;
  }
  // Lets go what has not been seen for a while and can be fetched again.
  void MakeRoom() {
    for (Held* held : std::vector(held_.begin(), held_.end()))
      if (held->canComeAgain && held->usedIn < frame_ - kUnused) Drop(*held);
  }

  Held& Find(const Texture& texture) {
    auto* known = static_cast<Held*>(texture.onDevice.get());
    if (!known || known->renderer != this) {
      int width = texture.width(), height = texture.height();
      auto made = std::make_shared<Held>(this, Make(width, height),
                                         static_cast<size_t>(width) * static_cast<size_t>(height));
      known = made.get();
      held_.insert(known);
      pixels_ += known->pixels;
      if (const PixelFile& file = texture.file(); !file.path.empty()) {
        known->isHere = false;
        known->canComeAgain = true;
        BrowserPicture(known->name, file.path.c_str(), static_cast<double>(file.offset), width, height);
      } else {
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE,
                        texture.Pixels().data());
        texture.Release();
      }
      texture.onDevice = std::move(made);
    }
    known->usedIn = frame_;
    if (!known->isHere) known->isHere = BrowserPictureIsHere(known->name);
    return *known;
  }

  void Add(const DrawQuad& quad) {
    GLuint texture = white_;
    if (quad.texture) {
      Held& held = Find(*quad.texture);
      if (!held.isHere) {
        isWaiting_ = true;
        return;
      }
      texture = held.name;
    }
    // A clock's hand sweeps over the whole drawing; what the texture does not hold of it is clipped away.
    ScreenRect clip = quad.sweep < 1 ? quad.clip.Cut(quad.Bounds()) : quad.clip;
    size_t first = corners_.size() / 4;
    if (runs_.empty() || runs_.back().texture != texture || !(runs_.back().clip == clip) ||
        runs_.back().count + 32 > kMostQuads)
      runs_.push_back({texture, clip, first, 0});

    float w = quad.texture ? static_cast<float>(quad.texture->width()) : 1,
          h = quad.texture ? static_cast<float>(quad.texture->height()) : 1;
    uint32_t color = PackColor(quad.color);
    if (quad.additive) color &= 0xffffff;  // hides nothing of what is below
    auto add = [&](Vec2 at) {
      corners_.push_back(
          {quad.place * at,
           {(quad.source.x + at.x * quad.source.w) / w, (quad.source.y + at.y * quad.source.h) / h},
           color});
    };
    if (quad.sweep >= 1) {
      Rect filled = quad.Filled();
      for (Vec2 corner : {Vec2{0, 0}, Vec2{1, 0}, Vec2{1, 1}, Vec2{0, 1}})
        add({filled.x + corner.x * filled.w, filled.y + corner.y * filled.h});
    } else {
      // A fan from the middle, two slices a quad, cut at the square's edge.
      constexpr int kSlices = 32;
      auto edge = [&](int slice) {
        float angle = quad.sweep * 6.2831853f * static_cast<float>(slice) / kSlices, x = std::sin(angle),
              y = -std::cos(angle), reach = 0.5f / std::max(std::abs(x), std::abs(y));
        return Vec2{0.5f + x * reach, 0.5f + y * reach};
      };
      for (int slice = 0; slice < kSlices; slice += 2)
        for (Vec2 corner : {Vec2{0.5f, 0.5f}, edge(slice), edge(slice + 1), edge(slice + 2)}) add(corner);
    }
    runs_.back().count += corners_.size() / 4 - first;
  }

  GLint screen_ = 0;
  GLuint white_ = 0;
  std::vector<Corner> corners_;
  std::vector<Run> runs_;
  std::unordered_set<Held*> held_;
  size_t pixels_ = 0;
  int frame_ = 0;
  bool isWaiting_ = false;
  std::string shownScene_, newScene_;
  double newSince_ = 0;
};

}  // namespace

std::unique_ptr<Renderer> Renderer::MakeForWindow(SDL_Window*) {
  calmFrames = 1;
  newPerFrame = 0.002;
  longStep = 0.004;
  return std::make_unique<PageRenderer>();
}
