// The templates of the league screens. A screen without one doesn't exist.
#pragma once

#include "platform/scene/DataAsset.h"
#include "platform/scene/Template.h"

namespace vorpex
{
struct KESLayout;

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
    static std::shared_ptr<Template> GetEligibleTemplateForLayout(const Templates& argTemplates,
                                                                  const KESLayout& argLayout);
    std::shared_ptr<Template> GetHubFooterForLayout(const KESLayout& argLayout) const
    {
        return GetEligibleTemplateForLayout(leaguesHubFooterTemplates, argLayout);
    }

    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
