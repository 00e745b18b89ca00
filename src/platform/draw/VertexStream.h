#pragma once

#include "platform/draw/DrawList.h"

#include <array>
#include <cstddef>
#include <span>

namespace vorpex
{

/// Memory that the driver reads vertices from. A ring of buffers that draw lists are appended to. Nothing is
/// allocated once the buffers are large enough, and it only waits for the driver when that is several frames
/// behind.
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
