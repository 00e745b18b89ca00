/*
 * Writes finished levels back into their level files, keeps three tables with a line for each
 * level, and rebuilds the game's lists. SaveLevels edits single values in the text of a level
 * file, so a designer's comments and layout survive, and then rewrites the tables. SaveLists loads
 * the level files again to find challenge levels and new bubble types, so it has to run after
 * SaveLevels to see what that wrote. Both stop at the first failure, and files written before it
 * stay written.
 */
#include "tools/maker/LibraryFiles.h"

#include "platform/base/Format.h"
#include "platform/base/Text.h"
#include "tools/files/DesignFiles.h"
#include "tools/files/JsonFiles.h"

#include <limits>
#include <regex>

namespace vorpex::LibraryFiles
{
namespace
{

constexpr int LEVELS_IN_COLLECTION = 30;
// Goes above the generated JSON, so ReadJsonFile has to accept comments when SaveLists reads
// Library.json back.
constexpr char WRITTEN_BY[] = "// Written by levelmaker: see docs/levels.md.";

bool Save(const Path& file, const std::string& text, std::string& problem)
{
    return WriteTextFile(file, problem, [&] { return text; });
}

// Pads with empty lines or cuts to the count, so callers can index by level number even when the
// file is missing or shorter. Lines that get no new result keep their old text.
std::vector<std::string> ReadLines(const Path& file, int count)
{
    std::vector<std::string> lines = Split(ReadFile(file).value_or(""), '\n');
    lines.resize(count);
    return lines;
}

std::string TextOf(const std::vector<BulletBubblePtr>& bullets)
{
    std::vector<std::string> lines;
    for (const BulletBubblePtr& bullet : bullets)
        lines.push_back("\n    " + SaveDataToJson(*bullet));
    return '[' + Join(lines, ",") + "\n  ]";
}

/// With blanks in place of the comments, so that all else keeps its position.
std::string BlankComments(std::string text)
{
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '"') {
            // Strings are skipped whole, since a slash in one starts no comment. The character
            // after a backslash is passed over, so an escaped quote doesn't end the string.
            while (++i < text.size() && text[i] != '"')
                i += text[i] == '\\';
        } else if (text[i] == '/') {
            const std::string_view mark = text[i + 1] == '/' ? "\n" : "*/";
            // Without an end mark, find gives npos and the minimum makes this the end of the text,
            // so the comment is blanked to the last character.
            const std::size_t end = std::min(text.find(mark, i + 2), text.size() - mark.size()) + mark.size();
            std::fill(text.begin() + i, text.begin() + end, ' ');
        }
    }
    return text;
}

/// Leaves the rest of the file unchanged, byte for byte.
bool SaveNumbersOf(const MadeLevel& level, std::string& problem)
{
    const Path file = LevelPath(level.order.number);
    const Balance& balance = level.balance;
    return WriteTextFile(file, problem, [&] {
        std::string text = ReadFile(file).value_or("");
        const auto has = [&](const std::string& key) {
            return BlankComments(text).find('"' + key + '"') != std::string::npos;
        };
        // Positions are found in the blanked copy and used in the real text, which works only
        // because both have the same length. A missing key goes right after the first brace. The
        // blanked copy is made anew each time, because the call before may have shifted
        // everything.
        const auto set = [&](const std::string& key, const std::string& value) {
            const std::string json = BlankComments(text);
            const std::string name = '"' + key + '"';
            if (!has(key)) {
                text.insert(json.find('{') + 1, "\n  " + name + ": " + value + ',');
                return;
            }
            // The old value ends at the first comma, blank or brace: in "numBullets": 30, just the
            // 30 is replaced. That suits numbers and true or false, but would cut a list apart, so
            // startingBullets is set only when its key is absent.
            const std::size_t place = json.find_first_not_of(": \t\r\n", json.find(name) + name.size());
            text.replace(place, json.find_first_of(", \t\r\n}", place) - place, value);
        };
        for (std::size_t star = 0; star < balance.stars.size(); ++star)
            set(Format("star{0}Override", star + 1), std::to_string(balance.stars[star]));
        // Such a level keeps its shots, and its balance holds nothing but stars, so the zeros in
        // the other fields must not reach the file.
        if (level.order.getsOnlyStars)
            return text;
        set("numBullets", std::to_string(balance.shotsDealt));
        if (!has("startingBullets"))
            set("startingBullets", TextOf(level.board.startingBullets));
        if (level.order.isChallenge && !has("isChallengeLevel"))
            set("isChallengeLevel", "true"); // else the designer has decided
        return text;
    });
}

