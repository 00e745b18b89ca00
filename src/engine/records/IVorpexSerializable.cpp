/*
 * Joins records to JSON text. The text functions catch what a record or the parser throws and turn
 * it into a log line and a plain result, while the SaveData function lets exceptions through.
 */
#include "engine/records/IVorpexSerializable.h"

#include "core/containers/KESLogger.h"

namespace vorpex
{

JsonObject SaveData(const IVorpexSerializable& object)
{
    JsonObject dictionary;
    object.SaveData(dictionary);
    return dictionary;
}

std::string SaveDataToJson(const IVorpexSerializable& object)
{
    try {
        return Json(SaveData(object)).Write();
    } catch (const std::exception& failure) {
        KESLogger::LogErrorFormat("Exception while serializing data to json: {0}", failure.what());
        return {};
    }
}

bool LoadDataFromJson(IVorpexSerializable& object, std::string_view jsonData)
{
    try {
        const Json root = Json::Parse(jsonData);
        // Valid JSON can also be a list or a number; throwing here sends that case through the
        // same logging as a parse error.
        if (!root.AsObject())
            throw JsonError("the text holds no object");
        object.LoadData(*root.AsObject());
        return true;
    } catch (const std::exception& failure) {
        // Only the logged text is cut; the whole text was parsed.
        constexpr std::size_t SHOWN_LENGTH = 500; // a damaged level would fill the log
        KESLogger::LogErrorFormat("Exception while deserializing json string: {0}\n\n{1}",
                                  jsonData.substr(0, SHOWN_LENGTH), failure.what());
        return false;
    }
}

} // namespace vorpex
