// What the five tool scenes share: the board being edited, a view for each of its bubbles, and their places.
#pragma once

#include "engine/level/BubbleBoard.h"
#include "platform/scene/Template.h"
#include "tools/scenes/Forward.h"

#include <map>

namespace vorpex
{

/// Runs without the application manager. What a tool remembers between runs goes into `KeyValueStore`.
class BubbleToolsControllerBase : public Component
{
public:
    std::shared_ptr<BubbleToolsDefinitions> definitions;
    BubbleBoard gameBoard;

    virtual int NUM_ROWS() const { return 35; } // the last of them lies on the world's x axis
    virtual int NUM_COLS() const { return 11; }
    virtual float SHOOTER_TO_BOTTOM_ROW_DIST() const { return 6; }
    virtual float BUBBLE_DIAMETER() const { return 1; }
    float BUBBLE_RADIUS() const { return BUBBLE_DIAMETER() * 0.5f; }
    float VERT_ROW_OFFSET() const { return BUBBLE_RADIUS() * SQRT_3; }

    /// When the tool is created.
    virtual void LoadData() {}
    /// When the program pauses or quits, and before another tool opens.
    virtual void SaveData() {}

    // Editing the board together with its views.

    /// Null, and an error, for a cell outside the board.
    virtual ToolsBubbleView* PutLevelBubble(RowCol cell, const BubblePtr& bubble);
    /// A bubble without a view stays.
    virtual void DestroyLevelBubble(RowCol cell);
    /// Removes all bubbles; the level's settings stay.
    virtual void ResetLevel();
    /// Call it after changing `gameBoard` directly. The board gets copies of its bubbles.
    virtual void ResyncLevelViewsWithGameBoard();

    // Views.

    ToolsBubbleView& CreateNewBubbleView(const BubblePtr& bubble, SceneObject& parent);
    void UpdateBubbleViewImage(ToolsBubbleView& view) const;
    /// Returns it to the pool.
    virtual void DestroyBubbleView(const Ref<ToolsBubbleView>& view);
    /// Null when there is none, like the next.
    ToolsBubbleView* GetBubbleViewSafe(RowCol cell) const;
    ToolsBubbleView* GetBubbleViewAtPosition(Vector3 world) const;
    void ForEachBubbleView(const std::function<void(ToolsBubbleView&)>& action) const;

    // Places. The world's y grows upwards, that of bubble space downwards.

    Vector3 GetPositionForGridCoordinates(RowCol cell) const;
    Vector2 ConvertWorldPosToBubbleSpace(Vector3 world) const;
    Vector3 ConvertBubbleSpaceToWorldPos(Vector2 point) const;

    static float ExpoInOut(float t);

    void Describe(FieldVisitor& fields) override;

protected:
    virtual void DoFirstUpdate() { ResyncLevelViewsWithGameBoard(); }
    // An override calls these first.
    void OnCreated() override;
    void OnFrame(float seconds) override;
    void OnPause(bool isNowPaused) override;
    void OnQuit() override { SaveData(); }

    Ref<ToolWindow> window;
    Ref<SceneObject> bubbleContainer;
    std::shared_ptr<Template> bubbleTemplate;
    bool firstUpdateFinished = false;

private:
    std::map<RowCol, Ref<ToolsBubbleView>> bubbles;
    std::vector<Ref<ToolsBubbleView>> bubbleViewPool;
    bool isPaused = false;
};

} // namespace vorpex