/// Whether it is one of the library's own collections. A designer may have added others.
bool IsMade(const Json& collection)
{
    // Has to match the names that SaveLists builds, such as levels/Levels001To030. Otherwise the
    // next run would take a made collection for a designer's and keep it beside the new one.
    static const std::regex NAME("levels/Levels[0-9]{3}To[0-9]{3}");
    return std::regex_match(collection["pathToLevelCollection"].TextOr(""), NAME);
}

/// Whether the game takes this level from a designer's collection: the first that covers a level counts.
bool IsDesignersLevel(int index, const Json& library)
{
    if (const JsonArray* listed = library["levelCollections"].AsArray())
        for (const Json& item : *listed) {
            // The made collections stand together and cover all the library's levels, so a
            // designer's collection listed after them can't be the first to cover one.
            if (IsMade(item))
                return false;
            // The defaults make an entry without an end index cover nothing.
            if (item["startLevelIndex"].IntOr(0) <= index && index <= item["endLevelIndex"].IntOr(-1))
                return true;
        }
    return false;
}

/// The listed collections in their order, with the newly made ones in place of those made before.
JsonArray WithDesignersCollections(const JsonArray& made, const Json& library)
{
    JsonArray collections;
    bool isMadeAdded = false;
    const auto addMade = [&] {
        // Only the first call copies, so the new collections take the place of the first old one
        // and the other old ones drop out.
        if (!std::exchange(isMadeAdded, true))
            std::ranges::copy(made, std::back_inserter(collections));
    };
    if (const JsonArray* listed = library["levelCollections"].AsArray())
        for (const Json& item : *listed) {
            if (IsMade(item))
                addMade();
            else
                collections.push_back(item);
        }
    // Does nothing if they are in already. In a list without made collections they come last, so
    // the designers' collections still go first.
    addMade();
    return collections;
}

bool SaveCollection(const std::string& name, int first, int last, std::string& problem)
{
    JsonArray files;
    for (int number = first; number <= last; ++number)
        files.emplace_back("levels/" + LevelPath(number).filename().string());
    const Json collection = JsonObject{{"type", "BubbleLevelMiniCollection"}, {"files", files}};
    return Save(DesignFolders::PathOf(DesignFolder::GameCollections) / (name + ".json"),
                Format("{0}\n{1}\n", WRITTEN_BY, collection.WriteIndented()), problem);
}

} // namespace

Path LevelPath(int number)
{
    return DesignFolders::PathOf(DesignFolder::Levels) / Format("level-{0:D3}.json", number);
}

Path SolutionsPath()
{
    return DesignFolders::Root() / "design/library/solutions.txt";
}

// Order numbers count from 1 and must not exceed numLevelsInLibrary, as they index the tables
// directly. Levels with a problem are passed over and keep their file and their lines.
bool SaveLevels(const std::vector<MadeLevel>& levels, int numLevelsInLibrary, std::string& problem)
{
    const Path averagesFile = DesignFolders::PathOf(DesignFolder::Levels) / "average-shots.txt";
    const Path resultsFile = DesignFolders::Root() / "design/library/results.csv";
    std::vector<std::string> averages = ReadLines(averagesFile, numLevelsInLibrary);
    // One line more than the others for the header, so level 7 is at index 7 here and at index 6
    // in the other two tables.
    std::vector<std::string> results = ReadLines(resultsFile, numLevelsInLibrary + 1);
    std::vector<std::string> solutions = ReadLines(SolutionsPath(), numLevelsInLibrary);
    results[0] = "level,bubbles,shots,casual wins %,careful wins %,with fewest shots %,most careful shots,"
                 "idle shots %,shots for the last bubbles %,most cleared by a shot %,shots saved by specials";
    for (const MadeLevel& level : levels) {
        const LevelOrder& order = level.order;
        if (!level.problem.empty())
            continue;
        if (!SaveNumbersOf(level, problem))
            return false;
        if (order.getsOnlyStars)
            continue;
        const Balance& balance = level.balance;
        averages[order.number - 1] = Format("{0:F1}", balance.averageShots);
        solutions[order.number - 1] = balance.solution.ToText();
        results[order.number] = Format(
            "{0},{1},{2},{3},{4},{5},{6},{7},{8},{9},{10:F1}", order.number, level.board.GetNumBubbles(),
            balance.shotsDealt, balance.casualWinRate, balance.carefulWinRate, balance.handicappedWinRate,
            balance.mostCarefulShots, balance.figures.idleShots, balance.figures.mopUpShots,
            balance.figures.mostCleared, balance.shotsSavedBySpecials);
    }
    // The tables are written only after all the level files, so a level that can't be saved leaves
    // them as they were.
    return Save(averagesFile, Join(averages, "\n"), problem) &&
           Save(resultsFile, Join(results, "\n") + '\n', problem) &&
           Save(SolutionsPath(), Join(solutions, "\n") + '\n', problem);
}

