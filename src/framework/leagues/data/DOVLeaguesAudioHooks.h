// The sounds of the leagues.
#pragma once

#include "framework/audio/DOVAudioHooks.h"

namespace vorpex
{

enum class LeaguesAudioType {
    None,
    NextButtonPressed,
    HubWindowAppear,
    GainPointsSounds,
    LosePointsSounds,
    PlayerPassSounds,
    OpponentsReadySound,
    ResultsScreenPointsSound,
    NewTierPopupSound,
    NewTierClosePopupSound,
    VsAnimPlayersSounds,
    VsAnimPlayersShrink,
};

class DOVLeaguesAudioHooks : public DataAsset
{
public:
    DOVAudioHook nextButtonPressed;
    DOVAudioHook hubWindowAppear;
    std::vector<DOVAudioHook> gainPointsSounds; // one for each counted point
    std::vector<DOVAudioHook> losePointsSounds;
    std::vector<DOVAudioHook> playerPassSounds; // one for each bot passed
    DOVAudioHook opponentsReadySound;
    DOVAudioHook newTierPopupSound;
    DOVAudioHook newTierClosePopupSound;
    // For a game's own results and versus screens.
    DOVAudioHook resultsScreenPointsSound;
    std::vector<DOVAudioHook> vsAnimPlayersSounds;
    DOVAudioHook vsAnimPlayersShrink;

    // Each answers null for the types of the other.
    DOVAudioHook* GetHook(LeaguesAudioType type);
    std::vector<DOVAudioHook>* GetHookArray(LeaguesAudioType type);

    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
