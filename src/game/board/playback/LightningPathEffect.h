#pragma once

#include "game/board/playback/BubbleSpecialEffects.h"
#include "platform/draw/LineRenderer.h"

#include <memory>
#include <vector>

namespace vorpex
{

class BubbleChainPath;

/// The lightning that leaves a popped lightning bubble. Bolts run along the lightning's paths, each from its
/// fork.
class LightningPathEffect : public BubbleViewSpecialEffectBase
{
public:
    void Initialize(const Origin& origin) override;
    TweenerPtr GetEffectTweener(float delay) override;
    void Describe(FieldVisitor& fields) override;

private:
    struct LightningRendererPath;
    void AddLine(const std::shared_ptr<BubbleChainPath>& chainPath);

    Ref<LineRenderer> templateLineRenderer; // its width curve has keys for the taper and the tip
    float taperLength = 1.5f;
    float taperWidthFactor = 0.1f;
    int branchNumEndCapVertices = 1;
    std::vector<std::shared_ptr<LightningRendererPath>> linePaths;
};

} // namespace vorpex
