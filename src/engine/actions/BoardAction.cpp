/*
 * Turns actions and lists of actions into JSON records and back. A record carries a type text
 * beside the action's own fields; one table links that text to the kind and to a function that
 * makes an empty action of the class. Saving looks the table up by kind, loading by text, and then
 * Describe handles the fields. The list keeps its actions in order through both.
 */
#include "engine/actions/BoardAction.h"

#include "core/containers/KESLogger.h"
#include "engine/actions/ActionFields.h"
#include "engine/actions/BoardActions.h"
#include "engine/records/RecordValues.h"
#include "engine/records/SaveLoadKeys.h"

namespace vorpex
{
namespace
{

// One row of the table: the kind in memory, the text in records, and the maker that loading calls
// before any field is known.
struct ActionType {
    BoardActionKind kind;
    std::string_view text;
    BoardActionPtr (*make)();
};

// The lambda captures nothing, so it converts to a plain function pointer and the table can be
// constexpr. It makes the action without arguments, which is why each class in the table needs a
// constructor whose parameters all have defaults.
template <class Action> constexpr ActionType Type(std::string_view text)
{
    return {Action::KIND, text, [] { return BoardActionPtr(std::make_shared<Action>()); }};
}

// Every kind needs exactly one row, because GetTypeOfAction uses what it finds without a check.
// Changing a text makes records saved under the old one unreadable.
constexpr ActionType ACTION_TYPES[] = {
    Type<BoardActionBubbleAdd>(SaveLoadKeys::TYPE_ACTION_ADD),
    Type<BoardActionBubbleColorChange>(SaveLoadKeys::TYPE_ACTION_COLOR_CHANGE),
    Type<BoardActionBubbleDrop>(SaveLoadKeys::TYPE_ACTION_DROP),
    Type<BoardActionBubbleEaten>(SaveLoadKeys::TYPE_ACTION_EATEN),
    Type<BoardActionBubbleEffectorRemove>(SaveLoadKeys::TYPE_ACTION_EFFECTOR_REMOVE),
    Type<BoardActionBubbleEffectorSpread>(SaveLoadKeys::TYPE_ACTION_EFFECTOR_SPREAD),
    Type<BoardActionBubbleLand>(SaveLoadKeys::TYPE_ACTION_LAND),
    Type<BoardActionBubbleLaunch>(SaveLoadKeys::TYPE_ACTION_LAUNCH),
    Type<BoardActionBubbleMorph>(SaveLoadKeys::TYPE_ACTION_MORPH),
    Type<BoardActionBubblePop>(SaveLoadKeys::TYPE_ACTION_POP),
    Type<BoardActionBubbleSpecialDamage>(SaveLoadKeys::TYPE_ACTION_SPECIAL_DAMAGE),
    Type<BoardActionBubbleTrigger>(SaveLoadKeys::TYPE_ACTION_TRIGGER),
    Type<BoardActionBulletBubblePath>(SaveLoadKeys::TYPE_ACTION_BUBBLE_PATH),
    Type<BoardActionBubbleInternalStateChange>(SaveLoadKeys::TYPE_ACTION_INTERNAL_STATE_CHANGE),
    Type<BoardActionBubbleExecuteAfterDrops>(SaveLoadKeys::TYPE_ACTION_EXECUTE_AFTER_DROPS),
    Type<BoardActionBubbleChainPath>(SaveLoadKeys::TYPE_ACTION_CHAIN_PATH),
};

} // namespace

void BoardAction::SaveData(JsonObject& dictionary) const
{
    dictionary[SaveLoadKeys::TYPE] = GetTypeOfAction(*this);
    ActionFields fields = ActionFields::Saving(dictionary);
    const_cast<BoardAction*>(this)->Describe(fields); // saving only reads the fields
}

void BoardAction::LoadData(const JsonObject& dictionary)
{
    // The object must already be of the class that the record names; the type text is not looked
    // at here.
    ActionFields fields = ActionFields::Loading(dictionary);
    Describe(fields);
}

std::string_view BoardAction::GetTypeOfAction(const BoardAction& action)
{
    return std::ranges::find(ACTION_TYPES, action.kind, &ActionType::kind)->text;
}

BoardActionPtr BoardAction::NewActionOfType(std::string_view type)
{
    const ActionType* const found = std::ranges::find(ACTION_TYPES, type, &ActionType::text);
    if (found != std::end(ACTION_TYPES))
        return found->make();
    KESLogger::LogErrorFormat("Missing action type for string: {0}", type);
    return nullptr;
}

BoardActionPtr BoardAction::NewActionFromData(const Json& data)
{
    // A missing or empty type gives an empty pointer without a log line; only an unknown text is
    // logged, by NewActionOfType.
    const std::string* type = data[SaveLoadKeys::TYPE].AsText();
    const BoardActionPtr action = type && !type->empty() ? NewActionOfType(*type) : nullptr;
    if (action)
        action->LoadData(*data.AsObject());
    return action;
}

bool BoardActionList::Contains(const BoardAction& action) const
{
    return std::ranges::find(actions, &action, &BoardActionPtr::get) != actions.end();
}

void BoardActionList::Add(const BoardActionList& list)
{
    // Only the pointers are copied, so a change to an action shows in both lists.
    actions.insert(actions.end(), list.actions.begin(), list.actions.end());
}

BoardActionPtr BoardActionList::RemoveAt(int index)
{
    // The action is moved out before erase destroys its slot. The index must lie in 0 to Count() -
    // 1; later actions move up by one.
    const BoardActionPtr action = std::move(actions[index]);
    actions.erase(actions.begin() + index);
    return action;
}

void BoardActionList::SaveData(JsonObject& dictionary) const
{
    JsonArray records;
    // The qualified name is needed, since the member SaveData hides the free function that returns
    // a record.
    for (const BoardActionPtr& action : actions)
        records.emplace_back(vorpex::SaveData(*action));
    dictionary[BOARD_ACTION_LIST_KEY] = std::move(records);
}

void BoardActionList::LoadData(const JsonObject& dictionary)
{
    // A missing list adds nothing. A record that yields no action is skipped, and those after it
    // still load in order.
    if (const JsonArray* records = GetValue(dictionary, BOARD_ACTION_LIST_KEY).AsArray())
        for (const Json& record : *records)
            if (const BoardActionPtr action = BoardAction::NewActionFromData(record))
                Add(action);
}

std::string BoardActionList::ToString() const
{
    std::string lines;
    // An action that has not been performed shows Time:-1.
    for (const BoardActionPtr& action : actions)
        lines += "  Time:" + std::to_string(action->timeProcessed) + " " + action->ToString() + "\n";
    return "[\n" + lines + "]";
}

} // namespace vorpex