bool SaveLists(int numLevels, std::string& problem)
{
    const Path libraryFile = DesignFolders::PathOf(DesignFolder::GameCollections) / "Library.json";
    // Stays empty when there is no Library.json yet; then no level below numLevels counts as a
    // designer's.
    Json present;
    const auto readPresent = [&](const JsonObject& library) { present = library; };
    if (exists(libraryFile) && !ReadJsonFile(libraryFile, problem, readPresent))
        return false;

    // Also true for indexes past the made levels, so that entries for levels that designers added
    // at the end are kept.
    const auto isDesigners = [&](const Json& index) {
        return index.IntOr(0) >= numLevels || IsDesignersLevel(index.IntOr(0), present);
    };

    JsonArray challenges;
    JsonObject unlocks;
    for (int index = 0; index < numLevels; ++index) {
        // Loaded before the check for designers' levels, so each number up to numLevels needs a
        // file that loads, even where a designer's collection replaces it.
        const auto level = DesignFiles::LoadLevel(LevelPath(index + 1), problem);
        if (!level)
            return false;
        if (isDesigners(index))
            continue;
        if (level->board.isChallengeLevel)
            challenges.emplace_back(index);
        // Indexes rise, so the first level with a type sets its unlock: a type in levels 12 and 20
        // gets index 11.
        for (const BubbleType type : level->board.GetContainingBubbleTypes())
            if (type != BubbleType::Basic && !unlocks.contains(NameOf(type)))
                unlocks[NameOf(type)] = index;
    }
    if (const JsonArray* listed = present["challengeLevels"].AsArray())
        std::ranges::copy_if(*listed, std::back_inserter(challenges), isDesigners);
    // A designer's entry wins only if it comes earlier than the level found above. A kind not
    // found yet reads as the largest int, so the designer's level is taken.
    if (const JsonObject* listed = present["bubbleTypeUnlockLevels"].AsObject())
        for (const auto& [kind, level] : *listed)
            if (isDesigners(level) && level.IntOr(0) < unlocks[kind].IntOr(std::numeric_limits<int>::max()))
                unlocks[kind] = level;
    JsonArray collections;
    // With 70 levels this makes 1 to 30, 31 to 60 and 61 to 70; the last gets the indexes 60 to
    // 69.
    for (int first = 1; first <= numLevels; first += LEVELS_IN_COLLECTION) {
        const int last = std::min(first + LEVELS_IN_COLLECTION - 1, numLevels);
        const std::string name = Format("Levels{0:D3}To{1:D3}", first, last);
        if (!SaveCollection(name, first, last, problem))
            return false;
        collections.emplace_back(JsonObject{{"pathToLevelCollection", "levels/" + name},
                                            {"startLevelIndex", first - 1},
                                            {"endLevelIndex", last - 1}});
    }
    const Json library = JsonObject{{"type", "BubbleLevelCollectionLibrary"},
                                    {"levelCollections", WithDesignersCollections(collections, present)},
                                    {"challengeLevels", challenges},
                                    {"bubbleTypeUnlockLevels", unlocks}};
    // Written last, so that it never names a new collection whose file could not be saved.
    return Save(libraryFile,
                Format("{0} Level indexes count from 0.\n{1}\n", WRITTEN_BY, library.WriteIndented()),
                problem);
}

} // namespace vorpex::LibraryFiles
