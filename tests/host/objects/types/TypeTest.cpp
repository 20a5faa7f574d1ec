/*
 * Checks the type descriptions that HOST_TYPE and HOST_ENUM build: names of enum values, fields
 * and operations found by name, copies made through them, and lookup in the registry. Chord
 * derives from Note, so inherited members are covered too, and a second Chord in another namespace
 * shares its short name. Tests that use the registry add their types to it first.
 */
#include "host/objects/types/Type.h"

#include "host/base/Errors.h"
#include "host/objects/types/TypeRegistry.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

// Higher follows as 6, and Both is 0 | 5, the same number as High.
HOST_ENUM(Tone, Low, High = 5, Higher, Both = Low | High)

struct Note {
    HOST_TYPE(Note, void, HOST_FIELD(tone), HOST_FIELD(colour))
    virtual ~Note() = default;

    Tone tone = Tone::Low;
    Color colour;
    // Left out of HOST_TYPE, so it can't be found by name and isn't copied.
    int runs = 0;
};

struct Chord : Note {
    // Lists both overloads under one name, told apart by their parameter type.
    HOST_TYPE(Chord, Note, HOST_FIELD(notes), HOST_FIELD(root), HOST_OPERATION_AS(Play, int),
              HOST_OPERATION_AS(Play, const std::string&))
    void Play(int times) { runs += times; }
    void Play(const std::string& name) { runs += static_cast<int>(name.size()); }

    std::vector<std::shared_ptr<Note>> notes;
    std::optional<Note> root;
};

namespace Other {
struct Chord {
    HOST_TYPE(Chord, void)
};
}  // namespace Other

TEST(Enum, KnowsItsNamesAndKeepsOtherNumbers) {
    EXPECT_EQ(EnumText(Tone::Higher), "Higher");
    EXPECT_EQ(EnumText(static_cast<Tone>(12)), "12");
    EXPECT_EQ(EnumFrom<Tone>("High"), Tone::High);
    EXPECT_EQ(EnumFrom<Tone>("high"), std::nullopt);
}

TEST(Type, FindsFieldsAndOperationsByName) {
    Types().Add<Chord>();
    Chord chord;
    // Gives the type of the whole object, Chord, although the reference is to a Note.
    const Type& type = TypeOf(static_cast<const Note&>(chord));
    EXPECT_TRUE(type.Is<Chord>() && type.DerivesFrom<Note>() && !type.DerivesFrom<Other::Chord>());

    // The path goes through a field inherited from Note into a part of its value.
    const auto alpha = type.FindField(&chord, "colour.a");
    alpha.type->As<FloatType>().Set(alpha.value, 0.5);
    EXPECT_EQ(chord.colour.a, 0.5f);
    EXPECT_EQ(type.FindField(&chord, "runs").type, nullptr);

    // Calls both overloads: 40 from the number and 2 from the length of "do" make 42.
    for (const auto& [operation, object] : type.FindOperations(&chord, "Play")) {
        const auto argument = operation->parameters[0]->Create();
        if (operation->parameters[0]->Kind() == ValueKind::Integer) {
            operation->parameters[0]->As<IntegerType>().Set(argument.get(), 40);
        } else {
            *static_cast<std::string*>(argument.get()) = "do";
        }
        // A call takes pointers to its arguments, so the values must live until it returns.
        const void* const arguments[] = {argument.get()};
        operation->call(object, arguments);
    }
    EXPECT_EQ(chord.runs, 42);
}

TEST(Type, CopiesTheListedFieldsOfTheConcreteRecord) {
    Types().Add<Chord>();
    Chord chord;
    auto inner = std::make_shared<Chord>();
    inner->root.emplace().tone = Tone::High;
    chord.notes = {inner, nullptr};
    chord.runs = 3;

    const auto copy = std::static_pointer_cast<Chord>(TypeOf(chord).Copy(&chord));
    ASSERT_EQ(copy->notes.size(), 2u);
    // The records in the list are copied as well, each as its concrete class, so the inner Chord
    // keeps its root.
    EXPECT_NE(copy->notes[0], inner);
    EXPECT_EQ(dynamic_cast<Chord&>(*copy->notes[0]).root->tone, Tone::High);
    EXPECT_EQ(copy->notes[1], nullptr);
    EXPECT_EQ(copy->root, std::nullopt);
    EXPECT_EQ(copy->runs, 0);
}

TEST(TypeRegistry, AsksForTheFullNameWhenAShortOneIsShared) {
    Types().Add<Chord, Other::Chord>();
    // An unknown name gives null, while an ambiguous one throws and names the candidates in full.
    EXPECT_EQ(Types().Find("Drum"), nullptr);
    try {
        Types().Find("Chord");
        FAIL();
    } catch (const ArgumentException& failure) {
        EXPECT_NE(failure.Message().find(TypeOf<Other::Chord>().FullName()), std::string::npos);
    }
    EXPECT_EQ(Types().Find(TypeOf<Chord>().FullName()), &TypeOf<Chord>());
}

}  // namespace
}  // namespace Host
