// One step of a move, and the list of steps that a move is made of.
//
// The board performs actions one after the other. Their list is all that the rest of the game learns of a
// shot.
#pragma once

#include "engine/Forward.h"
#include "engine/grid/RowCol.h"
#include "engine/records/IVorpexSerializable.h"

#include <algorithm>
#include <type_traits>

namespace vorpex
{

enum class BoardActionKind {
    // Performed in the order of their requests ...
    Launch,
    BulletPath,
    Land,
    Add,
    Trigger,
    Pop,
    Eaten,
    EffectorRemove,
    EffectorSpread,
    SpecialDamage,
    ChainPath,
    Drop,
    // ... before any of these.
    ColorChange,
    Morph,
    InternalStateChange,
    ExecuteAfterDrops,
};

class BoardAction : public IVorpexSerializable
{
public:
    const BoardActionKind kind;
    /// The action's place in its move, 0 for the first; -1 until it is performed.
    int timeProcessed = -1;

    /// The cell whose neighbours are notified of the action; INVALID when none are.
    virtual RowCol GetCellNoticedByNeighbors() const { return RowCol::INVALID; }
    /// Whether the request still makes sense on the board; it is dropped silently if not.
    virtual bool CanExecute(const BubbleBoard&) const { return true; }
    /// Changes the board and appends what follows from it.
    virtual void Execute(BubbleBoard& board, BoardActionList& requests) = 0;

    void SaveData(JsonObject& dictionary) const override;
    void LoadData(const JsonObject& dictionary) override;
    std::string ToString() const { return SaveDataToJson(*this); }

    static std::string_view GetTypeOfAction(const BoardAction& action);
    /// Empty, with a log line, for an unknown type.
    static BoardActionPtr NewActionOfType(std::string_view type);
    /// Empty for a record without type.
    static BoardActionPtr NewActionFromData(const Json& data);

protected:
    explicit BoardAction(BoardActionKind argKind) : kind(argKind) {}
    /// Names the fields of the record in their order, for saving and loading alike.
    virtual void Describe(ActionFields& fields) = 0;
};

/// Copying a list is cheap: the actions are shared.
class BoardActionList : public IVorpexSerializable
{
public:
    static constexpr std::string_view BOARD_ACTION_LIST_KEY = "boardActionList";

    BoardActionList() = default;
    BoardActionList(BoardActionPtr action) { Add(std::move(action)); }
    explicit BoardActionList(std::vector<BoardActionPtr> argActions) : actions(std::move(argActions)) {}

    bool IsEmpty() const { return actions.empty(); }
    int Count() const { return static_cast<int>(actions.size()); }
    const BoardActionPtr& operator[](int index) const { return actions[index]; }
    std::vector<BoardActionPtr>::const_iterator begin() const { return actions.begin(); }
    std::vector<BoardActionPtr>::const_iterator end() const { return actions.end(); }
    /// Whether this very object is in the list, not one that equals it.
    bool Contains(const BoardAction& action) const;

    void Add(BoardActionPtr action) { actions.push_back(std::move(action)); }
    void Add(const BoardActionList& list);
    /// Makes an action from its fields and appends it.
    template <class Action, class... Fields> void Request(Fields&&... fields)
    {
        actions.push_back(std::make_shared<Action>(std::forward<Fields>(fields)...));
    }
    BoardActionPtr RemoveAt(int index);
    void Clear() { actions.clear(); }

    // The actions of one kind, in their order. `FindFirstOfType<BoardActionBubbleLand>()` is empty without
    // landing.
    template <class Action> bool ContainsType() const { return FindFirstOfType<Action>() != nullptr; }
    template <class Action> std::shared_ptr<Action> FindFirstOfType() const
    {
        return FindFirstOfType<Action>([](const Action&) { return true; });
    }
    template <class Action, class Condition>
    std::shared_ptr<Action> FindFirstOfType(Condition&& condition) const;
    template <class Action> std::vector<std::shared_ptr<Action>> GetAllOfType() const;
    template <class Action> int GetNumOfType() const;

    void SaveData(JsonObject& dictionary) const override;
    /// Appends the stored actions. Records of unknown kinds are left out.
    void LoadData(const JsonObject& dictionary) override;
    /// One line for each action, with its time.
    std::string ToString() const;

private:
    template <class Action> static bool IsOfType(const BoardActionPtr& action)
    {
        if constexpr (std::is_same_v<Action, BoardAction>)
            return true;
        else
            return action->kind == Action::KIND;
    }

    std::vector<BoardActionPtr> actions;
};

template <class Action, class Condition>
std::shared_ptr<Action> BoardActionList::FindFirstOfType(Condition&& condition) const
{
    for (const BoardActionPtr& action : actions)
        if (IsOfType<Action>(action) && condition(static_cast<const Action&>(*action)))
            return std::static_pointer_cast<Action>(action);
    return nullptr;
}

template <class Action> std::vector<std::shared_ptr<Action>> BoardActionList::GetAllOfType() const
{
    std::vector<std::shared_ptr<Action>> found;
    for (const BoardActionPtr& action : actions)
        if (IsOfType<Action>(action))
            found.push_back(std::static_pointer_cast<Action>(action));
    return found;
}

template <class Action> int BoardActionList::GetNumOfType() const
{
    return static_cast<int>(std::count_if(actions.begin(), actions.end(), &IsOfType<Action>));
}

} // namespace vorpex
