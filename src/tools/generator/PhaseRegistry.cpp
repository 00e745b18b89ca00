/*
 * Holds the phases of all families and finds them by key, by key prefix or by group. The registry
 * is built on first use, and each public function takes the one mutex before touching it. Family
 * phases are there from the start, while composite ones are made from their key on first request
 * and then kept. Callers get copied lists and shared pointers, which stay valid after the lock is
 * released and even after a refresh.
 */
#include "core/containers/KESLogger.h"
#include "tools/generator/GeneratorPhases.h"
#include "tools/generator/phases/PhaseFamilies.h"

#include <map>
#include <mutex>

namespace vorpex::GeneratorPhases
{
namespace
{

constexpr struct {
    const char* title;
    std::vector<Phase> (*makePhases)();
} FAMILIES[] = {
    {"Addition:", AdditionPhases}, {"Subtract:", SubtractionPhases}, {"Symmetry:", SymmetryPhases},
    {"Stack:", StackPhases},       {"Coloring:", ColoringPhases},    {"Other:", OtherPhases},
};

struct PhaseRegistry {
    PhaseRegistry()
    {
        const Ref<GeneratorScene> scene = GeneratorState::Current().scene;
        for (const auto& family : FAMILIES) {
            // The index is the number of groups so far, so the first family gets 0 and the sixth
            // 5.
            PhaseGroup group{family.title, static_cast<int>(groups.size())};
            for (Phase& phase : family.makePhases()) {
                if (scene)
                    phase.buttonBgColor = scene->GetPhaseGroupColor(group.bgColorIndex);
                group.AddPhase(Add(std::move(phase)));
            }
            groups.push_back(std::move(group));
        }
    }

    PhasePtr Add(Phase phase)
    {
        phases.push_back(std::make_shared<const Phase>(std::move(phase)));
        // The map's key is a view into the phase's own string. It stays valid because the phase is
        // const, lives on the heap and is also held by the map's value.
        return phasesByKey[phases.back()->key] = phases.back();
    }

    PhasePtr FindByPrefix(std::string_view prefix) const
    {
        const auto found = std::ranges::find_if(
            phases, [&](const PhasePtr& phase) { return phase->key.starts_with(prefix); });
        return found == phases.end() ? nullptr : *found;
    }

    /// Makes a composite phase when it is first asked for.
    PhasePtr FindOrMake(std::string_view key)
    {
        if (const auto found = phasesByKey.find(key); found != phasesByKey.end())
            return found->second;
        // An empty action means that the key names no composite phase either. A phase made here
        // joins the list and the map but no group, so the panel gets no button for it.
        Phase phase{.key = std::string(key), .action = MakeCompositeAction(key)};
        if (!phase.action)
            return nullptr;
        // The phase looks like the button that makes its kind.
        if (const PhasePtr button = FindByPrefix(key.substr(0, key.find('_'))))
            phase.buttonBgColor = button->buttonBgColor;
        return Add(std::move(phase));
    }

    PhaseList phases;
    std::map<std::string_view, PhasePtr> phasesByKey;
    std::vector<PhaseGroup> groups;
};

// Not recursive, and held while the families make their phases and MakeCompositeAction runs, so
// neither may call the locking functions below. A phase's action may, since it runs later.
std::mutex registryMutex;

/// Only for those who hold the mutex.
PhaseRegistry& Registry()
{
    static PhaseRegistry registry;
    return registry;
}

} // namespace

void SetupAllPhases(bool forceRefresh)
{
    const std::lock_guard lock(registryMutex);
    PhaseRegistry& registry = Registry();
    if (forceRefresh)
        registry = PhaseRegistry();
}

PhaseList allPhases()
{
    const std::lock_guard lock(registryMutex);
    return Registry().phases;
}

std::vector<PhaseGroup> phaseGroups()
{
    const std::lock_guard lock(registryMutex);
    return Registry().groups;
}

PhasePtr GetPhaseFromKey(std::string_view key)
{
    // The lock ends with the if statement, so the error is logged without it.
    if (const std::lock_guard lock(registryMutex); PhasePtr phase = Registry().FindOrMake(key))
        return phase;
    KESLogger::LogError("GetPhaseFromKey() couldn't find phase, key = " + std::string(key));
    return nullptr;
}

PhasePtr FindPhaseThatStartsWith(std::string_view keyPrefix)
{
    const std::lock_guard lock(registryMutex);
    return Registry().FindByPrefix(keyPrefix);
}

} // namespace vorpex::GeneratorPhases
