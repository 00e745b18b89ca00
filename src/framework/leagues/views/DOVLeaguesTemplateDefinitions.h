#pragma once

#include "platform/scene/DataAsset.h"
#include "platform/scene/Template.h"

namespace vorpex
{

struct KESLayout;

/// The templates of the league screens. A screen without one doesn't exist.
class DOVLeaguesTemplateDefinitions : public DataAsset
{
public:
    using Templates = std::vector<std::shared_ptr<Template>>;

    std::shared_ptr<Template> leaguesHubControllerTemplate;
    Templates leaguesHubFooterTemplates; // one for each layout of the hub
    std::shared_ptr<Template> leaguesInfoPopupTemplate;
    std::shared_ptr<Template> leaguesPromotedTemplate;
    std::shared_ptr<Template> leaguesTallyBadgeTemplate;

    /// The first whose root is an element for this layout; null when there is none.
    static std::shared_ptr<Template> GetEligibleTemplateForLayout(const Templates& templates,
                                                                  const KESLayout& layout);
    std::shared_ptr<Template> GetHubFooterForLayout(const KESLayout& layout) const
    {
        return GetEligibleTemplateForLayout(leaguesHubFooterTemplates, layout);
    }

    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
