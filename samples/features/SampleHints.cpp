/*
 * Offers hints that name a button to press, shown as text in a banner above the toolbar. On
 * request the useful moves are shown one after another, while an automatic hint shows just the
 * first and makes the hint button flash. The manager supplies the moves and their display, and
 * SampleHints resets it at each deal and exposes its automatic hints as a saved setting. Both
 * kinds of hint are taken down by ClearHints.
 */
#include "samples/features/SampleHints.h"

#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "core/managers/Saved.h"
#include "framework/audio/DOVAudioManager.h"
#include "framework/ui/hints/DOVHintsBannerController.h"
#include "framework/ui/toolbar/DOVToolbarController.h"
#include "samples/game/SampleDeal.h"
#include "samples/game/SampleRows.h"
#include "samples/game/SampleUIManager.h"

namespace vorpex
{
namespace
{

VORPEX_COMPONENT(SampleHints);

constexpr auto HINT_SLOT = DOVToolbarButtonSlot::MidRight;

// The sample's only kind of move. ShowHint casts to it by reference, so a move of another type
// would throw there.
struct ButtonHint : DOVHintMove {
    explicit ButtonHint(LocKey argLabel) : label(argLabel) {}
    LocKey label;
};

void ShowHint(const DOVHintMove& move, const DOVHintsBannerController::Timing& timing,
              Listener<> onFadedOut = {})
{
    constexpr float GAP = 40;
    SampleUIManager& ui = SampleUIManager::Get();
    const std::string button = LocStringExtentions::Get(dynamic_cast<const ButtonHint&>(move).label);
    // Placed anew for each hint, as the toolbar's top may differ between layouts. With the top at
    // 200, the banner goes to 240.
    ui.HintBanner()->SetCanvasPosition(0, ui.GetToolbarTop() + GAP);
    ui.HintBanner()->ShowBannerWithText(LocStringExtentions::Format(LocKey::SAMPLE_HINT_PRESS_X, button),
                                        timing, std::move(onFadedOut));
}

} // namespace

void SampleHintManager::DoFirstUpdate()
{
    SampleUIManager& ui = SampleUIManager::Get();
    const Listener<> request(*this, [this] {
        // The sound plays only if hints were really started; a refused request stays silent.
        if (PerformHints())
            DOVAudioManager::Sounds().hintButtonSound.Play();
    });
    ui.AddToolbarButton(HINT_SLOT, LocKey::DOV_HINT, request);
    // Hints are cancelled both when a view covers the table and when the last view has gone.
    ui.onViewBlocked += Bind<&DOVHintManager::ScheduleCancelHints>(*this);
    ui.onLastViewPopped += Bind<&DOVHintManager::ScheduleCancelHints>(*this);
}

bool SampleHintManager::CanShowHints() const
{
    return SampleDeal::instance->IsInProgress() && !SampleUIManager::Get().WillAnyViewBeShowing();
}

bool SampleHintManager::CanShowAutoHints() const
{
    return areAutoHintsEnabled && CanShowHints() && !ShowingHints();
}

DOVHintManager::Moves SampleHintManager::GetUsefulMovesList() const
{
    Moves moves;
    // A perfect deal leaves only the winning button, any other gives two moves with the score
    // first. The list is never empty, which PerformAutoHint relies on when it takes the front.
    if (!SampleDeal::instance->IsPerfect())
        moves.push_back(std::make_shared<ButtonHint>(LocKey::DOV_SCORE));
    moves.push_back(std::make_shared<ButtonHint>(LocKey::SAMPLE_WIN));
    return moves;
}

void SampleHintManager::PerformSingleHint(const Moves& moves, int moveIndex)
{
    // Each hint starts the next from its fade-out callback: index 0 leads to 1, and after that
    // DoSingleHint is called with 2, which is past a list of two. The index isn't checked here, so
    // the end has to be caught before this method. The callback copies the list, because the
    // reference may be gone by then.
    ShowHint(*moves[moveIndex], {.fadeInSeconds = 0.2f, .showSeconds = 1.2f, .fadeOutSeconds = 0.3f},
             {*this, [=, this] { DoSingleHint(moves, moveIndex + 1); }});
}

void SampleHintManager::PerformAutoHint(const Moves& moves)
{
    autoHintsShowing = true;
    ShowHint(*moves.front(), {.fadeInSeconds = 0.4f, .fadeOutSeconds = -1});
    SampleUIManager::Get().Toolbar()->SetButtonFlashing(HINT_SLOT, true);
}

void SampleHintManager::ClearHints()
{
    // Undoes what either way of showing hints has set up: the flags, the banner and the flashing
    // button.
    hintsShowing = autoHintsShowing = false;
    SampleUIManager::Get().HintBanner()->CancelHintUI();
    SampleUIManager::Get().Toolbar()->SetButtonFlashing(HINT_SLOT, false);
}

void SampleHints::OnDealt()
{
    // The count of requests belongs to one deal, so it starts over here, and a hint left from the
    // previous deal is taken away.
    hints.ClearNumTimesHintsRequested();
    hints.CancelHints();
}

void SampleHints::AddSettings(DOVListViewEntryModels& entries)
{
    entries.push_back(SampleRows::Toggle(LocKey::DOV_AUTO_HINTS, [this] { return hints.areAutoHintsEnabled; },
                                         {*this, [this](bool isOn) { hints.areAutoHintsEnabled = isOn; }}));
}

void SampleHints::ListSaved(Saved& save)
{
    save("AutoHints", hints.areAutoHintsEnabled);
}

} // namespace vorpex
