#pragma once

#include "core/app/KESIAppRaterUIProvider.h"

namespace vorpex
{

/// Asks for a rating with a message box.
class DOVStandardAppRaterUIProvider : public KESIAppRaterUIProvider
{
public:
    void ShowInGameAppRaterPrompt(OnDismissed argOnDismissed) override;
};

} // namespace vorpex
