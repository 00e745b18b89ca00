#pragma once

#include "framework/customization/DOVCustomizationCategory.h"
#include "platform/base/Listener.h"
#include "platform/scene/Transform.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

/// One option in the picker's grid. Each kind of option has a subclass that draws it.
class DOVCustomizeItem : public Component
{
public:
    using Option = DOVCustomizationCategory::Option;

    Listener<DOVCustomizeItem&> itemClicked;

    /// Null after a reset.
    const Option& option() const { return _option; }
    /// `size` is the size of the item's cell in the grid.
    void SetOption(const Option& option, Vector2 size);
    virtual void ResetView();
    /// What the picker brings into view; the item itself unless the template names a part.
    RectTransform& scrollToSizer() const { return _scrollToSizer ? *_scrollToSizer : GetRectTransform(); }
    void Describe(FieldVisitor& fields) override;

protected:
    virtual void UnloadAssets() = 0;
    virtual void LoadViewForOption(const Option& option, Vector2 size) = 0;
    void OnCreated() override;
    void OnDestroyed() override;

private:
    void OnPointerClick() { itemClicked(*this); }

    Ref<Button> targetButton;
    Ref<RectTransform> _scrollToSizer;
    Option _option;
};

} // namespace vorpex
