// The restless player in the sample, with all features of the frameworks.
//     RestlessSample [cases] [first case] [--trace]
//
// After each burst an orderly player must get back to the table, score and win. Experience is never lost, not
// even by a kill, and only the end of a deal counts as a win.
#include "framework/progression/DOVProgressionManager.h"
#include "platform/base/AssetFiles.h"
#include "platform/base/Format.h"
#include "restless/RestlessPlayer.h"
#include "samples/game/SampleAppManager.h"
#include "samples/game/SampleDeal.h"
#include "samples/game/SampleUIManager.h"
#include "support/Folders.h"
#include "support/ShownParts.h"

namespace vorpex
{
namespace
{

class RestlessSamplePlayer : public RestlessPlayer
{
public:
    explicit RestlessSamplePlayer(RestlessRun& run)
        : RestlessPlayer(run, "Sample"), experience(run.diary["experience"].LongOr(0))
    {
    }

private:
    static SampleDeal& deal() { return *SampleDeal::instance; }
    static bool IsLoaded() { return KESAppManager::instance && KESAppManager::instance->FirstUpdatePerformed(); }
    static bool IsAtTable()
    {
        return IsLoaded() && deal().IsInProgress() && !SampleUIManager::Get().IsViewDisplayed();
    }

    std::string ScreenName() const override { return IsLoaded() && deal().IsInProgress() ? "table" : "ending"; }

    void CheckFrame() override
    {
        if (!IsLoaded())
            return;
        const DOVProgressionManager& progress = *DOVProgressionManager::instance;
        const std::int64_t now = (std::int64_t(progress.playerLevel) << 32) + progress.exp;
        if (now < std::exchange(experience, now))
            throw std::runtime_error(Format("experience fell to {0} in level {1}", progress.exp, progress.playerLevel));
    }
    void NoteEnding(Ending) override { run.diary["experience"] = experience; }

    void MakeProgress() override
    {
        if (IsAtTable())
            TapOnTable(chance.OneOf({"Score", "Score", "Win"}));
        else
            Frames(10, SLOW_FRAME_SECONDS);
    }

    void CheckThatItCanBePlayed() override
    {
        PlayUntil("a move", "Score", [] { return deal().moves(); });
        PlayUntil("a win", "Win", [] { return deal().gamesWon; });
        if (chance.OneIn(2))
            Until("the next deal", IsAtTable, [this] { LeaveView(); });
    }

    /// Taps a button of the table, and leaves whatever covers it, until the count rises by one.
    void PlayUntil(std::string_view what, const char* button, const std::function<int()>& count)
    {
        bool hasRisen = false;
        Until(what, [&] { return hasRisen; }, [&] {
            if (!IsAtTable())
                return LeaveView();
            const int before = count();
            TapOnTable(button);
            hasRisen = count() == before + 1;
        });
    }

    void TapOnTable(const char* button)
    {
        Tap(MiddleOf(ShownPart(SampleUIManager::Get().GetUiRoot()->Object(), button)));
    }

    /// By the back key; what ignores that, by any of its buttons.
    void LeaveView()
    {
        Frames(4, SLOW_FRAME_SECONDS);
        if (!IsLoaded() || !TopView() || SampleUIManager::Get().IsViewAnimating())
            return;
        const SceneObject* view = TopView();
        PressBackKey();
        Frames(4, SLOW_FRAME_SECONDS);
        if (TopView() == view)
            Tap(AnyControl());
    }

    std::int64_t experience; // the level in the upper half, so that more is always larger
};

} // namespace
} // namespace vorpex

int main(int argumentCount, char** arguments)
{
    using namespace vorpex;
    std::vector<Path> folders = AssetFolders();
    folders.push_back(SourceFolder() / "samples/assets");
    SetAssetFolders(folders);
    return PlayRestlessCases(argumentCount, arguments,
                             [](RestlessRun& run) { return std::make_unique<RestlessSamplePlayer>(run); });
}
