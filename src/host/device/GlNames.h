// Owning handles for OpenGL objects, which are deleted with the handle. A handle may outlive the device on which its
// object was created: the object is gone then, and nothing is deleted.
#pragma once

#include "host/picture/meshes/Geometry.h"

#include <epoxy/gl.h>

#include <cstdint>
#include <memory>
#include <utility>

namespace Host {

/// The number of the open device, counted from 1. 0 if none is open.
int OpenGlNumber();

/// Increases whenever an OpenGL object is deleted. OpenGL may then give its name to another one.
std::uint32_t& OpenGlDeletions();

/// An owning handle for one OpenGL object. `Kind` has the functions that create and delete it.
template <class Kind>
class GlName {
public:
    GlName() = default;
    static GlName Make() {
        GlName result;
        result.m_name = Kind::Create();
        result.m_device = OpenGlNumber();
        return result;
    }
    GlName(GlName&& other) noexcept : m_name(std::exchange(other.m_name, 0)), m_device(other.m_device) {}
    GlName& operator=(GlName&& other) noexcept {
        std::swap(m_name, other.m_name);
        std::swap(m_device, other.m_device);
        return *this;
    }
    ~GlName() {
        if (m_name != 0 && m_device == OpenGlNumber()) {
            Kind::Delete(m_name);
            ++OpenGlDeletions();
        }
    }

    operator GLuint() const { return m_name; }

private:
    GLuint m_name = 0;
    int m_device = 0;
};

/// Returns the device's copy of a geometry or texture, as type `T`. Creates it if there is none, or only that of an
/// earlier device.
template <class T>
T& CopyOnDevice(std::unique_ptr<DeviceCopy>& copy) {
    struct Numbered : T {
        int device = OpenGlNumber();
    };
    auto* present = static_cast<Numbered*>(copy.get());
    if (!present || present->device != OpenGlNumber()) {
        copy = std::make_unique<Numbered>();
        present = static_cast<Numbered*>(copy.get());
    }
    return *present;
}

#define HOST_GL_KIND(Name, make, Plural)  \
    struct Gl##Name##Kind {               \
        static GLuint Create() {          \
            GLuint name = 0;              \
            make##Plural(1, &name);       \
            return name;                  \
        }                                 \
        static void Delete(GLuint name) { \
            glDelete##Plural(1, &name);   \
        }                                 \
    };                                    \
    using Gl##Name = GlName<Gl##Name##Kind>

HOST_GL_KIND(Buffer, glCreate, Buffers);
HOST_GL_KIND(VertexArray, glCreate, VertexArrays);
HOST_GL_KIND(TextureName, glGen, Textures);
HOST_GL_KIND(Framebuffer, glGen, Framebuffers);
HOST_GL_KIND(Renderbuffer, glGen, Renderbuffers);

#undef HOST_GL_KIND

struct GlProgramKind {
    static GLuint Create() { return glCreateProgram(); }
    static void Delete(GLuint name) { glDeleteProgram(name); }
};
using GlProgramName = GlName<GlProgramKind>;

}  // namespace Host
