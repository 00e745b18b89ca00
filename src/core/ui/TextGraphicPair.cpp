/*
 * Shows a sprite and a text together by handing them to an image and a label, both of which must
 * be set beforehand.
 */
#include "core/ui/TextGraphicPair.h"

#include "platform/scene/Describe.h"
#include "platform/text/TextLabel.h"
#include "platform/ui/Image.h"

namespace vorpex
{
namespace
{
const RegisterComponent<KESTextGraphicPair> registration("KESTextGraphicPair");
}

void KESTextGraphicDefinition::Describe(FieldVisitor& fields)
{
    fields("sprite", sprite);
    // The described name is "text", although the member is called textKey.
    fields("text", textKey);
}

void KESTextGraphicPair::SetImageAndText(std::shared_ptr<Sprite> argSprite, std::string argText)
{
    image->SetSprite(std::move(argSprite));
    label->SetText(std::move(argText));
}

void KESTextGraphicPair::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    fields("image", image);
    fields("label", label);
}

} // namespace vorpex
