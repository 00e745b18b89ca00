/*
 * Runs one legal popup from its opening to a tap on a link. Init fills the text, wires the buttons
 * and keeps the actions that FollowLink calls later. ShowPopup resets the scroll position and the
 * clock, after which OnFrame advances shownSeconds and ShowPopIn turns it into the panel's scale.
 * A click passes through OnPointerClick, which looks for a link under it, to FollowLink, which
 * chooses where it leads.
 */
#include "framework/privacy/consent/DOVUserDataRightsConsentPopup.h"

#include "core/localization/LocString.h"
#include "core/tween/TweenEasing.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/ScreenPoints.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"
#include "platform/ui/controls/ScrollView.h"
#include "services/privacy/KESUserDataRightsManager.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVUserDataRightsConsentPopup);

namespace
{

constexpr float POP_IN_SECONDS = 0.32f;
constexpr float POP_IN_START_SCALE = 0.8f;

} // namespace

void DOVUserDataRightsConsentPopup::Init(const std::string& appName, const Actions& argActions)
{
    using namespace LocStringExtentions;
    body->SetText(vorpex::Format(isBodyTranslated ? Get(bodyKey) : GetEnglish(bodyKey), appName));
    // Set comes before +=, so that anyTap joins each button's own action instead of being replaced
    // by it.
    acceptButton->onClick.Set(argActions.accept);
    backButton->onClick.Set(argActions.back);
    acceptButton->onClick += argActions.anyTap;
    backButton->onClick += argActions.anyTap;
    actions = argActions;
}

void DOVUserDataRightsConsentPopup::ShowPopup()
{
    Object().SetActive(true);
    // The text starts at the same end at every showing, wherever the player had scrolled to
    // before.
    scrollRectLegalInfo->SetNormalizedPosition(Axis::Vertical, 1);
    // Restarting the clock replays the pop-in, and drawing it at once gives the panel its start
    // scale before the next frame.
    shownSeconds = 0;
    ShowPopIn();
}

void DOVUserDataRightsConsentPopup::HidePopup()
{
    Object().SetActive(false);
}

void DOVUserDataRightsConsentPopup::OnFrame(float seconds)
{
    if (shownSeconds >= POP_IN_SECONDS)
        return;
    // The clamp makes the last step land exactly on the end: at 0.30 seconds, a frame of 0.05
    // gives 0.32 and not 0.35, so the panel comes to rest at scale 1.
    shownSeconds = std::min(shownSeconds + seconds, POP_IN_SECONDS);
    ShowPopIn();
}

void DOVUserDataRightsConsentPopup::ShowPopIn()
{
    // BackOut runs from 0 to 1 and passes 1 on the way, so the panel grows from 0.8 to slightly
    // above full size and then settles.
    const float scale =
        std::lerp(POP_IN_START_SCALE, 1.0f, TweenEasings::BackOut(shownSeconds / POP_IN_SECONDS));
    panel->SetLocalScale(scale);
}

void DOVUserDataRightsConsentPopup::OnPointerClick(const PointerEvent& event)
{
    // A link that is scrolled out of view lies under the title or the buttons.
    if (!event.camera ||
        !RectangleContainsScreenPoint(scrollRectLegalInfo->Viewport(), event.position, *event.camera))
        return;
    // Without a point on the body, or without a link at that point, the click is dropped.
    const auto point = ScreenPointToLocalPoint(body->GetRectTransform(), event.position, *event.camera);
    if (const std::string* link = point ? body->LinkAt(*point) : nullptr)
        FollowLink(*link);
}

void DOVUserDataRightsConsentPopup::FollowLink(std::string_view linkId) const
{
    // The tap is reported before the id is compared, so it goes out even for an id that no branch
    // below knows.
    actions.anyTap();
    if (linkId == "TOS")
        KESUserDataRightsManager::ShowTermsOfService();
    else if (linkId == "PP")
        KESUserDataRightsManager::ShowPrivacyPolicy();
    else if (linkId == "CCPA")
        actions.ccpaLink();
}

void DOVUserDataRightsConsentPopup::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, panel, body, scrollRectLegalInfo, acceptButton, backButton);
    VORPEX_FIELDS(fields, bodyKey, isBodyTranslated);
}

} // namespace vorpex
