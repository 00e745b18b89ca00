#include "framework/ui/header/DOVHeaderField.h"

#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{
namespace
{
VORPEX_COMPONENT(DOVHeaderField);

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
    rect.SetOffsetMax({-place.rightMargin, 0});
    TextStyle& style = label->ChangeStyle();
    style.alignment = place.alignment;
    style.position = place.position;
}
} // namespace

void DOVHeaderField::Init(const std::string& argName, const std::string& argValue)
{
    SetName(argName);
    SetValue(argValue);
}

void DOVHeaderField::SetName(const std::string& argText)
{
    if (nameLabel)
        nameLabel->SetText(argText);
}

void DOVHeaderField::SetValue(const std::string& argText)
{
    if (valueLabel)
        valueLabel->SetText(argText);
}

bool DOVHeaderField::isVisible() const
{
    return Object().IsSwitchedOn();
}

void DOVHeaderField::SetVisible(bool argIsVisible)
{
    Object().SetActive(argIsVisible);
}

void DOVHeaderField::LayOutSideBySide(float argSplit, float argMargin, float argGap)
{
    PlaceLabel(nameLabel,
               {{0, 0}, {argSplit, 1}, argMargin, argGap, TextAlignment::Right, TextPosition::Middle});
    PlaceLabel(valueLabel, {{argSplit, 0}, {1, 1}, 0, argMargin, TextAlignment::Left, TextPosition::Middle});
}

void DOVHeaderField::LayOutStacked(float argNameShare, float argMargin)
{
    const float split = 1 - argNameShare;
    PlaceLabel(nameLabel,
               {{0, split}, {1, 1}, argMargin, argMargin, TextAlignment::Center, TextPosition::Bottom});
    PlaceLabel(valueLabel,
               {{0, 0}, {1, split}, argMargin, argMargin, TextAlignment::Center, TextPosition::Top});
}

void DOVHeaderField::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, hasManualLayout, nameLabel, valueLabel);
}

} // namespace vorpex
