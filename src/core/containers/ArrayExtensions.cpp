/*
 * Draws from a shuffled list of indices, which is rebuilt when the array's size changes and
 * otherwise walked to its end. Callers must not pass size 0.
 */
#include "core/containers/ArrayExtensions.h"

namespace vorpex
{

std::size_t ShuffleBag::NextIndex(std::size_t size, OnRestart onRestart)
{
    if (size == 1)
        return 0;
    if (shuffledIndices.size() != size) {
        shuffledIndices.resize(size);
        std::iota(shuffledIndices.begin(), shuffledIndices.end(), 0);
        ListExtensions::Shuffle(shuffledIndices);
        currentIndex = 0;
    }
    const int drawn = shuffledIndices[currentIndex++];
    if (currentIndex == size) {
        currentIndex = 0;
        if (onRestart == OnRestart::Reshuffle) {
            ListExtensions::Shuffle(shuffledIndices);
            // If index 2 was drawn last and the new order is 2, 0, 1, the swap makes it 1, 0, 2.
            if (shuffledIndices.front() == drawn)
                std::swap(shuffledIndices.front(), shuffledIndices.back());
        }
    }
    return static_cast<std::size_t>(drawn);
}

} // namespace vorpex
