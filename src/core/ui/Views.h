// What the view stack asks of views. A view is a component that implements these interfaces; they inherit
// virtually because one view implements several.
#pragma once

#include "core/managers/KESIUpdatable.h"
#include "core/ui/Forward.h"
#include "core/ui/KESPresentationParams.h"
#include "platform/base/EnumNames.h"

namespace vorpex
{

class KESIUIView : public virtual KESIUpdatable
{
};

/// A view on the stack. The four callbacks come in this order, each once per showing; without an animation
/// two come within one call.
class KESIPresentableUIView : public virtual KESIUIView
{
public:
    virtual void ViewWillBeShown() = 0; // active and dimmed, not yet on the stack
    virtual void ViewWasShown() = 0;
    virtual void ViewWillBeDismissed() = 0;
    virtual void ViewWasDismissed() = 0; // inactive, off the stack; it may destroy itself here
    /// True when the view used the press.
    virtual bool HandleBackButtonPressed() = 0;
    /// Null: comes and goes without an animation.
    virtual std::shared_ptr<KESPresentationParams> GetPresentationParams() = 0;
    /// What the animation moves; null: the view itself.
    virtual Transform* GetPresentationTarget() = 0;
};

/// Darkens what lies behind it.
class KESIDimmableView : public virtual KESIPresentableUIView
{
public:
    virtual bool onlyDimTablet() = 0;
    virtual bool clickingDimmerDismissesView() = 0;
    virtual void ViewDismissedByClickingDimmer() = 0;
    /// Opaque black also outside the safe area.
    virtual bool ShouldDoSafeAreaDim() = 0;
};

/// A view that fills the screen, so that everything beneath it can be hidden.
class KESIFullScreenCover
{
public:
    virtual ~KESIFullScreenCover() = default;
    virtual bool IsCovering() = 0;
};

/// A view outside the stack, such as a header. Full-screen covers hide it too.
class KESIPersistentUI : public virtual KESIUIView
{
};
class KESIMenu : public virtual KESIPresentableUIView
{
};
class KESIPopup : public virtual KESIPresentableUIView
{
};

enum class KESHandedness { Left = -1, Right = 1 };
VORPEX_ENUM_NAMES(KESHandedness, Left, Right);
class KESIHandednessChangedHandler
{
public:
    virtual ~KESIHandednessChangedHandler() = default;
    virtual void HandleHandednessChanged(KESHandedness handedness) = 0;
};

} // namespace vorpex
