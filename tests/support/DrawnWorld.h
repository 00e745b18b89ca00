// A world that tests look at: drawn without a display, read back, kept as pictures.
#pragma once

#include "platform/device/Screen.h"
#include "platform/draw/Camera.h"
#include "platform/draw/RenderDevice.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"
#include "support/Folders.h"

#include <gtest/gtest.h>

#include <string>

namespace vorpex
{

/// One camera shows the world around its origin, `halfHeight` units up and down.
class DrawnWorld
{
public:
    explicit DrawnWorld(int width = 200, int height = 200, float halfHeight = 5);

    /// Opens the render device at the screen's size, or throws.
    static void OpenDevice(const std::string& title = "Test");

    /// The frame as it is now. With a name, also written to the build's pictures/ for people to look at.
    static PixelImage Draw(const std::string& name = {});

    static void Keep(const PixelImage& image, const std::string& name);

    /// The pixel at a place of the world.
    Color32 At(const PixelImage& image, Vector2 argWorld) const;

    World world;
    Ref<Camera> camera;
};

/// "Looks like" for colours: each channel at most `tolerance` apart.
inline testing::AssertionResult IsNear(Color32 seen, Color32 wanted, int tolerance = 3)
{
    const auto text = [](Color32 c) {
        return "(" + std::to_string(c.r) + ", " + std::to_string(c.g) + ", " + std::to_string(c.b) + ")";
    };
    if (std::abs(seen.r - wanted.r) <= tolerance && std::abs(seen.g - wanted.g) <= tolerance &&
        std::abs(seen.b - wanted.b) <= tolerance)
        return testing::AssertionSuccess();
    return testing::AssertionFailure() << "sees " << text(seen) << ", wants " << text(wanted);
}

} // namespace vorpex
