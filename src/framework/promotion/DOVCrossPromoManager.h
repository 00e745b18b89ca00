// Promotes the maker's other apps: on the buttons of two trays, and in burst offers.
#pragma once

#include "core/containers/KESEvent.h"
#include "core/managers/KESSingletonBehaviour.h"
#include "framework/promotion/DOVCrossPromoGetXData.h"
#include "framework/promotion/DOVCrossPromoSpotData.h"
#include "platform/base/Geometry.h"
#include "platform/base/Occasion.h"
#include "platform/services/EventParameters.h"
#include "services/web/KESWebImageCache.h"

namespace vorpex
{

class KESTimerBase;
class Texture;
struct KESRESTResponse;

/// Downloads a configuration from the address in the ad param "CpxEndpointUrl", and keeps it and its pictures
/// as files. Without that address nothing is promoted, and the next start deletes the files. The trays also
/// need the ad param "CpxTrayResults".
///
/// A button names its place by a *tag*; the manager assigns a promotion to each tag in `crossPromoAdTags`.
class DOVCrossPromoManager : public KESSingletonManagerBehaviour<DOVCrossPromoManager>
{
public:
    // Set by the scene. Sizes are pixels, asked of the service; scaled ones are those at 160 dots an inch.
    bool scaleTabletSizeWithDeviceDpi = false;
    Vector2 tabletTrayImageSize;
    Vector2 tabletResultsImageSize;
    Vector2 tabletBurstImageSize;
    bool scalePhoneSizeWithDeviceDpi = false;
    Vector2 phoneTrayImageSize;
    Vector2 phoneResultsImageSize;
    Vector2 phoneBurstImageSize;
    std::vector<std::string> crossPromoAdTags;
    bool resultsScreenTrayEnabled = false; // off: the results have a single spot, whose promotions take turns
    float resultsScreenTrayMinAspectRatioPhone = 1.75f;
    bool useAlternateResultScreenUIForCrossPromoTray = false; // with a tray of its own for landscape
    bool pulseAnimationOnResultsScreenPromo = false;

    KESEvent<const std::string&> CrossPromoAdReady; // the tag has got a promotion, or lost it
    KESEvent<const EventParameters&> trayImpression;
    KESEvent<const EventParameters&> resultsTrayImpressions;
    // Tag, …, is for results.
    KESEvent<const std::string&, const DOVCrossPromoSpotData&, bool> promoSpotClicked;
    KESEvent<const DOVCrossPromoGetXData&> burstImpression;
    KESEvent<const DOVCrossPromoGetXData&> burstAccepted;
    KESEvent<const DOVCrossPromoGetXData&> burstDeclined;
    KESEvent<> trayScrolled;
    KESEvent<> trayClickedDuringAnimation;

    /// Call it after the save is loaded. Downloads once the ad params and the advertising id are known.
    void Initialize(const std::string& argTreasureDataUdid);
    /// Deletes what was downloaded, and asks for no more.
    void Stop();

    // The trays' buttons, in DOVCrossPromoManagerSpots.cpp.

    static bool IsPlacementForResults(std::string_view tag);
    bool IsCrossPromoAdReady(const std::string& tag) const { return vqxAssignedPromos.contains(tag); }
    /// Null without a promotion, which a RawImage shows as plain white.
    std::shared_ptr<Texture> GetCrossPromoSpotImage(const std::string& tag) const;
    std::string GetCrossPromoButtonText(const std::string& tag) const;
    /// The number of promotions in the map's tray that aren't sorted to the back.
    int GetNumberOfHighPriorityPromos() const { return numHighPriorityPromos; }
    /// Chooses again which promotion the tag gets. Does nothing for a tag without one.
    void ReloadCrossPromoAd(const std::string& tag);
    void CrossPromoSpotImpression(const std::string& tag);
    /// Opens the app or its store page. Further clicks are ignored for three seconds.
    void CrossPromoAdClick(const std::string& tag);
    void TrayOpenImpression();
    /// `animation` is the name of the tray's opening animation.
    void ResultsTrayOpenImpression(const std::string& animation);
    /// The tray has content that the player hasn't seen; never in the first three days.
    bool ShouldBadgeCrossPromoTray() const;
    void ClearCrossPromoTrayBadge();

