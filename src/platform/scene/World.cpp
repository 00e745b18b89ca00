/*
 * Runs the frame loop and owns the loaded scenes. Each step advances time, starts waiting
 * components, runs fixed and frame callbacks, then routines and due destructions, and frees the
 * dead last. Exceptions from callbacks are logged one by one, so a failing callback doesn't keep
 * the others from running. The component lists hold plain pointers, so they must be purged before
 * the memory behind them is freed.
 */
#include "platform/scene/World.h"

#include "platform/base/Log.h"
#include "platform/scene/Asset.h"
#include "platform/scene/AssetText.h"
#include "platform/scene/TemplateReader.h"
#include "platform/scene/WorldData.h"

#include <algorithm>
#include <utility>

namespace vorpex
{
namespace
{

World* current = nullptr;

/// Longer frames (a breakpoint, a sleeping phone) count as this long in game time.
constexpr float LONGEST_FRAME = 1.0f / 3;

} // namespace

// Call it only inside a catch block: a bare throw with no exception being handled ends the
// program.
void LogCurrentException(std::string_view what)
{
    try {
        throw;
    } catch (const std::exception& error) {
        LogError(std::string(what) + " failed: " + error.what());
    } catch (...) {
        LogError(std::string(what) + " failed with an unknown exception.");
    }
}

World::World() : data(std::make_unique<Data>())
{
    // Throwing here leaves current alone, as the destructor doesn't run for an object whose
    // constructor threw.
    if (current)
        throw std::logic_error("There is a world already.");
    current = this;
}

World::~World()
{
    // Callbacks of dying objects may still make new ones; a few rounds let them settle.
    for (int round = 0; round < 8 && !data->roots.empty(); ++round)
        for (SceneObject* root : Roots())
            root->Destroy();
    // Runs while current is still set, so destructors of the freed objects can reach
    // World::Current().
    FreeDestroyed();
    current = nullptr;
}

World& World::Current()
{
    if (!current)
        throw std::logic_error("There is no world yet: make a World first.");
    return *current;
}

bool World::Exists()
{
    return current != nullptr;
}

bool World::Guarded(std::string_view what, const std::function<void()>& callback)
{
    try {
        callback();
        return true;
    } catch (...) {
        LogCurrentException(what);
        return false;
    }
}

void World::AdvanceTime(float unscaledSeconds)
{
    ++time.numFrames;
    time.unscaledSeconds = unscaledSeconds;
    // A frame of 2 s at time scale 0.5 counts as 1/3 * 0.5, about 0.167 s.
    time.seconds = std::min(unscaledSeconds, LONGEST_FRAME) * time.timeScale;
    // The first frame seeds the average; later ones move it a fifth of the way, so 0.02 followed
    // by a frame of 0.04 gives 0.024.
    time.smoothedSeconds = time.numFrames == 1
                               ? time.seconds
                               : time.smoothedSeconds + (time.seconds - time.smoothedSeconds) * 0.2f;
    // The full clock time is added here, while gameSinceStart gets the capped and scaled one, so
    // the two drift apart after long frames.
    time.sinceStart += unscaledSeconds;
    time.gameSinceStart += time.seconds;
}

void World::Step(float unscaledSeconds)
{
    AdvanceTime(unscaledSeconds);
    // Counted before any callback runs, so a routine started during this frame takes its first
    // step in the next one.
    const std::size_t oldRoutines = data->routines.size();

    // The size is read again each round, so a listener added by another one still runs in this
    // frame.
    for (std::size_t i = 0; i < data->beforeFrames.size(); ++i)
        Guarded("A step before the frame", [&listener = data->beforeFrames[i]] { listener(); });
    StartComponents();
    // Time short of a full step carries over: a rest of 0.01 plus a frame of 0.04 gives two steps
    // and leaves 0.01. The frame cap also limits catching up, to at most 17 steps at time scale 1.
    for (data->fixedRest += time.seconds; data->fixedRest >= FrameTime::FIXED_STEP;
         data->fixedRest -= FrameTime::FIXED_STEP)
        CallListed(data->fixedList, "OnFixedStep", [](Component& component) { component.OnFixedStep(); });
    CallListed(data->frameList, "OnFrame",
               [](Component& component) { component.OnFrame(Current().Time().seconds); });
    StepRoutines(oldRoutines);
    // Each entry is copied, since Destroy() may run code that adds to this vector and moves its
    // elements. Due times are in game time, so a time scale of 0 holds them back.
    for (std::size_t i = 0; i < data->lateDestructions.size(); ++i)
        if (const auto late = data->lateDestructions[i]; late.object && late.gameTime <= time.gameSinceStart)
            late.object->Destroy();
    std::erase_if(data->lateDestructions, [](const auto& late) { return !late.object; });
    for (std::size_t i = 0; i < data->afterFrames.size(); ++i)
        Guarded("A step after the frame", [&listener = data->afterFrames[i]] { listener(); });

    // Comes last, when no callback of this step is still running on a destroyed object.
    FreeDestroyed();
}

void World::StartComponents()
{
    // What a start creates is started in the same frame.
    for (std::size_t i = 0; i < data->waitingForStart.size(); ++i) {
        Component& component = *data->waitingForStart[i];
        // Disabled components are skipped here and dropped by the clear below.
        if (component.wasStarted || !component.isEnabledInScene)
            continue;
        // Set before the call, so a component whose OnStarted throws isn't started a second time.
        component.wasStarted = true;
        GuardedCall(component, "OnStarted", [&component] { component.OnStarted(); });
    }
    data->waitingForStart.clear();
}

void World::CallListed(std::vector<Component*>& list, const char* name, void (*call)(Component&))
{
    const std::size_t count = list.size(); // who joins now has its turn in the next frame
    // By index, because a callback may grow the list and move its elements.
    for (std::size_t i = 0; i < count; ++i) {
        Component& component = *list[i];
        // Checked at each turn, since an earlier callback in this pass may have disabled the
        // component, and one enabled after StartComponents() hasn't started yet.
        if (component.isEnabledInScene && component.wasStarted)
            GuardedCall(component, name, [&] { call(component); });
    }
}

void World::StepRoutines(std::size_t count)
{
    for (std::size_t i = 0; i < count; ++i) {
        // Taken out of the list, which moves when the step starts another routine.
        Data::Routine routine = std::exchange(data->routines[i], {});
        // Stays false when the host is gone or the step throws, so the routine ends in both cases.
        bool goesOn = false;
        if (routine.host)
            Guarded("A routine of \"" + routine.host->FullPath() + "\"", [&] { goesOn = routine.step(); });
        // Written back by index, as the slot may have moved in memory during the step.
        if (goesOn)
            data->routines[i] = std::move(routine);
    }
    // Finished routines left an empty slot behind; those added during the steps have a step
    // function and stay.
    std::erase_if(data->routines, [](const Data::Routine& routine) { return !routine.step; });
}

void World::FreeDestroyed()
{
    // Disabled components may linger in the lists until a frame in which something died;
    // CallListed() skips them until then.
    if (data->deadObjects.empty() && data->deadComponents.empty())
        return;
    // Who is enabled again later joins these lists anew.
    std::erase_if(data->waitingForStart, [](const Component* waiting) { return !waiting->isEnabledInScene; });
    // The predicate also updates the component's own flag, which keeps it in step with its
    // membership in the list.
    const auto leaves = [](bool Component::* isListed) {
        return [isListed](Component* component) {
            component->*isListed = component->isEnabledInScene;
            return !component->isEnabledInScene;
        };
    };
    // These purges read the components, so they must come before the loop that frees them.
    std::erase_if(data->frameList, leaves(&Component::isInFrameList));
    std::erase_if(data->fixedList, leaves(&Component::isInFixedList));
    // Destructors may send further objects here, so this repeats until both lists stay empty.
    while (!data->deadObjects.empty() || !data->deadComponents.empty()) {
        const auto objects = std::move(data->deadObjects);
        const auto components = std::move(data->deadComponents);
        // Cleared before the two locals die at the end of the pass, so whatever their destructors
        // add is kept for the next one.
        data->deadObjects.clear();
        data->deadComponents.clear();
    }
}

std::vector<SceneObject*> World::Roots() const
{
    // Returns a separate list, so a caller can destroy roots while walking it, as the destructor
    // does.
    std::vector<SceneObject*> roots;
    CollectRoots(roots);
    return roots;
}

void World::CollectRoots(std::vector<SceneObject*>& found) const
{
    found.clear();
    for (const auto& root : data->roots)
        found.push_back(root.get());
}

/// The scene's objects, standing nowhere yet. Throws when its file, or one that it names, has a mistake.
static std::vector<std::unique_ptr<SceneObject>> ReadWholeScene(const std::string& file)
{
    // Has to exist before reading starts, because problems found on the way are gathered in its
    // reports.
    const AssetProblems problems;
    auto objects = TemplateReader(file).ReadScene(ReadAssetJson(file));
    if (problems.reports.empty())
        return objects;
    // The objects go first, so that assets which only they held count as unused in the next line.
    objects.clear();
    AssetLibrary::Shared().DropUnused(); // or the next try would take the faulty assets from the cache
    // Three reports give the text of the first followed by " (And 2 more.)".
    const std::size_t others = problems.reports.size() - 1; // most follow from the first
    throw std::runtime_error(problems.reports.front() +
                             (others > 0 ? " (And " + std::to_string(others) + " more.)" : ""));
}

bool World::LoadScene(std::string_view name)
{
    std::vector<std::unique_ptr<SceneObject>> objects;
    try {
        objects = ReadWholeScene("scenes/" + std::string(name) + ".json");
    } catch (const std::exception& error) {
        LogError("The scene \"" + std::string(name) + "\" can't start: " + error.what());
        return false;
    }
    // The roots are noted before AttachAll() takes the objects over. Loading a name twice adds to
    // the same entry, so one unload removes both sets.
    auto& roots = data->scenes[std::string(name)];
    for (const auto& object : objects)
        roots.emplace_back(*object);
    return Guarded("Starting the scene \"" + std::string(name) + "\"",
                   [&] { SceneObject::AttachAll(std::move(objects)); });
}

void World::UnloadScene(std::string_view name)
{
    const auto found = data->scenes.find(std::string(name));
    if (found == data->scenes.end())
        return;
    // Copied and erased before anything is destroyed, because callbacks may load or unload scenes
    // and change the map. A scene loaded again under this name meanwhile gets a fresh entry.
    const auto roots = found->second;
    data->scenes.erase(found);
    for (const Ref<SceneObject>& root : roots)
        if (root)
            root->Destroy();
}

void World::Pause(bool isPaused)
{
    TellAll("OnPause", [isPaused](Component& component) { component.OnPause(isPaused); });
}

void World::Focus(bool hasFocus)
{
    // Set before the callbacks, so HasFocus() already gives them the new value.
    isFocused = hasFocus;
    TellAll("OnFocus", [hasFocus](Component& component) { component.OnFocus(hasFocus); });
}

void World::Quit()
{
    TellAll("OnQuit", [](Component& component) { component.OnQuit(); });
}

void World::TellAll(const char* name, const std::function<void(Component&)>& call)
{
    // Gathered up front, since callbacks may change the tree while it is being told.
    std::vector<Component*> all;
    for (const auto& root : data->roots)
        root->CollectComponents(all);
    // One that an earlier callback disabled is passed over.
    for (Component* component : all)
        if (component->isEnabledInScene)
            GuardedCall(*component, name, [&] { call(*component); });
}

void World::BeforeFrames(Listener<> listener)
{
    data->beforeFrames.push_back(std::move(listener));
}

void World::AfterFrames(Listener<> listener)
{
    // These listeners run after the due destructions but before the dead are freed.
    data->afterFrames.push_back(std::move(listener));
}

} // namespace vorpex
