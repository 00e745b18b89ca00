#pragma once

#include "platform/ui/controls/Selectable.h"
#include "tools/scenes/Forward.h"

namespace vorpex
{

/// One row of the pattern list. A click or an arrow key selects it.
class PatternLineItem : public Selectable
{
public:
    Ref<TextLabel> label;
    Listener<> onSelectedAction;

    void SetHighlighted(bool isHighlighted);
    /// Scrolls its list no further than it takes.
    void ScrollIntoView() const;

    void Describe(FieldVisitor& fields) override;

protected:
    void OnSelected() override { onSelectedAction(); }
};

} // namespace vorpex
