// The window, its OpenGL ES context and the frame being drawn.
#pragma once

#include "platform/base/Files.h"
#include "platform/base/Geometry.h"
#include "platform/draw/Camera.h"
#include "platform/draw/Forward.h"
#include "platform/draw/Texture.h"

#include <memory>
#include <string>

struct SDL_Window;

namespace vorpex
{

/// One device serves the whole program. A frame has the size that Screen tells; a window of another size
/// shows it scaled. Everything here belongs to the main thread.
///
///     RenderDevice::BeginFrame();
///     Camera::RenderAll();
///     RenderDevice::Present();
class RenderDevice
{
public:
    /// Opens the window unless it is open already; it stays until the program ends. Logs the reason and
    /// returns false on failure.
    static bool Open(const std::string& title, int width, int height);
    static bool IsOpen();
    /// False for an offscreen window, as in tests.
    static bool HasDisplay();
    /// For events and for changing the window; null without one.
    static SDL_Window* Window();

    /// Unpacking a page at its first use takes longer than a frame. `Gradually` spreads that over some
    /// frames, in which the page is less sharp. It holds until Present, so what is filmed between frames is
    /// sharp.
    enum class Unpack { AtOnce, Gradually };
    static void BeginFrame(Unpack unpack = Unpack::AtOnce);
    static void Present();
    /// What was drawn since BeginFrame. Call it before Present.
    static PixelImage CaptureFrame();
    /// The same, cut to a part of the screen and put into a texture of its own.
    static std::shared_ptr<Texture> CaptureFrame(const Rect& screenPixels);
    /// Writes a PNG, and makes its folder; false (and a message) when the file can't be written.
    static bool SaveScreenshot(const Path& file);

    struct View {
        Affine2D worldToClip;
        Texture* target = nullptr; // null: the frame
        Camera::ClearMode clearMode = Camera::ClearMode::Nothing;
        Color background{0, 0, 0, 1};
        float seconds = 0; // moves gleams and stripes
        /// A small screen does without the pictures' finest copies. Set this where the result outlasts it.
        bool needsFullDetail = false;
    };
    static void Draw(const DrawList& list, const View& view);

    struct Statistics {
        int batches = 0;
        int vertices = 0;
    };
    /// Counts for the current frame so far.
    static const Statistics& FrameStatistics();

private:
    struct Data;
    static Data* data;
};

} // namespace vorpex
