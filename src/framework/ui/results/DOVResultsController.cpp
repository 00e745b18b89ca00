/*
 * Runs the results screen: it hands the content to its layouts and shifts the displayed one to
 * make room for the tray of promoted apps. Init settles which layouts are used and ties their
 * buttons to two stored actions, which can be replaced later. Showing attaches the tray first and
 * opens it once the screen is there; dismissal detaches it, then stops the stars and lets go of
 * the frame rate. The contents move only when ReadyTray finds a tray and DoesLayoutSupportTray
 * agrees.
 */
#include "framework/ui/results/DOVResultsController.h"

#include "core/app/KESAppManager.h"
#include "core/device/KESAppScreenManager.h"
#include "core/device/KESUtilDevice.h"
#include "core/ui/widgets/Buttons.h"
#include "framework/promotion/DOVCrossPromoManager.h"
#include "framework/promotion/views/DOVCrossPromoResultScreenTray.h"
#include "framework/ui/DOVStandardUIManager.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVResultsController);

void DOVResultsController::Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts)
{
    KESPopup::Init(currentLayout, supportedLayouts);
    // The swap comes before the loop below, since an alternate that joined later would get neither
    // its Init nor its button handlers. ShowLayout follows because the layout on display may be
    // one that was just switched off.
    if (ShouldUseAlternatePrefabs(currentLayout)) {
        SwapInAlternatePrefabs();
        ShowLayout(currentLayout);
    }
    ForEachLayout([this](Elements& layout) {
        layout.Init();
        // The handler looks up the stored action when pressed, so SetupButtonOne can replace it
        // without touching the handlers.
        layout.GetButtonOne().onClick += {*this, [this] { delOnButtonOnePressed(); }};
        layout.GetButtonTwo().onClick += {*this, [this] { delOnButtonTwoPressed(); }};
    });
    DisplayedLayout().PositionLeaderboardButton();
}

// Content.

void DOVResultsController::SetSubHeaderText(const std::string& text, bool isNewHighScore)
{
    ForEachLayout(&Elements::SetSubHeaderText, text, isNewHighScore);
}

void DOVResultsController::InsertTableEntries(const DOVResultsData& data)
{
    ForEachLayout(&Elements::InsertTableEntries, data);
}

void DOVResultsController::SetupButtonOne(const std::string& text, Listener<> action)
{
    delOnButtonOnePressed = std::move(action);
    ForEachLayout([&](Elements& layout) { layout.GetButtonOne().label->SetText(text); });
}

void DOVResultsController::SetupButtonTwo(const std::string& text, Listener<> action)
{
    delOnButtonTwoPressed = std::move(action);
    ForEachLayout([&](Elements& layout) { layout.GetButtonTwo().label->SetText(text); });
}

void DOVResultsController::SetNextDealButtonFlashing(bool isFlashing)
{
    ForEachLayout(&Elements::SetNextDealButtonFlashing, isFlashing);
}

// Coming and going.

void DOVResultsController::ViewWillBeShown()
{
    // HoldsTopFrameRate is constantly true, so the hold ends only with the removal in
    // ViewWasDismissed.
    KESAppManager::instance->frameRateLimiter()
        .AddFrameRateLimiterBlocker<&DOVResultsController::HoldsTopFrameRate>(*this);
    if (DOVCrossPromoResultScreenTray* tray = ReadyTray())
        tray->AttachCrossPromoTray();
    // Called without a tray too: the screen is used again, and an earlier showing may have left
    // its contents moved up.
    MakeRoomForTray();
}

void DOVResultsController::ViewWasShown()
{
    SetNextDealButtonFlashing(true);
    if (DOVCrossPromoResultScreenTray* tray = ReadyTray(); tray && DoesLayoutSupportTray()) {
        tray->UpdateTrayOpenedPosition(false);
        tray->OpenCrossPromoTray();
    }
}

void DOVResultsController::ViewWillBeDismissed()
{
    SetNextDealButtonFlashing(false);
    // Does not ask ReadyTray, because a tray that was attached must be detached even if it has
    // since run out of things to show.
    if (DOVCrossPromoResultScreenTray* tray = resultsScreenCrossPromoTray())
        tray->DetachCrossPromoTray();
}

void DOVResultsController::ViewWasDismissed()
{
    ForEachLayout([](Elements& layout) {
        for (const Ref<DOVResultsElementsRow>& row : layout.resultRows)
            row->StopStarRotation(); // it would hold the top frame rate for ever
    });
    KESAppManager::instance->frameRateLimiter()
        .RemoveFrameRateLimiterBlocker<&DOVResultsController::HoldsTopFrameRate>(*this);
}

