#pragma once

#include "core/app/KESIAppRaterUIProvider.h"

namespace vorpex
{

/// Asks for a rating with a message box.
class DOVStandardAppRaterUIProvider : public KESIAppRaterUIProvider
{
public:
    void ShowInGameAppRaterPrompt(OnDismissed onDismissed) override;
};

} // namespace vorpex
