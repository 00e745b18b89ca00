#include "platform/services/StandInBehaviour.h"

#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/device/MainThread.h"
#include "platform/device/Settings.h"

#include <future>

namespace vorpex
{

StandInBehaviour ReadStandInBehaviour(const std::string& settingKey)
{
    const std::string name = Settings::Shared().Text(settingKey, "works");
    for (const EnumName& row : EnumNames<StandInBehaviour>::rows)
        if (EqualsIgnoringCase(row.name, name))
            return static_cast<StandInBehaviour>(row.value);
    LogError(settingKey + " is \"" + name + "\"; it can be works, silent, fails, skips or hangs.");
    Settings::Shared().Set(settingKey, "works"); // told once
    return StandInBehaviour::Works;
}

void AnswerFromOtherThread(Listener<> answer)
{
    MainThread::Post([answer = std::move(answer)] { std::async(std::launch::async, answer).get(); });
}

} // namespace vorpex
