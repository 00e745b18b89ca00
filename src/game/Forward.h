// Nearly every file of the game includes this one. A new feature gets a Forward.h in its own folder.
#pragma once

#include "core/tween/Forward.h"
#include "engine/Forward.h"
#include "platform/draw/Forward.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

// data/, session/ and economy/
class BubbleColorDefinitions;
class BubbleDefinitions;
class BubbleGameLogic;
class BubbleInventoryManager;
class BubblePowerUpDefinitionData;
class BubbleScore;
class BubbleScoringParameters;
class BubbleScreenColorScheme;
class BubbleScreenTransitionAnimationParameters;
class BubbleUIAnimationParameters;

// board/
class BubbleAnimationParameters;
class BubbleBoardView;
class BubbleView;
class BulletBubbleView;

// shooter/ and hud/
class BubbleFingerSwipeHintEffect;
class BubbleGameScreenFooterController;
class BubbleGameScreenHeaderController;
class ButtonPowerUp;
class GuideLineView;
class ShootingWidgetView;
class WorldSpaceButton2D;

// screens/
class BubbleBackground;
class BubbleBackgroundGameplay;
class BubbleBannerAdController;
class BubbleGameplayScreen;
class BubbleScreenBase;
class BubbleScreenController;
class BubbleScreenLayoutParameters;
struct BubbleScreenLayoutValues;

// ui/
class BubbleUIManager;

using TweenerPtr = std::shared_ptr<KESTweenerBase>;

} // namespace vorpex
