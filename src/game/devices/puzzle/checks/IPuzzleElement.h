// The symbols of which puzzles are made: a key of a keypad, a piece for a socket. Each element is a data asset. Two
// elements are equal only if they are the same asset, whatever their labels and numbers:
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
    /// The number that a `PuzzleTextNumberPanel` shows for this element.
    virtual int Number() const = 0;
};

/// Holds a row of elements to display, such as the keys that were entered.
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

/// Tells sockets which element a piece stands for. Add it to the scene object of the piece's interactable.
class PuzzleElementHolder final : public Host::Component,
                                  public Fennic::Module::Generic::IHolder<Host::Ref<IPuzzleElement>> {
    HOST_TYPE(PuzzleElementHolder, Host::Component, HOST_FIELD(m_part))

public:
    Host::Ref<IPuzzleElement> Value() const override { return m_part; }

private:
    Host::Ref<ScriptableObjectPuzzleElement> m_part;
};

}  // namespace Fennic::Solvane::Puzzle
