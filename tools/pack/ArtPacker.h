#pragma once

#include <string>

// Turns a folder of drawings into an atlas. A drawing is an SVG file whose size is its size on the canvas; on
// its root it may say data-border="left bottom right top" and data-pivot="x y". Inside it
//   <part src="face" x="10" y="20" scale="1.2" turn="15" skin="#ffcc99"/>
// draws parts/face.svg, in which $skin stands for the colour given; $name is also a colour of the palette.
// The part's root may give defaults. Shapes are lit (see Light); what parts/shared.svg defines, patterns of
// wood and tiles for instance, every drawing may use.
class ArtPacker {
 public:
  ArtPacker(std::string artFolder, std::string cacheFolder);

  // Draws again only what has changed. Throws with file and line of a mistake.
  void Pack(const std::string& atlas, const std::string& output);
  // One drawing, from anywhere, as a PNG file without transparency.
  std::string Picture(const std::string& file);

 private:
  std::string art_, cache_;
};
