// Stand-ins for the maker's advertising libraries.
#pragma once

#include "platform/services/AdParameterService.h"
#include "platform/services/AdService.h"
#include "platform/services/EventUploadService.h"
#include "platform/services/StandInBehaviour.h"

#include <memory>

namespace vorpex
{

std::unique_ptr<AdService> MakeLocalAds();
/// Hands out the setting `services.adParameters`.
std::unique_ptr<AdParameterService> MakeLocalAdParameters();
std::unique_ptr<EventUploadService> MakeLocalEventUpload();

/// The setting `services.ads.behaviour`, which holds for all three.
StandInBehaviour CurrentAdBehaviour();
/// False when silent or hanging.
bool DoesAdvertisingAnswer();

/// AnswerFromOtherThread, unless silent or hanging.
void AnswerFromAdThread(Listener<> answer);

} // namespace vorpex
