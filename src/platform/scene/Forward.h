#pragma once

#include "platform/base/Forward.h"

namespace vorpex
{
class Asset;
class AssetLibrary;
class Camera;
class Component;
class FieldVisitor;
class RectTransform;
class SceneObject;
class Template;
class Transform;
class World;
} // namespace vorpex
