/*
 * Serves configuration values from the settings as if a server had sent them. Activate() takes
 * them over and also saves them as text in the key-value store, from where Configure() restores
 * them in a later run. Fetch() changes no values. Each answer passes through Tell(), which applies
 * the behaviour.
 */
#include "platform/services/LocalRemoteConfiguration.h"

#include "platform/device/DeviceFacts.h"
#include "platform/device/KeyValueStore.h"
#include "platform/device/Settings.h"
#include "platform/services/ServiceLog.h"
#include "platform/services/StandInBehaviour.h"

namespace vorpex
{
namespace
{

class LocalRemoteConfiguration : public RemoteConfigurationService
{
public:
    void Configure(std::uint64_t, std::uint64_t, OnDone onDone) override
    {
        // Saved text that doesn't parse gives a default Json and no error.
        active = Json::TryParse(KeyValueStore::Shared().GetText(ACTIVE_VALUES_KEY)).value_or(Json());
        Finish("configure", onDone);
    }
    void Fetch(Interval, OnDone onDone) override { Finish("fetch", onDone); }
    void Activate(OnDone onDone) override
    {
        // If the service fails or doesn't answer, the values active before stay in force and the
        // saved ones aren't touched.
        if (DoesAnswer(Behaviour()) && !Fails()) {
            active = Settings::Shared()["services.remoteConfiguration"];
            KeyValueStore::Shared().SetText(ACTIVE_VALUES_KEY, active.Write());
        }
        Finish("activate", onDone);
    }
    OrderedMap<std::string, Value> Values() const override
    {
        OrderedMap<std::string, Value> values;
        if (const JsonObject* members = active.AsObject())
            for (const auto& [key, value] : *members)
                values[key] = Get(key);
        return values;
    }
    // An absent key and a null value both give a default Value. Texts are returned bare and all
    // else as JSON: the number 5 becomes "5", and true becomes "true".
    Value Get(const std::string& key) const override
    {
        const Json& value = active[key];
        if (value.IsNull())
            return {};
        return {value.AsText() ? *value.AsText() : value.Write(), Source::Remote};
    }
    void RequestInstallationId(Listener<const Answer&> onAnswer) override
    {
        Tell(onAnswer, DeviceFacts::Current().deviceId);
    }
    void RequestToken(Listener<const Answer&> onAnswer) override
    {
        Tell(onAnswer, "local-installation-token");
    }

private:
    static constexpr const char* ACTIVE_VALUES_KEY = "LocalRemoteConfiguration";

    static StandInBehaviour Behaviour()
    {
        return ReadStandInBehaviour("services.remoteConfigurationBehaviour");
    }
    static bool Fails() { return Behaviour() == StandInBehaviour::Fails; }
    // An Answer holds the text first and the error second; one of them is left empty here.
    static void Tell(const Listener<const Answer&>& onAnswer, const std::string& text)
    {
        if (DoesAnswer(Behaviour()))
            AnswerInTime(onAnswer, Fails() ? Answer{"", "The server can't be reached."} : Answer{text, ""});
    }
    // Logs even when no answer will follow, and passes on only the error, which is empty on
    // success.
    static void Finish(const char* call, const OnDone& onDone)
    {
        LogServiceCall("remote configuration", call);
        Tell([onDone](const Answer& answer) { onDone(answer.error); }, "");
    }

    Json active;
};

} // namespace

std::unique_ptr<RemoteConfigurationService> MakeLocalRemoteConfiguration()
{
    return std::make_unique<LocalRemoteConfiguration>();
}

} // namespace vorpex
