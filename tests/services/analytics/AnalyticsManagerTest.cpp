/*
 * Follows events from LogAnalyticsEvent through the manager to its providers and the crash
 * breadcrumbs, and checks what waits until a service is ready. The manager tests swap the real
 * providers for two that write down names, and the test decides when they are ready by calling
 * becomeReady. The later tests use the real Firebase classes, whose waiting work is released by
 * received.StartBackEnd followed by some passed seconds.
 */
#include "services/analytics/KESAnalyticsManager.h"

#include "core/device/KESUserDeviceInfo.h"
#include "core/remote/KESFirebaseHandler.h"
#include "platform/device/DeviceFacts.h"
#include "services/analytics/AnalyticsFixture.h"
#include "services/analytics/KESFirebaseCrashlytics.h"
#include "services/analytics/providers/KESFirebaseAnalyticsProvider.h"

#include <thread>

namespace vorpex
{
namespace
{

// Writes down the breadcrumb name of each event it gets. It throws before noting the name in
// failsOn, so a failed event leaves no name behind.
struct NotingProvider : KESIAnalyticsProvider {
    void LogEventIfSupported(const KESAnalyticsEventPtr& event) override
    {
        if (BreadcrumbNameOf(*event) == failsOn)
            throw std::runtime_error("no room");
        names.push_back(BreadcrumbNameOf(*event));
    }
    void DoUpdate(const KESTimeVals&) override {}
    void RegisterUserIdentifiers(JsonObject&) const override {}

