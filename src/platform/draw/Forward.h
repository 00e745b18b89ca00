/*
 * Declares the drawing types by name, so headers can use pointers and references without the full
 * definitions.
 */
#pragma once

#include "platform/scene/Forward.h"

namespace vorpex
{

class Camera;
class DrawList;
class Gradient;
class LineRenderer;
class Material;
class Mesh;
class MeshRenderer;
class ParticleSystem;
class Renderer;
class Sprite;
class SpriteRenderer;
class SpriteMask;
class Texture;
class TrailRenderer;
struct Vertex;

} // namespace vorpex
