/*
 * Checks how Ref and Identity name objects. A Ref to an Object goes empty when that object's life
 * ends, even while its memory is still held, whereas a Ref to a plain record keeps the record
 * alive. An Identity owns nothing and must not match a later record at the same address.
 */
#include "host/objects/Ref.h"

#include "host/base/Errors.h"
#include "host/objects/Identity.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

struct ILight {
    virtual ~ILight() = default;
    virtual int Brightness() const = 0;
};

class Lamp : public Object, public ILight {
public:
    int Brightness() const override { return 7; }
    // Callbacks run in the first step, while references still work. The second empties them.
    void EndNow() {
        EndLifetime();
        EmptyRefs();
    }
};

struct Candle : ILight {
    int Brightness() const override { return 1; }
};

TEST(Ref, NamesOneObjectAsClassAndAsInterfaceUntilItsEnd) {
    const auto lamp = std::make_shared<Lamp>();
    const Ref<Lamp> asClass = lamp.get();
    const Ref<ILight> asInterface = asClass;
    // The interface part may lie at another address than the object, so equality and hash must not
    // rest on the raw pointer.
    const Ref<ILight> fromInterface = static_cast<ILight*>(lamp.get());

    EXPECT_EQ(asClass, asInterface);
    EXPECT_EQ(asClass, fromInterface);
    EXPECT_EQ(std::hash<Ref<Lamp>>()(asClass), std::hash<Ref<ILight>>()(asInterface));
    EXPECT_EQ(asInterface->Brightness(), 7);
    EXPECT_EQ(asInterface.As<Lamp>(), asClass);

    int endings = 0;
    // Adds 1 if the reference still works during the callback, and 100 if it was emptied too
    // early.
    lamp->WhenDestroyed([&] { endings += asClass ? 1 : 100; });
    lamp->EndNow();

    EXPECT_EQ(endings, 1);
    EXPECT_TRUE(asClass == nullptr && asInterface == nullptr);
    EXPECT_EQ(asClass, asInterface);
    EXPECT_THROW(asInterface->Brightness(), EmptyReferenceException);
}

TEST(Ref, OwnsAPlainRecord) {
    auto candle = std::make_shared<Candle>();
    const Ref<ILight> ref = candle;
    const Ref<Candle> other = candle;
    EXPECT_EQ(ref, other);
    candle.reset();
    EXPECT_EQ(ref->Brightness(), 1);
}

TEST(Identity, NeverNamesALaterObject) {
    const auto lamp = std::make_shared<Lamp>();
    const Identity object = lamp.get();
    // Allocated apart from its control block, so the memory can be used again as soon as the last
    // owner lets go.
    auto record = std::shared_ptr<Candle>(new Candle);
    const Identity first = record;
    EXPECT_EQ(first, Identity(record));
    EXPECT_NE(first, object);
    EXPECT_EQ(first.ToText(), "Candle");

    // The allocator likes to give the same place again.
    for (int i = 0; i < 100; ++i) {
        record.reset();
        record = std::shared_ptr<Candle>(new Candle);
        EXPECT_NE(first, Identity(record));
    }
    EXPECT_EQ(first.ToText(), "null");
    lamp->SetObjectName("Hall");
    EXPECT_EQ(object.ToText(), "Hall (Lamp)");
}

}  // namespace
}  // namespace Host
