// Rectangles that size themselves.
#pragma once

#include "platform/base/EnumNames.h"
#include "platform/ui/Layout.h"

namespace vorpex
{

/// Base of components that set the size of their own object.
class Fitter : public Component, public LayoutController
{
public:
    Target LayoutTarget() const final { return Target::Self; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void SetSize(Axis axis, float size) { Layout::FitSize(GetRectTransform(), axis, size, lastFit); }

private:
    Vector2 lastFit{-1, -1};
};

/// Sizes its object to the minimum or preferred size of its content.
class SizeToContent : public Fitter
{
public:
    enum class Fit { Unconstrained, MinSize, PreferredSize };

    void Arrange(Axis axis) override;
    void Describe(FieldVisitor& fields) override;

private:
    Fit horizontalFit = Fit::Unconstrained;
    Fit verticalFit = Fit::Unconstrained;
};
VORPEX_ENUM_NAMES(SizeToContent::Fit, Unconstrained, MinSize, PreferredSize);

class KeepAspectRatio : public Fitter
{
public:
    enum class Mode { None, HeightFromWidth, WidthFromHeight, FitInParent, CoverParent };

    float AspectRatio() const { return aspectRatio; }
    void SetAspectRatio(float widthByHeight);

    void Arrange(Axis axis) override;
    void Describe(FieldVisitor& fields) override;

private:
    Mode mode = Mode::None;
    float aspectRatio = 1;
};
VORPEX_ENUM_NAMES(KeepAspectRatio::Mode, None, HeightFromWidth, WidthFromHeight, FitInParent, CoverParent);

} // namespace vorpex
