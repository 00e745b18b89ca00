#include "platform/base/LargePages.h"

#include <algorithm>
#include <cstdint>
#include <cstdlib> // defines __GLIBC__
#include <thread>

#ifdef __GLIBC__

#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

namespace
{

constexpr int RESERVE = 256 << 20;
constexpr std::uintptr_t LARGE_PAGE = 2 << 20;
std::uintptr_t preparedEnd = 0; // the address up to which pages were fetched

} // namespace

void vorpex::UseLargePages()
{
    mallopt(M_MMAP_THRESHOLD, 32 << 20); // the most that the heap takes into its one growing region
    mallopt(M_TRIM_THRESHOLD, RESERVE);
    mallopt(M_TOP_PAD, RESERVE);
    void* volatile growsTheRegion = std::malloc(2 * LARGE_PAGE);
    std::free(growsTheRegion);
    mallopt(M_TOP_PAD, 1 << 20);

    const auto end = reinterpret_cast<std::uintptr_t>(sbrk(0)) / LARGE_PAGE * LARGE_PAGE;
    // A system without large pages refuses, and all goes on in small ones.
    madvise(reinterpret_cast<void*>(end - RESERVE), RESERVE, MADV_HUGEPAGE);
    preparedEnd = end - RESERVE;
}

void vorpex::PrepareMemory(std::size_t bytes)
{
    const std::size_t unusedEnd = mallinfo2().keepcost; // 0 with another allocator, such as the sanitizers'
    if (preparedEnd == 0 || unusedEnd == 0)
        return;
    const std::uintptr_t end =
        reinterpret_cast<std::uintptr_t>(sbrk(0)) - unusedEnd + std::min(bytes, unusedEnd);
    if (end <= preparedEnd)
        return;
    // Page by page, since the process can't map memory during a call. It changes no contents.
    std::thread([begin = preparedEnd, end] {
        for (std::uintptr_t page = begin; page + LARGE_PAGE <= end; page += LARGE_PAGE)
            madvise(reinterpret_cast<void*>(page), LARGE_PAGE, MADV_POPULATE_WRITE);
    }).detach();
    preparedEnd = end / LARGE_PAGE * LARGE_PAGE;
}

#else

void vorpex::UseLargePages() {}
void vorpex::PrepareMemory(std::size_t) {}

#endif
