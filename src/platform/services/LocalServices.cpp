/*
 * Puts together the set of local services that the game uses, and defines two of them here. The
 * support desk opens a page or a panel and reports its progress as events, while the store review
 * turns requests down. Both read their behaviour from the settings at each call.
 * Services::Current() builds the set on its first call and then returns the same one.
 */
#include "platform/services/Services.h"

#include "platform/device/Settings.h"
#include "platform/services/LocalAnalytics.h"
#include "platform/services/LocalNotifications.h"
#include "platform/services/LocalRemoteConfiguration.h"
#include "platform/services/OpenAddress.h"
#include "platform/services/ServiceLog.h"
#include "platform/services/StandInBehaviour.h"
#include "platform/services/StandInPanel.h"
#include "platform/services/ads/LocalAdvertising.h"

namespace vorpex
{
namespace
{

/// Opens the support page that the settings name, or a panel in its place. One that fails opens nothing, and
/// can't count the replies.
class LocalSupportDesk : public SupportDeskService, public Referable
{
public:
    void Install(const std::string&, const std::string&, const JsonObject&) override { Log("install"); }
    void ShowFaqs(const JsonObject&) override { Show("questions", QUESTIONS_TITLE); }
    void ShowFaqSection(const std::string& section, const JsonObject&) override
    {
        Show("section " + section, QUESTIONS_TITLE);
    }
    void ShowFaqPage(const std::string& page, const JsonObject&) override
    {
        Show("page " + page, QUESTIONS_TITLE);
    }
    void ShowConversation(const JsonObject&) override { Show("conversation", "Messages"); }
    void RequestUnreadCount() override
    {
        // The count is a number when it works but the text "unavailable" when it fails, so whoever
        // handles the event must expect both types.
        const Json count =
            Fails() ? Json("unavailable") : Json(Settings::Shared().Int("services.supportDesk.unreadCount"));
        Report(UNREAD_COUNT_EVENT, {{"count", count}});
    }

private:
    static constexpr const char* QUESTIONS_TITLE = "Questions and answers";

    static StandInBehaviour Behaviour() { return ReadStandInBehaviour("services.supportDesk.behaviour"); }
    static bool Fails() { return Behaviour() == StandInBehaviour::Fails; }
    static void Log(const std::string& call) { LogServiceCall("support desk", call); }
    // A failing desk logs and stops; one that doesn't answer logs the request but opens nothing
    // and reports no events. Otherwise the start of the session is reported before anything opens,
    // and its end afterwards.
    void Show(const std::string& what, const char* title)
    {
        if (Fails())
            return Log("can't show " + what);
        Log("show " + what);
        if (!DoesAnswer(Behaviour()))
            return;
        Report(SESSION_STARTED_EVENT);
        // Shared by both ways out: the panel calls it when it ends, and the last line calls it
        // directly. That line serves an opened page, whose closing isn't awaited, and a panel that
        // couldn't be shown.
        const Listener<StandInPanel::Ending> end(*this, [this](auto) { Report(SESSION_ENDED_EVENT); });
        if (const std::string page = Settings::Shared().Text("services.supportDesk.page"); !page.empty())
            OpenAddress(page);
        else if (StandInPanel::Show({.standsFor = "THE SUPPORT DESK",
                                     .title = title,
                                     .explanation = "The desk would now show its " + what + ".",
                                     .onEnded = end}))
            return;
        end(StandInPanel::Ending::Closed);
    }
    // The data is copied for the other thread, but the event is kept as a bare pointer, so it must
    // be a constant that outlives the call.
    void Report(const char* event, const JsonObject& data = {})
    {
        if (DoesAnswer(Behaviour()))
            AnswerFromOtherThread({*this, [this, event, data] { onEvent(event, data); }});
    }
};

/// There is no store here, so the game asks by itself. One that fails or hangs claims to be there.
class LocalStoreReview : public StoreReviewService
{
public:
    // Claiming to be there lets the game go on to Prepare() and Launch(), where it meets the
    // failure or the silence. A working one says false.
    bool IsAvailable() const override { return Fails() || Behaviour() == StandInBehaviour::Hangs; }
    void Prepare(Listener<Result> onPrepared) override { Refuse(onPrepared); }
    void Launch(Listener<Result> onClosed) override { Refuse(onClosed); }

private:
    static StandInBehaviour Behaviour() { return ReadStandInBehaviour("services.storeReview.behaviour"); }
    static bool Fails() { return Behaviour() == StandInBehaviour::Fails; }
    // Gives Failed when set to fail and Unsupported when working, so no request succeeds.
    static void Refuse(const Listener<Result>& onAnswer)
    {
        if (DoesAnswer(Behaviour()))
            AnswerInTime(onAnswer, Fails() ? Result::Failed : Result::Unsupported);
    }
};

} // namespace

// The order must follow the members of Services, since they are filled by position.
Services Services::Local()
{
    return {MakeLocalAds(),
            MakeLocalAdParameters(),
            MakeLocalEventUpload(),
            MakeLocalRemoteConfiguration(),
            MakeLocalEventData(),
            MakeLocalSessionAnalytics(),
            MakeLocalAppAnalytics(),
            MakeLocalAttribution(),
            MakeLocalCrashReports(),
            std::make_unique<LocalSupportDesk>(),
            std::make_unique<LocalNotifications>(),
            std::make_unique<LocalStoreReview>()};
}

Services& Services::Current()
{
    // Built once, on the first call, even if several threads make it together. Callers share this
    // object by reference, so a service replaced in it is replaced for all of them.
    static Services services = Local();
    return services;
}

} // namespace vorpex
