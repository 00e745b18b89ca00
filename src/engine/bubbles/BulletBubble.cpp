/*
 * Works out which cells a shot affects and which actions its landing requests. For the radius,
 * sideways and laser shots, OnLanded damages just what GetAffectedArea returns, so the two can't
 * drift apart. Rainbow and glitter shots trigger coloured bubbles or, finding none, leave a bubble
 * behind. The glitter's landing reads the colour that its GetAffectedArea stores, so the order of
 * those calls matters. The fireball follows a simulated flight and collects the bubbles it meets.
 * Types, save keys and factories are linked by one table, which loading and saving share.
 */
#include "engine/bubbles/BulletBubble.h"

#include "engine/EngineHost.h"
#include "engine/RandomPicks.h"
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/ShotFlight.h"
#include "engine/level/BubbleBoard.h"
#include "engine/records/RecordValues.h"
#include "engine/records/SaveLoadKeys.h"
#include "platform/base/Ranges.h"

#include <algorithm>
#include <unordered_set>

namespace vorpex
{
namespace
{

// The class name serves ToString alone; records use the save key.
struct BulletKind {
    BulletBubbleType type;
    std::string_view saveKey;
    std::string_view className;
    BulletBubblePtr (*make)();
};

template <class Kind> BulletBubblePtr MakeBullet()
{
    return std::make_shared<Kind>();
}

// A bullet class needs a row here to be created by type, to be loaded, and to be printed at all.
constexpr BulletKind BULLET_KINDS[] = {
    {BulletBubbleType::Basic, SaveLoadKeys::TYPE_BULLET_BASIC, "BulletBubbleBasic",
     &MakeBullet<BulletBubbleBasic>},
    {BulletBubbleType::Radius, SaveLoadKeys::TYPE_BULLET_RADIUS, "BulletBubbleRadius",
     &MakeBullet<BulletBubbleRadius>},
    {BulletBubbleType::PaintBomb, SaveLoadKeys::TYPE_BULLET_PAINT_BOMB, "BulletBubblePaintBomb",
     &MakeBullet<BulletBubblePaintBomb>},
    {BulletBubbleType::Sideways, SaveLoadKeys::TYPE_BULLET_SIDEWAYS, "BulletBubbleSideways",
     &MakeBullet<BulletBubbleSideways>},
    {BulletBubbleType::Laser, SaveLoadKeys::TYPE_BULLET_LASER, "BulletBubbleLaser",
     &MakeBullet<BulletBubbleLaser>},
    {BulletBubbleType::Rainbow, SaveLoadKeys::TYPE_BULLET_RAINBOW, "BulletBubbleRainbow",
     &MakeBullet<BulletBubbleRainbow>},
    {BulletBubbleType::Glitter, SaveLoadKeys::TYPE_BULLET_GLITTER, "BulletBubbleGlitter",
     &MakeBullet<BulletBubbleGlitter>},
    {BulletBubbleType::Fireball, SaveLoadKeys::TYPE_BULLET_FIREBALL, "BulletBubbleFireball",
     &MakeBullet<BulletBubbleFireball>},
};

const BulletKind* FindBulletKind(BulletBubbleType type)
{
    const BulletKind* const found = std::ranges::find(BULLET_KINDS, type, &BulletKind::type);
    return found == std::end(BULLET_KINDS) ? nullptr : found;
}

/// Shots do their damage themselves: no bubble gives it.
void DamageBubblesAt(const BubbleBoard& board, const std::vector<RowCol>& cells, BoardActionList& requests)
{
    // Empty cells are skipped, so callers may pass whole areas without checking what is in them.
    for (const RowCol cell : cells)
        if (const BubblePtr& taker = board.GetBubbleAt(cell))
            requests.Request<BoardActionBubbleSpecialDamage>(nullptr, taker);
}

/// A rainbow or glitter shot sets off its bubbles; when it has none, it stays as a bubble of any colour.
void TriggerOrStay(const BubbleList& bubbles, const BubbleBoard& board, RowCol position,
                   BoardActionList& requests)
{
    // The cause given is NeighborPop, not ColorMatch, and no bubble is named as the source.
    for (const BubblePtr& bubble : bubbles)
        requests.Request<BoardActionBubbleTrigger>(bubble, nullptr, TriggeredBy::NeighborPop);
    if (!bubbles.empty())
        return;
    // The second lookup runs only if the first finds no colour. If both come back empty, nothing
    // is requested and the shot leaves no bubble.
    std::vector<int> colors = board.GetAllUniqueColorsOnBoard(true);
    if (colors.empty())
        colors = board.GetAllUniqueColorsOnBoard(false);
    if (!colors.empty())
        requests.Request<BoardActionBubbleAdd>(std::make_shared<BubbleBasic>(position, SelectRandom(colors)));
}

/// The visible colour groups beside a cell, one for each coloured neighbour.
std::vector<BubbleList> GetVisibleGroupsBeside(const BubbleBoard& board, RowCol position)
{
    // Two neighbours that belong to one group put that group in the list twice. The rainbow
    // therefore filters out repeats, while the glitter only looks for the largest group and isn't
    // affected.
    std::vector<BubbleList> groups;
    for (const BubblePtr& neighbor : board.bubbleGrid.GetNeighborsOf(position, 1))
        if (const BubbleBasic* basic = neighbor->AsBasic())
            groups.push_back(board.GetLargestMatchingVisibleColorGroup(basic->position, basic->colorIndex));
    return groups;
}

std::vector<RowCol> PositionsOf(const BubbleList& bubbles)
{
    std::vector<RowCol> positions;
    for (const BubblePtr& bubble : bubbles)
        positions.push_back(bubble->position);
    return positions;
}

} // namespace

void BulletBubble::SaveData(JsonObject& dictionary) const
{
    dictionary[SaveLoadKeys::TYPE] = GetSaveKeyForBullet(*this);
}

std::string BulletBubble::ToString() const
{
    // The row is dereferenced without a check, so the bullet's type must be in the table.
    return "[" + std::string(FindBulletKind(type)->className) + "]";
}

BulletBubblePtr BulletBubble::NewBulletOfBulletType(BulletBubbleType bulletType)
{
    const BulletKind* kind = FindBulletKind(bulletType);
    return kind ? kind->make() : nullptr;
}

BulletBubblePtr BulletBubble::NewBulletFromData(const Json& data)
{
    const std::string* key = data[SaveLoadKeys::TYPE].AsText();
    const BulletBubblePtr bullet = key ? NewBulletOfBulletType(GetBulletTypeFromSaveKey(*key)) : nullptr;
    // A missing or unknown type leaves the pointer null, and the caller gets null instead of a
    // bullet of some default kind.
    if (bullet)
        bullet->LoadData(*data.AsObject());
    return bullet;
}

std::string_view BulletBubble::GetSaveKeyForBullet(const BulletBubble& bullet)
{
    return GetSaveKeyForBulletType(bullet.GetBulletType());
}

std::string_view BulletBubble::GetSaveKeyForBulletType(BulletBubbleType bulletType)
{
    const BulletKind* kind = FindBulletKind(bulletType);
    return kind ? kind->saveKey : "";
}

BulletBubbleType BulletBubble::GetBulletTypeFromSaveKey(std::string_view saveKey)
{
    const BulletKind* const kind = std::ranges::find(BULLET_KINDS, saveKey, &BulletKind::saveKey);
    return kind == std::end(BULLET_KINDS) ? BulletBubbleType::Invalid : kind->type;
}

BulletBubblePtr ColoredBulletBubble::Clone() const
{
    const BulletBubblePtr copy = BulletBubble::Clone();
    // The cast relies on the base clone being of a coloured kind too.
    static_cast<ColoredBulletBubble&>(*copy).colorIndex = colorIndex;
    return copy;
}

void ColoredBulletBubble::SaveData(JsonObject& dictionary) const
{
    BulletBubble::SaveData(dictionary);
    dictionary[SaveLoadKeys::COLOR] = colorIndex;
}

void ColoredBulletBubble::LoadData(const JsonObject& dictionary)
{
    colorIndex = GetIntValue(dictionary, SaveLoadKeys::COLOR, 0);
}

void BulletBubbleBasic::OnLanded(BubbleBoard&, const BoardActionBubbleLand& landAction,
                                 BoardActionList& requests)
{
    // Matches aren't looked for here; BubbleBasic::OnAdded does that once the new bubble has been
    // added.
    requests.Request<BoardActionBubbleAdd>(std::make_shared<BubbleBasic>(landAction.position, colorIndex));
}

std::vector<RowCol> BulletBubbleBasic::GetAffectedArea(const BubbleBoard&, RowCol landPosition, float)
{
    return {landPosition};
}

void BulletBubbleRadius::OnLanded(BubbleBoard& board, const BoardActionBubbleLand& landAction,
                                  BoardActionList& requests)
{
    DamageBubblesAt(board, GetAffectedArea(board, landAction.position, landAction.angle), requests);
}

std::vector<RowCol> BulletBubbleRadius::GetAffectedArea(const BubbleBoard&, RowCol landPosition, float)
{
    return HexGridBase::GetNeighborPositionsOf(landPosition, NUM_GENERATIONS_FOR_POP_RADIUS);
}

void BulletBubblePaintBomb::OnLanded(BubbleBoard& board, const BoardActionBubbleLand& landAction,
                                     BoardActionList& requests)
{
    // A negative colour means that none has been chosen. The draw is made once, before the loop,
    // so the whole area gets one colour, and a colour already set, 0 included, is kept.
    if (colorIndex < 0)
        colorIndex = EngineHost::Current().random.Range(0, BubbleBoard::NUM_COLORS);
    for (const BubblePtr& bubble :
         board.bubbleGrid.GetNeighborsOf(landAction.position, NUM_GENERATIONS_FOR_CHANGE_RADIUS))
        requests.Request<BoardActionBubbleColorChange>(bubble, colorIndex);
}

std::vector<RowCol> BulletBubblePaintBomb::GetAffectedArea(const BubbleBoard&, RowCol landPosition, float)
{
    return HexGridBase::GetNeighborPositionsOf(landPosition, NUM_GENERATIONS_FOR_CHANGE_RADIUS);
}

void BulletBubbleSideways::OnLanded(BubbleBoard& board, const BoardActionBubbleLand& landAction,
                                    BoardActionList& requests)
{
    DamageBubblesAt(board, GetAffectedArea(board, landAction.position, landAction.angle), requests);
}

std::vector<RowCol> BulletBubbleSideways::GetAffectedArea(const BubbleBoard& board, RowCol landPosition,
                                                          float)
{
    std::vector<RowCol> cells;
    // A landing in row 5 covers rows 5 and 4 without the landing cell itself. Each row is walked
    // from column 0 until IsValid fails, so a row whose first cell is invalid adds nothing.
    for (const int row : {landPosition.row, landPosition.row - 1})
        for (RowCol cell(row, 0); board.IsValid(cell); ++cell.col)
            if (cell != landPosition)
                cells.push_back(cell);
    return cells;
}

void BulletBubbleLaser::OnLanded(BubbleBoard& board, const BoardActionBubbleLand& landAction,
                                 BoardActionList& requests)
{
    DamageBubblesAt(board, GetAffectedArea(board, landAction.position, landAction.angle), requests);
}

std::vector<RowCol> BulletBubbleLaser::GetAffectedArea(const BubbleBoard& board, RowCol, float shotAngle)
{
    constexpr float BEAM_RADIUS = 0.8f;
    constexpr int ROWS_REACHED = 10;
    // Row numbers grow downwards, so the climb of the beam is measured as this row minus the
    // current one.
    const int lowestRow = board.bubbleGrid.GetLowestRow();
    const Vector2 step = GetBubbleSpaceVectorFromAngleInDegrees(shotAngle).Normalized() * STEP_SIZE;
    Vector2 point = board.GetBubbleSpaceShooterOrigin();
    // Computed ahead of the loop because the loop's condition already reads it.
    RowCol center = ConvertBubbleSpaceToGridPosition(point);
    std::vector<RowCol> beam;
    // Successive points lie close together and find the same cells again; the set admits each cell
    // once, while the vector keeps the order in which the beam reaches them.
    std::unordered_set<RowCol> reached;
    // A beam that doesn't climb would never leave the window, so it ends like a shot does.
    for (int i = 0; i < ShotFlight::MAX_STEPS && lowestRow - center.row < ROWS_REACHED; ++i) {
        // With a lowest row of 20, the first point that falls in row 10 is still handled; then the
        // loop ends, because 20 - 10 is no longer below 10.
        center = ConvertBubbleSpaceToGridPosition(point);
        // The insertion has to be the last condition: a cell still too far from this point must
        // not be marked as reached, or a later, closer point couldn't add it. Cells below the
        // lowest row, where the beam starts out, are left out.
        for (const RowCol cell : center.GetAllNeighborsIncludingSelf())
            if (cell.row <= lowestRow && board.IsValid(cell) &&
                Distance(ConvertGridPositionToBubbleSpace(cell), point) <= BEAM_RADIUS &&
                reached.insert(cell).second)
                beam.push_back(cell);
        point += step;
    }
    return beam;
}

void BulletBubbleRainbow::OnLanded(BubbleBoard& board, const BoardActionBubbleLand& landAction,
                                   BoardActionList& requests)
{
    TriggerOrStay(GetAllApplicableBubbles(board, landAction.position), board, landAction.position, requests);
}

std::vector<RowCol> BulletBubbleRainbow::GetAffectedArea(const BubbleBoard& board, RowCol landPosition, float)
{
    const BubbleList bubbles = GetAllApplicableBubbles(board, landPosition);
    if (!bubbles.empty())
        return PositionsOf(bubbles);
    colorIndex = NO_COLOR;
    return {landPosition};
}

BubbleList BulletBubbleRainbow::GetAllApplicableBubbles(const BubbleBoard& board, RowCol landPosition)
{
    BubbleList bubbles;
    // Two neighbours of one colour may bring in the same group, so a bubble already listed is
    // skipped. Otherwise OnLanded would request a second trigger for it.
    for (const BubbleList& group : GetVisibleGroupsBeside(board, landPosition))
        for (const BubblePtr& bubble : group)
            if (!Contains(bubbles, bubble))
                bubbles.push_back(bubble);
    return bubbles;
}

void BulletBubbleGlitter::OnLanded(BubbleBoard& board, const BoardActionBubbleLand& landAction,
                                   BoardActionList& requests)
{
    // The colour isn't worked out anew here; it is the one that GetAffectedArea stored last.
    TriggerOrStay(board.GetAllVisibleBasicBubblesOfColor(colorIndex), board, landAction.position, requests);
}

std::vector<RowCol> BulletBubbleGlitter::GetAffectedArea(const BubbleBoard& board, RowCol landPosition, float)
{
    const std::vector<BubbleList> groups = GetVisibleGroupsBeside(board, landPosition);
    const auto largest = std::ranges::max_element(groups, {}, &BubbleList::size);
    // With no coloured neighbour, max_element returns the end, which must be ruled out before the
    // group is read. An empty largest group means that all of them are empty, so front() would
    // have no element.
    if (largest == groups.end() || largest->empty()) {
        colorIndex = NO_COLOR;
        return {landPosition};
    }
    // The largest single group decides the colour, but the area then covers that colour everywhere
    // in view. Beside a group of 4 in colour 1 and a group of 2 in colour 3, the shot takes all
    // visible basic bubbles of colour 1.
    colorIndex = largest->front()->AsBasic()->colorIndex;
    return PositionsOf(board.GetAllVisibleBasicBubblesOfColor(colorIndex));
}

void BulletBubbleFireball::OnLanded(BubbleBoard& board, const BoardActionBubbleLand& landAction,
                                    BoardActionList& requests)
{
    // The path already holds bubbles, so there is no detour through cells as in the other damaging
    // shots.
    for (const BubblePtr& bubble : GetNonstopPath(board, landAction.angle))
        requests.Request<BoardActionBubbleSpecialDamage>(nullptr, bubble);
}

std::vector<RowCol> BulletBubbleFireball::GetAffectedArea(const BubbleBoard& board, RowCol, float shotAngle)
{
    return PositionsOf(GetNonstopPath(board, shotAngle));
}

BubbleList BulletBubbleFireball::GetNonstopPath(const BubbleBoard& board, float shotAngle)
{
    const int bounceLimit = EngineHost::Current().GetFireballBounceLimit();
    BubbleList met;
    ShotFlight flight(board, shotAngle);
    // The step that exceeds the limit is still finished: with a limit of 2, the loop ends after
    // the step that brings the count to 3. MAX_STEPS ends flights that would otherwise go on too
    // long.
    for (int numSteps = 0, bounces = 0; numSteps < ShotFlight::MAX_STEPS && bounces <= bounceLimit;
         ++numSteps) {
        bounces += flight.Advance();
        bounces += flight.BounceOffCeiling();
        if (flight.IsBelowShooter())
            break;
        // The flight can touch a bubble while its own cell is empty, and it can stay in one cell
        // for several steps. Hence the null check and the search for repeats, which keeps the
        // damage to one request for each bubble.
        if (flight.TouchesBubble())
            if (const BubblePtr& bubble = board.GetBubbleAt(flight.Cell()); bubble && !Contains(met, bubble))
                met.push_back(bubble);
        flight.FinishStep();
    }
    // Obstacles other than iron are taken out only after the flight. The loop doesn't stop at
    // them, so bubbles met behind them stay in the result.
    std::erase_if(met, [](const BubblePtr& bubble) {
        return bubble->IsObstacleBubble() && bubble->GetBubbleType() != BubbleType::ObstacleIron;
    });
    return met;
}

} // namespace vorpex
