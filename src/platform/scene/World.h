// All loaded scenes and the frame loop that drives them.
#pragma once

#include "platform/base/Listener.h"
#include "platform/scene/Forward.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace vorpex
{

struct FrameTime {
    float seconds = 0;         // since the last frame, scaled by timeScale, at most 1/3 s
    float unscaledSeconds = 0; // as the clock says
    float smoothedSeconds = 0; // a running average of `seconds`
    double sinceStart = 0;     // unscaled
    double gameSinceStart = 0; // scaled
    float timeScale = 1;
    std::int64_t numFrames = 0;
    static constexpr float FIXED_STEP = 0.02f;
};

/// One world exists at a time; tests make a fresh one each.
class World
{
public:
    World();
    ~World();
    World(const World&) = delete;
    static World& Current();
    static bool Exists();

    const FrameTime& Time() const { return time; }
    void SetTimeScale(float scale) { time.timeScale = scale; }

    /// One frame: starts, fixed steps, frame callbacks, routines, then frees what was destroyed.
    void Step(float unscaledSeconds);

    /// Adds the objects of `assets/scenes/NAME.json`. All or nothing: a mistake in that file, or in a
    /// template or record that it names, gives false and one message, and no component is started.
    bool LoadScene(std::string_view name);
    void UnloadScene(std::string_view name);
    std::vector<SceneObject*> Roots() const;
    /// Fills the caller's list, so that its memory can be reused.
    void CollectRoots(std::vector<SceneObject*>& found) const;

    void Pause(bool isPaused);
    void Focus(bool hasFocus);
    bool HasFocus() const { return isFocused; }
    void Quit();

    /// Called before every frame's callbacks or after them, in the order of registration: input and layout.
    void BeforeFrames(Listener<> listener);
    void AfterFrames(Listener<> listener);

    /// Runs a callback; an exception is logged with the name of what failed, and false returned.
    static bool Guarded(std::string_view what, const std::function<void()>& callback);

private:
    friend class SceneObject;
    friend class Component;
    struct Data;
    void AdvanceTime(float unscaledSeconds);
    void StartComponents();
    void CallListed(std::vector<Component*>& list, const char* name, void (*call)(Component&));
    void StepRoutines(std::size_t count);
    void FreeDestroyed();
    void TellAll(const char* name, const std::function<void(Component&)>& call);

    FrameTime time;
    bool isFocused = true;
    std::unique_ptr<Data> data;
};

} // namespace vorpex
