#pragma once

#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/Component.h"

#include <string>

namespace vorpex
{

/// Gives each copy of a template another value, so that gleams and stripes don't run side by side.
class BubbleShaderParameterRandomizer : public Component
{
public:
    void Describe(FieldVisitor& fields) override;

protected:
    void OnStarted() override;

private:
    Ref<SpriteRenderer> targetRenderer;
    std::string shaderParameterName;
    Vector2 randomRange{0, 1};
};

} // namespace vorpex
