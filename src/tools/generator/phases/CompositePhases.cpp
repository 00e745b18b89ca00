// Phases that their keys describe: random picks, segments and placements.
#include "core/containers/KESLogger.h"
#include "engine/RandomPicks.h"
#include "engine/level/BoardEdits.h"
#include "platform/base/Format.h"
#include "platform/base/Ranges.h"
#include "platform/base/Text.h"
#include "tools/files/DesignFiles.h"
#include "tools/files/JsonFiles.h"
#include "tools/generator/PatternPlacement.h"
#include "tools/generator/phases/PhaseFamilies.h"

namespace vorpex::GeneratorPhases
{
namespace
{

constexpr char KEY_SEPARATOR = '_';
// A pick's key is its kind and KEY_SEPARATOR, then the members' keys with this between them and
// the end marker after the last. A member may itself be a pick.
constexpr char PICK_RANDOM_PHASE_SEPARATOR = '#';
constexpr char PICK_RANDOM_PHASE_END_MARKER = '@';
/// Picks run by recursion, and their keys come from files.
constexpr int MAX_PICK_NESTING = 32;

/// What follows the kind and its separator; nothing for a key of another kind.
std::optional<std::string> ArgumentOf(std::string_view key, std::string_view kind)
{
    // The separator is checked as well, so a kind that is merely the beginning of a longer word
    // does not match.
    if (!key.starts_with(kind) || !key.substr(kind.size()).starts_with(KEY_SEPARATOR))
        return std::nullopt;
    return std::string(key.substr(kind.size() + 1));
}

std::string KeyOf(std::string_view kind, const std::string& argument)
{
    return std::string(kind) + KEY_SEPARATOR + argument;
}

// Random picks.

void RunRandomMember(BubbleBoard& board, const std::vector<std::string>& memberKeys)
{
    if (memberKeys.empty())
        return;
    // A member is looked up only when it is drawn. A key that finds no phase makes the pick do
    // nothing.
    if (const PhasePtr member = GetPhaseFromKey(SelectRandom(memberKeys)))
        member->ExecuteOnBoard(board);
}

/// Nothing unless every pick in the key has its end marker, and the outermost ends with the key.
std::optional<std::vector<std::string>> ParseRandomKey(std::string_view key)
{
    const std::string opening = KeyOf(PICK_RANDOM_PHASE_KEY, "");
    if (!key.starts_with(opening))
        return std::nullopt;
    std::vector<std::string> members;
    std::size_t memberStart = opening.size();
    // Starts at 1 because the outermost opening has already been consumed. Only members at depth 1
    // are returned; a nested pick comes back whole and is parsed again when it runs. If the
    // opening were "P_", then "P_a#P_b#c@@" would give "a" and "P_b#c@".
    int depth = 1;
    bool mayOpen = true; // only where a member begins: a segment's name may hold the same word
    for (std::size_t i = opening.size(); i < key.size() && depth > 0 && depth <= MAX_PICK_NESTING; ++i) {
        if (mayOpen && key.substr(i).starts_with(opening)) {
            // Beyond the nesting limit the loop stops with the depth above zero, and the key is
            // refused below.
            ++depth;
            i += opening.size() - 1;
            continue;
        }
        mayOpen = key[i] == PICK_RANDOM_PHASE_SEPARATOR;
        const bool closes = key[i] == PICK_RANDOM_PHASE_END_MARKER;
        if (depth == 1 && (mayOpen || closes)) {
            // Empty members, as between two separators in a row, are dropped.
            if (i > memberStart)
                members.emplace_back(key.substr(memberStart, i - memberStart));
            memberStart = i + 1;
        }
        // Lowered only after the test above. Otherwise the end marker of a nested pick would count
        // as depth 1 and cut that member off before its own marker.
        depth -= closes;
    }
    // After the outermost marker `memberStart` is one past it, so any text that follows makes this
    // differ from the size.
    if (depth != 0 || memberStart != key.size())
        return std::nullopt;
    return members;
}

// Segments.

struct Segment {
    BubbleBoard board;
    GeneratorParams parameters;
};

std::optional<Segment> LoadSegment(const std::string& name, std::string& problem)
{
    const auto file = DesignFolders::FileFor(DesignFolder::Segments, name, problem);
    auto level = file ? DesignFiles::LoadLevel(*file, problem) : std::nullopt;
    if (!level)
        return std::nullopt;
    Segment segment{std::move(level->board)};
    const auto readPhases = [&] { LoadDataFromJson(segment.parameters, level->generatorData); };
    // A level without generator data is a valid segment that has bubbles but no phases. Data that
    // cannot be read rejects the whole segment.
    if (!level->generatorData.empty() && !ReadStrictly(file->string(), problem, readPhases))
        return std::nullopt;
    return segment;
}

std::optional<Segment> LoadSegmentFor(BubbleBoard& board, const std::string& name)
{
    std::string problem;
    std::optional<Segment> segment = LoadSegment(name, problem);
    // The board keeps a record of the segments used in it; a name is entered only once its segment
    // has loaded.
    if (segment)
        board.generatorSegmentsUsed.insert(name);
    else
        KESLogger::LogError(problem);
    return segment;
}

// Placements.

void PlaceByDefinition(BubbleBoard& board, BubbleType type, PlacementWindow window, const std::string& name)
{
    std::string problem;
    const auto file = DesignFolders::FileFor(DesignFolder::PlacementDefinitions, name, problem);
    // Both the file lookup and the load report through `problem`, so one message covers either
    // failure.
    if (const auto definition = file ? DesignFiles::LoadPlacementDefinition(*file, problem) : std::nullopt)
        AttemptSpecialsObstaclesPlacement(board, type, *definition, window);
    else
        KESLogger::LogError(problem);
}

/// From "ObstacleIron_TopHalf_NAME"; the name may hold further separators.
PhaseAction MakePlacementAction(const std::string& argument)
{
    const std::vector<std::string> parts = Split(argument, KEY_SEPARATOR);
    if (parts.size() < 3)
        return {};
    const auto type = EnumFromName<BubbleType>(parts[0]);
    const auto window = EnumFromName<PlacementWindow>(parts[1]);
    // Both ends are excluded: the type must lie strictly between Basic and PlacementInfo in the
    // enum's order.
    if (!type || *type <= BubbleType::Basic || *type >= BubbleType::PlacementInfo || !window)
        return {};
    // The name is cut from the argument, not taken from the parts, so its own separators survive.
    // In the example above, 12 + 7 + 2 separators = 21 is where NAME begins.
    return With(PlaceByDefinition, *type, *window, argument.substr(parts[0].size() + parts[1].size() + 2));
}

// The scene's questions.

void RunInScene(const std::string& key)
{
    if (const PhasePtr phase = GetPhaseFromKey(key))
        GeneratorState::Current().scene->RunSinglePhase(phase);
}

GeneratorScene::NamePicked RunWithPickedName(std::string_view keyStart)
{
    // The callback may run after the caller's view has gone, so it owns a copy of the text. An
    // empty name runs nothing.
    return [keyStart = std::string(keyStart)](const std::string& name) {
        if (!name.empty())
            RunInScene(KeyOf(keyStart, name));
    };
}

} // namespace

PhaseAction MakeCompositeAction(std::string_view key)
{
    if (const auto name = ArgumentOf(key, APPLY_SEGMENT_PHASES_KEY))
        return With(PerformApplySegmentPhases, *name);
    if (const auto name = ArgumentOf(key, APPLY_SEGMENT_ONLY_KEY))
        return With(PerformApplySegmentOnly, *name);
    if (const auto argument = ArgumentOf(key, SPECIALS_OBSTACLES_PLACEMENT_KEY))
        return MakePlacementAction(*argument);
    if (const auto memberKeys = ParseRandomKey(key))
        return With(RunRandomMember, *memberKeys);
    // An empty action tells the caller that the key describes no composite phase.
    return {};
}

std::string GetPhaseKeyForRandomPhaseList(const PhaseList& phases)
{
    if (phases.size() < 2)
        return {};
    std::string members;
    for (const PhasePtr& phase : phases)
        members += phase->key + PICK_RANDOM_PHASE_SEPARATOR;
    // Every member was followed by a separator, so the last one is turned into the end marker:
    // "a#b#" becomes "a#b@".
    members.back() = PICK_RANDOM_PHASE_END_MARKER;
    return KeyOf(PICK_RANDOM_PHASE_KEY, members);
}

std::vector<std::string> GetPhaseNameListFromRandomKey(std::string_view key)
{
    return ParseRandomKey(key).value_or(std::vector<std::string>());
}

std::string GetPrettyNameForPhase(const Phase& phase)
{
    if (auto names = ParseRandomKey(phase.key)) {
        // Nested picks are spelled out by recursion, and a member that cannot be found keeps its
        // raw key in the list.
        for (std::string& name : *names)
            if (const PhasePtr member = GetPhaseFromKey(name))
                name = GetPrettyNameForPhase(*member);
        return Format("Random[{0}]", Join(*names, ", "));
    }
    if (const auto name = ArgumentOf(phase.key, APPLY_SEGMENT_PHASES_KEY))
        return Format("Apply Segment Phases ({0})", *name);
    if (const auto name = ArgumentOf(phase.key, APPLY_SEGMENT_ONLY_KEY))
        return Format("Apply Segment Only ({0})", *name);
    if (const auto argument = ArgumentOf(phase.key, SPECIALS_OBSTACLES_PLACEMENT_KEY))
        return Format("Specials Obstacles Placement ({0})", *argument);
    return phase.subGroupText.empty() ? phase.buttonName : phase.subGroupText + " " + phase.buttonName;
}

std::vector<std::string> GetAllSegmentCatalogueFilenames(bool applyingSegmentOnly)
{
    std::vector<std::string> names = DesignFolders::NamesIn(DesignFolder::Segments);
    std::erase_if(names, [&](const std::string& name) {
        std::string problem; // a damaged one stays in the list, and tells its problem when it is picked
        const std::optional<Segment> segment = LoadSegment(name, problem);
        // Drops segments that load but have nothing to offer: no bubbles when only the board is
        // applied, no phases when the phases are.
        return segment && (applyingSegmentOnly ? segment->board.GetNumBubbles() == 0
                                               : segment->parameters.phasesList.empty());
    });
    return names;
}

std::vector<std::string> GetAllPlacementDefinitionFilenames()
{
    return DesignFolders::NamesIn(DesignFolder::PlacementDefinitions);
}

void PerformApplySegmentPhases(BubbleBoard& board, const std::string& segmentFilename)
{
    std::vector<std::string>& running = GeneratorState::Current().segmentsRunning;
    // The list holds the segments now being applied, outermost first, so it also catches a loop
    // through others. If A applies B and B applies A, the message reads "A, B, A".
    if (Contains(running, segmentFilename)) {
        KESLogger::LogError(
            Format("The segment {0} applies itself: {1}, {0}", segmentFilename, Join(running, ", ")));
        return;
    }
    const std::optional<Segment> segment = LoadSegmentFor(board, segmentFilename);
    if (!segment)
        return;
    // Entered only after loading has succeeded, so the early returns leave the list untouched. The
    // matching pop_back is needed, or the segment would be refused the next time it is applied.
    running.push_back(segmentFilename);
    for (const PhasePtr& phase : segment->parameters.phasesList)
        phase->ExecuteOnBoard(board);
    running.pop_back();
}

void PerformApplySegmentOnly(BubbleBoard& board, const std::string& segmentFilename)
{
    // Only the bubbles are copied and no phase of the segment runs, so this cannot lead back to
    // itself and needs no entry in `segmentsRunning`.
    if (const std::optional<Segment> segment = LoadSegmentFor(board, segmentFilename))
        CopyBubblesFrom(board, segment->board);
}

void PerformSpecialsObstaclesPlacement(const std::string& typeKeySuffix, const std::string& windowKeySuffix)
{
    // The picked name is appended to the type and window, which gives the three-part argument that
    // MakePlacementAction takes apart.
    GeneratorState::Current().scene->OnSpecialsObstaclesPlacementClicked(
        RunWithPickedName(KeyOf(SPECIALS_OBSTACLES_PLACEMENT_KEY, KeyOf(typeKeySuffix, windowKeySuffix))));
}

void AskForSegmentPhases()
{
    GeneratorState::Current().scene->OnApplySegmentPhaseClicked(RunWithPickedName(APPLY_SEGMENT_PHASES_KEY));
}

void AskForSegmentOnly()
{
    GeneratorState::Current().scene->OnApplySegmentOnlyClicked(RunWithPickedName(APPLY_SEGMENT_ONLY_KEY));
}

void AskForRandomPick()
{
    GeneratorState::Current().scene->OnPickRandomPhaseClicked([](const PhaseList& phases) {
        // For fewer than two phases the key would be empty.
        if (phases.size() > 1)
            RunInScene(GetPhaseKeyForRandomPhaseList(phases));
    });
}

} // namespace vorpex::GeneratorPhases
