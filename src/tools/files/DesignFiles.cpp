/*
 * Loads and saves the design tools' files, and is stricter about them than the game. A file's JSON
 * object goes to one of the Read functions, which lets the engine's own reader fill the record and
 * then looks for what that reader passed over; a failed check throws a JsonError with the reason.
 * The public functions return an empty result or false, with the reason in the problem text.
 * Saving rewrites the bubble codes so that a grid can be read by eye, and FindLoss compares a
 * source with what was kept of it.
 */
#include "tools/files/DesignFiles.h"

#include "engine/bubbles/BulletBubble.h"
#include "engine/records/RecordValues.h"
#include "engine/records/SaveLoadKeys.h"
#include "platform/base/AssetFiles.h"
#include "platform/base/Format.h"
#include "platform/base/Numbers.h"
#include "platform/base/Text.h"
#include "tools/files/JsonFiles.h"

#include <cmath>
#include <set>
#include <utility>

namespace vorpex::DesignFiles
{
namespace
{

constexpr std::string_view GENERATOR_PARAMS_KEY = "generatorParams";

void CheckColor(int color)
{
    if (color < 0 || color >= BubbleBoard::NUM_COLORS)
        throw JsonError(Format("there is no colour {0}", color));
}

/// What the board's own reader lets pass, but a tool could neither show nor save again.
void CheckBoard(const BubbleBoard& board)
{
    if (board.numCols < 1)
        throw JsonError("a board has no columns");
    for (const BubblePtr& bubble : board.bubbleGrid.GetEntriesList()) {
        if (!board.IsValid(bubble->position))
            throw JsonError(Format("the bubble at {0} lies outside the board", bubble->position));
        // Bubbles that aren't basic give null here and have no colour to check.
        if (const BubbleBasic* basic = bubble->AsBasic())
            CheckColor(basic->colorIndex);
    }
    // The cast holds only while every bullet that is no power-up is a BulletBubbleBasic. Another
    // kind of bullet would need a case of its own.
    for (const BulletBubblePtr& bullet : board.startingBullets)
        if (!bullet->IsPowerUp())
            CheckColor(static_cast<const BulletBubbleBasic&>(*bullet).colorIndex);
}

/// A row's symbols: a blank alone is a free cell, any other takes two characters.
std::vector<std::string> SymbolsIn(const std::string& row)
{
    std::vector<std::string> symbols;
    // "rb gt" gives "rb", " " and "gt". A lone character at the end of the row becomes a symbol of
    // one. The step reads the symbol just added, so it is at least 1 and the loop ends.
    for (std::size_t i = 0; i < row.size(); i += symbols.back().size())
        symbols.push_back(row.substr(i, row[i] == ' ' ? 1 : 2));
    return symbols;
}

/// The game plays without what it can't make out. A tool would save the level without it.
void CheckThatNothingIsMissing(const JsonObject& record, const BubbleBoard& board)
{
    constexpr std::string_view FREE_CELL = ". "; // or either half of it
    // Null for a level that lists its bubbles without a grid; the loop is then skipped.
    const JsonArray* rows = GetValue(record, SaveLoadKeys::BUBBLE_GRID).AsArray();
    for (int row = 0; rows && row < std::ssize(*rows); ++row) {
        RowCol cell(row, 0);
        for (const std::string& symbol : SymbolsIn((*rows)[row].TextOr(""))) {
            if (FREE_CELL.find(symbol) == FREE_CELL.npos && !board.HasBubbleAt(cell))
                throw JsonError(Format("no bubble is known for \"{0}\" at {1}", symbol, cell));
            // Each symbol is one column, whether it took one character or two.
            ++cell.col;
        }
    }
    for (const std::string_view list : {SaveLoadKeys::BUBBLES, SaveLoadKeys::STARTING_BULLETS})
        if (const JsonArray* pieces = GetValue(record, list).AsArray())
            for (const Json& piece : *pieces)
                if (piece[SaveLoadKeys::TYPE].TextOr("").empty())
                    throw JsonError(Format("one of the {0} has no type", list));
}

bool HasBoard(const JsonObject& record)
{
    return record.contains(SaveLoadKeys::BUBBLE_GRID) || record.contains(SaveLoadKeys::BUBBLE_DICTIONARY) ||
           record.contains(SaveLoadKeys::BUBBLES);
}

BubbleBoard ReadBoard(const JsonObject& record)
{
    if (!HasBoard(record))
        throw JsonError("it holds no level");
    // The codes in the rows mean nothing without the dictionary, so the two come together or not
    // at all. A level with neither passes if it has a list of bubbles.
    if (record.contains(SaveLoadKeys::BUBBLE_GRID) != record.contains(SaveLoadKeys::BUBBLE_DICTIONARY))
        throw JsonError("the level's grid or its dictionary is missing");
    BubbleBoard board;
    board.LoadData(record);
    // Both checks look at the loaded board, so they follow LoadData; the second also goes back to
    // the record to find what the board lacks.
    CheckBoard(board);
    CheckThatNothingIsMissing(record, board);
    return board;
}

BubbleBoard ReadBoardText(std::string_view text)
{
    const Json root = Json::Parse(text);
    // Text that holds no object is read as an empty one, so it is refused as holding no level.
    return ReadBoard(root.AsObject() ? *root.AsObject() : JsonObject());
}

LevelFile ReadLevel(const JsonObject& record)
{
    // Three kinds of file pass: a level alone, a level with the generator's parameters, and
    // parameters alone. The last gets an empty board, which still takes over the setting for
    // original colours.
    const Json* parameters = record.Find(GENERATOR_PARAMS_KEY);
    if (!parameters)
        return {ReadBoard(record)};
    if (!parameters->AsObject())
        throw JsonError("the generator's parameters are no object");
    // Kept as text that this code doesn't interpret, so parameters unknown here also survive
    // loading and saving.
    LevelFile level{.generatorData = parameters->Write()};
    if (HasBoard(record))
        level.board = ReadBoard(record);
    else if (const Json* keepsColors = record.Find(SaveLoadKeys::SHOULD_USE_ORIGINAL_COLORS))
        level.board.shouldUseOriginalColors = keepsColors->BoolOr(false);
    return level;
}

BubblePlacementDefinition ReadPlacementDefinition(const JsonObject& record)
{
    BubblePlacementDefinition definition;
    definition.LoadData(record);
    if (definition.patterns.empty())
        throw JsonError("it holds no pattern");
    // Rests on None being the first symmetry and AttemptVertical the last. One added outside them
    // is refused until these bounds change.
    if (definition.symmetryType < PlacementSymmetryType::None ||
        definition.symmetryType > PlacementSymmetryType::AttemptVertical)
        throw JsonError("its symmetry is unknown");
    // The boards read here are thrown away; only their errors matter. Find's result is used
    // unchecked, which relies on the check for empty patterns above.
    for (const Json& pattern : *record.Find("patterns")->AsArray()) // strictly this time
        ReadBoardText(pattern["serializedBoardData"].TextOr(""));
    return definition;
}

BoardLogicValidator ReadLogicTest(const JsonObject& record)
{
    BoardLogicValidator test;
    test.LoadData(record);
    for (const std::string_view board : {SaveLoadKeys::BEFORE, SaveLoadKeys::AFTER}) // strictly this time
        ReadBoard(*record.Find(board)->AsObject());
    return test;
}

ScoringValues ReadScoringValues(const JsonObject& record)
{
    ScoringValues values;
    ReadValues(record, values);
    return values;
}

// The type of the reader decides the type of the result, so callers name neither. The optional is
// filled inside the callback and handed out only when the whole read succeeded.
template <class Record>
std::optional<Record> Load(const Path& file, std::string& problem, Record (*read)(const JsonObject&))
{
    std::optional<Record> record;
    if (!ReadJsonFile(file, problem, [&](const JsonObject& source) { record = read(source); }))
        return std::nullopt;
    return record;
}

/// Plain bubbles get their colour's letter, as in levels written by hand; others keep their two letters.
std::string ReadableCode(const std::string& code, const Json& description)
{
    // The place in this text is the colour's index, so it must have at least NUM_COLORS letters.
    constexpr std::string_view COLOR_LETTERS = "rbgyoptu";
    // The whole description has to match, so a basic bubble with anything special about it keeps
    // its own code.
    for (int color = 0; color < BubbleBoard::NUM_COLORS; ++color)
        if (description == Json(BubbleBasic(color).ToStringWithoutPosition()))
            return {COLOR_LETTERS[color], ' '};
    return code;
}

/// Makes the rows a picture of the board: every cell is two characters wide, a free one is ". ".
void MakeGridReadable(JsonObject& level)
{
    // Expects a level as SaveData writes it, with both a grid and a dictionary. The blank needs an
    // entry of its own because the dictionary has none for free cells.
    std::map<std::string, std::string> newCodes{{" ", ". "}};
    for (auto& [code, description] : *level[SaveLoadKeys::BUBBLE_DICTIONARY].AsObject()) {
        const std::string newCode = ReadableCode(code, description);
        // Renames the key in the dictionary and notes old against new for the rows, which are
        // therefore rewritten afterwards. If "Aa" stands for plain colour 0, it becomes "r ", and
        // the row "Aa Aa" becomes "r . r ".
        newCodes[std::exchange(code, newCode)] = newCode;
    }
    for (Json& row : *level[SaveLoadKeys::BUBBLE_GRID].AsArray()) {
        std::string readable;
        // A code missing from the dictionary makes this throw, where [] would quietly drop the
        // cell.
        for (const std::string& code : SymbolsIn(*row.AsText()))
            readable += newCodes.at(code);
        row = std::move(readable);
    }
}

/// Indented, except for the analysis: its hundreds of moves are of no use to a reader.
std::string LevelFileText(const JsonObject& level)
{
    std::vector<std::string> members;
    for (const auto& [key, value] : level) {
        const std::string text = key == SaveLoadKeys::CACHED_ANALYSIS ? value.Write() : value.WriteIndented();
        // Each value is written as if it stood alone, so its later lines move in by two blanks to
        // sit under their key. Line breaks inside strings are escaped in JSON and stay untouched.
        members.push_back("  " + Json(key).Write() + ": " +
                          ReplaceAll(std::string(Trim(text)), "\n", "\n  "));
    }
    return "{\n" + Join(members, ",\n") + "\n}";
}

/// Except for what each save makes anew: a level's letters for its bubbles, and its analysis.
void CollectNames(const Json& value, std::set<std::string>& names)
{
    constexpr std::size_t LETTERS_FOR_A_BUBBLE = 2;

    if (const JsonObject* record = value.AsObject()) {
        for (const auto& [key, member] : *record) {
            if (key == SaveLoadKeys::BUBBLE_GRID || key == SaveLoadKeys::CACHED_ANALYSIS)
                continue;
            // A short key is skipped, but the value under it is still searched, so a bubble's
            // description counts even though its letters don't.
            if (key.size() > LETTERS_FOR_A_BUBBLE && key != GENERATOR_PARAMS_KEY)
                names.insert(key);
            CollectNames(member, names);
        }
    } else if (const JsonArray* list = value.AsArray()) {
        for (const Json& entry : *list)
            CollectNames(entry, names);
    } else if (const std::string* text = value.AsText()) {
        // Text that is itself a JSON object, such as a pattern's board, is searched like any other
        // record. Compared as a whole it would differ after any change of layout or letters.
        if (const auto record = Json::TryParse(*text); record && record->AsObject())
            CollectNames(*record, names);
        else if (!text->empty())
            names.insert(*text);
    } else if (const std::optional<double> number = value.AsReal();
               number && *number != std::round(*number)) {
        names.insert(ShortestText(static_cast<float>(*number))); // lost where only whole numbers are kept
    }
}

} // namespace

std::optional<LevelFile> LoadLevel(const Path& file, std::string& problem)
{
    return Load(file, problem, ReadLevel);
}

bool SaveLevel(const Path& file, const BubbleBoard& board, std::string_view generatorData,
               std::string& problem)
{
    return WriteTextFile(file, problem, [&] {
        JsonObject level = SaveData(board);
        MakeGridReadable(level);
        // Goes back in as JSON and not as a string, because ReadLevel accepts only an object here.
        if (!generatorData.empty())
            level[GENERATOR_PARAMS_KEY] = Json::Parse(generatorData);
        return LevelFileText(level);
    });
}

std::optional<BubbleBoard> ReadLevelText(std::string_view text, const std::string& source,
                                         std::string& problem)
{
    std::optional<BubbleBoard> board;
    // The source only serves the report; the board comes from the text alone.
    if (!ReadStrictly(source, problem, [&] { board = ReadBoardText(text); }))
        return std::nullopt;
    return board;
}

std::optional<BubblePlacementDefinition> LoadPlacementDefinition(const Path& file, std::string& problem)
{
    return Load(file, problem, ReadPlacementDefinition);
}

bool SavePlacementDefinition(const Path& file, const BubblePlacementDefinition& definition,
                             std::string& problem)
{
    return WriteTextFile(file, problem, [&] { return Json(SaveData(definition)).WriteIndented(); });
}

std::optional<BoardLogicValidator> LoadLogicTest(const Path& file, std::string& problem)
{
    return Load(file, problem, ReadLogicTest);
}

bool SaveLogicTest(const Path& file, const BoardLogicValidator& test, std::string& problem)
{
    return WriteTextFile(file, problem, [&] {
        JsonObject record = SaveData(test);
        // A test holds two whole boards, each with a grid and a dictionary of its own, so each is
        // rewritten by itself.
        MakeGridReadable(*record[SaveLoadKeys::BEFORE].AsObject());
        MakeGridReadable(*record[SaveLoadKeys::AFTER].AsObject());
        return Json(std::move(record)).WriteIndented();
    });
}

// Gives the first name, in sorted order, that the source has and the kept version lacks. If
// {"glow": 0.5} is kept as {"glow": 0}, that is "0.5". Sets are compared, so order and place don't
// matter, and names that were added are no loss.
std::optional<std::string> FindLoss(const Json& source, const Json& kept)
{
    if (source == kept) // as most of a collection's thousand levels
        return std::nullopt;
    std::set<std::string> sourceNames, keptNames;
    CollectNames(source, sourceNames);
    CollectNames(kept, keptNames);
    const auto isLost = [&keptNames](const std::string& name) { return !keptNames.contains(name); };
    const auto lost = std::ranges::find_if(sourceNames, isLost);
    return lost == sourceNames.end() ? std::nullopt : std::optional(*lost);
}

std::optional<ScoringValues> LoadScoringValues(std::string& problem)
{
    constexpr const char* NAME = "data/game/Scoring.json";
    // If the asset isn't found, the plain name is tried, so a missing file is reported through the
    // problem text like any other.
    return Load(FindAssetFile(NAME).value_or(NAME), problem, ReadScoringValues);
}

} // namespace vorpex::DesignFiles
