// Helpers for scene objects, pictures, rectangles and views.
#pragma once

#include "platform/base/EnumNames.h"
#include "platform/base/Geometry.h"
#include "platform/scene/SceneObject.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace vorpex
{

class Camera;
class Image;
class Texture;

namespace KESUtil
{

enum class KESImageFormats { JPG, PNG, EXR };

/// A smaller or larger copy, sampled between pixels.
std::shared_ptr<Texture> CreateScaledTexture(const Texture& source, int newWidth, int newHeight);
/// What one camera sees, as a PNG file.
bool TakeScreenshot(Camera& screenshotCamera, std::string_view fileName);
/// What the player sees, at a multiple of the screen's resolution.
bool TakeScreenshot(std::string_view fileName, int superSize = 1);
/// Writes a file of the format, whatever ending the path has; the callback hears whether it worked.
void SaveOutImage(std::string_view imagePath, KESImageFormats format, const Texture& imageToSave,
                  const std::function<void(bool)>& onSaveCB = {});

template <class T> T& NewGameObjectWithComponent(std::string objectName, SceneObject* parent = nullptr)
{
    return SceneObject::Create(std::move(objectName), parent).AddComponent<T>();
}
/// Every active object of the loaded scenes.
std::vector<SceneObject*> GetAllRootGameObjectsInScene();
/// For each active object, itself and everything below it: an object is listed once for each active ancestor
/// too.
std::vector<SceneObject*> GetAllGameObjectsInScene();
/// "A/B/C"; empty without an object.
std::string GetFullPath(const SceneObject* transform);
/// Prepends the path to `text`.
void GetFullPath(const SceneObject* transform, std::string& text);
SceneObject* GetRootTransform(SceneObject* transform);
/// The size at which an image's picture shows within its rectangle.
Vector2 GetDisplayedSize(const Image& image);

/// 0 inside and on the edge.
float DistPointRect(Vector2 point, const Rect& rect);
void ExpandRectToContainRect(Rect& rectA, const Rect& rectB);
Rect CreateRectWithSizeAndCenter(Vector2 size, Vector2 center);
/// In degrees.
float CalculateCameraVerticalFieldOfView(float distance, float planeHeight);
float CalculateCameraDistance(float vFov, float planeHeight);

} // namespace KESUtil

namespace KESVector2Util
{

/// Counter-clockwise.
Vector2 Rotate(Vector2 vector, float degrees);

} // namespace KESVector2Util

} // namespace vorpex
