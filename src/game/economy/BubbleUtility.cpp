/*
 * Parses a text into the members of a JSON object, turning failures into an empty result.
 */
#include "game/economy/BubbleUtility.h"

#include "core/containers/KESLogger.h"

namespace vorpex
{

std::optional<JsonObject> BubbleUtility::ParseMembers(std::string_view text)
{
    if (text.empty())
        return std::nullopt;
    try {
        const Json json = Json::Parse(text);
        if (const JsonObject* members = json.AsObject())
            return *members;
        // Thrown inside the try so that valid JSON of another kind, such as an array, is logged
        // like broken text.
        throw JsonError("The text is no JSON object.");
    } catch (const JsonError& error) {
        KESLogger::LogErrorFormat("Deserialization process failed. Error:{0}", error.what());
        return std::nullopt;
    }
}

} // namespace vorpex
