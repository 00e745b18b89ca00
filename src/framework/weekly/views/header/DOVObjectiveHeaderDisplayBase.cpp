/*
 * Implements the two widgets that the displays write an objective into, a text and a picture. The
 * text switches its label on with each write, even an empty one, while the picture shows or hides
 * itself by whether it was given a texture.
 */
#include "framework/weekly/views/header/DOVObjectiveHeaderDisplayBase.h"

#include "platform/ui/RawImage.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVObjectiveHeaderDescription);
VORPEX_COMPONENT(DOVObjectiveHeaderImage);
VORPEX_COMPONENT(DOVObjectiveHeaderDisplayDescription);
VORPEX_COMPONENT(DOVObjectiveHeaderDisplayImage);
VORPEX_COMPONENT(DOVObjectiveHeaderDisplayStat);
VORPEX_COMPONENT(DOVObjectiveHeaderDisplayImageStat);

void DOVObjectiveHeaderDescription::SetText(const std::string& text)
{
    descriptionCentered->Object().SetActive(true);
    descriptionCentered->SetText(text);
}

void DOVObjectiveHeaderDescription::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, descriptionCentered);
}

void DOVObjectiveHeaderImage::SetImage(std::shared_ptr<Texture> texture)
{
    // Has to come before the move below, which leaves `texture` null.
    Object().SetActive(texture != nullptr);
    imageComponent->texture = std::move(texture);
}

void DOVObjectiveHeaderImage::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, imageComponent);
}

} // namespace vorpex