bool DOVResultsController::HandleBackButtonPressed()
{
    delOnButtonOnePressed();
    return true;
}

void DOVResultsController::HandleLayoutChanged(const KESLayout& layout)
{
    KESPopup::HandleLayoutChanged(layout);
    // Stands before the early return, as the new layout needs this with or without a tray.
    DisplayedLayout().PositionLeaderboardButton();
    DOVCrossPromoResultScreenTray* tray = ReadyTray();
    // An inactive screen leaves the tray alone; ViewWillBeShown makes room at the next showing.
    if (!tray || !Object().IsActiveInScene())
        return;
    if (DoesLayoutSupportTray()) {
        tray->HandleTrayLayoutChanged();
        tray->UpdateTrayOpenedPosition(false);
    }
    MakeRoomForTray();
    // Told in both cases, so the tray also learns of a change to a layout without room.
    tray->UpdateCrossPromoTrayVisibility(DoesLayoutSupportTray());
}

// The tray.

DOVCrossPromoResultScreenTray* DOVResultsController::resultsScreenCrossPromoTray()
{
    const Ref<DOVStandardUIManager> ui = DOVStandardUIManager::dovInstance();
    return ui ? ui->resultsScreenCrossPromoTray.Get() : nullptr;
}

DOVCrossPromoResultScreenTray* DOVResultsController::ReadyTray()
{
    DOVCrossPromoResultScreenTray* tray = resultsScreenCrossPromoTray();
    return tray && tray->IsResultScreenTrayReady() ? tray : nullptr;
}

bool DOVResultsController::ShouldUseAlternatePrefabs(const KESLayout& layout)
{
    const Ref<DOVCrossPromoManager> promotions = DOVCrossPromoManager::instance;
    if (!promotions || !promotions->useAlternateResultScreenUIForCrossPromoTray || !ReadyTray())
        return false;
    // A phone of 16 to 9 has a ratio of 1.78 and passes the cutoff of 1.75; a screen of 3 to 2 has
    // 1.5 and passes only as a tablet.
    return layout.device == KESLayout::LayoutDevices::Tablet ||
           KESUtil::GetScreenAspectRatio() >= GAME_RESULTS_TRAY_SMALL_PHONE_CUTOFF;
}

void DOVResultsController::SwapInAlternatePrefabs()
{
    for (const Element& alternate : alternatePrefabsForCrossPromoTraySupport) {
        // Compares device and orientation alone, so one alternate can replace several layouts.
        const auto isReplaced = [&wanted = alternate->layoutType()](const Element& layout) {
            return layout->layoutType().device == wanted.device &&
                   layout->layoutType().orientation == wanted.orientation;
        };
        const auto first = std::ranges::find_if(instancedElements, isReplaced);
        if (first == instancedElements.end())
            continue;
        // Kept as a number because erasing invalidates the iterator. Nothing before the first
        // match is erased, so the index still fits: with matches at 1 and 3 of four layouts, two
        // remain and the alternate goes in at 1.
        const auto index = first - instancedElements.begin();
        // Hidden before they leave the list, as the controller can't reach them through it
        // afterwards.
        for (const Element& layout : instancedElements)
            if (isReplaced(layout))
                dynamic_cast<Component&>(*layout).Object().SetActive(false);
        std::erase_if(instancedElements, isReplaced);
        instancedElements.insert(instancedElements.begin() + index, alternate);
        usingAlternatePrefabs = true;
    }
}

bool DOVResultsController::DoesLayoutSupportTray() const
{
    // The order of the tests matters: a tablet has room in both orientations, a phone in landscape
    // only with the alternates, and any other phone if it is long enough.
    const KESLayout& layout = KESUIManager::currentLayout;
    if (layout.device == KESLayout::LayoutDevices::Tablet)
        return true;
    if (layout.orientation == KESLayout::LayoutOrientations::Landscape)
        return usingAlternatePrefabs;
    return KESUtil::GetScreenAspectRatio() >= GAME_RESULTS_TRAY_SMALL_PHONE_CUTOFF;
}

void DOVResultsController::MakeRoomForTray()
{
    // Half the height of the tray becomes the new y of the contents: a height of 200 gives 100.
    if (const DOVCrossPromoResultScreenTray* tray = ReadyTray(); tray && DoesLayoutSupportTray())
        DisplayedLayout().AdjustResultsScreenPositionForCrossPromoTray(tray->GetResultsTrayHeight(true) / 2);
    else
        DisplayedLayout().ResetResultsScreenPosition();
}

void DOVResultsController::Describe(FieldVisitor& fields)
{
    KESPopup::Describe(fields);
    VORPEX_FIELDS(fields, alternatePrefabsForCrossPromoTraySupport);
}

} // namespace vorpex
