// The stored tests, and the ways from and to the game's levels.
#include "engine/level/BoardEdits.h"
#include "platform/base/Format.h"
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
    lastTestIndexLoaded = testIndex;
    fileDropDown->SetValueSilently(testIndex);
    const std::string& name = fileDropDown->Options()[testIndex];
    std::string problem;
    std::optional<BoardLogicValidator> test = LoadNamedTest(name, problem);
    if (!test)
        return window->ShowProblem(problem);
    window->ShowStatus({});
    SetTest(std::move(*test), name);
}

void ValidatorController::SaveCurrValidator()
{
    if (filenameInputField->Text().empty())
        return window->ShowProblem("Must enter a valid filename");
    logicValidator.comments = commentsInputField->Text();
    std::string problem;
    const std::optional<Path> file =
        DesignFolders::FileFor(DesignFolder::LogicTests, filenameInputField->Text(), problem);
    if (!file || !DesignFiles::SaveLogicTest(*file, logicValidator, problem))
        return window->ShowProblem(problem);

    UpdateFileDropDownItems();
    const std::vector<std::string>& names = fileDropDown->Options();
    if (const auto saved = std::ranges::find(names, file->stem().string()); saved != names.end())
        LoadTest(static_cast<int>(saved - names.begin()));
    window->ShowStatus("Saved validator: " + BubbleToolsUtil::GetPathRelativeToProjectRoot(*file));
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
    SetTest(std::move(test), {});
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

void ValidatorController::SaveData()
{
    KeyValueStore::Shared().SetInt(LAST_TEST_INDEX_LOADED_KEY, lastTestIndexLoaded);
}

} // namespace vorpex
