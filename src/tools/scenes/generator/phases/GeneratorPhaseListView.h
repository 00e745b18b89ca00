#pragma once

#include "platform/base/Listener.h"
#include "platform/scene/Template.h"
#include "tools/scenes/generator/Forward.h"
#include "tools/scenes/generator/phases/PhaseRuns.h"

namespace vorpex
{

enum class ScrollToEnd { No, Yes };

/// Shows and edits the generator's phase list. During a selection it shows a list of the selection's own
/// instead, which the phase buttons fill without changing the level. Selections nest.
class GeneratorPhaseListView : public Component
{
public:
    static constexpr int MAX_QUANTITY = 999;

    /// That of the innermost selection, else the generator's.
    PhaseList& GetCurrPhaseList();
    /// Call it after changing that list.
    void UpdatePhaseList(ScrollToEnd scroll);
    void LogCurrPhases() const;

    bool IsSelecting() const { return !selections.empty(); }
    /// When the callback runs, the selection has ended.
    void DisplayPhaseSelection(std::string headerText, Listener<const PhaseList&> onApplyAction);
    void CancelSelections();
    /// As the designer would, the innermost first.
    void ApplySelections();

    void Describe(FieldVisitor& fields) override;

private:
    struct Selection {
        PhaseList phases;
        Ref<GeneratorPhaseSelectionDialog> dialog;
    };

    void AddLineItem(int line, const PhaseRun& run);
    void SetQuantity(const PhaseRun& run, int quantity);
    void AddOneMore(const PhaseRun& run);
    void SwapLines(int line, int otherLine);
    void OnPhaseSelectionCompleteForInsert(const PhaseList& selectedPhasesList, int indexToInsertAt);
    void EditRandomPhase(const PhaseRun& run);
    void Regenerate(ScrollToEnd scroll);
    /// Ends the innermost one, and returns its phases.
    PhaseList EndSelection();
    void OnSelectionsChanged();

    Ref<GeneratorController> generator;
    Ref<ScrollView> currPhasesTextScrollRect;
    std::shared_ptr<Template> lineItemTemplate;
    std::shared_ptr<Template> selectionDialogTemplate;
    Ref<SceneObject> phaseSelectionParentTransform;
    std::vector<Ref<SceneObject>> phaseSelectionAdditionalDimAreas;

    std::vector<Selection> selections; // the innermost last
};

} // namespace vorpex
