#pragma once

#include "core/assets/KESStringBackedAsset.h"
#include "core/localization/LocString.h"
#include "framework/weekly/Forward.h"

namespace vorpex
{

/// The event of one week of the year.
class DOVWeeklyEventDefinition
{
public:
    LocString locationName;
    std::shared_ptr<DOVEventMapTheme> mapTheme;
    std::shared_ptr<DOVObjectiveHeaderTheme> headerTheme;
    std::shared_ptr<DOVSagaMapBlockerTheme> blockerTheme;
    std::shared_ptr<DOVWeeklyEventResources> eventResources;
    KESStringBackedTextureAsset badgeTexturePath;

    std::string GetEventLocationName() const { return LocStringExtentions::Get(locationName); }
    std::string GetEnglishEventLocationName() const { return LocStringExtentions::GetEnglish(locationName); }
    const std::shared_ptr<DOVEventMapTheme>& GetMapTheme() const { return mapTheme; }
    const std::shared_ptr<DOVObjectiveHeaderTheme>& GetHeaderTheme() const { return headerTheme; }
    const std::shared_ptr<DOVSagaMapBlockerTheme>& GetBlockerTheme() const { return blockerTheme; }
    /// The badge of weeks that were archived before the events changed their kind. Null when there is none.
    std::shared_ptr<Texture> travelEventMigratedBadgeTexture() const;

    void Describe(FieldVisitor& fields);

private:
    mutable std::shared_ptr<Texture> migratedBadgeTexture;
};

/// The badge in colour. Null without a definition, resources or that picture.
std::shared_ptr<Texture> BadgeTextureOf(const DOVWeeklyEventDefinition* definition);
/// Empty without a definition.
std::string LocationNameOf(const DOVWeeklyEventDefinition* definition);

} // namespace vorpex
