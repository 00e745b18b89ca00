/*
 * Keeps a picture, an alpha map or a render target and brings it to OpenGL when its name is first
 * asked for. Until then the content waits in main memory; Handle uploads it, and packed pictures
 * follow piece by piece over several calls, coarse copies first. Release gives the graphics memory
 * back, after which packed pictures can be sent again, but plain pixels are gone once uploaded.
 * Large render targets are not deleted but kept in a small pool for the next target of the same
 * size. Most of these methods change the bound texture or frame buffer, so callers must bind their
 * own afterwards.
 */
#include "platform/draw/Texture.h"

#include "platform/base/Log.h"
#include "platform/draw/DeviceLimits.h"
#include "platform/draw/OpenGl.h"
#include "platform/draw/RenderDevice.h"

#include <algorithm>
#include <limits>
#include <stdexcept>
#include <utility>

namespace vorpex
{
namespace
{

GLint WrapMode(Texture::Wrap wrap)
{
    switch (wrap) {
    case Texture::Wrap::Clamp:
        return GL_CLAMP_TO_EDGE;
    case Texture::Wrap::Repeat:
        return GL_REPEAT;
    case Texture::Wrap::Mirror:
        return GL_MIRRORED_REPEAT;
    }
    return GL_CLAMP_TO_EDGE;
}

// Taken by value, so a moved vector is changed in place without a second allocation.
std::vector<Color32> Premultiplied(std::vector<Color32> pixels)
{
    for (Color32& pixel : pixels)
        pixel = Premultiplied(pixel);
    return pixels;
}

void RequireWholeImage(const PixelImage& image)
{
    // The cast comes before the multiplication, so large sides don't overflow int. An image of 0 x
    // 0 without pixels passes.
    if (image.width < 0 || image.height < 0 ||
        image.pixels.size() != static_cast<std::size_t>(image.width) * image.height)
        throw std::invalid_argument("An image's pixels must fill its width and height.");
}

/// Every level needs the same few large targets for a moment. Allocating them anew takes milliseconds, and
/// with a software driver leaves holes in the heap that soon add up to more than the targets themselves.
struct SpareTarget {
    unsigned handle;
    int width;
    int height;
};
std::vector<SpareTarget> spareTargets; // cleared; the oldest first

// The target's frame buffer must still exist, since the clearing goes through it. Scissor and
// colour mask are opened first because glClear obeys both. The list then owns the texture name,
// and a fourth spare pushes out the oldest.
void KeepSpareTarget(const SpareTarget& target, unsigned frameBuffer)
{
    constexpr std::size_t MOST_SPARES = 3; // a cross-fade's two, and a popup's preview
    glBindFramebuffer(GL_FRAMEBUFFER, frameBuffer);
    glDisable(GL_SCISSOR_TEST);
    glColorMask(true, true, true, true);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    spareTargets.push_back(target);
    if (spareTargets.size() > MOST_SPARES) {
        glDeleteTextures(1, &spareTargets.front().handle);
        spareTargets.erase(spareTargets.begin());
    }
}

/// 0 when there is none of that size.
unsigned TakeSpareTarget(int width, int height)
{
    // Only an exact match will do, as the texture keeps its storage. The name leaves the list and
    // belongs to the caller again.
    const auto spare = std::ranges::find_if(
        spareTargets, [&](const SpareTarget& s) { return s.width == width && s.height == height; });
    if (spare == spareTargets.end())
        return 0;
    const unsigned handle = spare->handle;
    spareTargets.erase(spare);
    return handle;
}

} // namespace

std::shared_ptr<Texture> Texture::Create(const PixelImage& image, Wrap argWrap)
{
    return Create(PixelImage(image), argWrap);
}

std::shared_ptr<Texture> Texture::Create(PixelImage&& image, Wrap argWrap)
{
    const std::shared_ptr<Texture> texture(new Texture);
    texture->wrap = argWrap;
    texture->SetPixels(std::move(image));
    return texture;
}

// Takes over the packed data without unpacking anything; that begins with the first Handle.
std::shared_ptr<Texture> Texture::Create(PackedPicture picture, Wrap argWrap)
{
    const std::shared_ptr<Texture> texture(new Texture);
    texture->wrap = argWrap;
    texture->width = picture.Width();
    texture->height = picture.Height();
    texture->packed = std::move(picture);
    return texture;
}

std::shared_ptr<Texture> Texture::CreateAlphaOnly(int argWidth, int argHeight)
{
    const std::shared_ptr<Texture> texture(new Texture);
    texture->width = argWidth;
    texture->height = argHeight;
    texture->kind = Kind::AlphaOnly;
    // All alphas start at zero. They collect changes here until the first upload.
    texture->pendingAlphas.resize(static_cast<std::size_t>(argWidth) * argHeight);
    return texture;
}

std::shared_ptr<Texture> Texture::CreateTarget(int argWidth, int argHeight)
{
    const std::shared_ptr<Texture> texture(new Texture);
    // OpenGL can't draw into a texture without pixels, so each side is at least 1.
    texture->width = std::max(argWidth, 1);
    texture->height = std::max(argHeight, 1);
    texture->kind = Kind::Target;
    return texture;
}

const std::shared_ptr<Texture>& Texture::White()
{
    static const std::shared_ptr<Texture> white = Create({1, 1, {Color32{}}});
    return white;
}

Texture::~Texture()
{
    Release();
}

bool Texture::IsOnDevice() const
{
    // A name may outlast the device that it came from; it then counts as absent.
    return handle != 0 && RenderDevice::IsOpen();
}

void Texture::Release() const
{
    if (IsOnDevice()) {
        constexpr int LARGE_TARGET = 900'000; // pixels
        // A target of 1080 x 1920 has 2,073,600 pixels and is kept, one of 512 x 512 has 262,144
        // and is deleted. Keeping it must come before the frame buffer is deleted, which is needed
        // for clearing. The deletions below ignore names that are 0.
        if (frameBuffer != 0 && width * height > LARGE_TARGET)
            KeepSpareTarget({handle, width, height}, frameBuffer);
        else
            glDeleteTextures(1, &handle);
        glDeleteFramebuffers(1, &frameBuffer);
        glDeleteRenderbuffers(1, &stencil);
    }
    // Also reached without a device, so that old names are forgotten.
    handle = frameBuffer = stencil = 0;
    sending.reset();
}

void Texture::SetWrap(Wrap argWrap)
{
    wrap = argWrap;
    if (!IsOnDevice())
        return;
    // A texture that isn't uploaded yet gets its wrap mode from BindWithFirstSettings.
    glBindTexture(GL_TEXTURE_2D, handle);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, WrapMode(wrap));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, WrapMode(wrap));
}

