// Setters for single coordinates of a position.
#pragma once

#include "platform/scene/Transform.h"

namespace vorpex::TransformExtensions
{

// In the world; the other coordinates stay.
void SetPositionX(Transform& transform, float value);
void SetPositionY(Transform& transform, float value);
void SetPositionZ(Transform& transform, float value);
void SetPosition(Transform& transform, float x, float y, float z);
// Relative to the parent.
void SetLocalPositionX(Transform& transform, float value);
void SetLocalPositionY(Transform& transform, float value);
void SetLocalPositionZ(Transform& transform, float value);
void SetLocalPosition(Transform& transform, float x, float y, float z);
void ReverseChildOrdering(Transform& transform);

} // namespace vorpex::TransformExtensions
