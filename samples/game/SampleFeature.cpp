/*
 * Searches the app manager's object and its children anew on each call; nothing is cached.
 */
#include "samples/game/SampleFeature.h"

#include "core/app/KESAppManager.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

std::vector<SampleFeature*> SampleFeature::All()
{
    return KESAppManager::instance->Object().GetComponentsInChildren<SampleFeature>();
}

} // namespace vorpex
