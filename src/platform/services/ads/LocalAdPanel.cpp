#include "platform/services/ads/LocalAdPanel.h"

#include "platform/base/Numbers.h"
#include "platform/device/Input.h"
#include "platform/scene/Describe.h"
#include "platform/scene/Template.h"
#include "platform/scene/World.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{
VORPEX_COMPONENT(LocalAdPanel);

Ref<LocalAdPanel> LocalAdPanel::Show(Ad ad)
{
    const auto source = AssetLibrary::Shared().Load<Template>("ads/StandInPanel");
    LocalAdPanel* panel = source ? source->Instantiate<LocalAdPanel>() : nullptr;
    if (panel)
        panel->Begin(std::move(ad));
    return panel;
}

void LocalAdPanel::Begin(Ad newAd)
{
    // Stored first, because ShowTimeLeft and the click listeners below read it.
    ad = std::move(newAd);
    secondsLeft = ad.seconds;
    title->SetText(ad.title);
    explanation->SetText(ad.explanation);
    ShowTimeLeft();
    card->onClick += ad.onClicked;
    closeButton->onClick += {*this, [this] { End(Ending::ClosedEarly); }};
    World::Current().BeforeFrames(Bind<&LocalAdPanel::TakeBackKey>(*this));
    RequestFrames();
}

/// The game behind the ad must not see the key.
void LocalAdPanel::TakeBackKey()
{
    if (!Input::WentDown("Escape"))
        return;
    Input::Take("Escape");
    End(Ending::ClosedEarly);
}

void LocalAdPanel::OnFrame(float)
{
    // Unscaled time keeps the ad running even when the game slows down or stops its own time.
    secondsLeft -= World::Current().Time().unscaledSeconds;
    if (secondsLeft > 0)
        ShowTimeLeft();
    else
        End(Ending::Watched);
}

void LocalAdPanel::ShowTimeLeft()
{
    countdown->SetText(std::to_string(ToInt(std::ceil(secondsLeft))));
    // The ad's length must be above zero, since it divides here. With 1 of 4 seconds left, the bar
    // is filled to 0.75.
    progress->SetAnchors({0, 0}, {1 - secondsLeft / ad.seconds, 1});
}

void LocalAdPanel::End(Ending ending)
{
    Object().Destroy();
    // The listener is read from this component after Destroy, so the component's memory has to
    // outlast this call.
    ad.onEnded(ending);
}

void LocalAdPanel::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, title, explanation, countdown, progress, card, closeButton);
}

} // namespace vorpex
