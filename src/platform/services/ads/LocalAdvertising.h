// Stand-ins for the maker's advertising libraries.
#pragma once

#include "platform/services/AdParameterService.h"
#include "platform/services/AdService.h"
#include "platform/services/EventUploadService.h"

#include <memory>

namespace vorpex
{

std::unique_ptr<AdService> MakeLocalAds();
/// Hands out the setting `services.adParameters`.
std::unique_ptr<AdParameterService> MakeLocalAdParameters();
std::unique_ptr<EventUploadService> MakeLocalEventUpload();

/// The setting `services.ads.behaviour`, which holds for all three.
enum class AdBehaviour {
    Works,
    Silent, // never answers, and has no ads
    Fails,  // answers, but has no ads
    Skips,  // every video ends without a reward
    Hangs,  // accepts every request, then shows nothing and never answers
};
VORPEX_ENUM_NAMES(AdBehaviour, Works, Silent, Fails, Skips, Hangs);
AdBehaviour CurrentAdBehaviour();
/// False when silent or hanging.
bool DoesAdvertisingAnswer();

/// Like the real libraries: in a later frame, and on another thread. That frame waits for the thread, so that
/// scripted games repeat exactly.
void AnswerFromAdThread(Listener<> answer);

} // namespace vorpex
