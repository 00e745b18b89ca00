/*
 * Shows a sprite far behind the map and drifts it by shifting the texture offset of its material.
 * InitBackground must run first: it makes the material that the offset is written to, and until
 * then resizing and drifting do nothing.
 */
#include "framework/weekly/map/views/DOVSagaMapBackground.h"

#include "platform/draw/Camera.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/Transform.h"

#include <cmath>

namespace vorpex
{

VORPEX_COMPONENT(DOVSagaMapBackground);

void DOVSagaMapBackground::InitBackground()
{
    constexpr float BACKGROUND_Z_DEPTH = 300;
    if (backgroundMaterial)
        return;
    GetTransform().SetLocalPosition({GetTransform().LocalPosition().x, 0, BACKGROUND_Z_DEPTH});
    std::shared_ptr<Material>& material = backgroundSpriteRenderer->material;
    // Works on a copy, so that the drifting offset doesn't reach other renderers that use the same
    // material.
    backgroundMaterial = material = (material ? material : Material::Default())->Copy();
}

void DOVSagaMapBackground::SetBackgroundTexture(const std::shared_ptr<Sprite>& background)
{
    if (!background)
        return;
    background->texture->SetWrap(Texture::Wrap::Repeat);
    backgroundSpriteRenderer->sprite = background;
}

void DOVSagaMapBackground::ResizeWithRect(const Rect& rectToFill)
{
    if (backgroundMaterial)
        backgroundSpriteRenderer->size = backgroundVignette->size = rectToFill.Size();
}

void DOVSagaMapBackground::UpdateMaterialOffset(float offset)
{
    if (!backgroundMaterial)
        return;
    const Vector2 before = backgroundMaterial->TextureOffset();
    // The texture repeats, so dropping whole picture heights changes nothing on screen and keeps
    // the number small. At a scrollSpeed of 0.1, moving 2 units from -0.9 gives -1.1, which is
    // stored as -0.1.
    backgroundMaterial->SetTextureOffset({before.x, std::fmod(before.y - offset * scrollSpeed, 1.0f)});
}

void DOVSagaMapBackground::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    fields.Required("backgroundCamera", _backgroundCamera);
    VORPEX_REQUIRED_FIELDS(fields, backgroundSpriteRenderer, backgroundVignette);
    VORPEX_FIELDS(fields, scrollSpeed);
}

} // namespace vorpex
