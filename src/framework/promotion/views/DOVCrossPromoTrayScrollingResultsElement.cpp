/*
 * Runs the tray for the results screen, which opens with a scroll, a bounce of its buttons or no
 * animation. Init finds the holder among the parents, and the holder then decides on impressions
 * and supplies the timing of the bounce. Once the tray has arrived, OnTrayOpen asks the selector
 * for an animation and keeps its sequence, so that closing or destroying the tray can cancel it.
 */
#include "framework/promotion/views/DOVCrossPromoTrayScrollingResultsElement.h"

#include "core/tween/KESTweenSequencer.h"
#include "core/tween/TransformTweeners.h"
#include "framework/promotion/DOVCrossPromoManager.h"
#include "framework/promotion/views/DOVCrossPromoResultScreenTray.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"
#include "platform/ui/TouchCatcher.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVCrossPromoTrayScrollingResultsElement);

namespace
{

constexpr const char* RESULTS_SCREEN_TAG_PREFIX = "results-";
constexpr std::size_t PULSE_ANIMATION_BUTTON_COUNT = 5;

void OnTrayClickedDuringAnimation()
{
    DOVCrossPromoManager::instance->trayClickedDuringAnimation.Trigger();
}

} // namespace

void DOVCrossPromoTrayScrollingResultsElement::Init(Listener<> onReady, Listener<> onClosed)
{
    holder = Object().GetComponentInParents<DOVCrossPromoResultScreenTray>();
    // The tags are changed before the base Init, which initialises the buttons. A tag that already
    // has the prefix is left alone, so it never gets it twice.
    for (const auto& button : crossPromoButtons)
        if (!button->crossPromoTag.starts_with(RESULTS_SCREEN_TAG_PREFIX))
            button->crossPromoTag.insert(0, RESULTS_SCREEN_TAG_PREFIX);
    inputBlocker->Object().GetOrAddComponent<Button>().onClick += Bind<&OnTrayClickedDuringAnimation>();
    ScrollingPromoTray::Init(std::move(onReady), std::move(onClosed));
}

void DOVCrossPromoTrayScrollingResultsElement::SetTrayBackgroundColor(Color color)
{
    trayBackgroundImg->color = color;
}

float DOVCrossPromoTrayScrollingResultsElement::GetResultsTrayHeight() const
{
    return trayBackgroundImg->GetRectTransform().Size().y;
}

bool DOVCrossPromoTrayScrollingResultsElement::ClaimImpression(int index)
{
    return holder->AttemptTriggerPromoImpression(index);
}

void DOVCrossPromoTrayScrollingResultsElement::ReportTrayImpression()
{
    // This runs before OnTrayOpen picks an animation, so the reported type comes from the holder
    // and not from a running sequence.
    DOVCrossPromoManager::instance->ResultsTrayOpenImpression(holder->GetTrayOpenImpressionAnimationType());
}

void DOVCrossPromoTrayScrollingResultsElement::OnTrayWillOpen()
{
    // Each opening starts with the blocker off; only a bounce turns it on.
    inputBlocker->SetEnabled(false);
    // With pips, it opens where the player left it.
    if (!pipsEnabled)
        ScrollingContent().SetAnchoredPosition({});
    ScrollingPromoTray::OnTrayWillOpen();
}

// The opening animation.

ResultsTrayOpenAnimType DOVCrossPromoTrayScrollingResultsElement::DefaultOpenAnimType(
    const DOVCrossPromoTrayScrollingResultsElement& tray)
{
    // Scrolling wins over the pulse setting when both are wanted.
    if (tray.shouldAutoScroll)
        return ResultsTrayOpenAnimType::Scroll;
    return DOVCrossPromoManager::instance->pulseAnimationOnResultsScreenPromo
               ? ResultsTrayOpenAnimType::Bounce
               : ResultsTrayOpenAnimType::None;
}

void DOVCrossPromoTrayScrollingResultsElement::OnTrayOpen()
{
    const auto sequence = std::make_shared<KESTweenSequencer>();
    switch (resultsTrayOpenAnimSelector(*this)) {
    case ResultsTrayOpenAnimType::None:
        // Returns before the sequence is stored, so there is nothing to cancel later.
        return;
    case ResultsTrayOpenAnimType::Scroll:
        AddScroll(*sequence);
        break;
    case ResultsTrayOpenAnimType::Bounce:
        AddBounce(*sequence);
        break;
    }
    openTweenSequenceController = sequence;
    sequence->StartSequence();
}

void DOVCrossPromoTrayScrollingResultsElement::AddScroll(KESTweenSequencer& sequence)
{
    RectTransform& row = ScrollingContent();
    constexpr float SECONDS = 1;
    // The row starts a quarter of its width too far left and glides to its beginning: 1200 wide,
    // it moves from -300 to 0.
    sequence.AddTweener(KESAnchoredPositionTweener::Create(
        {-row.Size().x / 4, 0}, {}, row, {.duration = SECONDS, .easing = TweenEasing::QuadOut}));
    ShieldFromTouches(SECONDS);
}

void DOVCrossPromoTrayScrollingResultsElement::AddBounce(KESTweenSequencer& sequence)
{
    inputBlocker->SetEnabled(true);
    // The blocker goes off at cleanup whatever the two flags say. The lambda holds the blocker
    // itself and not this tray.
    sequence.onSequenceCleanup +=
        {*inputBlocker, [blocker = inputBlocker](bool, bool) { blocker->SetEnabled(false); }};
    // With three buttons shown three pulse, with eight only the first five. Each starts one
    // in-between delay after its neighbour: with a start delay of 0.5 and 0.1 between, the third
    // begins at 0.7.
    const std::size_t count = std::min(PULSE_ANIMATION_BUTTON_COUNT, activeCrossPromoButtons.size());
    for (std::size_t index = 0; index < count; ++index)
        activeCrossPromoButtons[index]->AnimateButtonPulse(
            sequence, holder->pulse, holder->startAnimDelay + index * holder->buttonAnimInBetweenDelay);
}

void DOVCrossPromoTrayScrollingResultsElement::CancelOpenTweenSequence()
{
    // The member is emptied before the cancel, so a second call, as when a closed tray is
    // destroyed, does nothing.
    if (const auto sequence = std::exchange(openTweenSequenceController, nullptr))
        sequence->CancelSequence();
}

void DOVCrossPromoTrayScrollingResultsElement::Describe(FieldVisitor& fields)
{
    ScrollingPromoTray::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, trayBackgroundImg, inputBlocker);
}

} // namespace vorpex
