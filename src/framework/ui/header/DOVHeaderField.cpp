/*
 * Fills one statistic's two labels and places them within the field's own rectangle. The header
 * calls Init once after it has created a field, and later picks one of the two layouts whenever
 * the number of visible fields changes. Both layouts reduce to a pair of LabelPlace values, which
 * PlaceLabel turns into anchors, offsets and text alignment.
 */
#include "framework/ui/header/DOVHeaderField.h"

#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVHeaderField);

namespace
{

// The anchors are fractions of the field's size, and the margins are canvas units measured inwards
// from them.
struct LabelPlace {
    Vector2 anchorMin;
    Vector2 anchorMax;
    float leftMargin = 0;
    float rightMargin = 0;
    TextAlignment alignment;
    TextPosition position;
};

void PlaceLabel(const Ref<TextLabel>& label, const LabelPlace& place)
{
    if (!label)
        return;
    RectTransform& rect = label->GetRectTransform();
    rect.SetAnchors(place.anchorMin, place.anchorMax);
    rect.SetOffsetMin({place.leftMargin, 0});
    // Offsets grow to the right, so the right margin is negated: 10 puts the edge 10 units left of
    // its anchor.
    rect.SetOffsetMax({-place.rightMargin, 0});
    TextStyle& style = label->ChangeStyle();
    style.alignment = place.alignment;
    style.position = place.position;
}

} // namespace

void DOVHeaderField::Init(const std::string& name, const std::string& value)
{
    SetName(name);
    SetValue(value);
}

void DOVHeaderField::SetName(const std::string& text)
{
    if (nameLabel)
        nameLabel->SetText(text);
}

void DOVHeaderField::SetValue(const std::string& text)
{
    if (valueLabel)
        valueLabel->SetText(text);
}

bool DOVHeaderField::isVisible() const
{
    return Object().IsSwitchedOn();
}

void DOVHeaderField::SetVisible(bool isVisible)
{
    Object().SetActive(isVisible);
}

void DOVHeaderField::LayOutSideBySide(float split, float margin, float gap)
{
    // In a field 200 wide, a split of 0.6, a margin of 10 and a gap of 5 put the name from 10 to
    // 115 and the value from 120 to 190.
    PlaceLabel(nameLabel, {{0, 0}, {split, 1}, margin, gap, TextAlignment::Right, TextPosition::Middle});
    PlaceLabel(valueLabel, {{split, 0}, {1, 1}, 0, margin, TextAlignment::Left, TextPosition::Middle});
}

void DOVHeaderField::LayOutStacked(float nameShare, float margin)
{
    // Anchors count from the bottom: a share of 0.4 gives the name the heights from 0.6 to 1 and
    // the value those below. The texts are aligned towards the split, so they stay close together.
    const float split = 1 - nameShare;
    PlaceLabel(nameLabel, {{0, split}, {1, 1}, margin, margin, TextAlignment::Center, TextPosition::Bottom});
    PlaceLabel(valueLabel, {{0, 0}, {1, split}, margin, margin, TextAlignment::Center, TextPosition::Top});
}

void DOVHeaderField::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, hasManualLayout, nameLabel, valueLabel);
}

} // namespace vorpex
