/*
 * Draws one random value when the component starts and sets it as a shader parameter of the
 * renderer's material.
 */
#include "game/board/BubbleShaderParameterRandomizer.h"

#include "platform/base/Random.h"
#include "platform/scene/Describe.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleShaderParameterRandomizer);

void BubbleShaderParameterRandomizer::OnStarted()
{
    if (!targetRenderer)
        return;
    const Material& shared = targetRenderer->material ? *targetRenderer->material : *Material::Default();
    // Set on a copy, because renderers that share the material would otherwise all change with it.
    targetRenderer->material = shared.Copy();
    targetRenderer->material->Set(shaderParameterName, Random::Shared().Range(randomRange.x, randomRange.y));
}

void BubbleShaderParameterRandomizer::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, targetRenderer, shaderParameterName, randomRange);
}

} // namespace vorpex
