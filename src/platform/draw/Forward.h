#pragma once

#include "platform/scene/Forward.h"

namespace vorpex
{
class Camera;
class DrawList;
class Material;
class Renderer;
class Sprite;
class SpriteRenderer;
class Texture;
struct Vertex;
} // namespace vorpex
