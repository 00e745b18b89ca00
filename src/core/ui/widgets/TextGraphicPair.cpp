/*
 * Hands a sprite and a text to the image and label of a pair. Both must be assigned beforehand, as
 * neither is checked.
 */
#include "core/ui/widgets/TextGraphicPair.h"

#include "platform/scene/Describe.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{

VORPEX_COMPONENT(KESTextGraphicPair);

void KESTextGraphicDefinition::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, sprite);
    // Described under the name "text", though the member is a key.
    fields("text", textKey);
}

void KESTextGraphicPair::SetImageAndText(std::shared_ptr<Sprite> sprite, std::string text)
{
    image->SetSprite(std::move(sprite));
    label->SetText(std::move(text));
}

void KESTextGraphicPair::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, image, label);
}

} // namespace vorpex
