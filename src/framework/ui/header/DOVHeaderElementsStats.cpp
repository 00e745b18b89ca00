// The header's row of statistics.
#include "framework/ui/header/DOVHeaderElements.h"

#include "core/ui/widgets/KESToggleableContainer.h"
#include "framework/ui/header/DOVHeaderField.h"
#include "framework/weekly/views/header/DOVObjectiveHeaderElements.h"
#include "platform/scene/Template.h"

#include <algorithm>

namespace vorpex
{

DOVHeaderField* DOVHeaderElements::FindField(int id) const
{
    // An unknown id gives null, which the setters below take as nothing to do.
    const auto found = std::ranges::find(statistics, id, &Statistic::id);
    return found != statistics.end() ? found->field.Get() : nullptr;
}

void DOVHeaderElements::AddField(int id, const std::string& name, const std::string& value)
{
    // An id can be added once. A second call with it changes neither the name nor the value;
    // SetFieldValue does the latter.
    if (!fieldTemplate || !statsContainer || FindField(id))
        return;
    auto* field = fieldTemplate->Instantiate<DOVHeaderField>(&statsContainer->Object());
    if (!field)
        return;
    field->Init(name, value);
    // The field must be in the list before the layout runs, since CheckLabelLayout goes through
    // statistics.
    statistics.push_back({id, field});
    CheckLabelLayout();
}

void DOVHeaderElements::SetFieldValue(int id, const std::string& value)
{
    if (DOVHeaderField* field = FindField(id))
        field->SetValue(value);
}

void DOVHeaderElements::SetFieldVisibility(int id, bool isVisible)
{
    DOVHeaderField* field = FindField(id);
    // An unchanged visibility ends here, which spares a new layout of the whole row.
    if (!field || field->isVisible() == isVisible)
        return;
    field->SetVisible(isVisible);
    CheckLabelLayout();
}

void DOVHeaderElements::CheckLabelLayout()
{
    // A negative threshold turns this layout off, columns included.
    if (visibleLabelsForVerticalTextLayout < 0)
        return;
    std::vector<DOVHeaderField*> visible;
    for (const Statistic& statistic : statistics)
        if (statistic.field->isVisible())
            visible.push_back(statistic.field.Get());
    const int count = static_cast<int>(visible.size());
    // With a threshold of 4, three visible fields have name and value side by side, and a fourth
    // stacks the labels of all but the manual ones.
    const bool isStacked = count >= visibleLabelsForVerticalTextLayout;
    // The visible fields share the width equally: three of them have their edges at 0, 1/3, 2/3
    // and 1. With none visible the loop doesn't run, so there is no division by zero.
    const auto edge = [count](int index) { return static_cast<float>(index) / static_cast<float>(count); };

    for (int i = 0; i < count; ++i) {
        DOVHeaderField& field = *visible[i];
        RectTransform& rect = field.GetRectTransform();
        rect.Stretch();
        rect.SetAnchors({edge(i), 0}, {edge(i + 1), 1});
        // A field with a manual layout still gets its column; just its labels are left alone.
        if (field.hasManualLayout)
            continue;
        if (isStacked) {
            field.LayOutStacked(labelToValueVertical, horizontalSpacing / 2);
            continue;
        }
        // The index counts visible fields, so this shifts whichever field is third at the moment,
        // and not in the stacked layout.
        if (i == 2)
            rect.SetAnchoredPosition({secondToThirdHorizontalFudgeSpacing, 0});
        // A field that stands alone is split in the middle. Half the spacing at either side adds
        // up to the whole of it between two neighbours.
        field.LayOutSideBySide(count < 2 ? 0.5f : labelToValueHorizontal, horizontalSpacing / 2,
                               labelHorizontalValueSpacing);
    }
}

void DOVHeaderElements::SetStatsVisible(bool isVisible, Animate animate)
{
    if (!statsToggleContainer)
        return;
    // Without a container the function has returned already, and toggleStatsVisible keeps its old
    // value.
    toggleStatsVisible = isVisible;
    statsToggleContainer->SetVisibility(isVisible, animate);
}

void DOVHeaderElements::SetHeaderContentMode(HeaderContentMode mode)
{
    if (statsContainer)
        statsContainer->Object().SetActive(mode == HeaderContentMode::Stats);
    if (objectiveHeaderElements)
        objectiveHeaderElements->Object().SetActive(mode == HeaderContentMode::Objective);
}

} // namespace vorpex
