#pragma once

#include "framework/weekly/map/views/nodes/DOVSagaMapLevelNodeButton.h"

namespace vorpex
{

/// A level that earns a badge: an empty frame with a lock, and the badge itself once the level is won.
class DOVSagaMapLevelNodeButtonBadged : public DOVSagaMapLevelNodeButton
{
public:
    NodeType type() const override { return NodeType::Badge; }
    /// Always draws, since the badge depends on the level and the event.
    void UpdateState(int levelNumber, NodeState state, bool forceUpdateState) override;
    void Describe(FieldVisitor& fields) override;

protected:
    void DrawState(NodeState state) override;

private:
    Ref<SpriteRenderer> lockedBadgeSprite;
};

/// Shows the whole texture, around its middle. Null keeps the present picture.
void ShowTexture(SpriteRenderer& renderer, const std::shared_ptr<Texture>& texture);

} // namespace vorpex
