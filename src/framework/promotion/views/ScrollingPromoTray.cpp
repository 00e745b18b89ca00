/*
 * Chooses which promotion buttons stand in a scrolling row, shows the page reached with pips and
 * finds out which buttons are in view. Opening the tray, or a button that becomes ready while it
 * is open, rebuilds activeCrossPromoButtons and from it the page count. Scrolling then moves the
 * pips and, once the tray rests open, offers the visible buttons to ClaimImpression, where a
 * subclass decides whether they count. Indices given to subclasses refer to the shown buttons, not
 * to crossPromoButtons.
 */
#include "framework/promotion/views/ScrollingPromoTray.h"

#include "core/app/KESAppManager.h"
#include "framework/promotion/DOVCrossPromoManager.h"
#include "framework/promotion/views/DOVCrossPromoButton.h"
#include "platform/device/Input.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"
#include "platform/ui/controls/ScrollView.h"
#include "platform/ui/layout/LayoutElement.h"
#include "platform/ui/layout/LayoutGroup.h"

#include <algorithm>
#include <cmath>

namespace vorpex
{
namespace
{

constexpr float TOP_FRAME_RATE_SECONDS_AFTER_SCROLLING = 0.2f;
/// A button counts as seen when this point of its width is in view.
constexpr float SEEN_POINT_OF_BUTTON = 0.75f;

} // namespace

void ScrollingPromoTray::Init(Listener<> onChanged, Listener<> onClosed)
{
    // Has to be set before anything else, since ScrollingContent dereferences it.
    scrollView = trayContentContainer->GetComponent<ScrollView>();
    scrollView->onValueChanged += Bind<&ScrollingPromoTray::OnScroll>(*this);
    ScrollingContent().SetAnchoredPosition({});
    // A tray may have no pips: allPips then stays empty and ShowPipsAt has nothing to do. Inactive
    // ones are included because the parent may just have been switched off.
    if (pipParent) {
        pipParent->SetActive(pipsEnabled);
        for (Image* pip : pipParent->GetComponentsInChildren<Image>(SceneObject::Inactive::Include))
            allPips.emplace_back(pip);
    }
    DOVCrossPromoTrayElements::Init(std::move(onChanged), std::move(onClosed));
}

RectTransform& ScrollingPromoTray::ScrollingContent() const
{
    return *scrollView->content;
}

// The buttons.

bool ScrollingPromoTray::IsCrossPromoTrayReady() const
{
    return std::ranges::any_of(crossPromoButtons,
                               [](const auto& button) { return button->IsCrossPromoButtonReady(); });
}

void ScrollingPromoTray::OnTrayWillOpen()
{
    hasSentAnalyticsEvent = false;
    ChooseActiveButtons();
}

void ScrollingPromoTray::HandleButtonReady()
{
    // A closed tray needs no update, as its next opening chooses the buttons anew.
    if (IsTrayOpen()) { // a new download has arrived, and moves the others
        ChooseActiveButtons();
        ShieldFromTouches(0);
    }
    DOVCrossPromoTrayElements::HandleButtonReady();
}

void ScrollingPromoTray::ChooseActiveButtons()
{
    activeCrossPromoButtons.clear();
    for (std::size_t index = 0; index < crossPromoButtons.size(); ++index) {
        const auto& button = crossPromoButtons[index];
        // The limit applies to places in the full list, not to ready buttons. With a limit of 5
        // and the third button not ready, four are shown and the sixth doesn't move up.
        const bool isShown = index < ButtonLimit() && button->IsCrossPromoButtonReady();
        button->Object().SetActive(isShown);
        if (isShown)
            activeCrossPromoButtons.push_back(button);
    }
    UpdatePipAmount();
}

void ScrollingPromoTray::TriggerImpressionOnVisibleButtons()
{
    const RectTransform& row = ScrollingContent();
    // Both edges of the view are measured from the row's left end. A row 1000 wide with pivot 0.5
    // and x 500 gives left 0, and a view of 400 gives right 400. Five buttons have their points at
    // 150, 350, 550, 750 and 950, so the first two are seen.
    const float left = row.Size().x * row.Pivot().x - row.AnchoredPosition().x;
    const float right = left + GetBlockingUIRectTransform().Size().x;
    const int count = static_cast<int>(activeCrossPromoButtons.size());
    for (int index = 0; index < count; ++index) {
        const float place = (index + SEEN_POINT_OF_BUTTON) / count * row.Size().x;
        // ClaimImpression comes last because it may record the button as counted.
        if (left < place && place < right && ClaimImpression(index))
            activeCrossPromoButtons[index]->ImpressionAction();
    }
}

// Scrolling.

void ScrollingPromoTray::OnScroll(Vector2 position)
{
    if (KESAppManager::instance)
        KESAppManager::instance->frameRateLimiter().ResetTimer(TOP_FRAME_RATE_SECONDS_AFTER_SCROLLING);
    ShowPipsAt(position.x);
    if (!IsTrayInteractable())
        return;
    // Only a finger on the tray makes it a scroll by hand; a glide, or a row that rolls on after
    // release, doesn't.
    if (!Input::Touches().empty() && IsScreenPointOnTray(Input::Touches().front().position))
        HandleScrolledByHand();
    TriggerImpressionOnVisibleButtons();
}

void ScrollingPromoTray::HandleScrolledByHand()
{
    if (!std::exchange(hasSentAnalyticsEvent, true))
        DOVCrossPromoManager::instance->trayScrolled.Trigger();
}

// The pips.

int ScrollingPromoTray::PipCountFor(const RowMeasures& row)
{
    // The first button needs no spacing before it and is counted apart. With a tray of 640,
    // buttons of 120, spacing 20 and padding 20, floor(500 / 140) + 1 = 4 are visible: 4 buttons
    // give no pips, 8 give two and 9 give three.
    const float step = row.buttonWidth + row.spacing;
    if (step <= 0)
        return 0;
    const float visible = std::floor((row.trayWidth - row.buttonWidth - row.leftPadding) / step) + 1;
    const auto count = static_cast<float>(row.numButtons);
    return 2 * visible < count ? 3 : visible < count ? 2 : 0;
}

void ScrollingPromoTray::UpdatePipAmount()
{
    // front() below needs at least one button. The page count stays as it was.
    if (activeCrossPromoButtons.empty())
        return;
    // A short row fills the view, so that its buttons stand in the middle.
    ScrollingContent().Object().GetOrAddComponent<LayoutElement>().SetMinWidth(
        scrollView->Viewport().Size().x);
    pageCount = PipCountFor({
        .numButtons = static_cast<int>(activeCrossPromoButtons.size()),
        .buttonWidth = activeCrossPromoButtons.front()->GetRectTransform().Size().x,
        .spacing = trayButtonsLayoutGroup->Spacing(),
        .leftPadding = static_cast<float>(trayButtonsLayoutGroup->Padding().left),
        .trayWidth = trayRootContainer->Size().x,
    });
    ShowPipsAt(scrollView->NormalizedPosition().x);
}

void ScrollingPromoTray::ShowPipsAt(float position)
{
    // With three pages, 0.5 gives page 1, and 1.0 would give 3 but is held to 2. With no pages the
    // result is -1, which matches no pip, and all are hidden.
    const int page = std::min(static_cast<int>(Clamp01(position) * pageCount), pageCount - 1);
    for (int index = 0; index < std::ssize(allPips); ++index) {
        allPips[index]->Object().SetActive(index < pageCount);
        allPips[index]->color = index == page ? pipOnColor : pipOffColor;
    }
}

void ScrollingPromoTray::Describe(FieldVisitor& fields)
{
    DOVCrossPromoTrayElements::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, trayButtonsLayoutGroup);
    VORPEX_FIELDS(fields, pipsEnabled, pipParent, pipOnColor, pipOffColor);
}

} // namespace vorpex
