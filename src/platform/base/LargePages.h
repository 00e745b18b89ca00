// Huge memory pages, for a faster start.
#pragma once

namespace vorpex
{

/// Asks for 2 MB pages instead of 4 KB ones for the next 256 MB that this thread allocates, and keeps freed
/// memory. Textures fill tens of megabytes before the first frame (twice that with a software driver), and
/// with small pages the page faults take longer than the drawing. Linux only.
void UseLargePages();

} // namespace vorpex
