/*
 * Answers the bar's questions about title, level and experience from the progression manager, or
 * with fixed samples while that isn't initialized.
 */
#include "framework/progression/views/bar/PlayerProgressionSource.h"

#include "core/localization/LocKeys.h"
#include "framework/progression/DOVProgressionManager.h"

namespace vorpex
{

// Asked anew in each getter, so real values replace the samples as soon as the manager is ready.
static const DOVProgressionManager* ReadyPlayer()
{
    return DOVProgressionManager::IsInitialized() ? DOVProgressionManager::instance.Get() : nullptr;
}

std::string PlayerProgressionSource::GetCurrentTitle() const
{
    return ReadyPlayer() ? ReadyPlayer()->GetPlayerTitleWithLevel(false)
                         : LocStringExtentions::Get(LocKey::DOV_ANONYMOUS);
}

std::uint32_t PlayerProgressionSource::GetXpSinceLevel() const
{
    return ReadyPlayer() ? ReadyPlayer()->GetDeltaExpSinceLevel() : 40;
}

std::uint32_t PlayerProgressionSource::GetCurrentLevel() const
{
    return ReadyPlayer() ? ReadyPlayer()->GetDeltaCurrentLevel() : 1;
}

std::uint32_t PlayerProgressionSource::GetXpForLevel(std::uint32_t level) const
{
    // The same for any level; with the 40 points above, the sample bar stands at 40 of 100.
    return ReadyPlayer() ? ReadyPlayer()->GetExpThresholdForLevel(level) : 100;
}

} // namespace vorpex
