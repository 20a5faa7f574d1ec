// Refers to a text that exists in all languages, by its table and its key:
//
//     Host::TextRef m_question{"SystemText", "SYS_QUIT"};
//     m_dialog->Show(m_question.Text());
#pragma once

#include "host/objects/types/Type.h"

#include <string>

namespace Host {

struct TextRef {
    HOST_TYPE(TextRef, void, HOST_FIELD(table), HOST_FIELD(key))

    bool IsEmpty() const { return table.empty() || key.empty(); }

    /// Returns the text in the selected locale; see Localisation.h.
    std::string Text() const;

    friend bool operator==(const TextRef&, const TextRef&) = default;

    std::string table;
    std::string key;
};

}  // namespace Host
