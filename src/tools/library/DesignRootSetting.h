#pragma once

namespace vorpex
{

/// Points `DesignFolders` at the setting "tools.root". A tool calls it when it opens.
void UseDesignRootFromSettings();

} // namespace vorpex
