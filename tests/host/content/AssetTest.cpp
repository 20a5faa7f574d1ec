/*
 * Checks how assets get from JSON files into linked objects, and how long they stay. A catalogue
 * maps addresses, ids and labels to files; loading fills the registered fields and resolves the
 * addresses in them to other assets, also in circles. Asynchronous loads advance when the world
 * runs, whereas BuiltIn answers at once. CleanUp removes what neither a handle, a living reference
 * nor a load in progress needs.
 */
#include "host/content/Assets.h"

#include "TestWorld.h"
#include "host/base/Log.h"
#include "host/base/LogMessage.h"
#include "host/content/AssetStore.h"
#include "host/content/Scenes.h"
#include "host/frame/Cancellation.h"
#include "host/frame/Worker.h"
#include "host/objects/Destruction.h"
#include "host/streams/Stream.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

HOST_ENUM(Tone, Low, High)

class Melody : public Object {
    HOST_TYPE(Melody, Object, HOST_FIELD(m_next), HOST_FIELD(m_tones), HOST_FIELD(m_rests), HOST_FIELD(m_speed))

public:
    Ref<Melody> m_next;
    std::vector<Tone> m_tones;
    // Being optional, this can tell an empty list in the file from one that is not there.
    std::optional<std::vector<int>> m_rests;
    float m_speed = 1.7f;
};

// A plain type, not an Object, so it is held by shared_ptr and read in place instead of by
// address. Its virtual destructor lets the test ask for the derived type with dynamic_cast.
struct Verse {
    HOST_TYPE(Verse, void, HOST_FIELD(words))
    virtual ~Verse() = default;
    std::string words;
};
struct Refrain : Verse {
    HOST_TYPE(Refrain, Verse, HOST_FIELD(times))
    int times = 2;
};

class Song : public Object {
    HOST_TYPE(Song, Object, HOST_FIELD(m_verses), HOST_FIELD(m_melody), HOST_FIELD(m_singer))

public:
    // Names a whole scene object, while Singer::m_song points back at the song, so Duet and Alto
    // need each other.
    Ref<SceneObject> m_singer;
    std::vector<std::shared_ptr<Verse>> m_verses;
    Ref<Melody> m_melody;
};

class Singer : public Component {
    HOST_TYPE(Singer, Component, HOST_FIELD(m_partner), HOST_FIELD(m_song))

public:
    // The file gives the address of a template here, and the reference ends up at the Singer on
    // that template.
    Ref<Singer> m_partner;
    Ref<Song> m_song;
};

class AssetTest : public testing::Test {
protected:
    // The members are built before this body runs, so the world already exists when the types are
    // added.
    AssetTest() { Types().Add<Melody, Refrain, Song, Singer>(); }

    // Starts a load, runs the world and returns the result; a failed load throws from Value(),
    // which the tests for errors rely on. The handle is dropped without Release, so the asset
    // remains held after the call.
    template <class T>
    Ref<T> Load(const std::string& key) {
        const auto handle = Assets::LoadAsync<T>(key);
        m_world.Run();
        return handle.Value();
    }

    // Holds the cases the tests need: "5f" is a second key for Songs/1, Melodies/1 names itself,
    // Melodies/2 and Melodies/3 name each other, and Robins is put together from two other
    // templates. "Solo" and "pitch" are deliberately unknown.
    const TestContent m_content{
        {"catalogue.json", R"([
            {"address": "Songs/2", "file": "two.json", "type": "Song", "labels": ["Songs"]},
            {"address": "Songs/1", "file": "one.json", "type": "Song", "labels": ["Songs"], "id": "5f"},
            {"address": "Melodies/1", "file": "melody.json", "type": "Melody", "labels": ["Songs", "Tunes"]},
            {"address": "Melodies/2", "file": "two-tunes.json", "type": "Melody"},
            {"address": "Melodies/3", "file": "three-tunes.json", "type": "Melody"},
            {"address": "Broken", "file": "broken.json", "type": "Song"},
            {"address": "Bird", "file": "bird.json", "type": "SceneObject", "labels": ["Birds"]},
            {"address": "Robin", "file": "robin.json", "type": "SceneObject", "labels": ["Birds"]},
            {"address": "Duet", "file": "duet.json", "type": "Song"},
            {"address": "Alto", "file": "alto.json", "type": "SceneObject"},
            {"address": "Bass", "file": "bass.json", "type": "SceneObject"},
            {"address": "Robins", "file": "robins.json", "type": "SceneObject"}])"},
        {"one.json", R"({"m_melody": "Melodies/1", "m_verses": [
                         {"$type": "Refrain", "words": "La"}, {"$type": "Solo"}, null, {"words": "Lo", "pitch": 3}]})"},
        {"two.json", R"({"m_melody": "Melodies/1"})"},
        {"melody.json", R"({"m_next": "Melodies/1", "m_tones": ["High", 12], "m_rests": []})"},
        {"two-tunes.json", R"({"m_next": "Melodies/3"})"},
        {"three-tunes.json", R"({"m_next": "Melodies/2"})"},
        {"duet.json", R"({"m_singer": "Alto"})"},
        {"alto.json", R"({"$components": [{"$type": "Singer", "m_partner": "Bass", "m_song": "Duet"}]})"},
        {"bass.json", R"({"$components": [{"$type": "Singer", "m_partner": "Alto"}]})"},
        {"broken.json", "{"},
        {"bird.json", R"({"$name": "Bird"})"},
        {"robin.json", R"({"$name": "Robin", "$components": [{"$type": "Singer"}]})"},
        {"robins.json", R"({"$name": "Robins", "$children": [{"$template": "Bird"}, {"$template": "Robin"}]})"},
    };
    // Has to follow m_content, from which it is built; being declared last, it is also destroyed
    // first.
    TestWorld m_world{m_content};
};

