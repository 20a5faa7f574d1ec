// Keeps the text of its object in the player's language. The object needs something that shows it, an `ITextTarget`.
#pragma once

#include "host/objects/Component.h"
#include "host/services/TextRef.h"

namespace Host {

class TextBinder : public Component {
    HOST_TYPE(TextBinder, Component, HOST_FIELD(m_reference), HOST_OPERATION(SetKey), HOST_OPERATION(Clear))

public:
    const TextRef& Reference() const { return m_reference; }
    void SetReference(TextRef reference);

    /// Shows another text of the same table.
    void SetKey(const std::string& key) { SetReference({m_reference.table, key}); }

    /// Shows nothing.
    void Clear() { SetReference({}); }

protected:
    void OnCreated() override;

private:
    void Show();

    TextRef m_reference;
};

}  // namespace Host
