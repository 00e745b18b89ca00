// The header's row of statistics.
#include "framework/ui/header/DOVHeaderElements.h"

#include "core/ui/widgets/KESToggleableContainer.h"
#include "framework/ui/header/DOVHeaderField.h"
#include "framework/weekly/views/header/DOVObjectiveHeaderElements.h"
#include "platform/scene/Template.h"

#include <algorithm>

namespace vorpex
{

DOVHeaderField* DOVHeaderElements::FindField(int argId) const
{
    const auto found = std::ranges::find(statistics, argId, &Statistic::id);
    return found != statistics.end() ? found->field.Get() : nullptr;
}

void DOVHeaderElements::AddField(int argId, const std::string& argName, const std::string& argValue)
{
    if (!fieldTemplate || !statsContainer || FindField(argId))
        return;
    auto* field = fieldTemplate->Instantiate<DOVHeaderField>(&statsContainer->Object());
    if (!field)
        return;
    field->Init(argName, argValue);
    statistics.push_back({argId, field});
    CheckLabelLayout();
}

void DOVHeaderElements::SetFieldValue(int argId, const std::string& argValue)
{
    if (DOVHeaderField* field = FindField(argId))
        field->SetValue(argValue);
}

void DOVHeaderElements::SetFieldVisibility(int argId, bool argIsVisible)
{
    DOVHeaderField* field = FindField(argId);
    if (!field || field->isVisible() == argIsVisible)
        return;
    field->SetVisible(argIsVisible);
    CheckLabelLayout();
}

void DOVHeaderElements::CheckLabelLayout()
{
    if (visibleLabelsForVerticalTextLayout < 0)
        return;
    std::vector<DOVHeaderField*> visible;
    for (const Statistic& statistic : statistics)
        if (statistic.field->isVisible())
            visible.push_back(statistic.field.Get());
    const int count = static_cast<int>(visible.size());
    const bool isStacked = count >= visibleLabelsForVerticalTextLayout;
    const auto edge = [count](int index) { return static_cast<float>(index) / static_cast<float>(count); };

    for (int i = 0; i < count; ++i) {
        DOVHeaderField& field = *visible[i];
        RectTransform& rect = field.GetRectTransform();
        rect.Stretch();
        rect.SetAnchors({edge(i), 0}, {edge(i + 1), 1});
        if (field.hasManualLayout)
            continue;
        if (isStacked) {
            field.LayOutStacked(labelToValueVertical, horizontalSpacing / 2);
            continue;
        }
        if (i == 2)
            rect.SetAnchoredPosition({secondToThirdHorizontalFudgeSpacing, 0});
        field.LayOutSideBySide(count < 2 ? 0.5f : labelToValueHorizontal, horizontalSpacing / 2,
                               labelHorizontalValueSpacing);
    }
}

void DOVHeaderElements::SetStatsVisible(bool argIsVisible, bool argAnimated)
{
    if (!statsToggleContainer)
        return;
    toggleStatsVisible = argIsVisible;
    statsToggleContainer->SetVisibility(argIsVisible, argAnimated);
}

void DOVHeaderElements::SetHeaderContentMode(HeaderContentMode argMode)
{
    if (statsContainer)
        statsContainer->Object().SetActive(argMode == HeaderContentMode::Stats);
    if (objectiveHeaderElements)
        objectiveHeaderElements->Object().SetActive(argMode == HeaderContentMode::Objective);
}

} // namespace vorpex
