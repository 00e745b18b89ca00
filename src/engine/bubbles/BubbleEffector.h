// Overlays on a bubble: armour, a cage that opens and closes, a countdown, a firefly.
//
// The top effector of a bubble's stack supplies the bubble's attributes and is the only one to receive
// triggers. All of them, bottom first, are notified of turns and actions.
#pragma once

#include "engine/Forward.h"
#include "engine/bubbles/BubbleAttributes.h"
#include "engine/records/IVorpexSerializable.h"

namespace vorpex
{

class BubbleEffector : public IVorpexSerializable
{
public:
    /// The bubble below; null for an effector that lies on none.
    Bubble* bubble = nullptr;

    BubbleType GetEffectorType() const { return type; }
    const BubbleAttributes& GetAttributes() const { return attributes; }
    /// Whether the bubble below may join a group of its colour.
    virtual bool ShouldAllowColorMatch() const { return attributes.hasColor; }
    /// The same kind with the same values, but on no bubble.
    virtual BubbleEffectorPtr Clone() const { return NewEffectorOfBubbleType(type); }
    bool Equals(const BubbleEffector& other) const;

    // The hooks. Each appends the actions that are to follow.
    virtual void OnTurnStarting(BubbleBoard&, BoardActionList&) {}
    virtual void OnExecuteAfterDrops(BubbleBoard&, const BoardActionBubbleExecuteAfterDrops&,
                                     BoardActionList&)
    {
    }
    virtual void OnTurnEnding(BubbleBoard&, BoardActionList&) {}
    virtual void OnActionPerformed(const BubbleBoard&, const BoardAction&, BoardActionList&) {}
    virtual void OnTriggered(BubbleBoard&, const BoardActionBubbleTrigger&, BoardActionList&) {}

    void SaveData(JsonObject& dictionary) const override;
    void LoadData(const JsonObject&) override {}
    std::string ToString() const { return SaveDataToJson(*this); }

    static std::string_view GetSaveKeyForBubbleEffector(const BubbleEffector& effector);
    /// Empty for types that are no effectors.
    static std::string_view GetSaveKeyForBubbleEffectorType(BubbleType argType);
    static BubbleType GetBubbleEffectorTypeFromSaveKey(std::string_view key);
    /// Empty for types that are no effectors.
    static BubbleEffectorPtr NewEffectorOfBubbleType(BubbleType argType);
    /// Empty when the record names no kind of effector.
    static BubbleEffectorPtr NewEffectorFromData(const Json& record);
    /// Whether a type is placed on a bubble instead of being one.
    static bool IsBubbleTypeEffector(BubbleType argType);

protected:
    /// `argAttributes` is the kind's constant record.
    BubbleEffector(BubbleType argType, const BubbleAttributes& argAttributes)
        : type(argType), attributes(argAttributes)
    {
    }
    BubbleEffector(const BubbleEffector&) = default;
    /// The bubble below, as long as it is on the board.
    const BubblePtr& HostOn(const BubbleBoard& board) const;

    /// Compares what the kind adds to the record; `other` is of the same kind.
    virtual bool HasSameValues(const BubbleEffector&) const { return true; }

private:
    const BubbleType type;
    const BubbleAttributes& attributes;
};

/// Absorbs one trigger, protecting its bubble.
class BubbleEffectorArmor final : public BubbleEffector
{
public:
    BubbleEffectorArmor();
    void OnTriggered(BubbleBoard&, const BoardActionBubbleTrigger&, BoardActionList&) override;
};

/// Turns into ordinary armour when triggered.
class BubbleEffectorHeavyArmor final : public BubbleEffector
{
public:
    BubbleEffectorHeavyArmor();
    void OnTriggered(BubbleBoard&, const BoardActionBubbleTrigger&, BoardActionList&) override;
};

/// A cage that opens or closes at the end of each turn. In a closed one the bubble matches nothing.
class BubbleEffectorBoolean final : public BubbleEffector
{
public:
    bool canBeMatched;

    explicit BubbleEffectorBoolean(bool argCanBeMatched = true);
    bool ShouldAllowColorMatch() const override { return canBeMatched; }
    BubbleEffectorPtr Clone() const override;
    void OnTriggered(BubbleBoard&, const BoardActionBubbleTrigger&, BoardActionList&) override;
    void OnTurnEnding(BubbleBoard&, BoardActionList&) override;
    void SaveData(JsonObject& dictionary) const override;
    void LoadData(const JsonObject& dictionary) override;

protected:
    bool HasSameValues(const BubbleEffector& other) const override;
};

/// Counts down at the end of each turn once its bubble has been seen; at zero the bubble becomes a diamond.
class BubbleEffectorCounter final : public BubbleEffector
{
public:
    static constexpr int STARTING_COUNT = 3;
    int counterValue;

    explicit BubbleEffectorCounter(int counter = STARTING_COUNT);
    void SetCounterValue(int argCounterValue) { counterValue = argCounterValue; }
    BubbleEffectorPtr Clone() const override;
    void OnTriggered(BubbleBoard&, const BoardActionBubbleTrigger&, BoardActionList&) override;
    void OnTurnEnding(BubbleBoard&, BoardActionList&) override;
    void SaveData(JsonObject& dictionary) const override;
    void LoadData(const JsonObject& dictionary) override;

protected:
    bool HasSameValues(const BubbleEffector& other) const override;
};

/// Freed by its bubble's pop, it sets off the largest colour group in sight after the drops.
class BubbleEffectorFirefly final : public BubbleEffector
{
public:
    BubbleEffectorFirefly();
    void OnTriggered(BubbleBoard&, const BoardActionBubbleTrigger&, BoardActionList&) override;
    void OnExecuteAfterDrops(BubbleBoard&, const BoardActionBubbleExecuteAfterDrops&,
                             BoardActionList&) override;
};

/// Spreads to a neighbour every other turn, until a bubble pops or a shot lands beside it. Used by no level,
/// and never saved.
class BubbleEffectorWater final : public BubbleEffector
{
public:
    int turnCounter;

    explicit BubbleEffectorWater(int argTurnCounter = 0);
    BubbleEffectorPtr Clone() const override;
    void OnActionPerformed(const BubbleBoard&, const BoardAction&, BoardActionList&) override;
    void OnTurnEnding(BubbleBoard&, BoardActionList&) override;
    void SaveData(JsonObject& dictionary) const override;
    void LoadData(const JsonObject& dictionary) override;

protected:
    bool HasSameValues(const BubbleEffector& other) const override;

private:
    BubbleEffectorPtr Self() const;
};

} // namespace vorpex