TEST_F(AssetTest, FieldsAreReadAsTheyAreMeant) {
    const auto song = Load<Song>("5f");
    // Although the song is loaded by its id, its name is the last part of its address, Songs/1.
    EXPECT_EQ(song->ObjectName(), "1");
    ASSERT_EQ(song->m_verses.size(), 4u);
    const auto* const refrain = dynamic_cast<const Refrain*>(song->m_verses[0].get());
    ASSERT_TRUE(refrain);
    EXPECT_EQ(refrain->words, "La");
    EXPECT_EQ(refrain->times, 2);
    // An unknown type and a null both leave an empty entry, so the verses after them keep their
    // places.
    EXPECT_TRUE(!song->m_verses[1] && !song->m_verses[2]);
    EXPECT_EQ(song->m_verses[3]->words, "Lo");

    const auto melody = song->m_melody;
    EXPECT_EQ(melody->m_next, melody);
    // A tone may be given by name or by number, and a number without a name is kept as it is.
    EXPECT_EQ(melody->m_tones, (std::vector{Tone::High, static_cast<Tone>(12)}));
    EXPECT_EQ(EnumText(melody->m_tones[1]), "12");
    EXPECT_EQ(melody->m_rests, std::vector<int>());
    // Both songs and a direct load share one melody instead of having a copy each.
    EXPECT_EQ(Load<Song>("Songs/2")->m_melody, melody);
    EXPECT_EQ(Load<Melody>("Melodies/1"), melody);
}

TEST_F(AssetTest, AssetsMayNameEachOther) {
    const auto atOnce = Assets::BuiltIn<Melody>("Melodies/2");
    EXPECT_EQ(atOnce->m_next->m_next, atOnce);
    // Both have to go, so that the next load builds the circle anew, this time from its other end
    // and over frames. The partner goes first because it is reached through atOnce.
    DestroyNow(atOnce->m_next);
    DestroyNow(atOnce);
    const auto later = Load<Melody>("Melodies/3");
    EXPECT_EQ(later->m_next->m_next, later);

    const auto alto = Load<Singer>("Alto");
    EXPECT_EQ(alto->m_partner->m_partner, alto);
    // The song refers to the object that carries the Singer, hence the comparison with Self().
    EXPECT_EQ(alto->m_song->m_singer, alto->Self());
}

TEST_F(AssetTest, ATemplateCannotNameWhatCopiesIt) {
    m_content.Write("catalogue.json", R"([{"address": "Choir", "file": "choir.json", "type": "SceneObject"},
                                          {"address": "Soloist", "file": "soloist.json", "type": "SceneObject"}])");
    // Choir copies Soloist, so Soloist has to be complete first, but its Singer asks for Choir.
    // That reference cannot be met; it is reported in the log, and the rest still loads.
    m_content.Write("choir.json", R"({"$children": [{"$template": "Soloist"}]})");
    m_content.Write("soloist.json", R"({"$components": [{"$type": "Singer", "m_partner": "Choir"}]})");
    AssetStore::Running().AddCatalogue(m_content.Folder() + "/catalogue.json");
    // Declared before the subscription, whose listener writes to it by reference.
    std::string log;
    const Subscription logging =
        Log::MessagesAsObservable().Subscribe([&](const LogMessage& message) { log += message.text; });

    const auto choir = Load<SceneObject>("Choir");
    EXPECT_TRUE(choir->Place()->Children()[0]->Self()->Get<Singer>());
    EXPECT_NE(log.find("Choir cannot be named here"), log.npos) << log;
}

