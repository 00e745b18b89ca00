#pragma once

#include "engine/bubbles/Bubble.h"
#include "platform/draw/SpriteRenderer.h"

#include <any>

namespace vorpex
{

/// One bubble on a tool's board: a sprite, and another for its top effector.
class ToolsBubbleView : public Component
{
public:
    Ref<SpriteRenderer> spriteRenderer;
    Ref<SpriteRenderer> overlayRenderer;
    BubblePtr model;
    std::any data; // for the tool's own use

    RowCol position() const { return model->position; }
    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
