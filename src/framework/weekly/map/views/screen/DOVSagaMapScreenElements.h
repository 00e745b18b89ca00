// One layout of the event map's screen: header and footer, with the map's world between them.
#pragma once

#include "core/tween/Forward.h"
#include "core/ui/KESMultiLayoutElementBase.h"
#include "framework/weekly/Forward.h"
#include "framework/weekly/data/DOVWeeklyEventBadgeStatus.h"
#include "platform/base/Geometry.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

class DOVIProgressionElementsDataSource;
class DOVSagaMapProgressionElement;
class KESAudioRequest;
class KESLongPressButton;
struct WeeklyEventsSagaMapBadgeNodeConfig;

struct EarnedBadge {
    const DOVWeeklyEventDefinition* eventDefinition;
    const DOVWeeklyEventsData& eventsData;
    DOVWeeklyEventBadgeStatus status;
    bool eventCompleted;
    std::string eventStartYear;
};

class DOVSagaMapScreenElements : public KESMultiLayoutElementBase
{
public:
    /// Canvas units.
    struct Insets {
        float left = 0, top = 0, right = 0, bottom = 0;
    };

    Ref<RectTransform> scrollArea;
    Ref<Button> settingsButton;
    Ref<Button> goalsButton;
    Ref<Button> badgeButton;
    Ref<Button> buttonHome;
    Ref<KESLongPressButton> buttonPlay;

    void Configure(const std::string& locationName, const DOVEventMapTheme& theme,
                   DOVIProgressionElementsDataSource& dataSource);
    void UpdateSafeAreaInsets(Insets unsafe);
    void SetPlayButtonEnabled(bool isEnabled, bool shouldGleam);
    void SetPlayButtonText(const std::string& text, bool isLevelBlocked);
    void SetTimeLeft(const std::string& text);

    // In DOVSagaMapScreenElementsBadge.cpp.
    /// The badge pops up in the middle, then flies into its button. Calls back with false when the widget's
    /// template is missing.
    void PlayWeeklyEventsBadgeEarnedAnimation(const EarnedBadge& badge,
                                              const Listener<bool>& onSequenceCompleted);
    /// Ends it with its callback, and fades its sound.
    void CancelBadgeEarnedAnimation();

    void Describe(FieldVisitor& fields) override;

private:
    bool PrepareBadgeWidget(const EarnedBadge& badge);
    void FadeDimmer(const WeeklyEventsSagaMapBadgeNodeConfig& times);
    std::shared_ptr<KESTweenerBase> CreateBadgePopUp(const EarnedBadge& badge);
    std::shared_ptr<KESTweenerBase> CreateBadgeFlight(const EarnedBadge& badge);

    Ref<DOVSagaMapProgressionElement> progressionElement;
    Ref<TextLabel> locationNameText;
    Ref<TextLabel> textCountdownTimer;
    Ref<RectTransform> headerBackgroundRect;
    std::vector<Ref<RectTransform>> headerContentRects; // one below the other
    Ref<RectTransform> footerBackgroundRect;
    Ref<RectTransform> footerContentRect;
    Ref<Image> headerImage;
    Ref<Image> subheaderImage;
    Ref<Image> footerImage;
    std::vector<Ref<Image>> dividerImages;
    Ref<Image> homeButtonImage;
    Ref<Image> progressionBarImage;
    Ref<Image> playButtonImage;
    Ref<SceneObject> buttonPlayAD;
    Ref<DOVEventBadgeWidget> earnedBadgeWidget; // made when first needed
    float badgeScale = 0.3f;

    Insets appliedInsets;
    std::shared_ptr<KESTweenSequencer> badgeSequence;
    std::shared_ptr<KESAudioRequest> confettiFlutterAudioRequest;
};

} // namespace vorpex
