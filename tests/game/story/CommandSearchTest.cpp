// Commands of the story are started in any chapter, with parameters that a seed decides. The player leaves for the
// title at any moment, and begins another game. He then stands, sees, hears and saves as in a fresh program.
#include "TestGame.h"
#include "engine/characters/AvatarController.h"
#include "engine/commands/screen/CommandSuppressPauseOnFade.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/ParamStartGame.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/core/sequences/BaseCommand.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/entities/ParamEntityTarget.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/avatar/EntityAvatarParent.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/scenes/placed/SequenceComponents.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"
#include "game/menus/pause/PauseSystem.h"
#include "game/story/StoryRig.h"
#include "host/base/FindFiles.h"
#include "host/frame/Clock.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/objects/types/ValueType.h"
#include "host/picture/Picture.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/BaseTracker.h"
#include "sound/library/SoundManager.h"

#include <bit>
#include <regex>

namespace Fennic::Solvane {
namespace {

using Host::ValueKind;
using Velin::BaseCommand;
using Velin::VelinManager;

// ---- Commands with random parameters ----

/// Whether the command does anything. Some are only known by name, so that old data can be read.
bool IsImplemented(const Host::Type& type) {
    // The answer comes from a trial: one instance is created and asked for its version, and
    // NotImplementedException means no. Any other exception passes on to the caller.
    const std::shared_ptr<void> command = type.Create();
    try {
        type.Cast<BaseCommand>(command.get())->CommandVersion();
        return true;
    } catch (const Host::NotImplementedException&) {
        return false;
    }
}

/// Every class of command, but for those that only shape the flow of their own sequence.
std::vector<const Host::Type*> AllCommands() {
    // The names are read from the headers as text, so HOST_TYPE(CommandExample, ...) gives
    // "CommandExample". The path "src" is relative, so the working directory decides what is
    // found.
    static const std::regex described(R"(HOST_TYPE\((Command\w+),)");
    // The set drops duplicates and sorts the names. The order of the files on the disk therefore
    // has no influence on which command a seed picks.
    std::set<std::string> names;
    for (const auto& file : Host::FindFiles("src", "*.h")) {
        const std::string text = Host::ReadText(file);
        for (std::sregex_iterator found(text.begin(), text.end(), described), end; found != end; ++found) {
            names.insert((*found)[1]);
        }
    }
    std::vector<const Host::Type*> commands;
    for (const std::string& name : names) {
        const Host::Type* const type = Host::Types().Find(name);
        const bool shapesTheFlow = name.starts_with("CommandLogic") || name.starts_with("CommandStoryline");
        // The order of the checks matters: a name may have no registered type, and IsImplemented
        // casts to BaseCommand, so the base class must be certain before it is called.
        if (type && type->DerivesFrom<BaseCommand>() && !shapesTheFlow && IsImplemented(*type)) {
            commands.push_back(type);
        }
    }
    return commands;
}

// Makes commands from a seed. All choices come from one generator in a fixed order, so a seed
// repeats the chapter, the commands, their parameters and the length of the stay. One more draw
// anywhere changes everything that is drawn after it, and old seeds then stand for other games.
class Author {
public:
    explicit Author(unsigned seed) : m_random(seed) {}

    // Gives a number from 0 to count - 1. The count must not be zero, because it is the divisor.
    std::size_t Number(std::size_t count) { return m_random() % count; }

    std::shared_ptr<BaseCommand> Write(const Host::Type& type) {
        written += fmt::format("\n{}", type.Name());
        const std::shared_ptr<void> object = type.Create();
        // This pointer shares the ownership of the whole object but points to its BaseCommand
        // part, so the object lives as long as the command is held and is destroyed as the type it
        // was created with.
        const std::shared_ptr<BaseCommand> command(object, type.Cast<BaseCommand>(object.get()));
        FillFields(type, object.get());
        // These two calls come after the filling, so whatever the random values were, the command
        // ends up enabled and with its own current version.
        command->SetIsEnabled(true);
        command->SetSerializeVersion(command->CommandVersion());
        return command;
    }

