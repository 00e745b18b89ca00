/*
 * Builds new vectors from given ones with one or two components exchanged. Arguments are taken by
 * value, so the caller's vector changes only if the result is stored.
 */
#pragma once

#include "platform/base/Geometry.h"

namespace vorpex
{

/// Copies with some components replaced.
namespace Vector3Extensions
{

inline Vector3 SetX(Vector3 vector, float value)
{
    return {value, vector.y, vector.z};
}
inline Vector3 SetY(Vector3 vector, float value)
{
    return {vector.x, value, vector.z};
}
inline Vector3 SetZ(Vector3 vector, float value)
{
    return {vector.x, vector.y, value};
}
inline Vector3 SetXY(Vector3 vector, float x, float y)
{
    return {x, y, vector.z};
}
inline Vector3 SetXY(Vector3 vector, Vector2 xy)
{
    return {xy, vector.z};
}

} // namespace Vector3Extensions

} // namespace vorpex
