#pragma once

#include "game/map/Forward.h"
#include "game/screens/BubbleScreenBase.h"
#include "game/session/stage/SessionMap.h"

namespace vorpex
{

/// The screen between levels: the level map with its cameras, background, header and footer.
class BubbleSagaMapScreen : public BubbleScreenBase, public SessionMap
{
public:
    /// Null before the screens exist.
    static Ref<BubbleSagaMapScreen> instance();

    Ref<BubbleSagaMap> SagaMap() const { return sagaMap; }
    Camera& ScreenCamera() const override { return *sagaMapCamera; }
    Transform& CameraRig() const { return *cameraRig; }
    BubbleBackground& Background() const { return *background; }
    CanvasGroup& SagaMapHeaderPanel() const { return *sagaMapHeaderPanel; }
    CanvasGroup& SagaMapFooterPanel() const { return *sagaMapFooterPanel; }

    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals& timeVals) override;
    void ShowImmediately() override { Toggle(true); }
    void HideImmediately() override { Toggle(false); }
    /// The first layout puts the map at the current level; later ones leave it where it is.
    void UpdateLayout(const BubbleScreenLayoutValues& values) override;
    void SetCameraOrthographicSize(float size) override;
    void OnScreenTransitionStateChanged(bool isPlaying) override;

    // Called by the level session.

    void UpdateStarsCountText(int totalStars) override;
    void RefreshSagaMap() override;

    void Describe(FieldVisitor& fields) override;

private:
    void Toggle(bool isShown);

    // Set by the scene.
    Ref<Transform> cameraRig;
    Ref<Camera> sagaMapCamera;
    Ref<Camera> sagaMapForegroundCamera; // for effects above the interface
    Ref<BubbleSagaMap> sagaMap;
    Ref<BubbleBackground> background;
    Ref<CanvasGroup> sagaMapHeaderPanel;
    Ref<CanvasGroup> sagaMapFooterPanel;

    bool initializedScrollerSize = false;
};

} // namespace vorpex
