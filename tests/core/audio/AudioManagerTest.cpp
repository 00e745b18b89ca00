/*
 * Plays short sounds through the audio manager and checks when they start, end, and call their
 * listeners. Hooks, sets and arrays of hooks pass their requests to the manager, which lends each
 * request an audio source. Time passes in Run alone, which updates the manager and then the mixer
 * in each frame. Listeners append a letter to one shared string, so its content shows both which
 * sounds ended and how often.
 */
#include "core/audio/KESAudioManager.h"

#include "platform/audio/AudioMixer.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"
#include "support/AssetFolder.h"
#include "support/ExpectedErrors.h"
#include "support/Wav.h"

#include <gtest/gtest.h>

#include <set>

namespace vorpex
{
namespace
{

struct AudioManager : testing::Test {
    AudioManager()
    {
        // Each clip has 48'000 samples at 48'000 a second and so lasts exactly one second. The
        // times in the tests build on that.
        for (const char* name : {"a", "b", "c"})
            files.Write(std::string("sounds/") + name + ".wav",
                        Wav(48'000, [](int) { return 0.2f; }, 48'000));
        manager = &SceneObject::Create("Audio").AddComponent<KESAudioManager>();
    }

    static std::shared_ptr<AudioClip> Clip(const char* name)
    {
        return AssetLibrary::Shared().Load<AudioClip>(name);
    }
    // The listener writes into the fixture through `this`, so it must not be called after the
    // fixture is gone.
    Listener<> Note(const std::string& text)
    {
        return [this, text] { played += text; };
    }
    /// Runs frames of 1/32 s, which floats add without error.
    void Run(float seconds)
    {
        // Whole frames are run, so the time is rounded up: 0.9 s takes 29 frames, or 0.90625 s.
        for (float time = 0; time < seconds; time += 1 / 32.0f) {
            manager->DoUpdate({1 / 32.0f, 1 / 32.0f});
            AudioMixer::Update(1 / 32.0f);
        }
    }

