// The canvases and the stack of displayed views.
#pragma once

#include "core/assets/KESStringBackedAsset.h"
#include "core/containers/KESEvent.h"
#include "core/containers/KESLogger.h"
#include "core/managers/KESSingletonBehaviour.h"
#include "core/ui/KESLayout.h"
#include "core/ui/KESMessageBoxConfig.h"
#include "core/ui/KESMultiLayoutUI.h"
#include "core/ui/Views.h"
#include "platform/base/TypeName.h"
#include "platform/scene/Template.h"

#include <memory>
#include <string>
#include <typeindex>
#include <vector>

namespace vorpex
{

enum class TweenedValue;

/// A canvas with the scaler that sizes it.
struct KESCanvasPair {
    Ref<Canvas> canvas;
    Ref<CanvasScaler> scaler;
    void Describe(FieldVisitor& fields);
};

/// When a new view answers taps. Soon: a menu or a notice that the player has asked for. Once it is seen:
/// what opens by itself, perhaps under a tapping finger, and each offer and question where a tap too many
/// costs something.
enum class AnswersTaps { OnceSeen, Soon };

/// How a view is pushed or popped: `ShowView(box, {.answersTaps = AnswersTaps::Soon})`.
struct ViewTransition {
    std::shared_ptr<KESTweenerBase> tweener; // in place of the view's own animation
    Listener<> onViewTweenComplete;
    bool addTweenIfMissing = true; // off: at once, unless a tweener is given
    bool playDefaultSound = true;
    bool ignoreViewState = true; // off: only the top view may be dismissed
    AnswersTaps answersTaps = AnswersTaps::OnceSeen;
};

/// Everything on the screen but the two full game screens is a view that is pushed with ShowView and popped
/// with DismissView. Views may show, dismiss and destroy views, themselves included, in any callback.
class KESUIManager : public KESSingletonManagerBehaviour<KESUIManager>
{
public:
    static constexpr float FOUR_THREE_ASPECT_RATIO = 4.0f / 3;
    static constexpr float SIXTEEN_NINE_ASPECT_RATIO = 16.0f / 9;
    static constexpr float GAP_FROM_ANCHOR_FACTOR = 1.5f;

    KESEvent<const KESLayout&> onLayoutChanged; // twice for each change: at once and in the next frame
    KESEvent<> onViewBlocked;                   // a view was pushed onto the empty stack
    KESEvent<> onViewUnblocked; // after a dismissal, the stack is empty or holds only leaving views
    KESEvent<> OnViewDismissed; // after every dismissal

    // Showing and dismissing.
    /// Does nothing for a view that is on the stack already, even if it is leaving.
    virtual void ShowView(KESIPresentableUIView& view, const ViewTransition& transition = {});
    /// True when the dismissal began.
    bool DismissView(KESIPresentableUIView& view, const ViewTransition& transition = {});
    void DismissViewImmediately(KESIPresentableUIView& view, bool playDefaultSound = true);
    virtual void DismissAllViewsImmediately();
    /// The same, but views that are leaving already may end their animation.
    void DismissStandingViews();
    /// Ends all running dismiss animations.
    void FinishCurrOutTweener();

    // Queries. Views that are animating out count only where noted.
    KESIPresentableUIView* GetTopDisplayedView() const;
    KESIPresentableUIView* GetTopmostUI() const; // also a leaving one
    bool IsViewDisplayed(const KESIPresentableUIView& view) const;
    bool IsViewDisplayed() const { return !displayedViews.empty(); } // also leaving ones
    template <class T> bool IsViewTypeDisplayed() const { return IsViewTypeDisplayed(typeid(T)); }
    bool IsViewTypeDisplayed(std::type_index exactType) const; // also leaving ones
    template <class T> T* GetShowingUI() const
    {
        for (const auto& view : displayedViews)
            if (T* found = dynamic_cast<T*>(view.Get()); found && !IsDismissing(*view))
                return found;
        return nullptr;
    }
    template <class T> bool IsShowingUI() const { return GetShowingUI<T>() != nullptr; }
    bool WillAnyViewBeShowing() const;
    /// True while an animation shows or dismisses any view. The back key does nothing then.
    virtual bool IsViewAnimating() const;
    bool IsViewAnimating(const KESIPresentableUIView& view) const;
    int GetDisplayedViewIndex(const KESIPresentableUIView& view) const; // -1: not there
    const std::vector<Ref<KESIPresentableUIView>>& DisplayedViews() const { return displayedViews; }

