/*
 * Turns a list of log statements into text rows that can be searched, folded and unfolded.
 * LoadEntries fills pooled rows through RowAt, hides the spare ones, then has FitRows set their
 * heights before it scrolls. InputSearch switches rows on and off among the first rowsInUse, and a
 * tap on a row changes the height that FitRows gave it. The template must be set before the first
 * load, as new rows are cloned from it.
 */
#include "framework/ui/log/DOVLogViewElements.h"

#include "core/tween/ValueTweeners.h"
#include "platform/base/Culture.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"
#include "platform/ui/controls/InputField.h"
#include "platform/ui/controls/ScrollView.h"
#include "platform/ui/layout/LayoutElement.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVLogViewElements);

namespace
{

constexpr float FOLD_SECONDS = 0.2f;

float FullHeightOf(const TextLabel& row)
{
    return row.GetSizeWish(Axis::Vertical).preferred;
}

LayoutElement& SizeOf(const TextLabel& row)
{
    return row.Object().GetOrAddComponent<LayoutElement>();
}

} // namespace

void DOVLogViewElements::HideRowTemplate()
{
    logViewTemplate->Object().SetActive(false);
}

void DOVLogViewElements::LoadEntries(const std::vector<std::string>& statements)
{
    rowsInUse = statements.size();
    // Row 0 takes the last statement: of three, rows 0, 1 and 2 show statements 2, 1 and 0.
    for (std::size_t i = 0; i < rowsInUse; ++i)
        RowAt(i).SetText(statements[rowsInUse - 1 - i]);
    for (std::size_t i = 0; i < createdViews.size(); ++i)
        createdViews[i]->Object().SetActive(i < rowsInUse);
    FitRows();
    logViewScroll->SetNormalizedPosition({0, 0});
}

// The pool grows by one row at a time, so index may be at most createdViews.size(); callers count
// up from 0. A row gets its click listener only here, when it is made, so reuse adds no second
// one.
TextLabel& DOVLogViewElements::RowAt(std::size_t index)
{
    if (index == createdViews.size()) {
        TextLabel& row = *logViewTemplate->Object().Clone(logViewLayout.Get()).GetComponent<TextLabel>();
        row.Object().GetOrAddComponent<Button>().onClick += {row, [&row] { LogMessageClicked(row); }};
        createdViews.emplace_back(row);
    }
    return *createdViews[index];
}

void DOVLogViewElements::FitRows()
{
    Layout::Update();           // a text's height follows from its width
    std::vector<float> heights; // all are measured first, since each change asks for a new layout
    // A text 320 high keeps 320, one 1200 high gets 500. Rows that were unfolded are folded again.
    for (const Ref<TextLabel>& row : createdViews)
        heights.push_back(std::min(FullHeightOf(*row), COLLAPSED_TEXT_HEIGHT));
    for (std::size_t i = 0; i < heights.size(); ++i)
        SizeOf(*createdViews[i]).SetPreferredHeight(heights[i]);
}

void DOVLogViewElements::LogMessageClicked(const TextLabel& row)
{
    const float fullHeight = FullHeightOf(row);
    // A text below the limit is already shown whole, so there is nothing to unfold.
    if (fullHeight < COLLAPSED_TEXT_HEIGHT)
        return;
    LayoutElement& size = SizeOf(row);
    const float from = size.PreferredHeight();
    // The exact comparison of floats works because FitRows and this tween write the same constant
    // for a folded row. Any other height folds the row.
    const float to = from == COLLAPSED_TEXT_HEIGHT ? fullHeight : COLLAPSED_TEXT_HEIGHT;
    KESLayoutElementTweener::GetPooledTween(from, to, size, LayoutElementProperty::PreferredHeight,
                                            {.duration = FOLD_SECONDS, .easing = TweenEasing::QuadOut})
        ->Start();
}

void DOVLogViewElements::InputSearch(const std::string& text)
{
    searchInputField->SetText(text);
    const Culture& culture = Culture::Invariant();
    const std::string wanted = culture.ToLower(text);
    // Stops at rowsInUse, so spare rows with text of an earlier load stay hidden. An empty search
    // text is found in every string and brings all loaded rows back.
    for (std::size_t i = 0; i < rowsInUse; ++i) {
        const TextLabel& row = *createdViews[i];
        row.Object().SetActive(culture.ToLower(row.Text()).find(wanted) != std::string::npos);
    }
    FitRows(); // the screen may have turned while some were hidden
}

void DOVLogViewElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, doneButton, clearButton, emailButton, searchButton, searchInputField,
                           logViewTemplate, logViewLayout, logViewScroll);
}

} // namespace vorpex
