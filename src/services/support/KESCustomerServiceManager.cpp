/*
 * Connects the game with the support desk service: it opens the desk's screens, asks for unread
 * counts and passes the desk's events on to waiting listeners and one optional handler. Creation
 * registers the metadata getters, installs the desk and then hooks up its events. Events are moved
 * to the main thread and told apart by name there. Listeners wait in two lists, and the next count
 * or session end empties its list while calling them. The mail route sends the same metadata
 * without the desk.
 */
#include "services/support/KESCustomerServiceManager.h"

#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "core/managers/KESThreadManager.h"
#include "platform/base/Numbers.h"
#include "platform/base/Ranges.h"
#include "platform/base/Text.h"
#include "platform/device/Settings.h"
#include "platform/services/OpenAddress.h"
#include "platform/services/Services.h"
#include "services/notifications/KESNotification.h"
#include "services/web/KESNetworkingManager.h"

#include <algorithm>
#include <utility>

namespace vorpex
{

VORPEX_COMPONENT(KESCustomerServiceManager);

static SupportDeskService& Desk()
{
    // Looked up at every call. The platform must have set a desk by then, since the pointer is
    // followed directly.
    return *Services::Current().supportDesk;
}

void KESCustomerServiceManager::OnCreated()
{
    KESSingletonBehaviour::OnCreated();
    RegisterMetaData(DeviceMetaData());
    // The tags are joined when the metadata is read, not here, so a subclass's TagInformation is
    // used and "new user" drops out once its period is over.
    RegisterMetaData({{"tags", [this] { return Join(TagInformation(), ","); }}});
    Install();
    Desk().onEvent.Set(Bind<&KESCustomerServiceManager::HandleHelpshiftEvent>(*this));
}

void KESCustomerServiceManager::Install()
{
    const Settings& settings = Settings::Shared();
    const std::string appID = settings.Text("support.appId");
    const std::string domainName = settings.Text("support.domainName");
    // If one of the three settings is empty, the desk isn't installed and an error is logged;
    // OnCreated still goes on to set the event handler.
    if (appID.empty() || domainName.empty() || settings.Text("support.apiKey").empty())
        return KESLogger::LogError("KESCustomerServiceManager needs app id");
    Desk().Install(appID, domainName, GetHelpshiftConfigurationValues());
}

JsonObject KESCustomerServiceManager::GetHelpshiftConfigurationValues()
{
    return {{"notificationIcon", KESNotification::DEFAULT_SMALL_ICON_NAME},
            {"notificationLargeIcon", "app_icon"},
            {"enableInAppNotification", true},
            {"enableContactUs", "ALWAYS"}};
}

JsonObject KESCustomerServiceManager::GetHelpshiftCustomMetaData() const
{
    JsonObject details = GetHelpshiftConfigurationValues();
    // The metadata is nested under its own key beside the configuration values. The getters run
    // here, so each screen gets the facts as they are when it opens.
    details["customMetadata"] = GetCurrMetaData();
    return details;
}

// Screens.

void KESCustomerServiceManager::ShowFaqs()
{
    Desk().ShowFaqs(GetHelpshiftCustomMetaData());
}

void KESCustomerServiceManager::ShowFaqSection(const std::string& section)
{
    Desk().ShowFaqSection(section, GetHelpshiftCustomMetaData());
}

void KESCustomerServiceManager::ShowFaqPage(const std::string& publishID)
{
    Desk().ShowFaqPage(publishID, GetHelpshiftCustomMetaData());
}

void KESCustomerServiceManager::ContactUs()
{
    Desk().ShowConversation(GetHelpshiftCustomMetaData());
}

void KESCustomerServiceManager::ComposeCustomerServiceEmail()
{
    // Sorts the member list itself, ignoring case. The sort must be stable: entries with the same
    // key keep their order, so the one added last still wins in GetCurrMetaData.
    std::ranges::stable_sort(metaData, {},
                             [](const MetaDataEntry& entry) { return ToLowerAscii(entry.key); });
    std::string body;
    for (const auto& [key, value] : GetCurrMetaData())
        body += Format("{0} : {1}\n", key, value.TextOr(""));
    const std::string subject = Format("{0} Support", LocStringExtentions::GetEnglish(LocKey::APP_NAME));
    // Subject and body are encoded because a raw "&" or line break in a value would break up the
    // address.
    OpenAddress(Format("mailto:{0}?subject={1}&body={2}", Settings::Shared().Text("support.mailAddress"),
                       KESNetworkingManager::UrlEncode(subject), KESNetworkingManager::UrlEncode(body)));
}

std::string KESCustomerServiceManager::GetSupportURL() const
{
    return Settings::Shared().Text("addresses.support");
}

// Replies and sessions.

void KESCustomerServiceManager::GetUnreadMessagesCount(const Listener<int>& callback)
{
    // A listener that is already waiting isn't added twice, but the count is requested every time.
    // One reply serves all who wait.
    if (!Contains(onNotificationCountFetched, callback))
        onNotificationCountFetched.push_back(callback);
    Desk().RequestUnreadCount();
}

void KESCustomerServiceManager::IsCustomerServiceResponseWaiting(const Listener<bool>& callback)
{
    GetUnreadMessagesCount([callback](int count) { callback(count > 0); });
}

void KESCustomerServiceManager::AddHelpshiftSessionEndedListener(const Listener<>& action)
{
    if (!Contains(onHelpshiftSessionEnded, action))
        onHelpshiftSessionEnded.push_back(action);
}

void KESCustomerServiceManager::SetEventHandler(Ref<KESICustomerServiceEventHandler> handler)
{
    customerServiceEventHandler = std::move(handler);
}

void KESCustomerServiceManager::HandleHelpshiftEvent(const std::string& eventName,
                                                     const JsonObject& eventData)
{
    // The name and data are copied, as this runs after the caller has returned. The manager may be
    // gone by then, hence the check of the instance.
    KESThreadManager::ExecuteOnMainThread([eventName, eventData] {
        if (instance)
            instance->HandleEventOnMainThread(eventName, eventData);
    });
}

void KESCustomerServiceManager::HandleEventOnMainThread(const std::string& eventName,
                                                        const JsonObject& eventData)
{
    if (eventName == SupportDeskService::UNREAD_COUNT_EVENT)
        HandleUnreadCountEvent(eventData);
    else if (eventName == SupportDeskService::SESSION_STARTED_EVENT)
        helpshiftSessionBegan();
    else if (eventName == SupportDeskService::SESSION_ENDED_EVENT)
        HelpshiftSessionEndedCB();
}

void KESCustomerServiceManager::HandleUnreadCountEvent(const JsonObject& eventData)
{
    // Three cases: a missing "count" means 0, a number or a numeric text is parsed, and anything
    // else leaves this empty. Waiting listeners then still get 0, but the remembered count stays.
    std::optional<int> count = 0;
    if (const Json* value = eventData.Find("count"))
        count = ParseInt(value->TextOr(value->Write()));
    DidReceiveUnreadMessagesCount(count.value_or(0));
    if (!count)
        return;
    // Only a changed, positive count is announced. With 2 remembered, 3 is announced and a second
    // 3 is not; 0 is silent but remembered, so a later 3 is announced again.
    if (*count > 0 && *count != currentMessageCount)
        DidReceiveInAppNotificationCount(*count);
    currentMessageCount = *count;
}

void KESCustomerServiceManager::DidReceiveUnreadMessagesCount(int count)
{
    // The list is emptied before the first call, so a listener that asks again from inside its
    // callback waits for the next reply instead of changing the list being walked.
    for (const Listener<int>& listener : std::exchange(onNotificationCountFetched, {}))
        listener(count);
}

void KESCustomerServiceManager::DidReceiveInAppNotificationCount(int count)
{
    if (customerServiceEventHandler)
        customerServiceEventHandler->HandleOnCustomerServiceResponseReceived(count);
}

void KESCustomerServiceManager::didReceiveUnreadMessagesCount(std::string_view count)
{
    // Text that is no number counts as 0. Unlike the event route, this one also tells the handler
    // of the fetched count and leaves currentMessageCount alone.
    const int number = ParseInt(count).value_or(0);
    DidReceiveUnreadMessagesCount(number);
    if (customerServiceEventHandler)
        customerServiceEventHandler->HandleOnUnreadMessageCountFetched(number);
}

void KESCustomerServiceManager::didReceiveInAppNotificationCount(std::string_view count)
{
    if (const std::optional<int> number = ParseInt(count))
        DidReceiveInAppNotificationCount(*number);
    else
        KESLogger::LogErrorFormat("The support desk's count of replies, \"{0}\", is no number.", count);
}

void KESCustomerServiceManager::helpshiftSessionBegan()
{
    if (customerServiceEventHandler)
        customerServiceEventHandler->HandleCustomerServiceSessionBegan();
}

void KESCustomerServiceManager::HelpshiftSessionEndedCB()
{
    for (const Listener<>& listener : std::exchange(onHelpshiftSessionEnded, {}))
        listener();
}

} // namespace vorpex
