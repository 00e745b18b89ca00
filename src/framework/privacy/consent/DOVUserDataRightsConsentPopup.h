#pragma once

#include "core/localization/LocKey.h"
#include "platform/base/Listener.h"
#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"
#include "platform/ui/PointerEvents.h"

namespace vorpex
{

/// A popup of the loading scene: a legal text with links, and up to two buttons. There is no view stack yet
/// and no tween manager, so it shows by being activated, and pops in by itself. The links "TOS" and "PP" in
/// its text open the terms of service and the privacy policy.
class DOVUserDataRightsConsentPopup : public Component, public PointerHandler
{
public:
    struct Actions {
        Listener<> accept;
        Listener<> back;     // decline, or return to the popup before
        Listener<> ccpaLink; // the link "CCPA" in the text
        Listener<> anyTap;   // on a button or a link, besides its own action
    };

    DOVUserDataRightsConsentPopup() { RequestFrames(); }

    /// The app's name fills "{0}" in the text.
    void Init(const std::string& appName, const Actions& argActions);
    void ShowPopup();
    void HidePopup();

    bool Handles(PointerEventKind kind) const override { return kind == PointerEventKind::Click; }
    void OnPointerClick(const PointerEvent& event) override;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnFrame(float seconds) override;

private:
    void FollowLink(std::string_view linkId) const;
    void ShowPopIn();

    LocKey bodyKey{};
    bool isBodyTranslated = false; // else it is English for everyone
    Ref<Transform> panel;
    Ref<TextLabel> body;
    Ref<ScrollView> scrollRectLegalInfo; // around the body
    Ref<Button> acceptButton;
    Ref<Button> backButton;
    Actions actions;
    float shownSeconds = 0;
};

} // namespace vorpex
