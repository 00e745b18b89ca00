#pragma once

#include "platform/scene/DataAsset.h"
#include "platform/ui/controls/Selectable.h"

namespace vorpex
{

/// Colours for controls, shared by many of them.
class KESStateColors : public DataAsset
{
public:
    Color normalColor = Color::White();
    Color highlightedColor = Color::White();
    Color disabledColor = Color::White();

    operator ColorBlock() const;
    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
