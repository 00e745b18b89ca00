/*
 * Draws an image's sprite at another scale, fits a world object to its rectangle, and switches a
 * touch catcher on and off. For the sprite, the image's own one is remembered and a rescaled copy
 * is set over it as an override. The copies come from one list for the whole program that holds
 * them weakly, so the images that show them keep them alive.
 */
#include "core/ui/widgets/SmallWidgets.h"

#include "platform/base/Numbers.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"

#include <algorithm>
#include <vector>

namespace vorpex
{
namespace
{
VORPEX_DATA_ASSET(KESStateColors);
VORPEX_COMPONENT(KESUISpriteScale);
VORPEX_COMPONENT(KESRectScaledWorldSpaceObject);
VORPEX_COMPONENT(KESInputBlocker);

/// Scaled sprites are shared as long as somebody shows them.
struct ScaledSprite {
    std::weak_ptr<Sprite> source;
    int hundredths;
    std::weak_ptr<Sprite> scaled;
};
std::vector<ScaledSprite> scaledSprites;

// Copies are matched by source and by scale in hundredths: 1.501 and 1.504 both become 150 and
// share the copy that was made first.
std::shared_ptr<Sprite> GetScaledSprite(const std::shared_ptr<Sprite>& source, float scale)
{
    // Must come before the search, or a match could hand out an expired copy as null.
    std::erase_if(scaledSprites, [](const ScaledSprite& entry) { return entry.scaled.expired(); });
    const int hundredths = RoundToInt(scale * 100);
    for (const ScaledSprite& entry : scaledSprites)
        if (entry.source.lock() == source && entry.hundredths == hundredths)
            return entry.scaled.lock();
    auto scaled = std::make_shared<Sprite>(*source);
    // At scale 2, 100 pixels per unit become 200, so the borders come out half as large.
    scaled->pixelsPerUnit *= scale;
    scaledSprites.push_back({source, hundredths, scaled});
    return scaled;
}
} // namespace

KESStateColors::operator ColorBlock() const
{
    ColorBlock block;
    block.normalColor = normalColor;
    block.highlightedColor = highlightedColor;
    block.disabledColor = disabledColor;
    return block;
}

void KESStateColors::Describe(FieldVisitor& fields)
{
    DataAsset::Describe(fields);
    VORPEX_FIELDS(fields, normalColor, highlightedColor, disabledColor);
}

void KESUISpriteScale::ImageChanged()
{
    if (!targetImage)
        targetImage = Object().GetComponent<Image>();
    if (!targetImage)
        return;
    // Kept apart from the override, so scales don't pile up: SetScale(3) after a scale of 2 gives
    // 3, not 6.
    originalSprite = targetImage->GetSprite();
    SwitchSprite();
}

void KESUISpriteScale::SetScale(float argScale)
{
    scaleAmt = std::clamp(argScale, 0.01f, 100.0f);
    SwitchSprite();
}

void KESUISpriteScale::SwitchSprite()
{
    // Also covers a SetScale that comes before any image was found, when targetImage is still
    // null.
    if (originalSprite)
        targetImage->SetOverrideSprite(GetScaledSprite(originalSprite, scaleAmt));
}

void KESUISpriteScale::ClearSpriteCache()
{
    scaledSprites.clear();
}

void KESUISpriteScale::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, scaleAmt, targetImage);
}

void KESRectScaledWorldSpaceObject::OnRectChanged()
{
    if (!Object().GetRectTransform())
        return;
    const Vector2 size = GetRectTransform().Size();
    Vector2 scale{size.x / referenceSize.x, size.y / referenceSize.y};
    // A rectangle of 200 by 50 at the reference 100 by 100 gives 2 and 0.5; uniform scaling takes
    // 0.5 for both, so the object stays inside.
    if (forceUniformScale)
        scale.x = scale.y = std::min(scale.x, scale.y);
    if (GetTransform().LocalScale().XY() != scale)
        GetTransform().SetLocalScale({scale.x, scale.y, 1});
}

void KESRectScaledWorldSpaceObject::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, referenceSize, forceUniformScale);
}

void KESInputBlocker::BlockInput()
{
    inputBlocker->SetEnabled(true);
    Object().MoveInFrontOfSiblings();
}

void KESInputBlocker::UnblockInput()
{
    inputBlocker->SetEnabled(false);
}

void KESInputBlocker::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, inputBlocker);
}

} // namespace vorpex