void Texture::SetPixels(PixelImage image)
{
    RequireWholeImage(image);
    // Must come before the new size is stored, since Release files a large target under its old
    // width and height.
    Release();
    width = image.width;
    height = image.height;
    pending = std::move(image);
    pendingAlphas = {};
    packed.reset();
    isDamaged = false;
    // New pixels have colours, which the single channel of an alpha map can't hold. A target stays
    // a target.
    if (kind == Kind::AlphaOnly)
        kind = Kind::Picture;
}

void Texture::SetAlphas(int x, int y, int partWidth, std::span<const std::uint8_t> alphas)
{
    // The height follows from the data: 200 alphas in rows of 20 are 10 rows. The max avoids a
    // division by zero.
    const int partHeight = static_cast<int>(alphas.size()) / std::max(partWidth, 1);
    if (kind != Kind::AlphaOnly || x < 0 || y < 0 || x + partWidth > width || y + partHeight > height)
        throw std::out_of_range("The changed part reaches beyond the texture's alphas.");
    // Before the upload the change goes into the waiting alphas, afterwards straight into the
    // texture. In a texture 100 wide, row 1 of a part at x = 5, y = 2 starts at (2 + 1) * 100 + 5
    // = 305.
    if (!pendingAlphas.empty()) {
        for (int row = 0; row < partHeight; ++row)
            std::copy_n(alphas.begin() + row * partWidth, partWidth,
                        pendingAlphas.begin() + (y + row) * width + x);
    } else if (IsOnDevice()) {
        glBindTexture(GL_TEXTURE_2D, handle);
        glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, partWidth, partHeight, GL_RED, GL_UNSIGNED_BYTE,
                        alphas.data());
    }
}

unsigned Texture::Handle() const
{
    // A variable, because the allowance is counted down by reference. With this much, a packed
    // picture is sent completely within the call.
    std::int64_t everything = std::numeric_limits<std::int64_t>::max();
    return Handle(0, everything);
}

unsigned Texture::Handle(int finestCopy, std::int64_t& pixelAllowance) const
{
    if (!RenderDevice::IsOpen())
        return 0;
    // The storage begins at firstCopy and can't grow. If it starts at copy 1 and copy 0 is wanted,
    // everything is sent anew; if a coarser one would do, the finer storage stays.
    if (packed && finestCopy < firstCopy)
        Release();
    if (!IsOnDevice())
        Upload(finestCopy);
    // The name is valid while sending goes on; the texture shows its finest complete copy in the
    // meantime.
    if (sending)
        SendPacked(pixelAllowance);
    return handle;
}

