#pragma once

#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

class DOVLeaguesBadge;

/// The top of the hub: the tier's badge and name, and the points that lead out of it.
class DOVLeaguesHubPlayerTierView : public Component
{
public:
    void Populate();
    void Describe(FieldVisitor& fields) override;

private:
    Ref<TextLabel> leagueTierLabel;
    Ref<DOVLeaguesBadge> leaguesBadge;
    Ref<TextLabel> leagueTierProgressLabel;
};

} // namespace vorpex
