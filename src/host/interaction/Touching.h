// Adds touching to an interactor class: its targets are the interactables that overlap the trigger colliders on its
// object and child objects.
#pragma once

#include "host/interaction/Contacts.h"
#include "host/physics/ContactReceiver.h"

namespace Host::Interaction {

template <class Base>
class Touching : public Base, public ContactReceiver {
public:
    void ValidTargets(std::vector<Ref<Interactable>>& targets) override { m_contacts.List(targets, *this); }

    void NoteJump() override {
        Base::NoteJump();
        m_contacts.Suspend(*this);
    }

protected:
    void OnEnabled() override {
        Base::OnEnabled();
        Contacts::MakeNoticing(*this);
    }

    /// Forgets all contacts. After the component is enabled again, things must be touched anew.
    void OnDisabled() override {
        Base::OnDisabled();
        m_contacts.Clear();
    }

    Contacts m_contacts;

private:
    void OnEntered(const Ref<Collider>& other) final { m_contacts.Add(other, *this); }
    void OnInside(const Ref<Collider>& other) final { m_contacts.Keep(other); }
};

}  // namespace Host::Interaction
