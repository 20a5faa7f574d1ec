/*
 * Supplies the shared life by which references compare and notice destruction, and throws when an
 * empty one is followed.
 */
#include "host/objects/Ref.h"

#include "host/base/Errors.h"
#include "host/base/TypeText.h"

namespace Host {

std::shared_ptr<const Life> RefBase::LifeOf(const void* key, std::shared_ptr<const void> record,
                                            const std::type_info& type) {
    // Each call makes a new life, so two references to one record are equal by key, not by life.
    // `object` stays null, which marks a record.
    auto life = std::make_shared<RecordLife>();
    life->key = key;
    life->record = std::move(record);
    life->type = &type;
    return life;
}

std::shared_ptr<const Life> RefBase::LifeOf(const Object* object, const std::type_info& type) {
    if (!object) {
        throw ArgumentException("A " + ShortTypeText(type) + " that is no host object can only be held by shared_ptr.");
    }
    return Ref<const Object>(object).m_life;
}

void RefBase::ThrowEmpty(const std::type_info& type) {
    throw EmptyReferenceException("A reference to a " + ShortTypeText(type) + " is empty.");
}

}  // namespace Host
