#pragma once

#include "core/tween/Forward.h"
#include "engine/Forward.h"
#include "platform/draw/Forward.h"
#include "platform/ui/Forward.h"

namespace vorpex
{
// session/ and economy/
class BubbleColorDefinitions;
class BubbleGameLogic;
class BubbleInventoryManager;
class BubbleScore;
class BubbleScoringParameters;
class BubbleScreenColorScheme;

// board/
class BubbleAnimationParameters;
class BubbleBoardView;
class BubbleDefinitions;
class BubblePowerUpDefinitionData;
class BubbleView;
class BulletBubbleView;

// shooter/
class BubbleFingerSwipeHintEffect;
class BubbleGameScreenFooterController;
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
class BubbleScreenTransitionAnimationParameters;
struct BubbleScreenLayoutValues;

// ui/
class BubbleGameScreenHeaderController;
class BubbleUIAnimationParameters;
class BubbleUIManager;

using TweenerPtr = std::shared_ptr<KESTweenerBase>;
} // namespace vorpex
