#pragma once

#include "core/ui/Forward.h"
#include "platform/draw/Material.h"
#include "platform/scene/Component.h"

#include <memory>

namespace vorpex
{

/// Makes a graphic pulse with an added colour, to draw the eye to a button.
class KESImageFlasher : public Component
{
public:
    /// Each cycle flashes for twice `flashFullIntensityTime` (a part of the cycle) and then rests.
    void SetFlashing(bool isFlashing, float flashFullIntensityValue = 0.9f, float flashCycleLength = 1.5f,
                     float flashFullIntensityTime = 0.2f, bool blockFrameRateLimiter = true);
    void Describe(FieldVisitor& fields) override;

protected:
    void OnDestroyed() override;

private:
    /// A copy of the material for this graphic alone; null, and a message, when something is missing.
    std::shared_ptr<Material> PrepareMaterial();

    Ref<Graphic> graphic;
    std::shared_ptr<Material> materialWithColorAdd; // one with a "_ColorAdd"
    Color flashStartingColor{0, 0, 0, 0};
    Color flashFullIntensityColor{1, 1, 1, 0};
    std::shared_ptr<KESMaterialColorNamedTweener> flashTweener;
};

} // namespace vorpex
