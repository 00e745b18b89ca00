// The board as a level's text.
//
// The grid is written as one text for each row: a space for a free cell, two letters for a bubble. A
// dictionary tells what the letters stand for.
#include "engine/level/BubbleBoard.h"

#include "core/containers/KESLogger.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/records/RecordValues.h"
#include "engine/records/SaveLoadKeys.h"
#include "engine/solver/BubbleBoardAnalysis.h"
#include "platform/base/Numbers.h"

#include <algorithm>
#include <unordered_map>

namespace vorpex
{
namespace
{

// No space is in here, so LoadGrid can tell a free cell from a bubble by the first character of a
// code.
constexpr std::string_view ALPHABET = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz";

// Counts in pairs of letters, the second one running fastest: 0 gives AA, 1 gives AB, 51 gives Az,
// 52 gives BA.
std::string CodeOf(std::size_t number)
{
    // With 52 letters there are 2704 codes, 0 to 2703; a higher number would index past the end of
    // the alphabet.
    if (number >= ALPHABET.size() * ALPHABET.size())
        throw std::length_error("the board has too many different bubbles");
    return {ALPHABET[number / ALPHABET.size()], ALPHABET[number % ALPHABET.size()]};
}

// The weights go into the level as a JSON text inside the JSON. Member names must be texts there,
// so colour 3 becomes "3", and LoadWeights parses it back into a number.
std::string WeightsText(const BulletColors& colors)
{
    JsonObject weights;
    for (const auto& [color, weight] : colors.GetColorWeights())
        weights[std::to_string(color)] = weight;
    return Json(std::move(weights)).Write();
}

std::string BagText(const BulletColors& colors)
{
    return Json(JsonArray(colors.GetBulletColorBag().begin(), colors.GetBulletColorBag().end())).Write();
}

/// A number of shots, at most a million: with one from a damaged text, later counting could overflow.
int GetCount(const JsonObject& dictionary, std::string_view key)
{
    // Negative counts become 0, and so does a missing one.
    return std::clamp(GetIntValue(dictionary, key, 0), 0, 1'000'000);
}

// Sets just the colours the text names and leaves the others as they are, so LoadData resets the
// weights before the call. A text of the wrong shape throws and thereby ends the loading of the
// whole level.
void LoadWeights(const std::string& text, BulletColors& colors)
{
    const Json weights = Json::Parse(text);
    if (!weights.AsObject())
        throw JsonError("BulletColorWeights holds no object");
    for (const auto& [key, weight] : *weights.AsObject()) {
        const std::optional<int> color = ParseInt(key);
        if (!color)
            throw JsonError("BulletColorWeights names no colour: " + key);
        colors.SetColorWeight(*color, ConvertToInt(weight, 0));
    }
}

// Appends in the order of the list, which is the order BagText wrote. Nothing is removed here, so
// the caller resets the bag first.
void LoadBag(const std::string& text, BulletColors& colors)
{
    const Json bag = Json::Parse(text);
    if (!bag.AsArray())
        throw JsonError("BulletColorBag holds no list");
    for (const Json& color : *bag.AsArray())
        colors.AddToBulletBag(ConvertToInt(color, 0));
}

/// Empty, with a log line, when the record names an unknown kind. One without kind is passed over silently.
template <class Piece>
std::shared_ptr<Piece> NewPieceFromData(const Json& record,
                                        std::shared_ptr<Piece> (*newFromData)(const Json&))
{
    const std::string* type = record[SaveLoadKeys::TYPE].AsText();
    if (!type || type->empty())
        return nullptr;
    std::shared_ptr<Piece> piece = newFromData(record);
    // The name comes from the level's text and can have any length; the log gets its first 100
    // characters.
    if (!piece)
        KESLogger::LogErrorFormat("A level names an unknown type: {0}", type->substr(0, 100));
    return piece;
}

} // namespace

// Works because equal boards write equal texts: codes are dealt in the order the cells are walked,
// not by anything that depends on how the board came about. Settings, colour weights, the bag and
// the cached analysis count as well, so boards with the same bubbles can still differ.
bool BubbleBoard::Equals(const BubbleBoard& other) const
{
    return SaveDataToJson(*this) == SaveDataToJson(other);
}

void BubbleBoard::SaveData(JsonObject& dictionary) const
{
    dictionary[SaveLoadKeys::NUM_COLUMNS] = numCols;
    dictionary[SaveLoadKeys::SHOOTER_TO_BOTTOM_ROW_DIST] = shooterToBottomRowDist;
    dictionary[SaveLoadKeys::IS_CHALLENGE_LEVEL] = isChallengeLevel;
    dictionary[SaveLoadKeys::SHOULD_USE_ORIGINAL_COLORS] = shouldUseOriginalColors;
    // Stored as the enum's number, so renumbering InstructionPopupType would change the meaning of
    // levels already saved.
    dictionary[SaveLoadKeys::INSTRUCTION_POPUP_TYPE] = static_cast<int>(instructionPopupType);
    dictionary[SaveLoadKeys::NUM_BULLETS] = totalBulletsAllowed;
    dictionary[SaveLoadKeys::KEY_STARTING_BULLETS_INDEX] = bulletColors.currentBulletIndex;
    dictionary[SaveLoadKeys::KEY_REPEATED_BULLET_COLOR_INDEX] = bulletColors.repeatedBulletColorIndex;
    dictionary[SaveLoadKeys::KEY_REPEATED_BULLET_COLOR_COUNT] = bulletColors.repeatedBulletColorCount;
    dictionary[SaveLoadKeys::KEY_BULLET_COLOR_WEIGHTS] = WeightsText(bulletColors);
    dictionary[SaveLoadKeys::KEY_BULLET_COLOR_BAG] = BagText(bulletColors);
    const std::pair<std::string_view, int> starScores[] = {
        {SaveLoadKeys::STAR_THRESHOLD_1_OVERRIDE, starScore1Override},
        {SaveLoadKeys::STAR_THRESHOLD_2_OVERRIDE, starScore2Override},
        {SaveLoadKeys::STAR_THRESHOLD_3_OVERRIDE, starScore3Override},
    };
    // Overrides of 0 or less aren't written. LoadData then finds no key and keeps the field's
    // present value, which is -1 on a fresh board.
    for (const auto& [key, score] : starScores)
        if (score > 0)
            dictionary[key] = score;
    if (cachedAnalysis)
        dictionary[SaveLoadKeys::CACHED_ANALYSIS] = vorpex::SaveData(*cachedAnalysis);
    if (!generatorSegmentsUsed.empty())
        dictionary[SaveLoadKeys::GENERATOR_SEGMENTS_USED] =
            JsonArray(generatorSegmentsUsed.begin(), generatorSegmentsUsed.end());
    dictionary[SaveLoadKeys::FORCED_LEVEL_NUMBER] = forcedLevelNumber;
    JsonArray bullets;
    for (const BulletBubblePtr& bullet : startingBullets)
        bullets.emplace_back(vorpex::SaveData(*bullet));
    dictionary[SaveLoadKeys::STARTING_BULLETS] = std::move(bullets);

    JsonArray rows;
    JsonObject descriptions;
    std::unordered_map<std::string, std::string> codes; // by description
    // Rows without bubbles are written too, as spaces, because a row's place in the list is its
    // row number.
    for (int row = 0; row <= bubbleGrid.GetLowestRow(); ++row) {
        std::string rowText;
        // IsValid ends the row, so with 11 columns an even row has 11 cells and an odd one 10. A
        // row that starts with a bubble, a free cell and another kind of bubble begins like "AA
        // AB".
        for (RowCol cell(row, 0); IsValid(cell); ++cell.col) {
            const BubblePtr& bubble = GetBubbleAt(cell);
            if (!bubble) {
                rowText += ' ';
                continue;
            }
            // The position is left out so that bubbles that are otherwise alike share one code;
            // their place in the row text tells where they are.
            std::string description = bubble->ToStringWithoutPosition();
            std::string& code = codes[description];
            if (code.empty()) {
                // The lookup above has already inserted the new description, hence the minus 1:
                // the first description finds a size of 1 and gets number 0, code AA.
                code = CodeOf(codes.size() - 1);
                descriptions[code] = std::move(description);
            }
            rowText += code;
        }
        rows.emplace_back(std::move(rowText));
    }
    dictionary[SaveLoadKeys::BUBBLE_GRID] = std::move(rows);
    dictionary[SaveLoadKeys::BUBBLE_DICTIONARY] = std::move(descriptions);
}

// The old bubbles go first and the fields are filled one by one, so a JsonError from further down
// leaves a board that is neither the old one nor the new one. Several fields use their present
// value as the default for a missing key; they are at their defaults afterwards only if they were
// before.
void BubbleBoard::LoadData(const JsonObject& dictionary)
{
    ClearEntireBoard();
    const int storedCols = GetIntValue(dictionary, SaveLoadKeys::NUM_COLUMNS, 0);
    // The grid has room for a fixed number of columns, so a larger count is cut down to that and
    // logged. A missing count reads as 0, which passes without a message.
    numCols = std::clamp(storedCols, 0, HexGridBase::NUM_COLUMNS);
    if (numCols != storedCols)
        KESLogger::LogErrorFormat("A level has {0} columns; a board holds {1}", storedCols,
                                  HexGridBase::NUM_COLUMNS);
    shooterToBottomRowDist =
        static_cast<float>(GetIntValue(dictionary, SaveLoadKeys::SHOOTER_TO_BOTTOM_ROW_DIST, 0));
    isChallengeLevel = GetBoolValue(dictionary, SaveLoadKeys::IS_CHALLENGE_LEVEL, false);
    shouldUseOriginalColors = GetBoolValue(dictionary, SaveLoadKeys::SHOULD_USE_ORIGINAL_COLORS, false);
    instructionPopupType =
        static_cast<InstructionPopupType>(GetIntValue(dictionary, SaveLoadKeys::INSTRUCTION_POPUP_TYPE, 0));
    starScore1Override = GetIntValue(dictionary, SaveLoadKeys::STAR_THRESHOLD_1_OVERRIDE, starScore1Override);
    starScore2Override = GetIntValue(dictionary, SaveLoadKeys::STAR_THRESHOLD_2_OVERRIDE, starScore2Override);
    starScore3Override = GetIntValue(dictionary, SaveLoadKeys::STAR_THRESHOLD_3_OVERRIDE, starScore3Override);
    totalBulletsAllowed = GetIntValue(dictionary, SaveLoadKeys::NUM_BULLETS, totalBulletsAllowed);
    bulletColors.currentBulletIndex = GetCount(dictionary, SaveLoadKeys::KEY_STARTING_BULLETS_INDEX);
    bulletColors.repeatedBulletColorIndex =
        GetIntValue(dictionary, SaveLoadKeys::KEY_REPEATED_BULLET_COLOR_INDEX, 0);
    bulletColors.repeatedBulletColorCount =
        GetCount(dictionary, SaveLoadKeys::KEY_REPEATED_BULLET_COLOR_COUNT);
    if (const JsonObject* analysis = GetValue(dictionary, SaveLoadKeys::CACHED_ANALYSIS).AsObject()) {
        cachedAnalysis = std::make_shared<BubbleBoardAnalysis>();
        cachedAnalysis->LoadData(*analysis);
    }
    // Without a list in the text, the board keeps the segments it had.
    if (const JsonArray* segments = GetValue(dictionary, SaveLoadKeys::GENERATOR_SEGMENTS_USED).AsArray()) {
        generatorSegmentsUsed.clear();
        for (const Json& segment : *segments)
            generatorSegmentsUsed.insert(segment.TextOr(""));
    }
    forcedLevelNumber = GetIntValue(dictionary, SaveLoadKeys::FORCED_LEVEL_NUMBER, forcedLevelNumber);

    // LoadWeights changes only the colours it finds, so weights of a level loaded earlier would
    // stay without this reset. A missing or empty text leaves the reset weights in place.
    bulletColors.ResetColorWeights();
    if (const std::string* text = GetValue(dictionary, SaveLoadKeys::KEY_BULLET_COLOR_WEIGHTS).AsText();
        text && !text->empty())
        LoadWeights(*text, bulletColors);
    startingBullets.clear();
    if (const JsonArray* bullets = GetValue(dictionary, SaveLoadKeys::STARTING_BULLETS).AsArray())
        for (const Json& record : *bullets)
            if (BulletBubblePtr bullet = NewPieceFromData(record, &BulletBubble::NewBulletFromData))
                startingBullets.push_back(std::move(bullet));
    // LoadBag only adds, so colours of an earlier level would otherwise be dealt before the loaded
    // ones.
    bulletColors.ResetBulletBag({});
    if (const std::string* text = GetValue(dictionary, SaveLoadKeys::KEY_BULLET_COLOR_BAG).AsText();
        text && !text->empty())
        LoadBag(*text, bulletColors);

    const Json* rows = dictionary.Find(SaveLoadKeys::BUBBLE_GRID);
    const Json* descriptions = dictionary.Find(SaveLoadKeys::BUBBLE_DICTIONARY);
    // Either one alone is useless, since the codes mean nothing without the dictionary, so the
    // grid is then skipped. With both present, a wrong shape is an error.
    if (rows && descriptions) {
        if (!rows->AsArray() || !descriptions->AsObject())
            throw JsonError("the level's grid is no list of rows with a dictionary");
        LoadGrid(*rows->AsArray(), *descriptions->AsObject());
    }
    // Here each bubble has a record of its own that includes its position. SaveData doesn't write
    // this list, but a level may bring it, alone or along with a grid; it is read after the grid.
    if (const JsonArray* records = GetValue(dictionary, SaveLoadKeys::BUBBLES).AsArray())
        LoadBubbleList(*records);
}

// Builds one model bubble for each code and then clones it into every cell that shows the code, so
// each description is parsed only once.
void BubbleBoard::LoadGrid(const JsonArray& rows, const JsonObject& descriptions)
{
    // The keys point into the names held by `descriptions`, which outlives this map.
    std::unordered_map<std::string_view, BubblePtr> models; // by code
    for (const auto& [code, description] : descriptions) {
        const std::string* text = description.AsText();
        // An unknown kind leaves an empty model, and the cells with its code stay free. The rest
        // of the level still loads.
        if (text && !text->empty())
            models[code] = NewPieceFromData(Json::Parse(*text), &Bubble::NewBubbleFromData);
    }
    for (std::size_t row = 0; row < rows.size(); ++row) {
        const std::string* text = rows[row].AsText();
        const std::string_view codes = text ? *text : std::string_view();
        RowCol cell(static_cast<int>(row), 0);
        // The column moves on by one for each code, the index by the code's length. In "AA AB", AA
        // at index 0 is column 0, the space at 2 is column 1, and AB at 3 is column 2.
        for (std::size_t i = 0; i < codes.size(); ++cell.col) {
            if (!HexGridBase::IsStorable(cell)) {
                KESLogger::LogErrorFormat("A level goes on at {0}, beyond the end of the board", cell);
                // Below the last row nothing further can fit, so loading the grid ends. A row that
                // is merely too wide loses its tail, and the next row is still read.
                if (cell.row >= HexGridBase::MAX_ROWS)
                    return;
                break;
            }
            // A lone letter at the end of a row gives a code of one character. The code is never
            // empty, so the loop always advances.
            const std::string_view code = codes.substr(i, codes[i] == ' ' ? 1 : 2);
            i += code.size();
            // Each cell needs a bubble of its own, since a bubble carries its position; sharing
            // the model would give all of them the same one.
            if (const auto model = models.find(code); model != models.end() && model->second)
                bubbleGrid.SetEntry(model->second->Clone(cell));
        }
    }
}

void BubbleBoard::LoadBubbleList(const JsonArray& records)
{
    for (const Json& record : records)
        if (const BubblePtr bubble = NewPieceFromData(record, &Bubble::NewBubbleFromData))
            bubbleGrid.SetEntry(bubble);
}

} // namespace vorpex
