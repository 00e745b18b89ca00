// The stored tests, and the ways from and to the game's levels.
#include "engine/level/BoardEdits.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/device/KeyValueStore.h"
#include "platform/ui/controls/Button.h"
#include "platform/ui/controls/DropDown.h"
#include "platform/ui/controls/InputField.h"
#include "tools/files/DesignFiles.h"
#include "tools/scenes/common/ToolFacts.h"
#include "tools/scenes/common/ToolScenes.h"
#include "tools/scenes/validator/ValidatorController.h"
#include "tools/scenes/widgets/ToolFileDialog.h"
#include "tools/scenes/widgets/ToolWindow.h"

namespace vorpex
{

static constexpr std::string_view LAST_TEST_INDEX_LOADED_KEY = "LAST_TEST_INDEX_LOADED_KEY";

static std::optional<BoardLogicValidator> LoadNamedTest(const std::string& name, std::string& problem)
{
    const std::optional<Path> file = DesignFolders::FileFor(DesignFolder::LogicTests, name, problem);
    if (!file)
        return std::nullopt;
    if (std::error_code unreadable; !std::filesystem::exists(*file, unreadable)) {
        problem = "File does not exist: " + file->string();
        return std::nullopt;
    }
    return DesignFiles::LoadLogicTest(*file, problem);
}

void ValidatorController::ConnectFileControls()
{
    const auto askForLevel = [this] {
        window->fileDialog->AskToOpen("Begin a test on a level", DesignFolder::Levels,
                                      Bind<&ValidatorController::LoadLevelAsBefore>(*this));
    };
    fileDropDown->onValueChanged += Bind<&ValidatorController::LoadTest>(*this);
    commentsInputField->onValueChanged +=
        {*this, [this](const std::string& text) { logicValidator.comments = text; }};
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

void ValidatorController::LoadTest(int testIndex)
{
    const std::string& name = fileDropDown->Options()[testIndex];
    std::string problem;
    const WorkFile source(DesignFolders::FileFor(DesignFolder::LogicTests, name, problem).value_or(Path()));
    const std::optional<BoardLogicValidator> test = LoadNamedTest(name, problem);
    if (!test) {
        lastTestIndexLoaded = testIndex; // so that the arrow keys can skip it
        fileDropDown->SetValueSilently(testIndex);
        return window->ShowProblem(problem);
    }
    ReplaceTest(*test, source);
}

void ValidatorController::ReplaceTest(const BoardLogicValidator& test, const WorkFile& file)
{
    ReplaceWork(JsonObject{{"test", SaveDataToJson(test)}, {"name", file.path.stem().string()}}, file);
}

void ValidatorController::SaveCurrValidator()
{
    if (filenameInputField->Text().empty())
        return window->ShowProblem("Must enter a valid filename");
    std::string problem;
    const std::optional<Path> file =
        DesignFolders::FileFor(DesignFolder::LogicTests, filenameInputField->Text(), problem);
    if (!file)
        return window->ShowProblem(problem);
    if (*file != currFilePathLoaded().path)
        SetCurrFilePathLoaded(WorkFile::Unseen(*file));
    Save();
}

void ValidatorController::SaveAs()
{
    AskToSave("Save the test", DesignFolder::LogicTests);
}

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

void ValidatorController::CheckAllValidity()
{
    const std::vector<std::string> names = DesignFolders::NamesIn(DesignFolder::LogicTests);
    std::vector<std::string> failed;
    for (const std::string& name : names) {
        std::string problem;
        const std::optional<BoardLogicValidator> test = LoadNamedTest(name, problem);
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

bool ValidatorController::ShowWork(const Json& work, LevelSettings settings)
{
    BoardLogicValidator test;
    if (!ReadWork(work["test"], test))
        return false;
    if (settings == LevelSettings::Replace) {
        SetTest(std::move(test), work["name"].TextOr(""));
        return true;
    }
    const bool isExpectedChanged = test.boardBefore.Equals(logicValidator.boardBefore);
    logicValidator.boardBefore = std::move(test.boardBefore);
    logicValidator.boardAfter = std::move(test.boardAfter);
    LoadBoardFromValidatorObject();
    SwitchToValidatorState(isExpectedChanged ? ValidatorState::Expected : ValidatorState::Before);
    return true;
}

void ValidatorController::SaveData()
{
    KeyValueStore::Shared().SetInt(LAST_TEST_INDEX_LOADED_KEY, lastTestIndexLoaded);
}

} // namespace vorpex
