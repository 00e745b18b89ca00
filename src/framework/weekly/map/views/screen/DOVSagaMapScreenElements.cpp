/*
 * Fills in one layout of the event map's screen: its texts, its theme colours and the room it
 * leaves for the map. Configure sets title, progression and colours together, while the play
 * button and the countdown are updated on their own. The safe area can change repeatedly, so the
 * insets applied last are remembered and only the difference is added to the backgrounds. The
 * scroll area is then what remains between header and footer.
 */
#include "framework/weekly/map/views/screen/DOVSagaMapScreenElements.h"

#include "core/ui/widgets/Buttons.h"
#include "framework/weekly/map/DOVEventMapTheme.h"
#include "framework/weekly/map/views/screen/DOVSagaMapProgressionElement.h"
#include "framework/weekly/views/badges/DOVEventBadgeWidget.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVSagaMapScreenElements);

void DOVSagaMapScreenElements::Configure(const std::string& locationName, const DOVEventMapTheme& theme,
                                         DOVIProgressionElementsDataSource& dataSource)
{
    locationNameText->SetText(locationName);
    progressionElement->Init(dataSource);
    headerImage->color = footerImage->color = theme.mapBackgroundColor;
    subheaderImage->color = theme.subheaderColor;
    homeButtonImage->color = theme.buttonColor;
    progressionBarImage->color = theme.progressionColor;
    for (const Ref<Image>& divider : dividerImages)
        divider->color = theme.dividerColor;
}

void DOVSagaMapScreenElements::UpdateSafeAreaInsets(Insets unsafe)
{
    // Backgrounds grow by the change and not by the full inset. If the top inset goes from 0 to
    // 100 and then to 60, the header gains 100 and then loses 40; the same insets twice change
    // nothing.
    const Insets before = std::exchange(appliedInsets, unsafe);
    headerBackgroundRect->SetSizeDelta(headerBackgroundRect->SizeDelta() +
                                       Vector2{0, unsafe.top - before.top});
    footerBackgroundRect->SetSizeDelta(footerBackgroundRect->SizeDelta() +
                                       Vector2{0, unsafe.bottom - before.bottom});

    const auto keepOffTheSides = [&](RectTransform& content) {
        content.SetOffsetMin({unsafe.left, content.OffsetMin().y});
        content.SetOffsetMax({-unsafe.right, content.OffsetMax().y});
    };
    // The header's rows lie below one another, so their heights add up. An inset of 100 with rows
    // of 120 and 80 puts the top of the scroll area 300 down, passed as -300.
    float top = unsafe.top;
    for (const Ref<RectTransform>& content : headerContentRects) {
        keepOffTheSides(*content);
        top += content->Size().y;
    }
    keepOffTheSides(*footerContentRect);
    // The footer background was resized above and its height already holds the bottom inset, so
    // the inset must not be added here again.
    scrollArea->SetOffsetMin({unsafe.left, footerBackgroundRect->Size().y});
    scrollArea->SetOffsetMax({-unsafe.right, -top});
}

void DOVSagaMapScreenElements::SetPlayButtonEnabled(bool isEnabled, bool shouldGleam)
{
    constexpr float GLEAMS_PER_SECOND = 0.319f;
    buttonPlay->SetInteractable(isEnabled);
    // A disabled button never gleams, whatever the caller asks; a speed of 0 stops the effect.
    playButtonImage->OwnMaterial().Set("_GleamSpeed", isEnabled && shouldGleam ? GLEAMS_PER_SECOND : 0.0f);
}

void DOVSagaMapScreenElements::SetPlayButtonText(const std::string& text, bool isLevelBlocked)
{
    buttonPlay->label->SetText(text);
    buttonPlayAD->SetActive(isLevelBlocked);
}

void DOVSagaMapScreenElements::SetTimeLeft(const std::string& text)
{
    textCountdownTimer->SetText(text);
}

void DOVSagaMapScreenElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, scrollArea, settingsButton, goalsButton, badgeButton, buttonHome,
                           buttonPlay, buttonPlayAD, progressionElement, locationNameText,
                           textCountdownTimer);
    VORPEX_REQUIRED_FIELDS(fields, headerBackgroundRect, headerContentRects, footerBackgroundRect,
                           footerContentRect, headerImage, subheaderImage, footerImage, homeButtonImage,
                           progressionBarImage, playButtonImage);
    // These aren't in the required lists. The badge widget in particular may be unset, as
    // PrepareBadgeWidget makes it on first use.
    VORPEX_FIELDS(fields, dividerImages, earnedBadgeWidget, badgeScale);
}

} // namespace vorpex
