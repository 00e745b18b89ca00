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

void DOVObjectiveHeaderDescription::SetText(const std::string& argText)
{
    descriptionCentered->Object().SetActive(true);
    descriptionCentered->SetText(argText);
}

void DOVObjectiveHeaderDescription::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, descriptionCentered);
}

void DOVObjectiveHeaderImage::SetImage(std::shared_ptr<Texture> argTexture)
{
    Object().SetActive(argTexture != nullptr);
    imageComponent->texture = std::move(argTexture);
}

void DOVObjectiveHeaderImage::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, imageComponent);
}

} // namespace vorpex
