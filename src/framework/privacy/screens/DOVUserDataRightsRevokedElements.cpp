/*
 * Writes the title and the main text of the last screen into the labels of one layout.
 */
#include "framework/privacy/screens/DOVUserDataRightsRevokedElements.h"

#include "platform/ui/TextLabel.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVUserDataRightsRevokedElements);

void DOVUserDataRightsRevokedElements::SetTitleText(const std::string& text)
{
    titleText->SetText(text);
}

void DOVUserDataRightsRevokedElements::SetMainText(const std::string& text)
{
    mainText->SetText(text);
}

void DOVUserDataRightsRevokedElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    // Both labels are required, because the setters use them without a check.
    VORPEX_REQUIRED_FIELDS(fields, titleText, mainText);
}

} // namespace vorpex
