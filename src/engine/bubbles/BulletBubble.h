// The bubble in the shooter. Its kind decides what happens where it lands.
#pragma once

#include "engine/Forward.h"
#include "engine/grid/RowCol.h"
#include "engine/records/IVorpexSerializable.h"
#include "platform/base/EnumNames.h"
#include "platform/base/Geometry.h"

namespace vorpex
{

/// Also the names of the power-ups that the player collects.
enum class BulletBubbleType {
    Invalid = -1,
    Basic = 0,
    Radius = 1,
    PaintBomb = 2,
    Sideways = 3,
    Laser = 4,
    Rainbow = 5,
    Glitter = 6,
    Fireball = 7,
};

class BulletBubble : public IVorpexSerializable
{
public:
    BulletBubbleType GetBulletType() const { return type; }
    /// True for all but the basic shot.
    static bool IsPowerUp(BulletBubbleType argType)
    {
        return argType != BulletBubbleType::Basic && argType != BulletBubbleType::Invalid;
    }
    bool IsPowerUp() const { return IsPowerUp(type); }
    virtual BulletBubblePtr Clone() const { return NewBulletOfBulletType(type); }

    /// Appends what the shot asks for once it has landed; the landing cell is still free.
    virtual void OnLanded(BubbleBoard& board, const BoardActionBubbleLand& landAction,
                          BoardActionList& requests) = 0;
    /// The cells that the shot would affect, for the aiming player. The glitter shot also takes its colour
    /// here.
    virtual std::vector<RowCol> GetAffectedArea(const BubbleBoard& board, RowCol landPosition,
                                                float shotAngle) = 0;

    void SaveData(JsonObject& dictionary) const override;
    void LoadData(const JsonObject&) override {}
    std::string ToString() const; // "[BulletBubbleLaser]"

    /// Empty for Invalid and unknown values.
    static BulletBubblePtr NewBulletOfBulletType(BulletBubbleType bulletType);
    /// Empty when the record names no kind of shot.
    static BulletBubblePtr NewBulletFromData(const Json& data);
    static std::string_view GetSaveKeyForBullet(const BulletBubble& bullet);
    /// Empty for Invalid and unknown values.
    static std::string_view GetSaveKeyForBulletType(BulletBubbleType bulletType);
    static BulletBubbleType GetBulletTypeFromSaveKey(std::string_view saveKey);

protected:
    explicit BulletBubble(BulletBubbleType argType) : type(argType) {}
    BulletBubble(const BulletBubble&) = default;

private:
    const BulletBubbleType type;
};

/// The shots that carry a colour.
class ColoredBulletBubble : public BulletBubble
{
public:
    static constexpr int NO_COLOR = -1;
    int colorIndex;

