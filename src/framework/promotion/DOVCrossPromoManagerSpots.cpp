// Which promotion stands on which button, and what seeing or tapping it does.
#include "framework/promotion/DOVCrossPromoManager.h"

#include "core/app/KESAppSessionInfo.h"
#include "core/assets/KESFileAssetLoader.h"
#include "core/device/KESUtilDevice.h"
#include "core/time/KESDateTime.h"
#include "core/time/KESTimers.h"
#include "core/ui/KESUIManager.h"
#include "platform/device/MainThread.h"

#include <algorithm>

namespace vorpex
{
namespace
{

constexpr float CLICK_ACTION_COOLDOWN_TIMER = 3; // seconds
constexpr int DAYS_WITHOUT_TRAY_BADGE = 3;

bool IsPreferredPromo(const std::shared_ptr<const DOVCrossPromoSpotData>& promo)
{
    return !promo->IsSortedToBack();
}

} // namespace

// Reading.

void DOVCrossPromoManager::InitializeCpxTrayResultsFromConfig(const Json& config)
{
    // Both lists are parsed before the wait, because parsing is what requests their pictures.
    // Assignment starts only when those downloads are done.
    ParseTrayPromosFromConfig(config["tray"]);
    ParseResultPromosFromConfig(config["resultscreen"]);
    crossPromoImageCache->WaitForAllDownloadsToComplete(
        Bind<&DOVCrossPromoManager::HandleAllImagesCacheCompleted>(*this));
}

std::vector<DOVCrossPromoManager::Spot> DOVCrossPromoManager::GetSortedPromoList(const JsonArray& entries)
{
    std::vector<Spot> promos;
    for (const Json& entry : entries) {
        if (auto promo = DOVCrossPromoSpotData::Parse(entry)) {
            promo->CacheImage(*crossPromoImageCache);
            promos.push_back(std::make_shared<DOVCrossPromoSpotData>(std::move(*promo)));
        }
    }
    // Stable, so the configuration's order survives within both groups: A, B, C with A sorted to
    // the back becomes B, C, A. AssignFirstFreePromo relies on this to prefer B and C.
    std::ranges::stable_partition(promos, IsPreferredPromo);
    return promos;
}

void DOVCrossPromoManager::ParseTrayPromosFromConfig(const Json& tray)
{
    trayPromos.clear();
    const JsonArray* entries = tray["promotions"].AsArray();
    if (!entries)
        return;
    currentTrayBadgeId = PromotedApp::TextIn(tray["badgeId"]);
    vqxCrossPromoTrayOpenTracker = PromotedApp::WebAddressIn(tray["vqxTrayOpenTracker"]);
    trayPromos = GetSortedPromoList(*entries);
    numHighPriorityPromos = static_cast<int>(std::ranges::count_if(trayPromos, IsPreferredPromo));
}

void DOVCrossPromoManager::ParseResultPromosFromConfig(const Json& results)
{
    // Cleared first, so a configuration without a result list leaves no old promotions to assign.
    resultPromos.clear();
    const JsonArray* entries = results["promotions"].AsArray();
    if (!entries)
        return;
    const std::string resetId = PromotedApp::TextIn(results["resetIndexId"]);
    // A new reset id restarts the rotation. With "a" saved and "b" configured, the index returns
    // to 0; the next time "b" is read, the index goes on from where it was. Both values are saved,
    // so this holds across runs.
    if (std::exchange(lastResultsId, resetId) != resetId)
        currentResultPromoIndex = 0;
    resultPromos = GetSortedPromoList(*entries);
    // The single spot shows an installed app only when there is nothing else.
    if (!resultsScreenTrayEnabled && std::ranges::any_of(resultPromos, IsPreferredPromo))
        std::erase_if(resultPromos, std::not_fn(IsPreferredPromo));
}

// Assigning.

bool DOVCrossPromoManager::IsPlacementForResults(std::string_view tag)
{
    return tag.find("result") != std::string_view::npos;
}

void DOVCrossPromoManager::HandleAllImagesCacheCompleted()
{
    std::vector<Spot> promos;
    // Takes from each list no more than there are tags: with 4 tags, 6 tray promotions and 2 for
    // results, 4 + 2 pictures are decoded. Others are loaded only if TryToAssign gets to them.
    for (const auto* list : {&trayPromos, &resultPromos})
        for (std::size_t i = 0; i < std::min(list->size(), crossPromoAdTags.size()); ++i)
            promos.push_back((*list)[i]);
    // Renewed before the chain starts, so its steps are tied to a new occasion and not to that of
    // an earlier chain.
    latestAssignment.Renew();
    DecodeThenAssign(std::move(promos), {});
}

/// Decodes one picture in each frame. All tags then get their promotions at once, as the trays want it.
void DOVCrossPromoManager::DecodeThenAssign(std::vector<Spot> toDecode, LoadedImages decoded)
{
    // Calls itself with one picture less, starting from the back, until none is left. `decoded`
    // travels along to keep the loaded pictures alive until the tags have been assigned. The lists
    // are copied into the listener, since the parameters are gone by the time it runs.
    if (toDecode.empty()) {
        for (const std::string& tag : crossPromoAdTags)
            AssignVqxAdForTag(tag);
        return;
    }
    decoded.push_back(toDecode.back()->LoadImageTexture(*crossPromoImageCache));
    toDecode.pop_back();
    AnswerLater(Listener<>(latestAssignment.Present(), [=, this] { DecodeThenAssign(toDecode, decoded); }));
}

void DOVCrossPromoManager::ReloadCrossPromoAd(const std::string& tag)
{
    if (IsCrossPromoAdReady(tag))
        AssignVqxAdForTag(tag);
}

void DOVCrossPromoManager::AssignVqxAdForTag(const std::string& tag)
{
    // Erased before the search, so the tag's own promotion counts as free and may be chosen again.
    const bool hadPromo = vqxAssignedPromos.erase(tag) > 0;
    if (!IsPlacementForResults(tag)) {
        AssignFirstFreePromo(tag, trayPromos);
    } else if (resultsScreenTrayEnabled) {
        // A tray of results has no turns to take, so the count that impressions raise is set back.
        currentResultPromoIndex = 0;
        AssignFirstFreePromo(tag, resultPromos);
    } else {
        AssignRotatingPromo(tag);
    }
    // Listeners also hear of a loss: a tag that had a promotion and found no new one triggers the
    // event too. A tag that was and stays empty doesn't.
    if (hadPromo || IsCrossPromoAdReady(tag))
        CrossPromoAdReady.Trigger(tag);
}

// Leaves the map untouched on failure, so the callers can go on to the next promotion. The picture
// is checked twice, as a cached file may still fail to load.
bool DOVCrossPromoManager::TryToAssign(const std::string& tag, const Spot& promo)
{
    if (!crossPromoImageCache->IsImageCached(promo->imageUrl))
        return false;
    const auto image = promo->LoadImageTexture(*crossPromoImageCache);
    if (!image->asset())
        return false;
    vqxAssignedPromos[tag] = {promo, image};
    return true;
}

void DOVCrossPromoManager::AssignFirstFreePromo(const std::string& tag, const std::vector<Spot>& promos)
{
    for (const Spot& promo : promos) {
        // Compares pointers, not contents. Promotions from an earlier parse are other objects, so
        // tags that still hold them don't block the new ones.
        const auto showsIt = [&promo](const auto& entry) { return entry.second.promo == promo; };
        if (std::ranges::none_of(vqxAssignedPromos, showsIt) && TryToAssign(tag, promo))
            return;
    }
}

void DOVCrossPromoManager::AssignRotatingPromo(const std::string& tag)
{
    const int count = static_cast<int>(resultPromos.size());
    // The index may be past the end, through impressions or because a saved one meets a shorter
    // list.
    if (currentResultPromoIndex >= count)
        currentResultPromoIndex = 0;
    // Tries every promotion at most once, starting at the index. With 3 promotions, index 2 and no
    // picture for the last, it goes on to 0 and stores that. An empty list skips the loop, so
    // there is no division by zero.
    for (int step = 0; step < count; ++step) {
        const int index = (currentResultPromoIndex + step) % count;
        if (TryToAssign(tag, resultPromos[index])) {
            currentResultPromoIndex = index;
            return;
        }
    }
}

std::shared_ptr<Texture> DOVCrossPromoManager::GetCrossPromoSpotImage(const std::string& tag) const
{
    const Assignment* assigned = vqxAssignedPromos.Find(tag);
    return assigned ? assigned->image->asset() : nullptr;
}

std::string DOVCrossPromoManager::GetCrossPromoButtonText(const std::string& tag) const
{
    const Assignment* assigned = vqxAssignedPromos.Find(tag);
    return assigned ? assigned->promo->titleText : "";
}

// Impressions and clicks.

void DOVCrossPromoManager::CrossPromoSpotImpression(const std::string& tag)
{
    const Assignment* assigned = vqxAssignedPromos.Find(tag);
    if (!assigned)
        return;
    if (KESUtil::IsInternetAvailable())
        SendTracker(assigned->promo->vqxImpressionUrl);
    // Moves the turn on, offline too. The button keeps its promotion until the tag is assigned
    // again, which then starts from the new index.
    if (IsPlacementForResults(tag))
        ++currentResultPromoIndex;
}

void DOVCrossPromoManager::CrossPromoAdClick(const std::string& tag)
{
    if (clickActionLock)
        return;
    // Locks before looking up the tag, so a tap on an empty spot also starts the three seconds.
    clickActionLock = std::make_shared<KESCountdownTimer>(CLICK_ACTION_COOLDOWN_TIMER,
                                                          Bind<&DOVCrossPromoManager::UnlockClicks>(*this))
                          ->Start();
    const Assignment* assigned = vqxAssignedPromos.Find(tag);
    if (!assigned)
        return;
    const Spot promo = assigned->promo; // a listener may reassign the tag
    SendTracker(promo->vqxClickUrl);
    promoSpotClicked.Trigger(tag, *promo, IsPlacementForResults(tag));
    if (!promo->OpenAppOrNavigateToStorePage())
        KESUIManager::instance->ShowInternetConnectionRequired();
}

// Called by the timer when it runs out and by OnPause, with or without a lock. The local pointer
// keeps the timer alive while it is stopped.
void DOVCrossPromoManager::UnlockClicks()
{
    if (const auto timer = std::exchange(clickActionLock, nullptr))
        timer->Stop();
}

void DOVCrossPromoManager::TrayOpenImpression()
{
    SendTracker(vqxCrossPromoTrayOpenTracker);
    trayImpression.Trigger(GetCrossPromoTrayAnalyticParameters(false));
}

void DOVCrossPromoManager::ResultsTrayOpenImpression(const std::string& animation)
{
    EventParameters parameters = GetCrossPromoTrayAnalyticParameters(true);
    parameters["cp_animation"] = animation;
    resultsTrayImpressions.Trigger(parameters);
}

// Maps tags to app names for one of the two trays, judged by the tag's text. Tags without a
// promotion are left out; a promotion without a name is listed as "Unknown".
EventParameters DOVCrossPromoManager::GetCrossPromoTrayAnalyticParameters(bool isForResults) const
{
    EventParameters appByTag;
    for (const auto& [tag, assigned] : vqxAssignedPromos) {
        const std::string& name = assigned.promo->analyticsAppName;
        if (IsPlacementForResults(tag) == isForResults)
            appByTag[tag] = name.empty() ? "Unknown" : name;
    }
    return appByTag;
}

// The badge.

bool DOVCrossPromoManager::ShouldBadgeCrossPromoTray() const
{
    // With "a" last cleared and "b" current, the badge shows; ClearCrossPromoTrayBadge makes both
    // "b" and ends it until another id arrives.
    return !currentTrayBadgeId.empty() && currentTrayBadgeId != lastUsedTrayBadgeId &&
           KESDateTime::Since(KESAppSessionInfo::freshInstallDateTime).Days() >= DAYS_WITHOUT_TRAY_BADGE;
}

void DOVCrossPromoManager::ClearCrossPromoTrayBadge()
{
    // An empty id doesn't overwrite the saved one, so a badge already cleared isn't shown again
    // when its id returns.
    if (!currentTrayBadgeId.empty())
        lastUsedTrayBadgeId = currentTrayBadgeId;
}

} // namespace vorpex
