/*
 * Reads the setting afresh at each call, so a later change needs another call.
 */
#include "tools/library/DesignRootSetting.h"

#include "platform/device/Settings.h"
#include "tools/files/DesignFolders.h"

namespace vorpex
{

void UseDesignRootFromSettings()
{
    DesignFolders::SetRoot(Settings::Shared().Text("tools.root"));
}

} // namespace vorpex
