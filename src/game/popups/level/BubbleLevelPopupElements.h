#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"

namespace vorpex
{

/// What the layouts of all popups before and after a level have.
class BubbleLevelPopupElements : public KESMultiLayoutElementBase
{
public:
    /// Canvas units that the flames of a challenge level need above the popup.
    float challengeLevelFireHeight = 550;

    void Describe(FieldVisitor& fields) override
    {
        KESMultiLayoutElementBase::Describe(fields);
        VORPEX_FIELDS(fields, challengeLevelFireHeight);
    }
};

} // namespace vorpex
