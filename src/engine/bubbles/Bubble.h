// The piece in one cell of the board.
//
// A bubble takes part in a move through its hooks: the board tells it what happened to it or beside it, and
// it appends the actions that are to follow. A hook changes its own bubble at most.
#pragma once

#include "engine/Forward.h"
#include "engine/bubbles/BubbleAttributes.h"
#include "engine/grid/RowCol.h"
#include "engine/records/IVorpexSerializable.h"

#include <initializer_list>

namespace vorpex
{

class Bubble : public IVorpexSerializable
{
public:
    RowCol position;
    /// Overlays, bottom first. The top one decides the bubble's behaviour. Use AddEffector and RemoveEffector
    /// to change the stack.
    std::vector<BubbleEffectorPtr> effectors;
    /// Set once the bubble was on the screen at the start of a turn. Some obstacles wait for it.
    bool hasBeenSeen = false;

    ~Bubble() override;
    Bubble(const Bubble&) = delete;

    BubbleType GetBubbleType() const { return type; }
    /// The flags of the bubble's own type, ignoring effectors.
    const BubbleAttributes& GetAttributes() const { return attributes; }
    /// The top effector's flags, or the bubble's own when there is none.
    const BubbleAttributes& GetActiveAttributes() const;

    bool IsDestroyedWhenTriggered() const { return GetActiveAttributes().isDestroyedWhenTriggered; }
    bool IsDestroyedBySpecialDamage() const { return GetActiveAttributes().isDestroyedBySpecialDamage; }
    bool IsObstacleBubble() const { return GetActiveAttributes().isObstacleBubble; }
    bool IsSpecialBubble() const { return GetActiveAttributes().isSpecialBubble; }
    bool HasColor() const { return GetActiveAttributes().hasColor; }
    bool ShouldTriggerFromSpecialDamage() const
    {
        return GetActiveAttributes().shouldTriggerFromSpecialDamage;
    }
    bool ShouldTriggerWhenMatched() const { return GetActiveAttributes().shouldTriggerWhenMatched; }
    bool ShouldTriggerWhenNeighborPopped() const
    {
        return GetActiveAttributes().shouldTriggerWhenNeighborPopped;
    }
    bool ShouldTriggerWhenDirectlyHit() const { return GetActiveAttributes().shouldTriggerWhenDirectlyHit; }
    bool ShouldDropWhenNotConnectedToRoof() const
    {
        return GetActiveAttributes().shouldDropWhenNotConnectedToRoof;
    }
    /// By the bubble's own kind; effectors don't matter.
    bool IsBasicBubble() const { return type == BubbleType::Basic; }
    /// This bubble as a coloured one; null for other kinds.
    BubbleBasic* AsBasic();
    const BubbleBasic* AsBasic() const;
    virtual bool MatchesWithColors(std::initializer_list<int> colorsToMatchWith) const;

    void AddEffector(const BubbleEffectorPtr& effector);
    void RemoveEffector(const BubbleEffectorPtr& effector);
    /// Null when there is none, like the two below.
    BubbleEffectorPtr GetTopEffector() const;
    BubbleEffectorPtr GetEffector(BubbleType effectorType) const;
    template <class Effector> std::shared_ptr<Effector> GetEffector() const;
    bool HasEffectorOfBubbleType(BubbleType effectorType) const
    {
        return GetEffector(effectorType) != nullptr;
    }
    template <class Effector> bool HasEffectorOfType() const { return GetEffector<Effector>() != nullptr; }

    /// A copy with copied effectors.
    BubblePtr Clone() const;
    BubblePtr Clone(RowCol newPosition) const;
    /// Overwrites this bubble with a copy of another, saving an allocation. False, and unchanged, when it
    /// can't.
    virtual bool TryBecomeCopyOf(const Bubble&) { return false; }
    /// Whether both have the same record: kind, cell, seen flag, effectors and own values.
    bool Equals(const Bubble& other) const;
    void UpdateHasBeenSeen(const BubbleBoard& board);

    // The hooks. Each appends the actions that are to follow.

