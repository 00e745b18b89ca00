#pragma once

#include "platform/base/Json.h"
#include "tools/scenes/common/WorkFile.h"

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
        WorkFile file;
        int level = 0; // strokes keep this number; another level, test or definition gets a new one
    };

    /// What the tool shows. Before it shows another state, it writes here what has changed without a step.
    State& Present() { return present; }
    const State& Present() const { return present; }
    void Add(State state);
    /// A number that no state has.
    int NewLevel() { return ++newestLevel; }

    bool CanGoBack() const { return place > 0; }
    State& GoBack();

    // The key-value store. Without a stored history, one empty state remains.
    void Load(std::string_view key);
    void Store(std::string_view key) const;

private:
    State present;
    std::size_t place = 0;              // of the present state
    std::vector<std::string> packed{1}; // all states; that of the present one may be out of date
    int newestLevel = 0;
};

} // namespace vorpex
