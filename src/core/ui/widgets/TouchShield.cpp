/*
 * Lays an invisible child that catches touches over an area, and finds it again by its name. Each
 * call of Raise adds another shield, and removing it is up to the caller.
 */
#include "core/ui/widgets/TouchShield.h"

#include "platform/scene/SceneObject.h"
#include "platform/ui/TouchCatcher.h"

namespace vorpex
{

// The only link between Raise and Find.
static constexpr const char* NAME_OF_SHIELD = "TouchShield";

SceneObject& TouchShield::Raise(SceneObject& area)
{
    SceneObject& shield = SceneObject::Create(NAME_OF_SHIELD, &area, SceneObject::Space::Interface);
    shield.GetRectTransform()->Stretch();
    shield.AddComponent<TouchCatcher>();
    return shield;
}

SceneObject* TouchShield::Find(const SceneObject& area)
{
    return area.FindChild(NAME_OF_SHIELD);
}

} // namespace vorpex
