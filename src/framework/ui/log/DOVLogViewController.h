#pragma once

#include "framework/ui/FullScreenView.h"
#include "framework/ui/log/DOVLogViewElements.h"
#include "platform/base/Listener.h"

namespace vorpex
{

/// A screen for developers and testers: the log, to read, search and mail. The logger keeps no history, so
/// whoever opens the view brings one.
class DOVLogViewController : public FullScreenView<DOVLogViewElements>
{
public:
    Listener<> delOnDoneButtonPressed; // dismisses it
    /// Asked as the view comes; the newest statement first.
    std::function<std::vector<std::string>()> getLogHistory;
    Listener<> onLogCleared;

    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override;
    void HandleLayoutChanged(const KESLayout& layout) override;
    void ViewWillBeShown() override;
    bool HandleBackButtonPressed() override;
    bool IsCovering() override { return true; }

private:
    void OnDoneButtonPressed() { delOnDoneButtonPressed(); }
    void OnClearButtonPressed();
    void OnEmailButtonPressed();
    void OnSearchButtonPressed();

    std::vector<std::string> logStatements;
};

} // namespace vorpex
