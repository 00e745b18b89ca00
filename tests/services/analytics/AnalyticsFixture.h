/*
 * Gives the analytics tests an empty scene with a timer manager, a record of what the services
 * receive and a way to let time pass. Tests derive from the fixture or alias it. Posted work and
 * timers don't run by themselves here, so a test moves them on through PassSeconds.
 */
#pragma once

#include "core/time/KESTimerManager.h"
#include "platform/device/MainThread.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"
#include "services/analytics/FixedEvents.h"
#include "support/ExpectedErrors.h"
#include "support/ReceivedEvents.h"
#include "support/TemporaryDataFolder.h"

#include <gmock/gmock.h>

namespace vorpex
{

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

/// An empty scene with timers, and services that have heard nothing yet.
struct AnalyticsFixture : testing::Test {
    using enum ReceivedEvents::Service;

    AnalyticsFixture() { SceneObject::Create("Timers").AddComponent<KESTimerManager>(); }
    ~AnalyticsFixture() override { Clock::Release(); }

    // Each frame counts half a second, so 3 seconds take 6 frames, and posted work runs before the
    // timers in each of them.
    static void PassSeconds(int seconds)
    {
        for (int frame = 0; frame < 2 * seconds; ++frame) {
            MainThread::RunPosted();
            KESTimerManager::instance->DoUpdate({0.5f, 0.5f});
        }
    }

    // Declared first and so destroyed last, after the world and its components.
    TemporaryDataFolder dataFolder;
    ReceivedEvents received;
    World world;
};

} // namespace vorpex
