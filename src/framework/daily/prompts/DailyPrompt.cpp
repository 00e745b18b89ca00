/*
 * Looks up a prompt's texts and passes it to the UI manager as a message box.
 */
#include "framework/daily/prompts/DailyPrompt.h"

#include "core/localization/LocKeys.h"
#include "core/ui/KESUIManager.h"

namespace vorpex
{

void DailyPrompt::Show() const
{
    using LocStringExtentions::Get;
    // The body is already finished text, which lets callers fill in names. A second label of
    // INVALID_KEY gives an empty text without a lookup.
    KESUIManager::instance->ShowMessageBox({
        .headerText = Get(header),
        .bodyText = body,
        .iconResourceName = icon,
        .button1Text = Get(button1.label),
        .button1Color = button1.color,
        .button1Action = button1.action,
        .button2Text = button2.label == LocKey::INVALID_KEY ? "" : Get(button2.label),
        .button2Color = button2.color,
        .button2Action = button2.action,
    });
}

} // namespace vorpex
