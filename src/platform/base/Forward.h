/*
 * Declares names only, so headers that merely point to these types needn't include their
 * definitions.
 */
#pragma once

namespace vorpex
{

class Culture;
class DateTime;
class Json;
class JsonObject;
class Random;
class Referable;
struct Affine2D;
struct Color;
struct Color32;
struct Rect;
struct TimeSpan;
struct Vector2;
struct Vector3;
template <class T> class Ref;
template <class... Args> class Listener;

} // namespace vorpex
