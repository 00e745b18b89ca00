/*
 * Declares the widgets of one layout of the popup before a level, and the setters through which
 * its controller fills them. The controller applies most setters to each layout, so that they show
 * the same content, but switches the flames for the displayed one.
 */
#pragma once

#include "game/popups/level/BubbleLevelPopupElements.h"
#include "platform/draw/Forward.h"
#include "platform/ui/Forward.h"

#include <string>
#include <vector>

namespace vorpex
{

class BubblePreLevelBoostersView;
struct KESTimeVals;

/// The parts of the popup before a level.
class LevelStartElements : public BubbleLevelPopupElements
{
public:
    /// Long side by short side: on squarer screens there is no room for the flames.
    float aspectRatioCutoffToDisableFireGraphic = 1.75f;

    void Init();
    void DoUpdate(const KESTimeVals& timeVals);

    void SetHeaderText(const std::string& text);
    void SetBodyText(const std::string& text);
    void SetPlayButtonText(const std::string& text);
    // Takes any count: 0 or less fills no star, 3 or more fills all three.
    void SetNumStarsEarned(int count);
    // The image shares ownership of the texture, so a snapshot outlives the rig that made it.
    void SetLevelPreviewTexture(const std::shared_ptr<Texture>& texture);
    void SetLevelPreviewAspectRatio(float widthByHeight);
    void SetChallengeLevelFireObjectsActive(bool isActive);
    void SetPlayButtonCallback(const Listener<>& callback);
    void SetExitButtonCallback(const Listener<>& callback);

    void Describe(FieldVisitor& fields) override;

private:
    // Laid over a star's own sprite as an override, so an unearned star needs no second sprite
    // here.
    std::shared_ptr<Sprite> starFilledSprite;
    Ref<Image> leftStarImage;
    Ref<Image> centerStarImage;
    Ref<Image> rightStarImage;
    Ref<TextLabel> headerText;
    Ref<TextLabel> bodyText;
    Ref<TextLabel> playButtonText;
    Ref<Button> exitButton;
    Ref<Button> playButton;
    Ref<BubblePreLevelBoostersView> preLevelBoostersView;
    Ref<RawImage> levelPreviewImage;
    std::vector<Ref<SceneObject>> challengeHeaderFireObjectsToDisable;
};

} // namespace vorpex
