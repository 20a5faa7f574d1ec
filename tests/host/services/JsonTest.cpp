/*
 * Checks how described types become JSON text and come back. Each type lists its fields with
 * HOST_FIELD, and Json follows that list in both directions; the registry is filled first so that
 * a "$type" name can be turned into a type. Writing is compared with exact text, reading with
 * values, with a round trip and with a row of inputs that must throw.
 */
#include "host/services/Json.h"

#include "host/base/Errors.h"
#include "host/objects/types/TypeRegistry.h"

#include <gtest/gtest.h>
#include <glm/vec2.hpp>

namespace Host {
namespace {

struct Progress {
    HOST_TYPE(Progress, void, HOST_FIELD(Id), HOST_FIELD(Unlocked), HOST_FIELD(ProgressCount))
    int Id = 0;
    bool Unlocked = false;
    int ProgressCount = 0;
};

struct Store {
    HOST_TYPE(Store, void, HOST_FIELD(RawArray))
    std::vector<Progress> RawArray;
};

// Held by pointer to the base, so the written object needs a "$type" to say which type to make
// again.
struct Animal {
    HOST_TYPE(Animal, void, HOST_FIELD(name))
    virtual ~Animal() = default;
    std::string name;
};
struct Bird : Animal {
    HOST_TYPE(Bird, Animal, HOST_FIELD(span))
    float span = 0;
};

struct Mixed {
    HOST_TYPE(Mixed, void, HOST_FIELD(animals), HOST_FIELD(place), HOST_FIELD(counts), HOST_FIELD(note))
    std::vector<std::shared_ptr<Animal>> animals;
    glm::vec2 place{0.1f, -2};
    std::map<int, double> counts;
    std::optional<std::string> note;
};

TEST(Json, WritesRecordsAsTheyListTheirFields) {
    Types().Add<Store, Mixed, Bird>();
    EXPECT_EQ(
        Json::Write(Store{{{3, true, 0}, {1, false, 12}}}),
        R"({"RawArray":[{"Id":3,"Unlocked":true,"ProgressCount":0},{"Id":1,"Unlocked":false,"ProgressCount":12}]})");

    Mixed mixed;
    const auto bird = std::make_shared<Bird>();
    bird->name = "Kiwi \"K\"\n";
    bird->span = 0.3f;
    mixed.animals = {bird, nullptr};
    mixed.counts = {{-1, 0.25}, {7, 2}};
    // Fields of the base come before those of the derived type, and "$type" comes last. Integer
    // keys turn into strings, while an empty pointer and an empty optional both become null. A
    // float is written in its shortest form, 0.1 and not 0.10000000149, and a whole one keeps its
    // ".0".
    EXPECT_EQ(Json::Write(mixed),
              R"({"animals":[{"name":"Kiwi \"K\"\n","span":0.3,"$type":"Host.(anonymous namespace).Bird"},null],)"
              R"("place":[0.1,-2.0],"counts":{"-1":0.25,"7":2.0},"note":null})");
}

TEST(Json, ReadsWhatItKnowsAndRefusesOtherShapes) {
    Types().Add<Store, Mixed, Bird>();
    // Unknown names are skipped, whatever they hold, and fields that the text leaves out keep
    // their defaults.
    const Store store = Json::Read<Store>(R"({"RawArray": [{"Id": 3, "Other": [1]}, {"Unlocked": true}], "x": 1})");
    ASSERT_EQ(store.RawArray.size(), 2u);
    EXPECT_EQ(store.RawArray[0].Id, 3);
    EXPECT_FALSE(store.RawArray[0].Unlocked);
    EXPECT_TRUE(store.RawArray[1].Unlocked);

    // Reading accepts the short name "Bird", and the second pass reads the full name that writing
    // produces.
    const std::string text = Json::Write(Json::Read<Mixed>(
        R"({"counts": {"7": 0.5}, "animals": [{"$type": "Bird", "name": "Kiwi", "span": 0.3}], "note": "a"})"));
    EXPECT_EQ(Json::Write(Json::Read<Mixed>(text)), text);
    EXPECT_NE(text.find(R"("name":"Kiwi","span":0.3)"), text.npos) << text;

    // Broken text, a wrong outermost shape and wrong field types all throw. So does 5000000000,
    // which is above the 2147483647 that a 32-bit int can hold, instead of being cut down.
    for (const char* damaged : {"", "{", "[]", "7", R"({"RawArray": 5})", R"({"RawArray": [{"Id": "x"}]})",
                                R"({"RawArray": [{"Id": 5000000000}]})"}) {
        EXPECT_THROW(Json::Read<Store>(damaged), SerializationException) << damaged;
    }
}

}  // namespace
}  // namespace Host
