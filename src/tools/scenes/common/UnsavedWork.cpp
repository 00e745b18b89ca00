#include "tools/scenes/common/UnsavedWork.h"

#include "platform/base/Format.h"
#include "platform/device/Crypto.h"
#include "platform/device/KeyValueStore.h"
#include "tools/scenes/common/ToolScenes.h"

namespace vorpex::UnsavedWork
{

namespace
{

// Each tool has these three, as fingerprints; an empty one stands for no work.
constexpr std::string_view PRESENT_WORK = "PRESENT_WORK";
constexpr std::string_view SAFE_WORK = "SAFE_WORK";         // in a file, or with the tool that handed it over
constexpr std::string_view ORIGINAL_WORK = "ORIGINAL_WORK"; // the other tool's, from which it was made

/// In place of a fingerprint: that of the work which is noted next.
constexpr std::string_view NEXT_NOTED = "next";

std::string Get(std::string_view note, std::string_view tool)
{
    return KeyValueStore::Shared().GetText(Format("{0} {1}", note, tool));
}

void Set(std::string_view note, std::string_view tool, std::string_view fingerprint)
{
    KeyValueStore::Shared().SetText(Format("{0} {1}", note, tool), fingerprint);
}

bool GoesOnIn(std::string_view tool, std::string_view source)
{
    const std::string work = Get(PRESENT_WORK, tool);
    return !work.empty() && work == Get(ORIGINAL_WORK, source);
}

} // namespace

void Note(std::string_view tool, std::string_view work)
{
    Set(PRESENT_WORK, tool, work.empty() ? "" : Md5Hex(work));
    if (Get(SAFE_WORK, tool) == NEXT_NOTED)
        Set(SAFE_WORK, tool, Get(PRESENT_WORK, tool));
}

void NoteFresh(std::string_view tool)
{
    Set(SAFE_WORK, tool, Get(PRESENT_WORK, tool));
    Set(ORIGINAL_WORK, tool, {});
}

void NoteSaved(std::string_view tool)
{
    using namespace BubbleToolsUtil;
    for (const std::string_view other : {GENERATOR_SCENE_PATH, LEVEL_EDITOR_SCENE_PATH})
        if (GoesOnIn(other, tool))
            Set(SAFE_WORK, other, Get(PRESENT_WORK, other));
    NoteFresh(tool);
}

void NoteRemade(std::string_view tool)
{
    Set(ORIGINAL_WORK, tool, {});
}

void NoteHandedOver(std::string_view giver, std::string_view receiver)
{
    // What comes back is no safer than it was before it went.
    if (!GoesOnIn(receiver, giver))
        Set(SAFE_WORK, receiver, NEXT_NOTED);
    Set(ORIGINAL_WORK, receiver, Get(PRESENT_WORK, giver));
}

bool WouldBeLost(std::string_view tool, std::string_view source)
{
    const std::string work = Get(PRESENT_WORK, tool);
    return !work.empty() && work != Get(SAFE_WORK, tool) && (tool == source || !GoesOnIn(tool, source));
}

} // namespace vorpex::UnsavedWork