TEST_F(AssetTest, UnknownKeysAreAnErrorOfTheirOwn) {
    EXPECT_THROW(Load<Song>("Songs/3"), MissingAssetException);
    // Only catalogue keys count: neither a path nor the name of an existing file leads to an
    // asset.
    EXPECT_THROW(Load<Song>("../one"), MissingAssetException);
    EXPECT_THROW(Load<Song>("one.json"), MissingAssetException);
    // The key exists but belongs to a Melody, which is a different error from an unknown key.
    EXPECT_THROW(Load<Song>("Melodies/1"), ArgumentException);
    EXPECT_THROW(Load<Song>("Broken"), SerializationException);
    EXPECT_TRUE(Assets::KnowsAsync<Song>("5f").Result());
    EXPECT_FALSE(Assets::KnowsAsync<Song>("Melodies/1").Result());

    // Melodies/1 also carries this label but is no Song, so it is left out. The result starts with
    // Songs/1 although the catalogue lists Songs/2 first.
    const auto songs = Assets::LoadByLabelAsync<Song>("Songs");
    // A label that exists without any asset of the wanted type gives an empty list; one that
    // nobody carries is an error.
    const auto none = Assets::LoadByLabelAsync<Song>("Tunes");
    const auto unknown = Assets::LoadByLabelAsync<Song>("Jokes");
    m_world.Run();
    EXPECT_EQ(songs.Value(), (std::vector{Load<Song>("Songs/1"), Load<Song>("Songs/2")}));
    EXPECT_TRUE(none.Value().empty());
    EXPECT_THROW(unknown.Value(), MissingAssetException);
}

TEST_F(AssetTest, TemplatesAreFoundByTheirComponents) {
    EXPECT_EQ(Load<Singer>("Robin")->ObjectName(), "Robin");
    EXPECT_EQ(Assets::BuiltIn<Singer>("Robin"), Load<Singer>("Robin"));
    EXPECT_THROW(Load<Singer>("Bird"), ArgumentException);
    // Asked for at once, a template without the component gives an empty reference where the
    // asynchronous load throws.
    EXPECT_FALSE(Assets::BuiltIn<Singer>("Bird"));
    const auto singers = Assets::LoadByLabelAsync<Singer>("Birds");
    m_world.Run();
    EXPECT_EQ(singers.Value(), std::vector{Load<Singer>("Robin")});
}

TEST_F(AssetTest, StayWhileSomebodyNamesThem) {
    const auto handle = Assets::LoadAsync<Melody>("Melodies/1");
    m_world.Run();
    // The token tells when the melody is destroyed without being a reference that would keep it.
    const CancellationToken life = handle.Value()->Lifetime();
    Assets::CleanUp();
    EXPECT_FALSE(life.IsCancelled());

    auto song = Load<Song>("Songs/2");
    handle.Release();
    EXPECT_THROW(handle.Release(), InvalidOperationException);
    Assets::CleanUp();
    EXPECT_FALSE(life.IsCancelled());  // the song, whose own handle is still there, names it

    auto made = Assets::Create<Song>("Made");
    // From here a second object names the melody, so it must outlast the song that is destroyed
    // next.
    made->m_melody = song->m_melody;
    Destroy(song);
    m_world.Run();
    Assets::CleanUp();
    EXPECT_FALSE(life.IsCancelled());
    // This was the last reference to the made song. One CleanUp has to remove the song and also
    // the melody that only it still named.
    made = nullptr;
    Assets::CleanUp();
    EXPECT_TRUE(life.IsCancelled());
    EXPECT_EQ(Load<Melody>("Melodies/1")->m_speed, 1.7f);
}

TEST_F(AssetTest, StayWhileAnAssetThatNeedsThemIsLoading) {
    Assets::SetLoadBudget(0);  // one asset in each frame
    const auto robins = Assets::LoadAsync<SceneObject>("Robins");
    // The limit on frames turns a load that never ends into a failed test instead of a hanging
    // one.
    for (int frame = 0; frame < 20 && !robins.IsDone(); ++frame) {
        FinishWork();
        m_world.Run();
        // Cleans up after each frame, when Bird or Robin may be loaded while Robins, which needs
        // them, is not yet there to name them.
        Assets::CleanUp();
    }
    EXPECT_TRUE(robins.Value()->Place()->Child("Bird"));
    EXPECT_TRUE(robins.Value()->Place()->Child("Robin"));
}

TEST_F(AssetTest, CanBeHadAtOnceWhileTheyAreLoading) {
    Assets::SetLoadBudget(0);
    const auto song = Assets::LoadAsync<Song>("Songs/1");
    const auto robins = Assets::LoadAsync<SceneObject>("Robins");
    m_world.Run();
    // The asynchronous load has begun but may not be finished. Asking at once must complete the
    // asset with its links and not build a second one, as the last check confirms.
    const auto atOnce = Assets::BuiltIn<Song>("Songs/1");
    EXPECT_EQ(atOnce->m_melody->m_next, atOnce->m_melody);
    EXPECT_TRUE(Assets::BuiltIn<SceneObject>("Robins")->Place()->Child("Robin"));
    for (int frame = 0; frame < 20 && !(song.IsDone() && robins.IsDone()); ++frame) {
        m_world.Run();
    }
    EXPECT_EQ(song.Value(), atOnce);
}

