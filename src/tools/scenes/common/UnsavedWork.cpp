/*
 * Decides whether replacing a tool's work would lose it, by comparing fingerprints instead of
 * whole levels. Tools note their present work, the files that contain it and the work it was made
 * from, all in the key-value store, so the notes outlast a scene. The final question is answered
 * from these notes, so they must be up to date when it is asked.
 */
#include "tools/scenes/common/UnsavedWork.h"

#include "engine/level/BubbleBoard.h"
#include "platform/base/Format.h"
#include "platform/base/Json.h"
#include "platform/base/Text.h"
#include "platform/device/Crypto.h"
#include "platform/device/KeyValueStore.h"
#include "tools/scenes/common/ToolScenes.h"

namespace vorpex::UnsavedWork
{

namespace
{

using BubbleToolsUtil::GENERATOR_SCENE_PATH;
using BubbleToolsUtil::LEVEL_EDITOR_SCENE_PATH;

// Fingerprints of each tool's work; an empty one stands for no work.
constexpr std::string_view PRESENT_WORK = "PRESENT_WORK";
constexpr std::string_view ORIGINAL_WORK = "ORIGINAL_WORK"; // the other tool's work from which it was made
/// One line for each piece of work in a file, the newest first: fingerprint, the file's digest, its path.
constexpr std::string_view SAFE_WORK = "SAFE_WORK";
constexpr std::size_t MAX_SAFE_WORK = 50;

/// Stands between a level and its shots.
constexpr std::string_view SHOTS_MARK = "\n";

std::string Get(std::string_view note, std::string_view tool)
{
    return KeyValueStore::Shared().GetText(Format("{0} {1}", note, tool));
}

void Set(std::string_view note, std::string_view tool, std::string_view fingerprint)
{
    KeyValueStore::Shared().SetText(Format("{0} {1}", note, tool), fingerprint);
}

/// A level's shots follow its fingerprint, if it has any: "0cc175b9c0f1b6a831c399e269772661/25".
std::string FingerprintOf(std::string_view work)
{
    if (work.empty())
        return {};
    // The first line break ends the level. A text that ends in a break and 25 gives a fingerprint
    // ending in /25, one without shots a bare slash.
    const std::size_t mark = work.find(SHOTS_MARK);
    const std::string_view shots = mark == work.npos ? "" : work.substr(mark + 1);
    return Format("{0}/{1}", Md5Hex(work.substr(0, mark)), shots);
}

std::string_view WithoutShots(std::string_view fingerprint)
{
    // The text ab/25 becomes ab/. An empty fingerprint has no slash, and npos + 1 wraps round to
    // 0, so it stays empty.
    return fingerprint.substr(0, fingerprint.find('/') + 1);
}

bool IsSameLevel(std::string_view a, std::string_view b)
{
    return WithoutShots(a) == WithoutShots(b);
}

void AddSafeWork(const std::string& fingerprint, const WorkFile& file)
{
    // Two empty fingerprints count as the same level, so NoteSafe can arrive here with no work at
    // all.
    if (fingerprint.empty())
        return;
    const std::string line = Join({fingerprint, file.digest, file.path.string()}, "\t");
    std::vector<std::string> lines = Split(KeyValueStore::Shared().GetText(SAFE_WORK), '\n');
    // Work that is saved again to the same file moves to the front instead of standing there
    // twice. The resize below then cuts off the oldest lines.
    std::erase(lines, line);
    lines.insert(lines.begin(), line);
    lines.resize(std::min(lines.size(), MAX_SAFE_WORK));
    KeyValueStore::Shared().SetText(SAFE_WORK, Join(lines, "\n"));
}

bool LiesInFile(std::string_view work)
{
    // A fingerprint that ends in a slash names no shots and matches any number of them: ab/ finds
    // ab/25, but ab/25 doesn't find ab/30.
    const bool hasShots = !work.ends_with('/');
    for (const std::string& line : Split(KeyValueStore::Shared().GetText(SAFE_WORK), '\n')) {
        const std::vector<std::string> parts = Split(line, '\t');
        if (parts.size() < 3 || (hasShots ? parts[0] : WithoutShots(parts[0])) != work)
            continue;
        WorkFile file;
        file.digest = parts[1];
        file.path = parts[2];
        if (file.path.empty() || file.IsUnchanged())
            return true;
    }
    return false;
}

} // namespace

std::string TextOf(const BubbleBoard& board, std::string_view generatorData)
{
    BubbleBoard level = board.Clone(); // the copy has no analysis
    // The shots are taken out of the level and put behind the mark, so that levels can be compared
    // without them. A board with 25 shots ends the text with 25, one with a negative number with
    // the mark alone.
    level.totalBulletsAllowed = -1;
    const std::optional<Json> recipe = Json::TryParse(generatorData);
    const bool hasPhases = recipe && (*recipe)["phasesCount"].IntOr(0) > 0;
    const std::string shots = board.totalBulletsAllowed < 0 ? "" : std::to_string(board.totalBulletsAllowed);
    return Format("{0}{1}{2}{3}", SaveDataToJson(level), hasPhases ? generatorData : "", SHOTS_MARK, shots);
}

void Note(std::string_view tool, std::string_view work)
{
    const std::string fingerprint = FingerprintOf(work);
    // The generator's analysis may set the shots at any time, so they don't count as its work.
    Set(PRESENT_WORK, tool, tool == GENERATOR_SCENE_PATH ? WithoutShots(fingerprint) : fingerprint);
}

void NoteSafe(std::string_view tool, std::string_view work, const WorkFile& file)
{
    AddSafeWork(FingerprintOf(work), file);
    const std::string generated = Get(PRESENT_WORK, GENERATOR_SCENE_PATH);
    // If the generator holds ab/ and the editor made cd/25 from it, saving the latter notes both
    // fingerprints for that file.
    if (tool == LEVEL_EDITOR_SCENE_PATH && IsSameLevel(generated, Get(ORIGINAL_WORK, tool)))
        AddSafeWork(generated, file);
}

void NoteOrigin(std::string_view receiver, std::string_view giver)
{
    // This is a snapshot: the giver must have noted its work before, and what it changes later no
    // longer matches.
    Set(ORIGINAL_WORK, receiver, giver.empty() ? "" : Get(PRESENT_WORK, giver));
}

bool WouldBeLost(std::string_view tool, std::string_view source)
{
    const std::string work = Get(PRESENT_WORK, tool);
    if (work.empty() || LiesInFile(work))
        return false;
    if (tool == GENERATOR_SCENE_PATH && IsSameLevel(work, Get(PRESENT_WORK, LEVEL_EDITOR_SCENE_PATH)))
        return false;
    // A tool that is its own source leaves no other copy. Otherwise the work gives way without
    // loss if the source holds the same level or was made from it, whatever the shots.
    return tool == source ||
           !(IsSameLevel(work, Get(PRESENT_WORK, source)) || IsSameLevel(work, Get(ORIGINAL_WORK, source)));
}

} // namespace vorpex::UnsavedWork
