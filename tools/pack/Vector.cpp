/*
 * Reads SVG with librsvg, measures its shapes, draws it into pixels through cairo and writes
 * pixels as PNG. Both constructors end in Read, which makes the handle that measuring and drawing
 * use and that the destructor gives back. Cairo keeps red and blue the other way round from the
 * pixels handed out and taken in here, so they are swapped after drawing and before writing.
 * Errors of librsvg become exceptions through Fail.
 */
#include "tools/pack/Vector.h"

#include <librsvg/rsvg.h>

#include <memory>
#include <stdexcept>

namespace {

[[noreturn]] void Fail(GError* error, const char* otherwise) {
  // The message belongs to the error, so it is copied before the error is freed.
  std::string what = error ? error->message : otherwise;
  g_clear_error(&error);
  throw std::runtime_error(what);
}

void SwapRedAndBlue(std::vector<uint32_t>& pixels) {
  // Alpha and green stay: 0xff112233 becomes 0xff332211. Doing it twice gives the first value
  // again, so it serves both directions.
  for (uint32_t& c : pixels) c = (c & 0xff00ff00) | (c >> 16 & 0xff) | (c & 0xff) << 16;
}

}  // namespace

Vector::Vector(pugi::xml_node drawing) { Read(WriteXml(drawing)); }
Vector::Vector(const std::string& svg) { Read(svg); }
Vector::~Vector() {
  if (handle_) g_object_unref(handle_);
}

void Vector::Read(const std::string& svg) {
  GError* error = nullptr;
  handle_ = rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error);
  if (!handle_) Fail(error, "not a drawing");
}

Extent Vector::ExtentOf(const std::string& id) const {
  RsvgRectangle ink{}, logical{};
  GError* error = nullptr;
  if (!rsvg_handle_get_geometry_for_element(handle_, ("#" + id).c_str(), &ink, &logical, &error))
    Fail(error, "a shape without size");
  // The logical box leaves out the width of strokes, which the ink box would include.
  return {static_cast<float>(logical.width), static_cast<float>(logical.height)};
}

std::vector<uint32_t> Vector::Pixels(int width, int height) const {
  std::vector<uint32_t> pixels(static_cast<size_t>(width) * height);
  std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)> surface(
      cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(pixels.data()),
                                          CAIRO_FORMAT_ARGB32, width, height, width * 4),
      cairo_surface_destroy);
  std::unique_ptr<cairo_t, decltype(&cairo_destroy)> pen(cairo_create(surface.get()), cairo_destroy);
  RsvgRectangle whole{0, 0, static_cast<double>(width), static_cast<double>(height)};
  GError* error = nullptr;
  if (!rsvg_handle_render_document(handle_, pen.get(), &whole, &error)) Fail(error, "cannot be drawn");
  pen.reset();
  // Cairo draws straight into the vector's memory, so the pen is let go and the surface finished
  // before the pixels are touched again.
  cairo_surface_finish(surface.get());
  SwapRedAndBlue(pixels);
  return pixels;
}

std::string Vector::Png(std::vector<uint32_t> pixels, int width, int height) {
  // The pixels came by value, so the caller's stay as they were. RGB24 ignores the top byte: the
  // PNG has no transparency.
  SwapRedAndBlue(pixels);
  std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)> surface(
      cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(pixels.data()), CAIRO_FORMAT_RGB24,
                                          width, height, width * 4),
      cairo_surface_destroy);
  std::string file;
  // Cairo hands over the file piece by piece, so each piece is appended.
  auto write = [](void* out, const unsigned char* bytes, unsigned size) {
    static_cast<std::string*>(out)->append(reinterpret_cast<const char*>(bytes), size);
    return CAIRO_STATUS_SUCCESS;
  };
  if (cairo_surface_write_to_png_stream(surface.get(), write, &file) != CAIRO_STATUS_SUCCESS)
    throw std::runtime_error("cannot be written as PNG");
  return file;
}

std::string WriteXml(pugi::xml_node node) {
  struct Writer : pugi::xml_writer {
    std::string out;
    void write(const void* data, size_t size) override { out.append(static_cast<const char*>(data), size); }
  } writer;
  node.print(writer, "", pugi::format_raw);
  return std::move(writer.out);
}
