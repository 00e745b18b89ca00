#pragma once

#include "platform/draw/Forward.h"
#include "platform/scene/Transform.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

/// The frame around the picker's chosen item.
class DOVCustomizeSelector : public Component
{
public:
    void TargetSelection(const RectTransform& target);
    /// Frames two items of one row, and those between them.
    void TargetSelectionRow(const RectTransform& first, const RectTransform& last);
    void SetCorrectSelectorBorder();
    void Describe(FieldVisitor& fields) override;

private:
    void Surround(Vector2 size, Vector3 worldPosition);

    std::shared_ptr<Sprite> standardSelector;
    Ref<Image> border;
    Vector2 selectorSizeIncrease;
};

} // namespace vorpex
