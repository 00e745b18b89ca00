// The log view, behind a link in the settings. It lists what has happened in this run's deals.
#include "core/time/KESDateTime.h"
#include "framework/ui/DOVStandardLazyLoadingDefinitions.h"
#include "framework/ui/log/DOVLogViewController.h"
#include "platform/base/Format.h"
#include "samples/game/SampleDeal.h"
#include "samples/game/SampleFeature.h"
#include "samples/game/SampleRows.h"
#include "samples/game/SampleUIManager.h"

namespace vorpex
{

// The history lives in this component and is not listed for saving, so it starts empty with each
// run.
class SampleLog : public SampleFeature
{
public:
    void OnDealt() override { Note("Dealt"); }
    void OnScored() override { Note(Format("Scored: {0} points", SampleDeal::instance->score())); }
    void OnWon(SampleEnding&) override
    {
        Note(Format("Won after {0:F1} s", SampleDeal::instance->seconds()));
    }
    void OnLost(SampleEnding&) override
    {
        Note(Format("Lost after {0:F1} s", SampleDeal::instance->seconds()));
    }

    void AddSettings(DOVListViewEntryModels& entries) override
    {
        const auto link = std::make_shared<DOVListViewEntryModelLink>();
        link->name = "Log"; // for testers, in every language
        link->onSelected = Bind<&SampleLog::ShowLog>(*this);
        entries.push_back(link);
    }

private:
    static constexpr std::size_t MOST_STATEMENTS = 200;

    void Note(const std::string& text)
    {
        // The time is fixed when the event happens, not when the view is opened.
        history.insert(history.begin(), Format("{0:HH:mm:ss}  {1}", KESDateTime::Now(), text));
        // Cuts from the end, where the oldest statements are: with 200 kept, the next makes 201
        // and the last one drops out. The min matters while the list is short, since resizing 3
        // entries to 200 would add 197 empty ones.
        history.resize(std::min(history.size(), MOST_STATEMENTS));
    }

    void ShowLog()
    {
        SampleUIManager& ui = SampleUIManager::Get();
        auto& view = *ui.InstantiateMultiLayoutUI<DOVLogViewController>(ui.PrefabDefs().debugLogViewPath);
        // Returns a copy of the history as it stands at each call, so the view can work through
        // its list while Note goes on inserting at the front.
        view.getLogHistory = [this] { return history; };
        // Empties the feature's own list, so what was cleared is also gone when the view is opened
        // again.
        view.onLogCleared = {*this, [this] { history.clear(); }};
        view.delOnDoneButtonPressed = {view, [&ui, &view] { ui.DismissView(view); }};
        ui.ShowView(view, {.answersTaps = AnswersTaps::Soon});
    }

    std::vector<std::string> history; // the newest first
};
VORPEX_COMPONENT(SampleLog);

} // namespace vorpex
