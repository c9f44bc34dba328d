#include <SDL.h>

#include <cmath>
#include <cstring>

#include "engine/data/Log.h"
#include "engine/draw/Pixels.h"
#include "engine/draw/Renderer.h"
#include "engine/time/Calm.h"

namespace {

// Hands the list to the GPU through the library's renderer.
class GpuRenderer : public Renderer {
 public:
  explicit GpuRenderer(SDL_Renderer* renderer) : renderer_(renderer) {
    SDL_BlendMode over = SDL_ComposeCustomBlendMode(
        SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
        SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
    SDL_BlendMode plus =
        SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE, SDL_BLENDOPERATION_ADD,
                                   SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE, SDL_BLENDOPERATION_ADD);
    over_ = over;
    plus_ = plus;
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
  }
  ~GpuRenderer() override {
    *isAlive_ = false;
    SDL_DestroyRenderer(renderer_);  // and all its textures
  }

  void Render(const Painter& painter, Color background) override {
    auto part = [](float v) { return static_cast<Uint8>(v * 255); };
    SDL_SetRenderDrawColor(renderer_, part(background.r), part(background.g), part(background.b), 255);
    SDL_RenderSetClipRect(renderer_, nullptr);
    SDL_RenderClear(renderer_);
    const DrawQuad* first = nullptr;
    for (const DrawQuad& quad : painter.quads()) {
      // Neighbours of one texture go out together.
      if (first && (first->texture != quad.texture || !(ClipOf(*first) == ClipOf(quad)) ||
                    first->additive != quad.additive))
        Flush(*first);
      if (vertices_.empty()) first = &quad;
      Add(quad);
    }
    if (first) Flush(*first);
    SDL_RenderPresent(renderer_);
  }

 private:
  // Kept by a picture, which may outlive the renderer that made it.
  struct Uploaded {
    SDL_Texture* texture;
    std::shared_ptr<bool> isAlive;
    ~Uploaded() {
      if (*isAlive) SDL_DestroyTexture(texture);
    }
  };
  std::shared_ptr<Uploaded> Upload(const uint32_t* pixels, int width, int height) {
    SDL_Texture* made =
        SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, width, height);
    if (!made) {
      Log::Error(std::string("the GPU takes no more pictures: ") + SDL_GetError());
      return nullptr;
    }
    SDL_UpdateTexture(made, nullptr, pixels, width * 4);
    return std::make_shared<Uploaded>(made, isAlive_);
  }
  SDL_Texture* TextureOf(const DrawQuad& quad) {
    if (!quad.texture) {
      static constexpr uint32_t kWhite = 0xffffffff;
      if (!white_) white_ = Upload(&kWhite, 1, 1);
      return white_ ? white_->texture : nullptr;
    }
    auto* held = static_cast<Uploaded*>(quad.texture->onDevice.get());
    if (!held || !*held->isAlive) {
      auto made = Upload(quad.texture->Pixels().data(), quad.texture->width(), quad.texture->height());
      held = made.get();
      quad.texture->onDevice = std::move(made);
      quad.texture->Release();
    }
    return held ? held->texture : nullptr;
  }

  // A clock's hand sweeps over the whole drawing; what the texture does not hold of it is clipped away.
  static ScreenRect ClipOf(const DrawQuad& quad) {
    return quad.sweep < 1 ? quad.clip.Cut(quad.Bounds()) : quad.clip;
  }

  void Add(const DrawQuad& quad) {
    uint32_t tint = PackColor(quad.color);
    SDL_Color color{static_cast<Uint8>(tint), static_cast<Uint8>(tint >> 8), static_cast<Uint8>(tint >> 16),
                    static_cast<Uint8>(tint >> 24)};
    float w = quad.texture ? static_cast<float>(quad.texture->width()) : 1,
          h = quad.texture ? static_cast<float>(quad.texture->height()) : 1;
    auto vertex = [&](Vec2 at) {
      Vec2 place = quad.place * at;
      return SDL_Vertex{
          {place.x, place.y},
          color,
          {(quad.source.x + at.x * quad.source.w) / w, (quad.source.y + at.y * quad.source.h) / h}};
    };
    int base = static_cast<int>(vertices_.size());
    if (quad.sweep >= 1) {
      Rect filled = quad.Filled();
      for (Vec2 corner : {Vec2{0, 0}, Vec2{1, 0}, Vec2{1, 1}, Vec2{0, 1}})
        vertices_.push_back(vertex({filled.x + corner.x * filled.w, filled.y + corner.y * filled.h}));
      for (int index : {0, 1, 2, 0, 2, 3}) indices_.push_back(base + index);
      return;
    }
    // A fan from the middle, cut at the square's edge.
    constexpr int kSlices = 32;
    vertices_.push_back(vertex({0.5f, 0.5f}));
    for (int i = 0; i <= kSlices; ++i) {
      float angle = quad.sweep * 6.2831853f * static_cast<float>(i) / kSlices, x = std::sin(angle),
            y = -std::cos(angle);
      float reach = 0.5f / std::max(std::abs(x), std::abs(y));
      vertices_.push_back(vertex({0.5f + x * reach, 0.5f + y * reach}));
      if (i) indices_.insert(indices_.end(), {base, base + i, base + i + 1});
    }
  }

