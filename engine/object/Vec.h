/*
 * Plain value types for points, colours, boxes and flat transforms; their operators return new
 * values and compare floats exactly.
 */
#pragma once

#include <cstdlib>

struct Vec2 {
  float x = 0, y = 0;
  bool operator==(const Vec2&) const = default;
  Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
  Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
  Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
  Vec2 operator*(float k) const { return {x * k, y * k}; }
  float Length() const;
};

struct Vec3 {
  float x = 0, y = 0, z = 0;
  Vec3() = default;
  Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
  Vec3(Vec2 v) : x(v.x), y(v.y) {}
  // Drops z without a cast: (1, 2, 3) turned into a Vec2 and back is (1, 2, 0).
  operator Vec2() const { return {x, y}; }
  bool operator==(const Vec3&) const = default;
  Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
  Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
  Vec3 operator*(float k) const { return {x * k, y * k, z * k}; }
};

struct Color {
  float r = 1, g = 1, b = 1, a = 1;
  bool operator==(const Color&) const = default;
  Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
  Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
};

// y points up, as everywhere in the game; only the renderer turns it over.
struct Rect {
  float x = 0, y = 0, w = 0, h = 0;
  bool operator==(const Rect&) const = default;
  // All four edges count as inside, so two boxes that share an edge both contain a point on it.
  bool Contains(Vec2 p) const { return p.x >= x && p.x <= x + w && p.y >= y && p.y <= y + h; }
  Vec2 Center() const { return {x + w / 2, y + h / 2}; }
};

// A flat affine transform: moves, turns, scales and mirrors.
struct Matrix {
  float a = 1, b = 0, c = 0, d = 1, x = 0, y = 0;
  bool operator==(const Matrix&) const = default;

  Vec2 operator*(Vec2 p) const { return {a * p.x + c * p.y + x, b * p.x + d * p.y + y}; }
  // The right-hand matrix acts first: a scale by 2 times a move by (3, 0) takes the origin to (6,
  // 0).
  Matrix operator*(const Matrix& m) const {
    return {a * m.a + c * m.b, b * m.a + d * m.b,     a * m.c + c * m.d,
            b * m.c + d * m.d, a * m.x + c * m.y + x, b * m.x + d * m.y + y};
  }
  float Determinant() const { return a * d - b * c; }
  // A transform squeezed to nothing has no inverse; everything then maps to the origin.
  Matrix Inverse() const {
    float det = Determinant();
    if (std::abs(det) < 1e-12f) return {0, 0, 0, 0, 0, 0};
    float k = 1 / det;
    // The last two terms undo the move. For a scale by 2 with x = 6, k is 0.25 and the new x is (0
    // - 12) * 0.25 = -3, so a point at 6 returns to 0.
    return {d * k, -b * k, -c * k, a * k, (c * y - d * x) * k, (b * x - a * y) * k};
  }
};