    /// All commands with their parameters, for the report of a fault.
    std::string written;

private:
    // Each place in the list is equally likely, so a value that is written twice comes up twice as
    // often: {0, 0, 1} gives 0 in two of three draws. The list must not be empty.
    template <class T>
    T OneOf(std::initializer_list<T> values) {
        return values.begin()[Number(values.size())];
    }

    void FillFields(const Host::Type& type, void* object) {
        type.ForEachField(object, [this](const Host::Field& field, void* owner) {
            if (Number(4) > 0) {  // one in four keeps its default
                written += fmt::format(" {}", field.name);
                Fill(*field.type, field.In(owner));
            }
        });
    }

    // Puts a random value of the right kind in place and notes it. Lists and records lead back
    // here for their elements and fields, so nested parameters are filled to any depth.
    void Fill(const Host::ValueType& type, void* value) {
        switch (type.Kind()) {
            case ValueKind::Bool:
                return Note(*static_cast<bool*>(value) = Number(2));
            case ValueKind::Text:
                return Note(type.As<Host::TextType>().Text(value) =
                                OneOf<std::string>({"", "Shrug", "DefaultWorried", "BGM_evening", "SE_stealth_signal",
                                                    "EvtStreet", "AdvHomeLivingDay", "_Alpha"}));
            case ValueKind::Integer:
                // The value is read back for the note, so the report shows what the field holds
                // and not what was drawn.
                type.As<Host::IntegerType>().Set(value, OneOf({0, 1, 2, 3, 100, 110101}));
                return Note(type.As<Host::IntegerType>().Get(value));
            case ValueKind::Enumeration:
                return Choose(type.As<Host::EnumerationType>(), value);
            case ValueKind::Float:
                type.As<Host::FloatType>().Set(value, OneOf({0.0, 0.4, 1.0, 3.0}));
                return Note(type.As<Host::FloatType>().Get(value));
            case ValueKind::Vector:
                return FillVector(type.As<Host::VectorType>(), value);
            case ValueKind::Record:
                return FillRecord(type.As<Host::RecordType>().Record(), value);
            case ValueKind::List:
                // The list is emptied first, so it ends with exactly one element, whatever its
                // default was.
                type.As<Host::ListType>().Clear(value);
                return type.As<Host::ListType>().Add(
                    value, [&](void* element) { Fill(type.As<Host::ListType>().Element(), element); });
            default:
                return;  // references and events need a scene
        }
    }

    // Draws numbers from 0 to 11 until one has a name that does not begin with a digit and the
    // type accepts it. Higher and negative numbers are never tried. After 50 misses the field
    // keeps its value and nothing is noted; with a single valid number among the twelve, this
    // happens in about 1.3% of the cases.
    void Choose(const Host::EnumerationType& type, void* value) {
        for (int tries = 0; tries < 50; ++tries) {
            const auto number = static_cast<std::int64_t>(Number(12));
            if (const std::string name = type.Text(number); !std::isdigit(name.front()) && type.Set(value, number)) {
                return Note(name);
            }
        }
    }

    // A rotation keeps its value and gets no note. In other vectors each component has its own
    // draw, and the report has only the word, since the seed gives the numbers again.
    void FillVector(const Host::VectorType& type, void* value) {
        if (type.Means() == Host::VectorType::Meaning::Rotation) {
            return;
        }
        for (int index = 0; index < type.Size(); ++index) {
            Host::VectorType::Floats(value)[index] = OneOf({0.0f, 0.5f, 1.0f});
        }
        Note("vector");
    }

