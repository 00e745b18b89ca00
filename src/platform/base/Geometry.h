// Small value types for places, sizes and colours. World axes: x to the right, y up.
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace vorpex
{

// A plain aggregate that starts at (0, 0). Equality is exact, so two results that differ only by
// rounding compare unequal.
struct Vector2 {
    float x = 0;
    float y = 0;
    bool operator==(const Vector2&) const = default;
    Vector2 operator+(Vector2 o) const { return {x + o.x, y + o.y}; }
    Vector2 operator-(Vector2 o) const { return {x - o.x, y - o.y}; }
    Vector2 operator-() const { return {-x, -y}; }
    Vector2 operator*(float f) const { return {x * f, y * f}; }
    // Multiplies component by component: (2, 3) * (4, 5) is (8, 15). The scalar product is Dot.
    Vector2 operator*(Vector2 o) const { return {x * o.x, y * o.y}; }
    Vector2 operator/(float f) const { return {x / f, y / f}; }
    Vector2& operator+=(Vector2 o) { return *this = *this + o; }
    Vector2& operator-=(Vector2 o) { return *this = *this - o; }
    Vector2& operator*=(float f) { return *this = *this * f; }
    // Needs no square root, so it is the cheaper choice for comparing a length with a squared
    // limit.
    float SquaredLength() const { return x * x + y * y; }
    float Length() const { return std::sqrt(SquaredLength()); }
    /// The same direction with length 1; zero stays zero.
    Vector2 Normalized() const
    {
        const float length = Length();
        // (3, 4) has length 5 and becomes (0.6, 0.8). Lengths up to 1e-5 count as zero too, which
        // keeps the division away from zero and tiny divisors.
        return length > 1e-5f ? *this / length : Vector2{};
    }
};

inline float Dot(Vector2 a, Vector2 b)
{
    return a.x * b.x + a.y * b.y;
}
inline float Distance(Vector2 a, Vector2 b)
{
    return (a - b).Length();
}

struct Vector3 {
    float x = 0;
    float y = 0;
    float z = 0;
    Vector3() = default;
    constexpr Vector3(float argX, float argY, float argZ = 0) : x(argX), y(argY), z(argZ) {}
    // Implicit on purpose of use: a Vector2 can stand wherever a Vector3 is expected and then lies
    // at z = 0. XY() goes the other way and drops z.
    constexpr Vector3(Vector2 v, float argZ = 0) : x(v.x), y(v.y), z(argZ) {}
    bool operator==(const Vector3&) const = default;
    Vector2 XY() const { return {x, y}; }
    Vector3 operator+(Vector3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    Vector3 operator-(Vector3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    Vector3 operator-() const { return {-x, -y, -z}; }
    Vector3 operator*(float f) const { return {x * f, y * f, z * f}; }
    Vector3 operator/(float f) const { return {x / f, y / f, z / f}; }
    Vector3& operator+=(Vector3 o) { return *this = *this + o; }
    Vector3& operator-=(Vector3 o) { return *this = *this - o; }
    float SquaredLength() const { return x * x + y * y + z * z; }
    float Length() const { return std::sqrt(SquaredLength()); }
    Vector3 Normalized() const
    {
        const float length = Length();
        return length > 1e-5f ? *this / length : Vector3{};
    }
};

inline float Clamp01(float value)
{
    return std::clamp(value, 0.0f, 1.0f);
}
inline float LerpUnclamped(float from, float to, float t)
{
    // `t` may leave 0 to 1 and then extrapolates: from 10 to 20 with t = 1.5 gives 25.
    return from + (to - from) * t;
}
inline float Lerp(float from, float to, float t)
{
    // Clamping `t` keeps the result between the ends: from 10 to 20 with t = 1.5 gives 20.
    return LerpUnclamped(from, to, Clamp01(t));
}
// Works for types with +, - and * float, such as Vector2, Vector3 and Color. Plain floats prefer
// the overload above.
template <class V> V LerpUnclamped(const V& from, const V& to, float t)
{
    return from + (to - from) * t;
}
template <class V> V Lerp(const V& from, const V& to, float t)
{
    return LerpUnclamped(from, to, Clamp01(t));
}

/// Colour channels from 0 to 1, not multiplied by alpha.
struct Color {
    // A default colour is opaque white, which leaves another colour unchanged when multiplied with
    // it.
    float r = 1;
    float g = 1;
    float b = 1;
    float a = 1;
    bool operator==(const Color&) const = default;
    // The operators treat alpha like the other channels and don't clamp, so sums may pass 1 and
    // differences may fall below 0. ToByteChannel clamps at conversion.
    Color operator+(Color o) const { return {r + o.r, g + o.g, b + o.b, a + o.a}; }
    Color operator-(Color o) const { return {r - o.r, g - o.g, b - o.b, a - o.a}; }
    Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    Color operator*(float f) const { return {r * f, g * f, b * f, a * f}; }
    // Replaces alpha alone, whereas `* f` would scale the colour channels as well.
    Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }

    static constexpr Color White() { return {1, 1, 1, 1}; }
    static constexpr Color Black() { return {0, 0, 0, 1}; }
    static constexpr Color Clear() { return {0, 0, 0, 0}; }
};

/// Colour with 8-bit channels, as vertices and pixels hold it.
struct Color32 {
    std::uint8_t r = 255;
    std::uint8_t g = 255;
    std::uint8_t b = 255;
    std::uint8_t a = 255;
    bool operator==(const Color32&) const = default;
};

inline std::uint8_t ToByteChannel(float channel)
{
    // Clamps first, because a value outside 0 to 255 wouldn't fit the byte. Rounding instead of
    // cutting turns 0.999 (254.745) into 255, not 254.
    return static_cast<std::uint8_t>(std::nearbyint(Clamp01(channel) * 255.0f));
}
inline Color32 ToColor32(Color c)
{
    return {ToByteChannel(c.r), ToByteChannel(c.g), ToByteChannel(c.b), ToByteChannel(c.a)};
}
inline Color ToColor(Color32 c)
{
    // Dividing by 255 maps 255 to exactly 1, and ToColor32 brings each byte back unchanged.
    return {c.r / 255.0f, c.g / 255.0f, c.b / 255.0f, c.a / 255.0f};
}

/// An axis-aligned rectangle; (x, y) is its corner with the smallest coordinates.
struct Rect {
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;
    bool operator==(const Rect&) const = default;

    // The corners aren't sorted: a `min` beyond `max` gives a negative size.
    static Rect FromMinMax(Vector2 min, Vector2 max) { return {min.x, min.y, max.x - min.x, max.y - min.y}; }
    Vector2 Min() const { return {x, y}; }
    Vector2 Max() const { return {x + width, y + height}; }
    Vector2 Size() const { return {width, height}; }
    Vector2 Center() const { return {x + width / 2, y + height / 2}; }
    // The lower edges belong to the rectangle and the upper ones don't. With x = 0 and width = 2,
    // 0 is inside and 2 is outside, so a point on a shared edge isn't counted in both neighbours.
    bool Contains(Vector2 p) const { return p.x >= x && p.x < x + width && p.y >= y && p.y < y + height; }
    bool Overlaps(const Rect& o) const
    {
        // The comparisons are strict, so rectangles that only touch along an edge don't overlap.
        return o.x < x + width && o.x + o.width > x && o.y < y + height && o.y + o.height > y;
    }
    /// The smallest rectangle that contains both.
    Rect Joined(const Rect& o) const
    {
        // An empty rectangle still counts with its corner: joining {0, 0, 0, 0} with {5, 5, 1, 1}
        // gives {0, 0, 6, 6}.
        return FromMinMax({std::min(x, o.x), std::min(y, o.y)},
                          {std::max(x + width, o.x + o.width), std::max(y + height, o.y + o.height)});
    }
    // Moves each side outwards, so the centre stays: {0, 0, 4, 2} grown by 1 is {-1, -1, 6, 4}. A
    // negative `by` shrinks.
    Rect Grown(float by) const { return {x - by, y - by, width + 2 * by, height + 2 * by}; }
};

/// x' = a x + c y + tx, y' = b x + d y + ty.
struct Affine2D {
    // (a, b) is where the x axis goes and (c, d) where the y axis goes. The defaults form the
    // identity.
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;
    bool operator==(const Affine2D&) const = default;

    static Affine2D FromPose(Vector2 position, float degrees, Vector2 scale)
    {
        const float radians = degrees * 0.017453292519943295f;
        const float cosine = degrees == 0 ? 1.0f : std::cos(radians);
        const float sine = degrees == 0 ? 0.0f : std::sin(radians);
        // Scales first, then rotates counterclockwise, then moves. With 90 degrees and scale (2,
        // 3), the point (1, 0) lands, up to rounding, at `position` + (0, 2).
        return {cosine * scale.x, sine * scale.x, -sine * scale.y, cosine * scale.y, position.x, position.y};
    }
    Vector2 Point(Vector2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    // Leaves out the translation, as offsets and axes have no place of their own.
    Vector2 Direction(Vector2 v) const { return {a * v.x + c * v.y, b * v.x + d * v.y}; }
    /// Applies `inner` first, then this.
    Affine2D operator*(const Affine2D& inner) const
    {
        // The inner axes are directions, but the inner translation is a point, so only it picks up
        // this transform's tx and ty. Scale 2 after a move by (3, 0) moves by (6, 0).
        const Vector2 x = Direction({inner.a, inner.b});
        const Vector2 y = Direction({inner.c, inner.d});
        const Vector2 t = Point({inner.tx, inner.ty});
        return {x.x, x.y, y.x, y.y, t.x, t.y};
    }
    // The factor by which areas grow; it is negative when the transform mirrors.
    float Determinant() const { return a * d - b * c; }
    /// A transform with scale 0 has no true inverse; the result then maps every point to the local origin.
    Affine2D Inverse() const
    {
        const float determinant = Determinant();
        if (determinant == 0)
            return {0, 0, 0, 0, 0, 0};
        const float f = 1 / determinant;
        Affine2D inverse{d * f, -b * f, -c * f, a * f, 0, 0};
        // The inverse must send (tx, ty) back to the origin, so its translation is that vector
        // through the inverted axes, negated. For scale 2 and translation (6, 4), the axes shrink
        // by 0.5 and the translation becomes (-3, -2).
        const Vector2 t = inverse.Direction({tx, ty});
        inverse.tx = -t.x;
        inverse.ty = -t.y;
        return inverse;
    }
};

} // namespace vorpex