    std::string failsOn;
    std::vector<std::string> names;
};

struct TwoProviders : KESAnalyticsManager {
    void InitializeProviders(Listener<> onInitialized) override
    {
        activeProviders = {&first, &second};
        // Kept instead of called, so that a test can log events while the providers are still not
        // ready.
        becomeReady = onInitialized;
    }
    NotingProvider first;
    NotingProvider second;
    Listener<> becomeReady;
};

struct AnalyticsManager : AnalyticsFixture {
    // The member below is initialized before this body runs, so the component exists when its
    // first update is called.
    AnalyticsManager() { manager.DoFirstUpdate(); }
    TwoProviders& manager = SceneObject::Create("Analytics").AddComponent<TwoProviders>();
};

// Of 150 early events the newest 99 are kept, 52 to 150, because 150 - 99 + 1 = 52. The callback
// logs its own event only after they have been delivered, which makes it the 100th name.
TEST_F(AnalyticsManager, TheNewest99EventsWaitForTheProvidersAndGoBeforeTheCallbacks)
{
    for (int number = 1; number <= 150; ++number)
        LogAnalyticsEvent(KESFlurryEventBase(std::to_string(number)));
    const Listener<> callback = [] { LogAnalyticsEvent(KESFlurryEventBase("callback")); };
    manager.RegisterCallbackOnInitialization(callback);
    // Registering the same callback again must not run it twice: the size below would be 101
    // instead of 100.
    manager.RegisterCallbackOnInitialization(callback); // as by a first update that is tried again
    EXPECT_THAT(manager.first.names, IsEmpty());

    manager.becomeReady();
    ASSERT_EQ(manager.first.names.size(), 100u);
    EXPECT_EQ(manager.first.names[0], "52");
    EXPECT_EQ(manager.first.names[98], "150");
    EXPECT_EQ(manager.first.names[99], "callback");
    EXPECT_EQ(manager.second.names, manager.first.names);

    manager.RegisterCallbackOnInitialization(callback);
    EXPECT_EQ(manager.first.names.size(), 101u) << "a late callback runs at once";
}

// The first provider throws on "Td", and that ends the delivery of this one event: the second
// provider, next in the list, doesn't get it either. The following events reach the second
// provider again, an event without a name of its own counts as "Unnamed_Event", and a null event
// adds no name.
TEST_F(AnalyticsManager, AProviderThatThrowsCostsOneEventAndEveryEventLeavesABreadcrumb)
{
    received.StartBackEnd();
    PassSeconds(1);
    manager.becomeReady();
    manager.first.failsOn = "Td";
    // One failure is reported twice, with the event's type and reason and as the bare text of the
    // exception.
    ExpectError("Unable to log Analytic: KESFlurryTdEventBase Reason: no room");
    ExpectError("no room");
    LogAnalyticsEvent(KESFlurryTdEventBase("Flurry", "Td"));
    LogAnalyticsEvent(KESFaAfEventBase("Firebase", "AppsFlyer"));
    LogAnalyticsEvent(KESIAnalyticsEvent());
    LogAnalyticsEvent(nullptr);

    EXPECT_THAT(manager.second.names, ElementsAre("Firebase", "Unnamed_Event"));
    EXPECT_THAT(received.TakeCalls(CrashReports),
                testing::IsSupersetOf({"exception: std::runtime_error: no room", "[Analytics]: Td",
                                       "[Analytics]: Firebase", "[Analytics]: Unnamed_Event"}));
}

TEST_F(AnalyticsManager, ADeviceWithoutAdvertisingIdGetsZeros)
{
    const DeviceFacts before = DeviceFacts::Current();
    DeviceFacts::Current().advertisingId = "";
    DeviceFacts::Current().isAdTrackingLimited = true;
    std::vector<std::string> answers;
    KESUserDeviceInfo::GetAdvertisingIdAsync([&](const std::string& id) { answers.push_back(id); });
    PassSeconds(1);
    // The facts are shared, so they are put back for the tests that follow.
    DeviceFacts::Current() = before;

    EXPECT_THAT(answers, ElementsAre("00000000-0000-0000-0000-000000000000"));
    EXPECT_TRUE(KESUserDeviceInfo::deviceLatEnabled());
}

using AnalyticsBackEnd = AnalyticsFixture;

TEST_F(AnalyticsBackEnd, ItsAnswersReachTheGameOnTheMainThread)
{
    std::vector<std::thread::id> threads;
    // Takes any arguments, so that the same listener fits both callbacks, whatever they pass.
    const auto note = [&](auto&&...) { threads.push_back(std::this_thread::get_id()); };
    KESFirebaseAnalyticsProvider provider;
    provider.GetInstanceIdAsync(note);
    KESFirebaseHandler::AddOnFirebaseInitializedListener(note);
    received.StartBackEnd();
    PassSeconds(2);
    // Two entries with this thread's ID mean that each listener ran once, and on the thread that
    // called PassSeconds.
    EXPECT_EQ(threads, std::vector(2, std::this_thread::get_id()));
}

using CrashBreadcrumbs = AnalyticsFixture;

// The error is call 1 and the key call 2, so the warnings start at 3 and each number is also its
// place in the queue. Calls 51 to 60 find the queue full and are dropped, unlike in the manager,
// which drops the oldest.
TEST_F(CrashBreadcrumbs, TheFirst50CallsWaitForTheBackEndInOrder)
{
    KESFirebaseCrashlytics::Initialize(); // a second time below
    received.StartBackEnd();
    ExpectError("broken");
    KESLogger::LogError("broken");
    KESFirebaseCrashlytics::SetCustomKey("key", "value");
    for (int number = 3; number <= 60; ++number)
        KESLogger::LogWarning(number);
    EXPECT_THAT(received.TakeCalls(CrashReports), IsEmpty());

    PassSeconds(1);
    KESLogger::LogWarning("later");
    const std::vector<std::string> calls = received.TakeCalls(CrashReports);
    // 50 calls that waited and "later", which was logged after the start and passes straight
    // through.
    ASSERT_EQ(calls.size(), 51u);
    EXPECT_THAT(std::vector(calls.begin(), calls.begin() + 3),
                ElementsAre("[VQError] broken", "key = value", "3"));
    EXPECT_THAT(std::vector(calls.end() - 2, calls.end()), ElementsAre("50", "later"));
}

TEST_F(CrashBreadcrumbs, ABackEndThatFailsIsReportedAndStartsNothing)
{
    // Set before the start, so that the start itself meets the failure.
    Settings::Shared().Set("services.crashReports.behaviour", "fails");
    ExpectError("Could not resolve all Firebase dependencies: Unavailable");
    received.StartBackEnd();
    PassSeconds(1);
    EXPECT_FALSE(KESFirebaseHandler::isFirebaseInitialized());
    EXPECT_THAT(received.TakeCalls(CrashReports), IsEmpty());
}

} // namespace
} // namespace vorpex
