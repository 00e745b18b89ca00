/*
 * Three complaints about the bubbles on the board, each judged from the scene's objects and the
 * board's model. One follows each view through a shot and looks for bubbles that vanish and
 * return, one compares the pictures of equal bubbles whenever the board has come to rest, and one
 * checks that the cells lit for a power-up are mostly empty after it. Each keeps a little memory
 * from frame to frame, so Watch has to run in every frame, also in those where nothing is wrong.
 */
#include "GameWatchers.h"

#include "game/board/BubbleBoardView.h"
#include "game/board/BubbleView.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/base/Format.h"
#include "platform/draw/SpriteRenderer.h"
#include "support/ShownParts.h"

namespace vorpex
{
namespace
{

/// The bubble itself, not what glows around it.
bool IsSeen(const BubbleView& view)
{
    // An inactive view gives no body, and without a body there is no picture, so each missing link
    // counts as not seen. A sprite that has all but faded out, with an alpha of 0.02 or less,
    // counts as gone.
    const SceneObject* body = view.Object().IsActiveInScene() ? FindShown(view.Object(), "Sprite") : nullptr;
    const auto* picture = body ? body->GetComponent<SpriteRenderer>() : nullptr;
    return picture && picture->sprite && picture->color.a > 0.02f;
}

/// "That one had burst, and came back."
class BurstBubblesStayAway : public Watcher
{
    std::string Watch(const Senses& senses) override
    {
        const BubbleGameplayScreen& screen = *BubbleGameplayScreen::instance();
        // What was seen counts within one sequence only. Forgetting it here also drops the
        // pointers to views and bubbles before the next shot.
        if (senses.screen != "level" || !screen.GameBoardView()->IsAnimatingShotSequence()) {
            seen.clear();
            return {};
        }
        std::string complaint;
        // Those that fall are carried along by the camera.
        for (const SceneObject* parent : {&screen.GameBoardView()->Object(), &screen.CameraRig().Object()}) {
            for (const BubbleView* view : parent->GetComponentsInChildren<BubbleView>()) {
                const Bubble* bubble = view->BubbleModel().get();
                const bool isSeen = bubble && IsSeen(*view);
                Sight& before = seen[view];
                // A view that now shows another bubble starts anew; else the new bubble would be
                // taken for the old one's return.
                if (before.bubble != bubble)
                    before = {bubble};
                // This asks for the state left by the frame before. Seen, unseen, seen: the second
                // frame sets hasGone, the third complains and clears it again. A bubble that has
                // not yet been seen can't be gone, so one that appears late is no complaint.
                if (isSeen && before.hasGone)
                    complaint = "a bubble that had burst came back: " + bubble->ToString();
                before.hasGone = before.wasSeen && !isSeen;
                before.wasSeen |= isSeen;
            }
        }
        return complaint;
    }

    struct Sight {
        const Bubble* bubble = nullptr;
        bool wasSeen = false;
        bool hasGone = false;
    };
    std::map<const BubbleView*, Sight> seen;
};

/// "That was a green one, but it looked yellow."
class EqualBubblesLookAlike : public Watcher
{
    std::string Watch(const Senses& senses) override
    {
        constexpr double SECONDS_TO_SETTLE = 1.2;
        const BubbleGameLogic& session = *BubbleGameLogic::instance;
        const bool isAtRest = senses.screen == "level" && senses.views.empty() && session.CanShoot() &&
                              senses.SecondsLeftAlone() > SECONDS_TO_SETTLE;
        // Looks once in each rest, in its first frame. hasLooked falls back to false as soon as
        // the rest is over, which allows the next look.
        if (std::exchange(hasLooked, isAtRest) || !isAtRest)
            return {};
        std::map<std::string, std::string> looks;
        std::string complaint;
        session.ActiveBoardModel()->ForEachBubble([&](const BubblePtr& bubble) {
            const BubbleView* view = BubbleBoardView::instance->GetBubbleViewAt(bubble->position);
            if (!view)
                return;
            const std::string kind = bubble->ToStringWithoutPosition();
            const std::string look = LookOf(*view);
            // emplace keeps the first look of each kind and returns that entry, so all later
            // bubbles of the kind are compared with the first one. A new kind is compared with
            // itself and passes.
            if (const auto [known, isNew] = looks.emplace(kind, look); known->second != look)
                complaint = Format("the bubble at {0} shows {1}, and another one {2}; both are {3}",
                                   bubble->position, look, known->second, kind);
        });
        return complaint;
    }

    // The paths of all visible sprites in the order in which the scene returns them, so the same
    // parts in another order make another look.
    static std::string LookOf(const BubbleView& view)
    {
        std::string look;
        for (const SpriteRenderer* part : view.Object().GetComponentsInChildren<SpriteRenderer>())
            if (part->IsEnabled() && part->sprite && part->color.a > 0.02f)
                look += part->sprite->AssetPath() + " ";
        return look;
    }

    bool hasLooked = false;
};

/// "The red ones were lit, and the blue ones went."
class LitBubblesBurst : public Watcher
{
    std::string Watch(const Senses& senses) override
    {
        // LitCells runs first, and the exchange then yields the cells of the previous frame. Those
        // are needed, as the light may have changed by the time the event is seen.
        const auto before = std::exchange(lit, LitCells());
        for (const Senses::Event& event : senses.events) {
            constexpr int ENOUGH_TO_TELL = 5;
            constexpr double SECONDS_TO_SEE = 0.1; // the light follows the finger a frame later
            if (event.name != "PowerUpUsed" || std::ssize(before) < ENOUGH_TO_TELL ||
                !senses.lastPress.wasAlone || // else nobody knows which finger aimed
                senses.now < senses.lastPress.began + SECONDS_TO_SEE)
                continue;
            const auto left = std::ranges::count_if(before, [](RowCol cell) { return HasBubble(cell); });
            // Whole numbers avoid a fraction. Of 8 lit bubbles 6 may stay, as 24 is not more than
            // 24, but 7 are a complaint.
            if (4 * left > 3 * std::ssize(before)) // some take more than one hit
                return Format("{0} of {1} bubbles that a {2} shot had lit are still there", left,
                              before.size(), event["powerup_type"]);
        }
        return {};
    }

    static bool HasBubble(RowCol cell)
    {
        return BubbleGameLogic::instance->ActiveBoardModel()->HasBubbleAt(cell);
    }
    // The cell must hold a bubble, since the result is used without a check; LitCells asks
    // HasBubble first.
    static bool IsArmored(RowCol cell)
    {
        return BubbleGameLogic::instance->ActiveBoardModel()->GetBubbleAt(cell)->GetTopEffector() != nullptr;
    }
    static std::vector<RowCol> LitCells()
    {
        std::vector<RowCol> cells;
        for (const Ref<SceneObject>& light :
             BubbleBoardView::instance->Object().FindChild("GuideArea")->Children()) {
            const Vector3 place = light->GetTransform().Position();
            // Bubbles with an effector on top are left out, so the count of those that stay isn't
            // raised by them.
            if (const RowCol cell = BubbleBoardView::ConvertWorldPointToGridPos(place);
                light->IsActiveInScene() && HasBubble(cell) && !IsArmored(cell))
                cells.push_back(cell);
        }
        return cells;
    }

    std::vector<RowCol> lit;
};

} // namespace

Watchers MakeBoardWatchers()
{
    return MakeWatchers<BurstBubblesStayAway, EqualBubblesLookAlike, LitBubblesBurst>();
}

} // namespace vorpex
