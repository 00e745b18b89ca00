// A screen or popup with one set of elements for each kind of screen.
#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "core/ui/Views.h"

#include <functional>
#include <vector>

namespace vorpex
{

class KESIMultiLayoutUI : public virtual KESIUIView
{
public:
    virtual void Init(const KESLayout& argCurrentLayout, const KESLayout& argSupportedLayouts) = 0;
    virtual void HandleLayoutChanged(const KESLayout& argLayout) = 0;
};

/// The part of KESMultiLayoutUI that needn't know the class of its elements.
///
/// A controller's template holds its layouts as inactive children and lists them in `layoutPrefabs`. Init
/// keeps those that suit the device, and one of them is shown at a time. Until then they have had no
/// OnCreated: what must work before belongs into an Init of their own.
class KESMultiLayoutUIBase : public Component, public virtual KESIMultiLayoutUI
{
public:
    void Init(const KESLayout& argCurrentLayout, const KESLayout& argSupportedLayouts) override;
    /// Shows the matching layout, jumping to the end of its show animation.
    void HandleLayoutChanged(const KESLayout& argLayout) override;
    void ShowLayout(const KESLayout& argLayout);
    /// Fits the controller to the screen or to the safe area.
    virtual void UpdateRectTransformSize(KESIMultiLayoutElementFull& argElement);
    /// For controllers that are dimmable views.
    virtual bool ShouldDoSafeAreaDim();

    void Describe(FieldVisitor& fields) override;

protected:
    using Element = Ref<KESIMultiLayoutElement>;

    void OnDestroyed() override;
    enum class Mismatches { Leave, Hide };
    /// The first that matches, else the last one.
    Element FindMatchingLayout(const KESLayout& argLayout, Mismatches argMismatches);

    std::vector<Element> instancedElements;
    Element displayedElement;

private:
    void CreateElementsForLayout(const KESLayout& argSupportedLayouts);

    std::vector<Element> layoutPrefabs;
};

/// `class ShopController : public KESMultiLayoutUI<ShopElements>`. Setters go to every layout, so that a
/// change of layout shows the same content; questions go to the displayed one:
///     ForEachLayout(&Elements::SetTitle, argTitle);
///     return DisplayedLayout().GetPreviewImage();
template <class T> class KESMultiLayoutUI : public KESMultiLayoutUIBase
{
public:
    using Elements = T;

    /// The operation may also be one of a subclass of T, where all layouts are of that class.
    template <class Operation, class Layout, class... Arguments>
    void ForEachLayout(Operation Layout::*argOperation, Arguments&&... argArguments) const
    {
        for (const Element& element : instancedElements)
            if (element)
                (dynamic_cast<Layout&>(*element).*argOperation)(argArguments...);
    }
    /// For several steps at once, or values that differ by layout.
    void ForEachLayout(const std::function<void(T&)>& argAction) const
    {
        for (const Element& element : instancedElements)
            if (element)
                argAction(dynamic_cast<T&>(*element));
    }
    /// Throws before Init.
    template <class Layout = T> Layout& DisplayedLayout() const
    {
        return dynamic_cast<Layout&>(*displayedElement);
    }
    std::vector<Ref<T>> GetInstancedLayouts() const
    {
        std::vector<Ref<T>> layouts;
        ForEachLayout([&layouts](T& layout) { layouts.emplace_back(layout); });
        return layouts;
    }
    /// Null before Init.
    T* currentlyDisplayedElement() const { return dynamic_cast<T*>(displayedElement.Get()); }
    T* GetMatchingLayout(const KESLayout& argLayout)
    {
        return dynamic_cast<T*>(FindMatchingLayout(argLayout, Mismatches::Leave).Get());
    }
};

} // namespace vorpex
