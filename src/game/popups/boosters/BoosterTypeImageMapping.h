#pragma once

#include "game/economy/PreLevelBoosters.h"
#include "platform/draw/Texture.h"

#include <algorithm>
#include <memory>
#include <vector>

namespace vorpex
{

/// The picture that a popup shows for one booster.
struct BoosterTypeImageMapping {
    BubblePreLevelBoosterType type = BubblePreLevelBoosterType::Invalid;
    std::shared_ptr<Sprite> boosterImage;

    void Describe(FieldVisitor& fields) { VORPEX_REQUIRED_FIELDS(fields, type, boosterImage); }
};

/// Null for a booster without a picture.
inline std::shared_ptr<Sprite> GetSpriteWithBoosterType(const std::vector<BoosterTypeImageMapping>& argList,
                                                        BubblePreLevelBoosterType argType)
{
    const auto found = std::ranges::find(argList, argType, &BoosterTypeImageMapping::type);
    return found != argList.end() ? found->boosterImage : nullptr;
}

} // namespace vorpex
