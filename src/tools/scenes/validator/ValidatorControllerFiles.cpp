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
static constexpr std::string_view UNSAVED_TEST_KEY = "VALIDATOR_UNSAVED_TEST";
static constexpr std::string_view UNSAVED_TEST_NAME_KEY = "VALIDATOR_UNSAVED_TEST_NAME";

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
    std::optional<BoardLogicValidator> test = LoadNamedTest(name, problem);
    if (!test) {
        lastTestIndexLoaded = testIndex; // so that the arrow keys can skip it
        fileDropDown->SetValueSilently(testIndex);
        return window->ShowProblem(problem);
    }
    const auto show = [this, testIndex, name,
                       loaded = std::make_shared<BoardLogicValidator>(std::move(*test))] {
        lastTestIndexLoaded = testIndex;
        fileDropDown->SetValueSilently(testIndex);
        window->ShowStatus({});
        SetTest(std::move(*loaded), name);
    };
    fileDropDown->SetValueSilently(lastTestIndexLoaded); // until the designer agrees to replace it
    ReplaceWork({*this, show}, WorkFile(*DesignFolders::FileFor(DesignFolder::LogicTests, name, problem)));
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
    const std::string name = file->stem().string();
    if (std::error_code unreadable; name != nameOfTestFile && std::filesystem::exists(*file, unreadable)) {
        nameOfTestFile = name;
        return window->ShowProblem(
            Format("There is a test \"{0}\" already. Save again to replace it.", name));
    }
    if (!DesignFiles::SaveLogicTest(*file, logicValidator, problem))
        return window->ShowProblem(problem);

    NoteSavedWork(WorkFile(*file));
    UpdateFileDropDownItems();
    const std::vector<std::string>& names = fileDropDown->Options();
    if (const auto saved = std::ranges::find(names, name); saved != names.end())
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
    const auto test = std::make_shared<BoardLogicValidator>();
    CopyBubblesFrom(test->boardBefore, level->board);
    const auto show = [this, test] {
        BeginNewTest(std::move(*test));
        SwitchToValidatorState(ValidatorState::Before);
    };
    ReplaceWork({*this, show});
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

bool ValidatorController::LoadUnsavedTest()
{
    const KeyValueStore& store = KeyValueStore::Shared();
    const std::string text = store.GetText(UNSAVED_TEST_KEY);
    BoardLogicValidator test;
    if (text.empty() || !LoadDataFromJson(test, text))
        return false;
    fileDropDown->SetValueSilently(lastTestIndexLoaded);
    SetTest(std::move(test), store.GetText(UNSAVED_TEST_NAME_KEY));
    nameOfTestFile.clear(); // the name may have been typed without saving
    return true;
}

std::string ValidatorController::WorkText() const
{
    const bool isBlank =
        logicValidator.boardBefore.GetNumBubbles() + logicValidator.boardAfter.GetNumBubbles() == 0;
    return isBlank ? "" : SaveDataToJson(logicValidator);
}

void ValidatorController::SaveData()
{
    KeyValueStore::Shared().SetText(UNSAVED_TEST_KEY, HasUnsavedWork() ? WorkText() : "");
    KeyValueStore::Shared().SetText(UNSAVED_TEST_NAME_KEY, filenameInputField->Text());
    KeyValueStore::Shared().SetInt(LAST_TEST_INDEX_LOADED_KEY, lastTestIndexLoaded);
}

} // namespace vorpex
