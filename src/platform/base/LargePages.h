// Huge memory pages, for a faster start.
#pragma once

#include <cstddef>

namespace vorpex
{

/// Asks for 2 MB pages instead of 4 KB ones for the next 256 MB that this thread allocates, and keeps freed
/// memory. Textures fill tens of megabytes before the first frame (twice that with a software driver), and
/// with small pages the page faults take longer than the drawing. Linux only.
void UseLargePages();

/// Lets another thread fetch the pages for so many bytes beyond what is allocated now, so that no frame waits
/// for them: in a virtual machine a new large page can take 10 ms. They count as resident from then on, so
/// ask only for what will be needed anyway. Does nothing before UseLargePages.
void PrepareMemory(std::size_t bytes);

} // namespace vorpex
