/*
 * Works the sample settings popup as a player would: it taps a toggle, drags a slider and a list,
 * and switches the language. The popup is instantiated from a template with a camera of its own,
 * which the scene has to adopt before touches can be aimed at it. Each part is looked up below the
 * popup's root, moved in one step and checked after it.
 */
#include "core/localization/KESLocalization.h"
#include "core/localization/LocalizeText.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/ScrollView.h"
#include "platform/ui/controls/Slider.h"
#include "platform/ui/controls/Toggle.h"
#include "support/ShownParts.h"
#include "support/WatchableScene.h"

namespace vorpex
{
namespace
{

TEST(SettingsScene, ScrollsAndAnswers)
{
    WatchableScene scene("settings");
    const auto settings = AssetLibrary::Shared().Load<Template>("Samples/Settings");
    ASSERT_TRUE(settings);
    SceneObject* root = nullptr;
    scene.Do("A popup lies over the level", [&] {
        scene.SwitchOffOwnObjects();
        root = &settings->Instantiate();
        // The popup may hold several cameras; the one for the interface is told by its name.
        for (Camera* camera : root->GetComponentsInChildren<Camera>())
            if (camera->Object().Name() == "InterfaceCamera")
                scene.interfaceCamera = camera;
    });
    ASSERT_TRUE(root);

    auto& reminders = *ShownPart(*root, "Reminders").GetComponentInChildren<Toggle>();
    scene.Do("A tap switches reminders on", [&] { scene.Tap(reminders.Object()); });
    EXPECT_TRUE(reminders.IsOn());

    auto& music = *ShownPart(*root, "Music").GetComponentInChildren<Slider>();
    // Measured before the drag, as the knob moves away with the finger.
    const Vector2 knob = scene.MiddleOf(*music.Object().FindChild("Way/Knob"));
    scene.Do("The knob follows the finger", [&] { scene.Drag(knob, knob - Vector2{120, 0}); });
    EXPECT_LT(music.Value(), 0.5f);

    auto& list = *root->GetComponentInChildren<ScrollView>();
    const Vector2 middle = scene.MiddleOf(list.Object());
    scene.Do("The list glides up", [&] { scene.Drag(middle, middle + Vector2{0, 500}); });
    // The list glides on after the finger has left, so its position is read only once it stands
    // still.
    scene.WaitUntil("and comes to rest", [&] { return list.Velocity() == Vector2{}; });
    EXPECT_EQ(list.NormalizedPosition(Axis::Vertical), 0);

    // Ties each text to the language event by hand, so that the change below reaches it.
    for (LocalizeText* text : root->GetComponentsInChildren<LocalizeText>())
        KESLocalization::LanguageChanged += Bind<&LocalizeText::HandleLocalizationChanged>(*text);
    const auto& title = *ShownPart(*root, "Title").GetComponent<TextLabel>();
    EXPECT_EQ(title.Text(), "Settings");
    scene.Do("Everything speaks German", [] { KESLocalization::SetLanguage("DE"); });
    EXPECT_EQ(title.Text(), "Einstellungen");
    // The language is shared by the whole process; left at German, it would leak into later tests.
    KESLocalization::SetLanguage(KESLocalization::SYSTEM_LANGUAGE_CODE);
}

} // namespace
} // namespace vorpex
