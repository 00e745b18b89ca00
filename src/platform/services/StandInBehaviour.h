// How the local stand-ins answer, and how the settings make them misbehave.
#pragma once

#include "platform/base/EnumNames.h"
#include "platform/base/Listener.h"

#include <string>

namespace vorpex
{

enum class StandInBehaviour {
    Works,
    Silent, // never answers, and offers nothing: no ads, no store
    Fails,  // refuses what it is given, and answers with errors
    Skips,  // every video ends without a reward; all else works
    Hangs,  // accepts every request, and nothing follows
};
VORPEX_ENUM_NAMES(StandInBehaviour, Works, Silent, Fails, Skips, Hangs);

/// What a setting such as `services.ads.behaviour` says. An unknown word is reported once, and counts as
/// Works.
StandInBehaviour ReadStandInBehaviour(const std::string& settingKey);

constexpr bool DoesAnswer(StandInBehaviour behaviour)
{
    return behaviour != StandInBehaviour::Silent && behaviour != StandInBehaviour::Hangs;
}

/// Like the real libraries: in a later frame, and on another thread. That frame waits for the thread, so that
/// scripted games repeat exactly.
void AnswerFromOtherThread(Listener<> answer);

} // namespace vorpex
