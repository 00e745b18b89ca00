#pragma once

#include "platform/scene/Forward.h"

namespace vorpex
{
class DrawList;
class Material;
class Renderer;
class Sprite;
class Texture;
struct Vertex;
} // namespace vorpex
