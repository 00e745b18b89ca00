/*
 * One layout of the request status screen: two labels that get their text from outside, and two
 * buttons that get their actions from the controller before each showing.
 */
#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

class DOVUserDataRightsRequestStatusElements : public KESMultiLayoutElementBase
{
public:
    void SetStatusText(const std::string& text);
    void SetClaimCodeText(const std::string& code);
    void SetButtonActions(const Listener<>& onURL, const Listener<>& onDone);

    void Describe(FieldVisitor& fields) override;

private:
    Ref<TextLabel> statusText;
    Ref<TextLabel> claimCodeText;
    Ref<Button> urlButton;
    Ref<Button> doneButton;
};

} // namespace vorpex
