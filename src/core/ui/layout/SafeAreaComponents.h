// Keep content out of notches, rounded corners and system bars.
#pragma once

#include "core/ui/KESLayout.h"
#include "platform/ui/layout/LayoutGroup.h"

namespace vorpex
{

/// The sides of a rectangle that a component adjusts.
struct SafeAreaSides {
    bool top = false;
    bool bottom = false;
    bool left = false;
    bool right = false;
    void Describe(FieldVisitor& fields);
};

/// The widths of the unsafe margins in canvas units.
struct SafeAreaMargins {
    float top = 0;
    float bottom = 0;
    float left = 0;
    float right = 0;

    static SafeAreaMargins OfScreen();
    /// The margins of the `chosen` sides, negated for the `inverted` ones.
    SafeAreaMargins Chosen(const SafeAreaSides& chosen, const SafeAreaSides& inverted) const;
};

/// Follows the screen's layout while it is enabled, and puts the designed values back afterwards.
class SafeAreaFollower : public Component
{
public:
    virtual void UpdateSafeArea(const KESLayout& layout) = 0;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    virtual void RestoreDesign() = 0;
};

/// Moves the edges of its rectangle inwards.
class KESSafeAreaOffset : public SafeAreaFollower
{
public:
    void UpdateSafeArea(const KESLayout& layout) override;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    void RestoreDesign() override;

private:
    SafeAreaMargins Overlap() const;

    SafeAreaSides offsetOptions;
    SafeAreaSides invertOffset;
    bool useOverlapMode = false; // move a side only as far as the rectangle reaches into the margin
    Vector2 startOffsetMin;
    Vector2 startOffsetMax;
};

/// Adds the margins to the padding of the layout group on its object.
class KESSafeAreaPadding : public SafeAreaFollower
{
public:
    void UpdateSafeArea(const KESLayout& layout) override;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    void RestoreDesign() override;

private:
    Ref<LayoutGroup> layoutGroup;
    LayoutPadding initialPadding;
    SafeAreaSides paddingOptions;
    SafeAreaSides invertPadding;
};

} // namespace vorpex
