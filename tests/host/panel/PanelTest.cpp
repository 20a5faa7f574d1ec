/*
 * Checks panels from the pointer to the picture: hit order, drawing order, fading, and the
 * behaviour of buttons, sliders, toggles, scrolling lists and drop-downs. The fixture sets a
 * camera and a panel so that pixels and metres convert simply. Its helpers cast a pointer record
 * against the panels and then send press, release and click events as a real pointer would. Layout
 * and drawing are brought up to date by running the world, so tests that read the drawn frame run
 * it first. The last two tests build worlds of their own, one to read pixels and one to load a
 * scene from JSON.
 */
#include "TestWorld.h"

#include "host/base/Errors.h"
#include "host/base/Math.h"
#include "host/content/Scenes.h"
#include "host/objects/Clone.h"
#include "host/objects/Destruction.h"
#include "host/panel/Button.h"
#include "host/panel/DropDown.h"
#include "host/panel/Panel.h"
#include "host/panel/PanelGroup.h"
#include "host/panel/PanelImage.h"
#include "host/panel/PanelRect.h"
#include "host/panel/PanelStack.h"
#include "host/panel/ScrollArea.h"
#include "host/panel/Slider.h"
#include "host/panel/TextVisual.h"
#include "host/panel/Toggle.h"
#include "host/picture/Camera.h"
#include "host/picture/Picture.h"
#include "host/picture/visuals/SortGroup.h"
#include "host/pointer/InterfaceEvents.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

/// A panel one metre ahead of the camera that pointers look from. A pixel is a millimetre there.
class PanelTest : public testing::Test {
protected:
    PanelTest() {
        // Half the picture's height is then 0.36 m at a distance of 1 m. With 360 pixels for it, a
        // pixel is 1 mm.
        m_eye->SetFieldOfView(glm::degrees(2 * std::atan(0.36f)));
        m_panel->Place()->SetPosition({0, 0, 1});
        m_panel->SetEventCamera(m_eye);
    }

    // Makes a part with its rectangle set before the wanted component is added. The place is
    // measured from the parent's middle.
    template <class T>
    Ref<T> Add(const Ref<Transform>& parent, glm::vec2 place = {0, 0}, glm::vec2 size = {0.1f, 0.1f}) {
        const auto object = SceneObject::Create("Part", parent);
        const auto rect = object->Add<PanelRect>();
        rect->SetSize(size);
        rect->SetAnchoredPosition(place);
        return object->Add<T>();
    }

    /// What lies under a place on the panel, the topmost first.
    std::vector<PointerHit> HitsAt(glm::vec2 place) {
        // The middle of the picture plus 1000 pixels for each metre: a place of 0.06 to the right
        // gives x = 700.
        m_record->position = glm::vec2(640, 360) + place * 1000.0f;
        std::vector<PointerHit> hits;
        InterfaceEvents::Cast(*m_record, hits);
        return hits;
    }

    // Moves the pointer onto the topmost hit, or onto nothing, and then sends the press upwards
    // from there. The object that took it is kept for the release.
    void PressAt(glm::vec2 place) {
        const auto hits = HitsAt(place);
        InterfaceEvents::MovePointer(*m_record, hits.empty() ? nullptr : hits[0].object);
        m_pressed = InterfaceEvents::SendUp<PointerDownReceiver>(m_record->entered, *m_record);
    }

    // The release goes to the object that took the press, while the click looks for its receiver
    // upwards from what the pointer is over.
    void ClickAt(glm::vec2 place) {
        PressAt(place);
        InterfaceEvents::Send<PointerUpReceiver>(m_pressed, *m_record);
        InterfaceEvents::SendUp<PointerClickReceiver>(m_record->entered, *m_record);
    }

    TestWorld m_world;
    Ref<Camera> m_eye = SceneObject::Create("Eye")->Add<Camera>();
    Ref<Panel> m_panel = SceneObject::Create("Panel")->Add<Panel>();
    std::shared_ptr<PointerRecord> m_record = std::make_shared<PointerRecord>();
    Ref<SceneObject> m_pressed;
};

