/*
 * Shows one palette choice as a picture with a caption, and marks the chosen one by scaling only
 * the picture.
 */
#include "tools/scenes/painting/PaletteButton.h"

#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{

VORPEX_COMPONENT(PaletteButton);

void PaletteButton::SetPicture(std::shared_ptr<Sprite> picture)
{
    icon->SetSprite(std::move(picture));
}

void PaletteButton::SetCaption(const std::string& caption)
{
    Object().SetName(caption);
    label->SetText(caption);
}

void PaletteButton::ShowAsChosen(bool isChosen)
{
    icon->GetTransform().SetLocalScale(isChosen ? 1.5f : 1.0f);
}

void PaletteButton::Describe(FieldVisitor& fields)
{
    // The button's own fields must be described too, or they would be left out.
    Button::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, icon, label);
}

} // namespace vorpex
