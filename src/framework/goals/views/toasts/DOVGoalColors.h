/*
 * Holds four colours as a data asset, from which the progress toast picks one by goal number, 1 to
 * 4.
 */
#pragma once

#include "platform/scene/DataAsset.h"
#include "platform/scene/Describe.h"

namespace vorpex
{

/// One for each goal slot.
class DOVGoalColors : public DataAsset
{
public:
    Color goal1Color;
    Color goal2Color;
    Color goal3Color;
    Color goal4Color;

    void Describe(FieldVisitor& fields) override
    {
        VORPEX_FIELDS(fields, goal1Color, goal2Color, goal3Color, goal4Color);
    }
};

} // namespace vorpex
