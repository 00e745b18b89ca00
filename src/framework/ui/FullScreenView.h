#pragma once

#include "core/ui/KESMultiLayoutUI.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/TouchCatcher.h"

namespace vorpex
{

/// Base of views that take the whole screen. Like KESPopup, it is made for one showing and moves as its
/// displayed elements say; but it dims nothing, and may hide the views beneath it.
template <class T>
class FullScreenView : public KESMultiLayoutUI<T>, public KESIMenu, public KESIFullScreenCover
{
public:
    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override
    {
        KESMultiLayoutUI<T>::Init(currentLayout, supportedLayouts);
        // In place of a dimmer: while the view slides in, a second tap would open it again.
        this->Object().template GetOrAddComponent<TouchCatcher>();
    }
    void ViewWillBeShown() override {}
    void ViewWasShown() override {}
    void ViewWillBeDismissed() override {}
    void ViewWasDismissed() override { this->Object().Destroy(); }
    std::shared_ptr<KESPresentationParams> GetPresentationParams() override
    {
        return this->DisplayedLayout().GetPresentationParams();
    }
    Transform* GetPresentationTarget() override { return this->DisplayedLayout().GetPresentationTarget(); }
    bool IsCovering() override { return this->DisplayedLayout().isCovering(); }
};

} // namespace vorpex
