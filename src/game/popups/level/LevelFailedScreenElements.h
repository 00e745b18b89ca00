#pragma once

#include "game/popups/level/BubbleLevelPopupElements.h"
#include "platform/ui/Forward.h"

#include <string>

namespace vorpex
{

class BubblePreLevelBoostersView;
struct KESTimeVals;

/// The parts of the popup after a lost level.
class LevelFailedScreenElements : public BubbleLevelPopupElements
{
public:
    void Init();
    void DoUpdate(const KESTimeVals& timeVals);

    void SetLevelText(const std::string& text);
    /// The picture reminds a player who has power-ups of them.
    void SetPowerupState(bool hasPowerUps);
    void SetExitButtonCallback(const Listener<>& callback);
    void SetMapButtonCallback(const Listener<>& callback);
    void SetReplayButtonCallback(const Listener<>& callback);

    void Describe(FieldVisitor& fields) override;

private:
    Ref<TextLabel> levelTextField;
    Ref<TextLabel> tryAgainTextField;
    Ref<SceneObject> standardDecorations;
    Ref<SceneObject> powerupDecorations;
    Ref<Button> exitButton;
    Ref<Button> mapButton;
    Ref<Button> largeReplayButton;
    Ref<BubblePreLevelBoostersView> preLevelBoostersView;
};

} // namespace vorpex
