/*
 * Appends batches of vertices to one of three buffers and points the vertex attributes at the
 * newest batch, for the triangles drawn next. When a batch doesn't fit behind the earlier ones,
 * Send leaves a fence on that buffer, and Take readies the next one. Each batch has to be drawn
 * before the next Send, which moves the attributes on.
 */
#include "platform/draw/VertexStream.h"

#include "platform/draw/OpenGl.h"

#include <bit>
#include <cstring>
#include <utility>

namespace vorpex
{

void VertexStream::Take(Buffer& buffer, std::size_t neededSize)
{
    if (buffer.name == 0)
        glGenBuffers(1, &buffer.name);
    glBindBuffer(GL_ARRAY_BUFFER, buffer.name);
    // Taking the fence out of the buffer makes sure that it is waited for and deleted only once.
    if (const auto fence = static_cast<GLsync>(std::exchange(buffer.inUse, nullptr))) {
        glClientWaitSync(fence, GL_SYNC_FLUSH_COMMANDS_BIT, GL_TIMEOUT_IGNORED);
        glDeleteSync(fence);
    }
    if (neededSize > buffer.size) {
        // Twice the need, rounded up to a power of two, at least 524288 bytes: 300000 needed bytes
        // give 1048576.
        buffer.size = std::bit_ceil(std::max<std::size_t>(neededSize * 2, 1 << 19));
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(buffer.size), nullptr, GL_STREAM_DRAW);
    }
}

void VertexStream::Send(std::span<const Vertex> vertices)
{
    const std::size_t size = vertices.size_bytes();
    if (used + size > buffers[current].size) {
        if (buffers[current].name != 0)
            buffers[current].inUse = glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0);
        current = (current + 1) % buffers.size();
        used = 0;
        Take(buffers[current], size);
    }
    glBindBuffer(GL_ARRAY_BUFFER, buffers[current].name);
    // No synchronising: this part hasn't been drawn from since the fence.
    void* place =
        glMapBufferRange(GL_ARRAY_BUFFER, static_cast<GLintptr>(used), static_cast<GLsizeiptr>(size),
                         GL_MAP_WRITE_BIT | GL_MAP_INVALIDATE_RANGE_BIT | GL_MAP_UNSYNCHRONIZED_BIT);
    if (place)
        std::memcpy(place, vertices.data(), size);
    glUnmapBuffer(GL_ARRAY_BUFFER);

    // The offset includes `used`, so index 0 means this batch's first vertex, wherever it lies in
    // the buffer.
    const auto attribute = [this](unsigned index, int count, GLenum type, bool isNormalized,
                                  std::size_t offset) {
        glEnableVertexAttribArray(index);
        glVertexAttribPointer(index, count, type, isNormalized, sizeof(Vertex),
                              reinterpret_cast<void*>(used + offset));
    };
    attribute(0, 2, GL_FLOAT, false, offsetof(Vertex, position));
    attribute(1, 2, GL_FLOAT, false, offsetof(Vertex, uv));
    attribute(2, 4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, color));
    attribute(3, 4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, add));
    used += size;
}

} // namespace vorpex
