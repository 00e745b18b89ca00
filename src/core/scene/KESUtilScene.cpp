/*
 * Gathers helpers that scale, capture and save pictures, walk the scene's object tree and do the
 * arithmetic of rectangles and views. Screenshots render cameras into a temporary target and end
 * in WritePng; SaveOutImage picks an encoder by format. Both log a failed write and report it as a
 * bool. The object lists build on each other: GetAllGameObjectsInScene starts from the result of
 * GetAllRootGameObjectsInScene.
 */
#include "core/scene/KESUtilScene.h"

#include "core/containers/KESLogger.h"
#include "core/scene/ExrImage.h"
#include "platform/base/Files.h"
#include "platform/draw/Camera.h"
#include "platform/draw/Texture.h"
#include "platform/scene/World.h"
#include "platform/ui/Image.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace vorpex
{
namespace KESUtil
{
namespace
{

constexpr float DEGREES_IN_RADIAN = 57.29578f;

/// A pixel between pixels; beyond the edges the outermost ones go on.
Color32 SampleBetween(const PixelImage& image, float x, float y)
{
    // Pixel centres lie at halves, hence the 0.5. With a width of 4, x = 0.5 gives column 1.5,
    // midway between pixels 1 and 2.
    const float column = x * static_cast<float>(image.width) - 0.5f;
    const float row = y * static_cast<float>(image.height) - 0.5f;
    // Rounds down rather than towards zero: column -0.5 gives left = -1 and a share of 0.5. A
    // plain cast would give 0 and a negative share.
    const auto left = static_cast<int>(std::floor(column));
    const auto top = static_cast<int>(std::floor(row));
    const auto pixel = [&](int dx, int dy) {
        return ToColor(
            image.At(std::clamp(left + dx, 0, image.width - 1), std::clamp(top + dy, 0, image.height - 1)));
    };
    const float across = column - static_cast<float>(left);
    const float down = row - static_cast<float>(top);
    return ToColor32(LerpUnclamped(LerpUnclamped(pixel(0, 0), pixel(1, 0), across),
                                   LerpUnclamped(pixel(0, 1), pixel(1, 1), across), down));
}

// Stops at an object that is switched off, so nothing below it is listed even if switched on
// itself.
void CollectActive(SceneObject& object, std::vector<SceneObject*>& found)
{
    if (!object.IsSwitchedOn())
        return;
    found.push_back(&object);
    for (const Ref<SceneObject>& child : object.Children())
        CollectActive(*child, found);
}

// Takes switched-off objects too, unlike CollectActive.
void CollectAll(SceneObject& object, std::vector<SceneObject*>& found)
{
    found.push_back(&object);
    for (const Ref<SceneObject>& child : object.Children())
        CollectAll(*child, found);
}

bool WritePng(const Texture& picture, std::string_view fileName)
{
    const FileResult result = WriteFileAtomically(fileName, EncodePng(picture.ReadPixels()));
    if (!result)
        KESLogger::LogError(result.message);
    return static_cast<bool>(result);
}

} // namespace

std::shared_ptr<Texture> CreateScaledTexture(const Texture& source, int newWidth, int newHeight)
{
    const PixelImage image = source.ReadPixels();
    PixelImage scaled{newWidth, newHeight, {}};
    if (image.pixels.empty() || newWidth <= 0 || newHeight <= 0)
        return nullptr;
    scaled.pixels.reserve(static_cast<std::size_t>(newWidth) * static_cast<std::size_t>(newHeight));
    // The lower left corner of each pixel tells its colour; rows count from the top here.
    const Vector2 step{1 / static_cast<float>(newWidth), 1 / static_cast<float>(newHeight)};
    // The y + 1 picks the lower edge of a row. With 4 rows in both pictures, row 0 reads at 0.25,
    // midway between source rows 0 and 1.
    for (int y = 0; y < newHeight; ++y)
        for (int x = 0; x < newWidth; ++x)
            scaled.pixels.push_back(
                SampleBetween(image, static_cast<float>(x) * step.x, static_cast<float>(y + 1) * step.y));
    return Texture::Create(scaled);
}

bool TakeScreenshot(Camera& screenshotCamera, std::string_view fileName)
{
    const auto picture = Texture::CreateTarget(screenshotCamera.PixelWidth(), screenshotCamera.PixelHeight());
    // Keeps the camera's former target and puts it back after rendering, so that the camera goes
    // on drawing where it did before.
    const std::shared_ptr<Texture> usual = std::exchange(screenshotCamera.target, picture);
    screenshotCamera.Render();
    screenshotCamera.target = usual;
    return WritePng(*picture, fileName);
}

bool TakeScreenshot(std::string_view fileName, int superSize)
{
    std::vector<Camera*> cameras = Camera::All();
    // Cameras with a target of their own don't draw to the screen. Leaving them out also means
    // that resetting the target to null below restores the others exactly.
    std::erase_if(cameras, [](const Camera* camera) { return camera->target != nullptr; });
    if (cameras.empty())
        return false;
    // A factor below 1 counts as 1. The first remaining camera sets the size of the picture that
    // all of them share.
    const int factor = std::max(superSize, 1);
    const auto picture = Texture::CreateTarget(cameras.front()->PixelWidth() * factor,
                                               cameras.front()->PixelHeight() * factor);
    for (Camera* const camera : cameras) {
        camera->target = picture;
        camera->Render();
        camera->target = nullptr;
    }
    return WritePng(*picture, fileName);
}

// The callback runs before this returns, after success and failure alike.
void SaveOutImage(std::string_view imagePath, KESImageFormats format, const Texture& imageToSave,
                  const std::function<void(bool)>& onSaveCB)
{
    const PixelImage image = imageToSave.ReadPixels();
    Path path = imagePath;
    std::string bytes;
    // Only the ending changes: "shot.png" saved as JPG becomes "shot.jpg".
    switch (format) {
    case KESImageFormats::JPG:
        path.replace_extension(".jpg");
        bytes = EncodeJpeg(image);
        break;
    case KESImageFormats::PNG:
        path.replace_extension(".png");
        bytes = EncodePng(image);
        break;
    case KESImageFormats::EXR:
        path.replace_extension(".exr");
        bytes = EncodeExr(image);
        break;
    }
    // Starts as a failure and stays one when the encoder returns no bytes, so no empty file is
    // written.
    FileResult result{FileError::Other, "There is no picture to write to " + path.string()};
    if (!bytes.empty())
        result = WriteFileAtomically(path, bytes);
    if (!result)
        KESLogger::LogError(result.message);
    if (onSaveCB)
        onSaveCB(static_cast<bool>(result));
}

std::vector<SceneObject*> GetAllRootGameObjectsInScene()
{
    std::vector<SceneObject*> found;
    for (SceneObject* const root : World::Current().Roots())
        CollectActive(*root, found);
    return found;
}

std::vector<SceneObject*> GetAllGameObjectsInScene()
{
    std::vector<SceneObject*> found;
    // For an active A with an active child B the first list is A, B. Collecting below each of them
    // gives A, B, B.
    for (SceneObject* const object : GetAllRootGameObjectsInScene())
        CollectAll(*object, found);
    return found;
}

std::string GetFullPath(const SceneObject* transform)
{
    return transform ? transform->FullPath() : std::string();
}

void GetFullPath(const SceneObject* transform, std::string& text)
{
    text.insert(0, GetFullPath(transform));
}

// An object without a parent is its own root; null gives null.
SceneObject* GetRootTransform(SceneObject* transform)
{
    while (transform && transform->Parent())
        transform = transform->Parent();
    return transform;
}

Vector2 GetDisplayedSize(const Image& image)
{
    const Vector2 size = image.GetRectTransform().Size();
    const std::shared_ptr<Sprite>& sprite = image.ShownSprite();
    if (!image.keepsAspectRatio || !sprite)
        return size;
    const Vector2 picture = sprite->pixels.Size();
    if (size.x > size.y)
        return {picture.x * size.y / picture.y, size.y};
    return {size.x, picture.y * size.x / picture.x};
}

float DistPointRect(Vector2 point, const Rect& rect)
{
    // The point of the rectangle closest to `point`. A point inside is its own nearest one, which
    // makes the distance 0. Width and height must not be negative, as std::clamp needs ordered
    // limits.
    const Vector2 nearest{std::clamp(point.x, rect.x, rect.x + rect.width),
                          std::clamp(point.y, rect.y, rect.y + rect.height)};
    return Distance(point, nearest);
}

void ExpandRectToContainRect(Rect& rectA, const Rect& rectB)
{
    rectA = rectA.Joined(rectB);
}

Rect CreateRectWithSizeAndCenter(Vector2 size, Vector2 center)
{
    return {center.x - size.x / 2, center.y - size.y / 2, size.x, size.y};
}

float CalculateCameraVerticalFieldOfView(float distance, float planeHeight)
{
    // Half the plane's height over the distance is the tangent of half the angle. A height of 10
    // at distance 5 gives 2 * 45 = 90 degrees.
    return 2 * std::atan(planeHeight / (2 * distance)) * DEGREES_IN_RADIAN;
}

float CalculateCameraDistance(float vFov, float planeHeight)
{
    // The inverse of the function above: 90 degrees and a height of 10 give 5. The angle must lie
    // between 0 and 180, both excluded; towards 0 the distance grows without limit.
    return planeHeight / (2 * std::tan(vFov * 0.5f / DEGREES_IN_RADIAN));
}

} // namespace KESUtil

Vector2 KESVector2Util::Rotate(Vector2 vector, float degrees)
{
    // No offset and a scale of 1, so the vector turns but keeps its length.
    return Affine2D::FromPose({}, degrees, {1, 1}).Direction(vector);
}

} // namespace vorpex