    void FillRecord(const Host::Type& type, void* value) {
        if (type.Is<Velin::ParamEntityTarget>()) {  // mostly the player, who outlives all games
            using enum Velin::EntityTargetType;
            auto& target = *static_cast<Velin::ParamEntityTarget*>(value);
            // Three of the seven places are the player. The braces make the two draws happen from
            // left to right, which a seed needs to mean the same with every compiler.
            target = {OneOf({Player, Player, Player, Avatar, Character, PropScene, World}), OneOf({0, 0, 1})};
            return Note(target.ToText());
        }
        written += " {";
        FillFields(type, value);
        written += " }";
    }

    // Follows the name that FillFields has written, so a field "delay" with 0.4 reads " delay=0.4"
    // in the report.
    void Note(const auto& value) { written += fmt::format("={}", value); }

    // The standard fixes the numbers of this generator for a seed, and the plain remainder in
    // Number keeps them portable. The distributions of the library may differ from one
    // implementation to another.
    std::mt19937 m_random;
};

// ---- What the player finds ----

struct Impression {
    // Kept as text under a name, so that a failed comparison prints both sides in readable form.
    std::map<std::string, std::string> facts;
    std::vector<glm::vec3> picture;  // the mean colours of a coarse grid
};

// Averages the captured frame in 8 by 5 cells, stored row by row, with each colour channel from 0
// to 1. Small movements hardly change such a mean, while a missing light or a fade changes it
// clearly.
std::vector<glm::vec3> CoarsePicture() {
    constexpr int Columns = 8;
    constexpr int Rows = 5;
    const Host::Image image = Host::Picture::Capture();
    std::vector<glm::vec3> sums(Columns * Rows, glm::vec3(0));
    for (int y = 0; y < image.height; ++y) {
        for (int x = 0; x < image.width; ++x) {
            // A pixel is four bytes, of which the fourth is not used.
            const auto bytes = std::bit_cast<std::array<std::uint8_t, 4>>(image.At(x, y));
            // The division by the height must come before the multiplication by Columns, because
            // it cuts down to a whole row. In an image of 800 by 500, the pixel (250, 130) is in
            // row 130 * 5 / 500 = 1 and column 250 * 8 / 800 = 2, so it counts for cell 1 * 8 + 2
            // = 10.
            sums[y * Rows / image.height * Columns + x * Columns / image.width] +=
                glm::vec3(bytes[0], bytes[1], bytes[2]) / 255.0f;
        }
    }
    for (glm::vec3& sum : sums) {
        // Divides by the pixels of one cell, a fortieth of the image. If the sides do not divide
        // evenly the means are slightly off, but equally so in images of the same size.
        sum *= static_cast<float>(Columns * Rows) / static_cast<float>(image.width * image.height);
    }
    return sums;
}

std::string Text(const Host::Transform& place) {
    // Rounds to steps of 0.05, so 1.63 becomes 1.65. Adding zero turns a negative zero into a
    // plain one: -0.01 would otherwise read "-0" and differ from "0" as text.
    const auto rounded = [](float value) { return std::round(20 * value) / 20 + 0.0f; };
    const glm::vec3 position = place.Position();
    const glm::vec3 forward = place.Forward();
    return fmt::format("{} {} {} to {} {} {}, scale {}", rounded(position.x), rounded(position.y), rounded(position.z),
                       rounded(forward.x), rounded(forward.y), rounded(forward.z), rounded(place.WorldScale().y));
}

/// Whether he sees his chest, arms and hands.
std::string Body(Velin::EntityAvatarParent& avatar) {
    // One sign for each part, in the order chest, arms, right hand, left hand: "++-+" means that
    // the right hand is missing. A part must be both spawned and requested to count.
    std::string shown;
    for (const auto& part : {avatar.Chest(), avatar.Arms(), avatar.HandRight(), avatar.HandLeft()}) {
        shown += part->IsSpawned() && part->IsShowRequested() ? "+" : "-";
    }
    return shown;
}

std::map<std::string, std::string> Facts() {
    const auto& objects = VelinManager::Objects();
    const auto& platform = Platform::VRPlatformManager::Instance();
    // There may be no avatar at the moment. The entries for hands and body are then empty texts,
    // so the map has the same names in any case, as ExpectSame needs.
    const auto& avatar = objects->Avatars()->CurrentAvatar();
    const auto& states = VelinManager::States();
    const auto& screen = VelinManager::Screen();
    return {
        {"stands", Text(*objects->Player()->Place())},
        {"eyes", Text(*platform->HeadObject()->Place())},
        {"avatar", fmt::format("{} {}", objects->Avatars()->CurrentIndex(), avatar && avatar->IsSpawned())},
        {"hands", avatar ? Host::EnumText(avatar->CurrentHandMode()) : ""},
        {"body", avatar ? Body(*avatar) : ""},
        {"touches", fmt::format("{}", VelinManager::Interaction()->GlobalInteractable())},
        {"hears", fmt::format("{}", fmt::join(FNSound::SoundManager::Instance()->PlayingCues(), " "))},
        {"fade", fmt::format("{}, pauses {}", screen->HasAnyFade(), !Velin::CommandSuppressPauseOnFade::Suppressed())},
        {"pause", Host::EnumText(Pause::PauseSystem::Instance()->CurrentPauseType())},
        {"busy", fmt::format("{}", VelinManager::Busy()->IsAnyBusy())},
        {"locomotion", fmt::format("{}", VelinManager::Locomotion()->ReservesLocomotion().Value())},
        {"time", fmt::format("{}", Host::Clock::TimeScale())},
        {"save", fmt::format("locked {}, node {}, switches {}, variables {}", states->IsAutoSaveDisabled(),
                             states->CurrentSequenceIndex(), states->DumpFileSwitches(), states->DumpFileVariables())},
    };
}

/// The program on the way between the title and the chapters. Errors in its log are expected: many of the parameters
/// make no sense.
class SearchedGame : public OwnSaves, public Program {
public:
    // OwnSaves stands first among the bases, so its folder exists when the settings of Program are
    // put together from it.
    SearchedGame()
        : Program({.application = {.userFolder = saves, .contentFolder = ShippedContent()},
                   .device = Host::PictureDevice::Memory,
                   .isExact = true}) {
        Open({.scene = "Title"});
        // The manager is asked for first, because IsIn already uses its controllers.
        RunUntil([] { return VelinManager::IsExistAndInitialized() && IsIn("Title"); });
    }

