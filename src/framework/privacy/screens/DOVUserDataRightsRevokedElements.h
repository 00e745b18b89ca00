#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

class DOVUserDataRightsRevokedElements : public KESMultiLayoutElementBase
{
public:
    void SetTitleText(const std::string& argText);
    void SetMainText(const std::string& argText);

    void Describe(FieldVisitor& fields) override;

private:
    Ref<TextLabel> titleText;
    Ref<TextLabel> mainText;
};

} // namespace vorpex
