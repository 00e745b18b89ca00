#pragma once

#include "platform/ui/Layout.h"

namespace vorpex
{

/// Layout sizes set by designers or code, which override those of the object's content.
class LayoutElement : public Component, public LayoutSource
{
public:
    /// Groups leave an ignored child where it is.
    bool IgnoresLayout() const { return ignoresLayout; }

    float MinWidth() const { return minWidth; }
    float MinHeight() const { return minHeight; }
    float PreferredWidth() const { return preferredWidth; }
    float PreferredHeight() const { return preferredHeight; }
    /// -1 leaves the size to the object's other components.
    void SetMinWidth(float width) { Change(minWidth, width); }
    void SetMinHeight(float height) { Change(minHeight, height); }
    void SetPreferredWidth(float width) { Change(preferredWidth, width); }
    void SetPreferredHeight(float height) { Change(preferredHeight, height); }

    SizeWish GetSizeWish(Axis axis) const override;
    int LayoutPriority() const override { return layoutPriority; }
    void Describe(FieldVisitor& fields) override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    template <class T> void Change(T& field, T value)
    {
        if (field == value)
            return;
        field = value;
        Layout::MarkForRebuild(GetRectTransform());
    }

    bool ignoresLayout = false;
    float minWidth = -1;
    float minHeight = -1;
    float preferredWidth = -1;
    float preferredHeight = -1;
    float flexibleWidth = -1;
    float flexibleHeight = -1;
    int layoutPriority = 1;
};

} // namespace vorpex