    void GoToTheTitle() {
        VelinManager::Instance()->ForceTitle();
        // The condition is more than a question: it asks for the title again whenever the program
        // has come to rest in another scene.
        RunUntil([] {
            if (!VelinManager::Busy()->IsAnyBusy() && !IsIn("Title")) {
                VelinManager::Instance()->ForceTitle();  // a command was leading him elsewhere already
            }
            return IsIn("Title");
        });
    }

    // Only asks for the start. The caller has to run frames until the chapter is there.
    void Begin(int node) {
        VelinManager::States()->InitializeFileState();  // the commands may have written to it, and the start keeps it
        VelinManager::Instance()->StartVelinGame(
            {.Type = Velin::ParamStartGame::GameLoadType::LoadSequence, .Index = node});
    }

    // Begins the same node and waits the same number of frames each time, so two impressions can
    // differ only by what happened before and by the usual noise.
    Impression LookRound() {
        constexpr int OtherMorning = 1204;
        constexpr int FramesToLookRound = 240;
        Begin(OtherMorning);
        RunUntil([] { return IsIn("AdvHomeLivingDay"); });
        Run(FramesToLookRound);
        Impression impression{.facts = Facts(), .picture = {}};
        // Drawing is on just for the two frames before the capture. The facts are taken earlier,
        // and the games that follow run without it.
        Host::Picture::SetDrawing(true);
        Run(2);
        impression.picture = CoarsePicture();
        Host::Picture::SetDrawing(false);
        return impression;
    }

