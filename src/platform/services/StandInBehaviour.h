// How the local stand-ins answer, and how the settings make them misbehave.
#pragma once

#include "platform/base/EnumNames.h"
#include "platform/base/Listener.h"

#include <string>
#include <type_traits>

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

/// Calls the listener in a later frame, after `services.answerSeconds`. With `services.answersTwice` it is
/// called again, as some real libraries do.
void AnswerInTime(const Listener<>& answer);
template <class... Args>
void AnswerInTime(const Listener<Args...>& listener, std::type_identity_t<Args>... answer)
{
    AnswerInTime(Listener<>([listener, ... answer = std::decay_t<Args>(answer)] { listener(answer...); }));
}

/// The same on another thread, as real libraries do. The frame waits for that thread, so that scripted games
/// are repeatable.
void AnswerFromOtherThread(Listener<> answer);

} // namespace vorpex
