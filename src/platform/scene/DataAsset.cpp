/*
 * Turns JSON files into records of the class their "type" names, and copies records by that same
 * registration. The loader passes the file to Read, which makes an empty record, fills its fields,
 * lets it compute the rest and then checks it. Problems go to the `report` callback.
 */
#include "platform/scene/DataAsset.h"

#include "platform/base/Log.h"
#include "platform/base/TypeName.h"
#include "platform/scene/AssetText.h"
#include "platform/scene/FieldReader.h"
#include "platform/scene/RequiredFieldCheck.h"

#include <map>
#include <unordered_map>

namespace vorpex
{
namespace
{

struct RecordTypeTable {
    std::map<std::string, DataAssetTypes::Entry, std::less<>> byName;
    std::unordered_map<std::type_index, std::string> names;
};

RecordTypeTable& RecordTypes()
{
    // Made on first use, because records register themselves from static objects whose order
    // across source files isn't fixed.
    static RecordTypeTable table;
    return table;
}

const RegisterAssetLoader<DataAsset> recordLoader("record", [](const std::string& path) {
    const std::string file = "data/" + path + ".json";
    return DataAssetTypes::Read(ReadAssetJson(file), file, &ReportAssetProblem);
});

} // namespace

std::string DataAsset::DataTypeName() const
{
    const auto found = RecordTypes().names.find(typeid(*this));
    return found == RecordTypes().names.end() ? TypeName(typeid(*this)) : found->second;
}

std::shared_ptr<DataAsset> DataAsset::Copy() const
{
    // The name comes from the record's actual class, so the entry found copies that class and
    // doesn't cut a subclass down to its base.
    const auto found = RecordTypes().byName.find(DataTypeName());
    if (found == RecordTypes().byName.end())
        throw std::logic_error(DataTypeName() + " isn't registered with RegisterDataAsset.");
    return found->second.copy(*this);
}

void DataAssetTypes::Register(std::string_view name, std::type_index type, Entry entry)
{
    if (!RecordTypes().byName.emplace(name, entry).second)
        throw std::logic_error("Two records are registered as " + std::string(name) + ".");
    RecordTypes().names[type] = name;
}

std::shared_ptr<DataAsset>
DataAssetTypes::Read(const Json& source, const std::string& place,
                     const std::function<void(const std::string& place, const std::string& problem)>& report)
{
    const std::string type = source["type"].TextOr("");
    const auto found = RecordTypes().byName.find(type);
    if (found == RecordTypes().byName.end()) {
        // A missing type and an unknown one get different messages, but both give null.
        report(place, type.empty() ? "needs a \"type\"" : "there is no record type \"" + type + "\"");
        return nullptr;
    }
    const std::shared_ptr<DataAsset> record = found->second.make();
    FieldReader(source, place + ": " + type, report).Read(*record, {"type"});
    // Runs after the fields are filled and before FindMistakes, which can therefore rely on
    // computed values.
    record->OnLoaded();
    // Mistakes and empty required fields are only reported; the record is returned all the same.
    for (const std::string& mistake : record->FindMistakes())
        report(place, mistake);
    for (const std::string& field : RequiredFieldCheck::EmptyFieldsOf(*record))
        report(place + ": " + type + field, RequiredFieldCheck::PROBLEM);
    return record;
}

} // namespace vorpex