TEST_F(AssetTest, CanBeAskedForAgainAfterAFailure) {
    // The catalogue still lists the song, so the failure is about the file and not about the key.
    std::filesystem::remove(m_content.Folder() + "/two.json");
    EXPECT_THROW(Load<Song>("Songs/2"), MissingFileException);
    m_content.Write("two.json", R"({"m_melody": "Melodies/1"})");
    // The failure is not remembered: the second request reads the file again.
    EXPECT_TRUE(Load<Song>("Songs/2")->m_melody);
}

TEST_F(AssetTest, ACancelledCloneLeavesNoObject) {
    CancellationSource source;
    const auto cancelled = Assets::CloneAsync("Bird").Async(source.Token());
    source.Cancel();
    m_world.Run(2);
    EXPECT_THROW(cancelled.Result(), CancelledException);
    // A Transform in the scene would give away a clone that was left behind.
    EXPECT_FALSE(SceneObject::FindFirst<Transform>());

    const auto bird = Assets::CloneAsync("Bird");
    m_world.Run();
    const auto object = bird.Value();
    EXPECT_EQ(object->ObjectName(), "Bird");
    // Releasing the object also uses up the handle it came from, so releasing that as well is an
    // error.
    Assets::Release(object);
    m_world.Run();
    EXPECT_FALSE(object);
    EXPECT_THROW(bird.Release(), InvalidOperationException);
}

TEST_F(AssetTest, WhoStillWaitsGetsWhatOthersGaveUp) {
    CancellationSource source;
    const auto handle = Assets::LoadAsync<Melody>("Melodies/1");
    // Two waits on one handle: cancelling the token ends only the wait that was given it.
    const auto givenUp = handle.Async(source.Token());
    const auto patient = handle.Async();
    const auto bird = Assets::CloneAsync("Bird");
    const auto givenUpToo = bird.Async(source.Token());
    source.Cancel();
    // Asks after the only earlier wait for this clone was cancelled but before a frame has run,
    // and still gets the object.
    const auto late = bird.Async();
    m_world.Run();
    EXPECT_THROW(givenUp.Result(), CancelledException);
    EXPECT_TRUE(patient.Result());
    EXPECT_THROW(givenUpToo.Result(), CancelledException);
    EXPECT_TRUE(late.Result());
}

TEST_F(AssetTest, AnInstanceCanBeReleasedByItself) {
    // Only the wait is kept, not the handle, so the instance has to be released through the object
    // itself.
    auto bird = Assets::CloneAsync("Bird").Async();
    m_world.Run();
    const auto object = bird.Result();
    // A second clone of the same template, begun before the first is released, must not be
    // affected by that.
    const auto other = Assets::CloneAsync("Bird").Async();
    EXPECT_THROW(Assets::Release(nullptr), ArgumentException);
    Assets::Release(object);
    m_world.Run();
    EXPECT_FALSE(object);
    EXPECT_TRUE(other.Result());
    EXPECT_THROW(Assets::Release(object), ArgumentException);
}

TEST(AssetBudget, IsWhatTheGameRequestsUnlessItIsFixed) {
    // Two addresses share one file, so the loads differ in nothing but their order.
    const TestContent content{
        {"catalogue.json", R"([{"address": "High", "file": "a.json", "type": "Melody"},
                               {"address": "Low", "file": "a.json", "type": "Melody"}])"},
        {"a.json", "{}"},
    };
    for (const bool isFixed : {false, true}) {
        // Each turn gets its own world, so a budget fixed in one does not reach the next.
        World world({.application = {.contentFolder = content.Folder()}});
        Types().Add<Melody>();
        if (isFixed) {
            // No value stands for no limit. Setting even that fixes the budget, so the request
            // below is ignored.
            Assets::SetLoadBudget(std::nullopt);
        }
        Assets::RequestLoadBudget(0);  // one in each frame
        const auto high = Assets::LoadAsync<Melody>("High");
        const auto low = Assets::LoadAsync<Melody>("Low");
        for (int frames = 0; frames < 100 && !high.IsDone(); ++frames) {
            FinishWork();
            world.Run(0.25);
        }
        EXPECT_TRUE(high.HasSucceeded());
        // With the requested budget of one asset per frame, Low is still waiting when High is
        // done; without a limit both finish in the same frame.
        EXPECT_EQ(low.IsDone(), isFixed);
    }
}

}  // namespace
}  // namespace Host
