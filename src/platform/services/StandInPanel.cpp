/*
 * Shows a panel from a template in one of two modes, chosen by the content's seconds. With seconds
 * it counts down frame by frame and ends by itself; without them it is a page that takes the focus
 * from the game and replaces the page before it. The close button, the Escape key, the countdown
 * and a newer page all lead to End, which removes the panel and then tells the listener.
 */
#include "platform/services/StandInPanel.h"

#include "platform/base/Numbers.h"
#include "platform/device/Input.h"
#include "platform/scene/Describe.h"
#include "platform/scene/Template.h"
#include "platform/scene/World.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{

VORPEX_COMPONENT(StandInPanel);

Ref<StandInPanel> StandInPanel::Show(Content argContent)
{
    const auto source =
        World::Exists() ? AssetLibrary::Shared().Load<Template>("services/StandInPanel") : nullptr;
    StandInPanel* panel = source ? source->Instantiate<StandInPanel>() : nullptr;
    if (panel)
        panel->Begin(std::move(argContent));
    return panel;
}

void StandInPanel::Begin(Content argContent)
{
    content = std::move(argContent);
    secondsLeft = content.seconds;
    standsFor->SetText("STAND-IN FOR " + content.standsFor);
    title->SetText(content.title);
    explanation->SetText(content.explanation);
    countdown->Object().SetActive(!IsPage());
    track->SetActive(!IsPage());
    card->onClick += content.onClicked;
    closeButton->onClick += {*this, [this] { End(Ending::Closed); }};
    World::Current().BeforeFrames(Bind<&StandInPanel::CoverGame>(*this));
    if (!IsPage()) {
        ShowTimeLeft();
        return RequestFrames();
    }
    // The new page is stored before the earlier one ends. The earlier page's End then no longer
    // finds itself in currentPage, and doesn't give the focus back to the game under the new page.
    if (const Ref<StandInPanel> earlier = std::exchange(currentPage, Ref<StandInPanel>(*this)))
        earlier->End(Ending::Closed);
}

void StandInPanel::CoverGame()
{
    // Checked before each frame, so a focus that returns while the page is open is taken away
    // again.
    if (IsPage() && World::Current().HasFocus())
        World::Current().Focus(false);
    Input::TakeTouches();
    if (!Input::WentDown("Escape"))
        return;
    Input::Take("Escape");
    End(Ending::Closed);
}

void StandInPanel::OnFrame(float)
{
    secondsLeft -= World::Current().Time().unscaledSeconds;
    if (secondsLeft > 0)
        ShowTimeLeft();
    else
        End(Ending::TimeIsUp);
}

void StandInPanel::ShowTimeLeft()
{
    // Rounded up, so 0 never shows while time is left: with 1.5 of 6 seconds left, the label says
    // 2 and the bar is filled to 0.75.
    countdown->SetText(std::to_string(ToInt(std::ceil(secondsLeft))));
    progress->SetAnchors({0, 0}, {1 - secondsLeft / content.seconds, 1});
}

void StandInPanel::End(Ending ending)
{
    // Compared while the panel still exists. It is false for a countdown and for a replaced page,
    // which leave the focus as it is.
    const bool isGameUncovered = currentPage == this;
    Object().Destroy();
    if (isGameUncovered)
        World::Current().Focus(true);
    content.onEnded(ending);
}

void StandInPanel::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, standsFor, title, explanation, countdown, progress, track, card,
                           closeButton);
}

} // namespace vorpex
