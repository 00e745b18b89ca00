/*
 * Destroys the component's scene object from within its own creation hook.
 */
#include "core/app/KESDebugExceptionNotifier.h"

#include "platform/scene/SceneObject.h"

namespace vorpex
{

VORPEX_COMPONENT(KESDebugExceptionNotifier);

void KESDebugExceptionNotifier::OnCreated()
{
    Object().Destroy();
}

} // namespace vorpex
