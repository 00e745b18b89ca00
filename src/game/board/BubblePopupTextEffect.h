// Cheers for shots that clear many bubbles at once.
#pragma once

#include "core/containers/ArrayExtensions.h"
#include "core/localization/LocString.h"
#include "game/Forward.h"
#include "game/board/BubblePooledEffectBase.h"
#include "platform/scene/Clip.h"
#include "platform/scene/DataAsset.h"
#include "platform/text/WorldText.h"

#include <vector>

namespace vorpex
{

struct BubblePopupTextEffectEventData {
    Vector3 position; // world
    int numBubblesCleared = 0;
    float delayOffset = 0; // seconds
};

/// Which cheer suits how many bubbles.
class BubblePopupTextEffectDefinitions : public DataAsset
{
public:
    int minimumCelebrationThreshold() const { return smallCelebration.threshold; }
    /// A size of cheer without texts uses those of the next smaller one.
    std::string GetCelebrationTextForBubblesCleared(int numBubbles);

    void Describe(FieldVisitor& fields) override;

private:
    struct Celebration {
        int threshold; // bubbles
        std::vector<LocString> strings;
        ShuffleBag order{};
        void Describe(FieldVisitor& fields);
    };
    Celebration smallCelebration{4, {}};
    Celebration midCelebration{10, {}};
    Celebration bigCelebration{16, {}};
};

class BubblePopupTextEffect : public BubblePooledEffectBase<BubblePopupTextEffect>
{
public:
    static constexpr const char* EFFECT_NAME = "PopupTextEffect";
    static constexpr int INITIAL_POOL_COUNT = 3;
    static const Template* GetEffectPrefab();

    static bool ShouldShowPopupText(const BubblePopupTextEffectEventData& eventData);
    /// Null for too few bubbles. Starts after the delay and that of the event.
    static TweenerPtr GetPopupTextTween(const BubblePopupTextEffectEventData& eventData, float delay);

    void Describe(FieldVisitor& fields) override;

protected:
    void OnReturnedToPool() override;

private:
    TweenerPtr GetPopupTextTweener(Vector3 position, float delay);
    void ClampToScreen(Vector3 position);
    Rect GetMaxTextRect() const;

    Ref<ClipPlayer> animationComponent; // its default clip is the popup's whole life
    Ref<WorldText> textElement;
    Vector2 screenEdgePadding{0.2f, 0.2f};
    float extraTopPadding = 1;       // below the header
    float maxTextScaleFactor = 1.2f; // the largest size in the clip
};

} // namespace vorpex
