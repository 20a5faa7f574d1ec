// The symbols of which puzzles are made: a key of a keypad, a piece for a socket. Each is a data asset, and two are the
// same only when they are the same asset, whatever their labels and numbers:
//
//     {"address": "Lighthouse/Key3", "file": "key3.json", "type": "ScriptableObjectPuzzleElement"}
#pragma once

#include "foundation/core/IHolder.h"
#include "host/objects/Component.h"

#include <string>
#include <vector>

namespace Fennic::Solvane::Puzzle {

class IPuzzleElement {
public:
    virtual ~IPuzzleElement() = default;

    virtual const std::string& Label() const = 0;
    /// What a number panel shows for it.
    virtual int Number() const = 0;
};

/// Whoever has a row of elements to show, such as the keys that were entered.
using IPuzzleElementListHolder = Fennic::Module::Generic::IHolder<std::vector<Host::Ref<IPuzzleElement>>>;

class ScriptableObjectPuzzleElement final : public Host::Object, public IPuzzleElement {
    HOST_TYPE(ScriptableObjectPuzzleElement, Host::Object, HOST_FIELD(m_label), HOST_FIELD(m_number))

public:
    const std::string& Label() const override { return m_label; }
    int Number() const override { return m_number; }

private:
    std::string m_label;
    int m_number = 0;
};

/// Goes beside the interactable of a piece, and tells sockets which element that piece is.
class PuzzleElementHolder final : public Host::Component,
                                  public Fennic::Module::Generic::IHolder<Host::Ref<IPuzzleElement>> {
    HOST_TYPE(PuzzleElementHolder, Host::Component, HOST_FIELD(m_part))

public:
    Host::Ref<IPuzzleElement> Value() const override { return m_part; }

private:
    Host::Ref<ScriptableObjectPuzzleElement> m_part;
};

}  // namespace Fennic::Solvane::Puzzle