    void AddPersistentView(KESIPersistentUI& view);
    void RemovePersistentView(KESIPersistentUI& view);

    // Making views.
    /// Makes a view under the root canvas and calls its Init.
    template <class T> T* InstantiateMultiLayoutUI(const std::shared_ptr<Template>& argTemplate)
    {
        T* view = argTemplate ? argTemplate->Instantiate<T>(&RootCanvasObject()) : nullptr;
        if (view)
            view->Init(currentLayout, supportedLayouts);
        return view;
    }
    /// The same for a template that designers name by its path. Logs and answers null when it is missing.
    template <class T> T* InstantiateMultiLayoutUI(const KESStringBackedAsset& definition)
    {
        if (definition.IsSet())
            return InstantiateMultiLayoutUI<T>(
                AssetLibrary::Shared().Load<Template>(definition.GetFixedPath()));
        KESLogger::LogError("The game's list of templates, such as Popups.json, has no path for a " +
                            TypeName(typeid(T)) + ".");
        return nullptr;
    }
    /// Makes a presentation animation, but doesn't start it.
    std::shared_ptr<KESTweenerBase> CreateTweener(KESIPresentableUIView& view,
                                                  const KESPresentationParameter& parameter,
                                                  bool useCurrentValues = false, Listener<> callback = {});
    std::shared_ptr<KESTweenerBase> CreateTweener(Transform& target,
                                                  const KESPresentationParameter& parameter,
                                                  bool useCurrentValues = false, Listener<> callback = {});
    virtual void ShowMessageBox(const KESMessageBoxConfig& config) = 0;
    virtual void ShowInternetConnectionRequired(Listener<> onDismiss = {}) = 0;
    virtual void ShowAdNotAvailableMessage(Listener<> onConfirm = {}) = 0;
    virtual void ShowNoSkippingAdMessage(Listener<> onConfirm = {}) = 0;

    // Dimmers.
    void SetBackgroundDimmerColor(Color color);
    void ResetBackgroundDimmerColor();
    Ref<KESBackgroundDimmerShared> sharedBackgroundDimmer;

    // Layouts.
    static inline KESLayout currentLayout;
    KESLayout supportedLayouts;
    /// "phonePortrait", "padLandscape" …
    virtual std::string GetCurrentDeviceAndOrientationString();
    virtual void HandleScreenResize(int width, int height);
    virtual void HandleHandednessChanged(KESHandedness handedness);

    // Canvas units: the short side of the screen is always 2048 long.
    static inline float safeAreaLeftOffset = 0; // width of each unsafe margin
    static inline float safeAreaRightOffset = 0;
    static inline float safeAreaTopOffset = 0;
    static inline float safeAreaBottomOffset = 0;
    virtual Vector2 GetCanvasSizeForOrientation(bool isPortrait) const;
    Vector2 GetCanvasSize() const;
    Vector2 GetCanvasScaleFactor() const; // pixels for one unit
    Rect GetSafeAreaInUISpace() const;    // from the lower left corner
    void UpdateFullscreenRectTransformToSafeAreaSize(RectTransform& rect) const;
    /// From the canvas's centre. The offset leads away from the centre.
    Vector2 GetCanvasPosition(KESAnchor anchor, Vector2 offset = {}) const;
    /// Measured in the UI root, unless another object is given.
    Rect CalculateViewBounds(const RectTransform& view, const Transform* relativeTo = nullptr) const;
    Vector2 CalculateViewSize(const RectTransform& view, const Transform* relativeTo = nullptr) const
    {
        return CalculateViewBounds(view, relativeTo).Size();
    }
    Vector2 WorldToUISpace(Vector3 point, const Camera& camera) const; // from the canvas's centre
    Vector2 UIToScreenSpace(Vector2 point) const;
    bool IsPointInRectTransform(Vector2 pixel, const RectTransform& rect) const;