void Texture::Upload(int finestCopy) const
{
    const bool hasPixels = !pending.pixels.empty();
    // Nothing to upload, so the name stays 0. This is also the case for a plain picture released
    // after its upload.
    if (kind == Kind::Picture && !hasPixels && !packed)
        return;
    const int largest = LargestTextureSide();
    if (std::max(width, height) > largest) {
        // The exchange logs the message once, although each later Handle comes here again. The
        // name remains 0.
        if (!std::exchange(isDamaged, true))
            LogError("Picture " + AssetPath() + ": " + std::to_string(width) + " x " +
                     std::to_string(height) + " pixels; this device takes at most " +
                     std::to_string(largest) + " a side.");
        pending = {};
        return;
    }

    // Spares come cleared, so they suit only a target that brings no pixels.
    handle = kind == Kind::Target && !hasPixels ? TakeSpareTarget(width, height) : 0;
    const bool isSpare = handle != 0;
    if (!isSpare)
        glGenTextures(1, &handle);
    BindWithFirstSettings();
    // A spare already has its storage; only its settings had to be renewed.
    if (isSpare)
        return;
    if (packed) {
        // A picture with 3 copies and a wish for copy 5 starts at copy 2, its coarsest. With 4
        // copies and a start at 1, the storage has 3 levels, and level 0 holds copy 1.
        firstCopy = std::min(finestCopy, packed->CopyCount() - 1);
        glTexStorage2D(GL_TEXTURE_2D, packed->CopyCount() - firstCopy, GL_RGBA8, packed->WidthOf(firstCopy),
                       packed->HeightOf(firstCopy));
        BeginSending();
        return;
    }
    if (kind == Kind::AlphaOnly) {
        for (const GLenum channel : {GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A})
            glTexParameteri(GL_TEXTURE_2D, channel, GL_RED); // white, multiplied by its alpha
        // The vector taken out lives until the call ends, long enough for OpenGL to copy it.
        // Afterwards pendingAlphas is empty, which sends later changes to the texture.
        glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, width, height, 0, GL_RED, GL_UNSIGNED_BYTE,
                     std::exchange(pendingAlphas, {}).data());
        return;
    }
    // Without pixels the storage has undefined content; FrameBuffer clears it before anything is
    // drawn there.
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 hasPixels ? Premultiplied(std::move(pending.pixels)).data() : nullptr);
    pending = {};
}

// Both must be packed pictures of the same size, and this one must not have a texture yet. The
// name is taken out before Release, which would otherwise delete it. firstCopy comes along because
// it describes the storage. The former picture stays in the finer levels until they are
// overwritten, but SendPacked keeps those from being sampled.
void Texture::TakeMemoryOf(const Texture& other) const
{
    handle = std::exchange(other.handle, 0);
    firstCopy = other.firstCopy;
    other.Release();
    BindWithFirstSettings();
    BeginSending();
}

void Texture::BindWithFirstSettings() const
{
    // The settings belong to the texture object, so a reused one still has those of its former
    // owner. The two flags must agree with the filter set here.
    glBindTexture(GL_TEXTURE_2D, handle);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, WrapMode(wrap));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, WrapMode(wrap));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    hasMipmaps = usesMipmaps = false;
}

void Texture::BeginSending() const
{
    // Starts at the coarsest copy, which has the highest number.
    sending = Sending{.reader = PackedPicture::Reader(*packed), .copy = packed->CopyCount() - 1};
    hasMipmaps = true; // it brings its smaller copies along
}

void Texture::UseMipmaps(bool isShrunk) const
{
    // A target's smaller copies would be outdated after the next drawing, so only pictures use
    // them.
    const bool wanted = isShrunk && kind == Kind::Picture;
    if (wanted == usesMipmaps || !IsOnDevice())
        return;
    usesMipmaps = wanted;
    // The texture must be bound by the caller. Copies are generated once at most, and not for
    // packed pictures, which count as having them.
    if (wanted && !std::exchange(hasMipmaps, true))
        glGenerateMipmap(GL_TEXTURE_2D);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, wanted ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
}

