// Choosing and showing burst offers.
#include "framework/promotion/DOVCrossPromoManager.h"

#include "core/app/KESAppManager.h"
#include "core/assets/KESFileAssetLoader.h"
#include "core/device/KESUtilDevice.h"
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "core/ui/KESUIManager.h"
#include "platform/base/Ranges.h"
#include "platform/base/Text.h"

#include <algorithm>

namespace vorpex
{
namespace
{

constexpr std::size_t MAX_SEEN_X_HISTORY = 30;

// The app manager is needed only when the placeholder occurs; other texts come back unchanged.
std::string GetXPromoTextReplace(const std::string& text)
{
    constexpr std::string_view PLACEHOLDER = "<!GameName!>";
    if (text.find(PLACEHOLDER) == std::string::npos)
        return text;
    return ReplaceAll(text, PLACEHOLDER, KESAppManager::instance->GetAppTitle());
}

// The placeholder is replaced in the fallback text too, not just in a configured label.
std::string BurstButtonText(const std::string& label, LocKey fallback)
{
    return GetXPromoTextReplace(label.empty() ? LocStringExtentions::Get(fallback) : label);
}

} // namespace

// Enables bursts even when the configuration holds no valid offer; GetValidGetXPromoForDate then
// returns null. Asking for the pictures here matters because an offer without a cached one isn't
// shown.
void DOVCrossPromoManager::InitializeCpxBurstFromConfig(const Json& config)
{
    activeGetX = DOVCrossPromoGetXData::AllIn(config);
    for (DOVCrossPromoGetXData& offer : activeGetX)
        offer.CacheImage(*crossPromoImageCache);
    cpxBurstConfigured = true;
}

// Withdraws running offers that the new configuration drops or changes, and adds none. With A and
// B active and a changed A, the same B and a new C coming, only B stays.
void DOVCrossPromoManager::FilterActiveGetXWithNextConfig(const Json& next)
{
    const std::vector<DOVCrossPromoGetXData> coming = DOVCrossPromoGetXData::AllIn(next);
    std::erase_if(activeGetX, [&coming](const DOVCrossPromoGetXData& offer) {
        const auto successor = std::ranges::find(coming, offer.id, &DOVCrossPromoGetXData::id);
        return successor == coming.end() || offer.HasSignificantDifference(*successor);
    });
}

// The picture must already be cached, so an offer whose download is still running is passed over
// and can qualify at a later call.
bool DOVCrossPromoManager::ShouldGetXPromoBeDisplayed(const DOVCrossPromoGetXData& offer, DateTime date) const
{
    return offer.dateStart <= date && date <= offer.dateEnd &&
           crossPromoImageCache->IsImageCached(offer.imageUrl) && !offer.IsInstalled() &&
           !Contains(seenGetXOrdered, offer.id);
}

// The order of the configuration decides between several valid offers. The pointer leads into
// `activeGetX`, so it must not be kept across a download or Stop, which remove elements.
const DOVCrossPromoGetXData* DOVCrossPromoManager::GetValidGetXPromoForDate(DateTime date) const
{
    for (const DOVCrossPromoGetXData& offer : activeGetX)
        if (ShouldGetXPromoBeDisplayed(offer, date))
            return &offer;
    return nullptr;
}

bool DOVCrossPromoManager::DisplayBurstPromotionForDate(DateTime date)
{
    const DOVCrossPromoGetXData* offer = GetValidGetXPromoForDate(date);
    return offer && KESUtil::IsInternetAvailable() && DisplayBurstPromo(*offer);
}

bool DOVCrossPromoManager::DisplayBurstPromo(const DOVCrossPromoGetXData& offer)
{
    const auto image = offer.LoadImageTexture(*crossPromoImageCache);
    // A cached file can still fail to load. The picture is then requested again, and the offer
    // isn't marked as seen, so that a later call can show it.
    if (!image->asset()) {
        crossPromoImageCache->CacheImage(offer.imageUrl);
        return false;
    }

    // Both keep a copy: a download may drop the offer while it shows.
    const auto decline = [this, offer] {
        SendTracker(offer.vqxDismissUrl);
        burstDeclined.Trigger(offer);
    };
    const auto accept = [this, offer] {
        SendTracker(offer.vqxClickUrl);
        burstAccepted.Trigger(offer);
        offer.NavigateToStorePage();
    };
    // Declining by button and cancelling share one action, so both send the dismiss tracker. The
    // last action's capture keeps the picture alive while the box is open and unloads it
    // afterwards.
    KESUIManager::instance->ShowMessageBox({
        .headerText = GetXPromoTextReplace(offer.titleText),
        .bodyText = GetXPromoTextReplace(offer.descriptionText),
        .iconTexture = image->asset(),
        .button1Text = BurstButtonText(offer.cancelButtonLabel, LocKey::DOV_NO_THANKS),
        .button1Color = {0.5f, 0.5f, 0.5f, 1},
        .button1Action = {*this, decline},
        .button2Text = BurstButtonText(offer.getButtonLabel, LocKey::DOV_PLAY_NOW),
        .button2Color = {0, 0, 1, 1},
        .button2Action = {*this, accept},
        .cancelAction = {*this, decline},
        .dismissCompleteAction = [image] { image->Unload(); },
    });
    burstImpression.Trigger(offer);
    SendTracker(offer.vqxImpressionUrl);
    // Showing the offer is what counts, not the answer: it won't come back even if the player
    // leaves with the box open.
    MarkGetXPromoAsSeen(offer);
    return true;
}

// Beyond 30 entries the oldest goes: the 31st id pushes out the first. An offer forgotten this way
// could be shown again while it is still active.
void DOVCrossPromoManager::MarkGetXPromoAsSeen(const DOVCrossPromoGetXData& offer)
{
    seenGetXOrdered.push_back(offer.id);
    if (seenGetXOrdered.size() > MAX_SEEN_X_HISTORY)
        seenGetXOrdered.erase(seenGetXOrdered.begin());
}

} // namespace vorpex
