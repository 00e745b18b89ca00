/*
 * Pulses one graphic by running a looping tween on the added colour of a material copy. The
 * tweener doubles as the state: it is held while flashing and null at rest. Starting goes through
 * PrepareMaterial, which checks the parts and puts a fresh copy on the graphic; stopping removes
 * the tween and clears the colour, but leaves that copy in place.
 */
#include "core/ui/widgets/KESImageFlasher.h"

#include "core/containers/KESLogger.h"
#include "core/tween/ColorTweeners.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace vorpex
{

VORPEX_COMPONENT(KESImageFlasher);

namespace
{

constexpr const char* COLOR_ADD = "_ColorAdd";

} // namespace

void KESImageFlasher::SetFlashing(bool isFlashing, float flashFullIntensityValue, float flashCycleLength,
                                  float flashFullIntensityTime, bool blockFrameRateLimiter)
{
    // While it flashes, another call with true changes nothing; new intensities or times need a
    // stop first.
    if (isFlashing == (flashTweener != nullptr))
        return;
    if (!isFlashing) {
        const auto flash = std::exchange(flashTweener, nullptr);
        flash->Remove(TweenedValue::StaysAsItIs, OnComplete::IsCalled);
        if (Material* material = flash->Target())
            material->Set(COLOR_ADD, Color::Clear());
        return;
    }

    const std::shared_ptr<Material> material = PrepareMaterial();
    if (!material)
        return;
    flashTweener = KESMaterialColorNamedTweener::Create(
        flashStartingColor, flashFullIntensityColor * flashFullIntensityValue, *material, COLOR_ADD,
        {.duration = flashCycleLength, .style = PlayStyle::Loop});
    // A triangle, then rest: with a peak of 0.2, factor 0.1 gives 0.5, 0.2 gives 1, 0.3 gives 0.5,
    // and from 0.4 on it is 0. A peak of 0 means no flash and avoids the division.
    flashTweener->customEaseMethod = [peak = flashFullIntensityTime](float factor) {
        return peak > 0 ? (peak - std::fabs(std::min(factor, 2 * peak) - peak)) / peak : 0;
    };
    flashTweener->blockFrameRateLimiter = blockFrameRateLimiter;
    flashTweener->Start();
}

std::shared_ptr<Material> KESImageFlasher::PrepareMaterial()
{
    // The order matters: Has is asked only once the material is known to exist.
    const char* problem = !graphic                ? "KESImageFlasher, gameObject:{0}, Missing graphic"
                          : !materialWithColorAdd ? "KESImageFlasher, gameObject:{0}, Missing material"
                          : !materialWithColorAdd->Has(COLOR_ADD)
                              ? "KESImageFlasher, gameObject:{0}, material needs to have a {1} property"
                              : nullptr;
    if (problem) {
        KESLogger::LogErrorFormat(problem, Object().Name(), COLOR_ADD);
        return nullptr;
    }
    // Without a copy the pulse would show on whatever else uses this material.
    const auto material = materialWithColorAdd->Copy();
    material->Set(COLOR_ADD, Color::Clear());
    graphic->SetMaterial(material);
    return material;
}

void KESImageFlasher::OnDestroyed()
{
    if (flashTweener)
        flashTweener->EndTween(); // a loop would run on for ever
}

void KESImageFlasher::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, graphic, materialWithColorAdd, flashStartingColor, flashFullIntensityColor);
}

} // namespace vorpex