    void Run(std::size_t frames) {
        for (std::size_t frame = 0; frame < frames; ++frame) {
            RunFrame();
        }
    }

private:
    // The scene alone is not enough: while anything is busy, the change may still be under way.
    // Between scenes there may also be no current one.
    static bool IsIn(std::string_view scene) {
        const auto current = VelinManager::Scenes()->GetCurrentManagedScene();
        return current && current->Name() == scene && !VelinManager::Busy()->IsAnyBusy();
    }

    // Asks before each frame, so it runs none if the condition already holds. At frame 2000 the
    // assertion records a failure and leaves only this function; the caller goes on, and the loop
    // of the test ends at HasFailure.
    void RunUntil(const std::function<bool()>& isDone) {
        for (int frame = 0; !isDone(); ++frame) {
            ASSERT_LT(frame, 2000);
            RunFrame();
        }
    }
};

void ExpectSame(const Impression& found, const Impression& fresh) {
    constexpr float Noise = 0.06f;  // characters move, and lights flicker
    for (const auto& [name, fact] : fresh.facts) {
        EXPECT_EQ(found.facts.at(name), fact) << name;
    }
    // The largest difference counts, not the mean, so one changed cell of the forty is enough. A
    // grey cell that goes from 0.50 to 0.54 in all channels is 0.069 away and fails, while 0.53 is
    // 0.052 away and passes.
    float difference = 0;
    for (std::size_t index = 0; index < fresh.picture.size(); ++index) {
        difference = std::max(difference, glm::distance(found.picture[index], fresh.picture[index]));
    }
    EXPECT_LT(difference, Noise) << "in the picture";
}

/// Plays the commands beside the sequence of the story.
Host::Task<> PlayAsync(Host::Ref<Velin::SequenceComponentEmbed> commands) {
    // The component is taken by value and the processor is a local, so both stay alive in the
    // coroutine while it waits, although the caller forgets the task at once. Loading must be
    // finished before the processor is asked to run and handed over.
    const auto processor = std::make_shared<Velin::SequenceProcessor>();
    co_await processor->LoadFromCommandContainerAsync(*commands);
    processor->RequestProcessAfterPreload();
    co_await VelinManager::Sequence()->PlayPararellSequenceAsync(processor);
}

TEST(Story, IsAsNewWhateverTheGameBeforeHasDone) {
    constexpr int CommandsAtOnce = 6;
    constexpr std::size_t FramesToArrive = 300;
    constexpr std::size_t LongestStay = 240;  // frames
    SearchedGame game;
    // Taken before the first random command, and the measure for every round.
    const Impression fresh = game.LookRound();
    const auto types = AllCommands();
    // Without this the test could pass although the search found next to nothing. An empty list
    // would also make Number divide by zero.
    ASSERT_GT(types.size(), 100u);
    for (const int seed : Seeds(5)) {
        Author author(seed);
        const Chapter& chapter = Chapters[author.Number(std::size(Chapters))];
        game.Begin(chapter.node);
        game.Run(FramesToArrive);
        for (int count = 0; count < CommandsAtOnce; ++count) {
            // Each command gets a component and a processor of its own, and no frame runs between
            // them, so they play beside each other instead of in turn.
            const auto component = Host::SceneObject::Create("Search")->Add<Velin::SequenceComponentEmbed>();
            component->SetCommandList({author.Write(*types[author.Number(types.size())])});
            PlayAsync(component).Forget();
        }
        // The text is put together right here, so this must come after the commands are written.
        // It stays in force to the end of the round and so goes with any failure in the
        // comparison.
        SCOPED_TRACE(fmt::format("STORY_SEED={} {}{}", seed, chapter.name, author.written));
        // The stay is from 0 to 239 frames, so the player may leave before the commands have had a
        // single frame.
        game.Run(author.Number(LongestStay));
        game.GoToTheTitle();
        ExpectSame(game.LookRound(), fresh);
        if (HasFailure()) {
            break;  // the next games would find the same
        }
    }
}

}  // namespace
}  // namespace Fennic::Solvane
