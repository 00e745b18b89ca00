// The stored tests, and the ways from and to the game's levels.
#include "tools/scenes/validator/ValidatorController.h"

#include "engine/level/BoardEdits.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/device/Input.h"
#include "platform/device/KeyValueStore.h"
#include "platform/ui/controls/Button.h"
#include "platform/ui/controls/DropDown.h"
#include "platform/ui/controls/InputField.h"
#include "tools/files/DesignFiles.h"
#include "tools/scenes/common/ToolFacts.h"
#include "tools/scenes/common/ToolScenes.h"
#include "tools/scenes/widgets/ToolFileDialog.h"
#include "tools/scenes/widgets/ToolWindow.h"

namespace vorpex
{

// LoadData and SaveData share this key, so changing its text makes the tool forget the remembered
// test.
static constexpr std::string_view LAST_TEST_INDEX_LOADED_KEY = "LAST_TEST_INDEX_LOADED_KEY";

// Only for names that DesignFolders lists itself: `value()` throws if no file can be made of the
// name. A typed name goes through SaveCurrValidator instead, which shows the problem.
static Path FileOfStoredTest(const std::string& name)
{
    std::string problem; // none: the name comes from the folder
    return DesignFolders::FileFor(DesignFolder::LogicTests, name, problem).value();
}

void ValidatorController::ConnectFileControls()
{
    const auto askForLevel = [this] {
        window->fileDialog->AskToOpen("Begin a test on a level", DesignFolder::Levels,
                                      Bind<&ValidatorController::LoadLevelAsBefore>(*this));
    };
    fileDropDown->onValueChanged += Bind<&ValidatorController::LoadTest>(*this);
    // Each change of the text continues one open step, and the end of editing closes it, so a
    // whole comment is undone at once. With Escape the typed text is closed off first, which makes
    // the return to the old text a step of its own.
    const auto takeComment = [this](const std::string& text) {
        if (Input::WentDown("Escape")) // the field goes back to its old text; "Undo" knows what was typed
            EndStroke();
        logicValidator.comments = text;
        ContinueStep();
    };
    commentsInputField->onValueChanged += {*this, takeComment};
    commentsInputField->onEditingEnded += {*this, [this](const std::string&) { EndStroke(); }};
    filenameInputField->onEditingEnded +=
        {*this, [this](const std::string& name) { filenameInputField->SetTextSilently(Trim(name)); }};
    saveButton->onClick += Bind<&ValidatorController::SaveCurrValidator>(*this);
    loadLevelButton->onClick += {*this, askForLevel};
    checkValidityButton->onClick += Bind<&ValidatorController::CheckValidity>(*this);
    checkAllValidityButton->onClick += Bind<&ValidatorController::CheckAllValidity>(*this);
    playInGameButton->onClick += Bind<&ValidatorController::PlayInGame>(*this);
}

void ValidatorController::UpdateFileDropDownItems()
{
    fileDropDown->SetOptions(DesignFolders::NamesIn(DesignFolder::LogicTests));
}

// `testIndex` must lie within the present options, as it isn't checked. The two lines after the
// return run only when the file couldn't be loaded.
void ValidatorController::LoadTest(int testIndex)
{
    if (LoadFrom(FileOfStoredTest(fileDropDown->Options()[testIndex])))
        return;
    lastTestIndexLoaded = testIndex; // so that the arrow keys can skip it
    fileDropDown->SetValueSilently(testIndex);
}

// Gives the same two entries as Work, with the file's name without folder and extension as the
// test's name. An unreadable file gives an empty Json, and the loader fills `problem`.
Json ValidatorController::WorkIn(const Path& file, std::string& problem) const
{
    const auto test = DesignFiles::LoadLogicTest(file, problem);
    return test ? JsonObject{{"test", SaveDataToJson(*test)}, {"name", file.stem().string()}} : Json();
}

// Leaves out "name", which ShowWork reads as an empty text.
void ValidatorController::ReplaceTest(const BoardLogicValidator& test)
{
    ReplaceWork(JsonObject{{"test", SaveDataToJson(test)}});
}

// The typed name decides the file, not the one the test was loaded from. BoardPaintingTool::Save
// takes no path, so the file must be made the current one before that call. The call has to name
// the base class: this class's own Save comes back here and would recurse without end.
void ValidatorController::SaveCurrValidator()
{
    std::string problem;
    const std::optional<Path> file =
        DesignFolders::FileFor(DesignFolder::LogicTests, filenameInputField->Text(), problem);
    if (!file)
        return window->ShowProblem(problem);
    if (*file != currFilePathLoaded().path)
        SetCurrFilePathLoaded(WorkFile::Unseen(*file));
    BoardPaintingTool::Save();
}

void ValidatorController::SaveAs()
{
    AskToSave("Save the test", DesignFolder::LogicTests);
}

// A failed write leaves the list and the shown name as they were. After a good one the list is
// refreshed before the name is set, so a newly stored test is already among the options.
bool ValidatorController::WriteWork(const Path& file, std::string& problem)
{
    if (!DesignFiles::SaveLogicTest(file, logicValidator, problem))
        return false;
    LogInfo("Saved validator: " + BubbleToolsUtil::GetPathRelativeToProjectRoot(file));
    UpdateFileDropDownItems();
    SetName(file.stem().string());
    return true;
}

void ValidatorController::CheckValidity()
{
    UpdateTestStateVisuals();
    if (logicValidator.Validate())
        window->ShowStatus("The shot gives the expected board.");
    else
        window->ShowProblem("The shot doesn't give the expected board.");
}

// Reads every test from its file, so edits that aren't saved yet don't count. An unreadable file
// counts as failing: with 10 names, one wrong board and one unreadable file, the text begins "8 of
// 10 stored tests pass." An empty folder gives "0 of 0" as a plain status.
void ValidatorController::CheckAllValidity()
{
    const std::vector<std::string> names = DesignFolders::NamesIn(DesignFolder::LogicTests);
    std::vector<std::string> failed;
    for (const std::string& name : names) {
        std::string problem;
        const std::optional<BoardLogicValidator> test =
            DesignFiles::LoadLogicTest(FileOfStoredTest(name), problem);
        if (!test || !test->Validate())
            failed.push_back(test ? name : name + " (unreadable)");
    }
    const std::string count =
        Format("{0} of {1} stored tests pass.", names.size() - failed.size(), names.size());
    if (failed.empty())
        window->ShowStatus(count);
    else
        window->ShowProblem(count + " Failing: " + Join(failed, ", "));
}

// If the level can't be read, the present test stays. Otherwise a new test takes its place, and
// nothing of the old expected board is carried over.
void ValidatorController::LoadLevelAsBefore(const Path& file)
{
    std::string problem;
    const std::optional<LevelFile> level = DesignFiles::LoadLevel(file, problem);
    if (!level)
        return window->ShowProblem(problem);
    // Only the bubbles: a verdict compares the boards' settings too, and these can't be painted.
    BoardLogicValidator test;
    CopyBubblesFrom(test.boardBefore, level->board);
    ReplaceTest(test);
    SwitchToValidatorState(ValidatorState::Before);
}

// Hands over the board before the shot, whichever view is shown; the bullet and the angle don't go
// along.
void ValidatorController::PlayInGame()
{
    if (std::string problem; !BubbleToolsUtil::PlayInGame(logicValidator.boardBefore, problem))
        return window->ShowProblem(problem);
    window->ShowStatus("The game opens in a window of its own.");
}

void ValidatorController::LoadData()
{
    lastTestIndexLoaded = KeyValueStore::Shared().GetInt(LAST_TEST_INDEX_LOADED_KEY);
}

Json ValidatorController::Work() const
{
    return JsonObject{{"test", SaveDataToJson(logicValidator)}, {"name", filenameInputField->Text()}};
}

// The test comes from `work` but its name from `settings`. A test that can't be read returns false
// before anything on the screen has changed.
bool ValidatorController::ShowWork(const Json& work, const Json& settings)
{
    BoardLogicValidator test;
    if (!ReadWork(work["test"], test))
        return false;
    // Both flags compare with what is still shown, so they must be worked out before SetTest
    // replaces it. A step back is recognised by `settings` being the present work while `work`
    // differs from it. The view then moves to where the change can be seen: Expected if that board
    // differs, otherwise Before.
    const bool isStepBack = settings != work && settings == Work();
    const bool isExpectedChanged = !test.boardAfter.Equals(logicValidator.boardAfter);
    SetTest(std::move(test), settings["name"].TextOr(""));
    if (isStepBack)
        SwitchToValidatorState(isExpectedChanged ? ValidatorState::Expected : ValidatorState::Before);
    return true;
}

void ValidatorController::SaveData()
{
    KeyValueStore::Shared().SetInt(LAST_TEST_INDEX_LOADED_KEY, lastTestIndexLoaded);
}

} // namespace vorpex
