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
    virtual void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) = 0;
    virtual void HandleLayoutChanged(const KESLayout& layout) = 0;
};

/// The part of KESMultiLayoutUI that needn't know the class of its elements.
///
/// A controller's template holds its layouts as inactive children and lists them in `layoutPrefabs`. Init
/// keeps those that suit the device, and one of them is shown at a time. Until then they have had no
/// OnCreated: what must work before belongs into an Init of their own.
class KESMultiLayoutUIBase : public Component, public virtual KESIMultiLayoutUI
{
public:
    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override;
    /// Shows the matching layout, jumping to the end of its show animation.
    void HandleLayoutChanged(const KESLayout& layout) override;
    void ShowLayout(const KESLayout& layout);
    /// Fits the controller to the screen or to the safe area.
    virtual void UpdateRectTransformSize(KESIMultiLayoutElementFull& element);
    /// For controllers that are dimmable views.
    virtual bool ShouldDoSafeAreaDim();

    void Describe(FieldVisitor& fields) override;

protected:
    using Element = Ref<KESIMultiLayoutElement>;

    void OnDestroyed() override;
    enum class Mismatches { Leave, Hide };
    /// The first that matches, else the last one.
    Element FindMatchingLayout(const KESLayout& layout, Mismatches mismatches);

    std::vector<Element> instancedElements;
    Element displayedElement;

private:
    void CreateElementsForLayout(const KESLayout& supportedLayouts);

    std::vector<Element> layoutPrefabs;
};

/// `class ShopController : public KESMultiLayoutUI<ShopElements>`. Setters go to every layout, so that a
/// change of layout shows the same content; questions go to the displayed one:
///     ForEachLayout(&Elements::SetTitle, title);
///     return DisplayedLayout().GetPreviewImage();
template <class T> class KESMultiLayoutUI : public KESMultiLayoutUIBase
{
public:
    using Elements = T;

    /// The operation may also be one of a subclass of T, where all layouts are of that class.
    template <class Operation, class Layout, class... Arguments>
    void ForEachLayout(Operation Layout::* operation, Arguments&&... arguments) const
    {
        for (const Element& element : instancedElements)
            if (element)
                (dynamic_cast<Layout&>(*element).*operation)(arguments...);
    }
    /// For several steps at once, or values that differ by layout.
    void ForEachLayout(const std::function<void(T&)>& action) const
    {
        for (const Element& element : instancedElements)
            if (element)
                action(dynamic_cast<T&>(*element));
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
    T* GetMatchingLayout(const KESLayout& layout)
    {
        return dynamic_cast<T*>(FindMatchingLayout(layout, Mismatches::Leave).Get());
    }
};

} // namespace vorpex
