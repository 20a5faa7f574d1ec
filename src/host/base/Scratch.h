// A temporary list, or a record of lists, for the length of a call. It reuses the memory of earlier ones on the same
// thread, so code that runs in every frame allocates nothing:
//
//     Host::ScratchList<Host::Ref<Lamp>> near;            // begins empty, and is a std::vector in every other way
//     const Host::Scratch before(m_touching);             // begins as a copy
//
// For anything that is kept longer, use a plain list.
#pragma once

#include <utility>
#include <vector>

namespace Host {

template <class T>
class Scratch : public T {
public:
    Scratch() : T(TakeSpare()) {}
    explicit Scratch(const T& original) : Scratch() { Plain() = original; }
    Scratch(const Scratch& original) : Scratch(static_cast<const T&>(original)) {}
    Scratch(Scratch&& other) noexcept : Scratch() { std::swap(Plain(), other.Plain()); }

    Scratch& operator=(Scratch other) noexcept {
        std::swap(Plain(), other.Plain());
        return *this;
    }

    ~Scratch() {
        const T empty;
        Plain() = empty;  // a copy leaves the memory where it is
        Spares().push_back(std::move(Plain()));
    }

private:
    T& Plain() { return *this; }

    static std::vector<T>& Spares() {
        thread_local std::vector<T> spares;
        return spares;
    }

    static T TakeSpare() {
        std::vector<T>& spares = Spares();
        if (spares.empty()) {
            return {};
        }
        T spare = std::move(spares.back());
        spares.pop_back();
        return spare;
    }
};

template <class T>
using ScratchList = Scratch<std::vector<T>>;

}  // namespace Host
