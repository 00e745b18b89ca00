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
inline std::shared_ptr<Sprite> GetSpriteWithBoosterType(const std::vector<BoosterTypeImageMapping>& list,
                                                        BubblePreLevelBoosterType type)
{
    const auto found = std::ranges::find(list, type, &BoosterTypeImageMapping::type);
    return found != list.end() ? found->boosterImage : nullptr;
}

} // namespace vorpex
