/*
 * Makes the spacer view a component; it shows nothing of its model.
 */
#include "framework/lists/entries/DOVListViewEntryBase.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVListViewEntryViewSpacer);

} // namespace vorpex
