#pragma once

#include "core/curves/KESBezierCurve.h"
#include "core/managers/KESTimeVals.h"
#include "core/tween/Forward.h"
#include "framework/map/VerticalScroller.h"
#include "framework/weekly/Forward.h"
#include "platform/base/DateTime.h"

#include <functional>

namespace vorpex
{

/// The event map's scroller. It also keeps the marker and the blocker on their nodes while elements come and
/// go. Levels are numbers from 1, node indices count from 0.
class DOVSagaMapProceduralVerticalScroller : public VerticalScroller
{
public:
    using ElementAction = std::function<void(DOVSagaMapScrollerElement&)>;

    ListenerList<float> onScrolling; // each frame while it is dragged or glides, with the speed

    /// Throws std::invalid_argument for templates that make no column.
    void Configure(const Listener<int>& argOnNodeClicked);
    void SetUpBadgeCheckPointLocation(int argMaxNodeCount, std::vector<int> argBadgeLevels);
    void DoUpdate(const KESTimeVals& timeVals);

    // Jumping and gliding.
    void SetScrollerAtNodeIndex(int nodeIndex);
    /// The offset lowers the column by so many world units.
    void SetScrollerAtElement(int elementIndex, float offset);
    /// Lays it out anew around the current element.
    void Refresh() { SetScrollerAtElement(currentElementIndex, 0); }
    void RefreshAllElementsThemedVisuals();
    void UpdateElementPositions(float offset, bool sagaMapShown);
    /// One push towards the node's element. A touch ends it without the callback.
    void SetUpAutoScrollToNodeIndex(int nodeIndex, const Listener<>& action);
    void OnPointerDown(Vector2 position) override;

    // What is spawned; null for the rest.
    DOVSagaMapScrollerElement* GetScrollerElementForNodeIndex(int nodeIndex) const;
    DOVSagaMapLevelNode* GetNodeForLevel(int level) const;
    DOVSagaMapPathSegment* GetPathSegmentStartingAtLevel(int level) const;
    bool HasReachedLimitNode() const { return GetNodeForLevel(maxNodeCount) != nullptr; }
    int GetSagaMapNodeHeight() const;
    int GetStartingNodeIndexBasedOnElementIndex(int index) const { return column->FirstItemOf(index); }
    void ForEachSpawnedElement(const ElementAction& action) const;
    void ForEachElementInPool(const ElementAction& action) const;

    // The marker, in DOVSagaMapProceduralVerticalScrollerMarks.cpp.
    void ConfigureLevelMarker(int selectedLevel, const std::shared_ptr<Sprite>& markerSprite,
                              const Template& markerTemplate);
    void SetLevelMarkerAtNode(int nextLevel, bool animate, const Listener<>& onComplete);
    void MoveLevelMarkerToNode(int nextLevel, float animationDuration, TweenEasing animationEasing,
                               float animationDelay, const Listener<>& onComplete);
    void RemoveLevelMarker(bool animate, const Listener<>& onComplete);
    void SetLevelMarkerSprite(const std::shared_ptr<Sprite>& markerSprite);
    DOVSagaMapLevelNode* GetMarkedNode() const { return GetNodeForLevel(markedLevel); }
    /// The road that leads to the marked level.
    std::optional<KESBezierPath> GetMarkerPath() const;

    // The blocker, in the same file. Without one these do nothing, and don't call back.
    void InitializeLevelBlocker(const Template& blockerTemplate, const Listener<>& onBlockerTimerFinished);
    int BlockerLevel() const { return blockerLevel; } // -1: none
    void SetBlockedLevel(int level);
    DOVSagaMapLevelNode* GetBlockedNode() const { return GetNodeForLevel(blockerLevel); }
    void UpdateLevelBlockerTheme(const DOVSagaMapBlockerTheme* theme);
    void SetBlockerUnblockTime(DateTime time);
    void CancelUnblockTimer();
    void PlayUnblockAnimation(const Listener<>& onComplete);
    void PlayBlockAnimation(const Listener<>& onComplete);

    void Describe(FieldVisitor& fields) override;

private:
    void HookElement(Element& element) override;
    void OnElementsPlaced() override;
    const Margins& DeviceMargins() const override;
    float TopBound() const override;
    /// The height of the last element's empty part.
    float HeightAboveTheLastLevel() const;
    /// The current level's place among the three of its element, from 0.
    int CurrentLevelRow() const;
    Placement AnchorFor(int elementIndex) const;
    void UpdateNodeButtons(bool isSagaMapShown);
    void HideLevelsBeyondTheLast(DOVSagaMapScrollerElement& element) const;
    void Move(const KESTimeVals& timeVals);
    void EndAutoScrollAtTarget();
    void UpdateLevelMarker();
    void UpdateLevelBlocker();

    // Set by the scene.
    float autoScrollMaxSpeed = 0.14f; // world units for each frame
    float autoScrollTime = 0.2f;      // seconds; how softly any motion is damped
    Margins phonePortraitMargins;
    Margins phoneLandscapeMargins;
    Margins tabletPortraitMargins;
    Margins tabletLandscapeMargins;

    Listener<int> onNodeClicked;
    int maxNodeCount = 0;
    std::vector<int> badgeLevels;
    Ref<DOVSagaMapLevelMarker> levelMarker;
    int markedLevel = -1;
    Ref<DOVSagaMapBlocker> levelBlocker;
    int blockerLevel = -1;

    float currentScrollVelocity = 0; // of the damping
    bool autoScrolling = false;
    int autoScrollTargetElementIndex = 0;
    Listener<> onAutoScrollCompleted;
};

} // namespace vorpex
