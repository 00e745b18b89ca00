/*
 * Defines the data asset type that holds the two pictures.
 */
#include "framework/ui/DOVSelectedImageBank.h"

namespace vorpex
{

VORPEX_DATA_ASSET(DOVSelectedImageBank);

} // namespace vorpex