TEST_F(PanelTest, GivesTheTopmostElementFirstAndNothingFromBehind) {
    const auto lower = Add<PanelImage>(m_panel->Place());
    const auto upper = Add<PanelImage>(lower->Place(), {0.02f, 0});
    auto hits = HitsAt({0, 0});
    ASSERT_EQ(hits.size(), 2u);
    EXPECT_EQ(hits[0].object, upper->Self());
    EXPECT_NEAR(hits[0].distance, 1, 1e-4f);
    // The lower image ends at 0.05, while the upper one reaches from -0.03 to 0.07.
    EXPECT_EQ(HitsAt({0.06f, 0}).size(), 1u);

    upper->SetTakesHits(false);
    EXPECT_EQ(HitsAt({0, 0}).size(), 1u);

    // Turned away from the camera, a panel takes no hits. Without an event camera it takes none
    // either.
    m_panel->Place()->SetEulerAngles({0, 180, 0});
    EXPECT_TRUE(HitsAt({0, 0}).empty());
    m_panel->Place()->SetEulerAngles({0, 0, 0});
    m_panel->SetEventCamera(nullptr);
    EXPECT_TRUE(HitsAt({0, 0}).empty());
}

TEST_F(PanelTest, IsDrawnAsOneParentsFirst) {
    // The copy keeps the event camera, and so can be hit further down.
    const auto behind = Clone(m_panel, Pose{{0, 0, 1.01f}});
    const auto farPlate = Add<PanelImage>(behind->Place());
    const auto farText = Add<TextVisual>(farPlate->Place());
    const auto plate = Add<PanelImage>(m_panel->Place());
    const auto text = Add<TextVisual>(plate->Place());
    const auto button = Add<PanelImage>(m_panel->Place());
    farText->SetText("A");
    text->SetText("A");
    // The panel is sorted as a whole, so moving one of its elements nearer must not pull that
    // element out of its panel.
    farText->Place()->SetPosition({0, 0, 0.9f});  // although it lies before all others
    const auto drawn = [this] {
        m_world.Run();
        std::vector<Ref<Visual>> visuals;
        std::ranges::transform(Picture::LastFrame()[0].things, std::back_inserter(visuals), &DrawnThing::visual);
        return visuals;
    };
    // The farther panel comes first. Within a panel a parent comes before its children, and they
    // come before the parent's next sibling.
    EXPECT_EQ(drawn(), (std::vector<Ref<Visual>>{farPlate, farText, plate, text, button}));

    // The test adds no SortGroup, as one comes with the panel. Its order outweighs the distance,
    // in the picture and for hits alike.
    behind->Self()->Get<SortGroup>()->SetSortOrder(1);
    EXPECT_EQ(drawn()[0], plate);
    EXPECT_EQ(HitsAt({0, 0}).at(0).panel, behind);
    behind->SetEnabled(false);
    // The two elements of the disabled panel are gone, which leaves three of five.
    EXPECT_EQ(drawn().size(), 3u);
    EXPECT_EQ(HitsAt({0, 0}).at(0).panel, m_panel);
}

TEST_F(PanelTest, LiesOverThePanelThatItStandsOn) {
    // The second listing must not draw the elements twice, so the count below stays at 3.
    m_panel->Self()->Add<Panel>();  // an author may list it twice
    const auto upper = SceneObject::Create("Dialog", m_panel->Place())->Add<Panel>();
    upper->SetEventCamera(m_eye);
    // Created before the plates, yet drawn after them, because its own panel stands on theirs.
    const auto question = Add<PanelImage>(upper->Place());
    Add<PanelImage>(m_panel->Place());
    const auto plate = Add<PanelImage>(m_panel->Place());
    m_world.Run();
    const auto& things = Picture::LastFrame()[0].things;
    ASSERT_EQ(things.size(), 3u);
    EXPECT_EQ(things[1].visual, plate);
    EXPECT_EQ(things[2].visual, question);
    EXPECT_EQ(HitsAt({0, 0}).at(0).object, question->Self());
}

TEST_F(PanelTest, GroupsFadeAndLockWhatIsBelow) {
    const auto outer = Add<PanelGroup>(m_panel->Place());
    const auto inner = Add<PanelGroup>(outer->Place());
    const auto button = Add<Button>(inner->Place());
    button->Self()->Add<PanelImage>();
    outer->SetAlpha(0.5f);
    inner->SetAlpha(0.5f);
    // The groups multiply: 0.5 * 0.5.
    EXPECT_EQ(PanelGroup::Above(*button).alpha, 0.25f);

    int clicks = 0;
    button->ClickedAsObservable().Subscribe([&] { ++clicks; }).AddTo(button.Get());
    ClickAt({0, 0});
    EXPECT_EQ(clicks, 1);
    outer->SetIsInteractable(false);
    ClickAt({0, 0});
    EXPECT_EQ(clicks, 1);
    // A locked button takes no clicks but is still hit, so a pointer doesn't reach through it.
    EXPECT_EQ(HitsAt({0, 0}).size(), 1u);
}

