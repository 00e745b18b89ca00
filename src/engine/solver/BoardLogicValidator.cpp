#include "engine/solver/BoardLogicValidator.h"

#include "engine/records/RecordValues.h"
#include "engine/records/SaveLoadKeys.h"

namespace vorpex
{

BubbleBoard BoardLogicValidator::GenerateResultFromBoardBefore() const
{
    BubbleBoard result = boardBefore.Clone();
    // A performed action holds on to the board's bubbles, so each run takes a new one.
    if (action)
        result.ExecuteBoardAction(BoardAction::NewActionFromData(vorpex::SaveData(*action)), MoveMode::Fire);
    return result;
}

bool BoardLogicValidator::Validate() const
{
    const BubbleBoard expected = boardAfter.Clone();
    // Bubbles that were there before have been seen by now if they could be; new ones keep their flag.
    expected.ForEachBubble([&](const BubblePtr& bubble) {
        const BubblePtr& before = boardBefore.GetBubbleAt(bubble->position);
        if (before && before->GetBubbleType() == bubble->GetBubbleType())
            bubble->UpdateHasBeenSeen(boardBefore);
    });
    return GenerateResultFromBoardBefore().Equals(expected);
}

void BoardLogicValidator::SaveData(JsonObject& dictionary) const
{
    dictionary[SaveLoadKeys::BEFORE] = vorpex::SaveData(boardBefore);
    dictionary[SaveLoadKeys::AFTER] = vorpex::SaveData(boardAfter);
    if (action)
        dictionary[SaveLoadKeys::ACTION] = vorpex::SaveData(*action);
    if (!comments.empty())
        dictionary[SaveLoadKeys::DESCRIPTION] = comments;
}

void BoardLogicValidator::LoadData(const JsonObject& dictionary)
{
    const JsonObject* before = GetValue(dictionary, SaveLoadKeys::BEFORE).AsObject();
    const JsonObject* after = GetValue(dictionary, SaveLoadKeys::AFTER).AsObject();
    if (!before || !after)
        throw JsonError("a test case needs a board before and one after");
    boardBefore.LoadData(*before);
    boardAfter.LoadData(*after);
    if (const Json* record = dictionary.Find(SaveLoadKeys::ACTION))
        action = BoardAction::NewActionFromData(*record);
    comments = GetValue(dictionary, SaveLoadKeys::DESCRIPTION).TextOr("");
}

} // namespace vorpex