    Camera* GetUiCamera() const { return uiCamera.Get(); }
    RectTransform* GetUiRoot() const { return uiRoot.Get(); }
    const KESCanvasPair& GetUIRootCanvas() const { return uiRootCanvas; }
    float TargetWidth() const { return _targetWidth; }
    float TargetHeight() const { return _targetHeight; }

    /// Returns false to leave the press to the application.
    virtual bool OnAndroidBackButtonPressed();

    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals& timeVals) override;
    void Describe(FieldVisitor& fields) override;

protected:
    // Steps that subclasses add to; each calls its base first.
    virtual void HandleUIChange();
    virtual void UpdateUICanvasScaler();
    virtual void HandlePushedView(KESIPresentableUIView& view, AnswersTaps answersTaps);
    virtual void HandleShownView(KESIPresentableUIView& view);
    virtual void HandleViewPushAnimationStarted(bool /*playDefaultSound*/) {}
    virtual void HandleViewThatWillBeDismissed(KESIPresentableUIView& view);
    virtual void HandlePoppedView(KESIPresentableUIView& view);
    virtual void HandleViewPopAnimationStarted(bool /*playDefaultSound*/) {}
    virtual void UpdateDisplayedUILayout(const KESLayout& layout);
    /// Hides the views beneath any full-screen cover, from this stack index downwards. Returns true when no
    /// view covers the screen.
    virtual bool CheckForUIVisibility(int startIndex);
    bool CheckForUIVisibility() { return CheckForUIVisibility(static_cast<int>(displayedViews.size()) - 1); }

    // Set by the scene.
    float _targetWidth = 2732; // long side of the design size
    float _targetHeight = 2048;
    Ref<Camera> uiCamera;
    Ref<RectTransform> uiRoot;
    KESCanvasPair uiRootCanvas; // views stand below it
    std::vector<KESCanvasPair> secondaryCanvases;
    Ref<EventSystem> eventSystem;
    int defaultDragThreshold = 15; // pixels at 240 dots per inch
    bool IsDismissing(const KESIPresentableUIView& view) const;
    /// Null for a view that is no component.
    static SceneObject* ObjectOf(const KESIUIView& view);

private:
    using View = Ref<KESIPresentableUIView>;
    struct ViewAnimation {
        View view;
        std::shared_ptr<KESTweenerBase> tweener;
    };

    SceneObject& RootCanvasObject() const;
    /// Stops the view's animation and runs its completion callback. False when it had none.
    bool RemoveAnimationOf(KESIPresentableUIView& view, TweenedValue value);
    static void FinishAnimations(std::vector<ViewAnimation>& animations);
    void ReportUnblocked();
    /// Removes views that were destroyed without being dismissed.
    void SweepDestroyedViews();
    void DimBackgroundForView(KESIPresentableUIView& view);
    void ClearDimmerForView(KESIPresentableUIView& view);
    bool CreateSharedSafeAreaDimmerIfNeeded();
    void CheckCurrentLayout();
    void UpdateSafeAreaOffsets();

    std::vector<View> displayedViews; // bottom first; a leaving view stays until its animation has ended
    std::vector<View> dismissingViews;
    std::vector<Ref<KESIPersistentUI>> persistentViews;
    /// Usually one; more when a view shows another from its callback.
    std::vector<ViewAnimation> viewTweenersIn;
    std::vector<ViewAnimation> currentViewOutTweeners;
    Ref<KESBackgroundDimmerShared> sharedSafeAreaDimmer; // only on devices with a safe area
    bool needsToTriggerSizeChange = false;
};

} // namespace vorpex