void Texture::SendPacked(std::int64_t& pixelAllowance) const
{
    constexpr int COARSEST_SHOWN = 2; // a quarter as wide; sent whatever the allowance
    // In pieces that fit the processor's cache: large new buffers cost more time than the unpacking.
    constexpr int PIECE_SIZE = 1 << 16;
    static std::vector<Color32> piece; // kept for its memory
    // References into the member, so the next call goes on where this one stops.
    auto& [reader, copy, row] = *sending;
    glBindTexture(GL_TEXTURE_2D, handle);
    // With 4 copies, 3 and 2 are sent at once and 1 and 0 only while the allowance lasts. With 2
    // copies, the coarser one is sent at once. The allowance is checked before each piece, so the
    // last one may take it below zero.
    while (copy >= firstCopy &&
           (pixelAllowance > 0 || copy >= std::min(COARSEST_SHOWN, packed->CopyCount() - 1))) {
        const int copyWidth = packed->WidthOf(copy);
        // A copy 1024 wide goes in pieces of 65536 / 1024 = 64 rows; the last piece takes what is
        // left.
        const int rows = std::min(PIECE_SIZE / copyWidth, packed->HeightOf(copy) - row);
        // Cleared each time, so rows that can't be unpacked turn out transparent.
        piece.assign(static_cast<std::size_t>(rows) * copyWidth, Color32{0, 0, 0, 0});
        try {
            if (!isDamaged)
                reader.Fill(piece);
        } catch (const std::runtime_error& error) {
            LogError("Picture " + AssetPath() + ": " + error.what());
            // From here on the reader is left alone, but rows still count up, so the remaining
            // copies are filled and sending ends.
            isDamaged = true;
        }
        glTexSubImage2D(GL_TEXTURE_2D, copy - firstCopy, 0, row, copyWidth, rows, GL_RGBA, GL_UNSIGNED_BYTE,
                        piece.data());
        pixelAllowance -= std::ssize(piece);
        row += rows;
        if (row == packed->HeightOf(copy)) {
            row = 0;
            --copy;
        }
    }
    // After the loop, copy is the first one that isn't complete. With firstCopy 0 and copy 1 half
    // sent, sampling starts at level 2; when all are sent, copy is -1 and it starts at level 0.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_BASE_LEVEL, copy + 1 - firstCopy);
    if (copy < firstCopy)
        sending.reset();
}

unsigned Texture::FrameBuffer() const
{
    // Handle also uploads the target, so the attachment below has a texture to refer to.
    if (kind != Kind::Target || Handle() == 0)
        return 0;
    if (frameBuffer != 0)
        return frameBuffer;

    glGenFramebuffers(1, &frameBuffer);
    // The new frame buffer stays bound, and an incomplete one is logged but still answered.
    glBindFramebuffer(GL_FRAMEBUFFER, frameBuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, handle, 0);
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
        LogError("A render target of " + std::to_string(width) + " x " + std::to_string(height) +
                 " pixels can't be drawn into.");
    // The clear must reach the whole target, whose new storage has undefined content.
    glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    return frameBuffer;
}

void Texture::AddStencil() const
{
    // Needs a frame buffer to attach to, so FrameBuffer comes first. Later calls change nothing.
    if (stencil != 0 || frameBuffer == 0)
        return;
    glBindFramebuffer(GL_FRAMEBUFFER, frameBuffer);
    glGenRenderbuffers(1, &stencil);
    glBindRenderbuffer(GL_RENDERBUFFER, stencil);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, width, height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, stencil);
}

PixelImage Texture::ReadPixels() const
{
    // Waiting pixels aren't premultiplied yet and can be answered as they are.
    if (!pending.pixels.empty())
        return pending;
    PixelImage image{width, height, {}};
    image.pixels.resize(static_cast<std::size_t>(width) * height, Color32{0, 0, 0, 0});
    if (packed) {
        PackedPicture::Reader reader(*packed);
        // The reader yields the copies in order, smallest first, so the coarse ones must be read
        // to get to copy 0.
        for (int copy = packed->CopyCount() - 1; copy >= 0; --copy) // each overwrites the smaller one
            reader.Fill(std::span(image.pixels).first(packed->WidthOf(copy) * packed->HeightOf(copy)));
        std::transform(image.pixels.begin(), image.pixels.end(), image.pixels.begin(), &Unmultiplied);
        return image;
    }
    const unsigned name = Handle();
    if (name == 0)
        return image;

    // A frame buffer of its own lets pictures be read as well as targets. Deleting it while bound
    // leaves the window's buffer bound.
    unsigned reader = 0;
    glGenFramebuffers(1, &reader);
    glBindFramebuffer(GL_FRAMEBUFFER, reader);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, name, 0);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
    glDeleteFramebuffers(1, &reader);
    // An alpha map stores its alpha in the red channel, and reading back ignores the swizzle, so
    // red moves to alpha here.
    for (Color32& pixel : image.pixels)
        pixel = kind == Kind::AlphaOnly ? Color32{255, 255, 255, pixel.r} : Unmultiplied(pixel);
    return image;
}

} // namespace vorpex
