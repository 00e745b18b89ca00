// Memory that is quick to take into use.
#pragma once

namespace vorpex
{

/// Asks the system for pages of 2 MB in place of 4 KB for the next 256 MB that this thread allocates, and
/// keeps what is freed. Textures fill tens of megabytes before the first picture, with a software driver
/// twice over; in small pages the system takes longer to hand them out than the drawing lasts. Elsewhere than
/// on Linux it does nothing.
void UseLargePages();

} // namespace vorpex