TEST_F(PanelTest, AllHearTheValueOfASliderThatTheFirstOfThemEnds) {
    const auto slider = Add<Slider>(m_panel->Place());
    float heard = 0;
    // Ends the slider in the middle of telling its change. The second listener must still get the
    // value.
    const auto ending = slider->ChangedAsObservable().Subscribe([&] { DestroyNow(m_panel->Self()); });
    const auto hearing = slider->ChangedAsObservable().Subscribe([&](float value) { heard = value; });
    slider->SetValue(0.5f);
    EXPECT_EQ(heard, 0.5f);
}

TEST_F(PanelTest, SlidersTellOnlyRealChanges) {
    const auto slider = Add<Slider>(m_panel->Place(), {0, 0}, {0.2f, 0.05f});
    slider->Self()->Add<PanelImage>();
    slider->SetRange(0, 10);
    slider->SetIsWhole(true);
    std::vector<float> changes;
    slider->ChangedAsObservable().Subscribe([&](float value) { changes.push_back(value); }).AddTo(slider.Get());
    // Rounded to 4. The 4.2 after it rounds to 4 as well and is no change.
    slider->SetValue(3.6f);
    slider->SetValue(4.2f);
    EXPECT_EQ(slider->Value(), 4);
    // Cut to the end of the range, and told to nobody.
    slider->SetValueSilently(99);
    EXPECT_EQ(slider->Value(), 10);

    // A press sets the value too: the middle of the slider is 5.
    PressAt({0, 0});
    // 60 pixels are 0.06 m, so the pointer is 0.16 m along the 0.2 m slider, which gives 8. The
    // height doesn't count.
    m_record->position.x += 60;  // a drag may leave its rectangle
    m_record->position.y += 300;
    InterfaceEvents::Send<DragReceiver>(slider->Self(), *m_record);
    EXPECT_EQ(changes, std::vector<float>({4, 5, 8}));
}

TEST_F(PanelTest, OneToggleOfAGroupIsOn) {
    const auto group = m_panel->Self()->Add<ToggleGroup>();
    const auto one = Add<Toggle>(m_panel->Place());
    const auto other = Add<Toggle>(m_panel->Place());
    one->SetGroup(group);
    other->SetGroup(group);
    int changes = 0;
    one->ChangedAsObservable().Subscribe([&] { ++changes; }).AddTo(one.Get());
    one->SetOn(true);
    other->SetOn(true);
    EXPECT_FALSE(one->IsOn());
    // Once for going on and once for being put out by the other toggle.
    EXPECT_EQ(changes, 2);
    // Refused, since the group has to keep one toggle on until it allows none.
    other->SetOn(false);
    EXPECT_TRUE(other->IsOn());
    group->SetAllowsAllOff(true);
    other->SetOn(false);
    EXPECT_FALSE(other->IsOn());

    const auto copy = Clone(one);  // joins the same group
    other->SetOnSilently(true);
    // Silent changes still keep the group's rule, so the copy puts the other toggle out.
    copy->SetOnSilently(true);
    EXPECT_FALSE(other->IsOn());
}

TEST_F(PanelTest, ListsGrowAndScroll) {
    const auto area = Add<ScrollArea>(m_panel->Place(), {0, 0}, {0.2f, 0.2f});
    // Starts with no height and gets it from its lines when the world runs.
    const auto list = Add<PanelStack>(area->Place(), {0, 0}, {0.2f, 0});
    area->SetContent(list->Self()->Get<PanelRect>());
    std::vector<Ref<PanelImage>> lines;
    for (int i = 0; i < 6; ++i) {
        lines.push_back(Add<PanelImage>(list->Place(), {0, 0}, {0.2f, 0.1f}));
    }
    lines[1]->Self()->SetActive(false);
    m_world.Run();
    // Five active lines of 0.1 each. The inactive one takes no room.
    EXPECT_NEAR(area->Content()->Size().y, 0.5f, 1e-5f);
    EXPECT_EQ(HitsAt({0, 0.05f}).at(0).object, lines[0]->Self());
    // The third line moves up into the place of the inactive second one.
    EXPECT_EQ(HitsAt({0, -0.05f}).at(0).object, lines[2]->Self());
    EXPECT_TRUE(HitsAt({0, -0.15f}).empty());              // the next but one lies there, but does not show
    EXPECT_LE(Picture::LastFrame()[0].things.size(), 3u);  // of five

    // Position 0 is the end of the list, so the last line lies at the lower edge.
    area->SetPosition(0);
    m_world.Run();
    EXPECT_EQ(HitsAt({0, -0.05f}).at(0).object, lines[5]->Self());

    // Called just to put the pointer in the middle before the drag begins.
    HitsAt({0, 0});
    InterfaceEvents::Send<DragBeginReceiver>(area->Self(), *m_record);
    m_record->position.y -= 150;  // drags the list half of what is hidden down
    InterfaceEvents::Send<DragReceiver>(area->Self(), *m_record);
    // The hidden part is 0.5 - 0.2 = 0.3 m high, and the drag covers 0.15 m of it.
    EXPECT_NEAR(area->Position(), 0.5f, 1e-3f);
}

