#pragma once

#include "engine/level/BoardPicture.h"
#include "platform/device/KeyValueStore.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"
#include "platform/ui/controls/Slider.h"
#include "platform/ui/controls/Toggle.h"
#include "support/ToolStage.h"
#include "tools/files/DesignFiles.h"
#include "tools/scenes/common/BubbleToolsControllerBase.h"
#include "tools/scenes/common/ToolScenes.h"
#include "tools/scenes/widgets/AnalysisPanel.h"
#include "tools/scenes/widgets/BoardViewport.h"

#include <gmock/gmock.h>

namespace vorpex
{

/// Any tool, with a mouse that knows the board's cells.
struct PaintingStage : ToolStage {
    using ToolStage::ToolStage;

    BubbleToolsControllerBase& tool() const
    {
        for (const SceneObject* root : world.Roots())
            if (auto* found = root->GetComponent<BubbleToolsControllerBase>())
                return *found;
        throw std::runtime_error("No tool is open.");
    }
    std::string Board() const { return PictureOf(tool().gameBoard); }
    /// Also of the kinds and colours that have no sign in a picture.
    std::string Bubbles() const
    {
        std::string bubbles;
        tool().gameBoard.ForEachBubble(
            [&](const BubblePtr& bubble) { bubbles += bubble->ToString() + "\n"; });
        return bubbles;
    }
    int NumBubbles() const { return tool().gameBoard.GetNumBubbles(); }
    bool IsUsable(std::string_view button) const { return Get<Button>(button).IsInteractable(); }

    Vector2 PixelsOf(RowCol cell) const
    {
        return Get<BoardViewport>("BoardViewport").WorldToScreen(tool().GetPositionForGridCoordinates(cell));
    }
    /// One stroke with the left button, which rests a frame on each cell and paints those between them.
    void Paint(const std::vector<RowCol>& cells)
    {
        Hover(PixelsOf(cells.front()));
        Press(Input::PointerPosition());
        for (const RowCol cell : cells)
            Move(PixelsOf(cell));
        Release(Input::PointerPosition());
    }
    void PaintAt(int row, int col) { Paint({RowCol(row, col)}); }
    void ClickHolding(std::string_view key, RowCol cell)
    {
        Input::PostKey(key, true);
        Paint({cell});
        Input::PostKey(key, false);
        Frames();
    }
    void Erase(RowCol cell)
    {
        Hover(PixelsOf(cell));
        Key("Mouse Right");
    }

    /// In the generator: runs the phase with this caption.
    void Phase(const std::string& caption)
    {
        Tap(Part("PhasePanel/" + caption + "/Label"));
        Frames();
    }

    LevelFile SavedLevel(const std::string& name) const
    {
        std::string problem;
        return DesignFiles::LoadLevel(designRoot.FileIn(DesignFolder::Levels, name), problem).value();
    }
};

} // namespace vorpex
