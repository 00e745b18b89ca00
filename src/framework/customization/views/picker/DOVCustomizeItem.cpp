/*
 * Takes one picker item from option to option: the old assets are unloaded, the option is stored,
 * and the derived class loads its view.
 */
#include "framework/customization/views/picker/DOVCustomizeItem.h"

#include "platform/ui/controls/Button.h"

namespace vorpex
{

void DOVCustomizeItem::SetOption(const Option& option, Vector2 size)
{
    const Option shown = option; // it may be the one that the reset clears
    // Must come before the load, which may overwrite the handle of an asset still held.
    ResetView();
    _option = shown;
    LoadViewForOption(shown, size);
}

void DOVCustomizeItem::ResetView()
{
    UnloadAssets();
    _option = nullptr;
}

void DOVCustomizeItem::OnCreated()
{
    targetButton->onClick.Set(Bind<&DOVCustomizeItem::OnPointerClick>(*this));
}

void DOVCustomizeItem::OnDestroyed()
{
    // From here on a click has no listener to reach.
    itemClicked = {};
    UnloadAssets();
}

void DOVCustomizeItem::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, targetButton);
    fields("scrollToSizer", _scrollToSizer);
}

} // namespace vorpex
