// Memory that the driver reads vertices from.
#pragma once

#include "platform/draw/DrawList.h"

#include <array>
#include <cstddef>
#include <span>

namespace vorpex
{

/// Lists are written one behind the other into a buffer, then into the next one. Nothing is allocated once
/// the buffers are large enough, and the driver is only waited for when it lies several frames behind.
class VertexStream
{
public:
    /// The following triangles take their vertices from here. Index 0 is the first of them.
    void Send(std::span<const Vertex> vertices);

private:
    struct Buffer {
        unsigned name = 0;
        std::size_t size = 0;
        void* inUse = nullptr; // a fence behind the last triangles that were drawn from it
    };
    void Take(Buffer& buffer, std::size_t neededSize);

    std::array<Buffer, 3> buffers;
    std::size_t current = 0;
    std::size_t used = 0;
};

} // namespace vorpex