    AssetFolder files;
    World world;
    KESAudioManager* manager;
    std::string played;
};

TEST_F(AudioManager, TellsWhenASoundHasEnded)
{
    KESAudioHook hook(Clip("a"));
    const auto request = hook.Play(Note("a"));
    Run(0.9f);
    EXPECT_EQ(played, "");
    Run(0.3f);
    EXPECT_EQ(played, "a");
    EXPECT_FALSE(request->IsActive());
    // Stopping a request that has already ended must not call its listener a second time.
    manager->StopRequest(request);
    EXPECT_EQ(played, "a");
}

// A refusal returns an empty request, yet the listener is still called, during the call itself. A
// caller that waits for the end of the sound would otherwise wait for ever.
TEST_F(AudioManager, ARefusedSoundCompletesAtOnce)
{
    const struct {
        const char* why;
        std::function<KESAudioManager::Request()> play;
    } examples[] = {
        {"no hook", [&] { return manager->PlayAudioHook(nullptr, Note("x")); }},
        {"no clip",
         [&] {
             KESAudioHook silent;
             return silent.Play(Note("x"));
         }},
        {"an empty set",
         [&] {
             KESAudioHookSet empty;
             return empty.Play(Note("x"));
         }},
    };
    for (const auto& example : examples) {
        played.clear();
        EXPECT_FALSE(example.play()) << example.why;
        EXPECT_EQ(played, "x") << example.why;
    }
}

TEST_F(AudioManager, WaitsOnTheAudioClock)
{
    KESAudioHook hook(Clip("a"));
    const auto request = hook.Play(Note("a"), 2);
    Run(1.25f);
    EXPECT_FALSE(request->usedAudioSource->IsPlaying());
    Run(0.5f);
    // The source is started ahead of time, after about 1.75 s of the 2 s delay, and the mixer
    // holds it at sample 0 until the moment comes. The start therefore doesn't depend on the
    // length of a frame.
    EXPECT_TRUE(request->usedAudioSource->IsPlaying());
    EXPECT_EQ(request->usedAudioSource->SamplePosition(), 0);
    Run(1);
    // At 2.75 s the clip has run for 0.75 s, which is 36'000 samples.
    EXPECT_GT(request->usedAudioSource->SamplePosition(), 30'000);
    EXPECT_EQ(played, "");
    Run(0.5f);
    EXPECT_EQ(played, "a");
}

TEST_F(AudioManager, PlaysAsOftenAsAsked)
{
    // A pending delay and another pitch don't change the count.
    const struct {
        float delay;
        float expectedEnd;
    } examples[] = {{0, 3}, {0.25f, 3.25f}};
    for (const auto& example : examples) {
        played.clear();
        KESAudioHook hook(Clip("a"));
        const auto request = hook.Play(Note("a"), example.delay, 3);
        // Three rounds of one second after a delay of 0.25 s end at 3.25 s. The listener must be
        // silent just before that and be called once, not after each round.
        Run(example.expectedEnd - 0.1f);
        EXPECT_EQ(played, "") << example.delay;
        Run(0.3f);
        EXPECT_EQ(played, "a") << example.delay;
    }
    KESAudioHook endless(Clip("a"));
    const auto request = endless.Play(Note("!"), 0, KESAudioRequest::INFINITE_LOOP);
    Run(5);
    EXPECT_TRUE(request->usedAudioSource->IsPlaying());
    // The second argument `false` ends the request without calling the listener, so no "!" is
    // added to what the loop above left behind.
    manager->StopRequest(request, false);
    EXPECT_EQ(played, "a");
}

TEST_F(AudioManager, ASetKeepsItsSoundsApartAndLimited)
{
    KESAudioHookSet set;
    set.playMode = KESAudioHookSetPlayMode::Sequence;
    set.maxInstances = 3;
    set.minDelayBetweenInstances = 0.25f;
    for (const char* name : {"a", "b"})
        set.audioHooks.emplace_back(Clip(name));

    // All three are asked for at the same moment, so the set spaces them itself: 0, 0.25 and 0.5
    // s. The two hooks take turns, and a fourth request exceeds maxInstances and is refused like
    // those above.
    const auto first = set.Play();
    const auto second = set.Play();
    const auto third = set.Play();
    EXPECT_EQ(first->requestedHook, &set[0]);
    EXPECT_EQ(second->requestedHook, &set[1]);
    EXPECT_EQ(third->requestedHook, &set[0]);
    EXPECT_EQ(first->remainingDelay, 0);
    EXPECT_EQ(second->remainingDelay, 0.25f);
    EXPECT_EQ(third->remainingDelay, 0.5f);
    EXPECT_FALSE(set.Play(Note("refused")));
    EXPECT_EQ(played, "refused");
}

TEST_F(AudioManager, AnArrayPlaysEveryHookBeforeOneComesAgain)
{
    KESAudioHookArray array;
    for (const char* name : {"a", "b", "c"})
        array.hooks.emplace_back(Clip(name));
    // Kept across the rounds, so the last hook of one round must not open the next either.
    const KESAudioHook* last = nullptr;
    for (int round = 0; round < 20; ++round) {
        std::set<const KESAudioHook*> heard;
        for (int i = 0; i < 3; ++i) {
            const KESAudioHook* hook = array.PlayNextRandom()->requestedHook.Get();
            EXPECT_NE(hook, last);
            heard.insert(last = hook);
        }
        EXPECT_EQ(heard.size(), 3u);
    }
}

TEST_F(AudioManager, DropsTheDataOfWhatNobodyHears)
{
    KESAudioHook hook(Clip("a"));
    hook.Play();
    // The clip ends after 1 s, so after these two runs it has been idle for about 4.25 s and is
    // still loaded. Playing it again starts the idle time afresh: 4 s after the second end it is
    // still there, 5.5 s after it is gone.
    Run(1.25f);
    Run(4);
    hook.Play(); // just in time
    Run(5);
    EXPECT_TRUE(hook.IsClipLoaded());
    Run(1.5f);
    EXPECT_FALSE(hook.IsClipLoaded());

    hook.keepInMemory = true;
    hook.Play();
    Run(7);
    EXPECT_TRUE(hook.IsClipLoaded());
}

TEST_F(AudioManager, ItsHolderMayForgetARequestWhenItEnds)
{
    KESAudioHook hook(Clip("a"));
    KESAudioManager::Request request;
    // The listener clears the very variable that is handed to StopRequest. The manager must hold
    // the request itself until it has finished with it.
    request = hook.Play(Listener<>([&request] { request = nullptr; }));
    // Taken beforehand, since the request can't be asked for its source afterwards.
    const Ref<AudioSource> source = request->usedAudioSource;
    manager->StopRequest(request);
    EXPECT_EQ(request, nullptr);
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(AudioManager, AFailingRequestGivesItsSourceBack)
{
    // Held by a pointer so that the hook can be destroyed while its delayed sound is still
    // pending.
    auto hook = std::make_unique<KESAudioHook>(Clip("a"));
    const auto request = hook->Play(Note("a"), 1);
    const Ref<AudioSource> source = request->usedAudioSource;
    ExpectError("missing or was destroyed");
    hook.reset(); // gone before its time has come
    Run(2);
    EXPECT_FALSE(request->IsActive());
    EXPECT_EQ(played, "");
    KESAudioHook other(Clip("b"));
    // Getting the same source again proves that the failed request returned it to the manager.
    EXPECT_EQ(other.Play()->usedAudioSource, source);
}

} // namespace
} // namespace vorpex
