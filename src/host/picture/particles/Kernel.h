// A compute function that runs on all processor cores, to fill a texture from buffers of data:
//
//     const auto kernel = shader->Copy();             // a copy has its own values and buffers
//     kernel->SetBuffer("Points", points);
//     kernel->SetTexture("Result", texture);
//     kernel->Dispatch(8, 8, 1);                      // returns when the work is done
//
// Content names the function. ShaderValues.h has the functions that set values.
#pragma once

#include "host/objects/Object.h"
#include "host/objects/types/Type.h"
#include "host/picture/materials/ShaderValues.h"

#include <cstddef>
#include <cstring>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <type_traits>
#include <vector>

namespace Host {

/// A buffer of trivially copyable records, for kernels to read.
class KernelBuffer {
public:
    template <class T>
        requires std::is_trivially_copyable_v<T>
    void SetData(std::span<const T> items) {
        const auto bytes = std::as_bytes(items);
        m_bytes.assign(bytes.begin(), bytes.end());
    }

    template <class T>
        requires std::is_trivially_copyable_v<T>
    std::vector<T> Data() const {
        std::vector<T> items(m_bytes.size() / sizeof(T));
        if (!items.empty()) {
            std::memcpy(items.data(), m_bytes.data(), items.size() * sizeof(T));
        }
        return items;
    }

private:
    std::vector<std::byte> m_bytes;
};

class Kernel : public Object, public ShaderValues {
    HOST_TYPE(Kernel, Object, HOST_FIELD(m_function))

public:
    Kernel() = default;
    explicit Kernel(std::string function) : m_function(std::move(function)) {}

    Ref<Kernel> Copy() const;

    /// Returns the buffer with this name. Empty if none was set.
    std::shared_ptr<KernelBuffer> Buffer(Property name) const;
    void SetBuffer(Property name, std::shared_ptr<KernelBuffer> buffer) { m_buffers[name.id] = std::move(buffer); }

    /// Runs the function for each of x * y * z groups, and waits. Throws if the function does not exist.
    void Dispatch(int x, int y, int z);

private:
    std::string m_function;
    std::map<int, std::shared_ptr<KernelBuffer>> m_buffers;
};

}  // namespace Host
