#include "platform/base/LargePages.h"

#include <cstdint>
#include <cstdlib> // tells whose library this is

#ifdef __GLIBC__

#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

void vorpex::UseLargePages()
{
    constexpr int reserve = 256 << 20;
    constexpr std::uintptr_t largePage = 2 << 20;
    mallopt(M_MMAP_THRESHOLD, 32 << 20); // the most that the heap takes into its one growing region
    mallopt(M_TRIM_THRESHOLD, reserve);
    mallopt(M_TOP_PAD, reserve);
    void* volatile growsTheRegion = std::malloc(2 * largePage);
    std::free(growsTheRegion);
    mallopt(M_TOP_PAD, 1 << 20);

    const auto end = reinterpret_cast<std::uintptr_t>(sbrk(0)) / largePage * largePage;
    // A system without large pages refuses, and all goes on in small ones.
    madvise(reinterpret_cast<void*>(end - reserve), reserve, MADV_HUGEPAGE);
}

#else

void vorpex::UseLargePages() {}

#endif
