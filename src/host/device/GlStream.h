// Memory for data that a single draw or copy needs. The program writes it in place, and the graphics card reads it
// from there, so nothing is uploaded:
//
//     const GlStream::Piece piece = stream.Take(size, alignment);
//     std::memcpy(piece.memory, vertices.data(), size);
//     glCopyNamedBufferSubData(stream.Name(), buffer, piece.offset, 0, size);
//
// The memory is used in a ring. Only what is sent to the graphics card before the next call of `Take` may read a piece:
// later the ring may have come round.
#pragma once

#include "host/device/GlNames.h"

#include <array>
#include <cstddef>

namespace Host {

class GlStream {
public:
    struct Piece {
        std::byte* memory;  // only for writing: reading it is slow
        GLintptr offset;    // in the buffer, in bytes
    };

    /// The largest piece, in bytes.
    static constexpr std::size_t Most = std::size_t{4} << 20;

    GlStream();

    /// `alignment` is a power of two, in bytes.
    Piece Take(std::size_t size, std::size_t alignment);

    GLuint Name() const { return m_buffer; }

private:
    static constexpr std::size_t Parts = 3;

    void GoOn();

    GlBuffer m_buffer = GlBuffer::Make();
    std::byte* m_memory;
    std::size_t m_part = 0;  // which third of the ring is being written
    std::size_t m_used = 0;  // of it, in bytes
    std::array<GLsync, Parts>
        m_read{};  // signalled when the graphics card has read a third. They end with the context.
};

}  // namespace Host
