// What a game supplies about the players of a league game.
#pragma once

#include "platform/draw/Forward.h"
#include "platform/scene/DataAsset.h"

namespace vorpex
{

/// One player of a finished game.
class DOVILeaguesPlayer
{
public:
    virtual ~DOVILeaguesPlayer() = default;
    virtual int GetTotalScore() const = 0;
    virtual bool IsHumanPlayer() const = 0;
};

/// How well a bot plays. Only the game looks inside.
class DOVILeaguesBotParameters
{
public:
    virtual ~DOVILeaguesBotParameters() = default;
};

class DOVILeaguesBotDefinition
{
public:
    virtual ~DOVILeaguesBotDefinition() = default;
    virtual int GetUniqueId() const = 0;
    virtual std::shared_ptr<Sprite> GetAvatar() const = 0;
    virtual const DOVILeaguesBotParameters& GetBotParameters() const = 0;
};

class DOVLeaguesBotParametersAsset : public DataAsset
{
public:
    virtual const DOVILeaguesBotParameters& GetBotParameters() const = 0;
};

class DOVLeaguesBotDefinitionAsset : public DataAsset
{
public:
    virtual const DOVILeaguesBotDefinition& GetBotDefinition() const = 0;
};

} // namespace vorpex
