/*
 * Shows a copy of the image's sprite whose pixels per unit are multiplied by the scale, set as an
 * override so that the original stays on the image. ImageChanged records that original, and
 * SetScale always works from it, so scales do not pile up. Copies are shared among components
 * through a list of weak references.
 */
#include "core/ui/widgets/KESUISpriteScale.h"

#include "platform/base/Numbers.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"

#include <algorithm>
#include <vector>

namespace vorpex
{

VORPEX_COMPONENT(KESUISpriteScale);

namespace
{

/// Scaled sprites are shared as long as somebody shows them.
struct ScaledSprite {
    std::weak_ptr<Sprite> source;
    int hundredths;
    std::weak_ptr<Sprite> scaled;
};
std::vector<ScaledSprite> scaledSprites;

std::shared_ptr<Sprite> GetScaledSprite(const std::shared_ptr<Sprite>& source, float scale)
{
    // Entries whose copy is gone are dropped first, so a match below still has a sprite to return.
    std::erase_if(scaledSprites, [](const ScaledSprite& entry) { return entry.scaled.expired(); });
    // Scales are compared in hundredths: 1.231 and 1.234 both become 123 and share the copy made
    // first.
    const int hundredths = RoundToInt(scale * 100);
    for (const ScaledSprite& entry : scaledSprites)
        if (entry.source.lock() == source && entry.hundredths == hundredths)
            return entry.scaled.lock();
    auto scaled = std::make_shared<Sprite>(*source);
    // At 100 pixels per unit and scale 2 the copy has 200, so a 20 pixel border covers 0.1 units
    // and not 0.2.
    scaled->pixelsPerUnit *= scale;
    scaledSprites.push_back({source, hundredths, scaled});
    return scaled;
}

} // namespace

void KESUISpriteScale::ImageChanged()
{
    if (!targetImage)
        targetImage = Object().GetComponent<Image>();
    if (!targetImage)
        return;
    originalSprite = targetImage->GetSprite();
    SwitchSprite();
}

void KESUISpriteScale::SetScale(float scale)
{
    scaleAmt = std::clamp(scale, 0.01f, 100.0f);
    SwitchSprite();
}

void KESUISpriteScale::SwitchSprite()
{
    // Before ImageChanged has found an image with a sprite, a new scale is only stored.
    if (originalSprite)
        targetImage->SetOverrideSprite(GetScaledSprite(originalSprite, scaleAmt));
}

void KESUISpriteScale::ClearSpriteCache()
{
    // The list owns no sprites, so copies in use live on; later requests make new ones.
    scaledSprites.clear();
}

void KESUISpriteScale::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, scaleAmt, targetImage);
}

} // namespace vorpex
