// The list of patterns.
#include "tools/scenes/placement/PlacementEditorController.h"

#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Toggle.h"
#include "tools/scenes/placement/PatternLineItem.h"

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
        const auto select = [this, index] {
            EndStroke();
            SelectPattern(index);
            UpdateHistory(); // "Undo" leads back to the pattern that was changed
        };
        row.onSelectedAction = {*this, select};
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
    for (const VariantToggle& variant : VariantToggles())
        variant.toggle->SetIsOnSilently(GetCurrPattern().*variant.isEnabled);
    CheckPatternsForClipping();
}

void PlacementEditorController::CreateNewPattern()
{
    activeDefinition.patterns.emplace_back();
    ResyncPatternListsWithCurrDefinition();
    SelectPattern(activeDefinition.patterns.size() - 1);
    OnDefinitionChanged();
}

void PlacementEditorController::DeleteCurrPattern()
{
    std::vector<BubblePlacementPattern>& patterns = activeDefinition.patterns;
    if (patterns.size() < 2)
        return;
    patterns.erase(patterns.begin() + static_cast<std::ptrdiff_t>(currPatternIndex));
    ResyncPatternListsWithCurrDefinition();
    SelectPattern(currPatternIndex > 0 ? currPatternIndex - 1 : 0);
    OnDefinitionChanged();
}

void PlacementEditorController::OnClearClicked()
{
    BubblePlacementDefinition empty;
    empty.patterns.emplace_back();
    ReplaceWork(JsonObject{{"definition", SaveDataToJson(empty)}});
    ResyncGeneratorPreview();
}

void PlacementEditorController::OnDefinitionChanged()
{
    isStateDirty = true;
    AddNewHistoryState();
}

} // namespace vorpex
