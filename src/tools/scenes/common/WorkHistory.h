#pragma once

#include "platform/base/Json.h"
#include "tools/scenes/common/WorkFile.h"

namespace vorpex
{

/// Everything that was in a tool, in one straight line that outlives the program. "Undo" walks back along it,
/// and the next change goes to its end: from A B C back to A, a stroke makes A B C A D. So nothing that
/// "Undo" has passed is lost.
class WorkHistory
{
public:
    static constexpr std::size_t UNDO_HISTORY_SIZE = 20; // strokes; what they have led to stays longer

    struct State {
        Json work;
        WorkFile file;
        unsigned level = 0;  // strokes keep this number; another level, test or definition gets a new one
        bool isLast = false; // of its line of work: "Undo" has gone back from here
    };

    /// What the tool shows. Before it shows another state, it writes here what has changed without a step.
    State& Present() { return states[place]; }
    const State& Present() const { return states[place]; }
    void Add(State state);
    /// A number that no state has.
    unsigned NewLevel() const;

    bool CanGoBack() const { return place > 0; }
    State& GoBack() { return states[--place]; }

    // The key-value store. Without a stored history, one empty state remains.
    void Load(std::string_view key);
    void Store(std::string_view key) const;

private:
    std::vector<State> states{1};
    std::size_t place = 0;
};

} // namespace vorpex