    // Burst offers, in DOVCrossPromoManagerBurst.cpp. A downloaded one counts from the next start.

    bool IsCpxBurstEnabled() const { return cpxBurstConfigured; }
    /// True when an offer was shown. The date is local time.
    bool DisplayBurstPromotionForDate(DateTime date);
    /// The first that may be shown; null when there is none.
    const DOVCrossPromoGetXData* GetValidGetXPromoForDate(DateTime date) const;

    void DoFirstUpdate() override {}
    void DoUpdate(const KESTimeVals&) override {}
    void ListSaved(Saved& save) override;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    void OnPause(bool isPaused) override;

private:
    using Spot = std::shared_ptr<const DOVCrossPromoSpotData>;
    struct Assignment {
        Spot promo;
        std::shared_ptr<KESFileLoadAsset> image;
    };

    // The configuration, in DOVCrossPromoManagerConfig.cpp.
    void HandleAdParamsReady();
    void HandleAdvertisingIDReady(const std::string& id);
    bool IsSyncDue() const;
    void DownloadCacheNextCpxConfig();
    std::string ReplaceEndpointQueryParameters(std::string url, const std::string& validationId) const;
    void HandleConfigResponse(const KESRESTResponse& response);
    void StoreConfig(const std::string& text, const Json& config);
    /// Reads the stored configuration into loadedConfigData. False when its file is missing or damaged.
    bool LoadLocalCpxConfig();

    void InitializeCpxTrayResultsFromConfig(const Json& config);
    /// The valid promotions, those sorted to the back last. Starts caching their pictures.
    std::vector<Spot> GetSortedPromoList(const JsonArray& entries);
    void ParseTrayPromosFromConfig(const Json& tray);
    void ParseResultPromosFromConfig(const Json& results);
    void HandleAllImagesCacheCompleted();
    using LoadedImages = std::vector<std::shared_ptr<KESFileLoadAsset>>;
    void DecodeThenAssign(std::vector<Spot> toDecode, LoadedImages decoded);
    void AssignVqxAdForTag(const std::string& tag);
    bool TryToAssign(const std::string& tag, const Spot& promo);
    void AssignFirstFreePromo(const std::string& tag, const std::vector<Spot>& promos);
    void AssignRotatingPromo(const std::string& tag);
    EventParameters GetCrossPromoTrayAnalyticParameters(bool isForResults) const;
    void UnlockClicks();
    static void SendTracker(const std::string& url);

    void InitializeCpxBurstFromConfig(const Json& config);
    void FilterActiveGetXWithNextConfig(const Json& next);
    bool ShouldGetXPromoBeDisplayed(const DOVCrossPromoGetXData& offer, DateTime date) const;
    bool DisplayBurstPromo(const DOVCrossPromoGetXData& offer);
    void MarkGetXPromoAsSeen(const DOVCrossPromoGetXData& offer);

    Path cpxConfigFilepath;
    std::optional<KESWebImageCache> crossPromoImageCache;
    Json loadedConfigData;
    std::string treasureDataUdid;
    bool initAdvertisingId = false;
    bool initAdParamsReady = false;
    std::optional<DateTime> lastAttemptedSync;
    std::optional<DateTime> lastSuccessfulSync;

    std::vector<Spot> trayPromos;
    std::vector<Spot> resultPromos;
    int numHighPriorityPromos = 0;
    std::string currentTrayBadgeId;
    std::string vqxCrossPromoTrayOpenTracker;
    OrderedMap<std::string, Assignment> vqxAssignedPromos; // by tag
    Occasion latestAssignment;
    std::shared_ptr<KESTimerBase> clickActionLock; // null: clicks count

    std::vector<DOVCrossPromoGetXData> activeGetX;
    bool cpxBurstConfigured = false;

    // Saved.
    std::string lastUsedTrayBadgeId;
    std::string vqCrossPromoConfigMD5;        // a file with another digest is ignored
    std::vector<std::string> seenGetXOrdered; // oldest first
    std::string lastResultsId;
    int currentResultPromoIndex = 0;
    std::string cachedEndpointUrl;
    bool cachedUsedCpxForTray = false;
};

} // namespace vorpex
