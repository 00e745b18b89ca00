/*
 * Shields what lies beneath from touches by switching a graphic on and off; it starts switched
 * off.
 */
#include "core/ui/widgets/KESInputBlocker.h"

#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

VORPEX_COMPONENT(KESInputBlocker);

void KESInputBlocker::BlockInput()
{
    inputBlocker->SetEnabled(true);
    // Siblings added since the last block could otherwise lie above it.
    Object().MoveInFrontOfSiblings();
}

void KESInputBlocker::UnblockInput()
{
    inputBlocker->SetEnabled(false);
}

void KESInputBlocker::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, inputBlocker);
}

} // namespace vorpex
