/*
 * Checks how events keep and call their listeners, and how the logger hands messages on to such
 * events. Receivers append their letter to one shared string, so what a trigger leaves there tells
 * who was called and in which order. Warnings are caught by a LogCapture next to the event. The
 * logger's events are static and outlive a test, so the tests take their listeners off again.
 */
#include "core/containers/KESEvent.h"
#include "core/containers/KESLogger.h"

#include <gtest/gtest.h>

#include <optional>

namespace vorpex
{
namespace
{

/// Notes who was called; its letters stand for objects of the game.
struct Receiver : Referable {
    Receiver(char argName, std::string& argCalls) : name(argName), calls(argCalls) {}
    void Note() { calls += name; }
    char name;
    std::string& calls;
};

struct AnEvent : testing::Test {
    std::string calls;
    Receiver a{'a', calls}, b{'b', calls}, c{'c', calls}, d{'d', calls};
    KESEvent<> event;
    LogCapture log;

    std::string Trigger()
    {
        // Starts from nothing, so that the result holds the letters of this one call.
        calls.clear();
        event.Trigger();
        return calls;
    }
};

// Removing b frees the middle of three places, and d moves in there instead of going to the end,
// hence "adc".
TEST_F(AnEvent, GivesANewListenerThePlaceVacatedLast)
{
    event += Bind<&Receiver::Note>(a);
    event += Bind<&Receiver::Note>(b);
    event += Bind<&Receiver::Note>(c);
    event -= Bind<&Receiver::Note>(b);
    event += Bind<&Receiver::Note>(d);
    EXPECT_EQ(Trigger(), "adc");
    // The binary operators change the event itself, so their result can be dropped. With all three
    // gone, c and a are called in the order in which they are added.
    event - Bind<&Receiver::Note>(a) - Bind<&Receiver::Note>(d) - Bind<&Receiver::Note>(c);
    event + Bind<&Receiver::Note>(c) + Bind<&Receiver::Note>(a);
    EXPECT_EQ(Trigger(), "ca");
}

TEST_F(AnEvent, TakesAListenerOnce)
{
    event += Bind<&Receiver::Note>(a);
    event += Bind<&Receiver::Note>(a);
    EXPECT_EQ(Trigger(), "a");
    EXPECT_EQ(log.Text(), "warning: Unable to register event as listener was already added\n");
    event.logMultipleSubscribes = false;
    // With the flag off the repeat is still not taken, so one removal leaves nobody to call.
    event += Bind<&Receiver::Note>(a);
    event -= Bind<&Receiver::Note>(a);
    EXPECT_EQ(Trigger(), "");
}

TEST_F(AnEvent, LetsListenersComeAndGoDuringACall)
{
    // b is removed before its turn and isn't called. d gets b's place in front of c but waits for
    // the next trigger: first "c", then "dc".
    event += Listener<>([&] {
        event -= Bind<&Receiver::Note>(b);
        event.logMultipleSubscribes = false;
        event += Bind<&Receiver::Note>(d);
    });
    event += Bind<&Receiver::Note>(b);
    event += Bind<&Receiver::Note>(c);
    EXPECT_EQ(Trigger(), "c");
    EXPECT_EQ(Trigger(), "dc");
}

TEST_F(AnEvent, CallsEveryoneInANestedCallToo)
{
    bool isNested = false;
    event += Bind<&Receiver::Note>(a);
    event += Listener<>([&] {
        if (!isNested) {
            isNested = true;
            // Calls the event directly, as the fixture's Trigger would wipe the letters so far.
            // The inner call adds its "ab" between the outer a and b; the flag stops further
            // nesting.
            event.Trigger();
        }
    });
    event += Bind<&Receiver::Note>(b);
    EXPECT_EQ(Trigger(), "aabb");
}

TEST_F(AnEvent, DropsListenersWhoseObjectIsGone)
{
    {
        Receiver shortLived('x', calls);
        // This object dies without unsubscribing. The first trigger logs that and drops the
        // listener, so the second one is silent.
        event += Bind<&Receiver::Note>(shortLived);
    }
    event += Bind<&Receiver::Note>(a);
    EXPECT_EQ(Trigger(), "a");
    EXPECT_TRUE(log.Contains("listener without target"));
    log.Clear();
    EXPECT_EQ(Trigger(), "a");
    EXPECT_EQ(log.Text(), "");

    auto tidy = std::make_unique<Receiver>('t', calls);
    event += Listener<>([&] {
        event -= Bind<&Receiver::Note>(*tidy);
        tidy.reset();
    });
    event += Bind<&Receiver::Note>(*tidy);
    EXPECT_EQ(Trigger(), "a");
    EXPECT_EQ(log.Text(), "") << "it did unsubscribe";
}

TEST_F(AnEvent, CallsAnObjectThatTookTheMemoryOfOneThatIsGone)
{
    std::optional<Receiver> place(std::in_place, 'x', calls);
    event += Bind<&Receiver::Note>(*place);
    // Destroys x and builds y at the same address. The old listener must neither reach y, which
    // would give "yy", nor make the new one a duplicate.
    place.emplace('y', calls);
    event += Bind<&Receiver::Note>(*place);
    EXPECT_EQ(Trigger(), "y");
}

TEST(Listeners, MayBeReplacedByWhatTheyCall)
{
    const auto captured = std::make_shared<int>(1);
    Listener<> callback;
    long holders = 0;
    callback = [&callback, &holders, captured] {
        callback = nullptr;
        // The test's pointer is one holder and the running lambda's copy the other; the count
        // would be 1 if the assignment had destroyed the lambda at once.
        holders = captured.use_count();
    };
    callback();
    EXPECT_EQ(holders, 2) << "the lambda's own values are gone while it runs";
    EXPECT_FALSE(callback);
}

TEST_F(AnEvent, ReportsEmptyListenersAndEndsWithAnException)
{
    event += nullptr;
    event += Listener<>([] { throw std::runtime_error("no"); });
    event += Bind<&Receiver::Note>(a);
    // The empty listener is logged and passed over, but the exception ends the trigger before a
    // has its turn.
    EXPECT_THROW(Trigger(), std::runtime_error);
    EXPECT_EQ(calls, "");
    EXPECT_TRUE(log.Contains("null delegate [0]"));
}

int sum = 0;
void AddAll(int x, const std::string& text, bool isDouble)
{
    sum += (x + static_cast<int>(text.size())) * (isDouble ? 2 : 1);
}

TEST(KESEventForms, PassArgumentsToFreeFunctions)
{
    KESEvent<int, std::string, bool> event;
    event += Bind<&AddAll>();
    event.Trigger(1, "abc", true);
    // (1 + 3 letters) * 2 = 8.
    EXPECT_EQ(sum, 8);
}

struct Logger : testing::Test {
    LogCapture log;
    std::string heard;
    // Kept as a member so that the destructor can take off the same listener; one left behind
    // would write into a destroyed string.
    Listener<const std::string&> listener{[this](const std::string& text) { heard += text + "|"; }};
    Logger() { KESLogger::onErrorLogged += listener; }
    ~Logger() override { KESLogger::onErrorLogged -= listener; }
};

TEST_F(Logger, WritesTextsAsTheyStandAndFillsPatterns)
{
    KESLogger::LogError("{0} {");
    KESLogger::LogErrorFormat("{0} of {1} {", 3, 7);
    EXPECT_EQ(log.Text(), "error: {0} {\nerror: 3 of 7 {\n");
    EXPECT_EQ(heard, "[VQError] {0} {|[VQError] 3 of 7 {|");
}

TEST_F(Logger, RemovesTheLastOfTwoEqualListeners)
{
    // Unlike KESEvent above, this event takes an equal listener twice. One removal leaves one for
    // y, and the destructor takes that off.
    KESLogger::onErrorLogged += listener;
    KESLogger::LogError("x");
    KESLogger::onErrorLogged -= listener;
    KESLogger::LogError("y");
    EXPECT_EQ(heard, "[VQError] x|[VQError] x|[VQError] y|");
    EXPECT_EQ(log.Text(), "error: x\nerror: y\n");
}

TEST_F(Logger, KeepsWarningsOutOfTheLog)
{
    const Listener<const std::string&> warned([this](const std::string& text) { heard += text; });
    KESLogger::onWarningLogged += warned;
    KESLogger::LogWarning("careful");
    KESLogger::onWarningLogged -= warned;
    EXPECT_EQ(heard, "careful");
    EXPECT_EQ(log.Text(), "");
}

TEST_F(Logger, TellsAboutExceptionsWithTheirDetails)
{
    std::string message;
    std::exception_ptr original;
    const Listener<const std::exception&> listener([&](const std::exception& ex) {
        message = ex.what();
        // Keeps the thrown object alive after the catch block and with its real type, so that it
        // can be rethrown as out_of_range.
        original = dynamic_cast<const KESLogger::VQException&>(ex).originalException;
    });
    KESLogger::onExceptionLogged += listener;
    try {
        throw std::out_of_range("too far");
    } catch (const std::exception& ex) {
        KESLogger::LogExceptionWithDetails("Walk", "It failed", ex);
    }
    KESLogger::onExceptionLogged -= listener;
    EXPECT_TRUE(
        log.Text().starts_with("error: [VQException] Walk : It failed:\nstd::out_of_range : too far\n"));
    EXPECT_EQ(message, "std::out_of_range : too far : Walk : It failed");
    EXPECT_THROW(std::rethrow_exception(original), std::out_of_range);
}

} // namespace
} // namespace vorpex
