#include "host/device/GlStream.h"

#include "host/base/Errors.h"

namespace Host {

GlStream::GlStream() {
    constexpr GLbitfield Access = GL_MAP_WRITE_BIT | GL_MAP_PERSISTENT_BIT | GL_MAP_COHERENT_BIT;
    glNamedBufferStorage(m_buffer, Parts * Most, nullptr, Access);
    m_memory = static_cast<std::byte*>(glMapNamedBufferRange(m_buffer, 0, Parts * Most, Access));
    if (!m_memory) {
        throw InvalidOperationException("The graphics driver shares no memory with the program.");
    }
}

GlStream::Piece GlStream::Take(std::size_t size, std::size_t alignment) {
    std::size_t first = (m_used + alignment - 1) & ~(alignment - 1);
    if (first + size > Most) {
        GoOn();
        first = 0;
    }
    m_used = first + size;
    const std::size_t offset = m_part * Most + first;
    return {m_memory + offset, static_cast<GLintptr>(offset)};
}

/// Goes on to the next part of the ring, once the graphics card has read what lies there.
void GlStream::GoOn() {
    constexpr GLuint64 LongEnough = 1'000'000'000;  // nanoseconds; only a lost device takes longer
    m_read[m_part] = glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0);
    m_part = (m_part + 1) % Parts;
    if (const GLsync read = std::exchange(m_read[m_part], nullptr)) {
        glClientWaitSync(read, GL_SYNC_FLUSH_COMMANDS_BIT, LongEnough);
        glDeleteSync(read);
    }
}

}  // namespace Host
