/*
 * Holds the league screens' templates and finds the one for a layout by building an inactive trial
 * instance of each candidate until one fits. A search therefore costs an instance for each
 * template it tries.
 */
#include "framework/leagues/views/DOVLeaguesTemplateDefinitions.h"

#include "core/ui/KESMultiLayoutElementBase.h"

namespace vorpex
{

VORPEX_DATA_ASSET(DOVLeaguesTemplateDefinitions);

std::shared_ptr<Template>
DOVLeaguesTemplateDefinitions::GetEligibleTemplateForLayout(const Templates& templates,
                                                            const KESLayout& layout)
{
    for (const auto& candidate : templates) {
        // Only an instance tells a template's values.
        SceneObject& probe = candidate->Instantiate(nullptr, Template::Start::Inactive);
        // A template whose root lacks this component can't match.
        const auto* element = probe.GetComponent<KESIMultiLayoutElement>();
        // The answer is worked out before the probe goes, because the element belongs to it.
        const bool matches = element && KESLayout::IsMatch(element->layoutType(), layout);
        probe.Destroy();
        if (matches)
            return candidate;
    }
    return nullptr;
}

void DOVLeaguesTemplateDefinitions::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, leaguesHubControllerTemplate, leaguesHubFooterTemplates, leaguesInfoPopupTemplate,
                  leaguesPromotedTemplate, leaguesTallyBadgeTemplate);
}

} // namespace vorpex
