// A level in play behind the views of a watchable scene.
#pragma once

#include "support/Stage.h"

namespace vorpex
{

inline void ShowGameBehind(Stage& stage)
{
    SceneObject& game = AssetLibrary::Shared().Load<Template>("Samples/Level")->Instantiate();
    game.FindChild("EventSystem")->Destroy();
    constexpr int OWN_LAYER = 6; // below the stage's views
    game.FindChild("Interface")->SetLayerRecursively(OWN_LAYER);
    game.FindChild("InterfaceCamera")->GetComponent<Camera>()->layerMask = 1u << OWN_LAYER;
    stage.worldCamera->Object().SetActive(false); // the sample brings its own
}

} // namespace vorpex
