// Serves everybody, although one of them may fail. The first failure goes on to the caller afterwards:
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

    /// Does nothing when all went well.
    void Rethrow() const {
        if (m_failure) {
            std::rethrow_exception(m_failure);
        }
    }

private:
    std::exception_ptr m_failure;
};

}  // namespace Host
