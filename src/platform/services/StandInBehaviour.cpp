#include "platform/services/StandInBehaviour.h"

#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/device/MainThread.h"
#include "platform/device/Settings.h"
#include "platform/scene/World.h"

#include <future>

namespace vorpex
{

StandInBehaviour ReadStandInBehaviour(const std::string& settingKey)
{
    const std::string name = Settings::Shared().Text(settingKey, "works");
    for (const EnumName& row : EnumNames<StandInBehaviour>::ROWS)
        if (EqualsIgnoringCase(row.name, name))
            return static_cast<StandInBehaviour>(row.value);
    LogError(settingKey + " is \"" + name + "\"; it can be works, silent, fails, skips or hangs.");
    Settings::Shared().Set(settingKey, "works"); // reports the error only once
    return StandInBehaviour::Works;
}

static double Now()
{
    // Without a world the clock stands at 0, so an answer with a delay waits until a world has run
    // that long.
    return World::Exists() ? World::Current().Time().sinceStart : 0;
}

static void AnswerAt(double time, const Listener<>& answer)
{
    MainThread::Post([time, answer] { Now() < time ? AnswerAt(time, answer) : answer(); });
}

void AnswerInTime(const Listener<>& answer)
{
    const float seconds = Settings::Shared().Float("services.answerSeconds");
    AnswerAt(Now() + seconds, answer);
    // With a delay of 0.5 s the answers come at 0.5 s and 1 s.
    if (Settings::Shared().Bool("services.answersTwice"))
        AnswerAt(Now() + 2 * seconds, answer);
}

void AnswerFromOtherThread(Listener<> answer)
{
    // get() blocks the main thread until the listener returns, so the listener must not wait for
    // the main thread.
    AnswerInTime(Listener<>([answer = std::move(answer)] { std::async(std::launch::async, answer).get(); }));
}

} // namespace vorpex
