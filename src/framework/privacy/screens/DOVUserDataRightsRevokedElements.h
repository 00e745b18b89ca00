/*
 * One layout of the last screen: two labels that get their text from the controller, and no button
 * of its own.
 */
#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

class DOVUserDataRightsRevokedElements : public KESMultiLayoutElementBase
{
public:
    void SetTitleText(const std::string& text);
    void SetMainText(const std::string& text);

    void Describe(FieldVisitor& fields) override;

private:
    Ref<TextLabel> titleText;
    Ref<TextLabel> mainText;
};

} // namespace vorpex
