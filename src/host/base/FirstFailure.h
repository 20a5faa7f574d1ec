// Calls several functions, even if some of them throw. The first exception is rethrown afterwards:
//
//     FirstFailure failure;
//     for (auto& listener : listeners) { failure.Catch([&] { listener(item); }); }
//     failure.Rethrow();
#pragma once

#include <exception>

namespace Host {

class FirstFailure {
public:
    template <class F>
    void Catch(F&& function) {
        try {
            function();
        } catch (...) {
            if (!m_failure) {
                m_failure = std::current_exception();
            }
        }
    }

    /// Rethrows the first exception. Does nothing if there was none.
    void Rethrow() const {
        if (m_failure) {
            std::rethrow_exception(m_failure);
        }
    }

private:
    std::exception_ptr m_failure;
};

}  // namespace Host