    BulletBubblePtr Clone() const override;
    void SaveData(JsonObject& dictionary) const override;
    void LoadData(const JsonObject& dictionary) override;

protected:
    ColoredBulletBubble(BulletBubbleType argType, int argColorIndex)
        : BulletBubble(argType), colorIndex(argColorIndex)
    {
    }
};

/// Becomes a bubble of the board.
class BulletBubbleBasic final : public ColoredBulletBubble
{
public:
    explicit BulletBubbleBasic(int argColorIndex = 0)
        : ColoredBulletBubble(BulletBubbleType::Basic, argColorIndex)
    {
    }
    void OnLanded(BubbleBoard&, const BoardActionBubbleLand&, BoardActionList&) override;
    std::vector<RowCol> GetAffectedArea(const BubbleBoard&, RowCol, float) override;
};

/// Damages all within two steps.
class BulletBubbleRadius final : public BulletBubble
{
public:
    static constexpr int NUM_GENERATIONS_FOR_POP_RADIUS = 2;
    BulletBubbleRadius() : BulletBubble(BulletBubbleType::Radius) {}
    void OnLanded(BubbleBoard&, const BoardActionBubbleLand&, BoardActionList&) override;
    std::vector<RowCol> GetAffectedArea(const BubbleBoard&, RowCol, float) override;
};

/// Paints all within two steps. Without a colour it draws one when it lands, and keeps it.
class BulletBubblePaintBomb final : public ColoredBulletBubble
{
public:
    static constexpr int NUM_GENERATIONS_FOR_CHANGE_RADIUS = 2;
    explicit BulletBubblePaintBomb(int argColorIndex = NO_COLOR)
        : ColoredBulletBubble(BulletBubbleType::PaintBomb, argColorIndex)
    {
    }
    void OnLanded(BubbleBoard&, const BoardActionBubbleLand&, BoardActionList&) override;
    std::vector<RowCol> GetAffectedArea(const BubbleBoard&, RowCol, float) override;
};

/// Damages its landing row and the row above.
class BulletBubbleSideways final : public BulletBubble
{
public:
    BulletBubbleSideways() : BulletBubble(BulletBubbleType::Sideways) {}
    void OnLanded(BubbleBoard&, const BoardActionBubbleLand&, BoardActionList&) override;
    std::vector<RowCol> GetAffectedArea(const BubbleBoard&, RowCol, float) override;
};

/// Damages all along a straight beam through the visible rows.
class BulletBubbleLaser final : public BulletBubble
{
public:
    static constexpr float STEP_SIZE = 0.1f;
    BulletBubbleLaser() : BulletBubble(BulletBubbleType::Laser) {}
    void OnLanded(BubbleBoard&, const BoardActionBubbleLand&, BoardActionList&) override;
    std::vector<RowCol> GetAffectedArea(const BubbleBoard&, RowCol, float) override;
};

/// Sets off the colour groups that it touches.
class BulletBubbleRainbow final : public ColoredBulletBubble
{
public:
    explicit BulletBubbleRainbow(int argColorIndex = NO_COLOR)
        : ColoredBulletBubble(BulletBubbleType::Rainbow, argColorIndex)
    {
    }
    void OnLanded(BubbleBoard&, const BoardActionBubbleLand&, BoardActionList&) override;
    std::vector<RowCol> GetAffectedArea(const BubbleBoard&, RowCol, float) override;

    static BubbleList GetAllApplicableBubbles(const BubbleBoard& board, RowCol landPosition);
};

/// Sets off every visible bubble of one colour: that of the largest group beside the cell last aimed at.
class BulletBubbleGlitter final : public ColoredBulletBubble
{
public:
    explicit BulletBubbleGlitter(int argColorIndex = NO_COLOR)
        : ColoredBulletBubble(BulletBubbleType::Glitter, argColorIndex)
    {
    }
    void OnLanded(BubbleBoard&, const BoardActionBubbleLand&, BoardActionList&) override;
    std::vector<RowCol> GetAffectedArea(const BubbleBoard&, RowCol, float) override;
};

/// Flies through the bubbles and damages them until it has bounced too often. Of obstacles it harms only
/// iron.
class BulletBubbleFireball final : public BulletBubble
{
public:
    static constexpr float STEP_SIZE = 0.1f;
    Color customLineColor{1, 0.64f, 0, 1}; // of the guide line

    BulletBubbleFireball() : BulletBubble(BulletBubbleType::Fireball) {}
    void OnLanded(BubbleBoard&, const BoardActionBubbleLand&, BoardActionList&) override;
    std::vector<RowCol> GetAffectedArea(const BubbleBoard&, RowCol, float) override;

    /// The bubbles that a fireball damages, in the order in which it meets them.
    static BubbleList GetNonstopPath(const BubbleBoard& board, float shotAngle);
};
VORPEX_ENUM_NAMES(BulletBubbleType, Invalid, Basic, Radius, PaintBomb, Sideways, Laser, Rainbow, Glitter,
                  Fireball);

} // namespace vorpex
