/*
 * Works a design tool through its window: a path of names leads to a shown part, Reach scrolls it
 * into view and checks that the mouse can hit it, and then pointer, touches and keys are posted
 * frame by frame. ShowFrame points the inherited canvas and camera at the open scene's after each
 * frame, and the lookups start from that canvas. A scene must therefore be open, and have run a
 * frame, before parts are asked for.
 */
#include "support/ToolStage.h"

#include "core/ui/widgets/TouchShield.h"
#include "platform/device/MainThread.h"
#include "platform/program/FrameLoop.h"
#include "platform/ui/ScreenPoints.h"
#include "platform/ui/controls/DropDown.h"
#include "platform/ui/controls/InputField.h"
#include "platform/ui/controls/ScrollView.h"
#include "support/BecomesTrue.h"
#include "support/DrawnWorld.h"
#include "support/ShownParts.h"
#include "tools/scenes/common/ToolScenes.h"
#include "tools/scenes/widgets/AnalysisPanel.h"
#include "tools/scenes/widgets/ToolWindow.h"

#include <SDL.h>

#include <algorithm>

namespace vorpex
{

ToolStage::ToolStage() : Stage({.width = 1600, .height = 1000, .dotsPerInch = 96})
{
    // The tools find their files through this setting. ChangeableDevice, a base, has kept the
    // settings from before and puts them back.
    Settings::Shared().Set("tools.root", Path(designRoot).string());
    SetProgramStarter([this](const Command& command) { startedPrograms.push_back(command); });
    // Work that other threads post for the main thread is done before each frame; without this,
    // Until would wait for results that never arrive.
    world.BeforeFrames(Bind<&MainThread::RunPosted>());
}

ToolStage::ToolStage(std::string_view scene) : ToolStage()
{
    Open(scene);
}

ToolStage::~ToolStage()
{
    // The starter holds a pointer to this stage, so it must not outlast it.
    SetProgramStarter(nullptr);
}

void ToolStage::Open(std::string_view scene)
{
    if (!BubbleToolsUtil::OpenScene(scene))
        throw std::runtime_error("The tool's scene can't be read.");
    // These frames also let ShowFrame take up the new scene's canvas.
    Frames(2);
}

void ToolStage::ShowFrame()
{
    // Each tool brings its own.
    canvas = Canvas::All().empty() ? nullptr : Canvas::All().back();
    interfaceCamera = canvas ? canvas->SeenBy() : nullptr;
}

ToolWindow& ToolStage::Window() const
{
    return *canvas->Object().GetComponentInParents<ToolWindow>();
}

// "A/B/C" first finds "A/B" by the same way and then C somewhere below it. Only the first match of
// an outer name is searched, so a C below a second B isn't found.
SceneObject* ToolStage::Find(std::string_view path) const
{
    const std::size_t slash = path.rfind('/');
    if (slash == path.npos)
        return FindShown(canvas->Object(), path);
    const SceneObject* outer = Find(path.substr(0, slash));
    return outer ? FindShown(*outer, path.substr(slash + 1)) : nullptr;
}

SceneObject& ToolStage::Part(std::string_view path) const
{
    if (SceneObject* found = Find(path))
        return *found;
    throw std::runtime_error("The window shows no " + std::string(path));
}

std::string ToolStage::TextOf(std::string_view path) const
{
    return Get<TextLabel>(path).Text();
}

void ToolStage::AwaitTouchable()
{
    // Each turn lets the time of a double tap pass in a single frame, until no shield is left.
    while (TouchShield::Find(canvas->Object()))
        Frames(1, TouchShield::SECONDS_OF_A_DOUBLE_TAP);
}

Vector2 ToolStage::Reach(SceneObject& part)
{
    AwaitTouchable();
    // The search starts at the parent, so that a part which is itself a scroll view isn't moved
    // within itself.
    if (ScrollView* list = part.Parent()->GetComponentInParents<ScrollView>()) {
        const Rect view = WorldRectOf(list->Viewport());
        const Rect wanted = WorldRectOf(*part.GetRectTransform());
        // For a view from 100 to 500, a part from 60 to 90 gives a shift of 40 up, and one from
        // 480 to 530 gives 30 down. A part that is wholly in view gives 0.
        const float shift = std::max(view.y - wanted.y, 0.0f) + std::min(view.Max().y - wanted.Max().y, 0.0f);
        list->content->SetPosition(list->content->Position() + Vector3{0, shift, 0});
    }
    const Vector2 middle = MiddleOf(part);
    // The topmost object may be a label or picture inside the part, so its parents are searched
    // too. Anything else on top means that the part is covered.
    for (const SceneObject* hit = EventSystem::ObjectAt(middle); hit; hit = hit->Parent())
        if (hit == &part)
            return middle;
    throw std::runtime_error("The mouse can't reach " + part.FullPath());
}

void ToolStage::ClickOn(SceneObject& part)
{
    const Vector2 place = Reach(part);
    // The mouse arrives a frame before the press, as a real one would, and the frame after the tap
    // lets its effects show.
    Hover(place);
    Tap(place);
    Frames();
}

void ToolStage::Click(std::string_view path)
{
    ClickOn(Part(path));
}

void ToolStage::DoubleClick(std::string_view path)
{
    const Vector2 place = Reach(Part(path));
    Hover(place);
    // Stage::Tap, because the stage's own Tap would first wait for a new dialog's shield to go.
    // The first tap takes 2 frames and 8 follow, so the presses are 10 frames, a sixth of a
    // second, apart.
    Stage::Tap(place);
    Frames(8);
    Stage::Tap(place);
}

void ToolStage::CloseWindow()
{
    // SDL takes events only while this subsystem runs. SDL counts its users, so the matching call
    // below ends only this use of it.
    SDL_InitSubSystem(SDL_INIT_EVENTS);
    SDL_Event event{};
    event.type = SDL_QUIT;
    SDL_PushEvent(&event);
    FrameLoop::Advance(world, 1.0f / 60);
    SDL_QuitSubSystem(SDL_INIT_EVENTS);
    // A tool that asks first leaves no quit request, and its world runs on.
    if (FrameLoop::IsQuitRequested())
        world.Quit();
}

void ToolStage::Hover(std::string_view path)
{
    Hover(Reach(Part(path)));
}

void ToolStage::Hover(Vector2 pixels)
{
    AwaitTouchable();
    Input::PostPointer(pixels);
    Frames();
}

void ToolStage::Wheel(float steps)
{
    Input::PostPointer(Input::PointerPosition(), steps);
    Frames();
}

void ToolStage::Fill(std::string_view path, std::string_view text)
{
    const Ref<InputField> field = Get<InputField>(path);
    Click(path);
    field->SelectAll();
    // Typing nothing would leave the selected text in place, so a key deletes it.
    if (text.empty())
        Key("Backspace");
    else
        Type(text);
    field->Deactivate();
    Frames();
}

void ToolStage::Choose(std::string_view path, std::string_view entry)
{
    const DropDown& list = Get<DropDown>(path);
    if (!list.IsOpen())
        ClickOn(list.Object());
    // The entries' objects are named by index and text: "B" in A, B, C is "Item 1: B". For an
    // unknown entry the index is the number of options, and the click throws because no such item
    // is shown.
    const auto index = std::ranges::find(list.Options(), entry) - list.Options().begin();
    Click("Item " + std::to_string(index) + ": " + std::string(entry));
}

void ToolStage::AnswerFileDialog(std::string_view name)
{
    Fill("FileDialog/FileName", name);
    Click("FileDialog/Apply");
}

void ToolStage::Until(const std::function<bool()>& condition)
{
    if (!BecomesTrue(condition, [this] { Frames(); }))
        throw std::runtime_error("The tool didn't get there in time.");
}

void ToolStage::UntilAnalysed()
{
    // The panel is looked up anew for each check, so it must be shown throughout the wait.
    Until([this] { return !Get<AnalysisPanel>("AnalysisPanel").IsWaiting(); });
}

void ToolStage::Picture(const std::string& name)
{
    DrawnWorld::OpenDevice();
    Frames(12); // tints and cameras come to rest
    // Drawn only now, so that the captured picture shows the state after the last frame.
    FrameLoop::Draw();
    DrawnWorld::Keep(RenderDevice::CaptureFrame(), name);
}

} // namespace vorpex
