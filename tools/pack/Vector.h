#pragma once

#include <cstdint>
#include <pugixml.hpp>
#include <string>
#include <vector>

struct Extent {
  float width = 0, height = 0;
};

// A drawing made of shapes, read by librsvg. Throws what is wrong with it.
class Vector {
 public:
  explicit Vector(pugi::xml_node drawing);
  explicit Vector(const std::string& svg);
  ~Vector();
  Vector(const Vector&) = delete;
  Vector& operator=(const Vector&) = delete;

  // How large an element is, without the scale of the groups around it.
  Extent ExtentOf(const std::string& id) const;
  // The drawing in so many pixels, colours multiplied by alpha.
  std::vector<uint32_t> Pixels(int width, int height) const;
  // A PNG file of such pixels, without their alpha.
  static std::string Png(std::vector<uint32_t> pixels, int width, int height);

 private:
  void Read(const std::string& svg);
  struct _RsvgHandle* handle_ = nullptr;
};

std::string WriteXml(pugi::xml_node node);
