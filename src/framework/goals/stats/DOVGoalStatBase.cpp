/*
 * Gives statistics without save code of their own a fallback that logs a warning and stores
 * nothing, and describes the settings common to them.
 */
#include "framework/goals/stats/DOVGoalStatBase.h"

#include "platform/base/Format.h"
#include "platform/base/Log.h"

namespace vorpex
{

static void WarnOfMissingOverride(std::string_view operation)
{
    LogWarning(Format("DOVStatBase.{0}() - empty base class implementation called. The stat should override "
                      "the KESISaveable interface and not call the base class",
                      operation));
}

void DOVGoalStatBase::SaveMyData(KESIStorageWriter&)
{
    WarnOfMissingOverride("SaveMyData");
}

void DOVGoalStatBase::LoadMyData(KESIStorageReader&)
{
    WarnOfMissingOverride("LoadMyData");
}

void DOVGoalStatBase::Describe(FieldVisitor& fields)
{
    // RuntimeInstance is not listed, so this description doesn't carry the mark of a goal's own
    // copy.
    VORPEX_FIELDS(fields, isProgressive, useStatProgress, statValueToUse, saveGoalStatData);
}

} // namespace vorpex
