// Designers' records: tables, parameters, goals, anything set in files that isn't a picture or a template.
#pragma once

#include "platform/base/Json.h"
#include "platform/scene/Asset.h"
#include "platform/scene/Describe.h"

#include <functional>

namespace vorpex
{

/// `assets/data/PATH.json`: `{ "type": "SparkleTable", … its described fields … }`. One file is one object,
/// shared by all that refer to it, so records can be compared by address.
///     class SparkleTable : public DataAsset { … void Describe(FieldVisitor& fields) override; };
///     VORPEX_DATA_ASSET(SparkleTable); // in its source file
///     AssetLibrary::Shared().Load<SparkleTable>("effects/sparkles");
class DataAsset : public Asset
{
public:
    using Family = DataAsset;
    /// The registered name of its class.
    std::string DataTypeName() const;
    /// A record of its own with the same values, path and name.
    std::shared_ptr<DataAsset> Copy() const;

    /// Only lists the fields; a subclass calls its base first.
    virtual void Describe(FieldVisitor&) {}
    /// Computes what follows from the fields.
    virtual void OnLoaded() {}
    /// What is wrong with the values taken together, one phrase each. Reported when the record loads.
    virtual std::vector<std::string> FindMistakes() const { return {}; }
};

class DataAssetTypes
{
public:
    struct Entry {
        std::shared_ptr<DataAsset> (*make)();
        std::shared_ptr<DataAsset> (*copy)(const DataAsset& source);
    };
    static void Register(std::string_view name, std::type_index type, Entry entry);
    /// Null, and a report, for an unknown type.
    static std::shared_ptr<DataAsset>
    Read(const Json& source, const std::string& place,
         const std::function<void(const std::string& place, const std::string& problem)>& report);
};

/// Makes a kind of record known to data files by its class name. In its source file:
/// `VORPEX_DATA_ASSET(BubbleDefinitions);`
#define VORPEX_DATA_ASSET(Type) static const RegisterDataAsset<Type> registrationOf##Type(#Type)

/// The long form, for a name that differs from the class's.
template <class T> struct RegisterDataAsset {
    explicit RegisterDataAsset(std::string_view name)
    {
        DataAssetTypes::Register(name, typeid(T),
                                 {[]() -> std::shared_ptr<DataAsset> { return std::make_shared<T>(); },
                                  [](const DataAsset& source) -> std::shared_ptr<DataAsset> {
                                      return std::make_shared<T>(static_cast<const T&>(source));
                                  }});
    }
};

} // namespace vorpex
