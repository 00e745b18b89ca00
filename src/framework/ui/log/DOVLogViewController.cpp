/*
 * Shows the log's statements in each layout and offers to clear, mail and search them. The
 * statements are fetched when the view is about to be shown and kept in logStatements, from which
 * both the rows and the mail are made. Lines logged while the view is open are therefore missing
 * until it is shown again.
 */
#include "framework/ui/log/DOVLogViewController.h"

#include "core/containers/KESLogger.h"
#include "framework/ui/log/LogMail.h"
#include "platform/services/OpenAddress.h"
#include "platform/ui/controls/Button.h"
#include "platform/ui/controls/InputField.h"
#include "services/web/KESNetworkingManager.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVLogViewController);

void DOVLogViewController::Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts)
{
    FullScreenView::Init(currentLayout, supportedLayouts);
    ForEachLayout([this](Elements& layout) {
        layout.HideRowTemplate();
        layout.doneButton->onClick += Bind<&DOVLogViewController::OnDoneButtonPressed>(*this);
        layout.clearButton->onClick += Bind<&DOVLogViewController::OnClearButtonPressed>(*this);
        layout.emailButton->onClick += Bind<&DOVLogViewController::OnEmailButtonPressed>(*this);
        layout.searchButton->onClick += Bind<&DOVLogViewController::OnSearchButtonPressed>(*this);
    });
}

void DOVLogViewController::HandleLayoutChanged(const KESLayout& layout)
{
    FullScreenView::HandleLayoutChanged(layout);
    // Rows are fitted for the layout on display, so a change of layout has to do it again.
    DisplayedLayout().FitRows();
}

void DOVLogViewController::ViewWillBeShown()
{
    logStatements = getLogHistory ? getLogHistory() : std::vector<std::string>();
    ForEachLayout(&Elements::LoadEntries, logStatements);
}

bool DOVLogViewController::HandleBackButtonPressed()
{
    OnDoneButtonPressed();
    return true;
}

void DOVLogViewController::OnClearButtonPressed()
{
    KESLogger::ClearLog();
    onLogCleared();
    // The view's own copy must go too, or the mail would still contain the cleared lines.
    logStatements.clear();
    ForEachLayout(&Elements::LoadEntries, logStatements);
}

void DOVLogViewController::OnEmailButtonPressed()
{
    // The body is encoded because line breaks and signs such as & would break the address. It
    // holds all the statements, whatever the search shows.
    OpenAddress("mailto:?subject=&body=" + KESNetworkingManager::UrlEncode(LogMailBody(logStatements)));
}

void DOVLogViewController::OnSearchButtonPressed()
{
    // The text comes from the field the player can see, and the search then goes to each layout,
    // so that it survives a change between them.
    const std::string text = DisplayedLayout().searchInputField->Text();
    ForEachLayout(&Elements::InputSearch, text);
}

} // namespace vorpex
