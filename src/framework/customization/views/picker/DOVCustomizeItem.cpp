#include "framework/customization/views/picker/DOVCustomizeItem.h"

#include "platform/ui/controls/Button.h"

namespace vorpex
{

void DOVCustomizeItem::SetOption(const Option& argOption, Vector2 argSize)
{
    const Option shown = argOption; // it may be the one that the reset clears
    ResetView();
    _option = shown;
    LoadViewForOption(shown, argSize);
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
