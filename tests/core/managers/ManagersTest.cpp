/*
 * Managers are put on scene objects of a fresh World to check two things: which of them the static
 * instance pointer names as they come and go, and how KESThreadManager treats actions from other
 * threads. Such actions wait in a queue until DoUpdate runs them on the thread that calls it.
 */
#include "core/managers/KESThreadManager.h"
#include "core/time/KESTimerManager.h"
#include "platform/base/Log.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"

#include <gtest/gtest.h>

#include <thread>

namespace vorpex
{
namespace
{

struct Managers : testing::Test {
    template <class T> T& Make() { return SceneObject::Create("Manager").AddComponent<T>(); }
    World world;
};

TEST_F(Managers, AreReachedThroughTheirClass)
{
    LogCapture log;
    KESTimerManager& first = Make<KESTimerManager>();
    KESTimerManager& second = Make<KESTimerManager>();
    EXPECT_EQ(KESTimerManager::instance, &first);
    EXPECT_TRUE(log.Contains("Singleton object already exists!"));
    log.Clear();
    first.Object().Destroy();
    EXPECT_FALSE(KESTimerManager::instance);
    // The second manager lives on but doesn't inherit the free place. The next one made takes it,
    // without a message.
    EXPECT_TRUE(second.IsActive());
    EXPECT_EQ(KESTimerManager::instance, &Make<KESTimerManager>());
    EXPECT_EQ(log.Text(), "");
}

TEST_F(Managers, RunWhatOtherThreadsHandIn)
{
    KESThreadManager& threads = Make<KESThreadManager>();
    LogCapture log;
    std::string order;
    std::thread([&] {
        KESThreadManager::ExecuteOnMainThread([&] { order += "a"; });
        // The exception is logged and mustn't keep the later actions from running.
        KESThreadManager::ExecuteOnMainThread([] { throw std::runtime_error("worn out"); });
        KESThreadManager::ExecuteOnMainThread([&] {
            order += "b";
            // Somebody who waits for the queue while an action runs isn't held up.
            std::thread([&] { KESThreadManager::ExecuteOnMainThread([&] { order += "d"; }); }).join();
            KESThreadManager::ExecuteOnMainThread([&] { order += "c"; });
        });
    }).join();
    // The thread has been joined, so all three actions are queued, but none has run.
    EXPECT_EQ(order, "");
    threads.DoUpdate({});
    // "d" comes before "c" because its thread was joined before "c" was handed in. Both still run
    // in the update that was already under way.
    EXPECT_EQ(order, "abcd");
    EXPECT_TRUE(log.Contains("Error when executing callback. Reason:\nworn out"));
}

} // namespace
} // namespace vorpex