    /// Called on the bubbles around a cell after something has happened there.
    virtual void OnActionPerformed(const BubbleBoard& board, const BoardAction& action,
                                   BoardActionList& requests);
    virtual void OnAdded(BubbleBoard& board, const BoardActionBubbleAdd& action, BoardActionList& requests);
    virtual void OnColorChanged(BubbleBoard& board, const BoardActionBubbleColorChange& action,
                                BoardActionList& requests);
    virtual void OnDisconnectedFromRoof(BubbleBoard& board, BoardActionList& requests);
    virtual void OnDropped(BubbleBoard& board, const BoardActionBubbleDrop& action,
                           BoardActionList& requests);
    virtual void OnPopped(BubbleBoard& board, const BoardActionBubblePop& action, BoardActionList& requests);
    virtual void OnTriggered(BubbleBoard& board, const BoardActionBubbleTrigger& action,
                             BoardActionList& requests);
    virtual void OnSpecialDamageTaken(BubbleBoard& board, const BoardActionBubbleSpecialDamage& action,
                                      BoardActionList& requests);
    virtual void OnTurnStarting(BubbleBoard& board, BoardActionList& requests);
    virtual void OnExecuteAfterDrops(BubbleBoard& board, const BoardActionBubbleExecuteAfterDrops& action,
                                     BoardActionList& requests);
    virtual void OnTurnEnding(BubbleBoard& board, BoardActionList& requests);

    void SaveData(JsonObject& dictionary) const override;
    void LoadData(const JsonObject& dictionary) override;
    std::string ToString() const;
    /// The record without its cell: bubbles with the same text share an entry in a level's text.
    std::string ToStringWithoutPosition() const;

    static std::string_view GetSaveKeyForBubble(const Bubble& bubble);
    /// Empty for types that aren't bubbles, such as effectors.
    static std::string_view GetSaveKeyForBubbleType(BubbleType argType);
    static BubbleType GetBubbleTypeFromSaveKey(std::string_view key);
    /// Null for types that aren't bubbles. The colour matters to basic bubbles only.
    static BubblePtr NewBubbleOfBubbleType(BubbleType argType, RowCol argPosition = {}, int colorIndex = 0);
    /// Empty when the record names no kind of bubble.
    static BubblePtr NewBubbleFromData(const Json& record);

protected:
    /// `argAttributes` is the kind's constant record.
    Bubble(BubbleType argType, const BubbleAttributes& argAttributes, RowCol argPosition)
        : position(argPosition), type(argType), attributes(argAttributes)
    {
    }
    /// The same kind in the same cell with its own values, but without effectors and unseen.
    virtual BubblePtr ClonePrivate() const { return NewBubbleOfBubbleType(type, position); }
    /// Compares what the kind adds to the record; `other` is of the same kind.
    virtual bool HasSameValues(const Bubble&) const { return true; }

private:
    const BubbleType type;
    const BubbleAttributes& attributes;
};

/// A coloured bubble.
class BubbleBasic final : public Bubble
{
public:
    int colorIndex;

    explicit BubbleBasic(int argColorIndex = 0) : BubbleBasic(RowCol::INVALID, argColorIndex) {}
    BubbleBasic(RowCol argPosition, int argColorIndex);

    bool TryBecomeCopyOf(const Bubble& source) override;
    /// Matches by colour, unless the top effector forbids it.
    bool MatchesWithColors(std::initializer_list<int> colorsToMatchWith) const override;
    /// Triggers its colour group if that has at least three bubbles and a matching neighbour is visible.
    void OnAdded(BubbleBoard& board, const BoardActionBubbleAdd& action, BoardActionList& requests) override;
    void OnColorChanged(BubbleBoard& board, const BoardActionBubbleColorChange& action,
                        BoardActionList& requests) override;
    void SaveData(JsonObject& dictionary) const override;
    void LoadData(const JsonObject& dictionary) override;

protected:
    BubblePtr ClonePrivate() const override;
    bool HasSameValues(const Bubble& other) const override;
};

template <class Effector> std::shared_ptr<Effector> Bubble::GetEffector() const
{
    for (const BubbleEffectorPtr& effector : effectors)
        if (auto found = std::dynamic_pointer_cast<Effector>(effector))
            return found;
    return nullptr;
}

inline BubbleBasic* Bubble::AsBasic()
{
    return IsBasicBubble() ? static_cast<BubbleBasic*>(this) : nullptr;
}
inline const BubbleBasic* Bubble::AsBasic() const
{
    return const_cast<Bubble*>(this)->AsBasic();
}

} // namespace vorpex
