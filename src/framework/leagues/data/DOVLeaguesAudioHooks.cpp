/*
 * Finds a league sound by its type in a small table built on each call: one table holds the single
 * hooks, the other the lists of hooks. Both go through the same linear search and return pointers
 * into this asset's own fields, so a result is good only as long as the asset lives. A new sound
 * needs a row in the table that fits its field, and a place in the description.
 */
#include "framework/leagues/data/DOVLeaguesAudioHooks.h"

namespace vorpex
{

VORPEX_DATA_ASSET(DOVLeaguesAudioHooks);

namespace
{

// The calls name Hook themselves, because the compiler can't deduce it from nested braces.
template <class Hook>
Hook* HookOfType(LeaguesAudioType type, std::initializer_list<std::pair<LeaguesAudioType, Hook*>> rows)
{
    for (const auto& [rowType, hook] : rows)
        if (rowType == type)
            return hook;
    // None ends here, and so does a type of the other table: GetHook with GainPointsSounds matches
    // none of its seven rows.
    return nullptr;
}

} // namespace

DOVAudioHook* DOVLeaguesAudioHooks::GetHook(LeaguesAudioType type)
{
    using enum LeaguesAudioType;
    return HookOfType<DOVAudioHook>(type, {{NextButtonPressed, &nextButtonPressed},
                                           {HubWindowAppear, &hubWindowAppear},
                                           {OpponentsReadySound, &opponentsReadySound},
                                           {ResultsScreenPointsSound, &resultsScreenPointsSound},
                                           {NewTierPopupSound, &newTierPopupSound},
                                           {NewTierClosePopupSound, &newTierClosePopupSound},
                                           {VsAnimPlayersShrink, &vsAnimPlayersShrink}});
}

std::vector<DOVAudioHook>* DOVLeaguesAudioHooks::GetHookArray(LeaguesAudioType type)
{
    using enum LeaguesAudioType;
    return HookOfType<std::vector<DOVAudioHook>>(type, {{GainPointsSounds, &gainPointsSounds},
                                                        {LosePointsSounds, &losePointsSounds},
                                                        {PlayerPassSounds, &playerPassSounds},
                                                        {VsAnimPlayersSounds, &vsAnimPlayersSounds}});
}

void DOVLeaguesAudioHooks::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, nextButtonPressed, hubWindowAppear, gainPointsSounds, losePointsSounds,
                  playerPassSounds, opponentsReadySound, resultsScreenPointsSound, newTierPopupSound,
                  newTierClosePopupSound, vsAnimPlayersSounds, vsAnimPlayersShrink);
}

} // namespace vorpex
