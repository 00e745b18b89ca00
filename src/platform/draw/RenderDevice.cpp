/*
 * Opens one window with an OpenGL ES 3.0 context and carries each frame from clearing to the
 * screen. Open fills the shared `data`; without it frames are skipped and captures come out blank.
 * BeginFrame chooses where the frame is drawn: straight into the window, or into a texture when
 * the window's size in pixels differs from Screen's. Present stretches such a texture over the
 * window and swaps. Captures read the same target back, so they belong between the two.
 */
#include "platform/draw/RenderDevice.h"

#include "platform/base/LargePages.h"
#include "platform/base/Log.h"
#include "platform/device/Screen.h"
#include "platform/draw/DrawListData.h"
#include "platform/draw/OpenGl.h"
#include "platform/draw/RenderDeviceData.h"

#include <cstdlib>
#include <utility>

namespace vorpex
{

RenderDevice::Data* RenderDevice::data = nullptr;

// Returns false, so that a failed step can log and leave in one statement.
static bool Refuse(const char* what)
{
    LogError(std::string(what) + ": " + SDL_GetError());
    return false;
}

bool RenderDevice::Open(const std::string& title, int width, int height)
{
    if (data)
        return true;
    UseLargePages();
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"); // the click that chooses the window acts, too
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        return Refuse("No display can be used");
    // These must be set before the window is created, as SDL chooses its pixel format by them.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0); // later covers earlier
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);

    auto opened = std::make_unique<Data>();
    opened->window =
        SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                         SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!opened->window)
        return Refuse("No window can be opened");
    opened->context = SDL_GL_CreateContext(opened->window);
    if (!opened->context) {
        SDL_DestroyWindow(opened->window);
        return Refuse("The window has no OpenGL ES 3.0");
    }
    SDL_GL_SetSwapInterval(1);

    glPixelStorei(GL_UNPACK_ALIGNMENT, 1); // rows of alphas have any length
    glGenVertexArrays(1, &opened->vertexArray);
    glBindVertexArray(opened->vertexArray);
    glGenBuffers(1, &opened->quadIndexBuffer);
    glGenBuffers(1, &opened->meshIndexBuffer);
    // Set last, so that a failed Open leaves `data` null and can be tried again.
    data = opened.release();
    // The driver goes down while the program ends; textures that are destroyed later leave it alone.
    static const int registered = std::atexit([] { delete std::exchange(data, nullptr); });
    // The exchange above makes `data` null before the destructor runs, so code called from there
    // finds the device closed.
    return registered == 0;
}

bool RenderDevice::IsOpen()
{
    return data != nullptr;
}

bool RenderDevice::HasDisplay()
{
    // Null until SDL's video is initialised.
    const char* const driver = SDL_GetCurrentVideoDriver();
    return driver && std::string_view(driver) != "offscreen";
}

SDL_Window* RenderDevice::Window()
{
    return data ? data->window : nullptr;
}

void RenderDevice::BeginFrame(Unpack unpack)
{
    if (!data)
        return;
    data->statistics = {};
    // One or two milliseconds; a whole page takes 18 frames.
    constexpr std::int64_t PIXELS_IN_A_FRAME = 300'000;
    data->pixelAllowance = unpack == Unpack::Gradually ? PIXELS_IN_A_FRAME : Data::UNLIMITED;
    int width = 0;
    int height = 0;
    SDL_GL_GetDrawableSize(data->window, &width, &height);
    // Counted in drawable pixels, which on dense displays are more than the window's units. A
    // screen of 1080 x 1920 in a window of 540 x 960 pixels gets a texture of 1080 x 1920, kept
    // from frame to frame while these sizes stay.
    const bool fitsWindow = width == Screen::Width() && height == Screen::Height();
    if (fitsWindow)
        data->frame.reset();
    else if (!data->frame || data->frame->Width() != Screen::Width() ||
             data->frame->Height() != Screen::Height())
        data->frame = Texture::CreateTarget(Screen::Width(), Screen::Height());
    glBindFramebuffer(GL_FRAMEBUFFER, data->frame ? data->frame->FrameBuffer() : 0);
    // A scissor left on would limit the clearing, too.
    glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
}

void RenderDevice::Present()
{
    if (!data)
        return;
    data->pixelAllowance = Data::UNLIMITED;
    data->UnloadIdlePictures();
    if (data->frame) {
        int width = 0;
        int height = 0;
        SDL_GL_GetDrawableSize(data->window, &width, &height);
        // The scissor applies to blits as well and would cut the copy.
        glDisable(GL_SCISSOR_TEST);
        glBindFramebuffer(GL_READ_FRAMEBUFFER, data->frame->FrameBuffer());
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
        glBlitFramebuffer(0, 0, data->frame->Width(), data->frame->Height(), 0, 0, width, height,
                          GL_COLOR_BUFFER_BIT, GL_LINEAR);
    }
    SDL_GL_SwapWindow(data->window);
}

PixelImage RenderDevice::CaptureFrame()
{
    PixelImage image{Screen::Width(), Screen::Height(), {}};
    const auto width = static_cast<std::size_t>(image.width);
    image.pixels.resize(width * static_cast<std::size_t>(image.height));
    if (!data)
        return image;
    glBindFramebuffer(GL_FRAMEBUFFER, data->frame ? data->frame->FrameBuffer() : 0);
    glReadPixels(0, 0, image.width, image.height, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
    // Drawing can leave an alpha below 255 in the frame; the picture is to be opaque.
    for (Color32& pixel : image.pixels)
        pixel.a = 255;
    // The frame's first row is its lowest one.
    for (auto low = image.pixels.begin(), high = image.pixels.end() - image.width; low < high;
         low += image.width, high -= image.width)
        std::swap_ranges(low, low + image.width, high);
    return image;
}

std::shared_ptr<Texture> RenderDevice::CaptureFrame(const Rect& screenPixels)
{
    const PixelImage whole = CaptureFrame();
    // Each end is clamped no lower than its start, so a rectangle off the screen yields an empty
    // part rather than a negative size.
    const int left = std::clamp(static_cast<int>(screenPixels.x), 0, whole.width);
    const int right = std::clamp(static_cast<int>(screenPixels.Max().x), left, whole.width);
    const int bottom = std::clamp(static_cast<int>(screenPixels.y), 0, whole.height);
    const int top = std::clamp(static_cast<int>(screenPixels.Max().y), bottom, whole.height);
    // Screen y counts up from the bottom, image rows down from the top. At height 1920, y from 100
    // to 300 is cut from row 1920 - 300 = 1620 on, 200 rows.
    return Texture::Create(whole.Cut(left, whole.height - top, right - left, top - bottom));
}

bool RenderDevice::SaveScreenshot(const Path& file)
{
    std::error_code ignored; // the write below reports it
    std::filesystem::create_directories(file.parent_path(), ignored);
    const FileResult result = WriteFileAtomically(file, EncodePng(CaptureFrame()), Readers::Everyone);
    if (!result)
        LogError("No screenshot: " + result.message);
    return static_cast<bool>(result);
}

const RenderDevice::Statistics& RenderDevice::FrameStatistics()
{
    // Gives a valid reference without a device. With one, the reference follows the live counts,
    // which BeginFrame zeroes.
    static const Statistics none;
    return data ? data->statistics : none;
}

} // namespace vorpex
