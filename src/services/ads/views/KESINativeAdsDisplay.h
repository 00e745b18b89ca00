/*
 * Interface between the native ad view and the game's ad source, without state or code of its own.
 * `KESNativeAdsView` holds one implementation in a static pointer, queries it, and forwards button
 * presses and game counts to it.
 */
#pragma once

#include "platform/draw/Forward.h"

#include <memory>
#include <string>

namespace vorpex
{

/// Supplies native ads and reports what happens to them. A game that shows such ads brings its own.
class KESINativeAdsDisplay
{
public:
    virtual ~KESINativeAdsDisplay() = default;

    virtual bool hasAdToShow() const = 0;
    virtual bool nativeAdWasShown() const = 0;
    virtual void SetNativeAdWasShown(bool wasShown) = 0;
    virtual bool nativeAdWasClicked() const = 0;
    // `KESNativeAdsView::shouldDisplay` needs this to be true, besides ads being enabled.
    virtual bool displaying() const = 0;

    virtual std::shared_ptr<Texture> iconImage() const = 0;
    virtual std::shared_ptr<Texture> privacyImage() const = 0;
    virtual std::string titleText() const = 0;
    virtual std::string bodyText() const = 0;
    virtual std::string callToActionText() const = 0;

    // `KESNativeAdsView::Tell` takes such commands as member pointers, so those it forwards must
    // keep the form `void()`.
    virtual void RetrieveNativeAd() = 0;
    virtual void SetupNativeAd() = 0;
    virtual void DismissNativeAd() = 0;
    virtual void PrivacyButtonClicked() = 0;
    virtual void AdClicked() = 0;

    virtual void IncrementGamesPlayed() = 0;
    virtual void DecrementGamesPlayed() = 0;
    virtual void ResetGameCounter() = 0;
};

} // namespace vorpex
