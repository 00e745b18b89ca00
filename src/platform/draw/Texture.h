// Pictures in graphics memory.
#pragma once

#include "platform/base/Geometry.h"
#include "platform/draw/PackedPicture.h"
#include "platform/scene/Asset.h"

#include <cstdint>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

namespace vorpex
{

/// 32-bit pixels; row 0 is the top.
struct PixelImage {
    int width = 0;
    int height = 0;
    std::vector<Color32> pixels; // colours not multiplied by alpha
    Color32 At(int x, int y) const { return pixels[static_cast<std::size_t>(y) * width + x]; }
    /// Throws std::out_of_range when the part reaches beyond the image.
    PixelImage Cut(int x, int y, int partWidth, int partHeight) const;
};

/// PNG or JPEG bytes; an empty image and a message for damaged data or more than `maximumSide` pixels a side.
PixelImage DecodeImage(std::string_view bytes, std::string_view nameForMessages, int maximumSide = 4096);
std::string EncodePng(const PixelImage& image);
/// Without transparency; the quality goes from 0 to 100.
std::string EncodeJpeg(const PixelImage& image, int quality = 100);

/// Pixels reach graphics memory when the texture is first drawn, so pictures can be loaded without a window.
class Texture : public Asset
{
public:
    enum class Wrap { Clamp, Repeat, Mirror };

    static std::shared_ptr<Texture> Create(const PixelImage& image, Wrap argWrap = Wrap::Clamp);
    static std::shared_ptr<Texture> Create(PixelImage&& image, Wrap argWrap = Wrap::Clamp);
    /// Stays packed until it is drawn. Damage is reported then, and what follows it stays clear.
    static std::shared_ptr<Texture> Create(PackedPicture picture, Wrap argWrap = Wrap::Clamp);
    /// White, and clear until SetAlphas. Takes a quarter of the memory; for glyphs, so it has no mipmaps.
    static std::shared_ptr<Texture> CreateAlphaOnly(int argWidth, int argHeight);
    /// Something for a camera to draw into.
    static std::shared_ptr<Texture> CreateTarget(int argWidth, int argHeight);
    static const std::shared_ptr<Texture>& White();
    /// Whether a drawing or a file has this path.
    static bool HasPicture(const std::string& path);
    ~Texture() override;

    int Width() const { return width; }
    int Height() const { return height; }
    void SetWrap(Wrap argWrap);
    void SetPixels(PixelImage image); // resizes when needed
    PixelImage ReadPixels() const;
    /// Replaces a region of an alpha-only texture, row by row. Throws std::out_of_range if it has no such
    /// region.
    void SetAlphas(int x, int y, int partWidth, std::span<const std::uint8_t> alphas);

private:
    friend class RenderDevice;
    Texture() = default;
    /// The OpenGL name, after sending pending pixels; 0 while there is no window.
    unsigned Handle() const;
    /// The same, but a packed picture is loaded only up to `finestCopy`, and takes only about so many pixels,
    /// which are subtracted. Until later calls have sent the rest, a smaller copy stands in for it.
    unsigned Handle(int finestCopy, std::int64_t& pixelAllowance) const;
    /// For drawing into a target; 0 when there is none.
    unsigned FrameBuffer() const;
    /// For masks, after FrameBuffer. It doubles a target's memory, so only those that show masks get one.
    void AddStencil() const;
    void Upload(int finestCopy) const;
    /// Unpacks into the memory of another packed picture of the same size, which is unloaded by that.
    void TakeMemoryOf(const Texture& other) const;
    void BindWithFirstSettings() const;
    void BeginSending() const;
    /// Switches mipmaps for the bound texture. They cost time and blur, so only minified pictures use them.
    void UseMipmaps(bool isShrunk) const;
    void SendPacked(std::int64_t& pixelAllowance) const;
    bool IsOnDevice() const;
    void Release() const;

    int width = 0;
    int height = 0;
    Wrap wrap = Wrap::Clamp;
    enum class Kind { Picture, AlphaOnly, Target } kind = Kind::Picture;
    mutable bool hasMipmaps = false;
    mutable bool usesMipmaps = false;
    mutable PixelImage pending; // not sent yet
    mutable std::vector<std::uint8_t> pendingAlphas;
    std::optional<PackedPicture> packed;
    mutable int firstCopy = 0;      // of the packed picture, in graphics memory
    mutable bool isDamaged = false; // and reported
    struct Sending {
        PackedPicture::Reader reader;
        int copy = 0; // the next row to send
        int row = 0;
    };
    mutable std::optional<Sending> sending;
    mutable unsigned handle = 0;
    mutable unsigned frameBuffer = 0;
    mutable unsigned stencil = 0;
};

/// A part of a texture with its size in the world and its stretchable middle.
class Sprite : public Asset
{
public:
    std::shared_ptr<Texture> texture;
    Rect pixels;               // in the texture, row 0 at the top
    Vector2 pivot{0.5f, 0.5f}; // part of the size, from the lower left
    float pixelsPerUnit = 100; // pixels for one world unit; also the scale of borders in the interface
    struct Border {
        float left = 0, top = 0, right = 0, bottom = 0; // pixels
        bool IsEmpty() const { return left == 0 && top == 0 && right == 0 && bottom == 0; }
    } border;

    static std::shared_ptr<Sprite> FromTexture(std::shared_ptr<Texture> argTexture,
                                               float argPixelsPerUnit = 100);
    Vector2 SizeInUnits() const { return pixels.Size() / pixelsPerUnit; }
    /// Where it lies around its pivot.
    Rect RectInUnits() const;
    /// Lower left to upper right texture coordinates.
    Rect TextureCoordinates() const;
};

} // namespace vorpex