TEST(PanelPixelTest, FadesAndEndsAtTheEdgeOfAScrollingArea) {
    TestWorld world({.picture = {PictureDevice::Memory, {64, 64}}});
    SceneObject::Create("Eye")->Add<Camera>()->SetClearColor({0, 0, 0});
    const auto panel = SceneObject::Create("Panel");
    panel->Add<Panel>();
    // A group on the panel's own object fades everything on the panel.
    panel->Add<PanelGroup>()->SetAlpha(0.5f);
    panel->Place()->SetPosition({0, 0, 1});
    const auto area = SceneObject::Create("Area", panel->Place());
    area->Add<PanelRect>()->SetSize({0.5f, 0.5f});
    area->Add<ScrollArea>();
    const auto image = SceneObject::Create("Image", area->Place());
    // Far larger than the area, so the edge found below is the area's and not the image's.
    image->Add<PanelRect>()->SetSize({2, 2});
    image->Add<PanelImage>();
    world.Run();

    const Image picture = Picture::Capture();
    // Reads along the middle row. Red is the lowest byte of a pixel.
    const auto redAt = [&](int x) { return static_cast<int>(picture.At(x, 32) & 0xFF); };
    // Blending is done in linear light: 0.5 is stored as about 188 in sRGB, not as 128.
    EXPECT_NEAR(redAt(32), 188, 2);  // half of white light
    EXPECT_NEAR(redAt(20), 188, 2);
    EXPECT_EQ(redAt(16), 0);  // the area begins at 18
}

TEST(DropDownTest, OffersItsOptionsInAList) {
    // The drop-down names its parts by "$id". List and item start inactive, and the item serves as
    // the pattern for the entries.
    const TestContent content{
        {"project.json", R"({"scenes": ["Menu"]})"},
        {"scenes/Menu.json", R"({"$objects": [{"$name": "Panel", "$components": [{"$type": "Panel"}], "$children": [
            {"$name": "Language", "$components": [
                {"$type": "DropDown", "m_options": ["日本語", "English", "Русский"], "m_index": 2, "m_label": "#label",
                 "m_list": "#list", "m_item": "#item"}], "$children": [
                {"$name": "Label", "$id": "label", "$components": [{"$type": "TextVisual"}]},
                {"$name": "List", "$id": "list", "$active": false, "$components": [{"$type": "PanelStack"}], "$children": [
                    {"$name": "Item", "$id": "item", "$active": false,
                     "$components": [{"$type": "Button"}, {"$type": "TextVisual"}, {"$type": "PanelRect"}]}]}]}]}]})"},
    };
    TestWorld world(content);
    Scenes::LoadAsync("Menu").Forget();
    // Loading was only begun above. The run lets it finish, so the objects can be found.
    world.Run();
    const auto choice = SceneObject::FindFirst<DropDown>();
    const auto label = choice->Place()->Child("Label")->Self()->Get<TextVisual>();
    EXPECT_EQ(label->Text(), "Русский");

    int chosen = -1;
    choice->ChangedAsObservable().Subscribe([&](int index) { chosen = index; }).AddTo(choice.Get());
    PointerRecord record;
    // Opens the list, which makes an entry for each option.
    InterfaceEvents::Send<PointerClickReceiver>(choice->Self(), record);
    const auto items = choice->Place()->Child("List")->Self()->GetAllBelow<Button>();
    // The inactive pattern is passed over, so the three buttons are the entries.
    ASSERT_EQ(items.size(), 3u);
    EXPECT_EQ(items[1]->Self()->Get<TextVisual>()->Text(), "English");
    InterfaceEvents::Send<PointerClickReceiver>(items[1]->Self(), record);
    // The run lets the list's old entries end, so the reference to the clicked one is empty below.
    world.Run();
    EXPECT_EQ(chosen, 1);
    EXPECT_EQ(label->Text(), "English");
    EXPECT_FALSE(choice->IsOpen() || items[1]);
    // With three options the last valid index is 2.
    EXPECT_THROW(choice->SetIndex(3), ArgumentOutOfRangeException);
}

}  // namespace
}  // namespace Host
