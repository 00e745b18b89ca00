/*
 * Declares the scene types, so that headers can point to them without including their definitions.
 */
#pragma once

#include "platform/base/Forward.h"

namespace vorpex
{

class Asset;
class AssetLibrary;
class Blueprint;
class Camera;
class Clip;
class ClipPlayer;
class Component;
class DataAsset;
class FieldVisitor;
class RectTransform;
class SceneObject;
class Template;
class Transform;
class World;

} // namespace vorpex
