// The bubble or shot that an instruction popup shows. The caller owns each new view.
#pragma once

#include "engine/level/InstructionPopupType.h"
#include "game/Forward.h"

namespace vorpex::InstructionPreview
{

/// The bubble or charged power-up that the type introduces.
SceneObject& GetInstructionPopupPreviewObject(InstructionPopupType type);
BubbleView& GetBubbleView(const BubblePtr& bubble);
BulletBubbleView& GetBulletBubbleView(BulletBubbleType type);

} // namespace vorpex::InstructionPreview
