/*
 * Implements the plain coloured bubble, whose one value beyond the base bubble is a colour index.
 * Once it has been added to the board, it gathers the group of its colour around its cell and, if
 * that group is big enough and in view, requests a trigger for the members. The other methods keep
 * the colour in step when bubbles are copied, repainted, saved, cloned or compared.
 */
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BubbleEffector.h"
#include "engine/level/BubbleBoard.h"
#include "engine/records/RecordValues.h"
#include "engine/records/SaveLoadKeys.h"
#include "platform/base/Ranges.h"

#include <algorithm>

namespace vorpex
{
namespace
{

constexpr BubbleAttributes BASIC_ATTRIBUTES{
    .isDestroyedWhenTriggered = true,
    .isDestroyedBySpecialDamage = true,
    .hasColor = true,
    .shouldTriggerWhenMatched = true,
    .shouldDropWhenNotConnectedToRoof = true,
};

constexpr std::size_t MIN_MATCH_SIZE = 3;

} // namespace

BubbleBasic::BubbleBasic(RowCol argPosition, int argColorIndex)
    : Bubble(BubbleType::Basic, BASIC_ATTRIBUTES, argPosition), colorIndex(argColorIndex)
{
}

// Works only between two basic bubbles without effectors; otherwise it returns false and changes
// nothing.
bool BubbleBasic::TryBecomeCopyOf(const Bubble& source)
{
    const BubbleBasic* basic = source.AsBasic();
    if (!basic || !basic->effectors.empty() || !effectors.empty())
        return false;
    position = basic->position;
    hasBeenSeen = basic->hasBeenSeen;
    colorIndex = basic->colorIndex;
    return true;
}

bool BubbleBasic::MatchesWithColors(std::initializer_list<int> colorsToMatchWith) const
{
    // Only the top effector is asked, so an open cage on top allows the match whatever lies
    // beneath it.
    return Contains(colorsToMatchWith, colorIndex) &&
           (effectors.empty() || effectors.back()->ShouldAllowColorMatch());
}

void BubbleBasic::OnAdded(BubbleBoard& board, const BoardActionBubbleAdd& action, BoardActionList& requests)
{
    const BubbleList group = board.GetLargestMatchingColorGroup(position, colorIndex);
    if (group.size() < MIN_MATCH_SIZE)
        return;
    // A match that is only made above the screen doesn't pop.
    const bool canBeSeen = std::ranges::any_of(group, [&](const BubblePtr& member) {
        // One visible member beside the new bubble is enough, even if the rest of the group is out
        // of view.
        return member->position.IsNeighborOf(position) && board.IsPositionVisible(member->position);
    });
    if (!canBeSeen)
        return;
    for (const BubblePtr& member : group)
        if (member->ShouldTriggerWhenMatched())
            requests.Request<BoardActionBubbleTrigger>(member, action.bubble, TriggeredBy::ColorMatch);
}

void BubbleBasic::OnColorChanged(BubbleBoard&, const BoardActionBubbleColorChange& action, BoardActionList&)
{
    colorIndex = action.newColor;
}

void BubbleBasic::SaveData(JsonObject& dictionary) const
{
    Bubble::SaveData(dictionary);
    dictionary[SaveLoadKeys::COLOR] = colorIndex;
}

void BubbleBasic::LoadData(const JsonObject& dictionary)
{
    Bubble::LoadData(dictionary);
    colorIndex = GetIntValue(dictionary, SaveLoadKeys::COLOR, 0);
}

BubblePtr BubbleBasic::ClonePrivate() const
{
    return std::make_shared<BubbleBasic>(position, colorIndex);
}

bool BubbleBasic::HasSameValues(const Bubble& other) const
{
    // The cast is valid only for another BubbleBasic, so the kinds must have been compared before.
    return colorIndex == static_cast<const BubbleBasic&>(other).colorIndex;
}

} // namespace vorpex
