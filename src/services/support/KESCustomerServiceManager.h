// Help for the player: questions and answers, conversations with the support team, and mail.
#pragma once

#include "core/containers/KESDynamicKeyValuePair.h"
#include "core/managers/KESSingletonBehaviour.h"
#include "platform/base/Json.h"

namespace vorpex
{

class KESICustomerServiceEventHandler
{
public:
    virtual ~KESICustomerServiceEventHandler() = default;
    virtual void HandleOnCustomerServiceResponseReceived(int count) = 0;
    virtual void HandleOnUnreadMessageCountFetched(int count) = 0;
    virtual void HandleCustomerServiceSessionBegan() = 0;
};

/// Installs the desk when it is created, with the account under "support" in the settings. Every screen of
/// the desk gets the metadata: facts about device, app and game, to which any feature may add.
class KESCustomerServiceManager : public KESSingletonManagerBehaviour<KESCustomerServiceManager>
{
public:
    /// `{"Coins", [] { return ToText(Coins()); }}`: the getter runs each time the metadata is read.
    using MetaDataEntry = KESDynamicKeyValuePair<std::string, std::string>;
    using MetaDataList = std::vector<MetaDataEntry>;

    void ShowFaqs();
    void ShowFaqSection(const std::string& section);
    void ShowFaqPage(const std::string& publishID);
    void ContactUs();
    /// Opens the mail program, with the metadata as the mail's text.
    void ComposeCustomerServiceEmail();
    virtual std::string GetSupportURL() const;

    // Each of these callbacks runs once, in a later frame.
    void GetUnreadMessagesCount(const Listener<int>& callback = {});
    void IsCustomerServiceResponseWaiting(const Listener<bool>& callback);
    void AddHelpshiftSessionEndedListener(const Listener<>& action);
    void SetEventHandler(Ref<KESICustomerServiceEventHandler> handler);

    /// Appends, also keys that are there already.
    void RegisterMetaData(const MetaDataList& list);
    /// Appends new keys, and replaces the entries whose values differ.
    void UpdateMetaData(const MetaDataList& list);
    void UpdateMetaData(const MetaDataEntry& pair);
    /// Texts by key. Of entries with one key the last counts; a getter that throws is logged and left out.
    JsonObject GetCurrMetaData() const;
    virtual std::vector<std::string> TagInformation() const;
    static JsonObject GetHelpshiftConfigurationValues();
    virtual JsonObject GetHelpshiftCustomMetaData() const;

    // What the desk reports. It calls the lower-case ones by their names, with the count as text.

    /// May be called on any thread.
    virtual void HandleHelpshiftEvent(const std::string& eventName, const JsonObject& eventData);
    void DidReceiveUnreadMessagesCount(int count);
    void DidReceiveInAppNotificationCount(int count);
    void didReceiveUnreadMessagesCount(std::string_view count);
    void didReceiveInAppNotificationCount(std::string_view count);
    void helpshiftSessionBegan();
    void HelpshiftSessionEndedCB();

    void DoFirstUpdate() override {}
    void DoUpdate(const KESTimeVals&) override {}

protected:
    void OnCreated() override;
    static std::string YesOrNo(bool value) { return value ? "Yes" : "No"; }

private:
    static MetaDataList DeviceMetaData();
    void Install();
    void HandleEventOnMainThread(const std::string& eventName, const JsonObject& eventData);
    void HandleUnreadCountEvent(const JsonObject& eventData);

    Ref<KESICustomerServiceEventHandler> customerServiceEventHandler;
    MetaDataList metaData;
    std::vector<Listener<int>> onNotificationCountFetched;
    std::vector<Listener<>> onHelpshiftSessionEnded;
    int currentMessageCount = 0;
};

} // namespace vorpex
