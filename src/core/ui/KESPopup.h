#pragma once

#include "core/ui/KESUIManager.h"
#include "platform/ui/CanvasGroup.h"

namespace vorpex
{

/// Base of all popups. A dimmed view that is made for one showing and destroys itself afterwards. It moves as
/// its displayed elements say; the back button is used up and does nothing; a tap beside it does nothing.
/// Subclasses override what differs and call the base where it does something.
template <class T> class KESPopup : public KESMultiLayoutUI<T>, public KESIPopup, public KESIDimmableView
{
public:
    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override
    {
        KESMultiLayoutUI<T>::Init(currentLayout, supportedLayouts);
        SetCanvasGroupInteractable(true); // adds the group if the template has none
    }

    /// True once per showing, so that a second tap on a button does nothing: `if (Dismiss()) Buy();`
    bool Dismiss() { return KESUIManager::instance->DismissView(*this); }

    /// Off: its controls answer nothing. The view stack does that by itself while the popup leaves.
    void SetCanvasGroupInteractable(bool isInteractable) { RootGroup().SetInteractable(isInteractable); }

    void ViewWillBeShown() override {}
    void ViewWasShown() override {}
    void ViewWillBeDismissed() override {}
    void ViewWasDismissed() override { this->Object().Destroy(); }
    bool HandleBackButtonPressed() override { return true; }
    std::shared_ptr<KESPresentationParams> GetPresentationParams() override
    {
        return this->DisplayedLayout().GetPresentationParams();
    }
    Transform* GetPresentationTarget() override { return this->DisplayedLayout().GetPresentationTarget(); }

    bool onlyDimTablet() override { return false; }
    bool clickingDimmerDismissesView() override { return false; }
    void ViewDismissedByClickingDimmer() override { Dismiss(); }
    bool ShouldDoSafeAreaDim() override { return KESMultiLayoutUIBase::ShouldDoSafeAreaDim(); }

protected:
    CanvasGroup& RootGroup() const { return this->Object().template GetOrAddComponent<CanvasGroup>(); }
};

} // namespace vorpex
