// A level in play behind the views of a watchable scene.
#pragma once

#include "support/Stage.h"

namespace vorpex
{

inline void ShowGameBehind(Stage& stage)
{
    SceneObject& game = AssetLibrary::Shared().Load<Template>("Samples/Level")->Instantiate();
    game.FindChild("EventSystem")->Destroy();
    constexpr int ownLayer = 6; // below the stage's views
    game.FindChild("Interface")->SetLayerRecursively(ownLayer);
    game.FindChild("InterfaceCamera")->GetComponent<Camera>()->layerMask = 1u << ownLayer;
    stage.worldCamera->Object().SetActive(false); // the sample brings its own
}

} // namespace vorpex
