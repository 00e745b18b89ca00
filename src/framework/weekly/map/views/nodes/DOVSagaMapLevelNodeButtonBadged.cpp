/*
 * Draws a level whose look depends on a badge status as well as on its state. The base class
 * stores the level and calls DrawState, which asks the events manager for that level's status and
 * picks sprites and colours by it. This DrawState replaces the base version entirely, so neither
 * the map theme nor ShowFace is applied here.
 */
#include "framework/weekly/map/views/nodes/DOVSagaMapLevelNodeButtonBadged.h"

#include "framework/weekly/DOVWeeklyEventsManager.h"
#include "framework/weekly/data/DOVWeeklyEventResources.h"
#include "framework/weekly/data/DOVWeeklyEventsData.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVSagaMapLevelNodeButtonBadged);

void ShowTexture(SpriteRenderer& renderer, const std::shared_ptr<Texture>& texture)
{
    // A new sprite is made only for a different texture, so repeated redraws with the same one
    // keep the present sprite.
    if (texture && (!renderer.sprite || renderer.sprite->texture != texture))
        renderer.sprite = Sprite::FromTexture(texture);
}

void DOVSagaMapLevelNodeButtonBadged::UpdateState(int levelNumber, NodeState state, bool)
{
    DOVSagaMapLevelNodeButton::UpdateState(levelNumber, state, true);
}

void DOVSagaMapLevelNodeButtonBadged::DrawState(NodeState state)
{
    DOVWeeklyEventsManager& events = *DOVWeeklyEventsManager::instance;
    const DOVWeeklyEventsData& data = *events.weeklyEventsData;
    const DOVWeeklyEventBadgeStatus status = events.GetBadgeStatusForLevel(displayedLevelNumber);
    const bool isEarned = state == NodeState::Achieved;

    // Lock frame and badge exclude each other: Achieved shows base and outline, the other states
    // show the lock.
    lockParent->SetActive(!isEarned);
    baseSprite->Object().SetActive(isEarned);
    outlineSprite->Object().SetActive(isEarned);
    if (isEarned) {
        // Without a current event or its resources the base keeps its earlier picture, while
        // colour and outline still follow the status.
        if (const auto* event = events.GetCurrentEventDefinition(); event && event->eventResources)
            ShowTexture(*baseSprite, event->eventResources->GetBadgeTextureForStatus(status));
        baseSprite->color = data.GetBadgeColorForStatus(status, false);
        outlineSprite->sprite = data.GetBadgePathFillOutlineForStatus(status);
    } else {
        for (const Ref<SpriteRenderer>& piece : lockSprites)
            piece->color = data.GetBadgeColorForStatus(status, true);
        lockedBadgeSprite->sprite = data.GetBadgeLockedImageForStatus(status);
        // The lock stands open on the current level and closed for Locked and Default.
        ShowLock(state == NodeState::Unlocked);
    }
    // Border and shadow are set for earned and unearned badges alike. The won mark's renderer
    // carries the border here.
    achievedMarker->sprite = data.GetBadgeBorderSpriteForStatus(status);
    achievedMarker->color = data.GetBorderColorForStatus(status);
    shadowSprite->sprite = data.GetBadgeBorderShadowForStatus(status);
}

void DOVSagaMapLevelNodeButtonBadged::Describe(FieldVisitor& fields)
{
    DOVSagaMapLevelNodeButton::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, lockedBadgeSprite);
}

} // namespace vorpex
