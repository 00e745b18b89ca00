#pragma once

#include <string>
#include <vector>

namespace vorpex
{

/// What the harnesses in this folder share. `bench/fuzz/run` starts them. One way by which damaged or hostile
/// data may reach the game.
struct Entrance {
    /// Sound inputs, which the fuzzer damages.
    std::vector<std::string> (*makeSeeds)();
    /// Whatever throws, crashes, hangs or takes more than 2 GB is a finding.
    void (*take)(const std::string& input);
};
extern const Entrance levels, links, pictures, promotions, remoteValues, saves, templates;

} // namespace vorpex
