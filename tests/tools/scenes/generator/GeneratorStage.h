/*
 * Puts the generator scene into a known state, presses its phase buttons and reads the result. A
 * picture and a list of phase keys go through JSON into the live controller. The outcome is then
 * read from two sides: the list from the widgets on show, the board from the controller's own
 * data.
 */
#pragma once

#include "engine/level/BoardPicture.h"
#include "platform/base/Text.h"
#include "platform/ui/TextLabel.h"
#include "support/ToolStage.h"
#include "tools/generator/GeneratorPhases.h"
#include "tools/scenes/common/ToolScenes.h"
#include "tools/scenes/generator/GeneratorController.h"
#include "tools/scenes/generator/phases/GeneratorPhaseListView.h"
#include "tools/scenes/widgets/AnalysisPanel.h"

#include <gmock/gmock.h>

namespace vorpex
{

struct GeneratorStage : testing::Test, ToolStage {
    GeneratorStage() : ToolStage(BubbleToolsUtil::GENERATOR_SCENE_PATH) {}

    static GeneratorController& generator() { return *GeneratorController::instance; }
    /// Not as a picture, which knows only four colours.
    static std::string Cells(const BubbleBoard& board)
    {
        std::vector<std::string> cells;
        board.ForEachBubble([&cells](const BubblePtr& bubble) { cells.push_back(bubble->ToString()); });
        // Sorting makes the order of the visit irrelevant, so two boards match when they hold the
        // same bubbles as `ToString` writes them.
        std::ranges::sort(cells);
        return Join(cells, "\n");
    }
    static std::string Cells(std::string_view picture) { return Cells(BoardFrom(picture)); }
    static std::string Board() { return Cells(generator().gameBoard); }
    static std::string Recipe(const std::vector<std::string>& keys)
    {
        GeneratorParams parameters;
        for (const std::string& key : keys)
            parameters.phasesList.push_back(GeneratorPhases::GetPhaseFromKey(key));
        return SaveDataToJson(parameters);
    }
    /// The phases don't run, so the board shows whether something has regenerated it.
    void Given(std::string_view picture, const std::vector<std::string>& keys = {})
    {
        // A failed ASSERT leaves only this function, so the test body goes on after a refused
        // load.
        ASSERT_TRUE(generator().LoadSerializedData(SaveDataToJson(BoardFrom(picture)), Recipe(keys)));
        Frames();
    }

    /// A phase's button, beside its drop-down.
    void ClickPhase(const std::string& caption)
    {
        Tap(Part("PhasePanel/" + caption + "/Label"));
        Frames();
    }
    /// As "0. Invert x2, 1. Swap x1".
    std::string Lines() const
    {
        std::vector<std::string> lines;
        for (std::string line; Shows(line = "Line " + std::to_string(lines.size()));)
            lines.push_back(TextOf(line + "/Name") + " x" + TextOf(line + "/Quantity"));
        return Join(lines, ", ");
    }
};

} // namespace vorpex
