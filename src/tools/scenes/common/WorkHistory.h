#pragma once

#include "platform/base/Json.h"
#include "tools/scenes/common/WorkFile.h"

#include <map>

namespace vorpex
{

/// Everything that was in a tool, in one straight line that outlives the program. "Undo" walks back along it.
/// The next change first takes the present state to the end of the line: from A B C back to A, a stroke makes
/// B C A D. So whatever "Undo" has passed lies behind the designer again.
class WorkHistory
{
public:
    static constexpr std::size_t UNDO_HISTORY_SIZE = 5000; // steps, of half a kilobyte each

    struct State {
        Json work;
        int level = 0; // strokes keep this number; another level, test or definition gets a new one
    };

    /// What the tool shows, once it could read it.
    const State& Present() const { return present; }
    void Add(State state);
    /// Takes over what has changed without a step.
    void Update(Json work);
    /// A number that no state has.
    int NewLevel() { return ++newestLevel; }

    bool CanGoBack() const { return place > 0; }
    void GoBack() { GoTo(place - 1); }

    // What all states of the present level share, so that "Undo" changes neither.

    const WorkFile& File() const { return levels.at(present.level).file; }
    void SetFile(WorkFile file) { levels[present.level].file = std::move(file); }
    /// The work as the tool last showed this level, with the settings that aren't steps themselves.
    Json LastShown() const;

    // The key-value store. Without a stored history, one empty state remains.
    void Load(std::string_view key);
    void Store(std::string_view key) const;

private:
    struct Level {
        WorkFile file;
        std::string lastShown; // a packed state
    };

    void GoTo(std::size_t argPlace);
    void LoadLevels(std::string_view key);
    void StoreLevels(std::string_view key) const;

    State present;
    std::size_t place = 0; // of the present state
    std::vector<std::string> packed{1};
    int newestLevel = 0;
    std::map<int, Level> levels{{0, {}}}; // by their number
};

} // namespace vorpex