  void Flush(const DrawQuad& quad) {
    if (SDL_Texture* texture = TextureOf(quad)) {
      ScreenRect clip = ClipOf(quad);
      SDL_Rect area{clip.x0, clip.y0, clip.x1 - clip.x0, clip.y1 - clip.y0};
      SDL_RenderSetClipRect(renderer_, &area);
      SDL_SetTextureBlendMode(texture, quad.additive ? plus_ : over_);
      SDL_RenderGeometry(renderer_, texture, vertices_.data(), static_cast<int>(vertices_.size()),
                         indices_.data(), static_cast<int>(indices_.size()));
    }
    vertices_.clear();
    indices_.clear();
  }

  SDL_Renderer* renderer_;
  SDL_BlendMode over_, plus_;
  std::shared_ptr<bool> isAlive_ = std::make_shared<bool>(true);
  std::shared_ptr<Uploaded> white_;
  std::vector<SDL_Vertex> vertices_;
  std::vector<int> indices_;
};

// Draws in memory and copies what has changed to the window, in its own order of colours.
class CopyRenderer : public Renderer {
 public:
  explicit CopyRenderer(SDL_Window* window) : window_(window) {}

  void Render(const Painter& painter, Color background) override {
    soft_.Render(painter, background);
    // While the window changes its size the two may differ.
    SDL_Surface* screen = SDL_GetWindowSurface(window_);
    if (!screen) return;
    ScreenRect whole = ScreenRect{0, 0, soft_.width(), soft_.height()}.Cut({0, 0, screen->w, screen->h});
    std::vector<SDL_Rect> areas;
    for (const ScreenRect& changed : isLost_ ? std::vector{whole} : soft_.Changed()) {
      ScreenRect area = changed.Cut(whole);
      if (area.IsEmpty()) continue;
      Copy(area, *screen);
      areas.push_back({area.x0, area.y0, area.x1 - area.x0, area.y1 - area.y0});
    }
    isLost_ = false;
    if (!areas.empty()) SDL_UpdateWindowSurfaceRects(window_, areas.data(), static_cast<int>(areas.size()));
  }
  bool IsSettled() const override { return soft_.IsSettled(); }
  void Forget() override { isLost_ = true; }

 private:
  void Copy(const ScreenRect& area, SDL_Surface& screen) {
    int width = area.x1 - area.x0;
    const uint32_t* from = soft_.Pixels().data() + area.y0 * soft_.width() + area.x0;
    char* to =
        static_cast<char*>(screen.pixels) + area.y0 * screen.pitch + area.x0 * screen.format->BytesPerPixel;
    Uint32 order = screen.format->format;
    if (order != SDL_PIXELFORMAT_RGB888 && order != SDL_PIXELFORMAT_ARGB8888) {
      SDL_ConvertPixels(width, area.y1 - area.y0, SDL_PIXELFORMAT_RGBA32, from, soft_.width() * 4, order, to,
                        screen.pitch);
      return;
    }
    for (int y = area.y0; y < area.y1; ++y, from += soft_.width(), to += screen.pitch)
      SwapRow(reinterpret_cast<uint32_t*>(to), from, width);
  }

  SDL_Window* window_;
  SoftRenderer soft_;
  bool isLost_ = false;
};

}  // namespace

std::unique_ptr<Renderer> Renderer::MakeForWindow(SDL_Window* window) {
  // A driver that only imitates a GPU is slower than drawing in memory; it is known by having no DRM device
  // behind it.
  SDL_RWops* device = SDL_RWFromFile("/dev/dri/card0", "rb");
  bool hasGpu = device != nullptr;
  if (device) SDL_RWclose(device);
#ifndef __linux__
  hasGpu = true;
#endif
  if (SDL_Renderer* made =
          hasGpu ? SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC)
                 : nullptr) {
    calmFrames = 1;
    return std::make_unique<GpuRenderer>(made);
  }
  // Else the library would send each picture through an imitated GPU.
  SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
  return std::make_unique<CopyRenderer>(window);
}
