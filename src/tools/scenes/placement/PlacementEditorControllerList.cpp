// The list of patterns.
#include "platform/base/Format.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Toggle.h"
#include "tools/scenes/placement/PatternLineItem.h"
#include "tools/scenes/placement/PlacementEditorController.h"
#include "tools/scenes/widgets/ToolDiscardDialog.h"
#include "tools/scenes/widgets/ToolWindow.h"

namespace vorpex
{

void PlacementEditorController::ResetPatternList()
{
    activeDefinition.Reset();
    activeDefinition.patterns.emplace_back();
    ResyncPatternListsWithCurrDefinition();
    ResyncOtherOptionsWithCurrDefinition();
    SelectPattern(0);
}

void PlacementEditorController::ResyncPatternListsWithCurrDefinition()
{
    patternContentTransform->DestroyChildren();
    patternLineItems.clear();
    for (std::size_t index = 0; index < activeDefinition.patterns.size(); ++index) {
        PatternLineItem& row =
            *patternLineItemTemplate->Instantiate<PatternLineItem>(patternContentTransform.Get());
        row.label->SetText(std::to_string(index + 1));
        row.Object().SetName("Pattern " + row.label->Text());
        row.onSelectedAction = {*this, [this, index] { SelectPattern(index); }};
        if (!patternLineItems.empty()) {
            row.up = *patternLineItems.back();
            patternLineItems.back()->down = row;
        }
        patternLineItems.emplace_back(row);
    }
}

void PlacementEditorController::SelectPattern(std::size_t index)
{
    currPatternIndex = index;
    for (std::size_t row = 0; row < patternLineItems.size(); ++row)
        patternLineItems[row]->SetHighlighted(row == index);
    patternLineItems[index]->ScrollIntoView();

    gameBoard = GetCurrPattern().board.Clone();
    ResyncLevelViewsWithGameBoard();
    ClearUndoHistory();
    for (const VariantToggle& variant : VariantToggles())
        variant.toggle->SetIsOnSilently(GetCurrPattern().*variant.isEnabled);
    CheckPatternsForClipping();
}

void PlacementEditorController::CreateNewPattern()
{
    activeDefinition.patterns.emplace_back();
    ResyncPatternListsWithCurrDefinition();
    SelectPattern(activeDefinition.patterns.size() - 1);
    isStateDirty = true;
}

void PlacementEditorController::DeleteCurrPattern()
{
    if (activeDefinition.patterns.size() < 2)
        return;
    if (GetCurrPattern().board.GetNumBubbles() > 0 && HasUnsavedWork())
        window->discardDialog->Ask(Format("This deletes pattern {0}.", currPatternIndex + 1),
                                   Bind<&PlacementEditorController::RemoveCurrPattern>(*this));
    else
        RemoveCurrPattern();
}

void PlacementEditorController::RemoveCurrPattern()
{
    std::vector<BubblePlacementPattern>& patterns = activeDefinition.patterns;
    patterns.erase(patterns.begin() + static_cast<std::ptrdiff_t>(currPatternIndex));
    ResyncPatternListsWithCurrDefinition();
    SelectPattern(currPatternIndex > 0 ? currPatternIndex - 1 : 0);
    isStateDirty = true;
}

void PlacementEditorController::OnClearClicked()
{
    const auto clear = [this] {
        currFilePathLoaded.clear();
        ResetPatternList();
        ResyncGeneratorPreview();
        isStateDirty = true;
    };
    ReplaceWork({*this, clear});
}

} // namespace vorpex
