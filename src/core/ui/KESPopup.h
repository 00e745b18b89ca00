// Base of all popups.
#pragma once

#include "core/ui/KESUIManager.h"

namespace vorpex
{

/// A dimmed view that is made for one showing and destroys itself afterwards. It moves as its displayed
/// elements say; the back button is used up and does nothing; a tap beside it does nothing. Subclasses
/// override what differs and call the base where it does something.
template <class T> class KESPopup : public KESMultiLayoutUI<T>, public KESIPopup, public KESIDimmableView
{
public:
    /// True once per showing, so that a second tap on a button does nothing: `if (Dismiss()) Buy();`
    bool Dismiss() { return KESUIManager::instance->DismissView(*this); }

    void ViewWillBeShown() override {}
    void ViewWasShown() override {}
    void ViewWillBeDismissed() override {}
    void ViewWasDismissed() override { this->Object().Destroy(); }
    bool HandleBackButtonPressed() override { return true; }
    std::shared_ptr<KESPresentationParams> GetPresentationParams() override
    {
        T* elements = this->currentlyDisplayedElement();
        return elements ? elements->GetPresentationParams() : nullptr;
    }
    Transform* GetPresentationTarget() override
    {
        T* elements = this->currentlyDisplayedElement();
        return elements ? elements->GetPresentationTarget() : nullptr;
    }

    bool onlyDimTablet() override { return false; }
    bool clickingDimmerDismissesView() override { return false; }
    void ViewDismissedByClickingDimmer() override {}
    bool ShouldDoSafeAreaDim() override { return KESMultiLayoutUIBase::ShouldDoSafeAreaDim(); }
};

} // namespace vorpex
