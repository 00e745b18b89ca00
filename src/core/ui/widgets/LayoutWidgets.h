// Components that lay out views on screens of any size and orientation.
#pragma once

#include "platform/base/ListenerList.h"
#include "platform/draw/Forward.h"
#include "platform/ui/Forward.h"
#include "platform/ui/layout/LayoutGroup.h"

#include <memory>

namespace vorpex
{

/// Divides its whole rectangle among its children.
class KESDynamicGridGroupLayout : public LayoutGroup
{
public:
    enum class Corner { UpperLeft, UpperRight, LowerLeft, LowerRight };

    Corner startCorner() const { return m_StartCorner; }
    void SetStartCorner(Corner argCorner) { Change(m_StartCorner, argCorner); }
    Vector2 spacing() const { return m_Spacing; }
    void SetSpacing(Vector2 argSpacing) { Change(m_Spacing, argSpacing); }
    bool areRowsConstrained() const { return m_rowConstraint > 0; }
    bool areColumnsConstrained() const { return m_columnConstraint > 0; }
    /// -1: any number.
    int maxNumElements() const;

    SizeWish GetSizeWish(Axis axis) const override;
    void Arrange(Axis axis) override;
    void Describe(FieldVisitor& fields) override;

private:
    struct Cells {
        int columns = 0;
        int rows = 0;
    };
    /// None without children or without a constraint.
    Cells CellsFor(int argChildCount) const;

    Corner m_StartCorner = Corner::UpperLeft;
    Vector2 m_Spacing;
    int m_rowConstraint = 0;    // above 0: exactly so many rows
    int m_columnConstraint = 3; // the same for columns
};
VORPEX_ENUM_NAMES(KESDynamicGridGroupLayout::Corner, UpperLeft, UpperRight, LowerLeft, LowerRight);

/// A progress bar: sizes its image to a part of the parent's width.
class KESHorizontalFill : public Component
{
public:
    enum class KESHorizontalFillDirection { LeftToRight, RightToLeft };

    float FillAmount() const { return fillAmount; }
    void SetFillAmount(float argAmount); // clamped to 0..1
    void ApplyMaterialToBar(std::shared_ptr<Material> argMaterial);
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override { RequestFrames(); }
    void OnEnabled() override { UpdateFillImage(); }
    void OnFrame(float seconds) override; // follows the parent's width

private:
    void UpdateFillImage();

    KESHorizontalFillDirection fillDirection = KESHorizontalFillDirection::LeftToRight;
    float fillAmount = 0;
    float minimumWidth = 0; // at amount 0
    bool displayIfZero = false;
    LayoutPadding padding;
    Ref<Image> image; // the one on its object when the template names none
    float parentWidth = -1;
};
VORPEX_ENUM_NAMES(KESHorizontalFill::KESHorizontalFillDirection, LeftToRight, RightToLeft);

/// Scales its object to fit into the parent.
class KESAspectRatioScaler : public Component
{
protected:
    void OnCreated() override { RequestFrames(); }
    void OnEnabled() override { FitIntoParent(); }
    void OnFrame(float) override { FitIntoParent(); }

private:
    void FitIntoParent();
};

/// Tells when the view turns. A square one counts as landscape.
class KESOrientationChangeEvent : public Component
{
public:
    enum class Orientation { Unknown, Portrait, Landscape };

    ListenerList<> changedToLandscape;
    ListenerList<> changedToPortrait;

    Orientation currentScreenOrientation() const { return _currentScreenOrientation; }
    int viewWidth() const;
    int viewHeight() const;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnRectChanged() override;

private:
    Ref<Camera> mainCamera; // else the world's
    Orientation _currentScreenOrientation = Orientation::Unknown;
};

/// Anchors for each orientation, with values of their own for tablets.
class KESOrientationAnchors : public Component
{
public:
    struct Anchors {
        Vector2 minimum;
        Vector2 maximum;
        void Describe(FieldVisitor& fields);
    };

    void SetLandscapeOrientation();
    void SetPortraitOrientation();
    void Describe(FieldVisitor& fields) override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Apply(const Anchors& argAnchors);

    Anchors landscape;
    Anchors portrait;
    bool useTabletLandscapeValues = false;
    Anchors tabletLandscape;
    bool useTabletPortraitValues = false;
    Anchors tabletPortrait;
    Ref<KESOrientationChangeEvent> orientationReference;
};

/// Insets that stand for a device's notches, as parts of the screen's size.
struct KESDebugSafeAreaInsets {
    struct Insets {
        float left = 0, top = 0, right = 0, bottom = 0;
        void Describe(FieldVisitor& fields);
    };
    bool enabled = false;
    Insets portrait;
    Insets landscape;

    /// In pixels.
    Rect GetCurrSafeAreaRect() const;
    void Describe(FieldVisitor& fields);
};

} // namespace vorpex
