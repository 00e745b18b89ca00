// Choosing and showing burst offers.
#include "framework/promotion/DOVCrossPromoManager.h"

#include "core/app/KESAppManager.h"
#include "core/assets/KESFileAssetLoader.h"
#include "core/device/KESUtilDevice.h"
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "core/ui/KESUIManager.h"
#include "platform/base/Text.h"

#include <algorithm>

namespace vorpex
{

namespace
{

constexpr std::size_t MAX_SEEN_X_HISTORY = 30;

std::string GetXPromoTextReplace(const std::string& text)
{
    constexpr std::string_view placeholder = "<!GameName!>";
    if (text.find(placeholder) == std::string::npos)
        return text;
    return ReplaceAll(text, placeholder, KESAppManager::instance->GetAppTitle());
}

std::string BurstButtonText(const std::string& label, LocKey fallback)
{
    return GetXPromoTextReplace(label.empty() ? LocStringExtentions::Get(fallback) : label);
}

} // namespace

void DOVCrossPromoManager::InitializeCpxBurstFromConfig(const Json& argConfig)
{
    activeGetX = DOVCrossPromoGetXData::AllIn(argConfig);
    for (DOVCrossPromoGetXData& offer : activeGetX)
        offer.CacheImage(*crossPromoImageCache);
    cpxBurstConfigured = true;
}

void DOVCrossPromoManager::FilterActiveGetXWithNextConfig(const Json& argNext)
{
    const std::vector<DOVCrossPromoGetXData> next = DOVCrossPromoGetXData::AllIn(argNext);
    std::erase_if(activeGetX, [&next](const DOVCrossPromoGetXData& offer) {
        const auto successor = std::ranges::find(next, offer.id, &DOVCrossPromoGetXData::id);
        return successor == next.end() || offer.HasSignificantDifference(*successor);
    });
}

bool DOVCrossPromoManager::ShouldGetXPromoBeDisplayed(const DOVCrossPromoGetXData& argOffer,
                                                      DateTime argDate) const
{
    return argOffer.dateStart <= argDate && argDate <= argOffer.dateEnd &&
           crossPromoImageCache->IsImageCached(argOffer.imageUrl) && !argOffer.IsInstalled() &&
           std::ranges::count(seenGetXOrdered, argOffer.id) == 0;
}

const DOVCrossPromoGetXData* DOVCrossPromoManager::GetValidGetXPromoForDate(DateTime argDate) const
{
    for (const DOVCrossPromoGetXData& offer : activeGetX)
        if (ShouldGetXPromoBeDisplayed(offer, argDate))
            return &offer;
    return nullptr;
}

bool DOVCrossPromoManager::DisplayBurstPromotionForDate(DateTime argDate)
{
    const DOVCrossPromoGetXData* offer = GetValidGetXPromoForDate(argDate);
    return offer && KESUtil::IsInternetAvailable() && DisplayBurstPromo(*offer);
}

bool DOVCrossPromoManager::DisplayBurstPromo(const DOVCrossPromoGetXData& argOffer)
{
    const auto image = argOffer.LoadImageTexture(*crossPromoImageCache);
    if (!image->asset()) {
        crossPromoImageCache->CacheImage(argOffer.imageUrl);
        return false;
    }

    // Both keep a copy: a download may drop the offer while it shows.
    const auto decline = [this, argOffer] {
        SendTracker(argOffer.vqxDismissUrl);
        burstDeclined.Trigger(argOffer);
    };
    const auto accept = [this, argOffer] {
        SendTracker(argOffer.vqxClickUrl);
        burstAccepted.Trigger(argOffer);
        argOffer.NavigateToStorePage();
    };
    KESUIManager::instance->ShowMessageBox({
        .headerText = GetXPromoTextReplace(argOffer.titleText),
        .bodyText = GetXPromoTextReplace(argOffer.descriptionText),
        .iconTexture = image->asset(),
        .button1Text = BurstButtonText(argOffer.cancelButtonLabel, LocKey::DOV_NO_THANKS),
        .button1Color = {0.5f, 0.5f, 0.5f, 1},
        .button1Action = {*this, decline},
        .button2Text = BurstButtonText(argOffer.getButtonLabel, LocKey::DOV_PLAY_NOW),
        .button2Color = {0, 0, 1, 1},
        .button2Action = {*this, accept},
        .cancelAction = {*this, decline},
        .dismissCompleteAction = [image] { image->Unload(); },
    });
    burstImpression.Trigger(argOffer);
    SendTracker(argOffer.vqxImpressionUrl);
    MarkGetXPromoAsSeen(argOffer);
    return true;
}

void DOVCrossPromoManager::MarkGetXPromoAsSeen(const DOVCrossPromoGetXData& argOffer)
{
    seenGetXOrdered.push_back(argOffer.id);
    if (seenGetXOrdered.size() > MAX_SEEN_X_HISTORY)
        seenGetXOrdered.erase(seenGetXOrdered.begin());
}

} // namespace vorpex
