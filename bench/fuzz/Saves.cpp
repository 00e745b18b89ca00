// Saves that decipher, but hold wrong values.
#include "Entrance.h"
#include "WholeGame.h"

namespace vorpex
{
namespace
{

std::vector<std::string> MakeSeeds()
{
    using Moment = PlayedSave::Moment;
    std::vector<std::string> seeds;
    // The seeds are the plain JSON of a save's contents, the same form from which Take builds its
    // SaveContents.
    for (const Moment moment : {Moment::BeforeTheWinningShot, Moment::AmongObstacles})
        seeds.push_back(PlayedSave(moment).Contents().ToJson().Write());
    return seeds;
}

void Take(const std::string& text)
{
    const std::optional<Json> json = Json::TryParse(text);
    // Input that isn't a JSON object is skipped without starting the game.
    if (json && json->AsObject())
        StartAndShoot(SaveContents(*json));
}

} // namespace

const Entrance saves{&MakeSeeds, &Take};

} // namespace vorpex
