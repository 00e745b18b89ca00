/*
 * Shows a phase list as lines of equal neighbours and turns the controls on those lines into edits
 * of the list. The code works on GetCurrPhaseList, the innermost selection's list or else the
 * generator's, so the same lines serve both. A change to the list must be followed by a rebuild of
 * the lines, because each line holds the index of its run; Regenerate does this after asking the
 * generator for a new level. A selection pushes an empty list of its own, and is popped before its
 * phases go to the callback, which therefore edits the list beneath.
 */
#include "tools/scenes/generator/phases/GeneratorPhaseListView.h"

#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/InputField.h"
#include "platform/ui/controls/ScrollView.h"
#include "tools/generator/GeneratorPhases.h"
#include "tools/scenes/generator/GeneratorController.h"
#include "tools/scenes/generator/phases/GeneratorPhaseListParts.h"
#include "tools/scenes/widgets/ToolWindow.h"

namespace vorpex
{

VORPEX_COMPONENT(GeneratorPhaseListView);

PhaseList& GeneratorPhaseListView::GetCurrPhaseList()
{
    // The reference may point into the last selection, so don't keep it across anything that
    // begins or ends one.
    return IsSelecting() ? selections.back().phases : generator->parameters.phasesList;
}

void GeneratorPhaseListView::LogCurrPhases() const
{
    LogInfo(GetPhasesString(generator->parameters.phasesList));
}

// The lines.

void GeneratorPhaseListView::UpdatePhaseList(ScrollToEnd scroll)
{
    ScrollView& view = *currPhasesTextScrollRect;
    view.content->Object().DestroyChildren();
    int line = 0;
    for (const PhaseRun& run : Condense(GetCurrPhaseList()))
        AddLineItem(line++, run);
    // Vertical position 0 is the bottom and 1 the top. A list that fits into the viewport stays at
    // the top.
    if (scroll == ScrollToEnd::Yes)
        view.SetNormalizedPosition(Axis::Vertical, view.content->Size().y > view.Viewport().Size().y ? 0 : 1);
}

void GeneratorPhaseListView::AddLineItem(int line, const PhaseRun& run)
{
    auto& item =
        *lineItemTemplate->Instantiate<GeneratorPhaseLineItem>(&currPhasesTextScrollRect->content->Object());
    item.Object().SetName(Format("Line {0}", line));
    item.phaseKeyText->SetText(Format("{0}. {1}", line, GeneratorPhases::GetPrettyNameForPhase(*run.phase)));
    item.phaseKeyText->color = run.phase->buttonBgColor;
    item.quantityInput->SetTextSilently(std::to_string(run.quantity));

    // The line owns its listeners, because their indices hold only until the list is next rebuilt.
    const auto takeQuantity = [this, run, &item](const std::string& text) {
        if (!item.quantityInput->IsActive()) // the editing also ends when the line is destroyed
            return;
        // Text that gives no number counts as 1. Numbers are clamped: -5 becomes 0, which removes
        // the run, and 5000 becomes 999.
        const int quantity = std::clamp(ParseInt(text).value_or(1), 0, MAX_QUANTITY);
        if (quantity != run.quantity)
            SetQuantity(run, quantity);
        else // leaving the field must not cost the designer the level
            item.quantityInput->SetTextSilently(std::to_string(quantity));
    };
    const auto insert = [this, index = run.firstIndex + 1](const PhaseList& selected) {
        OnPhaseSelectionCompleteForInsert(selected, index);
    };
    item.quantityInput->onEditingEnded += {item, takeQuantity};
    // Takes one phase off the run, so the line goes away only when its quantity was 1.
    item.deleteButton->onClick += {item, [this, run] { SetQuantity(run, run.quantity - 1); }};
    item.addButton->onClick += {item, [this, run] { AddOneMore(run); }};
    item.addButton->SetInteractable(run.quantity < MAX_QUANTITY);
    item.moveUpButton->onClick += {item, [this, line] { SwapLines(line, line - 1); }};
    item.moveDownButton->onClick += {item, [this, line] { SwapLines(line, line + 1); }};
    item.insertButton->onClick +=
        {item, [this, insert] { DisplayPhaseSelection("Select Phase(s) to Insert", insert); }};
    item.backgroundButton->onClick += {item, [this, run] { EditRandomPhase(run); }};
    item.backgroundButton->SetInteractable(
        run.phase->key.starts_with(GeneratorPhases::PICK_RANDOM_PHASE_KEY));
}

void GeneratorPhaseListView::SetQuantity(const PhaseRun& run, int quantity)
{
    PhaseList& phases = GetCurrPhaseList();
    const auto first = phases.begin() + run.firstIndex;
    // Erasing returns the position after the run, which is where the copies go in. A run of 2 at
    // index 3 that is set to 4 loses indices 3 and 4 and gets four copies from index 3 on; with
    // quantity 0 it is just removed.
    phases.insert(phases.erase(first, first + run.quantity), quantity, run.phase);
    Regenerate(ScrollToEnd::No);
}

void GeneratorPhaseListView::AddOneMore(const PhaseRun& run)
{
    PhaseList& phases = GetCurrPhaseList();
    if (IsSelecting() || run.firstIndex + 1 != std::ssize(phases))
        return SetQuantity(run, run.quantity + 1);
    // The new phase comes last in the generator's list, so it can run alone on the present board,
    // and the level that the earlier phases made is kept.
    phases.push_back(run.phase);
    generator->RunOnBoard(*run.phase);
    UpdatePhaseList(ScrollToEnd::No);
}

void GeneratorPhaseListView::SwapLines(int line, int otherLine)
{
    std::vector<PhaseRun> runs = Condense(GetCurrPhaseList());
    // The first line can't move up, nor the last one down; both clicks end here.
    if (otherLine < 0 || otherLine >= std::ssize(runs))
        return;
    std::swap(runs[line], runs[otherLine]);
    // The swapped runs keep their old firstIndex, which Expand ignores. Equal runs that become
    // neighbours merge when the lines are rebuilt: swapping the first two lines of A, B, A gives
    // B, A, A, which shows as two lines.
    GetCurrPhaseList() = Expand(runs);
    Regenerate(ScrollToEnd::No);
}

void GeneratorPhaseListView::OnPhaseSelectionCompleteForInsert(const PhaseList& selectedPhasesList,
                                                               int indexToInsertAt)
{
    // Applying a selection without phases changes nothing, so the level isn't regenerated either.
    if (selectedPhasesList.empty())
        return;
    PhaseList& phases = GetCurrPhaseList();
    phases.insert(phases.begin() + indexToInsertAt, selectedPhasesList.begin(), selectedPhasesList.end());
    Regenerate(ScrollToEnd::Yes);
}

void GeneratorPhaseListView::EditRandomPhase(const PhaseRun& run)
{
    const auto replace = [this, index = run.firstIndex](const PhaseList& members) {
        const std::string key = GeneratorPhases::GetPhaseKeyForRandomPhaseList(members);
        // If the members give no key, or the key gives no phase, the old phase stays. The list is
        // changed without running the phases again; the lines are rebuilt when the dialog's close
        // goes on after this callback.
        if (const PhasePtr edited = key.empty() ? nullptr : GeneratorPhases::GetPhaseFromKey(key))
            GetCurrPhaseList()[index] = edited;
        generator->AddNewHistoryState();
    };
    DisplayPhaseSelection("Edit Random Phases", replace);
    // DisplayPhaseSelection has just pushed a selection, so these go into its empty list, and the
    // designer starts from the phase's present members. Keys that give no phase are left out.
    for (const std::string& key : GeneratorPhases::GetPhaseNameListFromRandomKey(run.phase->key))
        if (const PhasePtr member = GeneratorPhases::GetPhaseFromKey(key))
            GetCurrPhaseList().push_back(member);
    UpdatePhaseList(ScrollToEnd::Yes);
}

void GeneratorPhaseListView::Regenerate(ScrollToEnd scroll)
{
    generator->ReRandomizeLevelWithCurrPhases();
    UpdatePhaseList(scroll);
}

// Selections.

void GeneratorPhaseListView::DisplayPhaseSelection(std::string headerText,
                                                   Listener<const PhaseList&> onApplyAction)
{
    // Each dialog covers those before it, so only the innermost can be answered.
    auto& dialog = *selectionDialogTemplate->Instantiate<GeneratorPhaseSelectionDialog>(
        phaseSelectionParentTransform.Get());
    dialog.headerText->SetText(std::move(headerText));
    const auto close = [this](const Listener<const PhaseList&>& takePhases) {
        // The argument is evaluated first, so the selection has been popped when the callback
        // runs, and GetCurrPhaseList gives the list beneath again. Cancel passes an empty
        // listener, so the phases reach nobody.
        takePhases(EndSelection());
        UpdatePhaseList(ScrollToEnd::Yes);
    };
    dialog.applyButton->onClick += {dialog, [close, onApplyAction] { close(onApplyAction); }};
    dialog.cancelButton->onClick += {dialog, [close] { close({}); }};

    // Must come before the two calls below: they ask whether a selection is open, and show its
    // list, which is still empty.
    selections.push_back({.dialog = dialog});
    OnSelectionsChanged();
    UpdatePhaseList(ScrollToEnd::Yes);
}

PhaseList GeneratorPhaseListView::EndSelection()
{
    // Moved out before pop_back destroys the entry, because both its dialog and its phases are
    // still needed.
    Selection ended = std::move(selections.back());
    selections.pop_back();
    ended.dialog->Object().Destroy();
    OnSelectionsChanged();
    return std::move(ended.phases);
}

void GeneratorPhaseListView::OnSelectionsChanged()
{
    // When a nested selection ends, the areas stay dimmed for the one around it.
    for (const Ref<SceneObject>& area : phaseSelectionAdditionalDimAreas)
        area->SetActive(IsSelecting());
    Object().GetComponentInParents<ToolWindow>()->EndDoubleClick();
}

void GeneratorPhaseListView::ApplySelections()
{
    // Each click handler pops its own selection, which brings the loop to its end. An inner list
    // is thus merged into the outer one before that is applied in turn.
    while (IsSelecting())
        selections.back().dialog->applyButton->onClick();
}

void GeneratorPhaseListView::CancelSelections()
{
    // No callback runs here, so the lists are dropped, and one rebuild after the loop is enough.
    while (IsSelecting())
        EndSelection();
    UpdatePhaseList(ScrollToEnd::Yes);
}

void GeneratorPhaseListView::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, generator, currPhasesTextScrollRect, lineItemTemplate,
                           selectionDialogTemplate, phaseSelectionParentTransform,
                           phaseSelectionAdditionalDimAreas);
}

} // namespace vorpex
