/*
 * Opens a render device and a camera for tests, draws frames and hands them back as pixels, to be
 * written as PNG files or probed at places of the world.
 */
#include "support/DrawnWorld.h"

#include <filesystem>
#include <stdexcept>

namespace vorpex
{

DrawnWorld::DrawnWorld(int width, int height, float halfHeight)
{
    Screen::Set({width, height});
    OpenDevice();
    camera = SceneObject::Create("Camera").AddComponent<Camera>();
    camera->size = halfHeight;
}

void DrawnWorld::OpenDevice(const std::string& title)
{
    if (!RenderDevice::Open(title, Screen::Width(), Screen::Height()))
        throw std::runtime_error("Tests need OpenGL ES 3.0; Debian's libgl1-mesa-dri has it.");
}

PixelImage DrawnWorld::Draw(const std::string& name)
{
    RenderDevice::BeginFrame();
    Camera::RenderAll();
    // Captured before presenting, since the back buffer's content isn't guaranteed after that.
    PixelImage image = RenderDevice::CaptureFrame();
    RenderDevice::Present();
    if (!name.empty())
        Keep(image, name);
    return image;
}

void DrawnWorld::Keep(const PixelImage& image, const std::string& name)
{
    const Path folder = BuildFolder() / "pictures";
    std::filesystem::create_directories(folder);
    const FileResult written = WriteFileAtomically(folder / (name + ".png"), EncodePng(image));
    EXPECT_TRUE(written) << written.message;
}

Color32 DrawnWorld::At(const PixelImage& image, Vector2 argWorld) const
{
    const Vector2 pixel = camera->WorldToScreen(argWorld);
    // Screen y counts from the bottom and image rows from the top: at a height of 200, y 0 is row
    // 199.
    return image.At(static_cast<int>(pixel.x), image.height - 1 - static_cast<int>(pixel.y));
}

} // namespace vorpex
